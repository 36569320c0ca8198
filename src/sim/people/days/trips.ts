// A trip is a road route with a start and an end time. Nobody is moved along it: whoever needs to know where a traveller
// is works it out from the clock.

import type { Citizen, TripDestination } from "../../../api/people";
import type { Path, Point } from "../../../core/geometry";
import { clamp } from "../../../core/math";
import { roadRoute } from "../../../core/valley/routing";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { placeCitizen, placeDoor } from "../citizens/places";
import { measureRoute, pointOnRoute } from "./route-measure";

/** In metres. */
const shortestTrip = 3;
const longestWalk = 150;

export function startTrip(ctx: SimContext, citizen: Citizen, dest: TripDestination): void {
  const { S: state } = ctx;
  const [toX, toZ] = placeDoor(dest.id, state);
  const route = roadRoute(citizen.at[0], citizen.at[1], toX, toZ);
  const { metres } = measureRoute(route);
  if (metres < shortestTrip) {
    arriveAt(state, citizen, dest);
    return;
  }
  citizen.vehicle = citizen.commuter ? "car" : vehicleFor(metres);
  if (citizen.vehicle === "car") state.growth.carTripsToday++;
  // The roads hand out one list for everybody, and traffic tells trips apart by theirs.
  citizen.route = route.slice();
  citizen.routeStart = ctx.time().totalHours;
  citizen.routeEnd = citizen.routeStart + tripDuration(metres, citizen.vehicle, route);
  citizen.state = "commuting";
  citizen.offmap = false;
  citizen.dest = dest;
}

export function arriveAt(state: SimState, citizen: Citizen, dest: TripDestination): void {
  placeCitizen(state, citizen, dest.id);
  citizen.state = dest.state;
  citizen.activity = dest.activity;
  citizen.with = dest.with;
  citizen.route = null;
  citizen.dest = null;
  citizen.offmap = citizen.commuter && dest.state === "home";
}

/** The game hours that a resident needs from one place to another. */
export function tripBetween(state: SimState, fromId: string, toId: string): number {
  const route = roadRoute(...placeDoor(fromId, state), ...placeDoor(toId, state));
  const { metres } = measureRoute(route);
  return metres < shortestTrip ? 0 : tripDuration(metres, vehicleFor(metres), route);
}

function vehicleFor(metres: number): Citizen["vehicle"] {
  return metres > longestWalk ? "car" : "walk";
}

/** In game hours. */
function tripDuration(metres: number, vehicle: Citizen["vehicle"], route: Path): number {
  if (vehicle === "walk") return clamp(0.15 + metres / 150, 0.3, 1.2);
  return clamp(Math.max(0.2 + metres / 480, measureRoute(route).driveHours), 0.3, 2.5);
}

/** Visits the place of everybody who is driving now. */
export function forEachCar(ctx: SimContext, visit: (x: number, z: number) => void): void {
  const now = ctx.time().totalHours;
  for (const citizen of ctx.S.citizens) {
    if (citizen.state !== "commuting" || citizen.vehicle !== "car") continue;
    const point = citizenPosition(citizen, now);
    visit(point[0], point[1]);
  }
}

export function citizenPosition({ route, routeStart, routeEnd, at }: Citizen, totalHours: number): Point {
  if (!route || route.length < 2) return [at[0], at[1]];
  return pointOnRoute(route, (totalHours - routeStart) / Math.max(0.001, routeEnd - routeStart));
}
