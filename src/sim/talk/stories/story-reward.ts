// The end of a story: what it does for the regular, the player and the town.

import type { Citizen } from "../../../api/people";
import type { QuestGift } from "../../../api/talk";
import { clamp01 } from "../../../core/math";
import type { RegularKey } from "../../../core/people/regulars";
import { isPresent } from "../../common/citizens-state";
import { changeWarmth } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import { changeMoney, changeReputation } from "../../kernel/player";
import { addLog } from "../../people/citizens/life-log";
import { postNews } from "../../politics/news/post-news";
import { regularStories } from "./story-table";

/** Pays all that the town can pay, and answers the goods, which are the game's to hand over. */
export function finishStory(ctx: SimContext, regular: Citizen, key: RegularKey): QuestGift {
  const { player, quests, citizens, logging } = ctx.S;
  const { title, reward } = regularStories[key];
  const { rel, rep = 0, money = 0, perk, ward, forest = 0, news, ...goods } = reward;
  changeWarmth(regular, rel, 0.1);
  changeReputation(player, rep);
  changeMoney(player, money);
  if (perk) quests.perks[perk] = ctx.time().day;
  logging.forestLeft += forest;
  for (const citizen of citizens) {
    if (ward && citizen.state === "hospital") citizen.health = clamp01(citizen.health + 0.15);
    if (perk === "frank" && citizen.workId === "powerplant" && isPresent(citizen)) changeWarmth(citizen, 0.06);
  }
  addLog(ctx, regular, `${title.toLowerCase()}: done, with the farmer's help`, 3);
  if (news) postNews(ctx, "city", news[0], news[1], 1, { about: "player" });
  ctx.emit("quest", { kind: "story_done", key, name: regular.name, title });
  return goods;
}
