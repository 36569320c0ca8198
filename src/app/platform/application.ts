// The application services of the shell: this Node process, with an installed browser as its page engine.
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join, resolve } from "node:path";
import { AppWindow } from "./app-window";
import { BrowserProcess } from "./browser-process";
import { showDialog } from "./dialog-window";
import { takeInstanceLock } from "./instance-lock";
import { PrivateScheme } from "./private-scheme";
import type { Cancellable, Dialog, EnginePreferences, ShellServices, ShellWindow, WindowOptions } from "./services";
import { userDataFolder } from "./user-folder";

export class BrowserApplication implements ShellServices {
  readonly userDataFolder = userDataFolder();
  private profile: string | null = null;
  private scheme: PrivateScheme | null = null;
  private readonly flags: string[] = [];
  private readonly quitListeners: ((event: Cancellable) => void)[] = [];
  private browser: Promise<BrowserProcess> | null = null;
  private exiting = false;

  constructor() {
    for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"]) process.on(signal, () => this.quit());
  }

  setIdentity(name: string, id: string): void {
    process.title = name;
    // Only Linux lets a browser's windows go under another name.
    this.flags.push(`--class=${id}`);
  }

  setProfileFolder(folder: string): void {
    this.profile = resolve(folder);
  }

  takeInstanceLock(): Promise<boolean> {
    return takeInstanceLock(this.profileFolder());
  }

  registerScheme(scheme: string, host: string): void {
    this.scheme = new PrivateScheme(scheme, host);
  }

  setEnginePreferences({ highPerformanceGpu, pinchZoom, overscrollNavigation }: EnginePreferences): void {
    const swipes = overscrollNavigation ? [] : ["OverscrollHistoryNavigation", "TouchpadOverscrollHistoryNavigation"];
    this.flags.push(`--disable-features=${["Translate", "MediaRouter", ...swipes].join()}`);
    if (highPerformanceGpu) this.flags.push("--force_high_performance_gpu");
    if (!pinchZoom) this.flags.push("--disable-pinch");
  }

  async whenReady(): Promise<void> {
    await this.startBrowser();
  }

  async createWindow(options: WindowOptions): Promise<ShellWindow> {
    if (!this.scheme) throw new Error("A window needs a registered scheme.");
    return AppWindow.open(await this.startBrowser(), this.scheme, options);
  }

  /** Also printed, since what has failed may be the browser or the display itself. */
  async showErrorBox(title: string, text: string): Promise<void> {
    if (this.exiting) return;
    console.error(`${title}\n${text}`);
    const buttons = { buttons: ["OK"], defaultButton: 0, cancelButton: 0 };
    const dialog: Dialog = { kind: "error", title, message: title, detail: text, ...buttons };
    await this.startBrowser()
      .then((browser) => showDialog(browser, dialog))
      .catch(() => {});
  }

  onQuitRequested(listener: (event: Cancellable) => void): void {
    this.quitListeners.push(listener);
  }

  quit(): void {
    const attempt = new AbortController();
    for (const listener of this.quitListeners) listener({ cancel: () => attempt.abort() });
    if (!attempt.signal.aborted) void this.exit(0);
  }

  async exit(code: number): Promise<void> {
    // A failure's code is kept even when a plain quit is already under way.
    process.exitCode ||= code;
    if (this.exiting) return;
    this.exiting = true;
    await this.browser?.then((browser) => browser.stop()).catch(() => {});
    // Not at once: whoever asked to quit finishes its own step first.
    setImmediate(() => process.exit());
  }

  private async startBrowser(): Promise<BrowserProcess> {
    this.browser ??= BrowserProcess.start(this.profileFolder(), this.flags);
    return this.browser;
  }

  /** An error box may be needed before there is a profile, and must not fall back on the user's own browser data. */
  private profileFolder(): string {
    if (this.profile) return this.profile;
    const temporary = mkdtempSync(join(tmpdir(), "quenmarl-"));
    process.once("exit", () => rmSync(temporary, { recursive: true, force: true, maxRetries: 3 }));
    this.profile = temporary;
    return temporary;
  }
}
