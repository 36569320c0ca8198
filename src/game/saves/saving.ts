// Saving the farm in play. `save` answers at once; `saveNow` answers when the farm is safe from a crash.

import type { FarmSummary } from "../../api/save";
import { settleSaves } from "../../app/page/save-requests";
import { errorText } from "../../core/text";
import { autosaveSeconds, type GameContext } from "../state";
import type { RecordDraft } from "./saving-state";
import { defaultFarmName, farmListKey, nextStamp, slotKey } from "./slots";

export type SavingGame = Pick<
  GameContext,
  | "hud"
  | "sim"
  | "playing"
  | "quitting"
  | "desktop"
  | "saveStore"
  | "saveSlot"
  | "farms"
  | "autosaveT"
  | "morningSaveDue"
  | "saving"
  | "_sceneTools"
  | "recordText"
>;

/**
 * False when it was refused or could not be gathered, or when page storage failed and there is no file side.
 * An autosave brings the `draft` that it has gathered.
 */
export function save(game: SavingGame, draft?: RecordDraft): boolean {
  game.saving.draft = null;
  if (game._sceneTools.active) {
    game.hud.message("Close Scene tools before saving your farm.", 3, true);
    return false;
  }
  if (!game.playing || game.quitting) return false;

  const { saveStore, sim } = game;
  game.autosaveT = autosaveSeconds;
  // A second save in the next frame would push the evening's out of the backup.
  game.morningSaveDue = false;
  const savedAt = nextStamp(game.farms);
  const { day, seasonName, year } = sim.time;
  const summary = { savedAt, day, season: seasonName, year, money: Math.round(sim.player.money) };
  if (draft && saveStore.launcher) {
    writeUnhurried(game, draft(savedAt), summary);
    return true;
  }
  let text: string;
  try {
    text = draft ? [...draft(savedAt)].join("") : game.recordText(savedAt);
  } catch (error) {
    if (!game.saving.warned) console.error(error);
    game.saving.durable = Promise.resolve(false);
    return warnOnce(game, `something went wrong (${errorText(error)})`);
  }
  return writeAtOnce(game, text, summary);
}

function writeAtOnce(game: SavingGame, text: string, summary: FarmSummary): boolean {
  const { saveStore, saveSlot } = game;
  const accepted = saveStore.write(slotKey(saveSlot), text);
  const recordWrite = saveStore.lastWrite;
  game.saving.reachedBrowser = saveStore.localOK;
  // The list tells of a save only once a copy really exists, so without page storage it waits for the file.
  const listWrite = game.saving.reachedBrowser
    ? noteSave(game, saveSlot, summary)
    : recordWrite.then((stored) => (stored ? noteSave(game, saveSlot, summary) : warnOnce(game)));
  game.saving.durable = Promise.all([recordWrite, listWrite]).then(
    ([stored, listed]) => stored && (listed || !game.desktop),
  );
  return accepted;
}

/** To the file alone. Should that fail, an ordinary save follows, which tries page storage too and tells the player. */
function writeUnhurried(game: SavingGame, text: Iterable<string>, summary: FarmSummary): void {
  const { saveStore, saveSlot, saving } = game;
  const durable: Promise<boolean> = saveStore.writeUnhurried(slotKey(saveSlot), text).then(async (stored) => {
    // A later save answers for the farm and for its entry in the list.
    if (saving.durable !== durable) return stored;
    if (stored) return (await noteSave(game, saveSlot, summary)) || !game.desktop;
    return save(game) && saving.durable;
  });
  saving.durable = durable;
  saving.reachedBrowser = false;
}

export async function saveNow(game: SavingGame): Promise<boolean> {
  const accepted = save(game);
  if (!accepted || !game.saveStore.launcher) return accepted;
  const { reachedBrowser } = game.saving;
  const durable = await game.saving.durable;
  return game.desktop ? durable && (await settleSaves(game.saveStore)) : durable || reachedBrowser;
}

/** A plain page's last moment. When the farm cannot be saved, the browser asks the player before it leaves. */
export function saveOnUnload(game: SavingGame, event: Event): void {
  if (game.playing && !game.quitting && !save(game)) event.preventDefault();
}

export function writeFarmList(game: Pick<GameContext, "saveStore" | "farms">): Promise<boolean> {
  game.saveStore.write(farmListKey, game.farms);
  return game.saveStore.lastWrite;
}

function noteSave(game: SavingGame, slot: number, summary: FarmSummary): Promise<boolean> {
  game.farms.meta[slot] = { name: defaultFarmName(slot), ...game.farms.meta[slot], ...summary };
  if (slot === game.saveSlot) game.farms.last = slot;
  return writeFarmList(game);
}

function warnOnce(game: SavingGame, reason = "the browser is out of room"): false {
  if (!game.saving.warned) {
    game.hud.message(`Couldn't save the game: ${reason}. Your last save is kept.`, 6);
  }
  game.saving.warned = true;
  return false;
}
