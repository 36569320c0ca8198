import type { Plugin } from "esbuild";

export const textImports: Plugin;
export function workerScript(path: string): Promise<string>;
