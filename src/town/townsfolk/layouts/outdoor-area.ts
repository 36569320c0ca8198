// The open ground around a point, for walks, fishing and gatherings at places that have no building.

import type { OutdoorArea, Position, Stance } from "../../../api/spots";
import { leafBlocks } from "../../../core/blocks/sets";
import { cardinalSteps, grownRect, inRect, type Point, planeLength, type Rect } from "../../../core/geometry";
import { lerp } from "../../../core/math";
import type { World } from "../../../core/world/world";
import { lowestBy } from "../../../sim/kernel/helpers";
import { yardColumnKey } from "../../../worldgen/yards/yard-records";
import { floorOf, isInTraffic, isOpenWater } from "../../street/ground";
import { carriagewayBlocks, detourRound, isStandable, lowestStandingLevel, roundFence } from "./standing";

export const areaRadius = 12;
/** With less ground in sight, in blocks, people also go behind the houses: a town builds on the lawn of its own fair. */
const leastInSight = 40;

/** People come to it and leave it by straight lines, so what lies behind one of the `buildings` is no part of it. */
export function scanArea(world: World, centre: Readonly<Point>, buildings: readonly Rect[]): OutdoorArea {
  const close = buildings.filter((building) => inRect(grownRect(building, areaRadius + 1), centre[0], centre[1]));
  const columns = new Map<number, Position>();
  for (let dz = -areaRadius; dz <= areaRadius; dz++) {
    for (let dx = -areaRadius; dx <= areaRadius; dx++) {
      const x = Math.floor(centre[0]) + dx;
      const z = Math.floor(centre[1]) + dz;
      if (dx * dx + dz * dz > areaRadius ** 2 || close.some((building) => inRect(building, x, z))) continue;
      const y = groundLevel(world, x, z);
      const isGround = isStandable(world, x, y, z) && detourRound(world, x, y, z) < roundFence;
      const isRoad = carriagewayBlocks[world.get(x, y - 1, z)] === 1;
      if (isGround && !isRoad && world.insideAt(x, y, z) === 0) columns.set(yardColumnKey(x, z), { x, y, z });
    }
  }

  const inSight = [...columns].filter(([, { x, z }]) => !isBehind(close, centre, x + 0.5, z + 0.5));
  const near = reachedFrom(centre, new Map(inSight));
  const ground = near.length < leastInSight ? reachedFrom(centre, columns) : near;
  const cells = ground.filter(({ x, z }) => !isInTraffic(world, x, z));
  const water = cells.flatMap(({ x, y, z }): Stance[] => {
    const toward = cardinalSteps.findLast(
      ([stepX, stepZ]) => isOpenWater(world, x + stepX, z + stepZ) || isOpenWater(world, x + 2 * stepX, z + 2 * stepZ),
    );
    return toward ? [{ x, y, z, yaw: Math.atan2(...toward) }] : [];
  });
  return { ground, cells, water };
}

function isBehind(buildings: readonly Rect[], [fromX, fromZ]: Readonly<Point>, x: number, z: number): boolean {
  const step = 0.5 / Math.max(1, planeLength(x - fromX, z - fromZ));
  for (let share = 0; share < 1; share += step) {
    const pointX = lerp(x, fromX, share);
    const pointZ = lerp(z, fromZ, share);
    for (const building of buildings) if (inRect(building, pointX, pointZ)) return true;
  }
  return false;
}

/**
 * The ground to which steps of a block at most lead from the point's nearest: not a river's other bank, nor a street's
 * other side, for whoever works at a door would keep crossing before the cars.
 */
function reachedFrom([x, z]: Readonly<Point>, ground: ReadonlyMap<number, Position>): Position[] {
  const start = nearestCell(ground.values(), x, z);
  const reached = start && waysTo(start, ground);
  return [...ground.values()].filter((cell) => reached?.has(cell));
}

export function nearestCell(cells: Iterable<Position>, x: number, z: number): Position | undefined {
  return lowestBy([...cells], (cell) => planeLength(cell.x + 0.5 - x, cell.z + 0.5 - z));
}

/** For every cell from which steps of a block at most lead to the goal, the next on the way there. */
export function waysTo(goal: Position, ground: ReadonlyMap<number, Position>): ReadonlyMap<Position, Position> {
  const ways = new Map([[goal, goal]]);
  // The loop also visits what is added on the way.
  for (const [cell] of ways) {
    for (const [dx, dz] of cardinalSteps) {
      const next = ground.get(yardColumnKey(cell.x + dx, cell.z + dz));
      if (next && !ways.has(next) && Math.abs(next.y - cell.y) <= 1) ways.set(next, cell);
    }
  }
  return ways;
}

/** The column's top, unless that is a tree, an awning, a roof or a lamp: then the ground beneath. */
function groundLevel(world: World, x: number, z: number): number {
  const top = world.surfaceY(x, z);
  const level = leafBlocks[world.get(x, top, z)] ? lowestStandingLevel(world, x, z) : top + 1;
  const street = floorOf(world, x, z) + 1;
  return level > street + 1 ? street : level;
}
