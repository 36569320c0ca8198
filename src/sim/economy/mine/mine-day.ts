// The mine's day: ten days of building, then a target to dig for, a pit that widens, runoff, and now and then an accident.

import type { Firm } from "../../../api/firms";
import { planeLength } from "../../../core/geometry";
import { ownValue } from "../../../core/json";
import { clamp, positivePart, roundTo } from "../../../core/math";
import { hoursPerDay } from "../../../core/time";
import { coalMine } from "../../../core/valley/layout";
import { markGone } from "../../common/citizens-state";
import { coreFirms } from "../../common/core-firm-table";
import { cast } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import { cellCentre, cellCount } from "../../kernel/grid";
import type { SimState } from "../../kernel/state";
import { vacateJob } from "../../people/citizens/jobs";
import { makeFirm } from "../firms/firm-state";
import { mineStageCapacity, mineStageJobs, mineStageTonnes, pitRadius, truckLoadTonnes } from "./mine-state";
import { announceMine, proposeMineBills, setMineStatus } from "./mine-status";
import { plantCoalBurn } from "./mine-work";

/** Dollars for a day of construction, and the cash that the firm borrows its way back to. */
const buildingCost = 70000;
const cashInHand = 20000;
/** The vegetation left in and around the pit. */
const pitVegetation = 0.05;

export function mineDaily(ctx: SimContext): void {
  const { mine, firms } = ctx.S;
  proposeMineBills(ctx);
  if (mine.status === "approved") breakGround(ctx);
  else if (mine.status === "building") build(ctx);

  const firm = ownValue(firms, "mine");
  if (firm) followFirm(ctx, firm);
  mine.workers = firm && !firm.closed ? firm.employees : 0;
  if (!firm || mine.status !== "operating") {
    mine.outputTPD = 0;
    mine.trucksPerDay = 0;
    mine.jobs = firm?.jobs ?? 0;
    return;
  }
  planDay(ctx.S, firm);
  widenPit(ctx);
  washIntoLake(ctx, firm.util);
  if (ctx.time().day >= mine.haltedUntil && ctx.rngE.chance(0.0035 * mine.stage)) haveAccident(ctx);
}

function ensureMineFirm({ firms, mine }: SimState): Firm {
  // biome-ignore format: table
  firms.mine ??= {
    ...makeFirm("mine", {
      name: mine.name, kind: "mining", ceo: cast.ceoPlant.name, title: "", cash: 150000, debt: 500000,
      jobs: mineStageJobs[1], wage: 185, staff: 0, unit: "t coal",
      center: [coalMine.cx, coalMine.cz], door: [...coalMine.door],
    }),
    capacity: mineStageCapacity[1], owner: coreFirms.powerplant.name, util: 0, noReopen: false,
  };
  return firms.mine;
}

function clearPitCells({ S: { mine, grids, eco }, G: { vegCap } }: SimContext): void {
  const reach = pitRadius(Math.max(1, mine.stage)) + 6;
  for (let cell = 0; cell < cellCount; cell++) {
    const [x, z] = cellCentre(cell);
    if (planeLength(x - coalMine.cx, z - coalMine.cz) > reach) continue;
    if (!mine.clearedCells.includes(cell)) {
      mine.clearedCells.push(cell);
      eco.landLost = (eco.landLost ?? 0) + positivePart(grids.veg[cell] - pitVegetation);
    }
    grids.veg[cell] = Math.min(grids.veg[cell], pitVegetation);
    grids.fire[cell] = 0;
    vegCap[cell] = pitVegetation;
  }
}

function breakGround(ctx: SimContext): void {
  const { mine, firms } = ctx.S;
  setMineStatus(ctx, "building");
  // A mine that is permitted again after a bankruptcy gets a new firm, and goes on in the pit that it left.
  if (ownValue(firms, "mine")?.closed) Reflect.deleteProperty(firms, "mine");
  const firm = ensureMineFirm(ctx.S);
  firm.tempJobs = 8;
  firm.targetStaff = 4;
  mine.progress = 0;
  mine.stage = Math.max(1, mine.stage);
  clearPitCells(ctx);
  announceMine(ctx);
}

function build(ctx: SimContext): void {
  const { mine } = ctx.S;
  const firm = ensureMineFirm(ctx.S);
  // Unrounded, ten tenths fall short of 1.
  mine.progress = Math.min(1, roundTo(mine.progress + 0.1, 6));
  firm.cash -= buildingCost;
  if (firm.cash < 0) {
    firm.debt += cashInHand - firm.cash;
    firm.cash = cashInHand;
  }
  if (mine.progress < 1) return;
  firm.tempJobs = 0;
  mine.openedDay = ctx.time().day;
  setMineStatus(ctx, "operating");
}

/** The mine closes when its firm fails, and opens again when somebody else buys that. */
function followFirm(ctx: SimContext, firm: Firm): void {
  const { mine } = ctx.S;
  if (firm.closed && mine.status === "operating") {
    mine.status = "closed";
    announceMine(ctx);
    ctx.story("mine_closed", { why: `${mine.name} went bankrupt` });
  } else if (!firm.closed && mine.status === "closed" && !mine.reclaimed && firm.owner !== coreFirms.powerplant.name) {
    mine.status = "operating";
    announceMine(ctx);
  }
}

/** It digs a little more than the plant burns, and less once it has four days of that in store. */
function planDay(state: SimState, firm: Firm): void {
  const { mine } = state;
  const capacity = mineStageCapacity[mine.stage];
  const burn = state.firms.powerplant.closed ? 0 : plantCoalBurn(state) * hoursPerDay;
  mine.target = clamp(1.05 * burn - 0.25 * positivePart(mine.stockpile - 4 * burn), 0.25 * capacity, capacity);
  mine.jobs = firm.jobs = mineStageJobs[mine.stage];
  firm.util = mine.target / capacity;
  const staffing = clamp(0.45 + 0.55 * firm.util, 0.4, 1);
  firm.targetStaff = Math.round(firm.jobs * staffing * (firm.status === "struggling" ? 0.85 : 1));

  mine.outputTPD = Math.round(mine.producedToday);
  mine.producedToday = 0;
  mine.deliveredToday = 0;
  mine.trucksPerDay = Math.round(mine.target / truckLoadTonnes);
}

function widenPit(ctx: SimContext): void {
  const { mine } = ctx.S;
  const stage = mineStageTonnes.findLastIndex((tonnes) => mine.cumTonnes >= tonnes);
  if (stage <= mine.stage) return;
  mine.stage = stage;
  clearPitCells(ctx);
  announceMine(ctx);
  ctx.story("mine_stage", { stage });
}

function washIntoLake(ctx: SimContext, utilisation: number): void {
  const { hydro, mine } = ctx.S;
  hydro.lakeChem += 0.0035 * utilisation * mine.stage * (ctx.projectBuilt("water_treatment") ? 0.3 : 1);
  hydro.nutrients += 0.0012 * utilisation * mine.stage;
}

function haveAccident(ctx: SimContext): void {
  const { mine, citizens, gov, stats } = ctx.S;
  const { day } = ctx.time();
  const miners = citizens.filter((citizen) => citizen.workId === "mine");
  const victim = miners.length > 0 ? ctx.rngE.pick(miners) : null;
  const fatal = ctx.rngE.chance(0.25);
  if (victim && fatal && !victim.commuter) {
    victim.health = 0;
    victim.deceased = true;
    vacateJob(ctx, victim);
    markGone(victim, day);
    stats.deathsTotal++;
    ctx.onDeath(victim, "a mine accident");
  } else if (victim) {
    victim.health = Math.min(victim.health, 0.28);
  }
  mine.haltedUntil = day + (fatal ? 3 : 1);
  mine.lastAccident = day;
  gov.approvalShock -= fatal ? 0.03 : 0.01;
  ctx.story("mine_accident", { victim, fatal });
}
