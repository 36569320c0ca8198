import { expect, test } from "vitest";
import { regrowthHash } from "../../../core/hash";
import { flatTerrain, testTown } from "../../assembly/test-town";
import { cellIndex, makeGrid } from "../../kernel/grid";
import { logTreesOf } from "./census-state";
import { treesDaily } from "./trees-day";

const [valley, hills, ridge] = [cellIndex(384, 372), cellIndex(730, 824), cellIndex(500, 200)];

/** Ten trees in every cell; two loggable ones in the valley, one in the hills and one on the ridge. */
function loggedTown() {
  const logCells = [valley, valley, hills, ridge];
  const terrain = { ...flatTerrain, census: makeGrid(10), logCells, logSplit: 2, logHillsEnd: 3 };
  const town = testTown(terrain);
  const passDays = (days: number) => {
    for (let day = 0; day < days; day++) treesDaily(town.ctx, logTreesOf(terrain));
  };
  passDays(1);
  return { ...town, passDays };
}

test("the regrowth hash is signed", () => {
  expect(regrowthHash(1, 2)).toBe(-0.11691430979408324);
});

test("the company cuts what it may and no more; only a ridge tree's first cut thins the vegetation", () => {
  const { sim, state, passDays } = loggedTown();
  const before = state.grids.veg.slice();
  state.logging.treesCutTotal = 9;
  passDays(1);
  expect(sim.regrowth().log).toEqual([0, 0, 4, 0]);
  expect(sim.trees).toMatchObject({ total: 40957, trend7: -3, cut: { timberline: 3 } });
  expect(state.logging).toMatchObject({ forest0: 3, forestLeft: 0 });
  expect(state.grids.veg[valley]).toBe(before[valley]);
  expect(state.grids.veg[ridge]).toBeLessThan(before[ridge]);
});

test("logged trees grow back, and a second cut lowers what the cell can carry", () => {
  const { sim, state, geography, passDays } = loggedTown();
  state.wild.protect.ridge = true;
  Object.assign(state.logging, { treesCutTotal: 2, replant: true });
  passDays(1);
  expect(sim.regrowth().log).toEqual([1, 1, 4, 4]);
  passDays(120);
  expect(sim.trees).toMatchObject({ total: 40960, regrown: 2 });
  const cap = geography.vegCap[valley];
  state.logging.treesCutTotal = 3;
  passDays(1);
  expect(sim.regrowth().log).toEqual([1, 3, 4, 4]);
  expect(geography.vegCap[valley]).toBeLessThan(cap);
});

test("the player's stumps grow back outside the farm, but not in winter", () => {
  const { sim, setClock, passDays } = loggedTown();
  sim.report({ type: "tree_cut", x: 383, z: 519 });
  sim.report({ type: "tree_cut", x: 600.2, z: 300.7 });
  sim.report({ type: "tree_cut", x: 600.9, z: 300.1, logIdx: 1e9 });
  sim.report({ type: "tree_cut", x: 730, z: 824, logIdx: 2 });
  setClock(23);
  passDays(20);
  expect(sim.regrowth()).toEqual({ stumps: [[600, 300, 0]], log: [4, 4, 0, 4] });
  setClock(2);
  passDays(135);
  expect(sim.regrowth().stumps).toEqual([[600, 300, 3]]);
  expect(sim.trees).toMatchObject({ total: 40958, regrown: 2, cut: { player: 4 } });
});
