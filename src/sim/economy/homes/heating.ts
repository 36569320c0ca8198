// Keeping warm. Homes that burn wood buy it from the mill; the others show up on the grid.

import type { Home } from "../../../api/growth";
import type { HeatingState } from "../../../api/local-economy";
import type { Citizen } from "../../../api/people";
import { ownValue } from "../../../core/json";
import { clamp01, roundTo } from "../../../core/math";
import { counted, moneyText } from "../../../core/text";
import { bookFirm } from "../../common/accounts";
import type { Households } from "../../common/housing";
import { adultsOf, richestOf } from "../../common/housing";
import { newHeatingState } from "../../common/local-state";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import { postNews } from "../../politics/news/post-news";

/** The daily mean below which homes are heated. At freezing they need all that they can get. */
const heatedBelow = 13;

/**
 * Need and price must be set before the loop, because burnFirewood reads both from the heating
 * state.
 */
export function heatingDaily(ctx: SimContext, households: Households): HeatingState {
  const { weather, market, firms, homes } = ctx.S;
  ctx.S.heating ??= newHeatingState();
  const { heating } = ctx.S;
  const mill = firms.lumbermill;
  const meanTemp = (weather.yMax + weather.yMin) / 2;
  // A mean of 13 or more gives 0, 6.5 gives 0.5, and 0 or less gives 1.
  heating.need = clamp01((heatedBelow - meanTemp) / heatedBelow);
  // At the default of 4.5 a log costs 11.7. With the mill closed, wood from out of town brings
  // that to about 15.8.
  heating.firewoodPrice = roundTo((market.importPrice.logs ?? 4.5) * 2.6 * (mill.closed ? 1.35 : 1), 2);

  let logs = 0;
  // The state lives on from day to day, so yesterday's counts have to be cleared first.
  heating.woodHomes = heating.elecHomes = 0;
  for (const [id, family] of households) {
    const home = ownValue(homes, id);
    // A household without a record is neither counted nor charged. The farmhouse is such a case,
    // as ensureHome stores none for it.
    if (!home) continue;
    heating[home.heat === "wood" ? "woodHomes" : "elecHomes"]++;
    logs += burnFirewood(heating, home, family);
  }
  // The floor of 1 makes the share 0, not NaN, when no home was counted.
  heating.woodShare = heating.woodHomes / Math.max(1, heating.woodHomes + heating.elecHomes);
  heating.firewoodLogs = roundTo(logs, 1);
  // Booked from the unrounded logs, the amount that burnFirewood charges by; the rounded figure is
  // for show.
  bookFirm(mill, "firewood", logs * heating.firewoodPrice);
  pushCapped(heating.hist, roundTo(heating.need, 2), 60);

  // At this point snap still holds yesterday's answer, so the news comes on the first day of a
  // snap. Updating it first would silence the report.
  if (heating.need > 0.55 && !heating.snap) reportColdSnap(ctx, heating, meanTemp);
  // Two thresholds keep the snap from flickering: it starts with a mean below 5.85 degrees and
  // lasts until the mean rises above 9.75.
  heating.snap = heating.need > 0.55 || (heating.snap && heating.need >= 0.25);
  return heating;
}

/** Returns the logs burnt. */
function burnFirewood({ need, firewoodPrice }: HeatingState, home: Home, family: readonly Citizen[]): number {
  // Each further member adds a tenth: at full need one person burns 1.1 logs, a couple 1.21 and a
  // family of four 1.43. A need of 0.02 or less burns nothing.
  const logs = home.heat === "wood" && need > 0.02 ? 1.1 * need * (1 + 0.1 * (family.length - 1)) : 0;
  // Written on warm days and for electric homes too, so that an old bill does not linger.
  home.heatBill = roundTo(logs * firewoodPrice, 1);
  const payer = logs > 0 ? richestOf(adultsOf(family)) : undefined;
  // The richest adult pays the whole bill, even if that takes their savings below zero.
  if (payer) payer.savings -= logs * firewoodPrice;
  return logs;
}

function reportColdSnap(ctx: SimContext, { woodHomes, elecHomes, firewoodPrice }: HeatingState, temp: number): void {
  const mill = ctx.S.firms.lumbermill;
  const body =
    `Yesterday averaged ${Math.round(temp)}°C. ${counted(woodHomes, "home is", "homes are")} burning firewood at ` +
    `${moneyText(firewoodPrice)} a log from ${mill.closed ? "out of town" : mill.name}, and ` +
    `${counted(elecHomes, "electric home is", "electric homes are")} pushing up demand at the coal plant. ` +
    "Expect more smoke and CO2 until it breaks.";
  postNews(ctx, "weather", "Cold snap: Dazediraz cranks up the heat", body, 1, { key: "coldsnap", cooldown: 6 });
}
