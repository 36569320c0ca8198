// Talking to the town: openers, topics and replies, gifts, and the stories and errands that come of them.

import type { RegularKey } from "../core/people/regulars";
import type { WarmReply } from "./family";

export interface SimTalk {
  /** Opens a conversation with a citizen or an industrialist; null when they are gone. */
  talk(id: number, options?: { inHome?: boolean }): TalkRecord<number> | null;
  talkTopicsOf(id: number): TalkTopic[];
  /** The caller has already taken whatever the topic's `need` names. */
  talkTopic(id: number, topicId: string): TopicReply;
  /** Null for an id that is nobody's. An industrialist refuses, and the reply has no `relation`. */
  gift(id: number, item: string, count?: number, options?: { prize?: boolean }): GiftReply | null;

  /** Who speaks for a firm; null when there is no such firm. */
  ownerOf(firmId: string): OwnerFigure | null;
  talkOwner(firmId: string): TalkRecord<string> | null;
  talkOwnerTopic(firmId: string, topicId: string): TopicReply;

  readonly quests: QuestsView;
  /**
   * The player has landed a fish or the strongbox, or finished the first-day guide.
   * A catch is answered with the stories whose step it has met.
   */
  questNote(kind: "catch" | "strongbox" | "firstday", fish?: CatchNote): ReadyStory[] | null;
  /** What the player says to tonight's egg digger. */
  turtleChoice(choice: TurtleChoice): TopicReply;
}

/** Who is talking, their first words, and what the player may raise. `Id` is a citizen's number or a firm's id. */
export interface TalkRecord<Id extends number | string = number | string> {
  id: Id;
  name: string;
  age?: number;
  role: string;
  employer?: string | null;
  homeId?: string;
  /** Both 0 to 1; the relation is that from before this talk. */
  mood?: number;
  relation?: number;
  needs?: Partial<Record<"food" | "fun" | "ai" | "health" | "air", number>>;
  lines: string[];
  topics: TalkTopic[];
  /** Speaks for a business; for one of the player's; and is the citizen or industrialist with this id. */
  owner?: boolean;
  ownedByYou?: boolean;
  cid?: number;
  /** The industrialist's key. */
  villain?: string;
  /** A supper guest who waits for food. */
  serve?: boolean;
}

/** The record of anybody at all: the figures of the council hall and of the stories have no id. */
export type TalkOpener = Omit<TalkRecord, "id">;

export interface TalkTopic {
  id: string;
  /** The player's words. */
  label: string;
  /** Offered only while the player holds this, and takes it when chosen. */
  need?: QuestNeed;
}

export interface TopicReply {
  lines: string[];
  /** Offered beside the others until the next choice. */
  topics?: TalkTopic[];
  give?: QuestGift;
  /** Nothing more can be asked. */
  close?: boolean;
  /** The topics have changed and must be read again. */
  refresh?: boolean;
  /** The player has just bought the business. */
  bought?: boolean;
}

export type GiftReply = Pick<WarmReply, "lines"> & Partial<WarmReply>;

export interface OwnerFigure {
  name: string;
  title: string;
  /** Can be met at the firm now. */
  present: boolean;
  firmId: string;
  /** Set when the figure is a citizen or an industrialist. */
  cid?: number;
}

/** What a conversation leaves on a citizen. */
export interface CitizenTalk {
  /** Warmth toward the player, 0 to 1. */
  relation?: number;
  /** Conversations so far, and the last day on which one raised the relation. */
  talked?: number;
  lastTalkDay?: number;
  /** The favour that they asked for. */
  wants?: { item: string; qty: number } | null;
  /** The names of the last four gifts, oldest first. */
  giftsLog?: string[];
  /** The day of the last birthday present. */
  bdayGift?: number;
  /** While they are on the clinic's list: the factor on the harm that this weather does them. */
  care?: { kind: RoundsKind; k: number };
}

/** Goods from the farm, or fish from the cooler. */
export interface QuestNeed {
  /** An item id; or "@meal", any cooked dish; or "@prizecrop", any crop of prize quality. */
  item?: string;
  /** 1 unless given. */
  n?: number;
  prize?: boolean;
  fish?: { n?: number; species?: string; minLb?: number; water?: string };
}

/** A fish to catch. Whatever is named must match, and a legend counts only where it is named. */
export interface CatchNeed {
  species?: string;
  water?: string;
  minLb?: number;
  legend?: string;
  /** From 04:30 to 08:30; in rain. */
  dawn?: boolean;
  wet?: boolean;
}

export interface CatchNote {
  species?: string;
  water?: string;
  /** Pounds. */
  w?: number;
  legend?: string | null;
  /** The hour of day; now unless given. */
  hour?: number;
  /** A record from the journal, caught at some other time: it counts only where a weight is asked for. */
  recorded?: true;
}

/** What the game hands the player. Items and tackle are counts by id. */
export interface QuestGift {
  items?: Record<string, number>;
  tackle?: Record<string, number>;
  rod?: string;
  charm?: string;
}

export interface ReadyStory {
  key: RegularKey;
  /** The regular's. */
  name: string;
  title: string;
}

/** A story that has not begun, of a regular who likes the player enough, or nearly (`ask` false). */
export interface StoryHint extends ReadyStory {
  state: "hint";
  hook: string;
  ask: boolean;
}

/** What a step asks for; nothing once the story is finished. */
export type StepNeed =
  { kind: "give"; need: QuestNeed } | { kind: "catch"; need: CatchNeed } | { kind: ""; need: null };

export type KnownStory = ReadyStory &
  StepNeed & {
    /** "gone" when the regular died or left before the end. */
    state: "on" | "done" | "gone";
    /** The current step, from 0, and the number of steps. */
    step: number;
    of: number;
    goal: string;
    /** The fish is caught, and the regular has not been told yet. */
    ready: boolean;
    /** The day on which it was finished, or 0. */
    done: number;
    /** Total game hours at which this step began. */
    since: number;
  };

export type StoryView = StoryHint | KnownStory;

export type RoundsKind = "cold" | "heat";

/** One of the old people on the clinic's list. */
export interface RoundsEntry {
  cid: number;
  name: string;
  /** The home's id and its name. */
  home: string;
  where: string;
  age: number;
  /** The day of the last visit, or 0. */
  visit: number;
  meal: boolean;
  wood: boolean;
  died: boolean;
}

/** The visits during an arctic blast or a heat dome. The record stays when they are over. */
export interface RoundsState<Entry = RoundsEntry> {
  kind: RoundsKind;
  day: number;
  list: Entry[];
  /** The day on which they ended, or 0. */
  over: number;
  /** Counted at the end: those visited, those visited who lived, and the dead. */
  helped: number;
  saved: number;
  lost: number;
}

/** Past rounds; `n` people were on the list. */
export interface RoundsRecord extends Pick<RoundsState, "kind" | "day" | "over" | "lost" | "saved"> {
  n: number;
}

export type TurtleChoice = "chase" | "warden" | "letgo";

export interface TurtleNight {
  day: number;
  /** The digger. */
  cid: number;
  name: string;
  /** Nests at stake. */
  nests: number;
  met: TurtleChoice | null;
  /** 0 to 999; picks the nest at which the digger stands. */
  spot: number;
  /** The evening's rumour has gone round. */
  told: boolean;
}

/** One summer on the turtle beach. */
export interface TurtleWatch {
  year: number;
  /** Diggers sent home, and nests lost to the others. */
  chased: number;
  lost: number;
  /** Nights on which a digger came, and those on which nests were lost. */
  nights: number;
  poached: number;
  night: TurtleNight | null;
}

export type PerkKey = "june" | "rosa" | "sunny" | "iris" | "frank";

export interface QuestsView {
  /** In the order of the story table. */
  readonly stories: readonly StoryView[];
  readonly rounds: RoundsState<RoundsEntry & { health: number }> | null;
  /** The last three, newest first. */
  readonly roundsDone: readonly RoundsRecord[];
  readonly turtle: Readonly<TurtleWatch> | null;
  /** The day on which each was earned. */
  readonly perks: Partial<Record<PerkKey, number>>;
  /** The letter from the strongbox. */
  readonly letter: "have" | "given" | null;
}

export type QuestEvent =
  | ({ kind: "story" | "step"; goal: string } & ReadyStory)
  | ({ kind: "story_done" } & ReadyStory)
  | { kind: "ready"; list: ReadyStory[] }
  | { kind: "rounds"; ex: RoundsKind; names: string[]; from: string }
  | { kind: "rounds_over"; ex: RoundsKind; lost: number; saved: number; helped: number }
  | { kind: "warn"; what: RoundsKind | "storm" }
  | { kind: "poacher"; name: string }
  | { kind: "poached"; lost: number }
  | { kind: "nesting" };
