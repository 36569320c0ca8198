// Ten years of three towns on the real valley's ground, without a player. What a town's rules do to it shows only here.

import { meanOf } from "../../src/core/math";
import { daysPerYear, hoursPerDay } from "../../src/core/time";
import { wakeValleyTown } from "../../src/game/valley/test-valley-town";
import type { Sim } from "../../src/sim/assembly/make-api";
import { isResident } from "../../src/sim/common/citizens-state";

const seeds = [1, 2, 3];
const years = 10;

/** Each with its heading and the decimals that it is printed with. All but the last are the year's means. */
// biome-ignore format: table
const columns = [
  ["people", 0], ["health", 2], ["unfed %", 1], ["oxygen", 2], ["rent", 2], ["CPI", 2], ["wage", 2], ["left ill", 0],
] as const;

export function measure(): string[] {
  return seeds.flatMap((seed) => [
    `${`seed ${seed}`.padEnd(8)}${columns.map(([heading]) => heading.padStart(9)).join("")}`,
    ...townYears(wakeValleyTown(seed), years).map((figures, year) => {
      const cells = figures.map((figure, column) => figure.toFixed(columns[column][1]).padStart(9));
      return `${`year ${year + 1}`.padEnd(8)}${cells.join("")}`;
    }),
  ]);
}

function townYears(sim: Sim, count: number): number[][] {
  return Array.from({ length: count }, () => {
    const days = Array.from({ length: daysPerYear }, () => {
      sim.step(hoursPerDay);
      return figuresOfDay(sim);
    });
    const means = columns.map((_, column) => meanOf(days.map((figures) => figures[column])));
    return [...means.slice(0, -1), (means.at(-1) ?? 0) * daysPerYear];
  });
}

function figuresOfDay({ _debug: { S: state, ctx } }: Sim): number[] {
  const { stats, market, citizens } = state;
  const residents = citizens.filter(isResident);
  const staff = citizens.filter(({ workId, state }) => workId && workId !== "farm" && state !== "moved_away");
  const newWage = ({ workId, wageMul }: (typeof staff)[number]) => (ctx.employer(workId ?? "")?.wage ?? 0) * wageMul;
  const today = ctx.time().day;
  return [
    stats.population,
    stats.avgHealth,
    100 * meanOf(residents.map(({ stapleMiss = 0 }) => stapleMiss)),
    stats.globalO2,
    market.rentIndex,
    market.cpi,
    meanOf(staff.map((citizen) => citizen.wage / newWage(citizen))),
    citizens.filter(({ movedDay, leftBecause }) => movedDay === today && leftBecause === "for their health").length,
  ];
}
