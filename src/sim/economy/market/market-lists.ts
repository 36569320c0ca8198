// The goods as the stand and the shop list them.

import type { CraftedEntry, GoodEntry, ShopEntry } from "../../../api/market";
import {
  craftedGoodKeys,
  extraCraftedKeys,
  goodLabel,
  goodsCatalog,
  huntGoodKeys,
  inputKeys,
  produceKeys,
  resellableInputKeys,
} from "../../../core/items/goods";
import { inputGoods, produceGoods } from "../../../core/items/imported-goods";
import { onlyTools } from "../../../core/items/registry";
import { isOneOf } from "../../../core/json";
import type { SimContext } from "../../kernel/context";
import { buyerFor } from "./buyers";
import { disposalFee, junkFee, trashHauler } from "./disposal";
import { sellPrice } from "./price";

/** Rods come from the tackle counter instead. */
export function catalog(): ShopEntry[] {
  return inputKeys
    .filter((item) => item !== "fishing_rod")
    .map((item) => {
      const { label, desc, category } = inputGoods[item];
      return { item, label, desc, category };
    });
}

export function produceList(): GoodEntry[] {
  return produceKeys.map((item) => ({ item, label: produceGoods[item].label, unit: produceGoods[item].unit }));
}

export function craftedList(ctx: SimContext): CraftedEntry[] {
  const items = [...craftedGoodKeys, ...huntGoodKeys, ...extraCraftedKeys, ...resellableInputKeys];
  const forSale = items.filter((item) => !isOneOf(onlyTools, item));
  return forSale.map((item) => {
    const buyer = buyerFor(ctx, item)?.name ?? null;
    const isJunk = !buyer && junkFee(item) > 0;
    const trash = isJunk ? { fee: disposalFee(ctx, item), hauler: trashHauler(ctx).name } : null;
    return { item, label: goodLabel(item), unit: goodsCatalog[item]?.unit, buyer, price: sellPrice(ctx, item), trash };
  });
}
