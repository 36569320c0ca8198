// The shell's answers to the page's messages, and to the keys that it takes from the page.
import { channels } from "./channels";
import type { CloseController } from "./close-controller";
import { trustedSender } from "./game-address";
import { classifyInput, commandKeyNames } from "./key-commands";
import type { ShellWindow } from "./platform/services";
import type { SaveService } from "./save-service";

export function servePageRequests(win: ShellWindow, saves: SaveService, closeController: CloseController): void {
  function serve(channel: string, answer: (...values: unknown[]) => unknown): void {
    win.handle(channel, (sender, ...values) => {
      if (!trustedSender(sender, win)) throw new Error("This operation is only available to Quenmarl.");
      return answer(...values);
    });
  }

  serve(channels.readSave, (key, backup) => saves.read(key, { backup: backup === true }));
  serve(channels.writeSave, (key, raw) => saves.write(key, raw));
  serve(channels.preserveSave, (key) => saves.preserve(key));
  serve(channels.removeSave, (key) => saves.remove(key));
  serve(channels.getFullscreen, () => win.fullscreen);
  serve(channels.toggleFullscreen, () => toggleFullscreen(win));
  serve(channels.quit, () => closeController.quitApproved());
  serve(channels.replyClose, (id, success, final) => closeController.reply(id, success, final));
  win.handle(channels.ready, (sender) => {
    if (trustedSender(sender, win)) closeController.rendererReady();
  });
}

export function interceptCommandKeys(win: ShellWindow): void {
  win.interceptKeys({
    names: commandKeyNames,
    takes: (input) => classifyInput(input) !== null,
    onKey(input) {
      const command = win.focused ? classifyInput(input) : null;
      if (command?.action === "escape") win.send(channels.escape, { type: command.type, repeat: command.repeat });
      if (command?.action === "fullscreen" && command.toggle) toggleFullscreen(win).catch(console.error);
    },
  });
}

async function toggleFullscreen(win: ShellWindow): Promise<boolean> {
  await win.setFullscreen(!win.fullscreen);
  return win.fullscreen;
}
