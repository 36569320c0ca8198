// The saves that nobody asked for must not be felt, so one frame only gathers the farm as it is at that moment.
// The next begins to write it, which goes on between frames. Any other save in between is newer, and the gathered one
// is dropped.

import type { GameContext } from "../state";
import { draftRecord } from "./gather-record";
import { save } from "./saving";

/** Once a frame of play. */
export function runAutosave(game: GameContext, dt: number): void {
  const draft = game.saving.draft;
  game.autosaveT -= dt;
  if (draft && draft.frame !== game.frameCount) save(game, draft.text);
  else if (!draft && game.autosaveT <= 0) beginAutosave(game);
}

export function beginAutosave(game: GameContext): void {
  if (!game.playing || game._sceneTools.active) return;
  try {
    game.saving.draft = { frame: game.frameCount, text: draftRecord(game) };
  } catch {
    // It fails in the same way there, and the player is told.
    game.save();
  }
}
