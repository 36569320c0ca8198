// Surveying a trail: points along its loop, a level for each that never climbs too steeply, and the cells beside them.

import { blockIds } from "../../core/blocks/registry";
import { type Point, planeLength } from "../../core/geometry";
import { lerp } from "../../core/math";
import { worldDims } from "../../core/valley/dimensions";
import type { World } from "../../core/world/world";
import { groundBelowVegetation } from "../terrain/ground";

export interface TrailSample {
  x: number;
  z: number;
  /** The y of the trail's surface block. */
  level: number;
}

/** A cell with the level of its nearest sample, and its centre's distance from that. */
export interface TrailCell extends TrailSample {
  distance: number;
}

/** Metres from the trail's line to the outer edge of its shoulders. */
const shoulderReach = 2.4;
/** The most that the level changes from one sample to the next, before it is rounded. */
const steepestRise = 0.5;

/** The samples, in the order of a loop whose last point is its first. */
export function surveyTrail(world: World, loop: readonly Point[]): TrailSample[] {
  const points = trailLine(loop);
  const levels = gradeLoop(points.map(([x, z]) => footingAt(world, Math.floor(x), Math.floor(z))));
  return points.map(([x, z], i) => ({ x, z, level: levels[i] }));
}

/** Points at most half a cell apart. */
export function trailLine(loop: readonly Point[]): Point[] {
  const points: Point[] = [];
  for (let i = 1; i < loop.length; i++) {
    const [[fromX, fromZ], [toX, toZ]] = [loop[i - 1], loop[i]];
    const steps = Math.max(1, Math.ceil(2 * planeLength(toX - fromX, toZ - fromZ)));
    for (let step = 0; step < steps; step++)
      points.push([lerp(fromX, toX, step / steps), lerp(fromZ, toZ, step / steps)]);
  }
  return points;
}

/**
 * Walkable levels for the ground heights around a loop: halfway between the gentle line that only fills and the one
 * that only cuts. So a cliff is met by a ramp that is half dug in and half built up.
 */
export function gradeLoop(grounds: readonly number[]): number[] {
  const filled = gentleCover(grounds);
  const cut = gentleCover(grounds.map((ground) => -ground));
  return filled.map((level, i) => Math.round((level - cut[i]) / 2));
}

/** The cells of the trail and its shoulders, in the order in which a walker first comes by them. */
export function trailCells(world: World, samples: readonly TrailSample[]): TrailCell[] {
  const cells = new Map<number, TrailCell>();
  const reach = Math.ceil(shoulderReach);
  for (const sample of samples) {
    for (let z = Math.floor(sample.z) - reach; z <= sample.z + reach; z++) {
      for (let x = Math.floor(sample.x) - reach; x <= sample.x + reach; x++) {
        const distance = planeLength(x + 0.5 - sample.x, z + 0.5 - sample.z);
        const column = x + world.W * z;
        if (distance > shoulderReach || distance >= (cells.get(column)?.distance ?? Infinity)) continue;
        cells.set(column, { x, z, level: sample.level, distance });
      }
    }
  }
  return [...cells.values()];
}

function footingAt(world: World, x: number, z: number): number {
  const ground = groundBelowVegetation(world, x, z);
  return world.get(x, ground, z) === blockIds.water ? worldDims.SEA + 1 : ground;
}

/** The lowest line on or above the heights that is nowhere too steep. Two laps carry each peak past the loop's start. */
function gentleCover(heights: readonly number[]): number[] {
  const cover = [...heights];
  const count = cover.length;
  const lift = (at: number, from: number) => {
    cover[at % count] = Math.max(cover[at % count], cover[from % count] - steepestRise);
  };
  for (let i = 1; i < 2 * count; i++) lift(i, i - 1);
  for (let i = 2 * count - 1; i > 0; i--) lift(i - 1, i);
  return cover;
}
