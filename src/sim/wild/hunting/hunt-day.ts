// A day of hunting: who is out, what they take, how the game recovers, and how tempting the park has become.

import { clamp } from "../../../core/math";
import { seasons } from "../../../core/time";
import { isResident } from "../../common/citizens-state";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import type { SimState } from "../../kernel/state";
import { proposeHuntingGrounds, proposePoliceStation } from "./hunt-bills";
import {
  changeParkHerd,
  changeTurkeys,
  huntHash,
  huntStore,
  isHunter,
  policeLot,
  seasonHuntFactor,
  shareFound,
  thinHerd,
} from "./hunt-rules";
import { ensureDeerQuota } from "./quota";
import { townPoachingCase } from "./town-poachers";
import { rutNews, visitingHunters } from "./visiting-hunters";

/** Dollars that a town hunter spends at the store in a day, by season. */
const dailySpend = [7, 4, 14, 7];

/**
 * The order matters. The store and the lease decide who is out, the quota must be set before deer
 * are taken, and the pressure to poach is worked out afterwards, from the tags and the herd that
 * the day has left.
 */
export function runHuntDay(ctx: SimContext): void {
  const { S: state } = ctx;
  const { hunt, wildlife } = state;
  const { day, season } = ctx.time();
  const store = huntStore(state);
  const { leased } = state.econ.timber;
  const activity = seasonHuntFactor[season] / seasonHuntFactor[seasons.autumn];

  // Keeps the first day on which the store was seen open. Closing resets it to 0, so a reopened
  // store starts counting afresh.
  hunt.storeDay = store ? hunt.storeDay || day : 0;
  hunt.hunters = townHunters(state, store !== null, leased);
  hunt.visitors = visitingHunters(ctx, store !== null, leased);
  pushCapped(hunt.visitHist, hunt.visitors, 28);
  ensureDeerQuota(ctx, true);

  // A visitor counts for 0.15 of a town hunter. Activity is 1 in autumn and a fraction of that in
  // the other seasons.
  const effort = (hunt.hunters + 0.15 * hunt.visitors) * activity;
  takeDeer(state, effort);
  thinHerd(wildlife, "rabbits", effort * 0.0008 * shareFound(wildlife.rabbits));
  changeTurkeys(hunt, -effort * 0.0006 * shareFound(hunt.turkeys));
  changeTurkeys(hunt, turkeyGrowth(state, season));
  hunt.spend = store ? hunt.hunters * dailySpend[season] : 0;
  // Closes 1.2% of the gap to 1 each day, so a herd of 0.7 gains 0.0036.
  changeParkHerd(hunt, 0.012 * (1 - hunt.parkHerd));

  hunt.poachLog = hunt.poachLog.filter((when) => day - when <= 28);
  hunt.kills = hunt.kills.filter((when) => day - when <= 14);
  hunt.pressure = hunt.hunters * temptation(state, leased) * activity;
  hunt.police = policeLot(state);
  // The stored pressure is not capped, but the chance is. In autumn, 32 hunters at a temptation of
  // 0.021 give 0.672, which counts as 0.45.
  if (huntHash(state, day, "poach", "go") < Math.min(0.45, hunt.pressure)) townPoachingCase(ctx, hunt.police);
  if (hunt.poacher && day > hunt.poacher.until) hunt.poacher = null;

  rutNews(ctx, store);
  proposePoliceStation(ctx, hunt.police);
  proposeHuntingGrounds(ctx, store, leased);
}

function townHunters(state: SimState, hasStore: boolean, leased: boolean): number {
  let hunters = 0;
  for (const citizen of state.citizens) {
    if (isResident(citizen) && citizen.age >= 16 && citizen.age <= 75 && isHunter(state, citizen)) hunters++;
  }
  // Open hunting grounds outweigh a lease: with both, the factor is 1.2 and not 0.8.
  const land = state.hunt.grounds ? 1.2 : leased ? 0.8 : 1;
  return Math.round(hunters * land * (hasStore ? 1 : 0.6));
}

/** Hunters stop when the tags are gone. */
function takeDeer({ hunt, wildlife }: SimState, effort: number): void {
  // Fractions of a deer carry over: two days at 0.586 make 1.17, which takes one deer and leaves
  // 0.17.
  hunt.killAcc += effort * 0.05 * shareFound(wildlife.deer);
  while (hunt.killAcc >= 1 && hunt.tagsLeft > 0) {
    hunt.killAcc--;
    hunt.tagsLeft--;
    thinHerd(wildlife, "deer", 0.011);
  }
  // Clears what is still owed, or it would be taken from next year's tags at once.
  if (hunt.tagsLeft <= 0) hunt.killAcc = 0;
}

function turkeyGrowth({ hunt: { turkeys }, wildlife: { habitat } }: SimState, season: number): number {
  if (season === seasons.autumn) return 0;
  if (season === seasons.winter) return -0.006 * turkeys;
  // Missing habitat figures count as 1, which gives room for 1.1. A flock above its room shrinks,
  // because the growth below turns negative.
  const room = clamp(0.35 + 0.5 * (habitat?.forest ?? 1) + 0.25 * (habitat?.meadow ?? 1), 0.1, 1.5);
  return 0.045 * turkeys * (1 - turkeys / room);
}

/** What one hunter adds to the chance of poaching in a day of autumn. */
function temptation({ hunt, wildlife }: SimState, leased: boolean): number {
  // A lease tempts hunters only while the town has no hunting grounds of its own.
  const nowhereToHunt = leased && !hunt.grounds ? 0.018 : 0;
  return 0.003 + nowhereToHunt + (hunt.tagsLeft <= 0 ? 0.012 : 0) + (wildlife.deer < 0.5 ? 0.006 : 0);
}
