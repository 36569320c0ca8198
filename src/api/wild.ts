// Hunting and the wild lands as the town keeps them: papers, kills, trophies, herds and what is protected.

export interface SimWild {
  /** Reading it sets the year's deer quota, if nothing has yet. */
  readonly hunt: HuntView;
  huntOp: HuntOp;
  readonly wild: WildView;
  wildOp: WildOp;
}

/** Whatever it does not know is answered with `ok` false. */
export interface HuntOp {
  (op: "buy", args: { what: string; n?: number }): HuntPurchase;
  /** Also takes the special game. */
  (op: "kill", args: KillReport): KillOutcome;
  /** Has a message only when the permit is new. */
  (op: "cropPermit"): { ok: boolean; msg?: string };
  /** The choice is "report" or "clear"; anything else lets the poacher go. */
  (op: "poacher", args: { cid: number; choice: string }): PoacherReply;
}

/** Whatever it does not know is answered with `ok` false. */
export interface WildOp {
  (op: "kill", args: KillReport): KillOutcome;
  (op: "buy", args: { what: string }): WildPurchase;
  (op: "cougarPermit"): { ok: boolean; msg: string };
  /** Picks a marsh orchid in a wild region. */
  (op: "pick", args: { place: string | null }): PickResult;
  /** Breaks so many blocks out of the beaver dam, and answers how much of it stands, 0 to 1. */
  (op: "dam", args: { n: number }): { ok: boolean; dam?: number };
}

export type CommonGame = "deer" | "rabbit" | "turkey";
/** The animals that the wild lands keep count of, rather than the hunting office. */
export type SpecialGame = "goat" | "gator" | "beaver" | "cougar" | "bear" | "turtle";

export interface KillReport {
  animal: CommonGame | SpecialGame;
  buck?: boolean;
  /** A buck's antler points and score; the score is worked out when it is missing. */
  points?: number;
  score?: number;
  kg?: number;
  /** In the national park, on the player's farm, or anywhere else. */
  where?: "park" | "farm" | "wild";
  /** The wild region, such as "marsh". */
  place?: string | null;
  /** Who saw it. */
  witness?: "warden" | "hunter" | "people" | null;
}

export interface KillOutcome {
  /** False only for an animal that is no game. */
  ok: boolean;
  legal?: boolean;
  msg?: string | null;
  /** A trophy that beats the player's best, and the valley's record. */
  best?: boolean;
  record?: boolean;
  /** What made it poaching, as a phrase: "without a deer tag". */
  why?: string;
  caught?: boolean;
  /** The warden only warned. */
  warn?: boolean;
  /** The animal is taken away. */
  confiscate?: boolean;
  /** Dollars. */
  fine?: number;
  arrest?: boolean;
  /** The lot of the station whose cells wait. */
  policeLot?: string;
}

export type WildPurchase = { ok: true; msg: string; cost: number } | { ok: false; msg: string };
/** The caller adds `give` to the player's things. */
export type HuntPurchase =
  | { ok: true; msg: string; cost: number; give: { rifle: number } | { ammo: number } | null }
  | { ok: false; msg: string };

export interface PoacherReply {
  ok: boolean;
  /** What the poacher says. */
  lines: string[];
  note?: string;
}

/** What comes of picking a protected flower. */
export interface PickResult {
  ok: boolean;
  legal: boolean;
  warn?: boolean;
  confiscate?: boolean;
  msg?: string;
  /** Dollars. */
  fine?: number;
}

export type TrophyKind = "buck" | "bear" | "cougar";

/** Bucks rank by their score, which only they have, and the others by weight. */
export interface TrophyMeasure {
  kg: number;
  score?: number;
  points?: number;
}

export interface TrophyEntry extends TrophyMeasure {
  day: number;
  year: number;
}

export interface ValleyRecord extends TrophyMeasure {
  who: string;
  /** An old-timer's calendar year, or the player's "Year 3". */
  year: number | string;
  day?: number;
  player?: boolean;
}

/** The factors behind the day's visiting hunters; 1 is as good as usual. */
export type HuntDraw = Record<"game" | "woods" | "land" | "poached" | "shotOut", number>;
/** Legal kills; a buck also counts as a deer. */
export type HuntTally = Record<CommonGame | "buck", number>;
export type WildTally = Record<Exclude<SpecialGame, "turtle">, number>;

export type ProtectablePlace = "ridge" | "marsh" | "beach";
/** The wilderness designations in force. */
export type WildProtections = Record<ProtectablePlace, boolean>;

export interface HuntView {
  season: number;
  day: number;
  /** `owner` is its chief; `yours` says that the player owns it. */
  store: { id: string; name: string; owner: string | null; yours: boolean } | null;
  /** Dollars; ammunition comes in boxes of 20. */
  prices: Readonly<Record<"rifle" | "ammo" | "licence" | "tag", number>>;

  /** Valid today. */
  licence: boolean;
  cropPermit: boolean;
  /** Days until the licence, and the rifle, are given back. */
  suspended: number;
  impounded: number;
  /** The deer tags that the player carries, those still to be had, and the year's. */
  tags: number;
  tagsLeft: number;
  quota: number;

  tally: HuntTally;
  /** The best five of each kind, best first. */
  trophies: Record<TrophyKind, TrophyEntry[]>;
  records: Record<TrophyKind, ValleyRecord>;
  /** A buck of this score is one for the wall. */
  trophyScore: number;
  warnings: number;
  offences: number;
  poached: number;
  arrests: number;
  /** Dollars paid in all. */
  fines: number;

  /** Populations; 1 is normal. */
  deer: number;
  rabbits: number;
  parkHerd: number;
  turkeys: number;
  /** Out today: from the town, and from elsewhere. */
  hunters: number;
  visitors: number;
  /** The visitors of the last 28 days, oldest first. */
  visitHist: number[];
  /** Null before the first midnight. */
  draw: HuntDraw | null;

  /** The forestry hills are public hunting grounds. */
  grounds: boolean;
  police: boolean;
  policeLot: string | null;
  protect: WildProtections;
  /** The id of a citizen who is poaching in the park. */
  poacher: number | null;
}

/** The landfill in the old silver mine. */
export interface MineFillState {
  /** It takes trash today. */
  open: boolean;
  /** Tons in it, and tons that it takes. */
  fill: number;
  cap: number;
  /** The id of the trash company that runs it. */
  firm: string | null;
  /** 0 until it has opened. */
  openedDay: number;
  /** Closed for a cleanup until this day. */
  closedUntil: number;
  /** How often it has blown out, and on which day last. */
  blown: number;
  blowDay: number;
}

/** About 1 when healthy. */
export type WildPopulations = Record<
  "goats" | "cougars" | "bears" | "gators" | "beavers" | "turtles" | "orchids",
  number
>;

export interface TamarackState {
  /** Degrees by which the data hall warms the creek. */
  warm: number;
  /** How wild the country still is, 0.3 to 1. */
  quality: number;
}

export interface WildView extends WildPopulations {
  protect: WildProtections;
  /** How much of the beaver dam stands, 0 to 1; from a half it holds the pond. */
  dam: number;
  damUp: boolean;
  tamarack: TamarackState;

  /** Turtle nests of this summer, and those dug up. */
  nests: number;
  eggPoach: number;
  nesting: boolean;
  hatchNight: boolean;
  /** The last hatch night, and the hatchlings that reached the sea. */
  hatchDay: number;
  hatched: number;

  /** The data hall has opened; the ski area is built. */
  hallC: boolean;
  ski: boolean;
  /** Today's pool of mountain visitors. */
  pool: number;
  /** The last night on which a cougar came for the herd; 0 for never. */
  calfDay: number;
  /** What seeps from the old mine into the creek, 0 to 2. */
  leach: number;
  oreDemand: number;
  /** How often the reopened mine was shut. */
  mineShut: number;
  minefill: MineFillState;

  player: WildPapersView;
  /** Dollars. */
  prices: Readonly<Record<"goat_app" | "gator_tag" | "trap", number>>;
  /** Gators may be hunted. */
  gatorOk: boolean;
}

export interface WildPapersView {
  /** This year: entered the goat draw, saw it made, won a tag, took a goat, bought a trapping licence. */
  goatApp: boolean;
  goatDrawn: boolean;
  goatTag: boolean;
  goatTaken: boolean;
  trap: boolean;
  gatorTags: number;
  /** Days left of the problem-cougar permit. */
  cougarPermit: number;
  canCougarPermit: boolean;
  tally: WildTally;
}
