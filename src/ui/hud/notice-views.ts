// The two views of the current notice: the card in the right column, and the reader, a window in the card's place
// that pauses play and frees the mouse. Both are built once from the same markup and then only painted.

import type { NoticePage } from "../../api/hud";
import { remapKbdTags, remapKeyHints } from "../../core/keys";
import { find, makeElement, onClick, setIfChanged, setMarkup, setShown, toggleClass } from "../dom";
import type { WindowHost } from "../hud-game";
import { categoryColour, categoryLine } from "../theme";
import { openWindowKind } from "./modals";
import type { Notices } from "./notices";

const cardHelp = "<kbd>Tab</kbd> to read and close · <kbd>H</kbd> controls";

const pageMarkup = `
  <div class="notice-copy" tabindex="0" role="region" aria-label="Notification text">
    <div class="notice-category eyebrow"></div>
    <h3 class="notice-headline"></h3>
    <div class="notice-body"></div>
  </div>
  <nav class="notice-nav" aria-label="Notification pages">
    <span class="notice-count desc" aria-live="polite"></span>
    <button class="btn notice-previous" aria-label="Previous notification">Previous</button>
    <button class="btn notice-next" aria-label="Next notification">Next</button>
    <button class="btn notice-close-all" aria-label="Close all notifications">Close all</button>
    <button class="btn pri notice-close" aria-label="Close this notification">Close</button>
  </nav>`;

const cardMarkup = `${pageMarkup}
  <button class="btn notice-read">Read pages (Tab)</button>
  <div class="notice-help desc"></div>`;

const readerMarkup = `${pageMarkup}
  <div class="notice-help desc">Close dismisses this page. Other pages stay until you close them.</div>
  <button class="btn notice-leave">Back to game (Esc)</button>`;

/** The least height, in pixels, that the reader is given below its top edge. */
const readerRoom = 350;
const readerMargin = 16;

export class NoticeViews {
  private card: HTMLElement | null = null;
  /** The page that each view shows, so that only a new page scrolls back to its top. */
  private readonly painted = new WeakMap<HTMLElement, NoticePage>();

  constructor(
    private readonly host: WindowHost,
    private readonly notices: Notices,
    private readonly column: HTMLElement,
  ) {}

  private get reader(): HTMLElement | null {
    const { hud } = this.host;
    return openWindowKind(hud) === "notices" ? hud.modal : null;
  }

  /** Brings both views into line with the pager. The last page takes the card and the reader with it. */
  render(): void {
    if (this.notices.current) {
      this.card ??= this.buildCard();
      this.repaint();
      return;
    }
    this.card?.remove();
    this.card = null;
    if (this.reader) this.host.game.closeUI();
  }

  repaint(): void {
    if (this.card) {
      toggleClass(this.card, "stacked", this.notices.pages.length > 1);
      setMarkup(find(this.card, ".notice-help"), remapKbdTags(cardHelp));
      this.paintNotice(this.card);
    }
    if (this.reader) this.paintNotice(this.reader);
  }

  openReader(): void {
    const { hud, game } = this.host;
    const columnTop = this.column.getBoundingClientRect().top;
    const top = Math.max(readerMargin, Math.min(columnTop, window.innerHeight - readerRoom));
    const reader = hud.openModal(readerMarkup, "notice-reader");
    reader.dataset.kind = "notices";
    reader.classList.add("notice-bg");
    reader.style.setProperty("--notice-top", `${top}px`);
    reader.setAttribute("aria-label", "Read notifications");
    hud.el.classList.add("reading-notices");
    this.bindNotices(reader);
    onClick(reader, ".notice-leave", () => game.closeUI());
    this.paintNotice(reader);
    find(reader, ".notice-copy").focus();
  }

  /** True when the reader is open and the key is one of its own. */
  readerKey(code: string, repeat: boolean): boolean {
    if (!this.reader) return false;
    if (code === "ArrowLeft" || code === "ArrowRight") {
      if (!repeat) this.turnPage(code === "ArrowLeft" ? -1 : 1);
      return true;
    }
    if (code === "Enter" || code === "NumpadEnter") {
      // On a button, the key presses that.
      if (document.activeElement instanceof HTMLButtonElement) return false;
      if (!repeat) this.dismiss();
      return true;
    }
    const copy = find(this.reader, ".notice-copy");
    if (code === "ArrowUp" || code === "ArrowDown") copy.scrollTop += code === "ArrowUp" ? -40 : 40;
    else if (code === "PageUp" || code === "PageDown")
      copy.scrollTop += (code === "PageUp" ? -0.85 : 0.85) * copy.clientHeight;
    else return false;
    return true;
  }

  private buildCard(): HTMLElement {
    const card = makeElement("section", "toast card notice-card", cardMarkup);
    card.setAttribute("aria-label", "Notifications");
    this.bindNotices(card);
    onClick(card, ".notice-read", () => this.host.hud.openNotices());
    this.column.append(card);
    return card;
  }

  private bindNotices(view: HTMLElement): void {
    onClick(view, ".notice-previous", () => this.turnPage(-1));
    onClick(view, ".notice-next", () => this.turnPage(1));
    onClick(view, ".notice-close", () => this.dismiss());
    onClick(view, ".notice-close-all", () => {
      this.notices.dismissAll();
      this.host.hud.renderNotices();
    });
  }

  private dismiss(): void {
    this.notices.dismiss();
    this.host.hud.renderNotices();
  }

  private turnPage(step: number): void {
    this.notices.move(step);
    this.host.hud.renderNotices();
  }

  private paintNotice(view: HTMLElement): void {
    const { current: page, index, pages } = this.notices;
    if (!page) return;
    const category = find(view, ".notice-category");
    setIfChanged(category, "textContent", categoryLine(page.category, page.severity));
    setIfChanged(category.style, "color", categoryColour(page.category));
    setIfChanged(find(view, ".notice-headline"), "textContent", remapKeyHints(page.headline));
    setIfChanged(find(view, ".notice-body"), "textContent", remapKeyHints(page.body));
    setIfChanged(find(view, ".notice-count"), "textContent", `${index + 1} of ${pages.length}`);
    setShown(find(view, ".notice-close-all"), pages.length > 1);
    find<HTMLButtonElement>(view, ".notice-previous").disabled = index === 0;
    find<HTMLButtonElement>(view, ".notice-next").disabled = index === pages.length - 1;
    if (this.painted.get(view) === page) return;
    // A view that has shown nothing yet is at its top; scrolling it would only force a layout.
    if (this.painted.has(view)) find(view, ".notice-copy").scrollTop = 0;
    this.painted.set(view, page);
  }
}
