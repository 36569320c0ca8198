// A browser window seen from outside: its place, its size, and whether it fills the screen.
import { setTimeout as sleep } from "node:timers/promises";
import type { Protocol } from "devtools-protocol";
import type { Session } from "./devtools";

/** A window manager takes its time to switch, and may refuse. */
const switchLooks = 40;
const lookIntervalMs = 50;

export class WindowFrame {
  fullscreen = false;

  constructor(
    private readonly browser: Session,
    private readonly windowId: number,
    private readonly onFullscreenChanged: () => void,
  ) {}

  async bounds(): Promise<Protocol.Browser.Bounds> {
    return (await this.browser.send("Browser.getWindowBounds", { windowId: this.windowId })).bounds;
  }

  /** Centres the window at this size, or at as much of it as the screen has room for. */
  async place(width: number, height: number, screen: Required<Omit<Protocol.Browser.Bounds, "windowState">>) {
    const size = { width: Math.min(width, screen.width), height: Math.min(height, screen.height) };
    const left = screen.left + Math.floor((screen.width - size.width) / 2);
    const top = screen.top + Math.floor((screen.height - size.height) / 2);
    await this.setBounds({ windowState: "normal" });
    await this.setBounds({ left, top, ...size });
  }

  async setFullscreen(fullscreen: boolean): Promise<void> {
    await this.setBounds({ windowState: fullscreen ? "fullscreen" : "normal" });
    for (let looks = 0; looks < switchLooks && (await this.look()) !== fullscreen; looks++) await sleep(lookIntervalMs);
  }

  /** The browser tells of no change, and the system can switch the window too; so this is called at every resize. */
  async look(): Promise<boolean> {
    const { windowState } = await this.bounds();
    if (windowState !== "minimized" && this.fullscreen !== (windowState === "fullscreen")) {
      this.fullscreen = !this.fullscreen;
      this.onFullscreenChanged();
    }
    return this.fullscreen;
  }

  private async setBounds(bounds: Protocol.Browser.Bounds): Promise<void> {
    await this.browser.send("Browser.setWindowBounds", { windowId: this.windowId, bounds });
  }
}
