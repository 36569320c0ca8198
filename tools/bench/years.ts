// Ten years of three towns on the real valley's ground, without a player. What a town's rules do to it shows only here.

import type { Bill, ElectionResult } from "../../src/api/politics";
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

/** The council's bills by their rounded direction: how many passed, of how many. */
const directions = { green: -1, growth: 1 };

export function measure(): string[] {
  const headings = [...columns.map(([heading]) => heading), ...Object.keys(directions)];
  return seeds.flatMap((seed) => [
    `${row(`seed ${seed}`, headings)}  election, at an approval of`,
    ...townYears(wakeValleyTown(seed), years),
  ]);
}

function townYears(sim: Sim, count: number): string[] {
  return Array.from({ length: count }, (_, year) => {
    const bills: Bill[] = [];
    const days = Array.from({ length: daysPerYear }, () => {
      sim.step(hoursPerDay);
      // A town's first day began in the morning, and so do all days here.
      bills.push(...sim.gov.bills.filter(({ decidedDay }) => decidedDay === sim.time.day - 1));
      return figuresOfDay(sim);
    });
    const means = columns.map((_, column) => meanOf(days.map((figures) => figures[column])));
    const figures = [...means.slice(0, -1), (means.at(-1) ?? 0) * daysPerYear];
    const cells = figures.map((figure, column) => figure.toFixed(columns[column][1]));
    const verdicts = Object.values(directions).map((direction) => verdictOn(bills, direction));
    return `${row(`year ${year + 1}`, [...cells, ...verdicts])}  ${sim.gov.electionHistory.slice(-1).map(outcomeOf)}`;
  });
}

function row(label: string, cells: readonly string[]): string {
  return label.padEnd(8) + cells.map((cell) => cell.padStart(9)).join("");
}

/** Emergency measures are no matter of politics. */
function verdictOn(bills: readonly Bill[], direction: number): string {
  const voted = bills.filter(({ id, dir, votes }) => votes && Math.round(dir) === direction && id !== "heat_measures");
  return `${voted.filter(({ status }) => status === "passed").length} of ${voted.length}`;
}

function outcomeOf({ party, flipped, approval }: ElectionResult): string {
  return `${approval.toFixed(2)}: ${party}, ${flipped ? "a new mayor" : "re-elected"}`;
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
