// What the buttons of the stand, the market counter and the yards do. The town's market sets the price and moves the
// money; here the goods move, and the hauling share and the prize bonus are booked.

import type { RayHit } from "../../api/player";
import type { BizOptions, StandKind } from "../../api/windows";
import { distanceToRect, inRect } from "../../core/geometry";
import { countedItem, itemNoun } from "../../core/items/counted";
import { resourceGoods } from "../../core/items/imported-goods";
import { itemDefs } from "../../core/items/registry";
import { ownValue } from "../../core/json";
import { formatCents, formatMoney } from "../../core/text";
import { fixedBuilding } from "../../core/valley/buildings";
import type { GameContext } from "../state";
import { payFirm, payPlayer, toCents } from "./payments";
import { truckWithin } from "./vehicles";

const resourceYards = ["lumbermill", "powerplant", "westridge", "lumen"];
const haulingLabel = "hauling from the farm";
/** A prize unit fetches this much more than an ordinary one. */
const prizePremium = 0.5;
/** Two leaves do not sell for "$0". */
const leastInWholeDollars = 10;

export function standWhere({ x, z }: RayHit): StandKind {
  return inRect(fixedBuilding("supermarket"), x, z) ? "market" : "farm";
}

export function yardNear({ player }: GameContext): string | null {
  const [x, , z] = player.pos;
  const near = (id: string) => {
    const yard = fixedBuilding(id);
    return distanceToRect(yard, x, z) < 9 || Math.hypot(yard.door[0] - x, yard.door[1] - z) < 12;
  };
  return resourceYards.find(near) ?? null;
}

export function openMarketIfNear(game: GameContext): void {
  const yard = yardNear(game);
  if (yard) game.windows.openYard(yard);
  else if (game.farm.isMine(game.player.pos[0], game.player.pos[2])) game.openMarket("sell");
  else if (inRect(fixedBuilding("supermarket"), game.player.pos[0], game.player.pos[2]))
    game.openMarket("sell", "market");
  else game.hud.message("The farm stand is back on your farm.");
}

export function openBiz(game: GameContext, options?: BizOptions): void {
  if (!game.farmerContext) return;
  game.tools.reset();
  game.mouse.buttons = 0;
  game.windows.openBizWindow(options);
}

export function sell(game: GameContext, item: string, asked: number, haulShare = 0): void {
  const { farm, sim } = game;
  const held = farm.count(item);
  const qty = Math.min(asked, held);
  if (qty <= 0) return;
  const sale = sim.market.sell(item, qty);
  if (!sale.ok) return game.hud.message(sale.reason || "Could not sell");

  const hauling = toCents(sale.money * haulShare);
  payFirm(sim, sale.buyerId, haulingLabel, hauling);
  // Prize units are the last to go.
  const prize = itemDefs[item]?.cat === "food" ? Math.max(0, qty - (held - farm.prizeOf(item))) : 0;
  const bonus = toCents((sale.money / qty) * prize * prizePremium * (1 - haulShare));
  payPlayer(sim, bonus);

  const net = sale.money - hauling + bonus;
  farm.take(item, qty);
  for (const guide of [game.firstDay, game.connections]) guide.note("sold", { item, qty, money: net });
  lowerMissingRifle(game, item);
  const goods = `${countedItem(qty, item)}${prize > 0 ? ` (${prize} prize)` : ""}`;
  reportSale(game, sale.buyer ? `${goods} to ${sale.buyer}` : goods, net, hauling);
}

/** Sells from the pack, and then from the truck's bed if it is parked close by. */
export function sellResource(game: GameContext, item: string, asked: number, haulShare = 0): void {
  const { farm, sim, truck } = game;
  const inTruck = truckWithin(game, 24) ? (truck.cargo[item] ?? 0) : 0;
  const qty = Math.min(asked, farm.count(item) + inTruck);
  if (qty <= 0) return;
  const sale = sim.market.sell(item, qty);
  if (!sale.ok) return game.hud.message(sale.reason || "They won't buy that.");

  const fromPack = Math.min(qty, farm.count(item));
  farm.take(item, fromPack);
  truck.unload(item, qty - fromPack);
  const hauling = toCents(sale.money * haulShare);
  payFirm(sim, ownValue(resourceGoods, item)?.buyer, haulingLabel, hauling);
  reportSale(game, `${countedItem(qty, item)} to ${sale.buyer || "the yard"}`, sale.money - hauling, hauling);
}

export function disposeItem(game: GameContext, item: string, asked = Infinity): void {
  const { farm, hud } = game;
  const qty = Math.min(farm.count(item), Math.floor(asked));
  if (!(qty > 0)) return;
  const result = game.sim.market.dispose(item, qty);
  if (result.ok) {
    farm.take(item, qty);
    hud.message(`Paid $${result.fee.toFixed(2)} to ${result.hauler} to haul away ${countedItem(qty, item)}.`);
  } else {
    hud.message(result.reason || "Could not get rid of it");
    game.audio.play("deny");
  }
}

export function sellCow(game: GameContext, cowId: number): void {
  const cow = game.farm.cows.find(({ id }) => id === cowId);
  if (!cow) return;
  const sale = game.farm.sellCow(cow, game.sim);
  if (!sale) return game.hud.message("The butcher isn't buying today.");
  game.hud.message(`${cow.name} went to the butcher: ${sale.beef} beef, ${formatMoney(sale.money)}`);
  game.audio.play("coin");
}

/** Throws all of an item on the ground ahead. */
export function dropStack(game: GameContext, item: string | null): void {
  const { farm, hud, player } = game;
  if (!item) return hud.message("Nothing in your hand to drop.");
  const count = farm.count(item);
  if (count <= 0) return hud.message(`You have no ${itemNoun(item, 0)} to drop.`);

  const [x, y, z] = player.pos;
  const [aheadX, aheadZ] = [Math.sin(player.yaw), -Math.cos(player.yaw)];
  const drop = game.drops.spawn(item, count, x + 1.2 * aheadX, y + 1.1, z + 1.2 * aheadZ);
  if (!drop) return;
  Object.assign(drop, { vx: 2.5 * aheadX, vy: 2, vz: 2.5 * aheadZ, dropped: true });
  drop.prize = (drop.prize ?? 0) + farm.usePrize(item, count);
  farm.take(item, count);
  lowerMissingRifle(game, item);
  const them = count === 1 ? "it" : "them";
  hud.message(`Dropped ${countedItem(count, item)}. Walk away and come back to pick ${them} up again.`, 4);
  game.audio.play("click");
}

function reportSale(game: GameContext, what: string, net: number, hauling: number): void {
  game.farm.stats.earned += net;
  const text = net < leastInWholeDollars ? formatCents : formatMoney;
  game.hud.message(`Sold ${what} for ${text(net)}${hauling > 0 ? ` (after ${text(hauling)} hauling)` : ""}`);
  game.audio.play("coin");
}

function lowerMissingRifle({ farm, hunting }: GameContext, item: string): void {
  if (item === "rifle" && farm.count(item) <= 0) hunting.drawn = false;
}
