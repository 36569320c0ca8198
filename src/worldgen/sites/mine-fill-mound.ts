// The garbage mound of the mine landfill. Its east side is the open working face; the rest is covered with soil.

import { blockIds } from "../../core/blocks/registry";
import { forEachColumn, inRect, planeLength, projectOnSegment } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import { smoothCellNoise } from "../../core/noise";
import type { Rng } from "../../core/rng";
import { oldMine } from "../../core/valley/layout";
import type { Vec3 } from "../../core/vec";
import type { WorldWriter } from "../../core/world/writer";
import { clearColumn } from "../parts/earthworks";
import { foliageBlocks } from "../parts/greenery";
import { fillColumn } from "../parts/kit";
import { rimBreachLine } from "./mine-breach";
import { linedGroundTop, mineFenceLine, mineFenceRect } from "./mine-grounds";
import { trashBlock } from "./trash";

/** The top cells of a mound. */
export interface MoundTops {
  face: Vec3[];
  cover: Vec3[];
}

const { air, coarse_dirt, coal, fridge, sofa, bed, stove, crate, metal, metal_dark } = blockIds;

const { floor } = oldMine;
const [centreX, centreZ] = [172, 687.5];

const bulkyJunk = [fridge, sofa, bed, coal, stove, crate, fridge];
const mostVents = 4;
const ventSpacing = 8;

/** Heaps the mound of a landfill that is `fill` full, 0 to 1. */
export function heapMound(world: WorldWriter, fill: number, blown: boolean): MoundTops {
  const tops: MoundTops = { face: [], cover: [] };
  forEachColumn({ ...mineFenceLine, x1: mineFenceRect.x1 }, (x, z) => {
    const height = moundHeight(x, z, fill, blown);
    if (height === null) return;
    const top = floor + Math.floor(height);
    const base = inRect(mineFenceRect, x, z) ? floor : linedGroundTop(world, x, z);
    if (top <= base) return;

    const eastward = (x - centreX) / halfLength(fill) + 0.7 * (smoothCellNoise(x, z, 7, 13) - 0.5);
    const kind = eastward > 0.25 || aditDistance(x, z) < 6 ? "face" : "cover";
    clearColumn(world, x, base + 1, top + 2, z, foliageBlocks);
    fillColumn(world, x, base + 1, top - 2, z, coarse_dirt);
    if (top - 1 > base) world.gset(x, top - 1, z, trashBlock(x, top - 1, z, "body"));
    world.gset(x, top, z, trashBlock(x, top, z, kind));
    tops[kind].push([x, top, z]);
  });
  return tops;
}

/** Old furniture and a stack of tyres on the working face. */
export function dumpBulkyJunk(world: WorldWriter, face: readonly Vec3[], rng: Rng): void {
  let dumped = 0;
  for (let tries = 0; tries < 80 && dumped < bulkyJunk.length && face.length > 0; tries++) {
    const [x, top, z] = rng.pick(face);
    const hasRoom = world.get(x, top + 1, z) === air && world.get(x + 1, top + 1, z) === air;
    if (top < floor + 1 || !hasRoom || x < mineFenceRect.x0) continue;
    const item = bulkyJunk[dumped++];
    fillColumn(world, x, top + 1, top + (item === coal ? 2 : 1), z, item);
  }
}

export function standGasVents(world: WorldWriter, cover: readonly Vec3[], rng: Rng): void {
  const vents: Vec3[] = [];
  for (let tries = 0; tries < 60 && vents.length < mostVents && cover.length > 0; tries++) {
    const [x, top, z] = rng.pick(cover);
    const isCrowded = vents.some((vent) => Math.abs(vent[0] - x) + Math.abs(vent[2] - z) < ventSpacing);
    if (top < floor + 3 || isCrowded) continue;
    fillColumn(world, x, top + 1, top + 2, z, metal);
    world.gset(x, top + 3, z, metal_dark);
    vents.push([x, top, z]);
  }
}

/** Metres above the floor; null beyond the mound's rim. */
function moundHeight(x: number, z: number, fill: number, blown: boolean): number | null {
  const ellipse = planeLength((x - centreX) / halfLength(fill), (z - centreZ) / (5 + 12 * fill));
  const outward = ellipse + 0.26 * (smoothCellNoise(x, z, 5, 11) - 0.5);
  if (outward >= 1) return null;

  const dome = (1.2 + 9 * fill) * (1 - outward ** 2) ** 0.55;
  let height = dome + 1.4 * fill * (smoothCellNoise(x, z, 4, 12) - 0.5) + 0.8 * (cellHash(x, z, 93) - 0.5);
  // It ends in a slope before the track and the scale, and in a funnel before the adit.
  if (x >= 181) height = Math.min(height, 1.1 * (186.5 - x));
  height = Math.min(height, 0.6 + 0.62 * aditDistance(x, z));
  if (!blown) return height;

  // The blowout has drawn a trough from the mound's middle to the breach.
  const { t, d2 } = projectOnSegment(x, z, ...rimBreachLine[0], 176, centreZ);
  return Math.min(height, 0.6 + 0.5 * Math.sqrt(d2) + 2.5 * t);
}

/** The mound's half-axis along x. */
function halfLength(fill: number): number {
  return 6 + 14 * fill;
}

function aditDistance(x: number, z: number): number {
  return planeLength(x - 152, 0.8 * (z - 688));
}
