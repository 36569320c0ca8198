// The settings window's button that switches the desktop shell between fullscreen and a window.

import type { DesktopBridge } from "../../api/desktop";
import { messageOr } from "../../core/text";

type DisplayBridge = Pick<DesktopBridge, "getFullscreen" | "toggleFullscreen" | "onFullscreenChanged">;

/** Makes the button show and switch the display mode. Answers the function that unbinds it. */
export function bindDisplayModeButton(
  button: HTMLButtonElement,
  bridge: DisplayBridge,
  report: (text: string) => void,
): () => void {
  let disposed = false;
  /** A notice of a change is newer than the answer to the first question, whichever arrives first. */
  let noticed = false;

  function show(fullscreen: boolean): void {
    if (disposed) return;
    button.textContent = fullscreen ? "Fullscreen — switch to windowed" : "Windowed — switch to fullscreen";
    button.setAttribute("aria-pressed", String(fullscreen));
  }

  async function readMode(): Promise<void> {
    button.textContent = "Checking display mode…";
    button.disabled = true;
    try {
      const fullscreen = await bridge.getFullscreen();
      if (!noticed) show(fullscreen);
    } catch (error) {
      if (disposed) return;
      button.textContent = "Change display mode";
      report(messageOr(error, "Could not read display mode."));
    }
    if (!disposed) button.disabled = false;
  }

  async function toggleMode(): Promise<void> {
    if (button.disabled) return;
    button.disabled = true;
    try {
      show(await bridge.toggleFullscreen());
    } catch (error) {
      report(messageOr(error, "Could not change display mode."));
    }
    if (!disposed) button.disabled = false;
  }

  const unsubscribe = bridge.onFullscreenChanged((fullscreen) => {
    noticed = true;
    show(fullscreen);
  });
  button.addEventListener("click", toggleMode);
  void readMode();

  return () => {
    disposed = true;
    unsubscribe();
    button.removeEventListener("click", toggleMode);
  };
}
