// What the player holds: the weightless inventory, the weighed pack, and how much of it is of prize quality.
import type { CropId, FarmHoldings, ItemCounts } from "../../api/farm";
import type { CropSeed } from "../../core/items/crops";
import { invItems, itemWeight } from "../../core/items/registry";
import { roundTo } from "../../core/math";
import { cropOrder, seedOf } from "./crops";
import { addUnits, newCounts } from "./stores";

/** What the pack holds without a frame or a rucksack. */
const packBase = 64;
const packUpgrade = 32;
const smallCan = 40;
const bigCan = 80;

// The order of both records is the order in which the pack window lists things.
// biome-ignore format: table
const startingInv = {
  hoe: 1, can: 1, seed_wheat: 24, seed_carrot: 12, seed_potato: 0, seed_pumpkin: 0, sapling: 4, feed: 12,
  fertilizer: 0, sprinkler: 0, axe: 1, pickaxe: 1, fence: 16, seed_corn: 0, seed_tomato: 0, seed_strawberry: 0,
  seed_bean: 0, seed_sunflower: 0, seed_flower: 0, apple_sapling: 0,
} satisfies Partial<Record<string, number>> & Record<CropSeed, number>;
// biome-ignore format: table
const startingBag = {
  wheat: 0, carrot: 0, potato: 0, pumpkin: 0, corn: 0, tomato: 0, strawberry: 0, bean: 0, sunflower: 0, apple: 0,
  giant_pumpkin: 0, milk: 0, beef: 0, logs: 0, stone: 0, coal: 0, copper_ore: 0, rare_earth: 0,
};

export class Holdings implements FarmHoldings {
  inv = newCounts(startingInv);
  bag = newCounts(startingBag);
  prize = newCounts();
  seedKind: CropId = "wheat";
  saplingKind: FarmHoldings["saplingKind"] = "sapling";
  can = smallCan;
  mask = { owned: false, filter: 0 };

  get packMax(): number {
    return packBase + (this.inv.pack_frame ? packUpgrade : 0) + (this.inv.rucksack ? packUpgrade : 0);
  }

  get canMax(): number {
    return this.inv.can_big ? bigCan : smallCan;
  }

  count(item: string): number {
    return this.placeOf(item)[item] ?? 0;
  }

  add(item: string, units: number): void {
    // Marks that outlived their units would else pass to the new ones.
    if (this.prize[item]) this.prize[item] = this.prizeOf(item);
    addUnits(this.placeOf(item), item, units);
  }

  take(item: string, units: number): number {
    const taken = Math.min(this.count(item), units);
    if (!(taken > 0)) return 0;
    this.add(item, -taken);
    return taken;
  }

  packUsed(): number {
    let weight = 0;
    for (const item in this.bag) weight += Math.max(0, this.bag[item] ?? 0) * itemWeight(item);
    return roundTo(weight, 2);
  }

  packRoom(): number {
    return Math.max(0, this.packMax - this.packUsed());
  }

  fits(item: string): number {
    const weight = invItems.has(item) ? 0 : itemWeight(item);
    return weight > 0 ? Math.floor(this.packRoom() / weight + 1e-6) : Number.POSITIVE_INFINITY;
  }

  prizeOf(item: string): number {
    return Math.min(this.prize[item] ?? 0, this.count(item));
  }

  addPrize(item: string, units: number): void {
    this.prize[item] = this.prizeOf(item) + units;
  }

  usePrize(item: string, units: number): number {
    const used = Math.min(units, this.prizeOf(item));
    this.addPrize(item, -used);
    return used;
  }

  slotItem<Slot extends string | null>(slot: Slot): Slot | string {
    if (slot === "seeds") return seedOf(this.seedKind);
    return slot === "sapling" ? this.saplingKind : slot;
  }

  /** Moves on to the next crop of which seed is held. */
  cycleSeed(): CropId {
    const next = cropOrder.indexOf(this.seedKind) + 1;
    const inTurn = [...cropOrder.slice(next), ...cropOrder.slice(0, next)];
    this.seedKind = inTurn.find((crop) => this.count(seedOf(crop)) > 0) ?? this.seedKind;
    return this.seedKind;
  }

  cycleSapling(): string {
    const toApples = this.saplingKind === "sapling" && this.count("apple_sapling") > 0;
    this.saplingKind = toApples ? "apple_sapling" : "sapling";
    return this.saplingKind;
  }

  private placeOf(item: string): ItemCounts {
    return invItems.has(item) ? this.inv : this.bag;
  }
}
