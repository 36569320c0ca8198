// Whose land a column is, for those who would dig or fell there.
import type { SimApi } from "../../api/sim";
import { grownRect, inRect } from "../../core/geometry";
import { clamp } from "../../core/math";
import { fixedBuildings } from "../../core/valley/buildings";
import { coalMine, mineralPit } from "../../core/valley/layout";
import { lotDefs } from "../../core/valley/lots";

/** Metres beyond a pit's edge, and beyond the tailings dam's, that still belong to its company. */
const pitMargin = 8;
const tailingsMargin = 12;

/** The fixed building or the building site that a column belongs to, in words; null for none. */
export function buildingClaimAt({ lots }: Pick<SimApi, "lots">, x: number, z: number): string | null {
  const building = fixedBuildings.find(
    (candidate) => candidate.type !== "farmhouse" && candidate.type !== "barn" && inRect(grownRect(candidate, 1), x, z),
  );
  if (building) return building.name || "a building";
  const onSite = lotDefs.some((lot) => inRect(lot, x, z) && isTaken(lots[lot.id]?.status));
  return onSite ? "a building site" : null;
}

/** The mining company that a column belongs to, in words; null for none. */
export function mineClaimAt(
  { westridge, mine }: Pick<SimApi, "westridge" | "mine">,
  x: number,
  z: number,
): string | null {
  const { cx, cz, stages, tailings } = mineralPit;
  const pitRadius = stages[clamp(westridge.stage - 1, 0, stages.length - 1)];
  if (Math.hypot(x - cx, 1.15 * (z - cz)) < pitRadius + pitMargin) return "Westridge Minerals' claim";
  if (Math.hypot(x - tailings.cx, z - tailings.cz) < tailings.r + tailingsMargin) return "Westridge's tailings dam";

  if (mine.status === "none" || mine.status === "proposed") return null;
  const coalRadius = coalMine.stages[Math.max(0, mine.stage - 1)] ?? 12;
  return Math.hypot(x - coalMine.cx, z - coalMine.cz) < coalRadius + pitMargin ? "the coal company's claim" : null;
}

function isTaken(status: string | undefined): boolean {
  return status !== undefined && status !== "empty" && status !== "proposed";
}
