// The one way in which a household leaves town by its own choice.

import type { Citizen } from "../../../api/people";
import { counted } from "../../../core/text";
import { isPresent, markGone } from "../../common/citizens-state";
import type { SimContext } from "../../kernel/context";
import { layOff } from "./jobs";

export type LeavingReason = "work" | "air" | "heat" | "health" | "cost" | "money";

/** The children in the citizen's care go too. The regulars never leave, nor does a mayor in office. */
export function moveAway(ctx: SimContext, citizen: Citizen, why: LeavingReason): void {
  if (citizen.regular || citizen.name === ctx.S.gov.mayor) return;
  const { S: state } = ctx;
  const children = state.citizens.filter(
    (other) => other.guardian === citizen.id && other.homeId === citizen.homeId && isPresent(other),
  );
  const leavers = [citizen, ...children];
  citizen.leftBecause = why === "work" ? forWork(citizen) : phrases[why];
  for (const leaver of leavers) {
    if (leaver.workId) layOff(ctx, leaver, "moved away");
    markGone(leaver, ctx.time().day);
  }
  state.growth.departuresToday += leavers.length;
  ctx.story("moved_away", { c: citizen, why, n: leavers.length });
}

/** Those who have a job, or have only just lost it, hope for a better one. */
function forWork({ unemployedDays }: Citizen): string {
  return unemployedDays < 7 ? "to look for better work" : `after ${counted(unemployedDays, "day")} without work`;
}

const phrases = {
  air: "to get away from the smog",
  heat: "to escape the summer heat",
  health: "for their health",
  cost: "because Dazediraz got too expensive",
  money: "after running out of money",
};
