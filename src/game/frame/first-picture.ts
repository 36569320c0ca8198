// The first picture of a valley, which takes the place of the loading screen.
import { pageFlags } from "../page-flags";
import type { GameContext } from "../state";
import { loopOrHalt } from "./loop";

/** Draws it at once, so that the page never shows an empty surface. Nobody sees a hidden page. */
export function drawFirstPicture(game: GameContext): void {
  if (!document.hidden && pageFlags.frames !== 0) {
    game.lastTime = performance.now();
    loopOrHalt(game, game.lastTime, false);
  }
  // For the browser's profiler and the benchmark.
  performance.mark("Ready");
}
