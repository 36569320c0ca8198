// Turns what a player has pasted into a scene record, or refuses it. The order of the checks decides which reason
// is given. Nothing of the input is shared with the result.

import type { SceneCamera, SceneEffects, SceneRecord, SceneTime, SceneWeather } from "../../api/effects";
import type { Meteor } from "../../api/frame-env";
import type { GraphicsQuality, GraphicsValues } from "../../api/graphics";
import { fieldsOf, isFiniteNumber, isRecord, jsonCopy } from "../../core/json";
import { timeAt } from "../../core/time";
import { type Vec3, vecSub } from "../../core/vec";
import { graphicsKeys, isPresetName, lightVolumeSizes, presetGfx } from "../../engine/quality/graphics";
import { sceneError } from "./scene-error";
import { weatherPreset } from "./weather-presets";

const limits = { depth: 8, entries: 128, characters: 1000, magnitude: 1e9, coordinate: 100_000 };
const reservedKeys = new Set(["__proto__", "constructor", "prototype"]);

/** `baseWeather` fills in what a weather preset leaves open. */
export function validateScene(record: unknown, baseWeather: object = {}): SceneRecord {
  if (!isSceneSafe(record, 0) || !isRecord(record) || record.version !== 1) {
    throw sceneError("expected a finite JSON scene, version 1");
  }
  const camera = readCamera(fieldsOf(record.camera));
  const { totalHours } = fieldsOf(record.time);
  if (!isWithin(totalHours, 0, 2_400_000)) throw sceneError("invalid time");
  const snapshot = readWeather(fieldsOf(record.weather), baseWeather);
  const gfx = readGraphics(fieldsOf(record.gfx));
  const { realTime } = record;
  if (!isWithin(realTime, 0, 100_000_000)) throw sceneError("invalid animation time");
  const effects = readEffects(fieldsOf(record.effects ?? { swayT: 0, gustOff: [0, 0], wet: 0 }));
  const time = sceneTimeAt(totalHours);
  return jsonCopy({ version: 1, camera, time, weather: { snapshot }, gfx, realTime, effects, freeze: true });
}

export function sceneTimeAt(totalHours: number): SceneTime {
  const { dayName: _dayName, ...time } = timeAt(totalHours);
  return time;
}

/** Plain, small and finite all the way down. */
function isSceneSafe(value: unknown, depth: number): boolean {
  if (depth > limits.depth) return false;
  if (value === null || typeof value === "boolean") return true;
  if (typeof value === "number") return Math.abs(value) < limits.magnitude;
  if (typeof value === "string") return value.length <= limits.characters;
  const isSafeInside = (inner: unknown) => isSceneSafe(inner, depth + 1);
  if (Array.isArray(value)) return value.length <= limits.entries && [...value].every(isSafeInside);
  if (!isRecord(value) || ![Object.prototype, null].includes(Object.getPrototypeOf(value))) return false;
  const keys = Object.keys(value);
  return keys.length <= limits.entries && keys.every((key) => !reservedKeys.has(key) && isSafeInside(value[key]));
}

function readCamera({ eye, target, fov }: Record<string, unknown>): SceneCamera {
  if (isPoint(eye) && isPoint(target) && Math.hypot(...vecSub(target, eye)) >= 0.001 && isWithin(fov, 20, 110)) {
    return { eye, target, fov };
  }
  throw sceneError("invalid camera eye, target or field of view");
}

function readWeather({ snapshot, preset }: Record<string, unknown>, base: object): SceneWeather {
  const weather = snapshot ? fieldsOf(snapshot) : weatherPreset(preset, base);
  if (!isWithin(weather.lightning ?? 0, 0, 1)) throw sceneError("invalid lightning amount");
  const { cloudCover, rainRate, temp, fog } = weather;
  const { x, z } = fieldsOf(weather.wind);
  const airIsSound = isWithin(x, -100, 100) && isWithin(z, -100, 100) && isWithin(temp, -100, 100);
  const skyIsSound = isWithin(cloudCover, 0, 1) && isWithin(rainRate, 0, 100) && isWithin(fog, 0, 1);
  if (!airIsSound || !skyIsSound) throw sceneError("invalid weather snapshot");
  return { ...weather, wind: { x, z }, cloudCover, rainRate, temp, fog };
}

function readGraphics(gfx: Record<string, unknown>): GraphicsQuality {
  const { preset } = gfx;
  if (!isPresetName(preset) && preset !== "custom") throw sceneError("unknown graphics quality");
  const given = fieldsOf(gfx.values);
  const values = presetGfx(preset);
  for (const key of graphicsKeys) {
    if (!Object.hasOwn(given, key)) continue;
    const sound = typeof values[key] === "boolean" ? typeof given[key] === "boolean" : isWithin(given[key], 0, 10_000);
    if (!sound) throw sceneError(`invalid graphics ${key}`);
    Reflect.set(values, key, given[key]);
  }
  for (const key of ["vegetation", "sky", "grass"] as const) {
    if (values[key] > 1) throw sceneError(`invalid graphics ${key}`);
  }
  if (!isSupported(values)) throw sceneError("unsupported graphics values");
  return { preset, values };
}

function isSupported({ shadows, lamps, weather, viewDist, res, glowLevels }: GraphicsValues): boolean {
  return (
    [0, 1, 2].includes(shadows) &&
    Object.hasOwn(lightVolumeSizes, lamps) &&
    [1, 2, 3].includes(weather) &&
    isWithin(viewDist, 160, 640) &&
    isWithin(res, 0.5, 1) &&
    Number.isInteger(glowLevels) &&
    glowLevels <= 6
  );
}

function readEffects({ swayT, gustOff, wet, meteor = null }: Record<string, unknown>): SceneEffects {
  const isPair = Array.isArray(gustOff) && gustOff.length === 2 && gustOff.every(isFiniteNumber);
  if (!isFiniteNumber(swayT) || !isPair || !isWithin(wet, 0, 1)) throw sceneError("invalid visual effects snapshot");
  return { swayT, gustOff: [gustOff[0], gustOff[1]], wet, meteor: meteor === null ? null : readMeteor(meteor) };
}

function readMeteor(meteor: unknown): Meteor {
  const { a, b, t0, dur, bright } = fieldsOf(meteor);
  if (isPoint(a) && isPoint(b) && isFiniteNumber(t0) && isWithin(dur, 0, 10) && dur > 0 && isWithin(bright, 0, 10)) {
    return { a, b, t0, dur, bright };
  }
  throw sceneError("invalid meteor snapshot");
}

function isWithin(value: unknown, low: number, high: number): value is number {
  return isFiniteNumber(value) && value >= low && value <= high;
}

function isPoint(value: unknown): value is Vec3 {
  const isCoordinate = (entry: unknown) => isWithin(entry, -limits.coordinate, limits.coordinate);
  return Array.isArray(value) && value.length === 3 && value.every(isCoordinate);
}
