// Dragonflies over the shore on warm days: they hang still, then dart to the next point.

import type { FlightTarget } from "../../api/creatures";
import { anyAngle, happens, randomEntry, randomIn } from "../../core/chance";
import type { Rgb } from "../../core/colour";
import { hexToRgb, scaleRgb } from "../../core/colour";
import { planeLength } from "../../core/geometry";
import { removeWhere } from "../../core/lists";
import { easeToward } from "../../core/math";
import type { Vec3 } from "../../core/vec";
import type { AmbienceFrame } from "./surroundings";

export interface Dragonfly extends FlightTarget {
  x: number;
  y: number;
  z: number;
  yaw: number;
  /** Seconds to its next dart, and that it has left. */
  t: number;
  life: number;
  tint: Rgb;
}

const dragonflyTints = ["#2f7fc8", "#3aa37a", "#c8452f", "#3a5fc8", "#6ab04c"].map((hex) =>
  scaleRgb(hexToRgb(hex), 1 / 255),
);

export function updateDragonflies(frame: AmbienceFrame, dragonflies: Dragonfly[], dt: number): void {
  const { around, centre, h } = frame;
  const { shore } = around;
  const flying = frame.mild && h > 9 && h < 18.5 && shore.length > 0;
  // With two shore points and a detail of 1 this gives 3; from five points on it stays at 6, and a
  // detail of 0.5 halves that to 3.
  const wanted = flying ? Math.round(Math.min(6, 1 + shore.length) * frame.detail) : 0;
  // At most one joins in a frame, at about 0.8 a second whatever the frame rate. A wanted count
  // above 0 implies a shore, so there is a point to pick.
  if (dragonflies.length < wanted && happens(0.8 * dt)) dragonflies.push(newDragonfly(randomEntry(shore)));

  for (const fly of dragonflies) {
    dart(frame, fly, dt);
    // Shore points lie within 26 m of the centre, so a newcomer is well inside the 45. When none
    // are wanted, each leaves after about a second on average; a mere surplus lives out its time.
    if (planeLength(fly.x - centre[0], fly.z - centre[2]) >= 45 || (wanted === 0 && happens(dt))) fly.life = 0;
  }
  // The spent ones go only after the loop, so the list does not shift while it is walked.
  removeWhere(dragonflies, isSpent);
}

export function isSpent({ life }: { life: number }): boolean {
  return life <= 0;
}

/**
 * With t at 0 it picks a real target in the same frame, before the one given here can steer it.
 */
function newDragonfly([x, y, z]: Vec3): Dragonfly {
  // biome-ignore format: table
  return {
    x, y: y + randomIn(0.6, 1.2), z, tx: x, ty: y + 0.8, tz: z,
    yaw: anyAngle(), t: 0, life: randomIn(40, 100), tint: randomEntry(dragonflyTints),
  };
}

function dart(frame: AmbienceFrame, fly: Dragonfly, dt: number): void {
  fly.life -= dt;
  fly.t -= dt;
  if (fly.t <= 0) chooseTarget(frame, fly);
  // Close to the target the bearing would swing about at the slightest step, so within 0.3 m the
  // old yaw is kept.
  if (planeLength(fly.tx - fly.x, fly.tz - fly.z) > 0.3) fly.yaw = Math.atan2(fly.tx - fly.x, fly.tz - fly.z);
  fly.x = easeToward(fly.x, fly.tx, 7, dt);
  fly.y = easeToward(fly.y, fly.ty, 7, dt);
  fly.z = easeToward(fly.z, fly.tz, 7, dt);
}

function chooseTarget({ around: { shore } }: AmbienceFrame, fly: Dragonfly): void {
  if (shore.length > 0 && happens(0.3)) {
    [fly.tx, fly.ty, fly.tz] = randomEntry(shore);
  } else {
    const angle = anyAngle();
    const distance = randomIn(1.5, 4.5);
    fly.tx = fly.x + Math.cos(angle) * distance;
    fly.ty = fly.y;
    fly.tz = fly.z + Math.sin(angle) * distance;
  }
  fly.ty += randomIn(0.5, 1.3);
  fly.t = randomIn(0.6, 2.8);
}
