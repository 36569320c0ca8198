// How long people are on their way. Whoever is expected at an hour sets out as much earlier.

import type { Citizen } from "../../../api/people";
import type { Path } from "../../../core/geometry";
import { clamp } from "../../../core/math";
import { roadRoute } from "../../../core/valley/routing";
import type { SimState } from "../../kernel/state";
import { placeDoor } from "./places";
import { measureRoute } from "./route-measure";

/** In metres. Whoever is nearer is there at once. */
export const shortestTrip = 3;
const longestWalk = 150;

/** The game hours that a resident needs from one place to another. */
export function tripBetween(state: SimState, fromId: string, toId: string): number {
  const route = roadRoute(...placeDoor(fromId, state), ...placeDoor(toId, state));
  const { metres } = measureRoute(route);
  return metres < shortestTrip ? 0 : tripDuration(metres, vehicleFor(metres), route);
}

export function vehicleFor(metres: number): Citizen["vehicle"] {
  return metres > longestWalk ? "car" : "walk";
}

/** In game hours. */
export function tripDuration(metres: number, vehicle: Citizen["vehicle"], route: Path): number {
  if (vehicle === "walk") return clamp(0.15 + metres / 150, 0.3, 1.2);
  return clamp(Math.max(0.2 + metres / 480, measureRoute(route).driveHours), 0.3, 2.5);
}
