// The buildings that the mayor asks for as the town grows: a school, a second fire station and a library.

import type { LotState } from "../../../api/growth";
import { capitalize, moneyText } from "../../../core/text";
import { lotDef } from "../../../core/valley/lots";
import { billCooldown, pendingBill } from "../../common/government";
import { isCoolingDown } from "../../common/growth-state";
import { civicLotIds, schoolLotId } from "../../common/lot-lists";
import { lotsOf } from "../../common/lot-lookups";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import { printedMayor } from "../../politics/news/player-name";
import type { CivicBuildingDef } from "../firms/kinds";
import { civicBuildingDefs } from "../firms/kinds";
import { schoolAgeChildren } from "../lots/lot-accounts";
import { isPermitPending, proposeLot } from "./permits";

/**
 * The children are counted before the guards on cooldown, number and money, so from day 6 on the
 * history grows on each day that the school's lot is empty, even when nothing is proposed. Once
 * the lot is proposed or taken, the first guard ends the step and the counting stops too.
 */
export function schoolProposalDaily(ctx: SimContext): void {
  const { S: state } = ctx;
  const { growth, gov } = state;
  const { day } = ctx.time();
  if (day < 6 || growth.lots[schoolLotId].status !== "empty") return;
  const children = schoolAgeChildren(state);
  pushCapped(growth.kidsHist, children, 14);
  // A cooldown that ends today no longer blocks: with 32 stored, day 31 is refused and day 32
  // passes. Exactly 24 children are enough.
  if (billCooldown(state, "school") > day || children < 24 || pendingBill(state, "school")) return;
  // Both must hold to stop the bill. A budget of 50000 with a debt of 300000 still goes ahead.
  if (gov.budget < 60000 && gov.debt > 400000) return;
  const site = townSite(schoolLotId, "school", { name: "Pine Hill School", days: 12, cost: 360000 });
  proposeLot(ctx, schoolLotId, site, capitalize(printedMayor(gov.mayor)));
}

/**
 * Proposes at most one building a day, with the fire station tried first. The library gets its
 * turn when the station has a lot already, is not wanted, or finds no empty lot that allows it.
 */
export function civicPermitsDaily(ctx: SimContext): void {
  const { S: state } = ctx;
  const { gov } = state;
  if (ctx.time().day < 10 || isPermitPending(state) || (gov.budget < 80000 && gov.debt > 350000)) return;
  const lots = lotsOf(state, civicLotIds);
  for (const use of ["firestation", "library"] as const) {
    // A status other than empty counts as having one, so a station that is only proposed, or has
    // since closed, rules out a second.
    if (lots.some((lot) => lot.use === use && lot.status !== "empty") || !isWanted(ctx, use)) continue;
    const lot = lots.find(({ id, status }) => status === "empty" && lotDef(id).uses.includes(use));
    if (!lot) continue;
    proposeCivicBuilding(ctx, lot.id, use);
    return;
  }
}

/**
 * A fire waives the population minimum for 20 days, but not the cooldown after a refused bill.
 * After a fire on day 30, a small town can ask up to and including day 50.
 */
function isWanted(ctx: SimContext, use: string): boolean {
  const { stats, eco, growth } = ctx.S;
  const { day } = ctx.time();
  const afterFire = use === "firestation" && day - eco.lastFireDay <= 20;
  return (
    (afterFire || stats.population >= civicBuildingDefs[use].minPop) && !isCoolingDown(growth, `civic:${use}`, day)
  );
}

function proposeCivicBuilding(ctx: SimContext, lotId: string, use: string): void {
  const building = civicBuildingDefs[use];
  const { name, desc, cost, jobs } = building;
  proposeLot(ctx, lotId, townSite(lotId, use, building), capitalize(printedMayor(ctx.S.gov.mayor)), {
    name,
    desc: `${desc}, paid by the town: about ${moneyText(cost)} to build and ~${jobs} public jobs.`,
    dir: -0.2,
    noLaw: true,
    permit: { lot: lotId, use, name, civic: true },
    interests: { investor: 0, union: 0.5, coalition: 0.3, powerplant: 0 },
  });
}

function townSite(
  lotId: string,
  use: string,
  { name, days, cost }: Pick<CivicBuildingDef, "name" | "days" | "cost">,
): Partial<LotState> {
  // The builder "town" makes construction book half of each day's cost to the town: a school of
  // 360000 over 12 days costs 30000 a day in fair weather, of which 15000 is booked. The firm that
  // opens later is stored under the lot's id, hence the same id here.
  return { use, name, firmId: lotId, builder: "town", buildDays: days, cost };
}
