// Putting a truck on the roads, and taking it off again at the end of its trip.

import type { TruckView } from "../../../api/coast";
import { type Point, pathLength } from "../../../core/geometry";
import { clamp } from "../../../core/math";
import { roadTravelTime } from "../../../core/valley/routing";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import type { SimTruck } from "./mine-state";

type Route = readonly Point[];

const reversedRoutes = new WeakMap<Route, Route>();

/** Starts a trip now. It takes `truckTripHours` unless `hours` is given. */
export function addSimTruck(
  ctx: SimContext,
  trip: Omit<SimTruck, "id" | "routeStart" | "routeEnd">,
  hours = truckTripHours(trip.route),
): SimTruck {
  const now = ctx.time().totalHours;
  const truck = { id: ctx.S.truckSeq++, ...trip, routeStart: now, routeEnd: now + hours };
  ctx.S.trucks.push(truck);
  return truck;
}

/** Those that came loaded turn round. */
export function endTruckTrips(ctx: SimContext): void {
  const { trucks } = ctx.S;
  const now = ctx.time().totalHours;
  for (let index = trucks.length - 1; index >= 0; index--) {
    const truck = trucks[index];
    if (now < truck.routeEnd - 1e-6) continue;
    trucks.splice(index, 1);
    if (!truck.loaded || truck.return === false) continue;
    addSimTruck(ctx, { kind: truck.kind, route: reversedRoute(truck.route), loaded: false, return: false });
  }
}

function truckTripHours(route: Route): number {
  return Math.max(clamp(0.25 + pathLength(route) / 420, 0.4, 1.3), Math.min(2.2, 1.1 * roadTravelTime(route)));
}

/** One copy for each route. */
function reversedRoute(route: Route): Route {
  const reversed = reversedRoutes.get(route) ?? [...route].reverse();
  reversedRoutes.set(route, reversed);
  return reversed;
}

export function localTruckViews({ trucks }: SimState): TruckView[] {
  return trucks.map(({ id, route, routeStart, routeEnd, loaded, kind }) => ({
    id,
    route,
    routeStart,
    routeEnd,
    loaded,
    kind,
  }));
}
