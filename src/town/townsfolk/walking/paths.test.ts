/*
 * Checks where `skipIndoors` puts a walker whose path comes outdoors, and one whose path ends
 * indoors at a lift.
 */
import { expect, test } from "vitest";
import type { Layout } from "../../../api/spots";
import { WalkState } from "../walk-state";
import { skipIndoors } from "./paths";

test("whoever walks through a house that nobody looks into is next seen at its door", () => {
  const lay = { cellAt: (x: number) => ({ in: x < 3 }) } as unknown as Layout;
  const spot = { key: "yard", pose: "stand", lay };
  const walk = new WalkState(1, 0.5, 1, 0.5, {
    kind: "spot",
    place: "home",
    spot,
    fromCar: false,
    wait: 0,
    heading: null,
  });
  // The last cell is indoors again: the skip has to stop at 3, the first in the open, with `next`
  // already past it.
  const cells = [1, 2, 3, 4, 5, 2].map((x) => ({ x, y: 1, z: 0 }));
  walk.way = { cells, next: 0, pace: 0, lift: null };
  skipIndoors(walk);
  expect([walk.x, walk.way.next]).toEqual([3.5, 3]);
  walk.x = 2.5;
  walk.way = { cells: cells.slice(0, 2), next: 0, pace: 0, lift: { x: 2, y: 9, z: 0 } };
  skipIndoors(walk);
  expect([walk.x, walk.y, walk.isUnderWay]).toEqual([2.5, 9, false]);
});
