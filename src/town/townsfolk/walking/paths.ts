// Ways through a layout: the queue that spreads the searches over frames, and one person's steps along the result.

import type { Layout, LayoutCell, Position } from "../../../api/spots";
import { blockIds } from "../../../core/blocks/registry";
import { stairStepHeight } from "../../../core/blocks/stairs";
import { blockLiquid } from "../../../core/blocks/tables";
import { planeLength } from "../../../core/geometry";
import type { World } from "../../../core/world/world";
import { lowestBy } from "../../../sim/kernel/helpers";
import { restingHeight } from "../../street/ground";
import type { CrowdGame, CrowdState, PathRequest } from "../crowd-state";
import { derived } from "../layouts/derived";
import { hasHeadroom, isWalkable } from "../layouts/standing";
import type { WalkState } from "../walk-state";
import { aroundFurniture, besidePiece } from "./furniture";

const searchesPerFrame = 8;
/** Once a frame has spent this long on searches, it begins no further one. */
const searchBudgetMs = 0.5;
const wanderLimit = 900;
/** Whoever comes off the street goes straight up to the door from within so many metres. */
const longestStraightWay = 8;
/** Steps from the door of a block of flats to where its people change floors. */
const stepsToHall = 5;
/** From the cell beside a bed or a sofa. */
const farthestSeat = 3;

export function queuePath({ pathWait }: CrowdState, walk: WalkState, request: PathRequest): void {
  // Whoever sat or lay gets up first: no search can start in a solid block.
  if (!request.door && !request.layout.cellAt(walk.x, walk.y, walk.z)) {
    const beside = stepOff(walk, request);
    if (beside) standIn(walk, besidePiece(beside, walk));
  }
  walk.way = "asked";
  pathWait.delete(walk);
  pathWait.set(walk, request);
}

export function drainPaths(crowd: CrowdState): void {
  const until = performance.now() + searchBudgetMs;
  let searches = 0;
  for (const [walk, request] of crowd.pathWait) {
    if (searches === searchesPerFrame || (searches > 0 && performance.now() > until)) return;
    crowd.pathWait.delete(walk);
    if (walk.way !== "asked" || crowd.walk.get(walk.id) !== walk) continue;
    search(crowd.game.world, walk, request);
    searches++;
  }
}

function search(world: World, walk: WalkState, { layout, target, door, indoors, pace = 0 }: PathRequest): void {
  const wandering = pace > 0;
  const underfoot = door ? undefined : layout.cellAt(walk.x, walk.y, walk.z);
  const start = door ?? underfoot;
  let path = layout.path(start, target, wandering ? wanderLimit : undefined);
  let lift: Position | null = null;
  if (!path && !wandering && start && target && Math.abs(target.y - start.y) > 2)
    [path, lift] = byLift(walk, layout, start, target);
  // Of a driver whose car is not shown, only the way between the seat and the inside of the door is.
  if (path && indoors) path = door ? path.slice(path.findIndex((cell) => cell.in)) : upToDoor(path);
  const cells = path && aroundFurniture(world, path, underfoot && walk, wandering ? undefined : walk.spot?.at);
  // A wanderer who cannot get to one place picks another.
  walk.way = cells ? { cells, next: 0, pace, lift } : wandering ? null : "blocked";
  if (!start || underfoot) return;
  const first = path?.at(0) ?? start;
  const isNear = planeLength(first.x + 0.5 - walk.x, first.z + 0.5 - walk.z) < longestStraightWay;
  if (!door || indoors || !isNear || !isClear(world, walk, first, 1)) standIn(walk, first);
}

/** Up to the last cell indoors; all of it where there is none. */
function upToDoor(path: LayoutCell[]): LayoutCell[] {
  const last = path.findLastIndex((cell) => cell.in);
  return last < 0 ? path : path.slice(0, last + 1);
}

/**
 * Blocks of flats have no stairs: whoever changes floors does so well inside the door. Answers what is walked, and where
 * the lift at its end goes to.
 */
function byLift(walk: WalkState, layout: Layout, start: Position, target: Position): [LayoutCell[], Position | null] {
  const hall = hallOf(layout);
  const cell = layout.cellAt(target.x, target.y, target.z);
  const stop = cell ? besidePiece(cell, walk.spot?.at) : target;
  const up = hall && layout.path(start, hall);
  if (up) return [up, stop];
  const down = hall && layout.path(hall, target);
  standIn(walk, down ? hall : stop);
  return [down ?? [], null];
}

/** An indoor cell that can be reached from the door, and lies some steps behind it. */
const hallOf = derived((layout: Layout): LayoutCell | null => {
  const { door } = layout;
  if (!door) return null;
  const near = layout.indoor.filter(({ y }) => Math.abs(y - door.y) <= 1);
  const offHall = ({ x, z }: LayoutCell) => Math.abs(Math.abs(x - door.x) + Math.abs(z - door.z) - stepsToHall);
  return lowestBy(layout.floorOf(near), offHall) ?? null;
});

/** Where somebody gets up to who is in no cell: out of a bed or off a sofa. */
function stepOff({ x, y, z }: Position, { layout, lastGo }: PathRequest): LayoutCell | null {
  const isClose = lastGo && planeLength(lastGo.x + 0.5 - x, lastGo.z + 0.5 - z) < farthestSeat;
  return (isClose && layout.cellAt(lastGo.x, lastGo.y, lastGo.z)) || layout.nearest(x, y, z);
}

function standIn(walk: WalkState, cell: Position): void {
  walk.x = cell.x + 0.5;
  walk.y = cell.y;
  walk.z = cell.z + 0.5;
}

/** For somebody whom nobody sees indoors: on at once to where their path comes out into the open, or to its end. */
export function skipIndoors(walk: WalkState): void {
  const { way, lay } = walk;
  if (way === null || typeof way === "string" || !walk.isUnderWay) return;
  while (walk.isUnderWay && lay?.cellAt(walk.x, walk.y, walk.z)?.in !== false) standIn(walk, way.cells[way.next++]);
  if (way.lift && !walk.isUnderWay) standIn(walk, way.lift);
}

/** Goes up to `travel` metres along the path; true when that moved the walker. The blocks may have changed since. */
export function step({ world, doors }: CrowdGame, walk: WalkState, travel: number): boolean {
  const { way } = walk;
  if (way === null || typeof way === "string" || !walk.isUnderWay) return false;
  const cell = way.cells[way.next];
  const dx = cell.x + 0.5 - walk.x;
  const dz = cell.z + 0.5 - walk.z;
  const distance = planeLength(dx, dz);
  if (
    !isWalkable(world, Math.floor(cell.x + 0.5), cell.y, Math.floor(cell.z + 0.5)) ||
    !isClear(world, walk, cell, Math.min(1, travel / distance) || 0)
  ) {
    walk.way = "blocked";
    return false;
  }
  if (!doors.approach(walk.x, walk.y, walk.z, cell.x + 0.5, cell.z + 0.5)) return false;

  if (distance <= travel) {
    standIn(walk, cell);
    way.next++;
    if (way.lift && way.next === way.cells.length) standIn(walk, way.lift);
  } else {
    walk.x += (dx * travel) / distance;
    walk.z += (dz * travel) / distance;
    walk.y += (cell.y - walk.y) * Math.min(1, travel / Math.max(distance, 0.01));
    walk.yaw = Math.atan2(dx, dz);
  }
  walk.y = footing(world, walk);
  return distance > 1e-6;
}

/** Whether the first `share` of the way to a cell is free. */
function isClear(world: World, from: Position, cell: Position, share: number): boolean {
  const dx = (cell.x + 0.5 - from.x) * share;
  const dz = (cell.z + 0.5 - from.z) * share;
  const samples = Math.ceil(planeLength(dx, dz) / 0.25);
  for (let sample = 1; sample <= samples; sample++) {
    const x = Math.floor(from.x + (dx * sample) / samples);
    const z = Math.floor(from.z + (dz * sample) / samples);
    // On the way down the feet sink before they leave the higher cell, whose floor is no obstacle.
    const inOwnCell = x === Math.floor(from.x) && z === Math.floor(from.z);
    const y = Math.max(Math.round(from.y), cell.y);
    const inGoal = x === Math.floor(cell.x + 0.5) && z === Math.floor(cell.z + 0.5);
    if (!inOwnCell && !inGoal && (!hasHeadroom(world, x, y, z) || blockLiquid[world.get(x, y, z)])) return false;
  }
  return true;
}

/** The height of the stair or the smooth ground underfoot. */
function footing(world: World, { x, y, z }: Position): number {
  let stair = Number.NEGATIVE_INFINITY;
  for (let cellX = Math.floor(x - 0.3); cellX <= x + 0.3; cellX++) {
    for (let cellZ = Math.floor(z - 0.3); cellZ <= z + 0.3; cellZ++) {
      for (let level = Math.floor(y) - 2; level <= y + 1; level++) {
        if (world.get(cellX, level, cellZ) !== blockIds.stairs) continue;
        const height = stairStepHeight(level, z - 0.3, cellZ);
        if (height <= y + 1.01) stair = Math.max(stair, height);
      }
    }
  }
  return Number.isFinite(stair) ? stair : restingHeight(world, x, y, z);
}
