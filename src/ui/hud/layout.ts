// Keeps the two cards of long text, the quest and the notice, out of what stands below them, and the bag
// card from under the two cards above it.
// Measuring makes the page lay itself out, so changes only ask for a fit, and one animation-frame callback
// takes all measurements before it writes anything.

import { clamp } from "../../core/math";
import { find, setStyleVariable, toggleClass } from "../dom";

/** With less room than this, in its own pixels, the notice card shows only its headline. */
const fullNoticeHeight = 210;

const watchedZones = "#h-bag, #h-bottom, #h-time, #h-wallet, #h-right, #h-hint, #h-keytag, #h-quest, #h-bcard";

export class Layout {
  private readonly quest: HTMLElement;
  private readonly notices: HTMLElement;
  private readonly buildingCard: HTMLElement;
  private readonly bagCard: HTMLElement;
  private readonly bottomBar: HTMLElement;
  private readonly keyCard: HTMLElement;
  private readonly keyTag: HTMLElement;
  private layoutQueued = false;

  constructor(private readonly root: HTMLElement) {
    this.quest = find(root, "#h-quest");
    this.notices = find(root, "#h-toasts");
    this.buildingCard = find(root, "#h-bcard");
    this.bagCard = find(root, "#h-bag");
    this.bottomBar = find(root, "#h-bottom");
    this.keyCard = find(root, "#h-hint");
    this.keyTag = find(root, "#h-keytag");
  }

  /** Asks for a fit whenever a card changes its size or a font arrives. */
  observeLayout(): void {
    const requestFit = () => this.requestFit();
    if (typeof ResizeObserver !== "undefined") {
      const observer = new ResizeObserver(requestFit);
      for (const zone of this.root.querySelectorAll(watchedZones)) observer.observe(zone);
    }
    document.fonts?.ready.then(requestFit);
    document.fonts?.addEventListener("loadingdone", requestFit);
  }

  requestFit(): void {
    if (this.layoutQueued) return;
    this.layoutQueued = true;
    requestAnimationFrame(() => {
      this.layoutQueued = false;
      this.fit();
    });
  }

  fit(): void {
    const questLines = this.measureQuestLines();
    const noticeCard = this.notices.firstElementChild;
    const noticeRoom = noticeCard ? this.measureNoticeRoom() : null;
    const bagTop = this.bagCard.getBoundingClientRect().top;
    const bagCovered = [this.quest, this.buildingCard].some((card) => {
      const { height, bottom } = card.getBoundingClientRect();
      return height > 0 && bottom > bagTop;
    });

    toggleClass(this.bagCard, "covered", bagCovered);
    if (questLines !== null) setStyleVariable(this.quest, "--quest-lines", String(questLines));
    if (noticeCard && noticeRoom !== null) {
      toggleClass(noticeCard, "compact", noticeRoom < fullNoticeHeight);
      setStyleVariable(this.notices, "--notice-height", `${Math.max(0, Math.floor(noticeRoom))}px`);
    }
  }

  /** How many lines the quest's action may take; null while the card is not drawn. */
  private measureQuestLines(): number | null {
    const action = this.quest.querySelector(".quest-action");
    if (!action || !this.quest.offsetWidth) return null;
    const card = this.quest.getBoundingClientRect();
    let limit = window.innerHeight - 16;
    for (const zone of [this.bagCard, this.bottomBar]) {
      const box = zone.getBoundingClientRect();
      if (sharesColumn(box, card) && box.top > card.top) limit = Math.min(limit, box.top - 12);
    }
    const zoom = card.width / this.quest.offsetWidth;
    const lineHeight = Number.parseFloat(getComputedStyle(action).lineHeight) * zoom;
    const restOfCard = card.height - action.getBoundingClientRect().height;
    return clamp(Math.floor((limit - card.top - restOfCard) / lineHeight), 2, 6);
  }

  /** The height left for the notice card, in its own pixels; null while the column is not drawn. */
  private measureNoticeRoom(): number | null {
    if (!this.notices.offsetWidth) return null;
    const column = this.notices.getBoundingClientRect();
    const corner = [this.keyCard, this.keyTag].find((zone) => !zone.hidden);
    let bottom = corner ? corner.getBoundingClientRect().top : window.innerHeight;
    const bar = this.bottomBar.getBoundingClientRect();
    if (sharesColumn(bar, column)) bottom = Math.min(bottom, bar.top - 10);
    const zoom = column.width / this.notices.offsetWidth;
    return (bottom - column.top) / zoom - 14;
  }
}

/** The obstacle is drawn and overlaps the card from left to right. */
function sharesColumn(obstacle: DOMRect, card: DOMRect): boolean {
  return obstacle.height > 0 && obstacle.left < card.right && obstacle.right > card.left;
}
