// Vehicles as boxes seen from above: where one stands on its lane, and whether two touch.

import type { MeasuredLine } from "../../api/street";
import { planeLength } from "../../core/geometry";
import type { LinePoint } from "./lines";
import { lanePassesNear, lanePointAt } from "./lines";
import type { DrawnVehicle, VehicleBox } from "./traffic";
import { emptyBox, type Refilled, type Traffic, type VehicleState } from "./traffic";

/** The axles lie so far from a vehicle's middle, as a share of half its length. In a bend it is they that keep to the lane. */
const axleShare = 0.65;
/** Bumpers and mirrors may brush: only these shares of the length and the width count. */
const solidLength = 0.92;
const solidWidth = 0.88;

const centre: LinePoint = [0, 0, 0];
const rear: LinePoint = [0, 0, 0];
const front: LinePoint = [0, 0, 0];
const trial = emptyBox();

export function placeBox(box: VehicleBox, lane: MeasuredLine, s: number, half: number, wide: number): VehicleBox {
  lanePointAt(lane, s, centre);
  lanePointAt(lane, s - axleShare * half, rear);
  lanePointAt(lane, s + axleShare * half, front);
  const length = planeLength(front[0] - rear[0], front[1] - rear[1]) || 1;
  const fx = (front[0] - rear[0]) / length;
  const fz = (front[1] - rear[1]) / length;
  const aside = (rear[0] - centre[0]) * -fz + (rear[1] - centre[1]) * fx;
  box.x = centre[0] - aside * fz;
  box.z = centre[1] + aside * fx;
  box.fx = fx;
  box.fz = fz;
  box.half = half;
  box.wide = wide;
  return box;
}

/** Where a vehicle would stand at `s`. The answer is reused. */
export function boxAt({ M, half, wide }: VehicleState, s: number): VehicleBox {
  return placeBox(trial, M, s, half, wide);
}

/** Whether two points are within `metres` of each other on both axes. */
export function isWithin(a: { x: number; z: number }, b: { x: number; z: number }, metres: number): boolean {
  return Math.abs(a.x - b.x) <= metres && Math.abs(a.z - b.z) <= metres;
}

export function vehicleBoxesOverlap(a: VehicleBox, b: VehicleBox): boolean {
  return meetOn(a, b, a.fx, a.fz) && meetOn(a, b, -a.fz, a.fx) && meetOn(a, b, b.fx, b.fz) && meetOn(a, b, -b.fz, b.fx);
}

/** The first vehicle of this frame or the last that a vehicle would touch at `s`. */
export function blocked({ cur, prev }: Traffic, vehicle: VehicleState, s: number): DrawnVehicle | null {
  const box = boxAt(vehicle, s);
  return touched(cur, box, vehicle.o.id, 10) ?? touched(prev, box, vehicle.o.id, 10);
}

export function touched(list: Refilled<DrawnVehicle>, box: VehicleBox, id: string, reach: number): DrawnVehicle | null {
  for (let i = 0; i < list.length; i++) {
    const other = list.entries[i];
    if (isWithin(box, other, reach) && other.id !== id && vehicleBoxesOverlap(box, other)) return other;
  }
  return null;
}

/** The first place in a stretch of a lane that passes near a vehicle's centre, nose or tail; else Infinity. */
export function lanePassesBody(
  lane: MeasuredLine,
  from: number,
  window: number,
  body: VehicleBox,
  radius: number,
): number {
  let first = Infinity;
  for (let end = -1; end <= 1; end++) {
    const reach = 0.9 * body.half * end;
    first = Math.min(
      first,
      lanePassesNear(lane, from, window, body.x + body.fx * reach, body.z + body.fz * reach, radius),
    );
  }
  return first;
}

function meetOn(a: VehicleBox, b: VehicleBox, x: number, z: number): boolean {
  return Math.abs((b.x - a.x) * x + (b.z - a.z) * z) <= extentOn(a, x, z) + extentOn(b, x, z);
}

function extentOn({ fx, fz, half, wide }: VehicleBox, x: number, z: number): number {
  return half * solidLength * Math.abs(fx * x + fz * z) + wide * solidWidth * Math.abs(fx * z - fz * x);
}
