// The fishery's day: every stock moves toward what its water can carry, so that a dirty, warm or drained lake shows in
// the catch. Then come the advisories, the ice, the spring's trout and the log of each water's health.

import { fishGuilds } from "../../../core/fish/species-types";
import { type FisheryBody, fisheryBodies, isFreshWater, waterKinds } from "../../../core/fish/waters";
import { ownValue } from "../../../core/json";
import { clamp, clamp01, positivePart, roundTo } from "../../../core/math";
import { seasons } from "../../../core/time";
import { bookFirm } from "../../common/accounts";
import { localFirmOwners } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import { postNews } from "../../politics/news/post-news";
import { unsafeLakeChem } from "../lake/lake-state";
import { tournamentDay } from "./derby-day";
import { type FisheryState, leastStock, mostStock } from "./fishery-state";
import { invasionDaily } from "./invasion";
import { fisheryCapacities, waterConditions, waterHabitatScore } from "./water-conditions";

/** Dollars for a spring's trout. */
const stockingCost = 6000;

export function fisheryDaily(ctx: SimContext): void {
  const { fishery, hydro, wildlife } = ctx.S;
  const { day } = ctx.time();
  moveStocks(ctx);
  issueAdvisories(ctx);
  freezeLakes(ctx);
  stockTrout(ctx);
  serveKettleFish(ctx);
  fishery.sold.today = 0;
  invasionDaily(ctx);
  logWaterHealth(ctx);
  if (fishery.bounty.day !== day) Object.assign(fishery.bounty, { day, today: 0 });
  tournamentDay(ctx);

  const { cold, general, tolerant } = fishery.stock.lake;
  const lakeFish = 0.25 * cold + 0.6 * general + 0.15 * tolerant * (1 - 0.5 * clamp01(hydro.algae / 0.8));
  wildlife.fish = clamp(lakeFish, 0.02, 1.4);
}

function moveStocks(ctx: SimContext): void {
  const { fishery, hydro } = ctx.S;
  const { day, season } = ctx.time();
  const { stock, size, kept, cleanDays } = fishery;
  const capacities = fisheryCapacities(ctx.S);
  for (const body of fisheryBodies) {
    for (const guild of fishGuilds) {
      const room = capacities[body][guild];
      if (room === undefined) continue;
      const capacity = Math.max(leastStock, room);
      const rate = (season === seasons.spring ? 0.06 : 0.03) * (guild === "tolerant" ? 1.3 : 1);
      const now = stock[body][guild];
      const change = now < capacity ? rate * now * (1 - now / capacity) : -0.12 * (now - capacity);
      stock[body][guild] = clamp(now + change, leastStock, mostStock);
      fishery.K[body][guild] = roundTo(capacity, 3);
    }
    size[body] = clamp(size[body] + 0.006 * (1.12 - size[body]) - 0.0009 * kept[body], 0.55, 1.15);
    kept[body] = 0;
  }
  if (hydro.fishKillDay === day - 1) {
    for (const survivors of [stock.lake, stock.river]) {
      survivors.cold *= 0.7;
      survivors.general *= 0.7;
    }
  }
  cleanDays.creek = (capacities.creek.cold ?? 0) > 0.85 ? cleanDays.creek + 1 : 0;
  cleanDays.lake = (capacities.lake.cold ?? 0) > 0.8 && hydro.algae < 0.25 ? cleanDays.lake + 1 : 0;
}

function issueAdvisories(ctx: SimContext): void {
  const { fishery, westridge, hydro } = ctx.S;
  const { day } = ctx.time();
  if (westridge.leak && day - westridge.leakDay <= 1) {
    for (const body of ["creek", "lake", "river"] as const) extendAdvisory(fishery, body, day + 21);
    const headline = "Fish advisory: don't eat fish from the lake or the river";
    const body =
      "After the Westridge tailings spill the county has told anglers to release everything they catch in Pine Creek, " +
      "Dazediraz Lake and the river for three weeks. Fish markets won't buy local freshwater fish.";
    postNews(ctx, "environment", headline, body, 2, { key: "fish_adv", cooldown: 10 });
  }
  if (hydro.lakeChem <= unsafeLakeChem) return;
  if (fishery.advisory.lake < day) {
    const body =
      "Chemical levels in Dazediraz Lake are high enough that the county advises against eating fish caught there.";
    postNews(ctx, "environment", "Lake fish unsafe to eat, county warns", body, 2, {
      key: "fish_adv_chem",
      cooldown: 10,
    });
  }
  extendAdvisory(fishery, "lake", day + 7);
  extendAdvisory(fishery, "river", day + 5);
}

function extendAdvisory({ advisory }: FisheryState, body: FisheryBody, until: number): void {
  advisory[body] = Math.max(advisory[body], until);
}

/** Ice that has formed outlasts the frost that made it. */
function freezeLakes(ctx: SimContext): void {
  const { fishery, weather } = ctx.S;
  const winter = ctx.time().season === seasons.winter;
  fishery.air = fishery.air === undefined ? 10 : 0.55 * fishery.air + 0.45 * weather.temp;
  fishery.ice = winter && fishery.air < (fishery.ice ? 5 : 1.5);
  fishery.iceTamarack = winter && fishery.air < (fishery.iceTamarack ? 7 : 4);
}

function stockTrout(ctx: SimContext): void {
  const { fishery, gov, hydro } = ctx.S;
  const { day, season, dayOfSeason, year } = ctx.time();
  if (season !== seasons.spring || dayOfSeason > 3 || fishery.stockedYear === year) return;
  fishery.stockedYear = year;
  const fees = fishery.licenseFees;
  if (gov.budget <= -50000 && fees <= 150) return;

  const { lake, river } = fishery.stock;
  lake.cold = Math.min(mostStock, lake.cold + 0.25);
  river.cold = Math.min(mostStock, river.cold + 0.2);
  fishery.stocked = { year, day };
  fishery.licenseFees = 0;
  gov.budget -= positivePart(stockingCost - fees);
  const paid = fees > 0 ? `, paid for partly by $${Math.round(fees)} in fishing license fees` : "";
  const outlook =
    hydro.lakeTemp > 22
      ? "Biologists warn the fish won't last long if the lake stays this warm."
      : "Opening day is this week.";
  const body = `Trucks from the state hatchery released rainbow trout into Dazediraz Lake and the river this morning${paid}. ${outlook}`;
  postNews(ctx, "city", "Town stocks 4,000 rainbow trout", body, 1, { key: "stocking", cooldown: 20 });
}

function serveKettleFish(ctx: SimContext): void {
  const { kettle } = ctx.S.fishery;
  const restaurant = ownValue(ctx.S.firms, "restaurant");
  if (!restaurant || restaurant.closed || kettle.fish <= 0) return;
  const served = Math.min(kettle.fish, 18);
  bookFirm(restaurant, "fresh fish specials", 21 * served);
  kettle.fish -= served;
  kettle.lb = positivePart(kettle.lb - 1.5 * served);
  if (served < 8) return;
  const body = `"The farmer's fish comes in the morning, and it's gone by eight," says ${localFirmOwners.restaurant.name}.`;
  postNews(ctx, "business", "Friday fish fry packs the Copper Kettle", body, 0, { key: "kettle_fish", cooldown: 7 });
}

function logWaterHealth(ctx: SimContext): void {
  const { healthLog, healthNow, hasSea } = ctx.S.fishery;
  const { year, season } = ctx.time();
  const k = year * 4 + season;
  const conditions = waterConditions(ctx.S);
  for (const kind of waterKinds) {
    if (!hasSea && !isFreshWater(kind)) continue;
    const health = waterHabitatScore(conditions, kind);
    healthNow[kind] = roundTo(health, 3);
    healthLog[kind] ??= [];
    const entry = healthLog[kind].at(-1);
    if (entry?.k === k) entry.h = roundTo((entry.h * entry.n + health) / ++entry.n, 3);
    else pushCapped(healthLog[kind], { k, y: year, s: season, h: roundTo(health, 3), n: 1 }, 40);
  }
}
