// The radio's morning weather. Its headline is the first thing that applies, from the most dangerous down.

import type { ForecastDay } from "../../../../api/weather";
import { weatherSubject } from "../../../../core/news-subjects";
import { counted, percent } from "../../../../core/text";
import { seasons } from "../../../../core/time";
import { forecasterName } from "../../../common/voices";
import type { SimContext } from "../../../kernel/context";
import type { WeatherState } from "../../../nature/weather/weather-state";
import { forecast } from "../../../nature/weather/weather-view";
import { publish } from "../article";
import { pickLine } from "../pick-line";
import { aqiWord, degrees, whole } from "../wording";

/** What the report is made of. */
interface Morning {
  today: ForecastDay;
  /**
   * Read once, so the headline, the smog risk and the body agree on the same figure.
   */
  townAqi: number;
  winter: boolean;
  stagnant: boolean;
  smogRisk: boolean;
  /** The low that a frost warning names, or null without one. */
  frost: number | null;
}

const fairLines = {
  front: ["a wet front is moving through", "take an umbrella, the front is here", "a soaking for the fields"],
  high: ["high pressure keeps things settled", "a calm day under a big sky", "the barometer is up and staying up"],
  mixed: ["a bit of everything today", "a mixed day, so dress in layers", "the sky can't make up its mind"],
};

/**
 * Works out the shared facts once and hands them to the severity and the headline, so the two
 * judge the same morning. The text says 6am outright, so the timetable must keep the call at that
 * hour.
 */
export function weatherNews(ctx: SimContext): void {
  const { weather, hydro, power, farm } = ctx.S;
  const [today, tomorrow] = forecast(ctx);
  const townAqi = ctx.townAqi();
  const winter = ctx.time().season === seasons.winter;
  const stagnant = today.stab > 0.7 && today.speed < 2.3;
  // Still air alone is no risk. It also takes coal power above 60 MW or air that is already above
  // AQI 90.
  const smogRisk = stagnant && (power.coalMW > 60 || townAqi > 90);
  // The night may be colder than the forecast says, so one degree below the present temperature
  // counts too: at 0.8 now and a forecast low of 3, the low is -0.2.
  const low = Math.min(today.lo, weather.temp - 1);
  // In winter frost is no news, so the low is dropped there. In other seasons 0.4 brings a warning
  // and 0.5 does not.
  const morning = { today, townAqi, winter, stagnant, smogRisk, frost: low < 0.5 && !winter ? low : null };
  publish(ctx, {
    category: "weather",
    severity: weatherSeverity(weather, morning),
    force: true,
    subject: weatherSubject,
    headline: `Morning weather: ${warning(weather, morning) ?? outlook(ctx, morning)}`,
    body: [
      `It's ${degrees(weather.temp)} at 6am.`,
      `Today: ${today.sky}, ${today.wind}, a high of ${degrees(today.hi)}.`,
      `The air is ${aqiWord(townAqi)} in town at AQI ${whole(townAqi)}, and reads ${whole(ctx.aqiAt(farm.fieldCenter))} out at the farm.`,
      `Tomorrow: ${tomorrow.sky}, ${tomorrow.wind}, ${whole(tomorrow.lo)} to ${degrees(tomorrow.hi)}.`,
      hydro.lakePct < 85 && `The lake is down to ${whole(hydro.lakePct)}% of normal.`,
      weather.drought > 0.5 && `Soil moisture is just ${percent(hydro.soilMean)}.`,
      smogRisk && "If your lungs or heart are touchy, take it easy outdoors.",
      `I'm ${forecasterName(ctx.S)}, for KMBK.`,
    ],
  });
}

/**
 * The first match wins, so the order is the ranking of dangers. Null hands the headline to
 * outlook, which runs only then, and so do its random draws.
 */
function warning(weather: WeatherState, { today, townAqi, winter, stagnant, smogRisk, frost }: Morning): string | null {
  const { type, extreme, hi, lo } = today;
  if (type === "storm") return winter ? "winter storm warning" : "storm warning";
  // The forecast low or two degrees below the present temperature, whichever is colder: at -20 now
  // it names at least -22.
  if (extreme === "cold" || lo < -12) return `arctic blast, down to ${degrees(Math.min(lo, weather.temp - 2))}`;
  if (extreme === "heat" && hi > 30) return `heat dome, up to ${degrees(hi)}`;
  if (frost !== null) return `frost warning, down to ${degrees(frost)}`;
  // heatDays holds the days before this one, so a count of 2 makes today day 3.
  if (weather.heatwave && hi > 30) return `day ${weather.heatDays + 1} of the heatwave, up to ${degrees(hi)}`;
  if (townAqi > 150) return stagnant ? "smog over the town, and no relief in sight" : "smog over the town";
  // Smog risk comes last because it is only a possibility. Still air at AQI 120 ends here, while
  // 160 has already been called smog above.
  return smogRisk ? "still air brings a risk of smog" : null;
}

function outlook(ctx: SimContext, { today: { type } }: Morning): string {
  const { drought, dryDays } = ctx.S.weather;
  // A front is named before the drought, so a wet day in a dry spell is not reported as dry.
  if (type === "front") return pickLine(ctx, fairLines.front);
  if (drought > 0.6)
    return dryDays > 0
      ? `the dry spell drags on after ${counted(dryDays, "day")} without rain`
      : "the dry spell drags on";
  // This line and the dry spell use no random draw, so the weather decides whether the generator
  // moves on.
  if (type === "westerly") return "a clean west wind airs out the valley";
  return pickLine(ctx, type === "high" ? fairLines.high : fairLines.mixed);
}

function weatherSeverity({ heatwave, drought }: WeatherState, { today, smogRisk, frost }: Morning): number {
  const { type, extreme, hi, lo } = today;
  // A heatwave needs a high above 35 here but only above 30 for its headline. At 33 it is named
  // without reaching severity 2.
  if (type === "storm" || (heatwave && hi > 35) || extreme === "cold" || extreme === "heat" || lo < -12) return 2;
  return smogRisk || drought > 0.6 || frost !== null ? 1 : 0;
}
