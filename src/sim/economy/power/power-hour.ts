// One hour of the grid. Sun and wind serve first, then coal, then imports; what is still missing is a shortage.
// The coal that is burned here is what the stacks give off.

import type { PowerState } from "../../../api/power";
import { planeLength } from "../../../core/geometry";
import { clamp, clamp01, positivePart } from "../../../core/math";
import { sumValues } from "../../common/accounts";
import { daylight } from "../../common/climate";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { coalMarginalCost, coolingFactor } from "./coal-plant";
import { dataCentrePue, demandByUser } from "./demand";
import type { DispatchResult } from "./power-state";
import { gridRatings } from "./power-state";

/** MW below which the boilers are not let go. */
const minimumLoad = 30;
/** MW above which an hour counts as one of shortage, or of imports. */
const noticeableMW = 0.5;
/**
 * The most that `emis.diesel` can reach, which it does once 22.5 MW of servers are shed.
 */
const mostDiesel = 18;

/** The coal units in this hour. */
interface CoalUnits {
  /** MW after outages. */
  rating1: number;
  /**
   * Zero until the expansion is built, and during an outage of this unit or a closure.
   */
  rating2: number;
  /**
   * The share from `coolingFactor`, 0 to 1. It is already in `available`, and is kept apart
   * because the minimum load shrinks with it too.
   */
  cooling: number;
  /** MW that they can give together. */
  available: number;
}

/**
 * Each step leaves figures on the state for the next: `pue` before the demand, `curtailed` before
 * the coal units, the marginal cost and the sun and wind before the merit order. Outages are
 * rolled last, so one that begins now first cuts the output in the next hour.
 */
export function powerHourly(ctx: SimContext): DispatchResult {
  const { power, firms } = ctx.S;
  firms.datacenter.pue = dataCentrePue(ctx);
  power.demandBy = demandByUser(ctx);
  power.curtailed = ctx.hasLaw("clean_air") && ctx.S.weather.smogAlert;
  power.mc = coalMarginalCost(ctx);
  const renewableRating = runRenewables(ctx);
  const units = coalUnits(ctx);
  power.coalAvailMW = units.available;
  power.capacityMW = units.rating1 + units.rating2 + renewableRating;

  const dispatch = meritOrder(ctx, units);
  driveStacks(ctx.S, units, dispatch.coal);
  shedServers(ctx.S, dispatch.short);
  recordHour(power, dispatch);
  rollOutages(ctx, units);
  return dispatch;
}

/** The share of a turbine's rating at a wind speed in m/s. It stops in a gale. */
function windPowerCurve(speed: number): number {
  // Output starts at 1.3, is full from 7.8, where (7.8 - 1.3) / 6.5 = 1, and drops to nothing
  // above 11.8.
  return speed < 1.3 || speed > 11.8 ? 0 : Math.min(1, ((speed - 1.3) / 6.5) ** 2.1);
}

/** Returns the MW that are installed. */
function runRenewables(ctx: SimContext): number {
  const { power, weather } = ctx.S;
  const solar = ctx.projectBuilt("solar_farm") ? gridRatings.solar : 0;
  const wind = ctx.projectBuilt("wind_farm") ? gridRatings.wind : 0;
  power.solarMW = solar * daylight(ctx.time().hour + 0.5) * (1 - 0.75 * weather.cloudCover);
  power.windMW = wind * windPowerCurve(1.15 * planeLength(weather.vx, weather.vz));
  return solar + wind;
}

function coalUnits(ctx: SimContext): CoalUnits {
  const { power, firms } = ctx.S;
  const { closed, employees, jobs } = firms.powerplant;
  // An outage leaves unit 1 with 35% of its rating, 42 of 120 MW, while unit 2 stops altogether.
  const rating1 = closed ? 0 : gridRatings.unit1 * (power.outage > 0 ? 0.35 : 1);
  const rating2 = closed || power.outage2 > 0 || !ctx.projectBuilt("coal_expansion") ? 0 : gridRatings.unit2;
  const cooling = coolingFactor(ctx.S);
  // Seven tenths of the jobs filled is enough for full output. Below that it falls in proportion,
  // but not under 0.3. The floor of 1 keeps a plant without jobs from dividing by zero.
  const staffing = clamp(employees / Math.max(1, 0.7 * jobs), 0.3, 1);
  const available = (rating1 + rating2) * cooling * (power.curtailed ? 0.7 : 1) * staffing;
  return { rating1, rating2, cooling, available };
}

function meritOrder(ctx: SimContext, { available, cooling }: CoalUnits): DispatchResult {
  const { power, firms } = ctx.S;
  const demand = sumValues(power.demandBy);
  const renew = power.solarMW + power.windMW;
  const residual = positivePart(demand - renew);
  const forTown = Math.min(residual, available);
  const imp = Math.min(residual - forTown, gridRatings.imports);

  // The region must pay over 2% more than the marginal cost. Exports then get only the coal that
  // the town has left, up to the line's rating.
  const exportsPay = power.exportPrice > 1.02 * power.mc && !ctx.hasLaw("coal_export_ban");
  const forRegion = exportsPay ? Math.min(available - forTown, gridRatings.exports) : 0;
  // An open plant burns its minimum load even if nobody wants it, and the next line counts the
  // excess as exported. If the town takes 10 MW of coal, exports do not pay and cooling is full,
  // 30 are burned and 20 go out.
  const coal = Math.max(forTown + forRegion, firms.powerplant.closed ? 0 : minimumLoad * cooling);
  const exp = positivePart(renew - demand) + (coal - forTown);
  return { coal, exp, imp, short: residual - forTown - imp, demand, renew };
}

function driveStacks({ emis, firms }: SimState, { rating1, rating2, available }: CoalUnits, coal: number): void {
  // The units share the load by rating: of 140 MW with both at full rating, unit 2 burns 80 and
  // unit 1 burns 60. The check on `available` also keeps a closed plant, with both ratings at
  // zero, from dividing by zero.
  emis.pp2MW = available > 0 ? (coal * rating2) / (rating1 + rating2) : 0;
  emis.pp1MW = coal - emis.pp2MW;
  emis.scrub = firms.powerplant.scrubbers ? 0.6 : 0;
}

/** The data centre bears most of a shortage, and starts its generators. */
function shedServers({ power, emis, firms: { datacenter } }: SimState, shortage: number): void {
  const wanted = power.demandBy.datacenter;
  // The servers give up 65% of the shortage, but no more than they want. A shortage of 10 MW sheds
  // 6.5.
  const shed = Math.min(wanted, 0.65 * shortage);
  datacenter.powerFactor = wanted > 0 ? clamp01(1 - shed / wanted) : 1;
  emis.diesel = datacenter.closed ? 0 : Math.min(mostDiesel, 0.8 * shed);
}

function recordHour(power: PowerState, { coal, exp, imp, short, demand, renew }: DispatchResult): void {
  power.demandMW = demand;
  power.coalMW = coal;
  power.importMW = imp;
  power.exportMW = exp;
  power.shortageMW = short;
  power.localMW = demand - short;
  // This counts the whole import line, whether or not it was used in this hour.
  power.supplyMW = power.coalAvailMW + renew + gridRatings.imports;
  power.renewableShare = demand > 0 ? Math.min(1, renew / demand) : 0;
  power.peakToday = Math.max(power.peakToday, demand);
  if (short > noticeableMW) power.shortageHoursToday++;
  if (imp > noticeableMW) power.importHoursToday++;
  // Surplus that is exported does not count, so the day's renewable share cannot pass 1.
  power.renewToday += Math.min(renew, demand);
  power.demandToday += demand;
}

function rollOutages(ctx: SimContext, { rating2 }: CoalUnits): void {
  const { S: state, rngE } = ctx;
  const { power, weather } = state;
  const plant = state.firms.powerplant;
  // The countdown runs before the roll, so a new outage is not shortened in the hour it begins.
  // One of 10 is felt in the next ten hours.
  if (power.outage > 0) power.outage--;
  if (power.outage2 > 0) power.outage2--;
  const neglect = (plant.status === "struggling" ? 1.5 : 0) + (plant.maintDeferred ? 1.2 : 0);
  // Heat and neglect add up. At 35 degrees the heat term is 1, which doubles the chance to 0.0032
  // an hour.
  const chance = 0.0016 * (1 + (2 * positivePart(weather.temp - 30)) / 10 + neglect);
  if (!plant.closed && power.outage <= 0 && rngE.chance(chance)) {
    power.outage = Math.round(rngE.range(10, 40));
    ctx.story("plant_outage", { hours: power.outage, unit: 1 });
  }
  // `rating2` is the figure from the start of the hour, so the unit cannot fail again in the very
  // hour its outage runs out.
  if (rating2 > 0 && rngE.chance(0.6 * chance)) {
    power.outage2 = Math.round(rngE.range(8, 30));
    ctx.story("plant_outage", { hours: power.outage2, unit: 2 });
  }
}
