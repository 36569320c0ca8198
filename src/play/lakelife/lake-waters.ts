// How the lake's creatures read water and banks: where one can swim, where one can climb out, how high the swell is.

import type { GameApi } from "../../api/game";
import { blockIds } from "../../core/blocks/registry";
import { leafBlocks } from "../../core/blocks/sets";
import { blockCross, blockSet, blockSolid } from "../../core/blocks/tables";
import { planeLength } from "../../core/geometry";
import { lerp, span } from "../../core/math";
import { waterSurfaceOffset } from "../../core/world/surface";
import type { BankSpot, LakeColumn } from "./lake-records";

// biome-ignore format: list
export type LakeGame = Pick<
  GameApi,
  | "world" | "sim" | "player" | "ride" | "boat" | "god" | "fishing" | "audio" | "particles" | "renderer" | "env" | "gfx"
  | "mode" | "driving" | "indoors" | "realT"
>;

// biome-ignore format: table
export const bankBlocks = blockSet(
  "grass", "dirt", "coarse_dirt", "podzol", "sand", "gravel", "mud", "dry_grass", "clay",
);

/** Nothing swims within this many metres of the boat. */
const boatBerth = 2.6;
const eightWays = span(0, 7).map((way) => (way * Math.PI) / 4);
const eightCosines = eightWays.map(Math.cos);
const eightSines = eightWays.map(Math.sin);

export class LakeWaters {
  private readonly column: LakeColumn = { water: false, y: 0, id: 0, clear: false };

  constructor(readonly g: LakeGame) {}

  /** Null at the world's edge. The record is reused by every question to the waters. */
  col(pointX: number, pointZ: number): LakeColumn | null {
    const { world } = this.g;
    const x = Math.floor(pointX);
    const z = Math.floor(pointZ);
    if (x < 2 || z < 2 || x >= world.W - 2 || z >= world.D - 2) return null;
    let y = world.surfaceY(x, z);
    for (let leaves = 0; leaves < 30 && y > 1 && leafBlocks[world.get(x, y, z)]; leaves++) {
      y--;
      while (y > 1 && !isSolidOrWater(world.get(x, y, z))) y--;
    }
    const { column } = this;
    const above = world.get(x, y + 1, z);
    column.y = y;
    column.id = world.get(x, y, z);
    column.water = column.id === blockIds.water;
    column.clear = (above === blockIds.air || blockCross[above] === 1) && (column.water || !world.solidAt(x, y + 2, z));
    return column;
  }

  /** The height of the water over a block at level `y`. The swell's terms are those of the water shader. */
  surf(x: number, z: number, y: number): number {
    const { time, wind } = this.g.env;
    const strength = 0.6 + 0.8 * Math.min(1, planeLength(wind[0], wind[1]) / 8);
    const swell =
      0.05 * Math.sin(0.23 * x + 0.11 * z + 1.15 * time) + 0.03 * Math.sin(-0.13 * x + 0.29 * z + 1.7 * time);
    return y + waterSurfaceOffset + strength * (swell - 0.04);
  }

  /** Open water at level `y`, away from the boat. */
  swimOK(x: number, z: number, y: number): boolean {
    const column = this.col(x, z);
    const { boat } = this.g;
    if (!column?.water || !column.clear || column.y !== y) return false;
    return planeLength(x - boat.x, z - boat.z) >= boatBerth;
  }

  bankOK(x: number, z: number, y: number): boolean {
    const column = this.col(x, z);
    return column?.clear === true && bankBlocks[column.id] === 1 && column.y === y;
  }

  /** Whole metres to the nearest land; `most` + 1 when there is none so near. */
  shoreDist(x: number, z: number, most: number): number {
    for (let r = 1; r <= most; r++) {
      for (let way = 0; way < 8; way++) {
        if (!this.col(x + r * eightCosines[way], z + r * eightSines[way])?.water) return r;
      }
    }
    return most + 1;
  }

  /** Whether one can swim straight from the first point to the second. */
  lineWater(x0: number, z0: number, x1: number, z1: number, y: number): boolean {
    const steps = Math.ceil(planeLength(x1 - x0, z1 - z0) / 0.7);
    for (let i = 1; i <= steps; i++)
      if (!this.swimOK(lerp(x0, x1, i / steps), lerp(z0, z1, i / steps), y)) return false;
    return true;
  }

  /** The nearest bank within three metres that a swimmer can reach. */
  bankNear(fromX: number, fromZ: number, y: number): BankSpot | null {
    for (let r = 1; r <= 3; r++) {
      for (let way = 0; way < 8; way++) {
        const x = Math.floor(fromX + r * eightCosines[way]) + 0.5;
        const z = Math.floor(fromZ + r * eightSines[way]) + 0.5;
        if (!this.bankOK(x, z, y)) continue;
        const ex = x - 0.9 * eightCosines[way];
        const ez = z - 0.9 * eightSines[way];
        if (this.swimOK(ex, ez, y) && this.lineWater(fromX, fromZ, ex, ez, y))
          return { x, z, ex, ez, a: eightWays[way] };
      }
    }
    return null;
  }
}

export function isSolidOrWater(block: number): boolean {
  return blockSolid[block] === 1 || block === blockIds.water;
}
