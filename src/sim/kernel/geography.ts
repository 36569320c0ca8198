// What each grid cell is: its water, forest, farm and town, its height, and the plants that it can carry.
// It is measured from the terrain and the valley's plan whenever a town is made or loaded, and is never saved.
// Only `vegCap` changes in play; the save carries a copy of that.

import type { TerrainInfo } from "../../api/sim";
import { ellipseRadius, inRect, type Point, polylineDistance, type Rect } from "../../core/geometry";
import { clamp, clamp01, finiteOr, smoothstep } from "../../core/math";
import { type BuildingType, fixedBuildings, townProjects } from "../../core/valley/buildings";
import { layoutOffsetX, layoutOffsetZ, worldDims } from "../../core/valley/dimensions";
import {
  edgeMountainWeights,
  farmLayout,
  forestAreas,
  namedAreas,
  rivers,
  shoreDistance,
  townLake,
} from "../../core/valley/layout";
import { cellCentre, cellCount, cellIndex, cellSize, gridOf, gridWidth, makeGrid, sumOf } from "./grid";

// biome-ignore format: table
type ShareLayer =
  | "lake" | "river" | "sea" | "water" | "land" | "park" | "forestry" | "shores" | "farm" | "fields" | "pasture"
  | "reforest" | "ridge" | "solar" | "town" | "industry";

/** Each `ShareLayer` is the share of a cell, 0 to 1, that is of that kind; `ridge` is the wind farm's site. */
export interface SimGeography extends Record<ShareLayer, Float32Array> {
  /** Columns, rows, cells, and a cell's size in metres. */
  W: number;
  H: number;
  N: number;
  cs: number;
  /** The cells that hold any of the lake. */
  lakeCells: number[];
  /** The forest at the start. */
  forest0: Float32Array;
  /** The index in `forestAreas` of the forest that the cell belongs to, or -1. */
  forestZone: Int8Array;
  /** Metres above the lowland. */
  elev: Float32Array;
  /** 1 on and behind the valley's west or north wall, falling to 0 within four cells of it. */
  edgeW: Float32Array;
  edgeN: Float32Array;
  /** The most vegetation that the cell can carry, and what it starts with. */
  vegCap: Float32Array;
  veg0: Float32Array;
  /** Degrees that buildings add and water takes away. */
  heatBase: Float32Array;
  /** How much the cell lies on the valley's floor, 0 to 1, and the sum of that over all cells. */
  valley: Float32Array;
  valleyN: number;
  spots: typeof spots;
}

// biome-ignore format: table
export const spots = {
  farm: [383, 519], pasture: [423, 468], house: [357, 464], town: [548, 500], plant: [641, 571], factory: [651, 436],
  datacenter: [648, 486], lake: [566, 628], townhall: [568, 470], ridge: [556, 364], northwoods: [384, 372],
  westridge: [322, 504], shores: [894, 864], beach: [924, 924], harbor: [824, 964], park: [484, 884],
  forestry: [730, 824], lumen: [740, 479],
} satisfies Record<string, Point>;

/** A cell is measured at 4 by 4 points. */
const pointsAcross = 4;
const pointSpacing = cellSize / pointsAcross;
const pointShare = 1 / (pointsAcross * pointsAcross);

// biome-ignore format: table
const townTypes: readonly BuildingType[] = [
  "home", "apartment", "townhall", "office", "supermarket", "electronics", "diner", "clinic",
];
const industryTypes: readonly BuildingType[] = ["factory", "datacenter", "powerplant"];

export function buildGeography(terrain?: TerrainInfo | null): SimGeography {
  const ground = surveyGround(terrain);
  const water = gridOf((cell) => Math.min(1, ground.lake[cell] + ground.river[cell] + ground.sea[cell]));
  const town = builtUpShare(townTypes, 2.2);
  const industry = builtUpShare(industryTypes, 1.6);
  const elev = gridOf((cell) => clamp(elevationAt(terrain, ...cellCentre(cell)), -10, 70));
  const valley = gridOf((cell) => clamp01(1 - elev[cell] / 22));
  const geography: SimGeography = {
    W: gridWidth,
    H: gridWidth,
    N: cellCount,
    cs: cellSize,
    ...ground,
    lakeCells: [...ground.lake.keys()].filter((cell) => ground.lake[cell] > 0),
    water,
    land: gridOf((cell) => 1 - water[cell]),
    park: shareInside(namedAreas.park),
    forestry: shareInside(namedAreas.forestry),
    farm: shareInside(farmLayout.bounds),
    fields: shareInside(farmLayout.fields),
    pasture: shareInside(farmLayout.pasture),
    reforest: shareInside(townProjects.reforestation),
    ridge: shareInside(townProjects.wind_farm),
    solar: shareInside(townProjects.solar_farm),
    town,
    industry,
    elev,
    edgeW: gridOf((cell) => smoothstep(4.5, 0.5, (cell % gridWidth) - layoutOffsetX / cellSize)),
    edgeN: gridOf((cell) => smoothstep(4.5, 0.5, Math.floor(cell / gridWidth) - layoutOffsetZ / cellSize)),
    vegCap: makeGrid(),
    veg0: makeGrid(),
    heatBase: gridOf((cell) => 1.2 * town[cell] + 1.6 * industry[cell] - 0.8 * water[cell]),
    valley,
    valleyN: sumOf(valley),
    spots,
  };
  for (let cell = 0; cell < cellCount; cell++) settleVegetation(geography, cell);
  return geography;
}

/** A cell that counts toward the valley's forest: one with woods at the start, or on one of the two ridges. */
export function isForestCell(geography: SimGeography, cell: number): boolean {
  return geography.forest0[cell] > 0.05 || geography.reforest[cell] > 0.3 || geography.ridge[cell] > 0.5;
}

function inLake(x: number, z: number): boolean {
  return ellipseRadius(townLake, x, z) <= 1;
}

export function atSea(x: number, z: number): boolean {
  return shoreDistance(x, z) > 0;
}

export function nearestRiverDistance(x: number, z: number): number {
  return Math.min(...rivers.map((river) => polylineDistance(x, z, river.points)));
}

/** The terrain's surface height at a point; the lowland's level where it cannot answer. */
export function surfaceHeight(terrain: TerrainInfo | null | undefined, x: number, z: number): number {
  try {
    return finiteOr(terrain?.heightAt?.(Math.floor(x), Math.floor(z)), worldDims.GROUND);
  } catch {
    return worldDims.GROUND;
  }
}

function elevationAt(terrain: TerrainInfo | null | undefined, x: number, z: number): number {
  if (terrain?.heightAt) return surfaceHeight(terrain, x, z) - worldDims.GROUND;
  const north = 34 * edgeMountainWeights.north * smoothstep(44, 0, z - layoutOffsetZ);
  const west = 30 * edgeMountainWeights.west * smoothstep(40, 0, x - layoutOffsetX);
  return north + west;
}

/** Measures the layers that depend on where the water is. */
function surveyGround(terrain: TerrainInfo | null | undefined) {
  const waters = { lake: makeGrid(), river: makeGrid(), sea: makeGrid() };
  const shores = makeGrid();
  const forest0 = makeGrid();
  const forestZone = new Int8Array(cellCount).fill(-1);
  const shareByForest = forestAreas.map(() => 0);
  for (let cell = 0; cell < cellCount; cell++) {
    shareByForest.fill(0);
    forEachSamplePoint(cell, (x, z) => {
      const water = waterKindAt(terrain, x, z);
      if (water) {
        waters[water][cell] += pointShare;
        return;
      }
      if (inRect(namedAreas.shores, x, z)) shores[cell] += pointShare;
      for (let zone = 0; zone < forestAreas.length; zone++) {
        if (!inRect(forestAreas[zone], x, z)) continue;
        forest0[cell] += Math.min(1, forestAreas[zone].density * 16) * pointShare;
        shareByForest[zone] += pointShare;
      }
    });
    const largest = Math.max(...shareByForest);
    if (largest >= 0.3) forestZone[cell] = shareByForest.indexOf(largest);
  }
  return { ...waters, shores, forest0, forestZone };
}

function forEachSamplePoint(cell: number, visit: (x: number, z: number) => void): void {
  const west = (cell % gridWidth) * cellSize + pointSpacing / 2;
  const north = Math.floor(cell / gridWidth) * cellSize + pointSpacing / 2;
  for (let row = 0; row < pointsAcross; row++) {
    for (let column = 0; column < pointsAcross; column++) {
      visit(west + column * pointSpacing, north + row * pointSpacing);
    }
  }
}

function waterKindAt(terrain: TerrainInfo | null | undefined, x: number, z: number): "lake" | "sea" | "river" | null {
  if (terrain?.isWater && !showsWater(terrain, x, z)) return null;
  if (inLake(x, z)) return "lake";
  if (atSea(x, z)) return "sea";
  if (terrain?.isWater) return "river";
  return rivers.some((river) => polylineDistance(x, z, river.points) <= river.width / 2 + 0.5) ? "river" : null;
}

function showsWater(terrain: TerrainInfo, x: number, z: number): boolean {
  try {
    return Boolean(terrain.isWater?.(x, z));
  } catch {
    return false;
  }
}

function shareInside(area: Rect): Float32Array {
  const grid = makeGrid();
  for (let cell = cellIndex(area.x0, area.z0); cell <= cellIndex(area.x1, area.z1); cell++) {
    forEachSamplePoint(cell, (x, z) => {
      if (inRect(area, x, z)) grid[cell] += pointShare;
    });
  }
  return grid;
}

/** A building counts `spread` times its footprint, for the streets and yards around it. */
function builtUpShare(types: readonly BuildingType[], spread: number): Float32Array {
  const stepShare = (2 * 2) / (cellSize * cellSize);
  const grid = makeGrid();
  for (const building of fixedBuildings.filter(({ type }) => types.includes(type))) {
    for (let z = building.z0; z < building.z1; z += 2) {
      for (let x = building.x0; x < building.x1; x += 2) grid[cellIndex(x, z)] += stepShare * spread;
    }
  }
  return grid.map((share) => Math.min(1, share));
}

function settleVegetation(geography: SimGeography, cell: number): void {
  const land = geography.land[cell];
  const forest = geography.forest0[cell];
  const wooded = forest > 0.05;
  const replantable = geography.reforest[cell] > 0.3;
  const unbuilt = 1 - 0.85 * geography.town[cell] - 0.95 * geography.industry[cell];

  let cap = clamp01(Math.max((wooded ? 0.95 : 0.55) * land, replantable ? 0.9 : 0) * unbuilt);
  let start = geography.fields[cell] > 0.2 ? 0.3 : 0.32 * land + 0.9 * forest;
  if (replantable) start = Math.max(0.18, 0.9 * forest);
  start = clamp(start * unbuilt, 0, cap);

  // Forest cells start as good as full, so that the forest only grows where somebody plants it.
  if (wooded && !replantable) cap = Math.min(cap, 1.02 * start + 0.01);
  else if (replantable || geography.ridge[cell] > 0.5) cap = start + 0.01;
  geography.veg0[cell] = start;
  geography.vegCap[cell] = cap;
}
