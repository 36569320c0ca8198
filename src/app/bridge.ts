// The bridge object that the page gets. Each operation takes fixed arguments and becomes one message to the shell.
// It checks no key, text or id: the shell does.
import type { DesktopBridge, EscapeNotice } from "../api/desktop";
import { version } from "../core/version";
import { channels } from "./channels";
import type { PagePort } from "./platform/page-port";

export function createBridge(port: PagePort): DesktopBridge {
  function listen<Sent, Value>(channel: string, callback: (value: Value) => void, map: (sent: Sent) => Value) {
    if (typeof callback !== "function") throw new TypeError("A callback is required.");
    return port.subscribe<Sent>(channel, (sent) => callback(map(sent)));
  }

  return Object.freeze<DesktopBridge>({
    kind: "quenmarl-desktop-v1",
    version,
    readSave: (key, backup) => port.request(channels.readSave, key, backup === true),
    writeSave: (key, raw) => port.request(channels.writeSave, key, raw),
    preserveSave: (key) => port.request(channels.preserveSave, key),
    removeSave: (key) => port.request(channels.removeSave, key),
    quit: () => port.request(channels.quit),
    onCloseRequested(callback) {
      // Subscribed before the shell hears of it, so that no close request finds nobody listening.
      const unsubscribe = listen(channels.closeRequested, callback, (id: number) => id);
      port.notify(channels.ready);
      return unsubscribe;
    },
    replyClose: (id, success, final) => port.request(channels.replyClose, id, success === true, final === true),
    onEscape: (callback) =>
      listen(channels.escape, callback, ({ type, repeat }: EscapeNotice) => ({ type, repeat: repeat === true })),
    toggleFullscreen: () => port.request(channels.toggleFullscreen),
    getFullscreen: () => port.request(channels.getFullscreen),
    onFullscreenChanged: (callback) => listen(channels.fullscreenChanged, callback, (sent) => sent === true),
  });
}
