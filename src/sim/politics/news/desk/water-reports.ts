// The lake's level, the drought, and life in the water. A fish kill or a bloom is declared here: the wildlife,
// the fishery and the council read the dates.

import { counted, percent } from "../../../../core/text";
import type { SimContext } from "../../../kernel/context";
import type { HydroState } from "../../../nature/lake/lake-state";
import type { Article } from "../article";
import { publish } from "../article";
import { postNews } from "../post-news";
import { oneDecimal, whole } from "../wording";
import { edgeAlert } from "./edge-alert";

/** Percent of the normal volume. */
const lakeSteps = [85, 75, 65, 55, 45];
/** The lake must be this far above a step again before the step counts as left behind. */
const recoveryMargin = 4;

/**
 * flags.lakeIdx remembers how many steps down have been dealt with, from 0 to 5. It also serves as
 * an index, so lakeSteps must stay in falling order.
 */
export function watchLakeLevel(ctx: SimContext): void {
  const { hydro, newsState } = ctx.S;
  // A level of 50 is under 85, 75, 65 and 55, which makes 4, and lakeSteps[3] is 55, the lowest
  // step passed. A sudden fall is therefore told once, by its furthest step.
  const stepsDown = lakeSteps.filter((step) => hydro.lakePct < step).length;
  const told = newsState.flags.lakeIdx ?? 0;
  if (stepsDown > told) {
    publish(ctx, lowLake(hydro, lakeSteps[stepsDown - 1]));
    newsState.flags.lakeIdx = stepsDown;
  } else if (stepsDown < told && hydro.lakePct > lakeSteps[stepsDown] + recoveryMargin) {
    // Lowered even when the recovery is only partial and goes unreported, so that a new fall below
    // the step just regained is news again. The index in the condition above stays in range
    // because stepsDown is less than told here.
    newsState.flags.lakeIdx = stepsDown;
    if (stepsDown > 0) return;
    const body = `The lake has filled to ${whole(hydro.lakePct)}% of normal, and the mud flats are under water again.`;
    postNews(ctx, "environment", "The lake is back near normal", body);
  }
}

export function watchDrought(ctx: SimContext): void {
  const { weather, hydro, eco } = ctx.S;
  // Both articles are functions, so edgeAlert can pick the one for the start or the end. With no
  // dry days on the count, the phrase about rain is left out.
  const begins = () =>
    publish(ctx, {
      category: "environment",
      severity: 2,
      headline: "Drought takes hold of the valley",
      body: [
        `The valley is in drought${weather.dryDays > 0 ? ` after ${counted(weather.dryDays, "day")} without rain` : ""}.`,
        `Soil moisture is down to ${percent(hydro.soilMean)}, and the crop outlook is ${percent(eco.cropYield)} of normal.`,
      ],
    });
  const ends = () =>
    publish(ctx, {
      category: "environment",
      severity: 1,
      headline: "The drought loosens its grip",
      body: [`The worst of the drought is over, with soil moisture back at ${percent(hydro.soilMean)}.`],
    });
  edgeAlert(ctx, "drought", weather.drought > 0.62, begins, ends);
}

export function watchLakeLife(ctx: SimContext): void {
  const { hydro, gov } = ctx.S;
  const { day } = ctx.time();
  // Three separate causes. Heat kills only in a shrunken lake: 29°C is deadly at 65% of the normal
  // volume but not at 80%.
  const deadly = hydro.algae > 0.68 || (hydro.lakeTemp > 28.5 && hydro.lakePct < 70) || hydro.lakeChem > 1.6;
  // Strictly more than 14, so a second kill comes on the fifteenth day at the earliest. While this
  // blocks it, deadly water can still fall through to the bloom below.
  if (deadly && day - hydro.fishKillDay > 14) {
    hydro.fishKillDay = day;
    // Subtracted from whatever shock is already there, so several events add up.
    gov.approvalShock -= 0.02;
    publish(ctx, fishKill(hydro));
  } else if (hydro.algae > 0.45 && day - hydro.bloomDay > 10) {
    // Reached only when no kill was declared in this call, so the two never share a midnight. The
    // bloom keeps its own date and its own wait of more than ten days.
    hydro.bloomDay = day;
    const body = "Warm water and runoff have set off a bloom of algae on the lake. Swimming is discouraged.";
    postNews(ctx, "environment", "Green scum spreads over the lake", body, 1);
  }
}

/**
 * The step passed sets the tone rather than the exact level: from 65 down, severity rises to 3 and
 * the line about the power plant joins the body. Above that, the entry is false instead of a
 * sentence.
 */
function lowLake({ lakePct, use, flows }: HydroState, step: number): Article {
  return {
    category: "environment",
    severity: step <= 65 ? 3 : 2,
    force: true,
    headline: `The lake drops below ${step}% of normal`,
    body: [
      `The lake is down to ${whole(lakePct)}% of its normal volume.`,
      `Yesterday the power plant drew ${whole(use.plant)} ML for cooling, the data center ${whole(use.datacenter)} and the town ${whole(use.town)}, while ${oneDecimal(flows.evap)}% a day evaporates.`,
      step <= 65 && "The power plant could soon be forced to produce less.",
    ],
  };
}

/**
 * The extra lines have lower limits than the causes of a kill. With algae at 0.7 and lakeChem at
 * 1.2 the algae did the killing, yet the contamination is mentioned as well.
 */
function fishKill({ lakeTemp, algae, lakeChem, nutrients }: HydroState): Article {
  return {
    category: "environment",
    severity: 2,
    force: true,
    headline: "Dead fish line the lakeshore",
    body: [
      `Hundreds of dead fish have washed up on the shore, from water at ${oneDecimal(lakeTemp)}°C with algae ${algae > 0.5 ? "blooming" : "present"}.`,
      lakeChem > 1 && "Tests show elevated chemical contamination.",
      nutrients > 0.5 && "Fertilizer runoff is feeding the bloom.",
    ],
  };
}
