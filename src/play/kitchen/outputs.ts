// Where what was crafted or cooked goes, and how a run of batches is told.

import type { Chest } from "../../api/farm";
import { tackleKindOf } from "../../core/items/labels";
import type { Recipe } from "../../core/items/recipe-table";
import { inputsOf, outputsOf } from "../../core/items/recipes";
import { itemWeight } from "../../core/items/registry";
import { chestUnitWeight } from "../../core/items/stores";
import { totalOf } from "../../core/math";
import type { CraftingGame, StoresGame } from "./kitchen-game";
import { addToStore, chestRoom } from "./nearby";

export const noRoomText = "No room in your pack or nearby chests";

/** The pack if one batch fits once its inputs are out, else the first of the stores with room, else null. */
export function outputPlace({ farm }: StoresGame, stores: readonly Chest[], recipe: Recipe): Chest | "pack" | null {
  const goods = outputsOf(recipe).filter(([item]) => !tackleKindOf(item));
  const weight = totalOf(goods.map(([item, count]) => itemWeight(item) * count));
  const freed = totalOf(inputsOf(recipe).map(([item, count]) => itemWeight(item) * Math.min(count, farm.count(item))));
  if (weight <= farm.packRoom() + freed + 1e-6) return "pack";
  const storedWeight = totalOf(goods.map(([item, count]) => chestUnitWeight(item) * count));
  return stores.find((chest) => chestRoom(chest) + 1e-6 >= storedWeight) ?? null;
}

/** Hands over one batch. Only in the pack does it get prize marks; true when it got them. */
export function giveOutputs(
  { farm, fishing }: StoresGame,
  recipe: Recipe,
  place: Chest | "pack",
  prize = false,
): boolean {
  let marked = false;
  for (const [item, count] of outputsOf(recipe)) {
    const tackle = tackleKindOf(item);
    if (tackle) {
      fishing.giveBait(tackle, count);
    } else if (place !== "pack") {
      addToStore(place, item, count);
    } else {
      farm.add(item, count);
      if (prize) farm.addPrize(item, count);
      marked = prize;
    }
  }
  return marked;
}

/** Why a run ended early, to follow what it made. */
export function stopRemark(reason: string | null, asked: number): string {
  return reason && asked > 1 ? ` (${reason.toLowerCase()})` : "";
}

export function refuseRecipe({ hud, audio }: CraftingGame, reason: string): void {
  hud.message(reason);
  audio.play("deny");
}
