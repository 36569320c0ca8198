// Ages and moves every particle by one frame, each kind in its own way.
import { freeSlot, particleKinds } from "./kinds";
import type { ParticleFrame } from "./particle-frame";
import type { ParticlePool } from "./pool";

const { puff, streak, spark, clod, flake, leaf } = particleKinds;

/** m/s². */
const sparkGravity = 2;
const clodGravity = 11;
const secondsALeafLies = 3;

export function stepParticles(pool: ParticlePool, frame: ParticleFrame): void {
  const { kind, age, life, counts } = pool;
  const { dt } = frame;
  counts.puff = counts.streak = counts.flake = 0;
  for (let slot = 0; slot < pool.n; slot++) {
    if (kind[slot] === freeSlot) continue;
    age[slot] += dt;
    if (age[slot] >= life[slot]) {
      pool.kill(slot);
      continue;
    }
    switch (kind[slot]) {
      case puff:
        driftPuff(pool, slot, frame);
        counts.puff++;
        break;
      case streak:
        flyStraight(pool, slot, dt);
        if (hasLeftBox(pool, slot, frame, 40, 25)) pool.kill(slot);
        else counts.streak++;
        break;
      case flake:
        wobbleFlake(pool, slot, dt);
        if (!frame.snowFall || hasLeftBox(pool, slot, frame, 34, 12)) pool.kill(slot);
        else counts.flake++;
        break;
      case leaf:
        if (pool.vy[slot] !== 0) flutterLeaf(pool, slot, dt);
        break;
      default:
        flyStraight(pool, slot, dt);
        if (kind[slot] === spark) pool.vy[slot] -= sparkGravity * dt;
        else if (kind[slot] === clod) pool.vy[slot] -= clodGravity * dt;
    }
  }
}

function flyStraight(pool: ParticlePool, slot: number, dt: number): void {
  pool.px[slot] += pool.vx[slot] * dt;
  pool.py[slot] += pool.vy[slot] * dt;
  pool.pz[slot] += pool.vz[slot] * dt;
}

/** Further than `reach` to a side of the eye, or than `depth` below it. */
function hasLeftBox(pool: ParticlePool, slot: number, { eye }: ParticleFrame, reach: number, depth: number): boolean {
  if (pool.py[slot] < eye[1] - depth) return true;
  return Math.abs(pool.px[slot] - eye[0]) > reach || Math.abs(pool.pz[slot] - eye[2]) > reach;
}

/** It loses its first thrust and takes up the wind, but never quite stops rising. */
function driftPuff(pool: ParticlePool, slot: number, { dt, driftX, driftZ }: ParticleFrame): void {
  pool.vy[slot] *= 1 - 0.35 * dt;
  pool.vx[slot] += (driftX - pool.vx[slot]) * 0.25 * dt;
  pool.vz[slot] += (driftZ - pool.vz[slot]) * 0.25 * dt;
  flyStraight(pool, slot, dt);
  pool.py[slot] += 0.15 * dt;
}

function wobbleFlake(pool: ParticlePool, slot: number, dt: number): void {
  const age = pool.age[slot];
  const phase = slot * 1.7;
  pool.px[slot] += (pool.vx[slot] + 0.35 * Math.sin(1.9 * age + phase)) * dt;
  pool.py[slot] += pool.vy[slot] * dt;
  pool.pz[slot] += (pool.vz[slot] + 0.35 * Math.cos(1.4 * age + phase)) * dt;
}

function flutterLeaf(pool: ParticlePool, slot: number, dt: number): void {
  const age = pool.age[slot];
  const phase = slot * 2.3;
  pool.px[slot] += (pool.vx[slot] + 0.55 * Math.sin(2.1 * age + phase)) * dt;
  pool.py[slot] += (pool.vy[slot] + 0.25 * Math.cos(4.2 * age + phase)) * dt;
  pool.pz[slot] += (pool.vz[slot] + 0.45 * Math.cos(1.6 * age + phase)) * dt;
  if (!pool.landAt?.(pool.px[slot], pool.py[slot] - 0.04, pool.pz[slot])) return;
  pool.vx[slot] = pool.vy[slot] = pool.vz[slot] = 0;
  pool.life[slot] = Math.min(pool.life[slot], age + secondsALeafLies);
}
