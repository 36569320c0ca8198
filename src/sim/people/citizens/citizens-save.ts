// Loading the citizens. Somebody without an id, a name, an age or a home is damage; whatever else is missing gets a new
// citizen's value, and a damaged life record is made anew once the town is loaded.

import type {
  AgendaEntry,
  Attendance,
  Citizen,
  CitizenLife,
  Exposure,
  LogLine,
  MealRecord,
  TripDestination,
} from "../../../api/people";
import { newTally } from "../../common/citizens-state";
import { passes } from "../../kernel/saved-cleaning";
import type { SavedModule } from "../../kernel/saved-module";
import {
  aFlag,
  aNumber,
  aText,
  damagedSave,
  like,
  listOf,
  maybe,
  oneOf,
  recordOf,
  satisfying,
} from "../../kernel/saved-shape";
import type { SimState } from "../../kernel/state";
import { blankLife, mealKeysOfDay } from "./life-record";
import { plainCitizen } from "./make-citizen";

// biome-ignore format: list
const aState = oneOf(["home", "commuting", "work", "leisure", "shopping", "hospital", "moved_away"]);
/**
 * Further entries are allowed after the first two, but they too must be finite numbers. A
 * coordinate that JSON has turned into null fails.
 */
const aPoint = satisfying((value) => Array.isArray(value) && value.length >= 2 && value.every(Number.isFinite));
const maybeNumber = maybe(aNumber);

// biome-ignore format: table
const soundCitizen = recordOf<Citizen>(
  {
    state: aState, locationId: aText, at: aPoint, route: maybe(listOf(aPoint)), role: aText, workId: maybe(aText),
    dest: maybe(recordOf<TripDestination>({ id: aText, state: aState })),
    agenda: listOf(recordOf<AgendaEntry>({ dest: aText, state: aState }, "t")),
    log: listOf(recordOf<LogLine>({ text: aText }, "day", "weight")),
    exp: recordOf<Exposure>({}, "aqi", "n", "tmax", "o2min"),
    friends: maybe(listOf(aNumber)), relation: maybeNumber, moodAdj: maybeNumber, miseryDays: maybeNumber,
    pensionAmt: maybeNumber, pensionToday: maybeNumber,
  },
  "health", "mood", "leaning", "savings", "wage", "wageMul", "skill", "shiftStart", "unemployedDays", "dependents",
  "foodInsecure", "movedDay", "routeStart", "routeEnd",
);

// biome-ignore format: table
const soundLife = recordOf<CitizenLife>(
  {
    until: maybeNumber, mealKeys: maybe(listOf(aText)),
    production: maybe(recordOf<CitizenLife["production"]>({}, "hourEnd", "factoryHours")),
    meals: listOf(recordOf<MealRecord>({ key: aText, source: aText }, "day", "fraction")),
    attendance: listOf(recordOf<Attendance>(
      { employerId: aText, settled: aFlag },
      "day", "hours", "productiveHours", "sickHours", "grossExactPennies", "taxMultiplier", "taxRate", "grossPennies",
    )),
  },
  "clock", "day", "hunger", "rest",
);

export const savedCitizens: SavedModule = {
  migrate({ S: state }) {
    // This comes first because everything below reads ids, and because the later merge with a
    // plain citizen would hide a missing name or home.
    listOf(recordOf<Citizen>({ name: aText, homeId: aText }, "id", "age"))(state.citizens, "citizens");
    const ids = state.citizens.map((citizen) => citizen.id);
    // A set keeps one of each: the ids 1, 2, 2 leave a set of two for a list of three. People
    // refer to one another by id, so a double cannot be settled by choosing.
    if (new Set(ids).size < ids.length) throw damagedSave("citizens.id");
    state.nextCitizenId ??= 1;
    // Anything but a number is turned away before `Math.max` can make NaN of it.
    aNumber(state.nextCitizenId, "nextCitizenId");
    // The counter must lie above every id in use. With a saved 5 and the ids 3 and 9 it becomes
    // 10; a counter that is already higher stays, so it is never lowered.
    state.nextCitizenId = ids.reduce((next, id) => Math.max(next, id + 1), state.nextCitizenId);
    state.cit ??= { tally: null };
    state.citizens = state.citizens.map((saved) => restoreCitizen(state, saved));
  },
  shape: { citizens: listOf(soundCitizen), cit: recordOf({ tally: maybe(like(newTally())) }) },
};

/** The saved fields go into new records, which have the layout of everybody else's. */
function restoreCitizen(state: SimState, saved: Citizen): Citizen {
  // The saved fields are laid over the defaults. A default therefore survives where the field is
  // absent, while a saved null replaces it and is left for `shape` to judge.
  const citizen = Object.assign(plainCitizen(state, saved.id, saved), saved);
  const { life } = saved;
  // The check has to pass before `restoreLife` reads the clock and the meals. A record that fails
  // is dropped whole instead of being mended in part.
  citizen.life = life && passes(soundLife, life) ? restoreLife(life) : undefined;
  return citizen;
}

function restoreLife(saved: CitizenLife): CitizenLife {
  const blank = blankLife(saved.clock);
  // These two may be missing or null in a sound record. They are assigned last, since a saved null
  // would otherwise overwrite the blank value.
  const mended = { mealKeys: saved.mealKeys ?? mealKeysOfDay(saved), production: saved.production ?? blank.production };
  return Object.assign(blank, saved, mended);
}
