// One point on each of the valley's waters, for the map and its pins.

import { rectCentre } from "../geometry";
import {
  alpineLake,
  beachArea,
  beaverPond,
  creeks,
  farmPond,
  inflowRiver,
  marshArea,
  outflowRiver,
  townLake,
} from "../valley/layout";
import { harborWaterRect } from "./classify-water";
import type { WaterKind } from "./waters";

/**
 * A pin on the map, placed by x and z alone, with no height. `type` is also the key by which
 * `namedWaterByType` finds it, so two landmarks of one type would hide the later one from that
 * lookup.
 */
export interface WaterLandmark {
  /**
   * "marsh" is allowed beside the `WaterKind` values so that Southfork Marsh can have a pin like
   * the others.
   */
  type: WaterKind | "marsh";
  name: string;
  x: number;
  z: number;
}

/**
 * Builds a new list from the valley's layout on each call, so a caller may sort or change its copy
 * without touching anyone else's. Not every `WaterKind` has an entry: "offshore", where Big Blue
 * bites, has none, and a caller must be ready for that.
 */
export function namedWaters(): WaterLandmark[] {
  // Takes the first two numbers of a point as x and z and drops what follows, so a course point
  // that carries more than a position can be passed as it is. An undefined point would throw here,
  // in the destructuring.
  const at = (type: WaterLandmark["type"], name: string, [x, z]: readonly number[]) => ({ type, name, x, z });
  // Picks an actual point of the course, not an average, because the average of a winding course
  // can fall on dry land. Five points give index 2, and four also give index 2, the later of the
  // two in the middle. An empty list gives undefined, which `at` cannot take.
  const middle = <Entry>(points: readonly Entry[]) => points[Math.floor(points.length / 2)];
  // The creeks are found by id and not by position, so their order in the layout is free. Either
  // may come back undefined, and the list below has a fallback for each: Pine Creek takes the
  // second point of the inflow river, and Tamarack Creek takes 0, 0, which it also does if its
  // course has fewer than six points.
  const [pine, tamarack] = ["pine", "tamarack"].map((id) => creeks.find((creek) => creek.id === id));
  // Ponds and lakes use their own centres, flowing waters a point of their course, and the marsh
  // and harbor the centre of their rectangle. The beach mixes two rules: its x is the rectangle's
  // centre, but its z is 6 past `z0`, so the pin keeps to that edge however deep the beach is.
  // Each type occurs once, which the lookup by type relies on.
  return [
    at("pond", "Farm pond", [farmPond.cx, farmPond.cz]),
    at("lake", "Dazediraz Lake", [townLake.cx, townLake.cz]),
    at("river", "Dazediraz River", middle(outflowRiver.points)),
    at("creek", "Pine Creek", pine ? middle(pine.points) : inflowRiver.points[1]),
    at("alpine", "Tamarack Lake", [alpineLake.cx, alpineLake.cz]),
    at("mtcreek", "Tamarack Creek", tamarack?.points[5] ?? [0, 0]),
    at("beaver", "The beaver pond", [beaverPond.cx, beaverPond.cz]),
    at("marsh", "Southfork Marsh", rectCentre(marshArea)),
    at("harbor", "The harbor", rectCentre(harborWaterRect)),
    at("surf", "Cedar Hollow Beach", [rectCentre(beachArea)[0], beachArea.z0 + 6]),
  ];
}

/**
 * Takes a plain string or undefined, so a caller can pass on a water it has not checked.
 * Undefined, an unknown word and a water without a landmark all give undefined.
 */
export function namedWaterByType(type: string | undefined): WaterLandmark | undefined {
  // Rebuilds the whole list for each lookup and returns the first exact match. With ten entries
  // that costs little, but a loop over many types does better to call `namedWaters` once and
  // search the result.
  return namedWaters().find((water) => water.type === type);
}
