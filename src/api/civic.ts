// The player in the town's public life: civic actions, the clean-air campaign, what ties a councillor to the player,
// and the two industrialists who work against it all.

import type { Point } from "../core/geometry";
import type { FixedLook } from "../core/people/regulars";
import type { TalkRecord, TopicReply } from "./talk";

export interface SimCivic {
  readonly actions: {
    list(): readonly CivicAction[];
    /** `amount` is for the actions that take dollars. A refusal changes nothing. */
    do(id: string, amount?: number): ActionResult;
  };
  readonly civic: CivicView;
  /** Holds the scientist's first visit back until this has been called with `ready`. */
  civicIntro(ready?: boolean): void;
  /** `who` is "fischer", "clerk", "mayor" or "seat:1" to "seat:7". Null for a seat with nobody to talk to. */
  civicTalk(who: string): CivicTalk | null;
  civicTopic(who: string, topic: string): TopicReply;
  /** The caller takes the gift from the player unless it is `refused`. */
  civicGive(who: string, gift?: CivicGift): CivicGiftReply;
  readonly villains: VillainsView;
}

/** Something that the player can do now, or the reason why not. */
export interface CivicAction {
  id: string;
  group: "council" | "petition" | "community" | "farm" | "election" | "mayor";
  label: string;
  desc: string;
  /** Dollars; the default amount of an action that takes one. */
  cost: number;
  available: boolean;
  /** Empty when it is available. */
  reason: string;
  billId?: string;
  stance?: "for" | "against";
  firmId?: string;
  argType?: "amount";
  defaultArg?: number;
  minArg?: number;
}

export interface ActionResult {
  ok: boolean;
  message: string;
}

export type CivicStage = "wait" | "visit" | "townhall" | "lobby" | "regroup" | "again" | "next" | "done";

/** The bill that the campaign has in hand. */
export interface Measure {
  id: string;
  num: number;
  name: string;
}

/** A vote of the council as it was counted, before any signature. */
export interface CountedVote {
  num: number;
  name: string;
  day: number;
  votes: { name: string; yes: boolean; isPlayer: boolean }[];
  yes: number;
  no: number;
  status: "passed" | "failed";
}

export interface CivicView {
  stage: CivicStage;
  /** One line on what to do next, or empty. */
  goal: string;
  /** Where the scientist is, when she is not at her clinic. */
  fischer: "farm" | "hall" | null;
  /** The town hall is open. */
  hall: boolean;
  requiresIntro: boolean;
  invitationReady: boolean;
  visitDay: number;
  /** The council without the player. */
  members: CouncilMember[];
  playerSeat: boolean;
  mayorIsPlayer: boolean;
  measure: Measure | null;
  lastVote: CountedVote | null;
  /** The last eight. */
  promises: CivicPromise[];
}

export interface CouncilMember {
  seat: number;
  name: string;
  trust: number;
  pledged: boolean;
  fav: FavourView | null;
}

export type CivicEvent =
  | { kind: "petition"; num: number; name: string; day: number }
  | { kind: "filed"; name: string; day: number }
  /** `measure` says whether the bill is the campaign's. */
  | { kind: "vote"; vote: CountedVote; measure: boolean }
  | { kind: "broke" | "won" | "lost" | "kept"; name: string }
  | { kind: "visit" | "accepted" };

/** A councillor's conversation also has `seat`, `trust` and `fav`. */
export interface CivicTalk extends Pick<TalkRecord, "name" | "role" | "lines" | "topics"> {
  seat?: number;
  trust?: number;
  fav?: FavourView | null;
}

/** So many of an item, or one fish of `w` pounds. */
export interface CivicGift {
  item?: string;
  qty?: number;
  fish?: { species: string; w: number };
}

export interface CivicGiftReply extends TopicReply {
  /** Only for a delivery toward a favour: whether it was the last. */
  done?: boolean;
  refused?: boolean;
}

/** What lies between the player and a councillor. It is kept on the seat, and starts anew with each holder. */
export interface CouncillorTies {
  /** The name that these fields belong to. */
  who: string;
  /** 0 to 1. */
  trust: number;
  ask: LobbyAsk | null;
  /** The favour that is open, the number done, and the first day on which another may be asked. */
  fav: OpenFavour | null;
  favDone: number;
  favNext: number;
  /** Points that the next ask starts with, 0 to 1.2. */
  owed: number;
  /** By bill number, the day of the last argument. */
  argued: Record<number, number>;
  /** The player has heard what they care about, and what their job is. */
  knows: boolean;
  met: boolean;
  /** The day of the last gift that was no favour. */
  giftDay: number;
}

/** The player has asked for a vote on a bill: for it (`dir` 1) or against (-1). */
export interface LobbyAsk {
  num: number;
  dir: number;
  /** Persuasion so far, which is added to the councillor's score. */
  pts: number;
  pledged: boolean;
}

/** What a councillor wants: `qty` of an `item` or of any of `items`, a `fish` of at least `lb`, or `trees` planted. */
export interface CouncillorFavour {
  item?: string;
  items?: readonly string[];
  qty?: number;
  fish?: string;
  lb?: number;
  trees?: number;
  /** The reason, in the councillor's words. */
  why: string;
}

export interface OpenFavour extends CouncillorFavour {
  /** Delivered so far. */
  got: number;
  /** The day of asking, and the trees that the player had planted by then. */
  asked: number;
  treesAt: number;
}

export interface FavourView extends OpenFavour {
  /** Such as "6 flowers" or "a 3 lb walleye". */
  label: string;
}

export type PromiseType = "no_cut" | "no_burn" | "no_complaint" | "sell_local" | "open_day" | "hire" | "plant";

export interface CivicPromise {
  id: number;
  /** The councillor that it was given to. */
  name: string;
  seat: number;
  type: PromiseType;
  /** What was asked, in the councillor's words. */
  text: string;
  /** Its first and its last day. */
  from: number;
  until: number;
  /** The count that it is measured from, and the day that this count belongs to. */
  day: number;
  base: number;
  /** It is "void" once the councillor has left the council. */
  status: "open" | "kept" | "broken" | "void";
}

export type VillainKey = "halvorsen" | "vance";

/** How far a councillor has been pulled on a bill, -0.6 to 0.6, and who pulled last. */
export type VillainPull = [pull: number, by: VillainKey];

export interface VillainState {
  /** The head of the power plant, then that of the data centre. */
  list: Villain[];
  /** The player's last fish of `w` pounds from the data centre's warm outfall. */
  proof: { day: number; species: string; w: number } | null;
  /** The day on which the paper exposed that outfall, or 0. */
  exposedDay: number;
  /** The last bribe that was answered, with the number of its bill. */
  bribe: { num: number; day: number; took: boolean } | null;
  /** By bill number, the day of the op-ed against it. */
  oped: Record<number, number>;
  /** Council seats won with the data centre's money. */
  bought: number;
}

/** One of the two scheming industrialists. They are no citizens: a plan made at midnight says where they are. */
export interface Villain {
  /** Stands wherever a citizen's id may. */
  id: number;
  key: VillainKey;
  /** The key again: it tells an industrialist from a citizen. */
  villain: VillainKey;
  name: string;
  age: number;
  look: FixedLook;
  /** Place ids. */
  homeId: string;
  workId: string;
  /** Where the plan ends, where the car stands at its end, and where it stood at its start. */
  place: string;
  carAt: string;
  car0: string;
  /** Without gaps, up to the end of tomorrow. */
  plan: PlanSegment[];
  /** Toward the player, 0 to 1. */
  relation: number;
  mood: number;
  /** Has left the valley. */
  gone: boolean;
  goneDay: number | null;
  /** Has talked with the player. */
  met: boolean;
}

/** A stretch of an industrialist's day, from `t0` to `t1` in total game hours. */
export type PlanSegment = PlanStay | PlanWalk | PlanDrive;
export type StayActivity = "home" | "work" | "file" | "hall" | "dinner";

export interface PlanStay {
  k: "stay";
  t0: number;
  t1: number;
  /** A place id. */
  at: string;
  act: StayActivity;
}

interface PlanMove {
  t0: number;
  t1: number;
  /** The path, its length in metres, and the place that the trip leads to. */
  r: Point[];
  len: number;
  to: string;
}

export interface PlanWalk extends PlanMove {
  k: "walk" | "run";
}

export interface PlanDrive extends PlanMove {
  k: "car";
  /** The places where the car starts and stops. */
  a: string;
  b: string;
}

/** A car is on a drive, or parked at a place. */
export type CarWhereabouts = { seg: PlanDrive } | { place: string };

/** The live record, and how to read a plan. */
export interface VillainsView extends Readonly<VillainState> {
  /** Null before the plan starts; after its end, its last segment. */
  planSegmentAt(villain: Villain, totalHours: number): PlanSegment | null;
  villainCarAt(villain: Villain, totalHours: number): CarWhereabouts;
}
