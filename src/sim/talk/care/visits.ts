// Looking in on somebody on the clinic's list, and bringing them a meal or firewood.

import type { Citizen } from "../../../api/people";
import type { RoundsEntry, RoundsKind, TalkTopic, TopicReply } from "../../../api/talk";
import { cookedDishes } from "../../../core/items/registry";
import { clamp01, pickWrapped } from "../../../core/math";
import { heatsWithWood } from "../../common/circumstances";
import { changeWarmth } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { addLog } from "../../people/citizens/life-log";
import { runningRounds, updateCare } from "./rounds";

/**
 * This many must come in a single gift. Two gifts of 2 logs don't add up to a night's wood.
 */
export const logsForANight = 4;

// biome-ignore format: table
const visitLines = {
  cold: {
    topic: "Just checking you're warm enough",
    doorstep: [
      "Oh, come in, come in, you're letting the cold in. Not that it matters. The pipes froze last night.",
      "I've got the oven door open for the heat. Don't tell anyone.",
      "I'm wearing both my coats. Indoors.",
    ],
    hungry: "a hot meal, my first in two days",
    fed: "Oh, it's still warm. Bless you.",
  },
  heat: {
    topic: "Just checking you're keeping cool",
    doorstep: [
      "Oh, it's you. Come in out of that. I can't get the house below thirty.",
      "The fan just pushes the hot air round. I've been sitting in the bath.",
      "I haven't felt like eating in this heat. Or cooking. Or anything.",
    ],
    hungry: "something to eat that I don't have to cook",
    fed: "Oh, I didn't know I was hungry till I saw it.",
  },
};

/**
 * `visit` is the day of the last call, so the topic goes away once used and is back the next day
 * for as long as the rounds run.
 */
export function roundsTopics(ctx: SimContext, citizen: Citizen): TalkTopic[] {
  const listed = roundsEntry(ctx.S, citizen);
  return listed && listed.entry.visit !== ctx.time().day
    ? [{ id: "q:round", label: visitLines[listed.kind].topic }]
    : [];
}

export function roundsVisit(ctx: SimContext, citizen: Citizen): TopicReply {
  const listed = roundsEntry(ctx.S, citizen);
  // Covers a visit chosen after the rounds ended or by somebody who isn't listed.
  if (!listed) return { lines: ["I'm managing, dear. Thank you."] };
  const { kind, entry } = listed;
  // Has to be read before the next line overwrites `visit`. The first visit brings more warmth and
  // goes into the citizen's life log. Later ones bring 0.02 and leave the risk factor as it was.
  const first = !entry.visit;
  entry.visit = ctx.time().day;
  updateCare(ctx.S, citizen, kind, entry);
  changeWarmth(citizen, first ? 0.05 : 0.02, 0.06);
  if (first) addLog(ctx, citizen, `was looked in on by the farmer in the ${kind}`, 1);

  // Names only what would still lower the risk, so a citizen who has had a meal in the heat asks
  // for nothing more.
  const missing = entry.meal ? [] : [visitLines[kind].hungry];
  if (kind === "cold" && !entry.wood) {
    missing.push(
      heatsWithWood(ctx.S, citizen)
        ? "firewood: I'm down to the last few logs"
        : "a few logs for the old stove would help",
    );
  }
  const request =
    missing.length > 0 ? `If you've got it, ${missing.join(", and ")}.` : "You've done plenty. I'll be all right now.";
  // The doorstep line goes by the citizen's id rather than by chance, so each person keeps to the
  // same one.
  return { lines: [pickWrapped(visitLines[kind].doorstep, citizen.id), request], refresh: true };
}

/** Counts a gift toward the rounds. Answers the thanks for a first meal or the first firewood. */
export function roundsGift(
  ctx: SimContext,
  citizen: Citizen,
  item: string,
  count: number,
  isFood: boolean,
): string | null {
  const listed = roundsEntry(ctx.S, citizen);
  if (!listed) return null;
  const { kind, entry } = listed;
  // In heat any food will do, but in the cold it has to be a cooked dish: a raw carrot counts in
  // the first case and not in the second.
  const isMeal = cookedDishes.has(item) || (kind === "heat" && isFood);
  if (!isMeal && !(kind === "cold" && item === "logs" && count >= logsForANight)) return null;

  const need = isMeal ? "meal" : "wood";
  const first = !entry[need];
  entry[need] = true;
  // A gift stands in for a visit only if there was none. After a visit on day 5, a meal on day 6
  // leaves the 5, so the visit topic is still offered on day 6.
  entry.visit ||= ctx.time().day;
  updateCare(ctx.S, citizen, kind, entry);
  if (!first) return null;
  // Reached once for the meal and once for the wood, so in the cold one person can gain 0.12
  // health in all, up to the limit of 1.
  citizen.health = clamp01(citizen.health + 0.06);
  return isMeal ? visitLines[kind].fed : "That'll keep the stove in all night. Thank you, dear.";
}

/**
 * Hands back the entry from the running list itself, not a copy, which is why the changes made by
 * visits and gifts last. Null covers both no rounds running and a citizen who isn't on the list.
 */
function roundsEntry(state: SimState, citizen: Citizen): { kind: RoundsKind; entry: RoundsEntry } | null {
  const rounds = runningRounds(state);
  const entry = rounds?.list.find(({ cid }) => cid === citizen.id);
  return rounds && entry ? { kind: rounds.kind, entry } : null;
}
