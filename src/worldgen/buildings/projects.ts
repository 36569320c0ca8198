// The town's public works in blocks: a construction site while the council's project is being built, then the
// finished thing. The passes keep no state; a loaded world runs both again over its fresh terrain, but for the wood.

import { blockIds } from "../../core/blocks/registry";
import { leafBlocks } from "../../core/blocks/sets";
import { blockSet, blockSolid } from "../../core/blocks/tables";
import { grownRect, type Point, type Rect } from "../../core/geometry";
import { makeRng, type Rng } from "../../core/rng";
import { smokeEmitters, type TownProject, type TownProjectKey, townProjects } from "../../core/valley/buildings";
import { valleyPath, valleyPoint, valleyRect } from "../../core/valley/dimensions";
import { clearRoofCells } from "../../core/world/roofs";
import type { World } from "../../core/world/world";
import { playWorldAdapter, type WorldWriter } from "../../core/world/writer";
import { drawTank, fillBox, fillColumn } from "../parts/kit";
import { type BuildingSite, borderOf, outlineOf, townFloorY } from "../parts/outline";
import { fellTreeOn } from "../terrain/felling";
import { groundBelowVegetation } from "../terrain/ground";
import { growVoxelTree } from "../terrain/trees";
import { buildStack } from "./fixed-town";
import { buildDataCentre, buildFactory, buildPowerPlant } from "./halls";

type ProjectPass = (writer: WorldWriter, site: TownProject, rng: Rng) => void;

/** Heights above the ground. */
const turbineScaffoldHeight = 11;
const turbineHeight = 35;
/** Layers above the town's floor level in which a finished project clears its site. */
const siteClearingHeight = 39;

/** Trees this close to a site would stand in a hall's levelled yard, or reach into it. */
const treeClearance = 6;

const siteBlocks = blockSet("scaffold", "fence", "metal_rust");
const forestSoil = blockSet("grass", "dirt", "podzol");
const undergrowth = blockSet("air", "sapling", "tall_grass");

// The halls have no id: they get no boss's office, and their doors belong to the project.
const coalUnit: BuildingSite = { ...valleyRect(326, 304, 350, 328), height: 22, door: valleyPoint(324, 316) };
const dataHall: BuildingSite = { ...valleyRect(326, 214, 362, 236), height: 10, door: valleyPoint(324, 225) };
const factoryLine: BuildingSite = { ...valleyRect(324, 90, 368, 108), height: 14, door: valleyPoint(321, 99) };

// biome-ignore format: table
const treatmentTanks = valleyPath([[304, 304], [312, 304], [304, 312], [312, 312]]);

const projectPasses: Record<TownProjectKey, Record<"building" | "built", ProjectPass>> = {
  coal_expansion: { building: setUpSite, built: buildCoalUnit },
  datacenter_expansion: { building: setUpSite, built: (writer) => buildDataCentre(writer, dataHall) },
  factory_expansion: { building: setUpSite, built: buildFactoryLine },
  solar_farm: { building: setUpSite, built: buildSolarFarm },
  wind_farm: { building: scaffoldTurbines, built: raiseTurbines },
  reforestation: { building: plantSaplings, built: growForest },
  water_treatment: { building: setUpSite, built: buildTreatmentTanks },
};

/** Shows a project's status in the world, with play writes. A key that names no project changes nothing. */
export function buildProject(world: World, key: string, status: "building" | "built", salt = 1): void {
  if (!isProjectKey(key)) return;
  const site = townProjects[key];
  const writer = { ...playWorldAdapter(world), doorWorld: world, doorOwner: key };
  if (status === "built") clearSite(writer, site);
  projectPasses[key][status](writer, site, makeRng(salt * 31 + key.length * 977));
}

function isProjectKey(key: string): key is TownProjectKey {
  return Object.hasOwn(projectPasses, key);
}

/** Cleared ground with a fence, a crane in the middle and a field of scaffold posts. */
function setUpSite(writer: WorldWriter, site: TownProject): void {
  const { x0, z0, x1, z1 } = site;
  fellTrees(writer, site);
  for (const [x, z] of borderOf(outlineOf(site))) {
    const y = groundBelowVegetation(writer, x, z) + 1;
    if (!blockSolid[writer.get(x, y, z)]) writer.gset(x, y, z, blockIds.fence);
  }
  const [craneX, craneZ] = [Math.floor((x0 + x1) / 2), Math.floor((z0 + z1) / 2)];
  const jibY = townFloorY + 25;
  standScaffold(writer, craneX, jibY - 1, craneZ);
  fillBox(writer, craneX - 8, jibY, craneZ, craneX + 3, jibY, craneZ, blockIds.metal_rust);
  for (let x = x0 + 3; x < x1 - 3; x += 6) {
    for (let z = z0 + 3; z < z1 - 3; z += 6) standScaffold(writer, x, townFloorY + 3, z);
  }
}

/** A post up to `top`. Where the site runs down to the lake, it reaches down to the shore. */
function standScaffold(writer: WorldWriter, x: number, top: number, z: number): void {
  const foot = Math.min(townFloorY, groundBelowVegetation(writer, x, z) + 1);
  fillColumn(writer, x, foot, top, z, blockIds.scaffold);
}

/** Takes down what `setUpSite` put up, also where it followed the ground below the town's level. */
function clearSite(writer: WorldWriter, site: TownProject): void {
  for (let z = site.z0; z < site.z1; z++) {
    for (let x = site.x0; x < site.x1; x++) {
      const lowest = Math.min(townFloorY - 1, groundBelowVegetation(writer, x, z) + 1);
      for (let y = lowest; y <= townFloorY + siteClearingHeight; y++) {
        if (siteBlocks[writer.get(x, y, z)]) writer.gset(x, y, z, blockIds.air);
      }
    }
  }
}

/** Levelling takes only the trunks, and would leave their crowns hanging inside the new building. */
function fellTrees(writer: WorldWriter, site: Rect): void {
  const area = grownRect(site, treeClearance);
  for (let z = area.z0; z < area.z1; z++) {
    for (let x = area.x0; x < area.x1; x++) {
      fellTreeOn(writer, x, groundBelowVegetation(writer, x, z), z);
    }
  }
  // Where crowns were grown together, each felling spared leaves for the other tree.
  for (let z = site.z0; z < site.z1; z++) {
    for (let x = site.x0; x < site.x1; x++) {
      for (let y = writer.surfaceY(x, z); leafBlocks[writer.get(x, y, z)]; y = writer.surfaceY(x, z)) {
        writer.gset(x, y, z, blockIds.air);
      }
    }
  }
}

function buildCoalUnit(writer: WorldWriter): void {
  buildPowerPlant(writer, coalUnit);
  buildStacksOf(writer, "coal_expansion");
}

function buildFactoryLine(writer: WorldWriter): void {
  // Levelling cuts into a roof that already stands, and the world would not draw a roof that it knows a second time.
  const { west, north, east, south } = outlineOf(factoryLine);
  clearRoofCells(writer.roofWorld, west, north, east, south);
  buildFactory(writer, factoryLine);
  buildStacksOf(writer, "factory_expansion");
}

function buildStacksOf(writer: WorldWriter, project: TownProjectKey): void {
  for (const emitter of smokeEmitters) {
    if (emitter.project === project) buildStack(writer, emitter);
  }
}

/** Rows of panels two cells deep on a low wall, following the ground. */
function buildSolarFarm(writer: WorldWriter, { x0, z0, x1, z1 }: TownProject): void {
  for (let z = z0 + 2; z < z1 - 2; z += 4) {
    for (let x = x0 + 2; x <= x1 - 3; x++) {
      const ground = groundBelowVegetation(writer, x, z);
      writer.gset(x, ground + 1, z, blockIds.metal_dark);
      fillBox(writer, x, ground + 2, z, x, ground + 2, z + 1, blockIds.solar);
    }
  }
}

function scaffoldTurbines(writer: WorldWriter, { turbines = [] }: TownProject): void {
  for (const [x, z] of turbines) {
    const ground = groundBelowVegetation(writer, x, z);
    fillColumn(writer, x, ground + 1, ground + turbineScaffoldHeight, z, blockIds.scaffold);
  }
}

/** A mast in place of each scaffold, with the nacelle on top. The rotor is a model, hung at the column's top. */
function raiseTurbines(writer: WorldWriter, { turbines = [] }: TownProject): void {
  for (const [x, z] of turbines) {
    const ground = groundBelowVegetation(writer, x, z);
    const hubY = ground + turbineHeight;
    fillColumn(writer, x, ground + 1, hubY - 1, z, blockIds.turbine);
    fillBox(writer, x, hubY, z - 1, x, hubY, z + 1, blockIds.turbine);
  }
}

function plantSaplings(writer: WorldWriter, site: TownProject, rng: Rng): void {
  for (let attempt = 0; attempt < 60; attempt++) {
    const [x, z] = drawColumn(site, rng);
    const y = writer.surfaceY(x, z) + 1;
    if (writer.get(x, y - 1, z) === blockIds.grass && writer.get(x, y, z) === blockIds.air) {
      writer.gset(x, y, z, blockIds.sapling);
    }
  }
}

function growForest(writer: WorldWriter, site: TownProject, rng: Rng): void {
  for (let attempt = 0; attempt < 90; attempt++) {
    const [x, z] = drawColumn(site, rng);
    const y = writer.surfaceY(x, z) + 1;
    if (!forestSoil[writer.get(x, y - 1, z)] || !undergrowth[writer.get(x, y, z)]) continue;
    writer.gset(x, y, z, blockIds.air);
    growVoxelTree(writer, x, y, z, rng() < 0.5 ? "pine" : "oak", rng);
  }
}

function drawColumn({ x0, z0, x1, z1 }: TownProject, rng: Rng): Point {
  return [rng.int(x0, x1 - 1), rng.int(z0, z1 - 1)];
}

function buildTreatmentTanks(writer: WorldWriter): void {
  for (const [x, z] of treatmentTanks) {
    const ground = groundBelowVegetation(writer, x, z);
    drawTank(writer, x, z, ground + 1, ground + 4, 3);
  }
}
