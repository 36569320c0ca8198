// The game's window, and the memory of whether it was in fullscreen.
import type * as nodeFiles from "node:fs";
import { join } from "node:path";
import { isRecord } from "../core/json";
import type { WindowOptions } from "./platform/services";

export type ShellFiles = Pick<typeof nodeFiles, "mkdirSync" | "readFileSync" | "writeFileSync">;

const memoryFile = "window.json";

export function windowOptions(bridgeScript: string, icon: string, fullscreen: boolean): WindowOptions {
  return {
    title: "Quenmarl",
    width: 1440,
    height: 900,
    minimumWidth: 960,
    minimumHeight: 640,
    // The page's own background, so that nothing flashes before the first frame.
    backgroundColour: "#0b0e13",
    shown: false,
    fullscreen,
    fullscreenAllowed: true,
    menuBar: false,
    icon,
    bridgeScript,
    contextIsolation: true,
    sandbox: true,
    webSecurity: true,
    webViews: false,
    developerTools: false,
    spellcheck: false,
    navigateOnDrop: false,
    backgroundThrottling: true,
    zoomFactor: 1,
  };
}

/** Fullscreen, unless the memory plainly says otherwise. */
export function recallFullscreen(io: ShellFiles, profile: string): boolean {
  try {
    const memory: unknown = JSON.parse(io.readFileSync(join(profile, memoryFile), "utf8"));
    return !isRecord(memory) || memory.fullscreen !== false;
  } catch {
    return true;
  }
}

export function rememberFullscreen(io: ShellFiles, profile: string, fullscreen: boolean): void {
  try {
    io.writeFileSync(join(profile, memoryFile), JSON.stringify({ fullscreen }));
  } catch {
    // Not worth troubling the player: the next start merely opens in the other mode.
  }
}
