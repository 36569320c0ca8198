// The player's wallet and bag, which the game lends to a contract operation.

import type { PlayerAdapter, Staple } from "../../../api/trade";
import { isRecord } from "../../../core/json";
import { clamp, finiteOr, positivePart } from "../../../core/math";
import type { SimContext } from "../../kernel/context";

/** Beyond this many dollars a wallet no longer counts pennies exactly. */
const maxWalletDollars = 1e10;

export function isPlayerAdapter(ctx: SimContext, adapter: PlayerAdapter | undefined): adapter is PlayerAdapter {
  const { player } = ctx.S;
  return adapter?.wallet === player && isRecord(adapter.bag) && Math.abs(player.money) < maxWalletDollars;
}

export function walletPennies({ wallet }: PlayerAdapter): number {
  return positivePart(Math.floor(wallet.money * 100 + 1e-7));
}

/** Ordinary units go first. Returns how many whole lots of those taken were of prize quality. */
export function takeFromBag({ bag, prize }: PlayerAdapter, item: Staple, qty: number): number {
  const held = finiteOr(bag[item]);
  const prizeHeld = clamp(finiteOr(prize?.[item]), 0, held);
  const prizeTaken = positivePart(qty - (held - prizeHeld));
  bag[item] = held - qty;
  if (prize && prizeTaken > 0) prize[item] = prizeHeld - prizeTaken;
  return Math.floor(prizeTaken + 1e-9);
}

/** The farm's prize count may run ahead of the bag, and must not rub off on what comes in. */
export function putInBag({ bag, prize }: PlayerAdapter, item: Staple, qty: number, prizeUnits: number): void {
  const held = bag[item] ?? 0;
  bag[item] = held + qty;
  if (prize && (prizeUnits > 0 || prize[item])) prize[item] = Math.min(prize[item] ?? 0, held) + prizeUnits;
}
