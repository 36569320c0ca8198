// Making things by hand, at a workbench and at a furnace, from the pack and the stores in reach. A furnace burns whole
// units of fuel and banks the heat that is left; its smoke goes into the town's air.

import type { Cell } from "../../api/farm";
import type { Nearby, SmokeNote } from "../../api/kitchen";
import { plusMinus, randomIn } from "../../core/chance";
import { countedItem, oneItem } from "../../core/items/counted";
import type { Fuel } from "../../core/items/fuels";
import { fuelFor, fuels } from "../../core/items/fuels";
import { itemWords } from "../../core/items/labels";
import type { Recipe } from "../../core/items/recipe-table";
import { inputsOf, outputsOf, unitsUsed } from "../../core/items/recipes";
import { particleKinds } from "../../engine/particles/kinds";
import type { CraftingGame, StoresGame } from "./kitchen-game";
import { countNearby, nearbyStations, takeNearby } from "./nearby";
import { giveOutputs, noRoomText, outputPlace, refuseRecipe, stopRemark } from "./outputs";

/**
 * The order matters for "auto": callers burn the first usable entry.
 */
const cleanestFuelsFirst = ["charcoal", "coal", "logs", "planks"];
const furnaceSmokeColour = [0.35, 0.34, 0.33, 0.7];
const smokeWords = { hv: "heavy", md: "some", lt: "light" };

interface Fumes {
  co2: number;
  smoke: number;
}

/** What the recipe itself needs of a fuel is not there to be burned. */
function usableFuels(game: StoresGame, nearby: Nearby, recipe: Recipe, choice: string): Fuel[] {
  // A name that fuelFor does not know drops out, leaving an empty list instead of an error.
  return (choice === "auto" ? cleanestFuelsFirst : [choice])
    .flatMap((item) => fuelFor(item) ?? [])
    .filter(({ item }) => countNearby(game, nearby, item) > unitsUsed(recipe, item));
}

/**
 * Gives the first obstacle found, or null, and takes nothing. It asks for only one usable unit of
 * fuel, so a batch that needs more can still run out in craftBatch.
 */
export function craftBlocker(game: StoresGame, nearby: Nearby, recipe: Recipe, choice: string): string | null {
  const { farm } = game;
  if (recipe.at === "bench" && !nearby.bench) return "Needs a workbench nearby";
  if (recipe.at === "furnace" && !nearby.furnace) return "Needs a furnace nearby";
  if (recipe.once && farm.count(outputsOf(recipe)[0][0]) > 0) return "You have one";
  if (recipe.needs && farm.count(recipe.needs) <= 0) return `Needs ${oneItem(recipe.needs)} first`;
  for (const [item, count] of inputsOf(recipe)) {
    if (countNearby(game, nearby, item) < count) return `Needs ${countedItem(count, item)}`;
  }
  // Banked heat that covers the recipe makes fuel unnecessary.
  const cold = recipe.heat !== undefined && farm.heat < recipe.heat;
  if (cold && usableFuels(game, nearby, recipe, choice).length === 0) return "No fuel: coal, charcoal, logs or planks";
  return null;
}

/**
 * Makes up to the wanted number of batches and returns how many came out. Stations are looked up
 * once, but the blocker runs again before each batch because the one before used up goods. Fumes
 * add up over the batches and go out as one emission.
 */
export function craftRecipe(game: CraftingGame, recipe: Recipe, batches: number, choice = "auto"): number {
  const nearby = nearbyStations(game);
  const fumes = { co2: 0, smoke: 0 };
  let made = 0;
  let reason: string | null = null;
  while (made < batches && !reason) {
    reason = craftBlocker(game, nearby, recipe, choice) ?? craftBatch(game, nearby, recipe, choice, fumes);
    if (!reason) made++;
  }
  // With no batches asked for there is no reason either, so it returns 0 silently.
  if (made === 0) {
    if (reason) refuseRecipe(game, reason);
    return 0;
  }

  // A recipe tied to neither station is placed where the player stands, and puffs no smoke.
  const station = recipe.at === "furnace" || recipe.at === "bench" ? nearby[recipe.at] : null;
  const { x, z } = station ?? { x: game.player.pos[0], z: game.player.pos[2] };
  if (fumes.co2 > 0 || fumes.smoke > 0) {
    game.sim.addEmission(x, z, { co2: 0.5 * fumes.co2, aqi: 0.6 * fumes.smoke }, 1);
    if (station) puffSmoke(game, station, fumes.smoke);
  }
  game.sim.report({ type: "craft", item: recipe.id, qty: made, x, z });
  game.audio.play(recipe.at === "furnace" ? "break" : "click");
  const [[product, count]] = outputsOf(recipe);
  game.hud.message(`Made ${countedItem(count * made, product)}${stopRemark(reason, batches)}`);
  return made;
}

/** It tells the fuel's whole share, whatever heat is banked. */
export function craftSmokeNote(game: StoresGame, nearby: Nearby, recipe: Recipe, choice: string): SmokeNote {
  if (!recipe.heat) return { txt: "No smoke", cls: "lt" };
  // The note still needs a fuel when none is usable, so it falls back to the chosen one and then
  // to the first in the table.
  const fuel = usableFuels(game, nearby, recipe, choice).at(0) ?? fuelFor(choice) ?? fuels[0];
  const co2 = recipe.heat * fuel.co2;
  const smoke = recipe.heat * fuel.smoke + (recipe.smoke ?? 0);
  const cls = smoke >= 1.5 ? "hv" : smoke >= 0.4 ? "md" : "lt";
  // Small amounts keep two decimals: 0.42 stays "0.42", while 1.26 becomes "1.3".
  const kilograms = co2.toFixed(co2 < 0.95 ? 2 : 1);
  return { txt: `${kilograms} kg CO₂, ${smokeWords[cls]} smoke (${itemWords(fuel.item)}: ${fuel.note})`, cls };
}

/** Answers why the batch could not be made. Fuel that was burned for it stays banked as heat. */
function craftBatch(game: StoresGame, nearby: Nearby, recipe: Recipe, choice: string, fumes: Fumes): string | null {
  const { farm } = game;
  // Room is found before anything is burned or taken, so a full store costs nothing.
  const place = outputPlace(game, nearby.chests, recipe);
  if (!place) return noRoomText;
  const heat = recipe.heat ?? 0;
  // Burns one unit at a time until the bank covers the batch. With 1 banked, 5 needed and 3 per
  // unit, two units bring it to 7 and 2 remain afterwards. The fuel is chosen anew each time, so
  // "auto" moves on when one kind runs out.
  while (heat > 0 && farm.heat < heat) {
    const fuel = usableFuels(game, nearby, recipe, choice).at(0);
    if (!fuel) return "Out of fuel";
    takeNearby(game, nearby, fuel.item, 1);
    farm.heat += fuel.heat;
    fumes.co2 += fuel.heat * fuel.co2;
    fumes.smoke += fuel.heat * fuel.smoke;
  }
  // Ingredients go only after the heat is secured, so running out of fuel leaves them untouched.
  for (const [item, count] of inputsOf(recipe)) takeNearby(game, nearby, item, count);
  // The loop above ensures the bank holds at least this much, so it cannot go below zero.
  farm.heat -= heat;
  fumes.smoke += recipe.smoke ?? 0;
  giveOutputs(game, recipe, place);
  return null;
}

function puffSmoke({ particles }: CraftingGame, { x, y, z }: Cell, smoke: number): void {
  // Smoke of 1.5 gives 7 puffs; the cap of 30 is reached at 13.
  for (let puff = 0; puff < Math.min(30, 4 + 2 * smoke); puff++) {
    // biome-ignore format: place, velocity, look
    particles.spawn(
      particleKinds.mote, x + 0.5 + plusMinus(0.3), y + 1.2, z + 0.5 + plusMinus(0.3),
      plusMinus(0.2), randomIn(1, 2), plusMinus(0.2),
      2.5, 0.12, 0.2, furnaceSmokeColour,
    );
  }
}
