// Halvorsen's envelope: money for walking away from the campaign's measure, offered once for each bill.

import type { Villain } from "../../../api/civic";
import type { Bill } from "../../../api/politics";
import { clamp01 } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import { changeMoney, changeReputation } from "../../kernel/player";
import type { SimState } from "../../kernel/state";
import { campaignBill } from "../civic/measures";
import { askOn } from "../civic/ties";
import { villainStance } from "./villain-lookups";

export function bribeTarget(state: SimState): Bill | null {
  const bill = campaignBill(state);
  return bill && villainStance("halvorsen", bill) < 0 && state.villains.bribe?.num !== bill.num ? bill : null;
}

export function bribeAmount(state: SimState): number {
  return 2500 + 1000 * state.civic.won.length;
}

export function answerBribe(ctx: SimContext, halvorsen: Villain, bill: Bill, took: boolean): void {
  const { S: state } = ctx;
  const { day } = ctx.time();
  state.villains.bribe = { num: bill.num, day, took };
  halvorsen.relation = clamp01(halvorsen.relation + (took ? 0.25 : -0.1));
  if (!took) return;

  changeMoney(state.player, bribeAmount(state));
  changeReputation(state.player, -4);
  bill.playerStance = 0;
  bill.campaign -= 0.05;
  for (const councillor of state.gov.council) {
    if (askOn(councillor, bill)?.dir === 1) councillor.ask = null;
  }
  state.civic.coldUntil = day + 14;
}
