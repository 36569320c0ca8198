import { expect, test } from "vitest";
import { emitGrassBlades } from "./grass-blades";
import { PackedVertexBuffer } from "./packed-vertex";
import { buildQuadIndices } from "./quad-indices";

/** Eight blades a cell; each is a lower section, its mirror, an upper section and its mirror. */
function grass(cells: number): Uint8Array {
  const buffer = new PackedVertexBuffer(4);
  for (let cell = 0; cell < cells; cell++) emitGrassBlades(buffer, 0, 1, 0, cell, 0, 1, 0);
  return buffer.out();
}

test("only the back of a lower blade section reuses its front's vertices", () => {
  const result = buildQuadIndices(grass(1).subarray(0, 128));
  expect(result?.blades).toBe(1);
  expect(result?.indices.join(" ")).toBe("0 1 2 0 2 3 1 0 3 1 3 2 8 9 10 8 10 11 12 13 14 12 14 15");
});

test("indices widen before they reach 65535", () => {
  expect(buildQuadIndices(grass(511))?.indices).toBeInstanceOf(Uint16Array);
  expect(buildQuadIndices(grass(512))?.indices).toBeInstanceOf(Uint32Array);
});

test("a mesh without a true mirror needs no indices, and a broken one is refused", () => {
  const bytes = grass(1).slice(0, 64);
  bytes[63] ^= 1;
  expect(buildQuadIndices(bytes)).toBeNull();
  expect(() => buildQuadIndices(bytes.subarray(8))).toThrow("Terrain vertices must contain complete quads");
});
