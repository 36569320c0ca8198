/*
 * Checks the finished cow by unpacking its flat arrays into one record per vertex and comparing
 * positions with parts, swings and tint slots. The cow's tests share one mesh, built once, so they
 * must leave it unchanged. A separate table of colours tests how tagColouredModel picks a slot by
 * itself, using a single ball.
 */
import { describe, expect, it } from "vitest";
import type { Rgb } from "../../core/colour";
import { listOf } from "../kit/outlines";
import { modelParts } from "../kit/parts";
import { ell } from "../kit/surfaces";
import { buildCow } from "./cow";
import { bodyStyle } from "./quadruped";
import { tagColouredModel } from "./tagged-model";

describe("the cow", () => {
  const cow = buildCow();
  const vertices = listOf(cow.count, (at) => ({
    x: cow.p[3 * at],
    y: cow.p[3 * at + 1],
    z: cow.p[3 * at + 2],
    part: cow.part[4 * at],
    swing: cow.part[4 * at + 3],
    slot: cow.s?.[at],
  }));

  it("swings diagonal legs together, and dips all of its head", () => {
    const feet = vertices.filter(({ y }) => y < 0.1);
    expect(new Set(feet.map(({ part }) => part))).toEqual(new Set([1, 2, 3, 4]));
    // A foot at +x, +z and one at -x, -z both give a positive product, hence swing -1; the other
    // diagonal gives +1.
    expect(feet.every(({ x, z, swing }) => swing === -Math.sign(x * z))).toBe(true);
    expect(vertices.filter(({ z }) => z > 0.8).every(({ part }) => part === modelParts.grazingNeck)).toBe(true);
  });

  it("takes the tint on its coat but not on its socks, in a pattern for each variant", () => {
    expect(vertices.filter(({ slot }) => slot === 1).length).toBeGreaterThan(cow.count / 10);
    expect(vertices.filter(({ y }) => y < 0.1).every(({ slot }) => slot === 0)).toBe(true);
    // Variant 3 wraps round to variant 0's seed, hence the final true.
    expect([1, 2, 3].map((variant) => buildCow(variant).s?.join() === cow.s?.join())).toEqual([false, false, true]);
  });
});

it.each<[string, Rgb, number]>([
  ["brown", [0.3, 0.13, 0.04], 1],
  ["off-white", [0.84, 0.78, 0.67], 0],
  ["near-black", [0.02, 0.01, 0.004], 0],
])("the automatic slot of a %s piece", (_, colour, slot) => {
  const mesh = tagColouredModel(
    (into, tag) => tag("ball", () => ell(into, [0, 0, 0], [1, 1, 1], bodyStyle)),
    () => colour,
    true,
  );
  expect(new Set(mesh.s)).toEqual(new Set([slot]));
});
