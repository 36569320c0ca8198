/*
 * Checks the head count on a handful of made-up citizens, then runs 401 days to fill the capped
 * histories past their limits.
 */
import { expect, test } from "vitest";
import { span } from "../../core/math";
import { testTown } from "../assembly/test-town";
import { recordStatsHistory, rollOverStats } from "./stats-history";
import { updateStats } from "./update-stats";

test("commuters count only toward the wage, and those who left not at all", () => {
  const { ctx, state } = testTown();
  const person = { ...state.citizens[0], age: 40, commuter: false, homemaker: false, workId: null, homeId: "a" };
  state.citizens = [
    { ...person, workId: "diner", wage: 100, leaning: 1 },
    { ...person, leaning: 0, state: "hospital" },
    { ...person, age: 70, leaning: 0.5, homeId: "b" },
    { ...person, age: 9, leaning: -1 },
    { ...person, workId: "diner", wage: 200, commuter: true },
    { ...person, state: "moved_away" },
  ];
  // The earners' wages are 100 and 200, hence 150. The labor force is the diner's worker and the
  // patient, so half are out of work. The three adults who live here lean 1, 0 and 0.5, and homes
  // "a" and "b" are 2 of 36.
  updateStats(ctx, false);
  // biome-ignore format: table
  expect(state.stats).toMatchObject({
    population: 4, labor: 2, unemployment: 0.5, commuters: 1, avgWage: 150, avgLeaning: 0.5, hospitalized: 1,
    elderly: 1, occupancy: 2 / 36,
  });
  // One who lives in the street counts, but a town is never more than full.
  state.citizens = span(1, 40).map((home) => ({ ...person, homeId: `home ${home}` }));
  updateStats(ctx, false);
  expect(state.stats.occupancy).toBe(1);
  state.citizens = [];
  updateStats(ctx, false);
  expect(state.stats).toMatchObject({ unemployment: 0, avgWage: 0, avgHealth: 0, avgMood: 0, avgLeaning: 0 });
});

test("a day's worst hour makes it one of smog, its mean goes into the week, and old days drop out", () => {
  const { ctx, state } = testTown();
  // One day more than the history holds, so day 1 must drop out.
  for (let day = 1; day <= 401; day++) {
    state.grids.aqiDay.fill(day % 100);
    // Odd days reach 151 and count as smog, even ones stop at 150 and do not: 7 of the last 14.
    Object.assign(state.statsAcc, { townMax: day % 2 ? 151 : 150, hosp: 2 });
    // The day must be rolled over before the daily update, which reads the lists it fills.
    rollOverStats(ctx);
    updateStats(ctx, true);
    recordStatsHistory(ctx, day);
  }
  const weekMean = (95 + 96 + 97 + 98 + 99 + 0 + 1) / 7;
  expect(state.stats).toMatchObject({ smogDays14: 7, hospital7: 14, townAQI7: expect.closeTo(weekMean, 3) });
  expect(state.statsHistory).toHaveLength(400);
  expect(state.statsHistory[0]).toMatchObject({ day: 2, townAQIMax: 2 });
});
