/*
 * Feeds timed streams of deltas to a fresh `WheelSteps` and compares the summed steps, so opposite
 * steps cancel out.
 */
import { expect, test } from "vitest";
import { WheelSteps } from "./wheel-steps";

const events = (count: number, gapMs: number, deltaY: number) =>
  Array.from({ length: count }, (_, index) => ({ timeStamp: 1000 + index * gapMs, deltaY }));

// The flick steps on events 1, 11, 21, 31 and 41, which makes 5.
test.each([
  ["three notches, one after the other", events(3, 200, -120), -3],
  ["a fast spin", events(5, 20, 100), 5],
  ["a trackpad's flick", events(50, 16, 10), 5],
  ["a nudge on the trackpad", events(6, 16, 4), 1],
  ["fingers that turn round", [...events(6, 16, 4), { timeStamp: 1096, deltaY: -4 }], 0],
])("%s", (_name, stream, expected) => {
  const wheel = new WheelSteps();
  expect(stream.reduce((sum, event) => sum + wheel.take(event), 0)).toBe(expected);
});
