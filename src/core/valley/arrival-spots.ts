// Where the two industrialists park at the places that they drive between.

import type { PathPose, Point } from "../geometry";
import { cornerRoom, fixedBuilding } from "./buildings";
import { lotDef } from "./lots";

export interface ArrivalSpot {
  /** Where the car stands. */
  at: PathPose;
  /** Where its driver walks to. */
  door: Point;
  /** The driveway, from the car out toward the road. */
  via: Point[];
}

/** The parking spot of an industrialist at a place, or null for a place where they do not park. */
export function carArrivalSpot(who: string, place: string): ArrivalSpot | null {
  switch (place) {
    case "powerplant":
      return besideOffice(place, 0.6, Math.PI);
    case "datacenter":
      return besideOffice(place, 10.6, 0);
    case "mansion": {
      const { z0, door } = lotDef(place);
      const drive = door[0] + 5;
      const path = door[0] + 0.5;
      // biome-ignore format: table
      return { at: [drive, z0 + 4.9, Math.PI], door: [path, z0 + 10.5], via: [[drive, z0 + 0.3], [drive, z0 - 1.5], [path, z0 - 3.5]] };
    }
    case "ridgecrest": {
      const { x0, z0, door } = lotDef(place);
      const path = door[0] + 0.5;
      // biome-ignore format: table
      return { at: [x0 + 7.5, z0 + 4.5, Math.PI / 2], door: [path, z0 + 6.5], via: [[path, z0 + 2.5], [path, door[1] - 1]] };
    }
    case "townhall": {
      const [x, z] = fixedBuilding(place).door;
      const bay = who === "vance" ? 6 : 0;
      return { at: [x + 5.5 + bay, z - 1.8, Math.PI / 2], door: [x + 0.5, z + 0.5], via: [] };
    }
    default:
      return null;
  }
}

/** Along the west wall of a works, `south` metres from its corner. */
function besideOffice(id: string, south: number, heading: number): ArrivalSpot {
  const building = fixedBuilding(id);
  const { out } = cornerRoom(building);
  return { at: [building.x0 - 1.9, building.z0 + south, heading], door: [out[0] + 0.5, out[1] + 0.5], via: [] };
}
