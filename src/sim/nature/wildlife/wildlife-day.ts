// The animals' midnight: survey what the valley offers, work out how many of each species that can feed,
// move every population toward that number, and tell the newspaper of crashes and booms.

import type { PerSpecies, WildlifeSpecies } from "../../../api/nature";
import { clamp, clamp01, finiteOr, positivePart, roundTo } from "../../../core/math";
import { seasons } from "../../../core/time";
import type { SimContext } from "../../kernel/context";
import { isForestCell } from "../../kernel/geography";
import { cellCount } from "../../kernel/grid";
import { pushCapped, weekAgo } from "../../kernel/helpers";
import { greenery, leastLand } from "../ecology/vegetation";
import type { HydroState } from "../lake/lake-state";
import { type WildlifeStory, wildlifeSpecies } from "./wildlife-state";

/** Yesterday over all the land. Forest and meadow are about 1 in a new town. */
interface Survey {
  forest: number;
  meadow: number;
  aqi: number;
  /** Degrees by which the day's peak passed 32. */
  heat: number;
}

/**
 * Indexed by the season number, as is the breeding table below.
 */
const insectsBySeason = [0.75, 1, 0.5, 0.05];
const breedingBySeason = [0.06, 0.035, 0.01, 0];
/** The share of the lake's fish that lives through a fish kill. */
const fishKillSurvival = 0.72;

/**
 * Call it once a day: each call moves the populations and adds a history entry. The survey and
 * capacities are taken before any population moves, so birds are fed by yesterday's bees and
 * butterflies. The stories come last because they compare the new numbers with those capacities.
 */
export function wildlifeDaily(ctx: SimContext): void {
  const { wildlife, eco, hydro } = ctx.S;
  const { season, day } = ctx.time();
  const survey = surveyLand(ctx);
  const capacity = capacities(ctx, survey);
  // A kill is found at the end of a daily step, so the next one is the first to know of it.
  if (hydro.fishKillDay === day - 1) wildlife.fish *= fishKillSurvival;

  for (const species of wildlifeSpecies) {
    const population = nextPopulation(species, wildlife[species], capacity[species], season, survey);
    wildlife[species] = population;
    pushCapped(wildlife.hist[species], roundTo(population, 4), 30);
    // Read after today's entry is pushed, so the count back includes today. A population of 0.9
    // against 1 a week ago gives a trend of -0.1.
    const before = weekAgo(wildlife.hist[species]);
    wildlife.trend[species] = before > 0 ? roundTo(population / before - 1, 3) : 0;
  }

  const { forest, meadow, aqi } = survey;
  wildlife.habitat = { forest: roundTo(forest, 3), meadow: roundTo(meadow, 3), aqi: roundTo(aqi, 1), K: capacity };
  // Bees are measured against what the season allows, so a quiet winter costs little. The result
  // stays between 0.85 and 1: winter bees at 0.15 against the floor of 0.3 give 0.925.
  eco.pollination = 0.85 + 0.15 * clamp01(wildlife.bees / Math.max(0.3, beeActivity(season)));
  tellStories(ctx, forest, capacity);
}

function surveyLand(ctx: SimContext): Survey {
  const { G: geography } = ctx;
  const { grids, eco } = ctx.S;
  const sums: Survey = { forest: 0, meadow: 0, aqi: 0, heat: 0 };
  let landCells = 0;
  for (let cell = 0; cell < cellCount; cell++) {
    if (geography.land[cell] < leastLand) continue;
    landCells++;
    const green = greenery(grids, cell);
    if (isForestCell(geography, cell)) sums.forest += green;
    else sums.meadow += Math.min(0.6, green) * (1 - geography.town[cell]) * (1 - geography.industry[cell]);
    sums.aqi += grids.aqiDay[cell];
    // Cooler cells do not offset hot ones: 35 degrees over half the land and 32 or less elsewhere
    // averages to 1.5.
    sums.heat += positivePart(grids.tMaxDay[cell] - 32);
  }
  const cells = Math.max(1, landCells);
  // Forest is a total held against eco.forest0, while the others are averages over the land cells.
  // The two floors prevent a division by zero where there is no land or no forest.
  return {
    forest: sums.forest / Math.max(1e-6, 0.98 * eco.forest0),
    meadow: sums.meadow / cells / 0.165,
    aqi: sums.aqi / cells,
    heat: sums.heat / cells,
  };
}

function capacities(ctx: SimContext, { forest, meadow, aqi, heat }: Survey): PerSpecies<number> {
  const { wildlife, eco, farm, weather, hydro } = ctx.S;
  const { season } = ctx.time();
  const { drought } = weather;
  const hedgerow = clamp01(eco.farmTreeVeg / 3);
  const crops = farm.cropTiles > 0 ? clamp01(farm.cropTiles / 300) : 0.5;
  // Zero up to an index of 45 and full from 155, where birds keep 0.4 of their capacity and
  // butterflies 0.2.
  const smog = clamp01((aqi - 45) / 110);
  const insects = insectsBySeason[season];
  const unscorched = 1 - 0.3 * clamp01(heat / 3);

  // Runs from 0.6 to 1. The second part grows as insects go out of season, so birds without any
  // bees or butterflies still get 0.752 in winter, where insects are 0.05.
  const birdFood = 0.6 + 0.4 * clamp01(0.6 * (wildlife.bees + wildlife.butterflies) + 0.4 * (1 - insects));
  const birdRoom = 0.72 * forest + 0.25 * meadow + 0.25 * hedgerow + 0.05;
  const butterflyRoom = 0.7 * meadow + 0.2 * crops + 0.35 * hedgerow + 0.2;
  const beeRoom = 0.6 * meadow + 0.3 * crops + 0.3 * hedgerow + 0.1 * forest + 0.15;
  // The lower bounds keep each capacity above zero, which nextPopulation needs because it divides
  // by it.
  return {
    deer: clamp(0.85 * forest + 0.1 * crops + 0.15 * hedgerow + 0.05 - 0.3 * drought, 0.05, 1.6),
    rabbits: clamp(0.6 * meadow + 0.25 * crops + 0.3 * hedgerow + 0.15 * forest + 0.12 - 0.25 * drought, 0.05, 1.8),
    birds: clamp(birdRoom * (1 - 0.6 * smog) * birdFood, 0.03, 1.6),
    butterflies: clamp(butterflyRoom * insects * (1 - 0.8 * smog) * (1 - 0.5 * drought) * unscorched, 0.01, 1.6),
    bees: clamp(beeRoom * beeActivity(season) * (1 - 0.7 * smog) * (1 - 0.4 * drought) * unscorched, 0.02, 1.6),
    fish: fishCapacity(hydro),
  };
}

/**
 * Shared by the bees' capacity and the pollination norm, so both follow the same seasonal curve.
 * Winter gives 0.15 + 0.85 * 0.05 = 0.1925.
 */
function beeActivity(season: number): number {
  return 0.15 + 0.85 * insectsBySeason[season];
}

/**
 * The factors multiply, so a lake at 35 percent or less falls to the floor of 0.02 however clean
 * it is. At 60 percent, clean and cool, the result is 0.5 / 0.93, about 0.54.
 */
function fishCapacity({ lakePct, algae, lakeChem, lakeTemp }: HydroState): number {
  const depth = clamp01((lakePct - 35) / 50);
  const cleanness = (1 - 0.6 * clamp01(algae / 0.8)) * (1 - 0.5 * clamp01(lakeChem / 2.2));
  const coolness = 1 - 0.5 * clamp01((lakeTemp - 25) / 5);
  return clamp((depth * cleanness * coolness) / 0.93, 0.02, 1.4);
}

/**
 * In winter only the fish have a rate above zero. For the rest the logistic term vanishes, and the
 * losses in nextPopulation alone move them.
 */
function breedingRate(species: WildlifeSpecies, season: number): number {
  const breeding = breedingBySeason[season];
  const flying = season === seasons.winter ? 0 : 1;
  const rates: PerSpecies<number> = {
    deer: 0.8 * breeding,
    rabbits: 2.2 * breeding,
    birds: 1.2 * breeding,
    butterflies: 0.65 * flying,
    bees: 0.5 * flying,
    fish: 0.03,
  };
  return rates[species];
}

/** Logistic growth, less what crowding, winter, smog and heat take. */
function nextPopulation(
  species: WildlifeSpecies,
  now: number,
  capacity: number,
  season: number,
  survey: Survey,
): number {
  const insect = species === "butterflies" || species === "bees";
  // This term turns negative above capacity, and the crowding loss comes on top. Butterflies at 1
  // with room for 0.5 lose 0.65 and then 0.075, which leaves 0.275 before other losses.
  let change = breedingRate(species, season) * now * (1 - now / capacity);
  change -= (insect ? 0.15 : 0.03) * positivePart(now - capacity);
  if (season === seasons.winter) {
    change -= 0.02 * now * (species === "fish" ? 0.2 : 1);
    // Only the part above 0.08 is lost, so a remnant lasts into spring.
    if (insect) change -= 0.28 * positivePart(now - 0.08);
  }
  if (species !== "fish") change -= 0.02 * now * clamp01((survey.aqi - 120) / 100);
  if (species === "birds" && survey.heat > 2) change -= 0.01 * now;
  // A result that is not finite leaves the population as it was. The floor matters because growth
  // is proportional to the population: from zero no species could return.
  return clamp(finiteOr(now + change, now), insect ? 0.005 : 0.02, 2);
}

/** Each story is told when its condition becomes true, and not again until it has been false. */
function tellStories(ctx: SimContext, forest: number, capacity: PerSpecies<number>): void {
  const { wildlife, eco } = ctx.S;
  const { season } = ctx.time();
  // The flag is written on each call, told or not, so a condition that lasts stays silent and one
  // that lapses can be news again. A flag's name may differ from its story's kind, as with
  // spring_boom.
  const tell = (flag: string, holds: boolean, story: Omit<WildlifeStory, "W">) => {
    if (holds && !wildlife.flags[flag]) ctx.story("wildlife", { ...story, W: wildlife });
    wildlife.flags[flag] = holds;
  };
  // Every spring begins with few insects. That is news only where the land could not feed more.
  const crashed = (species: WildlifeSpecies, level: number) =>
    season !== seasons.winter && wildlife[species] < level && capacity[species] < level;
  const butterfliesThrive = season === seasons.summer && wildlife.butterflies > 1.05;
  tell("butterflies_gone", crashed("butterflies", 0.25), { kind: "butterflies_gone" });
  tell("bees_crash", crashed("bees", 0.3), { kind: "bees_crash" });
  tell("birds_quiet", wildlife.birds < 0.45, { kind: "birds_quiet" });
  // Both must hold: with forest at 0.7 and room for 0.9, the deer have to pass 0.99.
  tell("deer_town", forest < 0.8 && wildlife.deer > 1.1 * capacity.deer, { kind: "deer_town", forest });
  tell("fish_low", wildlife.fish < 0.4, { kind: "fish_low" });
  tell("spring_boom", season === seasons.spring && wildlife.rabbits > 1.25, { kind: "rabbit_boom" });
  tell("butterflies_back", butterfliesThrive && eco.farmTreeVeg > 0.5, { kind: "butterflies_back" });
}
