import { describe, expect, it, vi } from "vitest";
import type { TruckView } from "../../../api/coast";
import { testTown } from "../../assembly/test-town";
import { sumOf } from "../../kernel/grid";
import { hire, jobSeekers } from "../../people/citizens/jobs";
import { mineDaily } from "./mine-day";
import { mineAfterVote, proposeMineBills } from "./mine-status";
import { mineEmissions, mineHourly } from "./mine-work";
import { runSimTrucks } from "./truck-runs";
import { addSimTruck } from "./trucks";

/** No chance comes true unless a test says so. */
function miningTown() {
  const town = testTown();
  const { ctx, state, setClock } = town;
  const chance = vi.spyOn(ctx.rngE, "chance").mockReturnValue(false);
  const vote = (id: string, passed: boolean) => mineAfterVote(ctx, { id }, passed);
  const midnight = () => {
    setClock(ctx.time().day + 1);
    mineDaily(ctx);
  };
  const build = () => {
    vote("coal_mine", true);
    for (let night = 0; night < 11; night++) midnight();
  };
  Object.assign(state.emis, { pp1MW: 120, pp2MW: 0 });
  return { ...town, mine: state.mine, chance, vote, midnight, build };
}

describe("the coal mine", () => {
  it("is proposed from day 14 on when coal is short, and only once a bill is really tabled", () => {
    const { ctx, state, mine, chance, vote, setClock } = miningTown();
    Object.assign(state.power, { coalPrice: 90, mineStrike: 3 });
    chance.mockReturnValue(true);
    setClock(13);
    proposeMineBills(ctx);
    setClock(14);
    vi.spyOn(ctx, "proposeBill").mockReturnValueOnce(null);
    proposeMineBills(ctx);
    expect(mine.status).toBe("none");
    proposeMineBills(ctx);
    expect(mine.status).toBe("proposed");
    vote("coal_mine", false);
    expect([mine.status, mine.cooldownUntil]).toEqual(["none", 44]);
  });

  it("is built in ten days on borrowed money, and digs at most what its stage allows", () => {
    const { ctx, state, mine, build, midnight, setClock } = miningTown();
    build();
    expect(mine).toMatchObject({ status: "operating", openedDay: 12, target: 700, trucksPerDay: 18 });
    expect(state.firms.mine.debt - state.firms.mine.cash).toBe(350000 + 700000);
    expect(state.growth.roads).toContain("haul");

    state.firms.mine.employees = 22;
    for (let hour = 0; hour < 24; hour++) {
      setClock(12, hour);
      mineHourly(ctx);
    }
    expect(state.firms.mine.acc.exp).toMatchObject({ "diesel & explosives": 9 * 700 + 60 * 24, equipment: 220 * 24 });
    mine.stockpile = 19000;
    midnight();
    expect([mine.outputTPD, mine.target]).toEqual([700, 175]);
  });

  it("takes more of the forest with each stage", () => {
    const { state, geography, mine, build, midnight } = miningTown();
    build();
    const firstCells = mine.clearedCells.length;
    mine.cumTonnes = 120000;
    midnight();
    expect([mine.stage, mine.clearedCells.length > firstCells]).toEqual([3, true]);
    expect(
      Math.max(...mine.clearedCells.flatMap((cell) => [state.grids.veg[cell], geography.vegCap[cell]])),
    ).toBeCloseTo(0.05);
  });

  it("buries a miner like anybody else", () => {
    const { ctx, state, mine, chance, build, midnight } = miningTown();
    build();
    const [miner] = jobSeekers(state);
    hire(ctx, miner, "mine");
    const onDeath = vi.spyOn(ctx, "onDeath");
    chance.mockReturnValueOnce(true).mockReturnValueOnce(true);
    midnight();
    expect(miner).toMatchObject({ deceased: true, state: "moved_away", workId: null, movedDay: 13 });
    expect(onDeath).toHaveBeenCalledExactlyOnceWith(miner, "a mine accident");
    expect([mine.haltedUntil, state.firms.mine.employees, state.stats.deathsTotal]).toEqual([16, 0, 1]);
  });

  it("comes back after a bankruptcy, but never after the council's order", () => {
    const { ctx, state, mine, chance, vote, build, midnight, setClock } = miningTown();
    build();
    ctx.closeFirm(state.firms.mine);
    midnight();
    expect(mine.status).toBe("closed");
    build();
    midnight();
    expect([mine.status, state.firms.mine.closed]).toEqual(["operating", false]);

    vote("close_mine", true);
    Object.assign(state.power, { coalPrice: 90, mineStrike: 3 });
    chance.mockReturnValue(true);
    setClock(200);
    midnight();
    expect([mine.status, state.firms.mine.closed]).toEqual(["closed", true]);
  });
});

describe("trucks", () => {
  it("haul a day's coal to the plant and come back empty, each on one route for its whole trip", () => {
    const { sim, ctx, build, setClock } = miningTown();
    build();
    const trips = new Map<number, TruckView>();
    for (let hour = 0; hour < 28; hour += 0.25) {
      setClock(12, hour);
      runSimTrucks(ctx);
      ctx.views.renew();
      expect(sim.trucks()).toBe(sim.trucks());
      for (const truck of sim.trucks()) {
        expect(truck.route).toBe((trips.get(truck.id) ?? truck).route);
        trips.set(truck.id, truck);
      }
    }
    const legs = [...trips.values()];
    expect([legs.filter(({ loaded }) => loaded).length, legs.length, sim.trucks().length]).toEqual([18, 36, 0]);
    expect(legs.at(-1)?.route.at(-1)).toEqual(legs[0].route[0]);
  });

  it("wait while the roads are full", () => {
    const { ctx, state, mine, build, setClock } = miningTown();
    build();
    setClock(12, 10);
    mine.truckAcc = 1;
    for (let count = 0; count < 61; count++) addSimTruck(ctx, { kind: "ore", route: [[0, 0]], loaded: true });
    runSimTrucks(ctx);
    expect(state.trucks).toHaveLength(61);
  });

  it.each([
    ["haul", 400, 16 * 1.3],
    ["haul", 500, 6 * 1.3],
    ["logs", 400, 3.5],
  ] as const)("raise dust: %s at x %i", (kind, x, dust) => {
    const { ctx, state } = miningTown();
    state.trucks.length = 0;
    state.grids.pm.fill(0);
    addSimTruck(ctx, { kind, route: [[x, 400]], loaded: true });
    mineEmissions(ctx, 1);
    expect(sumOf(state.grids.pm)).toBeCloseTo(dust, 3);
  });
});
