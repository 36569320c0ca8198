// What the council tables of its own accord: each midnight at most one bill, the one that the town needs most.

import type { Government } from "../../../api/politics";
import { capitalize } from "../../../core/text";
import type { StandingBillId } from "../../common/bill-table";
import { billDefs } from "../../common/bill-table";
import { billCooldown, pendingBill, pendingBills } from "../../common/government";
import { cast } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import { printedMayor, printedName } from "../news/player-name";
import { firmHeadName } from "../villains/villain-lookups";
import { billNeeds } from "./bill-needs";
import { proposeBill } from "./propose-bill";
import { mayorDirection } from "./town-figures";

const maxPendingBills = 3;
const emergencyBills: readonly StandingBillId[] = ["heat_measures", "water_restrictions"];

export function councilProposals(ctx: SimContext): void {
  if (pendingBills(ctx.S).length >= maxPendingBills) return;
  let best: { id: StandingBillId; weight: number } | null = null;
  for (const [id, weight] of billNeeds(ctx)) {
    if (weight > (best?.weight ?? 0) && mayBeRaised(ctx, id)) best = { id, weight };
  }
  if (!best || (best.weight < 0.7 && ctx.rngE() > 0.5)) return;
  proposeBill(ctx, best.id, billSponsor(ctx, best.id), { fast: emergencyBills.includes(best.id) });
}

function billSponsor(ctx: SimContext, id: StandingBillId): string {
  const { S: state } = ctx;
  switch (id) {
    case "coal_expansion":
      return `${firmHeadName(state, "powerplant")} (Halvorsen)`;
    case "datacenter_expansion":
      return `${firmHeadName(state, "datacenter")} (Cumulus)`;
    case "factory_expansion":
      return `${cast.ceoFactory.name} (Brightline)`;
    case "logging_lease":
    case "tax_relief":
    case "budget_repair":
      return capitalize(printedMayor(state.gov.mayor));
    case "cooling_water":
      return `The ${cast.coalition.name}`;
    default:
      return champion(state.gov, Math.sign(billDefs[id].dir));
  }
}

/** In a heatwave the council hears of nothing else, however lately it has said no. */
function mayBeRaised(ctx: SimContext, id: StandingBillId): boolean {
  if (ctx.hasLaw(id)) return false;
  return id === "heat_measures" || (billCooldown(ctx.S, id) <= ctx.time().day && !pendingBill(ctx.S, id));
}

/** The mayor for a bill of the mayor's own party, else the councillor who leans furthest its way. */
function champion(gov: Government, direction: number): string {
  if (direction === 0) return councillorTitle(gov.council[3].name);
  if (direction === mayorDirection(gov)) return capitalize(printedMayor(gov.mayor));
  const furthest = gov.council
    .filter((councillor) => !councillor.isPlayer)
    .reduce((best, next) => (next.leaning * direction > best.leaning * direction ? next : best));
  return councillorTitle(furthest.name);
}

function councillorTitle(name: string): string {
  return printedName(name) === name ? `Councillor ${name}` : "The farmer councillor";
}
