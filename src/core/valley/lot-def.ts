// What the plan says about one lot. What stands on it at a given time is the town's state, kept under the same id.

import type { Point, Rect } from "../geometry";

export type LotZone = "res" | "com" | "civic" | "ind";

// The tables that need a row for each use are keyed by these types, so the compiler names what a new use lacks.
export type HomeUse = "apartment" | "cabin" | "complex" | "home" | "mansion" | "townhouse" | "trailer";
/** The businesses that open and close by themselves. */
// biome-ignore format: table
export type BusinessUse =
  | "baittackle" | "bakery" | "bar" | "brewery" | "cafe" | "campground" | "charters" | "dealership" | "diner"
  | "feedstore" | "fishmarket" | "florist" | "gas" | "grocery" | "hardware" | "hotel" | "huntstore" | "icecream"
  | "icehouse" | "installer" | "lodge" | "motel" | "nursery" | "officepark" | "orchard" | "pharmacy" | "seafood"
  | "skilodge" | "stripmall" | "surfshop" | "trashco";
/** The works that need a permit. */
export type IndustryUse = "battery" | "cannery" | "cement" | "chemical" | "landfill" | "recycling";
/** What the council proposes as the town grows. */
export type CivicUse = "firestation" | "library" | "police";
/** Those with a story and rules of their own. */
// biome-ignore format: table
export type SingleUse =
  | "cemetery" | "datahall" | "funeral" | "minefill" | "newspaper" | "research" | "school" | "silvermine";

export type LotUse = HomeUse | BusinessUse | IndustryUse | CivicUse | SingleUse;

export type District = "east" | "lake" | "west" | "park" | "shores" | "mountain" | "wild" | "eastfield" | "westridge";

export type WildPlace = "tamarack" | "ridge" | "north" | "forestry" | "marsh" | "park" | "beach";

export interface LotDef extends Rect {
  id: string;
  /** The road group that opens when the lot is approved; null on a road that is always open. */
  area: string | null;
  zone: LotZone;
  /** What may be built. The first use of a residential lot is its kind of housing. */
  uses: readonly LotUse[];
  /** The cell outside the rectangle, in front of the entrance. */
  door: Point;
  /** Residents of the housing built there. */
  capacity?: number;
  /** Of the building, in cells. */
  height: number;
  /** For place names; the core of the town has none. */
  district?: District;
  /** The one use that the lot is kept for: it stays out of the general pools. */
  reserved?: LotUse;
  /** What is built on it when a new town is founded. */
  start?: LotUse;
  /** It lies on the lakeshore floodplain. */
  flood?: true;
  /** A shop lot that the town considers only once its area is open. */
  afterHomes?: true;
  /** The wild place that it lies in. Ordinary commercial growth skips such lots. */
  wild?: WildPlace;
  /** The y of the ground of a lot in the hills. */
  level?: number;
  /** The terrain has a terrace at `level` around it. */
  shelf?: true;
  /** Pines are planted around it when it is built. */
  screen?: true;
  /** The ski lodge's run. */
  run?: Rect;
  /** The data hall's water intake, from inside the alpine lake to the hall. */
  intake?: readonly Point[];
  /** Where the data hall lets out its warm water. */
  outfall?: Point;
}

/** Where a lot lies, as the tables write it: x from and to, z from and to. */
export type LotSpan = readonly [x0: number, x1: number, z0: number, z1: number];

/** A row of the lot tables. Unless `more` says otherwise, the lot is 6 high and on a road that is always open. */
export function lotRow(
  id: string,
  zone: LotZone,
  uses: readonly LotUse[],
  [x0, x1, z0, z1]: LotSpan,
  door: Point,
  more: Partial<LotDef> = {},
): LotDef {
  return { id, area: null, zone, uses, x0, z0, x1, z1, door, height: 6, ...more };
}

/** A row for one house of 8 x 8. */
export function homeRow(id: string, x0: number, z0: number, door: Point): LotDef {
  return lotRow(id, "res", ["home"], [x0, x0 + 8, z0, z0 + 8], door, { capacity: 3 });
}

/** The rows, each with the fields that they have in common. */
export function sharing(common: Partial<LotDef>, rows: readonly LotDef[]): LotDef[] {
  return rows.map((row) => ({ ...row, ...common }));
}
