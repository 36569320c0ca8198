// Every way in which the window can end: a close attempt, a quit, a page that crashed, a page that hangs.
// All of them lead through the close controller.
import { channels } from "./channels";
import { type CloseController, type CloseTimer, createCloseController } from "./close-controller";
import { GAME_URL } from "./game-address";
import type { Dialog, ShellServices, ShellWindow } from "./platform/services";
import type { SaveService } from "./save-service";

const unconfirmedDialog: Dialog = {
  kind: "warning",
  title: "Quenmarl",
  message: "The game has not confirmed its save yet.",
  detail: "Keep the game open to wait or retry. Closing now may lose changes since the last saved farm.",
  buttons: ["Keep game open", "Close without saving"],
  defaultButton: 0,
  cancelButton: 0,
};

/** Nobody has asked to close here, so it speaks of no save. */
const hangDialog: Dialog = {
  ...unconfirmedDialog,
  message: "The game is not answering.",
  detail:
    "At the first start the graphics driver can need a minute. Keep the game open to wait. Closing now may lose changes since the last saved farm.",
};

const crashDialog: Dialog = {
  kind: "error",
  title: "Quenmarl",
  message: "The game stopped unexpectedly.",
  detail: "Your last saved farm is kept. Changes since the last save may need to be replayed.",
  buttons: ["Reopen last saved farm", "Close game"],
  defaultButton: 0,
  cancelButton: 1,
};

export function wireClosing(
  shell: ShellServices,
  win: ShellWindow,
  saves: SaveService,
  timer?: CloseTimer,
): CloseController {
  /** From a crash until a page has loaded again there is nobody to ask. */
  let crashed = false;

  const closeController = createCloseController({
    send: (id) => win.send(channels.closeRequested, id),
    close: () => win.close(),
    flush: () => saves.flush(),
    onTimeout: () => choosesToClose(win, unconfirmedDialog),
    onError: () =>
      shell.showErrorBox("Quenmarl is still open", "The save could not finish. Try saving again before closing."),
    ...timer,
  });

  win.on("loading", () => closeController.rendererLoading());
  win.on("loaded", () => {
    crashed = false;
  });

  win.on("crashed", async () => {
    if (win.destroyed || closeController.allowed) return;
    crashed = true;
    closeController.rendererLoading();
    const close = await choosesToClose(win, crashDialog);
    if (win.destroyed) return;
    await (close ? closeController.quitApproved() : reopen(shell, win));
  });

  // A page that hangs swallows close attempts, so the way out is offered unasked. A pending request has its own timer.
  win.on("unresponsive", async (recovered) => {
    if (closeController.allowed || closeController.pendingId !== null) return;
    if (await choosesToClose(win, hangDialog, recovered)) await closeController.quitApproved();
  });

  win.on("closeAttempt", (event) => {
    if (!crashed || closeController.allowed) return closeController.request(event);
    event.cancel();
    void closeController.quitApproved();
  });

  // A window can also go without an attempt (its engine is killed); a save under way is still finished.
  win.on("closed", async () => {
    closeController.dispose();
    await saves.flush();
    shell.quit();
  });

  shell.onQuitRequested((event) => {
    if (win.destroyed || closeController.allowed) return;
    event.cancel();
    win.close();
  });

  return closeController;
}

/** In both dialogs the second button closes the game. */
async function choosesToClose(win: ShellWindow, dialog: Dialog, withdrawn?: AbortSignal): Promise<boolean> {
  return (await win.ask(dialog, withdrawn)) === 1;
}

async function reopen(shell: ShellServices, win: ShellWindow): Promise<void> {
  try {
    await win.load(GAME_URL);
    win.show();
  } catch {
    if (win.destroyed) return;
    await shell.showErrorBox(
      "Quenmarl could not reopen",
      "Close the game and launch Quenmarl again. Your saved farms have been kept.",
    );
  }
}
