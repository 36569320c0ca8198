// What the desktop shell asks of the machine: an application, one window with a page in it, dialogs and messages.
// Types only. The other files of this folder provide them with an installed browser, of which the shell knows nothing.

export interface Cancellable {
  cancel(): void;
}

export interface EnginePreferences {
  highPerformanceGpu: boolean;
  pinchZoom: boolean;
  overscrollNavigation: boolean;
}

export interface ShellServices {
  /** Where this system keeps one user's application data. */
  readonly userDataFolder: string;
  /** `id` is the reverse-domain name under which the system groups the application's windows. */
  setIdentity(name: string, id: string): void;
  /** The page engine keeps everything in this folder, which must exist. */
  setProfileFolder(folder: string): void;
  /** False when another process uses the profile folder. */
  takeInstanceLock(): Promise<boolean>;
  /** Makes "<scheme>://<host>/" a secure origin whose requests the window's guards answer. */
  registerScheme(scheme: string, host: string): void;
  setEnginePreferences(preferences: EnginePreferences): void;
  /** Starts the page engine, so everything above comes first. Its windows have no menu. */
  whenReady(): Promise<void>;
  createWindow(options: WindowOptions): Promise<ShellWindow>;
  /** Works at any time, and resolves when the box is dismissed. */
  showErrorBox(title: string, text: string): Promise<void>;
  /** Hears `quit` and the system's own requests to end, such as Ctrl+C. */
  onQuitRequested(listener: (event: Cancellable) => void): void;
  quit(): void;
  /** Ends the process without asking anybody. */
  exit(code: number): Promise<void>;
}

/** A member with only one possible value states a guarantee: no window can be had without it. */
export interface WindowOptions {
  /** The page cannot change it. */
  title: string;
  width: number;
  height: number;
  /** A wish: a browser's window can always be made smaller. */
  minimumWidth: number;
  minimumHeight: number;
  backgroundColour: string;
  /** A wish: a browser's window shows from the start, empty and in the background colour. */
  shown: boolean;
  fullscreen: boolean;
  fullscreenAllowed: true;
  menuBar: false;
  /** Path of the icon file. */
  icon: string;
  /** Path of a script that runs before the page's own, and may open the page's port (`page-port.ts`). */
  bridgeScript: string;
  contextIsolation: true;
  sandbox: true;
  webSecurity: true;
  webViews: false;
  developerTools: false;
  spellcheck: false;
  navigateOnDrop: false;
  backgroundThrottling: true;
  zoomFactor: 1;
}

export interface WindowEvents {
  /** The window closes unless this is cancelled. */
  closeAttempt: [event: Cancellable];
  closed: [];
  /** A new document is on its way into the main frame. */
  loading: [];
  loaded: [];
  /** The page's process ended unexpectedly. */
  crashed: [];
  /** The page has given no sign of life for a long time. `recovered` aborts when it does again. */
  unresponsive: [recovered: AbortSignal];
  fullscreenChanged: [];
}

export interface ShellWindow {
  readonly pageId: string;
  readonly destroyed: boolean;
  readonly focused: boolean;
  readonly fullscreen: boolean;
  /** The address that the main frame shows. */
  readonly address: string;
  on<Name extends keyof WindowEvents>(name: Name, listener: (...values: WindowEvents[Name]) => void): void;
  /** Until this is called the page may do nothing. */
  setGuards(guards: WindowGuards): void;
  interceptKeys(interception: KeyInterception): void;
  /** Serves the page's messages on one channel. A request gets the answer or the failure; a notice gets neither. */
  handle(channel: string, handler: MessageHandler): void;
  send(channel: string, value: unknown): void;
  /** Resolves when the page has loaded. */
  load(address: string): Promise<void>;
  show(): void;
  setFullscreen(fullscreen: boolean): Promise<void>;
  /** A modal dialog; answers the index of the chosen button. `withdrawn` dismisses it. */
  ask(dialog: Dialog, withdrawn?: AbortSignal): Promise<number>;
  /** A close attempt like the player's. */
  close(): void;
}

export interface Dialog {
  kind: "warning" | "error";
  title: string;
  message: string;
  detail: string;
  buttons: string[];
  defaultButton: number;
  /** The answer when the dialog is dismissed. */
  cancelButton: number;
}

/** Who sent a message. */
export interface Sender {
  pageId: string;
  frame: { isMain: boolean; address: string } | null;
}

export type MessageHandler = (sender: Sender, ...values: unknown[]) => unknown;

export interface PageRequest {
  address: string;
  method: string;
}

export interface PageResponse {
  status: number;
  headers?: Record<string, string>;
  body?: string;
}

export interface PermissionRequest {
  pageId: string;
  permission: string;
  fromMainFrame?: boolean;
  address?: string;
}

/** Besides these, a window always fails requests outside the registered scheme, and opens no other window. */
export interface WindowGuards {
  /** Answers a request on the registered scheme. */
  serve(request: PageRequest): PageResponse;
  navigationAllowed(address: string, inMainFrame: boolean): boolean;
  permissionAllowed(request: PermissionRequest): boolean;
}

export interface KeyInput {
  /** "keydown", "keyup" or another kind. */
  type: string;
  code: string;
  key: string;
  alt: boolean;
  control: boolean;
  meta: boolean;
  repeat: boolean;
}

/** The page cannot wait for the shell at every key, so `takes` is asked beforehand, for each of `names`. */
export interface KeyInterception {
  /** The codes and key values that `takes` cares about. */
  names: readonly string[];
  takes(input: KeyInput): boolean;
  /** Gets what was taken; the page does not. */
  onKey(input: KeyInput): void;
}
