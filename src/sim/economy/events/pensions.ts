// Every retiree has the state's pension, and most have one from an old employer, which is only as safe as that is.

import type { Firm } from "../../../api/firms";
import type { Citizen } from "../../../api/people";
import { hashUnit } from "../../../core/hash";
import { ownValue } from "../../../core/json";
import { roundTo } from "../../../core/math";
import { counted } from "../../../core/text";
import { bookFirm, isOpenFirm } from "../../common/accounts";
import { isResident } from "../../common/citizens-state";
import { bookTown } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { postNews } from "../../politics/news/post-news";

/** Dollars a day. */
const pensionBase = 30;

/** Who pays, the daily amount, and how many in twenty it pays. */
// biome-ignore format: table
const pensionSources: readonly (readonly [source: string, dollars: number, weight: number])[] = [
  ["powerplant", 70, 3], ["factory", 55, 3], ["office", 64, 2], ["clinic", 60, 1], ["townhall", 58, 2],
  ["datacenter", 74, 1], ["supermarket", 34, 2], ["diner", 24, 1], ["lumbermill", 44, 1], ["lumen", 68, 1],
  ["none", 0, 3],
];

/** Hashed, so that it takes no draw. */
function assignPension(citizen: Citizen): void {
  // The scale of 20 must equal the sum of the weights in the table. A hash of 0.4 gives 8, which
  // falls to 5, 2 and then 0, so the citizen gets the office's pension. With a larger scale some
  // would fall through to the fallback, and with a smaller one the last rows would be out of
  // reach.
  let remaining = hashUnit(`pension${citizen.id}${citizen.name}`) * 20;
  const [source, dollars] = pensionSources.find(([, , weight]) => {
    remaining -= weight;
    return remaining <= 0;
  }) ?? ["none", 0];
  // A retiree without an employer's pension stores the word "none", not an empty value, so
  // pensionDay sees the citizen as assigned and does not come back here.
  citizen.pensionFrom = source;
  // The amount varies from 80% to 120% of the table's, so a powerplant pension lies between 56 and
  // 84. Its hash key differs from the one that picks the source.
  citizen.pensionAmt = Math.round(dollars * (0.8 + 0.4 * hashUnit(`pamt${citizen.id}`)));
}

export function pensionDay(ctx: SimContext): void {
  const { S: state } = ctx;
  const { pension } = state.econ;
  const retirees = state.citizens.filter((citizen) => citizen.age >= 67 && !citizen.workId && isResident(citizen));
  let total = 0;
  for (const retiree of retirees) {
    if (!retiree.pensionFrom) assignPension(retiree);
    const paid = payPension(state, retiree);
    // pensionToday includes the state's base, but the total behind paidToday counts only what
    // payPension returns.
    retiree.pensionToday = roundTo(pensionBase + paid, 1);
    total += paid;
  }

  const failed = (id: string) => ownValue(state.firms, id)?.closed === true;
  for (const { pensionFrom = "none" } of retirees) {
    // The id is pushed during the loop, so the second retiree of the same firm is skipped here and
    // each closure is reported once.
    if (!failed(pensionFrom) || pension.cutFirms.includes(pensionFrom)) continue;
    pension.cutFirms.push(pensionFrom);
    reportCut(ctx, state.firms[pensionFrom], retirees.filter((other) => other.pensionFrom === pensionFrom).length);
  }
  // A firm that opens again leaves the list, which lets a later closure make the news again.
  pension.cutFirms = pension.cutFirms.filter(failed);
  pension.paidToday = Math.round(total);
  pension.retirees = retirees.length;
}

/**
 * For an amount of 60, the town hall pays 60, or 51 under austerity. A struggling firm whose cash
 * is below three times its expenses pays 48. A firm that is not open leaves the retiree 21, which
 * is booked to nobody.
 */
function payPension(state: SimState, { pensionFrom = "none", pensionAmt = 0 }: Citizen): number {
  if (pensionFrom === "none") return 0;
  if (pensionFrom === "townhall") {
    const paid = pensionAmt * (state.gov.austerity ? 0.85 : 1);
    bookTown(state, "pensions", paid);
    return paid;
  }
  const firm = ownValue(state.firms, pensionFrom);
  if (!isOpenFirm(firm)) return 0.35 * pensionAmt;
  const paid = pensionAmt * (firm.status === "struggling" && firm.cash < 3 * firm.expenses ? 0.8 : 1);
  bookFirm(firm, "pensions", paid, true);
  return paid;
}

function reportCut(ctx: SimContext, { id, name }: Firm, retirees: number): void {
  const body =
    `With ${name} closed, ${counted(retirees, "retired worker gets", "retired workers get")} only about a third ` +
    "of the pension that was promised.";
  postNews(ctx, "business", `${name} retirees lose most of their pensions`, body, 2, {
    key: `pcut_${id}`,
    cooldown: 30,
  });
}
