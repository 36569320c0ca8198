// Which way a piece of furniture faces, and how pieces in a row find their wall and share one look.
// The townsfolk use the same rules to lie down in beds and sit on seats.
import type { ModelName } from "../../core/blocks/model-names";
import { blockIds } from "../../core/blocks/registry";
import { tableBlocks } from "../../core/blocks/sets";
import { blockLiquid, blockOpaque, blockSet, blockSolid, blockTable } from "../../core/blocks/tables";
import { cardinalSteps, type Step } from "../../core/geometry";
import { spatialHash3 } from "../../core/hash";
import { alongX, alongZ, type BlockKind, type BlockReader, opposite, Spot, yawAwayFrom, yawToward } from "./spot";

/** The blocks that join into one run of furniture. */
export const furnitureRuns = {
  bookshelf: blockSet("bookshelf"),
  counter: blockSet("counter", "stove", "fridge", "pantry"),
  station: blockSet("chest", "workbench", "furnace", "crate"),
  shelf: blockSet("shelf"),
};

/** Walls, with windows and other see-through cubes. */
const wallLikeBlocks = blockTable((def) => def.opaque || (def.solid && !def.model && !def.cross));

/** What ends a chair's view of a table. */
const sightBlocks = blockTable((def) => (def.solid || def.opaque) && def.name !== "fence");

const { chair, desk, sofa, asphalt } = blockIds;

/** A number from 1 to 9973 by which the drawing picks a colour. */
export function lookKey(x: number, y: number, z: number): number {
  return 1 + (spatialHash3(x, y, z) % 9973);
}

/** One look key for a whole run: that of its first cell. */
export function runKey(spot: Spot, runSet: BlockKind, axis: Step): number {
  const first = spot.moved(axis, -spot.run(runSet, opposite(axis), 16));
  return lookKey(first.x, first.y, first.z);
}

/** How many of the steps -1, -2, ... pass a test, at most 32. Its parity pairs the cells of a run from its start. */
export function runBackLength(passes: (step: number) => boolean): number {
  let count = 0;
  while (count < 32 && passes(-count - 1)) count++;
  return count;
}

/** The directions in which a run can have its wall: across it, or any at a corner and for a lone piece. */
function stepsAcrossRun(spot: Spot, runSet: BlockKind): readonly Step[] {
  const runsAlongX = spot.flanked(runSet, alongX);
  if (runsAlongX === spot.flanked(runSet, alongZ)) return cardinalSteps;
  return cardinalSteps.filter(([dx]) => (dx === 0) === runsAlongX);
}

/** The direction of the wall that a run backs onto; one that leaves the front free is preferred. */
export function wallBehind(spot: Spot, runSet: BlockKind): Step | undefined {
  const walls = stepsAcrossRun(spot, runSet).filter((step) => spot.backedBy(blockOpaque, step));
  return walls.find((step) => !spot.sees(blockSolid, step, -1)) ?? walls.at(0);
}

/** Away from the wall, else toward a table. */
export function sofaFacing(get: BlockReader, x: number, y: number, z: number): Step {
  const spot = new Spot(get, x, y, z);
  const wall = stepsAcrossRun(spot, sofa).find((step) => spot.backedBy(wallLikeBlocks, step));
  return wall ? opposite(wall) : (spot.nearest(tableBlocks, 4) ?? spot.scatteredStep());
}

/** The side from which a desk is used: away from the wall, else toward its own chair rather than the visitors'. */
export function deskFacing(get: BlockReader, x: number, y: number, z: number): Step {
  const spot = new Spot(get, x, y, z);
  const runsAlongX = spot.flanked(desk, alongX);
  const runsAlongZ = spot.flanked(desk, alongZ);
  const across = cardinalSteps.filter(([dx]) => (dx === 0 ? !runsAlongZ : !runsAlongX));

  const wall = across.find((step) => spot.sees(wallLikeBlocks, step) && !spot.sees(blockSolid, step, -1));
  if (wall) return opposite(wall);
  if (runsAlongX) return sideWithFewestChairs(spot, alongX, across) ?? alongZ;
  if (runsAlongZ) return sideWithFewestChairs(spot, alongZ, across) ?? alongX;

  const chairAtWall = cardinalSteps.find((step) => spot.sees(chair, step) && spot.sees(wallLikeBlocks, step, 2));
  return chairAtWall ?? spot.nearest(chair) ?? spot.scatteredStep();
}

/** Of the sides of a run of desks that have a chair, the one with the fewest. */
function sideWithFewestChairs(spot: Spot, axis: Step, sides: readonly Step[]): Step | undefined {
  const first = -spot.run(desk, opposite(axis), 3);
  const last = spot.run(desk, axis, 3);
  let best: Step | undefined;
  let fewest = Number.POSITIVE_INFINITY;
  for (const side of sides) {
    let chairs = 0;
    for (let along = first; along <= last; along++) chairs += Number(spot.moved(axis, along).sees(chair, side));
    if (chairs === 0 || chairs >= fewest) continue;
    best = side;
    fewest = chairs;
  }
  return best;
}

/** The yaw of a piece that stands alone. */
export function furnitureYaw(get: BlockReader, x: number, y: number, z: number, model: ModelName): number {
  const spot = new Spot(get, x, y, z);
  if (model === "potted_plant" || model === "lily_pad") return (spatialHash3(x, 0, z) % 628) / 100;

  const table = model === "chair" ? tableInSight(spot) : undefined;
  if (table) return yawToward(table);

  // A wall one level up tells the real wall from the counters on both sides.
  const inKitchen = model === "stove" || model === "fridge" || model === "pantry";
  const highWall = inKitchen
    ? cardinalSteps.find((step) => spot.sees(blockOpaque, step, 1, 1) && !spot.sees(blockSolid, step, -1))
    : undefined;
  const wall = highWall ?? cardinalSteps.find((step) => spot.backedBy(blockOpaque, step));
  if (wall) return yawAwayFrom(wall);

  if (model !== "bench") return 0;
  const view = waterInView(spot) ?? spot.nearest(asphalt, 6, -1);
  return view ? yawToward(view) : spot.scatteredTurn();
}

function tableInSight(spot: Spot): Step | undefined {
  let best: Step | undefined;
  let reach = 20;
  for (const step of cardinalSteps) {
    let distance = 1;
    while (distance <= reach && !spot.sees(sightBlocks, step, distance)) distance++;
    if (distance > reach || !spot.sees(tableBlocks, step, distance)) continue;
    best = step;
    reach = distance - 1;
  }
  return best;
}

function waterInView(spot: Spot): Step | undefined {
  for (let distance = 1; distance <= 7; distance++) {
    const water = cardinalSteps.find(
      (step) => spot.sees(blockLiquid, step, distance, -1) || spot.sees(blockLiquid, step, distance, -2),
    );
    if (water) return water;
  }
  return undefined;
}
