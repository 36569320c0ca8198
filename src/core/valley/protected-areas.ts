// Whose land a point lies on as the hunting law sees it, and which of the wild places are closed to hunters.

import { inRect } from "../geometry";
import { farmLayout, namedAreas } from "./layout";

export type LandClass = "park" | "farm" | "wild";

/** The places that the council can protect, by the names that they then bear. */
export const reserveNames = { ridge: "the Northwest Ridge Wilderness", marsh: "the Marsh Park", beach: "Turtle Beach" };

export function landClassAt(x: number, z: number): LandClass {
  if (inRect(namedAreas.park, x, z)) return "park";
  return inRect(farmLayout.bounds, x, z) ? "farm" : "wild";
}

/** `where` is a land class and `place` a wild region. Null where hunting is allowed. */
export function protectedAreaName(
  protect: Readonly<Record<keyof typeof reserveNames, boolean>>,
  where?: string,
  place?: string | null,
): string | null {
  if (where === "park") return namedAreas.park.name;
  if (place === "marsh" && protect.marsh) return reserveNames.marsh;
  if (place === "beach" && protect.beach) return reserveNames.beach;
  return (place === "ridge" || place === "tamarack") && protect.ridge ? reserveNames.ridge : null;
}
