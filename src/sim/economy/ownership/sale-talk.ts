// A running business is bought in conversation: its owner names a price, and hears one counter-offer a week.
// The bank's manager tells what the bank is selling.

import type { Firm } from "../../../api/firms";
import type { TopicReply } from "../../../api/talk";
import { ownValue } from "../../../core/json";
import { fullStop, moneyText } from "../../../core/text";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { dailyInterest } from "../firms/business-climate";
import { buyRunningFirm, triflingDebt } from "./buying";
import { changeOwnerRegard, findFirm, ownerRegard } from "./firm-traits";
import { ownerHash, ownerHashPick } from "./owner-hash";
import { bankSales, loanOffers } from "./owner-view";
import type { AskingPrice } from "./sale-prices";
import { askingPrice, creditworthyReputation, officeLoan } from "./sale-prices";

/**
 * Answers the player's talk about buying, both with a firm's owner and with the bank's manager.
 * Each topic id offered in a reply leads back through ownerSaleTalk to a handler in saleAnswers.
 * The handlers keep no conversation state of their own: the day's price, the day of the last
 * counter-offer and the day one was accepted all live on the firm. Every step asks askingPrice
 * again, so a firm that has closed in the meantime is refused even after a price was named.
 */
const counterWaitDays = 6;

/** Null for a topic that is not about selling. */
export function ownerSaleTalk(ctx: SimContext, firmId: string, topic: string): TopicReply | null {
  const answer = ownValue(saleAnswers, topic);
  if (!answer) return null;
  const firm = findFirm(ctx.S, firmId);
  // A known topic with no such firm still gets a reply, because null would say that the topic is
  // not about selling.
  return firm ? answer(ctx, firm) : { lines: ["..."] };
}

export function bankSaleTalk(ctx: SimContext): TopicReply {
  const sales = bankSales(ctx.S).map(({ name, price }) => `${name} (${moneyText(price)})`);
  const loans = loanOffers(ctx.S).map(({ name }) => name);
  const lines = [
    sales.length > 0
      ? `We're selling ${sales.slice(0, 3).join(", ")}${sales.length > 3 ? ", and more" : ""}.`
      : "Nothing on the books right now. When a business goes under, you get first look.",
  ];
  // Two loans at most are named, and the line is left out when there are none.
  if (loans.length > 0) lines.push(fullStop(`And a few loans I'd sell at a discount: ${loans.slice(0, 2).join(", ")}`));
  lines.push("Look it all over on your businesses page (B).");
  if (ctx.S.player.reputation >= creditworthyReputation)
    lines.push("With your standing, we'd lend you up to half of any price.");
  return { lines };
}

/**
 * "sell:yes" gets the lower price only on the day the owner agreed to it. Agreed on day 12 and
 * answered on day 13, it is charged at that day's full asking price.
 */
const saleAnswers: Readonly<Record<string, (ctx: SimContext, firm: Firm) => TopicReply>> = {
  sell: namePrice,
  "sell:buy": (ctx, firm) => closeDeal(ctx, firm, false),
  "sell:yes": (ctx, firm) => closeDeal(ctx, firm, firm.counterOk === ctx.time().day),
  "sell:counter": hearCounterOffer,
  "sell:no": (ctx, firm) => ({
    lines: [ownerHashPick(ctx.S, firm.id, ["Suit yourself.", "The offer stands. For now."])],
  }),
};

function namePrice(ctx: SimContext, firm: Firm): TopicReply {
  const asking = askingPrice(ctx, firm);
  if (asking.no) return { lines: [refusalLine(ctx.S, firm, asking.no)] };
  const price = moneyText(asking.price);
  const lines = [
    firm.status === "struggling" ? `Honestly? I'd take ${price} and walk away.` : `For the right price. ${price}.`,
  ];
  // Debts up to triflingDebt go unmentioned; a larger one is named along with its daily interest,
  // since the buyer takes it on.
  if (firm.debt > triflingDebt) {
    const interest = Math.round(firm.debt * dailyInterest);
    lines.push(`You'd take on the ${moneyText(firm.debt)} we owe, too. That's about $${interest} a day in interest.`);
  }
  // This only tells what could be borrowed; no money moves. At a price of 100,000 with 70,000 in
  // hand, the offer is the missing 30,000, below the limit of half.
  const loan = officeLoan(ctx, asking.price);
  if (loan > 0) lines.push(`Dazediraz Savings would lend you up to ${moneyText(loan)} of it.`);

  const topics = [{ id: "sell:buy", label: `Buy it for ${price}` }];
  // After a counter-offer on day 10 the topic is back on day 17, as 16 - 10 is not more than 6. A
  // firm that never heard one counts from day -99, so it is open at once.
  if (ctx.time().day - (firm.counterDay ?? -99) > counterWaitDays) {
    topics.push({ id: "sell:counter", label: `Offer ${moneyText(asking.counter)}` });
  }
  topics.push({ id: "sell:no", label: "Not today" });
  return { lines, topics };
}

function refusalLine(state: SimState, firm: Firm, why: NonNullable<AskingPrice["no"]>): string {
  switch (why) {
    case "not":
      return "It isn't mine to sell.";
    case "big":
      return `${firm.name} isn't for sale, not to anyone in this valley. If it ever went under, the bank would sell what's left.`;
    case "closed":
      return "We're closed. Talk to Dazediraz Savings; they're selling what's left.";
    case "great":
      return ownerHashPick(state, firm.id, [
        "Sell? We're doing better than ever. Ask me again if that changes.",
        "Not a chance. Business is good.",
      ]);
  }
}

function closeDeal(ctx: SimContext, firm: Firm, atCounter: boolean): TopicReply {
  const asking = askingPrice(ctx, firm);
  if (asking.no) return { lines: ["I've changed my mind."] };
  // The sale can still fail here, and the purchase's own message is then the owner's reply.
  const purchase = buyRunningFirm(ctx, firm.id, atCounter ? asking.counter : asking.price);
  if (!purchase.ok) return { lines: [purchase.msg ?? "..."] };
  const deal = purchase.stayed
    ? "Deal. It's yours. I'll stay on and run it for you, boss."
    : `Deal. I'll hand over the keys to ${firm.mgr}; they'll manage it for you.`;
  return { lines: [deal, "Set how you want it run on your businesses page (B)."], bought: true };
}

function hearCounterOffer(ctx: SimContext, firm: Firm): TopicReply {
  const asking = askingPrice(ctx, firm);
  if (asking.no) return { lines: ["Not for sale."] };
  const { day } = ctx.time();
  const price = moneyText(asking.price);
  const counter = moneyText(asking.counter);
  const struggling = firm.status === "struggling";
  // Set before the answer is known, so a refusal uses up the week's offer just as an acceptance
  // does.
  firm.counterDay = day;
  // The hash must fall below a limit that rises with regard. At a regard of 0.35 it is 0.7 for a
  // struggling firm and 0.35 for others; at 0.75 these become 0.82 and 0.47.
  if (ownerHash(ctx.S, day, firm.id, "counter") < (struggling ? 0.7 : 0.35) + 0.3 * (ownerRegard(firm) - 0.35)) {
    firm.counterOk = day;
    return {
      lines: [`${counter}... Fine. I'm tired.`],
      topics: [
        { id: "sell:yes", label: `Shake on ${counter}` },
        { id: "sell:no", label: "On second thought, no" },
      ],
    };
  }
  // Today's price stands, but lower regard can raise later ones: a fall from 0.5 to 0.38 shrinks
  // the friend's discount in ownersPrice from 5 to 1 percent.
  changeOwnerRegard(firm, struggling ? -0.05 : -0.12);
  return {
    lines: [struggling ? `No. ${price} is already a steal.` : `${counter}? You're insulting me, farmer.`],
    topics: [
      { id: "sell:buy", label: `Pay ${price}` },
      { id: "sell:no", label: "Forget it" },
    ],
  };
}
