// The people of the player's businesses: how many are wanted, whom better pay draws, and whom low pay drives off.

import type { Firm } from "../../../api/firms";
import type { OwnerDials } from "../../../api/ownership";
import type { Citizen } from "../../../api/people";
import { clamp } from "../../../core/math";
import { withoutThe } from "../../../core/text";
import { isOpenFirm } from "../../common/accounts";
import { isResident } from "../../common/citizens-state";
import { ownerDials, wageDial } from "../../common/dial-readers";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { hire, vacateJob } from "../../people/citizens/jobs";
import { addLog } from "../../people/citizens/life-log";
import { postNews } from "../../politics/news/post-news";
import { changeOwnerRegard, findFirm, jobsOf, openOwnedFirms, staffCeiling, storeKindOf } from "./firm-traits";
import { wageAt } from "./owner-books";
import { entryAt, ownerHash } from "./owner-hash";
import { wageDials } from "./ownership-tables";

/** The rise for which somebody changes employer. */
const temptingRise = 1.05;
/** For each worker on low pay, a day. */
const quitChance = 0.04;

/** Runs after every firm has set its own target, and before the hiring. */
export function ownerStaff(ctx: SimContext): void {
  for (const firm of openOwnedFirms(ctx.S)) {
    const { staff, strategy } = firm.dials;
    let target = firm.targetStaff;
    if (staff !== "auto") target = staff;
    else if (strategy === "grow") target = Math.max(target, jobsOf(firm));
    else if (strategy === "cut") target = Math.min(target, Math.ceil(0.6 * jobsOf(firm)));
    firm.targetStaff = clamp(Math.round(target), 0, staffCeiling(firm));
  }
}

/** Hires from firms of its own kind: from the chosen rival first, and then those who gain most. Returns how many. */
export function poachFor(ctx: SimContext, firm: Firm, wanted: number): number {
  const dials = ownerDials(firm);
  if (!dials || wanted <= 0 || dials.wage === "low") return 0;
  const poached = temptedWorkers(ctx.S, firm, dials)
    .sort((a, b) => b.score - a.score)
    .slice(0, wanted);
  if (poached.length === 0) return 0;
  for (const { citizen, employer } of poached) {
    changeJob(ctx, citizen, firm, `left ${employer.name} for better pay at ${firm.name}`);
    employer.poachedBy = ctx.time().day;
    changeOwnerRegard(employer, -0.05);
  }
  const headline = `${firm.name} hires staff away from ${poached[0].employer.name}`;
  const workers = poached.length === 1 ? "a worker" : `${poached.length} workers`;
  const body = `Better pay at the farmer's ${withoutThe(firm.name)} has drawn ${workers} across town.`;
  postNews(ctx, "business", headline, body, 0, { key: `poach_${firm.id}`, cooldown: 7, about: firm });
  return poached.length;
}

/** Workers on low pay leave for town firms that are short of staff. */
export function loseUnderpaidStaff(ctx: SimContext, firm: Firm): void {
  const { S: state } = ctx;
  const { day } = ctx.time();
  const hiring = Object.values(state.firms).filter(
    (other) => !other.closed && !other.playerOwned && other.kind !== "civic" && other.targetStaff > other.employees,
  );
  if (hiring.length === 0) return;
  for (const citizen of state.citizens) {
    if (citizen.workId !== firm.id || !isResident(citizen) || ownerHash(state, day, citizen.id, "quit") > quitChance)
      continue;
    const employer = entryAt(hiring, ownerHash(state, day, citizen.id, "to"));
    changeJob(ctx, citizen, employer, `quit ${firm.name} for better pay at ${employer.name}`);
    firm.quits = (firm.quits ?? 0) + 1;
    if (employer.employees >= employer.targetStaff) return;
  }
}

/** The wage dial colours the mood of those who work for the player, and of nobody else. */
export function setStaffMood(state: SimState, firms: readonly Firm[]): void {
  const moods = new Map<string | null, number>(firms.map((firm) => [firm.id, wageDials[wageDial(firm)].mood]));
  for (const citizen of state.citizens) {
    const mood = moods.get(citizen.workId) ?? 0;
    if ((citizen.moodAdj ?? 0) !== mood) citizen.moodAdj = mood;
  }
}

function temptedWorkers(
  state: SimState,
  firm: Firm,
  dials: OwnerDials,
): { citizen: Citizen; employer: Firm; score: number }[] {
  const market = storeKindOf(firm);
  const isAlike = (other: Firm) => (market === null ? other.kind === firm.kind : storeKindOf(other) === market);
  return state.citizens.flatMap((citizen) => {
    const employer = isResident(citizen) && !citizen.temp ? findFirm(state, citizen.workId) : undefined;
    if (!isOpenFirm(employer) || employer.playerOwned || !isAlike(employer)) return [];
    const offer = wageAt(firm, citizen, wageDials[dials.wage].pay);
    if (offer < temptingRise * citizen.wage) return [];
    return { citizen, employer, score: (employer.id === dials.rival ? 1 : 0) + (offer - citizen.wage) / 100 };
  });
}

function changeJob(ctx: SimContext, citizen: Citizen, employer: Firm, logLine: string): void {
  vacateJob(ctx, citizen);
  hire(ctx, citizen, employer.id, { silent: true });
  addLog(ctx, citizen, logLine);
}
