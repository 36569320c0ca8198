// People come when the town is a good place to live and has room for them, and leave when it is a poor one.

import type { MacroCycle } from "../../../api/firms";
import type { Citizen } from "../../../api/people";
import { clamp, clamp01, positivePart, totalOf } from "../../../core/math";
import { adultAge, isPresent, isResident } from "../../common/citizens-state";
import { adultsOf, allHomeIds, homeCapacity, homeType, occupantsByHome } from "../../common/housing";
import { setLotStatus } from "../../common/lot-status";
import { firstNames, lastNames } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import { freeName } from "../../people/citizens/free-name";
import { openJobs } from "../../people/citizens/jobs";
import { addLog } from "../../people/citizens/life-log";
import { makeCitizen } from "../../people/citizens/make-citizen";
import { moveAway } from "../../people/citizens/move-away";
import { buildingStatus } from "../lots/building-status";
import { neighbourhoodName } from "./neighbourhoods";

/** Below this attractiveness people begin to leave. */
const leavingBelow = 0.38;

/**
 * The phase of the cycle works twice: cyclePull is added to the attractiveness, and cycleArrivals
 * then multiplies the households that follow from it. A recession so lowers the score by 0.1 and
 * cuts what is left of the arrivals to 55%.
 */
const cyclePull: Record<MacroCycle["phase"], number> = { normal: 0, boom: 0.08, recession: -0.1 };
const cycleArrivals: Record<MacroCycle["phase"], number> = { normal: 1, boom: 1.3, recession: 0.55 };

/** 0 to 1.2. */
function townAttractiveness(ctx: SimContext): number {
  const { stats, market, macro, power, weather, growth } = ctx.S;
  // Every factor down to powerCuts is brought to the range 0 to 1 first, so that no single figure
  // can outweigh the rest. Twelve open jobs fill this one, and a hundred commuters count like six.
  const jobs = clamp01((openJobs(ctx.S) + 0.06 * stats.commuters) / 12);
  // Wages are measured against prices, and an average of 0 counts as 150. With 150 and a cpi of 1
  // this gives (1 - 0.8) / 0.45, about 0.44.
  const wages = clamp01(((stats.avgWage || 150) / (150 * market.cpi) - 0.8) / 0.45);
  const air = 1 - clamp01((stats.townAQI7 - 45) / 110);
  const living = 1 - 0.8 * clamp01((market.foodIndex - 1.05) / 0.4) - 0.2 * clamp01((market.rentIndex - 1.1) / 0.5);
  const employment = 1 - clamp01(stats.unemployment / 0.12);
  const mood = clamp01((stats.avgMood - 0.3) / 0.45);
  const deaths = clamp01((stats.heatDeaths + (stats.smogDeaths ?? 0)) / 4);
  const powerCuts = clamp01(totalOf(power.shortageHoursWeek) / 12);

  // Each factor is compared with a middling value, so an ordinary town stays near the 0.5 that the
  // last line starts from. Unemployment of 4.8% makes employment 0.6 and adds nothing here; full
  // employment adds 0.12.
  const work = 0.3 * (jobs - 0.5) + 0.12 * (wages - 0.5) + 0.3 * (employment - 0.6);
  const life = 0.4 * (air - 0.8) + 0.2 * (living - 0.85) + 0.25 * (mood - 0.6) + (growth.amenity ?? 0);
  const region = cyclePull[macro.phase] + 1.2 * (macro.region ?? 0);
  const troubles = 0.18 * deaths + 0.1 * powerCuts + (weather.heatwave ? 0.05 : 0);
  return clamp(0.5 + work + life + region - troubles, 0, 1.2);
}

/** Households that come in a day, on average. */
export function expectedHouseholds(attract: number, phase: MacroCycle["phase"]): number {
  // The positive part is taken before the power because a negative base with the exponent 1.4
  // would give NaN. An attractiveness of 0.5 in a normal phase gives 0.05 + 1.9 * 0.144, about
  // 0.32 households a day.
  return (0.05 + 1.9 * positivePart(attract - 0.25) ** 1.4) * cycleArrivals[phase];
}

/** A town must not outgrow its jobs: however pleasant it is, nobody comes where one in eight looks for work. */
function chanceOfWork(unemployment: number): number {
  // Stays 1 up to 4% unemployment and falls in a straight line to 0 at 12%; at 8% half of the
  // households still come.
  return 1 - clamp01((unemployment - 0.04) / 0.08);
}

/**
 * The attractiveness is stored first because the arrivals and the departures below both depend on
 * it.
 */
export function immigrationDaily(ctx: SimContext): void {
  const { growth, macro, stats } = ctx.S;
  growth.attract = townAttractiveness(ctx);
  const expected = expectedHouseholds(growth.attract, macro.phase) * chanceOfWork(stats.unemployment);
  // The whole part comes for certain and the fraction is a chance: 1.3 means one household, and a
  // second on 30% of days, so the average is kept.
  const households = Math.floor(expected) + (ctx.rngE.chance(expected % 1) ? 1 : 0);
  for (let count = 0; count < households; count++) receiveHousehold(ctx);
  // Fades after the arrivals, so households turned away today lose a tenth as well. With one
  // turned away each day it settles at 9, since (9 + 1) * 0.9 = 9.
  growth.pressure *= 0.9;
  if (growth.attract < leavingBelow) loseResidents(ctx);

  // The day's counts must be stored before they are set back to 0 below.
  pushCapped(growth.arrivals, growth.arrivalsToday, 28);
  pushCapped(growth.departures, growth.departuresToday, 28);
  growth.arrivalsToday = growth.departuresToday = 0;
}

/** One or two adults, and children for the rest. They join the town's citizens. */
export function makeArrivingHousehold(ctx: SimContext, homeId: string, size: number): Citizen[] {
  // The first member is an adult to whom the children are tied, and receiveHousehold reads
  // members[0] too, so size must be at least 1.
  const { rngE } = ctx;
  const surname = rngE.pick(lastNames);
  const retired = rngE.chance(0.12);
  const members: Citizen[] = [];
  for (let index = 0; index < size; index++) {
    const isChild = index >= 2;
    // A child is at least adultAge years younger than the first adult, whatever was drawn. Being
    // retired is drawn once for the household, so both adults fall in the same age range.
    const age = isChild
      ? Math.min(rngE.int(1, 16), members[0].age - adultAge)
      : retired
        ? rngE.int(67, 80)
        : rngE.int(21, 52);
    const name = freeName(ctx.S, `${rngE.pick(firstNames)} ${surname}`);
    const citizen = makeCitizen(ctx.S, rngE, { name, age, homeId, savings: isChild ? 0 : rngE.range(700, 4200) });
    // Only the first adult becomes guardian and counts the dependents; the second has no tie to
    // the children.
    if (isChild) {
      citizen.guardian = members[0].id;
      members[0].dependents++;
    }
    citizen.arrivedDay = ctx.time().day;
    members.push(citizen);
    ctx.S.citizens.push(citizen);
  }
  return members;
}

function receiveHousehold(ctx: SimContext): void {
  const { S: state, rngE } = ctx;
  // Counted anew for each household, so that those who moved in earlier the same day take up their
  // places.
  const occupants = occupantsByHome(state);
  // The second draw happens only if the first fails: 35% come alone, 32.5% as two and 32.5% as
  // three.
  const size = rngE.chance(0.35) ? 1 : rngE.chance(0.5) ? 2 : 3;
  const homeId = chooseHome(ctx, size, occupants);
  if (homeId === undefined) {
    state.growth.pressure++;
    return;
  }
  // Blocks are chosen with room for all, so this limit matters only for a house that holds fewer
  // than size; the household is then made smaller.
  const members = makeArrivingHousehold(ctx, homeId, Math.min(size, freePlaces(homeId, occupants)));
  state.growth.arrivalsToday += members.length;
  if (state.growth.lots[homeId]?.status === "abandoned") setLotStatus(ctx, homeId, "built");
  const why = openJobs(ctx.S) > 0 ? " looking for work" : "";
  addLog(ctx, members[0], `moved to ${neighbourhoodName(homeId)}${why}`);
  if (rngE.chance(0.35)) ctx.story("moved_in", { c: members[0], n: members.length });
}

/** A family prefers a house, and one that has not stood empty for long; someone alone mostly takes a flat. */
function chooseHome({ S: state, rngE }: SimContext, size: number, occupants: Map<string, number>): string | undefined {
  const homeIds = allHomeIds(state);
  const empty = homeIds.filter((id) => homeType(id) === "home" && !occupants.has(id) && !state.homes[id]?.boarded);
  // An abandoned house is taken only when no other is empty. Boarded ones were left out above.
  const house = empty.find((id) => buildingStatus(state, id) !== "abandoned") ?? empty.at(0);
  if (house !== undefined && (size >= 2 || rngE.chance(0.4))) return house;
  const blocks = homeIds.filter((id) => homeType(id) === "apartment" && freePlaces(id, occupants) >= size);
  // If no block has room, even someone who passed over the house gets it. The result is undefined
  // only when there is neither.
  return blocks.length > 0 ? rngE.pick(blocks) : house;
}

function freePlaces(homeId: string, occupants: Map<string, number>): number {
  return homeCapacity(homeId) - (occupants.get(homeId) ?? 0);
}

function loseResidents(ctx: SimContext): void {
  const { attract } = ctx.S.growth;
  // Rises from 0 at the threshold to 0.012 a day at an attractiveness of 0; at 0.19 it is 0.006
  // for each adult.
  const chance = (0.012 * (leavingBelow - attract)) / leavingBelow;
  const adults = adultsOf(ctx.S.citizens).filter((citizen) => isResident(citizen) && citizen.guardian === null);
  for (const citizen of adults) {
    // The list was made before the loop, so presence is checked at each person's turn, in case an
    // earlier departure has changed it.
    if (ctx.rngE.chance(chance) && isPresent(citizen)) moveAway(ctx, citizen, attract < 0.2 ? "air" : "work");
  }
}
