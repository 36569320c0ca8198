// Lamps, trees and benches along the roads of the town and the farm.

import { blockIds } from "../../../core/blocks/registry";
import { cardinalSteps, inRect, type Point, planeLength } from "../../../core/geometry";
import { cellHash } from "../../../core/hash";
import { worldDims } from "../../../core/valley/dimensions";
import { farmLayout } from "../../../core/valley/layout";
import type { World } from "../../../core/world/world";
import { type RoadSegment, roadSegments } from "../road-distance";
import { industrialRect, townCoreRect } from "../shapes";
import { treeRecorder } from "../trees";
import { columnIndex, type Land, noWater } from "./column-fields";
import { landUses, nearLot } from "./land-use";
import { flowerOf, isOpenGrass } from "./plants";

/** A straight road with its length and its unit direction. */
interface Street extends RoadSegment {
  length: number;
  dx: number;
  dz: number;
}

const { air, gravel, sidewalk, lamp_post, lamp, log, leaves, birch_log, birch_leaves, bench } = blockIds;

/** Lamps and trees take turns, each every 18 m. */
const spacing = 18;
const litDistricts = [townCoreRect, industrialRect, farmLayout.bounds];

export function standStreetLamps({ world, fields }: Land): void {
  const foot = worldDims.GROUND + 1;
  for (const street of roadSegments.map(streetOf)) {
    for (let along = 8; along < street.length - 4; along += spacing) {
      const [roadX, roadZ] = cellBeside(street, along, 0);
      const x = Math.round(roadX - 4 * street.dz);
      const z = Math.round(roadZ + 4 * street.dx);
      if (!litDistricts.some((district) => inRect(district, x, z))) continue;
      if (fields.water[columnIndex(x, z)] !== noWater || world.get(x, foot, z) !== air) continue;
      for (let y = foot; y < foot + 4; y++) world.gset(x, y, z, lamp_post);
      world.gset(x, foot + 4, z, lamp);
      // The shops' sites have left their gravel on the sidewalk. It is painted over, but not under a post.
      if (inRect(townCoreRect, x, z) && world.get(x, foot - 1, z) === gravel) world.gset(x, foot - 1, z, sidewalk);
    }
  }
}

export function plantStreetTrees(land: Land): void {
  const { world } = land;
  for (const street of roadSegments.map(streetOf)) {
    for (let along = 17; along < street.length - 6; along += spacing) {
      for (const side of [1, -1]) {
        const [x, z] = cellBeside(street, along, 6.5 * side);
        if (!inRect(townCoreRect, x, z) || !isFreeVerge(land, x, z, 5.5)) continue;
        const ground = world.surfaceY(x, z);
        growStreetTree(world, x, ground, z);
        plantFlowerBed(world, x, ground, z);
        if (cellHash(x, z, 95) < 0.35) standBench(land, ...cellBeside(street, along + 3, 5.5 * side));
      }
    }
  }
}

function streetOf(segment: RoadSegment): Street {
  const length = planeLength(segment.x1 - segment.x0, segment.z1 - segment.z0);
  return { ...segment, length, dx: (segment.x1 - segment.x0) / length, dz: (segment.z1 - segment.z0) / length };
}

/** The cell `along` metres down a street and `across` metres to its side. */
function cellBeside({ x0, z0, dx, dz }: Street, along: number, across: number): Point {
  return [Math.round(x0 + along * dx - across * dz), Math.round(z0 + along * dz + across * dx)];
}

/** Open grass that keeps `fromRoad` metres from every road, and away from buildings and lots. */
function isFreeVerge({ world, fields, uses }: Land, x: number, z: number, fromRoad: number): boolean {
  const column = columnIndex(x, z);
  if (fields.roadDistance[column] < fromRoad || uses[column] & landUses.byBuilding || nearLot(x, z, 2)) return false;
  return fields.water[column] === noWater && isOpenGrass(world, x, world.surfaceY(x, z), z);
}

/** A clipped tree with a round crown. It takes no draws. */
function growStreetTree(world: World, x: number, ground: number, z: number): void {
  const trunkTop = ground + (cellHash(x, z, 91) < 0.5 ? 5 : 4);
  const birch = cellHash(x, z, 92) < 0.3;
  const tree = treeRecorder(world, x, ground + 1, z, birch ? "birch" : "oak");
  for (let y = ground + 1; y <= trunkTop; y++) tree.put(x, y, z, birch ? birch_log : log);
  for (let y = ground + 3; y <= trunkTop + 2; y++) {
    const radius = y === ground + 3 ? 1.5 : y === trunkTop + 2 ? 1 : 2.2;
    for (let dz = -2; dz <= 2; dz++) {
      for (let dx = -2; dx <= 2; dx++) {
        if (planeLength(dx, dz) > radius || world.get(x + dx, y, z + dz) !== air) continue;
        tree.put(x + dx, y, z + dz, birch ? birch_leaves : leaves);
      }
    }
  }
  tree.finish();
}

function plantFlowerBed(world: World, x: number, ground: number, z: number): void {
  const flower = flowerOf(cellHash(x, z, 94));
  for (const [dx, dz] of cardinalSteps) {
    if (!isOpenGrass(world, x + dx, ground, z + dz) || cellHash(x + dx, z + dz, 93) >= 0.6) continue;
    world.gset(x + dx, ground + 1, z + dz, flower);
  }
}

function standBench(land: Land, x: number, z: number): void {
  if (isFreeVerge(land, x, z, 5)) land.world.gset(x, land.world.surfaceY(x, z) + 1, z, bench);
}
