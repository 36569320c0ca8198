// Where on a building a sign can hang.

import { lotDoorSide } from "../../core/valley/lots";
import type { Place } from "../../worldgen/places/places";
import type { SignPlacement } from "./sign-spec";
import { facing } from "./sign-spec";

export interface WallSide extends Omit<SignPlacement, "y"> {
  /** The wall's length. */
  along: number;
}

/** The middle of the wall that holds the door. */
export function doorSide(place: Place): WallSide {
  const { x0, z0, x1, z1 } = place;
  const side = lotDoorSide(place);
  const n = facing[side];
  if (side === "n" || side === "s") return { n, x: (x0 + x1) / 2, z: side === "n" ? z0 : z1, along: x1 - x0 };
  return { n, x: side === "w" ? x0 : x1, z: (z0 + z1) / 2, along: z1 - z0 };
}

/** On the middle of that wall, and at least `margin` narrower than it. */
export function overDoor(place: Place, y: number, margin = 1.5): SignPlacement & { maxW: number } {
  const { n, x, z, along } = doorSide(place);
  return { x, y, z, n, maxW: along - margin };
}

/** Standing on the cell before the door. */
export function beforeDoor(place: Place, y: number): SignPlacement {
  return { x: place.door[0] + 0.5, y, z: place.door[1] + 0.5, n: doorSide(place).n };
}
