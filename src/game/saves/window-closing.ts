// What a player's own browser leaves of the time to save when its window is closed. The launcher's file takes a farm of
// megabytes, and a browser that closes its last window does not stay to send them. So the farm is saved as soon as the
// game is paused, since whoever closes the window has mostly freed the mouse first. Otherwise the browser asks, and the
// farm is sent meanwhile. Nobody hears whether it arrives, and the launcher may have stopped: so page storage gets the
// same text while there is time. But a browser that exits may not have written such megabytes to its disk yet, not even
// those of an earlier save. So only a farm that is in its file is left without a question. A page without a launcher has
// no files, and asks only over a farm that its storage refuses. The desktop shell waits for its page.

import { savedAtOf } from "../../core/farm-list";
import type { GameContext } from "../state";
import { gather, writeAhead } from "./autosave";
import { draftRecord } from "./gather-record";
import { save, writeFarmList } from "./saving";
import { nextStamp, slotKey, validateSaveRecord } from "./slots";

export function saveAsPaused(game: GameContext): void {
  if (game.desktop || !game.saveStore.launcher || game._sceneTools.active) return;
  const { saving, saveStore, saveSlot, farms, autosaveT } = game;
  gather(game);
  if (saving.draft) {
    const earlier = saving.beforePause;
    const summary = farms.meta[saveSlot];
    save(game, saving.draft);
    saving.beforePause = earlier ?? { text: saveStore.readBackup(slotKey(saveSlot)), summary };
    // However often the player pauses, the regular autosave comes in time.
    game.autosaveT = autosaveT;
  }
  saving.asPaused = true;
}

/** For a player who quits without saving. The farm as it was paused becomes the backup. */
export async function undoSaveAsPaused(game: GameContext): Promise<void> {
  const { saving, saveStore, saveSlot, farms } = game;
  if (!saving.beforePause) return;
  const key = slotKey(saveSlot);
  const { summary } = saving.beforePause;
  const text = await saving.beforePause.text;
  const { value, error } = saveStore.parse(key, text, "file", true, validateSaveRecord);
  // Anything else than the last save is not worth the farm as it was paused.
  if (text === null || error !== null || savedAtOf(value) < savedAtOf(summary)) return;
  if (!(await saveStore.writeUnhurried(key, [text]))) return;
  farms.meta[saveSlot] = { ...summary, name: farms.meta[saveSlot]?.name };
  await writeFarmList(game).inFile;
}

/** The page's last moment. A cancelled event makes the browser ask the player whether to leave. */
export function saveOnUnload(game: GameContext, event: Event): void {
  if (!game.playing || game.quitting || isKeptAsPaused(game)) return;
  game.fishing.takeCatch();
  if (!game.saveStore.launcher && save(game).inPage) return;
  event.preventDefault();
  keepWhileAsked(game, event.timeStamp + game.saving.answerMs);
}

/** A fish that is still on its card is in no save yet. */
function isKeptAsPaused({ mode, saving, fishing }: GameContext): boolean {
  return mode === "paused" && saving.asPaused && saving.inFile && !fishing.card;
}

/** On a machine that is too slow for it, the page only asks. */
function keepWhileAsked(game: GameContext, until: number): void {
  // Should the player stay, an older save that is under way may arrive behind this one. So another follows.
  game.autosaveT = 0;
  if (game._sceneTools.active || !writeAhead(game, until)) return;
  try {
    const pieces: string[] = [];
    for (const piece of draftRecord(game)(nextStamp(game.farms))) {
      if (performance.now() >= until) return;
      pieces.push(piece);
    }
    if (game.saveStore.launcher) game.saveStore.sendLast(slotKey(game.saveSlot), pieces);
    game.saveStore.keepLast(slotKey(game.saveSlot), pieces, until);
  } catch (error) {
    // The next save tells the player, if they stay.
    console.error(error);
  }
}
