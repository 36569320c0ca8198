// The lot uses that are drawn by a builder of their own rather than by a template. A builder starts on a levelled
// lot and keeps no state: it draws only from the lot's generator and from hashes, so the same lot builds alike.

import { grownRect } from "../../core/geometry";
import { ownValue } from "../../core/json";
import type { Rng } from "../../core/rng";
import type { LotUse } from "../../core/valley/lot-def";
import type { WorldWriter } from "../../core/world/writer";
import { type BuiltLot, type LotBuilder, lotBuilder } from "../builder/builder";
import { clearOrphanLeaves } from "../parts/greenery";
import { buildCabin } from "./cabin";
import { buildComplex } from "./complex";
import { buildDataHall } from "./data-hall";
import { buildFlorist } from "./florist";
import { buildLakeMansion } from "./lake-mansion";
import { buildMineFill, type MineFillState } from "./mine-fill";
import { buildRidgeMansion } from "./ridge-mansion";
import { buildSilverMine } from "./silver-mine";
import { buildSkiLodge } from "./ski-lodge";

type SiteBuilder = (site: LotBuilder, extra: MineFillState | null) => void;

const specialSites = {
  cabin: buildCabin,
  skilodge: buildSkiLodge,
  datahall: buildDataHall,
  complex: buildComplex,
  florist: buildFlorist,
  minefill: buildMineFill,
  silvermine: buildSilverMine,
  mansion: buildMansion,
} satisfies Partial<Record<LotUse, SiteBuilder>>;

export type SpecialUse = keyof typeof specialSites;

/** Builds the site of a use on ground that is level at `level`. False, with nothing written, when the use has none. */
export function buildSpecialSite(
  writer: WorldWriter,
  lot: BuiltLot,
  level: number,
  use: string,
  rng: Rng,
  extra: MineFillState | null = null,
): boolean {
  const build = ownValue<SiteBuilder>(specialSites, use);
  if (!build) return false;
  build(lotBuilder(writer, lot, level, rng), extra);
  // Levelling took the trunks on the lot and its margin, but not the parts of their crowns that reach beyond.
  clearOrphanLeaves(writer, grownRect(lot, 2), 5);
  return true;
}

function buildMansion(site: LotBuilder): void {
  if (site.lot.id === "ridgecrest") buildRidgeMansion(site);
  else buildLakeMansion(site);
}
