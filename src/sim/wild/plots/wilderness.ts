// The coalition's answer to the developers: a bill to protect a whole place, voted on before the permits that threaten it.

import type { Bill } from "../../../api/politics";
import type { ProtectablePlace } from "../../../api/wild";
import { clamp01 } from "../../../core/math";
import { billCooldown, pendingBill, pendingBills } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { postNews } from "../../politics/news/post-news";
import { decideFirst, stancesByUse, tableBill } from "../council-business";
import { oldMineLot, wildHash } from "../lands/wild-rules";
import type { WildState } from "../wild-state";
import { permitsFor, plotBuilt, plotInPlay } from "./plot-status";
import type { WildernessBill } from "./plot-table";
import { wildernessBills } from "./plot-table";

const firstDesignationDay = 14;

/** At most one bill a day. */
export function proposeWilderness(ctx: SimContext): void {
  const { S: state } = ctx;
  const { day } = ctx.time();
  if (day < firstDesignationDay || pendingBills(state).length >= 5) return;
  for (const designation of wildernessBills) {
    const { place, id, plots } = designation;
    if (state.wild.protect[place] || pendingBill(state, id) || billCooldown(state, id) > day) continue;
    const threats = permitsFor(state, plots).sort((a, b) => a.voteDay - b.voteDay);
    const built = plots.filter((key) => plotBuilt(state, key)).length;
    const mayor = state.gov.mayorParty === "green" ? 0.1 : 0;
    const alarm = (threats.length > 0 ? 0.5 : 0) + 0.12 * built + mayor + distress(state.wild, place);
    if (alarm <= 0.05 || wildHash(state, day, id, "p") > 0.02 + 0.5 * alarm) continue;
    fileDesignation(ctx, designation, threats);
    return;
  }
}

function fileDesignation(ctx: SimContext, { place, id, name, desc }: WildernessBill, threats: readonly Bill[]): void {
  const next = threats.at(0);
  const bill = tableBill(ctx, id, "Clean Air Coalition", {
    name,
    desc,
    dir: -0.6,
    wild: "protect",
    place,
    interests: { coalition: 1, union: -0.2, ...localInterests(ctx.S, place) },
    base: sympathy(ctx.S.wild, place, next),
    coalitionExtra: 600,
  });
  if (!bill) return;
  decideFirst(bill, threats);
  const body = desc + (next ? ` It goes to a vote the day before the ${next.name}.` : "");
  postNews(ctx, "politics", `The coalition wants the ${name}`, body, 1);
}

/** How badly the place's own animals and plants are doing. */
function distress(wild: WildState, place: ProtectablePlace): number {
  if (place === "ridge") return wild.goats < 0.6 ? 0.2 : 0;
  if (place === "marsh") return (wild.orchids < 0.6 ? 0.2 : 0) + (wild.gators < 0.45 ? 0.1 : 0);
  return (wild.turtles < 0.75 ? 0.2 : 0) + (wild.eggPoach > 3 ? 0.1 : 0);
}

function localInterests(state: SimState, place: ProtectablePlace): Record<string, number> {
  if (place === "ridge") return { crestline: -0.7, datacenter: plotInPlay(state, "hallc") ? -0.6 : 0, park_lodge: 0.4 };
  return place === "marsh" ? { crestline: -0.8, park_lodge: 0.5 } : stancesByUse(state, ["seafood", "surfshop"], 0.2);
}

/** What everybody adds to their opinion. A fouled creek, and a bid for the old mine, win the ridge friends. */
function sympathy(wild: WildState, place: ProtectablePlace, nextThreat: Bill | undefined): number {
  if (place !== "ridge") return place === "marsh" ? 0.05 : 0.1;
  return 0.1 + 0.15 * clamp01(wild.leach / 0.6) + (nextThreat?.def?.permit?.lot === oldMineLot ? 0.08 : 0);
}
