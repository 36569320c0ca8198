// The businesses window's own state, and the one way in which its buttons ask the town for a change.

import type { GameApi } from "../../../api/game";
import type { OwnerOps, OwnerView } from "../../../api/ownership";
import type { BizTab } from "../../../api/windows";
import { escapeHtml, formatMoney } from "../../../core/text";
import type { ButtonLook, Controls } from "../controls";
import { bySign } from "../markup";

export type BizGame = Pick<GameApi, "hud" | "audio" | "sim" | "closeUI">;

/** Kept from one opening to the next, and not saved. */
export interface BizState {
  tab: BizTab;
  /** The id of the selected business. */
  sel: string | null;
  /** By lot, the use chosen for an empty building. */
  pick: Map<string, string>;
  /** How the last operation went. */
  message: { ok: boolean; text: string } | null;
}

/** One drawing of the window. */
export interface Desk {
  game: BizGame;
  state: BizState;
  view: OwnerView;
  controls: Controls;
}

export function newBizState(): BizState {
  return { tab: "yours", sel: null, pick: new Map(), message: null };
}

/** Goes to another tab or business, leaving the message behind. */
export function turnTo(state: BizState, place: Partial<Pick<BizState, "tab" | "sel">>): void {
  Object.assign(state, place, { message: null });
}

/** Without `success` nothing is said when it works. True when it did. */
export function runOperation<Op extends keyof OwnerOps>(
  { game, state }: Desk,
  op: Op,
  args: OwnerOps[Op]["args"],
  success?: (result: OwnerOps[Op]["result"]) => string,
): boolean {
  const result = game.sim.ownerOp(op, args);
  if (!result.ok) {
    state.message = { ok: false, text: result.msg || "That didn't work." };
    return false;
  }
  state.message = success ? { ok: true, text: success(result) } : null;
  if (success) game.audio.play("coin");
  return true;
}

export function chipLook(chosen: boolean): ButtonLook {
  return { className: "btn chip", primary: chosen, pressed: chosen };
}

export function dailyProfit(profit: number): string {
  return bySign(profit, `${formatMoney(profit)}/day`);
}

/** A card with a name over its details, and a price or buttons at its end. */
export function offerLine(name: string, details: string, end: string): string {
  return `<div class="contract"><div class="grow"><div class="t">${escapeHtml(name)}</div>${details}</div>${end}</div>`;
}
