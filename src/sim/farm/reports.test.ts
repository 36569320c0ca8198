/*
 * These tests send farm reports and single player events through the simulation's public calls and
 * read the results from the state. A new player starts with a reputation of 10, which the expected
 * values build on. Events sent without a position happen at the centre of the field, outside the
 * town.
 */
import { expect, test } from "vitest";
import { testTown } from "../assembly/test-town";
import { cellIndex } from "../kernel/grid";

test("a farm report is checked number by number", () => {
  const { sim, state } = testTown();
  sim.reportFarm({ cows: 7000, cowsFed: Number.NaN, trees: 2.6, waterUsed: 3, pastureCenter: [1, Number.NaN] });
  // The second coordinate of the pasture is not a number, so the whole point is refused and the
  // starting one stays.
  expect(state.farm).toMatchObject({ cows: 5000, cowsFed: 0, trees: 3, pastureCenter: [423, 468] });
  sim.reportFarm({ cows: -5, waterUsed: 4, fieldCenter: [-9, 5000] });
  expect(state.farm).toMatchObject({ cows: 0, waterUsedDay: 7, fieldCenter: [0, 1023] });
});

test("cows put methane over their pasture", () => {
  const { sim, state } = testTown();
  // The methane is sampled only when a report arrives. The first report brings the cows, the step
  // lets the gas build up, and the second report reads it.
  sim.reportFarm({ cows: 40 });
  sim.step(1);
  sim.reportFarm({ cows: 40 });
  expect(state.farmCH4).toBeGreaterThan(0.05);
});

test("planting earns at most two points of reputation a day", () => {
  const { sim, state } = testTown();
  // Thirty trees at 0.08 would earn 2.4, but the limit holds it to 2, so 10 becomes 12.
  for (let tree = 0; tree < 30; tree++) sim.report({ type: "tree_planted" });
  expect(sim.player.reputation).toBeCloseTo(12);
  expect(state.eco.farmTreeVeg).toBeCloseTo(0.24);
  // Passes midnight, which opens a new daily allowance and moves the thirty trees to yesterday.
  sim.skipTo(0);
  sim.report({ type: "tree_planted" });
  expect(sim.player.reputation).toBeCloseTo(12.08);
  expect(state.farmYesterday).toMatchObject({ trees: 30, treePlace: "the farm" });
  // The weekly count holds only finished days, so the 31st tree shows in the census but not there.
  expect([state.eco.playerTreesWeek, sim.trees.planted]).toEqual([30, 31]);
});

test("a rescue that the player cannot pay for becomes debt", () => {
  const { sim, story } = testTown();
  sim.player.money = 12.35;
  sim.report({ type: "death", cause: "You drowned." });
  // The rescue costs 40 dollars: 12.35 is taken and the other 27.65 becomes debt.
  expect(sim.player).toMatchObject({ money: 0, debt: 27.65 });
  expect(story).toHaveBeenCalledWith("player_death", { cause: "You drowned." });
});

test("a burn pile smokes; in a drought it costs more and can get away", () => {
  const { sim, state } = testTown();
  sim.report({ type: "burn" });
  expect(state.atm.adhoc).toMatchObject([{ x: 383, z: 519, aqi: 90, hours: 2 }]);
  state.weather.drought = 0.6;
  sim.report({ type: "burn" });
  // The first pile costs 1 point and the one in the drought 3, so 10 drops to 6.
  expect(sim.player.reputation).toBe(6);
  // Each pile has a chance of one in four to spread, so thirty without a fire are very unlikely.
  // The reputation stops at 0.
  for (let pile = 0; pile < 30; pile++) sim.report({ type: "burn", x: 384, z: 372 });
  expect([sim.player.reputation, state.grids.fire[cellIndex(384, 372)] > 0]).toEqual([0, true]);
});

test("mining raises dust unless it is stone, and annoys only the town", () => {
  const { sim, state } = testTown();
  sim.report({ type: "mined", item: "stone", x: 548, z: 500 });
  sim.report({ type: "mined", block: "coal_ore", qty: 2 });
  // The stone was mined in town and costs 0.02 points without dust. The ore came from the field,
  // so it raises dust and costs nothing. The tally is 1 + 2 = 3.
  expect([state.farmToday.mined, state.atm.adhoc.length, sim.player.reputation]).toEqual([3, 1, 9.98]);
});

test("a harvest is tallied under any name", () => {
  const { sim, state } = testTown();
  // Both names also exist on plain objects by inheritance, so a careless tally would misread the
  // first and lose the second.
  for (const crop of ["constructor", "__proto__", "constructor"]) sim.report({ type: "harvest", crop, qty: 2 });
  expect(JSON.stringify(state.farmToday.harvest)).toBe('{"constructor":4,"__proto__":2}');
});
