// Puts a shader together from its chunks. A line `#include <name>` pulls in the chunk of that name, once, ahead of
// what follows it; so every file names just what it uses itself, and the order takes care of itself.

import { shaderChunks } from "./chunks";

const header = `#version 300 es
precision highp float;
precision highp int;
precision highp sampler2D;
precision highp sampler3D;
precision highp sampler2DArray;
precision highp sampler2DShadow;
`;

/** The complete text of a shader whose `source` has neither a version nor precisions of its own. */
export function buildShader(source: string, chunks: ReadonlyMap<string, string> = shaderChunks): string {
  const included = new Set<string>();
  const expand = (text: string): string =>
    text.replace(/^#include <(.+)>/gm, (_line, name: string) => {
      if (included.has(name)) return "";
      included.add(name);
      const chunk = chunks.get(name);
      if (chunk === undefined) throw new Error(`There is no shader chunk "${name}".`);
      return expand(chunk);
    });
  return header + expand(source);
}
