// The land that a seed gives: its shape as pure functions, and what the generator hands on when the valley is built.

/** Seeded simplex noise in two dimensions. */
export interface SimplexNoise {
  /** One octave, about -1 to 1. */
  n2(x: number, y: number): number;
  /** A sum of octaves, about -1 to 1. Defaults: 5 octaves, each twice as fine and half as strong as the last. */
  fbm(x: number, y: number, octaves?: number, lacunarity?: number, gain?: number): number;
  /** Sharp crests, 0 to 1. Default: 5 octaves. */
  ridged(x: number, y: number, octaves?: number): number;
}

/** The finished ground of one column. */
export interface ColumnShape {
  /** The ground's height; the top solid block is floor(h). */
  h: number;
  /** Whether water stands on it. */
  water: boolean;
  /** The y of the water's top block; sea level on a dry column. */
  waterLevel: number;
  /** The distance to the nearest road that is always open. */
  rd: number;
  /** That road's level at its nearest point. */
  rl: number;
  /** The distance to the coast, positive at sea. */
  cs: number;
  /** 0 to 1: how much of a far mesa it is. */
  mesa: number;
  /** One of `terrainZones` in core/valley/zones. */
  zone: number;
}

/** How much a column belongs to each hill mass, 0 to 1. */
export interface HillMasses {
  sw: number;
  south: number;
  park: number;
  forestry: number;
}

/** Pure functions of any real x and z, also far outside the grid. Every call returns a record of its own. */
export interface TerrainFunctions {
  /** The height of the untouched land, before sites, roads and waters are carved into it. */
  natural(x: number, z: number): number;
  shape(x: number, z: number): ColumnShape;
  mesaAmount(x: number, z: number): number;
  hills(x: number, z: number): HillMasses;
  /** The distance to the coast, positive at sea. */
  coast(x: number, z: number): number;
  /** The primary noise, for patterns of materials and plants. */
  N: SimplexNoise;
}

/** The arrays named `col...` have one entry a column, at x + 1024 z. */
export interface GenerationResult {
  T: TerrainFunctions;
  /** The y of the water's top block, or -1. */
  colWater: Int16Array;
  colCoast: Float32Array;
  colZone: Uint8Array;
  /** The forest and marsh trees grown in each chunk, at (x >> 4) + censusW (z >> 4). */
  census: Uint16Array;
  censusW: number;
  /** x, y, z and block of each meadow flower and marsh orchid. */
  flowers: Int32Array;
  /** x, z, lowest y and highest y of each column of the beaver dam. */
  damCells: Int32Array;
}
