// The night sky of a frame: the moon's phase and light, the town's glow, how many stars get through both, and how
// far the star field has turned. The sky shader draws what is worked out here.

import type { NightSkyEnv, Vec4 } from "../../api/frame-env";
import type { Rect } from "../../core/geometry";
import { clamp, smoothstep, twoPi } from "../../core/math";
import type { SimTime } from "../../core/time";
import { townZones } from "../../core/valley/roads";
import { type Vec3, vecNormalize } from "../../core/vec";
import { meteorRate, stepMeteor } from "./meteors";
import { moonDirection, moonLitFraction, moonPhase } from "./sky-path";

/** The stars turn about this direction, some 38 degrees above the northern horizon. */
export const starPole = vecNormalize([0, 0.62, -0.78]);
/** One turn a day, and one more in a year. */
const starTurnsPerDay = 29 / 28;

/** The built-up part of the town, whose lights glow on the sky. */
const townGlowBox: Rect = {
  x0: Math.min(townZones[0].x0, townZones[1].x0),
  z0: Math.min(townZones[0].z0, townZones[1].z0),
  x1: Math.max(townZones[0].x1, townZones[1].x1),
  z1: Math.max(townZones[0].z1, townZones[1].z1),
};
const townGlowFalloffMetres = 150;

/** Writes the night-sky fields of `env`. `localCloud` is the cover right over the camera, 0 to 1. */
export function stepNightSky<Env extends NightSkyEnv>(
  env: Env,
  time: Pick<SimTime, "totalHours" | "season" | "dayOfSeason" | "hour">,
  sunY: number,
  night: number,
  overcast: number,
  haze: number,
  localCloud: number,
  eye: Vec3,
  realTime: number,
  dt: number,
): Env {
  const phase = moonPhase(time.totalHours);
  const lit = moonLitFraction(phase);
  env.moonDir = moonDirection(time.totalHours, phase);
  const moonY = env.moonDir[1];
  const throughAir = (1 - overcast * 0.75) * (1 - 0.6 * smoothstep(0.4, 0.95, localCloud)) * (1 - haze * 0.4);
  const moonlight = lit ** 1.4 * smoothstep(-0.02, 0.3, moonY) * throughAir;
  const glare = lit ** 1.2 * smoothstep(-0.04, 0.15, moonY);
  env.moonFx = [phase, lit, moonlight, glare];

  townGlow(eye, env.skyGlow);
  env.skyGlow[2] *= smoothstep(0.1, -0.08, sunY);
  const glow = env.skyGlow[2];

  const darkness = night ** 2 * (1 - 0.9 * glare) * (1 - 0.75 * smoothstep(0.35, 0.95, glow));
  const clarity = (1 - overcast) ** 2 * clamp(1 - haze * 1.6, 0, 1) * (1 - 0.7 * smoothstep(0.3, 0.9, localCloud));
  const starLimit = 0.03 + 0.6 * glare + 0.4 * smoothstep(0.3, 1, glow) + 0.6 * haze + 0.9 * (1 - night);
  env.skyFx = [darkness * clarity, clamp(starLimit, 0, 1.2), glow, 0];
  starRotation(time.totalHours, env.skyRot);

  const darkAndClear = night > 0.9 && overcast < 0.45 && haze < 0.5 && localCloud < 0.6;
  stepMeteor(env, realTime, dt, darkAndClear, meteorRate(time));
  return env;
}

/** Fills `out` with the level direction toward the town (x, z) and the strength of its glow at night. */
function townGlow(eye: Vec3, out: Vec4): Vec4 {
  const [x, , z] = eye;
  const { x0, z0, x1, z1 } = townGlowBox;
  const outside = Math.hypot(Math.max(x0 - x, 0, x - x1), Math.max(z0 - z, 0, z - z1));
  const toCentreX = (x0 + x1) / 2 - x;
  const toCentreZ = (z0 + z1) / 2 - z;
  const length = Math.hypot(toCentreX, toCentreZ) || 1;
  out[0] = toCentreX / length;
  out[1] = toCentreZ / length;
  out[2] = Math.exp(-outside / townGlowFalloffMetres);
  return out;
}

/** Fills `out` with the rotation about `starPole` for this hour, column by column. */
export function starRotation(totalHours: number, out: Float32Array): Float32Array {
  const angle = twoPi * (totalHours / 24) * starTurnsPerDay;
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  const versine = 1 - cos;
  const [x, y, z] = starPole;
  out[0] = versine * x * x + cos;
  out[1] = versine * x * y + sin * z;
  out[2] = versine * x * z - sin * y;
  out[3] = versine * x * y - sin * z;
  out[4] = versine * y * y + cos;
  out[5] = versine * y * z + sin * x;
  out[6] = versine * x * z + sin * y;
  out[7] = versine * y * z - sin * x;
  out[8] = versine * z * z + cos;
  return out;
}
