// Rain, snow and dust exist only in a box around the eye. Every frame tops them up to what the weather asks for.
import { clamp01 } from "../../core/math";
import { particleKinds } from "./kinds";
import { jitter, type ParticleFrame } from "./particle-frame";
import type { ParticlePool } from "./pool";

/** The share of rain and snow that is drawn, by the weather setting. */
const particleWeatherLevels: readonly (number | undefined)[] = [0, 0.3, 0.6, 1];

const mostFlakes = 3600;
const mostNewFlakes = 260;
const mostStreaks = 4500;
const mostNewStreaks = 400;
/** From this air quality index on, dust can be seen. */
const dustyAqi = 90;
const dustColour = [0.9, 0.8, 0.55, 0.8];
const colour = new Float32Array(4);

export function topUpSnow(pool: ParticlePool, rain: number, { eye, light, driftX, driftZ }: ParticleFrame): void {
  const missing = scaled(pool, Math.min(mostFlakes, Math.floor(rain * 1300 + 300))) - pool.counts.flake;
  const brightness = 0.9 * light + 0.1;
  setColour(brightness, 1.01 * brightness, 1.04 * brightness, 0.92);
  for (let flake = Math.min(missing, mostNewFlakes); flake > 0; flake--) {
    const x = eye[0] + 64 * jitter();
    const y = eye[1] - 6 + 26 * Math.random();
    const z = eye[2] + 64 * jitter();
    const size = 0.028 + 0.03 * Math.random();
    const fall = 0.9 + 0.7 * Math.random();
    pool.spawn(particleKinds.flake, x, y, z, 0.55 * driftX, -fall, 0.55 * driftZ, 40, size, size, colour);
  }
}

export function topUpRain(pool: ParticlePool, rain: number, { eye, light, driftX, driftZ }: ParticleFrame): void {
  const missing = scaled(pool, Math.min(mostStreaks, Math.floor(rain * 700))) - pool.counts.streak;
  setColour(0.62 * light + 0.1, 0.66 * light + 0.1, 0.72 * light + 0.12, 0.34);
  for (let streak = Math.min(missing, mostNewStreaks); streak > 0; streak--) {
    const x = eye[0] + 70 * jitter();
    const y = eye[1] - 5 + 40 * Math.random();
    const z = eye[2] + 70 * jitter();
    const fall = 26 + 6 * Math.random();
    pool.spawn(particleKinds.streak, x, y, z, 0.8 * driftX, -fall, 0.8 * driftZ, 3, 0.03, 0.03, colour);
  }
}

/** At most one mote a frame, and 60 a second in the worst air. */
export function stirDust(pool: ParticlePool, aqi: number, { eye, dt, driftX, driftZ }: ParticleFrame): void {
  if (!(Math.random() < clamp01((aqi - dustyAqi) / 200) * dt * 60)) return;
  const x = eye[0] + 30 * jitter();
  const y = eye[1] + 10 * jitter();
  const z = eye[2] + 30 * jitter();
  pool.spawn(particleKinds.mote, x, y, z, 0.2 * driftX, 0.2 * jitter(), 0.2 * driftZ, 8, 0.07, 0.07, dustColour);
}

function scaled({ wx }: ParticlePool, count: number): number {
  return Math.floor(count * (particleWeatherLevels[wx] ?? 1));
}

function setColour(red: number, green: number, blue: number, alpha: number): void {
  colour[0] = red;
  colour[1] = green;
  colour[2] = blue;
  colour[3] = alpha;
}
