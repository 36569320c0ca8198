// The beavers' work: a stepped dam across the pond's outlet with a spillway over it, reeds, and a lodge in the pond.
// The dead wood around them is in beaver-wood.ts.

import { blockIds } from "../../../core/blocks/registry";
import { cardinalSteps, cellToward, type Point, planeLength } from "../../../core/geometry";
import { clamp, twoPi } from "../../../core/math";
import { beaverPond } from "../../../core/valley/layout";
import { damBowAt, damCoords, damFrame } from "../shapes";
import { gnawStumps, layFallenLogs, standSnags } from "./beaver-wood";
import { columnIndex, type Land, patches } from "./column-fields";
import { DamSite, pondLevel } from "./dam-site";

/** A column of the dam, with its lowest and highest block. */
type DamColumn = [x: number, z: number, y0: number, y1: number];

interface Spillway {
  /** The columns that the water runs down, by their index. */
  channel: Set<number>;
  /** The level of the creek below the dam. */
  tailLevel: number;
}

const { beaver_dam, water, mud, grass, reeds, cattail, tall_grass } = blockIds;
const { half, bow } = damFrame;

/** Builds the dam and dresses its pond. Returns x, z, lowest y and highest y of each column of the dam. */
export function buildBeaverDam(land: Land): Int32Array {
  const site = new DamSite(land);
  const columns = heapDam(site, findSpillway(site));
  plantDam(site, columns);
  plantPondEdge(site);
  const lodge = findLodgeSite(site);
  if (lodge) {
    heapLodge(site, lodge);
    floatSticks(site, lodge);
  }
  layFallenLogs(site, lodge, standSnags(site, lodge));
  gnawStumps(site);
  return Int32Array.from(columns.flat());
}

/** The cell at `along` metres from the dam's middle and `downstream` of its straight line. */
function damCell(along: number, downstream: number): Point {
  const { mx, mz, vx, vz, ux, uz } = damFrame;
  return [Math.round(mx + along * vx + downstream * ux), Math.round(mz + along * vz + downstream * uz)];
}

/** The water leaves over the lowest ground near the middle, and runs downhill from there. */
function findSpillway(site: DamSite): Spillway {
  let spillAt = 0;
  let lowest = Infinity;
  for (let along = -4; along <= 4; along += 0.5) {
    const ground = site.ground(...damCell(along, bow));
    if (ground > lowest || (ground === lowest && Math.abs(along) >= Math.abs(spillAt))) continue;
    lowest = ground;
    spillAt = along;
  }

  const channel = new Set<number>();
  let cell: Point | null = damCell(spillAt, damBowAt(spillAt) - 0.3);
  for (let step = 0; cell && step < 16; step++) {
    const { s, sc } = damCoords(...cell);
    if (s - sc > 6) break;
    if (s - sc > -0.5) channel.add(columnIndex(...cell));
    cell = stepDownstream(site, cell, spillAt);
  }

  const creekLevel = site.waterY(...damCell(spillAt, bow + 3));
  return { channel, tailLevel: creekLevel >= 0 && creekLevel < pondLevel ? creekLevel : pondLevel - 2 };
}

function stepDownstream(site: DamSite, [x, z]: Point, spillAt: number): Point | null {
  const from = damCoords(x, z).s;
  let next: Point | null = null;
  let least = Infinity;
  for (const [dx, dz] of cardinalSteps) {
    const { s, t } = damCoords(x + dx, z + dz);
    const cost = site.ground(x + dx, z + dz) + 0.1 * Math.abs(t - spillAt);
    if (s <= from + 0.1 || cost >= least) continue;
    least = cost;
    next = [x + dx, z + dz];
  }
  return next;
}

/** How many blocks the dam has dropped at a distance downstream of its crest. */
function stepsDown(downstream: number): number {
  return downstream < 0.9 ? 0 : Math.ceil(downstream - 0.9);
}

function heapDam(site: DamSite, spillway: Spillway): DamColumn[] {
  const [middleX, middleZ] = damCell(0, 0);
  const reach = Math.ceil(half + 12);
  const columns: DamColumn[] = [];
  for (let z = middleZ - reach; z <= middleZ + reach; z++) {
    for (let x = middleX - reach; x <= middleX + reach; x++) {
      const column = heapDamColumn(site, spillway, x, z);
      if (column) columns.push(column);
    }
  }
  return columns;
}

function heapDamColumn(site: DamSite, { channel, tailLevel }: Spillway, x: number, z: number): DamColumn | null {
  const { s, t, sc } = damCoords(x, z);
  const downstream = s - sc;
  if (downstream <= -0.5 || Math.abs(t) > half + 4) return null;

  const proudStick = downstream < 0.9 && Math.abs(t) < half - 1 && site.hash(x, z, 31) < 0.1;
  let top = pondLevel + 1 - stepsDown(downstream + 0.4 * (site.hash(x, z, 32) - 0.5)) + (proudStick ? 1 : 0);
  const spills = channel.has(columnIndex(x, z)) && stepsDown(downstream) >= 1;
  const spillLevel = Math.max(tailLevel, pondLevel + 1 - stepsDown(downstream));
  if (spills) top = Math.min(top, spillLevel - 1);

  const base = site.ground(x, z) + 1;
  if (top < base || top < tailLevel) return null;
  for (let y = base; y <= top; y++) site.put(x, y, z, beaver_dam);
  if (spills) site.put(x, spillLevel, z, water);
  if (spills || top >= site.waterY(x, z)) site.markDry(x, z);
  return [x, z, base, top];
}

/** Nothing grows on the deepest columns: they are the notch that opens when the dam breaks. */
function plantDam(site: DamSite, columns: readonly DamColumn[]): void {
  const deepest = Math.min(...columns.map((column) => column[2]));
  for (const [x, z, base, top] of columns) {
    const luck = site.hash(x, z, 33);
    if (base <= deepest + 1 || top < pondLevel - 1 || luck >= 0.3 || !site.isAir(x, top + 1, z)) continue;
    site.put(x, top + 1, z, luck < 0.07 && top <= pondLevel ? reeds : tall_grass);
  }
}

function plantPondEdge(site: DamSite): void {
  const { cx, cz, rx, rz } = beaverPond;
  for (let z = cz - rz - 12; z <= cz + rz + 12; z++) {
    for (let x = cx - rx - 12; x <= cx + rx + 12; x++) {
      const ground = site.ground(x, z);
      if (!site.isDry(x, z) || ground > pondLevel + 1 || site.isNearDam(x, z, 1)) continue;
      if (!cardinalSteps.some(([dx, dz]) => site.isPondWater(x + dx, z + dz))) continue;
      const soil = site.get(x, ground, z);
      if ((soil !== mud && soil !== grass) || !site.isAir(x, ground + 1, z)) continue;
      const thickness = clamp(0.5 + 0.6 * patches(site.land.terrain.N, x, z, 8, -11, 5), 0, 1);
      const luck = site.hash(x, z, 34);
      if (luck < 0.35 + 0.5 * thickness) site.put(x, ground + 1, z, luck < 0.3 ? cattail : reeds);
    }
  }
}

function findLodgeSite(site: DamSite): Point | null {
  for (let attempt = 0; attempt < 400; attempt++) {
    const angle = twoPi * site.rng();
    const [x, z] = cellToward([beaverPond.cx - 6, beaverPond.cz - 2], angle, 8 * Math.sqrt(site.rng()));
    if (isDeepAround(site, x, z)) return [x, z];
  }
  return null;
}

/** The lodge needs two metres of water under it, and open water all around. */
function isDeepAround(site: DamSite, x: number, z: number): boolean {
  for (let dz = -5; dz <= 5; dz++) {
    for (let dx = -5; dx <= 5; dx++) {
      const distance = planeLength(dx, dz);
      if (distance > 5) continue;
      const depth = pondLevel - site.ground(x + dx, z + dz);
      if (!site.isPondWater(x + dx, z + dz) || depth < (distance <= 3 ? 2 : 1)) return false;
    }
  }
  return true;
}

/** A dome of sticks, plastered with mud mostly near the water. */
function heapLodge(site: DamSite, [centreX, centreZ]: Point): void {
  for (let z = centreZ - 4; z <= centreZ + 4; z++) {
    for (let x = centreX - 4; x <= centreX + 4; x++) {
      const radius = planeLength(x - centreX, 1.08 * (z - centreZ)) / (3.8 + 0.7 * (site.hash(x, z, 41) - 0.5));
      if (radius > 1) continue;
      const top = pondLevel + Math.round(4 * (1 - radius ** 1.8) + 1.1 * (site.hash(x, z, 42) - 0.5) - 0.4);
      for (let y = site.ground(x, z) + 1; y <= top; y++) {
        const plastered = y <= pondLevel + 1 && site.hash(3 * x + y, z, 43) < 0.5;
        site.put(x, y, z, plastered || site.hash(5 * x + y, 3 * z - y, 44) < 0.22 ? mud : beaver_dam);
      }
      if (top >= pondLevel) site.markDry(x, z);
      if (radius > 0.3 && radius < 0.85 && site.hash(x, z, 46) < 0.2) site.put(x, top + 1, z, beaver_dam);
    }
  }
}

function floatSticks(site: DamSite, lodge: Point): void {
  const float = (x: number, z: number) => {
    site.put(x, pondLevel, z, beaver_dam);
    site.markDry(x, z);
  };
  for (let attempt = 0, sticks = 0; attempt < 30 && sticks < 4; attempt++) {
    const [x, z] = cellToward(lodge, twoPi * site.rng(), 5);
    if (!site.isPondWater(x, z) || !site.isPondWater(x + 1, z) || !site.isAir(x, pondLevel + 1, z)) continue;
    float(x, z);
    if (site.rng() < 0.6) float(x + 1, z);
    sticks++;
  }
}
