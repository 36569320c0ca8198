// The town's life, once a day after the households' midnight, and the summing up of each year.

import type { YearRecord } from "../../../api/town-life";
import { roundTo } from "../../../core/math";
import { counted } from "../../../core/text";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import { addChronicle } from "../../politics/news/chronicle";
import { printedMayor } from "../../politics/news/player-name";
import { replaceLostChiefs } from "../regulars/succession";
import { fixFloodedHomes, floodDaily } from "./floods";
import { funeralAndCemetery } from "./funeral-home";
import { lifeEvents } from "./life-events";
import { noYearCounts } from "./people-state";

/**
 * Runs the daily round of the town's life and closes the books when the year changes. The closing
 * turns the running counts and the town's present figures into a record, kept in a capped list and
 * told in the chronicle, and then starts the counts again from zero.
 */
const yearsKept = 60;

/**
 * The year is closed first, so that today's births and deaths count towards the new one. Chiefs
 * are replaced after lifeEvents, which may have just removed one.
 */
export function peopleDaily(ctx: SimContext): void {
  yearSummary(ctx);
  lifeEvents(ctx);
  replaceLostChiefs(ctx);
  funeralAndCemetery(ctx);
  floodDaily(ctx);
  fixFloodedHomes(ctx);
}

export function yearSummary(ctx: SimContext): void {
  const { people } = ctx.S;
  const { year } = ctx.time();
  if (year === people.lastYear) return;
  // The first call finds 0 here: there is no past year to record, so it only sets the year and
  // clean counts.
  if (people.lastYear > 0) {
    const record = yearRecord(ctx);
    pushCapped(people.years, record, yearsKept);
    addChronicle(ctx, "year", `Year ${record.year} ends`, yearText(record), 1);
  }
  people.lastYear = year;
  people.yearAcc = noYearCounts();
}

/**
 * Needs lastYear and yearAcc before yearSummary resets them. The counts cover the whole year; the
 * other figures are those of the moment it closes.
 */
function yearRecord(ctx: SimContext): YearRecord {
  const { people, stats, eco, atm, gov } = ctx.S;
  return {
    year: people.lastYear,
    pop: ctx.population(),
    aqi: Math.round(stats.townAQI7),
    unemp: roundTo(stats.unemployment, 3),
    forest: roundTo(eco.forestRatio, 3),
    co2: roundTo(atm.bg.co2, 1),
    approval: roundTo(gov.approval, 2),
    mayor: gov.mayor,
    budget: Math.round(gov.budget),
    ...people.yearAcc,
  };
}

function yearText({ pop, births, deaths, stayed, left, aqi, mayor }: YearRecord): string {
  return (
    `Population ${pop}, after ${counted(births, "birth")} and ${counted(deaths, "death")}. ` +
    `${counted(stayed, "graduate")} stayed and ${left} left. ` +
    `The air averaged AQI ${aqi}, under ${printedMayor(mayor)}.`
  );
}
