/*
 * Steps wind through stepWindEffects on fresh frame environments and checks the numbers it leaves
 * there.
 */
import { expect, it } from "vitest";
import { createFrameEnv } from "./environment";
import { stepWindEffects } from "./wind";

const near = (values: number[]) => values.map((value) => expect.closeTo(value, 2));

// At 30 m/s plants answer as at 16, where windFeel clamps, while water still reports the full 30.
it.each([
  [0, [0.0056, 0, 0, 0], [0.25, 0, 0, 0]],
  [5, [0.065, 0.105, 0.495, 0], [0.62, 0.104, 1, 5]],
  [30, [0.196, 0.484, 1.1, 0], [1.3, 1, 0.45, 30]],
])("moves plants and water in a wind of %i m/s", (speed, plants, water) => {
  const env = stepWindEffects(createFrameEnv(), [0, -speed], 0.1, 0);
  expect(env.windFx).toEqual(near(plants));
  expect(env.waterFx).toEqual(near(water));
});

// drift is changed in place, hence the copy. A frame of 0.1 s at 12 m/s adds 1.2 m, whatever blew
// before.
it("moves clouds and waves by one frame's worth when the wind turns after an hour", () => {
  const env = createFrameEnv();
  for (let frame = 0; frame < 14400; frame++) stepWindEffects(env, [2, 0], 0.25, 0);
  const before = [...env.drift];
  stepWindEffects(env, [0, -12], 0.1, 0);
  expect(env.drift.map((value, index) => value - before[index])).toEqual(near([0, -1.2, 0.15, 0.274]));
});

// The step adds -2. The remainder of -40001 is -1, and gustWrapped takes the other -40000, so the
// clouds see the full sum.
it("wraps the gust offset without a jump of the clouds", () => {
  const env = createFrameEnv();
  env.gustOff = [-39999, 100];
  stepWindEffects(env, [-10, 0], 0.25, 0);
  expect(env.gustOff).toEqual([-1, 100]);
  expect(env.drift[0]).toBeCloseTo(-39999 / 0.8 - 2.5);
});
