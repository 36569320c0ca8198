// The guides and storylines that follow what the player does, and the council hall.

import type { WaterKind } from "../core/fish/waters";
import type { EntitiesApi } from "./entities";
import type { FishingContext, TrailCatch } from "./fishing-conditions";
import type { Drawn, Updated } from "./lifecycle";
import type { Saved } from "./save";
import type { SimEvents } from "./sim";
import type { Stance } from "./spots";
import type { QuestGift, QuestNeed, TalkOpener, TopicReply } from "./talk";
import type { PersonDrawn } from "./town";
import type { TalkPartner } from "./windows";

/** Is told what the player has done: "harvest", "milk", "sold", "rest" ... */
export interface Guide {
  note(name: string, detail?: unknown): void;
}

/** Is asked before a topic goes to whoever is being talked to; null leaves it to them. */
export interface TopicHook {
  topicFor(who: TalkPartner, topicId: string): TopicReply | null;
}

export interface FirstDayApi extends Guide, TopicHook, Saved {
  /** The guide stands by the farmhouse now, and is drawn there instead of among the townsfolk. */
  here(): boolean;
  guideId(): number | null;
  /** One line on what to do next, or empty. */
  goal(): string;
  /** The guide's own conversation. */
  isGuide(who: TalkPartner): boolean;
  talk(): TalkOpener | null;
  topic(topicId: string): TopicReply | null;
  /** Asked once as any conversation opens; null keeps the record. */
  extendTalk(who: TalkPartner, record: TalkOpener): TalkOpener | null;
  readonly active: boolean;
  readonly step: number;
  begin(): void;
  /** Units of an item that the guide's delivery needs. */
  foodReserve(item: string): number;
}

/** Has buttons in the journal's Quests tab. */
export interface JournalButtons {
  bindJournal(tab: HTMLElement, redraw: () => void): void;
}

export interface OnboardingApi extends Guide, JournalButtons, Updated, Saved {}

export interface ConnectionsApi extends Guide, TopicHook, JournalButtons, Updated, Saved {
  /** Asked at every drawing of a conversation, with the record that it last gave; null keeps the record. */
  decorateTalk(who: TalkPartner, record: TalkOpener): TalkOpener | null;
  /** What the open chapters wait for: each `n` units of any one of the items. */
  deliveryNeeds(): readonly { items: readonly string[]; n: number }[];
}

export interface StarterGoalsApi extends Guide, Updated {}

export interface QuestsApi extends Updated {
  /** The conversation of a figure whose id begins "q:". */
  talk(figureId: string): TalkOpener | null;
  topic(figureId: string, topicId: string): TopicReply | null;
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
  draw(ents: EntitiesApi, peopleDrawn: PersonDrawn[]): void;
}

export interface CivicApi extends Updated, Drawn {
  /** The chairs of the council and of its clerk, once they have been found. */
  readonly hall: { readonly seats: readonly Stance[]; readonly clerk: Stance | null } | null;
  onEvent(event: SimEvents["civic"]): void;
  /** Slows the town's clock while the player stands in the council hall. */
  timeFactor(dt: number): number;
  nameOf(figureId: string): string;
}
