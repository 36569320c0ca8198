// The pipe that takes a data hall's warm water from its back wall down to the nearest water.

import { blockIds } from "../../core/blocks/registry";
import type { Point } from "../../core/geometry";
import type { WorldWriter } from "../../core/world/writer";
import type { LotBuilder } from "../builder/builder";
import { clearColumn } from "../parts/earthworks";
import { clearSwathe, vegetationBlocks } from "../parts/greenery";
import { fillColumn } from "../parts/kit";
import { groundTop } from "../terrain/ground";
import { isWetColumn } from "./kit";

const { metal, machine, concrete, concrete_dark, cobble } = blockIds;

/** How far water is looked for: around the lot's outfall point, or without one around the hall. */
const outfallReach = 8;
const searchRadius = 44;
const longestRoute = 160;

/** Lays it from the pumps at the column `middle`, behind the wall in the row `back`. Without water, nothing is built. */
export function layOutfallPipe(site: LotBuilder, middle: number, back: number): void {
  const target = findWater(site, site.xz(middle, back + 1));
  if (!target) return;
  const level = site.y + 1;
  const exit = exitColumn(site, back, target);
  site.fill(exit, level, back + 1, middle, level, back + 1, metal);
  site.fill(middle - 1, site.y, back + 1, middle + 1, site.y, back + 1, machine);

  const onLot = Array.from({ length: site.d - back }, (_, row) => site.xz(exit, back + 1 + row));
  const beyond = walkToward(onLot[onLot.length - 1], target, longestRoute - onLot.length);
  clearSwathe(site.world, beyond, 2);
  layPipe(site.world, [...onLot, ...beyond], onLot.length, level);
}

function findWater(site: LotBuilder, pumps: Point): Point | null {
  const { outfall } = site.lot;
  if (outfall) return cheapestWater(site.world, outfall, outfallReach, (dx, dz) => dx * dx + dz * dz);

  const [lastRowX, lastRowZ] = site.xz(0, site.d - 1);
  return cheapestWater(site.world, pumps, searchRadius, (dx, dz) => {
    const behind = (lastRowX - pumps[0] - dx) * site.fwd[0] + (lastRowZ - pumps[1] - dz) * site.fwd[1];
    const aside = dx * site.right[0] + dz * site.right[1];
    // Water straight behind the lot is preferred.
    return behind < 3 || dx * dx + dz * dz > searchRadius ** 2 ? Infinity : 3 * aside ** 2 + behind ** 2;
  });
}

/** The wet column of least finite cost in a square around a point; the first of equals. */
function cheapestWater(
  world: WorldWriter,
  [x, z]: Point,
  reach: number,
  costOf: (dx: number, dz: number) => number,
): Point | null {
  let best: Point | null = null;
  let least = Infinity;
  for (let dz = -reach; dz <= reach; dz++) {
    for (let dx = -reach; dx <= reach; dx++) {
      const cost = costOf(dx, dz);
      if (cost < least && isWetColumn(world, x + dx, z + dz)) [best, least] = [[x + dx, z + dz], cost];
    }
  }
  return best;
}

/** The column of the back wall that is nearest to the water. */
function exitColumn(site: LotBuilder, back: number, target: Point): number {
  const squaredDistance = (u: number) => (site.mx(u, back) - target[0]) ** 2 + (site.mz(u, back) - target[1]) ** 2;
  let best = 5;
  for (let u = 6; u <= site.w - 6; u++) if (squaredDistance(u) < squaredDistance(best)) best = u;
  return best;
}

/** Single steps in x or z that keep close to the straight line. The start is not among them. */
function walkToward([fromX, fromZ]: Point, [toX, toZ]: Point, mostSteps: number): Point[] {
  const offLine = (x: number, z: number) => Math.abs((x - fromX) * (toZ - fromZ) - (z - fromZ) * (toX - fromX));
  const steps: Point[] = [];
  let [x, z] = [fromX, fromZ];
  while ((x !== toX || z !== toZ) && steps.length < mostSteps) {
    const [dx, dz] = [Math.sign(toX - x), Math.sign(toZ - z)];
    if (dx !== 0 && (dz === 0 || offLine(x + dx, z) <= offLine(x, z + dz))) x += dx;
    else z += dz;
    steps.push([x, z]);
  }
  return steps;
}

/** The first `levelPoints` keep the level of the pumps; from there the pipe follows the ground in upright steps. */
function layPipe(world: WorldWriter, route: readonly Point[], levelPoints: number, pumpLevel: number): void {
  let lastLevel = pumpLevel;
  for (const [index, [x, z]] of route.entries()) {
    const top = groundTop(world, x, z, true);
    const wet = isWetColumn(world, x, z);
    const dryLevel = index < levelPoints ? pumpLevel : top + 1;
    const level = wet ? Math.min(lastLevel, top + 1) : dryLevel;
    const highest = Math.max(lastLevel, level);
    // An upright run stands on the lower side of a step. In the ground it would sink deeper with every rebuild.
    if (level > lastLevel) fillColumn(world, route[index - 1][0], lastLevel, level, route[index - 1][1], metal);
    fillColumn(world, x, level, highest, z, metal);
    clearColumn(world, x, highest + 1, highest + 3, z, vegetationBlocks);
    if (wet) {
      if (index > 0) buildOutlet(world, route[index - 1], [x, z], level);
      return;
    }
    if (index % 4 === 2) fillColumn(world, x, top + 1, level - 1, z, concrete_dark);
    lastLevel = level;
  }
}

/** A headwall across the pipe on the bank, and stones where the water falls. */
function buildOutlet(world: WorldWriter, [bankX, bankZ]: Point, [x, z]: Point, level: number): void {
  const bank = groundTop(world, bankX, bankZ);
  const [acrossX, acrossZ] = [z - bankZ, x - bankX];
  for (const side of [-1, 0, 1]) {
    const [wallX, wallZ] = [bankX + side * acrossX, bankZ + side * acrossZ];
    for (let y = side === 0 ? bank + 1 : bank - 1; y <= level + 1; y++) {
      if (world.get(wallX, y, wallZ) !== metal) world.gset(wallX, y, wallZ, concrete);
    }
  }
  world.gset(x, groundTop(world, x, z), z, cobble);
}
