// The tiles of the ground: turf, soil, rock, gravel, fields and ores.
import { hexToRgb } from "../colour";
import { cellHash } from "../hash";
import type { Rng } from "../rng";
import {
  colourAt,
  fillShaded,
  forArea,
  forTile,
  getPixel,
  mixColor,
  type Painter,
  type PainterTable,
  setPixel,
  setShade,
  setWrapped,
  shade,
  speckle,
  type TilePixels,
  tileSize,
} from "./pixel-kit";
import { drawSeed, noiseGrid, signedNoise, tileNoise } from "./tile-noise";

/** Marks the pixels of a side tile that the renderer tints like the grass on top. */
const turfAlpha = 254;

/**
 * `grain` selects a branch in `paintGround`, where a name other than "blade" or "pebble" is drawn
 * as a fleck. Each colour needs some red, because the grains divide by that channel.
 */
const groundKinds = {
  grass: { colour: "#4a6735", amplitude: 0.12, grains: 9, grain: "blade" },
  dry: { colour: "#ad9e65", amplitude: 0.095, grains: 9, grain: "blade" },
  path: { colour: "#70553f", amplitude: 0.095, grains: 5, grain: "pebble" },
  stone: { colour: "#898984", amplitude: 0.095, grains: 5, grain: "fleck" },
  asphalt: { colour: "#3c3d40", amplitude: 0.045, grains: 5, grain: "fleck" },
  basalt: { colour: "#4a4a4e", amplitude: 0.095, grains: 5, grain: "fleck" },
} as const;

/**
 * Taken from the table, so a new entry is a valid kind at once and a misspelt one fails to
 * compile.
 */
type GroundKind = keyof typeof groundKinds;

/**
 * Scales a hash to a column or row: 0.4 gives 6.4, hence pixel 6. Different streams keep the x and
 * the y of one item independent.
 */
function hashedPixel(item: number, stream: number, seed: number): number {
  return Math.floor(cellHash(item, stream, seed) * tileSize);
}

/**
 * Everything here follows from `seed`, with no generator involved. The noise must cover the tile
 * first, because the grains read their light from it.
 */
function paintGround(px: TilePixels, seed: number, kind: GroundKind): void {
  const { colour, amplitude, grains, grain } = groundKinds[kind];
  forTile((x, y) => {
    setShade(px, x, y, colour, 1 + signedNoise(x, y, seed) * 2 * amplitude + signedNoise(x, y, seed + 71, 8) * 0.025);
  });
  for (let i = 0; i < grains; i++) {
    const x = hashedPixel(i, 1, seed);
    const y = hashedPixel(i, 2, seed);
    // Recovers the light that the noise gave this pixel, so that a grain stands out from its
    // surroundings by a fixed ratio. On grass the base red is 74; a stored 70 gives 70 / 74 =
    // 0.946, and the blade's upper pixel becomes 0.946 * 1.065 = 1.007.
    const tone = getPixel(px, x, y)[0] / hexToRgb(colour)[0];
    if (grain === "blade") {
      setShade(px, x, y, colour, tone * 1.065);
      // The lower pixel may fall on row 16; wrapping brings it to row 0, so the tile repeats
      // without a cut blade.
      setWrapped(px, x, y + 1, colour, tone * 0.955);
    } else if (grain === "pebble") {
      setShade(px, x, y, colour, tone * 1.09);
      setWrapped(px, x + 1, y, colour, tone * 1.035);
      setWrapped(px, x, y + 1, colour, tone * 0.92);
    } else {
      // Flecks alternate: of five, numbers 0, 2 and 4 are darker and 1 and 3 lighter.
      setShade(px, x, y, colour, tone * (i % 2 === 1 ? 1.035 : 0.965));
    }
  }
}

/**
 * Three layers of noise, each with its own seed offset so that their patterns don't coincide. The
 * first two carry nearly all of the contrast, the third only a slight grain.
 */
function paintDirt(px: TilePixels, seed: number): void {
  const colour = "#795c43";
  forTile((x, y) => {
    const coarse = signedNoise(x, y, seed, 2);
    const middle = signedNoise(x, y, seed + 37, 4);
    const fine = signedNoise(x, y, seed + 59, 8);
    setShade(px, x, y, colour, 0.965 + coarse * 0.12 + middle * 0.115 + fine * 0.025);
  });
  // A clod is two pixels square with one more below its left column, darkening from the top left
  // down. Unlike the grains of `paintGround`, it ignores the noise beneath and takes one tone of
  // its own.
  for (let clod = 0; clod < 5; clod++) {
    const x = hashedPixel(clod, 5, seed);
    const y = hashedPixel(clod, 7, seed);
    const tone = 0.94 + cellHash(clod, 9, seed) * 0.095;
    setWrapped(px, x, y, colour, tone * 1.06);
    setWrapped(px, x + 1, y, colour, tone * 1.035);
    setWrapped(px, x, y + 1, colour, tone * 0.98);
    setWrapped(px, x + 1, y + 1, colour, tone * 0.965);
    setWrapped(px, x, y + 2, colour, tone * 0.935);
  }
}

/** Dirt under a ragged band of turf, with its shadow and a few hanging roots. */
function paintGrassSide(px: TilePixels, seed: number): void {
  const roots = "#7b6748";
  // The dirt has to be there first: the turf covers its top rows, and the shadow below darkens
  // what it finds.
  paintDirt(px, seed);
  for (let x = 0; x < tileSize; x++) {
    // Each column gets its own depth, which makes the lower edge ragged: noise of 0.5 gives 2 + 1
    // = 3 rows, and 0.9 gives 2 + 2 = 4.
    const depth = 2 + Math.floor(tileNoise(x, 0, seed + 103) * 2.5);
    for (let y = 0; y < depth; y++) {
      // Bright on top, dark on the last row, even between. A column only two deep has no middle
      // row.
      const light = y === 0 ? 1.055 : y === depth - 1 ? 0.875 : 0.975;
      setShade(px, x, y, groundKinds.grass.colour, light + signedNoise(x, y, seed + 71, 8) * 0.035, turfAlpha);
    }
    // The row right under the turf is dimmed from its own colour, so the pattern of the dirt stays
    // visible in the shadow.
    setShade(px, x, depth, colourAt(px, x, depth), 0.91);
    // Only columns with a hash below 0.25 go on to grow a root, which then replaces the shadow
    // just drawn.
    if (cellHash(x, 1, seed + 127) >= 0.25) continue;
    setShade(px, x, depth, roots, 0.89);
    setShade(px, x, depth + 1, roots, 0.86);
    // Some roots get a third pixel one column to the right; from column 15 it comes in at column
    // 0.
    if (cellHash(x, 2, seed + 127) < 0.4) setWrapped(px, x + 1, depth + 2, roots, 0.87);
  }
}

function paintGravel(px: TilePixels, seed: number): void {
  forTile((x, y) => {
    setShade(px, x, y, "#807b75", 1 + signedNoise(x, y, seed) * 0.11 + signedNoise(x, y, seed + 41, 8) * 0.035);
  });
  // One pebble at most for each cell of a four by four grid, moved at random inside it. This
  // spreads them evenly where free positions would clump.
  forArea([0, 3], [0, 3], (i, j) => {
    if (cellHash(i, j, seed + 3) < 0.16) return;
    // Cell 2 with a hash of 0.5 has its centre at 8 + 1.75 = 9.75. The fraction is kept, and it
    // varies the outline of the pebbles.
    const centreX = i * 4 + cellHash(i, j, seed + 7) * 3.5;
    const centreY = j * 4 + cellHash(i, j, seed + 11) * 3.5;
    const radius = 0.95 + cellHash(i, j, seed + 19) * 0.48;
    const colour = ["#98938c", "#8d8982", "#85827c"][Math.floor(cellHash(i, j, seed + 23) * 3)];
    drawPebble(px, centreX, centreY, radius, colour);
  });
}

/** Lit from the top left. */
function drawPebble(px: TilePixels, centreX: number, centreY: number, radius: number, colour: string): void {
  // Two pixels to each side of the rounded centre are enough: the radius stays below 1.43 and
  // rounding adds at most 0.5. Larger pebbles would need a wider search.
  const column = Math.round(centreX);
  const row = Math.round(centreY);
  forArea([column - 2, column + 2], [row - 2, row + 2], (x, y) => {
    const dx = x - centreX;
    const dy = y - centreY;
    const distance = Math.hypot(dx, dy);
    // With a radius of 1, half a pixel up and left of the centre gives about 1.01, and half a
    // pixel down and right about 0.93. Wrapping carries a pebble across the tile's edge.
    if (distance <= radius) setWrapped(px, x, y, colour, 0.99 - (dx + dy) * 0.038 - (distance / radius) * 0.027);
  });
}

/** Furrows four rows wide, with clods on their ridges and specks in their troughs. */
function farmlandPainter(colour: string, wet: boolean): Painter {
  // Indexed by `y % 4`: row 0 of a furrow is the dark trough and row 2 the ridge.
  const furrow = wet ? [0.6, 0.86, 1.04, 0.96] : [0.64, 0.88, 1.06, 0.97];
  return (px, rng) => {
    const noise = noiseGrid(rng, 4);
    forTile((x, y) => {
      setShade(px, x, y, colour, furrow[y % 4] * (0.94 + noise[x + y * tileSize] * 0.12) * shade(rng, 0.97, 0.06));
    });
    // Rows 2, 6, 10 and 14 are the ridges. A clod is two dark pixels with a light one to the
    // right, and only that one can pass the edge and needs wrapping.
    for (let y = 2; y < tileSize; y += 4) {
      for (let x = rng.int(0, 3); x < tileSize; x += rng.int(3, 5)) {
        setShade(px, x, y, colour, 0.84);
        setShade(px, x, y - 1, colour, 0.8);
        setWrapped(px, x + 1, y, colour, wet ? 1.12 : 1.16);
      }
    }
    // Multiples of four are the trough rows. A speck is either lighter than the trough or darker
    // than it.
    for (let i = 0; i < 7; i++) setShade(px, rng.int(0, 15), rng.int(0, 3) * 4, colour, rng.chance(0.5) ? 0.86 : 0.5);
    if (wet) drawGlints(px, rng);
  };
}

function drawGlints(px: TilePixels, rng: Rng): void {
  for (let i = 0; i < 9; i++) {
    const x = rng.int(0, 15);
    // Glints lie on the ridge rows.
    const y = rng.int(0, 3) * 4 + 2;
    // Blends a fifth of the way from the pixel's present colour, so it must follow the clods; a
    // pixel picked twice moves further.
    setPixel(px, x, y, mixColor(colourAt(px, x, y), "#8f979b", 0.2));
  }
}

function groundPainter(kind: GroundKind): Painter {
  return (px, rng) => paintGround(px, drawSeed(rng), kind);
}

const stone = groundPainter("stone");
const asphalt = groundPainter("asphalt");
const dirt: Painter = (px, rng) => paintDirt(px, drawSeed(rng));

/** Stone with clusters of `fewest` to `most` grains. */
function orePainter(colours: readonly string[], clusters: number, fewest: number, most: number): Painter {
  // Centres keep one pixel from the edge, so a grain moved by one still falls inside the tile.
  // Grains may land on each other, and a cluster can show fewer than it drew.
  return (px, rng) => {
    stone(px, rng);
    for (let cluster = 0; cluster < clusters; cluster++) {
      const x = rng.int(1, 14);
      const y = rng.int(1, 14);
      for (let left = rng.int(fewest, most); left > 0; left--) {
        setShade(px, x + rng.int(-1, 1), y + rng.int(-1, 1), rng.pick(colours), shade(rng, 0.9, 0.2));
      }
    }
  };
}

/**
 * `stone`, `asphalt` and `dirt` are tiles in their own right and also serve again: the first two
 * under other painters, the last as the side of farmland.
 */
export const groundPainters: PainterTable = {
  grass_top: groundPainter("grass"),
  dry_grass_top: groundPainter("dry"),
  coarse_dirt: groundPainter("path"),
  basalt: groundPainter("basalt"),
  stone,
  asphalt,
  dirt,
  farmland_side: dirt,
  grass_side: (px, rng) => paintGrassSide(px, drawSeed(rng)),
  gravel: (px, rng) => paintGravel(px, drawSeed(rng)),
  farmland_dry: farmlandPainter("#7a5b3e", false),
  farmland_wet: farmlandPainter("#4a3424", true),
  coal_ore: orePainter(["#1c1c1c", "#2a2a2a", "#111111"], 6, 3, 6),
  copper_ore: orePainter(["#c46a32", "#e08a4a", "#3f9a7a", "#a4552a"], 6, 3, 5),
  rare_earth_ore: orePainter(["#b35ad6", "#e08fe8", "#f2d44b", "#8a3fb5"], 5, 2, 5),
  mossy_stone(px, rng) {
    stone(px, rng);
    speckle(px, rng, ["#62804a", "#4f6a3a"], 0.22);
  },
  road_line(px, rng) {
    // The line then covers columns 2 to 13, so two tiles in a row leave a gap of four pixels
    // between their dashes.
    asphalt(px, rng);
    // A top's rows run from west to east, as does the one road that has a centre line.
    fillShaded(px, rng, [2, 13], [7, 8], "#e3c14a", 0.9, 0.1);
  },
};
