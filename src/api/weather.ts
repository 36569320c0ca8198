// What the town tells of its weather and its air.

export type WeatherSystemType = "easterly" | "high" | "front" | "storm" | "westerly";
export type WeatherCondition = "clear" | "cloudy" | "drought" | "heatwave" | "smog" | "rain" | "storm" | "snow";
/** What a high-pressure system may bring in a warming world. */
export type WeatherExtreme = "heat" | "cold" | "frost";
export type CompassPoint = "N" | "NE" | "E" | "SE" | "S" | "SW" | "W" | "NW";

/** The air's velocity in m/s: +x blows toward the east, +z toward the south. */
export interface Wind {
  x: number;
  z: number;
}

/** The weather over the whole valley. */
export interface WeatherView {
  wind: Wind;
  /** 0 to 1. */
  cloudCover: number;
  /** Mean over the valley, mm an hour. */
  rainRate: number;
  /** 0 to 1. */
  fog: number;
  condition: WeatherCondition;
  /** Degrees above what is normal for the day and the hour. */
  tempAnomaly: number;
  /** Degrees Celsius. */
  temp: number;
  /** 0 to 1. */
  humidity: number;
  system: WeatherSystemType;
  systemLabel: string;
  windFrom: CompassPoint;
  /** m/s. */
  windSpeed: number;
  heatwave: boolean;
  /** An arctic blast lies over the valley. */
  arctic: boolean;
  /** 0 to 1. */
  drought: number;
  smogAlert: boolean;
  /** How well the air traps smoke, 0 to 1. */
  stability: number;
  /** 0 to 1; builds up during a storm. */
  lightning: number;
  snowCm: number;
  snowing: boolean;
}

/** The outlook for one day. */
export interface ForecastDay {
  type: WeatherSystemType;
  /** Degrees Celsius. */
  hi: number;
  lo: number;
  /** A phrase such as "mostly sunny". */
  sky: string;
  /** A phrase such as "brisk easterly wind". */
  wind: string;
  /** Strength of the rain in mm an hour; 0 when dry. */
  rain: number;
  /** How stagnant the air is, 0 to 1. */
  stab: number;
  /** m/s. */
  speed: number;
  /** Where the wind comes from, such as "north-easterly". */
  dir: string;
  extreme: WeatherExtreme | null;
}

/** The air at one point. */
export interface AirSample {
  /** Air quality index, 0 to 500. */
  aqi: number;
  /** Percent. */
  o2: number;
  /** ppm. */
  co2: number;
  /** ppm. */
  ch4: number;
  /** Degrees Celsius. */
  temp: number;
  /** 0 to 1. */
  humidity: number;
  /** 0 to 1. */
  cloud: number;
  /** mm an hour. */
  rain: number;
  wind: Wind;
  /** How thick the air looks, 0 to 1. */
  smog: number;
  /** Soil moisture, 0 to 1. */
  soil: number;
  /** Smoke and dust, in AQI points. */
  pm: number;
  /** Chemical pollution, in AQI points. */
  chem: number;
}

/** The regional and global air, the same over the whole valley. */
export interface BackgroundAir {
  /** ppm. */
  co2: number;
  /** ppm. */
  ch4: number;
  /** Percent. */
  o2: number;
  aqi: number;
  /** Global warming since the start, in degrees. */
  dT: number;
  /** The world's fossil emissions; 1 at the start. */
  W: number;
  /** The world's farm methane; 1 at the start. */
  Wag: number;
  /** The world's forest; 1 at the start. */
  worldForest: number;
  /** Strength of the ocean's CO2 uptake, 0.3 to 1. */
  ocean: number;
  /** Regional smoke and dust, in AQI points. */
  smoke: number;
  dust: number;
  /** Carbon that has thawed out of the permafrost. */
  permafrost: number;
}

/** What a point source gives off in one game hour; a missing amount is 0. */
export interface EmissionAmounts {
  co2?: number;
  ch4?: number;
  aqi?: number;
  o2?: number;
}

/** A plume to draw. */
export interface Emitter {
  id: string;
  x: number;
  y: number;
  z: number;
  /** "home" is the thin smoke of a house's chimney. */
  kind: "smoke" | "steam" | "chem" | "home";
  /** A cooling tower's radius. */
  r?: number;
  /** 0 to 1. */
  intensity: number;
  /** Set for the coal mine's dust. */
  dust?: boolean;
  /** Set for a burning cell. */
  fire?: boolean;
  /** The industrial lot whose stack this is. */
  lot?: string;
}

// biome-ignore format: table
export type GridName =
  | "aqi" | "co2" | "ch4" | "o2" | "temp" | "humidity" | "cloud" | "rain" | "soil" | "vegetation" | "chem" | "trees";

/** One of the map overlays. */
export interface GridInfo {
  name: GridName;
  label: string;
  unit: string;
  colorScale: "heat" | "cool" | "diverge" | "green";
}

/** An overlay's values: `W` by `H` cells of `cellSize` metres, row by row. */
export interface GridView extends GridInfo {
  W: number;
  H: number;
  cellSize: number;
  data: Float32Array;
  /** The ends of the colour scale. */
  min: number;
  max: number;
  /** The tick at which `data` was filled; -1 before that. */
  stamp: number;
}
