// The ledger of the player's businesses. What belongs to one business stands on its firm (`FirmOwnership`).

import type { LegacyLine, SaleOffer } from "../../../api/ownership";
import { pushCapped } from "../../kernel/helpers";

export interface OwnershipRecords {
  own: Ownership;
}

/** Its maps are by firm id, and money is in dollars. */
export interface Ownership {
  v: number;
  /** Open, or closed by the player and still held. */
  owned: string[];
  /** Failed firms whose loan the player held: the bank sells them at half price. */
  sales: Record<string, { creditor: true; day: number }>;
  debts: Record<string, HeldLoan>;
  offers: Record<string, SaleOffer>;
  /** The residents who lost their jobs when a firm closed. */
  laidOff: Record<string, number[]>;
  legacy: LegacyLine[];
  /** Part of the stored form; always empty. */
  stance: Record<string, never>;
  /** `companyTown` is the day on which the player came to employ a quarter of the town; 0 once below a fifth. */
  flags: { companyTown?: number };
  /** One entry a day; `earned` is the total so far. */
  hist: { day: number; earned: number; staff: number }[];
  /** Paid out to the player in all, and since the last midnight's step. */
  earned: number;
  earnedToday: number;
  /** One of the player's food businesses buys local. */
  buyLocal: boolean;
  /** The share of the town's employed who work for the player. */
  companyShare: number;
  /** By lot id. */
  escrow?: Record<string, Escrow>;
}

/** A claim on part of a firm's debt. */
export interface HeldLoan {
  /** Still owed to the player. */
  face: number;
  /** What the player gave for it, and when. */
  paid: number;
  day: number;
  /** Received so far. */
  interest: number;
}

/** A refit's price while the council decides, and the lot as it was before. */
export interface Escrow {
  paid: number;
  prevStatus: "closed" | "abandoned";
  prevUse: string | null;
  prevName: string | null;
  /** The building was the player's already. */
  prevHold?: boolean;
  /** The owner's name as it was shown. */
  prevOwner?: string | null;
}

export function newOwnership(): Ownership {
  // biome-ignore format: record
  return {
    v: 1, owned: [], sales: {}, debts: {}, offers: {}, laidOff: {}, legacy: [], stance: {}, flags: {}, hist: [],
    earned: 0, earnedToday: 0, buyLocal: false, companyShare: 0,
  };
}

export function addLegacyLine(own: Ownership, day: number, text: string): void {
  pushCapped(own.legacy, { day, text }, 40);
}
