// One conversation: who answers, what has been said, and what can still be asked. The words come from the town and
// from the guides; this only takes each choice to the one who answers it.

import type { CouncilMember } from "../../../api/civic";
import type { GameApi } from "../../../api/game";
import type { Citizen } from "../../../api/people";
import type { TalkOpener, TalkTopic, TopicReply } from "../../../api/talk";
import type { TalkPartner } from "../../../api/windows";

// biome-ignore format: list
export type TalkGame = Pick<
  GameApi,
  | "hud" | "audio" | "sim" | "farm" | "fishing" | "kitchen" | "winter" | "windows"
  | "firstDay" | "onboarding" | "connections" | "quests"
  | "closeUI" | "openTalk" | "openBiz" | "openHunt" | "yardNear"
>;

export type ConversationKind = "guide" | "questFigure" | "civic" | "owner" | "citizen" | "villain";

export interface ChatLine {
  speaker: "you" | "them";
  text: string;
}

/** Who speaks for a partner. */
interface Source {
  kind: ConversationKind;
  open(): TalkOpener | null;
  answer(topicId: string): TopicReply | null;
}

/** After these the town may offer a citizen's topics differently. */
const changesTopics = /^(?:rom|sup|fam|q|vx):/;

/** Null when there is nobody to talk to. */
export function beginConversation(game: TalkGame, who: TalkPartner): Conversation | null {
  const source = sourceOf(game, who);
  const opener = source.open();
  if (!opener) return null;
  const { firstDay, onboarding, connections } = game;
  firstDay.note("talk", who);
  const extended = firstDay.extendTalk(who, opener) ?? opener;
  onboarding.note("talk", who);
  connections.note("talk", who);
  return new Conversation(game, who, source, connections.decorateTalk(who, extended) ?? extended);
}

export class Conversation {
  readonly kind: ConversationKind;
  /** Oldest first. */
  readonly chat: ChatLine[] = [];
  /** A copy: its topics change as the talk goes on. */
  record: TalkOpener;
  /** Offered by the last answer, until the next choice. */
  private extraTopics: TalkTopic[] = [];

  constructor(
    readonly game: TalkGame,
    readonly who: TalkPartner,
    private readonly source: Source,
    readonly opener: TalkOpener,
  ) {
    this.kind = source.kind === "citizen" && opener.villain ? "villain" : source.kind;
    this.record = { ...opener };
    this.say("them", opener.lines);
  }

  say(speaker: ChatLine["speaker"], lines: string | readonly string[] = []): void {
    for (const text of [lines].flat()) if (text) this.chat.push({ speaker, text });
  }

  /** The life chapters add and withdraw topics as they move on. */
  followChapters(): void {
    this.record = { ...(this.game.connections.decorateTalk(this.who, this.record) ?? this.record) };
  }

  topics(): TalkTopic[] {
    const extra = this.extraTopics.filter(({ id }) => !this.record.topics.some((topic) => topic.id === id));
    return [...this.record.topics, ...extra].filter(({ need }) => !need || this.game.quests.have(need));
  }

  choose({ id, label, need }: TalkTopic): void {
    const { who, game } = this;
    this.say("you", label);
    if (need) {
      const handed = game.quests.take(need);
      if (!handed) return;
      this.say("you", `(You hand over ${handed}.)`);
    }
    const tracked = game.firstDay.topicFor(who, id) ?? game.connections.topicFor(who, id);
    const reply = tracked ?? this.source.answer(id);
    if (tracked?.topics) this.record.topics = tracked.topics;

    if (reply) {
      this.say("them", reply.lines);
      game.connections.note("topic", { who, id });
      if (reply.give) this.say("you", game.quests.reward(reply.give));
    }
    this.extraTopics = reply?.topics?.filter((topic) => !this.record.topics.some(({ id }) => id === topic.id)) ?? [];
    this.record.topics = this.topicsAfter(id, reply);
  }

  private topicsAfter(chosen: string, reply: TopicReply | null): TalkTopic[] {
    const { who, kind } = this;
    const { sim } = this.game;
    if (chosen.startsWith("poach:") || (who.kind === "civic" && reply?.close)) return [];
    if (who.kind === "citizen" && (kind === "villain" || changesTopics.test(chosen))) return sim.talkTopicsOf(who.id);

    const reloaded = kind === "civic" && reply?.refresh ? sim.civicTalk(String(who.id))?.topics : undefined;
    const topics = reloaded ?? this.record.topics;
    const offeredOnce = chosen === "favor" || chosen.startsWith("persuade:");
    const spent = reply?.bought ? "sell" : offeredOnce ? chosen : null;
    return topics.filter(({ id }) => id !== spent);
  }
}

/** The councillor whom a partner names, if any. */
export function councillorOf({ game, who }: Conversation): CouncilMember | undefined {
  return game.sim.civic.members.find(({ seat }) => `seat:${seat}` === who.id);
}

/** The townsperson who is talking, also as the owner of a business. */
export function citizenOf({ game, who, record }: Conversation): Citizen | undefined {
  const citizenId = who.kind === "citizen" ? who.id : record.cid;
  return game.sim.citizens.find(({ id }) => id === citizenId);
}

function sourceOf({ sim, firstDay, quests }: TalkGame, who: TalkPartner): Source {
  if (who.kind === "citizen") {
    const open = () => sim.talk(who.id, { inHome: who.inHome });
    return { kind: "citizen", open, answer: (topic) => sim.talkTopic(who.id, topic) };
  }
  const { id } = who;
  if (who.kind === "owner") {
    return { kind: "owner", open: () => sim.talkOwner(id), answer: (topic) => sim.talkOwnerTopic(id, topic) };
  }
  if (firstDay.isGuide(who))
    return { kind: "guide", open: () => firstDay.talk(), answer: (topic) => firstDay.topic(topic) };
  if (id.startsWith("q:"))
    return { kind: "questFigure", open: () => quests.talk(id), answer: (topic) => quests.topic(id, topic) };
  return { kind: "civic", open: () => sim.civicTalk(id), answer: (topic) => sim.civicTopic(id, topic) };
}
