// How a lot or a fixed building looks from the street.

import type { BuildingStatus } from "../../../api/growth";
import { buildingById } from "../../../core/valley/buildings";
import { lotById } from "../../../core/valley/lots";
import { homeResidents } from "../../common/housing";
import type { SimState } from "../../kernel/state";

export function buildingStatus(state: SimState, id: string): BuildingStatus | null {
  const { growth, firms } = state;
  const plan = lotById.get(id);
  if (!plan) return buildingById.has(id) ? (growth.bstatus[id] ?? (firms[id]?.closed ? "closed" : "ok")) : null;

  const { status } = growth.lots[id];
  if (status === "closed" || status === "abandoned") return status;
  if (status !== "built") return "vacant";
  if (plan.zone !== "res") return firms[id]?.closed ? "closed" : "ok";
  return growth.vacantDays[id] > 0 && homeResidents(state, id).length === 0 ? "vacant" : "ok";
}
