// How much vegetation the mesher writes. Each setter answers whether meshes built before it are now out of date.
import { clamp } from "../../core/math";

/** The flower parts that each level of detail draws: stem, petals (3 to 8), centre (9) and leaves (10, 11). */
export const flowerDetailParts: readonly (readonly number[])[] = [
  [0, 1, 2, 3, 5, 7, 9],
  [0, 1, 2, 3, 4, 5, 6, 7, 8, 9],
  [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11],
];

const settings = {
  /** Below 0.5 a grass blade has one section instead of two. */
  grassDensity: 1,
  /** The share of the thinned plants that is drawn. */
  plantCardDensity: 1,
  flowerDetail: 1,
};

export const vegetationDetail: Readonly<typeof settings> = settings;

export function flowerDetailLevel(detail: number): number {
  if (detail <= 0.4) return 0;
  return detail < 0.8 ? 1 : 2;
}

/** What is no number counts as 0. */
export function setGrassDensity(value: unknown): boolean {
  const before = settings.grassDensity;
  settings.grassDensity = clamp(Number(value) || 0, 0, 1);
  return settings.grassDensity !== before;
}

/** What is no number counts as 1. A change concerns the grassy chunks only. */
export function setPlantCardDensity(value: unknown): boolean {
  const before = settings.plantCardDensity;
  const density = Number(value);
  settings.plantCardDensity = Number.isNaN(density) ? 1 : clamp(density, 0, 1);
  return settings.plantCardDensity !== before;
}

/** What is no finite number counts as 1. Only a change of level counts as a change. */
export function setFlowerDetail(value: unknown): boolean {
  const before = flowerDetailLevel(settings.flowerDetail);
  settings.flowerDetail = typeof value === "number" && Number.isFinite(value) ? clamp(value, 0, 1) : 1;
  return flowerDetailLevel(settings.flowerDetail) !== before;
}
