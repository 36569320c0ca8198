// How keen each kind of heavy industry is to come to the valley.

import type { LotState } from "../../../api/growth";
import { clamp01 } from "../../../core/math";
import { industrialLotIds, takenLotStatuses } from "../../common/lot-lists";
import { lotFirmIds, projectsInBuilding } from "../../common/lot-lookups";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { avgTrashFees } from "../waste/trash-rates";
import { landfillCellCount } from "../waste/trash-state";

/** With no more than this, nobody asks for a permit. */
export const leastAppetite = 0.05;

/** The lot that takes the trash until it is full. */
const firstLandfillLot = "si_1";

/**
 * Adds up what speaks for and against a plant, so the result can be negative; callers compare it
 * with leastAppetite. Without a lotId the question is about the valley as a whole.
 */
export function industryAppetite(ctx: SimContext, use: string, lotId: string | null = null): number {
  const { S: state } = ctx;
  // One working plant of a kind is enough, but one that is used up does not keep its successor
  // away. The lot asked about is not held against itself.
  const hasOne = industrialLotIds.some((id) => {
    const lot = state.growth.lots[id];
    return id !== lotId && lot.use === use && takenLotStatuses.includes(lot.status) && !isUsedUp(state, lot);
  });
  if (hasOne) return 0;

  const green = state.gov.mayorParty === "green";
  const carbonTax = ctx.hasLaw("carbon_tax");
  switch (use) {
    case "chemical": {
      // With the factory open, no expansion, no green mayor and neither law this gives 0.35 + 0.15
      // = 0.5; the carbon tax alone would bring it down to 0.35.
      const customer = state.firms.factory.closed ? 0 : 0.35 + (ctx.projectBuilt("factory_expansion") ? 0.25 : 0);
      return customer + (green ? -0.2 : 0.15) - (ctx.hasLaw("clean_air") ? 0.25 : 0) - (carbonTax ? 0.15 : 0);
    }
    case "cement": {
      // Building work is the demand for cement: two works without a green mayor or the tax give
      // 0.15 + 0.24 + 0.12 = 0.51.
      const works = ctx.buildingLots().length + projectsInBuilding(state);
      return 0.15 + 0.12 * works + (green ? -0.2 : 0.12) - (carbonTax ? 0.3 : 0);
    }
    case "battery": {
      // One of the two farms is enough, and having both adds nothing more.
      const greenPower = ctx.projectBuilt("solar_farm") || ctx.projectBuilt("wind_farm") ? 0.3 : 0;
      return 0.1 + greenPower + (green ? 0.25 : 0) + (carbonTax ? 0.15 : 0) - (state.power.price > 75 ? 0.3 : 0);
    }
    case "landfill":
      return landfillAppetite(state, lotId);
    default:
      return 0;
  }
}

/** 0 for a town of 110 people, 1 from 170 on. */
export function townCrowding({ stats }: SimState): number {
  return clamp01((stats.population - 110) / 60);
}

function landfillAppetite(state: SimState, lotId: string | null): number {
  const { minefill } = state.wild;
  // Other lots get their turn only once the first one is used up. A null lotId skips this test.
  if (lotId !== null && lotId !== firstLandfillLot && !isUsedUp(state, state.growth.lots[firstLandfillLot])) return 0;
  // An opened minefill has to be 85% full before anyone wants another landfill.
  if (minefill.openedDay > 0 && minefill.fill < 0.85 * minefill.cap) return 0;
  const mayor = state.gov.mayorParty === "green" ? -0.1 : 0.1;
  const richHauler = lotFirmIds(state, "trashco").some((id) => state.firms[id].profit > 0) ? 0.25 : 0;
  // Fees count up to 2000, where they add the full 0.6; at 1000 they add 0.3.
  return 0.08 + 0.25 * townCrowding(state) + mayor + richHauler + 0.6 * clamp01(avgTrashFees(state) / 2000);
}

/** Capped, or a landfill that has dug its last cell and is filling up. */
function isUsedUp({ trash }: SimState, { id, use, capped }: LotState): boolean {
  // The trash figures describe a single site, so they count only for the lot named in siteId.
  // Having all cells is not enough: the fill must also pass 60%.
  const lastCell = use === "landfill" && trash.siteId === id && trash.cells >= landfillCellCount(id);
  return capped === true || (lastCell && trash.fill > 0.6 * trash.cap);
}
