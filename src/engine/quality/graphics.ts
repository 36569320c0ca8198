// The four graphics presets, and the functions that copy, recognise and complete a record of graphics values.

import type { GraphicsSettings, GraphicsValues, PresetName, QualityName } from "../../api/graphics";
import { clamp } from "../../core/math";

export const presetNames: readonly PresetName[] = ["low", "medium", "high", "ultra"];

// biome-ignore format: table
export const graphicsPresets: Readonly<Record<PresetName, Readonly<GraphicsValues & { label: string }>>> = {
  low: {
    label: "Low", viewDist: 224, res: 0.7, sharp: false, shadows: 0, cloudShadows: false, glow: false, glowLevels: 0,
    lamps: 64, grass: 0.35, vegetation: 0.25, sky: 0.25, particles: 0.4, weather: 1, crowd: 0.6, wildlife: 0.6,
  },
  medium: {
    label: "Medium", viewDist: 320, res: 0.85, sharp: false, shadows: 1, cloudShadows: false, glow: true, glowLevels: 4,
    lamps: 96, grass: 0.7, vegetation: 0.65, sky: 0.65, particles: 0.7, weather: 2, crowd: 0.8, wildlife: 0.8,
  },
  high: {
    label: "High", viewDist: 416, res: 1, sharp: false, shadows: 2, cloudShadows: true, glow: true, glowLevels: 5,
    lamps: 128, grass: 1, vegetation: 1, sky: 1, particles: 1, weather: 3, crowd: 1, wildlife: 1,
  },
  ultra: {
    label: "Ultra", viewDist: 576, res: 1, sharp: true, shadows: 2, cloudShadows: true, glow: true, glowLevels: 6,
    lamps: 160, grass: 1, vegetation: 1, sky: 1, particles: 1, weather: 3, crowd: 1.25, wildlife: 1.25,
  },
};

/** The keys of a values record, in the order in which they are stored and checked. */
// biome-ignore format: table
export const graphicsKeys: readonly (keyof GraphicsValues)[] = [
  "viewDist", "res", "sharp", "shadows", "cloudShadows", "glow", "glowLevels",
  "lamps", "grass", "vegetation", "sky", "particles", "weather", "crowd", "wildlife",
];

type VolumeSize = readonly [x: number, y: number, z: number];

/** Cells of the local light volume by the `lamps` value. */
export const lightVolumeSizes: Readonly<Record<number, VolumeSize>> = {
  64: [64, 40, 64],
  96: [96, 48, 96],
  128: [128, 64, 128],
  160: [160, 64, 160],
};

/** The light volume for a `lamps` value; one that the table lacks takes the high preset's. */
export function lightVolumeSize(lamps: number): VolumeSize {
  return Object.hasOwn(lightVolumeSizes, lamps) ? lightVolumeSizes[lamps] : lightVolumeSizes[128];
}

export function isPresetName(name: unknown): name is PresetName {
  return presetNames.some((preset) => preset === name);
}

/** A fresh copy of a preset's values; those of "high" for anything that names no preset. */
export function presetGfx(name: unknown): GraphicsValues {
  const { label: _label, ...values } = graphicsPresets[isPresetName(name) ? name : "high"];
  return values;
}

/** The preset whose every value equals the given one, else "custom". */
export function presetNameOf(values: GraphicsValues): QualityName {
  return (
    presetNames.find((name) => graphicsKeys.every((key) => graphicsPresets[name][key] === values[key])) ?? "custom"
  );
}

/** The graphics members of a settings record as they come out of storage: anything may be missing or wrong. */
export interface StoredGraphics {
  preset?: unknown;
  gfx?: unknown;
  /** Older settings kept the view distance here, and had no `gfx`. */
  viewDist?: unknown;
}

/** Whether stored settings say anything of the graphics. Only where they do not does the suggested preset count. */
export function hasGraphics({ preset, gfx }: StoredGraphics): boolean {
  return (typeof gfx === "object" && gfx !== null) || isPresetName(preset);
}

/** Completes the graphics members of stored settings in place. `suggested` is the preset for a first run. */
export function normalizeGraphicsSettings<Settings extends StoredGraphics>(
  settings: Settings,
  suggested: PresetName,
): Settings & GraphicsSettings {
  const { preset, gfx } = settings;
  const graphics =
    typeof gfx === "object" && gfx !== null
      ? completeValues(preset, gfx)
      : startFromPreset(isPresetName(preset) ? preset : suggested, settings.viewDist);
  delete settings.viewDist;
  return Object.assign(settings, graphics);
}

function startFromPreset(preset: PresetName, olderViewDist: unknown): GraphicsSettings {
  const gfx = presetGfx(preset);
  if (typeof olderViewDist !== "number" || olderViewDist === gfx.viewDist) return { preset, gfx };
  return { preset: "custom", gfx: { ...gfx, viewDist: olderViewDist } };
}

function completeValues(preset: unknown, stored: object): GraphicsSettings {
  const gfx = presetGfx(preset);
  for (const key of graphicsKeys) {
    const value: unknown = Reflect.get(stored, key);
    const usable = typeof gfx[key] === "boolean" ? typeof value === "boolean" : Number.isFinite(value);
    if (usable) Reflect.set(gfx, key, value);
  }
  gfx.vegetation = clamp(gfx.vegetation, 0, 1);
  gfx.sky = clamp(gfx.sky, 0, 1);
  return { preset: isPresetName(preset) || preset === "custom" ? preset : presetNameOf(gfx), gfx };
}
