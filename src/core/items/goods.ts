// The goods catalogue: everything that the town prices, buys, sells or hauls away, by the item's own key.

import { type CraftedRow, craftedGoodRows, huntGoodRows, inputResaleBuyers, workshopGoodRows } from "./crafted-goods";
import type { BuyerToken, CraftedGood, GoodDef } from "./good-def";
import {
  type InputKey,
  inputGoods,
  type ProduceKey,
  produceGoods,
  type ResourceKey,
  resourceGoods,
} from "./imported-goods";
import { inSentence } from "./labels";

const lastResort = "firm:supermarket";

export const produceKeys = Object.keys(produceGoods) as readonly ProduceKey[];
export const inputKeys = Object.keys(inputGoods) as readonly InputKey[];
export const resourceKeys = Object.keys(resourceGoods) as readonly ResourceKey[];
export const seedItems: readonly InputKey[] = inputKeys.filter((key) => key.startsWith("seed_"));
export const resellableInputKeys: readonly InputKey[] = [...inputResaleBuyers.keys()];
export const craftedGoodKeys = Object.keys(workshopGoodRows) as readonly (keyof typeof workshopGoodRows)[];
export const huntGoodKeys: readonly string[] = Object.keys(huntGoodRows);
export const extraCraftedKeys: readonly string[] = Object.keys(craftedGoodRows);

/** Without a prototype, so that no key finds "constructor". For a known kind, read `produceGoods` and its like. */
export const goodsCatalog: Readonly<Record<string, GoodDef | undefined>> = buildCatalog();

/** The market's name of a good, or the key itself. */
export function goodLabel(item: string): string {
  return goodsCatalog[item]?.label ?? item;
}

/** The same, inside a sentence. */
export function goodWords(item: string): string {
  return inSentence(goodLabel(item));
}

/** Dollars for a unit in ordinary times; 0 for what the town does not trade. */
export function basePrice(item: string): number {
  return goodsCatalog[item]?.base ?? 0;
}

function buildCatalog(): Record<string, GoodDef> {
  const catalog: Record<string, GoodDef> = Object.assign(Object.create(null), produceGoods, inputGoods, resourceGoods);
  for (const [key, row] of Object.entries<CraftedRow>({ ...workshopGoodRows, ...huntGoodRows, ...craftedGoodRows })) {
    catalog[key] = craftedGood(row);
  }
  for (const [key, buyers] of inputResaleBuyers) catalog[key] = { ...inputGoods[key], resell: withLastResort(buyers) };
  return catalog;
}

function craftedGood([label, unit, base, absorb, buyers, food, trash]: CraftedRow): CraftedGood {
  const good: CraftedGood = { kind: "crafted", label, unit, base, absorb, buyers };
  if (food) good.food = true;
  if (trash) good.trash = trash;
  else good.buyers = withLastResort(buyers);
  return good;
}

/** The supermarket takes anything but junk when nobody else will. */
function withLastResort(buyers: readonly BuyerToken[]): readonly BuyerToken[] {
  return buyers.includes(lastResort) ? buyers : [...buyers, lastResort];
}
