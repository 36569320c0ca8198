// Loons on open water: they float, dive, come up far away, and call in the half light and the dark.

import { anyAngle, happens, plusMinus, randomIn } from "../../core/chance";
import type { Point } from "../../core/geometry";
import { easeToward } from "../../core/math";
import { headingFrom, metresFrom, moveAlong, newLakeBody, pointAt } from "./lake-motion";
import type { Loon, WaterSpot } from "./lake-records";
import type { LakeState } from "./lake-state";

const callRange = 400;

export function spawnLoon(lake: LakeState, { x, z, y }: WaterSpot): void {
  // biome-ignore format: table
  lake.birds.push({
    type: "loon", ...newLakeBody(x, z, anyAngle(), 1.4), mode: "float", t: randomIn(6, 26), wy: y,
    sp: 0.1, pitch: 0, sink: 0, by: lake.surf(x, z, y), callT: randomIn(6, 36), bothered: false, tx: x, tz: z,
  });
}

/**
 * One timer, `t`, serves all four modes. Each mode's function reads it as the time left and sets
 * it anew when it hands over to the next: float, dive, under, surface and back to float.
 */
export function updateLoon(lake: LakeState, loon: Loon, dt: number): void {
  loon.t -= dt;
  if (loon.mode === "float") float(lake, loon, dt);
  else if (loon.mode === "dive") dive(lake, loon, dt);
  else if (loon.mode === "under") swimUnder(lake, loon, dt);
  else surface(loon, dt);
  // Comes after the mode's function, so that the height belongs to the place the loon has just
  // moved to. `sink` is its depth below the swell.
  loon.by = lake.surf(loon.x, loon.z, loon.wy) - loon.sink;
}

function float(lake: LakeState, loon: Loon, dt: number): void {
  loon.yaw += Math.sin(0.13 * lake.t + loon.x) * 0.1 * dt;
  // Looks two metres beyond this frame's step. Where that point isn't open water, the loon stays
  // put and turns until the way is clear.
  const ahead = loon.sp * dt + 2;
  if (lake.swimOK(loon.x + Math.sin(loon.yaw) * ahead, loon.z + Math.cos(loon.yaw) * ahead, loon.wy)) {
    moveAlong(loon, loon.yaw, loon.sp * dt);
  } else {
    loon.yaw += 1.2 * dt;
  }
  // At a speed of 0.1 the wake is 0.4 + 0.25 = 0.65, and at 0.03 or less there is none.
  loon.wake = loon.sp > 0.03 ? 0.4 + loon.sp / 0.4 : 0;
  loon.pitch = easeToward(loon.pitch, 0, 3, dt);
  loon.sink = easeToward(loon.sink, 0, 3, dt);

  const bothered = lake.fromThreat(loon.x, loon.z) < lake.scareR(1.3) + 4;
  if (loon.t <= 0 || bothered) {
    loon.mode = "dive";
    loon.t = 0.7;
    loon.bothered = bothered;
    lake.ringAhead(loon, 0.3, "loon");
  }
  call(lake, loon, dt);
}

function call(lake: LakeState, loon: Loon, dt: number): void {
  const { dusk, night, dawn } = lake.clock;
  const callingHours = dusk || night || dawn;
  // By day the timer runs at 8% of its pace, so a wait of 25 seconds takes over five minutes. If
  // it runs out then, a new wait is drawn without a sound.
  loon.callT -= callingHours ? dt : 0.08 * dt;
  if (loon.callT > 0) return;
  loon.callT = randomIn(25, 95);
  if (callingHours) lake.sound(happens(0.72) ? "loon_wail" : "loon_tremolo", loon, callRange);
}

function dive(lake: LakeState, loon: Loon, dt: number): void {
  loon.pitch = easeToward(loon.pitch, 0.75, 6, dt);
  loon.sink = easeToward(loon.sink, 0.5, 4.5, dt);
  moveAlong(loon, loon.yaw, 0.5 * dt);
  if (loon.t > 0) return;
  loon.mode = "under";
  loon.t = randomIn(8, 28);
  [loon.tx, loon.tz] = placeToComeUp(lake, loon);
}

function placeToComeUp(lake: LakeState, loon: Loon): Point {
  const { threat } = lake;
  for (let attempt = 0; attempt < 10; attempt++) {
    // A bothered loon heads roughly away from the threat, one at ease in any direction.
    const heading = loon.bothered && threat ? headingFrom(threat, loon.x, loon.z) + plusMinus(0.8) : anyAngle();
    const [x, z] = pointAt(loon, heading, randomIn(10, 32));
    // No land found within four metres, and the threat more than 14 away. That leaves a margin
    // over the 9 metres within which `swimUnder` refuses to surface.
    if (lake.swimOK(x, z, loon.wy) && lake.shoreDist(x, z, 4) > 4 && lake.fromThreat(x, z) > 14) return [x, z];
  }
  // After ten failures it aims for where it is, and so waits there under water.
  return [loon.x, loon.z];
}

function swimUnder(lake: LakeState, loon: Loon, dt: number): void {
  const distance = metresFrom(loon, loon.tx, loon.tz);
  // At the goal there is no heading left to work out. The smaller of distance and step keeps it
  // from overshooting. A goal 32 metres off takes 20 seconds, so a shorter `t` may bring it up on
  // the way.
  if (distance > 0.01) {
    loon.yaw = headingFrom(loon, loon.tx, loon.tz);
    moveAlong(loon, loon.yaw, Math.min(distance, 1.6 * dt));
  }
  // Its straight way may lead under a spit of land or a pier, where it cannot come up.
  if (loon.t > 0 || lake.fromThreat(loon.x, loon.z) < 9 || !lake.swimOK(loon.x, loon.z, loon.wy)) return;
  loon.mode = "surface";
  loon.t = 0.6;
  loon.pitch = -0.25;
  lake.ring(loon.x, loon.z, "loon");
  lake.drops(loon.x, lake.surf(loon.x, loon.z, loon.wy), loon.z, 3, 0.7);
  // `bothered` must be read before it is cleared below.
  if (loon.bothered && happens(0.5)) lake.sound("loon_tremolo", loon, callRange);
  loon.bothered = false;
}

function surface(loon: Loon, dt: number): void {
  loon.sink = easeToward(loon.sink, 0, 5, dt);
  loon.pitch = easeToward(loon.pitch, 0, 3, dt);
  if (loon.t > 0) return;
  loon.mode = "float";
  loon.t = randomIn(12, 42);
  loon.sp = randomIn(0.05, 0.2);
}
