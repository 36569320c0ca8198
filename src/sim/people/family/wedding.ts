// The proposal and the wedding: on a Saturday afternoon in the farmhouse yard, with the regulars as guests.

import type { FamilyWedding } from "../../../api/family";
import type { Citizen } from "../../../api/people";
import type { TopicReply } from "../../../api/talk";
import { pickWrapped, wrapIndex } from "../../../core/math";
import { capitalize, firstWord, moneyText } from "../../../core/text";
import { gossip } from "../../common/buzz";
import { citizenById, isPresent } from "../../common/citizens-state";
import { changeWarmth } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import { postNews } from "../../politics/news/post-news";
import { addLog } from "../citizens/life-log";
import { payFirm } from "../regulars/household-bills";
import { ownedFirmName } from "../romance/living-together";
import { familyLines, weddingGuestLines } from "./family-lines";
import { atPlayerWedding, isInWeddingYard } from "./wedding-guests";

const playerWeddingHour = 15;
const playerWeddingLength = 2.6;
const weddingCateringCost = 480;
const saturday = 5;

/** The first Saturday that is at least three days ahead. */
export function weddingSaturday(today: number): number {
  const earliest = today + 3;
  return earliest + wrapIndex(saturday - (earliest - 1), 7);
}

function weddingDayWord(day: number, today: number): string {
  if (day === today + 1) return "tomorrow";
  return day - today < 7 ? "Saturday" : `Saturday, day ${day}`;
}

export function acceptProposal(ctx: SimContext, partner: Citizen): TopicReply {
  const { family } = ctx.S;
  const { id: cid, name } = partner;
  const today = ctx.time().day;
  const day = weddingSaturday(today);
  family.engaged = cid;
  family.wedding = { cid, day, at: playerWeddingHour, len: playerWeddingLength };
  changeWarmth(partner, 0.05, 0.2);
  addLog(ctx, partner, "got engaged to the farmer", 3);
  gossip(ctx, "engaged", { name, cid });

  const firm = ownedFirmName(ctx, partner);
  const body =
    `${name} and the farmer from the valley road will marry ${day - today < 7 ? "this" : "next"} Saturday, at three in ` +
    "the afternoon, in the farmhouse's front yard. The town clerk, Agnes Pruitt, will officiate. " +
    (firm ? `${firm} closes early that day.` : "Half the town is invited.");
  postNews(ctx, "city", `${firstWord(name)} and the farmer are engaged`, body, 1, { about: "player" });
  ctx.emit("family", { kind: "engaged", cid, name, day });
  return { lines: [familyLines.yes, familyLines.setTheDate(capitalize(weddingDayWord(day, today)))], refresh: true };
}

export function weddingPlans(ctx: SimContext, betrothed: Citizen, { day }: FamilyWedding): TopicReply {
  const when = capitalize(weddingDayWord(day, ctx.time().day));
  return { lines: familyLines.plans(when, moneyText(weddingCateringCost), betrothed.regular === "june") };
}

/** The words of somebody who is `atPlayerWedding`. */
export function weddingDayLines(ctx: SimContext, citizen: Citizen): TopicReply {
  const { day } = ctx.time();
  const betrothed = citizenById(ctx.S, ctx.S.family.wedding?.cid);
  if (citizen === betrothed) {
    return { lines: [pickWrapped(familyLines.underTheArch, day)], topics: [{ id: "fam:ido", label: "I do." }] };
  }
  const name = betrothed ? firstWord(betrothed.name) : "them";
  const ownLine = citizen.regular && weddingGuestLines[citizen.regular];
  return {
    lines: [ownLine ? ownLine(name) : pickWrapped(familyLines.congratulations(name), citizen.id + day)],
    topics: [],
  };
}

export function sayIDo(ctx: SimContext, citizen: Citizen): TopicReply {
  const { wedding } = ctx.S.family;
  if (wedding?.cid !== citizen.id || !atPlayerWedding(ctx, citizen)) return { lines: [familyLines.waitForTheClerk] };
  marryPlayer(ctx, citizen, wedding);
  return { lines: familyLines.vows(moneyText(weddingCateringCost)), topics: [], refresh: true };
}

function marryPlayer(ctx: SimContext, spouse: Citizen, wedding: FamilyWedding): void {
  const { family, citizens, firms } = ctx.S;
  const { id: cid, name } = spouse;
  family.married = cid;
  family.marriedDay = spouse.marriedDay = ctx.time().day;
  family.engaged = null;
  wedding.done = true;
  changeWarmth(spouse, 0.08, 0.25);
  payFirm(ctx.S, "diner", "wedding catering", weddingCateringCost);
  for (const guest of citizens) if (isPresent(guest) && isInWeddingYard(guest)) changeWarmth(guest, 0.04, 0.08);
  addLog(ctx, spouse, "married the farmer", 4);
  gossip(ctx, "married", { name, cid });

  const body =
    `${name} and the farmer from the valley road were married on Saturday under an arch in the farmhouse yard. ` +
    "Town clerk Agnes Pruitt officiated, and was seen to smile." +
    (firms.diner ? " The Lakeside Diner did the cake." : "");
  postNews(ctx, "city", `${firstWord(name)} and the farmer are married`, body, 1, { about: "player" });
  ctx.emit("family", { kind: "married", cid, name });
}
