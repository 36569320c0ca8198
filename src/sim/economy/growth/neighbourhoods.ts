// What a new house is called, and the part of the valley that somebody is said to have moved to.

import type { FixedBuilding } from "../../../core/valley/buildings";
import { buildingById } from "../../../core/valley/buildings";
import type { LotDef } from "../../../core/valley/lot-def";
import type { WildPlace } from "../../../core/valley/lots";
import { lotById, lotDef } from "../../../core/valley/lots";
import { districtNames } from "../../common/lot-lists";
import { streetNames } from "../../common/names";

/**
 * The Record type requires a name for each WildPlace, so a new place does not compile until it is
 * given one here.
 */
const wildNames: Readonly<Record<WildPlace, string>> = {
  tamarack: "Tamarack Lake",
  ridge: "Ridgecrest",
  north: "Pine Ridge",
  forestry: "the Southfork hills",
  marsh: "Southfork Marsh",
  park: "the edge of Cedar Hollow",
  beach: "the wild beach",
};

/**
 * The first use of the lot decides. Trailers and townhouses are named before the district is
 * looked at, so their names are the same everywhere.
 */
export function homeLotName(lotId: string): string {
  const { uses, district } = lotDef(lotId);
  const [use] = uses;
  if (use === "trailer") return "Pine Acres trailer park";
  if (use === "townhouse") return "Lakeshore townhouses";
  if (district === "shores") return "Shores house";
  if (district === "lake") return "Lakeshore house";
  if (district === "eastfield") {
    if (use === "complex") return lotId === "ef_cx1" ? "Birchwood Court" : "Aspen Commons";
    return use === "apartment" ? "Eastfield Apartments" : "Eastfield house";
  }
  if (use === "apartment") return lotId === "ph_apt1" ? "Pine Hill Apartments" : "Hilltop Apartments";
  // The last resort for lots that no test above has caught; "ph_n" marks the upper part, and all
  // other ids count as lower.
  return `${lotId.startsWith("ph_n") ? "Upper" : "Lower"} Pine Hill house`;
}

/**
 * An id is looked up among the fixed buildings first, then among the lots. If neither knows it, or
 * no street is found for the door, the town's name is used, so the text never has a gap.
 */
export function neighbourhoodName(homeId: string): string {
  const building = buildingById.get(homeId);
  const lot = lotById.get(homeId);
  const name = building ? streetOf(building) : lot && areaOf(lot);
  return name ?? "Dazediraz";
}

function streetOf({ district, door }: FixedBuilding): string | undefined {
  return district ? districtNames[district] : streetNames.get(door[0]);
}

/**
 * The order matters: the two single lots come before the general rules, and a wild place wins over
 * a district. Prefixes are tried only for lots with neither.
 */
function areaOf({ id, wild, district }: LotDef): string | undefined {
  if (id === "ski") return "the north range";
  if (id === "oldmine") return "the old Silver King mine";
  if (wild) return wildNames[wild];
  if (district) return districtNames[district];
  if (id.startsWith("ph_")) return "Pine Hill";
  return id.startsWith("lf_") ? "Lakefront Row" : "the industrial park";
}
