// Eating from the pack, by the player's hand or by the food bar's own hunger.
import { oneItem } from "../../core/items/counted";
import { itemDefs } from "../../core/items/registry";
import type { GameContext } from "../state";

const msBetweenMeals = 700;

/** True when it was eaten. Automatic eating keeps off the food that is reserved. */
export function eat(game: GameContext, item: string, { automatic = false } = {}): boolean {
  const { farm, player, hud } = game;
  const food = itemDefs[item];
  const held = farm.bag[item] ?? 0;
  // With a reserve of 2, automatic eating needs at least 3 in the bag; by hand even the last one
  // may go.
  if (!food?.eat || !food.fullness || held < 1 || (automatic && held <= game.foodReserve(item))) return false;
  // Refused without a word, since a held button asks again and again.
  if (performance.now() - game.ateAt < msBetweenMeals) return false;
  if (wantsNothing(game)) {
    if (!automatic) hud.message("You're already well fed.");
    return false;
  }

  // Stamped only once the meal is certain, so a refused attempt does not start the wait.
  game.ateAt = performance.now();
  farm.take(item, 1);
  // Only what is missing is healed: at health 95 a food worth 12 gives 5, and the message reports
  // that 5.
  const healed = Math.min(food.eat, 100 - player.health);
  player.health += healed;
  player.stamina = 100;
  const gained = game.nutrition.onEat(item);
  const winterNote = game.winter.onEat(item);
  for (const guide of [game.firstDay, game.onboarding, game.connections]) guide.note("eat", { item });

  const meal = `${automatic ? "Auto-ate" : "Ate"} ${oneItem(item)} from your bag.`;
  const health = healed >= 0.5 ? ` · Health +${Math.round(healed)}` : "";
  hud.message(`${meal} Food +${Math.round(gained)}${health}${winterNote ? `. ${winterNote}` : ""}`, 4);
  game.audio.play("eat");
  return true;
}

/**
 * All of it must hold at once. A farmer with full bars may still eat when cold or sick.
 */
function wantsNothing({ player, nutrition, winter }: GameContext): boolean {
  const full = player.health >= 100 && player.stamina >= 99 && nutrition.food >= 100;
  return full && winter.warm >= 85 && !winter.sick;
}
