// The page's half of the regulars' stories, the rounds and the turtle watch, and Ray Quist's bottles. It saves nothing
// itself: the town and the fishing journal keep all of it. It also puts together the journal's tab and the map's pins.

import type { EntitiesApi } from "../../../api/entities";
import type { GameApi } from "../../../api/game";
import type { QuestsApi } from "../../../api/quests";
import type { QuestEvent, QuestGift, QuestNeed } from "../../../api/talk";
import type { PersonDrawn } from "../../../api/town";
import { legendaryFish } from "../../../core/fish/legends";
import type { WaterKind } from "../../../core/fish/waters";
import { waterKinds, waterLabels } from "../../../core/fish/waters";
import { planeLength } from "../../../core/geometry";
import { townLake } from "../../../core/valley/layout";
import { isOutOfPlay } from "../evidence";
import { questPins } from "../quest-pins";
import { questsTab } from "../quests-tab";
import { BottleTrail } from "./bottle-trail";
import { giveReward, pickForNeed, takeForNeed } from "./hand-over";
import { tellQuestEvent } from "./story-news";
import { TrophyWall } from "./trophy-wall";
import { poacherId, TurtleBeach } from "./turtle-beach";
import { storyGoal, urgentGoal } from "./under-way";

// biome-ignore format: list
type QuestsGame = Pick<
  GameApi,
  | "sim" | "world" | "farm" | "player" | "fishing" | "fishModels" | "figures" | "street" | "hud" | "audio" | "mode"
  | "realT" | "peopleDrawn" | "firstDay" | "onboarding" | "connections" | "starter"
>;

/**
 * Measured from the player to the centre of the lake, not to the float.
 */
const floatSeenWithin = 260;

/**
 * Mostly passes calls on to the trail, the beach and the hand-over functions. Its own work is
 * telling the town when the first day is over, repeating recorded catches to it, and drawing the
 * float.
 */
export class Quests implements QuestsApi {
  private readonly trail: BottleTrail;
  private readonly wall: TrophyWall;
  private readonly beach: TurtleBeach;
  /** The town has been told that the guide is over, which opens Wren's story. */
  private sentWren = false;
  private countdown = 0;

  /**
   * The arrow fields below are set up before this body runs. That works because they read the
   * trail and the beach only when called.
   */
  constructor(private readonly game: QuestsGame) {
    this.trail = new BottleTrail(game);
    this.wall = new TrophyWall(game);
    this.beach = new TurtleBeach(game);
  }

  /**
   * Uses the same pick as take, so a need that is met here can be taken as long as the goods
   * haven't changed in between.
   */
  have = (need: QuestNeed) => pickForNeed(this.game, need) !== null;
  take = (need: QuestNeed) => takeForNeed(this.game, need);
  reward = (gift: QuestGift) => giveReward(this.game, gift);

  trailPick: QuestsApi["trailPick"] = ({ water }, bobber) => this.trail.pick(water, bobber);
  bottleNote = (water: WaterKind) => this.trail.readBottle(water);
  onStrongbox = () => this.trail.landStrongbox();

  /**
   * Only the poacher is answered for here; any other figure gets null, or an empty name from
   * nameOf.
   */
  talk = (figureId: string) => (figureId === poacherId ? this.beach.talk() : null);
  topic = (figureId: string, topicId: string) => (figureId === poacherId ? this.beach.topic(topicId) : null);
  nameOf = (figureId: string) => (figureId === poacherId && this.beach.poacher()?.citizen.name) || "";

  journalHTML = () => questsTab(this.game, this.trail);
  pins = () => questPins(this.game, this.trail);

  /**
   * An urgent goal comes before the story goal. With urgentOnly set, the result is empty when
   * nothing is urgent.
   */
  goal(urgentOnly = false): string {
    const { sim } = this.game;
    return urgentGoal(sim) || (urgentOnly ? "" : storyGoal(sim.quests));
  }

  onEvent(event: QuestEvent): void {
    if (isOutOfPlay(this.game)) return;
    tellQuestEvent(this.game, event);
    // A new story or step may ask for a fish that was landed before it began, so the records are
    // sent again each time.
    if (event.kind === "story" || event.kind === "step") this.reportRecords();
  }

  update(dt: number): void {
    const { sim, firstDay, mode } = this.game;
    this.countdown -= dt;
    // On the title screen the countdown keeps falling without a check, so the check comes at once
    // when play starts.
    if (this.sentWren || this.countdown > 0 || mode === "title") return;
    this.countdown = 2;
    // While the first day is active this stays false and is tried again after the next countdown.
    // Once true, it ends all later checks, so the town is told once by this object.
    this.sentWren = !firstDay.active;
    if (this.sentWren) sim.questNote("firstday");
  }

  draw(ents: EntitiesApi, peopleDrawn: PersonDrawn[]): void {
    const { player, realT: t } = this.game;
    this.wall.draw(ents, this.trail.landedDay > 0);
    this.beach.draw(ents, peopleDrawn);
    // The returns from here on concern only the float, so the wall and the beach must be drawn
    // before them.
    if (!this.trail.isMarked) return;
    if (planeLength(player.pos[0] - townLake.cx, player.pos[2] - townLake.cz) > floatSeenWithin) return;
    const { x, y, z } = this.trail.spot();
    // The float rides between 0.12 and 0.04 below the spot's height, as the sine moves it 0.04
    // either way around 0.08. Its turn and tilt use the same clock.
    ents.add("fk_bob", x, y - 0.08 + 0.04 * Math.sin(1.3 * t), z, 0.2 * t, 0, 0.12 * Math.sin(0.9 * t), 7);
  }

  /** A legend bites only once, and a heavy fish once in a hundred bites: what was landed earlier is ready at once. */
  private reportRecords(): void {
    const { sim, fishing } = this.game;
    for (const { id, water } of legendaryFish) {
      const landed = fishing.J.legends[id];
      if (landed) sim.questNote("catch", { legend: id, water, w: landed.w });
    }
    for (const [species, log] of Object.entries(fishing.J.species)) {
      // The log keeps the water's label, so it is turned back into its kind here. A label that
      // matches none leaves water undefined, and the catch is still reported.
      const water = waterKinds.find((kind) => waterLabels[kind] === log?.best.water);
      if (log) sim.questNote("catch", { species, water, w: log.best.w, recorded: true });
    }
  }
}
