// What the land around the camera offers, and how many of each kind it would hold at this hour.

import { anyAngle } from "../../core/chance";
import { planeLength } from "../../core/geometry";
import { clamp, clamp01, lerp } from "../../core/math";
import { seasons } from "../../core/time";
import { bloomBlocks, forestAt, inFields, meadowGround, onCoast } from "./habitats";
import type { HabitatMix, WildlifeState, WildlifeWant } from "./wildlife-state";

const samples = 40;
const surveyRadius = 100;
/** What a new survey counts for beside the earlier ones, where the camera has not moved. */
const newSurveyShare = 0.2;

/** Factors by season, spring first. */
const butterflySeasons = [1, 1, 0.3, 0];
const beeSeasons = [1, 1, 0.5, 0];

export function surveyHabitat(wild: WildlifeState): HabitatMix {
  const { world, farm } = wild.game;
  const mix = { forest: 0, meadow: 0, flowers: 0, fields: 0, water: 0, coast: 0 };
  const share = 1 / samples;
  for (let i = 0; i < samples; i++) {
    const angle = anyAngle();
    const distance = surveyRadius * Math.sqrt(Math.random());
    const x = clamp(wild.center[0] + Math.cos(angle) * distance, 1, world.W - 2);
    const z = clamp(wild.center[2] + Math.sin(angle) * distance, 1, world.D - 2);
    const g = wild.ground(x, z);
    if (onCoast(x, z)) mix.coast += share;
    if (wild.isWater(x, z, g)) {
      mix.water += share;
      continue;
    }
    if (forestAt(x, z)) mix.forest += share;
    else if (meadowGround[wild.blockAt(x, g, z)]) mix.meadow += share;
    if (bloomBlocks[wild.blockAt(x, g + 1, z)]) mix.flowers += share;
    if (inFields(farm, x, z)) mix.fields += share;
  }
  return mix;
}

/**
 * So few samples differ each time by several animals, which would come and go in sight. So a survey only mends the last
 * one, unless the camera has gone on to other land since.
 */
export function renewHabitat(wild: WildlifeState): HabitatMix {
  const { hab: last, surveyedAt, center } = wild;
  const found = surveyHabitat(wild);
  const moved = planeLength(center[0] - surveyedAt[0], center[2] - surveyedAt[1]);
  wild.surveyedAt = [center[0], center[2]];
  if (!last) return found;
  const share = lerp(newSurveyShare, 1, clamp01(moved / surveyRadius));
  const mixed = (land: keyof HabitatMix) => lerp(last[land], found[land], share);
  return {
    forest: mixed("forest"),
    meadow: mixed("meadow"),
    flowers: mixed("flowers"),
    fields: mixed("fields"),
    water: mixed("water"),
    coast: mixed("coast"),
  };
}

/** The graphics factor counts after each cap, and not at all for game animals. */
export function desiredWildlife(wild: WildlifeState, habitat: HabitatMix): WildlifeWant {
  const { forest, meadow, flowers, fields, water, coast } = habitat;
  const { h, day, season, rain, temp } = wild.clock();
  const { detail } = wild;
  const winter = season === seasons.winter;
  const birds = wild.idx("birds");

  const turkeys = (forest + meadow) * 2.2 * clamp(wild.game.sim.hunt.turkeys, 0, 1.4);
  const rabbits = (10 * meadow + 4 * fields) * wild.idx("rabbits") * (rain > 1 ? 0.4 : 1) * (winter ? 0.5 : 1);
  const butterflies = (meadow + 3 * flowers + fields) * 14 * wild.idx("butterflies") * butterflySeasons[season];
  const bees = (3 * flowers + 3 * fields + 0.5 * meadow) * 12 * wild.idx("bees") * beeSeasons[season];
  return {
    deerHerds: capped(3, forest * 5 * wild.idx("deer")),
    turkeyFlocks: day && !winter ? capped(2, turkeys) : 0,
    rabbit: capped(9, rabbits),
    birdFlocks: day && rain < 3 ? capped(3, (forest + meadow + fields) * 3.2 * birds, detail) : 0,
    gull: capped(10, coast * 16 * (0.5 + 0.5 * birds) * (day ? 1 : 0.3), detail),
    butterfly: day && rain < 0.5 && temp > 9 ? capped(14, butterflies, detail) : 0,
    bee: h > 7 && h < 19 && rain < 0.3 && temp > 10 ? capped(12, bees, detail) : 0,
    fishRate: 0.12 * wild.idx("fish") * Math.min(1, 5 * water) * (winter ? 0.4 : 1) * detail,
  };
}

function capped(most: number, count: number, factor = 1): number {
  return Math.round(Math.min(most, count) * factor);
}
