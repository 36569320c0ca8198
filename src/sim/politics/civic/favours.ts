// Favours for councillors, and gifts. A favour done is worth more than any argument; a gift is only good manners.

import type { CivicGift, CivicGiftReply, CouncillorFavour, FavourView, OpenFavour } from "../../../api/civic";
import type { Councillor } from "../../../api/politics";
import type { TopicReply } from "../../../api/talk";
import { countedItem } from "../../../core/items/counted";
import { jsonCopy, ownValue } from "../../../core/json";
import { finiteOr, pickWrapped } from "../../../core/math";
import { formatQty } from "../../../core/text";
import { pendingBillByNumber } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import { changeReputation } from "../../kernel/player";
import { pickLine } from "../news/pick-line";
import { councillorLines, fillerReply } from "./councillor-lines";
import { tryPledge } from "./persuasion";
import { councillorProfile, genericFavours } from "./profiles";
import { changeCouncillorTrust, councillorAtSeat, councillors } from "./ties";

const favourPoints = 0.6;
const fishNames: Readonly<Record<string, string>> = { perch: "yellow perch", laketrout: "lake trout" };

/** The gift panel reads the fish's name back out of this text. */
export function favourText(favour: CouncillorFavour | null): string {
  if (!favour) return "";
  const { fish, lb = 0, trees, items, item = "", qty } = favour;
  if (fish) return `a ${lb >= 1 ? `${lb} lb` : "fat"} ${ownValue(fishNames, fish) ?? fish}`;
  if (trees) return `${trees} trees planted`;
  return items ? `${qty} flowers` : countedItem(qty ?? 1, item);
}

export function favourView(favour: OpenFavour | null): FavourView | null {
  return favour && { ...favour, label: favourText(favour) };
}

export function mayAskFavour(ctx: SimContext, { fav, favNext }: Councillor): boolean {
  return !fav && favNext <= ctx.time().day;
}

export function askFavour(ctx: SimContext, councillor: Councillor): TopicReply {
  const { name, seat, favDone } = councillor;
  const { day } = ctx.time();
  const favour = favDone === 0 ? councillorProfile(name).fav : pickWrapped(genericFavours, 3 * seat + favDone + day);
  councillor.fav = { ...jsonCopy(favour), got: 0, asked: day, treesAt: favour.trees ? ctx.S.eco.playerTrees : 0 };
  const errand = favour.trees
    ? `Plant ${favour.trees} trees, anywhere you like. I'll hear of it.`
    : `Bring me ${favourText(favour)}, here in the chamber.`;
  return { lines: [favour.why, errand], refresh: true };
}

export function civicGive(ctx: SimContext, who: string, gift: CivicGift): CivicGiftReply {
  const councillor = councillorAtSeat(ctx.S, who);
  if (!councillor || !isSomething(gift)) return { ...fillerReply(), refused: true };
  const { fav } = councillor;
  if (fav && meets(gift, fav)) return deliver(ctx, councillor, fav, gift.fish ? 1 : (gift.qty ?? 0));

  const { day } = ctx.time();
  if (councillor.giftDay === day) return { lines: ["You've given me enough for one day. Keep it."], refused: true };
  councillor.giftDay = day;
  changeCouncillorTrust(councillor, 0.02);
  return { lines: [pickLine(ctx, councillorLines.thanksForGift)] };
}

/** Trees need no delivery: word gets round within the hour. */
export function treeFavours(ctx: SimContext): void {
  for (const councillor of councillors(ctx.S)) {
    const { fav } = councillor;
    if (!fav?.trees || ctx.S.eco.playerTrees - fav.treesAt < fav.trees) continue;
    closeFavour(ctx, councillor);
    owePlayer(councillor);
  }
}

function isSomething({ item, qty, fish }: CivicGift): boolean {
  const [what, amount] = fish ? [fish.species, fish.w] : [item, qty];
  return !!what && finiteOr(amount) > 0;
}

function meets({ item = "", fish }: CivicGift, favour: CouncillorFavour): boolean {
  if (fish) return fish.species === favour.fish && fish.w >= (favour.lb ?? 0);
  return item === favour.item || !!favour.items?.includes(item);
}

function deliver(ctx: SimContext, councillor: Councillor, favour: OpenFavour, count: number): CivicGiftReply {
  favour.got += count;
  const missing = (favour.qty ?? 1) - favour.got;
  if (missing > 0) return { lines: [`That's a start. ${formatQty(missing)} more and we're there.`], done: false };

  closeFavour(ctx, councillor);
  changeReputation(ctx.S.player, 1.5);
  const lines = [pickLine(ctx, councillorLines.thanksForFavour)];
  const { ask } = councillor;
  const bill = ask && !ask.pledged && pendingBillByNumber(ctx.S, ask.num);
  if (bill) {
    ask.pts += favourPoints;
    tryPledge(ctx, councillor, bill, lines);
  } else {
    owePlayer(councillor);
  }
  return { lines, done: true };
}

function closeFavour(ctx: SimContext, councillor: Councillor): void {
  councillor.fav = null;
  councillor.favDone++;
  councillor.favNext = ctx.time().day + 5;
  changeCouncillorTrust(councillor, 0.15);
}

function owePlayer(councillor: Councillor): void {
  councillor.owed = Math.min(2 * favourPoints, councillor.owed + favourPoints);
}
