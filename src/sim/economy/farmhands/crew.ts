// The hands as the farm and its windows see them: who is at work, who could be hired, and what was paid.

import type { CrewMember, Farmhand, FarmhandApplicant, FarmhandsView } from "../../../api/growth";
import type { Citizen } from "../../../api/people";
import { jsonCopy } from "../../../core/json";
import { clamp, finiteOr, meanOf, roundTo } from "../../../core/math";
import { citizenById, isPresent, isResident } from "../../common/citizens-state";
import type { SimState } from "../../kernel/state";
import { maxFarmhands } from "./farmhands-state";

/**
 * Reads the farm's hands from state.farmhands and joins them by id with the citizens, who hold the
 * mood, the whereabouts and the current job. A hand record alone does not prove that someone can
 * work, so crew checks both sides. Applicants are not stored but worked out from the citizens on
 * each call, with a wage demand that follows pay in town. Apart from logHandWork, which adds to a
 * hand's work, the functions here only read the state.
 */
const applicantsShown = 6;

/** Those who turned up today and can still work. */
export function crew(state: SimState): CrewMember[] {
  return state.farmhands.hands
    .filter((hand) => {
      // A hand marked absent is not looked up at all; the undefined then fails worksOnFarm, which
      // also narrows the type for the hospital test.
      const citizen = hand.present ? citizenById(state, hand.cid) : undefined;
      return worksOnFarm(citizen) && citizen.state !== "hospital";
    })
    .map(({ cid, name, role, skill }) => ({ cid, name, role, skill }));
}

export function logHandWork(state: SimState, citizenId: number, units: number): void {
  const hand = handOf(state, citizenId);
  // The work is a running sum, so a single NaN would spoil it for good; finiteOr filters such
  // values out. An id that is not among the hands is ignored.
  if (hand) hand.work += finiteOr(units);
}

export function handOf(state: SimState, citizenId: number): Farmhand | undefined {
  return state.farmhands.hands.find((hand) => hand.cid === citizenId);
}

export function worksOnFarm(citizen: Citizen | null | undefined): citizen is Citizen & { workId: "farm" } {
  return citizen?.workId === "farm" && isPresent(citizen);
}

/** What the residents earn in town; a hand's wage is measured against it. */
export function townAverageWage({ citizens }: SimState): number {
  // Farm workers are left out, so the farm's own wages do not move the yardstick they are measured
  // by. With nobody else at work, 110 stands in for the mean.
  const workers = citizens.filter((citizen) => isResident(citizen) && citizen.workId && citizen.workId !== "farm");
  return meanOf(
    workers.map(({ wage }) => wage),
    110,
  );
}

/** The most skilled of the jobless. */
export function farmhandApplicants(state: SimState): FarmhandApplicant[] {
  // An average wage of 150 gives a level of 1. At 110 the clamp raises it to 0.8, so an applicant
  // with a skill of 0.5 asks for 65 times 0.8, which is 52.
  const wageLevel = clamp(townAverageWage(state) / 150, 0.8, 1.3);
  return state.citizens
    .filter(couldWorkOnFarm)
    .sort((a, b) => b.skill - a.skill)
    .slice(0, applicantsShown)
    .map(({ id, name, age, skill, unemployedDays, mood }) => ({
      id,
      name,
      age,
      skill: roundTo(skill, 2),
      ask: Math.round((40 + 50 * skill) * wageLevel),
      days: unemployedDays,
      mood: roundTo(mood, 2),
    }));
}

export function farmhandsView(state: SimState): FarmhandsView {
  // quits and receipts are cut to their last 4 and 10 entries and reversed on copies, so the lists
  // in the state keep their order.
  const { hands, payrollToday, payrollTotal, quits, receipts } = state.farmhands;
  return {
    hands: hands.map((hand) => {
      const citizen = citizenById(state, hand.cid);
      // A hand whose citizen can no longer be found stays in the list, with mood 0 and "gone" as
      // the place.
      return { ...hand, mood: roundTo(citizen?.mood ?? 0, 2), at: citizen?.state ?? "gone" };
    }),
    applicants: farmhandApplicants(state),
    payrollToday,
    payrollTotal: Math.round(payrollTotal),
    quits: jsonCopy(quits.slice(-4)).reverse(),
    receipts: jsonCopy(receipts.slice(-10)).reverse(),
    payTiming: "Paid at midnight from your money; workers receive the wage less income tax.",
    max: maxFarmhands,
  };
}

function couldWorkOnFarm(citizen: Citizen): boolean {
  const { workId, age, role, state } = citizen;
  // Both limits are included. Pensions start at 67, so nobody can be an applicant and a retiree at
  // the same time.
  const ofAge = age >= 16 && age <= 66 && role !== "student" && role !== "retired";
  return ofAge && !workId && state !== "hospital" && isResident(citizen);
}
