// The panel that shows while the rod is out: the gear, the water, what to do now, and in a fight the gauges.

import type { FishingState } from "../../api/fishing";
import type { FightStatus, RodStatus } from "../../api/fishing-panels";
import { tiringBandEnd, tiringBandStart } from "../../core/fish/difficulties";
import { tackleDefs } from "../../core/fish/tackle";
import { remapKbdTags } from "../../core/keys";
import { clamp01, roundTo } from "../../core/math";
import { escapeHtml } from "../../core/text";
import { find, makeElement, setIfChanged, setMarkup, setShown, toggleClass } from "../dom";

/** The tension at the gauge's right end. */
const gaugeSpan = 1.2;
/** Seconds after the line has landed at which the panel fades, unless the player reels. */
const fadeAfter = 6;

const panelMarkup = `
  <div class="fk-gear"></div><div class="desc fk-bait"></div><div class="desc fk-help"></div>
  <div class="fk-fight" hidden>
    <div class="fk-ten"><i class="band"></i><i class="over"></i><i class="mark"></i></div>
    <div class="fk-sta"><i></i></div>
    <div class="desc fk-line"></div>
  </div>`;

export class StatusPanel {
  /**
   * Has to stay the first field: the ones below search it as they are initialised, in the order
   * written.
   */
  readonly el = makeElement("div", "fk-hud card", panelMarkup);
  private readonly gear = find(this.el, ".fk-gear");
  private readonly bait = find(this.el, ".fk-bait");
  private readonly help = find(this.el, ".fk-help");
  private readonly fight = find(this.el, ".fk-fight");
  private readonly gauge = find(this.el, ".fk-ten");
  private readonly band = find(this.el, ".band");
  private readonly marker = find(this.el, ".mark");
  private readonly stamina = find(this.el, ".fk-sta > i");
  private readonly lineOut = find(this.el, ".fk-line");

  constructor() {
    this.el.hidden = true;
  }

  /**
   * Takes the whole status on each call and leaves it to the helpers to skip what has not changed.
   * Null hides the panel and leaves its old content in place, to be overwritten at the next
   * showing.
   */
  update(status: RodStatus | null): void {
    setShown(this.el, status !== null);
    if (!status) return;
    const { state, fish } = status;
    const rule = status.lineBait ? "" : " · one natural bait per cast, including lures and flies";
    setMarkup(this.gear, gearLine(status));
    setIfChanged(this.bait, "textContent", `Cast bait: ${status.castBaitLabel()}${rule}`);
    setMarkup(this.help, remapKbdTags(helpLine(status)));
    setShown(this.fight, fish !== null);
    toggleClass(this.el, "fighting", fish !== null);
    // The gauges are written only in a fight. Between fights they keep their last values, unseen,
    // because their block is hidden.
    if (fish) this.updateGauges(status, fish);
    // Fades only while the line is out and nothing asks for attention: 6 idle seconds still show
    // in full, anything more drops to a quarter, and holding the reel brings it back at once.
    const quiet = (state === "wait" || state === "retrieve") && status.idleT > fadeAfter && !status.hold;
    setIfChanged(this.el.style, "opacity", quiet ? 0.25 : 1);
  }

  private updateGauges({ tension, difficulty }: RodStatus, { sta, dist, snag }: FightStatus): void {
    setIfChanged(this.band.style, "left", alongGauge(tiringBandStart));
    // A width can go through `alongGauge` as well, since the scale starts at zero. The right edge
    // moves with the fish's difficulty; the left one is fixed.
    setIfChanged(this.band.style, "width", alongGauge(tiringBandEnd(difficulty) - tiringBandStart));
    setIfChanged(this.marker.style, "left", alongGauge(tension));
    // The gauge runs on past the limit of 1, which lies at 83.3% of its width, so there is room to
    // show how far over the tension is.
    toggleClass(this.gauge, "hot", tension > 1);
    setIfChanged(this.stamina.style, "width", `${Math.round(sta * 100)}%`);
    // Whole metres keep the text the same over many frames, which lets `setMarkup` skip the write.
    setMarkup(this.lineOut, `${Math.round(dist)} m of line out${snag > 0.3 ? " · <b>it's in the weeds!</b>" : ""}`);
  }
}

function alongGauge(tension: number): string {
  // Tension 0.6 gives 50%, and from 1.2 upwards the mark stays at 100%. Rounding to a tenth spares
  // the page changes too small to see.
  return `${roundTo(clamp01(tension / gaugeSpan) * 100, 1)}%`;
}

function gearLine(status: RodStatus): string {
  const { spot, state } = status;
  // Escaped here because the result is written as markup. The spot's label is escaped on its own
  // below, as it sits inside a tag.
  const gear = escapeHtml(`${status.rod.label} · ${status.tackleLabel()}`);
  // Before a cast the spot is left out even if one is known. A depth of zero or none drops only
  // the depth.
  if (!spot || state === "idle") return gear;
  return `${gear}<span class="mut"> · ${escapeHtml(spot.label)}${spot.depth ? `, ${spot.depth} m` : ""}</span>`;
}

const reelIn = " · <kbd>RMB</kbd> reel in";
const floatHelp = `Watch the bobber. Strike (<kbd>LMB</kbd>) when it goes under${reelIn}`;

/**
 * States without a line here give an empty help text. "retrieve" is missing because its line
 * depends on the tackle, which `helpLine` looks up.
 */
const helpByState: Readonly<Partial<Record<FishingState, string>>> = {
  idle: "<kbd>Hold LMB</kbd> charge, release to cast · <kbd>T</kbd> tackle · <kbd>Y</kbd> rod · <kbd>J</kbd> journal · <kbd>R</kbd> put away",
  charge: "Release to cast · look up to throw further",
  wait: floatHelp,
  prebite: floatHelp,
  bite: "<b>Strike now! <kbd>LMB</kbd></b>",
};

function helpLine({ state, tackle, fish }: RodStatus): string {
  // A fish on the line comes before any state, so the fight's help shows whatever `state` says.
  if (fish) {
    const steer = fish.style === "snagger" ? " · steer <kbd>A</kbd>/<kbd>D</kbd> away from the weeds" : "";
    const jump = fish.jump > 0 ? " · <b>it's jumping, ease off!</b>" : "";
    return `Hold <kbd>LMB</kbd> to reel, let go when it runs${steer}${jump}`;
  }
  if (state !== "retrieve") return helpByState[state] ?? "";
  // With no tackle this is no style at all, and the twitching help at the end serves for that case
  // and for the remaining styles.
  const style = tackle && tackleDefs[tackle].retrieve;
  if (style === "steady") return `Hold <kbd>LMB</kbd> for a steady retrieve${reelIn}`;
  if (style === "stopgo") return `Reel, pause, reel: hold and release <kbd>LMB</kbd>${reelIn}`;
  return `Click <kbd>LMB</kbd> to twitch it, hold to reel${reelIn}`;
}
