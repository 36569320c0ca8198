// Chooses the builder of a lot's use. Each use has a row in one of three tables: the special sites, which the lot's own
// frame and its surroundings shape; the business templates, which turn with their lot; and the older buildings below.
// A use that is in none of them, or in two, does not compile.

import { ownValue } from "../../../core/json";
import type { Rng } from "../../../core/rng";
import type { LotUse } from "../../../core/valley/lot-def";
import type { WorldWriter } from "../../../core/world/writer";
import { buildApartmentTower, buildHouse } from "../../buildings/homes";
import { buildBusinessTemplate, type TemplateUse } from "../../buildings/templates/business-templates";
import type { LotExtras } from "../../parts/lot-extras";
import { outlineOf } from "../../parts/outline";
import { buildSpecialSite, type SpecialUse } from "../../sites/special-sites";
import { buildGasStation } from "./gas-station";
import { buildBatteryPlant, buildCementWorks, buildChemicalPlant, buildRecyclingCentre } from "./industry";
import { buildLandfill } from "./landfill";
import { buildSchool } from "./school";
import { buildShop } from "./shop";
import type { UseSite } from "./site";

type SiteBuilder = (site: UseSite, use: string) => void;

const otherBuilders: Readonly<Record<Exclude<LotUse, SpecialUse | TemplateUse>, SiteBuilder>> = {
  home: ({ writer, lot, rng }) => buildHouse(writer, lot, rng),
  apartment: ({ writer, lot, rng }) => buildApartmentTower(writer, lot, rng),
  school: buildSchool,
  gas: buildGasStation,
  chemical: buildChemicalPlant,
  cement: buildCementWorks,
  battery: buildBatteryPlant,
  recycling: buildRecyclingCentre,
  landfill: buildLandfill,
  bakery: buildShop,
  cafe: buildShop,
  bar: buildShop,
  pharmacy: buildShop,
  hardware: buildShop,
  feedstore: buildShop,
  dealership: buildShop,
};

/** Builds on a levelled lot. A use that only a save knows becomes a shop. */
export function buildByUse(
  writer: WorldWriter,
  lot: UseSite["lot"],
  level: number,
  use: string,
  rng: Rng,
  extras: LotExtras | null = null,
): void {
  if (buildSpecialSite(writer, lot, level, use, rng, extras)) return;
  if (buildBusinessTemplate(writer, lot, level, use, rng)) return;
  const site = { writer, lot, plot: outlineOf(lot), level, floor: level + 1, rng, extras: extras ?? {} };
  const build = ownValue<SiteBuilder>(otherBuilders, use) ?? buildShop;
  build(site, use);
}
