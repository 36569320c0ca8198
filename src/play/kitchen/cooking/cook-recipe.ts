// Turning ingredients into a dish: from the pack, the stores in reach and the fishing cooler. Prize produce and fish
// in good shape make a prize dish, unless the cook's own hand decides.

import type { SoundName } from "../../../api/audio";
import type { CoolerFish } from "../../../api/fishing-journal";
import type { CookOptions, Nearby, StoveStation } from "../../../api/kitchen";
import { formatWeight } from "../../../core/fish/measures";
import { canSellFish } from "../../../core/fish/sale";
import { speciesById } from "../../../core/fish/species";
import { countedItem, oneItem } from "../../../core/items/counted";
import { tackleKindOf } from "../../../core/items/labels";
import type { Recipe } from "../../../core/items/recipe-table";
import type { RecipeLine } from "../../../core/items/recipes";
import { inputsOf, outputsOf, unitsUsed } from "../../../core/items/recipes";
import { prizeCrops } from "../../../core/items/registry";
import { isOneOf } from "../../../core/json";
import { fryDishes } from "../food-looks";
import type { CraftingGame } from "../kitchen-game";
import { countNearby, nearbyStations, prizeNearby, takeNearby, usePrizeNearby } from "../nearby";
import { giveOutputs, noRoomText, outputPlace, refuseRecipe, stopRemark } from "../outputs";

/** The condition from which a fish is in good shape. */
const freshFishMark = 0.8;

interface Cooked {
  portions: number;
  prizePortions: number;
  /** The last that was used. */
  fish: CoolerFish | null;
}

/** Those in good shape first, and then the lightest. */
function cookableFish({ fishing, sim }: CraftingGame): CoolerFish[] {
  return fishing.J.cooler
    .filter((fish) => !fish.variant && canSellFish(fish, sim.fishery.advisory, sim.time.day))
    .sort((a, b) => Number(isFresh(b)) - Number(isFresh(a)) || a.w - b.w);
}

export function availableToCook(game: CraftingGame, nearby: Nearby, item: string): number {
  return item === "fish" ? cookableFish(game).length : countNearby(game, nearby, item);
}

export function missingInput(game: CraftingGame, nearby: Nearby, recipe: Recipe): string | null {
  return inputsOf(recipe).find(([item, count]) => availableToCook(game, nearby, item) < count)?.[0] ?? null;
}

/** Only fish and produce are judged, so bread is never a prize by its flour. */
export function ingredientsArePrize(game: CraftingGame, nearby: Nearby, recipe: Recipe): boolean {
  const judged = inputsOf(recipe).filter(([item]) => item === "fish" || isOneOf(prizeCrops, item));
  const isPrize = ([item, count]: RecipeLine) =>
    item === "fish" ? cookableFish(game).some(isFresh) : prizeNearby(game, nearby, item) >= count;
  return judged.length > 0 && judged.every(isPrize);
}

/** What came of an order: it is done, and `tell` says so to the player. */
export interface CookedOrder {
  made: number;
  tell(): void;
}

/** The caller lights the stove. */
export function cookRecipe(
  game: CraftingGame,
  recipe: Recipe,
  asked: number,
  station: StoveStation,
  options: CookOptions = {},
): CookedOrder {
  const nearby = nearbyStations(game, station);
  const cooked: Cooked = { portions: 0, prizePortions: 0, fish: null };
  let reason: string | null = null;
  while (cooked.portions < asked && !reason) reason = cookPortion(game, nearby, recipe, options, cooked);
  const { portions } = cooked;
  if (portions === 0) return { made: 0, tell: () => reason && refuseRecipe(game, reason) };
  if (options.burnt) return { made: 0, tell: () => game.hud.message("Burnt black. That one's for the compost.") };

  game.sim.report({ type: "craft", item: recipe.id, qty: portions, x: station.x, z: station.z });
  for (const [item, count] of outputsOf(recipe)) {
    if (!tackleKindOf(item)) game.connections.note("cook", { item, qty: count * portions });
  }
  const tell = () => {
    game.audio.play(cookingSound(recipe));
    game.hud.message(cookedText(recipe, cooked) + stopRemark(reason, asked));
  };
  return { made: portions, tell };
}

export function cookingSound(recipe: Recipe): SoundName {
  return fryDishes.has(recipe.id) ? "sizzle" : "simmer";
}

/** Answers why the portion could not be cooked, in which case nothing was used. */
function cookPortion(
  game: CraftingGame,
  nearby: Nearby,
  recipe: Recipe,
  options: CookOptions,
  cooked: Cooked,
): string | null {
  const missing = missingInput(game, nearby, recipe);
  if (missing) {
    const needed = countedItem(unitsUsed(recipe, missing), missing);
    return `Needs ${needed}${missing === "fish" ? " from your cooler" : ""}`;
  }
  const ownStores = nearby.chests.filter((chest) => !chest.home);
  const place = outputPlace(game, ownStores, recipe);
  if (!place) return noRoomText;

  const prizeIngredients = ingredientsArePrize(game, nearby, recipe);
  for (const [item, count] of inputsOf(recipe)) {
    if (item === "fish") {
      cooked.fish = takeBestFish(game);
      continue;
    }
    if (prizeIngredients && isOneOf(prizeCrops, item)) usePrizeNearby(game, nearby, item, count);
    takeNearby(game, nearby, item, count);
  }
  cooked.portions++;
  if (!options.burnt && giveOutputs(game, recipe, place, options.prize ?? prizeIngredients)) cooked.prizePortions++;
  return null;
}

function takeBestFish(game: CraftingGame): CoolerFish {
  const { cooler } = game.fishing.J;
  return cooler.splice(cooler.indexOf(cookableFish(game)[0]), 1)[0];
}

function isFresh(fish: CoolerFish): boolean {
  return (fish.h ?? 1) >= freshFishMark;
}

function cookedText(recipe: Recipe, { portions, prizePortions, fish }: Cooked): string {
  const [[dish, count]] = outputsOf(recipe);
  const units = count * portions;
  let text = `Cooked ${units === 1 ? oneItem(dish) : countedItem(units, dish)}`;
  if (prizePortions > 0)
    text += prizePortions === portions ? ", prize quality" : `, ${prizePortions} of them prize quality`;
  if (fish && portions === 1) {
    text += ` (your ${speciesById.get(fish.species)?.name.toLowerCase() ?? "fish"}, ${formatWeight(fish.w)})`;
  }
  return text;
}
