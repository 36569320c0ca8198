// The dead wood of the beaver pond: drowned trees that still stand, logs that fell in, and gnawed stumps on the banks.

import { blockIds } from "../../../core/blocks/registry";
import {
  cardinalSteps,
  diagonalSteps,
  ellipseRadius,
  type Point,
  planeLength,
  type Step,
} from "../../../core/geometry";
import { twoPi } from "../../../core/math";
import { shuffled } from "../../../core/rng";
import { beaverPond } from "../../../core/valley/layout";
import type { Vec3 } from "../../../core/vec";
import { basinMargin } from "../relief/beaver-basin";
import type { TreeRecorder } from "../trees";
import { type DamSite, pondLevel } from "./dam-site";

/**
 * Scatters dead wood by trial: each exported builder draws random cells about the pond, drops
 * those that fail its tests of ground, water and spacing, and gives up after a fixed number of
 * tries, so a cramped pond gets fewer pieces instead of an endless loop. The snag positions that
 * the first builder returns go to the second, which keeps its logs clear of them. All draw from
 * the one `site.rng`, so an added or removed draw changes whatever is placed after it.
 */
const { snag_log, birch_log, log, bush, coarse_dirt } = blockIds;

/** How far each snag at least stands out of the water, in the order in which they are placed. */
const snagHeights = [9, 7, 5, 2, 3, 1, 4, 2];
/** The beavers tread the ground on all sides of a stump but the south-west. */
const troddenSides = [...cardinalSteps, ...diagonalSteps.filter(([dx, dz]) => dx > 0 || dz < 0)];

/** Stands drowned trees in the shallows and returns where. */
export function standSnags(site: DamSite, lodge: Point | null): Point[] {
  const snags: Point[] = [];
  for (let attempt = 0; attempt < 500 && snags.length < snagHeights.length; attempt++) {
    const [x, z] = cellAboutPond(site, 3);
    // The number already standing picks the height, so a rejected cell leaves it unchanged for the
    // next try. The tallest come first, while there is still room for their wider spacing.
    const leastHeight = snagHeights[snags.length];
    if (!site.isPondWater(x, z) || pondLevel - site.ground(x, z) > 3 || site.isNearDam(x, z, 3)) continue;
    if (distanceTo(lodge, x, z) <= 7 || isCrowded(snags, x, z, leastHeight > 3 ? 6 : 4)) continue;
    standSnag(site, x, z, leastHeight + Math.floor(2 * site.rng()));
    snags.push([x, z]);
  }
  return snags;
}

/**
 * `height` counts from the water's surface, not from the bed: where the water is 2 deep, a snag of
 * height 9 is a trunk of 11 levels.
 */
function standSnag(site: DamSite, rootX: number, rootZ: number, height: number): void {
  const lean = height >= 3 && site.rng() < 0.6 ? site.rng.pick(cardinalSteps) : null;
  const leanStep = height >= 6 ? 3 : 2;
  const straightUpTo = height >= 6 ? 3 : 1;
  const base = site.ground(rootX, rootZ) + 1;
  const wood = site.wood(rootX, base, rootZ, "snag");

  const trunk = new Map<number, Point>();
  let at: Point = [rootX, rootZ];
  for (let y = base; y <= pondLevel + height; y++) {
    wood.put(at[0], y, at[1], snag_log);
    // A leaning snag of height 9 steps sideways at 6 and 9 above the water, one of height 4 at 2
    // and 4. The old and the new position both get a block at this y, so the trunk stays joined
    // face to face.
    if (lean && y - pondLevel > straightUpTo && (y - pondLevel) % leanStep === 0) {
      at = [at[0] + lean[0], at[1] + lean[1]];
      wood.put(at[0], y, at[1], snag_log);
    }
    trunk.set(y, at);
  }
  branchSnag(site, wood, trunk, height);
  wood.finish();
  // Only the root column is marked, since a leaning top hangs over open water. From here on
  // `isPondWater` refuses this column.
  site.markDry(rootX, rootZ);
}

function branchSnag(site: DamSite, wood: TreeRecorder, trunk: ReadonlyMap<number, Point>, height: number): void {
  const branches = height >= 7 ? 2 : height >= 5 ? 1 : 0;
  const directions = shuffled(cardinalSteps, site.rng);
  for (let branch = 0; branch < branches; branch++) {
    // At height 9 the first branch leaves the trunk 5 or 6 above the water and the second 3 or 4,
    // so the two never share a level.
    const y = pondLevel + height - 3 - 2 * branch - Math.floor(2 * site.rng());
    const from = trunk.get(y);
    if (!from || y < pondLevel + 3) continue;
    const [dx, dz] = directions[branch];
    // The first branch is a stub; the second reaches one cell farther, and upward.
    for (let out = 1; out <= branch + 1; out++) {
      const cell: Vec3 = [from[0] + out * dx, y + out - 1, from[1] + out * dz];
      // A blocked cell ends the branch, so that no block floats beyond the gap.
      if (!site.isAir(...cell)) break;
      wood.put(...cell, snag_log);
    }
  }
}

/** Up to two trees that fell from the shore into the shallows. */
export function layFallenLogs(site: DamSite, lodge: Point | null, snags: readonly Point[]): void {
  for (let attempt = 0, logs = 0; attempt < 600 && logs < 2; attempt++) {
    const [x, z] = cellAboutPond(site, 6);
    if (!isBareShore(site, x, z) || site.isNearDam(x, z, 3)) continue;
    if (distanceTo(lodge, x, z) <= 8 || isCrowded(snags, x, z, 4)) continue;
    // This only finds a direction. `layLog` asks for three shallow cells and may still refuse, and
    // then the try does not count as a log.
    const intoPond = cardinalSteps.find(
      ([dx, dz]) => site.isPondWater(x + dx, z + dz) && site.isPondWater(x + 2 * dx, z + 2 * dz),
    );
    if (intoPond && layLog(site, x, z, intoPond)) logs++;
  }
}

function layLog(site: DamSite, x: number, z: number, [dx, dz]: Step): boolean {
  // Exactly one block of water, so a log at `pondLevel` replaces it and rests on the bed.
  const isShallow = (out: number) =>
    site.isPondWater(x + out * dx, z + out * dz) && site.ground(x + out * dx, z + out * dz) === pondLevel - 1;
  const longest = 4 + Math.floor(3 * site.rng());
  let length = 1;
  // `length` includes the shore cell: with `longest` 5 and shallows at 1 to 3 it stops at 4, just
  // enough. A shorter log is refused before anything is written.
  while (length < longest && isShallow(length)) length++;
  if (length < 4) return false;

  const wood = site.wood(x, pondLevel + 1, z, "fallen");
  const putInWater = (cellX: number, cellZ: number) => {
    wood.put(cellX, pondLevel, cellZ, snag_log);
    site.markDry(cellX, cellZ);
  };
  // The butt covers up to three shore cells, one block higher than the part in the water.
  for (let back = 0; back <= 2 && isBareShore(site, x - back * dx, z - back * dz); back++) {
    wood.put(x - back * dx, pondLevel + 1, z - back * dz, snag_log);
  }
  for (let out = 1; out < length; out++) putInWater(x + out * dx, z + out * dz);
  // Swapping `dx` and `dz` gives a step at right angles: for (1, 0) and length 4 the fork lies at
  // (x + 3, z + 1), beside the log's last cell.
  const fork: Point = [x + (length - 1) * dx + dz, z + (length - 1) * dz + dx];
  if (site.isPondWater(...fork)) putInWater(...fork);
  wood.finish();
  return true;
}

/** Up to six stumps around the pond. Beside the first two that have room lies the birch that stood on them. */
export function gnawStumps(site: DamSite): void {
  const { cx, cz, rx, rz } = beaverPond;
  const stumps: Point[] = [];
  let felled = 0;
  for (let attempt = 0; attempt < 800 && stumps.length < 6; attempt++) {
    const angle = twoPi * site.rng();
    const stretch = 1.02 + 0.3 * site.rng();
    const x = Math.round(cx + Math.cos(angle) * (rx + basinMargin) * stretch);
    const z = Math.round(cz + Math.sin(angle) * (rz + basinMargin) * stretch);
    const ground = site.ground(x, z);
    if (!site.isOpenGrass(x, z) || site.isNearDam(x, z, 2) || ground > pondLevel + 2) continue;
    if (isCrowded(stumps, x, z, 7)) continue;
    stumps.push([x, z]);

    const stump = site.wood(x, ground + 1, z, "stump");
    stump.put(x, ground + 1, z, felled < 2 || site.hash(x, z, 51) < 0.6 ? birch_log : log);
    stump.finish();
    if (felled < 2) {
      // A birch without room leaves its stump standing, and the next stump tries again.
      if (layFelledBirch(site, x, z)) felled++;
    } else if (site.hash(x, z, 56) < 0.5) {
      const [dx, dz] = site.rng.pick(cardinalSteps);
      plantBush(site, x + dx, z + dz);
    }
    // Treading comes last: a bush needs grass under it, and would not grow on a side already
    // turned to dirt.
    treadGround(site, x, z);
  }
}

/** It fell away from the water, and its crown lies as bushes at the far end. */
function layFelledBirch(site: DamSite, x: number, z: number): boolean {
  const fromPond = ([dx, dz]: Step) => ellipseRadius(beaverPond, x + 4 * dx, z + 4 * dz, basinMargin);
  // Sorted as a copy, because `sort` works in place and `cardinalSteps` is shared. One of the two
  // most landward directions is then drawn.
  const landward = [...cardinalSteps].sort((a, b) => fromPond(b) - fromPond(a));
  const [dx, dz] = landward[Math.floor(2 * site.rng())];
  const stumpY = site.ground(x, z) + 1;
  const cells = [2, 3, 4].map((out): Vec3 => [x + out * dx, site.ground(x + out * dx, z + out * dz) + 1, z + out * dz]);
  // All three cells are tested before the first is written, so a refusal leaves no partial trunk.
  if (!cells.every(([cellX, y, cellZ]) => site.isOpenGrass(cellX, cellZ) && Math.abs(y - stumpY) <= 1)) return false;

  const wood = site.wood(...cells[0], "fallen");
  for (const cell of cells) wood.put(...cell, birch_log);
  wood.finish();

  const crownX = x + 5 * dx;
  const crownZ = z + 5 * dz;
  plantBush(site, crownX, crownZ);
  // One of these cells is the trunk's far end, 4 from the stump. It is no longer open grass, so
  // the log stays.
  for (const [ox, oz] of cardinalSteps) plantBush(site, crownX + ox, crownZ + oz);
  for (const [ox, oz] of diagonalSteps) {
    if (site.hash(crownX + ox, crownZ + oz, 54) < 0.5) plantBush(site, crownX + ox, crownZ + oz);
  }
  return true;
}

function treadGround(site: DamSite, stumpX: number, stumpZ: number): void {
  const ground = site.ground(stumpX, stumpZ);
  for (const [dx, dz] of troddenSides) {
    const x = stumpX + dx;
    const z = stumpZ + dz;
    // Only sides level with the stump's own ground are trodden, and one that carries a bush keeps
    // its grass.
    const level = site.isOpenGrass(x, z) && site.ground(x, z) === ground;
    if (level && site.hash(x, z, 53) < 0.55) site.put(x, ground, z, coarse_dirt);
  }
}

/**
 * Does nothing where the cell is taken or not grass, so callers need not check.
 */
function plantBush(site: DamSite, x: number, z: number): void {
  if (site.isOpenGrass(x, z)) site.put(x, site.ground(x, z) + 1, z, bush);
}

/** A random cell of the rectangle around the pond's ellipse, grown by `margin`. */
function cellAboutPond(site: DamSite, margin: number): Point {
  const { cx, cz, rx, rz } = beaverPond;
  const x = Math.round(cx + (2 * site.rng() - 1) * (rx + margin));
  return [x, Math.round(cz + (2 * site.rng() - 1) * (rz + margin))];
}

function isBareShore(site: DamSite, x: number, z: number): boolean {
  return site.isDry(x, z) && site.ground(x, z) === pondLevel && site.isAir(x, pondLevel + 1, z);
}

/**
 * Without a lodge the distance is infinite, so no cell counts as too close to it.
 */
function distanceTo(point: Point | null, x: number, z: number): number {
  return point ? planeLength(point[0] - x, point[1] - z) : Infinity;
}

function isCrowded(others: readonly Point[], x: number, z: number, spacing: number): boolean {
  return others.some((other) => distanceTo(other, x, z) < spacing);
}
