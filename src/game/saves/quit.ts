// Leaving the game, and telling the player when that failed.

import { settleSaves } from "../../app/page/save-requests";
import { makeElement } from "../../ui/dom";
import { openWindowKind } from "../../ui/hud/modals";
import { LoadingScreen } from "../screens/loading-screen";
import { stopPlaying } from "../screens/title";
import type { GameContext } from "../state";
import { releaseValley } from "../valley/objects";
import { releasePageLock } from "./page-lock";
import { saveToLeave } from "./saving";
import { undoSaveAsPaused } from "./window-closing";

const notSaved = "Could not save. Your game is still open; retry Save before leaving.";
const notQuit = "Could not quit. Your game is still open.";

export async function quitTo(game: GameContext, target: "title" | "desktop", withSave: boolean): Promise<void> {
  if (game.quitting || game.saving.quitPending || game._desktopClosing) return;
  game.saving.quitPending = true;
  try {
    const saved = !withSave || (await saveToLeave(game));
    // The save may have found that the page is out of date.
    if (game.quitting) return;
    if (!saved) throw new Error(notSaved);
    // Only a player who chose "without saving" in play may leave a failed write behind.
    if (game.desktop && !(await settleSaves(game.saveStore)) && (withSave || !game.playing)) throw new Error(notSaved);
    game.quitting = true;
    // Whoever has to leave a halted game keeps all that there is.
    if (!withSave && !game.halted) await undoSaveAsPaused(game);
    await leave(game, target);
  } catch (error) {
    game.quitting = false;
    game.showDesktopError((error instanceof Error && error.message) || notQuit);
  } finally {
    game.saving.quitPending = false;
  }
}

/** Shows a failure wherever the player may be looking: in play, on the title or on the loading screen. */
export function showDesktopError(game: GameContext, text: string): void {
  const { hud } = game;
  hud.message(text, 9);

  const halted = openWindowKind(hud) === "halt" ? hud.modal : null;
  const screen = halted ?? document.querySelector(".screen.title") ?? document.querySelector(".screen.loading");
  if (screen) (screen.querySelector("[data-desktop-error]") ?? addAlertLine(screen)).textContent = text;

  if (openWindowKind(hud) === "quit") hud.openPause();
}

async function leave(game: GameContext, target: "title" | "desktop"): Promise<void> {
  if (target === "desktop" && game.desktop) {
    if (!(await game.desktop.quit())) throw new Error(notQuit);
  } else if (target === "desktop" && game.canQuitToDesktop) {
    await fetch("/quit", { method: "POST" }).catch(() => {});
    window.close();
    // A browser may keep its tab open.
    retirePage(game, "Quenmarl has quit. You can close this tab.");
  } else {
    location.reload();
  }
}

/** For a page in which nothing can be saved any more, so that nobody plays on in it. */
export function retirePage(game: GameContext, text: string): LoadingScreen {
  stopPlaying(game);
  releaseValley(game);
  releasePageLock();
  const screen = new LoadingScreen();
  screen.say(text);
  return screen;
}

function addAlertLine(screen: Element): HTMLElement {
  const line = makeElement("p", "desc");
  line.dataset.desktopError = "";
  line.role = "alert";
  return screen.appendChild(line);
}
