// A field hand on the way. The route comes from the graph, but every stride is tested against the world as it is now.
import type { FieldHandState, FieldJob, Spot } from "../../../api/field-work";
import { farmPath } from "../walking/routes";
import type { Shift } from "./shift";
import { isCarrying } from "./work-state";

const metresPerHour = 48;
const mostMotionSamples = 256;

export interface Walk {
  /** A hand at a door that is still swinging open is "underway". */
  outcome: "arrived" | "underway" | "blocked";
  hoursLeft: number;
}

const underway: Walk = { outcome: "underway", hoursLeft: 0 };
const blocked: Walk = { outcome: "blocked", hoursLeft: 0 };

export function walkHand(shift: Shift, hand: FieldHandState, job: FieldJob, destination: Spot, hours: number): Walk {
  const route = routeFor(shift, hand, job, destination);
  if (!route) return blocked;
  let metresLeft = hours * metresPerHour;
  while (route.i < route.path.length) {
    if (metresLeft <= 0) return underway;
    const wayPoint = route.path[route.i];
    const distance = Math.hypot(wayPoint.x - hand.x, wayPoint.y - hand.y, wayPoint.z - hand.z);
    const next = distance <= metresLeft ? wayPoint : partWay(hand, wayPoint, metresLeft / distance);
    if (shift.farm.world.doors?.approach(hand.x, hand.y, hand.z, wayPoint.x, wayPoint.z) === false) return underway;
    if (!shift.graph.segment(hand, next)) {
      hand.route = null;
      return blocked;
    }
    metresLeft = Math.max(0, metresLeft - distance);
    if (distance > 0) stride(hand, job, next, shift.to - metresLeft / metresPerHour);
    if (next === wayPoint) route.i++;
  }
  return { outcome: "arrived", hoursLeft: metresLeft / metresPerHour };
}

function routeFor({ graph }: Shift, hand: FieldHandState, job: FieldJob, destination: Spot) {
  const key = `${job.id}|${job.phase}|${destination.x},${destination.y},${destination.z}`;
  if (hand.route?.key !== key) {
    const path = farmPath(graph, hand, destination);
    hand.route = path && { key, path, i: 0 };
  }
  return hand.route;
}

function partWay(from: Spot, to: Spot, share: number): Spot {
  return {
    x: from.x + (to.x - from.x) * share,
    y: from.y + (to.y - from.y) * share,
    z: from.z + (to.z - from.z) * share,
  };
}

function stride(hand: FieldHandState, job: FieldJob, { x, y, z }: Spot, time: number): void {
  // Straight up or down a step, the hand keeps facing the way it went.
  if (x !== hand.x || z !== hand.z) hand.yaw = Math.atan2(x - hand.x, hand.z - z);
  hand.x = x;
  hand.y = y;
  hand.z = z;
  hand.moving = true;
  if (hand.motion.length < mostMotionSamples) {
    hand.motion.push({ x, y, z, yaw: hand.yaw, time, carry: isCarrying(job), kind: job.kind, phase: job.phase });
  }
}
