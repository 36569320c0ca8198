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
import type { SavedModule } from "../../kernel/saved-module";
import type { Check } from "../../kernel/saved-shape";
import {
  addMissing,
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
import { newTally } from "./citizens-state";
import { plainCitizen } from "./make-citizen";

// biome-ignore format: list
const aState = oneOf(["home", "commuting", "work", "leisure", "shopping", "hospital", "moved_away"]);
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
    listOf(recordOf<Citizen>({ name: aText, homeId: aText }, "id", "age"))(state.citizens, "citizens");
    const ids = state.citizens.map((citizen) => citizen.id);
    if (new Set(ids).size < ids.length) throw damagedSave("citizens.id");
    state.nextCitizenId ??= 1;
    aNumber(state.nextCitizenId, "nextCitizenId");
    state.nextCitizenId = ids.reduce((next, id) => Math.max(next, id + 1), state.nextCitizenId);
    state.cit ??= { tally: null };
    for (const citizen of state.citizens) {
      addMissing(citizen, plainCitizen(state, citizen.id, citizen));
      if (!passes(soundLife, citizen.life)) delete citizen.life;
    }
  },
  shape: { citizens: listOf(soundCitizen), cit: recordOf({ tally: maybe(like(newTally())) }) },
};

function passes(check: Check, value: unknown): boolean {
  try {
    check(value, "");
    return true;
  } catch {
    return false;
  }
}
