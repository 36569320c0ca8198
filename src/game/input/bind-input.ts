// All the page's listeners, installed once at start-up.

import { resetInput } from "../controls/input-state";
import { bindMouseCapture } from "../controls/mouse-capture";
import { listenForWord, retireIfOutdated } from "../saves/outdated";
import { saveOnUnload } from "../saves/window-closing";
import type { GameContext } from "../state";
import { resetFrameTiming } from "../time/timing";
import { onKeyDown, onKeyUp } from "./keyboard";
import { onMouseDown, onMouseMove, onMouseUp, onWheel } from "./mouse";

export function bindInput(game: GameContext): void {
  const { canvas } = game;
  window.addEventListener("keydown", (event) => onKeyDown(game, event));
  window.addEventListener("keyup", (event) => onKeyUp(game, event));
  canvas.addEventListener("mousedown", (event) => onMouseDown(game, event));
  window.addEventListener("mouseup", (event) => onMouseUp(game, event));
  window.addEventListener("mousemove", (event) => onMouseMove(game, event));
  window.addEventListener("wheel", (event) => onWheel(game, event), { passive: true });
  canvas.addEventListener("contextmenu", (event) => event.preventDefault());
  bindMouseCapture(game);

  for (const gesture of ["keydown", "pointerdown"]) window.addEventListener(gesture, () => game.audio.start());
  document.addEventListener("visibilitychange", () => resetFrameTiming(game));
  window.addEventListener("blur", () => onFocusLost(game));
  // The desktop shell asks before it closes; a plain page gets only this one last moment.
  if (game.desktop) return;
  window.addEventListener("beforeunload", (event) => retireIfOutdated(game) || saveOnUnload(game, event));
  listenForWord(game);
}

function onFocusLost(game: GameContext): void {
  resetFrameTiming(game);
  game.capture.escapeHeld = false;
  game.capture.unlockPauseAt = 0;
  resetInput(game);
  if (game.running) game.openPause();
}
