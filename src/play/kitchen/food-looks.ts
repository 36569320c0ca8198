// How food looks on the board, in the pan, in the oven, on the plate and on the shelf. Colours are linear.

import type { Rgb } from "../../core/colour";
import { mixRgb } from "../../core/colour";
import { clamp01 } from "../../core/math";

export interface DishLook {
  model: string;
  colour: Rgb;
}

type ByItem<Value> = Readonly<Record<string, Value | undefined>>;

const look = (model: string, ...colour: Rgb): DishLook => ({ model, colour });

/** On the plate, and done. */
// biome-ignore format: table
export const dishLooks: ByItem<DishLook> = {
  tomato_soup: look("dish_bowl", 0.72, 0.16, 0.08), corn_chowder: look("dish_bowl", 0.95, 0.8, 0.38),
  pumpkin_soup: look("dish_bowl", 0.95, 0.52, 0.14), fish_chowder: look("dish_bowl", 0.93, 0.89, 0.76),
  venison_stew: look("dish_bowl", 0.42, 0.22, 0.1), pan_fish: look("dish_fish", 0.8, 0.45, 0.16),
  fish_tacos: look("dish_plate", 0.92, 0.78, 0.45), pancakes: look("dish_stack", 0.92, 0.7, 0.38),
  pumpkin_pie: look("dish_slice", 0.88, 0.48, 0.14), apple_pie: look("dish_slice", 0.9, 0.72, 0.4),
  carrot_cake: look("dish_slice", 0.78, 0.52, 0.28), strawberry_tart: look("dish_slice", 0.85, 0.2, 0.22),
  bread: look("dish_plate", 0.82, 0.6, 0.32), succotash: look("dish_plate", 0.85, 0.8, 0.32),
  cooked_venison: look("dish_plate", 0.4, 0.2, 0.12), cooked_rabbit: look("dish_plate", 0.62, 0.4, 0.22),
  cooked_turkey: look("dish_plate", 0.78, 0.55, 0.3),
};

/** These sizzle; all others simmer. */
// biome-ignore format: table
export const fryDishes: ReadonlySet<string> = new Set([
  "pan_fish", "fish_tacos", "pancakes", "cooked_venison", "cooked_rabbit", "cooked_turkey",
]);

// biome-ignore format: table
export const bakedGoods: ReadonlySet<string> = new Set(["bread", "pumpkin_pie", "apple_pie", "carrot_cake", "strawberry_tart"]);

/** Chopped. */
// biome-ignore format: table
export const vegColours: ByItem<Rgb> = {
  tomato: [0.85, 0.15, 0.1], potato: [0.93, 0.85, 0.6], corn: [0.98, 0.82, 0.25], pumpkin: [0.95, 0.55, 0.12],
  carrot: [0.95, 0.45, 0.1], bean: [0.35, 0.62, 0.25], strawberry: [0.85, 0.1, 0.14], apple: [0.95, 0.88, 0.6],
};

/** In the pan, and raw. */
export const panLooks: ByItem<DishLook> = {
  pan_fish: look("pan_fillet", 0.93, 0.82, 0.74),
  fish_tacos: look("pan_fillet", 0.93, 0.82, 0.74),
  pancakes: look("pan_cake", 0.98, 0.92, 0.7),
  succotash: look("chop_bits", 0.9, 0.88, 0.45),
  cooked_venison: look("pan_steak", 0.62, 0.12, 0.1),
};

// biome-ignore format: table
export const ovenLooks: ByItem<string> = {
  bread: "oven_loaf", carrot_cake: "oven_loaf", pumpkin_pie: "oven_pie", apple_pie: "oven_pie", strawberry_tart: "oven_pie",
  cooked_rabbit: "oven_roast", cooked_turkey: "oven_roast",
};

/** Raw. */
export const roastTints: ByItem<Rgb> = { cooked_rabbit: [0.92, 0.72, 0.66], cooked_turkey: [0.94, 0.8, 0.7] };

/** The fruit bowl shows the most plentiful; of equals, the first here. */
// biome-ignore format: table
export const fridgeBowlColours: Readonly<Record<string, Rgb>> = {
  carrot: [0.95, 0.45, 0.1], tomato: [0.85, 0.12, 0.08], strawberry: [0.85, 0.08, 0.12], apple: [0.75, 0.12, 0.1],
  pumpkin: [0.95, 0.5, 0.1],
};

// biome-ignore format: table
export const pantrySackColours: Readonly<Record<string, Rgb>> = {
  flour: [1, 0.98, 0.93], wheat: [0.88, 0.7, 0.32], corn: [1, 0.72, 0.12], bean: [0.36, 0.6, 0.26], potato: [0.74, 0.56, 0.34],
};

const burntColour: Rgb = [0.05, 0.04, 0.035];
/** The middle of the golden zone. */
const justDone = 0.68;

/** From raw to done, and on to black. */
export function donenessColour(raw: Rgb, done: Rgb, doneness: number): Rgb {
  if (doneness <= justDone) return mixRgb(raw, done, clamp01(doneness / justDone) ** 0.8);
  return mixRgb(done, burntColour, clamp01((doneness - justDone) / (1 - justDone)) ** 1.6);
}
