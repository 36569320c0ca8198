// The places that the trackers point to, and where a visitor stands at the farm.

import type { MapPin } from "../../api/quests";
import type { Stance } from "../../api/spots";
import type { Point } from "../../core/geometry";
import { buildingById, fixedBuilding } from "../../core/valley/buildings";
import { farmLayout } from "../../core/valley/layout";
import type { DoorSide } from "../../core/valley/lots";
import { lotById, lotDoorSide } from "../../core/valley/lots";
import type { World } from "../../core/world/world";

const outwardNormals: Record<DoorSide, Point> = { n: [0, -1], s: [0, 1], w: [-1, 0], e: [1, 0] };

/** In front of the farmhouse door, half a metre beyond the porch roof, facing away from the house. */
export function farmSpot(world: Pick<World, "surfaceY">): Stance {
  const house = fixedBuilding("farmhouse");
  const [nx, nz] = outwardNormals[lotDoorSide(house)];
  const x = house.door[0] + 0.5 + 2 * nx + 1.2 * nz;
  const z = house.door[1] + 0.5 + 2 * nz - 1.2 * nx;
  return { x, y: world.surfaceY(x, z) + 1, z, yaw: Math.atan2(nx, nz) };
}

export function cellCentre([x, z]: Readonly<Point>): { x: number; z: number } {
  return { x: x + 0.5, z: z + 0.5 };
}

/** The door of a building or a lot; null for any other id. */
export function placePoint(placeId: string): { x: number; z: number } | null {
  const place = buildingById.get(placeId) ?? lotById.get(placeId);
  return place ? cellCentre(place.door) : null;
}

/** "stand" is the farm stand; any other id is that of a fixed building. */
export function pinAt(placeId: string, name: string, note: string): MapPin {
  return { ...cellCentre(placeId === "stand" ? farmLayout.stand : fixedBuilding(placeId).door), name, note };
}
