// The card of a landed fish. Its picture is a flat box fish until the model is built, and from then on a turning
// portrait.

import type { FishMeshCallback } from "../../api/fish-models";
import type { CatchCard } from "../../api/fishing-panels";
import type { GameApi } from "../../api/game";
import { catchName, formatLength } from "../../core/fish/catch-words";
import { timeOfDayBand } from "../../core/fish/day-parts";
import { healthWord, healthWords } from "../../core/fish/habitat";
import { formatWeight } from "../../core/fish/measures";
import { remapKbdTags } from "../../core/keys";
import { counted, escapeHtml } from "../../core/text";
import { boxFishIcon } from "../../models/fish/box-fish-icon";
import { fishModelView, hasFishModel } from "../../models/fish/registry";
import { find, makeElement, setShown } from "../dom";

type CatchCardGame = Pick<GameApi, "fishModels" | "fishPortrait">;

/**
 * The canvas in the markup and the rendered picture share this size, as `drawFish` copies the
 * picture without scaling it.
 */
const portraitWidth = 576;
const portraitHeight = 288;
const dayPartWords = ["Dawn", "Day", "Dusk", "Night"];

export class CatchCardPanel {
  readonly el = makeElement("div", "fk-card card");
  /** The card that is up, with its portrait's key once the renderer has been given the model. */
  private shown: { card: CatchCard; key: string | null } | null = null;

  constructor(private readonly game: CatchCardGame) {
    this.el.hidden = true;
  }

  /**
   * Puts the card up at once with the flat picture and asks for the model afterwards. Without a
   * model for this fish, or when the portrait renderer cannot be had, the flat picture stays.
   */
  show(card: CatchCard, caughtBefore: number): void {
    const { fishModels, fishPortrait } = this.game;
    const { id } = card.sp ?? card.L;
    const hasPortrait = hasFishModel(id) && fishPortrait.ensure();
    const shown: NonNullable<typeof this.shown> = { card, key: null };
    // Set before the model is asked for, so that `load` finds its own card even if it is called
    // straight away.
    this.shown = shown;
    this.el.innerHTML = remapKbdTags(cardMarkup(card, caughtBefore, hasPortrait));
    this.el.hidden = false;
    if (!hasPortrait) return;
    const load: FishMeshCallback = (mesh, key) => {
      // The model may arrive after the card was hidden or replaced. Comparing the object and not
      // the fish's id also turns away a late answer for an earlier catch of the same kind.
      if (this.shown !== shown) return;
      fishPortrait.load(key, mesh, fishModelView(id));
      // The key is what lets `drawFish` begin, so it is set only once the renderer has the mesh.
      shown.key = key;
    };
    fishModels.want(id, card.looks, load, { front: true });
  }

  drawFish(): void {
    // A key exists only when the card was built with a portrait, so the canvas looked up below is
    // there; `find` would throw otherwise.
    if (!this.shown?.key) return;
    const { card, key } = this.shown;
    // Swings from side to side by at most 0.5, starting face on at `t0` and coming round about
    // every 7.9 seconds. `t0` has to be on the clock of `performance.now()`, in milliseconds.
    const spin = Math.sin((0.8 * (performance.now() - card.t0)) / 1000) * 0.5;
    const picture = this.game.fishPortrait.render(key, portraitWidth, portraitHeight, { spin, margin: 1.12 });
    const surface = find<HTMLCanvasElement>(this.el, "canvas");
    // The canvas starts hidden and changes places with the flat picture whenever a render succeeds
    // or fails, so one of the two is on show.
    setShown(surface, picture !== null);
    setShown(find(this.el, "img"), picture === null);
    if (!picture) return;
    const pen = surface.getContext("2d");
    pen?.clearRect(0, 0, portraitWidth, portraitHeight);
    pen?.drawImage(picture, 0, 0);
  }

  hide(): void {
    // Forgetting the card also makes a model that is still on its way arrive to nothing.
    this.shown = null;
    this.el.hidden = true;
    this.el.replaceChildren();
  }
}

function cardMarkup(card: CatchCard, caughtBefore: number, hasPortrait: boolean): string {
  // A card carries a species or a legend; the species is taken first, and the legend fills in when
  // there is none.
  const { shape, col } = card.sp ?? card.L;
  const title = card.sp ? catchName(card.sp, card.variant) : card.L.name;
  // `caughtBefore` leaves this fish out, so the first three catches (0, 1 and 2) show the first
  // note and the fourth onwards shows the second.
  const note = card.sp ? card.sp.notes[caughtBefore < 3 ? 0 : 1] : card.L.hint;
  // Release is tested first, so a legend that must go back offers a photo and not a mounting.
  const verb = card.release ? "Photo" : card.L ? "Mount it" : "Keep";
  return `<div class="fk-picture">
      ${hasPortrait ? `<canvas width="${portraitWidth}" height="${portraitHeight}" hidden></canvas>` : ""}
      <img src="${boxFishIcon(shape, col, false, 96, 48)}" alt="">
    </div>
    <h3>${escapeHtml(title)}</h3>
    <div class="desc">${escapeHtml(whereAndWhen(card))}</div>
    <div class="fk-figures">
      <div><b>${formatWeight(card.w)}</b>weight</div>
      <div><b>${formatLength(card.len)}</b>length</div>
      <div><b class="${healthClass(card.h)}">${card.L ? "Legendary" : healthWord(card.h)}</b>health</div>
    </div>
    <div class="fk-tags">${tagsMarkup(card)}</div>
    <p class="fk-note">${escapeHtml(note)}</p>
    <div class="fk-actions">
      <span><kbd>LMB</kbd> / <kbd>E</kbd> ${verb}</span><span><kbd>RMB</kbd> / <kbd>Q</kbd> Release</span>
    </div>`;
}

function whereAndWhen({ L: legend, label, hour, age }: CatchCard): string {
  if (legend) return `${legend.species} · ${label}`;
  return `${label} · ${dayPartWords[timeOfDayBand(hour)]}${age ? ` · about ${counted(age, "year")} old` : ""}`;
}

/** From "h0", diseased, to "h4", thriving. */
function healthClass(health: number): string {
  // Counts the thresholds above zero that the health has reached. The zero threshold is left out
  // so that the lowest health counts none and gives "h0".
  return `h${healthWords.filter(([least]) => least > 0 && health >= least).length}`;
}

function tagsMarkup({ tags, sp, size }: CatchCard): string {
  // The plain size tag is for ordinary species only: a legend has no `sp`, and giants and trophies
  // go without it.
  const plain = sp && size !== "Giant" && size !== "Trophy" ? `<span>${size.toUpperCase()}</span>` : "";
  return tags.map(([kind, text]) => `<span class="${kind}">${escapeHtml(text)}</span>`).join("") + plain;
}
