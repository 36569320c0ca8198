// Runs before every page in an isolated world: it shares the page's document, but none of its variables.
// It carries the port's messages, and makes a browser's window behave like an application's.
import { type IsolatedGlobals, keySignatures, type ReportKind } from "./isolated-protocol";
import { toPageEvent, toShellEvent } from "./page-port";

declare const self: IsolatedGlobals;

/** With Control or Meta these edit a text field, and stay as they are. */
const editingKeys = /^(a|c|v|x|y|z|Z|Arrow.*|Backspace|Delete|Insert|Home|End)$/;
/** With Alt these go to another page. */
const historyKeys = /^(ArrowLeft|ArrowRight|Home)$/;
const backAndForwardButtons = [3, 4];

const settings = self.shellSettings;

if (window === window.top) {
  carryMessages();
  takeKeys();
  guardLeaving();
  cancelBrowserGestures();
  reportWindowState();
  addEventListener("DOMContentLoaded", dressDocument);
}

function report(kind: ReportKind, content: string | boolean = ""): void {
  self.reportToShell(`${kind} ${content}`);
}

function carryMessages(): void {
  addEventListener(toShellEvent, (event) => {
    if (event instanceof CustomEvent && typeof event.detail === "string") report("message", event.detail);
  });
  self.deliverToPage = (json) => dispatchEvent(new CustomEvent(toPageEvent, { detail: json }));
}

function takeKeys(): void {
  const taken = new Set(settings.takenKeys);

  function onKey(event: KeyboardEvent): void {
    // An Escape that the shell has sent back must get through.
    if (!event.isTrusted) return;
    const { type, code, key, repeat, altKey: alt, ctrlKey: control, metaKey: meta } = event;
    const input = { type, code, key, repeat, alt, control, meta };
    if (keySignatures(input).some((signature) => taken.has(signature))) {
      event.preventDefault();
      event.stopImmediatePropagation();
      report("key", JSON.stringify(input));
      return;
    }
    // Added anew to run after all of the page's listeners, which may ignore a key that is already cancelled.
    removeEventListener("keydown", cancelBrowserKey);
    addEventListener("keydown", cancelBrowserKey);
  }

  addEventListener("keydown", onKey, { capture: true });
  addEventListener("keyup", onKey, { capture: true });
}

/** Crouching forward is Ctrl+W. Only the system's own ways to close (Alt+F4, Meta+Q) are left alone. */
function cancelBrowserKey(event: KeyboardEvent): void {
  const { key, altKey, ctrlKey, metaKey } = event;
  if ((altKey && key === "F4") || (metaKey && key === "q")) return;
  // Control together with Alt is how some keyboards type characters.
  const shortcut = (metaKey || (ctrlKey && !altKey)) && !editingKeys.test(key);
  if (shortcut || (altKey && historyKeys.test(key)) || /^(F\d+|Browser.*)$/.test(key)) event.preventDefault();
}

/**
 * Whatever would unload the page raises the browser's "leave?" dialog, which the shell takes as a close attempt.
 * The exception is a navigation that the page itself asks for: one on its own origin goes on to the shell's guard,
 * any other ends here.
 */
function guardLeaving(): void {
  let navigating = false;
  navigation.addEventListener("navigate", (event) => {
    if (event.downloadRequest !== null) return;
    if (!event.destination.url.startsWith(`${location.origin}/`)) return event.preventDefault();
    // The browser asks about unloading within this same task.
    navigating = true;
    setTimeout(() => {
      navigating = false;
    });
  });
  addEventListener("beforeunload", (event) => {
    if (!navigating) event.preventDefault();
  });
}

/** The context menu, dropping a file, the mouse's back and forward buttons, and zooming with the wheel. */
function cancelBrowserGestures(): void {
  for (const type of ["contextmenu", "dragover", "drop"]) addEventListener(type, (event) => event.preventDefault());
  addEventListener("mouseup", (event) => backAndForwardButtons.includes(event.button) && event.preventDefault());
  addEventListener("wheel", (event) => event.ctrlKey && event.preventDefault(), { passive: false });
}

function reportWindowState(): void {
  const reportFocus = () => report("focus", document.hasFocus());
  for (const type of ["focus", "blur"]) addEventListener(type, reportFocus);
  addEventListener("resize", () => report("frame"));
  document.addEventListener("visibilitychange", () => report("frame"));
  reportFocus();
  // The window may have changed while no page was there to tell of it.
  report("frame");
}

/** The window takes its title and its icon from the document. */
function dressDocument(): void {
  const keepTitle = () => {
    if (document.title !== settings.title) document.title = settings.title;
  };
  keepTitle();
  new MutationObserver(keepTitle).observe(document.head, { subtree: true, childList: true, characterData: true });

  document.querySelector("link[rel=icon]")?.remove();
  document.head.append(Object.assign(document.createElement("link"), { rel: "icon", href: settings.icon }));
  document.documentElement.spellcheck = false;
}
