/*
 * Checks how `buildShader` expands includes, with a small chunk map in place of the real one.
 */
import { expect, it } from "vitest";
import { buildShader } from "./compose";

/**
 * `$&` and `$1` would be expanded if chunks went in as replacement strings; `right` includes
 * itself, which must end rather than recurse.
 */
const chunks = new Map([
  ["base", "BASE $& $1"],
  ["left", "#include <base>\nLEFT"],
  ["right", "#include <base>\n#include <right>\nRIGHT"],
]);

it("takes each chunk once, word for word, ahead of those that use it", () => {
  const text = buildShader("#include <left>\r\n#include <right>\nMAIN", chunks);
  expect(text.startsWith("#version 300 es\n")).toBe(true);
  expect(text.slice(text.indexOf("BASE")).split(/\s+/)).toEqual(["BASE", "$&", "$1", "LEFT", "RIGHT", "MAIN"]);
});

it("names a chunk that does not exist", () => {
  expect(() => buildShader("#include <lost>", chunks)).toThrow('"lost"');
});
