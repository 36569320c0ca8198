// Visible wind: turns the weather's wind vector into the few numbers with which the shaders move plants, water and
// clouds. Everything that travels is summed frame by frame. Clock times present wind would make it race across the
// valley whenever the wind turns.

import type { WindEnv } from "../../api/frame-env";
import { clamp, smoothstep, twoPi } from "../../core/math";

/** A whole number of turns for every multiple of the clock that the shaders take the sine of. */
const swayClockWrap = twoPi * 1000;
/** Gusts travel at this share of the wind's speed. */
const gustDrift = 0.8;
const gustWrapMetres = 40000;

/** How plants answer a wind of `speed` m/s. `freq` is the sway clock's rate in radians a second. */
function windFeel(speed: number): { lean: number; flutter: number; gust: number; freq: number } {
  const felt = clamp(speed, 0, 16);
  return {
    lean: 0.14 * (0.12 * felt + 0.006 * felt * felt),
    flutter: 0.14 * (0.04 + 0.085 * felt),
    gust: 1.1 * smoothstep(1.5, 9, felt),
    freq: 0.9 + 0.28 * felt,
  };
}

/** How water answers it. Cat's paws show in light air and are lost in a gale. */
function waterFeel(speed: number): { ruffle: number; caps: number; paws: number } {
  return {
    ruffle: 0.25 + 1.05 * smoothstep(1, 11, speed),
    caps: smoothstep(3.5, 11, speed),
    paws: smoothstep(1.2, 3.2, speed) * (1 - 0.55 * smoothstep(8, 13, speed)),
  };
}

/** Advances the wind's clocks by `dt` seconds. `stiffness` (0 to 1) is the snow load on the boughs. */
export function stepWindEffects<Env extends WindEnv>(
  env: Env,
  wind: readonly [number, number],
  dt: number,
  stiffness: number,
): Env {
  const speed = Math.hypot(wind[0], wind[1]);
  const plants = windFeel(speed);
  const water = waterFeel(speed);
  env.swayT = (env.swayT + dt * plants.freq) % swayClockWrap;
  env.windFx = [plants.flutter, plants.lean, plants.gust, clamp(stiffness, 0, 1)];
  env.waterFx = [water.ruffle, water.caps, water.paws, speed];
  driftGusts(env, wind, dt);

  // Clouds follow from the gust offset, so a scene that restores the one shows the other again too.
  const { drift, gustOff, gustWrapped } = env;
  drift[0] = (gustOff[0] + gustWrapped[0]) / gustDrift;
  drift[1] = (gustOff[1] + gustWrapped[1]) / gustDrift;
  drift[2] = (drift[2] + dt * (1.05 + 0.45 * water.caps)) % swayClockWrap;
  drift[3] = (drift[3] + dt * (1.3 + 0.12 * speed)) % swayClockWrap;
  return env;
}

function driftGusts({ gustOff, gustWrapped }: WindEnv, wind: readonly [number, number], dt: number): void {
  for (let axis = 0; axis < 2; axis++) {
    const moved = gustOff[axis] + wind[axis] * gustDrift * dt;
    gustOff[axis] = moved % gustWrapMetres;
    gustWrapped[axis] += moved - gustOff[axis];
  }
}
