// A household's fridge over the days: filled on its shopping day, eaten down on every one. Nothing runs meanwhile;
// the fridge catches up whenever it is opened.

import type { Chest } from "../../../api/farm";
import type { Household } from "../../../api/kitchen";
import { pairHashU32 } from "../../../core/hash";
import { itemDefs } from "../../../core/items/registry";
import { ownValue } from "../../../core/json";
import { wrapIndex } from "../../../core/math";
import { hourOfDay, weekdayNames } from "../../../core/time";
import { hasTrait } from "../../../core/valley/business-traits";
import { shoppingBasket } from "./basket";
import { householdKeyOf, isCitizen } from "./household";
import type { LardersGame } from "./larders-game";
import { isFridgeStaple } from "./shared-staples";

interface Grocer {
  id: string;
  name: string;
}

/** A fridge that nobody has looked into is taken to have stood this many days. */
const unseenDays = 8;
const longestCatchUpDays = 14;
/** The shopping is in the fridge from this hour on. */
const homeFromShopping = 17.5;
const shoppingDaysKept = 4;
const unpricedDollars = 3;

export function claimFridge(chest: Chest, home: Household, today: number): void {
  if (chest.home === home.key) return;
  Object.assign(chest, { home: home.key, day: today - unseenDays, shop: today - unseenDays, taken: 0, where: null });
}

export function catchUpFridge(game: LardersGame, chest: Chest, home: Household): void {
  const today = game.sim.time.day;
  const eatThrough = (last: number) => {
    const eaten = chest.day ?? today - unseenDays;
    for (let day = Math.max(eaten, last - longestCatchUpDays) + 1; day <= last; day++) eatForDay(chest, home, day);
    chest.day = Math.max(eaten, last);
  };
  const shoppingDay = lastShoppingDay(game, home, chest.shop ?? today - unseenDays);
  if (shoppingDay !== null) {
    eatThrough(shoppingDay);
    const grocer = findGrocer(game);
    if (grocer) restock(game, chest, home, shoppingDay, grocer);
    chest.shop = shoppingDay;
  }
  eatThrough(today);
}

/** Whoever is seen at a grocer's fills the fridge that day too. */
export function noteShoppers(game: LardersGame): void {
  const { sim, farm } = game;
  const { day } = sim.time;
  for (const citizen of sim.citizens) {
    if (citizen.state !== "shopping" || citizen.commuter || !citizen.homeId || !isGrocer(game, citizen.locationId))
      continue;
    const key = householdKeyOf(game, citizen);
    const days = ownValue(farm.larder.shopped, key) ?? [];
    if (!days.includes(day)) farm.larder.shopped[key] = [...days, day].slice(-shoppingDaysKept);
  }
}

/** Staples are not billed: the household finds them gone, and buys more by itself. */
export function billTaken({ sim }: LardersGame, chest: Chest, item: string, units: number): void {
  if (!chest.home || units <= 0 || isFridgeStaple(item)) return;
  const price = sim.market.price(item);
  chest.taken = (chest.taken ?? 0) + units * (price > 0 ? price : unpricedDollars);
}

export function fridgeNote({ where, whereDay = -Infinity }: Chest, today: number): string {
  if (!where) return "Nothing in here but a box of baking soda.";
  const age = today - whereDay;
  const when =
    age <= 0
      ? "this evening"
      : age === 1
        ? "yesterday"
        : age < 7
          ? `on ${weekdayNames[wrapIndex(whereDay - 1, 7)]}`
          : "last week";
  return `Brought home from ${where} ${when}.`;
}

function lastShoppingDay({ sim, farm }: LardersGame, home: Household, after: number): number | null {
  const today = sim.time.day;
  const seen = ownValue(farm.larder.shopped, home.key) ?? [];
  const latest = hourOfDay(sim.time) >= homeFromShopping ? today : today - 1;
  for (let day = latest; day > Math.max(after, today - longestCatchUpDays); day--) {
    if (wrapIndex(day, 7) === home.dow || seen.includes(day)) return day;
  }
  return null;
}

function isGrocer({ sim }: LardersGame, placeId: string): boolean {
  return placeId === "supermarket" || hasTrait(ownValue(sim.lots, placeId)?.use, "groceries");
}

function findGrocer(game: LardersGame): Grocer | null {
  for (const id of ["supermarket", ...Object.keys(game.sim.lots)]) {
    const firm = game.sim.firms[id];
    if (firm && !firm.closed && isGrocer(game, id)) return { id, name: firm.name };
  }
  return null;
}

/** It only tops up, and the household pays for what the player took. */
function restock({ sim }: LardersGame, chest: Chest, home: Household, day: number, grocer: Grocer): void {
  for (const [item, units] of shoppingBasket(home, day)) chest.items[item] = Math.max(chest.items[item] ?? 0, units);
  chest.where = grocer.name;
  chest.whereDay = day;
  const payer = home.adults
    .filter(isCitizen)
    .sort((a, b) => b.savings - a.savings)
    .at(0);
  if (payer && chest.taken) sim.payGrocer(payer.id, grocer.id, chest.taken);
  chest.taken = 0;
}

function eatForDay({ items, prize }: Chest, home: Household, day: number): void {
  const whim = (item: string) => pairHashU32(day, item.length) % 3;
  const food = Object.keys(items)
    .filter((item) => !isFridgeStaple(item) && (items[item] ?? 0) > 0)
    .sort((a, b) => larderEatClass(a) - larderEatClass(b) || whim(a) - whim(b));
  let hunger = Math.max(1, Math.round(0.4 * home.people.length));
  for (const item of food) {
    const held = items[item] ?? 0;
    const left = Math.max(0, held - hunger);
    hunger -= held - left;
    if (left > 0) {
      items[item] = left;
      if (prize[item]) prize[item] = Math.min(prize[item], left);
      return;
    }
    delete items[item];
    delete prize[item];
  }
}

/** What keeps longest is eaten last. */
function larderEatClass(item: string): number {
  if (item === "cheese") return 4;
  if (item === "beef" || item === "venison") return 2;
  return itemDefs[item]?.cat === "food" ? 1 : 0;
}
