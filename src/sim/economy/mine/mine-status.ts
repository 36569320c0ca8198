// The mine's changes of status, and the council's part in them: the bills that open and close it.

import type { MineStatus } from "../../../api/coast";
import type { Bill } from "../../../api/politics";
import { ownValue } from "../../../core/json";
import { capitalize, lastWord } from "../../../core/text";
import { coalMine } from "../../../core/valley/layout";
import { billCooldown, pendingBill, projectUnderWay } from "../../common/government";
import { activateRoad } from "../../common/lot-status";
import { cast } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import { printedMayor } from "../../politics/news/player-name";

const councilOrder = "the council ordered it closed";

export function setMineStatus(ctx: SimContext, status: MineStatus): void {
  if (ctx.S.mine.status === status) return;
  ctx.S.mine.status = status;
  announceMine(ctx);
  ctx.story("mine_status", { status });
}

/** Lets the game stamp the pit as it is now. */
export function announceMine(ctx: SimContext): void {
  const { stage, status } = ctx.S.mine;
  ctx.emit("mine", { stage, status });
}

export function proposeMineBills(ctx: SimContext): void {
  const { S: state } = ctx;
  const { day } = ctx.time();
  if (day < 14 || pendingBill(state, "coal_mine") || pendingBill(state, "close_mine")) return;
  if (companyWantsMine(ctx)) {
    if (!ctx.rngE.chance(0.06)) return;
    const chief = cast.ceoPlant.name;
    if (ctx.proposeBill("coal_mine", `${chief} (${lastWord(chief)})`)) setMineStatus(ctx, "proposed");
  } else if (mayorWantsClosure(ctx) && ctx.rngE.chance(0.08) && day >= billCooldown(state, "close_mine")) {
    ctx.proposeBill("close_mine", capitalize(printedMayor(state.gov.mayor)));
  }
}

/** True when the bill was one of the mine's. */
export function mineAfterVote(ctx: SimContext, bill: Pick<Bill, "id">, passed: boolean): boolean {
  const { mine, gov } = ctx.S;
  const { day } = ctx.time();
  if (bill.id === "close_mine") {
    if (passed) closeMine(ctx, councilOrder);
    else gov.cooldowns.close_mine = day + 20;
    return true;
  }
  if (bill.id !== "coal_mine") return false;
  if (passed) {
    activateRoad(ctx, coalMine.area);
    setMineStatus(ctx, "approved");
  } else {
    mine.cooldownUntil = day + 30;
    setMineStatus(ctx, mine.openedDay === null ? "none" : "closed");
  }
  return true;
}

function closeMine(ctx: SimContext, why: string): void {
  const { mine, firms } = ctx.S;
  const firm = ownValue(firms, "mine");
  if (firm && !firm.closed) ctx.closeFirm(firm, true);
  mine.status = "closed";
  mine.outputTPD = 0;
  mine.trucksPerDay = 0;
  mine.reclaimed = why === councilOrder;
  // A firm that failed while the bill was before the council must not find a buyer either.
  if (firm) firm.noReopen = true;
  mine.cooldownUntil = ctx.time().day + 40;
  announceMine(ctx);
  ctx.story("mine_closed", { why });
}

function companyWantsMine(ctx: SimContext): boolean {
  const { mine, firms, power, gov } = ctx.S;
  const idle = mine.status === "none" || (mine.status === "closed" && !mine.reclaimed);
  if (!idle || ctx.time().day < mine.cooldownUntil || firms.powerplant.closed) return false;
  let need = power.coalPrice > 82 ? 0.45 : 0;
  if (projectUnderWay(ctx.S, "coal_expansion")) need += 0.45;
  if (power.mineStrike > 0) need += 0.3;
  need += gov.mayorParty === "growth" ? 0.15 : -0.2;
  if (ctx.hasLaw("carbon_tax")) need -= 0.4;
  return need > 0.6;
}

function mayorWantsClosure(ctx: SimContext): boolean {
  const { mine, gov, stats, eco } = ctx.S;
  if (mine.status !== "operating" || gov.mayorParty !== "green") return false;
  const harmful = stats.farmAQI7 > 70 || eco.forestRatio < 0.85 || ctx.hasLaw("carbon_tax");
  return harmful && ctx.time().day - (mine.openedDay ?? 0) > 20;
}
