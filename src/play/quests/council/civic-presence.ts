// Puts the town's politics into the world: seats the council, places Dr. Fischer, slows the clock in the hall and has
// the roll read. Twice a second it also fills the HUD's quest card.

import type { CivicEvent, CivicView } from "../../../api/civic";
import type { EntitiesApi } from "../../../api/entities";
import type { DrawPersonOptions, PersonLook } from "../../../api/figures";
import type { GameApi } from "../../../api/game";
import type { ModalWindow, QuestCard } from "../../../api/hud";
import type { CivicApi } from "../../../api/quests";
import type { Stance } from "../../../api/spots";
import type { PersonDrawn } from "../../../api/town";
import type { RollCallVote } from "../../../api/windows";
import { inRect, planeLength, rectCentre } from "../../../core/geometry";
import { pickWrapped } from "../../../core/math";
import type { LinearColour } from "../../../core/model-mesh";
import { fixedBuilding } from "../../../core/valley/buildings";
import { isAfoot, isOutOfPlay } from "../evidence";
import type { CardGame } from "../quest-card";
import { pickQuestTracker } from "../quest-card";
import { farmSpot } from "../spots";
import { tellCivicEvent } from "./civic-news";
import type { CivicLook } from "./council-looks";
import {
  clerkLook,
  clerkShirt,
  councillorLook,
  councilShirts,
  mayorLook,
  mayorShirt,
  scientistLook,
  scientistShirt,
} from "./council-looks";
import type { HallLayout } from "./hall-layout";
import { locateHall } from "./hall-layout";

/**
 * Keeps a list of drawable people in step with the civic view, and hands it to the renderer on
 * every draw. The update call does the slow work on timers: it searches for the hall's furniture
 * until found, then takes a fresh view from the sim, rebuilds the figures from it and picks the
 * quest card. Drawing, naming and the clock's pace read what the last refresh left, so they can
 * lag the sim by up to half a second. Events arrive separately; votes wait in a queue that the
 * next update empties into one roll-call window.
 */
type CivicGame = CardGame &
  Pick<GameApi, "world" | "player" | "figures" | "hud" | "audio" | "windows" | "mode" | "driving" | "realT">;

/** Somebody who can be talked to, as they are drawn until the next refresh. */
interface CivicFigure {
  /**
   * The same object is pushed to peopleDrawn on every draw until the next refresh. Its civic id,
   * such as "seat:3", is what nameOf turns back into a name.
   */
  drawn: PersonDrawn & Stance & { civic: string };
  look: PersonLook;
  pose: "sit" | "stand";
  /**
   * Kept between draws, because draw writes a new turn into it for people who stand.
   */
  options: DrawPersonOptions;
}

const refreshSeconds = 0.5;
const searchSeconds = 4;
/**
 * Measured to the centre of the building, while seenWithin is measured to the first chair. The
 * furniture is thus looked for only when the player is fairly near.
 */
const searchedWithin = 140;
const seenWithin = 160;
/**
 * A fifth of the normal pace: in the hall the clock gains one second where it would gain five.
 */
const hallPace = 0.2;

export class CivicPresence implements CivicApi {
  /**
   * Stays null until a search succeeds. Nothing in this class clears it or searches again
   * afterwards, so the seats are those of the moment it was found.
   */
  hall: HallLayout | null = null;
  /**
   * Seconds until the next refresh. It is public so that others can force one: the first-crop
   * guide sets it to 0 when its step changes, and the quest card follows on the next update.
   */
  viewT = 0;
  quest: QuestCard | null = null;
  private scanT = 0;
  private view: CivicView | null = null;
  private figures: CivicFigure[] = [];
  /** By name and age. A look is who a person is to the store of meshes, so each is made once. */
  private readonly looks = new Map<string, PersonLook>();
  /** The last evening's roll call, and its window. */
  private rc: { day: number; votes: RollCallVote[]; bg: ModalWindow | null } | null = null;
  /** Votes are read out after the town's step: only then is it known whether one goes to the mayor's desk. */
  private readonly counted: RollCallVote[] = [];
  /** The eased pace of the clock. */
  private tf: number | null = null;
  private readonly building = fixedBuilding("townhall");

  constructor(private readonly game: CivicGame) {}

  update(dt: number): void {
    const { game } = this;
    // Votes queued by onEvent are handled before the timers, so they are not held back by the
    // early return further down.
    for (let vote = this.counted.shift(); vote; vote = this.counted.shift()) this.rollCall(vote);
    this.scanT -= dt;
    if (!this.hall && this.scanT <= 0) {
      // The timer restarts even when the player is too far away or no table is found, which limits
      // the distance check and the block scan to once in four seconds.
      this.scanT = searchSeconds;
      if (this.metresTo(...rectCentre(this.building)) < searchedWithin)
        this.hall = locateHall(game.world, this.building);
    }
    this.viewT -= dt;
    if (this.viewT > 0) return;
    this.viewT = refreshSeconds;
    this.view = game.sim.civic;
    // Built after the view and from it, so nameOf and the drawn councillors agree until the next
    // refresh.
    this.figures = this.figuresOf(this.view);
    this.quest = pickQuestTracker(game);
    game.hud.setQuest(this.quest);
  }

  /**
   * Eases the pace towards its target. With the pace at 1, a target of 0.2 and dt of 0.1, the step
   * is -0.8 * 0.15, giving 0.88. The cap of 1 keeps a long frame from overshooting, and the first
   * call takes the target at once.
   */
  timeFactor(dt: number): number {
    const target = isAfoot(this.game) && this.view?.hall && this.inHall() ? hallPace : 1;
    this.tf = this.tf === null ? target : this.tf + (target - this.tf) * Math.min(1, 1.5 * dt);
    return this.tf;
  }

  draw(ents: EntitiesApi, peopleDrawn: PersonDrawn[]): void {
    const { mode, firstDay, figures, realT } = this.game;
    if (mode === "title") return;
    firstDay.draw(ents, peopleDrawn);
    for (const { drawn, look, pose, options } of this.figures) {
      // A slow sway of at most 0.3 either way, driven by real time and so unaffected by the slowed
      // clock. Seated people get none.
      if (pose === "stand") options.turn = Math.sin(0.3 * realT) * 0.3;
      figures.drawPerson(ents, look, pose, drawn.x, drawn.y, drawn.z, drawn.yaw, options);
      peopleDrawn.push(drawn);
    }
  }

  /**
   * Tries the fixed ids first and the council seats last. Seats are looked up in the last view, so
   * before the first refresh, or for an unknown id, the answer is an empty string.
   */
  nameOf(figureId: string): string {
    const { quests, firstDay, sim } = this.game;
    if (figureId.startsWith("q:")) return quests.nameOf(figureId);
    if (firstDay.isGuide({ kind: "civic", id: figureId })) return firstDay.guideName();
    if (figureId === "fischer") return scientistLook.name;
    if (figureId === "clerk") return `${clerkLook.name}, town clerk`;
    if (figureId === "mayor") return `Mayor ${sim.gov.mayor}`;
    const member = this.view?.members.find(({ seat }) => `seat:${seat}` === figureId);
    return member ? `Councillor ${member.name}` : "";
  }

  onEvent(event: CivicEvent): void {
    const { onboarding, sim } = this.game;
    if (isOutOfPlay(this.game)) return;
    if (event.kind === "petition") onboarding.note("petition", event);
    // The event carries a name and a day, so the number is read from the sim's current measure,
    // and is undefined if there is none.
    if (event.kind === "filed") onboarding.note("petition", { num: sim.civic.measure?.num });
    if (event.kind === "vote") {
      onboarding.note("vote_result", event.vote);
      // A roll call is only for somebody present in the hall. The vote is copied, so the status
      // that rollCall may set later does not reach the event itself.
      if (this.inHall()) this.counted.push({ ...event.vote, mine: event.measure });
    }
    tellCivicEvent(this.game, event);
  }

  /** One card a day: it grows while it is open, and does not come back once it was closed. */
  private rollCall(vote: RollCallVote): void {
    const { hud, mode, windows, sim } = this.game;
    // Done before any early return, and only possible now because the bill's status has been
    // settled since the vote was queued.
    if (sim.gov.bills.some(({ num, status }) => num === vote.num && status === "awaiting")) vote.status = "awaiting";
    if (this.rc?.day !== vote.day) {
      // Returning before rc is set leaves the day open: a later vote of the same evening can still
      // start the card.
      if (mode !== "farmer") return;
      this.rc = { day: vote.day, votes: [], bg: null };
    } else if (this.rc.bg !== hud.modal || this.rc.votes.some(({ num }) => num === vote.num)) return;
    // The player's own measure comes first; the sort is stable, so the others keep the order in
    // which they were voted on.
    this.rc.votes = [...this.rc.votes, vote].sort((a, b) => Number(b.mine) - Number(a.mine));
    this.rc.bg = windows.openRollCall(this.rc.votes);
  }

  private inHall(): boolean {
    const { pos } = this.game.player;
    return inRect(this.building, pos[0], pos[2]);
  }

  private metresTo(x: number, z: number): number {
    const { pos } = this.game.player;
    return planeLength(pos[0] - x, pos[2] - z);
  }

  private figuresOf(view: CivicView): CivicFigure[] {
    const { sim, world } = this.game;
    const { hall } = this;
    const season = sim.time.seasonName.toLowerCase();
    const figures: CivicFigure[] = [];
    // Without a place nobody is added. That covers a hall with no clerk's chair and a seat number
    // beyond the chairs found.
    const seat = (civic: string, who: CivicLook, at: Stance | null | undefined, shirt: LinearColour, mood?: number) => {
      const options: DrawPersonOptions = { season, sleeve: "long", shirt, mood };
      if (at) figures.push({ drawn: { ...at, civic }, look: this.lookOf(who), pose: "sit", options });
    };
    const placeFischer = (at: Stance, outdoors: boolean) => {
      const options: DrawPersonOptions = { season, sleeve: "coat", shirt: scientistShirt, outdoors };
      figures.push({ drawn: { ...at, civic: "fischer" }, look: this.lookOf(scientistLook), pose: "stand", options });
    };

    // Comes before the checks on the hall, since the farm visit must show even while no hall has
    // been located.
    if (view.fischer === "farm") placeFischer(farmSpot(world), true);
    if (!hall || !view.hall || this.metresTo(hall.seats[0].x, hall.seats[0].z) > seenWithin) return figures;
    // Seat 4 takes index 3 and seat 5 takes index 5, so index 4 stays free. A trust of 0.11 gives
    // a mood of 0.2, and 0.12 already gives 0.6.
    for (const { seat: number, name, trust } of view.members) {
      // The fifth chair, in the middle, is the mayor's.
      const chair = hall.seats[number <= 4 ? number - 1 : number];
      seat(
        `seat:${number}`,
        councillorLook(name),
        chair,
        pickWrapped(councilShirts, number * 3),
        trust < 0.12 ? 0.2 : 0.6,
      );
    }
    // When the player is the mayor, no figure is put in the middle chair.
    if (!view.mayorIsPlayer) seat("mayor", mayorLook(sim.gov.mayor || "Mayor"), hall.seats[hall.mid], mayorShirt);
    seat("clerk", clerkLook, hall.clerk, clerkShirt);
    if (view.fischer === "hall") placeFischer(hall.fischer, false);
    return figures;
  }

  private lookOf({ name, age, look }: CivicLook): PersonLook {
    // The overrides are not part of the key, so two looks with the same name and age share
    // whichever was made first.
    const key = `${name}|${age}`;
    const made = this.looks.get(key) ?? this.game.figures.lookForName(name, age, look);
    this.looks.set(key, made);
    return made;
  }
}
