// The page's half of the close handshake: pause, save, wait for the files, reply.
// It also turns the shell's Escape notices back into key presses.
import type { DesktopBridge, EscapeNotice } from "../../api/desktop";
import type { PendingSaves } from "../../api/save";
import { messageOr } from "../../core/text";
import { settleSaves } from "./save-requests";

export interface ClosingGame {
  readonly playing: boolean;
  quitting: boolean;
  /** Set while the game saves for a close; it then ignores keys and its own quit commands. */
  _desktopClosing: boolean;
  /** Missing at the very beginning of start-up. */
  readonly hud?: { readonly modal: HTMLElement | null };
  readonly titleEl: HTMLElement | null;
  openPause(): void;
  saveToLeave(): Promise<boolean>;
  showDesktopError(text: string): void;
}

export interface CloseBinding {
  game: ClosingGame;
  api: Pick<DesktopBridge, "onEscape" | "onCloseRequested" | "replyClose">;
  saveStore: PendingSaves;
  eventTarget?: EventTarget;
  eventDocument?: Pick<Document, "activeElement">;
  makeKeyboardEvent?: (type: string, init: KeyboardEventInit) => Event;
}

/** Tells the shell that the page listens from now on. Answers the function that ends the binding. */
export function bindDesktopClose({
  game,
  api,
  saveStore,
  eventTarget = globalThis,
  eventDocument = document,
  makeKeyboardEvent = (type, init) => new KeyboardEvent(type, init),
}: CloseBinding): () => void {
  let disposed = false;
  /** Requests that overlap share one save. */
  let routine: Promise<boolean> | null = null;

  function forwardEscape(notice: EscapeNotice | undefined): void {
    if (disposed || (notice?.type !== "keydown" && notice?.type !== "keyup")) return;
    const init = { code: "Escape", key: "Escape", repeat: notice.repeat, bubbles: true, cancelable: true };
    (eventDocument.activeElement ?? eventTarget).dispatchEvent(makeKeyboardEvent(notice.type, init));
  }

  async function answerClose(id: number): Promise<void> {
    if (disposed) return;
    routine ??= saveForClose(game, saveStore).finally(() => {
      routine = null;
    });
    const saved = await routine;
    if (disposed) return;
    try {
      // Outside play no save can repeat a write that failed, so the player needs another way out.
      const closing = await api.replyClose(id, saved, !saved && !game.playing);
      if (saved && closing === true && !disposed) game.quitting = true;
    } catch (error) {
      if (disposed || game.quitting) return;
      game.showDesktopError(messageOr(error, "Could not confirm quitting. Quenmarl is still open."));
    }
  }

  const subscriptions = [api.onEscape(forwardEscape), api.onCloseRequested(answerClose)];
  return () => {
    disposed = true;
    for (const unsubscribe of subscriptions) unsubscribe();
  };
}

/** True when the window may close. A failure is shown, and leaves the game as it was. */
async function saveForClose(game: ClosingGame, saveStore: PendingSaves): Promise<boolean> {
  game._desktopClosing = true;
  let release = () => {};
  try {
    const inPlay = game.playing && !game.quitting;
    if (inPlay && !game.hud?.modal) game.openPause();
    release = makeInert([game.hud?.modal, game.titleEl]);
    const saved = !inPlay || (await game.saveToLeave());
    const settled = await settleSaves(saveStore);
    if (!saved || !settled) throw new Error("Could not save. Quenmarl is still open. Retry Save before quitting.");
    return true;
  } catch (error) {
    game.showDesktopError(messageOr(error, "Could not save. Quenmarl is still open."));
    return false;
  } finally {
    release();
    game._desktopClosing = false;
  }
}

/** Answers the function that gives each element its earlier state back. */
function makeInert(candidates: (HTMLElement | null | undefined)[]): () => void {
  const earlier = candidates.flatMap((element) => (element ? [{ element, inert: element.inert }] : []));
  for (const { element } of earlier) element.inert = true;
  return () => {
    for (const { element, inert } of earlier) element.inert = inert;
  };
}
