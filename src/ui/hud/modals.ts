// The one modal window. Opening it pauses play and makes the rest of the interface inert; a window that opens
// another is replaced without a sound; and when the last one closes, the focus goes back to where it was.

import type { HudApi, ModalWindow, WindowKind } from "../../api/hud";
import { setKeyCapture } from "../../core/keys";
import { find, makeElement } from "../dom";
import type { HudGame } from "../hud-game";
import { zoomWithin } from "./scale";

const standardFrameWidth = 820;
/** The share of the viewport's width that a frame may take. */
const widestShare = 0.94;
/** In a window's own pixels: with less height than this, its frame leaves the room to what it holds. */
const shortBelow = 640;

export class Modals {
  current: ModalWindow | null = null;
  /** The zoom that a window gets where there is room. */
  scale = 1;
  /** What had the focus before the first of a run of windows opened. */
  private focusBefore: Element | null = null;

  constructor(
    private readonly overlay: HTMLElement,
    private readonly game: HudGame,
  ) {}

  open(html: string, frameClass: string): ModalWindow {
    const replacing = this.current !== null;
    if (!replacing) {
      this.game.audio.play("ui_open");
      this.focusBefore = document.activeElement;
    }
    this.game.beginUI();
    this.close(true);

    const modal = buildWindow(html, frameClass);
    // Fading in anew would let the bright scene flash up between two windows.
    modal.classList.toggle("calm", replacing || this.game.settings.reduceMotion);
    document.body.append(modal);
    this.current = modal;
    this.setRestInert(true);
    this.fit();
    // The opener may still fill the window, or place the focus itself.
    queueMicrotask(() => {
      if (this.current === modal && !modal.contains(document.activeElement)) this.focusFirst(modal);
    });
    this.game.updatePlayPrompt();
    return modal;
  }

  close(silent: boolean): void {
    setKeyCapture(null);
    const modal = this.current;
    if (!modal) return;
    modal._onClose?.();
    modal.remove();
    this.current = null;
    this.overlay.classList.remove("reading-notices");
    this.setRestInert(false);
    if (silent) return;
    this.game.audio.play("ui_close");
    if (this.focusBefore instanceof HTMLElement && this.focusBefore.isConnected) {
      this.focusBefore.focus({ preventScroll: true });
    }
    this.focusBefore = null;
  }

  /** Zooms the window to the player's scale, or as near to it as the viewport's width allows. */
  fit(): void {
    const modal = this.current;
    if (!modal) return;
    const frame = find(modal, ".modal");
    modal.style.setProperty("--mz", "1");
    frame.style.maxWidth = "none";
    const naturalWidth = frame.offsetWidth || standardFrameWidth;
    frame.style.maxWidth = "";
    const fittingZoom = (widestShare * window.innerWidth) / naturalWidth;
    const zoom = zoomWithin(this.scale, fittingZoom);
    modal.style.setProperty("--mz", zoom.toFixed(3));
    modal.classList.toggle("short", window.innerHeight / zoom < shortBelow);
    modal.classList.toggle("squeezed", zoom > fittingZoom);
    modal._refit?.();
  }

  /** Moves the focus to the next or the previous control, round and round; it never leaves the window. */
  moveFocus(step: 1 | -1): void {
    if (!this.current) return;
    const controls = focusables(this.current);
    const position = document.activeElement instanceof HTMLElement ? controls.indexOf(document.activeElement) : -1;
    const next = position < 0 ? controls.at(step > 0 ? 0 : -1) : controls.at((position + step) % controls.length);
    (next ?? this.current).focus();
  }

  private focusFirst(modal: ModalWindow): void {
    const preferred = modal.querySelector<HTMLElement>("[data-autofocus]") ?? modal.querySelector("header button");
    (preferred ?? focusables(modal).at(0) ?? modal).focus({ preventScroll: true });
  }

  private setRestInert(inert: boolean): void {
    const { titleEl, god } = this.game;
    this.overlay.inert = inert;
    if (titleEl) titleEl.inert = inert;
    if (god?.root) god.root.inert = inert || Boolean(god.exiting);
  }
}

/** Which window is open, if any. */
export function openWindowKind({ modal }: Pick<HudApi, "modal">): WindowKind | undefined {
  return modal?.dataset.kind;
}

function buildWindow(html: string, frameClass: string): ModalWindow {
  const modal = makeElement("div", "modal-bg");
  modal.append(makeElement("div", `modal card ${frameClass}`.trim(), html));
  modal.dataset.kind = "menu";
  modal.tabIndex = -1;
  modal.setAttribute("role", "dialog");
  modal.setAttribute("aria-modal", "true");
  modal.setAttribute("aria-label", modal.querySelector("h2")?.textContent || "Game menu");
  for (const tab of modal.querySelectorAll<HTMLElement>(plainTabs)) {
    tab.tabIndex = 0;
    tab.setAttribute("role", "button");
  }
  modal.addEventListener("keydown", pressTab);
  return modal;
}

/** Tabs that are no buttons, and so have to be taught what a button knows. */
const plainTabs = ".tab:not(button)";

function pressTab(event: KeyboardEvent): void {
  // By `key`, because a remap rewrites the event's `code`.
  if (event.key !== " " && event.key !== "Enter") return;
  if (!(event.target instanceof HTMLElement) || !event.target.matches(plainTabs)) return;
  event.preventDefault();
  event.stopPropagation();
  if (!event.repeat) event.target.click();
}

/** The controls of a window that Tab can reach, in the order of the markup. */
function focusables(modal: ModalWindow): HTMLElement[] {
  const controls = modal.querySelectorAll<HTMLElement>('button, input, select, textarea, summary, [tabindex="0"]');
  return [...controls].filter(
    (control) =>
      !control.matches(":disabled") && !control.closest("[hidden], [inert]") && control.getClientRects().length > 0,
  );
}
