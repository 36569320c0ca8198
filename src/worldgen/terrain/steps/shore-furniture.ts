// Docks and benches by the water. Each kind of water has a quota of both.

import { blockIds } from "../../../core/blocks/registry";
import { groundPlantBlocks } from "../../../core/blocks/sets";
import { cardinalSteps, type Point, type Step } from "../../../core/geometry";
import { cellHash } from "../../../core/hash";
import { columnIndex, type Land } from "./column-fields";
import {
  isAirOrPlant,
  isOpenWater,
  isUnclaimed,
  type RingCell,
  type ShoreKind,
  shoreGround,
  shoreKind,
  stepsToNearest,
} from "./shore-site";

/** A place for a bench, on ground at `y`. */
export interface BenchSpot {
  x: number;
  y: number;
  z: number;
}

const { air, water, grass, drift_planks, fence, bench } = blockIds;

type Quotas = Record<ShoreKind, number>;
const dockQuotas: Quotas = { pond: 1, lake: 3, river: 2, tamarack: 1, beaver: 0, marsh: 1, creek: 0 };
const benchQuotas: Quotas = { pond: 2, lake: 7, river: 6, tamarack: 3, beaver: 0, marsh: 2, creek: 3 };

const dockSpacing = 60;
const dockFromRoad = 10;

/** Builds docks from the shore cells that the seed picks, and returns where each begins. */
export function buildDocks(land: Land, shore: readonly RingCell[]): Point[] {
  const left = { ...dockQuotas };
  const docks: Point[] = [];
  for (const cell of shore) {
    const { x, z, ring, level } = cell;
    if (ring !== 1) continue;
    const kind = shoreKind(x, z);
    // Small waters offer few places, so more of them are tried; their docks are short and may stand in the shallows.
    const small = kind === "pond" || kind === "beaver" || kind === "marsh";
    if (left[kind] === 0 || cellHash(x, z, land.seed + 311) > (small ? 0.25 : 0.05)) continue;
    if (!isUnclaimed(land, x, z, dockFromRoad, 3) || stepsToNearest(docks, x, z) < dockSpacing) continue;
    if (Math.abs(shoreGround(land, x, z) - level) > 1) continue;

    const length = small ? 3 : 5;
    const fits = (point: Point) => hasRoomForDock(land, point, level, small ? 1 : 2);
    const direction = cardinalSteps.find((outward) => dockCells(cell, outward, 1, length + 1).every(fits));
    if (!direction) continue;
    buildDock(land, cell, direction, length);
    docks.push([x, z]);
    left[kind]--;
  }
  return docks;
}

/** Stands benches on the luckiest of the spots, and returns where. */
export function standBenches(land: Land, spots: readonly BenchSpot[]): Point[] {
  const { world } = land;
  const luck = (spot: BenchSpot) => cellHash(spot.x, spot.z, land.seed + 305);
  const left = { ...benchQuotas };
  const benches: Point[] = [];
  for (const { x, y, z } of [...spots].sort((a, b) => luck(a) - luck(b))) {
    const kind = shoreKind(x, z);
    if (left[kind] === 0 || stepsToNearest(benches, x, z) < (kind === "pond" ? 8 : 30)) continue;
    if (world.get(x, y, z) !== grass || !isAirOrPlant(world.get(x, y + 1, z))) continue;
    const level = cardinalSteps.every(
      ([dx, dz]) => isOpenWater(land, x + dx, z + dz) || Math.abs(shoreGround(land, x + dx, z + dz) - y) <= 1,
    );
    if (!level) continue;
    world.gset(x, y + 1, z, bench);
    benches.push([x, z]);
    left[kind]--;
  }
  return benches;
}

/** Both rows of a dock, from `first` to `last` cells out from the shore. The second row lies east or south. */
function dockCells({ x, z }: RingCell, [dx, dz]: Step, first: number, last: number): Point[] {
  const cells: Point[] = [];
  for (let out = first; out <= last; out++) {
    cells.push([x + out * dx, z + out * dz], [x + out * dx + Math.abs(dz), z + out * dz + Math.abs(dx)]);
  }
  return cells;
}

function hasRoomForDock(land: Land, [x, z]: Point, level: number, depth: number): boolean {
  if (!isOpenWater(land, x, z)) return false;
  const column = columnIndex(x, z);
  const { world, fields } = land;
  if (fields.water[column] !== level || fields.roadDistance[column] < dockFromRoad) return false;
  return world.get(x, level + 1 - depth, z) === water;
}

function buildDock(land: Land, shore: RingCell, direction: Step, length: number): void {
  const { world } = land;
  for (const [x, z] of dockCells(shore, direction, 0, 0)) {
    const y = shoreGround(land, x, z) + 1;
    if (groundPlantBlocks[world.get(x, y, z)]) world.gset(x, y, z, air);
  }
  for (const [x, z] of dockCells(shore, direction, 1, length)) world.gset(x, shore.level, z, drift_planks);
  for (const [x, z] of dockCells(shore, direction, length, length)) world.gset(x, shore.level + 1, z, fence);
}
