// Mabel, who waits at the farmhouse door, and the wheat chores through which she leads the farms that began with
// them. A new farm gets the carrot chapter, which builds on this. A guide that is neither begun nor restored is finished.

import type { EntitiesApi } from "../../../api/entities";
import type { GameApi } from "../../../api/game";
import type { QuestCard } from "../../../api/hud";
import type { Citizen } from "../../../api/people";
import type { SavedSection } from "../../../api/save";
import type { Stance } from "../../../api/spots";
import type { TalkOpener, TopicReply } from "../../../api/talk";
import type { PersonDrawn } from "../../../api/town";
import type { TalkPartner } from "../../../api/windows";
import { fieldsOf, isFiniteNumber } from "../../../core/json";
import { clamp } from "../../../core/math";
import { isDuring, meetingHours } from "../../../core/meeting-hours";
import { bestGrowth, isRipeHarvest, livingRegular } from "../evidence";
import { farmSpot } from "../spots";
import { farmNotice, withKeys } from "../words";
import { firstHarvestText, firstMorningSteps, guideFarewell, wheatIntroduction } from "./wheat-steps";

export type GuideGame = Pick<
  GameApi,
  "sim" | "world" | "farm" | "hotbar" | "hud" | "audio" | "figures" | "realT" | "civic" | "starter" | "onboarding"
>;

const guidePerson = {
  key: "mabel",
  name: "Mabel Quist",
  role: "retired teacher, gardener and your farm mentor",
  civicId: "farm-guide",
} as const;

const doneStep = firstMorningSteps.length - 1;
const title = "Your first morning";
const wheatGoalMs = 1000;

export class FirstDayGuide {
  step = doneStep;
  gone = true;
  private wheatHarvested = false;
  /** The harvest goal looks over every tile, so its text is kept until this time of the wall clock. */
  private wheatGoalUntil = 0;
  private wheatGoal = "";

  constructor(readonly game: GuideGame) {}

  get cur(): { readonly id: string } {
    return firstMorningSteps[this.step];
  }

  get active(): boolean {
    return this.cur.id !== "done";
  }

  restore(section: SavedSection): void {
    const { step, gone, wheatHarvested } = fieldsOf(section);
    if (!isFiniteNumber(step)) return;
    this.step = clamp(Math.floor(step), 0, doneStep);
    this.gone = Boolean(gone);
    this.wheatHarvested = wheatHarvested === true;
    if (this.cur.id === "harvest" && this.wheatHarvested) this.step = doneStep;
    this.wheatGoalUntil = 0;
  }

  serialize(): SavedSection {
    return { step: this.step, gone: this.gone, wheatHarvested: this.wheatHarvested };
  }

  tracker(): QuestCard | null {
    if (!this.active) return null;
    return { title, action: this.goal(), step: this.step + 1, total: doneStep, completed: this.step };
  }

  errand(): QuestCard | null {
    return null;
  }

  goal(): string {
    const { id, goal } = firstMorningSteps[this.step];
    if (id !== "harvest") return goal;
    if (performance.now() >= this.wheatGoalUntil) {
      this.wheatGoal = `${goal} ${wheatStatus(this.game)}`;
      this.wheatGoalUntil = performance.now() + wheatGoalMs;
    }
    return this.wheatGoal;
  }

  here(): boolean {
    return this.game.sim.time.day <= 2 && this.keepsHours();
  }

  spot(): Stance {
    const { world } = this.game;
    const visitor = farmSpot(world);
    const { yaw } = visitor;
    const x = visitor.x - 1.2 * Math.cos(yaw) + 1.4 * Math.sin(yaw);
    const z = visitor.z + 1.2 * Math.sin(yaw) + 1.4 * Math.cos(yaw);
    return { x, y: world.surfaceY(x, z) + 1, z, yaw };
  }

  guide(): Citizen | undefined {
    return livingRegular(this.game.sim, guidePerson.key);
  }

  guideName(): string {
    return this.guide()?.name ?? guidePerson.name;
  }

  guideId(): number | null {
    return this.guide()?.id ?? null;
  }

  isGuide({ kind, id }: TalkPartner): boolean {
    return kind === "civic" ? id === guidePerson.civicId : kind === "citizen" && id === this.guideId();
  }

  draw(ents: EntitiesApi, peopleDrawn: PersonDrawn[]): void {
    const guide = this.here() && this.guide();
    if (!guide) return;
    const { figures, sim, realT } = this.game;
    const { x, y, z, yaw } = this.spot();
    const options = { season: sim.time.seasonName.toLowerCase(), outdoors: true, turn: Math.sin(0.4 * realT) * 0.35 };
    figures.drawPerson(ents, figures.citizenLook(guide), "stand", x, y, z, yaw, options);
    peopleDrawn.push({ civic: guidePerson.civicId, x, y, z });
  }

  talk(): TalkOpener {
    if (this.step === 0) return this.opener(wheatIntroduction, { yes: "I'd like that", no: "I'll manage, thanks" });
    const line = this.active ? `Where were we. ${this.chore()[0]}` : "You're doing fine.";
    return this.opener([line], { more: "Tell me again", no: "I've got it from here" });
  }

  topic(topicId: string): TopicReply | null {
    if (topicId === "more") return { lines: this.chore() };
    if (topicId === "yes") {
      this.advance(true);
      return { lines: this.chore(), topics: [], close: true };
    }
    if (topicId !== "no") return null;
    this.gone = true;
    this.step = doneStep;
    const lines = ["Of course, dear. Start small, and ask when you need a hand.", withKeys(guideFarewell)];
    return { lines, close: true };
  }

  note(name: string, detail?: unknown): void {
    if (!this.active) return;
    if (name === "harvest") {
      if (!isRipeHarvest(detail, "wheat")) return;
      this.wheatHarvested = true;
    }
    if (name === firstMorningSteps[this.step].event) this.advance(false);
  }

  /** Nobody waits to meet a guide who has died or left. */
  checkAbsent(): void {
    if (this.step !== 0 || this.guide()) return;
    this.gone = true;
    this.advance(false);
  }

  protected advance(byTalk: boolean): void {
    const { hud, audio } = this.game;
    this.step = Math.min(this.step + 1, doneStep);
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
    this.gone = true;
    hud.toast(farmNotice("Mabel is heading home", withKeys(guideFarewell)));
  }

  protected keepsHours(): boolean {
    if (this.gone || !this.active) return false;
    return isDuring(meetingHours.mabel, this.game.sim.time.hour);
  }

  /** `labels` are the player's answers by their ids. */
  protected opener(lines: readonly string[], labels: Record<string, string>): TalkOpener {
    const topics = Object.entries(labels).map(([id, label]) => ({ id, label }));
    return { name: this.guideName(), role: guidePerson.role, lines: [...lines], topics };
  }

  private chore(): string[] {
    return firstMorningSteps[this.step].say.map(withKeys);
  }
}

/** The number key of the hotbar slot that holds an item. */
export function slotNumber({ hotbar }: Pick<GameApi, "hotbar">, item: string): string | null {
  return hotbar.includes(item) ? String((hotbar.indexOf(item) + 1) % 10) : null;
}

function wheatStatus(game: GuideGame): string {
  const growth = bestGrowth(game.farm, "wheat");
  if (growth >= 1) return "Wheat is ripe and ready.";
  if (growth >= 0) return `Most mature wheat: ${Math.floor(100 * growth)}%. Keep it watered.`;
  const buy = game.farm.count("seed_wheat") > 0 ? "" : "buy wheat seeds at the stand (F). ";
  const slot = slotNumber(game, "seeds");
  const select = slot
    ? `Select seeds (${slot}); press again until it says Wheat Seeds`
    : withKeys("Put seeds on your hotbar in {I}; select Wheat Seeds");
  return `No living wheat: ${buy}${select}, then right-click tilled soil.`;
}
