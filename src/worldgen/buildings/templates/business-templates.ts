// The uses that have a building of their own design. A template draws the whole lot in the lot's own frame, so it
// fits whichever way the lot faces. It draws from the lot's generator in a fixed order, and so builds alike every time.

import type { Rng } from "../../../core/rng";
import type { LotUse } from "../../../core/valley/lot-def";
import type { WorldWriter } from "../../../core/world/writer";
import { type BuiltLot, type LotBuilder, lotBuilder } from "../../builder/builder";
import type { SpecialUse } from "../../sites/special-sites";
import { buildBaitTackle } from "./bait-tackle";
import { buildBrewery } from "./brewery";
import { buildCampground } from "./campground";
import { buildCannery } from "./cannery";
import { buildCemetery } from "./cemetery";
import { buildCharters } from "./charters";
import { buildDiner } from "./diner";
import { buildFireStation } from "./fire-station";
import { buildFishMarket } from "./fish-market";
import { buildFuneralHome } from "./funeral-home";
import { buildGrocery } from "./grocery";
import { buildHotel } from "./hotel";
import { buildHuntStore } from "./hunt-store";
import { buildIceCream } from "./ice-cream";
import { buildIceHouse } from "./ice-house";
import { buildInstaller } from "./installer";
import { buildLibrary } from "./library";
import { buildLodge } from "./lodge";
import { buildMotel } from "./motel";
import { buildNewspaper } from "./newspaper";
import { buildNursery } from "./nursery";
import { buildOfficePark } from "./office-park";
import { buildOrchard } from "./orchard";
import { buildPolice } from "./police";
import { buildResearch } from "./research";
import { buildSeafood } from "./seafood";
import { buildStripMall } from "./strip-mall";
import { buildSurfShop } from "./surf-shop";
import { buildTownhouse } from "./townhouse";
import { buildTrailerPark } from "./trailer-park";
import { buildTrashCompany } from "./trash-company";

type Template = (lot: LotBuilder) => void;

const templates = {
  huntstore: buildHuntStore,
  police: buildPolice,
  trashco: buildTrashCompany,
  hotel: buildHotel,
  motel: buildMotel,
  seafood: buildSeafood,
  icecream: buildIceCream,
  surfshop: buildSurfShop,
  fishmarket: buildFishMarket,
  baittackle: buildBaitTackle,
  icehouse: buildIceHouse,
  charters: buildCharters,
  cannery: buildCannery,
  lodge: buildLodge,
  campground: buildCampground,
  nursery: buildNursery,
  orchard: buildOrchard,
  brewery: buildBrewery,
  grocery: buildGrocery,
  stripmall: buildStripMall,
  officepark: buildOfficePark,
  installer: buildInstaller,
  diner: buildDiner,
  library: buildLibrary,
  firestation: buildFireStation,
  trailer: buildTrailerPark,
  townhouse: buildTownhouse,
  research: buildResearch,
  newspaper: buildNewspaper,
  cemetery: buildCemetery,
  funeral: buildFuneralHome,
} satisfies Partial<Record<Exclude<LotUse, SpecialUse>, Template>>;

export type TemplateUse = keyof typeof templates;

export const businessTemplates: ReadonlyMap<string, Template> = new Map(Object.entries<Template>(templates));

/** Builds on a levelled lot. False, and nothing written, when the use has no template. */
export function buildBusinessTemplate(
  writer: WorldWriter,
  lot: BuiltLot,
  level: number,
  use: string,
  rng: Rng,
): boolean {
  const template = businessTemplates.get(use);
  template?.(lotBuilder(writer, lot, level, rng));
  return template !== undefined;
}
