// What the news desk watches hour by hour: smog, heat, the grid and the clinic.

import { capitalize, withArticle } from "../../../../core/text";
import { clockText } from "../../../../core/time";
import { windWord } from "../../../common/climate";
import { cast } from "../../../common/names";
import type { SimContext } from "../../../kernel/context";
import type { SimState } from "../../../kernel/state";
import type { Article } from "../article";
import { publish } from "../article";
import { pickLine } from "../pick-line";
import { aqiWord, degrees, oneDecimal, whole } from "../wording";
import { edgeAlert } from "./edge-alert";

/** Keeps the day's admissions below the threshold until midnight. */
const clinicReported = -99;

export function watchSmog(ctx: SimContext): void {
  const townAqi = ctx.townAqi();
  edgeAlert(ctx, "smog_town", townAqi > 155, () => publish(ctx, townSmog(ctx, townAqi)));
  const farmAqi = ctx.aqiAt(ctx.S.farm.fieldCenter);
  edgeAlert(ctx, "smog_farm", farmAqi > 150, () => publish(ctx, farmHaze(farmAqi)));
}

export function watchHeat(ctx: SimContext): void {
  edgeAlert(ctx, "heat", ctx.S.weather.temp > 34.5, () => publish(ctx, heat(ctx)));
}

export function watchPower(ctx: SimContext): void {
  edgeAlert(ctx, "brownout", ctx.S.power.shortageMW > 0.5, () => publish(ctx, blackouts(ctx.S)));
}

export function watchClinic(ctx: SimContext): void {
  const { newsState, stats, weather } = ctx.S;
  const admitted = newsState.hospToday;
  if (admitted < 3) return;
  let complaint = weather.heatwave ? " with heat illness" : "";
  if (stats.townAQI > 120) complaint = " with breathing problems";
  const doctor = cast.scientist.name;
  publish(ctx, {
    category: "city",
    severity: 2,
    key: "clinic",
    cooldown: 2,
    headline: `Clinic under strain after ${admitted} admissions in a day`,
    body: [
      `Dazediraz Clinic has admitted ${admitted} people today${complaint}.`,
      pickLine(ctx, [
        `"One is bad luck. This is a pattern," said ${doctor}.`,
        `"We have the beds, for now," said ${doctor}. "Please don't wait until you are gasping."`,
        `"Knock on your older neighbors' doors," said ${doctor}. "That is a prescription."`,
      ]),
    ],
  });
  newsState.hospToday = clinicReported;
}

function townSmog(ctx: SimContext, aqi: number): Article {
  const { stability, vx, vz } = ctx.S.weather;
  const hazardous = aqi > 250;
  return {
    category: "environment",
    severity: hazardous ? 3 : 2,
    key: "smogtown",
    cooldown: 1,
    headline: hazardous ? "Hazardous smog settles over Dazediraz" : "Smog alert for Dazediraz",
    body: [
      `The air in town read AQI ${whole(aqi)} at ${clockText(ctx.time().totalHours)}, which is ${aqiWord(aqi)}.`,
      stability > 0.6
        ? "Stagnant air is trapping the industrial park's emissions in the valley."
        : `${capitalize(withArticle(windWord(vx, vz)))} wind is bringing the smoke over the town.`,
      `"Keep the young and the old indoors," said ${cast.scientist.name}.`,
    ],
  };
}

function farmHaze(aqi: number): Article {
  return {
    category: "environment",
    severity: 2,
    key: "smogfarm",
    cooldown: 1,
    headline: "Industrial haze hangs over the farmland",
    body: [
      `The air over the fields west of town has reached AQI ${whole(aqi)}.`,
      "Anyone working outdoors should wear a mask.",
    ],
  };
}

function heat(ctx: SimContext): Article {
  const { weather, power } = ctx.S;
  const { temp } = weather;
  return {
    category: "environment",
    severity: temp > 37 ? 3 : 2,
    key: "heat",
    cooldown: 2,
    headline: temp > 38 ? `Record heat: ${degrees(temp)} in Dazediraz` : `A scorching afternoon at ${degrees(temp)}`,
    body: [
      `The thermometer reached ${oneDecimal(temp)}°C this afternoon, where ${degrees(weather.seasonMean + 5)} is normal for the time of year.`,
      ctx.hasLaw("heat_measures") ? "Town Hall's cooling centers are open." : "The town has no cooling centers.",
      `With every fan running, power demand stands at ${whole(power.demandMW)} MW.`,
    ],
  };
}

function blackouts({ power, hydro }: SimState): Article {
  return {
    category: "city",
    severity: 2,
    key: "brownout",
    cooldown: 1,
    headline: "Rolling blackouts as the grid runs short",
    body: [
      `The lights are going out street by street: the grid is ${whole(power.shortageMW)} MW short of a demand of ${whole(power.demandMW)} MW, with ${whole(power.coalAvailMW)} MW of coal power available.`,
      hydro.lakePct < 70 && "The low lake is limiting the plant's cooling water.",
      "The data center has switched to its diesel generators.",
    ],
  };
}
