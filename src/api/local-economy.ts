// The valley's own trades and their slow stories: AI, heating, timber and ore; rents, pensions, grand houses, the
// park, research and electronic waste. Money is in dollars, and every `hist` holds the last 60 days, oldest first.

export interface LocalEconomyApi {
  /** Live. */
  readonly ai: Readonly<AiState>;
  /** Live; null before the first midnight. */
  readonly heating: Readonly<HeatingState> | null;
  /** Live. */
  readonly logging: Readonly<LoggingState>;
  /** Live. */
  readonly westridge: Readonly<MineralPitState>;
  readonly economy: EconomyView;
}

/** How far the town has taken to AI assistants. */
export interface AiState {
  /** The share of people open to one, and a day's subscription. */
  adoption: number;
  price: number;
  subscribers: number;
  /** The share of work done with AI tools, and the workers that this stands for. */
  biz: number;
  bizWorkers: number;
  /** The town's load on the data centre, and the workers' part of it. */
  localMW: number;
  bizMW: number;
  /** Computers in town. */
  pcs: number;
  pcsSoldToday: number;
  /** Rounds of job cuts so far. */
  cutStep: number;
  /** Of `subscribers`. */
  hist: number[];
}

export interface HeatingState {
  /** 0 on a mild day, 1 at freezing. */
  need: number;
  /** The share of homes that burn wood. */
  woodShare: number;
  /** Burnt yesterday, and the price of one. */
  firewoodLogs: number;
  firewoodPrice: number;
  woodHomes: number;
  elecHomes: number;
  /** Of `need`. */
  hist: number[];
  /** A cold snap is under way. */
  snap: boolean;
}

/** The timber company's work in the woods. */
export interface LoggingState {
  status: string;
  treesCutTotal: number;
  perDay: number;
  stock: number;
  /** The trees that it may cut, and those of them that stand. */
  forest0: number;
  forestLeft: number;
  /** How far it has worked through its grid cells. */
  cellIdx: number;
  /** The price of lumber; 1 is normal. */
  lumberIndex?: number;
  boom?: boolean;
  /** Trees wanted in a day, smoothed. */
  woodDemand?: number;
  /** By grid cell, how far it has lowered the vegetation cap. */
  capCut?: Record<string, number>;
  /** It has leased the forestry hills. */
  leased?: boolean;
  /** Its second saw line works. */
  line2?: boolean;
  /** Its crews replant what they cut. */
  replant?: boolean;
  /** It has cut its last stand. */
  exhausted?: boolean;
}

/** The open mineral pit. */
export interface MineralPitState {
  name: string;
  status: string;
  /** The pit's size, 1 to 4. */
  stage: number;
  /** Tonnes a day, and in all. */
  outputTPD: number;
  cumTonnes: number;
  /** How full the tailings pond is, 0 to 1. */
  tailings: number;
  leak: boolean;
  leakDay: number;
  /** The part of a truckload that waits at the gate. */
  truckAcc: number;
  /** The old silver mine is worked too. */
  silverKing?: boolean;
}

/** The company that lets the apartments. */
export interface LandlordState {
  /** Rents against normal, 0.8 to 1.35. */
  rentF: number;
  /** The share of full upkeep that it pays, and the state of its buildings; both at most 1. */
  upkeepF: number;
  condition: number;
  /** The share of places that are empty. */
  vacancy: number;
  /** Flats. */
  units: number;
  /** Of `rentF`. */
  hist: number[];
}

export interface PensionState {
  paidToday: number;
  retirees: number;
  /** Closed firms whose retirees have lost most of their pensions. */
  cutFirms: string[];
}

export interface TimberState {
  /** The run of days with dear lumber. */
  highDays: number;
  /** The second saw line works; or the days left of its installation. */
  line2: boolean;
  line2Build: number;
  /** The forestry hills are leased, and the trees that stood in them. */
  leased: boolean;
  forestry0: number;
  /** The mill has been cut back for want of timber. */
  exhaustedShrink: boolean;
}

/** Who has one of the two grand houses, or what is asked for it. */
export interface HouseSale {
  status: "sold" | "forsale";
  /** Its worth to its old owner, and the asking price. */
  cost: number;
  price: number;
  listedDay: number;
  /** A surname, or "an out-of-town buyer". */
  buyer: string;
  /** The key of the industrialist who owns it. */
  villain: string | null;
  soldPrice: number;
  soldDay?: number;
}

export interface ParkState {
  /** Its eastern edge is safe from the pit. */
  protected: boolean;
  /** Today's visitors, and what they spent in town. */
  hikers: number;
  spend: number;
}

export type TechFirmId = "factory" | "lumen" | "datacenter";
export type ProductVerdict = "hit" | "steady" | "flop";

export interface ProductLaunch {
  day: number;
  name: string;
  verdict: ProductVerdict;
  spent: number;
  viaLab: boolean;
}

export interface ProductResearch {
  /** 0 to 1. */
  progress: number;
  /** Contracted to the research lab. */
  viaLab: boolean;
  started: number;
  spent: number;
}

/** A firm's newest product. */
export interface ProductLine {
  /** From 1. */
  gen: number;
  name: string;
  launchDay: number;
  /** 0.1 to 1.2. */
  quality: number;
  /** How much its launch lifts demand. */
  hype: number;
  verdict: ProductVerdict;
  /** The work on the next generation. */
  rd: ProductResearch | null;
  /** The last twelve. */
  launches: ProductLaunch[];
}

/** Less cooling power at the data centre, cleaner leaching at the pit, efficient homes. */
export type GreenKind = "pue" | "cleanExtraction" | "homeEff";

export interface GreenTech {
  /** The one that runs, with its days left. */
  program: { kind: GreenKind; days: number; started: number } | null;
  done: GreenKind[];
  /** The day on which the council last voted on one. */
  lastDay?: number;
}

/** The lab's work on drought-hardy seed. */
export interface SeedProgramme {
  status: "none" | "running" | "done";
  progress: number;
}

export type LabStatus = "none" | "building" | "open";

/** Discarded computers, in units. */
export interface EwasteState {
  stock: number;
  today: number;
  recycled: number;
  landfilled: number;
  shipped: number;
  hist: number[];
}

export interface ProductView extends Pick<ProductLine, "name" | "gen" | "launchDay" | "verdict" | "quality"> {
  /** What it does to the firm's demand today; 1 is nothing. */
  mult: number;
  rd: Pick<ProductResearch, "progress" | "viaLab"> | null;
  launches: ProductLaunch[];
}

export interface EconomyView {
  landlord: LandlordState & { open: boolean };
  pension: PensionState;
  timber: TimberState;
  mansion: HouseSale;
  ridgecrest: HouseSale | null;
  park: ParkState;
  products: Record<TechFirmId, ProductView>;
  lab: { status: LabStatus };
  green: Pick<GreenTech, "program" | "done">;
  ag: SeedProgramme;
  /** The farm stand sells drought-hardy seed. */
  hardySeeds: boolean;
  ewaste: EwasteState;
}
