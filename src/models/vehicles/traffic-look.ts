// Which car a citizen drives. It follows from the id alone, so it is never saved.

import type { Rgb } from "../../core/colour";
import { palette } from "../../core/colour";
import { vehicleHalfLengths } from "./measures";

export type TrafficCarKind = Extract<keyof typeof vehicleHalfLengths, `car_${string}`>;

export interface TrafficLook {
  /** The model's name. */
  kind: TrafficCarKind;
  paint: Rgb;
  /** Half the car's length, in metres. */
  half: number;
}

/** A kind is as common as it is listed often. */
// biome-ignore format: table
const trafficCarKinds: readonly TrafficCarKind[] = [
  "car_sedan", "car_sedan", "car_sedan", "car_sedan", "car_sedan",
  "car_hatch", "car_hatch", "car_hatch", "car_hatch",
  "car_wagon", "car_wagon", "car_wagon", "car_woody", "car_van", "car_van", "car_suv", "car_suv",
  "car_pickup", "car_pickup", "car_pickup",
];

const trafficPaints = palette(
  "#8e2b2b #2f4a6b #6f8f62 #ddd3b8 #c99a3a #7ea4bd #35584a #a3a8ad #ebe9e2 #26272a #a8553a #6b4e3a #2f6f73 #b9808d",
);

/** Traffic asks for every car in every frame, so each pair of kind and paint has one record. */
const looks: Readonly<TrafficLook>[][] = trafficCarKinds.map((kind) =>
  trafficPaints.map((paint) => ({ kind, paint, half: vehicleHalfLengths[kind] })),
);

export function trafficCarLook(id: number): Readonly<TrafficLook> {
  const kindHash = Math.imul(id + 40503, 2654435761) >>> 0;
  const paintHash = Math.imul(kindHash ^ (kindHash >>> 15), 2246822507) >>> 0;
  return looks[kindHash % trafficCarKinds.length][paintHash % trafficPaints.length];
}
