// Ways over an outdoor area. Its shore may have bays, and its ground may hold trees and houses, so whoever crosses it
// asks in every frame where to head for next: there is no way to keep, and none that an edit could make wrong.

import type { OutdoorArea, Position } from "../../../api/spots";
import { yardColumnKey } from "../../../worldgen/yards/yard-records";
import { derived } from "../layouts/derived";
import { nearestCell, waysTo } from "../layouts/outdoor-area";
import { inCell } from "../spots/spot-kit";

type Place = Pick<Position, "x" | "z">;

class OpenGround {
  private readonly columns: ReadonlyMap<number, Position>;
  /** By the cell at its end: for each cell, the next on the way there. */
  private readonly ways = new Map<Position, ReadonlyMap<Position, Position>>();

  constructor({ ground }: OutdoorArea) {
    this.columns = new Map(ground.map((cell) => [yardColumnKey(cell.x, cell.z), cell]));
  }

  at({ x, z }: Place): Position | undefined {
    return this.columns.get(yardColumnKey(Math.floor(x), Math.floor(z)));
  }

  /**
   * Whether one can go straight from one place to another without leaving the area, or a step of more than a block. No
   * cell on the way is left out: whoever cut a corner that had been missed would turn back there for ever.
   */
  isStraight(from: Place, to: Place): boolean {
    const end = this.at(to);
    let cell = this.at(from);
    while (cell && cell !== end) {
      const isByX = shareToRim(cell.x, from.x, to.x) < shareToRim(cell.z, from.z, to.z);
      const x = cell.x + (isByX ? Math.sign(to.x - from.x) : 0);
      const next = this.at({ x, z: cell.z + (isByX ? 0 : Math.sign(to.z - from.z)) });
      cell = next && Math.abs(next.y - cell.y) <= 1 ? next : undefined;
    }
    return cell !== undefined;
  }

  waysTo(goal: Position): ReadonlyMap<Position, Position> {
    const ways = this.ways.get(goal) ?? waysTo(goal, this.columns);
    this.ways.set(goal, ways);
    return ways;
  }
}

/** Along one axis: the share of a straight way at which it leaves a cell. */
function shareToRim(cell: number, from: number, to: number): number {
  return from === to ? Number.POSITIVE_INFINITY : (cell + Number(to > from) - from) / (to - from);
}

const groundOf = derived((area: OutdoorArea) => new OpenGround(area));

export function onArea(area: OutdoorArea, x: number, z: number): boolean {
  return groundOf(area).at({ x, z }) !== undefined;
}

/**
 * The farthest point in a straight line on the way over the area: the goal itself, once nothing lies between. Whoever
 * is off the area first comes onto it where that is nearest.
 */
export function headingOver(area: OutdoorArea, from: Place, to: Position): Position {
  const ground = groundOf(area);
  const start = ground.at(from);
  const end = ground.at(to);
  if ((!start && !end) || ground.isStraight(from, to)) return to;
  const goal = end ?? nearestCell(area.ground, to.x, to.z);
  if (!goal) return to;
  const ways = ground.waysTo(goal);
  if (!start || !ways.has(start)) return inCell(nearestCell(ways.keys(), from.x, from.z) ?? goal, 0);
  let ahead = start;
  for (let next = ways.get(start); next && next !== ahead && ground.isStraight(from, inCell(next, 0)); ) {
    ahead = next;
    next = ways.get(next);
  }
  return start === goal ? to : inCell(ahead, 0);
}
