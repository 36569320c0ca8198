// The life clock's first step of a tick: the quarter hour just gone makes everybody hungrier, tires or rests them, and
// goes on the time sheet of those at work.

import type { Attendance, Citizen, CitizenLife } from "../../../api/people";
import { clamp, clamp01, finiteOr, positivePart } from "../../../core/math";
import { dayOfHour, type SimTime } from "../../../core/time";
import { isAtHome } from "../../common/citizens-state";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { tickHours } from "../../kernel/state";
import { isAsleep, shiftHours, workHoursIn } from "../citizens/hours";
import { lifeEpsilon } from "../citizens/life-record";
import { taxMultiplierOf } from "../citizens/pay";

/** The share of the wage that an hour in hospital pays. */
const sickPay = 0.6;

/** Lives through the time since the life's clock, which the caller then sets. */
export function lifeTick(
  ctx: SimContext,
  citizen: Citizen,
  life: CitizenLife,
  time: Readonly<SimTime>,
  atWork: boolean,
): void {
  const now = time.totalHours;
  for (let from = life.clock; from < now - lifeEpsilon; ) {
    const to = Math.min(now, (Math.floor((from + lifeEpsilon) / tickHours) + 1) * tickHours);
    const hourEnd = Math.floor(from + lifeEpsilon) + 1;
    if (life.production.hourEnd !== hourEnd) {
      life.production.hourEnd = hourEnd;
      life.production.factoryHours = 0;
    }
    const working = (atWork || citizen.state === "hospital") && bookShift(ctx, citizen, life, from, to, atWork);
    const hours = to - from;
    life.hunger = round8(clamp01(life.hunger + 0.04 * hours));
    life.rest = round8(clamp01(life.rest + restPerHour(citizen, life, from + hours / 2, working) * hours));
    from = to;
  }
}

export function beginLifeDay(life: CitizenLife, day: number): void {
  if (life.day === day) return;
  life.day = day;
  life.mealKeys = [];
  // Nothing asks for a day before yesterday once it is paid, and weeks of time sheets would be most of a save.
  life.attendance = life.attendance.filter(
    (entry) => entry.day >= day - 1 || (entry.payer === "employer" && !entry.settled),
  );
}

export function isAtWork(ctx: SimContext, citizen: Citizen): boolean {
  const { state, locationId, workId, route } = citizen;
  return state === "work" && locationId === workId && !route && employerOpen(ctx, citizen);
}

export function canWork(citizen: Citizen, life: CitizenLife): boolean {
  return !citizen.deceased && citizen.health >= 0.3 && life.rest > 0.05 && life.hunger < 0.99;
}

function workEfficiency({ hunger, rest }: CitizenLife): number {
  return clamp(1 - 1.3 * positivePart(hunger - 0.65) - 1.5 * positivePart(0.3 - rest), 0.2, 1);
}

/** Sums of quarter hours would drift without it. */
export function round8(value: number): number {
  return Math.round(value * 1e8) / 1e8;
}

function employerOpen(ctx: SimContext, { workId }: Citizen): boolean {
  const employer = workId ? ctx.employer(workId) : undefined;
  return employer !== undefined && !employer.closed;
}

/** Puts the hours at work, or else those in hospital, on the time sheet. Tells whether the citizen worked. */
function bookShift(
  ctx: SimContext,
  citizen: Citizen,
  life: CitizenLife,
  from: number,
  to: number,
  atWork: boolean,
): boolean {
  const paid = atWork ? canWork(citizen, life) : employerOpen(ctx, citizen);
  const hours = paid ? workHoursIn(citizen, from, to) : 0;
  if (hours <= 0) return false;
  const worked = atWork ? hours : 0;
  bookHours(attendanceFor(ctx.S, citizen, life, dayOfHour(from)), citizen, life, worked, hours - worked);
  return atWork;
}

function bookHours(entry: Attendance, citizen: Citizen, life: CitizenLife, worked: number, sick: number): void {
  const productive = worked * workEfficiency(life);
  if (citizen.workId === "factory") life.production.factoryHours = round8(life.production.factoryHours + productive);
  entry.hours = round8(entry.hours + worked);
  entry.productiveHours = round8(entry.productiveHours + productive);
  entry.sickHours = round8(entry.sickHours + sick);
  if (entry.payer !== "employer") return;
  entry.grossExactPennies += ((positivePart(citizen.wage) * 100) / shiftHours) * (worked + sickPay * sick);
}

function restPerHour(citizen: Citizen, life: CitizenLife, totalHours: number, working: boolean): number {
  if (isAsleep(citizen, totalHours)) return 0.11;
  if (working || citizen.state === "commuting") return -0.05;
  return citizen.state === "hospital" || (life.rest < 0.3 && isAtHome(citizen)) ? 0.04 : -0.04;
}

function attendanceFor(state: SimState, citizen: Citizen, { attendance }: CitizenLife, day: number): Attendance {
  const employerId = citizen.workId ?? "";
  for (let index = attendance.length - 1; index >= 0; index--) {
    const entry = attendance[index];
    if (entry.day === day && entry.employerId === employerId && !entry.settled) return entry;
  }
  // biome-ignore format: table
  const entry: Attendance = {
    day, employerId, payer: employerId === "farm" ? "farm" : "employer",
    hours: 0, productiveHours: 0, sickHours: 0, grossExactPennies: 0,
    taxMultiplier: taxMultiplierOf(citizen), taxRate: clamp01(finiteOr(state.gov.taxRate)),
    settled: false, settledDay: null, grossPennies: 0, taxPennies: 0, netPennies: 0,
  };
  attendance.push(entry);
  return entry;
}
