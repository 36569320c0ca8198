/*
 * Runs the news desk by hand and checks what it publishes, when, and at which severity. A test
 * takes a fresh town from desk(), changes its state or the stubbed air readings, and calls at(day,
 * hour), which empties the news list, runs the midnight or the hourly round and returns the
 * headlines. Only the news list is emptied between calls, so flags, dates and counters build up,
 * and the order of calls within a test matters.
 */
import { expect, test } from "vitest";
import { span } from "../../../../core/math";
import { testTown } from "../../../assembly/test-town";
import { newFarmDay } from "../../../farm/farm-state";
import type { WeatherState, WeatherSystem } from "../../../nature/weather/weather-state";
import { badNewsPattern, dramaticHeadline } from "../headline-words";
import { dailyNews, hourlyNews } from "./timetable";
import { topConcerns } from "./town-reports";

/** A town with clean air whose news desk is run by hand. */
function desk() {
  const town = testTown();
  const { ctx, state, setClock } = town;
  // The two stubs below read this object at each call, so a test changes the air by assigning to
  // air.town or air.farm.
  const air = { town: 40, farm: 20 };
  Object.assign(ctx, { townAqi: () => air.town, aqiAt: () => air.farm });
  // Holds back the citizen stories: on day 2 the difference is 2 - 999, far below the two days
  // citizenStory waits for, so no random vignette turns up in the expected lists.
  state.newsState.lastHuman = 999;
  /** What the desk publishes at that time, as "severity headline". */
  const at = (day: number, hour = 0) => {
    state.news.length = 0;
    setClock(day, hour);
    // Hour 0 runs the midnight round alone and any other hour the hourly round alone. The hours
    // and days skipped between two calls are not simulated.
    (hour === 0 ? dailyNews : hourlyNews)(ctx);
    for (const { category, headline, body } of state.news) {
      // Catches holes in the wording: a missing value, a failed sum, a double space where a phrase
      // was left out, or a small negative number rounded to -0.
      expect(`${headline}. ${body}`).not.toMatch(/undefined|NaN| {2}|-0\b/);
      // These two wordings use steering words on purpose, "passes" and "smog", so they are cut out
      // first. Another such word in an item outside the weather fails the test.
      const steering = headline.replace(/^CO2 in the air passes|smog/i, "");
      if (category !== "weather") expect(dramaticHeadline.test(steering) || badNewsPattern.test(steering)).toBe(false);
    }
    return state.news.map(({ severity, headline }) => `${severity} ${headline}`);
  };
  return { ...town, air, at };
}

test("the regular reports keep their days and hours", () => {
  const { at } = desk();
  const times = (headline: RegExp, hour: number) =>
    span(1, 50).filter((day) => at(day, hour).some((item) => headline.test(item)));
  expect(times(/Morning weather/, 6)).toHaveLength(50);
  expect(times(/Market report/, 7)).toHaveLength(50);
  // Day 1 is a Monday too, but the desk skips it because no week has passed yet.
  expect(times(/week in business/, 8)).toEqual([8, 15, 22, 29, 36, 43, 50]);
  // Seasons last seven days, so autumn starts on day 15 and winter on day 22, and both come round
  // again 28 days later.
  expect(times(/Harvest report/, 0)).toEqual([15, 22, 43, 50]);
  // Day 4 is the first Thursday. A new desk is used because the fifty midnights above have left
  // their flags and dates in the old one.
  expect(desk().at(4)).toEqual([expect.stringMatching(/^0 Dr. Lena Fischer: /)]);
});

test("of several thresholds crossed at once only the furthest is told, and only once", () => {
  const { state, at } = desk();
  Object.assign(state.atm.bg, { co2: 480, o2: 20, ch4: 2.1, dT: 2 });
  state.eco.forestRatio = 0.88;
  expect(at(2)).toEqual([
    "1 CO2 in the air passes 475 ppm",
    "3 Oxygen falls below 20%",
    "1 Methane reaches 2 ppm",
    "3 The region has warmed by 2°C",
    "2 Valley's forest shrinks to 88% of what it was",
  ]);
  // CO2 drops back below the threshold already told while the other values stay put. Neither the
  // fall nor the unchanged values may make news.
  state.atm.bg.co2 = 455;
  expect(at(3)).toEqual([]);
});

test("the lake must climb well past a step before it can be news again", () => {
  const { state, at } = desk();
  // 62 lies under three steps. 70 clears 65 plus the margin of 4, so the index falls to 2 in
  // silence. 88 is above every step but short of 85 + 4, so nothing moves until 90.
  const seen = [62, 70, 88, 90].map((level) => {
    state.hydro.lakePct = level;
    return [at(2), state.newsState.flags.lakeIdx];
  });
  expect(seen).toEqual([
    [["3 The lake drops below 65% of normal"], 3],
    [[], 2],
    [[], 2],
    [["0 The lake is back near normal"], 0],
  ]);
});

test("a smog alert is raised once a spell, and at most once a day", () => {
  const { air, at } = desk();
  // Day, hour and the town's AQI at that time.
  const hours = [
    [2, 13, 160],
    [2, 14, 160],
    [2, 16, 150],
    [2, 17, 170],
    [3, 1, 170],
    [3, 2, 100],
    [3, 3, 260],
  ];
  // The first 160 raises the alert. The dip to 150 and the climb to 170 bring no second one, not
  // even after midnight. Only after the air has cleared to 100 does 260 make news again, now at
  // severity 3.
  const alerts = hours.map(([day, hour, aqi]) => {
    air.town = aqi;
    return at(day, hour).join();
  });
  expect(alerts).toEqual(["2 Smog alert for Dazediraz", "", "", "", "", "", "3 Hazardous smog settles over Dazediraz"]);
});

test("a fish kill is declared at most every fifteen days, with blooms in between", () => {
  const { state, at } = desk();
  state.hydro.algae = 0.7;
  // Algae at 0.7 is enough for both a kill and a bloom. Day 31 is too soon for another kill, so
  // the bloom gets its turn. Day 44 is 14 days after the kill, still one short, and day 45 brings
  // the second.
  const dates = [30, 31, 44, 45].map((day) => {
    at(day);
    return [state.hydro.fishKillDay, state.hydro.bloomDay];
  });
  expect(dates).toEqual([
    [30, -99],
    [30, 31],
    [30, 44],
    [45, 44],
  ]);
  // Two kills at 0.02 each. The comparison is approximate because the shock is a sum of fractions.
  expect(state.gov.approvalShock).toBeCloseTo(-0.04);
});

test("the clinic is in the news once in a day", () => {
  const { state, at } = desk();
  state.newsState.hospToday = 3;
  expect(at(2, 10)).toEqual(["2 Clinic under strain after 3 admissions in a day"]);
  state.newsState.hospToday += 5;
  // The count is now 8 and the clock says day 5, but no midnight round has run in between to clear
  // it, and no second item may appear.
  expect(at(5, 11)).toEqual([]);
  at(6);
  expect(state.newsState.hospToday).toBe(0);
});

// biome-ignore format: table
test.each<[string, number, (town: ReturnType<typeof desk>) => unknown, string[]]>([
  ["heat before three", 14, ({ state }) => Object.assign(state.weather, { temp: 39 }), []],
  ["heat", 15, ({ state }) => Object.assign(state.weather, { temp: 38.6 }), ["3 Record heat: 39°C in Dazediraz"]],
  ["farm haze", 9, ({ air }) => Object.assign(air, { farm: 151 }), ["2 Industrial haze hangs over the farmland"]],
  ["a shortage", 9, ({ state }) => Object.assign(state.power, { shortageMW: 12 }), ["2 Rolling blackouts as the grid runs short"]],
  ["a dark day", 0, ({ state }) => Object.assign(state.power, { lastShortageHours: 3, peakWeek: [150] }), ["2 Town spent 3 hours short of power"]],
  ["drought", 0, ({ state }) => Object.assign(state.weather, { drought: 0.63, dryDays: 9 }), ["2 Drought takes hold of the valley"]],
  ["its end", 0, ({ state }) => Object.assign(state.newsState.flags, { drought: true }), ["1 The drought loosens its grip"]],
  ["dear food", 0, ({ state }) => state.market.foodHist.push(1.2), ["2 Food prices jump 20% in a week"]],
  ["the jobless", 0, ({ state }) => Object.assign(state.stats, { unemployment: 0.12 }), ["2 Unemployment climbs to 12%"]],
  ["a busy farm", 0, ({ state }) => {
    // Carrots and wheat tie at 30 sold, and the item names the carrots, which come first.
    state.farmYesterday = { ...newFarmDay(), trees: 8, cut: 8, sold: { milk: 20, carrot: 30, wheat: 30 }, soldValue: 151 };
    state.farm.cows = 20;
  }, ["0 Farmer plants 8 trees in a day", "0 Farmer fells 8 trees", "0 A good market day for the farm's carrots", "0 The farm's herd grows to 20"]],
])("the desk notices %s", (_, hour, stage, items) => {
  const town = desk();
  stage(town);
  // The whole list is compared, so a case also fails when its staging sets off an unrelated item.
  expect(town.at(2, hour)).toEqual(items);
});

// biome-ignore format: table
test.each<[day: number, Partial<WeatherSystem>, Partial<WeatherState>, RegExp]>([
  [24, { type: "storm" }, {}, /^2 .*winter storm warning/],
  [24, { extreme: "cold" }, { temp: -20 }, /^2 .*arctic blast, down to -22°C/],
  [11, { extreme: "heat", tempOff: 8 }, {}, /^2 .*heat dome/],
  [5, {}, { temp: 0.8 }, /^1 .*frost warning, down to 0°C/],
  [11, { tempOff: 3 }, { heatwave: true, heatDays: 2 }, /day 3 of the heatwave/],
  [11, { stab: 0.9, speed: 1 }, {}, /^1 .*risk of smog/],
  [11, {}, { drought: 0.7, dryDays: 1 }, /^1 .*1 day without rain/],
  [24, {}, { temp: -3 }, /^0 .*clean west wind/],
])("the weather of day %i under %j and %j", (day, system, weather, headline) => {
  const { state, at } = desk();
  // A mild 15 degrees is the base, and the case's own values are spread last so that they win.
  Object.assign(state.weather, { temp: 15, ...weather });
  Object.assign(state.weather.sys, { type: "westerly", tempOff: 0, stab: 0.3, speed: 5, cloud: 0.2, ...system });
  // Above the 60 MW that a smog risk asks for, so among these cases only the stillness of the air
  // decides it.
  state.power.coalMW = 100;
  expect(at(day, 6)).toEqual([expect.stringMatching(headline)]);
});

test("the voters' concerns go by their weight", () => {
  const { ctx, state } = desk();
  // Unemployment of 0.1 weighs 0.6 and is felt, while an AQI of 50 stays under its threshold of
  // 70. The economy fills up the list with 0.3.
  Object.assign(state.stats, { unemployment: 0.1, townAQI7: 50 });
  expect(topConcerns(ctx)).toEqual(["jobs", "the economy"]);
  state.hydro.lakePct = 70;
  state.power.shortageHoursWeek = [0, 2];
  expect(topConcerns(ctx)).toEqual(["blackouts", "the lake", "jobs"]);
  // 0.18 / 0.2 weighs 0.9, which passes the blackouts at 0.8 and pushes jobs at 0.6 out of the
  // first three.
  state.power.retail = 0.18;
  state.market.cpi = 1.3;
  expect(topConcerns(ctx)).toEqual(["power bills", "blackouts", "the lake"]);
});
