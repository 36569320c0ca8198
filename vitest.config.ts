import { dirname, resolve } from "node:path";
import { defineConfig, type Plugin } from "vitest/config";
import { workerScript } from "./tools/text-imports.mjs";

/** The same text imports that the bundler gives the page (tools/text-imports.mjs). */
const textImports: Plugin = {
  name: "text-imports",
  enforce: "pre",
  resolveId(source, importer) {
    if (!importer) return null;
    if (/\.(glsl|css)$/.test(source)) return `${resolve(dirname(importer), source)}?raw`;
    if (source.endsWith("?worker")) return `\0script:${resolve(dirname(importer), source.replace("?worker", ".ts"))}`;
    return null;
  },
  async load(id) {
    if (!id.startsWith("\0script:")) return null;
    return `export default ${JSON.stringify(await workerScript(id.slice("\0script:".length)))};`;
  },
};

export default defineConfig({
  plugins: [textImports],
  test: {
    css: true,
    projects: [
      {
        extends: true,
        test: { name: "unit", include: ["{src,tools}/**/*.test.ts"], testTimeout: 300_000, hookTimeout: 300_000 },
      },
      {
        extends: true,
        // One browser at a time: a software GPU takes every core.
        test: {
          css: true,
          name: "e2e",
          include: ["e2e/**/*.test.ts"],
          fileParallelism: false,
          testTimeout: 300_000,
          hookTimeout: 300_000,
        },
      },
    ],
  },
});
