// What lies within a few dozen metres of the camera: shore, meadow, water and the crowns of broad-leaved trees.

import type { Cell } from "../../api/farm";
import type { GameApi } from "../../api/game";
import { blockIds } from "../../core/blocks/registry";
import { blockLiquid, blockSet } from "../../core/blocks/tables";
import { anyAngle } from "../../core/chance";
import { cardinalSteps } from "../../core/geometry";
import { worldDims } from "../../core/valley/dimensions";
import type { Vec3 } from "../../core/vec";
import type { World } from "../../core/world/world";

export type AmbienceGame = Pick<
  GameApi,
  "world" | "sim" | "player" | "god" | "particles" | "lights" | "env" | "gfx" | "mode"
>;

/** Its `y` is that of the column's lowest leaf. */
export interface Crown extends Cell {
  /** The level of the top leaf, and whether that is a birch's. */
  top: number;
  birch: boolean;
  /** The top leaf's key. It is costly, and so looked up when the first leaf falls. */
  key?: number;
}

export interface Surroundings {
  /** These two lie one above their top block. */
  shore: Vec3[];
  meadow: Vec3[];
  /** At the top water block. */
  water: Vec3[];
  crowns: Crown[];
  /** 0 to 1. */
  nearWater: number;
}

/** All that the small life and the air go by in one frame. */
export interface AmbienceFrame {
  readonly g: AmbienceGame;
  readonly centre: Vec3;
  readonly around: Surroundings;
  /** The hour, with its minutes as a fraction. */
  readonly h: number;
  readonly rain: number;
  readonly temp: number;
  /** m/s. */
  readonly wind: number;
  /** Warm, dry, and seen by the farmer: insects come out. */
  readonly mild: boolean;
  /** The graphics' factor on their numbers. */
  readonly detail: number;
}

// biome-ignore format: table
const meadowBlocks = blockSet(
  "grass", "podzol", "dry_grass", "tall_grass", "reeds", "cattail",
  "flower_red", "flower_yellow", "flower_blue", "flower_white", "flower_purple",
);
/** Pines drop nothing. */
export const crownBlocks = blockSet("leaves", "birch_leaves");

export function noSurroundings(): Surroundings {
  return { shore: [], meadow: [], water: [], crowns: [], nearWater: 0 };
}

export function scanSurroundings(world: World, centre: Vec3): Surroundings {
  const around = noSurroundings();
  let columns = 0;
  let waterScore = 0;
  for (let sample = 0; sample < 70; sample++) {
    const angle = anyAngle();
    const distance = 26 * Math.sqrt(Math.random());
    const x = centre[0] + Math.cos(angle) * distance;
    const z = centre[2] + Math.sin(angle) * distance;
    const block = topBlock(world, x, z);
    if (block === null) continue;
    columns++;
    const y = world.surfaceY(x, z);
    if (blockLiquid[block]) {
      waterScore += distance < 12 ? 1.5 : 1;
      around.water.push([x, y, z]);
      if (y >= worldDims.SEA && isBesideLand(world, x, z)) around.shore.push([x, y + 1, z]);
    } else if (meadowBlocks[block] || meadowBlocks[world.get(Math.floor(x), y + 1, Math.floor(z))]) {
      around.meadow.push([x, y + 1, z]);
    } else if (crownBlocks[block]) {
      around.crowns.push({ x, y: lowestLeaf(world, x, y, z), z, top: y, birch: block === blockIds.birch_leaves });
    }
  }
  around.nearWater = columns > 0 ? Math.min(1, (2.2 * waterScore) / columns) : 0;
  return around;
}

/** The highest solid or liquid block; null at the world's edge. */
function topBlock(world: World, x: number, z: number): number | null {
  if (x < 1 || z < 1 || x >= world.W - 1 || z >= world.D - 1) return null;
  return world.get(Math.floor(x), world.surfaceY(x, z), Math.floor(z));
}

function isBesideLand(world: World, x: number, z: number): boolean {
  return cardinalSteps.some(([dx, dz]) => {
    const block = topBlock(world, x + 2 * dx, z + 2 * dz);
    return block !== null && !blockLiquid[block];
  });
}

function lowestLeaf(world: World, x: number, top: number, z: number): number {
  let y = top;
  while (crownBlocks[world.get(Math.floor(x), y - 1, Math.floor(z))]) y--;
  return y;
}
