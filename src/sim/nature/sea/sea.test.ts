/*
 * Checks the bay's day and the tourist trade on a fresh town. Most of it runs seaTourismDaily,
 * which moves the water first and counts the tourists after, so a change to the sea shows in the
 * same day's pools. State carries over from one day to the next within a test, which is why values
 * that drift, such as the reputation, are set again before each run.
 */
import { expect, it } from "vitest";
import { lotDef } from "../../../core/valley/lots";
import { testTown } from "../../assembly/test-town";
import { commercialLotIds } from "../../common/lot-lists";
import { businessKinds } from "../../economy/firms/kinds";
import { seaTourismDaily } from "./sea-day";
import { tourismBusinesses, tourismShare } from "./tourist-trade";

it("takes a spill up quickly and lets go of it slowly", () => {
  const { ctx, state } = testTown();
  state.hydro.lakeChem = state.sea.chem = 0;
  if (state.firms.sh_can) state.firms.sh_can.closed = true;
  state.westridge.leak = true;
  seaTourismDaily(ctx);
  // With the lake clean and the cannery shut, the leak alone sets a target of 0.35, and a rising
  // sea goes 0.35 of the way: 0.1225. Once the leak ends the target is 0 and the sea loses only 8
  // percent a day.
  expect(state.sea.chem).toBeCloseTo(0.35 * 0.35, 6);
  state.westridge.leak = false;
  seaTourismDaily(ctx);
  expect([state.sea.chem, state.sea.spillDays]).toEqual([expect.closeTo(0.35 * 0.35 * 0.92, 6), 1]);
});

it("closes a foul beach, says so once until it has been open again, and loses its visitors", () => {
  const { ctx, state, story } = testTown();
  // A chem above 1.2 costs the full 0.55 of quality, and what algae there are push the rest below
  // the beach's limit of 0.45.
  const days = [0, 2, 2, 0, 2].map((chem) => {
    state.sea.chem = chem;
    seaTourismDaily(ctx);
    return { closed: state.sea.closedBeach, shores: state.tourism.pool.shores };
  });
  expect(days.map(({ closed }) => closed)).toEqual([false, true, true, false, true]);
  expect(days[1].shores).toBeLessThan(0.4 * days[0].shores);
  // The second and the fifth day tell a story; the third is silent, and the fourth clears the
  // flag. Other stories of the sea would count here too.
  expect(story.mock.calls.filter(([kind]) => kind === "sea")).toHaveLength(2);
});

it("counts visitors by the season and the rain, and never those of the east strip", () => {
  const { sim, ctx, state, setClock } = testTown();
  const visitors = (day: number, rain: number) => {
    setClock(day);
    state.weather.yRain = rain;
    state.tourism.reputation = 0.9;
    seaTourismDaily(ctx);
    return state.tourism.visitors;
  };
  // Winter's factor is 0.2 against summer's 1.4, hence 1/7. The dry summer runs last because the
  // pools read below must be its own.
  const [winter, wetSummer, summer] = [visitors(24, 0), visitors(10, 7), visitors(10, 0)];
  expect([winter / summer, wetSummer / summer]).toEqual([expect.closeTo(1 / 7, 2), expect.closeTo(0.55, 2)]);
  const { shores, park, mountain } = sim.tourism.pool;
  expect(summer).toBe(Math.round((shores + park + mountain) / 85));
});

it("sends hunters to the park while there is no lodging, and else to where the beds are", () => {
  const { ctx, state } = testTown();
  for (const [id] of tourismBusinesses(state)) state.firms[id].closed = true;
  const pools = [0, 10].map((beds) => {
    state.hunt.visitors = 100;
    state.wild.cabinBeds = beds;
    state.tourism.reputation = 0.9;
    seaTourismDaily(ctx);
    // Each day puts a new pool object in the state, so the first day's survives the second run.
    return state.tourism.pool;
  });
  expect([pools[0].park - pools[1].park, pools[1].mountain - pools[0].mountain]).toEqual([5500, 5500]);
});

it("shares an area's spending among its uses, which their own kind does not dilute", () => {
  const { state } = testTown();
  for (const [id] of tourismBusinesses(state)) state.firms[id].closed = true;
  const { id } = commercialLotIds.map(lotDef).filter(({ district }) => district === "shores")[0];
  Object.assign(state.growth.lots[id], { use: "hotel", status: "built" });
  state.firms[id] = { ...state.firms.diner, id };
  state.tourism.pool.shores = 1000;
  const [hotel = 0, seafood = 0] = [businessKinds.hotel.tourism, businessKinds.seafood.tourism];
  // The hotel's own weight counts once, however many hotels there are. Seafood has no open
  // business here, yet its weight joins the hotel's when its share is asked for.
  expect(tourismShare(state, "hotel", "shores")).toBeCloseTo(1000);
  expect(tourismShare(state, "seafood", "shores")).toBeCloseTo((1000 * seafood) / (hotel + seafood));
});

it("bounds a reported catch", () => {
  const { sim, state } = testTown();
  for (const kg of [8000, -1, Number.NaN]) sim.seaCatch(kg);
  // The limit holds for each report: 8000 counts as 5000, and -1 and NaN add no weight but still
  // count as catches.
  expect([state.sea.catchKg, state.sea.catchToday]).toEqual([5000, 3]);
});
