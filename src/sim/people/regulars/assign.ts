// Casting the regulars. None is made new: each takes over the citizen whose home and age fit best, who keeps their id
// and household and gets the regular's name, age, look and job. Nothing is drawn.

import type { Citizen } from "../../../api/people";
import { clamp } from "../../../core/math";
import { type RegularDef, regularDefs } from "../../../core/people/regulars";
import { firstWord, lastWord } from "../../../core/text";
import { adultAge, isAdult, isResident } from "../../common/citizens-state";
import type { SimContext } from "../../kernel/context";
import { lowestBy } from "../../kernel/helpers";
import type { SimState } from "../../kernel/state";
import { freeName } from "../citizens/free-name";
import { vacateJob } from "../citizens/jobs";
import { joblessRole } from "../citizens/make-citizen";

/** For an employer that names no wage. */
const defaultWage = 120;

export function assignRegulars(ctx: SimContext): void {
  const { S: state } = ctx;
  state.regulars = { partner: null, made: {}, sharedWeek: 0 };
  const residents = state.citizens.filter(isResident);
  const householdOf = (citizen: Citizen) => residents.filter((other) => other.homeId === citizen.homeId);
  const takenHomes = new Set<string>();

  for (const def of regularDefs) {
    const candidates = residents.filter(
      (citizen) => isAdult(citizen) && !citizen.regular && (livesInFlat(citizen) || !takenHomes.has(citizen.homeId)),
    );
    const winner = lowestBy(
      candidates,
      (citizen) =>
        homePenalty(def, citizen, householdOf(citizen)) + Math.abs(citizen.age - def.age) + (citizen.id % 5) * 0.1,
    );
    if (!winner) continue;
    takenHomes.add(winner.homeId);
    adoptHousehold(state, def, winner, householdOf(winner));
    takeIdentity(def, winner);
    takeJob(ctx, def, winner, residents);
    settleIn(def, winner, ctx.time().day);
    capChildrensAges(householdOf(winner));
    state.regulars.made[def.key] = winner.id;
  }
}

function livesInFlat(citizen: Citizen): boolean {
  return citizen.homeId.startsWith("apartment");
}

/** Those of the household who bear the citizen's surname, the citizen among them. */
function namesakesOf(citizen: Citizen, household: readonly Citizen[]): Citizen[] {
  return household.filter((member) => lastWord(member.name) === lastWord(citizen.name));
}

/** In years of age gap; Infinity for a home that will not do. */
function homePenalty({ home }: RegularDef, citizen: Citizen, household: readonly Citizen[]): number {
  if (home === "nextdoor") return citizen.homeId === "neighbour" ? 0 : Infinity;
  if (livesInFlat(citizen) !== (home === "flat")) return Infinity;
  const namesakes = namesakesOf(citizen, household);
  switch (home) {
    case "flat":
      return namesakes.length === 1 && !citizen.dependents ? 0 : Infinity;
    case "house":
      return namesakes.length >= 2 && namesakes[0] === citizen ? 0 : Infinity;
    case "old":
      if (household.length === 1) return 0;
      return household.length === 2 && citizen.age >= 60 ? 20 : Infinity;
  }
}

/** The family takes the new surname, and its grown-ups keep their distance in age. */
function adoptHousehold(state: SimState, def: RegularDef, winner: Citizen, household: readonly Citizen[]): void {
  if (def.home === "flat") return;
  const years = def.age - winner.age;
  const rename = (member: Citizen) => {
    member.name = freeName(state, `${firstWord(member.name)} ${lastWord(def.name)}`);
  };
  const others = household.filter((member) => member !== winner);
  for (const member of namesakesOf(winner, others)) {
    rename(member);
    if (member.age >= 18) member.age = clamp(member.age + years, 18, 95);
  }
  if (def.home !== "old") return;
  for (const member of others) {
    rename(member);
    member.age = clamp(member.age + years, 60, 95);
  }
}

/** A child stays young enough for a guardian who has just become younger. */
function capChildrensAges(household: readonly Citizen[]): void {
  for (const child of household) {
    const guardian = household.find(({ id }) => id === child.guardian);
    if (guardian && !isAdult(child)) child.age = clamp(guardian.age - adultAge, 0, child.age);
  }
}

function takeIdentity(def: RegularDef, winner: Citizen): void {
  winner.name = def.name;
  winner.regular = def.key;
  winner.look = { fem: def.fem, beard: false, ...def.look };
  winner.age = def.age;
}

/** Swaps jobs with the workplace's newest hand, so that the headcounts stay as they were. */
function takeJob(ctx: SimContext, def: RegularDef, winner: Citizen, residents: readonly Citizen[]): void {
  const { work } = def;
  if (!work) {
    vacateJob(ctx, winner);
    winner.wage = 0;
    return;
  }
  const employer = ctx.employer(work);
  if (!employer || winner.workId === work) return;

  const staff = residents.filter((other) => other.workId === work && !other.regular);
  const displaced = lowestBy(staff, ({ hiredDay }) => -hiredDay);
  if (displaced) handOverJob(ctx, winner, displaced);
  else changeHeadcount(ctx, winner.workId, -1);
  if (!displaced || !winner.workId) changeHeadcount(ctx, work, 1);
  winner.workId = work;
  winner.wage = Math.round((employer.wage || defaultWage) * (def.owner ? 1.8 : 1.1));
}

function handOverJob(ctx: SimContext, { workId, role, wage, shift }: Citizen, displaced: Citizen): void {
  if (!workId) changeHeadcount(ctx, displaced.workId, -1);
  displaced.workId = workId;
  displaced.shift = shift;
  displaced.wage = workId ? wage : 0;
  displaced.role = workId ? role : joblessRole(displaced.age);
}

function changeHeadcount(ctx: SimContext, workId: string | null, change: number): void {
  const employer = workId ? ctx.employer(workId) : undefined;
  if (employer) employer.employees = Math.max(0, employer.employees + change);
}

function settleIn(def: RegularDef, winner: Citizen, today: number): void {
  winner.role = def.owner ? "owner" : (def.role ?? winner.role);
  if (def.employer) winner.employer = def.employer;
  winner.shift = "day";
  winner.shiftStart = def.shiftStart ?? winner.shiftStart;
  // Longer in the job than anybody, and so the last to be let go.
  winner.hiredDay = -999;
  winner.homemaker = false;
  winner.unemployedDays = 0;
  winner.relation = def.romance ? 0.3 : 0.35;
  if (def.romance)
    winner.rom = { stage: "friends", dates: 0, seen: today, date: null, stood: -99, home: winner.homeId };
  winner.agenda = [];
}
