/*
 * Draws small areas as rows of text and calls `move` frame by frame until it reports arrival. The
 * spot has `at` but no `lay`, so the person glides there, and the area picks a new heading in each
 * frame.
 */
import { expect, test } from "vitest";
import { planeLength } from "../../../core/geometry";
import type { CrowdState } from "../crowd-state";
import { type AtSpot, WalkState } from "../walk-state";
import { move } from "./move";

test.each([
  ["round a bay", ["1111111", "11   11", "11   11", "11   11"], [0.2, 3.9], [6.5, 3.5]],
  ["round a bank that is too high to climb", ["1111", "1331", "1331", "1111"], [1.5, 0.5], [2.5, 3.5]],
  ["straight over the street that lies between", ["1111", "ssss", "ssss", "1  1", "1111"], [1.5, 0.9], [2.5, 4.5]],
  ["along the bank, and from there straight to a place beside it", ["11   ", "1    ", "11111"], [1.5, 0.5], [9, 2]],
])("whoever changes places outdoors goes %s", (_, rows, [fromX, fromZ], [x, z]) => {
  // A digit is the height of a ground cell. Spaces and "s" give none, as "s" sorts after "9".
  const cells = rows.flatMap((row, cellZ) =>
    [...row].flatMap((level, cellX) => (level > "0" && level < "9" ? [{ x: cellX, y: Number(level), z: cellZ }] : [])),
  );
  // The street is no cell of the area but may be crossed, while height 3 counts as straying.
  const isLow = (atX: number, atZ: number) => /[1s]/.test(rows[Math.floor(atZ)]?.[Math.floor(atX)] ?? "");
  const crowd = { frame: { walkingSpeed: 1, dt: 1 / 60 }, game: { street: { yAt: () => 1 } } } as unknown as CrowdState;
  const spot = { key: "fish", pose: "rod", at: { x, y: 1, z, yaw: 0 }, area: { ground: cells, cells, water: [] } };
  const stage: AtSpot = { kind: "spot", place: "lakeshore", spot, fromCar: false, wait: 0, heading: null };
  const walk = new WalkState(1, fromX, 1, fromZ, stage);
  const strays: number[][] = [];
  for (let frame = 0; frame < 1800 && !move(crowd, walk, stage); frame++) {
    // A corner may be cut by a shoe's width.
    const isOn = [-0.1, 0.1].some((dx) => [-0.1, 0.1].some((dz) => isLow(walk.x + dx, walk.z + dz)));
    // Beyond the drawn columns nothing is checked, because the last goal lies at x = 9 beside rows
    // five wide.
    if (!isOn && walk.x < rows[0].length) strays.push([walk.x, walk.z]);
  }
  // `glide` settles within 0.06.
  expect(planeLength(walk.x - x, walk.z - z)).toBeLessThan(0.07);
  expect(strays).toEqual([]);
});
