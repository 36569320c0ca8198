// Gulls along the coast: each glides in its own drifting circle, and now and then comes down to stand on the shore.

import type { Gull } from "../../api/creatures";
import { anyAngle, eitherSign, happens, plusMinus, randomIn } from "../../core/chance";
import { easeToward } from "../../core/math";
import { worldDims } from "../../core/valley/dimensions";
import { shoreDistance } from "../../core/valley/layout";
import { onCoast } from "./habitats";
import { circleHere, easeYaw, flyToTarget, followCircle, headingToTarget } from "./steering";
import type { WildlifeState } from "./wildlife-state";

/** A standing gull's origin above the level of its ground block. */
const standHeight = 1.28;
const { SEA } = worldDims;

export function spawnGull(wild: WildlifeState): void {
  const place = wild.tryPos(onCoast, 30, 100);
  if (!place) return;
  const { x, z, g } = place;
  // Room is asked for first, so a cramped place gives a gliding gull. With room, three in ten
  // start on the ground.
  const stands = wild.roomFor(x, z, SEA + 4) && happens(0.3);
  // The gliding height is a fixed level in the world and not a height above the ground. The glide
  // itself keeps the gull clear of what lies below.
  const y = stands ? g + standHeight : randomIn(48, 62);
  // biome-ignore format: table
  wild.list.push({
    type: "gull", x, y, z, yaw: anyAngle(), phase: randomIn(0, 10), mode: stands ? "stand" : "glide", t: randomIn(5, 20),
    cx: x, cz: z, r: randomIn(8, 26), ang: anyAngle(), dir: eitherSign(), tx: x, ty: y, tz: z,
    spd: randomIn(5, 7.5), alt: randomIn(47, 61), flap: 0, leave: false,
  });
}

export function updateGull(wild: WildlifeState, gull: Gull, dt: number): void {
  gull.t -= dt;
  if (gull.mode === "glide") glide(wild, gull, dt);
  else if (gull.mode === "land") land(gull, dt);
  else stand(wild, gull, dt);
  // The phase moves only while the wings beat. The mode is read after the update, so a gull that
  // has just settled does not beat on.
  if (gull.mode !== "stand" && gull.flap > 0) gull.phase += 9 * dt;
}

export function sendGullAway(gull: Gull): void {
  gull.mode = "glide";
  // A timer at zero makes the next glide raise the altitude at once instead of waiting out the old
  // time.
  gull.t = 0;
  gull.leave = true;
  circleHere(gull, gull.r);
}

function glide(wild: WildlifeState, gull: Gull, dt: number): void {
  const { x, z } = gull;
  // The centre moves before the gull follows it, so the gull steers by this frame's circle.
  driftCircle(wild, gull, dt);
  followCircle(gull, gull.spd, 1.5, dt);
  const height = gull.alt + 2.5 * Math.sin(0.4 * wild.t + gull.phase);
  // The gull keeps at least 4 above the surface, even where that is higher than its own altitude.
  gull.y = easeToward(gull.y, Math.max(height, wild.game.world.surfaceY(gull.x, gull.z) + 4), 0.7, dt);
  // Without a move the angle would come out as 0 and turn the gull towards +z.
  if (gull.x !== x || gull.z !== z) gull.yaw = easeYaw(gull.yaw, Math.atan2(gull.x - x, gull.z - z), 4, dt);

  // Here flap is the seconds of wingbeat left. A new burst starts after about seven seconds of
  // gliding on average.
  if (gull.flap > 0) gull.flap -= dt;
  else if (happens(0.15 * dt)) gull.flap = randomIn(1, 2.5);
  if (happens((wild.now.day ? 0.02 : 0.004) * dt)) wild.sound("gull", gull.x, gull.z, 55);

  if (gull.t > 0) return;
  gull.t = randomIn(8, 28);
  // A leaving gull climbs by another 30 at each turn of the timer, and does not try to land.
  if (gull.leave) gull.alt += 30;
  else if (happens(0.35)) tryToLand(wild, gull);
}

/** The drift alone swings to and fro, so a leaving gull's circle also moves off. */
function driftCircle({ t, center }: WildlifeState, gull: Gull, dt: number): void {
  gull.cx += 0.8 * Math.sin(0.05 * t + gull.phase) * dt;
  gull.cz += 0.8 * Math.cos(0.04 * t + gull.phase) * dt;
  if (!gull.leave) return;
  // The circle's centre flees, not the gull, which goes on circling as it is carried off.
  const away = Math.atan2(gull.cx - center[0], gull.cz - center[2]);
  gull.cx += Math.sin(away) * gull.spd * dt;
  gull.cz += Math.cos(away) * gull.spd * dt;
}

function tryToLand(wild: WildlifeState, gull: Gull): void {
  const x = gull.x + plusMinus(25);
  const z = gull.z + plusMinus(25);
  // The threat must be more than 12 metres away, against the 8 that drive off a standing gull, so
  // it does not land only to leave. A refused place costs nothing but the wait for the next timer.
  if (!wild.roomFor(x, z, SEA + 5) || shoreDistance(x, z) <= -40 || wild.threat(x, z) <= 12) return;
  gull.mode = "land";
  gull.tx = x;
  gull.tz = z;
  gull.ty = wild.gAt(gull, x, z) + standHeight;
}

function land(gull: Gull, dt: number): void {
  const distance = flyToTarget(gull, 6 * dt, 0.3);
  // Close to the target the direction is no longer steady, so the gull keeps its last heading.
  if (distance > 0.3) gull.yaw = easeYaw(gull.yaw, headingToTarget(gull), 4, dt);
  gull.y = easeToward(gull.y, gull.ty, distance < 3 ? 3 : 0.6, dt);
  // Set anew in each frame of the landing, so the wings beat over the last four metres and are
  // still before.
  gull.flap = distance < 4 ? 1 : 0;
  if (distance >= 0.35 || Math.abs(gull.y - gull.ty) >= 0.1) return;
  gull.mode = "stand";
  gull.t = randomIn(8, 28);
}

function stand(wild: WildlifeState, gull: Gull, dt: number): void {
  if (happens(0.3 * dt)) gull.yaw += plusMinus(0.75);
  if (happens(0.1 * dt)) stepForward(wild, gull);
  gull.y = wild.gAt(gull, gull.x, gull.z) + standHeight;

  const disturbed = wild.threat(gull.x, gull.z) < 8;
  // It goes when its time is up or when disturbed, but cries only in the second case.
  if (gull.t > 0 && !disturbed) return;
  if (disturbed) wild.sound("gull", gull.x, gull.z, 30);
  gull.mode = "glide";
  circleHere(gull, randomIn(8, 22));
  // Replaces the angle after circleHere, so that the drawn one counts.
  gull.ang = anyAngle();
  gull.alt = randomIn(47, 61);
  // Two seconds of wingbeat carry the take-off.
  gull.flap = 2;
  gull.t = randomIn(10, 30);
}

function stepForward(wild: WildlifeState, gull: Gull): void {
  const x = gull.x + 0.5 * Math.sin(gull.yaw);
  const z = gull.z + 0.5 * Math.cos(gull.yaw);
  // If the step is refused the gull stays where it is, and may try again after it has turned.
  if (!wild.canStep(gull, x, z, 1)) return;
  gull.x = x;
  gull.z = z;
}
