// Every sound that can be asked for by name. The compiler sees to it that no name lacks its recipe.

import type { SoundName, SoundOptions } from "../../api/audio";
import { isFiniteNumber, ownValue } from "../../core/json";
import type { SoundGraph } from "../graph";
import { animalSounds } from "./animals";
import { bodySounds } from "./body";
import type { Recipe } from "./cue";
import { Cue } from "./cue";
import { interfaceSounds } from "./interface";
import { kitchenSounds } from "./kitchen";
import { lakeSounds } from "./lake";
import { townAndSkySounds } from "./town";
import { workSounds } from "./work";

export const namedSounds: Readonly<Record<SoundName, Recipe>> = {
  ...workSounds,
  ...bodySounds,
  ...interfaceSounds,
  ...kitchenSounds,
  ...townAndSkySounds,
  ...animalSounds,
  ...lakeSounds,
};

export function playNamed(graph: SoundGraph, name: SoundName, options: SoundOptions): void {
  try {
    ownValue(namedSounds, name)?.(new Cue(graph), withoutBadNumbers(options));
  } catch {
    // A sound that cannot be made is no reason to lose the frame.
  }
}

/** What is not a finite number counts as not given. */
function withoutBadNumbers(options: SoundOptions): SoundOptions {
  const sound = { ...options };
  for (const key of ["vol", "dist", "pan", "n", "len"] as const)
    if (!isFiniteNumber(sound[key])) sound[key] = undefined;
  return sound;
}
