// Taking a hand on, changing a hand's job, and the one way in which a hand leaves the farm.

import type { Farmhand, FarmhandApplicant, FarmhandRole, HandResult } from "../../../api/growth";
import type { Citizen } from "../../../api/people";
import { clamp, roundTo } from "../../../core/math";
import { moneyText } from "../../../core/text";
import { changeMood, citizenById, retirementAge } from "../../common/citizens-state";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import { clearPlan } from "../../people/citizens/agenda";
import { addLog } from "../../people/citizens/life-log";
import { farmhandApplicants, handOf, worksOnFarm } from "./crew";
import { farmhandRoles, isFarmhandRole, maxFarmhands } from "./farmhands-state";

/** Nothing is charged now: the first wage is paid after the first day worked. */
export function hireHand(ctx: SimContext, citizenId: number, role: string): HandResult {
  const { S: state } = ctx;
  // All refusals come before the first change, so a refused hiring leaves the town as it was. The
  // purse is only compared with the asking wage, and no money is set aside.
  if (!isFarmhandRole(role)) return refusal("Unknown job.");
  if (state.farmhands.hands.length >= maxFarmhands) return refusal(`You can have at most ${maxFarmhands} farmhands.`);
  const applicant = farmhandApplicants(state).find(({ id }) => id === citizenId);
  const citizen = citizenById(state, citizenId);
  if (!applicant || !citizen) return refusal("They have found other work.");
  const wage = moneyText(applicant.ask);
  if (state.player.money < applicant.ask) return refusal(`You need at least ${wage} for the first day's wage.`);

  // Someone who lost the job since midnight may still be on the list.
  const former = handOf(state, citizenId);
  // The old record has to go before takeOn adds a new one, or the same citizen would be on the
  // roll twice. A wage earned today under the old record moves to pendingPay.
  if (former) removeFarmhand(ctx, former, "left the farm", true);
  takeOn(ctx, citizen, role, applicant);
  const terms = `${wage}/day, paid at midnight after tax from your money`;
  return { ok: true, message: `${citizen.name} starts tomorrow morning as your ${farmhandRoles[role]} (${terms}).` };
}

/**
 * The removal is silent because the returned message already tells the player. The hand's record
 * stays readable after it leaves the roll, so its name can still be used.
 */
export function fireHand(ctx: SimContext, citizenId: number): HandResult {
  const hand = handOf(ctx.S, citizenId);
  if (!hand) return refusal("Not one of your farmhands.");
  const citizen = citizenById(ctx.S, citizenId);
  if (citizen) changeMood(citizen, -0.15);
  removeFarmhand(ctx, hand, "was let go from the farm", true);
  return { ok: true, message: `You let ${hand.name} go.` };
}

/**
 * The hand keeps the role's key and the citizen its display title, so both must change together.
 * The wage stays as agreed.
 */
export function setHandRole(ctx: SimContext, citizenId: number, role: string): HandResult {
  const hand = handOf(ctx.S, citizenId);
  if (!hand || !isFarmhandRole(role)) return refusal("Can't do that.");
  hand.role = role;
  const citizen = citizenById(ctx.S, citizenId);
  if (worksOnFarm(citizen)) citizen.role = farmhandRoles[role];
  return { ok: true, message: `${hand.name} is now your ${farmhandRoles[role]}.` };
}

/** `why` is a phrase that follows the name. A hand who turned up today is still owed the day. */
export function removeFarmhand(ctx: SimContext, hand: Farmhand, why: string, silent = false): void {
  const { farmhands, farmJob } = ctx.S;
  const { day } = ctx.time();
  const { cid, name, wage } = hand;
  // A citizen can have one pending wage for a day, matched by cid and day. During the payroll
  // nothing is queued here, because payFarmhands clears the present flag before it removes anyone.
  const settled = hand.lastPayDay === day || farmhands.pendingPay.some((due) => due.cid === cid && due.day === day);
  if (hand.present && !settled) farmhands.pendingPay.push({ cid, name, wage, day });
  // This puts a new array in place and leaves the old one intact, so a loop over the old one is
  // not disturbed. The head count of the employer must follow at once.
  farmhands.hands = farmhands.hands.filter((other) => other !== hand);
  farmJob.employees = farmhands.hands.length;
  pushCapped(farmhands.quits, { day, name, why }, 12);

  const citizen = citizenById(ctx.S, cid);
  // Somebody who has meanwhile left the farm's employment keeps their present job, wage and plan.
  if (citizen?.workId === "farm") {
    citizen.workId = null;
    citizen.wage = 0;
    citizen.role = citizen.age >= retirementAge ? "retired" : "unemployed";
    clearPlan(citizen);
    addLog(ctx, citizen, why, 2);
  }
  if (!silent) ctx.emit("farmhand", { name, why });
}

/**
 * Writes the job twice, on the citizen and as a record on the roll. The record starts with present
 * false, so the day of hiring earns nothing; the next payroll decides whether the hand turns up.
 */
function takeOn(ctx: SimContext, citizen: Citizen, role: FarmhandRole, { ask, skill }: FarmhandApplicant): void {
  const { farmhands, farmJob } = ctx.S;
  const { day } = ctx.time();
  const title = farmhandRoles[role];
  // biome-ignore format: table
  const job: Partial<Citizen> = {
    workId: "farm", employer: undefined, role: title, wage: ask, hiredDay: day, unemployedDays: 0, shift: "day",
    temp: false,
  };
  Object.assign(citizen, job);
  clearPlan(citizen);
  // A mood and skill of 0.5 give 0.75 + 0.1 + 0.05 = 0.9, while 1 and 1 would give 1.05 and are
  // held at 0.98. Mood counts here as it is at hiring; planTomorrow weighs the later mood
  // separately.
  const reliability = roundTo(clamp(0.75 + 0.2 * citizen.mood + 0.1 * skill, 0.6, 0.98), 2);
  // biome-ignore format: table
  farmhands.hands.push({
    cid: citizen.id, name: citizen.name, role, wage: ask, skill, reliability, hiredDay: day,
    unpaid: 0, present: false, days: 0, work: 0, lastPayDay: null,
  });
  farmJob.employees = farmhands.hands.length;
  addLog(ctx, citizen, `was hired as a ${title} on the farm`, 2);
}

function refusal(message: string): HandResult {
  return { ok: false, message };
}
