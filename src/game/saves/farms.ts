// The player's four farms: switching, starting, renaming and deleting. Nothing leaves a farm before it is saved.

import type { FarmSlot } from "../../api/save";
import { settleSaves, trackDesktopOperation } from "../../app/page/save-requests";
import type { GameContext } from "../state";
import { noteLastSeed } from "./last-seed";
import { pageStorage } from "./page-storage";
import { saveToLeave, writeFarmList } from "./saving";
import { defaultFarmName, farmSlots, nextSlotKey, nextStamp, readFarm, slotKey, tidyFarmName } from "./slots";

export function farmList(game: GameContext): FarmSlot[] {
  return farmSlots.map((n) => ({ ...game.farms.meta[n], n, cur: n === game.saveSlot && game.hasValley }));
}

/** Another farm is another valley, so the page reloads into it. False when a save failed and the page stays. */
export async function playFarm(game: GameContext, slot: number): Promise<boolean> {
  if (game.playing && slot === game.saveSlot) {
    game.closeUI();
    return true;
  }
  if (game.playing && !(await saveToLeave(game))) {
    game.hud.message("Could not save. Stay here and retry before switching farms.", 7);
    return false;
  }
  game.farms.last = slot;
  await writeFarmList(game).inFile;
  if (game.desktop && !(await settleSaves(game.saveStore))) {
    game.showDesktopError("Could not save the farm list. Retry before switching farms.");
    return false;
  }
  // Else the page would first shape this farm's valley once more.
  const next = await readFarm(game.saveStore, slot).catch(() => null);
  if (next) noteLastSeed(pageStorage, next.seed);
  try {
    sessionStorage.setItem(nextSlotKey, String(slot));
  } catch {
    // The list's `last` still names the slot; the player only passes the title screen.
  }
  game.quitting = true;
  location.reload();
  return true;
}

/** The second half of a double click is ignored: it would start over on the farm that the first has just made. */
export async function newFarm(game: GameContext, slot: number, name: string): Promise<void> {
  if (game.saving.newFarmPending) return;
  game.saving.newFarmPending = true;
  try {
    await startFarmIn(game, slot, name);
  } finally {
    game.saving.newFarmPending = false;
  }
}

async function startFarmIn(game: GameContext, slot: number, name: string): Promise<void> {
  const refusal = await readFarm(game.saveStore, slot).then(
    (record) => record && "That farm slot already has a save. Choose an empty slot.",
    () => "That slot contains a save that needs recovery. It has been kept.",
  );
  if (refusal) return game.hud.message(refusal, 6);
  if (game.playing && slot !== game.saveSlot && !(await saveToLeave(game))) {
    return game.hud.message("Could not save. Stay here and retry before starting another farm.", 7);
  }

  game.farms.meta[slot] = { name: tidyFarmName(name) || defaultFarmName(slot) };
  game.farms.last = slot;
  writeFarmList(game);
  game.saveSlot = slot;
  await game.newWorld(true);
  game.save();
}

export async function deleteFarm(game: GameContext, slot: number): Promise<boolean> {
  try {
    const removal = game.saveStore.remove(slotKey(slot));
    await (game.desktop ? trackDesktopOperation(game.saveStore, removal) : removal);
  } catch {
    game.hud.message("Could not protect and remove this farm. The original has been kept.", 7);
    return false;
  }
  game.farms.deleted = { ...game.farms.deleted, [slot]: nextStamp(game.farms) };
  delete game.farms.meta[slot];
  writeFarmList(game);
  return true;
}

export function renameFarm(game: GameContext, slot: number, name: string): void {
  const entry = game.farms.meta[slot];
  if (!entry) return;
  entry.name = tidyFarmName(name) || entry.name;
  writeFarmList(game);
}
