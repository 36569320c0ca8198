// The ski lift's cable: one loop, up the east side of the towers and down the west, with the T-bars that hang from it.

import type { EntitiesApi } from "../../../api/entities";
import { planeLength } from "../../../core/geometry";
import { lerp, pickWrapped } from "../../../core/math";
import { skiLift, skiLiftTowers } from "../../../core/valley/ski-lift";
import type { Vec3 } from "../../../core/vec";
import { vecAdd, vecLength, vecSub } from "../../../core/vec";

interface LiftSegment {
  a: Vec3;
  b: Vec3;
  /** Its length, and the distance of `a` along the loop. */
  L: number;
  s0: number;
  yaw: number;
  /** As a model takes it: negative where the cable climbs. */
  pitch: number;
}

export interface SkiLiftLoop {
  seg: LiftSegment[];
  len: number;
  /** Metres that the cable has moved, within one round. */
  run: number;
}

const cableSpeed = 2.2;
const barMetres = 14;

export function buildLiftLoop(ground: (x: number, z: number) => number): SkiLiftLoop {
  const tops = skiLiftTowers(ground);
  const line = (side: number) => tops.map((top) => vecAdd(top, [0.5 + side * (skiLift.arm - 0.25), 0.5, 0.5]));
  const points = [...line(1), ...line(-1).reverse()];
  const seg: LiftSegment[] = [];
  let len = 0;
  for (const [index, a] of points.entries()) {
    const b = pickWrapped(points, index + 1);
    const [dx, dy, dz] = vecSub(b, a);
    const L = vecLength([dx, dy, dz]);
    seg.push({ a, b, L, s0: len, yaw: Math.atan2(dx, dz), pitch: -Math.atan2(dy, planeLength(dx, dz)) });
    len += L;
  }
  return { seg, len, run: 0 };
}

export function drawLiftLoop(ents: EntitiesApi, lift: SkiLiftLoop, running: boolean, dt: number): void {
  const { seg, len } = lift;
  if (running) lift.run = (lift.run + cableSpeed * dt) % len;
  // The last segment lies in the bottom station's wheel.
  for (let i = 0; i < seg.length - 1; i++) {
    for (let metres = 0; metres < seg[i].L; metres++) addAlong(ents, "cable", seg[i], metres, seg[i].pitch);
  }
  for (let start = 0; start < len; start += barMetres) {
    const along = (start + lift.run) % len;
    let i = seg.length - 1;
    while (seg[i].s0 > along) i--;
    addAlong(ents, "tbar", seg[i], along - seg[i].s0, running ? 0.06 * Math.sin(0.7 * along) : 0);
  }
}

function addAlong(ents: EntitiesApi, model: string, { a, b, L, yaw }: LiftSegment, metres: number, tilt: number): void {
  const share = metres / L;
  ents.add(model, lerp(a[0], b[0], share), lerp(a[1], b[1], share), lerp(a[2], b[2], share), yaw, 0, tilt);
}
