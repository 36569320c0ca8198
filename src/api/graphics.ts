// The graphics quality as the settings store it: fifteen values and the name of the preset that they came from.

export type PresetName = "low" | "medium" | "high" | "ultra";

/** A preset, or "custom" once the player has changed a single value. */
export type QualityName = PresetName | "custom";

export interface GraphicsValues {
  /** Metres within which chunks are drawn in full. */
  viewDist: number;
  /** Scale of the canvas against the window. */
  res: number;
  /** Lets the canvas follow a device pixel ratio of up to 2. */
  sharp: boolean;
  /** 0 none, 1 a 2048 map over 130 m, 2 a 4096 map over 190 m. */
  shadows: number;
  cloudShadows: boolean;
  /** The bloom pass. */
  glow: boolean;
  /** Half-size blur levels of the bloom; 0 with `glow` on means 5. */
  glowLevels: number;
  /** Width of the local light volume in cells. */
  lamps: number;
  /** Share of plant cards that are kept, and the grass carpet's density, 0 to 1. */
  grass: number;
  /** Detail of foliage, flowers and grass blades, 0 to 1. */
  vegetation: number;
  /** Detail of the night sky, 0 to 1. */
  sky: number;
  /** Share of particles that are kept, and the detail of weather effects, 0 to 1. */
  particles: number;
  /** 1 to 3: amount of rain and snow, rain rings from 2, and how often the weather maps are refreshed. */
  weather: number;
  /** Scales the townsfolk's drawing ranges. */
  crowd: number;
  /** Scales the numbers of ambient animals. */
  wildlife: number;
}

/** The graphics members of the settings record, once they are complete. */
export interface GraphicsSettings {
  preset: QualityName;
  gfx: GraphicsValues;
}

/** A quality as a scene record carries it. */
export interface GraphicsQuality {
  preset: QualityName;
  values: GraphicsValues;
}
