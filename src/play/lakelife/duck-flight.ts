// A flushed flock: it bursts off the water, flies a while, and glides down to other water or leaves for good.

import { anyAngle, plusMinus, randomEntry, randomIn } from "../../core/chance";
import { planeLength } from "../../core/geometry";
import { clamp, easeToward, twoPi } from "../../core/math";
import { waterSurfaceOffset } from "../../core/world/surface";
import { grounded, headingFrom, metresFrom, moveAlong, obstacleAhead, steer } from "./lake-motion";
import type { Duck, DuckGroup, LakeThreat } from "./lake-records";
import type { LakeState } from "./lake-state";

/**
 * The group needs at least one member, since the first one leads and gives the water level from
 * which the flight height is counted.
 */
export function flush(lake: LakeState, group: DuckGroup, threat: LakeThreat): void {
  const [leader] = group.members;
  group.mode = "fly";
  group.t = 0;
  group.landing = null;
  // The place of take-off is kept, because chooseLanding measures from it how far off the new
  // water is.
  group.ox = group.x;
  group.oz = group.z;
  group.fyaw = headingFrom(threat, group.x, group.z) + plusMinus(0.45);
  group.fdist = randomIn(18, 38);
  group.base = leader.wy + waterSurfaceOffset;
  for (const duck of group.members) {
    Object.assign(duck, grounded);
    duck.mode = "fly";
    // The leader goes at once and the others follow within 0.45 s.
    duck.delay = duck === leader ? 0 : randomIn(0, 0.45);
    duck.fox = plusMinus(1.5);
    duck.foz = plusMinus(1.5);
    duck.phase = anyAngle();
    // The flight height starts from the height on the water or bank, so the duck does not jump
    // when it changes over.
    duck.flyY = duck.by;
    duck.pitch = 0;
    if (!duck.onLand) lake.ring(duck.x, duck.z, "duck");
  }
  lake.drops(leader.x, leader.by, leader.z, 10, 1.3);
  lake.sound("duck_splash", leader, 40);
  lake.sound("wings", leader, 50);
  lake.sound("quack", group.members.find((duck) => duck.hen) ?? leader, 60, { alarm: true });
}

export function flyGroup(lake: LakeState, group: DuckGroup): void {
  let flown = 0;
  let anyFlying = false;
  for (const duck of group.members) {
    flown += duck.flown;
    anyFlying ||= duck.mode === "fly";
  }
  // The mean over the flock decides: with flights of 18, 21 and 24 m and a limit of 20, the mean
  // of 21 starts the search. The flock becomes a swimming group again when its last duck is down.
  if (!group.landing && flown / group.members.length > group.fdist) chooseLanding(lake, group);
  if (anyFlying) return;
  group.mode = "swim";
  group.t = randomIn(4, 9);
  group.landing = null;
}

export function flyDuck(lake: LakeState, duck: Duck, dt: number): void {
  if (duck.delay > 0) {
    duck.delay -= dt;
    // A duck that waits for its turn still rides the swell, and its flight height follows.
    if (!duck.onLand) duck.by = easeToward(duck.by, lake.surf(duck.x, duck.z, duck.wy), 8, dt);
    duck.flyY = duck.by;
    return;
  }
  duck.onLand = false;
  duck.ft += dt;
  const { landing, base } = duck.g;
  const toLanding = steerFlight(lake, duck, dt);

  // The glide path falls with the distance: 12 m out it is (12 - 2.5) * 0.42, about 4 m above the
  // water, and at 2.5 m it meets the surface. With no landing the distance is Infinity, which
  // gives the cruising height.
  const above = toLanding < 22 ? Math.max(-0.1, (toLanding - 2.5) * 0.42) : 9 + Math.abs(duck.fox);
  let height = (landing ? landing.y + waterSurfaceOffset : base) + above;
  // Over the last 8 m obstacles no longer lift the duck, so the descent goes on.
  if (toLanding >= 8 && obstacleAhead(lake.g.world, duck, duck.flyY, 3, 0.5)) height = duck.flyY + 4;
  duck.vy = easeToward(duck.vy, clamp(height - duck.flyY, -2.5, duck.ft < 0.7 ? 3.2 : 2.4), 3, dt);
  // On the approach it slows with the distance, so 4 m out it aims for 5 m/s.
  duck.fsp = easeToward(duck.fsp, toLanding < 8 ? 3 + 0.5 * toLanding : 8.5, duck.ft < 1 ? 2.5 : 1, dt);
  moveAlong(duck, duck.yaw, duck.fsp * dt);
  duck.flyY += duck.vy * dt;
  duck.flown += duck.fsp * dt;

  const gliding = toLanding > 3 && toLanding < 16;
  duck.phase += twoPi * dt * (gliding ? 1.2 : duck.ft < 1 ? 8 : 6.5);
  duck.amt = easeToward(duck.amt, gliding ? 0.22 : duck.ft < 1 ? 1.05 : 0.85, 4, dt);
  // It must be both near and low to come down. If the water here will not do, it flies on and
  // tries again on the next update.
  if (!landing || toLanding >= 2.5 || duck.flyY >= landing.y + waterSurfaceOffset + 0.25) return;
  if (lake.swimOK(duck.x, duck.z, landing.y)) touchDown(lake, duck, landing.y);
}

function chooseLanding(lake: LakeState, group: DuckGroup): void {
  const spots = [...lake.shoreW, ...lake.openW].filter(({ x, z, y }) => {
    const distance = planeLength(x - group.ox, z - group.oz);
    return distance > 22 && distance < 90 && lake.fromThreat(x, z) > 30 && lake.swimOK(x, z, y);
  });
  if (spots.length === 0 || group.leaving) {
    group.leaving = true;
    // No mean distance exceeds Infinity, so flyGroup stops searching and the flock keeps flying
    // away.
    group.fdist = Infinity;
    return;
  }
  const spot = randomEntry(spots);
  group.landing = spot;
  // Centre and goal both move to the landing, so that the group roams from there once it swims.
  group.x = group.tx = spot.x;
  group.z = group.tz = spot.z;
  group.y = spot.y;
}

/** Turns the duck toward its goal, and answers the metres to its landing: Infinity while there is none. */
function steerFlight(lake: LakeState, duck: Duck, dt: number): number {
  const { landing, fyaw } = duck.g;
  if (!landing) {
    // Aiming 20 m ahead turns the duck's own offset into a slight fan: 1.5 m to the side is about
    // 4 degrees.
    steer(duck, Math.atan2(20 * Math.sin(fyaw) + duck.fox, 20 * Math.cos(fyaw) + duck.foz), 1.2 * dt);
    return Infinity;
  }
  // Each duck comes down at its own offset where that is water to swim on, otherwise at the
  // landing itself.
  const spread = lake.swimOK(landing.x + duck.fox, landing.z + duck.foz, landing.y) ? 1 : 0;
  const x = landing.x + spread * duck.fox;
  const z = landing.z + spread * duck.foz;
  const distance = metresFrom(duck, x, z);
  steer(duck, headingFrom(duck, x, z), (distance < 25 ? 2.2 : 1.2) * dt);
  return distance;
}

function touchDown(lake: LakeState, duck: Duck, level: number): void {
  duck.mode = "swim";
  // The new water level must replace the old one, since swimming and the swell are reckoned from
  // it. The drawn height starts at the flight height and eases down.
  duck.wy = level;
  duck.by = duck.flyY;
  duck.sp = Math.min(1, 0.3 * duck.fsp);
  duck.amt = 0;
  duck.pitch = 0;
  lake.ring(duck.x, duck.z, "duck");
  lake.drops(duck.x, duck.by, duck.z, 6);
  lake.sound("duck_splash", duck, 30);
}
