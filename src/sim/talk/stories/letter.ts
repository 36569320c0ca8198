// The letter in the Silver King's strongbox, which a miner wrote to his daughter Mabel.

import type { Citizen } from "../../../api/people";
import type { TalkTopic, TopicReply } from "../../../api/talk";
import { changeWarmth } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { addLog } from "../../people/citizens/life-log";
import { postNews } from "../../politics/news/post-news";

export function findStrongbox(ctx: SimContext): void {
  const { quests } = ctx.S;
  if (quests.letter) return;
  quests.letter = "have";
  const body =
    "The farmer from the valley road has reeled an iron strongbox off the bottom of Dazediraz Lake. Inside were forty " +
    "silver dollars from the old Silver King mine, and a letter, which the finder has declined to read to this newspaper.";
  postNews(ctx, "city", "Silver King silver comes up out of the lake", body, 1, { about: "player" });
}

export function letterTopics(state: SimState, citizen: Citizen): TalkTopic[] {
  return isOwedLetter(state, citizen) ? [{ id: "q:letter", label: "I found something of your father's" }] : [];
}

export function giveLetter(ctx: SimContext, citizen: Citizen): TopicReply {
  if (!isOwedLetter(ctx.S, citizen)) return { lines: ["Hm?"] };
  ctx.S.quests.letter = "given";
  changeWarmth(citizen, 0.25, 0.2);
  addLog(ctx, citizen, "got a letter from her father, sixty years late", 3);
  const lines = [
    `That's... that's my father's hand. "For my Mabel, when she's grown."`,
    "He told me he'd left me something from the King. Everyone said it was just talk.",
    "Let me sit a moment. No, stay. Please stay.",
  ];
  return { lines, refresh: true };
}

function isOwedLetter(state: SimState, citizen: Citizen): boolean {
  return citizen.regular === "mabel" && state.quests.letter === "have";
}
