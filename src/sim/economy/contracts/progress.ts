// What moves the player's contracts along: sales, doings on the farm, the size of the herd, and the days passing.

import type { ContractKind, FarmContract } from "../../../api/market";
import type { PlayerEvent } from "../../../api/sim";
import { simDay, simHours } from "../../../core/time";
import type { SimContext } from "../../kernel/context";
import { completeContract, failContract } from "./board";
import { isPledge } from "./contract-state";

export function contractsOnSell(ctx: SimContext, item: string, qty: number): void {
  for (const contract of activeOfKind(ctx, "deliver")) if (contract.item === item) advance(ctx, contract, qty);
}

export function contractsOnFarmEvent(ctx: SimContext, { type }: PlayerEvent): void {
  if (type === "tree_planted") {
    for (const contract of activeOfKind(ctx, "plant_trees")) advance(ctx, contract, 1);
  } else if (type === "burn") {
    for (const contract of activeOfKind(ctx, "no_burn")) failContract(ctx, contract, "you burned on your land");
  }
}

/** After every report of the farm. */
export function checkHerdContracts(ctx: SimContext): void {
  const { cows } = ctx.S.farm;
  for (const contract of activeOfKind(ctx, "reduce_herd")) {
    const { maxCows = contract.qty, graceUntil = 0 } = contract;
    if (cows > maxCows && graceUntil <= simHours(ctx)) failContract(ctx, contract, `your herd grew to ${cows}`);
  }
}

export function contractsDaily(ctx: SimContext): void {
  for (const contract of [...ctx.S.contracts.active]) {
    if (isPledge(contract)) advance(ctx, contract, 1);
    const overdue = contract.status === "active" && contract.deadlineDay < simDay(ctx);
    if (overdue) failContract(ctx, contract, "the deadline passed");
  }
}

function advance(ctx: SimContext, contract: FarmContract, amount: number): void {
  contract.progress = Math.min(contract.required, contract.progress + amount);
  if (contract.progress >= contract.required) completeContract(ctx, contract);
}

/** A copy, since a contract that ends leaves the list. */
function activeOfKind(ctx: SimContext, kind: ContractKind): FarmContract[] {
  return ctx.S.contracts.active.filter((contract) => contract.kind === kind);
}
