// The stations and stores within the player's reach, and the pack and those stores counted as one stock.

import type { Chest } from "../../api/farm";
import type { Nearby, StoveStation } from "../../api/kitchen";
import { blockIds } from "../../core/blocks/registry";
import { tackleCount, takeTackle } from "../../core/fish/tackle-box";
import { planeLength } from "../../core/geometry";
import { tackleKindOf } from "../../core/items/labels";
import { chestCapacity, chestPrize } from "../../core/items/stores";
import type { World } from "../../core/world/world";
import { addUnits, chestUsed } from "../farm/stores";
import type { StoresGame } from "./kitchen-game";

const storeReach = 6;
const stationReach = 4.5;
const heightReach = 3;

export function nearbyStations(game: StoresGame, station?: StoveStation): Nearby {
  const { world, farm, player } = game;
  const nearby: Nearby = { bench: null, furnace: null, chests: [] };
  const [cellX, cellY, cellZ] = player.pos.map(Math.floor);

  function look(x: number, y: number, z: number): void {
    const block = world.get(x, y, z);
    const kind = block === blockIds.workbench ? "bench" : block === blockIds.furnace ? "furnace" : null;
    if (!kind && !isStoreBlock(world, x, y, z, block)) return;
    const d = planeLength(x + 0.5 - player.pos[0], z + 0.5 - player.pos[2]);
    if (kind) {
      if (d <= stationReach && d < (nearby[kind]?.d ?? Infinity)) nearby[kind] = { x, y, z, d };
    } else if (d > storeReach) {
      return;
    } else if (block === blockIds.chest || farm.isMine(x, z)) {
      nearby.chests.push(farm.chestAt(x, y, z));
    } else if (station?.home && game.larders.at(x, y, z)?.key === station.home.key) {
      nearby.chests.push(game.larders.fridge(station.home, x, y, z));
    }
  }

  for (let y = cellY - heightReach; y <= cellY + heightReach; y++) {
    for (let z = cellZ - storeReach; z <= cellZ + storeReach; z++) {
      for (let x = cellX - storeReach; x <= cellX + storeReach; x++) look(x, y, z);
    }
  }
  return nearby;
}

/** A tall fridge is one store, kept in its lower block. */
export function isStoreBlock(world: World, x: number, y: number, z: number, block = world.get(x, y, z)): boolean {
  if (block === blockIds.fridge) return world.get(x, y - 1, z) !== blockIds.fridge;
  return block === blockIds.chest || block === blockIds.pantry;
}

export function countNearby(game: StoresGame, { chests }: Nearby, item: string): number {
  if (tackleKindOf(item)) return tackleCount(game, item);
  return chests.reduce((units, chest) => units + (chest.items[item] ?? 0), game.farm.count(item));
}

export function prizeNearby({ farm }: StoresGame, { chests }: Nearby, item: string): number {
  return chests.reduce((units, chest) => units + chestPrize(chest, item), farm.prizeOf(item));
}

/** From the pack first, and ordinary units before prize ones. Answers how many there were to take. */
export function takeNearby(game: StoresGame, { chests }: Nearby, item: string, wanted: number): number {
  if (tackleKindOf(item)) return takeTackle(game, item, wanted);
  let taken = game.farm.take(item, wanted);
  for (const chest of chests) {
    const units = Math.min(chest.items[item] ?? 0, wanted - taken);
    if (units <= 0) continue;
    takeFromStore(game, chest, item, units);
    taken += units;
  }
  return taken;
}

/** Clears only the marks, and answers how many: the caller then takes the units. */
export function usePrizeNearby({ farm }: StoresGame, { chests }: Nearby, item: string, wanted: number): number {
  let cleared = farm.usePrize(item, wanted);
  for (const chest of chests) cleared += useStorePrize(chest, item, wanted - cleared);
  return cleared;
}

export function useStorePrize(chest: Chest, item: string, wanted: number): number {
  const held = chestPrize(chest, item);
  const cleared = Math.min(held, wanted);
  if (cleared > 0) chest.prize[item] = held - cleared;
  return cleared;
}

export function takeFromStore({ larders }: StoresGame, chest: Chest, item: string, units: number): void {
  addUnits(chest.items, item, -units);
  if (chest.prize[item]) chest.prize[item] = chestPrize(chest, item);
  if (chest.home) larders.took(chest, item, units);
}

export function addToStore(chest: Chest, item: string, units: number, prizeUnits = 0): void {
  // Marks that outlived their units would else pass to the new ones.
  if (prizeUnits > 0 || chest.prize[item]) chest.prize[item] = chestPrize(chest, item) + prizeUnits;
  addUnits(chest.items, item, units);
}

export function chestRoom(chest: Chest): number {
  return chestCapacity - chestUsed(chest);
}
