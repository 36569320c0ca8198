import { expect, test } from "vitest";
import { type NoticeKind, NoticeState } from "./notice";

/** Somebody who stands still for so many seconds, with the player at a distance and a bearing. */
function meet(kind: NoticeKind, seconds: number, distance: number, bearing: number): NoticeState {
  const state = new NoticeState(0, 0);
  for (let now = 0; now <= seconds; now += 0.05) {
    const meeting = { now, dt: 0.05, distance, bearing, talking: false, still: true };
    state.notice(meeting, () => kind);
    state.react(meeting, 0);
  }
  return state;
}

test.each<[NoticeKind, number, number, number, number, string | null]>([
  ["like", 6, 5, 0.6, 0.6, "smile"],
  ["watch", 6, 5, 0.6, 0.6, null],
  ["cold", 3, 5, 0.6, -0.85, "cross"],
  ["cold", 9, 5, 0.6, 0, "cross"],
  ["plain", 3, 5, 0.6, 0.6, null],
  ["plain", 7, 5, 0.6, 0, null],
  ["like", 3, 5, 2.5, 0, null],
  ["plain", 7, 2, 2.5, 1.15, null],
])("%s, after %d s at %d m and bearing %d: head %d, face %s", (kind, seconds, distance, bearing, head, face) => {
  const state = meet(kind, seconds, distance, bearing);
  expect(state.head).toBeCloseTo(head, 1);
  expect(state.expression(seconds)).toBe(face);
});

test("a friend waves once", () => {
  expect([0.2, 1, 3].map((seconds) => meet("like", seconds, 5, 0).wave > 0)).toEqual([false, true, false]);
});
