// The six weathers that a scene can ask for by name.
import { ownValue } from "../../core/json";
import { sceneError } from "./scene-error";

// biome-ignore format: table
const clear = {
  cloudCover: 0.08, rainRate: 0, fog: 0, temp: 18, lightning: 0, snowCm: 0, snowing: false, condition: "clear",
};

/** How each differs from a clear day. */
const weatherPresets: Readonly<Record<string, Partial<typeof clear>>> = {
  clear: {},
  cloudy: { cloudCover: 0.9, condition: "overcast" },
  rain: { cloudCover: 1, rainRate: 2.5, fog: 0.08, condition: "rain" },
  storm: { cloudCover: 1, rainRate: 7, fog: 0.08, lightning: 0.4, condition: "storm" },
  snow: { cloudCover: 0.9, rainRate: 1.5, temp: -4, snowCm: 6, snowing: true, condition: "snow" },
  fog: { cloudCover: 0.65, fog: 0.8, condition: "fog" },
};

export const weatherPresetNames = Object.keys(weatherPresets);

/** What a preset does not speak of, such as the humidity, stays as it is in `base`. */
export function weatherPreset(name: unknown, base: object): Record<string, unknown> {
  const preset = typeof name === "string" ? ownValue(weatherPresets, name) : undefined;
  if (!preset) throw sceneError("unknown weather preset");
  return { ...base, ...clear, ...preset, wind: { x: 1.5, z: 0.5 }, windSpeed: Math.sqrt(2.5) };
}
