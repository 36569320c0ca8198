// A building site from the first spade to the opening: the ground is cleared, each day's work is paid for, and what
// stands at the end is sold or opens its doors.

import type { Firm } from "../../../api/firms";
import type { LotState } from "../../../api/growth";
import type { Rect } from "../../../core/geometry";
import { ownValue } from "../../../core/json";
import { positivePart, roundTo } from "../../../core/math";
import type { LotDef } from "../../../core/valley/lot-def";
import { lotDefs } from "../../../core/valley/lots";
import { bookRevenue, isOpenFirm } from "../../common/accounts";
import { bookTown } from "../../common/government";
import { activateRoad, setLotStatus } from "../../common/lot-status";
import type { SimContext } from "../../kernel/context";
import { cellIndex, cellSize } from "../../kernel/grid";
import { makeLotFirm } from "../lots/lot-firms";
import { ensureHomeBuilder } from "./home-builder";

/** What the homes builder gets for a finished building, and the waiting households that it takes in. */
const blockSales: Readonly<Record<string, { price: number; households: number } | undefined>> = {
  apartment: { price: 900000, households: 4 },
  complex: { price: 1600000, households: 10 },
  cabin: { price: 260000, households: 1 },
};
const houseSale = { price: 168000, households: 1 };

/** The vegetation that even a paved cell keeps. */
export const clearedVegFloor = 0.02;

export function buildProgressDaily(ctx: SimContext): void {
  const pace = ctx.S.weather.history.at(-1)?.cond === "storm" ? 0.4 : 1;
  for (const plan of lotDefs) {
    const lot = ctx.S.growth.lots[plan.id];
    if (lot.status === "approved") {
      activateRoad(ctx, plan.area);
      setLotStatus(ctx, plan.id, "building");
      // The player only refits what stands there.
      if (lot.builder !== "player") clearLotSite(ctx, plan, plan.zone === "ind" ? 0.9 : 0.75);
    } else if (lot.status === "building") {
      const step = pace / Math.max(2, lot.buildDays ?? 6);
      lot.progress = Math.min(1, lot.progress + step);
      payForWork(ctx, lot, step * (lot.cost ?? 100000));
      // Six sixths add up to a hair less than one.
      if (lot.progress >= 1 - 1e-9) finishLot(ctx, plan, lot);
    }
  }
}

function clearLotSite(ctx: SimContext, { x0, z0, x1, z1 }: Rect, strength: number): void {
  const { growth, grids, trees, eco } = ctx.S;
  const { vegCap } = ctx.G;
  const cells = new Set<number>();
  for (let x = x0; x < x1; x += 4) for (let z = z0; z < z1; z += 4) cells.add(cellIndex(x, z));
  const cut = strength * Math.min(1, (1.2 * (x1 - x0) * (z1 - z0)) / cellSize ** 2);
  for (const cell of cells) {
    const before = grids.veg[cell];
    grids.veg[cell] = Math.max(clearedVegFloor, before * (1 - cut));
    vegCap[cell] = Math.max(clearedVegFloor, vegCap[cell] * (1 - cut));
    growth.cleared.push([cell, roundTo(1 - cut, 3)]);
    const felled = Math.floor(trees.count[cell] * cut * 0.5);
    trees.count[cell] -= felled;
    trees.cut.construction += felled;
    eco.landLost = (eco.landLost ?? 0) + positivePart(before - grids.veg[cell]);
  }
}

/** A future business carries the cost as its opening debt, and the player has paid in advance. */
function payForWork(ctx: SimContext, lot: LotState, dollars: number): void {
  if (lot.builder === "crestline") {
    const builder = ensureHomeBuilder(ctx);
    builder.cash -= dollars;
    if (builder.cash >= 0) return;
    builder.debt += 20000 - builder.cash;
    builder.cash = 20000;
  } else if (lot.builder === "town") {
    bookTown(ctx.S, "projects", dollars / 2);
  } else if (lot.builder === "firm") {
    const payer = ownValue(ctx.S.firms, lot.builderFirm ?? "");
    if (!isOpenFirm(payer)) return;
    payer.debt += dollars;
    payer.capexDebt = (payer.capexDebt ?? 0) + dollars;
  }
}

function finishLot(ctx: SimContext, plan: LotDef, lot: LotState): void {
  const use = lot.use ?? plan.uses[0];
  if (lot.special) setLotStatus(ctx, lot.id, "built");
  else if (plan.zone === "res") sellHome(ctx, lot, use);
  else openDoors(ctx, lot, use);
}

function sellHome(ctx: SimContext, lot: LotState, use: string): void {
  const { price, households } = ownValue(blockSales, use) ?? houseSale;
  // What a failed builder had begun is its creditors' once the company is sold, and they are outsiders.
  if (lot.builder === "crestline") payForHome(ensureHomeBuilder(ctx), lot, price);
  setLotStatus(ctx, lot.id, "built");
  ctx.S.growth.pressure = positivePart(ctx.S.growth.pressure - households);
}

function payForHome(builder: Firm, lot: LotState, price: number): void {
  if (builder.closed) {
    payIntoClosedFirm(builder, price);
    return;
  }
  // The work was paid for as it went on, and an owner's share is one of what the sale earns.
  const cost = builder.playerOwned ? (lot.cost ?? 0) : 0;
  bookRevenue(builder, "home sales", price - cost);
  builder.cash += cost;
  builder.acc.out++;
}

/** Its books are shut: its creditors come first, and the rest waits in the till for whoever reopens it. */
function payIntoClosedFirm(firm: Firm, dollars: number): void {
  const repaid = Math.min(firm.debt, dollars);
  firm.debt -= repaid;
  firm.cash += dollars - repaid;
}

function openDoors(ctx: SimContext, lot: LotState, use: string): void {
  const firm = makeLotFirm(ctx, lot.id, use, lot.name ?? use);
  if (lot.builder === "town") {
    firm.cash = 30000;
    firm.debt = 0;
  }
  if (use !== "school") ctx.S.growth.opened++;
  setLotStatus(ctx, lot.id, "built", { firmId: lot.id });
  if (lot.builder === "player") ctx.onPlayerLotBuilt(firm);
}
