// The colours that furniture comes in, by model name. A model that is not listed keeps its own.

import { palette, type Rgb } from "../../core/colour";
import { spatialHash3 } from "../../core/hash";
import { pickWrapped } from "../../core/math";

export const blankets = palette("#a33b3b #3f6e8f #5d7a45 #c9a24a #7a5aa0 #d88a8a");

// biome-ignore format: table
const childrensBlankets: readonly Rgb[] = [[0.55, 0.32, 0.5], [0.28, 0.48, 0.66], [0.75, 0.42, 0.24], [0.34, 0.56, 0.36]];

export const furnitureTints: Readonly<Record<string, readonly Rgb[] | undefined>> = {
  chair: palette("#a33b3b #3f6e8f #5d7a45 #8a6a9a #c9a24a #9a7446"),
  sofa: palette("#4f6e8f #7a4a3a #5d7a45 #8a8078 #6a4f7a #a0703a"),
  bed: blankets,
  bed2: blankets,
  potted_plant: palette("#b5653a #e6e2da #3f6e8f #b5653a #8a5a3a"),
  lily_pad: palette("#f4f0f4 #f2b8c8 #f4f0f4"),
  bookcase: palette("#b08a5a #6e4b33 #93553a #c9a06a #e9e4d8 #a9b9a0 #56463a #8a6a4a"),
  cabinet: palette("#ece4cf #f0eee8 #a7b8a2 #e6d6a2 #a9c4c4 #8193a8 #c9a06a #d9c3a5"),
  counter_shop: palette("#8a6440 #6e4b33 #a07a4a #5a4230 #b08a5a"),
  sofa2: palette("#7a8f6e #a4553f #4f6a8a #c2a46a #8a6f8f #6e5a4a #b9b0a0 #3f5f5a"),
  desk: palette("#7a3e2a #5e3f2a #8a6440 #6a4a36 #94603e #4e3a2c"),
};

/** Each of the player's children keeps one colour. */
export function childsBlanket(id: number): Rgb {
  return pickWrapped(childrensBlankets, id);
}

/** Picks the tint that the loose pieces of one chunk and level share. */
export function chunkColourCode(x: number, y: number, z: number): number {
  return spatialHash3((x >> 4) + 7, (z >> 4) + 3, y);
}
