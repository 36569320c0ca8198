import { afterEach, expect, test, vi } from "vitest";
import { testTown } from "../assembly/test-town";
import * as timetable from "../politics/news/desk/timetable";
import * as statsHistory from "../stats/stats-history";

afterEach(() => vi.restoreAllMocks());

test("the fine clock moves with every step, the tick clock with every quarter hour", () => {
  const { sim, ctx } = testTown();
  for (const hours of [0, -1, Number.NaN, Infinity, 0.1]) sim.step(hours);
  expect([sim.time.minute, ctx.time().minute]).toEqual([6, 0]);
  sim.step(0.15);
  expect([sim.time.totalHours, ctx.time().totalHours]).toEqual([6.25, 6.25]);
});

test("the farm clock beats 600 times an hour whatever the frames, each beat before its tick", () => {
  const { sim, state } = testTown();
  const beats: [number, boolean, number][] = [];
  sim.on("farmclock", ({ totalHours, hourly }) => beats.push([totalHours, hourly, state.tick]));
  for (let frame = 0; frame < 1800; frame++) sim.step(1 / 1800);
  expect(beats.slice(0, 600).map(([hours]) => hours)).toEqual(Array.from({ length: 600 }, (_, n) => (3601 + n) / 600));
  expect(beats.slice(599)).toEqual([
    [7, false, 27],
    [7, true, 28],
  ]);
});

test.each([
  [6, 30],
  [6.5, 6.5],
  [31, 7],
  [-1, 23],
  [Number.NaN, 6],
])("skipping from 06:00 to hour %f ends at %f", (hour, totalHours) => {
  const { sim } = testTown();
  sim.skipTo(hour);
  expect(sim.time.totalHours).toBe(totalHours);
});

test("midnight closes the day before its hourly step, and listeners already see the new day", () => {
  const { sim, state, setClock } = testTown();
  const heard: string[] = [];
  vi.spyOn(statsHistory, "recordStatsHistory").mockImplementation((_, day) => heard.push(`history of day ${day}`));
  vi.spyOn(timetable, "hourlyNews").mockImplementation((ctx) => heard.push(`hour ${ctx.time().hour}`));
  sim.on("day", ({ day }) => heard.push(`day ${day}, clock on day ${sim.time.day}`));
  setClock(1, 22.5);
  state.moodBoostDays = 1;
  sim.step(1.5);
  expect(heard).toEqual(["hour 23", "history of day 1", "day 2, clock on day 2", "hour 0"]);
  expect(state.moodShock).toBe(0.03);
  sim.skipTo(12);
  expect(state.moodBoostDays).toBe(0);
});
