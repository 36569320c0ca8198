/*
 * Feeds `aroundFurniture` short ways through one cell marked `roundFurniture` and looks at the
 * points relative to that cell. The first test also samples the lines between neighbouring points,
 * since two good corners could still be joined straight through the chair.
 */
import { expect, test } from "vitest";
import type { LayoutCell } from "../../../api/spots";
import { blockIds } from "../../../core/blocks/registry";
import { World } from "../../../core/world/world";
import { roundFurniture } from "../layouts/standing";
import { aroundFurniture } from "./furniture";

const chair = [5, 5] as const;
const halfAChair = 0.31;

/** The only way leads past a chair, which has its table to the north. */
function pointsOf(way: readonly (readonly [number, number])[], piece?: readonly [number, number]) {
  const world = new World(16, 8, 16);
  // Makes the north side count 2 in `crowding`, so a straight way takes its corners in the south,
  // at z + 0.42.
  world.set(5, 1, 4, blockIds.table);
  const cells = way.map(([x, z]): LayoutCell => {
    const detour = x === chair[0] && z === chair[1] ? roundFurniture : 0;
    return { x, y: 1, z, in: true, unit: 0, detour };
  });
  const seat = piece && { x: piece[0] + 0.5, y: 1, z: piece[1] + 0.5 };
  // Points and chair are both cell positions, half a block before the middle, so [0, 0] is the
  // chair's middle.
  return aroundFurniture(world, cells, undefined, seat).map(({ x, z }) => [x - chair[0], z - chair[1]]);
}

test.each([
  [
    "straight on",
    [
      [4, 5],
      [5, 5],
      [6, 5],
    ],
    undefined,
  ],
  [
    "round the corner",
    [
      [4, 5],
      [5, 5],
      [5, 6],
    ],
    undefined,
  ],
  [
    "to the bed beyond it",
    [
      [4, 5],
      [5, 5],
    ],
    [6, 5],
  ],
] as const)("%s, people go behind a chair and not through it", (_, way, piece) => {
  const points = pointsOf(way, piece);
  for (let index = 1; index < points.length; index++) {
    for (let share = 0; share <= 1; share += 0.05) {
      const [x, z] = [0, 1].map((axis) => points[index - 1][axis] * (1 - share) + points[index][axis] * share);
      expect(Math.max(Math.abs(x), Math.abs(z)), `${x}, ${z}`).toBeGreaterThan(halfAChair);
      expect(z).toBeGreaterThanOrEqual(0);
    }
  }
});

// A seat in the middle lies on no side of its cell, so `leave` is undefined and the cell comes
// back without corners.
test("whoever comes for the chair itself ends in its middle", () => {
  expect(
    pointsOf(
      [
        [4, 5],
        [5, 5],
      ],
      chair,
    ).at(-1),
  ).toEqual([0, 0]);
});
