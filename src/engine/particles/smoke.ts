// Turns the frame's emitters (chimneys, cooling towers, stacks, fires) into puffs.
import type { Emitter } from "../../api/weather";
import type { Rgb } from "../../core/colour";
import { clamp01 } from "../../core/math";
import { particleKinds } from "./kinds";
import { jitter, type ParticleFrame } from "./particle-frame";
import type { ParticlePool } from "./pool";

interface SmokeLook {
  /** The colour is `lit` times the frame's light, plus `dark`. */
  lit: Rgb;
  /**
   * What remains when the light is low: red for `home` goes from about 0.66 at light 0.98 to 0.10
   * at 0.08.
   */
  dark: Rgb;
  alpha: number;
  size0: number;
  size1: number;
  /**
   * Seconds, before `spawnPuff` varies them by a fifth either way and shortens them for the pace.
   */
  life: number;
  /** m/s. */
  rise: number;
}

// biome-ignore format: table
const smokeLooks = {
  home: { lit: [0.62, 0.6, 0.6], dark: [0.05, 0.05, 0.06], alpha: 0.28, size0: 0.5, size1: 3.2, life: 9, rise: 1.1 },
  steam: { lit: [0.9, 0.92, 0.95], dark: [0.05, 0.05, 0.06], alpha: 0.34, size0: 3, size1: 14, life: 16, rise: 3.2 },
  chem: { lit: [0.55, 0.52, 0.36], dark: [0.04, 0.04, 0.03], alpha: 0.42, size0: 1.6, size1: 11, life: 30, rise: 2.2 },
  fire: { lit: [0.25, 0.22, 0.2], dark: [0.05, 0.04, 0.04], alpha: 0.5, size0: 3, size1: 16, life: 36, rise: 4 },
  smoke: { lit: [0.26, 0.25, 0.24], dark: [0.03, 0.03, 0.03], alpha: 0.5, size0: 2.4, size1: 17, life: 50, rise: 3 },
} satisfies Record<string, SmokeLook>;

/**
 * Puffs above this are lost, not owed: 30 due in one long frame give 20, and only the fraction is
 * kept.
 */
const mostPuffsPerFrame = 20;
const usualTowerRadius = 2;
const embersPerPuff = 0.4;
const emberColour = [3, 1.2, 0.3, 0.9];
/**
 * Shared by all puffs; `spawn` copies the four numbers into its arrays, so the next puff may
 * overwrite them.
 */
const colour = new Float32Array(4);

/** `owed` carries each emitter's fraction of a puff from frame to frame. */
export function emitSmoke(pool: ParticlePool, emitter: Emitter, owed: Map<string, number>, frame: ParticleFrame): void {
  const intensity = clamp01(emitter.intensity);
  // Written as a negation so that NaN is turned away too. What was owed stays in the map until the
  // emitter is active again.
  if (!(intensity > 0.01)) return;
  // A home at full intensity and pace 1 with `dt` 0.25 adds 0.4 a frame: 0.4, 0.8, then 1.2, which
  // gives one puff and leaves 0.2.
  const due = (owed.get(emitter.id) ?? 0) + puffsPerSecond(emitter) * intensity * frame.pace * frame.dt;
  const whole = Math.floor(due);
  owed.set(emitter.id, due - whole);
  for (let puff = Math.min(whole, mostPuffsPerFrame); puff > 0; puff--) {
    spawnPuff(pool, emitter, frame);
    if (emitter.fire && Math.random() < embersPerPuff) spawnEmber(pool, emitter);
  }
}

function puffsPerSecond({ fire, kind }: Emitter): number {
  // Fire outranks the kind here, but in `lookOf` the kind comes first: a burning home smokes at
  // the rate of a fire with the look of a home.
  if (fire) return 10;
  if (kind === "home") return 1.6;
  return kind === "steam" ? 7 : 6;
}

function lookOf({ fire, kind }: Emitter): SmokeLook {
  if (kind === "home" || kind === "steam" || kind === "chem") return smokeLooks[kind];
  return fire ? smokeLooks.fire : smokeLooks.smoke;
}

function spawnPuff(pool: ParticlePool, emitter: Emitter, frame: ParticleFrame): void {
  const look = lookOf(emitter);
  const chimney = emitter.kind === "home";
  const spread = chimney ? 0.2 : 1.5;
  // Widens steam at birth to suit the tower: without an `r` it adds 0.4 * 2 = 0.8, for a half-size
  // of 3.8.
  const mouth = emitter.kind === "steam" ? 0.4 * (emitter.r ?? usualTowerRadius) : 0;
  for (let channel = 0; channel < 3; channel++) colour[channel] = look.lit[channel] * frame.light + look.dark[channel];
  colour[3] = look.alpha;
  // Puffs start with only part of the wind. With pace 4 they come four times as fast but live half
  // as long, so about twice as many are in the air.
  pool.spawn(
    particleKinds.puff,
    emitter.x + 0.5 + jitter() * spread,
    emitter.y + jitter() * (chimney ? 0.2 : 1),
    emitter.z + 0.5 + jitter() * spread,
    0.3 * frame.driftX + 0.6 * jitter(),
    look.rise + jitter(),
    0.3 * frame.driftZ + 0.6 * jitter(),
    // Shorter lives keep the puffs from piling up while time runs fast.
    (look.life * (0.8 + 0.4 * Math.random())) / Math.sqrt(frame.pace),
    look.size0 + mouth,
    look.size1,
    colour,
  );
}

function spawnEmber(pool: ParticlePool, fire: Emitter): void {
  const x = fire.x + 6 * jitter();
  const y = fire.y + 3 * Math.random();
  const z = fire.z + 6 * jitter();
  // Embers are not forced, so `keep` below 1 thins them like the puffs.
  pool.spawn(particleKinds.spark, x, y, z, jitter(), 3 + 3 * Math.random(), jitter(), 1.5, 0.4, 0.1, emberColour);
}
