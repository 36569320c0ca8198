// The colour of the broadleaf woods from afar, where single trees can no longer be told apart.
import type { Rgb } from "../../core/colour";
import { lerp } from "../../core/math";
import { daysPerSeason, hoursPerDay } from "../../core/time";
import { autumnColourOf, bareBranchColour, forestWeights, leafPhaseOf, summerGreen, treeSpecies } from "./seasons";

const summerStart = 0.9;
const autumnStart = 2;
/** Trees from the earliest to the latest that stand for each species. */
const schedules = 8;
/** What the freshness of spring does to summer green. */
const freshTint: Rgb = [1.2, 1.15, 0.65];

type ForestColour = [r: number, g: number, b: number, w: number];

/** Every frame asks, but the woods turn slowly: a colour holds for a quarter of an hour. */
const stepsPerSeason = daysPerSeason * hoursPerDay * 4;
let known = { step: Number.NaN, colour: [1, 1, 1, 0] as ForestColour };

/** The mean colour of the canopy as factors on summer green, and whether to apply them (0 in summer, else 1). */
export function forestColour(year: number): ForestColour {
  const step = Math.floor(year * stepsPerSeason);
  if (step !== known.step) known = { step, colour: canopyColour(step / stepsPerSeason) };
  return known.colour;
}

function canopyColour(year: number): ForestColour {
  if (year > summerStart && year < autumnStart) return [1, 1, 1, 0];
  const sum = [0, 0, 0];
  let totalWeight = 0;
  forestWeights.forEach((weight, species) => {
    for (let tree = 0; weight > 0 && tree < schedules; tree++) {
      addCrown(sum, weight, species, tree / (schedules - 1), year);
      totalWeight += weight;
    }
  });
  const [red, green, blue] = sum.map((channel, i) => channel / totalWeight / summerGreen[i]);
  return [red, green, blue, 1];
}

/** Adds one crown: its leaves, and its twigs where they show. */
function addCrown(sum: number[], weight: number, species: number, schedule: number, year: number): void {
  const [stage, gone, leafOut, freshness] = leafPhaseOf(species, schedule, year);
  const spring = year < autumnStart;
  const deadLeaves = treeSpecies[species].keep * (1 - Math.min(1, 2 * leafOut));
  const cover = spring ? leafOut + deadLeaves : 1 - gone;
  const turned = autumnColourOf(species, stage + 0.05) ?? summerGreen;
  for (let i = 0; i < 3; i++) {
    const leaf = spring ? summerGreen[i] * freshTint[i] ** freshness : turned[i];
    sum[i] += weight * lerp(bareBranchColour[i], leaf, cover);
  }
}
