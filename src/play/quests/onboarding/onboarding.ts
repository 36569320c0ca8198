// The chapters after the first morning: the home, a bigger patch, hired help and the town's politics.
// Whatever the player has done counts the moment that it is seen; a chapter only decides what is shown.

import type { QuestCard } from "../../../api/hud";
import type { MapPin, OnboardingApi } from "../../../api/quests";
import type { SavedSection } from "../../../api/save";
import { jsonCopy } from "../../../core/json";
import { countWhere } from "../../../core/lists";
import { escapeMarkup } from "../../../core/text";
import { isOutOfPlay } from "../evidence";
import { firstCropTexts } from "../guide/first-crop-words";
import { trackedList } from "../quest-card";
import { pinAt } from "../spots";
import {
  boldTag,
  cardLine,
  chapterButton,
  chapterTag,
  descTag,
  foldedTag,
  headingTag,
  mutedTag,
  onChapterButtons,
  stepNotice,
  tagged,
  withKeys,
} from "../words";
import type { OnboardingGame } from "./onboarding-evidence";
import { noteOnboarding, scanForOnboarding } from "./onboarding-evidence";
import type { OnboardingChapter, OnboardingChapterId, OnboardingSave, OnboardingStep } from "./onboarding-table";
import { onboardingChapters, onboardingLabels, onboardingStepIds, savedOnboarding } from "./onboarding-table";
import { onboardingAction, onboardingHelp, onboardingTexts } from "./onboarding-words";

const scanSeconds = 0.5;
const trackMark = "onboard-track";

export class Onboarding implements OnboardingApi {
  private S = savedOnboarding(null, 1);
  private countdown = 0;

  constructor(private readonly game: OnboardingGame) {}

  get tracked(): OnboardingChapterId {
    return this.S.tracked;
  }

  private get chapters(): readonly OnboardingChapter[] {
    return onboardingChapters[this.S.version];
  }

  /**
   * Version 2 waits for the guide to report the home ready, version 1 for the guide to be inactive
   * or gone. Until then `update` still collects progress but announces nothing.
   */
  private get ready(): boolean {
    const { firstDay } = this.game;
    return this.S.version === 2 ? firstDay.homeReady : !firstDay.active || firstDay.gone;
  }

  /**
   * Asks `next` and not `openStep`, so a chapter that is still closed counts as unfinished.
   */
  private get finished(): boolean {
    return !this.chapters.some((chapter) => this.next(chapter));
  }

  restore(section: SavedSection): void {
    const { sim, firstDay } = this.game;
    this.S = savedOnboarding(section, firstDay.version);
    // The flag ends up true if either the save or the simulation has it, so neither can take the
    // invitation back. This must come before the next line, which hands the merged flag to the
    // simulation.
    this.S.invitationReady ||= sim.civic.invitationReady;
    if (this.S.version === 2) sim.civicIntro(this.S.invitationReady);
  }

  serialize(): OnboardingSave {
    return jsonCopy(this.S);
  }

  isDone(step: OnboardingStep): boolean {
    return this.S.done[step] === true;
  }

  note(name: string, detail?: unknown): void {
    noteOnboarding(this.game, this.S, name, detail);
    // Makes the next `update` scan at once instead of waiting out the rest of the half second.
    this.countdown = 0;
  }

  update(dt: number): void {
    this.countdown -= dt;
    // While the game is out of play the countdown keeps falling, so the first update back in play
    // scans without delay.
    if (this.countdown > 0 || isOutOfPlay(this.game)) return;
    this.countdown = scanSeconds;
    // Collecting comes before the `ready` test, so steps done early are recorded silently. On the
    // first ready scan the announcement takes the place of the report, and steps completed up to
    // then get no toast of their own.
    const completed = this.collect();
    if (!this.ready) return;
    if (!this.S.announced) this.announce();
    else if (completed.length > 0) this.report(completed);
  }

  goal(): string {
    return cardLine(this.tracker());
  }

  tracker(): QuestCard | null {
    if (!this.ready) return null;
    const chapter = this.chapter();
    const next = this.openStep(chapter);
    // In the card, `step` is a position and `completed` a count, and the two can part. With "wash"
    // and "rest" done but "bedroom" open, it shows step 1 of 3 with 2 completed.
    if (next) {
      const { title, steps } = chapter;
      const action = onboardingAction(this.game, this.S, next);
      return { title, action, step: steps.indexOf(next) + 1, total: steps.length, completed: this.stepsDone(chapter) };
    }
    // A card made from here on has no `step`. The card order in quest-card.ts uses that to tell
    // mere waiting from an open chapter, and ranks it last.
    const { firstDay } = this.game;
    const action = firstDay.waitingText();
    const title = firstDay.cur.id === "meal" ? "Food for your farm work" : firstCropTexts.growing;
    return action ? { title, action } : null;
  }

  pin(): MapPin | null {
    const chapter = this.chapter();
    const next = this.ready && this.openStep(chapter);
    if (!next) return null;
    const { stage } = this.game.sim.civic;
    // The town chapter is split between two places. `fischer` leads to the farmhouse, and so does
    // `file` during "wait" and "visit", in line with its texts; its other steps lead to Town Hall.
    const visited = next === "fischer" || (next === "file" && (stage === "wait" || stage === "visit"));
    const places = { home: "farmhouse", grow: "stand", help: "stand", town: visited ? "farmhouse" : "townhall" };
    return pinAt(places[chapter.id], chapter.title, onboardingHelp(this.game, this.S, next));
  }

  journalHTML(): string {
    const sections = this.chapters.map((chapter, index) => this.chapterHTML(chapter, index + 1));
    return `<div class="onboard-intro">${headingTag("Your next steps")}${descTag(this.intro())}</div>${sections.join("")}`;
  }

  bindJournal(tab: HTMLElement, redraw: () => void): void {
    onChapterButtons(tab, trackMark, (id) => {
      const chapter = this.chapter(id);
      if (!this.openStep(chapter)) return;
      this.S.tracked = chapter.id;
      this.game.questFocus = "onboarding";
      this.game.civic.viewT = 0;
      redraw();
      // The button is looked up after `redraw`, which may have replaced the one that was clicked.
      // Keyboard focus stays on the chapter, and the journal does not scroll.
      tab.querySelector<HTMLElement>(`[data-${trackMark}="${chapter.id}"]`)?.focus({ preventScroll: true });
    });
  }

  private chapter(wanted: string = this.S.tracked): OnboardingChapter {
    return this.chapters.find(({ id }) => id === wanted) ?? this.chapters[0];
  }

  private next({ steps }: OnboardingChapter): OnboardingStep | undefined {
    return steps.find((step) => !this.S.done[step]);
  }

  /** The next step of a chapter that is available. */
  private openStep(chapter: OnboardingChapter): OnboardingStep | undefined {
    return this.available(chapter.id) ? this.next(chapter) : undefined;
  }

  private stepsDone({ steps }: OnboardingChapter): number {
    return countWhere(steps, (step) => this.isDone(step));
  }

  /**
   * In version 2 a chapter past the first can also be opened by doing its work early: whoever
   * hires a hand opens "help" without an offer, and filing a proposal opens "town" without an
   * invitation.
   */
  private available(id: OnboardingChapterId): boolean {
    const { version, evidence, offers, invitationReady } = this.S;
    if (version === 1) return true;
    if (id === "home") return this.ready;
    if (id === "grow") return Boolean(this.game.firstDay.E.delivery || evidence.helped);
    if (id === "help") return Boolean(offers.help || evidence.hire);
    return Boolean(invitationReady || evidence.file || evidence.fischer);
  }

  /** Answers the steps that it completed. */
  private collect(): OnboardingStep[] {
    const { S, game } = this;
    game.firstDay.checkRainWater();
    game.firstDay.checkAbsent();
    scanForOnboarding(game, S);
    // Steps already done are left out, so a completion is answered once. Marking them must precede
    // `selectAvailable`, which would otherwise still find a finished step open and keep its
    // chapter tracked.
    const completed = onboardingStepIds.filter((step) => S.evidence[step] && !S.done[step]);
    for (const step of completed) S.done[step] = true;
    this.selectAvailable();
    return completed;
  }

  /** On a farm of the carrot guide, hired help is tracked only by the player's own choice. */
  private selectAvailable(): void {
    const { S, game } = this;
    if (this.openStep(this.chapter())) return;
    // Reached only when the tracked chapter has no open step; the first open one in chapter order
    // then takes over. If there is none, tracking stays where it is and the tracker falls back on
    // the guide's waiting text.
    const useful = this.chapters.find(
      (chapter) => (S.version === 1 || chapter.id !== "help") && this.openStep(chapter),
    );
    if (!useful) return;
    S.tracked = useful.id;
    // The focus belonged to the chapter that was just left. Without it, the card goes by the
    // general order of quest-card.ts again.
    if (game.questFocus === "onboarding") game.questFocus = null;
  }

  private announce(): void {
    const { version } = this.S;
    // Set before the `finished` test, so a player who has already done everything gets no
    // announcement, now or later.
    this.S.announced = true;
    if (this.finished) return;
    const next = version === 2 ? this.goal() : `Next: ${this.goal()}`;
    const opening = this.game.firstDay.E.declined ? onboardingTexts.ownWay : onboardingTexts.opening[version];
    this.game.hud.toast(stepNotice("home", "Your next steps in the valley", withKeys(opening), next));
  }

  private report(completed: readonly OnboardingStep[]): void {
    // Going through the chapters puts the steps in journal order and drops those that this version
    // lacks. In version 2 `expand` is named before `hire`, although the list of ids has it after.
    const steps = this.chapters.flatMap(({ steps }) => steps).filter((step) => completed.includes(step));
    if (steps.length === 0) return;
    const labels = steps.map((step) => onboardingLabels[step]).join("; ");
    this.game.hud.toast(stepNotice("home", "A step further", `Completed: ${labels}.`, this.outlook()));
    this.game.audio.play("ribbon");
  }

  /** There may be no goal while chapters are still closed; those are not called finished. */
  private outlook(): string {
    const goal = this.goal();
    if (goal) return `Next: ${goal}`;
    const more = withKeys(onboardingTexts.more);
    return this.finished ? `${onboardingTexts.finished} ${more}` : more;
  }

  private intro(): string {
    const { firstCrop, outlook, underWay, early } = onboardingTexts;
    if (this.S.version === 2) return `${this.game.firstDay.waitingText() || firstCrop} ${outlook}`;
    return this.ready ? underWay : early;
  }

  private chapterHTML(chapter: OnboardingChapter, number: number): string {
    const { id, title, why, steps, locked } = chapter;
    // `next` ignores whether the chapter is open, while `open` does not. Together they give three
    // cases: a button when open, the locked text when closed with steps left, and the complete
    // mark when none are left. A closed chapter therefore still shows its first undone step in
    // full.
    const next = this.next(chapter);
    const open = Boolean(this.openStep(chapter));
    const tracking = open && id === this.S.tracked && trackedList(this.game) === "onboarding";
    const button = chapterButton(trackMark, id, tracking ? "Tracking this chapter" : "Track this chapter", tracking);
    const closed = next ? mutedTag(locked) : tagged("span", "up", "✓ Chapter complete");
    const rows = steps.map((step, index) => this.stepHTML(step, index + 1, step === next));
    const details = `${descTag(why)}<div class="onboard-steps">${rows.join("")}</div>`;
    return chapterTag({
      tracking,
      title: `${number}. ${title}`,
      count: `${this.stepsDone(chapter)} of ${steps.length} complete${tracking ? " · Tracking" : ""}`,
      right: open ? button : closed,
      body: next ? details : foldedTag(`chapter:${id}`, "What you did", details),
    });
  }

  private stepHTML(step: OnboardingStep, number: number, isNext: boolean): string {
    const label = onboardingLabels[step];
    if (this.isDone(step)) return tagged("div", "onboard-step done", `✓ ${label} — complete`);
    // Worded only for steps that are not done: shown at once for the next step, folded away for
    // the others.
    const help = descTag(onboardingHelp(this.game, this.S, step));
    if (isNext) return `<div class="onboard-step current">${boldTag(`${number}. ${label} · Next`)}${help}</div>`;
    const folded = foldedTag(`step:${step}`, "How to complete this step", help);
    return `<div class="onboard-step">${number}. ${escapeMarkup(label)}${folded}</div>`;
  }
}
