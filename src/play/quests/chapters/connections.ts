// "Life around your farm": nine chapters that lead a settled player from the farm into the life of the town.
// Progress made before a chapter opens counts. One chapter is tracked, by the player's choice or else by their order.

import type { QuestCard } from "../../../api/hud";
import type { ConnectionsApi, MapPin } from "../../../api/quests";
import type { SavedSection } from "../../../api/save";
import type { TalkOpener, TopicReply } from "../../../api/talk";
import type { TalkPartner } from "../../../api/windows";
import { jsonCopy } from "../../../core/json";
import { farmPond } from "../../../core/valley/layout";
import { isAtHome, isOutOfPlay } from "../evidence";
import { pinAt } from "../spots";
import { cardLine, stepNotice, withKeys } from "../words";
import { noteChapters, scanForChapters } from "./chapter-evidence";
import { bindChapterButtons, chaptersHTML } from "./chapter-journal";
import type { ChaptersGame } from "./chapter-progress";
import { ChapterProgress } from "./chapter-progress";
import type { ConnectionChapter, ConnectionStep, ConnectionsSave } from "./chapter-table";
import { connectionLabels, connectionStepIds, fishDishes, savedConnections } from "./chapter-table";
import { topicsOpenWith, withChapterTopics } from "./chapter-topics";
import { shortAction, whatComesNext } from "./chapter-words";

/**
 * The pause between two scans, in the same unit as the `dt` given to `update`. A longer pause
 * delays the completion notices by as much.
 */
const scanSeconds = 0.5;
const opening =
  "Your journal ({J}) connects cooking, a small order from Rosa and optional suppers, dairy and seasonal care. Each chapter remembers real progress; choose Track or Later. Your first bread uses two flour from the pantry.";

/** Every other step is pinned at the farmhouse. */
// biome-ignore format: table
const pinnedPlaces: Partial<Record<ConnectionStep, string>> = {
  orderRequest: "supermarket", fishShare: "diner", council: "townhall", fair: "townhall", people: "clinic",
  orderAccept: "stand", orderDeliver: "stand", expand: "stand", improve: "stand", cow: "stand", feed: "stand", milk: "stand",
};

/**
 * Progress changes in two ways: `note` passes on events as they happen, and `update` scans the
 * farm at intervals. `collect` then compares the done steps with the last known ones, and `report`
 * tells the player. The card, pin and talk read the same `progress`, so they need no updating of
 * their own.
 */
export class Connections implements ConnectionsApi {
  /**
   * `restore` replaces the record `S` inside it, so hold on to `progress` and not to its `S`.
   */
  readonly progress: ChapterProgress;
  private countdown = 0;
  /** The steps that were done at the last collection; whatever has been done since is news. */
  private known: ConnectionsSave["done"] = {};
  /** An older farm without a record has done much already, and is not told so. */
  private quietFirst = false;

  constructor(private readonly game: ChaptersGame) {
    this.progress = new ChapterProgress(game);
  }

  restore(section: SavedSection): void {
    this.progress.S = savedConnections(section);
    // A copy is needed because steps are set in place on `done`. Sharing the object would make
    // `known` change along with it, and no step would ever count as news. Filling it from the save
    // also keeps old steps from being announced after loading.
    this.known = { ...this.progress.S.done };
    this.quietFirst = !section && this.game.firstDay.version === 1;
  }

  serialize(): ConnectionsSave {
    return jsonCopy(this.progress.S);
  }

  note(name: string, detail?: unknown): void {
    noteChapters(this.progress, name, detail);
    // Makes the next `update` in play scan at once, instead of up to half a second later.
    this.countdown = 0;
  }

  update(dt: number): void {
    const { progress, game } = this;
    // Returns before the countdown, so waiting time does not run while the player is out of play.
    if (isOutOfPlay(game) || game.mode === "god" || game.mode === "godexit") return;
    this.countdown -= dt;
    if (this.countdown > 0) return;
    this.countdown = scanSeconds;
    // Taken before `collect`, which may select another chapter. If the last step of the kitchen
    // has just been done, the notice must still be about the kitchen; with the newly selected
    // chapter, `report` would find no matching step and say nothing.
    const chapter = progress.chapter();
    // Runs even when nothing may be reported. Steps found then become known and are not announced
    // later.
    const completed = this.collect();
    if (this.quietFirst) this.quietFirst = false;
    else if (progress.basicReady && (progress.S.explicit || isAtHome(game))) {
      this.report(chapter, completed);
    }
  }

  goal(): string {
    return cardLine(this.tracker());
  }

  tracker(): QuestCard | null {
    const { progress } = this;
    const chapter = progress.chapter();
    const { id, title, steps } = chapter;
    // Yields the step itself when the conditions before it hold, and otherwise something falsy,
    // for which there is no card.
    const step = progress.basicReady && progress.available(id) && !progress.S.postponed[id] && progress.doable(chapter);
    if (!step) return null;
    const action = shortAction(progress, step);
    return {
      title,
      action,
      step: steps.indexOf(step) + 1,
      total: steps.length,
      completed: progress.stepsDone(chapter),
    };
  }

  pin(): MapPin | null {
    const chapter = this.progress.chapter();
    const next = this.progress.doable(chapter);
    // Takes its note from the card, so the pin disappears under the same conditions as the card
    // does.
    const note = this.tracker()?.action;
    if (!next || !note) return null;
    // This step begins with catching the fish, so the pin goes to the pond and not to the stove in
    // the farmhouse.
    if (next === "fishCook") return { x: farmPond.cx, z: farmPond.cz, name: chapter.title, note };
    return pinAt(pinnedPlaces[next] ?? "farmhouse", chapter.title, note);
  }

  deliveryNeeds(): { items: readonly string[]; n: number }[] {
    const { offers, done, postponed } = this.progress.S;
    return offers.fish && !done.fishShare && !postponed.fish ? [{ items: fishDishes, n: 1 }] : [];
  }

  journalHTML(): string {
    return chaptersHTML(this.progress);
  }

  bindJournal(tab: HTMLElement, redraw: () => void): void {
    bindChapterButtons(this.progress, tab, redraw);
  }

  decorateTalk(who: TalkPartner, record: TalkOpener): TalkOpener {
    return withChapterTopics(this.progress, who, record);
  }

  topicFor(who: TalkPartner, topicId: string): TopicReply | null {
    // The open topics are worked out afresh, so an id that has closed meanwhile, or belongs to
    // another speaker, gives null.
    const topic = topicsOpenWith(this.progress, who).find(({ id }) => id === topicId);
    return topic ? { lines: topic.answer(this.progress, (name, detail) => this.note(name, detail)) } : null;
  }

  /** Answers the steps done since the last time. */
  private collect(): ConnectionStep[] {
    // `known` still refers to the old object after `this.known` is replaced below, and the filter
    // compares against that one.
    const { progress, known } = this;
    // Scanning comes before `select`, so the choice of chapter rests on the steps just found.
    scanForChapters(progress);
    progress.select();
    this.known = { ...progress.S.done };
    return connectionStepIds.filter((step) => progress.S.done[step] && !known[step]);
  }

  /** Steps of other chapters than the tracked one are recorded without a word. */
  private report(chapter: ConnectionChapter, completed: readonly ConnectionStep[]): void {
    const { progress, game } = this;
    // The opening notice takes the place of the first report; steps completed in that same pass
    // are not named.
    if (!progress.S.announced) {
      progress.S.announced = true;
      game.hud.toast(stepNotice("chapters", "From a farm to a life here", withKeys(opening)));
      return;
    }
    // With "cook" and "cow" newly done while the kitchen is tracked, only "Cook your first
    // homemade meal" is named.
    const labels = chapter.steps.filter((step) => completed.includes(step)).map((step) => connectionLabels[step]);
    if (labels.length === 0) return;
    game.hud.toast(
      stepNotice("chapters", chapter.title, `Completed: ${labels.join("; ")}. ${whatComesNext(progress, chapter)}`),
    );
  }
}
