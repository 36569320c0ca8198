// At noon on a vote day, residents decide whether to spend the evening at the town hall.

import { midnightOf } from "../../../core/time";
import { isResident } from "../../common/citizens-state";
import { pendingBills } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import { sendToGathering } from "../../people/citizens/punctuality";
import { given } from "./town-figures";

/** The bills that bring out placards, once the town has made up its mind. */
const divisiveBills = ["coal_expansion", "clean_air", "carbon_tax", "logging_lease", "repeal_clean_air"];
const chamberCapacity = 40;

export function gatherCrowd(ctx: SimContext): void {
  const { day } = ctx.time();
  const bill = pendingBills(ctx.S).find(({ voteDay }) => voteDay === day);
  if (!bill) return;

  const heated = Math.abs(bill.opinion) > 0.18 && divisiveBills.includes(bill.id);
  const doorsOpen = midnightOf(day) + 17.25;
  let sent = 0;
  for (const citizen of ctx.S.citizens) {
    if (!isResident(citizen) || citizen.age < 16 || citizen.state === "hospital") continue;
    const wantsToGo = ctx.rngE.chance(0.04 + 0.2 * Math.abs(bill.dir * citizen.leaning) + given(heated, 0.08));
    if (!wantsToGo || sent >= chamberCapacity) continue;
    sendToGathering(ctx.S, citizen, doorsOpen + ctx.rngE() * 0.6, "townhall", heated ? "protest" : "council meeting");
    sent++;
  }
  bill.crowd = sent;
  if (heated && sent >= 12) ctx.story("protest", { bill, n: sent, side: bill.opinion > 0 ? "for" : "against" });
}
