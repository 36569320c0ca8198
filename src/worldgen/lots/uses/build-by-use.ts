// The builders of the uses that have neither a special site nor a business template.

import type { Rng } from "../../../core/rng";
import type { WorldWriter } from "../../../core/world/writer";
import { buildApartmentTower, buildHouse } from "../../buildings/homes";
import type { LotExtras } from "../../parts/lot-extras";
import { outlineOf } from "../../parts/outline";
import { buildGasStation } from "./gas-station";
import { buildBatteryPlant, buildCementWorks, buildChemicalPlant, buildRecyclingCentre } from "./industry";
import { buildLandfill } from "./landfill";
import { buildSchool } from "./school";
import { buildShop } from "./shop";
import type { UseSite } from "./site";

const buildersByUse = new Map<string, (site: UseSite) => void>([
  ["home", ({ writer, lot, rng }) => buildHouse(writer, lot, rng)],
  ["apartment", ({ writer, lot, rng }) => buildApartmentTower(writer, lot, rng)],
  ["school", buildSchool],
  ["gas", buildGasStation],
  ["chemical", buildChemicalPlant],
  ["cement", buildCementWorks],
  ["battery", buildBatteryPlant],
  ["recycling", buildRecyclingCentre],
  ["landfill", buildLandfill],
]);

/** Builds on a levelled lot. Every use that has no builder of its own is a shop. */
export function buildByUse(
  writer: WorldWriter,
  lot: UseSite["lot"],
  level: number,
  use: string,
  rng: Rng,
  extras: LotExtras | null = null,
): void {
  const site = { writer, lot, plot: outlineOf(lot), level, floor: level + 1, rng, extras: extras ?? {} };
  const build = buildersByUse.get(use);
  if (build) build(site);
  else buildShop(site, use);
}
