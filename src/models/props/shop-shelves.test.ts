/*
 * Pins down which shelf style a use gets, then fills a board for each style with twelve seeds and
 * measures the goods' bounds.
 */
import { expect, test } from "vitest";
import { ModelMesh } from "../../core/model-mesh";
import { meshBounds } from "../kit/test-meshes";
import { parkMillerRng } from "../kit/variety";
import { shelfStyleCount, shelfStyleForUse } from "./shelf-styles";
import { fillShelfBoard } from "./shelves/stocking";

// Style 0 is the fallback, expected both for a listed use and for undefined.
test.each([
  ["cafe", 1],
  ["lumbermill", 2],
  ["huntstore", 3],
  ["clinic", 4],
  ["skilodge", 5],
  ["powerplant", 6],
  ["datahall", 0],
  [undefined, 0],
])("the use %s gets shelf style %i", (use, style) => {
  expect(shelfStyleForUse(use)).toBe(style);
});

test("every trade fills a board, and its goods stay on it and under the next", () => {
  for (let style = 0; style < shelfStyleCount; style++) {
    for (let seed = 1; seed <= 12; seed++) {
      // A fresh mesh for each filling keeps the bounds to that filling alone. The goods must start
      // at the board's 0.1 and end below 0.48.
      const mesh = new ModelMesh();
      fillShelfBoard(mesh, style, 0.1, -0.2, -1, parkMillerRng(seed * 12_345), 0.38);
      const { low, high } = meshBounds(mesh);
      expect(low[0]).toBeGreaterThan(-0.45);
      expect(high[0]).toBeGreaterThan(0);
      expect(high[0]).toBeLessThan(0.445);
      expect(low[1]).toBeCloseTo(0.1);
      expect(high[1]).toBeLessThan(0.1 + 0.38);
      expect(low[2]).toBeGreaterThan(-0.4);
      expect(high[2]).toBeLessThan(0);
    }
  }
});
