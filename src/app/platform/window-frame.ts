// A browser window seen from outside: its place, its size, and whether it fills the screen.
import { setTimeout as sleep } from "node:timers/promises";
import type { Protocol } from "devtools-protocol";
import type { Session } from "./devtools";

/** A window manager takes its time to switch, and may refuse. */
const switchLooks = 40;
const lookIntervalMs = 50;
/** Some window managers take a window of the screen's own size for fullscreen, and drop its title bar. */
const largestShare = 0.94;

/** The part of the screen that windows may use. */
interface ScreenArea {
  left: number;
  top: number;
  width: number;
  height: number;
}

export class WindowFrame {
  fullscreen = false;
  private minimised = false;
  /** Waits until the window is first out of fullscreen: a size given just before going there is lost. */
  private firstPlace: ScreenArea | null = null;

  constructor(
    private readonly browser: Session,
    private readonly windowId: number,
    private readonly onFullscreenChanged: () => void,
    private readonly onRestored: () => void,
  ) {}

  async bounds(): Promise<Protocol.Browser.Bounds> {
    return (await this.browser.send("Browser.getWindowBounds", { windowId: this.windowId })).bounds;
  }

  /** Centres the window at this size, or at as much of it as the screen has room for. */
  async open(width: number, height: number, screen: ScreenArea, fullscreen: boolean): Promise<void> {
    const fit = (wanted: number, room: number) => Math.min(wanted, Math.floor(room * largestShare));
    const size = { width: fit(width, screen.width), height: fit(height, screen.height) };
    const left = screen.left + Math.floor((screen.width - size.width) / 2);
    const top = screen.top + Math.floor((screen.height - size.height) / 2);
    this.firstPlace = { left, top, ...size };
    await this.setFullscreen(fullscreen);
  }

  async setFullscreen(fullscreen: boolean): Promise<void> {
    const windowState = fullscreen ? "fullscreen" : "normal";
    await this.browser.send("Browser.setWindowBounds", { windowId: this.windowId, bounds: { windowState } });
    for (let looks = 0; looks < switchLooks && (await this.look()) !== fullscreen; looks++) await sleep(lookIntervalMs);
    if (fullscreen || !this.firstPlace) return;
    this.browser.tell("Browser.setWindowBounds", { windowId: this.windowId, bounds: this.firstPlace });
    this.firstPlace = null;
  }

  /**
   * The browser tells of no change, and the system can switch the window too. So this is called whenever the page changes
   * its size or is hidden or shown.
   */
  async look(): Promise<boolean> {
    const { windowState } = await this.bounds();
    const wasMinimised = this.minimised;
    this.minimised = windowState === "minimized";
    if (wasMinimised && !this.minimised) this.onRestored();
    if (!this.minimised && this.fullscreen !== (windowState === "fullscreen")) {
      this.fullscreen = !this.fullscreen;
      this.onFullscreenChanged();
    }
    return this.fullscreen;
  }
}
