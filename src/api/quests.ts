// The guides and storylines that follow what the player does, and the council hall. None of these trackers owns the
// screen: the quest card, the journal, the map and the conversation window ask each in turn what it has to say.

import type { WaterKind } from "../core/fish/waters";
import type { EntitiesApi } from "./entities";
import type { FishingContext, TrailCatch } from "./fishing-conditions";
import type { QuestCard } from "./hud";
import type { Updated } from "./lifecycle";
import type { Citizen } from "./people";
import type { Saved } from "./save";
import type { SimEvents } from "./sim";
import type { Stance } from "./spots";
import type { QuestGift, QuestNeed, TalkOpener, TopicReply } from "./talk";
import type { PersonDrawn } from "./town";
import type { TalkPartner } from "./windows";

/** The list of chapters in which the player has chosen one to track. */
export type QuestFocus = "connections" | "onboarding" | null;

/** Where a tracker wants the player to go. Both texts are plain. */
export interface MapPin {
  x: number;
  z: number;
  name: string;
  note: string;
}

/** Is told what the player has done: "harvest", "milk", "sold", "rest" ... What it does not know, it ignores. */
export interface Guide {
  note(name: string, detail?: unknown): void;
}

export interface QuestTracker extends Guide {
  /** One line on what to do next, or empty. */
  goal(): string;
  tracker(): QuestCard | null;
  pin(): MapPin | null;
  /** Its block of the journal's Quests tab, or empty. */
  journalHTML(): string;
}

/** Is asked before a topic goes to whoever is being talked to; null leaves it to them. */
export interface TopicHook {
  topicFor(who: TalkPartner, topicId: string): TopicReply | null;
}

/** Draws people who can be aimed at and talked to. */
export interface DrawsFigures {
  draw(ents: EntitiesApi, peopleDrawn: PersonDrawn[]): void;
}

// biome-ignore format: list
export type GuideFlag =
  | "met" | "meal" | "harvest" | "sold" | "buyer" | "delivery" | "declined" | "fishing" | "rainWatered";

/** What the player has done toward the first crop. The lists hold tiles, each as "x,y,z". */
export type GuideEvidence = Record<"tilled" | "planted" | "watered", string[]> & Partial<Record<GuideFlag, true>>;

export interface FirstDayApi extends QuestTracker, TopicHook, DrawsFigures, Saved {
  /** 2 is the carrot chapter of every new farm, 1 the wheat chores of older ones. */
  readonly version: 1 | 2;
  readonly active: boolean;
  readonly step: number;
  readonly cur: { readonly id: string };
  /** The guide has left the farmhouse door for good. */
  readonly gone: boolean;
  readonly E: Readonly<GuideEvidence>;
  /** The first patch needs nothing more for now, so the other chapters may begin. */
  readonly homeReady: boolean;
  /** What to say while the carrots grow or the player is not yet hungry; else empty. */
  waitingText(): string;
  /** A later step that can be done already while the current one only waits. */
  errand(): QuestCard | null;
  /** Evidence that no action of the player announces: rain on the patch, and a step's person dying or leaving. */
  checkRainWater(): void;
  checkAbsent(): void;
  /** Units of an item that the guide's delivery needs. */
  foodReserve(item: string): number;

  /** The guide stands by the farmhouse now, and is drawn there instead of among the townsfolk. */
  here(): boolean;
  guideId(): number | null;
  guideName(): string;
  /** The guide's own conversation. */
  isGuide(who: TalkPartner): boolean;
  talk(): TalkOpener | null;
  topic(topicId: string): TopicReply | null;
  /** Asked once as any conversation opens; null keeps the record. */
  extendTalk(who: TalkPartner, record: TalkOpener): TalkOpener | null;
  /** The citizen who is being talked to, also as the owner of a business. */
  regular(who: TalkPartner): Citizen | undefined;
}

/** Has buttons in the journal's Quests tab. */
export interface JournalButtons {
  bindJournal(tab: HTMLElement, redraw: () => void): void;
}

/** Its `restore` reads the guide's version: call it once that is made, with null on a new farm. */
export interface ChapterList extends QuestTracker, JournalButtons, Updated, Saved {}

export interface OnboardingApi extends ChapterList {
  /** The id of the tracked chapter. */
  readonly tracked: string;
  isDone(step: "bedroom" | "wash" | "rest" | "expand"): boolean;
}

export interface ConnectionsApi extends ChapterList, TopicHook {
  /** Asked at every drawing of a conversation, with the record that it last gave; null keeps the record. */
  decorateTalk(who: TalkPartner, record: TalkOpener): TalkOpener | null;
  /** What the open chapters wait for: each `n` units of any one of the items. */
  deliveryNeeds(): readonly { items: readonly string[]; n: number }[];
}

export interface StarterGoalsApi extends QuestTracker, Updated {
  /** Unless forced, a player of the carrot chapter must have asked about fishing. */
  begin(force?: boolean): void;
}

export interface QuestsApi extends Updated, DrawsFigures {
  goal(urgentOnly?: boolean): string;
  /** The pins of all trackers. */
  pins(): MapPin[];
  /** The conversation and the name of a figure whose id begins "q:". */
  talk(figureId: string): TalkOpener | null;
  topic(figureId: string, topicId: string): TopicReply | null;
  nameOf(figureId: string): string;
  have(need: QuestNeed): boolean;
  /** Answers what was handed over, in words; null when the player lacks it. */
  take(need: QuestNeed): string | null;
  /** Hands the player a gift, and answers the line that says so. */
  reward(give: QuestGift): string;
  /** The markup of the journal's Quests tab. */
  journalHTML(): string;
  /** Asked whenever something takes the bait: the trail's next bottle, the strongbox, or nothing. */
  trailPick(ctx: FishingContext, bobber: { x: number; z: number } | null): TrailCatch | null;
  /** The note in a bottle from this water, which it also writes into the journal. */
  bottleNote(water: WaterKind): string | null;
  onStrongbox(): void;
  onEvent(event: SimEvents["quest"]): void;
}

export interface CivicApi extends Updated, DrawsFigures {
  /** What the HUD's quest card says. */
  readonly quest: QuestCard | null;
  /** The chairs of the council and of its clerk, once they have been found. */
  readonly hall: { readonly seats: readonly Stance[]; readonly clerk: Stance | null } | null;
  /** Seconds until the quest card is chosen anew; 0 has that done in the next frame. */
  viewT: number;
  onEvent(event: SimEvents["civic"]): void;
  /** Slows the town's clock while the player stands in the council hall. */
  timeFactor(dt: number): number;
  /** Plain text. */
  nameOf(figureId: string): string;
}
