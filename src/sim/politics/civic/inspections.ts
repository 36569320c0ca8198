// The county's inspectors, who come when the player complains. The worse the air at a firm, the likelier a fine.

import type { Firm } from "../../../api/firms";
import { ownValue } from "../../../core/json";
import { clamp, clamp01 } from "../../../core/math";
import { pendingBill } from "../../common/government";
import { industryKinds } from "../../economy/firms/kinds";
import type { SimContext } from "../../kernel/context";
import { sampleGrid } from "../../kernel/grid";
import { changeReputation } from "../../kernel/player";
import type { SimState } from "../../kernel/state";
import { given, openFirm } from "../council/town-figures";

/** The three big firms, and every open plant on a lot that gives off anything and is not the player's. */
export function complaintTargets({ firms }: SimState): Firm[] {
  const plants = Object.values(firms).filter(
    (firm) => (plantFumes(firm) ?? 0) > 0 && !firm.closed && !firm.playerOwned,
  );
  return [firms.powerplant, firms.factory, firms.datacenter, ...plants];
}

export function inspectPolluters(ctx: SimContext): void {
  const { S: state } = ctx;
  const dueNow = state.inspections.filter(({ due }) => due <= state.t);
  if (dueNow.length === 0) return;
  state.inspections = state.inspections.filter(({ due }) => due > state.t);
  for (const { firmId } of dueNow) {
    const firm = openFirm(state, firmId);
    if (firm) inspect(ctx, firm);
  }
}

function inspect(ctx: SimContext, firm: Firm): void {
  const { S: state } = ctx;
  const aqi = sampleGrid(state.grids.aqiDay, ...firm.center);
  const found = ctx.rngE.chance(clamp(chanceOfBreach(ctx, firm, aqi), 0, 0.95));
  changeReputation(state.player, found ? 3 : -1);
  if (!found) {
    ctx.story("inspection", { firm, found, aqi });
    return;
  }

  const usualFine = firm.id === "datacenter" ? 8000 : firm.lot ? 6000 : 15_000;
  const fine = Math.round(usualFine * (ctx.hasLaw("clean_air") ? 2.2 : 1) * (0.7 + 0.8 * ctx.rngE()));
  firm.finesToday = (firm.finesToday ?? 0) + fine;
  const ordinance = pendingBill(state, "clean_air");
  if (ordinance) ordinance.campaign = Math.min(0.6, ordinance.campaign + 0.04);
  ctx.story("inspection", { firm, found, fine, aqi });
}

function chanceOfBreach(ctx: SimContext, firm: Firm, aqi: number): number {
  const { emis, power } = ctx.S;
  // The data centre's only smoke is that of its backup generators.
  if (firm.id === "datacenter") return emis.diesel > 0 || power.lastShortageHours > 0 ? 0.5 : 0.08;
  const unfitted = (firm.id === "powerplant" && !firm.scrubbers) || (firm.id === "factory" && !firm.filters);
  const chance = 0.12 + 0.6 * clamp01((aqi - 90) / 150) + given(unfitted && ctx.hasLaw("clean_air"), 0.35);
  const fumes = plantFumes(firm);
  return fumes === null ? chance : (chance + 0.1 * clamp01(fumes / 60)) * (firm.cleanF ?? 1);
}

/** The soot and chemicals of a plant on a lot; null for any other firm. */
function plantFumes({ lot, use }: Firm): number | null {
  const kind = lot ? ownValue(industryKinds, use) : undefined;
  return kind ? kind.pm + kind.chem : null;
}
