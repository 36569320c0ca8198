// Growing up and growing old: school and graduation, retirement, and death of old age. Odds are given for a year, and
// the setting for the speed of ageing scales them.

import type { Citizen } from "../../../api/people";
import { ownValue } from "../../../core/json";
import { clamp, clamp01, roundTo } from "../../../core/math";
import { counted } from "../../../core/text";
import { daysPerYear } from "../../../core/time";
import {
  citizenById,
  householdsByHome,
  isAdult,
  isPresent,
  isResident,
  markGone,
  retirementAge,
} from "../../common/citizens-state";
import { civicUseBuilt, schoolBuilt } from "../../common/lot-lookups";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { postNews } from "../../politics/news/post-news";
import { layOff, openJobs, vacateJob } from "../citizens/jobs";
import { addLog } from "../citizens/life-log";
import { deliverBabies } from "./births";
import { onDeath } from "./estates";
import { funeralHomeName } from "./funeral-home";
import { countLifeEvent } from "./people-state";

/**
 * Takes every resident through one day of growing older: extra ageing, then the chance of death,
 * retirement, and school or graduation. The list of residents, the households and the open jobs
 * are read once before the loop, so graduates of the same day weigh the same number of jobs and
 * the births work from the households as they were before the day's deaths and departures. A death
 * ends the day for that citizen, and presence is checked again at each turn because an earlier one
 * may have removed somebody. Commuters' retirement and the births follow the loop.
 */
export function lifeEvents(ctx: SimContext): void {
  const { S: state } = ctx;
  const residents = state.citizens.filter(isResident);
  ageFaster(residents, state.people.ageRate, ctx.time().day);
  const householdsBefore = householdsByHome(state);
  const schooling = (schoolBuilt(state) ? 1 : 0.45) + (civicUseBuilt(state, "library") ? 0.25 : 0);
  const jobs = openJobs(state);
  for (const citizen of residents) {
    // An earlier death may have sent an orphan away.
    if (!isPresent(citizen) || diesOfOldAge(ctx, citizen)) continue;
    considerRetiring(ctx, citizen);
    if (!isAdult(citizen)) attendSchool(citizen, schooling);
    else if (citizen.role === "student") graduate(ctx, citizen, jobs);
  }
  retireCommuters(ctx);
  deliverBabies(ctx, householdsBefore);
}

export function setAgeRate(state: SimState, rate: number): void {
  // Zero or anything that isn't a number becomes 1, the normal speed, before the clamp. So 0 gives
  // 1, while 0.1 gives 0.25.
  state.people.ageRate = clamp(Number(rate) || 1, 0.25, 4);
}

export function naturalDeath(ctx: SimContext, citizen: Citizen): void {
  if (citizen.workId) layOff(ctx, citizen, "gone");
  markGone(citizen, ctx.time().day);
  citizen.deceased = true;
  onDeath(ctx, citizen, "old age");
  // The death is fully settled by now, so this draw decides only whether an obituary is printed.
  if (!ctx.rngN.chance(0.6)) return;
  const { name, age } = citizen;
  const service =
    ctx.S.people.funeral.status === "open"
      ? `Services are at ${funeralHomeName} this week.`
      : "The family will hold a service in the neighbouring town.";
  const body = `${name} died peacefully${age >= 90 ? ` at the grand age of ${age}` : ""}. ${service}`;
  postNews(ctx, "city", `${name}, ${age}`, body, 0, { key: "obit", cooldown: 1 });
}

/** These years come on top of the birthdays, which no rate slows. */
function ageFaster(residents: readonly Citizen[], rate: number, day: number): void {
  // At exactly 1 the period below would divide by zero, and below 1 it would be negative.
  if (rate <= 1) return;
  // Rate 2 adds one year per calendar year, and rate 4 adds three. The citizen's id shifts the
  // day, so that the extra years needn't all fall together.
  const period = Math.round(daysPerYear / (rate - 1));
  for (const citizen of residents) if ((7 * citizen.id + day) % period === 0) citizen.age++;
}

/** In the sixties, seventies, eighties, and beyond. */
const yearlyDeathRates = [0.012, 0.04, 0.11, 0.26];

function diesOfOldAge(ctx: SimContext, citizen: Citizen): boolean {
  const { age } = citizen;
  if (age < 60) return false;
  const { ageRate } = ctx.S.people;
  if (age >= 70) citizen.health = clamp01(citizen.health - ((0.0012 * (age - 68)) / 10) * ageRate);
  // Ages 60 to 69 give index 0, and everyone from 90 on shares index 3.
  const yearly = yearlyDeathRates[Math.min(3, Math.floor(age / 10) - 6)];
  // Health 0.6 leaves the yearly rate as it is, full health cuts it to 0.6 of that, and a hospital
  // stay doubles it. An 85-year-old at health 0.6 in hospital thus faces about 0.22 a year at
  // normal speed.
  const frailty = (1.6 - citizen.health) * (citizen.state === "hospital" ? 2 : 1);
  if (!ctx.rngE.chance((yearly / daysPerYear) * ageRate * frailty)) return false;
  naturalDeath(ctx, citizen);
  return true;
}

/** The odds of a day from the retirement age on. */
const retiringOdds = 0.035;

/** Without it no post of theirs would ever fall vacant for the town's own jobless, who come first. */
function retireCommuters(ctx: SimContext): void {
  for (const citizen of ctx.S.citizens) {
    const isDue = citizen.commuter && isPresent(citizen) && citizen.age >= retirementAge;
    if (isDue && ctx.rngE.chance(retiringOdds)) layOff(ctx, citizen);
  }
}

function considerRetiring(ctx: SimContext, citizen: Citizen): void {
  const { name, age, workId } = citizen;
  if (!workId || workId === "farm" || age < retirementAge || !ctx.rngE.chance(age >= 72 ? 0.2 : retiringOdds)) return;
  const employer = vacateJob(ctx, citizen);
  const workplace = employer?.name ?? "work";
  // The pension stays tied to the old employer by its id, which was read before the job was
  // vacated.
  citizen.pensionFrom = employer ? workId : "none";
  // Must be worked out before the wage is cleared below. A wage of 112 gives 34, a missing one
  // counts as 100 and gives 30, and wages from 300 up stop at 90.
  citizen.pensionAmt = Math.round(clamp(0.3 * (citizen.wage || 100), 15, 90));
  citizen.wage = 0;
  citizen.role = "retired";
  citizen.agenda = [];
  addLog(ctx, citizen, `retired from ${workplace}`, 2);
  ctx.S.people.retired++;
  if (!ctx.rngE.chance(0.3)) return;
  const sendOff =
    ownValue(ctx.S.firms, workId)?.status === "struggling"
      ? "With the firm struggling, colleagues wonder aloud whether the pension will hold."
      : "Colleagues brought a cake, and the stories ran well past closing time.";
  const body = `${name}, ${age}, has clocked out for the last time. ${sendOff}`;
  postNews(ctx, "city", `${name} retires after years at ${workplace}`, body, 0, { key: "retire", cooldown: 3 });
}

function attendSchool(child: Citizen, schooling: number): void {
  // With school and library a day adds 0.0011 after rounding, with neither 0.0004. A daily gain
  // under 0.00005 would be rounded away and never build up.
  if (child.age >= 5) child.skill = roundTo(clamp01(child.skill + 0.0009 * schooling), 4);
  child.role = "student";
}

/** The young stay for jobs and good cheer, and leave for the lack of them or for the smoke. */
function graduate(ctx: SimContext, citizen: Citizen, jobs: number): void {
  const { stats } = ctx.S;
  // Smoke counts from AQI 70 and is full at 190. With AQI 100, 3 jobs, mood 0.7, skill 0.6 and 6%
  // unemployment, pull is 0.235 and push 0.15, so the odds of staying are 0.385.
  const smoke = clamp01((stats.townAQI7 - 70) / 120);
  const pull = 0.35 * Math.min(1, jobs / 6) + 0.2 * (citizen.mood - 0.5) + 0.1 * clamp01(citizen.skill - 0.4);
  const push = 0.3 * smoke + 0.15 * clamp01(stats.unemployment / 0.12);

  const guardian = citizenById(ctx.S, citizen.guardian);
  if (guardian) guardian.dependents = Math.max(0, guardian.dependents - 1);
  // Has to come before the guardian is cleared, as this keeps the family tie once the guardianship
  // ends.
  citizen.parentId = citizen.guardian ?? citizen.parentId ?? null;
  citizen.guardian = null;

  if (ctx.rngE.chance(clamp(0.3 + pull - push, 0.08, 0.9))) stayInTown(ctx, citizen, jobs);
  else leaveTown(ctx, citizen, reasonToLeave(ctx, smoke, jobs));
}

function stayInTown(ctx: SimContext, citizen: Citizen, jobs: number): void {
  // Leaving the student role is what stops lifeEvents from graduating them again tomorrow.
  citizen.role = "unemployed";
  citizen.savings = Math.max(citizen.savings, 250);
  countLifeEvent(ctx.S.people, "stayed");
  addLog(ctx, citizen, "finished school and is staying in Dazediraz to look for work", 2);
  const prospects = jobs > 0 ? `with ${counted(jobs, "job")} open in town` : "though jobs are thin";
  const body = `${citizen.name}, 18, has finished school and means to make a life here, ${prospects}.`;
  reportGraduate(ctx, `${citizen.name} graduates and stays`, body);
}

function reasonToLeave(ctx: SimContext, smoke: number, jobs: number): string {
  // A smoke level of 0.3 is AQI 106.
  if (smoke > 0.3) return "for cleaner air";
  if (jobs < 2) return "for work in the city";
  return ctx.rngE.chance(0.6) ? "for college" : "to see the world";
}

function leaveTown(ctx: SimContext, citizen: Citizen, reason: string): void {
  const { people } = ctx.S;
  markGone(citizen, ctx.time().day);
  citizen.leftBecause = reason;
  citizen.role = "moved away";
  countLifeEvent(people, "left");
  // This graduate is already counted, so 3 gone and 5 stayed reads as 38%.
  const share = Math.round((100 * people.left) / Math.max(1, people.left + people.stayed));
  const body = `Another bag packed, straight out of school. So far ${share}% of the town's graduates have left.`;
  reportGraduate(ctx, `${citizen.name} leaves Dazediraz ${reason}`, body);
}

function reportGraduate(ctx: SimContext, headline: string, body: string): void {
  if (ctx.rngE.chance(0.35)) postNews(ctx, "city", headline, body, 0, { key: "grad", cooldown: 3 });
}
