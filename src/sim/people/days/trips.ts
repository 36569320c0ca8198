// A trip is a road route with a start and an end time. Nobody is moved along it: whoever needs to know where a traveller
// is works it out from the clock.

import type { Citizen, TripDestination } from "../../../api/people";
import type { Point } from "../../../core/geometry";
import { roadRoute } from "../../../core/valley/routing";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { placeCitizen, placeDoor } from "../citizens/places";
import { measureRoute, pointOnRoute } from "../citizens/route-measure";
import { shortestTrip, tripDuration, vehicleFor } from "../citizens/travel-time";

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
