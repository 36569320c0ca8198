// The sea and its visitors, the town's trash, the coal mine, and the trucks on the valley's roads.

import type { Point } from "../core/geometry";

export interface SimCoast {
  readonly sea: SeaView;
  readonly tourism: TourismView;
  /** Reports a catch at sea, of at most 5000 kg. */
  seaCatch(kg: number): void;
  readonly trash: TrashView;
  readonly mine: MineView;
  /** The valley's own trucks, then the regional ones. */
  trucks(): readonly TruckView[];
}

export interface SeaView {
  chem: number;
  nutrients: number;
  /** 0 to 1. */
  algae: number;
  /** Degrees Celsius. */
  temp: number;
  /** 0 to 1. */
  quality: number;
  /** The stock; 1 is normal. */
  fish: number;
  closedBeach: boolean;
  /** The last 60 days. */
  fishHist: number[];
  qualityHist: number[];
}

/** The areas in which tourists spend their money. */
export type TourismPool = "shores" | "park" | "east" | "mountain";

export interface TourismView {
  /** Today's visitors, those of them who stay the night, and the beds that there are. */
  visitors: number;
  overnight: number;
  beds: number;
  /** How well the beach, the park and the air draw; 1 is normal. */
  beachF: number;
  parkF: number;
  airF: number;
  /** The valley's name as a destination; it follows those three slowly. */
  reputation: number;
  /** Dollars a day. */
  pool: Record<TourismPool, number>;
  /** The visitors of the last 60 days. */
  hist: number[];
}

export interface LandfillSite {
  /** Tons in it, and tons that its cells hold. */
  fill: number;
  cap: number;
  cells: number;
  capped?: boolean;
}

export interface TrashDay {
  day: number;
  /** Dollars a ton. */
  rate: number;
  /** In percent; null without a landfill. */
  full: number | null;
  tons: number;
}

/** The waste service; its `fill`, `cap` and `cells` are those of the landfill in use. */
export interface TrashView extends LandfillSite {
  /** Dollars a ton, and that as a multiple of the base rate. */
  rate: number;
  mult: number;
  /** Who picks the trash up. */
  hauler: string;
  /** The name of the landfill in use, and its firm's id. */
  landfill: string | null;
  landfillLot: string | null;
  /** 0 to 1; null without a landfill. */
  full: number | null;
  /** The old mine, once it has been opened as a landfill. */
  mine: { fill: number; cap: number; open: boolean; closedUntil: number } | null;
  /** The day on which the cell that is being dug opens; else 0. */
  newCell: number;
  /** The lot of the last landfill used, and the sites before it by lot id. */
  siteId: string | null;
  sites: Record<string, LandfillSite | undefined>;
  /** The recycling plant's name. */
  recycler: string | null;
  /** Yesterday's tons, and those of them that were recycled. */
  tons: number;
  recycled: number;
  /** What was charged for yesterday's pickup. */
  fees: number;
  /** The last 60 days. */
  hist: readonly TrashDay[];
}

export type MineStatus = "none" | "proposed" | "approved" | "building" | "operating" | "closed";

/** The coal mine in the north woods. Coal is counted in tonnes. */
export interface MineView {
  status: MineStatus;
  /** The pit's size, 0 to 4, and its radius in metres. */
  stage: number;
  pitRadius: number;
  name: string;
  /** Dug yesterday, waiting at the mine, and dug in all. */
  outputTPD: number;
  stockpile: number;
  cumTonnes: number;
  trucksPerDay: number;
  workers: number;
  jobs: number;
  /** Of the construction, 0 to 1. */
  progress: number;
}

/** A truck on the valley's roads. */
export interface TruckView {
  id: number;
  kind: "haul" | "delivery" | "ore" | "logs" | "regional";
  loaded: boolean;
  /** The same array for the whole trip: traffic knows a trip by it. */
  route: readonly Point[];
  /** Total game hours. */
  routeStart: number;
  routeEnd: number;
}
