import { expect, test } from "vitest";
import { buildEmissionMap, paintTile, tileAtlas, tileLayerOf } from "./atlas";
import { getPixel, newTilePixels, setPixel, setShade, type TilePixels } from "./pixel-kit";
import { tileNoise } from "./tile-noise";

function pixelsOf(name: string): TilePixels {
  return tileAtlas[tileLayerOf(name) ?? -1].px;
}

function alphasOf(px: TilePixels): number[] {
  return [...new Set(px.filter((_byte, at) => at % 4 === 3))].sort((a, b) => a - b);
}

test("every tile is painted, and comes out the same a second time", () => {
  tileAtlas.forEach(({ name, px }, layer) => {
    expect(alphasOf(px), name).toContain(255);
    expect(paintTile(name, layer).px.join(), name).toBe(px.join());
  });
  expect(() => paintTile("marble", 0)).toThrow("No painter for tile marble");
  expect(tileLayerOf("marble")).toBeUndefined();
});

test("only the grass side has turf pixels", () => {
  expect(tileAtlas.filter(({ px }) => alphasOf(px).includes(254)).map(({ name }) => name)).toEqual(["grass_side"]);
  expect(alphasOf(pixelsOf("grass_side"))).toEqual([254, 255]);
});

test.each(["window", "office_glass"])("a pane of %s is cut out but keeps its colour", (name) => {
  const [, , blue, alpha] = getPixel(pixelsOf(name), 4, 4);
  expect([blue > 80, alpha]).toEqual([true, 0]);
});

test.each(["leaf_card", "birch_leaf_card", "pine_card"])("%s keeps off its edge, where it would bleed", (name) => {
  const px = pixelsOf(name);
  for (let i = 0; i < 16; i++) {
    const edge = [getPixel(px, i, 0), getPixel(px, i, 15), getPixel(px, 0, i), getPixel(px, 15, i)];
    expect(edge.map((pixel) => pixel[3])).toEqual([0, 0, 0, 0]);
  }
});

test("the centre line runs along the main road, not across it", () => {
  const isYellow = (x: number, z: number) => getPixel(pixelsOf("road_line"), x, z)[0] > 150;
  expect([isYellow(2, 7), isYellow(13, 8), isYellow(7, 2), isYellow(8, 13)]).toEqual([true, true, false, false]);
});

test("lit faces map to their glowing tiles", () => {
  const glowing = [...buildEmissionMap().entries()].filter(([, layer]) => layer >= 0);
  expect(Object.fromEntries(glowing)).toEqual({ 32: 33, 34: 33, 67: 67, 69: 70, 150: 152, 151: 152 });
});

test("a pixel is clamped and rounded to even, and one outside the tile is dropped", () => {
  const px = newTilePixels();
  setPixel(px, 16, 0, "#ffffff");
  setPixel(px, -1, 1, "#ffffff");
  expect(alphasOf(px)).toEqual([0]);
  setShade(px, 0, 0, [240, 3, 1], 1.5);
  expect(getPixel(px, 0, 0)).toEqual([255, 4, 2, 255]);
});

test("tile noise runs on smoothly across the tile's edge", () => {
  for (let y = 0; y < 16; y++) expect(Math.abs(tileNoise(15, y, 7) - tileNoise(0, y, 7))).toBeLessThan(0.16);
});
