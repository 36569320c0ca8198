// A seed becomes the valley: one list of steps, run in order on an empty world. A save holds only what was changed on
// top of it, so the same seed must give the same blocks for ever: the order of the steps, and every draw that they take
// from the main generator, are part of the save format.

import type { GenerationResult } from "../api/terrain";
import { makeRng } from "../core/rng";
import { fixedBuilding, fixedBuildings } from "../core/valley/buildings";
import { buildNaturalSurface } from "../core/world/surface-build";
import type { World } from "../core/world/world";
import { buildFarmstead } from "./buildings/farmstead";
import { buildIndustry, buildTownCentre, furnishFixedBuildings } from "./buildings/fixed-town";
import { buildBoardwalk } from "./landmarks/boardwalk";
import { clearShoreWays, clearTownLawn } from "./landmarks/clearings";
import { buildHarbour, layQuayFooting, sinkBasinHeights } from "./landmarks/harbour";
import { buildHarbourOffice } from "./landmarks/harbour-office";
import { buildLighthouse } from "./landmarks/lighthouse";
import { buildHikingTrail } from "./landmarks/trail";
import { dressMineHollow, mineGenerator } from "./sites/mine-hollow";
import { buildBeaverDam } from "./terrain/steps/beaver-dam";
import { type ColumnFields, emptyFields } from "./terrain/steps/column-fields";
import { paintLandUses } from "./terrain/steps/land-use";
import { fillColumns } from "./terrain/steps/materials";
import { placeOres } from "./terrain/steps/ores";
import { layRoads } from "./terrain/steps/paving";
import { sinkBridgePiers } from "./terrain/steps/piers";
import type { Planting } from "./terrain/steps/plants";
import { dressShores } from "./terrain/steps/shores";
import { plantStreetTrees, standStreetLamps } from "./terrain/steps/streets";
import { surveyColumns } from "./terrain/steps/survey";
import { plantVegetation } from "./terrain/steps/vegetation";
import { makeTerrain } from "./terrain/terrain";
import { generationYards } from "./yards/yard";

export interface GenerationOptions {
  /** These two as a save has them; anything unknown stands for the newest. */
  farmhouseLayout?: string;
  farmStart?: string;
  /** The seed's columns, when they were shaped beforehand on other threads. The steps write to them. */
  survey?: ColumnFields;
}

export interface GenerationProgress {
  /** 0 to 1. */
  fraction: number;
  text: string;
}

/** The valley while it is being made. */
export interface Valley extends Planting, Pick<GenerationOptions, "survey"> {
  damCells: Int32Array;
}

export interface GenerationStep {
  name: string;
  run(valley: Valley): void;
  /** What is reported once the step is done. Most texts announce the work that follows. */
  report?: GenerationProgress;
}

const mainSalt = 2654435769;

/** Raw writes leave the columns' heights behind; `surfaceY` sees what stood at the last of these steps. */
const heights: GenerationStep = { name: "heights", run: ({ world }) => world.recomputeHeights() };

// biome-ignore format: table
export const valleySteps: readonly GenerationStep[] = [
  { name: "terrain", run: (valley) => { valley.fields = valley.survey ?? surveyColumns(valley.seed); }, report: { fraction: 0.2, text: "Shaping the valley" } },
  { name: "materials", run: fillColumns },
  { name: "beaver dam", run: (valley) => { valley.damCells = buildBeaverDam(valley); } },
  { name: "ores", run: placeOres, report: { fraction: 0.35, text: "Laying roads" } },
  { name: "roads", run: layRoads, report: { fraction: 0.45, text: "Building the farm" } },
  heights,
  { name: "farm", run: ({ world }) => buildFarmstead(world), report: { fraction: 0.55, text: "Building Dazediraz" } },
  { name: "town", run: ({ world, rng }) => buildTownCentre(world, rng) },
  { ...heights, report: { fraction: 0.65, text: "Raising industry" } },
  { name: "industry", run: ({ world, rng }) => buildIndustry(world, rng) },
  { ...heights, report: { fraction: 0.75, text: "Growing forests" } },
  { name: "street lamps", run: standStreetLamps },
  { name: "street trees", run: plantStreetTrees },
  { name: "vegetation", run: plantVegetation },
  { name: "shores", run: dressShores },
  { ...heights, report: { fraction: 0.85, text: "Building the harbor" } },
  { name: "harbour", run: ({ world }) => buildHarbour(world) },
  { name: "basin heights", run: ({ fields }) => sinkBasinHeights(fields.height) },
  { name: "lighthouse", run: ({ world }) => buildLighthouse(world, fixedBuilding("lighthouse")) },
  { name: "harbour office", run: ({ world }) => buildHarbourOffice(world, fixedBuilding("harbormaster")) },
  heights,
  { name: "boardwalk", run: ({ world }) => buildBoardwalk(world) },
  { name: "trail", run: ({ world }) => buildHikingTrail(world) },
  { name: "interiors", run: ({ world, seed }) => furnishFixedBuildings(world, seed) },
  { name: "yards", run: ({ world }) => generationYards(world, fixedBuildings) },
  { name: "town lawn", run: ({ world }) => clearTownLawn(world) },
  { name: "shore ways", run: ({ world }) => clearShoreWays(world) },
  { name: "old mine", run: ({ world, seed }) => dressMineHollow(world, mineGenerator(seed)) },
  heights,
  { name: "bridge piers", run: (land) => sinkBridgePiers(land) },
  { name: "quay footing", run: ({ world }) => layQuayFooting(world) },
  { name: "smooth ground", run: ({ world, fields }) => buildNaturalSurface(world, fields.height), report: { fraction: 0.9, text: "Settling" } },
];

/** Fills an empty world with the valley of a seed. It pauses at each report, so that the page can show it. */
export function* generationSteps(
  world: World,
  seed: number,
  options: GenerationOptions = {},
): Generator<GenerationProgress, GenerationResult> {
  const valley = beginValley(world, seed, options);
  for (const step of valleySteps) {
    step.run(valley);
    if (step.report) yield step.report;
  }
  const { terrain, fields, census, flowers, damCells } = valley;
  return {
    T: terrain,
    colWater: fields.water,
    colCoast: fields.coast,
    colZone: fields.zone,
    census,
    censusW: world.CX,
    flowers: Int32Array.from(flowers),
    damCells,
  };
}

/** The same in one go, for callers that have no screen to keep alive. */
export function generateWorld(
  world: World,
  seed: number,
  progress?: (fraction: number, text: string) => void,
  options?: GenerationOptions,
): GenerationResult {
  const steps = generationSteps(world, seed, options);
  for (;;) {
    const { done, value } = steps.next();
    if (done) return value;
    progress?.(value.fraction, value.text);
  }
}

/** Notes the options on the world and makes what the steps work on. */
export function beginValley(world: World, seed: number, options: GenerationOptions = {}): Valley {
  const { farmhouseLayout, farmStart } = options;
  world.farmStart = farmStart === "legacy" ? farmStart : "cultivate";
  world.farmhouseLayout = farmhouseLayout === "legacy" || farmhouseLayout === "rooms" ? farmhouseLayout : "upstairs";
  return {
    world,
    seed,
    terrain: makeTerrain(seed),
    survey: options.survey,
    fields: emptyFields(0),
    uses: paintLandUses(),
    rng: makeRng(seed ^ mainSalt),
    census: new Uint16Array(world.CX * world.CZ),
    flowers: [],
    damCells: new Int32Array(0),
  };
}
