// The saves that nobody asked for must not be felt. In the frames before one, the longest parts of its text are written.
// One frame gathers the farm as it is at that moment, and the next begins to write the rest, which goes on between
// frames. Any other save in between is newer, and the gathered one is dropped.

import { writeLargeSections } from "../../core/world/world-text";
import type { GameContext } from "../state";
import { isRoadUnderWay } from "../valley/growth";
import { draftRecord } from "./gather-record";
import { save } from "./saving";

const writingMsPerFrame = 2;

/** Once a frame of play. */
export function runAutosave(game: GameContext, dt: number): void {
  const { draft } = game.saving;
  game.autosaveT -= dt;
  if (draft) save(game, draft);
  else if (game.autosaveT <= 0 && !isRoadUnderWay(game) && writeAhead(game)) gather(game);
}

/** Once a frame behind the title: the first text of all that stands in the valley takes longest. */
export function writeFirstText(game: GameContext): void {
  if (!game.hasFirstText) game.hasFirstText = writeAhead(game);
}

/** True once all is written. */
export function writeAhead(game: GameContext, until = performance.now() + writingMsPerFrame): boolean {
  game.textAhead ??= textSteps(game);
  while (!game.textAhead.next().done) if (performance.now() >= until) return false;
  game.textAhead = null;
  return true;
}

/** The town comes last, because it seldom stands still for long. */
function* textSteps({ world, sim }: GameContext): Generator<void, void> {
  yield* writeLargeSections(world);
  const town = sim.writeAhead();
  while (!town.next().done) yield;
}

/** The farm as it is now, for `save`. Without a draft afterwards, it could not be gathered. */
export function gather(game: GameContext): void {
  if (!game.playing) return;
  try {
    game.saving.draft = draftRecord(game);
  } catch {
    // It fails in the same way there, and the player is told.
    game.save();
  }
}
