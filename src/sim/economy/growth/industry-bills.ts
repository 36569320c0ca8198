// Investors who ask the council for a plant, and the coalition's plan for recycling.

import type { Firm } from "../../../api/firms";
import type { LotState } from "../../../api/growth";
import { totalOf } from "../../../core/math";
import { moneyText } from "../../../core/text";
import { lotDef } from "../../../core/valley/lots";
import { pendingBills } from "../../common/government";
import { isCoolingDown, lotCooldown } from "../../common/growth-state";
import { industrialLotIds, isFreeLot } from "../../common/lot-lists";
import { lotFirmIds, lotsOf } from "../../common/lot-lookups";
import type { SimContext } from "../../kernel/context";
import { weightedPick } from "../../kernel/helpers";
import type { SimState } from "../../kernel/state";
import type { IndustryKind } from "../firms/kinds";
import { industryKinds } from "../firms/kinds";
import { businessSite } from "../lots/lot-firms";
import { lotOwnerName, ownerOfLot, pickUnusedName } from "../lots/lot-names";
import { trashPressure, trashRates } from "../waste/trash-rates";
import { industryAppetite, leastAppetite, townCrowding } from "./industry-appetite";
import { isPermitPending, proposeLot } from "./permits";

/**
 * One lot can appear in several candidates, once for each use that somebody wants there.
 */
interface Candidate {
  lotId: string;
  use: string;
}

/**
 * At most one plant is proposed a day. The appetites are used twice: their sum sets the chance
 * that anyone asks, and each is then the weight of its candidate in the draw.
 */
export function industryPermitsDaily(ctx: SimContext): void {
  if (ctx.time().day < 8 || councilIsBusy(ctx.S)) return;
  const candidates = industryCandidates(ctx);
  const keenness = totalOf(candidates.map(([, appetite]) => appetite));
  // Appetites of 0.5 and 0.4 make 0.9 and a chance of about 4% a day. The limit of 20% is reached
  // at a sum of about 4.4.
  if (!ctx.rngE.chance(Math.min(0.2, 0.045 * keenness))) return;
  proposeIndustry(ctx, weightedPick(ctx.rngE, candidates));
}

export function recyclingProposalDaily(ctx: SimContext): void {
  const { S: state } = ctx;
  const { day } = ctx.time();
  if (day < 12 || isCoolingDown(state.growth, "recycling_bill", day) || councilIsBusy(state)) return;
  // Any status but empty counts here, so a recycling lot blocks a second proposal even when its
  // plant is not running.
  if (lotsOf(state, industrialLotIds).some(({ use, status }) => use === "recycling" && status !== "empty")) return;
  // A trash pressure of 0.2, a green mayor and 140 people give 0.2 + 0.15 + 0.05 = 0.4, and so a
  // daily chance of 0.02 + 0.08, or 10%.
  const need = trashPressure(state) + (state.gov.mayorParty === "green" ? 0.15 : 0) + 0.1 * townCrowding(state);
  if (need < 0.12 || ctx.rngE() > 0.02 + 0.2 * need) return;
  const lot = freeIndustrialLots(ctx).find(({ id }) => lotDef(id).uses.includes("recycling"));
  if (lot) proposeRecycling(ctx, lot.id, need);
}

/**
 * Both daily functions ask this before they propose, so investors and the coalition wait for each
 * other's permits.
 */
function councilIsBusy(state: SimState): boolean {
  return isPermitPending(state) || pendingBills(state).length >= 4;
}

function freeIndustrialLots(ctx: SimContext): LotState[] {
  return lotsOf(ctx.S, industrialLotIds).filter((lot) => isFreeLot(lot, ctx.time().day, 11));
}

function industryCandidates(ctx: SimContext): [Candidate, appetite: number][] {
  const candidates: [Candidate, number][] = [];
  for (const { id: lotId, capped, successorDay } of freeIndustrialLots(ctx)) {
    // A capped lot, or one with a successorDay, offers nothing to new investors, whatever its
    // uses.
    if (capped || successorDay) continue;
    for (const use of lotDef(lotId).uses) {
      // The cooldown belongs to the lot and the use together, so one kind can be waiting while
      // another may still ask for the same lot.
      if (isCoolingDown(ctx.S.growth, lotCooldown(lotId, use), ctx.time().day)) continue;
      const appetite = industryAppetite(ctx, use, lotId);
      if (appetite > leastAppetite) candidates.push([{ lotId, use }, appetite]);
    }
  }
  return candidates;
}

function proposeIndustry(ctx: SimContext, { lotId, use }: Candidate): void {
  const { S: state } = ctx;
  const kind = industryKinds[use];
  // Only a landfill can have a hauler behind it, and the first one found is taken. Without one,
  // outside investors propose it under a name from the list.
  const haulerId = use === "landfill" ? lotFirmIds(state, "trashco").at(0) : undefined;
  const hauler = haulerId ? state.firms[haulerId] : undefined;
  const name = plantName(ctx, { lotId, use }, hauler);
  const owner = hauler ? ownerOfLot(state, hauler.id) : lotOwnerName(ctx, lotId, use);
  // Counts only for a plant with no entry in dirtOf; anything listed there sets the coalition
  // fully against it.
  const cleanStance = use === "battery" || use === "recycling" ? 0.6 : -0.2;
  // The lot, use and name in the permit must match those given to businessSite, as both describe
  // the same plant. A hauler also gets an interest of 1 under its own id and is named as the
  // investor. The lobby budget follows the building cost: 1000000 gives 2200.
  proposeLot(ctx, lotId, businessSite(lotId, use, name, owner), `${name} (investors)`, {
    name: `${name} Permit`,
    desc: hauler ? haulerLandfillText(state, hauler, lotId) : plantText(name, kind, lotId),
    dir: kind.dir,
    noLaw: true,
    permit: { lot: lotId, use, name },
    interests: {
      investor: 1,
      union: 0.6,
      coalition: dirtOf(kind).length > 0 ? -1 : cleanStance,
      powerplant: kind.powerMW > 5 ? 0.4 : 0,
      ...(hauler && { [hauler.id]: 1 }),
    },
    investor: hauler?.name ?? name,
    lobbyBudget: Math.round(kind.capex * 0.0022),
  });
}

function plantName(ctx: SimContext, { lotId, use }: Candidate, hauler?: Firm): string {
  const { names } = industryKinds[use];
  // The hauler's ending is cut off before the new one is added, so "Valley Co." would open "Valley
  // Landfill".
  const name = hauler ? `${hauler.name.replace(/ (Co\.|& Hauling)$/, "")} Landfill` : pickUnusedName(ctx, names);
  // A hauler's name is built and not drawn from the unused ones, so it can already be on another
  // lot; the first name of the kind then takes its place.
  const taken = use === "landfill" && lotsOf(ctx.S).some((lot) => lot.id !== lotId && lot.name === name);
  return taken ? names[0] : name;
}

function dirtOf({ chem, co2t, ch4 }: IndustryKind): string[] {
  // The limits themselves do not count: a chem of exactly 20 is not listed. Empty texts are
  // dropped because proposeIndustry goes by the length of the list, and plantText writes "modest
  // emissions" when nothing is left.
  return [chem > 20 ? "chemical emissions" : "", co2t > 5 ? "heavy CO2" : "", ch4 > 0 ? "methane" : ""].filter(Boolean);
}

/**
 * The caller passes the words for lots that match neither prefix, since plants and recycling
 * describe them differently.
 */
function siteName(lotId: string, otherwise: string): string {
  if (lotId.startsWith("ng")) return "the Northgate site";
  return lotId.startsWith("si_") ? "the south industrial site" : otherwise;
}

function plantText(name: string, kind: IndustryKind, lotId: string): string {
  const place = lotId.startsWith("wr_") ? "the Westridge road, across from the mine" : "the industrial lot";
  return (
    `${name} wants to build a ${kind.label.toLowerCase()} on ${siteName(lotId, place)}: ~${kind.jobs} jobs, ` +
    `${kind.powerMW} MW of power, ${dirtOf(kind).join(", ") || "modest emissions"}.`
  );
}

/**
 * The price is written into the text when the bill is made, so it remains that day's price while
 * the council decides.
 */
function haulerLandfillText(state: SimState, hauler: Firm, lotId: string): string {
  const place = lotId.startsWith("si_") ? "the south industrial site" : "the industrial park";
  return (
    `${hauler.name} wants to open its own landfill on ${place} so its trucks stop hauling Dazediraz's trash out of ` +
    `the valley: ~${industryKinds.landfill.jobs} jobs, a gas flare, methane and a smell downwind. ` +
    `Pickup costs ${moneyText(trashRates(state).rate)} a ton today.`
  );
}

function proposeRecycling(ctx: SimContext, lotId: string, need: number): void {
  const { S: state } = ctx;
  const use = "recycling";
  const kind = industryKinds[use];
  const name = pickUnusedName(ctx, kind.names);
  // Firms are keyed by their id next to the fixed groups, so every hauler and landfill has its own
  // voice against the plan.
  const interests: Record<string, number> = { coalition: 1, investor: 1, union: 0.4, factory: -0.3 };
  for (const id of lotFirmIds(state, "trashco")) interests[id] = -0.6;
  // Runs after the haulers, so a firm in both lists would end with the stronger -1.
  for (const id of lotFirmIds(state, "landfill")) interests[id] = -1;
  // The coalition adds money of its own by need: 0.4 gives 480. The lobby budget is a smaller
  // share of the cost than for industry.
  proposeLot(ctx, lotId, businessSite(lotId, use, name, lotOwnerName(ctx, lotId, use)), "Clean Air Coalition", {
    name: "Town Recycling Program",
    desc: recyclingText(state, name, lotId),
    dir: kind.dir,
    noLaw: true,
    permit: { lot: lotId, use, name },
    interests,
    investor: name,
    lobbyBudget: Math.round(kind.capex * 0.0015),
    coalitionExtra: Math.round(1200 * need),
  });
}

function recyclingText(state: SimState, name: string, lotId: string): string {
  // A full of null leaves the remark about the landfill out, while 0 is still shown as 0%.
  const { full, rate } = trashRates(state);
  return (
    `Curbside recycling for Dazediraz. ${name} would build a sorting plant on ` +
    `${siteName(lotId, "the lot by the logging road")} (~${industryKinds.recycling.jobs} jobs) and take the cans, ` +
    "bottles, paper and scrap, about a third of the town's trash, and pay a little for it. Recyclables are picked up " +
    `at half price and stay out of the landfill${full === null ? "" : ` (now ${Math.round(100 * full)}% full)`}. ` +
    `Trash pickup costs ${moneyText(rate)} a ton today. The Clean Air Coalition is behind it; the trash company and ` +
    "the landfill lose business and oppose it."
  );
}
