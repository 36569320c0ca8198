// Paving the roads that are always open, on the grade that the terrain cut for them. Over water they become bridges.

import { blockIds } from "../../../core/blocks/registry";
import { cardinalSteps, inRect, type Point, type Rect } from "../../../core/geometry";
import { worldDims } from "../../../core/valley/dimensions";
import { industrialRect, townCoreRect } from "../shapes";
import { columnIndex, type Land, noWater } from "./column-fields";

const { air, water, dirt, coarse_dirt, gravel, asphalt, sidewalk, road_line, stone_brick, fence } = blockIds;

/** Half widths in metres: of the asphalt, of a country road with its verges, of a street with its sidewalks. */
const carriageway = 2.6;
const countryRoad = 3.5;
const townStreet = 4.6;
const headroom = 11;

/** The unpaved lane from the farm's gate to its house. */
const farmLane: Rect = { x0: 304, z0: 465, x1: 366, z1: 507 };
/** The main road from west to east has a dashed centre line. */
const mainRoadZ = 509;

/** Values of `GeneratedRoads.cells`. */
const countryCell = 1;
const townCell = 2;

/** Paves every road, and leaves the record of them on the world for the smooth ground and later road builders. */
export function layRoads(land: Land): void {
  const { world, fields } = land;
  const cells = new Uint8Array(world.W * world.D);
  const distance = distancesToAsphalt(fields.roadDistance);
  world.generatedRoads = { distance, grade: fields.roadGrade, base: fields.roadBase, cells };

  const rails: Point[] = [];
  for (let z = 0; z < world.D; z++) {
    for (let x = 0; x < world.W; x++) {
      if (fields.roadDistance[columnIndex(x, z)] <= townStreet) paveColumn(land, x, z, cells, rails);
    }
  }
  for (const [x, z] of rails) removeInnerRail(land, x, z);
  railPavementEnds(land, cells);
}

/** The smooth ground paints asphalt wherever a road is near, so for it the farm lane must not count as one. */
function distancesToAsphalt(roadDistances: Float32Array): Float32Array {
  const distances = roadDistances.slice();
  for (let z = farmLane.z0; z < farmLane.z1; z++) {
    for (let x = farmLane.x0; x < farmLane.x1; x++) {
      const column = columnIndex(x, z);
      distances[column] = Math.max(distances[column], mainRoadZ - z);
    }
  }
  return distances;
}

function paveColumn({ world, fields }: Land, x: number, z: number, cells: Uint8Array, rails: Point[]): void {
  const column = columnIndex(x, z);
  const distance = fields.roadDistance[column];
  const inTown = inRect(townCoreRect, x, z) || inRect(industrialRect, x, z);
  if (!inTown && distance > countryRoad) return;
  const level = fields.roadBase[column];
  for (let y = level + 1; y <= level + headroom; y++) world.gset(x, y, z, air);

  const onLane = inRect(farmLane, x, z);
  if (onLane && distance > 2.2) return;
  const bridge = fields.water[column] !== noWater;
  let surface = distance < carriageway ? asphalt : inTown ? sidewalk : gravel;
  if (onLane) surface = distance < 1.2 ? gravel : coarse_dirt;
  if (bridge && distance < carriageway) surface = stone_brick;
  if (distance < 0.5 && z === mainRoadZ && x % 6 < 3) surface = road_line;
  world.gset(x, level, z, surface);

  if (bridge) {
    if (distance >= 2.4) {
      world.gset(x, level + 1, z, fence);
      rails.push([x, z]);
    }
    if (x % 6 === 0) sinkPier(world, x, level, z);
    return;
  }
  if (!onLane) cells[column] = inTown ? townCell : countryCell;
  for (let y = level - 3; y < level; y++) {
    const block = world.get(x, y, z);
    if (block === air || block === water) world.gset(x, y, z, dirt);
  }
}

/** A pier stands only where the water reaches up to the deck. */
function sinkPier(world: Land["world"], x: number, deck: number, z: number): void {
  for (let y = deck - 1; y >= deck - 11 && world.get(x, y, z) === water; y--) world.gset(x, y, z, stone_brick);
}

/** The main road's sidewalks end at the edge of town: beside its bridge, and high over the river's bank. */
function railPavementEnds({ world, fields }: Land, cells: Uint8Array): void {
  for (const z of [mainRoadZ - 4, mainRoadZ + 4]) {
    for (let x = townCoreRect.x0; x < townCoreRect.x1; x++) {
      const level = fields.roadBase[columnIndex(x, z)];
      const isPaved = cells[columnIndex(x, z)] === townCell;
      const endsHere = [-1, 1].some((dx) => !cells[columnIndex(x + dx, z)] && world.get(x + dx, level - 3, z) === air);
      if (isPaved && endsHere) world.gset(x, level + 1, z, fence);
    }
  }
}

/** A lowland bridge keeps only its outermost line of rails. */
function removeInnerRail({ world, fields }: Land, x: number, z: number): void {
  const y = worldDims.GROUND + 1;
  const distance = fields.roadDistance[columnIndex(x, z)];
  const railFartherOut = cardinalSteps.some(
    ([dx, dz]) => world.get(x + dx, y, z + dz) === fence && fields.roadDistance[columnIndex(x + dx, z + dz)] > distance,
  );
  if (railFartherOut && world.get(x, y, z) === fence) world.gset(x, y, z, air);
}
