// A dialog is a small window of its own, so that it works while the game's page hangs or is gone.
import type { Protocol } from "devtools-protocol";
import { escapeHtml } from "../../core/text";
import type { BrowserProcess } from "./browser-process";
import style from "./dialog.css";
import type { Dialog } from "./services";

const width = 520;
const height = 210;

export interface DialogPlace {
  /** The window to stand in front of. */
  over?: Protocol.Browser.Bounds;
  withdrawn?: AbortSignal;
}

/** Answers the index of the chosen button. Fails when no window can be had. */
export async function showDialog(browser: BrowserProcess, dialog: Dialog, place: DialogPlace = {}): Promise<number> {
  const { targetId, session } = await browser.openWindow();
  const close = () => browser.devtools.browser.tell("Target.closeTarget", { targetId });
  place.withdrawn?.addEventListener("abort", close);
  try {
    if (place.withdrawn?.aborted) return dialog.cancelButton;
    const { windowId } = await session.send("Browser.getWindowForTarget");
    // The browser opens a window as the last one was, which may be maximised; such a window takes no size.
    await session.send("Browser.setWindowBounds", { windowId, bounds: { windowState: "normal" } });
    session.tell("Browser.setWindowBounds", { windowId, bounds: centredOver(place.over) });
    await session.send("Page.setDocumentContent", { frameId: targetId, html: dialogMarkup(dialog) });
    session.tell("Page.bringToFront");
    const { result } = await session.send("Runtime.evaluate", { expression: awaitChoice(dialog), awaitPromise: true });
    return typeof result.value === "number" ? result.value : dialog.cancelButton;
  } catch {
    // Its window was closed.
    return dialog.cancelButton;
  } finally {
    close();
  }
}

function centredOver(owner: Protocol.Browser.Bounds | undefined): Protocol.Browser.Bounds {
  if (!owner) return { width, height };
  const left = Math.round((owner.left ?? 0) + ((owner.width ?? width) - width) / 2);
  const top = Math.round((owner.top ?? 0) + ((owner.height ?? height) - height) / 2);
  return { left, top, width, height };
}

function dialogMarkup({ kind, title, message, detail, buttons }: Dialog): string {
  return `<!doctype html><html lang="en"><title>${escapeHtml(title)}</title><style>${style}</style>
    <body class="${kind}" role="alertdialog"><h1>${escapeHtml(message)}</h1><p>${escapeHtml(detail)}</p>
    <footer>${buttons.map((label) => `<button>${escapeHtml(label)}</button>`).join("")}</footer>`;
}

/** A script for the dialog's page, whose promise gives the choice. */
function awaitChoice({ defaultButton, cancelButton }: Dialog): string {
  return `new Promise((choose) => {
    const buttons = document.querySelectorAll("button");
    buttons.forEach((button, index) => button.addEventListener("click", () => choose(index)));
    addEventListener("keydown", (event) => event.key === "Escape" && choose(${cancelButton}));
    addEventListener("contextmenu", (event) => event.preventDefault());
    buttons[${defaultButton}].focus();
  })`;
}
