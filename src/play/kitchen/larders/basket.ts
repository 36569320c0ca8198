// What a household brings home from a week's shopping, beside the staples that the town itself keeps for it.
// The same household buys the same on the same day, however often that is asked.

import type { Household } from "../../../api/kitchen";
import type { Citizen } from "../../../api/people";
import { fnv1a, pairHash } from "../../../core/hash";
import { itemDefs } from "../../../core/items/registry";
import { clamp, totalOf, wrapIndex } from "../../../core/math";
import { regularOf } from "../../../core/people/regulars";
import { daysPerSeason, daysPerYear } from "../../../core/time";
import { isCitizen } from "./household";

/** From spring to winter. */
const seasonProduce = [["strawberry"], ["tomato", "strawberry"], ["apple", "pumpkin"], ["apple"]];
const seasonDishes = [
  ["pancakes", "tomato_soup", "bread"],
  ["tomato_soup", "succotash", "strawberry_tart"],
  ["pumpkin_soup", "corn_chowder", "apple_pie"],
  ["corn_chowder", "pumpkin_pie", "venison_stew"],
];

export function shoppingBasket(home: Household, day: number): Map<string, number> {
  // A fridge that is first opened in the town's first week was filled before day 1.
  const season = Math.floor(wrapIndex(day - 1, daysPerYear) / daysPerSeason);
  const draw = (number: number) => pairHash((fnv1a(home.key) + day) >>> 0, number);
  const citizens = home.adults.filter(isCitizen);
  const children = home.people.length - home.adults.length;
  const size = clamp(home.adults.length + 0.6 * children, 1, 4);
  const rich = home.villain || citizens.some((adult) => adult.savings > 6000);
  const savings = totalOf(citizens.map((adult) => adult.savings));
  const poor = !home.villain && (citizens.some((adult) => adult.foodInsecure > 0) || savings < 150);

  const basket = new Map<string, number>();
  const buy = (item: string, units: number) => units > 0 && basket.set(item, (basket.get(item) ?? 0) + units);
  buy("cheese", rich ? 2 : Number(draw(1) < (poor ? 0.25 : 0.6)));
  for (const item of seasonProduce[season]) {
    buy(item, poor ? Number(draw(2) < 0.5) : 2 + Math.floor(size / 2) + Number(draw(item.length) < 0.3));
  }
  buy("beef", rich ? 2 : Number(!poor && draw(3) < 0.55));
  if (citizens.some((adult) => adult.hunter)) buy("venison", 1 + Number(draw(4) < 0.5));
  if (!poor || draw(5) < 0.5) {
    const favourite = favouriteFood(citizens);
    buy(favourite && draw(6) < 0.7 ? favourite : seasonDishes[season][Math.floor(3 * draw(7))], 1);
  }
  return basket;
}

/** That of the first regular among them. */
function favouriteFood(adults: readonly Citizen[]): string | undefined {
  const regular = adults.map(regularOf).find(Boolean);
  return regular && [...regular.loves, ...regular.likes].find((item) => itemDefs[item]?.cat === "food");
}
