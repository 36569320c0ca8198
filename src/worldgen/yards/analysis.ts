// Which ground belongs to a house's yard. A cell belongs to the home that it lies nearest to, keeps its distance from
// roads and other buildings, and counts as yard only where it is level, natural and open to the sky.

import { blockIds } from "../../core/blocks/registry";
import { groundPlantBlocks, leafBlocks, trunkBlocks } from "../../core/blocks/sets";
import { blockSet, blockSolid } from "../../core/blocks/tables";
import { distanceToRect, insideRect } from "../../core/geometry";
import { farmLayout } from "../../core/valley/layout";
import type { World } from "../../core/world/world";
import type { WorldWriter } from "../../core/world/writer";
import type { HomeSite, HouseFrame } from "./porch-frame";
import { nearestOnRoads, type Surroundings, surroundingsOf, yardReach } from "./surroundings";

export interface YardCell {
  /** Its place in the house's frame, and in the world. */
  u: number;
  v: number;
  x: number;
  z: number;
  /** Metres from its centre to the nearest road's centre line. */
  rd: number;
  /** Its ground block, as found. */
  g: number;
  /** It is clear and no part of the sidewalk: the yard may use it. */
  yard: boolean;
  /** It lies on the strip beside the road. */
  walk: boolean;
  /** Natural ground with nothing but small plants on it. */
  clear: boolean;
  sand: boolean;
}

export interface YardAnalysis extends Surroundings {
  /** By `yardCellKey`, front rows first and from left to right. */
  cells: Map<number, YardCell>;
}

// biome-ignore format: table
const yardGroundBlocks = blockSet(
  "grass", "dirt", "coarse_dirt", "podzol", "gravel", "dry_grass", "sand", "snow",
);

/** Metres from a road's centre line to where the carriageway, and then the sidewalk, ends. */
const kerbDistance = 2.9;
export const sidewalkDistance = 4.8;

/** The lot's own pad reaches this far; the edits on it are the builder's and not the player's. */
const padMargin = 2;

export function yardCellKey(u: number, v: number): number {
  return (u + 64) * 256 + (v + 64);
}

/** Air, or a plant that gives way. */
export function isOpenGrowth(block: number): boolean {
  return block === blockIds.air || groundPlantBlocks[block] === 1;
}

/** Surveys the ground around a house whose floor is at `y`. When `live`, ground that the player has laid is spared. */
export function analyseYard(
  world: World,
  writer: WorldWriter,
  lot: HomeSite,
  y: number,
  frame: HouseFrame,
  live: boolean,
): YardAnalysis {
  const around = surroundingsOf(lot);
  const cells = new Map<number, YardCell>();
  for (let v = -yardReach; v < frame.d + yardReach; v++) {
    for (let u = -yardReach; u < frame.w + yardReach; u++) {
      const x = frame.mx(u, v);
      const z = frame.mz(u, v);
      if (!belongsTo(lot, around, x, z)) continue;
      const rd = Math.sqrt(nearestOnRoads(around.roads, x + 0.5, z + 0.5).d2);
      if (rd < kerbDistance) continue;
      const g = writer.get(x, y - 1, z);
      const clear =
        isOpenGround(writer, x, y, z) &&
        !isBesideTrunk(writer, lot, around, x, y, z) &&
        !(live && !insideRect(lot, x, z, padMargin) && isPlayersGround(world, x, y - 1, z));
      const walk = rd <= sidewalkDistance;
      cells.set(yardCellKey(u, v), { u, v, x, z, rd, g, yard: clear && !walk, walk, clear, sand: g === blockIds.sand });
    }
  }
  return { ...around, cells };
}

function belongsTo(lot: HomeSite, { homes, others }: Surroundings, x: number, z: number): boolean {
  const distance = distanceToRect(lot, x + 0.5, z + 0.5);
  if (distance === 0 || distance > yardReach || insideRect(farmLayout.bounds, x, z, 3)) return false;
  // A cell halfway between two homes is left to neither.
  for (const home of homes) {
    if (distanceToRect(home, x + 0.5, z + 0.5) <= distance + 0.01 || insideRect(home, x, z, 1)) return false;
  }
  return !others.some((place) => insideRect(place, x, z, 2));
}

function isOpenGround(writer: WorldWriter, x: number, y: number, z: number): boolean {
  if (!yardGroundBlocks[writer.get(x, y - 1, z)] || !blockSolid[writer.get(x, y - 2, z)]) return false;
  for (let level = y; level <= y + 2; level++) if (!isOpenGrowth(writer.get(x, level, z))) return false;
  const overhead = writer.get(x, y + 3, z);
  return !trunkBlocks[overhead] && !leafBlocks[overhead];
}

/** Logs within a building's rectangle are its corner posts, not trees. */
function isBesideTrunk(
  writer: WorldWriter,
  lot: HomeSite,
  { homes, others }: Surroundings,
  x: number,
  y: number,
  z: number,
): boolean {
  for (let nearZ = z - 1; nearZ <= z + 1; nearZ++) {
    for (let nearX = x - 1; nearX <= x + 1; nearX++) {
      if (!trunkBlocks[writer.get(nearX, y, nearZ)] && !trunkBlocks[writer.get(nearX, y + 1, nearZ)]) continue;
      if (![lot, ...homes, ...others].some((place) => insideRect(place, nearX, nearZ, 0))) return true;
    }
  }
  return false;
}

function isPlayersGround(world: World, x: number, y: number, z: number): boolean {
  const edit = world.edits.get(world.idx(x, y, z));
  return edit !== undefined && edit !== blockIds.grass && edit !== blockIds.dirt;
}
