// How each dish is cooked by hand: its steps, their timing, and what counts as good.

export type CookStep = "chop" | "mix" | "stir" | "simmer" | "flip" | "fry" | "bake";

const soup = ["chop", "stir", "simmer"] as const;
const pastry = ["mix", "bake"] as const;

/** A dish without a plan can only be cooked at once. */
// biome-ignore format: table
export const cookPlans: Readonly<Record<string, readonly CookStep[] | undefined>> = {
  pan_fish: ["flip", "fry"], fish_tacos: ["chop", "fry"], pancakes: ["mix", "flip", "fry"], succotash: ["chop", "fry"],
  cooked_venison: ["flip", "fry"], cooked_rabbit: ["bake"], cooked_turkey: ["bake"],
  tomato_soup: soup, corn_chowder: soup, pumpkin_soup: soup, fish_chowder: soup, venison_stew: soup,
  bread: pastry, pumpkin_pie: pastry, apple_pie: pastry, carrot_cake: pastry, strawberry_tart: pastry,
};

/** A step is either so many taps on the beat, or one press in the seconds that the food takes to turn to cinders. */
export const tapCounts: Readonly<Partial<Record<CookStep, number>>> = { chop: 3, mix: 2, stir: 2 };
export const stepSeconds: Readonly<Partial<Record<CookStep, number>>> = { flip: 3.3, fry: 3, simmer: 3.6, bake: 3.9 };

export const donenessZones = { gold: [0.62, 0.74], good: [0.5, 0.84], burns: 0.93 } as const;

/** The marker's way across the bar and back. */
export const beatSeconds = 1.7;
/** How far from the bar's middle a tap may be. */
export const beatZones = { gold: 0.09, good: 0.24 };
