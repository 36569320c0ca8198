// The saves that nobody asked for must not be felt. The frames before one write what the town has built, by far the
// most of it long known. One frame gathers the farm as it is at that moment, and the next begins to write it, which
// goes on between frames. Any other save in between is newer, and the gathered one is dropped.

import { writeLargeSections } from "../../core/world/world-text";
import type { GameContext } from "../state";
import { draftRecord } from "./gather-record";
import { save } from "./saving";

const writingMsPerFrame = 2;

/** Once a frame of play. */
export function runAutosave(game: GameContext, dt: number): void {
  const { draft } = game.saving;
  game.autosaveT -= dt;
  if (draft) save(game, draft);
  else if (game.autosaveT <= 0 && writeBuildings(game)) gather(game);
}

/** Writes for a short while, and answers whether the next save will find everything written. */
export function writeBuildings(game: GameContext): boolean {
  const until = performance.now() + writingMsPerFrame;
  game.buildingsText ??= writeLargeSections(game.world);
  while (!game.buildingsText.next().done) if (performance.now() >= until) return false;
  game.buildingsText = null;
  return true;
}

function gather(game: GameContext): void {
  if (!game.playing) return;
  try {
    game.saving.draft = draftRecord(game);
  } catch {
    // It fails in the same way there, and the player is told.
    game.save();
  }
}
