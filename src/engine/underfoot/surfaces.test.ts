/*
 * Builds tiny worlds and checks what `surfaceUnder` answers for a body standing in them. `standOn`
 * turns a `Spot` into one column of blocks plus weather, then asks about a point at its top. The
 * table runs through it row by row, with the expected label doubling as the test's title. The last
 * two tests move the point instead: sideways past a block's edge, then up and down on a slope.
 */
import { expect, it } from "vitest";
import { type BlockName, blockIds } from "../../core/blocks/registry";
import { interiorStyles } from "../../core/interior-styles";
import { fillBox, groundWorld } from "../../core/world/test-worlds";
import { World } from "../../core/world/world";
import { surfaceUnder } from "./surfaces";

interface Spot {
  on: BlockName;
  /**
   * Stone when missing. Planks over air or water must sound hollow, so this cell decides between
   * two labels for the same `on`.
   */
  below?: BlockName | "air";
  /** The blocks from the feet upward. */
  above?: (BlockName | "air")[];
  /**
   * What hangs overhead matters: with `snow` 1, grass under glass still swishes, while under
   * leaves it crunches as deep snow.
   */
  canopy?: BlockName;
  floor?: string;
  wet?: number;
  snow?: number;
  snowDepth?: number;
  temp?: number;
  season?: number;
}

function standOn(spot: Spot, [x, z] = [8.5, 8.5]) {
  const { on, below = "stone", above = [], wet = 0, snow = 0, snowDepth = 0.1, temp = 0, season = 0 } = spot;
  const world = new World(16, 16, 16);
  // `below` lands at y 3, `on` at 4 and `above` from 5 upward, so feet at y 5 rest on top of `on`
  // and share a cell with the first block of `above`.
  for (const [index, name] of [below, on, ...above].entries()) {
    if (name !== "air") world.gset(8, 3 + index, 8, blockIds[name]);
  }
  if (spot.canopy) fillBox(world, [6, 9, 6], [10, 9, 10], blockIds[spot.canopy]);
  if (spot.floor) {
    // The style goes in as its index in the list; a floor that no style has would give -1.
    const style = interiorStyles.findIndex((found) => found?.floor === spot.floor);
    world.markInside(8, 5, 7, 8, style);
  }
  // Runs after the last block is placed, so that the heights take in the canopy too.
  world.recomputeHeights();
  return surfaceUnder({ world, env: { wet, snow, snowDepth }, sim: { time: { season }, weather: { temp } } }, x, 5, z);
}

// biome-ignore format: table
it.each<[string, Spot, object?]>([
  ["wading: a slosh and a few bubbles", { on: "sand", above: ["water"] }],
  ["wading, knee deep: a deep slosh", { on: "sand", above: ["water", "water"] }, { depth: 1 }],
  ["a rug: a soft muffled step", { on: "wool_red", floor: "tile" }],
  ["tile floor: a clean click with a little ring", { on: "planks", floor: "checker", snow: 1 }],
  ["floorboards: a hollow knock", { on: "concrete", below: "air", floor: "boards" }, { hollow: true }],
  ["snow: a soft crunch", { on: "snow", canopy: "planks" }, { depth: 0.15, snowCover: 1 }],
  ["deep snow: a long deep crunch", { on: "grass", snow: 1, snowDepth: 0.2, canopy: "leaves" }],
  ["cold dry snow: a crunch with a squeak", { on: "ice", snow: 0.6, temp: -7 }, { snowCover: 0.6 }],
  ["packed snow on the road: a short squeaky crunch", { on: "asphalt", snow: 0.9, snowDepth: 0.3 }, { depth: 0.03 }],
  ["road or sidewalk: a gritty tap", { on: "asphalt", snow: 0.8 }, { grit: 1 }],
  ["grass: a soft swish", { on: "grass", snow: 1, canopy: "glass", above: ["fern"] }, { brush: true }],
  ["a dock over the water: a hollow boomy knock", { on: "planks", below: "water" }, { hollow: true }],
  ["a porch or deck: a hollow knock", { on: "planks", below: "air" }, { hollow: true }],
  ["wood: a knock", { on: "bed" }, { hollow: false }],
  ["wet sand: a firm soft thud", { on: "sand", wet: 0.4 }],
  ["mud: a squelch and a suck", { on: "farmland_wet", wet: 0.3 }, { wet: 1 }],
  ["tilled soil: a soft crumbly thud", { on: "farmland_wet" }],
  ["wet ground after rain: a squelch", { on: "dirt", wet: 0.4 }],
  ["dry leaves: a crackly rustle", { on: "grass", season: 2, canopy: "birch_leaves" }],
  ["dry leaves: a crackly rustle", { on: "podzol", season: 2 }],
  ["dirt: a dull thud", { on: "dirt", season: 2, canopy: "pine_leaves" }],
  ["soft ground: a thud", { on: "fern" }],
])("%s", (label, spot, fields = {}) => {
  // Only the listed fields are compared; a row without a third column checks just the label and
  // the block.
  expect(standOn(spot)).toMatchObject({ label, blockName: spot.on, ...fields });
});

it("finds the block under a corner of the body at an edge", () => {
  // The block spans x 8 to 9: a body centred 0.2 past its edge still finds it, one 0.4 past does
  // not.
  expect(standOn({ on: "metal" }, [9.2, 8.5]).kind).toBe("metal");
  expect(standOn({ on: "metal" }, [9.4, 8.5]).label).toBe("soft ground: a thud");
});

it("finds the ground block of a slope, wherever in it the smooth surface lies", () => {
  const world = groundWorld((x) => 4 + x / 2);
  const game = { world, env: { wet: 0, snow: 0, snowDepth: 0 }, sim: { time: { season: 0 }, weather: { temp: 9 } } };
  // These heights fall in two block rows, 8 and 9, yet each must find the grass.
  for (const y of [8.6, 9, 9.9]) expect(surfaceUnder(game, 8.5, y, 8.5).blockName).toBe("grass");
});
