// Drawing a fridge and a pantry with what they hold.

import type { ItemCounts } from "../../api/farm";
import type { Rgb } from "../../core/colour";
import { itemDefs } from "../../core/items/registry";
import { meatItems } from "../../core/items/stores";
import { fridgeDoorSpot, fridgeShelfSpots, pantryBins, pantryShelfHeights } from "../../models/kitchen/anchors";
import { bakedGoods, dishLooks, fridgeBowlColours, ovenLooks, pantrySackColours } from "./food-looks";
import { type ApplianceDrawing, frameOrigin } from "./stove/appliance-frame";

type ShelfEntry = [spot: keyof typeof fridgeShelfSpots, model: string, tint: Rgb];

/** The door's angle from which the bulb is lit and the food is seen. */
const ajar = 0.05;
const litBulb: Rgb = [1.4, 1.32, 1.1];
const unlitBulb: Rgb = [0.04, 0.04, 0.04];
const untinted: Rgb = [1, 1, 1];
/**
 * Worked out once, as the bins do not move. Each sack's turn comes from its shelf and x, so sacks
 * face different ways but stay the same from frame to frame.
 */
const sacks = Object.entries(pantryBins).map(([item, { x, shelf }]) => ({
  item,
  model: item === "wheat" || item === "flour" ? "sack" : "sack_lumpy",
  point: [x, pantryShelfHeights[shelf], -0.03] as const,
  turn: 0.9 * shelf + 4 * x,
}));

export function drawFridge(drawing: ApplianceDrawing, tall: boolean, doorAngle: number, items?: ItemCounts): void {
  drawing.add(tall ? "fridge" : "fridge_small", frameOrigin, doorAngle > ajar ? litBulb : unlitBulb);
  drawing.add(tall ? "fridge_door" : "fridge_door_small", fridgeDoorSpot, null, doorAngle);
  // Food is drawn only in the tall fridge, with the door ajar and its contents known.
  if (!tall || doorAngle < ajar || !items) return;
  for (const [spot, model, tint] of fridgeShelf(items)) drawing.add(model, fridgeShelfSpots[spot], tint);
}

export function drawPantry(drawing: ApplianceDrawing, items?: ItemCounts): void {
  drawing.add("pantry", frameOrigin);
  for (const { item, model, point, turn } of sacks) {
    const count = items?.[item] ?? 0;
    // A sack grows with its stock up to 30 units: 15 give a scale of 0.89, 30 or more give 1. An
    // empty bin draws nothing.
    if (count > 0) drawing.add(model, point, pantrySackColours[item], turn, 0, 0.78 + 0.22 * Math.min(1, count / 30));
  }
}

/**
 * Picks at most one entry per spot, so the shelf shows which kinds of food are held, not how much.
 */
export function fridgeShelf(items: ItemCounts): ShelfEntry[] {
  const count = (item: string) => items[item] ?? 0;
  // Sorting changes the array in place, so callers must pass a fresh one, as both do here. Ties
  // keep their listed order, and undefined comes back when none is in stock.
  const mostOf = (kinds: string[]) => kinds.sort((a, b) => count(b) - count(a)).find((item) => count(item) > 0);
  const held = Object.keys(items).filter((item) => count(item) > 0);
  // Cheese and baked goods have spots of their own, so they do not also put a pot on the shelf.
  const isPotFood = (item: string) => itemDefs[item]?.cat === "food" && item !== "cheese" && !bakedGoods.has(item);
  const fruit = mostOf(Object.keys(fridgeBowlColours));
  const baked = mostOf(held.filter((item) => bakedGoods.has(item)));

  const shelf: ShelfEntry[] = [];
  if (fruit) shelf.push(["bowl", "frc_bowl", fridgeBowlColours[fruit]]);
  if (held.some((item) => meatItems.has(item))) shelf.push(["meat", "frc_meat", untinted]);
  if (held.some(isPotFood)) shelf.push(["pot", "frc_pot", untinted]);
  // A baked item without its own look still appears, as an untinted pie.
  if (baked) shelf.push(["pie", ovenLooks[baked] ?? "oven_pie", dishLooks[baked]?.colour ?? untinted]);
  if (count("milk") > 0) shelf.push(["milk", "frc_milk", untinted]);
  if (count("cheese") > 0) shelf.push(["cheese", "frc_cheese", untinted]);
  return shelf;
}
