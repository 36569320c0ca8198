/*
 * Plays short scenes in an emptied town and checks where citizens end up, what they ate, what they
 * were paid and how a night changed them. Scenes about the day set the clock, add citizens in a
 * chosen state and let the town live for some hours, in ticks of a quarter hour. Scenes about
 * midnight run the daily generator to its end with finish, which leaves the clock where it was.
 * Time is a running count of hours with day 1 starting at 0, so 15:00 on day 2 is 39 and day 10
 * starts at 216.
 */
import { describe, expect, test } from "vitest";
import type { Citizen } from "../../../api/people";
import { pairHash } from "../../../core/hash";
import { roundTo, span } from "../../../core/math";
import { finish } from "../../../core/steps";
import { isAtHome } from "../../common/citizens-state";
import { stepHome } from "../citizens/agenda";
import { lifeOf, recordMeal } from "../citizens/life-record";
import { payReceipt, settledWagesByEmployer, settlePay } from "../citizens/pay";
import { placeCitizen } from "../citizens/places";
import { sendToGathering } from "../citizens/punctuality";
import { onDeath } from "../demography/estates";
import { emptiedTown, logOf, testHomes } from "../test-people";
import { citizensDaily } from "./household-day";
import { lifeView } from "./life-view";
import { dogOf, walkOrJog } from "./outings";
import { planCitizenDays, sendStrandedHome } from "./plan-day";
import { startTrip } from "./trips";

const { house, flats } = testHomes;

/**
 * The state and a location equal to the workId are both needed: isAtWork asks for the two
 * together, and without them no hours reach the time sheet.
 */
const atWork = (workId: string): Partial<Citizen> => ({ workId, wage: 120, state: "work", locationId: workId });

describe("a day's plan", () => {
  test("takes a worker from breakfast to work and home again, for no more than a day's wage, paid once", () => {
    const { ctx, add, setClock, setLuck, live } = emptiedTown();
    setClock(2);
    setLuck(false);
    const worker = add({ workId: "office", wage: 120 });
    finish(planCitizenDays(ctx));
    live(13);
    expect([worker.locationId, lifeView(worker, ctx.S.t).activity]).toEqual(["office", "working"]);
    live(11);
    expect(isAtHome(worker)).toBe(true);
    const { gross, tax } = settlePay(worker, 2);
    // Wages accrue by the hour as wage / shiftHours, so a full shift comes to 120 and more than
    // 105 means that over seven eighths of it was booked.
    expect(gross).toBeGreaterThan(105);
    expect(gross).toBeLessThanOrEqual(120);
    expect(tax).toBeCloseTo(gross * ctx.S.gov.taxRate, 1);
    // The second settlePay finds the day's entry already settled and pays 0, while the employer's
    // sum still shows the first payment.
    expect([settledWagesByEmployer(ctx.S, 2).get("office"), settlePay(worker, 2).gross]).toEqual([gross, 0]);
  });

  test("gives a guest who was long on the way some time before the way home", () => {
    const { ctx, add, setClock, live } = emptiedTown();
    setClock(2, 15);
    const guest = add({});
    // Due at 39.25, a quarter hour after setting out, so the way home falls due while the guest is
    // still travelling.
    guest.agenda = [stepHome(guest, ctx.S.t + 0.25)];
    startTrip(ctx, guest, { id: "diner", state: "leisure", activity: null, with: null });
    // Arrivals take effect on a tick, hence the rounding up to a quarter hour: a route that ends
    // at 39.3 counts from 39.5.
    const arrival = Math.ceil(4 * guest.routeEnd) / 4;
    live(arrival - ctx.S.t + 0.5);
    expect([guest.state, guest.locationId]).toEqual(["leisure", "diner"]);
    live(2.5);
    expect(isAtHome(guest)).toBe(true);
  });

  test("sends whoever is expected for supper home from an errand in time", () => {
    const { ctx, add, setClock, live } = emptiedTown();
    setClock(2, 15);
    const guest = add({});
    // Supper is at 43, in another house than the guest's own. With this step ahead, the stay that
    // the previous test grants is dropped, and the guest turns round in the tick of arrival.
    const toSupper = { t: ctx.S.t + 4, dest: "farmhouse", state: "leisure", activity: "supper" } as const;
    guest.agenda = [stepHome(guest, ctx.S.t + 0.25), toSupper];
    startTrip(ctx, guest, { id: "diner", state: "leisure", activity: null, with: null });
    live(Math.ceil(4 * guest.routeEnd) / 4 - ctx.S.t);
    expect([guest.state, guest.dest?.id]).toEqual(["commuting", guest.homeId]);
  });

  test("leaves a time sheet that is kept until it is paid and older than yesterday", () => {
    const { add, setClock, live } = emptiedTown();
    setClock(1, 7);
    const worker = add(atWork("office"));
    const daysKept = () => worker.life?.attendance.map((entry) => entry.day);
    for (const day of [1, 2, 3]) {
      // Hunger grows by 0.04 an hour, 0.96 in a day without meals. Unless it is reset, canWork
      // could refuse the second day (it wants less than 0.99) and no entry would be written.
      Object.assign(worker.life ?? {}, { hunger: 0, rest: 1 });
      live(24);
      // It is now day 3, and day 1 is older than yesterday. beginLifeDay keeps it all the same,
      // because the employer has not settled it.
      if (day === 2) expect(daysKept()).toEqual([1, 2]);
      if (day >= 2) settlePay(worker, day);
    }
    // At the start of day 4 the filter keeps day 3 as yesterday and drops whatever older is
    // settled. Day 1 is gone too, so paying day 2 must have settled the day before it as well.
    expect(daysKept()).toEqual([3]);
  });

  // biome-ignore format: table
  test.each<[string, Partial<Citizen>, boolean]>([
    ["laid off at work",     { state: "work", locationId: "factory" }, true],
    ["hired for nights while out", { workId: "clinic", shift: "night", state: "leisure", locationId: "diner" }, true],
    ["on a night shift",     { ...atWork("clinic"), shift: "night" }, false],
    ["on the way to hospital", { state: "commuting", dest: { id: "clinic", state: "hospital", activity: null, with: null } }, false],
    ["at home",              {}, false],
  ])("of somebody %s at midnight", (_, fields, sentHome) => {
    const { ctx, add, setClock } = emptiedTown();
    setClock(3);
    const citizen = add(fields);
    sendStrandedHome(ctx);
    // Day 3 begins at 48, so a step due at once and leading to the house marks somebody sent home.
    // An empty agenda yields false here, not an error.
    expect(citizen.agenda[0]?.t === 48 && citizen.agenda[0].dest === house).toBe(sentHome);
  });

  test("still leads home when a new job wipes it that same midnight", () => {
    const { sim, add, setClock } = emptiedTown();
    setClock(2, 23.75);
    const seekers = span(1, 12).map(() => add({ state: "leisure", locationId: "diner" }));
    sim._state().firms.office.targetStaff = 99;
    sim.step(3);
    // Proves that somebody was hired at all; otherwise the next line would pass without a new job
    // having wiped any agenda.
    expect(seekers.some((seeker) => seeker.workId)).toBe(true);
    expect(seekers.every(isAtHome)).toBe(true);
  });

  test("gives family the day off for a funeral, and nobody else", () => {
    const { ctx, state, add, setClock } = emptiedTown();
    setClock(3);
    // The first shares the surname of the dead and gives up a day at the office. The second has
    // the same job but goes to work, and the third has no job to miss.
    const mourners = [add({ name: "Ana Sato", workId: "office" }), add({ workId: "office" }), add({ age: 70 })];
    onDeath(ctx, add({ name: "Ben Sato", state: "moved_away", deceased: true }), "illness");
    state.people.funeral.status = "open";
    // Opening the funeral and setting its due day by hand gives the plan for day 3 something to
    // attend straight away.
    state.people.funeral.pending[0].due = 3;
    finish(planCitizenDays(ctx));
    const attends = mourners.map(({ agenda }) => agenda.some((step) => step.activity === "funeral"));
    const works = mourners.map(({ agenda }) => agenda.some((step) => step.state === "work"));
    expect({ attends, works }).toEqual({ attends: [true, false, true], works: [false, true, false] });
  });

  test("gives way to a gathering from half an hour before it, and to the way there", () => {
    const { state, add } = emptiedTown();
    const citizen = add();
    citizen.agenda = [stepHome(citizen, 14), stepHome(citizen, 15.9), stepHome(citizen, 16.66)];
    sendToGathering(state, citizen, 17, "townhall", "protest");
    // The step at 14 stays. The one at 16.66 lies within half an hour of the gathering at 17; the
    // one at 15.9 does not, but gives way to the journey.
    expect(citizen.agenda.map((step) => step.t)).toEqual([14, 16, 18.6]);
  });
});

describe("moving about", () => {
  test("two who take the same way have a route each", () => {
    const { ctx, add } = emptiedTown();
    const [first, second] = [add(), add()];
    for (const citizen of [first, second])
      startTrip(ctx, citizen, { id: "factory", state: "work", activity: null, with: null });
    expect(first.route).toEqual(second.route);
    // Equal but separate arrays: were one shared, changing a citizen's route in place would change
    // the other's too.
    expect(first.route).not.toBe(second.route);
  });

  test("the ill go to the clinic, are fed and partly paid there, and come home when they are well", () => {
    const { add, setClock, live } = emptiedTown();
    setClock(2);
    const patient = add({ health: 0.29, workId: "office", wage: 100 });
    const commuter = add({ health: 0.1, commuter: true, homeId: "east_exit" });
    live(2);
    // Just short of recovery: at 0.56 the patient is kept in, and at 0.57 below is let go.
    patient.health = 0.56;
    live(21);
    expect([patient.state, commuter.state]).toEqual(["hospital", "home"]);
    expect(patient.life?.meals.map((meal) => meal.source)).toEqual(["care", "care"]);
    // Hospital hours within the shift are booked as sick hours at 0.6 of the wage: 100 × 100
    // pennies × 0.6 = 6000 for a full shift.
    expect(patient.life?.attendance.filter(({ day }) => day === 2).map(payReceipt)).toMatchObject([
      { grossPennies: 6000 },
    ]);
    patient.health = 0.57;
    live(2);
    expect(isAtHome(patient)).toBe(true);
    expect(logOf(patient)).toEqual(["was admitted to Dazediraz Clinic", "was discharged from Dazediraz Clinic"]);
  });

  // Rain moves citizen 11 but not 12, so the id decides who minds it. A storm moves 12 as well,
  // yet a date holds 11 there even then.
  test.each([
    ["rain", 11, null, "commuting"],
    ["rain", 12, null, "leisure"],
    ["storm", 12, null, "commuting"],
    ["storm", 11, "date", "leisure"],
  ] as const)("in %s, citizen %i by the river with the activity %s is then %s", (condition, id, activity, after) => {
    const { state, add, live } = emptiedTown();
    const walker = add({ id, activity, state: "leisure" });
    placeCitizen(state, walker, "riverside");
    state.weather.condition = condition;
    live(0.25);
    expect(walker.state).toBe(after);
  });

  test("a meal is missed when its hours pass away from home, and leaves the hunger as it is", () => {
    const { add, live } = emptiedTown();
    const { life } = add({ state: "leisure", locationId: "diner" });
    live(5.75);
    expect(life?.meals).toEqual([]);
    live(0.25);
    // Six hours at 0.04 take hunger from 0.3 to 0.54. The missed meal itself adds nothing and
    // relieves nothing; it is recorded in the tick in which its time runs out.
    expect(life).toMatchObject({ meals: [{ key: "1:breakfast", source: "missed" }], hunger: 0.3 + 6 * 0.04 });
  });

  test("somebody who comes home to supper sits down in the same tick", () => {
    const { add, setClock, live } = emptiedTown();
    setClock(1, 19);
    const dest = { id: "east_exit", state: "home", activity: null, with: null } as const;
    // The route ends between two ticks, so the arrival is handled at 19.5. citizensTick looks at
    // meals again after moving people, which is why supper carries that same time.
    const { life } = add({ commuter: true, homeId: "east_exit", state: "commuting", routeEnd: 19.4, dest });
    live(0.5);
    expect([life?.activity, life?.meals.at(-1)]).toMatchObject(["idle", { slot: "supper", at: 19.5 }]);
  });

  test("a dog is walked every evening from home, briefly in the rain and not in a storm", () => {
    const { add } = emptiedTown();
    const owner = add({ id: span(1, 99).find((id) => pairHash(id, 51) < 0.15) });
    const lengths = (["clear", "rain", "storm"] as const).map((condition) => {
      const walk = walkOrJog(owner, 24 + 19.9, { condition });
      // Passes a null through, since in a storm there is no walk to measure.
      return walk && roundTo(walk.t1 - walk.t0, 2);
    });
    expect(lengths).toEqual([1.15, 0.7, null]);
    // The same id in another home has no dog, so the id alone does not settle it.
    expect(dogOf({ ...owner, homeId: "farmhouse" })).toBeNull();
  });
});

describe("the households' midnight", () => {
  const midnight = () => {
    const town = emptiedTown();
    town.setClock(10);
    town.setLuck(false);
    return town;
  };

  test("a house's adults share its rent, and an apartment's each pay their own", () => {
    const { ctx, state, add } = midnight();
    state.econ.landlord.rentF = 1.1;
    for (const homeId of [house, house, house, flats, flats]) add({ homeId });
    const { rent, rentApt } = finish(citizensDaily(ctx));
    // Two flats at 21 each, raised by the landlord's factor of 1.1. The total rent includes this
    // sum, so the next line subtracts it to get the house's 34, charged once for three adults and
    // untouched by the factor.
    expect(rentApt).toBeCloseTo(2 * 21 * 1.1 * state.market.rentIndex);
    expect(rent - rentApt).toBeCloseTo(34 * state.market.rentIndex);
  });

  // The first two rows sit on either side of the limit: 20 days without work still bring 42, 21
  // bring nothing. A pensionToday replaces the usual 58.
  test.each<[Partial<Citizen>, number]>([
    [{ unemployedDays: 20 }, 42],
    [{ unemployedDays: 21 }, 0],
    [{ homemaker: true }, 0],
    [{ age: 70 }, 58],
    [{ age: 70, pensionToday: 80 }, 80],
  ])("%j has an income of $%i, and saves what is not spent", (fields, income) => {
    const { ctx, add } = midnight();
    const citizen = add(fields);
    finish(citizensDaily(ctx));
    expect(citizen.lastIncome).toBe(income);
    expect(citizen.savings).toBeCloseTo(400 + income - (citizen.lastSpend ?? 0));
  });

  test("somebody who cannot pay for food says so once, on the second day", () => {
    const { ctx, add } = midnight();
    const citizen = add({ savings: 0, homemaker: true });
    // Three midnights in a row without the clock moving: the count of hungry days reaches 3, but
    // the log gets a single entry.
    for (let day = 0; day < 3; day++) finish(citizensDaily(ctx));
    expect([citizen.foodInsecure, logOf(citizen)]).toEqual([3, ["is skipping meals: savings down to $0.00"]]);
  });

  test("a home without staples goes hungry, its children too, but nobody does for a supper out", () => {
    const { ctx, state, add } = midnight();
    const [adult, child, diner] = [add({ homeId: house }), add({ homeId: house, age: 9 }), add({ homeId: flats })];
    for (const citizen of state.citizens) {
      const life = lifeOf(citizen, ctx.time().totalHours);
      // Hour 215 is 23:00 on day 9, the day about to be settled. All three get the same missed
      // supper, so that alone cannot explain a difference between them.
      recordMeal(Object.assign(life, { day: 9 }), "supper", 9 * 24 - 1, { source: "missed", fraction: 0 });
    }
    // Lists the house as short of staples, but not the flats. This is what sets the adult and
    // child apart from the diner.
    Object.assign(state.tradeEffects, { householdDay: 10, missedHomes: { [house]: 1 } });
    finish(citizensDaily(ctx));
    expect([adult, child, diner].map(({ foodInsecure }) => foodInsecure)).toEqual([1, 1, 0]);
  });

  test("smoke harms the old and the asthmatic most, and turns them greener", () => {
    const { ctx, state, add } = midnight();
    state.stats.avgLeaning = 0;
    // A sum of 2000 over 10 samples is a mean AQI of 200, and 0.018 × (200 − 60) / 50 = 0.0504.
    // The steeper smoke term starts at 220 and adds nothing. Full health leaves nothing to
    // recover, and 20° and 21% oxygen do no harm, so the loss is smoke times sensitivity.
    const people = [{}, { age: 72 }, { asthma: true }].map((fields) =>
      add({ ...fields, workId: "office", health: 1, leaning: 0, exp: { aqi: 2000, n: 10, tmax: 20, o2min: 21 } }),
    );
    finish(citizensDaily(ctx));
    for (const [index, sensitivity] of [1, 1.5, 1.8].entries()) {
      expect(people[index].health).toBeCloseTo(1 - 0.0504 * sensitivity, 6);
      expect(people[index].leaning).toBeCloseTo(-0.012 * sensitivity, 6);
    }
  });

  test("a death in the heat frees the job, is told with its cause, and is no birthday", () => {
    const { sim, ctx, state, add, setLuck, story } = midnight();
    // Dying takes a successful even chance, so the luck that midnight turned off is turned on
    // again.
    setLuck(true);
    const staff = state.firms.office.employees;
    // Recovery alone would lift 0.01 to 0.0397, above the 0.03 at which death is possible; the
    // heat holds it down. A maximum of 40 is over 36, the first cause tested. settleCitizen
    // returns after a death, before the birthday is counted, so the age stays 35.
    const victim = add({ id: 18, workId: "office", health: 0.01, exp: { aqi: 0, n: 1, tmax: 40, o2min: 21 } });
    finish(citizensDaily(ctx));
    expect([victim.deceased, victim.age, state.firms.office.employees, state.people.deaths]).toEqual([
      true,
      35,
      staff - 1,
      1,
    ]);
    expect(story).toHaveBeenCalledWith("death", { c: victim, cause: "heat" });
    expect(sim.vignettes(1)[0].text).toContain("died this week (heat)");
  });

  test("only as many of the long gone are forgotten as the list is too long", () => {
    const { ctx, state, add } = midnight();
    // On day 10, moving on day 5 is exactly 5 days ago and not yet long gone; days 4 and 1 are.
    for (const movedDay of [5, 4, 1, 1]) add({ state: "moved_away", movedDay });
    while (state.citizens.length < 232) add({ age: 3 });
    finish(citizensDaily(ctx));
    // 232 records are 2 over the limit of 230, so the first two long gone in list order, ids 2 and
    // 3, are dropped. Id 4 is just as long gone but stays, as the surplus is used up.
    expect(state.citizens.slice(0, 3).map((citizen) => citizen.id)).toEqual([1, 4, 5]);
  });
});
