/*
 * Runs the daily steps of the wild lands on a small test world and checks the numbers they leave
 * in the state. Each test sets the few values its rule reads, then calls one step, or runWildDay
 * for the whole chain, and looks at state, events or headlines. Where a rule hangs on a daily
 * draw, runUntil repeats the step until the outcome shows. Several tests also run a neighbouring
 * system, such as tourism, trash, fishery or the mineral pit, to show that the change reaches it.
 * The starting day passed to testWilds decides the season.
 */
import { describe, expect, test, vi } from "vitest";
import { seasons } from "../../../core/time";
import { mineralPitDaily } from "../../economy/local-firms/mineral-pit";
import { openStartingBusiness } from "../../economy/lots/lot-firms";
import { trashDaily } from "../../economy/waste/trash-day";
import type { SimState } from "../../kernel/state";
import { fisheryCapacities } from "../../nature/fishery/water-conditions";
import { seaTourismDaily } from "../../nature/sea/sea-day";
import { testWilds } from "../test-wilds";
import type { WildState } from "../wild-state";
import { beaverDay } from "./beavers";
import { ridgeAnimalsDay } from "./big-animals";
import { oldMineDay } from "./old-mine";
import { whatIsBuilt } from "./tamarack";
import { turtleDay } from "./turtles";
import { runWildDay } from "./wild-day";
import { trashCompany } from "./wild-rules";

/** Makes every night a storm of heavy rain. */
function stormy({ weather }: SimState): void {
  // 25 mm is over the 22 that a landfill burst needs.
  weather.yRain = 25;
  weather.history.push({ day: 0, max: 15, min: 8, rain: 25, cond: "storm" });
}

test("a storm breaks the dam, and the beavers need two more nights to close it", () => {
  const { ctx, sim, state, setClock, headlines } = testWilds(10);
  const levels: string[] = [];
  // Other kinds of wild event are skipped, so the list holds changes of the dam alone.
  sim.on("wild", (event) => event.kind === "dam" && levels.push(`${ctx.time().day}: ${event.dam.toFixed(2)}`));
  stormy(state);
  for (const day of [10, 11, 12]) {
    setClock(day);
    beaverDay(ctx);
  }
  // The storm sets the dam to 0.25 and the beavers add 0.12 on the same day, hence 0.37. Day 11
  // reaches 0.49, which does not yet hold and sends no event; day 12 reaches 0.61.
  expect(levels).toEqual(["10: 0.37", "12: 0.61"]);
  expect(headlines().slice(-2)).toEqual(["A storm breaks the beaver dam", "The beavers have patched their dam"]);
  // Beavers at 0.2 are under the 0.25 needed for mending, so the dam must stay exactly as it was.
  Object.assign(state.wild, { beavers: 0.2, beaver: { ...state.wild.beaver, dam: 0.3 } });
  beaverDay(ctx);
  expect(state.wild.beaver.dam).toBe(0.3);
});

describe("the turtles", () => {
  // 24 nests of 85 eggs are 2040. Survival is 0.75 without a resort, 0.45 with its lights and
  // 0.675 when the beach is protected.
  test.each([
    [false, false, 1530],
    [true, false, 918],
    [true, true, 1377],
  ])("with a resort (%s) and protection (%s), 24 nests give %i hatchlings", (resort, beach, hatched) => {
    // Day 14 is the seventh of summer, the hatch night.
    const { ctx, state, build } = testWilds(14);
    if (resort) build("beach_hotel", "hotel");
    // nestYear has to match the current year, or turtleDay would set the 24 nests back to 0.
    Object.assign(state.wild, { nests: 24, nestYear: 1, protect: { ...state.wild.protect, beach } });
    state.sea.quality = 1;
    turtleDay(ctx);
    // The second call must change nothing: another hatch would raise the turtles beyond 1.036.
    turtleDay(ctx);
    expect(state.wild.hatched).toBe(hatched);
    if (!resort) expect([state.wild.turtles, state.wild.hatchWatch]).toEqual([1.036, 1650]);
  });

  test.each([true, false])("eggs are taken at once unless a digger comes in person (%s)", (inPerson) => {
    const { ctx, state, runUntil } = testWilds(8);
    // The stub decides whether the digger comes in person, and its call count shows when a theft
    // was first on offer.
    const offered = vi.spyOn(ctx, "planTurtleNight").mockReturnValue(inPerson);
    let lostBefore = 0;
    const step = () => {
      // On the first day of summer turtleDay clears eggPoach, so the loss is measured from 0 and
      // not from last year's count.
      lostBefore = ctx.time().dayOfSeason === 1 ? 0 : state.wild.eggPoach;
      turtleDay(ctx);
    };
    // A null would mean that the offer never came, and the check below would then prove nothing.
    expect(runUntil(step, () => offered.mock.calls.length > 0)).not.toBeNull();
    expect(state.wild.eggPoach > lostBefore).toBe(!inPerson);
  });
});

test("a ski winter fills the holiday cabins, and tourism hears of it", () => {
  const { ctx, state, build } = testWilds(24);
  build("ski", "skilodge");
  for (const id of ["tm_c1", "tm_c3"]) build(id, "cabin", { holiday: true });
  // Cold enough for the full 5200 skiers. Two cabins at 1100 bring the pool to 7400, with 12 beds
  // and 2 * 160 for the town.
  state.weather.seasonMean = -4;
  const { budget } = state.gov;
  // Tourism runs once before the wild day to give a baseline, and once after it to pick up the new
  // beds and pool.
  seaTourismDaily(ctx);
  // A deep copy, so that later changes to the live tourism state cannot reach the baseline.
  const before = structuredClone(state.tourism);
  runWildDay(ctx);
  expect([state.wild.pool, state.wild.cabinBeds, state.gov.budget - budget]).toEqual([7400, 12, 320]);
  seaTourismDaily(ctx);
  expect(state.tourism.beds - before.beds).toBe(12);
  expect(state.tourism.pool.mountain).toBeGreaterThan(before.pool.mountain + 3000);
});

test("the data hall adds its servers once, and warms the creek", () => {
  const { ctx, state, build } = testWilds(10);
  const { datacenter } = state.firms;
  // Taken as a plain number before the hall opens, so the later difference shows exactly what was
  // added.
  const { itCap } = datacenter;
  build("hallc", "datahall");
  datacenter.util = 0.8;
  // Two days in a row: without the opening mark the servers would come to 50.
  runWildDay(ctx);
  runWildDay(ctx);
  // A use of 0.8 warms the creek by 1.5 + 2.5 * 0.8 = 3.5, and the hall alone takes 0.02 off the
  // quality.
  expect([datacenter.itCap - itCap, state.wild.tamarack]).toEqual([25, { warm: 3.5, quality: 0.98 }]);
  // Day 10 is in summer and 3.5 is over the 2.5 limit on both days, yet the story is told once.
  expect(state.news.filter(({ headline }) => headline.startsWith("Trout struggle"))).toHaveLength(1);
});

// Day 28 is the last of the year, so its draw falls in the next one; day 5 is the plain case.
test.each([5, 28])("the goat draw of day %i is made on the next day, and once", (entered) => {
  const { ctx, sim, state, setClock } = testWilds(entered);
  const draws: number[] = [];
  sim.on("wild", ({ kind }) => kind === "draw" && draws.push(ctx.time().day));
  state.player.money = 500;
  sim.huntOp("buy", { what: "licence" });
  expect([1, 2].map(() => sim.wildOp("buy", { what: "goat_app" }).ok)).toEqual([true, false]);
  // The third day is there to show that the draw is not repeated.
  for (const day of [entered, entered + 1, entered + 2]) {
    setClock(day);
    runWildDay(ctx);
  }
  expect(draws).toEqual([entered + 1]);
  // The views are renewed before the player's side is read, so that it reflects the last day run.
  ctx.views.renew();
  expect(sim.wild.player).toMatchObject({ goatApp: true, goatDrawn: true });
});

test("a wilderness keeps the visiting hunters from its goats", () => {
  const { ctx, state } = testWilds();
  state.hunt.visitors = 200;
  // Goats are put back to 0.5 for each run, so the two results start level.
  const goatsAfter = (ridge: boolean) => {
    Object.assign(state.wild, { goats: 0.5, protect: { ...state.wild.protect, ridge } });
    ridgeAnimalsDay(ctx, whatIsBuilt(state));
    return state.wild.goats;
  };
  // The 200 hunters alone account for 0.00012 * 200 = 0.024.
  expect(goatsAfter(true) - goatsAfter(false)).toBeGreaterThan(0.02);
});

test("a cougar permit is had only after a cougar came for the herd", () => {
  const { ctx, sim, state, runUntil } = testWilds();
  expect(sim.wildOp("cougarPermit").ok).toBe(false);
  state.farm.cows = 3;
  const prowl = () => ridgeAnimalsDay(ctx, whatIsBuilt(state));
  // A raid is rare, at most 1.44 percent a day and only in half of the year, so the search is
  // given up to 3000 days.
  runUntil(prowl, () => state.wild.calfDay > 0, 3000);
  expect(ctx.time().season).toBeGreaterThanOrEqual(seasons.autumn);
  expect(sim.wildOp("cougarPermit").ok).toBe(true);
  // The permit runs for 14 days, and a second one cannot be had meanwhile.
  expect(sim.wild.player).toMatchObject({ cougarPermit: 14, canCougarPermit: false });
});

test.each<[string, Partial<WildState>]>([
  ["leaching", { leach: 1 }],
  ["a warm creek", { tamarack: { warm: 4, quality: 1 } }],
])("the fishery feels %s", (_, harm) => {
  // The first reading is taken from the unharmed state; then one harm at a time is laid over it,
  // so a difference can come from that harm alone.
  const { state } = testWilds(10);
  state.hydro.lakeTemp = 30;
  const before = fisheryCapacities(state);
  Object.assign(state.wild, harm);
  expect(fisheryCapacities(state)).not.toEqual(before);
});

describe("the old mine", () => {
  // Twice the steady seepage: 0.14 when dry and 0.28 at 10 mm.
  test.each([
    [0, 0.28],
    [10, 0.56],
  ])("reopened, under %i mm of rain it leaches %f", (rain, leach) => {
    const { state, build, runUntil } = testWilds();
    build("oldmine", "silvermine");
    state.weather.yRain = rain;
    // Full use at Lumen keeps the ore demand up, so that the mine is not shut during the run.
    state.firms.lumen.util = 1;
    // The condition is never met, so the run lasts its full 40 days; by then the leaching has
    // practically settled.
    runUntil(oldMineDay, () => false, 40);
    expect([state.wild.leach, state.westridge.silverKing]).toEqual([expect.closeTo(leach, 2), true]);
    // In the rain the level passes 0.35 on the fifth day, which leaves room for a second story 30
    // days later. Dry, it stays at 0.28 and there is none.
    expect(state.news.filter(({ headline }) => headline.includes("runs orange"))).toHaveLength(rain > 0 ? 2 : 0);
  });

  test("reopened, it gives its owner more ore to dig and more jobs", () => {
    const { ctx, state, build } = testWilds();
    const { westridge: firm } = state.firms;
    firm.employees = 14;
    // oldMineDay goes first because it sets the day's silverKing flag, ahead of the pit's own
    // daily step.
    const workADay = () => {
      oldMineDay(ctx);
      mineralPitDaily(ctx, 1);
      return { tonnes: state.westridge.outputTPD, staff: firm.targetStaff };
    };
    const before = workADay();
    build("oldmine", "silvermine");
    const after = workADay();
    expect(after.tonnes - before.tonnes).toBeCloseTo(35);
    expect(after.staff - before.staff).toBeGreaterThanOrEqual(6);
  });

  // Low demand from day 20 on makes day 26 the seventh low day. A failed owner ends it on the
  // first day.
  test.each<[string, (state: SimState) => unknown, number]>([
    ["a week of low demand", (state) => Object.assign(state.firms.lumen, { closed: true }), 26],
    ["its owner's failure", (state) => Object.assign(state.firms.westridge, { closed: true }), 20],
  ])("is shut by %s", (_, stage, day) => {
    const { state, build, runUntil } = testWilds(20);
    const lot = build("oldmine", "silvermine");
    stage(state);
    expect(runUntil(oldMineDay, () => lot.status === "abandoned")).toBe(day);
    expect([state.westridge.silverKing, state.wild.cool.silverking]).toEqual([false, day + 30]);
  });

  test("as a landfill it takes the town's trash, until a storm bursts it", () => {
    const { ctx, state, build, runUntil } = testWilds();
    const { minefill } = state.wild;
    build("oldmine", "minefill");
    // Without a trash company the landfill would stay closed, whatever its fill.
    openStartingBusiness(ctx, "es_s4", "trashco");
    // Opens the site before the trash round runs, so that the round finds a place to tip.
    oldMineDay(ctx);
    trashDaily(ctx);
    expect([minefill.open, minefill.fill > 0]).toEqual([true, true]);

    minefill.fill = 2000;
    stormy(state);
    const day = runUntil(oldMineDay, () => minefill.blown > 0) ?? 0;
    // At 2000 tons the site is two thirds full, so 250 + 350 * 2/3, about 483 tons, slide out and
    // 1517 stay.
    expect(minefill).toMatchObject({ fill: 1517, open: false, closedUntil: day + 12 });
    expect(trashCompany(state)?.acc.exp).toMatchObject({ "Silver King cleanup": 110000, "state fine": 40000 });
    expect(runUntil(oldMineDay, () => minefill.open)).toBe(day + 12);
    // The storm weather set above stays in place, so it is the 120-day pause that holds the second
    // burst back.
    expect(runUntil(oldMineDay, () => minefill.blown > 1)).toBeGreaterThan(day + 120);
  });
});
