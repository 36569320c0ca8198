// Taking on and letting go. Who is hired when is the employers' business; every change of a job goes through here.

import type { Employer } from "../../../api/firms";
import type { Citizen } from "../../../api/people";
import { ownValue } from "../../../core/json";
import { clamp, positivePart } from "../../../core/math";
import { withArticle } from "../../../core/text";
import { changeMood, isResident, isWorkingAge, markGone } from "../../common/citizens-state";
import { nightShiftWorkplaces } from "../../common/core-firm-table";
import { randomName } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { clearPlan } from "./agenda";
import { freeName } from "./free-name";
import { coreJobTitles, heavyIndustry, jobTitlesByUse, skillThresholds } from "./job-tables";
import { addLog } from "./life-log";
import { joblessRole, makeCitizen } from "./make-citizen";

export interface HireOptions {
  role?: string;
  temp?: boolean;
  /** No line in the life log. */
  silent?: boolean;
}

/** The citizen stays where they are until midnight brings a new plan. */
export function hire(ctx: SimContext, citizen: Citizen, workId: string, options: HireOptions = {}): void {
  const { role, temp = false, silent } = options;
  const employer = ctx.employer(workId);
  if (!employer) return;
  citizen.workId = workId;
  citizen.employer = undefined;
  citizen.role = role ?? ctx.rngE.pick(jobTitles(workId, employer.use));
  citizen.wage = Math.round(employer.wage * citizen.wageMul);
  citizen.hiredDay = ctx.time().day;
  citizen.unemployedDays = 0;
  citizen.temp = temp;
  citizen.shift = nightShiftWorkplaces.has(workId) && !temp && ctx.rngE.chance(0.22) ? "night" : "day";
  clearPlan(citizen);
  employer.employees++;
  if (!silent) addLog(ctx, citizen, `started as ${withArticle(citizen.role)} at ${employer.name}`);
}

/** `reason` stands between "was" and "from" in the life log. A commuter without a job leaves for good. */
export function layOff(ctx: SimContext, citizen: Citizen, reason = "laid off"): void {
  const employer = vacateJob(ctx, citizen);
  citizen.wage = 0;
  citizen.temp = false;
  citizen.role = joblessRole(citizen.age);
  citizen.unemployedDays = 0;
  clearPlan(citizen);
  if (citizen.commuter) {
    markGone(citizen, ctx.time().day);
    return;
  }
  addLog(ctx, citizen, `was ${reason} from ${employer?.name ?? "work"}`, 2);
  citizen.leaning = clamp(citizen.leaning + 0.12, -1, 1);
  changeMood(citizen, -0.12);
}

/** Takes a citizen off their employer's books, and nothing more. Returns the employer. */
export function vacateJob(ctx: SimContext, citizen: Citizen): Employer | undefined {
  const employer = citizen.workId ? ctx.employer(citizen.workId) : undefined;
  if (employer) employer.employees = Math.max(0, employer.employees - 1);
  citizen.workId = null;
  return employer;
}

/** Fills a job from outside the valley. */
export function hireCommuter(ctx: SimContext, workId: string): Citizen {
  const { S: state, rngE: rng } = ctx;
  const fromEast = heavyIndustry.has(workId) ? rng.chance(0.8) : !rng.chance(0.7);
  const commuter = makeCitizen(state, rng, {
    name: freeName(state, randomName(rng)),
    age: rng.int(21, 60),
    homeId: fromEast ? "east_exit" : "west_exit",
    commuter: true,
    savings: rng.range(200, 1500),
  });
  commuter.vehicle = "car";
  state.citizens.push(commuter);
  hire(ctx, commuter, workId, { silent: true });
  return commuter;
}

/** The residents who could take a job at a workplace, or any job when none is named. */
export function jobSeekers(state: SimState, workId?: string): Citizen[] {
  const threshold = workId ? skillThreshold(state, workId) : 0;
  return state.citizens.filter(
    (citizen) =>
      !citizen.workId &&
      isResident(citizen) &&
      isWorkingAge(citizen) &&
      citizen.health > 0.35 &&
      citizen.skill >= threshold,
  );
}

function skillThreshold(state: SimState, workId: string): number {
  const use = ownValue(state.firms, workId)?.use ?? "";
  return ownValue(skillThresholds, workId) ?? ownValue(skillThresholds, use) ?? 0.1;
}

export function openJobs({ firms, townhall }: SimState): number {
  let open = positivePart(townhall.targetStaff - townhall.employees);
  for (const firm of Object.values(firms)) {
    if (!firm.closed) open += positivePart(firm.targetStaff - (firm.aiCut ?? 0) - firm.employees);
  }
  return open;
}

function jobTitles(workId: string, use = ""): readonly string[] {
  const titles = ownValue(coreJobTitles, workId) ?? ownValue(jobTitlesByUse, use) ?? ownValue(jobTitlesByUse, workId);
  return titles ?? ["worker"];
}
