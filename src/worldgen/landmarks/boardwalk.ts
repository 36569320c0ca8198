// The boardwalk that curves along the beach in the sea corner, and what lies on the sand around it. Everything here is
// placed by its bearing from the corner point, in degrees from east (0) to south (90), and its distance from it.

import { blockIds } from "../../core/blocks/registry";
import { cellToward, type Point, planeLength } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import { makeRng, type Rng } from "../../core/rng";
import { worldDims } from "../../core/valley/dimensions";
import { seaCorner } from "../../core/valley/layout";
import { insideAnyBuilding } from "../../core/valley/lots";
import type { World } from "../../core/world/world";
import { fillColumn } from "../parts/kit";
import { groundBelowVegetation } from "../terrain/ground";
import { raiseLamp } from "./kit";

const [cornerX, cornerZ] = seaCorner.corner;
const radiansPerDegree = Math.PI / 180;

/** The middle of the deck, which is three cells wide. */
const deckRadius = 93;
const deckY = worldDims.SEA + 4;

const stairBearings = [16, 40, 64, 84];
const lampBearings = [6, 28, 52, 74, 88];
const seatBearings = [12, 34, 46, 58, 70, 80];

/** The beach looks the same in every valley. */
const beachSeed = 9311;

interface DeckCell {
  x: number;
  z: number;
  ground: number;
  bearing: number;
  /** The landward row, the middle one or the seaward one. */
  row: "inner" | "middle" | "outer";
}

export function buildBoardwalk(world: World): void {
  for (const cell of findDeckCells(world)) {
    layDeck(world, cell);
    if (cell.row === "outer") edgeSeaward(world, cell);
    if (cell.row === "inner") edgeLandward(world, cell);
  }
  const rng = makeRng(beachSeed);
  spreadTowels(world, rng);
  sowBeachGrass(world);
  strewShells(world, rng);
}

/** The deck keeps to low sand: it breaks off at lots, at water and where dunes rise. */
function findDeckCells(world: World): DeckCell[] {
  const cells: DeckCell[] = [];
  forEachOffset((dx, dz) => {
    const offset = planeLength(dx + 0.5, dz + 0.5) - deckRadius;
    const [x, z] = [cornerX + dx, cornerZ + dz];
    if (offset < -1.5 || offset >= 1.5 || insideAnyBuilding(x, z, 1)) return;
    const ground = groundBelowVegetation(world, x, z);
    const block = world.get(x, ground, z);
    if ((block !== blockIds.sand && block !== blockIds.wet_sand) || ground > deckY + 1) return;
    const row = offset < -0.5 ? "inner" : offset < 0.5 ? "middle" : "outer";
    cells.push({ x, z, ground, bearing: Math.atan2(dz + 0.5, dx + 0.5) / radiansPerDegree, row });
  });
  return cells;
}

function layDeck(world: World, { x, z, ground, row }: DeckCell): void {
  const hasPost = row !== "middle" && (x + z) % 4 === 0;
  fillColumn(world, x, ground + 1, deckY - 1, z, hasPost ? blockIds.log : blockIds.air);
  world.gset(x, deckY, z, cellHash(x, z, 61) < 0.15 ? blockIds.planks : blockIds.drift_planks);
  fillColumn(world, x, deckY + 1, deckY + 4, z, blockIds.air);
}

/** A rail, with gaps where a step leads down to the beach. */
function edgeSeaward(world: World, { x, z, bearing }: DeckCell): void {
  if (!isNear(bearing, stairBearings, 1.3)) {
    world.gset(x, deckY + 1, z, blockIds.fence);
    return;
  }
  const [stepX, stepZ] = cellOnBearing([x, z], bearing, 1.2);
  if (insideAnyBuilding(stepX, stepZ)) return;
  const ground = groundBelowVegetation(world, stepX, stepZ);
  if (ground >= deckY) return;
  fillColumn(world, stepX, ground, deckY - 2, stepZ, blockIds.sand);
  world.gset(stepX, deckY - 1, stepZ, blockIds.drift_planks);
}

function edgeLandward(world: World, { x, z, bearing }: DeckCell): void {
  if (isNear(bearing, lampBearings, 0.5)) raiseLamp(world, x, deckY + 1, z, 4);
  else if (isNear(bearing, seatBearings, 0.9)) world.gset(x, deckY + 1, z, blockIds.dark_planks);
}

/** Of every three tries, one brings a parasol with its towel, and one perhaps a towel alone. */
function spreadTowels(world: World, rng: Rng): void {
  for (let attempt = 0; attempt < 70; attempt++) {
    const [x, z] = cellOnBearing(seaCorner.corner, 3 + 84 * rng(), 96 + 8 * rng());
    const ground = bareGround(world, x, z, blockIds.sand);
    if (ground === null || ground <= worldDims.SEA) continue;
    const hasParasol = attempt % 3 === 0;
    if (!hasParasol && !(attempt % 3 === 1 && rng.chance(0.5))) continue;
    // Each thing placed takes one draw, though its colour comes from its cell; the rest of the beach depends on that.
    rng();
    world.gset(x, ground + 1, z, hasParasol ? blockIds.parasol : blockIds.beach_towel);
    const beside = hasParasol ? bareGround(world, x + 1, z + 1, blockIds.sand) : null;
    if (beside !== null) world.gset(x + 1, beside + 1, z + 1, blockIds.beach_towel);
  }
}

function sowBeachGrass(world: World): void {
  forEachOffset((dx, dz) => {
    const distance = planeLength(dx, dz);
    const [x, z] = [cornerX + dx, cornerZ + dz];
    if (distance < 81 || distance > 91 || cellHash(x, z, 67) >= 0.3) return;
    const ground = bareGround(world, x, z, blockIds.sand);
    if (ground !== null) world.gset(x, ground + 1, z, blockIds.beach_grass);
  });
}

function strewShells(world: World, rng: Rng): void {
  for (let attempt = 0; attempt < 25; attempt++) {
    const [x, z] = cellOnBearing(seaCorner.corner, 90 * rng(), 99 + 6 * rng());
    const ground = bareGround(world, x, z, blockIds.wet_sand);
    if (ground !== null) world.gset(x, ground, z, blockIds.shells);
  }
}

/** The y of a column's ground when that is `block`, has nothing on it and belongs to no lot; else null. */
function bareGround(world: World, x: number, z: number, block: number): number | null {
  const ground = groundBelowVegetation(world, x, z);
  const isBare = world.get(x, ground, z) === block && world.get(x, ground + 1, z) === blockIds.air;
  return isBare && !insideAnyBuilding(x, z) ? ground : null;
}

/** Visits the cells east and south of the corner point, as far as the deck can reach. */
function forEachOffset(visit: (dx: number, dz: number) => void): void {
  const reach = deckRadius + 3;
  for (let dz = 0; dz <= reach; dz++) for (let dx = 0; dx <= reach; dx++) visit(dx, dz);
}

function cellOnBearing(from: Point, bearing: number, distance: number): Point {
  return cellToward(from, bearing * radiansPerDegree, distance);
}

function isNear(bearing: number, marks: readonly number[], tolerance: number): boolean {
  return marks.some((mark) => Math.abs(bearing - mark) < tolerance);
}
