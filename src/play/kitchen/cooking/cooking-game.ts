// Cooking one dish by hand: a few steps of tapping on the beat or taking the food off in time, each graded 0 to 2.
// It only keeps time and score. The kitchen steps it, shows it and cooks what comes of it.

import type { GameApi } from "../../../api/game";
import type { CookingView, CookResult, StoveStation } from "../../../api/kitchen";
import { happens } from "../../../core/chance";
import type { Rgb } from "../../../core/colour";
import type { CookStep } from "../../../core/items/cooking";
import { beatSeconds, beatZones, cookPlans, donenessZones, stepSeconds, tapCounts } from "../../../core/items/cooking";
import { itemWords } from "../../../core/items/labels";
import type { Recipe } from "../../../core/items/recipe-table";
import { clamp01, meanOf, totalOf } from "../../../core/math";
import { vegColours } from "../food-looks";
import { spawnVapour, vapours } from "../stove/vapours";
import type { CookingTool, ToolSpots } from "../stove/work-surfaces";

const stepTools: Readonly<Record<CookStep, CookingTool>> = {
  chop: "board",
  mix: "bowl",
  stir: "pot",
  simmer: "pot",
  flip: "pan",
  fry: "pan",
  bake: "oven",
};

export const knifeStrokeSeconds = 0.3;
/** A tap counts as missed when none has come by then. */
const patienceSeconds = 3 * beatSeconds;
const resultSeconds = 1.6;
const remarkSeconds = 0.9;
const meatColour: Rgb = [0.8, 0.5, 0.35];

export class CookingGame implements CookingView {
  readonly plan: readonly CookStep[];
  i = 0;
  /** Seconds in this step. */
  t = 0;
  lock = 0;
  /** A grade for each finished step. */
  readonly scores: number[] = [];
  taps: number[] = [];
  /** The taps that the cook really made in this step, and the seconds left of the knife's stroke. */
  cuts = 0;
  fxT = 0;
  /** How done the food was when it was turned. */
  side = 0;
  /** Seconds since the food was turned, since it was lifted off the heat and since the oven was opened; -1 before. */
  flipT = -1;
  liftT = -1;
  openT = -1;
  over: CookResult | null = null;
  /** Seconds since it ended, and whether the result has been handed on. */
  overT = 0;
  closed = false;
  burnt = false;
  say = "";
  sayT = 0;
  /** What is chopped. */
  readonly veg: Rgb;
  readonly vegLabel: string;
  /** Where the tools are in the world. */
  spots: ToolSpots["world"] | null = null;

  constructor(
    private readonly game: Pick<GameApi, "audio" | "particles">,
    readonly station: StoveStation,
    readonly recipe: Recipe,
    /** The colour of the dish when it is just right. */
    readonly done: Rgb,
    private readonly finish: (result: CookResult) => void,
  ) {
    const plan = cookPlans[recipe.id];
    if (!plan) throw new Error(`"${recipe.id}" cannot be cooked by hand.`);
    this.plan = plan;
    const veg = Object.keys(recipe.in).find((item) => vegColours[item]);
    this.veg = vegColours[veg ?? ""] ?? meatColour;
    this.vegLabel = veg ? itemWords(veg) : recipe.in.venison ? "venison" : "fish";
  }

  get step(): CookStep {
    return this.plan[this.i];
  }

  get tool(): CookingTool {
    return stepTools[this.step];
  }

  get tapCount(): number {
    return tapCounts[this.step] ?? 0;
  }

  /** The bowl holds dough for a pie or a tart. */
  get pastry(): boolean {
    return this.recipe.id.includes("pie") || this.recipe.id.includes("tart");
  }

  timing(): boolean {
    return this.tapCount > 0;
  }

  marker(): number {
    const sweep = (this.t / beatSeconds) % 1;
    return sweep < 0.5 ? 2 * sweep : 2 - 2 * sweep;
  }

  doneness(): number {
    const seconds = stepSeconds[this.step];
    return seconds ? clamp01(this.t / seconds) : 0;
  }

  line(): string {
    const dish = this.recipe.id;
    switch (this.step) {
      case "chop":
        return `Chop the ${this.vegLabel}`;
      case "mix":
        return dish === "bread" ? "Knead the dough" : this.pastry ? "Work the pastry" : "Beat the batter";
      case "stir":
        return "Stir the pot";
      case "flip":
        return dish === "pancakes" ? "Flip it when the underside's golden" : "Turn it when the underside's golden";
      case "fry":
        return "Off the heat when it's golden";
      case "simmer":
        return "Off the heat when it's thickened";
      case "bake":
        return "Out of the oven when the needle's in the gold";
    }
  }

  press(): void {
    if (this.over || this.lock > 0) return;
    if (this.timing()) this.tap();
    else this.takeOff();
  }

  update(dt: number): void {
    this.fxT = Math.max(0, this.fxT - dt);
    this.sayT = Math.max(0, this.sayT - dt);
    if (this.flipT >= 0) this.flipT += dt;
    if (this.liftT >= 0) this.liftT += dt;
    if (this.openT >= 0) this.openT += dt;
    if (this.over) this.showResult(this.over, dt);
    else if (this.lock > 0) this.pause(dt);
    else this.cook(dt);
  }

  private tap(): void {
    const offBeat = Math.abs(this.marker() - 0.5);
    this.fxT = knifeStrokeSeconds;
    this.cuts++;
    this.game.audio.play(this.step === "chop" ? "chop" : "stir");
    this.addTap(offBeat <= beatZones.gold ? 2 : offBeat <= beatZones.good ? 1 : 0, 0.45);
  }

  private addTap(grade: number, pauseAfterLast: number): void {
    this.taps.push(grade);
    this.note(grade, "Off the beat");
    if (this.taps.length >= this.tapCount) this.next(meanOf(this.taps), pauseAfterLast);
  }

  private takeOff(): void {
    const { audio } = this.game;
    const doneness = this.doneness();
    const within = ([from, to]: readonly [number, number]) => doneness >= from && doneness <= to;
    const grade = within(donenessZones.gold) ? 2 : within(donenessZones.good) ? 1 : 0;
    this.note(grade, doneness < donenessZones.good[0] ? "A touch early" : "A touch late");
    if (this.step === "flip") {
      this.side = doneness;
      this.flipT = 0;
      audio.play("flip");
      this.next(grade, 0.55);
    } else if (this.step === "bake") {
      this.openT = 0;
      audio.play("oven");
      this.next(grade, 1);
    } else {
      this.liftT = 0;
      audio.play(this.step === "fry" ? "flip" : "stir");
      this.next(grade, 0.7);
    }
  }

  private note(grade: number, whenMissed: string): void {
    this.say = [whenMissed, "Good", "Just right"][grade];
    this.sayT = remarkSeconds;
  }

  private next(score: number, pauseSeconds: number): void {
    this.scores.push(score);
    this.lock = pauseSeconds;
  }

  /** After the last step the time stays as it was, so the food keeps the colour at which it came off. */
  private pause(dt: number): void {
    this.lock = Math.max(0, this.lock - dt);
    if (this.lock > 0) return;
    if (this.i === this.plan.length - 1) {
      this.end();
      return;
    }
    this.i++;
    this.t = 0;
    this.taps = [];
    this.cuts = 0;
    this.flipT = -1;
  }

  private cook(dt: number): void {
    this.t += dt;
    if (this.doneness() >= donenessZones.burns) {
      this.burn();
    } else if (this.timing() && this.t > patienceSeconds) {
      this.t = 0;
      this.addTap(0, 0.3);
    }
    if (this.spots && this.doneness() > donenessZones.good[1] && happens(14 * dt)) {
      spawnVapour(this.game.particles, vapours.scorching, this.spots[this.tool]);
    }
  }

  private burn(): void {
    this.scores.push(0);
    this.burnt = true;
    if (this.step === "bake") this.openT = 0;
    this.game.audio.play("scorch");
    this.say = "Burnt!";
    this.sayT = 1.5;
    this.end();
  }

  private end(): void {
    // Thirds of a grade do not add up exactly.
    const score = totalOf(this.scores) / (2 * this.plan.length) + 1e-9;
    this.over = this.burnt ? "burnt" : score >= 0.8 ? "up" : score >= 0.45 ? "same" : "down";
    if (this.over === "up") this.game.audio.play("ding");
  }

  private showResult(result: CookResult, dt: number): void {
    this.overT += dt;
    if (this.closed || this.overT <= resultSeconds) return;
    this.closed = true;
    this.finish(result);
  }
}
