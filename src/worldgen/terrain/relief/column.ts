// The column that is being shaped. Each stage of the relief reads and changes this one record, which is used again for
// every column, so that nothing is computed twice and nothing is allocated.

import type { HillMasses, SimplexNoise } from "../../../api/terrain";
import { layoutOffsetX, layoutOffsetZ, worldDims } from "../../../core/valley/dimensions";
import { terrainZones } from "../../../core/valley/zones";
import { makeSimplexNoise } from "../simplex";

/** Not 0: the engine would take the field for an integer, and recompile every stage at its first fraction. */
const unset = Number.NaN;

export class Column {
  readonly noise: SimplexNoise;
  /** A second noise, for the mountains and mesas. */
  readonly rangeNoise: SimplexNoise;

  /** Where it is in the world. */
  x = unset;
  z = unset;
  /** The same in the valley frame, in which most noises are sampled. */
  valleyX = unset;
  valleyZ = unset;

  height = unset;
  readonly hills: HillMasses = { sw: unset, south: unset, park: unset, forestry: unset };
  /** The distance to the coast, positive at sea. */
  coast = unset;
  mesa = unset;
  roadDistance = unset;
  roadLevel = unset;

  /** Whether a wild water stands on it (the alpine lake, a creek, the beaver pond, the marsh), and how high. */
  wildWater = false;
  wildLevel = 0;
  zone: number = terrainZones.none;
  /** Whether any water stands on it in the end, and how high. */
  water = false;
  waterLevel = 0;

  constructor(seed: number) {
    this.noise = makeSimplexNoise(seed);
    this.rangeNoise = makeSimplexNoise(seed + 101);
  }

  /** Starts afresh at another place. */
  moveTo(x: number, z: number): this {
    this.x = x;
    this.z = z;
    this.valleyX = x - layoutOffsetX;
    this.valleyZ = z - layoutOffsetZ;
    this.wildWater = false;
    this.wildLevel = worldDims.SEA;
    this.zone = terrainZones.none;
    this.water = false;
    this.waterLevel = worldDims.SEA;
    return this;
  }

  /** The noise here, about -1 to 1, with features of `size` metres. The shifts keep one pattern apart from another. */
  sample(size: number, octaves: number, shiftX = 0, shiftZ = 0): number {
    return this.noise.fbm(this.valleyX / size + shiftX, this.valleyZ / size + shiftZ, octaves);
  }

  /** Likewise for sharp crests, 0 to 1. */
  ridges(size: number, octaves: number, shiftX = 0, shiftZ = 0): number {
    return this.noise.ridged(this.valleyX / size + shiftX, this.valleyZ / size + shiftZ, octaves);
  }

  /** Puts a wild water on it. */
  flood(level: number, zone: number): void {
    this.wildWater = true;
    this.wildLevel = level;
    this.zone = zone;
  }
}
