import { readdirSync, readFileSync, rmSync } from "node:fs";
import { rm } from "node:fs/promises";
import { dirname, join, relative, resolve } from "node:path";
import { build } from "esbuild";
import { configDefaults, defineConfig, type Plugin } from "vitest/config";
import type { Vitest } from "vitest/node";
import { textImports as bundledTexts, workerScript } from "./tools/text-imports.mjs";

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

/** One folder in it for each run, named after its process. */
const bundlesFolder = resolve("node_modules", ".cache", "tests");

/**
 * Bundles the test files of a run before they are loaded. One by one, the two thousand modules of the game would be
 * compiled anew for each file that plays it, and every call between two of them would go through a getter.
 */
function bundledTests(): Plugin {
  const folder = join(bundlesFolder, String(process.pid));
  let vitest: Vitest;
  let bundled: Promise<unknown> | undefined;
  return {
    name: "bundled-tests",
    enforce: "pre",
    configureVitest(context) {
      vitest = context.vitest;
      vitest.onClose(() => rm(folder, { recursive: true, force: true }));
    },
    async load(id) {
      // A watched test must follow each change, and `vitest related` and `--changed` look at what it imports.
      const { watch, related } = vitest.config;
      if (!id.endsWith(".test.ts") || watch || related || runOf(id) === "unbundled") return null;
      bundled ??= bundleTests(vitest.state.getPaths(), folder);
      await bundled;
      return `import ${JSON.stringify(resolve(folder, relative(".", id).replace(/ts$/, "mjs")))};`;
    },
  };
}

/**
 * How a test wants to run, which a line at its top says, as one does for its environment:
 * - `// @runs alone`: in a process and as a script of its own. That is fastest for those that make a valley.
 * - `// @runs unbundled`: alone too, with each module loaded by itself. Only there can a function be replaced, with
 *   `vi.mock` or by spying on all that a module exports. And `vitest -u` writes a snapshot into the file that it finds
 *   running.
 */
function runOf(path: string): string | undefined {
  return /^(?:\/\/.*\n)*?\/\/ @runs (alone|unbundled)\n/.exec(readFileSync(path, "utf8"))?.[1];
}

/**
 * Those that need a process to themselves. It costs half a second, more than most files take, so all others run one
 * after another in the same few.
 */
function testsThatRunAlone(): string[] {
  return ["src", "tools"]
    .flatMap((folder) => readdirSync(folder, { recursive: true, encoding: "utf8" }).map((path) => join(folder, path)))
    .filter((path) => path.endsWith(".test.ts"))
    .filter((path) => runOf(path) || readFileSync(path, "utf8").startsWith("// @vitest-environment"));
}

/** A run that was killed leaves some hundred megabytes. */
function removeLeftovers(): void {
  for (const run of readdirSync(bundlesFolder)) {
    try {
      process.kill(Number(run), 0);
    } catch {
      rmSync(join(bundlesFolder, run), { recursive: true, force: true });
    }
  }
}

/** Tests that run alone run fastest as one script each. The others share what they import. */
async function bundleTests(paths: string[], outdir: string): Promise<void> {
  for (const splitting of [true, false]) {
    await build({
      entryPoints: paths.filter((path) => runOf(path) === (splitting ? undefined : "alone")),
      outdir,
      outbase: ".",
      outExtension: { ".js": ".mjs" },
      bundle: true,
      splitting,
      platform: "node",
      format: "esm",
      packages: "external",
      sourcemap: true,
      plugins: [bundledTexts],
    });
  }
  removeLeftovers();
}

const runAlone = testsThatRunAlone();
const unitTests = { testTimeout: 300_000, hookTimeout: 300_000, setupFiles: "src/core/test-random.ts" };
const bundled = bundledTests();

export default defineConfig({
  plugins: [textImports],
  test: {
    css: true,
    // Only a failing test waits this long for what it polls. On a busy machine one second is soon over.
    expect: { poll: { timeout: 60_000 } },
    projects: [
      {
        extends: true,
        plugins: [bundled],
        test: {
          ...unitTests,
          name: "unit",
          include: ["{src,tools}/**/*.test.ts"],
          exclude: [...configDefaults.exclude, ...runAlone],
          isolate: false,
        },
      },
      {
        extends: true,
        plugins: [bundled],
        test: { ...unitTests, name: "unit-alone", include: runAlone },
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
