/*
 * Runs the animals' daily step on test towns and checks populations, capacities and the stories
 * passed to a mocked newspaper. The clock is set by hand because season and day decide what the
 * step does.
 */
import { expect, test } from "vitest";
import { testTown } from "../../assembly/test-town";
import { wildlifeDaily } from "./wildlife-day";

test("smog takes the birds' and butterflies' living, and the newspaper hears of it once", () => {
  const [clean, smoggy] = [testTown(), testTown()];
  // An index of 155 is where smog reaches its full value, so the shares are 1 - 0.6 and 1 - 0.8.
  smoggy.state.grids.aqiDay.fill(155);
  wildlifeDaily(clean.ctx);
  wildlifeDaily(smoggy.ctx);
  const share = (species: "birds" | "butterflies") =>
    Number(smoggy.sim.wildlife.habitat?.K[species]) / Number(clean.sim.wildlife.habitat?.K[species]);
  expect(share("birds")).toBeCloseTo(0.4);
  expect(share("butterflies")).toBeCloseTo(0.2);

  for (let day = 0; day < 30; day++) wildlifeDaily(smoggy.ctx);
  const told = smoggy.story.mock.calls.map(([, story]) => "kind" in story && story.kind);
  expect(told.filter((kind) => kind === "birds_quiet")).toHaveLength(1);
  expect(smoggy.sim.wildlife.trend.birds).toBeLessThan(0);
  expect(smoggy.state.eco.pollination).toBeLessThan(0.92);
});

test("insects dwindle in winter, and are few in spring, without making the news", () => {
  const { sim, ctx, setClock, story } = testTown();
  setClock(23);
  for (let day = 0; day < 7; day++) wildlifeDaily(ctx);
  expect(sim.wildlife.butterflies).toBeLessThan(0.1);
  // The insects are still few, but the spring land could feed more, so no crash is reported.
  setClock(29);
  wildlifeDaily(ctx);
  expect(story).not.toHaveBeenCalled();
});

test("a spring that the smog leaves without insects is news", () => {
  const { ctx, state, setClock, story } = testTown();
  Object.assign(state.wildlife, { bees: 0.1, butterflies: 0.1 });
  state.grids.aqiDay.fill(160);
  setClock(29);
  wildlifeDaily(ctx);
  expect(story.mock.calls.map(([, data]) => data)).toMatchObject([
    { kind: "butterflies_gone" },
    { kind: "bees_crash" },
  ]);
});

test("a catch and a fish kill take from the lake's fish, the kill only once", () => {
  const { sim, ctx, state, setClock } = testTown();
  // The weight is capped at 30, so the catch takes 30 * 0.0012 = 0.036.
  sim.report({ type: "fish_caught", weight: 500 });
  expect(sim.wildlife.fish).toBe(0.964);
  state.hydro.fishKillDay = 4;
  // Day 5 applies the kill of day 4; on day 6 the dates no longer match, and the fish only regrow.
  for (const day of [5, 6]) {
    setClock(day);
    wildlifeDaily(ctx);
  }
  expect(sim.wildlife.fish).toBeCloseTo(0.71, 2);
});
