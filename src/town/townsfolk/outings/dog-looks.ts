// How each citizen's dog looks.

import type { Dog } from "../../../api/people";
import type { DogLook } from "../../../api/town";
import type { Rgb } from "../../../core/colour";
import { hexToLinear } from "../../../core/colour";
import { pairHashU32 } from "../../../core/hash";
import { pickWrapped } from "../../../core/math";
import { dogShapes } from "../../../models/animals/dogs/dog-shapes";

export interface WalkedDog extends DogLook {
  breed: Dog["breed"];
  /** The main and the second coat, and the collar. */
  t1: Rgb;
  t2: Rgb;
  col: Rgb;
  scale: number;
}

// biome-ignore format: table
const collarColours = ["#b3302a", "#2d55a8", "#2f7a46", "#d9772a", "#6a3a8a", "#1f1f22"];

// biome-ignore format: table
const dogCoats: Record<Dog["breed"], readonly (readonly [main: string, second: string, label: string])[]> = {
  retriever: [
    ["#c99447", "#dfb575", "golden retriever"], ["#1d1a18", "#1d1a18", "black Lab"],
    ["#5a3a22", "#5a3a22", "chocolate Lab"], ["#e0c08a", "#ead2a6", "yellow Lab"],
  ],
  collie: [
    ["#1c1a19", "#eee8de", "border collie"], ["#a5652f", "#f0eadf", "sable collie"],
    ["#7b8086", "#eee8de", "blue merle collie"], ["#8a4a26", "#eee8de", "red collie"],
  ],
  terrier: [
    ["#d6bb88", "#e8d7b2", "wheaten terrier"], ["#262220", "#a86f3d", "black-and-tan terrier"],
    ["#ece8df", "#ece8df", "white terrier"], ["#8a8884", "#b8b2a8", "scruffy grey terrier"],
  ],
};

export function lookOfDog(ownerId: number, { name, breed, coat, he }: Dog): WalkedDog {
  const [main, second, label] = dogCoats[breed][coat];
  const col = hexToLinear(pickWrapped(collarColours, pairHashU32(ownerId, 73)));
  return {
    name,
    breed,
    he: he === 1,
    label,
    t1: hexToLinear(main),
    t2: hexToLinear(second),
    col,
    scale: dogShapes[breed].scale,
  };
}
