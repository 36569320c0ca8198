// What traffic and parking need to know of the vehicle models without building them.
import { hexToLinear, type Rgb } from "../../core/colour";

/** Metres from a model's origin to either end. */
// biome-ignore format: table
export const vehicleHalfLengths = {
  car_sedan: 2.2, car_hatch: 2.05, car_wagon: 2.27, car_woody: 2.27, car_van: 2.23, car_suv: 2.5, car_pickup: 2.24,
  haul: 3.57, haul_loaded: 3.57, boxtruck: 3.23,
} as const;

export const parkedVehicleTints: ReadonlyMap<string, Rgb> = new Map([
  ["rust", hexToLinear("#8a4a2c")],
  ["green", hexToLinear("#4f6a52")],
]);
