// What the town noticed of the player's farm yesterday.

import { goodWords } from "../../../../core/items/goods";
import { counted, moneyText } from "../../../../core/text";
import { chiefOf } from "../../../common/voices";
import type { FarmDay } from "../../../farm/farm-state";
import type { SimContext } from "../../../kernel/context";
import type { SimState } from "../../../kernel/state";
import type { Article } from "../article";
import { publish } from "../article";
import { pickLine } from "../pick-line";
import { postNews } from "../post-news";
import { atPlace, whole } from "../wording";

const noticedTrees = 8;
/** Dollars. */
const noticedSales = 150;
/** Cows. */
const herdSteps = [10, 20, 40];

export function farmNews(ctx: SimContext): void {
  const yesterday = ctx.S.farmYesterday;
  if (!yesterday) return;
  if (yesterday.trees >= noticedTrees) publish(ctx, planting(ctx.S, yesterday));
  if (yesterday.cut >= noticedTrees) publish(ctx, felling(yesterday));
  if (yesterday.soldValue > noticedSales) publish(ctx, sales(ctx, yesterday));
  watchHerd(ctx);
}

function planting({ eco }: SimState, { trees, treePlace }: FarmDay): Article {
  return {
    category: "farm",
    severity: 0,
    about: "player",
    key: "trees",
    cooldown: 2,
    headline: `Farmer plants ${trees} trees in a day`,
    body: [
      `${trees} saplings went into the ground ${atPlace(treePlace ?? "the farm")} yesterday.`,
      eco.playerTrees > trees && `That makes ${eco.playerTrees} from the same spade.`,
    ],
  };
}

function felling({ cut }: FarmDay): Article {
  return {
    category: "farm",
    severity: 0,
    about: "player",
    key: "cut",
    cooldown: 3,
    headline: `Farmer fells ${cut} trees`,
    body: [`The sound of an axe carried across the valley yesterday, and by evening ${cut} trees were down.`],
  };
}

function sales(ctx: SimContext, { sold, soldValue }: FarmDay): Article | null {
  const goods = Object.entries(sold).sort(([, a], [, b]) => b - a);
  if (goods.length === 0) return null;
  const [[bestSeller, units]] = goods;
  const items = goods.reduce((sum, [, count]) => sum + count, 0);
  const grocer = chiefOf(ctx.S, "supermarket");
  return {
    category: "farm",
    severity: 0,
    about: "player",
    key: "sales",
    cooldown: 3,
    headline: `A good market day for the farm's ${goodWords(bestSeller)}`,
    body: [
      `The farm sold ${counted(Math.round(items), "item")} for ${moneyText(soldValue)} yesterday, led by ${goodWords(bestSeller)} (${whole(units)}).`,
      pickLine(ctx, [
        `"People ask for it by name now," said grocer ${grocer}.`,
        `"It never sits on the shelf long enough to dust," said grocer ${grocer}.`,
        `"I would sooner pay a neighbor than a trucking company," said grocer ${grocer}.`,
      ]),
    ],
  };
}

function watchHerd(ctx: SimContext): void {
  const { farm, farmCH4, atm, newsState } = ctx.S;
  const level = herdSteps.filter((step) => farm.cows >= step).length;
  if (level <= (newsState.milestones.herd ?? 0)) return;
  newsState.milestones.herd = level;
  const body =
    `The farm west of town now keeps ${farm.cows} cows. ` +
    `On still days, methane over the pasture reads ${(atm.bg.ch4 + farmCH4).toFixed(2)} ppm.`;
  postNews(ctx, "farm", `The farm's herd grows to ${farm.cows}`, body, 0, { about: "player" });
}
