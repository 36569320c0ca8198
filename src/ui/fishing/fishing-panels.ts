// Fishing on the screen: the status panel above the hotbar, the bite marker, the derby's standings and the catch card.
// They stand inside the overlay, so they scale and hide with it, and they go with their valley.

import type { ActiveDerbyView, Standing } from "../../api/fishery";
import type { CatchCard, FishingPanelsApi, RodStatus } from "../../api/fishing-panels";
import type { GameApi } from "../../api/game";
import type { HudApi } from "../../api/hud";
import type { SimApi } from "../../api/sim";
import { derbyScoreText } from "../../core/fish/catch-words";
import { escapeHtml } from "../../core/text";
import { find, installStyle, makeElement, setMarkup, setShown, toggleClass } from "../dom";
import { CatchCardPanel } from "./catch-card";
import fishingStyle from "./fishing.css";
import { StatusPanel } from "./status-panel";

export interface FishingPanelsGame extends Pick<GameApi, "mode" | "fishModels" | "fishPortrait"> {
  hud: Pick<HudApi, "el" | "isModalOpen">;
  sim: Pick<SimApi, "fishery">;
}

/** Frames between two readings of the standings. */
const derbyRefreshFrames = 30;

export class FishingPanels implements FishingPanelsApi {
  private readonly status = new StatusPanel();
  private readonly card: CatchCardPanel;
  private readonly elBite = makeElement("div", "fk-bite", "!");
  private readonly elTour = makeElement("div", "fk-tour card in-hud");
  /**
   * Calls of `updateTour` left until the standings are written again. It stands still while the
   * derby panel is hidden.
   */
  private tourT = 0;

  constructor(private readonly game: FishingPanelsGame) {
    installStyle("fishing-style", fishingStyle);
    this.card = new CatchCardPanel(game);
    this.elTour.hidden = true;
    this.elBite.setAttribute("aria-hidden", "true");
    game.hud.el.append(this.status.el, this.elBite, this.card.el);
    // The standings go into a slot of the overlay and not beside the other panels. The slot has to
    // exist by now, or `find` throws.
    find(game.hud.el, "#h-rslot").append(this.elTour);
  }

  updateHud(status: RodStatus | null): void {
    // An open modal counts as no rod, which hides the panel; the first call after it closes brings
    // the panel back with the current status.
    this.status.update(this.game.hud.isModalOpen() ? null : status);
  }

  updateTour(): void {
    const derby = this.game.mode === "farmer" ? this.game.sim.fishery.active : null;
    // Shown only to a player who has entered, and only while the derby is running. In any mode but
    // "farmer" there is no derby to show.
    const due = derby?.entered && derby.live ? derby : null;
    const appeared = setShown(this.elTour, due !== null);
    // Order matters: `setShown` has run already, so hiding takes effect at once, and a panel that
    // has just appeared skips the countdown rather than show old standings. Otherwise, from 30,
    // the next 29 calls return here and the thirtieth writes.
    if (!due || (--this.tourT > 0 && !appeared)) return;
    this.tourT = derbyRefreshFrames;
    setMarkup(this.elTour, derbyMarkup(due));
  }

  /**
   * Leaves the catch card up, which has its own `hideCard`. If a derby is still due, the next
   * `updateTour` shows the standings again and rewrites them at once.
   */
  hide(): void {
    this.status.update(null);
    setShown(this.elTour, false);
  }

  showBite(on: boolean): void {
    toggleClass(this.elBite, "on", on);
  }

  showCard(card: CatchCard, caughtBefore: number): void {
    this.card.show(card, caughtBefore);
  }

  drawCardFish(): void {
    this.card.drawFish();
  }

  hideCard(): void {
    this.card.hide();
  }

  dispose(): void {
    // Hiding first makes the card forget its fish, so a model that arrives later is ignored. The
    // style sheet stays in the page, and the next panels find it by its id.
    this.card.hide();
    for (const element of [this.status.el, this.elBite, this.card.el, this.elTour]) element.remove();
  }
}

/** The first five, and the player wherever they stand. */
function derbyMarkup({ name, standings, place, score, t }: ActiveDerbyView): string {
  const row = (at: number, entry: Standing) =>
    `<div class="spread${entry.you ? " you" : ""}">
      <span>${at}. ${escapeHtml(entry.name)}</span><span>${derbyScoreText(t, entry.score, "sp")}</span>
    </div>`;
  // Ranks are counted from the list's order, so the standings have to come best first.
  const leaders = standings.slice(0, 5);
  const rows = leaders.map((entry, index) => row(index + 1, entry));
  // A player in eighth place gets a sixth row numbered 8, built from the view's own `place` and
  // `score`. One among the first five is already listed and is not repeated.
  if (!leaders.some((entry) => entry.you)) rows.push(row(place, { name: "You", score, you: true }));
  return `<div class="eyebrow">${escapeHtml(name)} · live</div>${rows.join("")}<div class="desc">Weigh-in 6 pm</div>`;
}
