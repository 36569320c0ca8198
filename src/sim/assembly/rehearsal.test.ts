/*
 * Runs a rehearsal to its end and checks that the real town's save, its listeners and the shared
 * road network come out untouched.
 */
import { expect, test } from "vitest";
import { openAreas } from "../../core/valley/roads";
import { testTown } from "./test-town";

test("a rehearsal leaves no trace in the town, nor in the road network that all towns share", () => {
  const { sim, state } = testTown();
  sim.step(3.1);
  const before = JSON.stringify(sim.serialize());
  let heard = 0;
  for (const event of ["farmclock", "day", "news", "weather"] as const) sim.on(event, () => heard++);

  // Only the copy has a road more, as it would after some growth.
  state.growth.roads.push("lakeshore");
  const steps = sim.rehearse();
  // The copy is taken in this first next(), so the extra road must stay in the state until now.
  steps.next();
  state.growth.roads.pop();
  while (!steps.next().done) expect(openAreas()).toEqual(state.growth.roads);
  expect([JSON.stringify(sim.serialize()), heard]).toEqual([before, 0]);
});
