// Keeps the cards of long text out of what stands below them: the quest and the notice show less of it, and the
// building card is drawn smaller. The bag card gives way to the two cards above it.
// Measuring makes the page lay itself out, so changes only ask for a fit, and one animation-frame callback
// takes all measurements before it writes anything.

import { clamp, roundTo } from "../../core/math";
import { find, setStyleVariable, toggleClass } from "../dom";

/** With less room than this, in its own pixels, the notice card shows only its headline. */
const fullNoticeHeight = 210;
/** A building card that would have to be smaller could not be read. */
const smallestBuildingScale = 0.6;
/** What a line of a notice can lose at its foot before its letters are cut. */
const blankUnderLine = 2;
/** Between the cards of a column, and below the last. */
const cardGap = 10;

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
  /** What the building card is drawn at now. */
  private buildingScale = 1;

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
    const building = this.fullBuildingCard();
    const questLines = this.measureQuestLines(building.height);
    const noticeCard = this.notices.querySelector<HTMLElement>(".notice-card");
    const noticeRoom = noticeCard ? this.measureNoticeRoom() : null;
    const cutLine = noticeCard && noticeRoom !== null ? measureCutLine(noticeCard, noticeRoom) : 0;
    this.buildingScale = this.measureBuildingScale(building);
    const buildingBottom = building.top + building.height * this.buildingScale;
    const bagTop = this.bagCard.getBoundingClientRect().top;
    const bagCovered = Math.max(this.quest.getBoundingClientRect().bottom, buildingBottom) > bagTop;

    toggleClass(this.bagCard, "covered", bagCovered);
    setStyleVariable(this.buildingCard, "--scale", String(this.buildingScale));
    if (questLines !== null) setStyleVariable(this.quest, "--quest-lines", String(questLines));
    if (noticeCard && noticeRoom !== null) {
      toggleClass(noticeCard, "compact", noticeRoom < fullNoticeHeight);
      setStyleVariable(this.notices, "--notice-height", `${Math.max(0, Math.floor(noticeRoom - cutLine))}px`);
    }
  }

  /** How many lines the quest's action may take above a building card of this height; null while the quest is not drawn. */
  private measureQuestLines(buildingHeight: number): number | null {
    const action = this.quest.querySelector(".quest-action");
    if (!action || !this.quest.offsetWidth) return null;
    const card = this.quest.getBoundingClientRect();
    let limit = window.innerHeight - (buildingHeight > 0 ? buildingHeight + 2 * cardGap : 16);
    for (const zone of [this.bagCard, this.bottomBar]) {
      const box = zone.getBoundingClientRect();
      if (sharesColumn(box, card) && box.top > card.top) limit = Math.min(limit, box.top - 12);
    }
    const zoom = card.width / this.quest.offsetWidth;
    const lineHeight = Number.parseFloat(getComputedStyle(action).lineHeight) * zoom;
    const restOfCard = card.height - action.getBoundingClientRect().height;
    return clamp(Math.floor((limit - card.top - restOfCard) / lineHeight), 2, 6);
  }

  /** Where the building card would stand at its full size; without height while it is not drawn. */
  private fullBuildingCard(): DOMRect {
    const { left, top, width, height } = this.buildingCard.getBoundingClientRect();
    return new DOMRect(left, top, width / this.buildingScale, height / this.buildingScale);
  }

  /** The scale at which the building card ends above what stands below it. */
  private measureBuildingScale(card: DOMRect): number {
    const bar = this.bottomBar.getBoundingClientRect();
    const limit = sharesColumn(bar, card) ? bar.top : window.innerHeight;
    return roundTo(clamp((limit - cardGap - card.top) / card.height, smallestBuildingScale, 1), 3);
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

/** How much of a cut line would show at the end of the notice's text, were its card as high as the room. */
function measureCutLine(card: HTMLElement, room: number): number {
  const copy = find(card, ".notice-copy");
  const hidden = card.offsetHeight + copy.scrollHeight - copy.clientHeight - room;
  if (room < fullNoticeHeight || hidden <= blankUnderLine) return 0;
  const lineHeight = Number.parseFloat(getComputedStyle(find(card, ".notice-body")).lineHeight);
  return Math.max(0, Math.ceil((hidden - blankUnderLine) / lineHeight) * lineHeight - hidden);
}

/** The obstacle is drawn and overlaps the card from left to right. */
function sharesColumn(obstacle: DOMRect, card: DOMRect): boolean {
  return obstacle.height > 0 && obstacle.left < card.right && obstacle.right > card.left;
}
