// When a frame throws or the graphics card is lost, the game stops for good and says so. Nothing is restored: a frame
// that failed half way may have left anything behind, and a reload makes it all anew.
import { showHalt } from "../../ui/windows/halt";
import { LoadingScreen } from "../screens/loading-screen";
import type { GameContext } from "../state";

export const lostContextText = "The graphics card has dropped the game's picture.";

export function halt(game: GameContext, reason: string): void {
  if (game.halted) return;
  game.halted = true;
  game.audio.engine(false);
  if (game.playing) {
    showHalt({ hud: game.hud, game }, reason);
    return;
  }
  const screen = new LoadingScreen();
  screen.fail(reason);
  screen.offerReload();
}
