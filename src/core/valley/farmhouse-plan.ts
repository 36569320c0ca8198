// Where things are in the player's farmhouse. It has had three floor plans, and a farm keeps the one that it was
// played in; whoever needs the bed, the cradle or the way upstairs asks here instead of searching the blocks.

import { inRect, type Point, type Rect } from "../geometry";
import { isRecord } from "../json";
import type { Vec3 } from "../vec";
import { worldDims } from "./dimensions";
import { farmLayout } from "./layout";

/** Which floor plan the farmhouse was built with. */
export type FarmhouseLayout = "legacy" | "rooms" | "upstairs";

export interface FarmhouseRoom extends Rect {
  door: Point;
}

export interface FarmhousePlan {
  layout: FarmhouseLayout;
  /** The footprint, and the height of the whole house. */
  bounds: Rect & { height: number };
  /** The first open layer of the ground floor, and of the upper floor where there is one. */
  floor: number;
  upperFloor?: number;
  /** The layer of the highest ceiling. */
  ceiling: number;
  /** The head of the player's bed, on the level `bedY`; its foot is the next cell in +z. */
  bed: Point;
  bedY: number;
  /** Where the player stands on waking. */
  wake: Vec3;
  bedroom: FarmhouseRoom | null;
  bathroom: FarmhouseRoom | null;
  sink: Vec3 | null;
  toilet: Vec3 | null;
  cradle: Point;
  /** Four cells, on the level `bedY`. */
  kidBeds: readonly Point[];
  stairs?: Rect & { bottom: number; top: number };
  landing?: Rect;
}

const { house } = farmLayout;
const floor = worldDims.GROUND + 1;
const upperFloor = floor + 5;

// Positions count from the house's north-west corner.
const at = (x: number, z: number): Point => [house.x0 + x, house.z0 + z];
const on = (x: number, y: number, z: number): Vec3 => [house.x0 + x, y, house.z0 + z];
const over = (x0: number, z0: number, x1: number, z1: number): Rect => ({
  x0: house.x0 + x0,
  z0: house.z0 + z0,
  x1: house.x0 + x1,
  z1: house.z0 + z1,
});

/** The bed's fields of a plan: the player wakes beside its head, a hair above the floor. */
function bedAt(bed: Point, bedY: number): Pick<FarmhousePlan, "bed" | "bedY" | "wake"> {
  return { bed, bedY, wake: [bed[0] + 1.5, bedY + 0.01, bed[1] + 0.5] };
}

/** One open storey. */
const legacyPlan = {
  layout: "legacy",
  bounds: house,
  floor,
  ceiling: floor + 4,
  ...bedAt(farmLayout.bed, floor),
  bedroom: null,
  bathroom: null,
  sink: null,
  toilet: null,
  cradle: at(5.05, 3.5),
  kidBeds: [at(12, 2), at(12, 5), at(12, 8), at(1, 6)],
} satisfies FarmhousePlan;

/** The same storey with a bathroom and a bedroom walled off. */
export const roomsPlan = {
  layout: "rooms",
  bounds: house,
  floor,
  ceiling: floor + 4,
  ...bedAt(at(2, 8), floor),
  bedroom: { ...over(1, 7, 6, 11), door: at(5, 6) },
  bathroom: { ...over(1, 4, 4, 6), door: at(2, 6) },
  sink: on(3, floor, 4),
  toilet: on(1, floor, 4),
  cradle: at(4.65, 9.25),
  kidBeds: [at(12, 2), at(12, 5), at(12, 8), at(1, 7)],
} satisfies FarmhousePlan;

/** Bathroom and bedroom on a second storey. */
export const upstairsPlan = {
  layout: "upstairs",
  bounds: { ...house, height: 16 },
  floor,
  upperFloor,
  ceiling: floor + 9,
  ...bedAt(at(10, 6), upperFloor),
  bedroom: { ...over(7, 6, 13, 11), door: at(6, 8) },
  bathroom: { ...over(7, 1, 13, 5), door: at(6, 2) },
  sink: on(8, upperFloor, 1),
  toilet: on(11, upperFloor, 1),
  cradle: at(8.85, 8.75),
  kidBeds: [at(7, 6), at(12, 6), at(7, 9), at(12, 9)],
  stairs: { ...over(1, 4, 3, 9), bottom: floor, top: upperFloor },
  landing: over(1, 1, 6, 4),
} satisfies FarmhousePlan;

/** The plan of a world's farmhouse. The records are shared, so it may be asked every frame. */
export function farmhousePlan(world: { readonly farmhouseLayout?: string }): Readonly<FarmhousePlan> {
  if (world.farmhouseLayout === "upstairs") return upstairsPlan;
  return world.farmhouseLayout === "rooms" ? roomsPlan : legacyPlan;
}

/** What a save tells about its farmhouse. */
interface SavedFarmhouse {
  homeLayout?: string;
  edits?: readonly number[];
  farm?: unknown;
}

/** The house with its eaves and porch: where a second storey could harm what the player built. */
const houseSurroundings = { x0: house.x0 - 1, z0: house.z0 - 1, x1: house.x1 + 1, z1: house.z1 + 3 };
const surroundingsHeight = 18;
const startingChests = [at(1, 1), at(4, 1), at(5, 1)];

/**
 * The layout to generate for a save, or for a new farm without one. An older farm gains the second storey
 * only when its player has built and stored nothing in or around the house.
 */
export function savedFarmhouseLayout(save: SavedFarmhouse | null | undefined): FarmhouseLayout {
  if (!save) return "upstairs";
  if (save.homeLayout === "legacy" || save.homeLayout === "upstairs") return save.homeLayout;
  if (!hasEditsNearHouse(save.edits ?? []) && !hasChestsNearHouse(save.farm)) return "upstairs";
  return save.homeLayout === "rooms" ? "rooms" : "legacy";
}

function isNearHouse(x: number, y: number, z: number): boolean {
  return inRect(houseSurroundings, x, z) && y >= worldDims.GROUND && y <= worldDims.GROUND + surroundingsHeight;
}

function hasEditsNearHouse(edits: readonly number[]): boolean {
  const { W, D } = worldDims;
  for (let pair = 0; pair + 1 < edits.length; pair += 2) {
    const cell = edits[pair];
    if (!Number.isSafeInteger(cell)) continue;
    if (isNearHouse(cell % W, Math.floor(cell / (W * D)), Math.floor(cell / W) % D)) return true;
  }
  return false;
}

/** A saved chest is [x, y, z, ...]; its sixth element marks those that came with the house. */
function hasChestsNearHouse(farm: unknown): boolean {
  if (!isRecord(farm) || !Array.isArray(farm.chests)) return false;
  return farm.chests.some((chest: unknown) => {
    if (!Array.isArray(chest)) return false;
    const [x, y, z, , , marks] = chest;
    if (isRecord(marks) && marks.home) return false;
    const isStarting = y === floor && startingChests.some((cell) => cell[0] === x && cell[1] === z);
    return !isStarting && isNearHouse(x, y, z);
  });
}
