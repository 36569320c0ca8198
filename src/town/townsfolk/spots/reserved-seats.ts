// The seats that not everybody may take: couples' tables, the industrialists' table, and the front of the council hall.

import type { Layout, PersonSpot, Position, Seat, Stance } from "../../../api/spots";
import type { Point } from "../../../core/geometry";
import { planeLength } from "../../../core/geometry";
import { pairKey } from "../../../core/hash";
import { angleDiff, meanOf } from "../../../core/math";
import { lowestBy } from "../../../sim/kernel/helpers";
import type { CrowdState } from "../crowd-state";
import { derived } from "../layouts/derived";
import { columnAhead } from "../layouts/interior";
import { chairsOf, diningChairsOf, indexAmong, isInColumn, onSeat } from "./spot-kit";

type TwoChairs = readonly [Seat, Seat];

/** Chairs that face each other across a table, then those that stand side by side at one. */
const tablePairs = derived((lay: Layout): TwoChairs[] => {
  const single = new Set(chairsOf(lay).filter((chair) => chair.table));
  const pairs: TwoChairs[] = [];
  const pairUp = (columnsFor: (chair: Seat) => Point[], turn: number) => {
    for (const chair of single) {
      const fits = (other: Seat) => other.y === chair.y && Math.abs(angleDiff(other.yaw, chair.yaw + turn)) < 0.3;
      const [partner] = columnsFor(chair).flatMap((column) =>
        [...single].filter((other) => isInColumn(other, column) && fits(other)),
      );
      if (!partner) continue;
      pairs.push([chair, partner]);
      single.delete(chair);
      single.delete(partner);
    }
  };
  pairUp((chair) => [columnAhead(chair, 2), columnAhead(chair, 3)], Math.PI);
  pairUp((chair) => [1, -1].map((side) => columnAhead({ ...chair, yaw: chair.yaw + Math.PI / 2 }, side)), 0);
  return pairs;
});

/** A couple keeps its table while either of the two is there. */
export function pairSeat({ pairAt }: CrowdState, id: number, companion: number, lay: Layout): PersonSpot | null {
  const pairs = tablePairs(lay);
  const couples = pairAt.get(lay.id) ?? new Map();
  pairAt.set(lay.id, couples);
  const key = pairKey(id, companion);
  let table = couples.get(key)?.table ?? pairs.length;
  if (table >= pairs.length) {
    const held = [...couples.values()].map((couple) => couple.table);
    table = pairs.findLastIndex((_, index) => !held.includes(index));
    if (table < 0) return null;
    couples.set(key, { table, ids: [id, companion] });
  }
  return onSeat("pair", pairs[table][id < companion ? 0 : 1], lay);
}

export function heldChairs({ pairAt }: CrowdState, lay: Layout): Seat[] {
  return [...(pairAt.get(lay.id)?.values() ?? [])].flatMap(({ table }) => tablePairs(lay).at(table) ?? []);
}

export function releaseTables(crowd: CrowdState): void {
  for (const [place, couples] of crowd.pairAt) {
    for (const [key, { ids }] of couples) {
      if (ids.every((id) => indexAmong(crowd, id, place, "leisure") < 0)) couples.delete(key);
    }
  }
}

/** Two chairs of the table that lies farthest from the door. */
export const kettleTable = derived((lay: Layout): TwoChairs | null => {
  const tables = new Map<string, Seat[]>();
  for (const chair of diningChairsOf(lay)) {
    const table = columnAhead(chair).join();
    tables.set(table, [...(tables.get(table) ?? []), chair]);
  }
  const { door } = lay;
  const shared = [...tables.values()].filter((chairs) => chairs.length >= 2);
  const farthest = lowestBy(shared, ([{ x, z }]) => (door ? -Math.abs(x - door.x) - Math.abs(z - door.z) : 0));
  return farthest ? [farthest[0], farthest[1]] : null;
});

/** Whether a chair is a councillor's or the town clerk's. */
export function isOfficial({ game }: CrowdState, { x, z }: Position): boolean {
  const { hall } = game.civic;
  const isHere = (seat: Stance) => Math.abs(seat.x - x) < 0.6 && Math.abs(seat.z - z) < 0.6;
  return hall !== null && (hall.seats.some(isHere) || (hall.clerk !== null && isHere(hall.clerk)));
}

export function publicChairs(crowd: CrowdState, lay: Layout): readonly Seat[] {
  return chairsOf(lay).filter((chair) => !isOfficial(crowd, chair));
}

const frontRows = new WeakMap<Layout, TwoChairs>();

/** The two public chairs nearest to the council. */
export function hallFront(crowd: CrowdState, lay: Layout): TwoChairs | null {
  const known = frontRows.get(lay);
  if (known) return known;
  const council = crowd.game.civic.hall?.seats;
  if (!council?.length) return null;
  const middleX = meanOf(council.map(({ x }) => x));
  const middleZ = meanOf(council.map(({ z }) => z));
  const away = ({ x, z }: Seat) => planeLength(x - middleX, z - middleZ);
  const chairs = publicChairs(crowd, lay).filter((chair) => Math.abs(chair.y - council[0].y) < 0.5);
  if (chairs.length < 2) return null;
  const [first, second] = chairs.sort((a, b) => away(a) - away(b));
  frontRows.set(lay, [first, second]);
  return [first, second];
}
