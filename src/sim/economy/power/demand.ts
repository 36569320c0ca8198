// What each kind of user wants of the grid in this hour, in MW.

import type { Firms } from "../../../api/firms";
import type { PowerState } from "../../../api/power";
import { clamp01, positivePart } from "../../../core/math";
import { isOpenFirm } from "../../common/accounts";
import type { SimContext } from "../../kernel/context";

/** The homes' demand by the hour of the day. */
// biome-ignore format: table
const hourlyLoadShape = [
  0.62, 0.58, 0.56, 0.56, 0.6, 0.7, 0.86, 1, 1.02, 0.98, 0.96, 0.97,
  1, 0.99, 0.98, 1, 1.06, 1.18, 1.28, 1.26, 1.15, 0.98, 0.82, 0.7,
];

/** It reads the data centre's `pue`, which must be this hour's. */
export function demandByUser(ctx: SimContext): PowerState["demandBy"] {
  const { firms, weather, growth } = ctx.S;
  const { factory, datacenter, mine } = firms;
  const { hour } = ctx.time();
  const cooling = 0.05 * positivePart(weather.temp - 22) * (0.4 + 0.6 * clamp01((hour - 9) / 8));
  return {
    homes: homesDemand(ctx, cooling),
    shops: 6.5 * (isShopHour(hour) ? 1 : 0.35) * (1 + 0.6 * cooling),
    factory: factory.closed ? 0.5 : factoryLoad(factory),
    datacenter: datacenter.closed ? 0.3 : datacenter.itLoadWant * datacenter.pue,
    water: 1.2 + (ctx.projectBuilt("water_treatment") ? 1.5 : 0),
    newIndustry: growth.extraMW + (isOpenFirm(mine) ? mine.powerDemandMW : 0),
  };
}

/** The power that the data centre uses for each MW of servers: more in the heat, and with little water. */
export function dataCentrePue(ctx: SimContext): number {
  const { econ, weather, firms } = ctx.S;
  const overhead = 1.15 - (econ.tech.pue ? 0.1 : 0) + 0.013 * positivePart(weather.temp - 12);
  return overhead + (isCoolingRestricted(ctx) ? 0.12 : 0) + (firms.datacenter.closedLoop ? 0.15 : 0);
}

/** The data centre must spare the lake. */
export function isCoolingRestricted(ctx: SimContext): boolean {
  return ctx.hasLaw("water_restrictions") && ctx.S.hydro.lakePct < 75;
}

export function factoryLoad({ util, util2 }: Firms["factory"]): number {
  return 3 + 11 * util + 9 * util2;
}

export function isShopHour(hour: number): boolean {
  return hour >= 7 && hour < 21;
}

function homesDemand(ctx: SimContext, cooling: number): number {
  const { weather, heating, econ, ai } = ctx.S;
  const { hour } = ctx.time();
  const electricHeat = heating ? 1 - heating.woodShare : 0.55;
  const warming = 0.064 * electricHeat * positivePart(13 - weather.temp);
  const thrift = (ctx.hasLaw("water_restrictions") ? 0.99 : 1) * (econ.tech.homeEff ? 0.92 : 1);
  const computers = (ai.pcs ?? 0) * 0.03 * (hour >= 17 ? 1 : hour >= 8 ? 0.35 : 0.12);
  return 0.145 * ctx.population() * hourlyLoadShape[hour] * (1 + cooling + warming) * thrift + computers;
}
