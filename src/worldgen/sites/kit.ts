// The small pieces that the special sites share: fieldstone, pitched roofs, gravel pads and lamp posts.

import { blockIds } from "../../core/blocks/registry";
import { spatialHash3 } from "../../core/hash";
import { wrapIndex } from "../../core/math";
import type { WorldWriter } from "../../core/world/writer";
import { addLotGableRoof, type LotAxis, type LotBuilder } from "../builder/builder";
import { clearColumn } from "../parts/earthworks";
import { fillColumn } from "../parts/kit";
import { furnishBuilding } from "../rooms/furnish";
import { columnScanTop, groundTop } from "../terrain/ground";

/** The heights of a pitched roof. `across` is the local coordinate that runs across its ridge. */
export interface PitchedRoof {
  /** The level of the ridge. */
  peak: number;
  /** The lowest level that the roof takes; a gable wall ends just below it. */
  bot(across: number): number;
  /** The level of the roof's surface. */
  topAt(across: number): number;
}

const { dirt, grass, gravel, stone, mossy_stone, cobble, lamp, lamp_post } = blockIds;

const siteFlowers = [
  blockIds.flower_red,
  blockIds.flower_yellow,
  blockIds.flower_blue,
  blockIds.flower_white,
  blockIds.flower_purple,
];

/** One of the five flowers for any whole number. */
export function siteFlower(index: number): number {
  return siteFlowers[wrapIndex(index, siteFlowers.length)];
}

/** Fieldstone. Builders pass lot coordinates, so that the pattern turns with the lot. */
export function stoneMix(x: number, y: number, z: number): number {
  const hash = spatialHash3(x, z, y);
  if (hash % 7 === 0) return mossy_stone;
  return hash % 3 === 0 ? stone : cobble;
}

/** A gable roof over a local rectangle, with its eaves at `base` and its ridge along `axis`. */
export function pitchedLotRoof(
  site: LotBuilder,
  u0: number,
  v0: number,
  u1: number,
  v1: number,
  base: number,
  slope: number,
  roof: number,
  gable: number,
  axis: LotAxis,
  overhang = 1,
): PitchedRoof {
  addLotGableRoof(site, u0, v0, u1, v1, base, roof, gable, axis, slope, overhang, "pitch");
  const lowEave = (axis === "u" ? v0 : u0) - overhang;
  const highEave = (axis === "u" ? v1 : u1) + overhang;
  const fromEave = (across: number) => Math.min(across - lowEave, highEave - across);
  return {
    peak: base + Math.floor(Math.floor((highEave - lowEave) / 2) * slope),
    bot: (across) => (fromEave(across) <= 0 ? base : base + Math.floor((fromEave(across) - 1) * slope) + 1),
    topAt: (across) => base + Math.floor(Math.max(0, fromEave(across)) * slope),
  };
}

/** Furnishes a site by the room plan of another use. Its seed is a builder's last draw. */
export function furnishSite(site: LotBuilder, roomPlan: string, floorY: number): void {
  furnishBuilding(site.world, site.lot, roomPlan, floorY, site.rng.int(1, 2 ** 20));
}

/** Levels an inclusive rectangle of the world, and banks it in grass at 45 degrees as far as the margin. */
export function gravelPad(
  world: WorldWriter,
  x0: number,
  z0: number,
  x1: number,
  z1: number,
  level: number,
  top: number = gravel,
  margin = 5,
): void {
  for (let z = z0 - margin; z <= z1 + margin; z++) {
    for (let x = x0 - margin; x <= x1 + margin; x++) {
      const outside = Math.max(x0 - x, x - x1, z0 - z, z - z1, 0);
      const ground = groundTop(world, x, z);
      if (outside === 0) {
        clearColumn(world, x, level + 1, columnScanTop(world, x, z), z);
        fillColumn(world, x, Math.min(ground + 1, level), level - 1, z, dirt);
        world.gset(x, level, z, top);
      } else if (ground < level - outside) {
        fillColumn(world, x, ground + 1, level - outside - 1, z, dirt);
        world.gset(x, level - outside, z, grass);
      } else if (ground > level + outside) {
        clearColumn(world, x, level + outside + 1, columnScanTop(world, x, z), z);
        world.gset(x, level + outside, z, grass);
      }
    }
  }
}

export function standLampPost(
  world: WorldWriter,
  x: number,
  z: number,
  posts = 4,
  ground = groundTop(world, x, z),
): void {
  fillColumn(world, x, ground + 1, ground + posts, z, lamp_post);
  world.gset(x, ground + posts + 1, z, lamp);
}

/** Whether the top of a column, under any plants and buildings, is water. */
export function isWetColumn(world: WorldWriter, x: number, z: number): boolean {
  return world.get(x, groundTop(world, x, z, true), z) === blockIds.water;
}
