// Building a special site on level test ground.

import { makeRng } from "../../core/rng";
import type { LotDef } from "../../core/valley/lots";
import type { ParkedVehicle } from "../../core/world/records";
import type { World } from "../../core/world/world";
import { playWorldAdapter } from "../../core/world/writer";
import { lotBuilder } from "../builder/builder";
import type { MineFillState } from "./mine-fill";
import { buildSpecialSite } from "./special-sites";

/** Builds the site as play does. Returns a builder to read it in lot coordinates, and the vehicles parked on it. */
export function buildTestSite(world: World, lot: LotDef, level: number, use: string, extra?: MineFillState) {
  const parked: ParkedVehicle[] = [];
  const writer = {
    ...playWorldAdapter(world),
    roofOwner: lot.id,
    park: (vehicle: ParkedVehicle) => parked.push(vehicle),
    unpark: (key: string) => world.parked.delete(key),
  };
  const built = buildSpecialSite(writer, { ...lot, baseY: level + 1, type: use }, level, use, makeRng(7), extra);
  return { built, parked, site: lotBuilder(writer, lot, level) };
}
