// The town's life as the windows show it.

import type { PeopleView } from "../../../api/town-life";
import { isResident } from "../../common/citizens-state";
import type { SimState } from "../../kernel/state";
import { plotsPerSection } from "./people-state";

/** The age at which each band of the age pyramid ends. */
const ageBandEnds = [18, 40, 67, 80, Number.POSITIVE_INFINITY];

/**
 * Builds the summary of the town's life that the windows show, from the people record, the
 * citizens and the homes. Long lists are cut to their latest entries, newest first, or reduced to
 * a count, while the chronicle and years go out whole as new arrays.
 */
export function peopleView(state: SimState): PeopleView {
  const { ageRate, births, deaths, stayed, left, retired, funeral, cemetery, floods, ...people } = state.people;
  // Pending is taken out because the view gives only its length, and lastCremation because it
  // isn't shown.
  const { pending, lastCremation: _, ...services } = funeral;
  const ages = ageBandEnds.map(() => 0);
  // An end belongs to the next band, so an 18-year-old counts in the second. The infinite last end
  // means a band is found for every age.
  for (const citizen of state.citizens)
    if (isResident(citizen)) ages[ageBandEnds.findIndex((end) => citizen.age < end)]++;
  return {
    ...{ ageRate, births, deaths, stayed, left, retired, ages },
    funeral: { ...services, pending: pending.length },
    cemetery: {
      status: cemetery.status,
      plots: plotsPerSection * cemetery.sections,
      used: cemetery.graves.length,
      outOfTown: cemetery.outOfTown,
      recent: cemetery.graves.slice(-6).reverse(),
    },
    floods: {
      risk: floods.risk,
      last: floods.events.at(-1) ?? null,
      count: floods.events.length,
      damage: Math.round(floods.damageTotal),
      boarded: Object.values(state.homes).filter((home) => home.boarded).length,
    },
    estates: people.estates.slice(-5).reverse(),
    chronicle: [...people.chronicle],
    years: [...people.years],
    start: { ...people.start },
  };
}
