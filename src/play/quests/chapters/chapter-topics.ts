// The topics through which the regulars and Dr. Fischer lead into the life chapters.

import type { Guide } from "../../../api/quests";
import type { TalkOpener } from "../../../api/talk";
import type { TalkPartner } from "../../../api/windows";
import { isOneOf } from "../../../core/json";
import type { ChapterProgress } from "./chapter-progress";
import type { ConnectionChapterId, ConnectionStep } from "./chapter-table";
import { stepDescription, whatComesNext } from "./chapter-words";

/**
 * `open` and `until` do different work. `open` is checked both when topics are offered and when
 * one is answered; `until` merely removes the topic from the offers. A conversation that was
 * opened before a step was done can thus still get its answer.
 */
interface ChapterTopic {
  /**
   * The "cn:" prefix is required: `withChapterTopics` uses it to recognise and replace its own
   * topics.
   */
  id: string;
  label: string | ((progress: ChapterProgress) => string);
  /** Keys of regulars, and "fischer". */
  speakers: readonly string[];
  /** It is answered while `open`, and offered until the step `until` is done. */
  open(progress: ChapterProgress): boolean;
  until?: ConnectionStep;
  /**
   * Answering may change progress as well as return lines, so call it once for a topic the player
   * has picked, not to preview the text.
   */
  answer(progress: ChapterProgress, note: Guide["note"]): string[];
}

const chapterTopics: readonly ChapterTopic[] = [
  {
    id: "cn:kitchen",
    label: "How do I start cooking at home?",
    speakers: ["wren", "june"],
    // The answer below stays on the "cook" step instead of asking for the next one, because the
    // topic is no longer offered once "cook" is done.
    open: (progress) => progress.available("kitchen"),
    until: "cook",
    answer(progress) {
      progress.choose("kitchen");
      return [stepDescription(progress, "cook")];
    },
  },
  {
    id: "cn:order",
    label: (progress) =>
      progress.contract()?.status === "active"
        ? "About my small regular order"
        : "Could I supply a small regular order?",
    speakers: ["rosa"],
    // The delivered order is tested here and not through `until`, so after delivery the topic is
    // neither offered nor answered.
    open: (progress) => progress.available("order") && !progress.S.done.orderDeliver,
    answer: askForOrder,
  },
  {
    id: "cn:dairy",
    label: "I am thinking about my first dairy cow",
    speakers: ["wren", "rosa"],
    open: (progress) => progress.available("dairy"),
    until: "milk",
    answer: (progress) => [takeUp(progress, "dairy")],
  },
  {
    id: "cn:fish",
    label: "About a Friday fish supper",
    speakers: ["june", "eli"],
    // Asks for `basicReady` instead of `available("fish")`, so the talk can itself be what offers
    // the chapter: `takeUp` sets the offer.
    open: (progress) => progress.basicReady,
    until: "fishShare",
    answer(progress) {
      progress.game.firstDay.topic("fishing");
      return ["June calls it a Friday supper, but a good fish can be shared any day.", takeUp(progress, "fish")];
    },
  },
  {
    id: "cn:host",
    label: "How could I have a neighbour over?",
    speakers: ["wren", "june", "rosa"],
    open: (progress) => progress.available("guest"),
    until: "serve",
    answer: (progress) => [takeUp(progress, "guest")],
  },
  {
    id: "cn:air",
    label: "About the trouble in the valley",
    speakers: ["wren", "june", "rosa", "fischer"],
    // Without a step left in the chapter there is nothing to discuss, and the topic closes.
    open: (progress) => progress.available("environment") && Boolean(progress.next(progress.chapter("environment"))),
    answer(progress) {
      // Having this talk is what completes the step. The flag is set directly, and the next
      // `collect` finds it as new.
      progress.S.done.people = true;
      progress.choose("environment");
      progress.game.onboarding.note("conditions");
      return [
        stepDescription(progress, "people"),
        "Local food helps, but people also need clean water, healthy fields and reliable jobs. Hear the councillors and Dr. Fischer before deciding what to support.",
        stepDescription(progress, "council"),
      ];
    },
  },
];

/**
 * Removing the "cn:" topics before adding the current ones makes it harmless to decorate the same
 * record twice: no topic is doubled, and one that has closed disappears. Other topics keep their
 * order and come first. The given record is left unchanged.
 */
export function withChapterTopics(progress: ChapterProgress, who: TalkPartner, record: TalkOpener): TalkOpener {
  const offered = topicsOpenWith(progress, who)
    .filter(({ until }) => !until || !progress.S.done[until])
    .map(({ id, label }) => ({ id, label: typeof label === "string" ? label : label(progress) }));
  return { ...record, topics: [...record.topics.filter(({ id }) => !id.startsWith("cn:")), ...offered] };
}

/**
 * A civic partner is matched by their own id, which is how "fischer" can be a speaker; others are
 * looked up among the regulars. Somebody who is neither gives undefined, which is on no list, and
 * so has no topics.
 */
export function topicsOpenWith(progress: ChapterProgress, who: TalkPartner): ChapterTopic[] {
  const speaker = who.kind === "civic" ? who.id : progress.game.firstDay.regular(who)?.regular;
  return chapterTopics.filter((topic) => isOneOf(topic.speakers, speaker) && topic.open(progress));
}

/** Offers an optional chapter, tracks it, and answers what to do in it. */
function takeUp(progress: ChapterProgress, id: ConnectionChapterId): string {
  progress.S.offers[id] = true;
  progress.choose(id);
  return whatComesNext(progress, progress.chapter(id));
}

function askForOrder(progress: ChapterProgress, note: Guide["note"]): string[] {
  const result = progress.game.sim.offerIntroContract();
  // Without a contract the function ends before anything is noted or tracked, so a refusal leaves
  // the player's chapter as it was.
  if (!result.contract) {
    const noRoom =
      "We can plan a small order when there is room on the Contracts board. Keep growing and come back when ready.";
    // The simulation's own reason wins if the offer failed with one; otherwise the general
    // sentence is used, so there is always a line to say.
    return [(!result.ok && result.reason) || noRoom];
  }
  const { contract, status } = result;
  // A "completed" result takes precedence over the status on the contract itself; any other result
  // is noted with the contract's status. Noting comes before the reply is worded, so that
  // `whatComesNext` reads progress with the offer already recorded.
  note("contract", { contract, status: status === "completed" ? status : contract.status });
  progress.choose("order");
  return [
    "Rosa: “A small patch should feed you first. Read this offer and decide when you can manage it.”",
    whatComesNext(progress, progress.chapter("order")),
  ];
}
