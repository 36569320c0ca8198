// God Mode's bars: the clock and buttons on top, the help line below, and the warning to a farmer who is unwell.

import type { SceneToolsApi } from "../../api/effects";
import type { GameApi } from "../../api/game";
import { remapKbdTags } from "../../core/keys";
import { clockText, godTimeScales } from "../../core/time";
import { find, makeElement, onClick, setMarkup, setShown, setStyleVariable } from "../dom";
import { markChosen } from "./controls";

export type BarsHost = Pick<GameApi, "sim" | "timeScale" | "setTimeScale" | "openPause" | "toggleGod"> & {
  player: Pick<GameApi["player"], "pos" | "health" | "dead">;
  _sceneTools: Pick<SceneToolsApi, "open" | "close">;
};

/**
 * Used twice: in the first markup as it stands, and in `writeKeys` with the player's own keys put
 * in.
 */
const exitHTML = "Return to farm <kbd>G</kbd>";
const botHTML = [
  "<kbd>WASD</kbd> pan",
  "<kbd>Q</kbd>/<kbd>E</kbd> rotate",
  "Wheel zoom",
  "Right-drag orbit",
  "Left-click inspect",
  "<kbd>1-6</kbd> speed",
  "<kbd>Esc</kbd> pause",
  "<kbd>G</kbd> return to farm",
].join(" · ");
const warnBelowHealth = 60;

/**
 * The bars are built with the object but not placed in the page here; the owner does that with
 * `top`, `warn` and `bot`. `writeKeys` has to run before the help line says anything, and `update`
 * before the clock does.
 */
export class GodBars {
  readonly top = makeElement("div", "godtop card", topMarkup());
  readonly warn = makeElement("div", "godwarn card");
  readonly bot = makeElement("div", "godbot card");
  private readonly clock = find(this.top, "#g-clk");
  private readonly speedButtons = [...this.top.querySelectorAll<HTMLElement>(".tb")];
  /** What the clock and the buttons show. */
  private shownMinute = Number.NaN;
  /**
   * NaN differs from every number, itself included, so the first `update` writes the clock and
   * marks the buttons whatever the values are.
   */
  private shownScale = Number.NaN;

  constructor(private readonly game: BarsHost) {
    this.warn.hidden = true;
    // `topMarkup` makes its buttons from the same list, so each scale finds its button. One
    // without a button would throw here.
    for (const scale of godTimeScales) onClick(this.top, `[data-scale="${scale}"]`, () => game.setTimeScale(scale));
    onClick(this.top, "#g-scene", () => game._sceneTools.open());
    onClick(this.top, "#g-pause", () => game.openPause());
    onClick(this.top, "#g-exit", () => game.toggleGod(false));
  }

  /** Names the keys as they are mapped now. */
  writeKeys(): void {
    // Replaces only what is inside the button. The click listener sits on the button itself and
    // survives, so this may run again after every change of keys.
    find(this.top, "#g-exit").innerHTML = remapKbdTags(exitHTML);
    this.bot.innerHTML = remapKbdTags(botHTML);
  }

  setEnabled(enabled: boolean): void {
    for (const button of this.top.querySelectorAll("button")) button.disabled = !enabled;
  }

  /** Tells the panels in `root` how much room the bars take. */
  publishRoom(root: HTMLElement): void {
    // Measured from the layout, so the bars have to be in the page and visible: a hidden bar
    // measures zero and would leave room for the margins alone. A bottom edge at 58.4 is published
    // as 69px, and rounding up keeps the panels from touching the bar.
    setStyleVariable(root, "--god-controls-top", `${Math.ceil(this.top.getBoundingClientRect().bottom + 10)}px`);
    setStyleVariable(root, "--god-controls-bottom", `${Math.ceil(this.bot.getBoundingClientRect().height + 28)}px`);
  }

  update(): void {
    const { sim, timeScale, player } = this.game;
    const { totalHours, day, seasonName } = sim.time;
    const minute = Math.floor(totalHours * 60);
    // The clock is written once for each minute of game time: 30.51 hours is minute 1830, and the
    // text stays until 1831. The day and the season ride along with it.
    if (minute !== this.shownMinute) this.clock.textContent = `Day ${day} · ${clockText(totalHours)} · ${seasonName}`;
    if (timeScale !== this.shownScale) {
      // The scale is read back from the button as text, hence the conversion. At a speed that has
      // no button, none is marked.
      for (const button of this.speedButtons) markChosen(button, Number(button.dataset.scale) === timeScale);
    }
    this.shownMinute = minute;
    this.shownScale = timeScale;

    // At exactly 60 there is no warning yet, and a dead farmer gets none.
    const unwell = player.health < warnBelowHealth && !player.dead;
    setShown(this.warn, unwell);
    // The text is left alone while the warning is hidden, and is brought up to date in the same
    // call that shows it.
    if (unwell)
      setMarkup(this.warn, `⚠ You are still breathing the air at the farm. Health ${Math.round(player.health)}%`);
  }
}

function topMarkup(): string {
  // The order of the list decides the key in each button's title, the first being Key 1. A scale
  // of 0 gets the pause sign and a name of its own, as "0×" would say little.
  const speeds = godTimeScales.map((scale, index) => {
    const [name, face] = scale === 0 ? ["Stop time", "❚❚"] : [`${scale} times speed`, `${scale}×`];
    return `<button type="button" class="tb" data-scale="${scale}" title="Key ${index + 1}" aria-label="${name}"
      aria-pressed="false">${face}</button>`;
  });
  return `<div class="clk" id="g-clk"></div>${speeds.join("")}
    <button type="button" class="btn" id="g-scene">Scene tools</button>
    <button type="button" class="btn" id="g-pause">Pause <kbd>Esc</kbd></button>
    <button type="button" class="btn exit" id="g-exit">${exitHTML}</button>`;
}
