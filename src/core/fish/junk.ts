// What a dirty water gives back in place of a fish.

import type { ItemId } from "../items/item-table";

export type JunkId = "boot" | "can" | "lostlure" | "bottle" | "weed" | "crab";

export interface JunkCatch {
  id: JunkId;
  name: string;
  /** The waters in which it comes up. */
  fresh: boolean;
  salt: boolean;
  /** It holds a usable lure; it may hold a note. */
  lure?: true;
  lore?: true;
}

export const junkCatches: readonly JunkCatch[] = [
  { id: "boot", name: "Old boot", fresh: true, salt: true },
  { id: "can", name: "Rusty tin can", fresh: true, salt: true },
  { id: "lostlure", name: "Somebody's lost lure", fresh: true, salt: true, lure: true },
  { id: "bottle", name: "Bottle with a note", fresh: true, salt: true, lore: true },
  { id: "weed", name: "A clump of weed", fresh: true, salt: true },
  { id: "crab", name: "A cranky crab (let go)", fresh: false, salt: true },
];

/** What goes into the pack. */
export const junkItemIds: Readonly<Partial<Record<JunkId, ItemId>>> = {
  boot: "old_boot",
  can: "tin_can",
  bottle: "glass_bottle",
  weed: "weed_clump",
};

/** What the player is told of it. */
export const junkKeepLines: Readonly<Partial<Record<JunkId, string>>> = {
  boot: "Into your pack.",
  can: "Kept: it makes a spinner.",
  bottle: "Kept: it makes a bottle trap.",
  weed: "Kept for the compost.",
};
