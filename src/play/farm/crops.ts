// The ten crops: how fast each grows, in what weather, and what it gives.
import type { CropId, FarmTile, FlowerColor } from "../../api/farm";
import { cropIds, cropLabels } from "../../core/items/crops";

export interface CropDef {
  label: string;
  /** Drawn stages of growth. */
  stages: number;
  /** Game days from seed to harvest under ideal conditions. */
  days: number;
  /** Degrees C: it grows from `tmin` to `tmax`, and at full speed from `topt0` to `topt1`. */
  tmin: number;
  topt0: number;
  topt1: number;
  tmax: number;
  /** Units at full health. */
  yield: readonly [least: number, most: number];
  /** The chance that a harvest returns a seed. */
  seedBack: number;
  /** The growth that a harvested plant falls back to. Without it the tile is cleared. */
  regrow?: number;
  /** Takes a second block from stage 2 on. */
  tall?: boolean;
}

// biome-ignore format: table
export const cropDefs: Readonly<Record<CropId, CropDef>> = {
  wheat:      { label: cropLabels.wheat,      stages: 5, days: 3,   tmin: 6,  topt0: 12, topt1: 24, tmax: 34, yield: [2, 5], seedBack: 0.6 },
  carrot:     { label: cropLabels.carrot,     stages: 4, days: 1,   tmin: 1,  topt0: 6,  topt1: 22, tmax: 31, yield: [2, 4], seedBack: 0.3 },
  potato:     { label: cropLabels.potato,     stages: 5, days: 3.5, tmin: 7,  topt0: 12, topt1: 24, tmax: 32, yield: [3, 5], seedBack: 0.35 },
  pumpkin:    { label: cropLabels.pumpkin,    stages: 4, days: 5,   tmin: 10, topt0: 16, topt1: 29, tmax: 37, yield: [1, 1], seedBack: 0.5 },
  corn:       { label: cropLabels.corn,       stages: 5, days: 4.5, tmin: 10, topt0: 18, topt1: 30, tmax: 38, yield: [2, 4], seedBack: 0.4, tall: true },
  tomato:     { label: cropLabels.tomato,     stages: 5, days: 4,   tmin: 10, topt0: 18, topt1: 29, tmax: 35, yield: [1, 3], seedBack: 0.15, regrow: 0.4 },
  strawberry: { label: cropLabels.strawberry, stages: 4, days: 4,   tmin: 4,  topt0: 12, topt1: 24, tmax: 32, yield: [1, 2], seedBack: 0.1, regrow: 0.3 },
  bean:       { label: cropLabels.bean,       stages: 5, days: 3.5, tmin: 8,  topt0: 16, topt1: 28, tmax: 34, yield: [1, 3], seedBack: 0.3, regrow: 0.35, tall: true },
  sunflower:  { label: cropLabels.sunflower,  stages: 5, days: 5,   tmin: 8,  topt0: 18, topt1: 32, tmax: 40, yield: [1, 2], seedBack: 0.8, tall: true },
  flower:     { label: cropLabels.flower,     stages: 4, days: 2.5, tmin: 5,  topt0: 12, topt1: 26, tmax: 33, yield: [2, 4], seedBack: 0.5, regrow: 0.45 },
};

export const cropOrder = cropIds;

export const flowerColorNames: readonly FlowerColor[] = ["red", "yellow", "blue", "white", "purple"];

const seedPrefix = "seed_";

export function isCrop(id: unknown): id is CropId {
  return typeof id === "string" && Object.hasOwn(cropDefs, id);
}

export function seedOf(crop: CropId): string {
  return seedPrefix + crop;
}

/** The crop that an item is the seed of. */
export function cropOfSeed(item: string): CropId | null {
  const crop = item.slice(seedPrefix.length);
  return item.startsWith(seedPrefix) && isCrop(crop) ? crop : null;
}

/** The item that a planted tile yields. */
export function cropItemOf({ crop, color }: Pick<FarmTile, "color"> & { crop: CropId }): string {
  return crop === "flower" ? `flower_${color ?? "red"}` : crop;
}
