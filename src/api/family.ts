// The regulars and what may come of knowing them: a supper, a courtship, a wedding, children.

import type { DateKind, FixedLook, MaybeRegular, RegularKey } from "../core/people/regulars";

export interface SimFamily {
  /** The citizen id of each regular for whom the town found a home. */
  regularKeys(): Partial<Record<RegularKey, number>>;
  /** 2 for an item that the citizen loves, 1 for one that they like, else 0. */
  giftAffinity(citizen: MaybeRegular, item: string): number;
  /** Who lives at the farmhouse with the player. */
  readonly partner: { id: number; name: string } | null;
  readonly family: FamilyView;
  /** Gives one of the player's children a new first name, and answers with the whole name. */
  familyOp(op: "name", args: { cid: number; name: string }): NamingResult;
  readonly supper: SupperPlan | null;
  /** The citizen sits at the farmhouse table and has not been served. */
  canServeSupper(citizenId: number): boolean;
  /** Null, and nothing changes, unless `canServeSupper`. The caller takes the food. */
  serveSupper(citizenId: number, item: string, options?: { prize?: boolean }): WarmReply | null;
}

/** What the regulars and the player's children have beyond any other citizen. */
export interface CitizenTies {
  regular?: RegularKey;
  look?: FixedLook;
  /** What a regular's employer is called in talk, where that is not the firm's name. */
  employer?: string;
  /** Only the seven regulars who can be courted have it. */
  rom?: Romance;
  /** A child of the player, at any age. */
  farmKid?: boolean;
}

export interface Romance {
  stage: "friends" | "dating" | "partner";
  /** Dates met so far; it outlasts a break-up. */
  dates: number;
  /** The day of the last talk, date or supper. */
  seen: number;
  date: PlannedDate | null;
  /** The day and the place of the last missed date. */
  stood: number;
  stoodAt?: string;
  /** The home to go back to after living at the farm. */
  home: string;
  /** The day of moving in. */
  movedDay?: number;
}

/** A citizen's appointment: the hour of day at which it starts, its length in hours, and a place id. */
export interface Appointment {
  at: number;
  len: number;
  place: string;
}

export interface PlannedDate extends Appointment {
  day: number;
  kind: DateKind;
  met: boolean;
}

/** A citizen's visit for supper. */
export interface SupperPlan extends Appointment {
  cid: number;
  day: number;
  /** The dish, once it is on the table, and whether it was of prize quality. */
  served: string | null;
  prize: boolean;
  /** Any of these calls it off, as far as the kitchen is concerned. */
  declined?: boolean;
  cancelled?: boolean;
  abandoned?: boolean;
}

/** What a citizen says to a gift or a dish, and how they then stand with the player, 0 to 1. */
export interface WarmReply {
  lines: string[];
  relation: number;
}

export interface FamilyWedding {
  /** Whom the player marries. */
  cid: number;
  day: number;
  at: number;
  len: number;
  done?: boolean;
}

export interface FamilyBaby {
  /** The day on which it is due, the parent, and the day on which it was agreed. */
  due: number;
  cid: number;
  since: number;
}

/** The player's ties by citizen id. A wedding that was held stays until the next proposal. */
export interface FamilyTies {
  engaged: number | null;
  wedding: FamilyWedding | null;
  married: number | null;
  marriedDay: number;
  baby: FamilyBaby | null;
  /** Dollars paid for the children at the last midnight. */
  kidsCost: number;
}

export interface FamilyView extends FamilyTies {
  /** Those still in the valley, eldest first. */
  kids: readonly KidView[];
}

export interface KidView {
  id: number;
  name: string;
  age: number;
  fem: boolean;
  /** The day of birth. */
  born: number;
  /** Lives at the farmhouse. */
  home: boolean;
  /** The citizen's state and place id now. */
  state: string;
  loc: string;
}

export type NamingResult = { ok: true; name: string } | { ok: false };

export type RomanceEvent = { cid: number; name: string } & (
  | { kind: "date"; n: number; bill: number }
  | { kind: "planned"; when: string; place: string }
  | { kind: "moved_in" | "split" | "moved_out" | "stood_up" | "cooled" | "supper_missed" | "called_off" }
);

export type FamilyEvent = { cid: number; name: string } & (
  | { kind: "engaged"; day: number }
  | { kind: "expecting"; due: number }
  | { kind: "born"; fem: boolean }
  | { kind: "married" | "jilted" }
  /** `place` is the funeral's name; null when it is held out of town. */
  | { kind: "died"; funeral: { day: number; place: string } | null }
  /** A child has left the valley. `why` may follow "left". */
  | { kind: "left"; why: string }
);
