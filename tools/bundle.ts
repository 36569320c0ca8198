// One entry file with all that it imports, as the text of one script.
import { type BuildOptions, build } from "esbuild";
import { textImports } from "./text-imports.mjs";

/** Bundles for a page, unless `options` say otherwise. */
export async function bundleScript(entry: string, options: BuildOptions = {}): Promise<string> {
  const result = await build({
    entryPoints: [entry],
    bundle: true,
    format: "iife",
    target: "es2023",
    charset: "utf8",
    plugins: [textImports],
    ...options,
    write: false,
  });
  return result.outputFiles[0].text;
}
