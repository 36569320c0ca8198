// The news desk's timetable: what it looks at every hour and every midnight, without anybody reporting a story.
// Items draw for their wording and share the day's limit, so this order is behaviour.

import { seasons } from "../../../../core/time";
import type { SimContext } from "../../../kernel/context";
import { vignettes } from "../../../people/citizens/vignettes";
import { pickLine } from "../pick-line";
import { postNews } from "../post-news";
import { watchMilestones, weeklyAirColumn } from "./air-reports";
import { watchClinic, watchHeat, watchPower, watchSmog } from "./alerts";
import { farmNews } from "./farm-reports";
import { harvestReport, marketNews, watchFoodPrices } from "./market-reports";
import { blackoutSummary, watchUnemployment, weeklyBusinessNews } from "./town-reports";
import { watchDrought, watchLakeLevel, watchLakeLife } from "./water-reports";
import { weatherNews } from "./weather-report";

export function hourlyNews(ctx: SimContext): void {
  const { day, hour, dayName } = ctx.time();
  if (hour === 6) weatherNews(ctx);
  if (hour === 7) marketNews(ctx);
  if (hour === 8 && dayName === "Mon" && day > 1) weeklyBusinessNews(ctx);
  watchSmog(ctx);
  if (hour === 15) watchHeat(ctx);
  watchPower(ctx);
  watchClinic(ctx);
}

/** The clock shows the new day, and the statistics are those of the day that ended. */
export function dailyNews(ctx: SimContext): void {
  const { dayOfSeason, season, dayName } = ctx.time();
  ctx.S.newsState.hospToday = 0;
  watchMilestones(ctx);
  watchLakeLevel(ctx);
  watchDrought(ctx);
  watchLakeLife(ctx);
  watchFoodPrices(ctx);
  watchUnemployment(ctx);
  if (dayOfSeason === 1 && season >= seasons.autumn) harvestReport(ctx);
  blackoutSummary(ctx);
  if (dayName === "Thu") weeklyAirColumn(ctx);
  farmNews(ctx);
  citizenStory(ctx);
}

function citizenStory(ctx: SimContext): void {
  const { newsState } = ctx.S;
  const { day } = ctx.time();
  if (day - newsState.lastHuman < 2) return;
  const [best] = vignettes(ctx, 3);
  if (!best || best.score < 4) return;
  newsState.lastHuman = day;
  const leadIn = pickLine(ctx, ["Around town", "Our neighbors", "Valley lives"]);
  postNews(ctx, "city", `${leadIn}: ${best.name}`, best.text);
}
