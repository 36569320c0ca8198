/*
 * Pins down gradeLoop on bare lists of heights, without a world: exact levels for one cliff, then
 * the rule that neighbouring levels differ by at most one, the last and the first included.
 */
import { expect, it } from "vitest";
import { makeRng } from "../../core/rng";
import { gradeLoop } from "./trail-survey";

it("meets a cliff with a ramp that is half cut and half fill, also across the loop's start", () => {
  const grounds = [...Array(10).fill(50), ...Array(10).fill(54)];
  expect(gradeLoop(grounds)).toEqual([52, 52, 51, 51, 51, 51, 51, 51, 52, 52, 52, 53, 53, 53, 53, 53, 53, 53, 53, 52]);
});

it("never steps by more than one on any ground", () => {
  const rng = makeRng(3);
  const levels = gradeLoop(Array.from({ length: 300 }, () => rng.int(41, 100)));
  const steps = levels.map((level, i) => Math.abs(level - levels[(i + 1) % levels.length]));
  expect(Math.max(...steps)).toBe(1);
});
