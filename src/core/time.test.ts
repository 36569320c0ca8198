/*
 * Checks calendar readings at the turns of day, season and year, and clock texts outside the first
 * day.
 */
import { expect, test } from "vitest";
import { clockText, timeAt } from "./time";

test.each([
  [0, { day: 1, hour: 0, minute: 0, seasonName: "Spring", dayOfSeason: 1, year: 1, dayName: "Mon" }],
  [24 * 7, { day: 8, season: 1, seasonName: "Summer", dayOfSeason: 1, dayName: "Mon" }],
  [24 * 28 - 0.5, { day: 28, hour: 23, minute: 30, seasonName: "Winter", dayOfSeason: 7, year: 1, dayName: "Sun" }],
  [24 * 28, { day: 29, seasonName: "Spring", year: 2 }],
  [7 - 1e-10, { hour: 7, minute: 0 }],
  [24 - 1e-10, { day: 1, hour: 23, minute: 59 }],
])("the calendar after %f hours", (hours, expected) => {
  // Only the fields that a row lists are compared.
  expect(timeAt(hours)).toMatchObject(expected);
});

test("clock texts wrap around midnight in both directions", () => {
  // -0.25 wraps to 23.75, and its fraction above -1 is 0.75, hence 45 minutes.
  expect([25.5, -0.25].map(clockText)).toEqual(["01:30", "23:45"]);
});
