// The records of hunting and of the wild lands: the ridge with Tamarack Lake, the beaver pond, the marsh and the
// turtle beach. A day or a year of 0 means "never".

import type {
  HuntDraw,
  HuntTally,
  MineFillState,
  TamarackState,
  TrophyEntry,
  TrophyKind,
  ValleyRecord,
  WildPopulations,
  WildProtections,
  WildTally,
} from "../../api/wild";

export interface WildRecords {
  hunt: HuntState;
  wild: WildState;
}

export interface HuntState {
  v: number;
  /** The deer tags of the year `quotaYear`, and those that nobody has taken yet. */
  quota: number;
  tagsLeft: number;
  quotaYear: number;
  /** The fraction of a deer that other hunters have taken towards the next whole one. */
  killAcc: number;
  /** The town's hunters out today, and the dollars that they spend at the hunting store. */
  hunters: number;
  spend: number;
  /** Hunters from out of town: today, and on each of the last 28 days. */
  visitors: number;
  visitHist: number[];
  /** Known from the first midnight on. */
  draw?: HuntDraw;
  /** Today's chance that a townsperson poaches. */
  pressure: number;
  /** The national park's deer and the wild turkeys; 1 is healthy. */
  parkHerd: number;
  turkeys: number;
  /** The day of each of the player's kills in the last 14 days, and of anybody's poaching in the last 28. */
  kills: number[];
  poachLog: number[];
  poachTotal: number;
  /** The forestry hills are public hunting grounds, since this day. */
  grounds: boolean;
  groundsDay: number;
  /** The lot of the police station. */
  police: string | null;
  poacher: TownPoacher | null;
  /** Since when there has been a hunting store without a break. */
  storeDay: number;
  /** The year of the last autumn news about visiting hunters. */
  newsYear: number;
  records: Record<TrophyKind, ValleyRecord>;
  player: HuntPlayer;
}

/** A citizen who poaches in the park and has not been caught, from `day` through `until`. */
export interface TownPoacher {
  cid: number;
  day: number;
  until: number;
}

export interface HuntPlayer {
  /** The year of the hunting licence. */
  licence: number;
  /** Deer tags carried, at most two. */
  tags: number;
  /** The days on which the licence, and the rifle, are given back. */
  suspended: number;
  impound: number;
  /** The last day of the crop-damage permit. */
  cropPermit: number;
  /** There is only ever one warning; an offence is one that was fined. */
  warnings: number;
  offences: number;
  tally: HuntTally;
  /** The best eight of each kind, best first. */
  trophies: Record<TrophyKind, TrophyEntry[]>;
  /** Illegal kills, seen or not. */
  poached: number;
  arrests: number;
  /** Dollars paid in all. */
  fines: number;
}

export interface WildState extends WildPopulations {
  v: number;
  protect: WildProtections;
  /** How much of the dam stands, the day of its last breach, and how many storms broke it. */
  beaver: { dam: number; breachDay: number; breaches: number };
  tamarack: TamarackState;
  /** Turtle nests of the summer of `nestYear`, and those dug up. */
  nests: number;
  nestYear: number;
  eggPoach: number;
  /** The last hatch night: how many reached the sea, and which share that was. */
  hatchDay: number;
  hatched: number;
  hatchSurvival: number;
  /** Today's pools of visitors: to the mountains, to the hatching turtles, to the marsh's birds. */
  pool: number;
  hatchWatch: number;
  birding: number;
  /** Beds in holiday cabins. */
  cabinBeds: number;
  /** The days on which the data hall opened, and on which the ski area raised the cabins' value. */
  hallC: number;
  skiCabins: number;
  /** By plot key, the first day on which the plot may be proposed again. */
  cool: Record<string, number>;
  /** The last night on which a cougar came for the herd. */
  calfDay: number;
  cougarSeen: number;
  /** The day on which each piece of news that is told once, or only now and then, was last told. */
  flags: Record<string, number>;
  minefill: MineFillState;
  /** What seeps from the old mine into Tamarack Creek, 0 to 2. */
  leach: number;
  /** The region's smoothed demand for ore, the days on end that it was low, and how often the mine was shut. */
  oreDemand?: number;
  oreLow?: number;
  mineShut?: number;
  player: WildPlayer;
}

export interface WildPlayer {
  /** The year and day of the entry in the goat draw. */
  goatApp: number;
  goatAppDay: number;
  /** The years in which the draw was made, a tag was won, and a goat was taken. */
  goatDrawn?: number;
  goatTag: number;
  goatTaken: number;
  /** At most two. */
  gatorTags: number;
  /** The year of the trapping licence. */
  trap: number;
  /** The last day of the problem-cougar permit. */
  cougarPermit: number;
  /** The day of the one warning for picking in the marsh park. */
  orchidWarn: number;
  tally: WildTally;
  /** Orchids picked. */
  orchids: number;
}

/** Tons. */
export const mineFillCapacity = 3000;
/** From this level the dam holds the pond. */
export const damHolds = 0.5;

export function newHuntState(records: HuntState["records"]): HuntState {
  // biome-ignore format: table
  return {
    v: 2, quota: 0, tagsLeft: 0, quotaYear: 0, killAcc: 0, hunters: 0, spend: 0, visitors: 0, visitHist: [],
    pressure: 0, parkHerd: 1, turkeys: 0.9, kills: [], poachLog: [], poachTotal: 0, grounds: false, groundsDay: 0,
    police: null, poacher: null, storeDay: 0, newsYear: 0, records,
    player: {
      licence: 0, tags: 0, suspended: 0, cropPermit: 0, warnings: 0, offences: 0, impound: 0,
      tally: { deer: 0, buck: 0, rabbit: 0, turkey: 0 },
      trophies: { buck: [], bear: [], cougar: [] },
      poached: 0, arrests: 0, fines: 0,
    },
  };
}

export function newWildState(): WildState {
  // biome-ignore format: table
  return {
    v: 1, goats: 1, cougars: 0.55, gators: 0.8, beavers: 1, turtles: 1, orchids: 1, bears: 0.6,
    protect: { ridge: false, marsh: false, beach: false },
    beaver: { dam: 1, breachDay: 0, breaches: 0 },
    tamarack: { warm: 0, quality: 1 },
    nests: 0, nestYear: 0, hatchDay: 0, hatched: 0, hatchSurvival: 0, eggPoach: 0,
    pool: 0, hatchWatch: 0, birding: 0, hallC: 0, cool: {}, calfDay: 0, cougarSeen: 0, flags: {},
    minefill: {
      open: false, fill: 0, cap: mineFillCapacity, firm: null, openedDay: 0, closedUntil: 0, blown: 0, blowDay: 0,
    },
    leach: 0, cabinBeds: 0, skiCabins: 0,
    player: {
      goatApp: 0, goatAppDay: 0, goatTag: 0, goatTaken: 0, gatorTags: 0, trap: 0, cougarPermit: 0, orchidWarn: 0,
      tally: { goat: 0, gator: 0, beaver: 0, cougar: 0, bear: 0 },
      orchids: 0,
    },
  };
}
