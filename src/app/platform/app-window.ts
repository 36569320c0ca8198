// The shell's window, made of a browser's app window: the protocol's events become the window's own.
// What must happen inside the page (keys, the title, the close attempt) is done by `isolated-script.ts`.
import { EventEmitter } from "node:events";
import { readFileSync } from "node:fs";
import type { Protocol } from "devtools-protocol";
import { type BlankWindow, type BrowserProcess, mayBeBlankWindow } from "./browser-process";
import type { Session } from "./devtools";
import { showDialog } from "./dialog-window";
import { bindingName, type IsolatedSettings, isolatedWorldName, takenKeySignatures } from "./isolated-protocol";
// The suffix gives any entry as the text of one script; this one runs in the page, not in a worker.
import isolatedScript from "./isolated-script?worker";
import { PageMessages } from "./page-messages";
import type { MessageToPage } from "./page-port";
import type { PrivateScheme } from "./private-scheme";
import type {
  Dialog,
  KeyInterception,
  MessageHandler,
  ShellWindow,
  WindowEvents,
  WindowGuards,
  WindowOptions,
} from "./services";
import { watchPage } from "./watchdog";
import { WindowFrame } from "./window-frame";

const refuseAll: WindowGuards = {
  serve: () => ({ status: 404 }),
  navigationAllowed: () => false,
  permissionAllowed: () => false,
};

/** The permissions that the guards are asked about. The browser refuses all others by itself. */
const askablePermissions: Protocol.Browser.PermissionType[] = ["pointerLock"];

export class AppWindow implements ShellWindow {
  /** The protocol's id of the page, which is also that of its main frame. */
  readonly pageId: string;
  destroyed = false;
  focused = false;
  address = "";
  private readonly session: Session;
  private readonly frame: WindowFrame;
  private readonly events = new EventEmitter();
  private readonly messages = new PageMessages();
  private guards = refuseAll;
  private keys: KeyInterception | null = null;
  /** The isolated world of the document now shown. */
  private world: Protocol.Runtime.ExecutionContextDescription | null = null;
  private scriptsInstalled = false;
  private pageCrashed = false;
  /** The page is being left by `load`, which is no close attempt. */
  private leaving = false;
  private openDialogs = 0;

  static async open(browser: BrowserProcess, scheme: PrivateScheme, options: WindowOptions): Promise<AppWindow> {
    const files = { bridge: readFileSync(options.bridgeScript, "utf8"), icon: readFileSync(options.icon, "base64") };
    const blank = await browser.openWindow();
    const { windowId } = await blank.session.send("Browser.getWindowForTarget");
    const win = new AppWindow(browser, scheme, options, files, blank, windowId);
    await win.prepare();
    return win;
  }

  private constructor(
    private readonly browser: BrowserProcess,
    private readonly scheme: PrivateScheme,
    private readonly options: WindowOptions,
    private readonly files: { bridge: string; icon: string },
    { targetId, session }: BlankWindow,
    windowId: number,
  ) {
    this.pageId = targetId;
    this.session = session;
    this.frame = new WindowFrame(
      browser.devtools.browser,
      windowId,
      () => this.emit("fullscreenChanged"),
      () => this.show(),
    );
    this.followDocuments();
    this.followLife();
    this.closeOtherWindows();
  }

  get fullscreen(): boolean {
    return this.frame.fullscreen;
  }

  on<Name extends keyof WindowEvents>(name: Name, listener: (...values: WindowEvents[Name]) => void): void {
    this.events.on(name, listener as (...values: unknown[]) => void);
  }

  setGuards(guards: WindowGuards): void {
    this.guards = guards;
  }

  interceptKeys(interception: KeyInterception): void {
    this.keys = interception;
  }

  handle(channel: string, handler: MessageHandler): void {
    this.messages.handlers.set(channel, handler);
  }

  send(channel: string, value: unknown): void {
    if (this.world) this.deliver(this.world, { channel, value });
  }

  async load(address: string): Promise<void> {
    if (!this.scriptsInstalled) await this.installScripts();
    let settle = (_failure?: Error) => {};
    const outcome = new Promise<Error | undefined>((resolve) => {
      settle = resolve;
    });
    const loaded = () => settle();
    const lost = () => settle(new Error("The page stopped while it was loading."));
    this.events.on("loaded", loaded).on("crashed", lost).on("closed", lost);
    this.leaving = true;
    try {
      const { errorText } = await this.session.send("Page.navigate", { url: this.scheme.toBrowser(address) });
      const failure = errorText ? new Error(`${address} could not be loaded (${errorText}).`) : await outcome;
      if (failure) throw failure;
    } finally {
      this.leaving = false;
      this.events.off("loaded", loaded).off("crashed", lost).off("closed", lost);
    }
  }

  /** Without it, a window that was minimised or stood behind a dialog takes no keys until it is clicked. */
  show(): void {
    this.session.tell("Page.bringToFront");
  }

  setFullscreen(fullscreen: boolean): Promise<void> {
    return this.frame.setFullscreen(fullscreen);
  }

  async ask(dialog: Dialog, withdrawn?: AbortSignal): Promise<number> {
    // A browser has no modal windows; the nearest thing is a page that takes no input meanwhile.
    this.openDialogs++;
    this.session.tell("Input.setIgnoreInputEvents", { ignore: true });
    try {
      return await showDialog(this.browser, dialog, { over: await this.frame.bounds(), withdrawn });
    } catch {
      return dialog.cancelButton;
    } finally {
      this.session.tell("Input.setIgnoreInputEvents", { ignore: --this.openDialogs > 0 });
      this.show();
    }
  }

  close(): void {
    if (this.destroyed || !this.mayClose()) return;
    this.browser.devtools.browser.tell("Target.closeTarget", { targetId: this.pageId });
    // A page that hangs is slow to go, and nothing need wait for it.
    this.markClosed();
  }

  private async prepare(): Promise<void> {
    const { session, options } = this;
    const expression = `document.documentElement.style.background = ${JSON.stringify(options.backgroundColour)};
      ({ left: screen.availLeft, top: screen.availTop, width: screen.availWidth, height: screen.availHeight })`;
    const [screen] = await Promise.all([
      session.send("Runtime.evaluate", { expression, returnByValue: true }),
      session.send("Page.enable"),
      session.send("Runtime.enable"),
      session.send("Inspector.enable"),
      session.send("Fetch.enable", {}),
      session.send("Runtime.addBinding", { name: bindingName, executionContextName: isolatedWorldName }),
      this.browser.devtools.browser.send("Target.setDiscoverTargets", { discover: true }),
    ]);
    await this.frame.open(options.width, options.height, screen.result.value, options.fullscreen);
  }

  /** The isolated script comes first: it must listen before the bridge speaks. */
  private async installScripts(): Promise<void> {
    this.scriptsInstalled = true;
    const settings: IsolatedSettings = {
      title: this.options.title,
      icon: `data:image/x-icon;base64,${this.files.icon}`,
      takenKeys: this.keys ? takenKeySignatures(this.keys) : [],
    };
    const source = `globalThis.shellSettings = ${JSON.stringify(settings)};\n${isolatedScript}`;
    await this.session.send("Page.addScriptToEvaluateOnNewDocument", { source, worldName: isolatedWorldName });
    await this.session.send("Page.addScriptToEvaluateOnNewDocument", { source: this.files.bridge });
  }

  private followDocuments(): void {
    const { session, scheme, pageId } = this;
    session.on("Fetch.requestPaused", (paused) => {
      if (scheme.answer(session, paused, pageId, this.guards)) this.emit("loading");
    });
    session.on("Page.frameNavigated", ({ frame }) => {
      if (frame.id !== pageId) return;
      this.address = scheme.toShell(frame.url);
      this.leaving = false;
      this.pageCrashed = false;
    });
    session.on("Page.navigatedWithinDocument", ({ frameId, url }) => {
      if (frameId === pageId) this.address = scheme.toShell(url);
    });
    session.on("Runtime.executionContextCreated", ({ context }) => {
      if (context.name !== isolatedWorldName || context.auxData?.frameId !== pageId) return;
      this.world = context;
      // The browser asks before leaving only a page that has seen a gesture.
      session.tell("Runtime.evaluate", { expression: "0", uniqueContextId: context.uniqueId, userGesture: true });
    });
    session.on("Page.loadEventFired", () => {
      // Else "back" would lead to the blank page that the window began with.
      session.tell("Page.resetNavigationHistory");
      if (this.world) this.emit("loaded");
    });
    session.on("Runtime.bindingCalled", (call) => this.onReport(call));
  }

  private followLife(): void {
    const { session } = this;
    session.on("Page.javascriptDialogOpening", ({ type }) => {
      const accept = type === "beforeunload" && (this.leaving || this.mayClose());
      session.tell("Page.handleJavaScriptDialog", { accept });
    });
    session.on("Inspector.targetCrashed", () => {
      this.world = null;
      this.pageCrashed = true;
      this.emit("crashed");
    });
    session.onEnd(() => this.markClosed());

    const stopWatching = watchPage({
      ping: () => session.send("Runtime.evaluate", { expression: "0" }),
      excused: () => this.pageCrashed || this.openDialogs > 0,
      onSilence: (recovered) => this.emit("unresponsive", recovered),
    });
    this.on("closed", stopWatching);
  }

  /** A browser cannot be forbidden new windows, so each is closed as it appears, unless it is one of our dialogs. */
  private closeOtherWindows(): void {
    const wholeBrowser = this.browser.devtools.browser;
    const judge = ({ targetInfo: { type, targetId, openerId, url } }: Protocol.Target.TargetCreatedEvent) => {
      // Not every window names its opener: one that a click with Control brings up is known by its address alone.
      const foreign = openerId !== undefined || !mayBeBlankWindow(url);
      if (type === "page" && targetId !== this.pageId && foreign) wholeBrowser.tell("Target.closeTarget", { targetId });
    };
    wholeBrowser.on("Target.targetCreated", judge);
    wholeBrowser.on("Target.targetInfoChanged", judge);
  }

  private onReport({ name, payload, executionContextId }: Protocol.Runtime.BindingCalledEvent): void {
    const { world, pageId, address } = this;
    if (name !== bindingName || executionContextId !== world?.id) return;
    const [kind] = payload.split(" ", 1);
    const content = payload.slice(kind.length + 1);
    if (kind === "message") {
      // Only the main frame has a line to the shell.
      const sender = { pageId, frame: { isMain: true, address } };
      void this.messages.receive(content, sender, (answer) => this.deliver(world, answer));
    } else if (kind === "key") {
      this.keys?.onKey(JSON.parse(content));
    } else if (kind === "focus") {
      this.focused = content === "true";
      this.grantPermissions();
    } else if (kind === "frame") {
      this.frame.look().catch(() => {});
    }
  }

  /** The browser does not pass a page's request on, so it is told the answers whenever they may have changed. */
  private grantPermissions(): void {
    const { pageId, address, guards, scheme } = this;
    const permissions = askablePermissions.filter((permission) =>
      guards.permissionAllowed({ pageId, permission, address }),
    );
    this.browser.devtools.browser.tell("Browser.grantPermissions", { origin: scheme.browserOrigin, permissions });
  }

  /** Addressed to one document, so that an answer never reaches the page that has replaced the one which asked. */
  private deliver(world: Protocol.Runtime.ExecutionContextDescription, message: MessageToPage): void {
    this.session.tell("Runtime.callFunctionOn", {
      uniqueContextId: world.uniqueId,
      functionDeclaration: "(json) => deliverToPage(json)",
      arguments: [{ value: JSON.stringify(message) }],
    });
  }

  private mayClose(): boolean {
    const attempt = new AbortController();
    this.emit("closeAttempt", { cancel: () => attempt.abort() });
    return !attempt.signal.aborted;
  }

  private markClosed(): void {
    if (this.destroyed) return;
    this.destroyed = true;
    this.emit("closed");
  }

  private emit<Name extends keyof WindowEvents>(name: Name, ...values: WindowEvents[Name]): void {
    this.events.emit(name, ...values);
  }
}
