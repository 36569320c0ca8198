// Moving the body along one axis until something stops it, with its feet kept on slopes and stair treads.
import { blockIds } from "../../core/blocks/registry";
import { stairStepHeight } from "../../core/blocks/stairs";
import { clamp } from "../../core/math";
import type { MutableVec3, Vec3 } from "../../core/vec";
import { bodyCollides, playerRadius } from "../../core/world/body-collision";
import { industrialCellAt } from "../../core/world/industrial-cells";
import { roofCellAt } from "../../core/world/roof-cells";
import { surfaceHeightUnder } from "../../core/world/surface";
import { naturalTreeCellAt } from "../../core/world/trees";
import type { World } from "../../core/world/world";
import type { BodyState } from "./body-state";

export interface StairSurface {
  /** The highest tread under the feet. */
  top: number;
  /** A height that rises evenly over the flight, for the eye. */
  ramp: number;
}

/** The gap kept between the feet and what they stand on. */
export const hair = 0.001;
const treadHeight = 0.5 + hair;
/** The steepest ground, as rise over run, that the feet follow without leaving it. */
const steepestSlope = 1.65;

const goal: MutableVec3 = [0, 0, 0];

/** True when the move was cut short. A `walking` body follows the ground and steps up stairs. */
export function moveAlong(body: BodyState, axis: 0 | 1 | 2, delta: number, walking: boolean): boolean {
  if (delta === 0) return false;
  aim(body.pos, axis, delta);
  if (walking) followGround(body, delta);
  if (!body.collides(goal[0], goal[1], goal[2]) || (walking && stepUp(body))) {
    for (let i = 0; i < 3; i++) body.pos[i] = goal[i];
    return false;
  }

  let free = 0;
  let blocked = 1;
  for (let round = 0; round < 8; round++) {
    const middle = (free + blocked) / 2;
    aim(body.pos, axis, delta * middle);
    if (body.collides(goal[0], goal[1], goal[2])) blocked = middle;
    else free = middle;
  }
  body.pos[axis] += delta * free;
  return true;
}

/** The stairs under a point, if any. All stairs climb toward -z. */
export function stairSurface(world: World, pos: Vec3): StairSurface | null {
  const x = pos[0];
  const y = pos[1];
  const z = pos[2];
  let surface: StairSurface | null = null;
  for (let cy = Math.floor(y) - 2; cy <= Math.floor(y); cy++) {
    for (let cz = Math.floor(z - playerRadius); cz < z + playerRadius; cz++) {
      for (let cx = Math.floor(x - playerRadius); cx < x + playerRadius; cx++) {
        if (world.get(cx, cy, cz) !== blockIds.stairs) continue;
        const top = treadTop(cy, cz, z);
        if (top > y + treadHeight || y - top > 1 + hair) continue;
        const ramp = cy + clamp(cz + 1.3 - z, 0, 1);
        surface = surface ? { top: Math.max(surface.top, top), ramp: Math.max(surface.ramp, ramp) } : { top, ramp };
      }
    }
  }
  return surface;
}

/** Walking down stairs sets the feet on the next tread, or on the floor at the bottom, instead of falling there. */
export function keepToTreads(body: BodyState): void {
  const { world, pos } = body;
  const floor = Math.max(stairSurface(world, pos)?.top ?? -Infinity, highestUnder(world, pos, plainTop));
  const drop = pos[1] - floor;
  if (drop <= hair || drop > treadHeight || body.collides(pos[0], floor + hair, pos[2])) return;
  pos[1] = floor + hair;
  noteStep(body);
}

function aim(pos: Vec3, axis: number, delta: number): void {
  for (let i = 0; i < 3; i++) goal[i] = pos[i];
  goal[axis] += delta;
}

function followGround({ world, pos }: BodyState, delta: number): void {
  const ahead = surfaceHeightUnder(world, goal[0], goal[2], playerRadius);
  if (ahead === null) return;
  const rise = ahead + hair - goal[1];
  if (Math.abs(rise) > Math.abs(delta) * steepestSlope + 0.012) return;
  // Only feet that stood on the ground are drawn down to it; from the edge of a block they drop.
  const here = surfaceHeightUnder(world, pos[0], pos[2], playerRadius);
  if (rise >= -0.012 || (here !== null && Math.abs(pos[1] - here) < 0.08)) goal[1] = ahead + hair;
}

function stepUp(body: BodyState): boolean {
  const tread = highestUnder(body.world, goal, stairTop);
  const rise = tread - goal[1];
  if (rise <= 0 || rise > treadHeight || body.collides(goal[0], tread + hair, goal[2])) return false;
  goal[1] = tread + hair;
  noteStep(body);
  return true;
}

function noteStep(body: BodyState): void {
  body.vel[1] = Math.min(0, body.vel[1]);
  body.stepped = true;
}

/** A cell's top as the feet at `pos` meet it; minus infinity when it does not count. */
type CellTop = (world: World, cx: number, cy: number, cz: number, pos: Vec3) => number;

/** The highest top among the cells of the footprint, at the feet and one layer below. */
function highestUnder(world: World, pos: Vec3, topOf: CellTop): number {
  let highest = -Infinity;
  for (let cy = Math.floor(pos[1]) - 1; cy <= Math.floor(pos[1]); cy++) {
    for (let cz = Math.floor(pos[2] - playerRadius); cz <= Math.floor(pos[2] + playerRadius); cz++) {
      for (let cx = Math.floor(pos[0] - playerRadius); cx <= Math.floor(pos[0] + playerRadius); cx++) {
        highest = Math.max(highest, topOf(world, cx, cy, cz, pos));
      }
    }
  }
  return highest;
}

const stairTop: CellTop = (world, cx, cy, cz, pos) =>
  world.get(cx, cy, cz) === blockIds.stairs ? treadTop(cy, cz, pos[2]) : -Infinity;

const plainTop: CellTop = (world, cx, cy, cz, pos) => {
  const id = world.get(cx, cy, cz);
  if (!bodyCollides[id] || id === blockIds.stairs || cy + 1 > pos[1] + hair) return -Infinity;
  const shaped =
    industrialCellAt(world, cx, cy, cz) || roofCellAt(world, cx, cy, cz) || naturalTreeCellAt(world, cx, cy, cz);
  return shaped ? -Infinity : cy + 1;
};

function treadTop(cy: number, cz: number, z: number): number {
  return stairStepHeight(cy, z - playerRadius, cz);
}
