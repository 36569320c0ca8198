// Moving goods between the pack and an open store. Prize units go first, either way.

import type { GameApi } from "../../api/game";
import type { OpenStore } from "../../api/kitchen";
import { chestUnitWeight } from "../../core/items/stores";
import type { StoresGame } from "./kitchen-game";
import { addToStore, chestRoom, takeFromStore, useStorePrize } from "./nearby";

type MovingGame = StoresGame & Pick<GameApi, "connections">;

/**
 * Moves as many units as were asked for, fit and are held, and returns that number; zero means
 * nothing changed and nothing was noted.
 */
export function moveIntoStore(game: MovingGame, store: OpenStore, item: string, units: number): number {
  const { farm } = game;
  const chest = farm.chestAt(store.x, store.y, store.z);
  // The small allowance absorbs rounding: 0.3 of room at 0.1 a unit divides to just under 3, and
  // would otherwise fit only 2.
  const fitting = Math.floor(chestRoom(chest) / chestUnitWeight(item) + 1e-6);
  const moved = Math.min(units, fitting, farm.count(item));
  if (moved <= 0) return 0;
  // The marks come off while the units are still in the pack, and their number goes along to the
  // store.
  const prizeUnits = farm.usePrize(item, moved);
  farm.take(item, moved);
  addToStore(chest, item, moved, prizeUnits);
  noteMove(game, store, item, moved, "in");
  return moved;
}

export function moveOutOfStore(game: MovingGame, store: OpenStore, item: string, units: number): number {
  const { farm } = game;
  const chest = farm.chestAt(store.x, store.y, store.z);
  const moved = Math.min(units, chest.items[item] ?? 0, farm.fits(item));
  if (moved <= 0) return 0;
  const prizeUnits = useStorePrize(chest, item, moved);
  takeFromStore(game, chest, item, moved);
  farm.add(item, moved);
  // Adding goods and marking them are separate steps, so the prize units taken from the store are
  // marked again here.
  if (prizeUnits > 0) farm.addPrize(item, prizeUnits);
  noteMove(game, store, item, moved, "out");
  return moved;
}

function noteMove(game: MovingGame, store: OpenStore, item: string, qty: number, direction: "in" | "out"): void {
  // A home store never counts as owned here, even on the farmer's land.
  const owned = !store.home && game.farm.isMine(store.x, store.z);
  game.connections.note("store", { item, qty, kind: store.kind ?? "chest", direction, owned });
}
