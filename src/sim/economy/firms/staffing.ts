// Each night every workplace takes a step toward the staff that it wants: a hire or two, or a few layoffs.

import type { Firm, TownHall } from "../../../api/firms";
import type { Citizen } from "../../../api/people";
import { ownValue } from "../../../core/json";
import { clamp } from "../../../core/math";
import { simDay } from "../../../core/time";
import { hiresFromRivals, hiresSkilled } from "../../common/dial-readers";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { hire, hireCommuter, jobSeekers, layOff } from "../../people/citizens/jobs";

type Workplace = TownHall & Partial<Firm>;

/** A new town keeps everybody until then. */
const firstDayOfLayoffs = 4;

/** Every firm in its turn, and then the town hall. */
export function adjustAllStaff(ctx: SimContext): void {
  const { citizens, firms, townhall } = ctx.S;
  // One walk sorts everybody out: before its own turn a workplace can lose people, but not gain any.
  const byWorkplace = new Map([...Object.keys(firms), townhall.id].map((id): [string, Citizen[]] => [id, []]));
  for (const citizen of citizens) if (citizen.workId) byWorkplace.get(citizen.workId)?.push(citizen);
  for (const [id, staff] of byWorkplace) adjustStaff(ctx, id, staff);
}

/** Its staff are looked for `among` these citizens. */
export function adjustStaff(ctx: SimContext, id: string, among = ctx.S.citizens): void {
  const { S: state } = ctx;
  const workplace: Workplace = id === "townhall" ? state.townhall : state.firms[id];
  if (workplace.closed) return;
  const staff = staffOf({ citizens: among }, id);
  workplace.employees = staff.length;
  const { targetStaff, jobs, aiCut = 0, tempJobs = 0 } = workplace;
  const goal = clamp(targetStaff - aiCut + tempJobs, 0, jobs + tempJobs + 4);
  if (staff.length < goal && ctx.rngE.chance(0.7)) {
    recruit(ctx, workplace, Math.min(goal - staff.length, hiresPerDay(workplace, simDay(ctx))));
  } else if (staff.length > goal + 1 && simDay(ctx) >= firstDayOfLayoffs) {
    letGo(ctx, workplace, staff, Math.min(staff.length - goal, workplace.status === "struggling" ? 4 : 2));
  }
}

/** Those on a workplace's payroll who are still around. */
export function staffOf({ citizens }: Pick<SimState, "citizens">, id: string): Citizen[] {
  return citizens.filter((citizen) => citizen.workId === id && citizen.state !== "moved_away");
}

function hiresPerDay({ id, kind, opened }: Workplace, today: number): number {
  if (id === "factory" || id === "powerplant") return 2;
  const isNew = !!opened && today - opened < 20;
  return isNew || kind === "industry" || id === "mine" ? 3 : 1;
}

function recruit(ctx: SimContext, workplace: Workplace, wanted: number): void {
  const { S: state, rngE } = ctx;
  const { id, targetStaff, tempJobs } = workplace;
  const firm = ownValue(state.firms, id);
  let staff = workplace.employees;
  const poached = firm && hiresFromRivals(firm) ? ctx.poachFor(firm, wanted) : 0;
  staff += poached;
  const bestFirst = firm && hiresSkilled(firm) ? mostSkilledFirst : longestJoblessFirst;
  for (let tries = wanted - poached; tries > 0; tries--) {
    const seeker = jobSeekers(state, id).sort(bestFirst).at(0);
    if (seeker) hire(ctx, seeker, id, { temp: !!tempJobs && staff >= targetStaff });
    else if (rngE.chance(drawsCommuters(workplace) ? 0.8 : 0.45)) hireCommuter(ctx, id);
    else continue;
    staff++;
  }
}

function mostSkilledFirst(a: Citizen, b: Citizen): number {
  return b.skill - a.skill;
}

function longestJoblessFirst(a: Citizen, b: Citizen): number {
  return b.unemployedDays - a.unemployedDays;
}

function drawsCommuters({ id, kind }: Workplace): boolean {
  return id === "datacenter" || id === "powerplant" || kind === "industry" || kind === "mining";
}

/** Never fewer than two, so it always makes the news. Temporary staff go first, and the newest before the old hands. */
function letGo(ctx: SimContext, workplace: Workplace, staff: Citizen[], n: number): void {
  staff.sort((a, b) => Number(!!b.temp) - Number(!!a.temp) || b.hiredDay - a.hiredDay);
  for (const citizen of staff.slice(0, n)) layOff(ctx, citizen, "laid off");
  ctx.story("layoffs", { firm: workplace, n });
}
