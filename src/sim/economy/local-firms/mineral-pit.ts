// The open pit digs what the computer maker and the factory need. It grows with every tonne, and so do its tailings.

import { clamp, clamp01 } from "../../../core/math";
import { moneyText } from "../../../core/text";
import { mineralPit } from "../../../core/valley/layout";
import { bookExpense, bookRevenue } from "../../common/accounts";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { postNews } from "../../politics/news/post-news";
import { westridgeStageHectares, westridgeStageTonnes } from "./local-firm-table";

export const pitLoadMW = 4;

const spillFine = 60000;

export function mineralPitDaily(ctx: SimContext, climate: number): void {
  const { S: state } = ctx;
  const { westridge: pit, firms, power, growth, weather, econ } = state;
  const firm = firms.westridge;
  if (ctx.time().day - pit.leakDay >= 4) pit.leak = false;
  if (firm.closed || pit.status !== "operating") {
    pit.outputTPD = 0;
    return;
  }
  const tonnes = oreWanted(state) * climate * clamp(firm.employees / 14, 0.2, 1.2);
  pit.outputTPD = tonnes;
  pit.cumTonnes += tonnes;
  growPit(ctx);

  bookRevenue(firm, "rare earths & copper", 175 * tonnes);
  bookExpense(firm, "diesel & reagents", 38 * tonnes + 400);
  bookExpense(firm, "electricity", pitLoadMW * 24 * power.price);
  const util = clamp01(tonnes / 160);
  firm.acc.out += tonnes;
  firm.acc.co2 += 0.03 * tonnes;
  firm.acc.pm += 0.08 * tonnes;
  firm.util = util;
  firm.powerDemandMW = pitLoadMW;
  firm.targetStaff = Math.round(clamp(14 + 8 * util + (pit.silverKing ? 6 : 0), 12, 36));

  const { cleanExtraction } = econ.tech;
  const leaching = cleanExtraction ? 0.6 : 1;
  const pm = 60 * util * (weather.rainRate > 0.5 ? 0.4 : 1) * (cleanExtraction ? 0.75 : 1);
  const { cx: x, cz: z } = mineralPit;
  growth.sources.push({ x, z, pm, chem: 12 * util * leaching, co2: 22 * util, co2t: 2.4 * util, ch4: 0 });
  pit.tailings = clamp01(pit.tailings + tonnes * 0.000028 * leaching - 0.003);
  // The weather has already closed the day that is being booked.
  if (pit.tailings > 0.7 && weather.yRain > 14 && ctx.rngE.chance(0.3) && ctx.time().day - pit.leakDay > 10) spill(ctx);
}

function oreWanted({ firms: { lumen, factory }, econ, westridge }: SimState): number {
  const orders = 55 + 70 * (lumen.closed ? 0.2 : lumen.util) + 35 * (factory.closed ? 0.3 : factory.util);
  return orders * (econ.park.protected ? 1 : 1.2) + (westridge.silverKing ? 35 : 0);
}

function growPit(ctx: SimContext): void {
  const { westridge: pit } = ctx.S;
  const stage = westridgeStageTonnes.filter((tonnes) => pit.cumTonnes >= tonnes).length;
  if (stage <= pit.stage) return;
  pit.stage = stage;
  ctx.emit("westridge", { stage, status: pit.status });
  const body =
    "Demand for rare earths from Lumen Computing keeps Westridge digging. " +
    `The open pit in the south-west hills now covers ${westridgeStageHectares[stage - 1]} hectares.`;
  postNews(ctx, "business", `Westridge pit expands to stage ${stage}`, body, 1, { about: ctx.S.firms.westridge });
}

function spill(ctx: SimContext): void {
  const { westridge: pit, firms, hydro } = ctx.S;
  pit.leak = true;
  pit.leakDay = ctx.time().day;
  pit.tailings -= 0.3;
  hydro.lakeChem += 1.4;
  firms.westridge.finesToday = (firms.westridge.finesToday ?? 0) + spillFine;
  const body =
    "Acidic, metal-laden water from the rare-earth mine's tailings pond has spilled into the creek that feeds " +
    `Dazediraz Lake. The state has fined Westridge ${moneyText(spillFine)}. Anglers are told not to eat their catch.`;
  postNews(ctx, "environment", "Westridge tailings pond overflows after heavy rain", body, 3, {
    about: firms.westridge,
  });
}
