// The town hall's day. Several of these steps draw numbers, so their order is behaviour.

import type { DailyTally } from "../../../api/people";
import type { SimContext } from "../../kernel/context";
import { holdElection } from "../elections/election";
import { campaignDay } from "../elections/race";
import { fillVacantOffices } from "../elections/vacancies";
import { councilProposals } from "./agenda";
import { budgetDay } from "./budget";
import { advanceProjects } from "./construction";
import { gatherCrowd } from "./crowd";
import { chargeFarmLevies, expireLaws } from "./laws";
import { lobbyDay } from "./lobbying";
import { refreshSupport } from "./support";
import { councilVotes, signOverdueBills } from "./votes";

export function politicsHourly(ctx: SimContext): void {
  const { day, hour } = ctx.time();
  if (hour === 9 || hour === 15 || hour === 18) refreshSupport(ctx);
  if (hour === 12) gatherCrowd(ctx);
  if (hour === 18) councilVotes(ctx);
  if (hour === 20 && day === ctx.S.gov.nextElectionDay) holdElection(ctx);
}

/** At midnight, after the firms have settled. What is booked after the budget lands in tomorrow's. */
export function closePoliticsDay(ctx: SimContext, tally: DailyTally): void {
  budgetDay(ctx, tally);
  fillVacantOffices(ctx);
  campaignDay(ctx);
  signOverdueBills(ctx);
  advanceProjects(ctx);
  expireLaws(ctx);
  lobbyDay(ctx);
  councilProposals(ctx);
  refreshSupport(ctx);
  chargeFarmLevies(ctx);
}
