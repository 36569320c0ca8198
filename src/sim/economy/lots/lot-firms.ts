// The firm that stands on a lot, from its founding to its closing. It has the lot's id, and replaces the one before.

import type { Firm } from "../../../api/firms";
import type { LotState } from "../../../api/growth";
import { rectCentre } from "../../../core/geometry";
import { ownValue } from "../../../core/json";
import { lotDef, lotDefs } from "../../../core/valley/lots";
import { lotCooldown } from "../../common/growth-state";
import { lotsOf } from "../../common/lot-lookups";
import { setLotStatus } from "../../common/lot-status";
import type { SimContext } from "../../kernel/context";
import type { FirmSpec } from "../firms/firm-state";
import { makeFirm } from "../firms/firm-state";
import { kindOfUse } from "../firms/kinds";
import { lotOwnerName } from "./lot-names";

/** Where a new town's hunting store may stand, best first. */
const huntStoreLots = ["lf_5", "lf_4", "es_n5", "es_n2"];

/** Founds the firm and stores it. A use that is no business and no industry is a public building. */
export function makeLotFirm(ctx: SimContext, lotId: string, use: string, name: string): Firm {
  const plan = lotDef(lotId);
  const trade = foundingTerms(use);
  const firm = makeFirm(lotId, {
    ...trade,
    name,
    use,
    lot: lotId,
    opened: ctx.time().day,
    staff: Math.max(1, Math.round(trade.jobs * 0.75)),
    center: rectCentre(plan),
    door: plan.door,
  });
  firm.util = 0.6;
  if (firm.kind !== "civic") {
    firm.ceo = ctx.S.growth.lots[lotId].owner ?? lotOwnerName(ctx, lotId, use);
    firm.ownerTitle = `owner of ${name}`;
  }
  ctx.S.firms[lotId] = firm;
  return firm;
}

export function seedStartingLots(ctx: SimContext): void {
  const { lots } = ctx.S.growth;
  for (const { id, start } of lotDefs) {
    if (start && lots[id].status === "empty") openStartingBusiness(ctx, id, start);
  }
  if (lotsOf(ctx.S).some((lot) => lot.use === "huntstore" && lot.status !== "empty")) return;
  const site = huntStoreLots.find((id) => lots[id].status === "empty" && lotDef(id).uses.includes("huntstore"));
  if (site) openStartingBusiness(ctx, site, "huntstore");
}

/** It has been there for years: it has savings, and its opening is no news. */
export function openStartingBusiness(ctx: SimContext, lotId: string, use: string): void {
  const { growth } = ctx.S;
  const name = kindOfUse(use)?.names[0];
  if (!name) return;
  growth.usedNames.push(name);
  const owner = lotOwnerName(ctx, lotId, use);
  const built: Partial<LotState> = { status: "built", use, name, firmId: lotId, builder: "owner", progress: 1, owner };
  Object.assign(growth.lots[lotId], built);
  const firm = makeLotFirm(ctx, lotId, use, name);
  firm.opened = 0;
  firm.cash *= 1.6;
  firm.debt *= 0.5;
  firm.targetStaff = Math.max(1, Math.round(firm.jobs * 0.8));
}

/** The building is boarded up, and in a few weeks somebody may try the same trade again. */
export function onLotFirmClosed(ctx: SimContext, firm: Firm): void {
  const { growth } = ctx.S;
  const lot = firm.lot ? ownValue(growth.lots, firm.lot) : undefined;
  if (!lot) return;
  const { day } = ctx.time();
  growth.closed++;
  growth.cooldowns[lotCooldown(lot.id, lot.use)] = day + 30;
  setLotStatus(ctx, lot.id, "closed");
  if (firm.playerOwned || lot.capped || !kindOfUse(lot.use)) return;
  lot.successorDay = day + Math.round(ctx.rngE.range(12, 20));
  lot.bustName = firm.name;
}

/** The fields of a lot on which a business is about to be built at its owner's cost. */
export function businessSite(lotId: string, use: string, name: string, owner: string | null): Partial<LotState> {
  const kind = kindOfUse(use);
  return { use, name, owner, firmId: lotId, builder: "owner", buildDays: kind?.days, cost: kind?.capex };
}

function foundingTerms(use: string): Pick<FirmSpec, "kind" | "cash" | "debt" | "jobs" | "wage" | "unit"> {
  const row = kindOfUse(use);
  if (!row) {
    return { kind: "civic", cash: 20000, debt: 0, jobs: 9, wage: 150, unit: use === "police" ? "patrols" : "pupils" };
  }
  const { jobs, wage, capex } = row;
  return "kind" in row
    ? { kind: row.kind, cash: capex * 0.12, debt: capex * 0.88, jobs, wage, unit: "customers" }
    : { kind: "industry", cash: capex * 0.25, debt: capex * 0.75, jobs, wage, unit: "units" };
}
