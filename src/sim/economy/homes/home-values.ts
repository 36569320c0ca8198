// What a home is worth today: the town's price level, the air at its door, and what lies around it.

import type { BusinessImpact } from "../../../api/firms";
import type { Home } from "../../../api/growth";
import type { Ellipse, Point } from "../../../core/geometry";
import { ellipseRadius, inRect, planeLength, rectCentre } from "../../../core/geometry";
import { clamp, clamp01 } from "../../../core/math";
import { buildingById } from "../../../core/valley/buildings";
import type { PitMine } from "../../../core/valley/layout";
import { coalMine, mineralPit, namedAreas, shoreDistance, townLake } from "../../../core/valley/layout";
import { lotById, lotDef } from "../../../core/valley/lots";
import type { SimContext } from "../../kernel/context";
import { cellIndex } from "../../kernel/grid";
import type { SimState } from "../../kernel/state";
import { impactOf } from "../firms/impacts";
import { buildingStatus } from "../lots/building-status";

/** A workplace that raises or lowers the value of the homes within `r` metres. */
export interface NuisanceSource extends Pick<BusinessImpact, "mood" | "r"> {
  at: Readonly<Point>;
}

const parkGate: Point = [532, 824];
/**
 * The lake's own centre with wider radii of its own; an ellipseRadius below 1 means that a point
 * lies inside.
 */
const lakeside: Ellipse = { ...townLake, rx: 70, rz: 64 };

/**
 * The list is the same for the whole town, so housingDaily builds it once and hands it to each
 * home. Closed firms and kinds without an effect on mood are left out.
 */
export function nuisanceSources({ firms, mine }: SimState): NuisanceSource[] {
  const sources: NuisanceSource[] = [];
  const add = (kind: string, at: Readonly<Point>) => {
    const impact = impactOf(kind);
    if (impact?.mood) sources.push({ at, mood: impact.mood, r: impact.r });
  };
  // The coal mine counts once, at its pit, and only while it digs.
  for (const firm of Object.values(firms)) if (!firm.closed && firm.id !== coalMine.id) add(firm.use, firm.center);
  if (mine.status === "operating") add(coalMine.id, [coalMine.cx, coalMine.cz]);
  return sources;
}

/** 0.7 to 1.35. */
export function locationFactor(
  ctx: SimContext,
  homeId: string,
  x: number,
  z: number,
  sources: readonly NuisanceSource[] = nuisanceSources(ctx.S),
): number {
  const lot = lotById.get(homeId);
  let factor = 1;
  for (const { at, mood, r } of sources) {
    const distance = planeLength(x - at[0], z - at[1]);
    // The effect fades evenly with distance: a mood of -0.1 with an r of 100 takes off 0.075 at 25
    // metres and nothing from 100 on. Several sources add up.
    if (distance < r) factor += mood * (1 - distance / r);
  }
  if ((buildingById.get(homeId) ?? lot)?.district === "shores") {
    // With a sea quality of 1, a shoreDistance of -20 or more adds the full 0.18, -65 adds 0.09,
    // and -110 or less adds nothing. A quality of 0 halves the bonus.
    factor += 0.18 * (1 - clamp01((-shoreDistance(x, z) - 20) / 90)) * (0.5 + 0.5 * ctx.S.sea.quality);
  }
  // One bonus for either condition: a home in the park and near its gate does not get it twice.
  if (inRect(namedAreas.park, x, z) || planeLength(x - parkGate[0], z - parkGate[1]) < 70) factor += 0.05;
  if (lot?.flood) factor -= 0.06;
  if (ellipseRadius(lakeside, x, z) < 1) factor += 0.04;
  return clamp(factor, 0.7, 1.35);
}

/**
 * The value is worked out from the base afresh each day, so the factors never compound. What
 * carries over from yesterday is the smoothed aqi.
 */
export function revalueHome(ctx: SimContext, homeId: string, home: Home, sources: readonly NuisanceSource[]): void {
  const { S: state } = ctx;
  const [x, z] = rectCentre(buildingById.get(homeId) ?? lotDef(homeId));
  // A cell that reads 0 counts as 40, which costs the home nothing.
  const aqi = state.grids.aqiDay[cellIndex(x, z)] || 40;
  // The first reading is taken whole; later ones move the mean by a fifth. From 40, one day at 215
  // gives 75, so a single smoggy day does limited harm.
  home.aqi = home.aqi === undefined ? aqi : 0.8 * home.aqi + 0.2 * aqi;
  // Air of 45 or better costs nothing, and from 215 on the loss stays at 38 percent.
  const air = 1 - 0.38 * clamp01((home.aqi - 45) / 170);
  const neglect = buildingStatus(state, homeId) === "abandoned" ? 0.55 : 1;
  const isNear = (pit: PitMine) => planeLength(x - pit.cx, z - pit.cz) < 90;
  // The mineral pit makes dust whatever the state of the coal mine, while the coal pit counts only
  // when operating. Near both, the tenth is still taken off once.
  const dust = isNear(mineralPit) || (state.mine.status === "operating" && isNear(coalMine)) ? 0.9 : 1;
  const location = locationFactor(ctx, homeId, x, z, sources);
  home.value = Math.round(home.base * state.housing.index * air * neglect * dust * location);
}
