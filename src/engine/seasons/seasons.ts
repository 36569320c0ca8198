// The year of the broadleaf trees: they leaf out, colour, drop and stand bare, each species and each tree on its own
// schedule. One table drives it. The shaders get the same table, and their twins of `leafPhaseOf` and
// `autumnColourOf` stand in shaders/plants/leaf-phase.glsl. Times are in seasons.

import { blockIds } from "../../core/blocks/registry";
import { hexToLinear, mixRgb, type Rgb } from "../../core/colour";
import { seasonHash } from "../../core/hash";
import { clamp, smoothstep, wrapIndex } from "../../core/math";

export interface TreeSpecies {
  /** When the earliest tree starts to colour, counted from the start of autumn. */
  s0: number;
  /** How much later the latest tree starts. */
  spread: number;
  /** How long the change from green to brown takes. */
  dur: number;
  /** The share of `dur` after which leaves start to fall. */
  dropAt: number;
  /** How long they fall. */
  dropLen: number;
  /** The share of leaves that hangs on dry through the winter. */
  keep: number;
  /** When the earliest tree leafs out, counted from the start of the year's run (`-winterCarry`). */
  sp0: number;
  /** How much later the latest tree leafs out. */
  spSpread: number;
  /** The leaves at the colour stages 0.3, 0.65 and 1. */
  c: readonly [Rgb, Rgb, Rgb];
  /** The bare twigs. */
  twig: Rgb;
}

// biome-ignore format: table
export const treeSpecies: readonly TreeSpecies[] = [
  { s0: 0,     spread: 0.4,  dur: 0.4,  dropAt: 0.7,  dropLen: 0.32, keep: 0,    sp0: 0.06, spSpread: 0.3,  ...colours("#9c9a42", "#bc9836", "#90743e", "#463730") }, // birch
  { s0: 0.05,  spread: 0.4,  dur: 0.4,  dropAt: 0.75, dropLen: 0.3,  keep: 0,    sp0: 0.1,  spSpread: 0.3,  ...colours("#aa9e3a", "#cc962e", "#966836", "#504b44") }, // birch, second kind
  { s0: 0.15,  spread: 0.45, dur: 0.45, dropAt: 0.8,  dropLen: 0.35, keep: 0.14, sp0: 0.18, spSpread: 0.3,  ...colours("#8a8840", "#9c5c36", "#6c4a30", "#463a30") }, // broadleaf, class 0
  { s0: 0.1,   spread: 0.45, dur: 0.45, dropAt: 0.75, dropLen: 0.35, keep: 0.05, sp0: 0.15, spSpread: 0.3,  ...colours("#9c9038", "#b26e36", "#785234", "#4a3d32") }, // broadleaf, class 1
  { s0: -0.05, spread: 0.45, dur: 0.4,  dropAt: 0.7,  dropLen: 0.3,  keep: 0,    sp0: 0.08, spSpread: 0.3,  ...colours("#b48a34", "#a23e28", "#683224", "#463830") }, // broadleaf, class 2
  { s0: 0.35,  spread: 0.35, dur: 0.4,  dropAt: 0.65, dropLen: 0.3,  keep: 0,    sp0: 0,    spSpread: 0.22, ...colours("#94a046", "#b6ac48", "#8a7c46", "#5e5232") }, // willow, plants of class 3
  { s0: 0.35,  spread: 0.3,  dur: 0.5,  dropAt: 0.9,  dropLen: 0.3,  keep: 0.88, sp0: 0.12, spSpread: 0.25, ...colours("#7c7a36", "#9a6034", "#865a38", "#463a30") }, // leaves with no trunk near
  { s0: 0,     spread: 0.4,  dur: 0.45, dropAt: 0.8,  dropLen: 0.4,  keep: 0.55, sp0: 0.1,  spSpread: 0.35, ...colours("#9c8c32", "#aa662c", "#6c4c2e", "#6c4c2e") }, // fern
];

export const looseLeafSpecies = 6;
export const fernSpecies = 7;

/** Each species' share of the broadleaf woods. */
export const forestWeights: readonly number[] = [0.12, 0.04, 0.3, 0.2, 0.2, 0.08, 0, 0];
export const summerGreen = linearColour("#5f8a3c");
export const bareBranchColour = linearColour("#6a5e52");

/** The end of winter that counts as negative year positions, so that leaf-out is one unbroken run. */
export const winterCarry = 0.55;
const autumnStart = 2;
const leafOutLength = 0.35;

/** A leaf key is class x `leafSchedules` + schedule (0 to 59), or one of the two keys below. It rides in six bits. */
export const leafSchedules = 15;
export const fernLeafKey = 61;
/** A leaf block with no trunk near. */
export const looseLeafKey = 62;

/** The `vegetation` graphics value. Chunks have to be meshed again after a change. */
export const foliageDetail = { level: 1 };

/** A hex colour as linear floats, to the four decimals with which the shaders get it. */
function linearColour(hex: string): Rgb {
  const [red, green, blue] = hexToLinear(hex).map((channel) => Math.round(channel * 1e4) / 1e4);
  return [red, green, blue];
}

/** Seasons since the start of spring, from -0.55 up to 3.45. */
export function yearPosition(sim: { readonly time: { readonly totalHours: number } }): number {
  const seasons = wrapIndex(sim.time.totalHours / 24, 28) / 7;
  return seasons >= 4 - winterCarry ? seasons - 4 : seasons;
}

/** The leaf key that all leaves of one trunk share. */
export function treeLeafKey(trunk: { x: number; z: number; willow: boolean }, birch: boolean): number {
  const { x, z } = trunk;
  let leafClass = 3;
  if (birch) {
    leafClass = seasonHash(x, z, 12) < 0.22 ? 3 : 0;
  } else if (!trunk.willow) {
    leafClass = broadleafClass(seasonHash(x, z, 13));
  }
  return leafKey(leafClass, seasonHash(x, z, 11));
}

/** The leaf key of a leafy plant (a fern, bush or young tree) in a column. */
export function plantLeafKey(x: number, z: number, block: number): number {
  if (block === blockIds.fern) return fernLeafKey;
  const roll = seasonHash(x, z, 14);
  return leafKey(roll < 0.8 ? broadleafClass(roll) : 3, seasonHash(x, z, 15));
}

/** The row of `treeSpecies` for a leaf key. */
export function leafSpecies(key: number, birch: boolean): number {
  if (key === looseLeafKey) return looseLeafSpecies;
  if (key === fernLeafKey) return fernSpecies;
  const leafClass = Math.floor(key / leafSchedules);
  if (birch) return leafClass === 3 ? 1 : 0;
  return 2 + leafClass;
}

/** The colour stage runs from 0 (green) to 1 (brown) and is not clamped; the others are 0 to 1. */
export type LeafPhase = [stage: number, gone: number, leafOut: number, freshness: number];

/** Where a tree stands in its year. `schedule` (0 to 1) delays it within its species. */
export function leafPhaseOf(species: number, schedule: number, year: number): LeafPhase {
  const { s0, spread, dur, dropAt, dropLen, keep, sp0, spSpread } = treeSpecies[species];
  if (year < autumnStart) {
    const budBurst = sp0 - winterCarry + spSpread * schedule;
    return [0, 0, clamp((year - budBurst) / leafOutLength, 0, 1), 1 - smoothstep(0.3, 1, year)];
  }
  const turning = year - autumnStart - (s0 + spread * schedule);
  return [turning / dur, clamp((turning - dropAt * dur) / dropLen, 0, 1) * (1 - keep), 1, 0];
}

/** A species' leaf colour at a colour stage; null while it is still green. */
export function autumnColourOf(species: number, stage: number): Rgb | null {
  return stage <= 0.05 ? null : turnedColour(species, stage);
}

/** How freely a tree sheds now (`w`, 0 to 1), and the colour of a falling leaf. `jitter` is -0.5 to 0.5. */
export function leafColour(key: number, birch: boolean, year: number, jitter = 0): { w: number; col: Rgb } {
  const species = leafSpecies(key, birch);
  const { dur, dropAt, keep } = treeSpecies[species];
  const [stage, gone] = leafPhaseOf(species, (key % leafSchedules) / (leafSchedules - 1), year);

  // The first leaves come down a little before the crown visibly thins.
  const shedding = (stage - dropAt * 0.6) * dur;
  const sheds = year >= autumnStart && shedding > 0 && gone < (1 - keep) * 0.995;
  const share = species === looseLeafSpecies || species === fernSpecies ? 0.25 : 1;

  const [red, green, blue] = turnedColour(species, Math.max(0.35, stage + 0.1 + jitter * 0.35));
  return {
    w: sheds ? Math.min(1, shedding / 0.12) * share : 0,
    col: [Math.min(1, red * 1.15), Math.min(1, green * 1.15), Math.min(1, blue * 1.15)],
  };
}

function turnedColour(species: number, stage: number): Rgb {
  const [early, peak, late] = treeSpecies[species].c;
  return stage < 0.65
    ? mixRgb(early, peak, smoothstep(0.3, 0.65, stage))
    : mixRgb(peak, late, smoothstep(0.65, 1, stage));
}

function broadleafClass(roll: number): number {
  if (roll < 0.25) return 2;
  return roll < 0.55 ? 1 : 0;
}

function leafKey(leafClass: number, scheduleRoll: number): number {
  return leafClass * leafSchedules + Math.min(leafSchedules - 1, Math.floor(scheduleRoll * leafSchedules));
}

function colours(early: string, peak: string, late: string, twig: string): Pick<TreeSpecies, "c" | "twig"> {
  return { c: [linearColour(early), linearColour(peak), linearColour(late)], twig: linearColour(twig) };
}
