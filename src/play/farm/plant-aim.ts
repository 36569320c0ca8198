// Whether the crosshair is on a plant. A crop's marker fills its whole cell, so without this a seedling would catch
// the aim that passes high over it, and the click meant for the plot behind.
import type { CropId, FarmTile } from "../../api/farm";
import { clamp01, lerp } from "../../core/math";
import type { Vec3 } from "../../core/vec";

/** Metres, when full-grown. */
// biome-ignore format: table
const plantHeights: Readonly<Record<CropId, number>> = {
  wheat: 1.05, carrot: 0.32, potato: 0.35, pumpkin: 0.4, corn: 2.3,
  tomato: 0.95, strawberry: 0.2, bean: 1.6, sunflower: 2.3, flower: 0.55,
};
const giantPumpkinHeight = 1;
const seedlingHeight = 0.15;
/** The growth from which a plant only ripens, and gets no taller. */
const fullHeightAt = 0.75;
const plantRadius = 0.3;

/** The plant counts as an upright cylinder in the middle of its tile. `dir` is a unit vector. */
export function rayMeetsPlant(tile: FarmTile, origin: Vec3, dir: Vec3): boolean {
  const dx = tile.x + 0.5 - origin[0];
  const dz = tile.z + 0.5 - origin[2];
  const level = Math.max(1e-6, dir[0] ** 2 + dir[2] ** 2);
  const closest = (dx * dir[0] + dz * dir[2]) / level;
  const missSquared = (dx - dir[0] * closest) ** 2 + (dz - dir[2] * closest) ** 2;
  if (missSquared > plantRadius ** 2) return false;

  const halfChord = Math.sqrt((plantRadius ** 2 - missSquared) / level);
  const leaves = closest + halfChord;
  const lowestAt = dir[1] < 0 ? leaves : Math.max(0, closest - halfChord);
  return leaves > 0 && origin[1] + dir[1] * lowestAt <= tile.y + 1 + heightOf(tile);
}

function heightOf({ crop, growth, giant }: FarmTile): number {
  if (!crop) return 0;
  return lerp(seedlingHeight, giant === 1 ? giantPumpkinHeight : plantHeights[crop], clamp01(growth / fullHeightAt));
}
