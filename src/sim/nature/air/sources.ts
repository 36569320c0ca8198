// Everything that puts something into the air, once a tick: stacks, cars, stoves, building sites, the farm, fires,
// and the timed point sources that the player's doings leave behind.

import type { EmissionAmounts } from "../../../api/weather";
import { isRecord } from "../../../core/json";
import { clamp, clamp01, finiteOr, lerp } from "../../../core/math";
import { hoursPerDay } from "../../../core/time";
import { type SmokeEmitter, smokeEmitters } from "../../../core/valley/buildings";
import { daylight } from "../../common/climate";
import type { SimContext } from "../../kernel/context";
import { clampIntoWorld, depositGrid, valleyCentre } from "../../kernel/grid";
import { pushCapped } from "../../kernel/helpers";
import type { SimState } from "../../kernel/state";
import { emissionCoefficients as coefficients, coolingVapour, noEmissions } from "./air-state";

/**
 * The limit handed to pushCapped for the queue of timed sources.
 */
const adhocCap = 200;
/** How far down the wind a plume comes to the ground: a tall stack's smoke the whole drift, steam not at all. */
const driftShares = { smoke: 1, chem: 0.5, steam: 0 };
const dieselYard = { x: 648, z: 494 };
/**
 * The shares add up to 1, so the town's whole heating smoke is set down. Keep that sum when a
 * quarter is added or moved.
 */
const chimneyQuarters = [
  { x: 548, z: 500, share: 0.5 },
  { x: 518, z: 484, share: 0.25 },
  { x: 584, z: 534, share: 0.25 },
];

/** What the running tick has given off so far. */
const emitted = noEmissions();
/** Where the plume of the stack in hand comes down. */
const plume = { x: 0, z: 0 };

/** Queues a point source. It takes the game's numbers as they come, so each is checked. */
export function addEmission(state: SimState, x: number, z: number, amounts: EmissionAmounts, hours?: number): void {
  // Amounts that are not a record queue nothing at all, while a single bad number inside a record
  // is replaced on its own.
  if (!isRecord(amounts)) return;
  // Bad coordinates become the valley's centre, and points outside are pulled into the world, so
  // emitFromAdhoc can deposit without checking again.
  const point = clampIntoWorld(finiteOr(x, valleyCentre), finiteOr(z, valleyCentre));
  const emission = {
    x: point[0],
    z: point[1],
    co2: finiteOr(amounts.co2),
    ch4: finiteOr(amounts.ch4),
    aqi: finiteOr(amounts.aqi),
    o2: finiteOr(amounts.o2),
    hours: clamp(finiteOr(hours, 1), 0.05, 72),
  };
  // The queue gets an object of its own, whose hours emitFromAdhoc counts down; the caller's
  // amounts are not touched. The amounts are rates per hour, and hours left out means one hour.
  pushCapped(state.atm.adhoc, emission, adhocCap);
}

/**
 * Runs in three steps: clear the tally, let every source deposit and add to it, then book it into
 * the state. A new source has to be called before the booking, or its counted amounts are lost
 * when the next run clears the tally.
 */
export function emitSources(ctx: SimContext, dt: number): void {
  const { S: state } = ctx;
  // The tally belongs to the module and not to the state, so without this reset the last run's
  // amounts would be booked again, even into another town.
  emitted.co2t = emitted.pm = emitted.chem = emitted.ch4 = 0;
  emitFromStacks(ctx, dt);
  emitFromDiesel(state, dt);
  emitFromCars(ctx, dt);
  emitFromHeating(ctx, dt);
  emitFromLots(ctx, dt);
  ctx.mineEmissions(dt);
  emitFromPublicWorks(state, dt);
  emitFromFarm(ctx, dt);
  emitFromFires(state, dt);
  emitFromAdhoc(state, dt);

  const { atm } = state;
  atm.emisToday.co2t += emitted.co2t;
  atm.emisToday.pm += emitted.pm;
  atm.emisToday.chem += emitted.chem;
  atm.emisToday.ch4 += emitted.ch4;
  // trapInValley spreads part of this over the valley's floor, so it works with what the latest
  // run of emitSources left here.
  atm.tickPM = emitted.pm + emitted.chem;
  // A running mean of the hourly rate over about a day. With a dt of 0.5 and a day of 24 hours,
  // the new rate weighs 1/48. The lower bound on the divisor keeps a dt of zero from dividing by
  // zero, and the old mean then stays.
  atm.localCO2tph = lerp(atm.localCO2tph, emitted.co2t / Math.max(dt, 1e-6), Math.min(1, dt / hoursPerDay));
}

/** Deposits a pollutant that counts toward the day's totals. The smoke of cars, stoves and sites does not. */
function depositCounted(state: SimState, kind: "pm" | "chem" | "ch4", x: number, z: number, amount: number): void {
  // Methane's grid is named ch4a, while the tally calls it ch4; the other two kinds have the same
  // name in both.
  depositGrid(state.grids[kind === "ch4" ? "ch4a" : kind], x, z, amount);
  emitted[kind] += amount;
}

function emitFromStacks(ctx: SimContext, dt: number): void {
  const { S: state } = ctx;
  // The drift is limited to 60 each way on both axes, so a storm cannot carry a plume far off. At
  // that limit a smoke stack's output lands 60 from its foot, a chem stack's 30, and steam at the
  // stack itself.
  const driftX = clamp(state.weather.vx * ctx.ADV * 1.1, -60, 60);
  const driftZ = clamp(state.weather.vz * ctx.ADV * 1.1, -60, 60);
  for (const stack of smokeEmitters) {
    if (stack.project && !ctx.projectBuilt(stack.project)) continue;
    // The shared plume is set just before the owner's function reads it, which saves an object per
    // stack. Those functions must not be called without this step.
    plume.x = stack.x + driftX * driftShares[stack.kind];
    plume.z = stack.z + driftZ * driftShares[stack.kind];
    if (stack.owner === "powerplant") emitFromPowerPlant(state, stack, dt);
    else if (stack.owner === "factory") emitFromFactory(state, stack, dt);
    else if (stack.owner === "datacenter") emitFromDataCentre(state, stack, dt);
  }
}

/**
 * A stack that is not steam sets down its unit's whole output, undivided. A second smoke stack for
 * the same unit would count that output twice.
 */
function emitFromPowerPlant(state: SimState, stack: SmokeEmitter, dt: number): void {
  const { x, z } = plume;
  const { grids, emis } = state;
  const megawattHours = (stack.project === "coal_expansion" ? emis.pp2MW : emis.pp1MW) * dt;
  if (stack.kind === "steam") {
    // A cooling tower adds only moisture; the unit's smoke and CO2 are left to its other stack
    // kinds.
    depositGrid(grids.hum, x, z, 0.0009 * megawattHours);
    return;
  }
  // scrub is the share of smoke held back: 0.9 lets a tenth through. The CO2 below is not reduced
  // by it.
  depositCounted(state, "pm", x, z, coefficients.ppPM * megawattHours * (1 - emis.scrub));
  depositGrid(grids.co2a, x, z, coefficients.ppCO2 * megawattHours);
  depositGrid(grids.o2a, x, z, coefficients.ppO2 * megawattHours);
  // 100 MW over half an hour is 50 megawatt hours and adds 47.5.
  emitted.co2t += 0.95 * megawattHours;
}

function emitFromFactory(state: SimState, stack: SmokeEmitter, dt: number): void {
  const { x, z } = plume;
  const { grids, emis } = state;
  // The first line has three chimneys, the second one.
  const lineHours = (stack.project === "factory_expansion" ? emis.fac2Util : emis.facUtil / 3) * dt;
  depositCounted(state, "chem", x, z, coefficients.facChem * lineHours * (1 - emis.facFilter));
  // The filter works only half as well on this smoke as on the chemicals: at 0.8 it leaves 0.2 of
  // the chem but 0.6 of the pm.
  depositGrid(grids.pm, x, z, coefficients.facPM * lineHours * (1 - 0.5 * emis.facFilter));
  depositGrid(grids.co2a, x, z, coefficients.facCO2 * lineHours);
  emitted.co2t += 8 * lineHours;
}

function emitFromDataCentre({ grids, emis }: SimState, tower: SmokeEmitter, dt: number): void {
  const { x, z } = plume;
  const bothHalls = emis.dcCool + emis.dcCool2;
  // With no cooling at all there is nothing to share out, and the division below would be zero by
  // zero.
  if (bothHalls <= 0) return;
  // The vapour is worked out for both halls together and split by their cooling. With dcCool at
  // 0.6 and dcCool2 at 0.2, the shares are 0.75 and 0.25.
  const share = (tower.project === "datacenter_expansion" ? emis.dcCool2 : emis.dcCool) / bothHalls;
  depositGrid(grids.hum, x, z, 0.123 * coolingVapour(emis) * share * dt);
}

function emitFromDiesel(state: SimState, dt: number): void {
  const megawattHours = state.emis.diesel * dt;
  if (megawattHours <= 0) return;
  const { x, z } = dieselYard;
  depositCounted(state, "pm", x, z, coefficients.dieselPM * megawattHours);
  depositGrid(state.grids.co2a, x, z, coefficients.dieselCO2 * megawattHours);
  depositGrid(state.grids.o2a, x, z, coefficients.dieselO2 * megawattHours);
  emitted.co2t += 0.75 * megawattHours;
}

function emitFromCars(ctx: SimContext, dt: number): void {
  const { pm, co2a } = ctx.S.grids;
  // Every car deposits where it is now, so busy roads build up smoke by themselves. The amounts
  // are the same for each car, whatever its speed.
  ctx.forEachCar((x, z) => {
    depositGrid(pm, x, z, coefficients.carPM * 0.2 * dt);
    depositGrid(co2a, x, z, coefficients.carCO2 * 0.2 * dt);
    emitted.co2t += 0.002 * dt;
  });
}

function emitFromHeating(ctx: SimContext, dt: number): void {
  const { grids, weather, heating } = ctx.S;
  // Heating starts below 13 degrees and is at its full from 0 down; 6.5 degrees gives 0.5.
  const cold = clamp01((13 - weather.temp) / 13);
  if (cold === 0) return;
  const residentHours = ctx.population() * cold * dt;
  // Wood makes the smoke thicker: the factor runs from 0.4 with no wood to 1.4 with wood alone,
  // and is 0.9 when no share is known. A share of zero is kept as zero.
  const smoke = coefficients.townPM * residentHours * (0.4 + (heating?.woodShare ?? 0.5));
  for (const { x, z, share } of chimneyQuarters) {
    depositGrid(grids.pm, x, z, smoke * share);
    depositGrid(grids.co2a, x, z, coefficients.townCO2 * residentHours * share);
  }
  emitted.co2t += 0.0045 * residentHours;
}

function emitFromLots(ctx: SimContext, dt: number): void {
  const { S: state } = ctx;
  // The sources hold rates per hour. co2 is what goes into the grid and co2t what goes into the
  // tally, so the two must be kept in step where the sources are made.
  for (const { x, z, pm, chem, co2, co2t, ch4 } of state.growth.sources) {
    depositCounted(state, "pm", x, z, pm * dt);
    depositCounted(state, "chem", x, z, chem * dt);
    depositCounted(state, "ch4", x, z, ch4 * dt);
    depositGrid(state.grids.co2a, x, z, co2 * dt);
    emitted.co2t += co2t * dt;
  }
  // A lot under construction raises dust at its middle, at the same rate whatever its size.
  for (const { x0, z0, x1, z1 } of ctx.buildingLots())
    depositGrid(state.grids.pm, (x0 + x1) / 2, (z0 + z1) / 2, 6 * dt);
}

function emitFromPublicWorks({ projects, grids }: SimState, dt: number): void {
  for (const { status, site } of Object.values(projects)) {
    // A project without a site raises no dust, even while it is being built.
    if (status === "building" && site) depositGrid(grids.pm, site[0], site[1], 14 * dt);
  }
}

/** Cows give off methane; crops in the sun turn CO2 into oxygen. */
function emitFromFarm(ctx: SimContext, dt: number): void {
  const { farm, grids, weather } = ctx.S;
  const { pastureCenter: pasture, fieldCenter: field } = farm;
  depositCounted(ctx.S, "ch4", pasture[0], pasture[1], coefficients.cowCH4 * farm.cows * dt);
  // Full cloud halves the crops' work. 100 tiles in full daylight under a cloudCover of 0.4 for
  // half an hour make 100 * 0.8 * 0.5 = 40.
  const sunnyTileHours = farm.cropTiles * daylight(ctx.time().hour) * (1 - 0.5 * weather.cloudCover) * dt;
  // The negative amount draws CO2 out of the grid. It is not taken off the tally, which holds only
  // what is given off.
  depositGrid(grids.co2a, field[0], field[1], -0.012 * sunnyTileHours);
  depositGrid(grids.o2a, field[0], field[1], 0.000012 * sunnyTileHours);
}

/**
 * Fire is already held by cell, so it writes straight into the grids without depositGrid. For the
 * same reason it has to add its smoke to the tally itself.
 */
function emitFromFires({ grids }: SimState, dt: number): void {
  const { fire, pm, co2a, o2a } = grids;
  for (let cell = 0; cell < fire.length; cell++) {
    if (fire[cell] <= 0) continue;
    const blazeHours = fire[cell] * dt;
    pm[cell] += coefficients.firePM * blazeHours;
    co2a[cell] += coefficients.fireCO2 * blazeHours;
    o2a[cell] += coefficients.fireO2 * blazeHours;
    emitted.pm += coefficients.firePM * blazeHours;
    emitted.co2t += 40 * blazeHours;
  }
}

function emitFromAdhoc(state: SimState, dt: number): void {
  const { grids, atm } = state;
  // Goes from the end to the front, so that removing a source does not make the loop skip the one
  // after it.
  for (let index = atm.adhoc.length - 1; index >= 0; index--) {
    const source = atm.adhoc[index];
    const { x, z } = source;
    // The last step counts only the time that is left: with 0.1 hours to go and a dt of 0.25, the
    // source gives 0.1 hours' worth and is then removed. What it gives in all thus does not depend
    // on the length of a tick.
    const hours = Math.min(dt, source.hours);
    depositGrid(grids.co2a, x, z, source.co2 * hours);
    depositGrid(grids.ch4a, x, z, source.ch4 * hours);
    depositCounted(state, "pm", x, z, source.aqi * hours);
    depositGrid(grids.o2a, x, z, source.o2 * hours);
    // The tally takes a fiftieth of the grid's amount: a co2 of 20 for half an hour adds 0.2. A
    // source with a negative co2 lowers it.
    emitted.co2t += 0.02 * source.co2 * hours;
    source.hours -= dt;
    if (source.hours <= 0) atm.adhoc.splice(index, 1);
  }
}
