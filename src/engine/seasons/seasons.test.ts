/*
 * Pins the calendar, the leaf phases and the leaf keys to fixed numbers, so that a change in any
 * of them shows. A key picks a species, and species, schedule and year position then give the
 * phase.
 */
import { expect, it } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import { seasonHash } from "../../core/hash";
import {
  autumnColourOf,
  fernLeafKey,
  leafColour,
  leafPhaseOf,
  leafSpecies,
  looseLeafKey,
  plantLeafKey,
  treeLeafKey,
  yearPosition,
} from "./seasons";

it("keeps the hash that gives every tree its schedule", () => {
  // Compared exactly, since a slightly different hash would shift the schedules of existing trees.
  expect(seasonHash(1, 2, 3)).toBe(0.027103559114038944);
});

it.each([
  [0, 0],
  [24 * 24, 3.4286],
  [24 * 24 + 6, -0.5357],
  [35 * 24, 1],
])("puts hour %i at year position %f", (totalHours, position) => {
  // Day 24 is 24 / 7 = 3.4286. Six hours later, 24.25 / 7 = 3.4643 has wrapped round by 4 to
  // -0.5357.
  expect(yearPosition({ time: { totalHours } })).toBeCloseTo(position, 3);
});

it.each([
  [-0.5, [0, 0, 0, 1]],
  [-0.315, [0, 0, 0.5, 1]],
  [1.5, [0, 0, 1, 0]],
  [2.28, [0.7, 0, 1, 0]],
  [2.6, [1.5, 1, 1, 0]],
])("takes the earliest birch through year position %f", (year, phase) => {
  // The phase lists stage, share of leaves gone, leaf-out and freshness.
  expect(leafPhaseOf(0, 0, year)).toEqual(phase.map((value) => expect.closeTo(value, 6)));
});

it("sheds only between turning and standing bare", () => {
  // The weight climbs from 0 through a half to 1, then drops back to 0 once the tree is bare.
  const weights = [1.5, 2.16, 2.228, 2.4, 2.61].map((year) => leafColour(0, true, year).w);
  expect(weights).toEqual([0, 0, expect.closeTo(0.5), 1, 0]);
  expect(leafColour(looseLeafKey, false, 3).w).toBe(0.25);
  expect(leafPhaseOf(leafSpecies(looseLeafKey, false), 1, 3.44)[1]).toBeCloseTo(0.12, 1);
  expect(autumnColourOf(0, 0.05)).toBeNull();
});

it("gives each kind of tree and plant keys of its own species", () => {
  // Tries 200 positions, so that each species a key can yield turns up.
  const speciesOf = (key: (x: number) => number, birch = false) =>
    [...new Set(Array.from({ length: 200 }, (_, x) => leafSpecies(key(x), birch)))].sort();
  expect(speciesOf((x) => treeLeafKey({ x, z: 7, willow: false }, true), true)).toEqual([0, 1]);
  expect(speciesOf((x) => treeLeafKey({ x, z: 7, willow: false }, false))).toEqual([2, 3, 4]);
  expect(speciesOf((x) => treeLeafKey({ x, z: 7, willow: true }, false))).toEqual([5]);
  expect(speciesOf((x) => plantLeafKey(x, 7, blockIds.bush))).toEqual([2, 3, 4, 5]);
  expect(plantLeafKey(3, 7, blockIds.fern)).toBe(fernLeafKey);
});
