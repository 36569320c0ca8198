// Offers for the sake of the air: trees to plant, a smaller herd, a week without fires.

import { ownValue } from "../../../core/json";
import { firstWord } from "../../../core/text";
import { simDay } from "../../../core/time";
import type { SimContext } from "../../kernel/context";
import { isReforesting } from "../market/import-prices";
import { price } from "../market/price";
import type { Offer } from "./board";
import { paidBy, townAsSponsor } from "./board";
import { pledgeDeadline } from "./contract-state";

export function townTreesOffer(ctx: SimContext): Offer | null {
  const { S: state, rngE } = ctx;
  const reforesting = isReforesting(ctx);
  // One reason is enough, but the reforestation programme also doubles the chance below from 0.25
  // to 0.5.
  const wantsTrees = reforesting || state.eco.forestRatio < 0.95 || state.gov.mayorParty === "green";
  if (!wantsTrees || !rngE.chance(reforesting ? 0.5 : 0.25)) return null;
  const trees = rngE.int(3, 12) * 5;
  // The rate follows the price of saplings so that the job still pays when they get dearer. At a
  // price of 5 a tree brings 7 + 3.5 = 10.5, so twenty trees bring 210 and the fine is 42.
  const reward = trees * (price(ctx, "sapling") * 1.4 + 3.5);
  return {
    kind: "plant_trees",
    qty: trees,
    ...paidBy(townAsSponsor),
    title: `Plant ${trees} trees`,
    desc:
      `The ${reforesting ? "West Ridge Reforestation Program" : "town"} pays farmers to plant trees anywhere on ` +
      "their land. Trees clean the air and cool the fields.",
    deadlineDay: simDay(ctx) + rngE.int(6, 10),
    reward,
    penalty: 0.2 * reward,
  };
}

/** The data centre plants trees when smog or its own lobbying makes it look bad. */
export function greenPledgeOffer(ctx: SimContext): Offer | null {
  const { S: state, rngE } = ctx;
  const { datacenter } = state.firms;
  // Only disclosed bills count, and a sum of either sign will do. The sums are looked up under the
  // firm's present name.
  const caughtLobbying = state.gov.bills.some((bill) => bill.disclosed && ownValue(bill.lobby, datacenter.name));
  if (datacenter.closed || !(hasBeenSmoggy(ctx) || caughtLobbying) || !rngE.chance(0.2)) return null;
  const trees = rngE.int(8, 16) * 5;
  return {
    kind: "plant_trees",
    qty: trees,
    ...paidBy(datacenter),
    // Every name that a data centre takes begins with its brand word.
    title: `${firstWord(datacenter.name)} Green Pledge: ${trees} trees`,
    desc:
      `${datacenter.name} will pay handsomely for trees to "offset" its footprint. ` +
      "Good money; whether it offsets anything is another question.",
    deadlineDay: simDay(ctx) + rngE.int(7, 12),
    reward: 13 * trees,
    penalty: 3 * trees,
  };
}

export function herdOffer(ctx: SimContext): Offer | null {
  const { S: state, rngE } = ctx;
  const { cows } = state.farm;
  const methaneMatters = ctx.hasLaw("methane_levy") || state.atm.bg.ch4 > 2.2;
  // Below six cows there is too little to cut. At six the limit is 4, so the smallest reward is 2
  // * 70 + 40 = 180.
  if (cows < 6 || !methaneMatters || !rngE.chance(0.3)) return null;
  const limit = Math.floor(0.7 * cows);
  // The same number goes into required, the text and the deadline, which must agree. Five days
  // offered on day 10 give a deadline of 16.
  const days = rngE.int(4, 7);
  return {
    kind: "reduce_herd",
    qty: limit,
    maxCows: limit,
    required: days,
    ...paidBy(townAsSponsor),
    title: `Keep your herd at ${limit} or fewer`,
    desc: `Methane is climbing. Keep no more than ${limit} cows for ${days} days (sell or don't replace them).`,
    deadlineDay: pledgeDeadline(simDay(ctx), days),
    reward: (cows - limit) * 70 + 40,
    penalty: 40,
  };
}

export function burnBanOffer(ctx: SimContext): Offer | null {
  const { S: state, rngE } = ctx;
  if (!(state.weather.drought > 0.45 || hasBeenSmoggy(ctx)) || !rngE.chance(0.25)) return null;
  // Drawn once and used for the title, the quantity, the deadline and the reward, so that they
  // match. Five days pay 35 + 40 = 75.
  const days = rngE.int(4, 7);
  return {
    kind: "no_burn",
    qty: days,
    ...paidBy(townAsSponsor),
    title: `No burning for ${days} days`,
    desc: "Burn bans help during dry, smoky weeks. Pledge not to burn anything on your farm.",
    deadlineDay: pledgeDeadline(simDay(ctx), days),
    reward: 35 + 8 * days,
    penalty: 30,
  };
}

/**
 * The data centre's pledge and the burn ban share this threshold, so changing it moves both
 * offers.
 */
function hasBeenSmoggy(ctx: SimContext): boolean {
  return ctx.S.stats.smogDays14 >= 2;
}
