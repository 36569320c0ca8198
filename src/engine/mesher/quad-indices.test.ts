import { expect, test } from "vitest";
import { emitGrassBlades } from "./grass-blades";
import { PackedVertexBuffer } from "./packed-vertex";
import { buildQuadIndices, findMirroredQuads } from "./quad-indices";

/** Eight blades a cell; each is a lower section, its mirror, an upper section and its mirror. */
function grass(cells: number): Uint8Array {
  const buffer = new PackedVertexBuffer(4);
  for (let cell = 0; cell < cells; cell++) emitGrassBlades(buffer, 0, 1, 0, cell, 0, 1, 0);
  return buffer.out();
}

function indicesOf(bytes: Uint8Array) {
  const mirrors = findMirroredQuads(bytes);
  return mirrors && buildQuadIndices(mirrors);
}

test("only the back of a lower blade section reuses its front's vertices", () => {
  const indices = indicesOf(grass(1).subarray(0, 128));
  expect(indices?.join(" ")).toBe("0 1 2 0 2 3 1 0 3 1 3 2 8 9 10 8 10 11 12 13 14 12 14 15");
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
