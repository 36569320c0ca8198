// Turns the town's clock, weather and air into the look of a frame: light, haze, fog, exposure, tints, snow and
// wetness. It is plain arithmetic on a few numbers and never touches the GPU; every constant here is part of the look.

import type { FrameEnv } from "../../api/frame-env";
import type { AirSample, WeatherView } from "../../api/weather";
import { mixRgb, type Rgb, scaleRgb } from "../../core/colour";
import { clamp, lerp, smoothstep, wrapIndex } from "../../core/math";
import type { SimTime } from "../../core/time";
import { worldDims } from "../../core/valley/dimensions";
import { type Vec3, vecNormalize } from "../../core/vec";
import { forestColour } from "../seasons/forest-colour";
import { foliageDetail, yearPosition } from "../seasons/seasons";
import { gradePicture, tintPlants } from "./colour-grade";
import { stepNightSky } from "./sky";
import { sunDirection } from "./sky-path";
import { stepWindEffects } from "./wind";

/** What the look of a frame depends on: the town itself, or a scene's view of it. */
export interface EnvironmentSource {
  readonly time: Pick<SimTime, "totalHours" | "season" | "dayOfSeason" | "hour">;
  /** A scene's weather may leave out fog and snow. What is missing, here or in the air, counts as none. */
  readonly weather: Pick<WeatherView, "cloudCover" | "rainRate" | "wind"> &
    Partial<Pick<WeatherView, "fog" | "snowCm" | "snowing">>;
  readonly hydro?: { readonly algae: number };
  sampleAir(x: number, z: number): AirSample;
}

/** Longer gaps between frames are cut to these many seconds. */
const longestMotionStep = 0.25;
const longestWetnessStep = 1;
/** The share of the way to its target that `wet` goes in a second. */
const wettingRate = 0.2;
const dryingRate = 0.012;
const fullSnowCoverCm = 7;

/**
 * Brings `env` up to this frame and returns it. The sway clock, the gusts, the wetness and a meteor in flight carry
 * over in the record, so keep passing the same one. `realTime` is in seconds; while it stands still, so do they.
 */
export function frameEnvironment(
  sim: EnvironmentSource,
  eye: Vec3,
  realTime: number,
  env: FrameEnv = createFrameEnv(),
): FrameEnv {
  const { time, weather } = sim;
  const air = sim.sampleAir(clamp(eye[0], 0, worldDims.W - 1), clamp(eye[2], 0, worldDims.D - 1));
  const hour = wrapIndex(time.totalHours, 24);
  const dt = clamp(realTime - (env._st ?? realTime), 0, longestMotionStep);
  env._st = realTime;
  env.time = realTime;
  env.air = air;

  env.sunDir = sunDirection(hour, time.season);
  const sunY = env.sunDir[1];
  env.day = smoothstep(-0.12, 0.22, sunY);
  env.night = 1 - smoothstep(-0.2, 0.02, sunY);
  env.glow = smoothstep(0.1, -0.08, sunY);

  const smog = clamp(Math.max((air.aqi - 35) / 260, air.smog ?? 0), 0, 0.92);
  thickenAir(env, weather, smog);
  layWeather(env, weather);
  stepWetness(env, realTime);
  stepWindEffects(env, env.wind, dt, env.snow);
  stepNightSky(env, time, sunY, env.night, env.overcast, env.haze, air.cloud ?? 0, eye, realTime, dt);

  // The lights come after the night sky: they need the moon.
  castDirectLight(env, smog);
  castAmbientLight(env, smog);
  tintPlants(env, time.season);
  gradePicture(env, time.season, hour);

  const year = yearPosition(sim);
  env.leafSeason = [year, foliageDetail.level >= 0.25 ? 1 : 0, foliageDetail.level, 0];
  env.forest = forestColour(year);
  env.waterTint = mixRgb([0.018, 0.075, 0.11], [0.05, 0.11, 0.04], clamp(sim.hydro?.algae ?? 0, 0, 1));
  return env;
}

/** The record before its first frame: a still, clear summer day. */
export function createFrameEnv(): FrameEnv {
  // biome-ignore format: table
  return {
    time: 0, day: 1, night: 0, glow: 0, exposure: 0.95, flash: 0,
    sunDir: [0, 1, 0], lightDir: [0, 1, 0], sunColor: [...highSun], lightColor: [...highSun],
    ambSky: [...clearSkyLight], ambGround: [...dayGroundLight],
    hazeColor: [...greyHaze], haze: 0, overcast: 0, fogDensity: clearAirFog, cloudCover: 0,
    snow: 0, snowDepth: 0, snowFall: false, wet: 0, rainNow: 0,
    grassTint: [1, 1, 1], grassDry: [1, 1, 1], leafTint: [1, 1, 1], waterTint: [0.018, 0.075, 0.11],
    grade: [1, 1, 1, 1], post: [0.8, 0.12, 0.4, 0.2], leafSeason: [1.5, 1, 1, 0], forest: [1, 1, 1, 0],
    wind: [0, 0], swayT: 0, gustOff: [0, 0], gustWrapped: [0, 0],
    windFx: [0, 0, 0, 0], waterFx: [0, 0, 0, 0], drift: [0, 0, 0, 0],
    moonDir: [0, -1, 0], moonFx: [0, 0, 0, 0], skyGlow: [0, 0, 0, 0], skyFx: [0, 0, 0, 0], skyRot: new Float32Array(9),
    meteor: null, meteorA: [0, 1, 0, 0], meteorB: [0, 1, 0, 0], forceMeteor: false,
    air: {
      aqi: 0, o2: 20.9, co2: 420, ch4: 1.9, pm: 0, chem: 0, smog: 0,
      temp: 10, humidity: 0.5, cloud: 0, rain: 0, soil: 0.5, wind: { x: 0, z: 0 },
    },
  };
}

const greyHaze: Rgb = [0.66, 0.66, 0.66];
const brownHaze: Rgb = [0.66, 0.54, 0.36];
const chemicalHaze: Rgb = [0.6, 0.62, 0.42];
const fogHaze: Rgb = [0.72, 0.75, 0.78];
const clearAirFog = 0.00042;

/** Cloud, smog, fog and rain: everything that stands between the eye and the distance. */
function thickenAir(env: FrameEnv, weather: EnvironmentSource["weather"], smog: number): void {
  const { chem = 0, pm = 0 } = env.air;
  const fog = clamp(weather.fog ?? 0, 0, 1);
  env.cloudCover = clamp(weather.cloudCover, 0, 1);
  env.overcast = clamp((weather.cloudCover - 0.35) / 0.6, 0, 1) * 0.9 + clamp(weather.rainRate / 6, 0, 0.3);
  env.haze = clamp(smog * 0.95 + fog * 0.35, 0, 0.95);
  env.fogDensity = clearAirFog + env.haze * 0.006 + fog * 0.012 + clamp(weather.rainRate / 10, 0, 1) * 0.004;

  const chemicalShare = clamp(chem / Math.max(1, pm + chem), 0, 1);
  const smogColour = mixRgb(mixRgb(greyHaze, brownHaze, clamp(smog * 1.6, 0, 1)), chemicalHaze, chemicalShare * smog);
  env.hazeColor = fog > smog ? mixRgb(smogColour, fogHaze, fog) : smogColour;
}

/** Wind, snow and rain at the camera. */
function layWeather(env: FrameEnv, weather: EnvironmentSource["weather"]): void {
  const { snowCm = 0, snowing = false } = weather;
  const { rain = weather.rainRate } = env.air;
  env.wind = [weather.wind.x, weather.wind.z];
  env.snow = clamp(snowCm / fullSnowCoverCm, 0, 1);
  env.snowDepth = clamp(snowCm / 100, 0, 0.32);
  env.snowFall = snowing && rain > 0.05;
  env.rainNow = env.snowFall ? 0 : clamp((env.air.rain ?? 0) / 3, 0, 1);
}

function stepWetness(env: FrameEnv, realTime: number): void {
  const dt = clamp(realTime - (env._wt ?? realTime), 0, longestWetnessStep);
  env._wt = realTime;
  env.wet += (env.rainNow - env.wet) * dt * (env.rainNow > env.wet ? wettingRate : dryingRate);
}

const lowSun: Rgb = [1.5, 0.6, 0.26];
const highSun: Rgb = [2.25, 2.1, 1.9];
const lowMoon: Rgb = [0.27, 0.22, 0.16];
const highMoon: Rgb = [0.19, 0.23, 0.34];
/** With the sun's y below this, the moon lights the scene. */
const moonTakesOver = -0.04;

function castDirectLight(env: FrameEnv, smog: number): void {
  const sunY = env.sunDir[1];
  const strength = smoothstep(-0.06, 0.08, sunY) * (1 - env.overcast * 0.72) * (1 - smog * 0.55);
  const sun = scaleRgb(mixRgb(lowSun, highSun, smoothstep(0, 0.45, sunY)), strength);
  env.sunColor = mixRgb(sun, [sun[0] * 1.05, sun[1] * 0.9, sun[2] * 0.7], smog);
  if (sunY >= moonTakesOver) {
    env.lightDir = env.sunDir;
    env.lightColor = env.sunColor;
    return;
  }

  // A moon on the horizon would throw endless shadows, so its light always comes from a little above.
  const [moonX, moonY, moonZ] = env.moonDir;
  const moon = mixRgb(highMoon, lowMoon, smoothstep(0.35, 0.02, moonY) * 0.6);
  env.lightDir = vecNormalize([moonX, Math.max(moonY, 0.12), moonZ]);
  env.lightColor = scaleRgb(moon, smoothstep(0.02, -0.12, sunY) * env.moonFx[2]);
}

const nightSkyLight: Rgb = [0.025, 0.035, 0.07];
const clearSkyLight: Rgb = [0.3, 0.37, 0.5];
const greySkyLight: Rgb = [0.44, 0.46, 0.5];
const nightGroundLight: Rgb = [0.015, 0.015, 0.02];
const dayGroundLight: Rgb = [0.2, 0.18, 0.15];

function castAmbientLight(env: FrameEnv, smog: number): void {
  const { day, overcast } = env;
  const moonLift = 0.72 + 0.6 * env.moonFx[2];
  const sky = mixRgb(scaleRgb(nightSkyLight, moonLift), mixRgb(clearSkyLight, greySkyLight, overcast), day);
  const smoggySky = mixRgb(sky, scaleRgb(env.hazeColor, 0.75 * day + 0.05), smog * 0.5);
  env.ambSky = scaleRgb(smoggySky, 1 + overcast * 0.25);
  env.ambGround = mixRgb(scaleRgb(nightGroundLight, moonLift), dayGroundLight, day);
  env.exposure = lerp(0.95, 2.2 + 0.3 * (1 - env.moonFx[2]), env.night) * (1 + overcast * 0.12);
}
