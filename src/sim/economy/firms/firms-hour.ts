// One hour's work of the core firms: what each earns, spends and gives off. The data centre and the factory also
// set what the air and the lake get from them; the plant's smoke is set by the grid.

import { clamp, clamp01, positivePart } from "../../../core/math";
import { hoursPerDay, simHours } from "../../../core/time";
import { addTo, bookExpense, bookRevenue } from "../../common/accounts";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { coolingWaterCost, perCoalMWh } from "../power/coal-plant";
import { factoryLoad, isCoolingRestricted, isShopHour } from "../power/demand";
import type { DispatchResult } from "../power/power-state";

/** MW by day. Their sales are booked at midnight. */
// biome-ignore format: table
const shopLoads = [["supermarket", 0.3], ["electronics", 0.06], ["diner", 0.12], ["clinic", 0.25], ["office", 0.25]] as const;

/** Megalitres in an hour, for a flow of one percent of the lake a day. */
const megalitresPerFlow = 120 / hoursPerDay;

export function firmsHourly(ctx: SimContext, dispatch: DispatchResult): void {
  const { S: state } = ctx;
  const { firms, emis } = state;
  if (!firms.powerplant.closed) runPowerPlant(ctx, dispatch);
  if (firms.datacenter.closed) {
    emis.dcCool = emis.dcCool2 = emis.dcHeatMW = emis.dcWater = emis.dcVapor = emis.dcBlowdown = 0;
    firms.datacenter.itLoad = 0;
  } else {
    runServers(state);
    coolServers(ctx);
  }
  if (firms.factory.closed) emis.facUtil = emis.fac2Util = 0;
  else runFactory(ctx);
  lightShops(ctx);
}

/** The productive hours of all its workers in the hour that ends at this total game hour. */
function factoryHoursEnding({ citizens }: SimState, hourEnd: number): number {
  let hours = 0;
  for (const { life } of citizens) if (life?.production.hourEnd === hourEnd) hours += life.production.factoryHours;
  return hours;
}

function runPowerPlant(ctx: SimContext, { coal, exp, imp }: DispatchResult): void {
  const { firms, power, gov, hydro } = ctx.S;
  const { powerplant: plant } = firms;
  bookRevenue(plant, "local power", positivePart(coal - exp) * power.price);
  bookRevenue(plant, "grid exports", exp * power.exportPrice);
  bookExpense(plant, "coal", coal * perCoalMWh.coal * power.coalPrice * (1 - 0.22 * (power.mineShare ?? 0)));
  bookExpense(plant, "operations", coal * perCoalMWh.operations + 330);
  if (gov.carbonTax > 0) bookExpense(plant, "carbon tax", coal * perCoalMWh.co2 * gov.carbonTax);
  bookExpense(plant, "water", coal * coolingWaterCost(ctx));
  if (plant.scrubbers) bookExpense(plant, "scrubbers", coal * perCoalMWh.scrubbers);
  if (imp > 0) {
    // It buys the imports and sells them on.
    bookExpense(plant, "power imports", imp * power.importPrice);
    bookRevenue(plant, "local power", imp * power.price);
  }
  plant.acc.out += coal;
  plant.acc.co2 += coal * perCoalMWh.co2;
  plant.acc.pm += coal * (plant.scrubbers ? 0.4 : 1);
  plant.acc.water += hydro.flows.plant * megalitresPerFlow;
  plant.powerDemandMW = 4;
}

function runServers({ firms: { datacenter }, power, emis }: SimState): void {
  const { itLoadWant, itCap, pue } = datacenter;
  const load = itLoadWant * datacenter.powerFactor;
  const shed = itLoadWant - load;
  datacenter.itLoad = load;
  bookRevenue(datacenter, "compute sales", load * datacenter.computePrice);
  bookExpense(datacenter, "electricity", load * pue * power.price);
  if (shed > 0.01) {
    datacenter.shedToday = (datacenter.shedToday ?? 0) + shed;
    datacenter.shedHours = (datacenter.shedHours ?? 0) + 1;
    datacenter.gotSum = (datacenter.gotSum ?? 0) + load;
    bookExpense(datacenter, "diesel backup", emis.diesel * 260);
    bookExpense(datacenter, "SLA penalties", positivePart(shed - emis.diesel / pue) * 380);
  }
  bookExpense(datacenter, "hardware", itCap * 50 * (0.4 + 0.6 * clamp01(load / Math.max(1, 0.9 * itCap))));
  datacenter.acc.out += load;
  datacenter.powerDemandMW = itLoadWant * pue;
  emis.dcHeatMW = load * pue;
}

function coolServers(ctx: SimContext): void {
  const { firms, emis, weather } = ctx.S;
  const { datacenter } = firms;
  const { itLoad, closedLoop } = datacenter;
  const ration = isCoolingRestricted(ctx) ? 0.4 : 1;
  const water = 0.006 * itLoad * (0.6 + 0.04 * positivePart(weather.temp - 12)) * ration * (closedLoop ? 0.1 : 1);
  emis.dcWater = water;
  emis.dcVapor = closedLoop ? 0 : 0.75 * water;
  emis.dcBlowdown = closedLoop ? 0 : 0.25 * water;
  bookExpense(datacenter, "water", water * megalitresPerFlow * 3.5);
  datacenter.acc.water += water * megalitresPerFlow;

  const inFirstHall = ctx.projectBuilt("datacenter_expansion") ? Math.min(1, 30 / datacenter.itCap) : 1;
  const plume = closedLoop ? 0 : (0.6 + 0.4 * clamp01((weather.temp - 5) / 25)) * ration;
  emis.dcCool = clamp01((itLoad * inFirstHall) / 30) * plume;
  emis.dcCool2 = clamp01((itLoad * (1 - inFirstHall)) / 45) * plume;
}

function runFactory(ctx: SimContext): void {
  const { S: state } = ctx;
  const { firms, power, market, emis } = state;
  const { factory } = firms;
  const { util, util2, filters, acc } = factory;
  const { hour } = ctx.time();
  const supply = supplyAfterShedding(state);
  const attendance = factoryAttendance(ctx);
  const pace = supply * (hour >= 6 && hour < 22 ? 1.15 : 0.7) * attendance;
  const secondLineUnits = (factory.cap2 * util2 * pace) / hoursPerDay;
  const units = (factory.capacity * util * pace) / hoursPerDay + secondLineUnits;

  factory.attendanceFactor = attendance;
  factory.powerDemandMW = factoryLoad(factory);
  addTo(factory.inventory, "computers", units);
  bookExpense(factory, "materials", units * 148 * market.goodsIndex);
  bookExpense(factory, "electricity", factory.powerDemandMW * power.price);
  bookExpense(factory, "operations", 45);
  if (filters) bookExpense(factory, "filters", 30);
  acc.out += units;
  acc.co2 += 8 * (util + util2) * attendance;
  acc.chem += (util + util2) * (filters ? 0.5 : 1) * attendance;
  emis.facUtil = util * pace;
  emis.fac2Util = secondLineUnits > 0 ? util2 * supply * attendance : 0;
  emis.facFilter = filters ? 0.5 : 0;
}

/** The share of their demand that all other users get, once the data centre has shed what it must. */
function supplyAfterShedding({ power, firms: { datacenter } }: SimState): number {
  if (power.demandMW === 0) return 1;
  const wanted = datacenter.itLoadWant * datacenter.pue;
  const shed = (datacenter.itLoadWant - datacenter.itLoad) * datacenter.pue;
  return clamp01(1 - positivePart(power.shortageMW - shed) / Math.max(1, power.demandMW - wanted));
}

/** 1 while a third of the staff are at work, as they would be in three even shifts. */
function factoryAttendance(ctx: SimContext): number {
  const { S: state } = ctx;
  if (!state.citizenLife) return 1;
  return clamp((3 * factoryHoursEnding(state, simHours(ctx))) / Math.max(1, state.firms.factory.targetStaff), 0, 3);
}

function lightShops(ctx: SimContext): void {
  const { firms, weather, power } = ctx.S;
  const use = (isShopHour(ctx.time().hour) ? 1 : 0.3) * (1 + 0.04 * positivePart(weather.temp - 22));
  for (const [id, dayLoad] of shopLoads) {
    const firm = firms[id];
    if (firm.closed) continue;
    firm.powerDemandMW = dayLoad * use;
    bookExpense(firm, "electricity", firm.powerDemandMW * power.price);
  }
}
