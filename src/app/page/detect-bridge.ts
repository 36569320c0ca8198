// Finds the desktop shell's bridge. Without a whole one the page runs as in any browser.
import type { DesktopBridge } from "../../api/desktop";
import { isRecord } from "../../core/json";

const operations: readonly (keyof DesktopBridge)[] = [
  "readSave",
  "writeSave",
  "preserveSave",
  "removeSave",
  "quit",
  "onCloseRequested",
  "replyClose",
  "onEscape",
  "toggleFullscreen",
  "getFullscreen",
  "onFullscreenChanged",
];

export function detectDesktopBridge(global: object = globalThis): DesktopBridge | null {
  const candidate = "quenmarlDesktop" in global ? global.quenmarlDesktop : null;
  return isBridge(candidate) ? candidate : null;
}

function isBridge(value: unknown): value is DesktopBridge {
  if (!isRecord(value) || value.kind !== "quenmarl-desktop-v1") return false;
  return operations.every((name) => typeof value[name] === "function");
}
