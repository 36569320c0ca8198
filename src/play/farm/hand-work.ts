// The hired hands' work by the hour: the milker's morning round, the seller's afternoon at the market, and the word
// about wages at midnight. The field hands work step by step instead, in `field-work/`.

import type { FarmSim } from "../../api/farm";
import type { CrewMember } from "../../api/growth";
import { countedItem, itemNoun } from "../../core/items/counted";
import { standGoods, standSupplies } from "../../core/items/stand-goods";
import { counted, firstWord } from "../../core/text";
import { hoursPerDay } from "../../core/time";
import { isCalf } from "./cow-walk";
import type { FarmState } from "./farm-state";
import { feedCow, milkCow } from "./herd";
import { defaultKeep, standUnusableBelow } from "./stand-plan";

/**
 * An hour after `herdHour` marks the cows ready for milking.
 */
const milkingHour = 7;
const sellingHour = 15;
/** The milker tops the trough up once it holds less than the first. */
const troughLow = 4;
const troughFull = 6;

/** Answers the notes for the player, each without its full stop. */
export function crewHour(
  farm: FarmState,
  hour: number,
  crew: readonly CrewMember[],
  sim: FarmSim,
  absHour: number | null,
): string[] {
  // Wages are told at hour 0 even when the crew is empty, because they come from the receipts.
  const notes = hour === 0 ? wageNotes(sim, absHour) : [];
  for (const hand of crew) {
    if (hand.role === "milker" && hour === milkingHour) notes.push(...milkingRound(farm, hand, sim));
    if (hand.role === "seller" && hour === sellingHour) notes.push(...marketTrip(farm, hand, sim));
  }
  return notes;
}

function wageNotes(sim: FarmSim, absHour: number | null): string[] {
  // The given hour decides when there is one, so an hour caught up late still finds its own day:
  // 48 gives day 2. Without it, the day before the current one is used.
  const dayEnded = absHour === null ? sim.time.day - 1 : Math.floor(absHour / hoursPerDay);
  return sim.farmhands.receipts
    .filter(({ day }) => day === dayEnded)
    .map(({ name, paid, net, tax, gross }) =>
      paid
        ? `${name} received $${net.toFixed(2)} after $${tax.toFixed(2)} tax from your $${gross.toFixed(2)} nightly wage payment`
        : `${name} could not be paid tonight; no wage or tax was credited`,
    );
}

function milkingRound(farm: FarmState, milker: CrewMember, sim: FarmSim): string[] {
  // The feed used is measured as the drop in stock, which covers both the cows fed by hand and the
  // trough.
  const feedBefore = farm.count("feed");
  let milk = 0;
  for (const cow of farm.cows) {
    // `hunger` runs from 0, starving, to 1, full. Feeding comes before milking because `milkCow`
    // gives 2 above 0.5 and otherwise 1: a cow at 0.4 that gets feed gives 2.
    if (cow.hunger < 0.6) feedCow(farm, cow);
    // The extra unit is drawn only for a cow that is milked; a skill of 1 gives a chance of 35%.
    if (cow.milkReady && !isCalf(cow)) milk += milkCow(cow) + (farm.rng.chance(0.35 * milker.skill) ? 1 : 0);
  }
  // A trough at 3 asks for 3 feed, and one at 4 is left alone. Only what the stock could give is
  // added.
  if (farm.trough < troughLow) farm.trough += farm.take("feed", troughFull - farm.trough);
  const feed = feedBefore - farm.count("feed");
  farm.add("milk", milk);
  sim.logHandWork(milker.cid, milk + feed);

  const name = firstWord(milker.name);
  const notes: string[] = [];
  if (milk > 0 || feed > 0) notes.push(`${name} milked ${milk}${feed > 0 ? ` and fed the herd (${feed} feed)` : ""}`);
  // Judged after the round, so a cow that was fed no longer counts. An empty stock alone is not
  // mentioned while no cow is below 0.4.
  if (farm.count("feed") <= 0 && farm.cows.some((cow) => cow.hunger < 0.4)) notes.push(`${name} says the feed is gone`);
  return notes;
}

function marketTrip(farm: FarmState, seller: CrewMember, sim: FarmSim): string[] {
  const name = firstWord(seller.name);
  // Comes before any trade, so a worn stand costs the whole trip: nothing is sold or bought, and
  // no work is logged.
  if (farm.workJobs.stand.condition < standUnusableBelow) {
    return [
      `${name} cannot use the worn farm stand. Put two logs in the farmhouse chest for a field hand to repair it`,
    ];
  }
  const { units, money } = sellSurplus(farm, sim);
  const { bought, cost, short } = buySupplies(farm, sim);
  // Counts the sales in full; what the supplies cost is not taken off.
  farm.stats.earned += money;
  // `bought` has one entry for each kind of supply, so ten units of one kind add 1 here, while
  // goods sold count by the unit.
  sim.logHandWork(seller.cid, units + bought.length);

  const notes: string[] = [];
  if (units > 0) notes.push(`${name} sold ${counted(units, "good")} at Harvest Market for $${Math.round(money)}`);
  if (bought.length > 0) notes.push(`${name} bought ${bought.join(", ")} for $${Math.round(cost)}`);
  if (short.length > 0) notes.push(`${name} couldn't afford all the ${short.join(", ")} (wages come first)`);
  return notes;
}

function sellSurplus(farm: FarmState, { market }: FarmSim): { units: number; money: number } {
  let units = 0;
  let money = 0;
  for (const good of standGoods) {
    // The larger of the two reserves stays. With 20 in stock, 5 to keep and 8 reserved as food, 12
    // are offered. A planned keep of 0 is respected, as only a missing one takes the default.
    const surplus = farm.count(good) - Math.max(farm.standPlan.keep[good] ?? defaultKeep, farm.foodReserve(good));
    const sale = surplus > 0 ? market.sell(good, surplus) : null;
    if (!sale?.ok) continue;
    // Taken only after the market has agreed, so a refused good stays in stock.
    units += farm.take(good, surplus);
    money += sale.money;
  }
  return { units, money };
}

/** Never spends the money that tonight's wages need. */
function buySupplies(farm: FarmState, sim: FarmSim): { bought: string[]; cost: number; short: string[] } {
  // The wages of all the farmhands are set aside, not just the seller's.
  const wages = sim.farmhands.hands.reduce((sum, hand) => sum + hand.wage, 0);
  const bought: string[] = [];
  const short: string[] = [];
  let cost = 0;
  for (const supply of standSupplies) {
    const wanted = (farm.standPlan.buy[supply] ?? 0) - farm.count(supply);
    if (wanted <= 0) continue;
    const price = sim.market.price(supply);
    // With $100, wages of $60 and a price of $8, $40 is free and buys 5 of 10 wanted. When the
    // money is below the wages the result is negative, and the next line buys nothing.
    const units = price > 0 ? Math.min(wanted, Math.floor((sim.player.money - wages) / price)) : 0;
    const purchase = units > 0 ? sim.market.buy(supply, units) : null;
    if (purchase?.ok) {
      farm.add(supply, units);
      cost += purchase.cost;
      bought.push(countedItem(units, supply));
    }
    // A part purchase is listed both as bought and as short. A supply without a price, or one that
    // the market refused, is listed as short too.
    if (!purchase?.ok || units < wanted) short.push(itemNoun(supply, 0));
  }
  return { bought, cost, short };
}
