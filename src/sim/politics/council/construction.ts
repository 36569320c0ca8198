// Building the public works, a day at a time. A firm pays for its own expansion; the town pays half of a town work.

import type { Firm } from "../../../api/firms";
import type { Project } from "../../../api/politics";
import { ownValue } from "../../../core/json";
import { clamp01 } from "../../../core/math";
import { bookTown } from "../../common/government";
import { applyExpansion } from "../../economy/firms/expansion";
import type { SimContext } from "../../kernel/context";
import { setProjectStatus } from "./project-status";

/** Ten tenths do not quite add up to 1. */
const finishedAt = 1 - 1e-9;
/** What a firm that has to borrow for the day's work keeps in hand. */
const workingCash = 20_000;

export function advanceProjects(ctx: SimContext): void {
  for (const project of Object.values(ctx.S.projects)) {
    const owner = ownValue(ctx.S.firms, project.owner);
    if (owner?.closed) continue;
    if (project.status === "approved") breakGround(ctx, project, owner);
    else if (project.status === "building") buildForADay(ctx, project, owner);
  }
}

function breakGround(ctx: SimContext, project: Project, owner: Firm | undefined): void {
  setProjectStatus(ctx, project.id, "building");
  if (owner) owner.tempJobs = project.id === "coal_expansion" ? 10 : 6;
  else ctx.S.townhall.tempJobs = 4;
}

function buildForADay(ctx: SimContext, project: Project, owner: Firm | undefined): void {
  const stormy = ctx.S.weather.history.at(-1)?.cond === "storm";
  const step = ((stormy ? 0.4 : 1) * (owner?.status === "struggling" ? 0.6 : 1)) / project.days;
  project.progress = clamp01(project.progress + step);
  const finished = project.progress >= finishedAt;
  const cost = finished ? project.cost - project.spent : project.cost * step;
  project.spent = finished ? project.cost : project.spent + cost;

  if (owner) payForWork(owner, cost);
  else bookTown(ctx.S, "projects", cost / 2);
  if (finished) finish(ctx, project, owner);
}

function payForWork(firm: Firm, cost: number): void {
  firm.cash -= cost;
  firm.capexToday = (firm.capexToday ?? 0) + cost;
  if (firm.cash >= 0) return;
  firm.debt += workingCash - firm.cash;
  firm.cash = workingCash;
}

function finish(ctx: SimContext, project: Project, owner: Firm | undefined): void {
  setProjectStatus(ctx, project.id, "built");
  (owner ?? ctx.S.townhall).tempJobs = 0;
  applyExpansion(ctx, project.id);
  if (project.id === "wind_farm") clearRidge(ctx);
}

function clearRidge({ S: state, G: geography }: SimContext): void {
  for (const [cell, share] of geography.ridge.entries()) {
    if (share > 0.4) state.grids.veg[cell] *= 0.78;
  }
}
