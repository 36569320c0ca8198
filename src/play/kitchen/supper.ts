// Supper at the farmhouse: whether the guest is at the table, what there is to serve, and the plates.

import type { EntitiesApi } from "../../api/entities";
import type { KitchenApi } from "../../api/kitchen";
import type { Citizen } from "../../api/people";
import type { SimApi } from "../../api/sim";
import type { Stance } from "../../api/spots";
import { itemDefs } from "../../core/items/registry";
import { ownValue } from "../../core/json";
import { hourOfDay } from "../../core/time";
import type { DishLook } from "./food-looks";
import { dishLooks } from "./food-looks";
import type { KitchenGame, StoresGame } from "./kitchen-game";
import { countNearby, nearbyStations, prizeNearby, takeNearby, usePrizeNearby } from "./nearby";

/** A guest is still at the table this long after supper's end. */
const lingerHours = 0.2;
/**
 * Stands in for a dish that has no look of its own.
 */
const plainPlate: DishLook = { model: "dish_plate", colour: [0.8, 0.7, 0.5] };

/**
 * With no supper planned, the day is undefined and matches no date, so the answer is null. The
 * start is not checked: a guest who is already at the farmhouse at leisure counts before supper
 * begins. A supper at 18 for 2 hours holds the guest until 20.2.
 */
export function guestNow({ supper, time, citizens }: Pick<SimApi, "supper" | "time" | "citizens">): Citizen | null {
  if (supper?.day !== time.day || hourOfDay(time) > supper.at + supper.len + lingerHours) return null;
  for (const citizen of citizens) {
    // The first citizen with the id settles the answer, and the rest of the list is not looked at.
    if (citizen.id === supper.cid)
      return citizen.locationId === "farmhouse" && citizen.state === "leisure" ? citizen : null;
  }
  return null;
}

export function supperFood(game: StoresGame): ReturnType<KitchenApi["supperFood"]> {
  const nearby = nearbyStations(game);
  const stocks = [game.farm.bag, ...nearby.chests.map((chest) => chest.items)];
  // The set gives an item that lies in both the bag and a chest a single row. Each row holds the
  // item, its count and its prize count, with the most filling food first.
  return [...new Set(stocks.flatMap((stock) => Object.keys(stock)))]
    .filter((item) => itemDefs[item]?.cat === "food" && countNearby(game, nearby, item) > 0)
    .sort((a, b) => (itemDefs[b]?.eat ?? 0) - (itemDefs[a]?.eat ?? 0))
    .map((item) => [item, countNearby(game, nearby, item), prizeNearby(game, nearby, item)]);
}

export function takeFood(game: StoresGame, item: string): { prize: boolean } | null {
  const nearby = nearbyStations(game);
  // Checked before anything is used up, so a null answer leaves the stores and the prizes as they
  // were.
  if (countNearby(game, nearby, item) <= 0) return null;
  const prize = usePrizeNearby(game, nearby, item, 1) > 0;
  takeNearby(game, nearby, item, 1);
  return { prize };
}

export function drawSupperPlates({ sim, townsfolk }: KitchenGame, ents: EntitiesApi): void {
  const dish = sim.supper?.served;
  // The seats are asked for once a dish is served and the guest is there; if any of these is
  // missing, no plate is drawn.
  const seats = dish && guestNow(sim) && townsfolk.supperSeats();
  if (!dish || !seats) return;
  const look = ownValue(dishLooks, dish) ?? plainPlate;
  drawPlate(ents, seats.guest, look);
  if (seats.host) drawPlate(ents, seats.host, look);
}

function drawPlate(ents: EntitiesApi, { x, y, z, yaw }: Stance, { model, colour }: DishLook): void {
  // The plate goes 0.72 in front of the seat: at yaw 0 that is straight along z. It is turned half
  // round to face the sitter.
  ents.add(model, x + 0.72 * Math.sin(yaw), y + 0.86, z + 0.72 * Math.cos(yaw), yaw + Math.PI, 0, 0, 1, colour);
}
