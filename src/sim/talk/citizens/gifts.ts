// A gift counts for more when it was wished for, is to the citizen's taste, is home cooking, or comes on a birthday.

import type { Citizen } from "../../../api/people";
import type { GiftReply } from "../../../api/talk";
import { countedItem } from "../../../core/items/counted";
import { goodsCatalog, goodWords } from "../../../core/items/goods";
import { cookedDishes, itemDefs } from "../../../core/items/registry";
import { ownValue } from "../../../core/json";
import { finiteOr } from "../../../core/math";
import { giftAffinity } from "../../../core/people/regulars";
import { capitalize } from "../../../core/text";
import { heatsWithWood } from "../../common/circumstances";
import { citizenById, isAdult, isBaby } from "../../common/citizens-state";
import { changeWarmth, relationOf } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import { changeReputation } from "../../kernel/player";
import { addLog } from "../../people/citizens/life-log";
import { giftThanksLine } from "../../people/regulars/regular-talk";
import { isBirthday } from "../../people/social/social-state";
import { pickLine } from "../../politics/news/pick-line";
import { isVillainId } from "../../politics/villains/villain-lookups";
import { roundsGift } from "../care/visits";
import { openerLines } from "./opener-lines";
import { pickByAge } from "./own-life";

/** Relation by affinity: none, liked, loved. */
const tasteGain = [0.06, 0.09, 0.14];
/**
 * Taken in place of the gain by taste, not on top of it.
 */
const wishGain = 0.2;
const giftsRemembered = 4;

const wishThanks = [
  "Oh! That's exactly what I needed. Thank you, really.",
  "You remembered! I owe you one.",
  "This is perfect. You're a good neighbor.",
];

/** Null for an id that is nobody's, and for nothing at all. The count is made a whole number; one unless it is given. */
export function gift(ctx: SimContext, id: number, item: string, count?: number, prize = false): GiftReply | null {
  // Checked before the citizens are searched, so a villain refuses whatever the item or the count,
  // instead of the call answering null.
  if (isVillainId(id)) return { lines: ["Keep it, farmer. I don't take gifts from people who want something."] };
  const citizen = citizenById(ctx.S, id);
  const units = finiteOr(count, 1);
  // Zero and less are turned away before rounding. Half a unit passes and is raised to 1 below,
  // while 2.9 becomes 2. The item must be known to one of the two catalogs.
  if (!citizen || units <= 0 || !(itemDefs[item] || ownValue(goodsCatalog, item))) return null;
  return receiveGift(ctx, citizen, item, Math.max(1, Math.floor(units)), prize);
}

function receiveGift(ctx: SimContext, citizen: Citizen, item: string, count: number, prize: boolean): GiftReply {
  const { day } = ctx.time();
  const name = goodWords(item);
  // The whole quantity must come in one gift. If 5 carrots were asked for, 3 today and 2 tomorrow
  // leave the wish open, while 8 at once meet it.
  const wished = citizen.wants?.item === item && count >= citizen.wants.qty;
  // Only the first gift of the day counts as the birthday present, since bdayGift keeps the day it
  // was given.
  const birthday = isBirthday(citizen, day) && citizen.bdayGift !== day && !citizen.farmKid;
  const cooking = cookedDishes.has(item) ? (prize ? 0.06 : 0.03) : 0;
  // The affinity is used as an index, so it has to be 0, 1 or 2.
  const gain = wished ? wishGain : tasteGain[giftAffinity(citizen, item)];
  // Two units of a liked dish give 0.09 + 0.03 + 0.02 = 0.14. The bonus for quantity stops growing
  // at six units, so a large heap is worth no more than six.
  changeWarmth(citizen, gain + cooking + Math.min(0.06, 0.01 * count) + (birthday ? 0.08 : 0), wished ? 0.08 : 0.03);

  if (birthday) citizen.bdayGift = day;
  citizen.giftsLog = [...(citizen.giftsLog ?? []), name].slice(-giftsRemembered);
  if (wished) {
    // Clearing the wish keeps the next gift of the same item from earning the larger gain and the
    // reputation again.
    citizen.wants = null;
    changeReputation(ctx.S.player, 0.8);
  }
  addLog(ctx, citizen, `got ${countedItem(count, item)} from the farmer`, 1);

  // A baby has gained the warmth and the log entry by now, but skips the birthday line and the
  // rounds.
  if (isBaby(citizen)) return { lines: [pickLine(ctx, openerLines.baby)], relation: relationOf(citizen) };
  const lines = [wished ? pickLine(ctx, wishThanks) : thanks(ctx, citizen, item, prize)];
  if (birthday) {
    // Put in front, so the birthday is spoken of before the gift itself.
    lines.unshift(
      isAdult(citizen)
        ? "For my birthday? How did you know? Thank you."
        : "A birthday present? For me? You remembered!",
    );
  }
  // Called for more than its line: it also records the help and may raise health, so it must run
  // even when another line will be spoken. It answers null for a repeated gift, and logs can then
  // still get the general remark about the stove.
  const careLine = roundsGift(ctx, citizen, item, count, isFood(item));
  if (careLine) lines.push(careLine);
  else if (item === "logs" && heatsWithWood(ctx.S, citizen)) {
    lines.push("That'll keep the stove going a few nights. Firewood's gotten expensive.");
  }
  return { lines, relation: relationOf(citizen) };
}

/**
 * For a cooked dish the citizen's taste comes before the prize, so a loved prize dish is praised
 * as a favourite. A plain dish with neither falls through to the citizen's own line, and failing
 * that to one by age.
 */
function thanks(ctx: SimContext, citizen: Citizen, item: string, prize: boolean): string {
  const name = goodWords(item);
  const opening = capitalize(name);
  if (cookedDishes.has(item)) {
    const affinity = giftAffinity(citizen, item);
    if (affinity === 2) return `${opening}! My favourite. You made this yourself?`;
    if (affinity === 1) return `${opening}. I do like that. Thank you.`;
    if (prize) return `${opening}? This smells wonderful. Thank you.`;
  }
  return (
    giftThanksLine(citizen, item, name) ??
    pickByAge(ctx, citizen, {
      child: [`Whoa, ${name}! Thanks!`, "For me? Cool!"],
      adult: [
        `${opening}? That's kind of you.`,
        "You didn't have to do that. Thank you.",
        "Well, that's a nice surprise.",
      ],
    })
  );
}

/**
 * An item missing from the goods catalog is not food here. Cooked dishes don't depend on this
 * answer, since roundsGift looks them up itself.
 */
function isFood(item: string): boolean {
  const good = goodsCatalog[item];
  return good !== undefined && (good.kind === "produce" || ("food" in good && Boolean(good.food)));
}
