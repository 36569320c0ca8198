// Lines of prints in the high country, left by a cougar that nobody saw.

import { anyAngle, plusMinus } from "../../../core/chance";
import { highCountry } from "../../../core/valley/layout";
import type { WildRange } from "./range";

export interface PawTrail {
  /** Its age in seconds. */
  t: number;
  trail: { x: number; y: number; z: number; yaw: number }[];
}

const printsInTrail = 24;
const strideMetres = 1.3;
const trailSeconds = 300;
const trailReach = 140;

export function printTrail(range: WildRange, trails: PawTrail[]): void {
  const { wildlife } = range;
  const start = range.spot((x, z, g) => highCountry(x, z) && g >= 56 && g <= 91 && !wildlife.isWater(x, z, g), 20, 60);
  if (!start) return;
  const trail: PawTrail["trail"] = [];
  let { x, z } = start;
  let yaw = anyAngle();
  while (trail.length < printsInTrail) {
    yaw += plusMinus(0.2);
    x += strideMetres * Math.sin(yaw);
    z += strideMetres * Math.cos(yaw);
    if (wildlife.isWater(x, z)) break;
    trail.push({ x, y: wildlife.gAt({}, x, z) + 1.01, z, yaw });
  }
  if (trail.length > 0) trails.push({ t: 0, trail });
}

export function ageTrails({ wildlife }: WildRange, trails: PawTrail[], dt: number): void {
  for (let i = trails.length - 1; i >= 0; i--) {
    const { x, z } = trails[i].trail[0];
    trails[i].t += dt;
    if (trails[i].t >= trailSeconds || wildlife.farFromCam(x, z, trailReach)) trails.splice(i, 1);
  }
}
