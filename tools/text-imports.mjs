// The imports that come as text: `.glsl` and `.css` files as they stand, and `./name?worker` as one whole script.
import { readFile } from "node:fs/promises";
import { resolve } from "node:path";
import { build } from "esbuild";

/** @type {import("esbuild").Plugin} */
export const textImports = {
  name: "text-imports",
  setup(bundler) {
    bundler.onLoad({ filter: /\.(glsl|css)$/ }, async ({ path }) => ({
      contents: (await readFile(path, "utf8")).replaceAll("\r\n", "\n"),
      loader: "text",
    }));
    bundler.onResolve({ filter: /\?worker$/ }, ({ path, resolveDir }) => ({
      path: resolve(resolveDir, path.replace(/\?worker$/, ".ts")),
      namespace: "worker",
    }));
    bundler.onLoad({ filter: /./, namespace: "worker" }, async ({ path }) => ({
      contents: await workerScript(path),
      loader: "text",
    }));
  },
};

/** A worker's entry file with everything it imports, as one script. */
export async function workerScript(path) {
  const result = await build({ entryPoints: [path], bundle: true, minify: true, format: "iife", write: false });
  return result.outputFiles[0].text;
}
