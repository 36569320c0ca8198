// What the town tells of its lake, its plants and its animals.

/** What enters and leaves the lake, in percent of its volume a day. */
export type LakeFlows = Record<"inflow" | "evap" | "plant" | "datacenter" | "town" | "factory" | "spill", number>;
/** Who uses the water, in megalitres a day. */
export type WaterUse = Record<"plant" | "datacenter" | "town" | "factory" | "irrigation", number>;

export interface HydroView {
  /** The lake's volume in percent of normal. */
  lakePct: number;
  /** Metres above the normal level. */
  lakeLevelM: number;
  lakeTemp: number;
  /** 0 to 1. */
  algae: number;
  /** 0 to 5. */
  nutrients: number;
  /** Mean soil moisture of the land, 0 to 1. */
  soilMean: number;
  /** The inflow, in percent of the lake a day. */
  riverFlow: number;
  flows: Readonly<LakeFlows>;
  use: Readonly<WaterUse>;
}

/** Cover and yields are 1 when normal. */
export interface EcologyView {
  forestCover: number;
  cropYield: number;
  regionalYield: number;
  worldYield: number;
  playerTrees: number;
  fireCells: number;
  fireRisk: number;
}

export type WildlifeSpecies = "deer" | "rabbits" | "birds" | "butterflies" | "bees" | "fish";
export type PerSpecies<Value> = Record<WildlifeSpecies, Value>;

/** What the valley offered its animals yesterday. */
export interface Habitat {
  forest: number;
  meadow: number;
  aqi: number;
  /** The population that each species could reach. */
  K: PerSpecies<number>;
}

/** Each species' population; 1 is normal. */
export interface WildlifeView extends PerSpecies<number> {
  /** The change over a week, as a fraction. */
  trend: PerSpecies<number>;
  habitat: Habitat | null;
}

export type TreeCutCause = "timberline" | "player" | "construction" | "mine";
export type TreesByArea = Record<"park" | "forestry" | "timberline" | "farm" | "other", number>;

export interface TreesView {
  total: number;
  /** The total at the start. */
  total0: number;
  /** Trees gained over a week. */
  trend7: number;
  /** What the trees take up and give off in a day, in kg. */
  co2Day: number;
  o2Day: number;
  /** Null before the first midnight. */
  byArea: TreesByArea | null;
  cut: Record<TreeCutCause, number>;
  planted: number;
  regrown: number;
  stumps: number;
  /** Growth days since the start. */
  grow: number;
  /** The last daily totals. */
  hist: number[];
}

/** How far cut trees have come back: stage 0 is a stump, 3 a grown tree. */
export interface RegrowthView {
  stumps: [x: number, z: number, stage: number][];
  /** The stage of each loggable tree, or 4 for one that was never cut. */
  log: number[];
}
