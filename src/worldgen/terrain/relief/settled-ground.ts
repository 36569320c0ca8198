// What people did to the land: the town's floor, levelled sites, the cuts and dykes of the roads, terraces in the hills.

import { grownRect, inRect, type Point, pathBounds, type Rect, rectDistance } from "../../../core/geometry";
import { lerp, smoothstep } from "../../../core/math";
import { fixedBuilding, townProjects } from "../../../core/valley/buildings";
import { worldDims } from "../../../core/valley/dimensions";
import { farmLayout, marshArea } from "../../../core/valley/layout";
import { terrainZones } from "../../../core/valley/zones";
import { roadDistance } from "../road-distance";
import { industrialRect, levelledGrounds, shelfLots, townCoreRect, westridgeYardRect } from "../shapes";
import type { Column } from "./column";

/** A rectangle of level ground that blends into the land over `blend` metres. */
interface Site {
  rect: Rect;
  blend: number;
  /** Beyond this nothing changes. */
  reach: Rect;
}

const valleySize = 720;
const shelfReach = 44;

function site(blend: number): (rect: Rect) => Site {
  // Grown by 0 to copy it: the hot loop runs fastest on rectangles that all have the same fields.
  return (rect) => ({ rect: grownRect(rect, 0), blend, reach: grownRect(rect, blend) });
}

/** The wind farm and the new forest take the land as it is. */
const projectSites = Object.values(townProjects).filter(
  (project) => project !== townProjects.wind_farm && project !== townProjects.reforestation,
);

const buildingSites: readonly Site[] = [
  ...[farmLayout.bounds, townCoreRect].map(site(14)),
  site(16)(industrialRect),
  ...projectSites.map(site(8)),
  ...["lumbermill", "lumen", "westridge"].map(fixedBuilding).map(site(12)),
  site(10)(westridgeYardRect),
];
const districtSites = levelledGrounds.map(site(12));
const shelves = shelfLots.map((lot) => ({ ...site(shelfReach + 1)(lot), level: lot.level }));

/** Most columns are far from all sites of a list, and need not look at each. */
const buildingCountry = reachOfAll(buildingSites);
const districtCountry = reachOfAll(districtSites);
const shelfCountry = reachOfAll(shelves);

/** Pulls the middle of the valley toward a gently rolling floor, except on the hills and by the sea. */
export function levelTownFloor(column: Column): void {
  const { valleyX: x, valleyZ: z, hills, height } = column;
  const inside = Math.min(x, z, valleySize - 1 - x, valleySize - 1 - z);
  if (inside <= -10) return;
  const share =
    smoothstep(-10, 60, inside) *
    smoothstep(60, 150, z) *
    (1 - 0.85 * Math.max(hills.sw, hills.south, hills.park, hills.forestry)) *
    (1 - smoothstep(-70, -20, column.coast));
  if (share === 0) return;
  const floor = 47 + 3.2 * column.sample(90, 3) + 0.8 * column.sample(30, 2);
  column.height = lerp(height, 0.4 * Math.min(height, floor + 4) + 0.6 * floor, 0.9 * share);
}

export function flattenSites(column: Column): void {
  const { x, z } = column;
  if (inRect(buildingCountry, x, z)) flatten(column, buildingSites);
  if (inRect(districtCountry, x, z) && column.coast < -24) flatten(column, districtSites);
}

/** Finds the nearest road and brings the land to its level. The higher the cut or fill, the wider it is. */
export function gradeRoad(column: Column): void {
  const { roadDistance: distance, roadLevel: level } = roadDistance(column.x, column.z, column);
  const width = 14 + Math.min(20, 0.8 * Math.abs(column.height - level));
  if (distance < width) column.height = lerp(column.height, level, 1 - smoothstep(3.5, width, distance));
}

/** Terraces for the lots in the hills. They stop short of roads, which keep their own grade. */
export function cutShelves(column: Column): void {
  const { x, z } = column;
  if (!inRect(shelfCountry, x, z)) return;
  for (const { rect, reach, level } of shelves) {
    if (!inRect(reach, x, z)) continue;
    const distance = rectDistance(rect, x, z);
    if (distance > shelfReach) continue;
    const target = level + 0.5;
    const ragged = distance + 2.5 * column.sample(9, 2, 7, -3) * Math.min(1, distance / 4);
    const slope = 1 - smoothstep(1, 4 + 1.5 * Math.abs(column.height - target), ragged);
    column.height = lerp(column.height, target, slope * smoothstep(5, 14, column.roadDistance));
  }
}

/** Mountain roads and the road across the marsh run on a dyke. Only marsh water gives way to it. */
export function raiseEmbankment(column: Column): void {
  if (column.roadDistance >= 16 || column.water || column.coast >= -4) return;
  if (column.wildWater && column.zone !== terrainZones.marsh) return;
  if (column.roadLevel <= 46.5 && !aroundMarsh(column.x, column.z)) return;
  const slope = 0.6 + 0.2 * column.sample(9, 2, 5);
  const dyke = column.roadLevel - 0.2 - Math.max(0, column.roadDistance - 3.4) * slope;
  if (dyke <= column.height) return;
  column.height = dyke;
  if (dyke > column.wildLevel - 1) column.wildWater = false;
}

function flatten(column: Column, sites: readonly Site[]): void {
  const { x, z } = column;
  for (let i = 0; i < sites.length; i++) {
    const { rect, blend, reach } = sites[i];
    if (!inRect(reach, x, z)) continue;
    column.height = lerp(column.height, worldDims.GROUND, 1 - smoothstep(0, blend, rectDistance(rect, x, z)));
  }
}

function reachOfAll(sites: readonly Site[]): Rect {
  return pathBounds(
    sites.flatMap(({ reach }): Point[] => [
      [reach.x0, reach.z0],
      [reach.x1, reach.z1],
    ]),
  );
}

function aroundMarsh(x: number, z: number): boolean {
  return x > marshArea.x0 - 30 && x < marshArea.x1 + 12 && z > marshArea.z0 - 40 && z < marshArea.z1 + 10;
}
