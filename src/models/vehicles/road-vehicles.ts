// Every model that drives on the roads.
import type { ModelTable } from "../../core/model-mesh";
import { buildHatchback, buildPoliceCar, buildSedan, buildSuv, buildVan, buildWagon } from "./cars/cars";
import { buildPickup } from "./cars/pickup";
import { buildBoxTruck } from "./trucks/box-truck";
import { buildFireTruck } from "./trucks/fire-truck";
import { buildGarbageTruck } from "./trucks/garbage-truck";
import { buildHaulTruck } from "./trucks/haul-truck";

/** An instance's phase is the metres rolled, its amount 1 with the lights on, its tint mix 1 + the steering angle. */
export const roadVehicleModels: ModelTable = {
  car_sedan: buildSedan,
  car_hatch: buildHatchback,
  car_wagon: () => buildWagon(false),
  car_woody: () => buildWagon(true),
  car_van: buildVan,
  car_suv: buildSuv,
  car_pickup: () => buildPickup(false, true),
  pickup: () => buildPickup(false),
  pickup_loaded: () => buildPickup(true),
  haul: () => buildHaulTruck(false),
  haul_loaded: () => buildHaulTruck(true),
  boxtruck: buildBoxTruck,
  garbage: buildGarbageTruck,
  firetruck: buildFireTruck,
  police: buildPoliceCar,
};
