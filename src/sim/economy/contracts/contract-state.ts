// The board on which the town and its businesses offer the player short jobs.

import type { FarmContract, IntroOrderState } from "../../../api/market";

export interface ContractRecords {
  contracts: ContractBoard;
}

export interface ContractBoard {
  /** Each list is oldest first. */
  available: FarmContract[];
  active: FarmContract[];
  history: FarmContract[];
  /** The number in the next contract's id. */
  nextId: number;
  /** Null until the grocer's first order is asked for. */
  intro: IntroOrderState | null;
}

export const boardLimits = { available: 5, active: 4, history: 40 } as const;

/** Marks the grocer's first order. Saves hold it. */
export const introProvenance = "rosa_intro";

export function newContractBoard(): ContractBoard {
  return { available: [], active: [], history: [], nextId: 1, intro: null };
}

export function isIntroContract(contract: Pick<FarmContract, "provenance">): boolean {
  return contract.provenance === introProvenance;
}

/** A promise that is kept for a number of days. */
export function isPledge({ kind }: FarmContract): boolean {
  return kind === "reduce_herd" || kind === "no_burn";
}

/** A pledge has its days, and one to spare. */
export function pledgeDeadline(firstDay: number, days: number): number {
  return firstDay + days + 1;
}
