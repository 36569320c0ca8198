// One duck, by what it is doing; and its way up a bank, its rest there and its way back.

import type { EntitiesApi } from "../../api/entities";
import { happens, plusMinus } from "../../core/chance";
import { easeToward, twoPi } from "../../core/math";
import { naturalSurfaceHeight } from "../../core/world/surface";
import { birdLegLengths } from "../../models/animals/bird-kit";
import { flyDuck } from "./duck-flight";
import { paddle, rideSwell, swimDuck, tipDuck } from "./duck-swimming";
import { headingFrom, metresFrom, moveAlong, settleStride, steer } from "./lake-motion";
import type { BankSpot, Duck } from "./lake-records";
import type { LakeState } from "./lake-state";
import { bankBlocks } from "./lake-waters";

const walkingSpeed = 0.35;

// biome-ignore format: table
const duckModels = {
  hen:      { swim: "mallard_hen",   walk: "mallard_hen_walk",   fly: "mallard_hen_fly" },
  drake:    { swim: "mallard_drake", walk: "mallard_drake_walk", fly: "mallard_drake_fly" },
  duckling: { swim: "duckling",      walk: "duckling_walk",      fly: null },
};

/**
 * A duck that is ashore or returning while its group has no bank falls through to swimming, as
 * does a dabbling one.
 */
export function updateDuck(lake: LakeState, duck: Duck, dt: number): void {
  const { bank } = duck.g;
  if (duck.mode === "fly") flyDuck(lake, duck, dt);
  else if (duck.mode === "sit") sit(lake, duck, dt);
  else if (duck.mode === "ashore" && bank) climbOut(lake, duck, bank, dt);
  else if (duck.mode === "return" && bank) walkBack(lake, duck, bank, dt);
  else swimDuck(lake, duck, dt);
  tipDuck(duck, dt);
}

export function drawDuck(lake: LakeState, duck: Duck, ents: EntitiesApi): void {
  const { x, z, yaw, phase, amt, mode, by } = duck;
  const models = duckModels[duck.kid ? "duckling" : duck.hen ? "hen" : "drake"];
  // Besides a duck on land, one that rests or returns may stand; the height in the next test tells
  // whether it does.
  const mayStand = duck.onLand || mode === "return" || mode === "sit";
  // A flushed duck that still waits for its turn is drawn as it was, on the water or on its legs.
  // Ducklings have no flying model.
  if (mode === "fly" && duck.delay <= 0 && models.fly) ents.add(models.fly, x, duck.flyY, z, yaw, phase, amt);
  else if (mayStand && by > floorOf(lake, duck) + 0.06) ents.add(models.walk, x, by - legOf(duck), z, yaw, phase, amt);
  else ents.add(models.swim, x, by, z, yaw, 0, duck.pitch);
}

function legOf({ kid }: Duck): number {
  return kid ? birdLegLengths.ducklingLeg : birdLegLengths.duckLeg;
}

function isOverWater(lake: LakeState, { x, z }: Duck): boolean {
  return lake.col(x, z)?.water === true;
}

/** The height of the bank under it, as that is drawn: the smooth ground slopes down to the water. */
function bankHeight(lake: LakeState, { x, z, wy }: Duck): number {
  const smooth = naturalSurfaceHeight(lake.g.world, x, z);
  // Where there is no smooth ground, the top of the block at the water's level serves. The lower
  // limit of 0.06 under the surface is the depth at which a wading duck's feet go.
  return smooth === null ? wy + 1 : Math.max(smooth, lake.surf(x, z, wy) - 0.06);
}

function floorOf(lake: LakeState, duck: Duck): number {
  return isOverWater(lake, duck) ? lake.surf(duck.x, duck.z, duck.wy) : bankHeight(lake, duck);
}

function climbOut(lake: LakeState, duck: Duck, bank: BankSpot, dt: number): void {
  duck.t -= dt;
  if (duck.t > 0) {
    if (!duck.onLand) rideSwell(lake, duck, dt);
    return;
  }
  // Afloat it makes for the edge, shifted by half the offset of its resting place: a place 1 m to
  // the side means 0.5 m at the edge. On land it heads for the place itself.
  const x = duck.onLand ? duck.sx : bank.ex + 0.5 * (duck.sx - bank.x);
  const z = duck.onLand ? duck.sz : bank.ez + 0.5 * (duck.sz - bank.z);
  const distance = metresFrom(duck, x, z);
  const heading = headingFrom(duck, x, z);
  steer(duck, heading, 3 * dt);
  if (!duck.onLand) {
    // The duck is ashore when it is within 0.35 m of the edge or when paddle finds no open water
    // ahead. From the next frame on it walks.
    if (paddle(lake, duck, 0.4, dt) && distance >= 0.35) return;
    duck.onLand = true;
    duck.sp = 0;
  } else if (distance < 0.08) {
    duck.mode = "sit";
  } else if (!walk(lake, duck, heading, Math.min(walkingSpeed, distance + 0.05), dt)) {
    // Where the way is barred, it settles on the spot if that is fit for resting, otherwise it
    // keeps trying.
    if (lake.bankOK(duck.x, duck.z, duck.g.y)) duck.mode = "sit";
  }
}

function sit(lake: LakeState, duck: Duck, dt: number): void {
  // The resting height of 0.045 lies under the 0.06 by which drawDuck tells standing from sitting,
  // so the duck sinks onto its belly.
  duck.by = easeToward(duck.by, (isOverWater(lake, duck) ? duck.wy + 1 : bankHeight(lake, duck)) + 0.045, 1.5, dt);
  duck.amt = easeToward(duck.amt, 0, 6, dt);
  settleStride(duck, 6, dt);
  if (happens(0.05 * dt)) duck.yaw += plusMinus(0.4);
}

function walkBack(lake: LakeState, duck: Duck, bank: BankSpot, dt: number): void {
  const afloat = isOverWater(lake, duck);
  duck.t -= dt;
  if (duck.t > 0) {
    // While it waits to leave, it already rises onto its legs.
    if (!afloat) duck.by = easeToward(duck.by, bankHeight(lake, duck) + legOf(duck), 4, dt);
    return;
  }
  // The goal lies 0.6 m beyond the edge, out on the water, so the duck walks until it is over
  // water.
  const x = bank.ex - 0.6 * Math.cos(bank.a);
  const z = bank.ez - 0.6 * Math.sin(bank.a);
  if (!afloat && metresFrom(duck, x, z) > 0.05) {
    const heading = headingFrom(duck, x, z);
    // Where the straight way is barred, it edges along what bars it.
    const walked = walk(lake, duck, heading, walkingSpeed, dt) || walk(lake, duck, heading + 1.2, walkingSpeed, dt);
    if (!walked) walk(lake, duck, heading - 1.2, walkingSpeed, dt);
    return;
  }
  // Clearing this gives the duck back to the water: the swell carries it again, and after a later
  // flush it would leave a ring.
  duck.onLand = false;
  duck.mode = "swim";
  duck.amt = 0;
  if (afloat) lake.ring(duck.x, duck.z, "drip");
}

/** False when the next step is neither bank nor water at the group's level. */
function walk(lake: LakeState, duck: Duck, heading: number, speed: number, dt: number): boolean {
  const metres = speed * dt;
  const next = lake.col(duck.x + Math.sin(heading) * metres, duck.z + Math.cos(heading) * metres);
  steer(duck, heading, 4 * dt);
  // The step is tested before it is taken. A column that is not there has no height, so it fails
  // the first test. A barred duck has still turned, but it stays in place and its stride dies
  // down.
  if (next?.y !== duck.g.y || !next.clear || !(next.water || bankBlocks[next.id])) {
    duck.amt = easeToward(duck.amt, 0, 6, dt);
    return false;
  }
  const wading = next.water;
  moveAlong(duck, heading, metres);
  // The stride follows the ground covered, not the time, so the feet do not slide: one full cycle
  // per 0.13 m, or 0.07 m for a duckling.
  duck.phase += (metres * twoPi) / (duck.kid ? 0.07 : 0.13);
  duck.amt = easeToward(duck.amt, 1, 6, dt);
  // The feet of a wading duck go 0.06 under the surface, the same as the lowest bank height, so
  // the body does not jerk at the waterline.
  const feet = wading ? lake.surf(duck.x, duck.z, duck.wy) - 0.06 : bankHeight(lake, duck);
  duck.by = easeToward(duck.by, feet + legOf(duck), 6, dt);
  return true;
}
