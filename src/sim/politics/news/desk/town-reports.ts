// How the town is doing: Monday's business review and poll, the jobless, and a day of blackouts summed up.

import type { Firm } from "../../../../api/firms";
import { counted, moneyText, percent } from "../../../../core/text";
import { realFoodPrice } from "../../../common/food-price";
import { cast } from "../../../common/names";
import { unionVoice } from "../../../common/voices";
import type { SimContext } from "../../../kernel/context";
import type { Article } from "../article";
import { publish } from "../article";
import { printedMayor } from "../player-name";
import { whole } from "../wording";
import { edgeAlert } from "./edge-alert";

/**
 * The review goes out before the poll. Building the poll also overwrites the remembered approval,
 * so a second call in the same week would compare the poll with itself.
 */
export function weeklyBusinessNews(ctx: SimContext): void {
  const { firms, stats } = ctx.S;
  publish(ctx, {
    category: "business",
    severity: 0,
    force: true,
    headline: "The week in business",
    body: [
      ...[firms.powerplant, firms.datacenter, firms.factory].map(weekOf),
      `Unemployment is ${percent(stats.unemployment)}, and the average wage ${moneyText(stats.avgWage)} a day.`,
      `The data center is running at ${percent(firms.datacenter.util)} of capacity.`,
    ],
  });
  publish(ctx, weeklyPoll(ctx));
}

/** The three things that weigh most on the voters, heaviest first. */
export function topConcerns({ S: state }: SimContext): string[] {
  const { stats, market, power, weather, hydro, gov } = state;
  const warming = state.atm.bg.dT;
  const food = realFoodPrice(market);
  // The condition decides whether a concern counts at all, and the weight only ranks it. The
  // factors bring unlike quantities onto one scale: 10% unemployment weighs 0.6, food at 1.2 also
  // 0.6, an AQI of 84 weighs 0.7.
  const concerns: [name: string, felt: boolean, weight: number][] = [
    ["jobs", stats.unemployment > 0.07, stats.unemployment * 6],
    ["food prices", food > 1.1, (food - 1) * 3],
    ["air quality", stats.townAQI7 > 70, stats.townAQI7 / 120],
    ["blackouts", power.shortageHoursWeek.some((hours) => hours > 0), 0.8],
    ["power bills", power.retail > 0.15, power.retail / 0.2],
    ["the heat", weather.heatwave || warming > 1, 0.6 + warming * 0.2],
    ["the lake", hydro.lakePct < 75, 0.7],
    ["town debt", gov.debt > 300000, 0.5],
    ["the economy", true, 0.3],
  ];
  // The economy is felt in any state, so the list is never empty. The sort is stable, so equal
  // weights keep the order of the table: an AQI of 84 ties with a low lake and is named first.
  return concerns
    .filter(([, felt]) => felt)
    .sort((a, b) => b[2] - a[2])
    .slice(0, 3)
    .map(([name]) => name);
}

export function watchUnemployment(ctx: SimContext): void {
  const { unemployment, labor, employed } = ctx.S.stats;
  // The article is handed over as a function, so its text is put together only if edgeAlert calls
  // for it. The comparison is strict: exactly 10% does not count.
  edgeAlert(ctx, "unemp", unemployment > 0.1, () =>
    publish(ctx, {
      category: "business",
      severity: 2,
      headline: `Unemployment climbs to ${percent(unemployment)}`,
      body: [
        `${counted(labor - employed, "resident is", "residents are")} looking for work.`,
        `"These people don't want sympathy," said ${unionVoice(ctx.S)}. "They want a shift."`,
      ],
    }),
  );
}

export function blackoutSummary(ctx: SimContext): void {
  // The last entry of peakWeek is printed as yesterday's peak, so the day that ended must be
  // recorded before this runs. An empty list prints 0 MW.
  const { lastShortageHours, peakWeek } = ctx.S.power;
  // Compares the unrounded hours, so 2.9 hours is still no story.
  if (lastShortageHours < 3) return;
  publish(ctx, {
    category: "city",
    severity: 2,
    key: "blackoutsum",
    cooldown: 2,
    headline: `Town spent ${whole(lastShortageHours)} hours short of power`,
    body: [
      `Blackouts rolled through Dazediraz for ${whole(lastShortageHours)} hours yesterday, as demand peaked at ${whole(peakWeek.at(-1) ?? 0)} MW.`,
      `"We gave it every lump we had. This town wants more power than it makes," said ${cast.ceoPlant.name} at the power plant.`,
      `"Our customers expect us to be on," said the data center's ${cast.ceoDC.name}. "We expect the same of the grid."`,
    ],
  });
}

function weekOf(firm: Firm): string {
  if (firm.closed) return `${firm.name} is closed.`;
  // The sign of the sum goes into the verb and the amount is printed without it: 500 and -700
  // become "lost" with 200. A firm with no days recorded yet "made" nothing over 0 days.
  const profit = firm.weekProfit.reduce((sum, day) => sum + day, 0);
  const result = `${profit < 0 ? "lost" : "made"} ${moneyText(Math.abs(profit))}`;
  return `${firm.name} ${result} over ${counted(firm.weekProfit.length, "day")} with a staff of ${firm.employees}.`;
}

function weeklyPoll(ctx: SimContext): Article {
  const { gov, newsState } = ctx.S;
  // Before the first poll there is nothing to compare with, so the present approval stands in and
  // the change reads "little changed". This must be read before the next line overwrites it.
  const previous = newsState.lastPoll ?? gov.approval;
  newsState.lastPoll = gov.approval;
  let change = "little changed";
  // Two points either way count as no change: 0.50 to 0.53 is "up", 0.50 to 0.51 is not. Only the
  // last poll is compared, so a drift of one point a week is never called a rise.
  if (gov.approval > previous + 0.02) change = "up";
  else if (gov.approval < previous - 0.02) change = "down";
  return {
    category: "politics",
    severity: 0,
    force: true,
    headline: `Poll: ${percent(gov.approval)} approve of ${printedMayor(gov.mayor)}`,
    body: [
      `The mayor's approval is ${change} from ${percent(previous)}.`,
      `On voters' minds: ${topConcerns(ctx).join(", ")}.`,
      `The next election is on day ${gov.nextElectionDay}.`,
    ],
  };
}
