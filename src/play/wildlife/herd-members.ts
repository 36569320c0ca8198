// One deer or turkey: it keeps its place in the herd, walks round what is in its way, grazes, calls and leaves tracks.

import type { Deer, HerdMember, Turkey } from "../../api/creatures";
import { happens, plusMinus, randomIn } from "../../core/chance";
import { planeLength } from "../../core/geometry";
import { easeToward } from "../../core/math";
import { seasons } from "../../core/time";
import { bleed } from "./blood";
import { herdClimb, leaderOf } from "./herds";
import { easeYaw } from "./steering";
import { addTrack } from "./tracks";
import type { WildlifeState } from "./wildlife-state";

/** Within this many metres of its place it stands. */
const placeSlack = 0.4;
/** Nearer to the centre than this, a member that cannot reach its place makes do with where it is. */
const settlingReach = 5;
/** The turns from the straight way that it tries, in this order. */
const detours = [0.7, -0.7, 1.4, -1.4, 2, -2];

export function updateDeer(wild: WildlifeState, animal: Deer | Turkey, dt: number): void {
  if (bleed(wild.game, animal, dt)) return;
  if (animal.type === "deer") leaveTrack(wild, animal);
  call(wild, animal, dt);

  const fleeing = animal.herd.mode === "flee";
  const moving = keepPlace(wild, animal, fleeing, dt);
  if (!moving && happens(0.1 * dt)) animal.yaw += plusMinus(0.6);
  animal.amt = easeToward(animal.amt, moving ? 1 : 0, 6, dt);
  if (moving) animal.phase += (fleeing ? 13 : 5.5) * dt;
  if (animal.type === "deer") moveHead(wild, animal, fleeing || moving, dt);
  if (fleeing && moving) animal.bound = Math.abs(Math.sin(animal.phase / 2)) * 0.55;
  else animal.bound *= Math.max(0, 1 - 8 * dt);
  animal.y = wild.gAt(animal, animal.x, animal.z) + 1 + animal.bound;
}

function leaveTrack(wild: WildlifeState, deer: Deer): void {
  const { x, z, yaw } = deer;
  if (planeLength(x - deer._tx, z - deer._tz) <= 1.6 || leaderOf(wild, deer.herd) !== deer) return;
  deer._tx = x;
  deer._tz = z;
  addTrack(wild.tracks, { x, y: wild.gAt(deer, x, z) + 1.01, z, yaw, t: wild.t });
}

function call(wild: WildlifeState, animal: Deer | Turkey, dt: number): void {
  const { season } = wild.now;
  if (animal.type === "turkey") {
    if (season === seasons.spring && happens(0.01 * dt)) wild.sound("gobble", animal.x, animal.z, 70);
  } else if (animal.buck && animal.herd.mode !== "flee") {
    const gruntsPerSecond = (season === seasons.autumn ? 0.02 : 0.004) * (animal.score >= 150 ? 2 : 1);
    if (happens(gruntsPerSecond * dt)) wild.sound("buck_grunt", animal.x, animal.z, 60);
  }
}

/** True when it moved. */
function keepPlace(wild: WildlifeState, animal: HerdMember, fleeing: boolean, dt: number): boolean {
  const { herd } = animal;
  const spread = fleeing ? 0.7 : 1;
  const dx = herd.x + animal.ox * spread - animal.x;
  const dz = herd.z + animal.oz * spread - animal.z;
  const distance = planeLength(dx, dz);
  if (distance <= placeSlack) return false;

  const speed = fleeing ? 9.5 : Math.min(2.2, 0.8 + 0.4 * distance) * animal.lag;
  // It stops at the very edge of its place, and so falls into step with the herd instead of stopping every few frames.
  const metres = Math.min(distance - placeSlack + 1e-4, speed * dt);
  const straight = Math.atan2(dx, dz);
  animal.detourT -= dt;
  if (animal.detourT <= 0) animal.detour = 0;
  if (!stepAlong(wild, animal, straight + animal.detour, metres) && !stepRound(wild, animal, straight, metres)) {
    return false;
  }
  animal.yaw = easeYaw(animal.yaw, straight + animal.detour, fleeing ? 10 : 4, dt);
  return true;
}

function stepRound(wild: WildlifeState, animal: HerdMember, straight: number, metres: number): boolean {
  const { herd } = animal;
  const resting = herd.mode === "graze" || herd.mode === "raid";
  if (resting && planeLength(animal.x - herd.x, animal.z - herd.z) < settlingReach) {
    animal.ox = animal.x - herd.x;
    animal.oz = animal.z - herd.z;
    return false;
  }
  for (const detour of detours) {
    if (!stepAlong(wild, animal, straight + detour, metres)) continue;
    animal.detour = detour;
    animal.detourT = herd.mode === "flee" ? 0.15 : 0.7;
    return true;
  }
  return false;
}

function stepAlong(wild: WildlifeState, animal: HerdMember, heading: number, metres: number): boolean {
  const x = animal.x + Math.sin(heading) * metres;
  const z = animal.z + Math.cos(heading) * metres;
  if (!wild.canStep(animal, x, z, herdClimb)) return false;
  animal.x = x;
  animal.z = z;
  return true;
}

function moveHead(wild: WildlifeState, deer: Deer, busy: boolean, dt: number): void {
  deer.look -= dt;
  if (deer.look < -2.5) deer.look = randomIn(3, 12);
  const grazing = !busy && deer.look > 0 && wild.threat(deer.x, deer.z) > 28;
  deer.gz = grazing ? easeToward(deer.gz, 1, 1.1, dt) : easeToward(deer.gz, 0, 3.5, dt);
}
