// Ways over an outdoor area. Its shore may have bays, and its ground may hold trees and houses, so whoever crosses it
// asks in every frame where to head for next: there is no way to keep, and none that an edit could make wrong.

import type { OutdoorArea, Position } from "../../../api/spots";
import { cardinalSteps, planeLength } from "../../../core/geometry";
import { lerp } from "../../../core/math";
import { lowestBy } from "../../../sim/kernel/helpers";
import { yardColumnKey } from "../../../worldgen/yards/yard-records";
import { derived } from "../layouts/derived";
import { inCell } from "../spots/spot-kit";

type Place = Pick<Position, "x" | "z">;

/** Metres between two places at which a straight way is looked at. */
const lookStep = 0.1;

class OpenGround {
  private readonly columns: ReadonlyMap<number, Position>;
  /** By the cell at its end: for each cell, the next on the way there. */
  private readonly ways = new Map<Position, ReadonlyMap<Position, Position>>();

  constructor({ cells }: OutdoorArea) {
    this.columns = new Map(cells.map((cell) => [yardColumnKey(cell.x, cell.z), cell]));
  }

  at({ x, z }: Place): Position | undefined {
    return this.columns.get(yardColumnKey(Math.floor(x), Math.floor(z)));
  }

  /** Whether one can go straight from one place to another without leaving the area, or a step of more than a block. */
  isStraight(from: Place, to: Place): boolean {
    const looks = Math.ceil(planeLength(to.x - from.x, to.z - from.z) / lookStep);
    let last = this.at(from);
    for (let look = 1; look <= looks && last; look++) {
      const next = this.at({ x: lerp(from.x, to.x, look / looks), z: lerp(from.z, to.z, look / looks) });
      last = next && Math.abs(next.y - last.y) <= 1 ? next : undefined;
    }
    return last !== undefined;
  }

  waysTo(goal: Position): ReadonlyMap<Position, Position> {
    const known = this.ways.get(goal);
    if (known) return known;
    const ways = new Map([[goal, goal]]);
    // The loop also visits what is added on the way.
    for (const [cell] of ways) {
      for (const [dx, dz] of cardinalSteps) {
        const next = this.at({ x: cell.x + dx, z: cell.z + dz });
        if (next && !ways.has(next) && Math.abs(next.y - cell.y) <= 1) ways.set(next, cell);
      }
    }
    this.ways.set(goal, ways);
    return ways;
  }
}

function nearest(cells: Iterable<Position>, { x, z }: Place): Position | undefined {
  return lowestBy([...cells], (cell) => planeLength(cell.x + 0.5 - x, cell.z + 0.5 - z));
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
  const goal = end ?? nearest(area.cells, to);
  if (!goal) return to;
  const ways = ground.waysTo(goal);
  if (!start || !ways.has(start)) return inCell(nearest(ways.keys(), from) ?? goal, 0);
  let ahead = start;
  for (let next = ways.get(start); next && next !== ahead && ground.isStraight(from, inCell(next, 0)); ) {
    ahead = next;
    next = ways.get(next);
  }
  return ahead === goal ? to : inCell(ahead, 0);
}
