// The wheat chores through which Mabel leads the farms that began with a wheat field. A farm that has saved nothing of
// them has finished them.

import type { QuestCard } from "../../../api/hud";
import type { FirstDayApi, GuideEvidence } from "../../../api/quests";
import type { SavedSection } from "../../../api/save";
import type { TalkOpener, TopicReply } from "../../../api/talk";
import { fieldsOf, isFiniteNumber } from "../../../core/json";
import { clamp } from "../../../core/math";
import { bestGrowth, isRipeHarvest } from "../evidence";
import { farmNotice, slotNumber, withKeys } from "../words";
import type { GuideGame } from "./door-guide";
import { DoorGuide } from "./door-guide";
import { firstHarvestText, firstMorningSteps, guideFarewell, wheatIntroduction } from "./wheat-steps";

/**
 * Runs a chain of chores whose whole state is a step index, a flag that the guide has left and a
 * flag that wheat was harvested. Talking starts or declines the chain, and after that the notes
 * about what the player did move it on, one step at a time, through the private advance. That
 * method also shows the notices and skips the harvest step if wheat is already in. Restoring has
 * to come before anything else for a farm that is still under way, since a new guide counts as
 * finished.
 */
const doneStep = firstMorningSteps.length - 1;
const title = "Your first morning";
const wheatGoalMs = 1000;

export class FirstDayGuide extends DoorGuide implements FirstDayApi {
  readonly version = 1;
  /**
   * These lists stay empty here, as the chores are tracked by the step index alone.
   */
  readonly E: GuideEvidence = { tilled: [], planted: [], watered: [] };
  step = doneStep;
  gone = true;
  private wheatHarvested = false;
  /** The harvest goal looks over every tile, so its text is kept until this time of the wall clock. */
  private wheatGoalUntil = 0;
  private wheatGoal = "";

  get cur(): { readonly id: string } {
    return firstMorningSteps[this.step];
  }

  get homeReady(): boolean {
    return this.gone;
  }

  /**
   * Without a finite step nothing is taken over, and the finished state from the field defaults
   * stands.
   */
  restore(section: SavedSection): void {
    const { step, gone, wheatHarvested } = fieldsOf(section);
    if (!isFiniteNumber(step)) return;
    // A saved 2.7 becomes 2, -3 becomes 0 and 9 becomes 6, so the index always points into the
    // step table.
    this.step = clamp(Math.floor(step), 0, doneStep);
    this.gone = Boolean(gone);
    this.wheatHarvested = wheatHarvested === true;
    // A farm saved on the harvest step with its wheat already in would otherwise wait for a second
    // harvest.
    if (this.cur.id === "harvest" && this.wheatHarvested) this.step = doneStep;
    this.wheatGoalUntil = 0;
  }

  serialize(): SavedSection {
    return { step: this.step, gone: this.gone, wheatHarvested: this.wheatHarvested };
  }

  /**
   * The closing entry is not a chore, so the total is six. On the second step, index 1, the card
   * shows step 2 of 6 with one completed.
   */
  tracker(): QuestCard | null {
    if (!this.active) return null;
    return { title, action: this.goal(), step: this.step + 1, total: doneStep, completed: this.step };
  }

  goal(): string {
    const { id, goal } = firstMorningSteps[this.step];
    if (id !== "harvest") return goal;
    // The tracker may ask often, so the farm is looked over at most once per second; the text can
    // lag behind the field by that long.
    if (performance.now() >= this.wheatGoalUntil) {
      this.wheatGoal = `${goal} ${wheatStatus(this.game)}`;
      this.wheatGoalUntil = performance.now() + wheatGoalMs;
    }
    return this.wheatGoal;
  }

  override here(): boolean {
    return this.game.sim.time.day <= 2 && super.here();
  }

  talk(): TalkOpener {
    if (this.step === 0) return this.opener(wheatIntroduction, { yes: "I'd like that", no: "I'll manage, thanks" });
    const line = this.active ? `Where were we. ${this.chore()[0]}` : "You're doing fine.";
    return this.opener([line], { more: "Tell me again", no: "I've got it from here" });
  }

  /**
   * Null means that the topic is not one of this guide's. Agreeing advances first, so the lines
   * returned are those of the new chore.
   */
  topic(topicId: string): TopicReply | null {
    if (topicId === "more") return { lines: this.chore() };
    if (topicId === "yes") {
      this.advance(true);
      return { lines: this.chore(), topics: [], close: true };
    }
    if (topicId !== "no") return null;
    // Declining sets the end state directly instead of advancing, so no harvest notice or coin
    // sound follows.
    this.gone = true;
    this.step = doneStep;
    const lines = ["Of course, dear. Start small, and ask when you need a hand.", withKeys(guideFarewell)];
    return { lines, close: true };
  }

  note(name: string, detail?: unknown): void {
    if (!this.active) return;
    if (name === "harvest") {
      if (!isRipeHarvest(detail, "wheat")) return;
      // Remembered on whatever step it happens, so wheat cut early still counts when the harvest
      // step comes round.
      this.wheatHarvested = true;
    }
    // The first step has no event, so no note can end it; that takes a talk or the guide's
    // absence.
    if (name === firstMorningSteps[this.step].event) this.advance(false);
  }

  /** Nobody waits to meet a guide who has died or left. */
  checkAbsent(): void {
    if (this.step !== 0 || this.guide()) return;
    // Set before advancing, so that the notice does not quote a guide who is not there.
    this.gone = true;
    this.advance(false);
  }

  private advance(byTalk: boolean): void {
    const { hud, audio } = this.game;
    this.step = Math.min(this.step + 1, doneStep);
    // With wheat already harvested, finishing the cast at index 4 moves to 5 and at once to 6.
    if (this.cur.id === "harvest" && this.wheatHarvested) this.step = doneStep;
    if (!this.active) {
      this.gone = true;
      hud.toast(farmNotice("The first harvest is in", firstHarvestText));
      audio.play("coin");
      return;
    }
    const { id, done } = firstMorningSteps[this.step];
    hud.toast(farmNotice(title, !byTalk && !this.gone && done ? `Mabel: "${done}"` : "", ...this.chore()));
    if (id !== "harvest" || this.gone) return;
    // Set only after the notice above, which still quotes Mabel while she is present.
    this.gone = true;
    hud.toast(farmNotice("Mabel is heading home", withKeys(guideFarewell)));
  }

  // The chores leave no evidence behind, and never wait for anything.
  checkRainWater(): void {}

  errand(): null {
    return null;
  }

  pin(): null {
    return null;
  }

  extendTalk(): null {
    return null;
  }

  topicFor(): null {
    return null;
  }

  waitingText(): string {
    return "";
  }

  journalHTML(): string {
    return "";
  }

  foodReserve(): number {
    return 0;
  }

  private chore(): string[] {
    return firstMorningSteps[this.step].say.map(withKeys);
  }
}

function wheatStatus(game: GuideGame): string {
  const growth = bestGrowth(game.farm, "wheat");
  if (growth >= 1) return "Wheat is ripe and ready.";
  if (growth >= 0) return `Most mature wheat: ${Math.floor(100 * growth)}%. Keep it watered.`;
  const buy = game.farm.count("seed_wheat") > 0 ? "" : "buy wheat seeds at the stand (F). ";
  // Without a slot the player is sent to the pack first, since there is no number to press.
  const slot = slotNumber(game, "seeds");
  const select = slot
    ? `Select seeds (${slot}); press again until it says Wheat Seeds`
    : withKeys("Put seeds on your hotbar in {I}; select Wheat Seeds");
  return `No living wheat: ${buy}${select}, then right-click tilled soil.`;
}
