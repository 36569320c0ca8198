// Buying at the stand: the market takes the money, and each kind of purchase is delivered in its own way.

import { formatMoney } from "../../core/text";
import { drivewayPose, skiffBerth } from "../../core/valley/layout";
import type { GameContext } from "../state";

/**
 * Refusals come before the market is asked, because its buy takes the money. After that nothing
 * may fail, or the player would have paid for nothing.
 */
export function buy(game: GameContext, item: string, asked: number): void {
  const { truck, hud } = game;
  // Gas is cut to the whole units that still fit: with 12.4 free, asking for 20 buys 12. A tank
  // with less than one unit free gives 0, which refusalOf turns away.
  const qty = item === "gas" ? Math.min(asked, Math.floor(truck.tank - truck.fuel)) : asked;
  const refusal = refusalOf(game, item, qty);
  if (refusal) return hud.message(refusal);
  const purchase = game.sim.market.buy(item, qty);
  if (!purchase.ok) return hud.message(purchase.reason || "Not enough money");

  if (item === "truck") {
    deliverTruck(game);
  } else if (item === "skiff") {
    deliverSkiff(game);
  } else {
    deliverGoods(game, item, qty);
    hud.message(`Bought ${qty} × ${game.itemLabel(item)} for ${formatMoney(purchase.cost)}`);
  }
  game.audio.play("coin");
}

/**
 * For gas, owning a truck settles it; the skiff's hint is only for players without one.
 */
function refusalOf({ truck, boat }: GameContext, item: string, qty: number): string | null {
  if (item === "truck" && truck.owned) return "You already own a truck.";
  if (item === "skiff" && boat.owned) return "You already own a skiff.";
  if (item !== "gas") return null;
  if (truck.owned) return qty > 0 ? null : "The tank is full.";
  return boat.owned
    ? "The skiff fills up at the harbor pump when you set out from the slipway."
    : "You need a truck first.";
}

function deliverTruck({ truck, hud }: GameContext): void {
  truck.owned = true;
  truck.fuel = 30;
  truck.place(drivewayPose.x, drivewayPose.z, drivewayPose.yaw);
  hud.message("Your pickup is parked in the farm driveway. Walk up to it and press E.", 5);
}

function deliverSkiff({ boat, hud }: GameContext): void {
  boat.owned = true;
  boat.fuel = boat.tank;
  boat.place(skiffBerth.x, skiffBerth.z, skiffBerth.yaw);
  hud.message(
    "Your skiff is tied up at the pier beside the harbor slipway in Dazediraz Shores, with a full tank. Walk out to it on the pier and press E.",
    6,
  );
}

function deliverGoods(game: GameContext, item: string, qty: number): void {
  const { farm, truck } = game;
  if (item === "calf") {
    // Each calf is added singly, but the purchase is reported once whatever the quantity.
    for (let calf = 0; calf < qty; calf++) farm.addCow();
    game.sim.report({ type: "cow_bought" });
  } else if (item === "mask" || item === "filter") {
    // A filter leaves the ownership as it was, while a mask grants it. Both set the filter to 100
    // rather than adding to it.
    farm.mask.owned ||= item === "mask";
    farm.mask.filter = 100;
  } else if (item === "gas") {
    truck.fuel = Math.min(truck.tank, truck.fuel + qty);
  } else {
    // The first of its kind has no entry yet and starts from 0.
    farm.inv[item] = (farm.inv[item] ?? 0) + qty;
  }
}
