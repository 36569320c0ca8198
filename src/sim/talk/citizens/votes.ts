// What a citizen thinks of a bill before the council, and the player's try at changing it.

import type { Citizen } from "../../../api/people";
import type { TopicReply } from "../../../api/talk";
import { clamp, clamp01 } from "../../../core/math";
import type { BillStance } from "../../common/circumstances";
import { billStance } from "../../common/circumstances";
import { pendingBill } from "../../common/government";
import { relationOf } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import { pickLine } from "../../politics/news/pick-line";

// biome-ignore format: table
const reasons: Readonly<Record<BillStance, readonly string[]>> = {
  for: ["We need the jobs and cheaper power.", "Growth is how towns survive.", "My paycheck depends on it."],
  against: ["Not at the cost of our lungs.", "We've given Halvorsen enough.", "My kid has asthma. That settles it."],
  undecided: ["Both sides make a point.", "I need to hear more."],
};

const tooLate = "That vote already happened, I think.";

export function billOpinion(ctx: SimContext, citizen: Citizen, billId: string): TopicReply {
  const bill = pendingBill(ctx.S, billId);
  if (!bill) return { lines: [tooLate] };
  const stance = billStance(citizen, bill);
  const opinion = `${bill.name}? The council votes on day ${bill.voteDay}. I'm ${stance === "undecided" ? "still undecided" : stance}.`;
  return {
    lines: [opinion, pickLine(ctx, reasons[stance])],
    topics: [{ id: `persuade:${billId}`, label: "Try to change their mind" }],
  };
}

/** The player always argues against the bill, whatever the listener thinks of it. */
export function persuade(ctx: SimContext, citizen: Citizen, billId: string): TopicReply {
  const bill = pendingBill(ctx.S, billId);
  if (!bill) return { lines: [tooLate] };
  if (!ctx.rngN.chance(0.15 + 0.35 * relationOf(citizen) + 0.002 * ctx.S.player.reputation)) {
    return { lines: [pickLine(ctx, ["I hear you, but I'm not changing my mind.", "Nice try. No."])] };
  }
  citizen.leaning = clamp(citizen.leaning - 0.25 * Math.sign(bill.dir || 0.5), -1, 1);
  bill.support = clamp01(bill.support + (billStance(citizen, bill) === "for" ? 0.004 : -0.004));
  return { lines: ["Huh. I hadn't thought of it that way. Maybe you're right."] };
}
