// What lies under a pair of feet. The first that applies decides: water, a room's floor, snow, and last the block.
import type { FrameEnv } from "../../api/frame-env";
import { blockDefs, blockIds } from "../../core/blocks/registry";
import { leafBlocks } from "../../core/blocks/sets";
import {
  blockCross,
  blockLiquid,
  blockOpaque,
  blockSolid,
  buildingMaterial,
  woolBlocks,
} from "../../core/blocks/tables";
import { interiorStyles } from "../../core/interior-styles";
import { clamp01 } from "../../core/math";
import { seasons } from "../../core/time";
import { naturalSurfaceColumn, naturalSurfaceHeight } from "../../core/world/surface";
import type { World } from "../../core/world/world";
import * as sets from "./surface-blocks";

// biome-ignore format: table
export type SurfaceKind =
  | "water" | "carpet" | "tile" | "stone" | "wood" | "snow" | "ice"
  | "metal" | "gravel" | "sand" | "mud" | "leaves" | "grass" | "dirt";

/**
 * The answer is whole: each field has a value, because surfaceUnder lays the finding over a full
 * set of defaults.
 */
export interface SurfaceInfo {
  kind: SurfaceKind;
  /** The surface and its sound in words. */
  label: string;
  /** The block that carries the feet. */
  block: number;
  /**
   * "?" when the registry has no definition for the id.
   */
  blockName: string;
  /** Of water, 0 to 1; of snow, in blocks. */
  depth: number;
  /** 0 to 1. */
  wet: number;
  /** Wood with air or water under it. */
  hollow: boolean;
  /** The feet stand in tall plants. */
  brush: boolean;
  /** How much of the snow lies on this surface, 0 to 1. */
  snowCover: number;
  /** Snow that is cold enough to squeak. */
  cold: boolean;
  /** 1 on roads and sidewalks. */
  grit: number;
}

/**
 * A plain object with these few fields will do. Wetness, snow, season and temperature are read at
 * the moment of the call, so the same spot can answer differently a frame later.
 */
export interface SurfaceGame {
  readonly world: World;
  readonly env: Pick<FrameEnv, "wet" | "snow" | "snowDepth">;
  readonly sim: { readonly time: { season: number }; readonly weather: { temp: number } };
}

/**
 * A finding names only what differs from the defaults in surfaceUnder. A new optional field needs
 * its default there, or findings that leave it out would lack it.
 */
type Finding = Pick<SurfaceInfo, "kind" | "label"> & Partial<SurfaceInfo>;

/** The cell that carries the feet, and its block. */
interface Support {
  /**
   * Whole cell coordinates, ready for world.get without rounding.
   */
  x: number;
  y: number;
  z: number;
  id: number;
}

/** With less snow than this, feet neither hear it nor mark it. */
export const leastSnowUnderfoot = 0.25;
/**
 * Strictly below this, so at exactly -6 the snow does not squeak yet.
 */
const squeakingCelsius = -6;
// biome-ignore format: table
const soleCorners = [[0, 0], [0.3, 0.3], [-0.3, 0.3], [0.3, -0.3], [-0.3, -0.3]];
// biome-ignore format: table
const canopyProbes = [[0, 0], [2, 0], [-2, 0], [0, 2], [0, -2], [3, 3], [-3, -3]];

/**
 * The support is looked up even in water, so block and blockName tell of the bottom while kind
 * says "water". Being in water or having liquid at the feet skips the other finders altogether.
 */
export function surfaceUnder(game: SurfaceGame, x: number, y: number, z: number, inWater = false): SurfaceInfo {
  const { world } = game;
  const support = findSupport(world, x, y, z);
  // The tenth keeps feet that have sunk slightly into the ground in the cell above it: y = 4.95
  // reads row 5, not row 4.
  const atFeet = world.get(Math.floor(x), Math.floor(y + 0.1), Math.floor(z));
  // Each finder answers null to pass the question on; bareBlock has an answer for whatever block
  // it gets, so the chain cannot end empty.
  const finding =
    inWater || blockLiquid[atFeet]
      ? wading(world, x, y, z)
      : (roomFloor(world, support) ?? lyingSnow(game, support) ?? bareBlock(game, support));
  // The finding is spread last so that its fields win over the defaults. Moved to the top, it
  // would lose its depth, wet, hollow and grit to the zeros.
  return {
    block: support.id,
    blockName: blockDefs[support.id]?.name ?? "?",
    brush: sets.brushBlocks[atFeet] === 1,
    depth: 0,
    wet: 0,
    hollow: false,
    snowCover: 0,
    cold: false,
    grit: 0,
    ...finding,
  };
}

/** The row of the block that a point stands on, and the height of its surface there. */
export function footing(world: World, x: number, y: number, z: number): { row: number; height: number } {
  // The natural surface counts only within 1.25 of the feet. On a bridge high above it or in a
  // cellar far below it, the row is worked out from y instead.
  const column = naturalSurfaceColumn(world, x, z);
  const height = naturalSurfaceHeight(world, x, z);
  if (column && height !== null && Math.abs(y - height) <= 1.25) return { row: column.y, height };
  // Feet at y = 5 give row 4 and height 5. The 0.2 also keeps feet that float a little, at 5.1, on
  // row 4.
  const row = Math.floor(y - 0.2);
  return { row, height: row + 1 };
}

/**
 * Cross-shaped blocks such as plants never carry anyone, even if the tables call them solid.
 */
export function bearsWeight(id: number): boolean {
  return blockSolid[id] === 1 && !blockCross[id];
}

/** At an edge the body may rest on one of its corners. */
function findSupport(world: World, x: number, y: number, z: number): Support {
  const { row } = footing(world, x, y, z);
  // All corners are tested in the one row found under the centre. At x = 4.9 the corner at +0.3
  // falls into cell 5, so a body leaning over an edge still finds the block beside it.
  const cells = soleCorners.map(([dx, dz]) => {
    const cellX = Math.floor(x + dx);
    const cellZ = Math.floor(z + dz);
    return { x: cellX, y: row, z: cellZ, id: world.get(cellX, row, cellZ) };
  });
  // The centre comes first in soleCorners and so wins whenever it can carry. With nothing solid
  // below, the centre's own cell is returned, air or not, so there is always a support.
  return cells.find(({ id }) => bearsWeight(id)) ?? cells[0];
}

function wading(world: World, x: number, y: number, z: number): Finding {
  const feet = Math.floor(y + 0.1);
  // Counts the liquid cells among the three from the feet upward.
  const cells = [0, 1, 2].filter((up) => blockLiquid[world.get(Math.floor(x), feet + up, Math.floor(z))]).length;
  // At y = 5 one cell of water gives (1 - 0 + 0.1) / 1.5, about 0.73; two cells give 1.4, clamped
  // to 1.
  return {
    kind: "water",
    label: cells >= 2 ? "wading, knee deep: a deep slosh" : "wading: a slosh and a few bubbles",
    depth: clamp01((cells - (y - Math.floor(y)) + 0.1) / 1.5),
  };
}

/** Indoors, a floor sounds as its room's style draws it, whatever it is built of. */
function roomFloor(world: World, { x, y, z, id }: Support): Finding | null {
  // The style is asked for one cell above the floor block, where the body is; 0 means outdoors.
  const style = world.insideAt(x, y + 1, z);
  if (style === 0) return null;
  // Before the building check, so that a rug is heard on whatever floor the style has.
  if (woolBlocks[id]) return { kind: "carpet", label: "a rug: a soft muffled step" };
  // Bare earth or the like inside a room is left to the later finders.
  if (!buildingMaterial[id]) return null;
  const hollow = !blockSolid[world.get(x, y - 1, z)];
  switch (interiorStyles[style]?.floor) {
    case "carpet":
      return { kind: "carpet", label: "carpet: a soft muffled step" };
    case "checker":
    case "tile":
      return { kind: "tile", label: "tile floor: a clean click with a little ring" };
    case "concrete":
      return { kind: "stone", label: "a concrete floor: a hard tap" };
    case "parquet":
      return { kind: "wood", label: "a parquet floor: a warm knock", hollow };
    default:
      return { kind: "wood", label: "floorboards: a hollow knock", hollow };
  }
}

function lyingSnow({ world, env, sim }: SurfaceGame, support: Support): Finding | null {
  const { id } = support;
  // Taken before the snow block's early return, which needs it too.
  const cold = sim.weather.temp < squeakingCelsius;
  let label = "snow: a soft crunch";
  // A snow block is snow whatever the weather or the roof above, and at least 0.15 deep even when
  // env.snowDepth is 0.
  if (id === blockIds.snow) return { kind: "snow", label, depth: Math.max(env.snowDepth, 0.15), snowCover: 1, cold };

  const ploughed = sets.roadSurfaceBlocks[id] === 1 || id === blockIds.cobble;
  const snowCover = ploughed ? 0.35 : snowHeldBy(id);
  // The product sets the bar for each surface: full cover needs env.snow above 0.3, ice above 0.5,
  // and a ploughed road above about 0.86.
  const lies = env.snow > leastSnowUnderfoot && env.snow * snowCover > 0.3;
  // The roof is asked last because it walks down the column, while the other tests are plain
  // lookups.
  if (!lies || !(blockOpaque[id] || id === blockIds.ice) || roofedAbove(world, support)) return null;

  // The cap of 0.03 keeps a ploughed road out of the deep snow case below, so the order of the
  // labels is safe to read from the top.
  const depth = ploughed ? Math.min(env.snowDepth, 0.03) : env.snowDepth;
  if (depth > 0.12) label = "deep snow: a long deep crunch";
  else if (ploughed) label = "packed snow on the road: a short squeaky crunch";
  else if (cold) label = "cold dry snow: a crunch with a squeak";
  return { kind: "snow", label, depth, snowCover, cold };
}

/** The wind sweeps ice, and feet a path. */
function snowHeldBy(id: number): number {
  if (id === blockIds.ice) return 0.6;
  return id === blockIds.coarse_dirt ? 0.7 : 1;
}

/**
 * The first match decides, so moving a line changes the sound of any block that is in two sets.
 */
function bareBlock(game: SurfaceGame, support: Support): Finding {
  const { id } = support;
  const { wet } = game.env;
  if (id === blockIds.ice) return { kind: "ice", label: "ice: a hard click" };
  if (sets.woodSurfaceBlocks[id]) return timber(game.world.get(support.x, support.y - 1, support.z));
  if (sets.metalSurfaceBlocks[id]) return { kind: "metal", label: "metal: a clank" };
  if (sets.roadSurfaceBlocks[id]) return { kind: "stone", label: "road or sidewalk: a gritty tap", grit: 1 };
  if (sets.stoneSurfaceBlocks[id]) return { kind: "stone", label: "stone: a hard tap" };
  if (sets.gravelSurfaceBlocks[id]) return { kind: "gravel", label: "gravel: a crunch of stones" };
  // Rain wets sand faster than the rest: wet = 0.4 becomes 0.6, which already sounds wet.
  if (sets.sandSurfaceBlocks[id]) return sand(id === blockIds.wet_sand ? 1 : Math.min(1, 1.5 * wet));
  // Watered farmland is mud only above 0.2; below that it goes on to the checks that follow.
  if (sets.mudSurfaceBlocks[id] || (id === blockIds.farmland_wet && wet > 0.2)) {
    return { kind: "mud", label: "mud: a squelch and a suck", wet: 1 };
  }
  if (sets.dirtSurfaceBlocks[id] || sets.grassSurfaceBlocks[id]) return soil(game, support);
  if (id === blockIds.hay) return { kind: "leaves", label: "hay: a straw rustle" };
  if (sets.leafSurfaceBlocks[id]) return { kind: "leaves", label: "leaves: a rustle" };
  if (sets.softSurfaceBlocks[id]) return { kind: "carpet", label: "something soft: a muffled step" };
  if (blockOpaque[id]) return { kind: "stone", label: "a hard floor: a tap" };
  return { kind: "dirt", label: "soft ground: a thud" };
}

function timber(below: number): Finding {
  // Liquid is tested before solidity, since water that is not solid would otherwise pass for the
  // gap under a porch.
  if (blockLiquid[below]) return { kind: "wood", label: "a dock over the water: a hollow boomy knock", hollow: true };
  if (!blockSolid[below]) return { kind: "wood", label: "a porch or deck: a hollow knock", hollow: true };
  return { kind: "wood", label: "wood: a knock" };
}

function sand(wet: number): Finding {
  return { kind: "sand", label: wet > 0.5 ? "wet sand: a firm soft thud" : "sand: a soft hiss and thud", wet };
}

function soil({ world, env, sim }: SurfaceGame, support: Support): Finding {
  const { id } = support;
  const { wet } = env;
  // Even a thin snow cover, from 0.1 up, silences the fallen leaves.
  const leafFall = sim.time.season === seasons.autumn && env.snow < 0.1;
  // Podzol counts as leaf-strewn by itself, which spares it the probing of the trees around.
  if (leafFall && (id === blockIds.podzol || underLeafCanopy(world, support))) {
    return { kind: "leaves", label: "dry leaves: a crackly rustle", wet };
  }
  if (sets.grassSurfaceBlocks[id]) {
    return { kind: "grass", label: wet > 0.5 ? "wet grass: a soft swish and squish" : "grass: a soft swish", wet };
  }
  // Grass has returned by now, so only bare soil turns to mud.
  if (wet > 0.35) return { kind: "mud", label: "wet ground after rain: a squelch", wet };
  if (id === blockIds.coarse_dirt) return { kind: "dirt", label: "a dirt path: a dull thud and grit" };
  if (id === blockIds.podzol) return { kind: "dirt", label: "forest floor: a soft thud" };
  const tilled = id === blockIds.farmland_dry || id === blockIds.farmland_wet;
  return { kind: "dirt", label: tilled ? "tilled soil: a soft crumbly thud" : "dirt: a dull thud" };
}

/** Snow falls through leaves and plants. */
function roofedAbove(world: World, { x, y, z }: Support): boolean {
  // Stops above the support, which must not count as its own roof. A missing column has top -1, so
  // the loop does not run and the spot is open to the sky.
  for (let row = columnTop(world, x, z); row > y; row--) {
    const id = world.get(x, row, z);
    if (bearsWeight(id) && !leafBlocks[id]) return true;
  }
  return false;
}

function underLeafCanopy(world: World, { x, y, z }: Support): boolean {
  // Only the topmost block of each column is looked at, and it must be over two rows above the
  // support: for row 4, row 7 or higher.
  const leafy = canopyProbes.filter(([dx, dz]) => {
    const top = columnTop(world, x + dx, z + dz);
    return top > y + 2 && sets.canopyLeafBlocks[world.get(x + dx, top, z + dz)];
  });
  // Two of the seven probes must hit, so a single leafy column is not enough.
  return leafy.length >= 2;
}

function columnTop(world: World, x: number, z: number): number {
  // The heights lie row by row along x. The check comes first because outside the world the index
  // could land on some other column.
  return world.hasColumn(x, z) ? world.height[x + world.W * z] : -1;
}
