// Fireflies over shore and meadow on warm nights. They have no model: while one flashes it gives off two specks of light.

import type { ParticlesApi } from "../../api/effects";
import { happens, plusMinus, randomEntry, randomIn } from "../../core/chance";
import { planeLength } from "../../core/geometry";
import { removeWhere } from "../../core/lists";
import { clamp01 } from "../../core/math";
import { particleKinds } from "../../engine/particles/kinds";
import { isSpent } from "./dragonflies";
import type { AmbienceFrame, Surroundings } from "./surroundings";

export interface Firefly {
  x: number;
  y: number;
  z: number;
  vx: number;
  vz: number;
  /** Its own clock, and the seconds from one flash to the next. */
  ph: number;
  per: number;
  /** Seconds left. */
  life: number;
}

/** The share of its period that a flash lasts. */
const flashShare = 0.3;
const coreColour = [0, 0, 0, 1];
const haloColour = [0.6, 1.1, 0.15, 0];

export function updateFireflies(frame: AmbienceFrame, flies: Firefly[], dt: number): void {
  const { centre } = frame;
  const wanted = wantedFireflies(frame);
  if (flies.length < wanted) addThree(frame.around, flies);
  const tooMany = flies.length > wanted;
  for (const fly of flies) {
    drift(fly, dt);
    flash(frame.g.particles, fly, dt);
    if (planeLength(fly.x - centre[0], fly.z - centre[2]) >= 40 || (tooMany && happens(0.5 * dt))) fly.life = 0;
  }
  removeWhere(flies, isSpent);
}

function wantedFireflies({ around: { shore, meadow }, h, mild, detail }: AmbienceFrame): number {
  if (!mild || shore.length + meadow.length === 0) return 0;
  const strength = clamp01((h >= 20.3 ? h - 20.3 : 3.5 - h) * 1.5);
  return Math.round(Math.min(40, 6 + 3 * shore.length + 0.5 * meadow.length) * strength * detail);
}

function addThree({ shore, meadow }: Surroundings, flies: Firefly[]): void {
  for (let i = 0; i < 3; i++) {
    const points = shore.length > 0 && happens(0.6) ? shore : meadow;
    if (points.length === 0) return;
    const [x, y, z] = randomEntry(points);
    // biome-ignore format: table
    flies.push({
      x: x + plusMinus(1.5), y: y + randomIn(0.4, 2), z: z + plusMinus(1.5), vx: 0, vz: 0,
      ph: randomIn(0, 10), per: randomIn(2.5, 5.5), life: randomIn(30, 80),
    });
  }
}

function drift(fly: Firefly, dt: number): void {
  fly.life -= dt;
  fly.ph += dt;
  fly.vx = (fly.vx + plusMinus(0.4) * dt) * (1 - 0.6 * dt);
  fly.vz = (fly.vz + plusMinus(0.4) * dt) * (1 - 0.6 * dt);
  fly.x += fly.vx * dt;
  fly.z += fly.vz * dt;
  fly.y += Math.sin(1.3 * fly.ph) * 0.15 * dt;
}

function flash(particles: ParticlesApi, { x, y, z, ph, per }: Firefly, dt: number): void {
  const moment = (ph % per) / per;
  const glow = moment < flashShare ? Math.sin((Math.PI * moment) / flashShare) : 0;
  // In a staged scene no time passes, and the specks would pile up.
  if (glow <= 0.05 || dt === 0) return;
  const life = Math.max(0.1, 3 * dt);
  coreColour[0] = 0.9 * glow + 0.3;
  coreColour[1] = 1.7 * glow + 0.35;
  coreColour[2] = 0.2 * glow + 0.05;
  haloColour[3] = 0.22 * glow;
  particles.spawn(particleKinds.spark, x, y, z, 0, 0.04, 0, life, 0.13 * (0.6 + 0.4 * glow), 0.09, coreColour, true);
  particles.spawn(particleKinds.spark, x, y, z, 0, 0.04, 0, life, 0.45 * glow, 0.35, haloColour, true);
}
