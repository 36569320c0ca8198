// What the pack window remembers from one opening to the next, and what its tabs use of the game.

import type { FarmHoldings } from "../../../api/farm";
import type { GameApi } from "../../../api/game";
import { handTools, itemDefs } from "../../../core/items/registry";
import type { LiveWindowGame } from "../live-window";

export type PackWindowGame = LiveWindowGame &
  Pick<GameApi, "farm" | "kitchen" | "larders" | "audio" | "hotbar" | "eat" | "dropStack">;

export type CraftTab = "pack" | "craft" | "chest";
export type RecipeFilter = "all" | "can" | "hand" | "bench" | "furnace";

export interface CraftState {
  tab: CraftTab;
  filter: RecipeFilter;
  /** The selected item. */
  sel: string | null;
  /** A fuel's item, or "auto". */
  fuel: string;
  /** The hotbar slot that was picked first, and waits for an item. */
  hotSel: number | null;
}

export function newCraftState(): CraftState {
  return { tab: "pack", filter: "all", sel: null, fuel: "auto", hotSel: null };
}

/** Every known item that the player has, the weightless ones first. */
export function packList({ inv, bag }: FarmHoldings): string[] {
  return [inv, bag].flatMap((counts) =>
    Object.keys(counts).filter((item) => itemDefs[item] && (counts[item] ?? 0) > 0),
  );
}

/** Hand tools and upgrades are owned, not counted. */
export function isEquipment(item: string): boolean {
  return handTools.has(item) || itemDefs[item]?.cat === "upgrade";
}
