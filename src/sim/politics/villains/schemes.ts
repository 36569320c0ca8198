// The industrialists' hours and days: lobbying, Vance's column against the player's measure, and the day they give up.

import { pendingBillByNumber } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import { measureBill } from "../civic/measures";
import { postNews } from "../news/post-news";
import { theBill } from "../news/wording";
import { planVillainDays } from "./day-plan";
import { checkVillainExits } from "./departure";
import { dropPulls, vanceIsUnexposed, villainLobby } from "./influence";
import { activeVillains } from "./villain-lookups";

/**
 * Drives the industrialists by the clock: lobbying every hour, a newspaper column at nine, and the
 * housekeeping of pulls, exits and plans once a day. Both entry points work on the shared villains
 * and council state, so what one hour's lobbying adds to a councillor is still there for the next.
 */
export function villainsHourly(ctx: SimContext): void {
  for (const villain of activeVillains(ctx.S)) villainLobby(ctx, villain);
  if (ctx.time().hour === 9) villainOpEd(ctx);
}

export function villainsDaily(ctx: SimContext): void {
  // Pulls on bills no longer pending go first. Exits come before the planning, so the gone flags
  // are already set when it starts.
  dropPulls(ctx.S, (billNumber) => !pendingBillByNumber(ctx.S, billNumber));
  checkVillainExits(ctx);
  planVillainDays(ctx);
}

function villainOpEd(ctx: SimContext): void {
  const { oped } = ctx.S.villains;
  const { day } = ctx.time();
  const bill = measureBill(ctx.S);
  if (!bill || !vanceIsUnexposed(ctx.S) || oped[bill.num] || bill.voteDay - day > 2) return;
  // Marked before posting, so each bill gets one attempt. For a vote on day 20 the column can
  // appear from day 18; the campaign loses 0.05 only if postNews reports success.
  oped[bill.num] = day;
  const body =
    `"Nobody doubts that Dr. Fischer means well," writes Tessa Vance of Cumulus Data in a guest column, "but a few ` +
    `sensors on a clinic roof are not science, and ${theBill(bill)} would cost real jobs." Dr. Fischer replied ` +
    "that her readings are public, and that Ms. Vance is welcome to come and count the inhalers.";
  if (postNews(ctx, "politics", "Tessa Vance: let's not panic about the air", body, 1)) bill.campaign -= 0.05;
}
