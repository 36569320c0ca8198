// The bills before the council: their support, the public's opinion, and who spends on them.

import type { Bill } from "../../../api/politics";
import { escapeMarkup } from "../../../core/text";
import { compactMoney, formatPercent, opinionText } from "../panels/formats";
import {
  boldText,
  descriptionLine,
  directionPill,
  fillBar,
  keyedCard,
  leaningBar,
  rowsOr,
  smallLine,
  spreadLine,
  tinted,
} from "../panels/pieces";
import { goodOrBad } from "../panels/tones";

/**
 * Applied to each bill after sorting, so it is the smallest sums that are cut.
 */
const lobbyistsShown = 5;

/**
 * Bills with any other status are left out, because a decided bill can stay in the list for some
 * days.
 */
export function billCards(bills: readonly Bill[]): string {
  const undecided = bills.filter(({ status }) => status === "pending" || status === "awaiting");
  return rowsOr(undecided.map(billCard), "No bills pending. Pressure builds bills; petitions can too.");
}

/**
 * Support is a fraction, and exactly 0.5 counts as good. One tone serves both the figure and the
 * bar so that they can't disagree. An unknown projection shows as "?/7".
 */
function billCard(bill: Bill): string {
  const { support, opinion } = bill;
  // An awaiting bill has had its vote, so its deadline is the signing day instead of the vote day.
  const due = bill.status === "awaiting" ? `on your desk until day ${bill.signBy}` : `vote day ${bill.voteDay}`;
  const tone = goodOrBad(support >= 0.5);
  const body = [
    descriptionLine(bill.desc),
    smallLine(`Sponsor: ${escapeMarkup(bill.sponsor)}`),
    spreadLine(
      "Council support",
      `${boldText(formatPercent(support), tone)} · ${bill.projectedYes ?? "?"}/7 leaning yes`,
    ),
    fillBar(support, tone, "mid"),
    spreadLine("Public opinion", opinionText(opinion)),
    leaningBar(opinion, "good", "bad"),
    lobbyLines(bill.lobby),
  ];
  return keyedCard(bill.num, bill.name, directionPill(bill.dir, due), body.join(""));
}

/**
 * Money is signed: positive backs the bill, negative opposes it. Sorting goes by size regardless
 * of side, so sums of 200, -900 and 0.4 give "against" 900, then "for" 200, and the last is
 * dropped as under a dollar. With no lines left the heading goes too.
 */
function lobbyLines(lobby: Bill["lobby"]): string {
  const lines = Object.entries(lobby)
    .filter(([, dollars]) => Math.abs(dollars) >= 1)
    .sort(([, a], [, b]) => Math.abs(b) - Math.abs(a))
    .slice(0, lobbyistsShown)
    .map(([spender, dollars]) => {
      const spent = `${dollars > 0 ? "for" : "against"} ${compactMoney(Math.abs(dollars))}`;
      return spreadLine(escapeMarkup(spender), tinted(goodOrBad(dollars > 0), spent));
    });
  return lines.length > 0 ? smallLine("Lobbying") + lines.join("") : "";
}
