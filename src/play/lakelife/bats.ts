// Bats after dusk: each darts from waypoint to waypoint around its home, a spot on the water or a street lamp.

import { anyAngle, happens, randomEntry, randomIn } from "../../core/chance";
import { easeToward, twoPi } from "../../core/math";
import { waterSurfaceOffset } from "../../core/world/surface";
import { metresFrom, newLakeBody, pointAt } from "./lake-motion";
import type { Bat, BatHome, WaterSpot } from "./lake-records";
import type { LakeState } from "./lake-state";
import { isSolidOrWater } from "./lake-waters";

/** m/s. */
const batSpeed = 6;

/**
 * The bat starts 14 to 22 m from its home and flies in. Its first target is its own position, and
 * it gets a real one when its timer runs out in updateBat.
 */
export function spawnBat(lake: LakeState): void {
  const home = chooseHome(lake);
  if (!home) return;
  const [x, z] = pointAt(home, anyAngle(), randomIn(14, 22));
  // A bat that began inside a tree or a roof would never get out.
  const y = Math.max(home.y + randomIn(6, 10), lake.g.world.surfaceY(x, z) + 2);
  // biome-ignore format: table
  lake.birds.push({
    type: "bat", ...newLakeBody(x, z, 0, 0), y, phase: anyAngle(),
    vx: 0, vy: 0, vz: 0, home, tx: x, ty: y, tz: z, life: randomIn(60, 180),
  });
}

export function updateBat(lake: LakeState, bat: Bat, dt: number): void {
  bat.life -= dt;
  bat.t -= dt;
  if (bat.t <= 0) chooseWaypoint(lake, bat);
  steerBat(bat, dt);

  const x = bat.x + bat.vx * dt;
  const y = bat.y + bat.vy * dt;
  const z = bat.z + bat.vz * dt;
  // The step is tested before it is taken. When it is blocked, the bat stays where it was, turns
  // back at 0.6 of its speed, rises at 1 m/s or more, and draws a new waypoint on the next update
  // because its timer is zeroed.
  if (isSolidOrWater(lake.g.world.get(Math.floor(x), Math.floor(y), Math.floor(z)))) {
    bat.vx *= -0.6;
    bat.vz *= -0.6;
    bat.vy = Math.abs(bat.vy) + 1;
    bat.t = 0;
  } else {
    bat.x = x;
    bat.y = y;
    bat.z = z;
  }
  keepOffFloor(lake, bat, dt);
  bat.yaw = Math.atan2(bat.vx, bat.vz);
  bat.phase += twoPi * 11 * dt;
}

/** It draws one of the homes without listing them: far from water and lamps this is asked all night long. */
function chooseHome(lake: LakeState): BatHome | null {
  let homes = 0;
  let spot: WaterSpot | null = null;
  // The nth home in reach replaces the one held with a chance of 1/n, which makes all equally
  // likely. Of three, the first survives with 1/2 × 2/3 = 1/3. The count runs on into the open
  // water below, so both lists share one draw.
  for (const shore of lake.shoreW) if (lake.fromCentre(shore) < 55 && happens(1 / ++homes)) spot = shore;
  for (const open of lake.openW) if (lake.fromCentre(open) < 55 && happens(1 / ++homes)) spot = open;
  const { lamps } = lake;
  // Lamps weigh the same as spots: 2 lamps against 6 spots in reach give a lamp 2 times in 8.
  if (lamps.length > 0 && happens(lamps.length / (lamps.length + homes)))
    return { ...randomEntry(lamps), r: 3.5, lamp: true };
  return spot && { x: spot.x, y: spot.y + waterSurfaceOffset, z: spot.z, r: 7, lamp: false };
}

function chooseWaypoint(lake: LakeState, bat: Bat): void {
  const { home } = bat;
  const { h, rain } = lake.clock;
  // This is judged anew at each waypoint, so a bat whose life has not run out turns home again if
  // the rain stops before it is gone.
  const leaving = bat.life <= 0 || (h >= 4.9 && h < 19.6) || rain >= 0.15;
  const push = leaving ? 3 : 0;
  const angle = anyAngle();
  const distance = randomIn(0, home.r);
  bat.t = randomIn(0.25, 0.75);
  // A leaving bat aims three times as far from home as it is now: from 10 m out, at a point about
  // 30 m out.
  bat.tx = home.x + Math.cos(angle) * distance + push * (bat.x - home.x);
  bat.tz = home.z + Math.sin(angle) * distance + push * (bat.z - home.z);
  bat.ty = home.y + (leaving ? 14 : (home.lamp ? -0.5 : 0.5) + randomIn(0, 3));
  if (home.lamp && metresFrom(home, bat.tx, bat.tz) < 1) bat.tx += 1.2;
  if (leaving && metresFrom(home, bat.x, bat.z) > 40) bat.dead = true;
}

function steerBat(bat: Bat, dt: number): void {
  const dx = bat.tx - bat.x;
  const dy = bat.ty - bat.y;
  const dz = bat.tz - bat.z;
  // The 1 stands in for a distance of zero, where the division would give NaN. The velocity then
  // eases toward zero.
  const toSpeed = batSpeed / (Math.sqrt(dx * dx + dy * dy + dz * dz) || 1);
  bat.vx = easeToward(bat.vx, dx * toSpeed, 5, dt);
  // Climbing and sinking reach 0.6 of the full speed, at most 3.6 m/s.
  bat.vy = easeToward(bat.vy, dy * toSpeed * 0.6, 5, dt);
  bat.vz = easeToward(bat.vz, dz * toSpeed, 5, dt);
}

function keepOffFloor(lake: LakeState, bat: Bat, dt: number): void {
  const column = lake.col(bat.x, bat.z);
  if (!column) return;
  const floor = column.y + (column.water ? waterSurfaceOffset : 1);
  const least = floor + (column.water ? 0.25 : 0.8);
  // A bat that is too low is lifted at 8 m/s, but at once to 0.15 above the floor. Over water at
  // 10 the least height is 10.25, and a bat at 9.9 jumps to 10.15 in a short frame.
  if (bat.y < least) {
    bat.y = Math.max(floor + 0.15, Math.min(least, bat.y + 8 * dt));
    bat.vy = Math.max(bat.vy, 2);
  }
  // Within 0.4 of the water it leaves a ring about 1.5 times a second, whatever the frame rate.
  if (column.water && bat.y < least + 0.15 && happens(1.5 * dt)) lake.ring(bat.x, bat.z, "skim");
}
