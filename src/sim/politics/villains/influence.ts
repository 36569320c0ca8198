// The industrialists' hold on the council: an hour in the town hall, two tame councillors, and money at elections.

import type { Villain, VillainKey } from "../../../api/civic";
import type { Bill, Councillor, SeatChange } from "../../../api/politics";
import { clamp } from "../../../core/math";
import { listed } from "../../../core/text";
import { pendingBills } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { askOn, councillors } from "../civic/ties";
import { given } from "../council/town-figures";
import { postNews } from "../news/post-news";
import { activeVillain, planStayAt, villainStance } from "./villain-lookups";
import { plantAllies } from "./villain-table";

/** Whoever sits in the town hall before the vote works on every councillor who has not given the player their word. */
export function villainLobby(ctx: SimContext, villain: Villain): void {
  const { hour, totalHours } = ctx.time();
  if (hour >= 18 || planStayAt(villain, totalHours)?.at !== "townhall") return;
  for (const bill of pendingBills(ctx.S)) {
    const stance = villainStance(villain.key, bill);
    if (stance === 0) continue;
    for (const councillor of councillors(ctx.S)) {
      if (askOn(councillor, bill)?.pledged) continue;
      councillor.vpull[bill.num] = [clamp(pullOn(councillor, bill.num) + 0.15 * stance, -0.6, 0.6), villain.key];
    }
  }
}

/** Their term of a councillor's score. */
export function villainPull(state: SimState, councillor: Councillor, bill: Bill): number {
  if (councillor.isPlayer) return 0;
  const isAlly = plantAllies.includes(councillor.name) && activeVillain(state, "halvorsen");
  return pullOn(councillor, bill.num) + (isAlly ? 0.4 * villainStance("halvorsen", bill) : 0);
}

/** Who has a hold on the councillor that others would notice. */
export function pullingVillain(councillor: Councillor, billNumber: number): VillainKey | null {
  return Math.abs(pullOn(councillor, billNumber)) >= 0.15 ? councillor.vpull[billNumber][1] : null;
}

export function dropPulls(state: SimState, isOver: (billNumber: number, by: VillainKey) => boolean): void {
  for (const councillor of state.gov.council) {
    const lasting = Object.entries(councillor.vpull).filter(([num, [, by]]) => !isOver(Number(num), by));
    councillor.vpull = Object.fromEntries(lasting);
  }
}

/** Vance is in the valley, and the paper has nothing on her. */
export function vanceIsUnexposed(state: SimState): boolean {
  return !!activeVillain(state, "vance") && state.villains.exposedDay === 0;
}

/** What her money adds to the chance that a friend of the player loses the seat. */
export function villainSeatTarget({ S: state }: SimContext, { isPlayer, who, name, trust }: Councillor): number {
  return given(vanceIsUnexposed(state) && !isPlayer && who === name && trust >= 0.6, 0.25);
}

export function boughtSeatsNews(ctx: SimContext, changes: readonly Pick<SeatChange, "from" | "to">[]): void {
  if (changes.length === 0) return;
  ctx.S.villains.bought += changes.length;
  const several = changes.length > 1;
  const body =
    `Campaign filings show that Tessa Vance and Cumulus Data paid for the ${several ? "campaigns" : "campaign"} ` +
    `against ${listed(changes.map(({ from }) => from))}. "We support civic participation wherever we operate," Vance ` +
    `said. ${listed(changes.map(({ to }) => to))} ${several ? "take the seats" : "takes the seat"}.`;
  postNews(ctx, "politics", `Cumulus money was behind ${several ? "council upsets" : "a council upset"}`, body, 2);
}

function pullOn(councillor: Councillor, billNumber: number): number {
  return councillor.vpull[billNumber]?.[0] ?? 0;
}
