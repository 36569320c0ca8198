import { expect, test } from "vitest";
import { emitGrassBlades } from "./grass-blades";
import { PackedVertexBuffer } from "./packed-vertex";
import { findMirroredQuads, MirroredIndices } from "./quad-indices";

/** Eight blades a cell; each is a lower section, its mirror, an upper section and its mirror. */
function grass(cells: number): Uint8Array {
  const buffer = new PackedVertexBuffer(4);
  for (let cell = 0; cell < cells; cell++) emitGrassBlades(buffer, 0, 1, 0, cell, 0, 1, 0);
  return buffer.out();
}

/** One for all meshes, as the renderer has it. */
const lists = new MirroredIndices();

function indicesOf(bytes: Uint8Array) {
  const mirrors = findMirroredQuads(bytes);
  return mirrors && lists.of(mirrors);
}

test("only the back of a lower blade section reuses its front's vertices", () => {
  const blade = grass(1).subarray(0, 128);
  expect(indicesOf(blade)?.join(" ")).toBe("0 1 2 0 2 3 1 0 3 1 3 2 8 9 10 8 10 11 12 13 14 12 14 15");
  // The next mesh has nothing of it.
  const turned = Uint8Array.from([...blade.subarray(64), ...blade.subarray(0, 64)]);
  expect(indicesOf(turned)?.join(" ")).toBe("0 1 2 0 2 3 4 5 6 4 6 7 8 9 10 8 10 11 9 8 11 9 11 10");
});

test("indices widen before they reach 65535", () => {
  expect(indicesOf(grass(511))).toBeInstanceOf(Uint16Array);
  expect(indicesOf(grass(512))).toBeInstanceOf(Uint32Array);
});

test("a mesh without a true mirror needs no indices, and a broken one is refused", () => {
  const bytes = grass(1).slice(0, 64);
  bytes[63] ^= 1;
  expect(indicesOf(bytes)).toBeNull();
  expect(() => indicesOf(bytes.subarray(8))).toThrow("Terrain vertices must contain complete quads");
});
