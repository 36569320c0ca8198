// The townspeople as the game sees them. Money is in dollars unless a name says pennies; "game hours" count from
// day 1, 00:00.

import type { Point } from "../core/geometry";
import type { CitizenTies } from "./family";
import type { CitizenTalk } from "./talk";

/** Who lives here, and what they are up to. */
export interface SimPeople {
  /** Live, oldest record first. Those who left or died stay in it for some days. */
  readonly citizens: readonly Citizen[];
  /** The most newsworthy stories of single citizens, best first; five unless a count is given. */
  vignettes(count?: number): Vignette[];
  lifeView(citizen: Citizen, totalHours: number): LifeView;
  lifeActivity(citizen: Citizen, totalHours: number): LifeActivity;
  readonly cast: Readonly<Record<CastRole, CastMember>>;
  /** A place id as people say it; "out of town" for one that names no place. */
  locationLabel(placeId: string): string;
  /** The door of a place, or the middle of town for an id that names none. */
  placeDoor(placeId: string): Readonly<Point>;
  /** The ids of the two who marry on the town hall lawn that day. */
  weddingOn(day: number): { a: number; b: number; day: number } | undefined;
  /** Where a citizen or a firm is; null for an id that is neither. */
  posOf(id: number | string): Point | null;
}

/** "commuting" is any trip. The dead are "moved_away" too. */
export type CitizenState = "home" | "commuting" | "work" | "leisure" | "shopping" | "hospital" | "moved_away";

export interface Citizen
  extends CitizenJob,
    CitizenWhereabouts,
    CitizenHousehold,
    CitizenCircle,
    CitizenTraits,
    CitizenTies,
    CitizenTalk {
  /** Never used twice. */
  id: number;
  /** First name and surname. */
  name: string;
  age: number;
  /** 0 to 1. */
  health: number;
  mood: number;
  /** -1 green to 1 growth. */
  leaning: number;
  asthma: boolean;
  /** Works in the valley but lives outside it, beyond one of its two exits. */
  commuter: boolean;
  deceased: boolean;
  /** The day of leaving or dying; 0 before. */
  movedDay: number;
  /** A phrase to follow "left Dazediraz". */
  leftBecause?: string;
  /** Such as "old age" or "heat". */
  causeOfDeath?: string;
  /** The day on which a newcomer moved in. */
  arrivedDay?: number;
  /** The day of birth, of those born in the valley. */
  born?: number;
  /** The last six things that happened to them, newest last. */
  log: LogLine[];
  /** Since the last midnight. */
  exp: Exposure;
  /** Yesterday's mean AQI and highest temperature, where the citizen was. */
  lastAqi?: number;
  lastTmax?: number;
  /** Rises with each wretched day and falls with each other one. */
  miseryDays?: number;
  /** Missing only while a town is being founded. */
  life?: CitizenLife;
}

export interface CitizenJob {
  /** A firm's id, "townhall" or "farm". */
  workId: string | null;
  /** A job title, "student", "retired", "unemployed" and the like. */
  role: string;
  /** For a day of eight hours. */
  wage: number;
  /** What this citizen earns against the employer's wage. */
  wageMul: number;
  /** 0 to 1. */
  skill: number;
  shift: "day" | "night";
  /** The hour of day at which a day shift begins. */
  shiftStart: number;
  hiredDay: number;
  unemployedDays: number;
  /** The job is temporary. */
  temp?: boolean;
  /** A stay-at-home parent, who looks for no job. */
  homemaker?: boolean;
  /** What the owner's wage policy adds to the daily mood. */
  moodAdj?: number;
  /** A farmhand's last wage. */
  lastFarmPay?: { day: number; gross: number };
  /** A firm's id, "townhall" or "none". */
  pensionFrom?: string;
  /** The daily pension as promised, and as paid today. */
  pensionAmt?: number;
  pensionToday?: number;
}

export interface CitizenWhereabouts {
  state: CitizenState;
  /** The place last arrived at, and its door. */
  locationId: string;
  at: Point;
  /** What they do there, and with which other citizen. */
  activity: string | null;
  with?: number | null;
  /** Outside the valley, and so not drawn. */
  offmap: boolean;
  /** The trip under way: the same array from its start to its end, for traffic knows a trip by it. */
  route: readonly Point[] | null;
  /** Game hours. */
  routeStart: number;
  routeEnd: number;
  vehicle: "walk" | "car";
  dest: TripDestination | null;
  /** What is left of today's plan, earliest first. */
  agenda: AgendaEntry[];
}

export interface CitizenHousehold {
  /** A building's or a lot's id; for a commuter a valley exit. */
  homeId: string;
  savings: number;
  /** The children in their care, and who cares for them. */
  dependents: number;
  guardian: number | null;
  parentId?: number | null;
  /** Days in a row with too little food. */
  foodInsecure: number;
  /** 1 when the home ran out of staples today. */
  stapleMiss?: number;
  /** Yesterday's income, spending, and spending on staples. */
  lastIncome?: number;
  lastSpend?: number;
  staplePennies?: number;
}

/** Ties to other citizens, by their ids. */
export interface CitizenCircle {
  friends?: number[];
  /** The sweetheart. */
  beau?: number | null;
  beauStage?: "dating" | "engaged" | null;
  /** The days on which the couple met, will marry, and last split up. */
  beauSince?: number;
  wedDay?: number | null;
  splitDay?: number;
  /** Never cleared: the widowed do not marry again. */
  spouse?: number;
  marriedDay?: number;
}

export interface CitizenTraits {
  gamer?: boolean;
  aiFan?: boolean;
  /** `computer` is its age in days. */
  owns?: { computer: number | null; aiSub: boolean };
  /** How well each need is met, 0 to 1. */
  needs?: Record<"food" | "fun" | "ai" | "health" | "air", number>;
  hunter?: boolean;
}

export interface LogLine {
  day: number;
  /** A phrase to follow the name. Small talk reads it back, so its wording is fixed. */
  text: string;
  /** 1 for the everyday, 2 and more for what is worth telling. */
  weight: number;
}

/** The air that somebody has been in. */
export interface Exposure {
  /** AQI times hours, and the hours. */
  aqi: number;
  n: number;
  /** The highest temperature (-99 before any) and the lowest percentage of oxygen. */
  tmax: number;
  o2min: number;
}

/** One step of a citizen's day. */
export interface AgendaEntry {
  /** The game hour of setting off. */
  t: number;
  /** A place id, and the state and activity there. */
  dest: string;
  state: CitizenState;
  activity?: string;
  /** A companion's id. */
  with?: number;
}

export interface TripDestination {
  id: string;
  state: CitizenState;
  activity: string | null;
  with: number | null;
}

/** A dog walk or a jog from home, from `t0` to `t1` in game hours. */
export interface Outing {
  kind: "dog" | "jog";
  t0: number;
  t1: number;
}

export interface Dog {
  name: string;
  breed: "retriever" | "collie" | "terrier";
  /** One of four colourings. */
  coat: number;
  /** 1 for a male. */
  he: number;
}

export type LifeActivity = "travelling" | "eating" | "sleeping" | "working" | "hungry" | "resting" | "idle";

/** "legacy" is a meal from before the record began; "care" is one at the clinic or outside the valley. */
export type MealSource = "legacy" | "care" | "pantry" | "missed";

/** A citizen's body and time sheet, kept by the quarter hour. */
export interface CitizenLife {
  version: number;
  /** The game hours at which it began and up to which it is kept, and the day of the latter. */
  since: number;
  clock: number;
  day: number;
  /** 0 fed to 1 starving. */
  hunger: number;
  /** 0 exhausted to 1 rested. */
  rest: number;
  activity: LifeActivity;
  /** The game hours at which the activity began, and at which the meal being eaten ends. */
  activityAt: number;
  until: number | null;
  /** Of the last meal. */
  mealFraction: number;
  mealSource: MealSource | "none";
  /** The last four. */
  meals: MealRecord[];
  /** Today's meals so far, as "12:breakfast". */
  mealKeys: string[];
  /** Today's and yesterday's, and whatever an employer has not paid yet. */
  attendance: Attendance[];
  /** Productive hours at the factory within the hour that ends at `hourEnd`. */
  production: { hourEnd: number; factoryHours: number };
}

export interface MealRecord {
  key: string;
  day: number;
  slot: "breakfast" | "supper";
  /** The game hour. */
  at: number;
  source: MealSource;
  /** Of a full meal. */
  fraction: number;
  /** The staples eaten, of a meal from the larder. */
  units?: { milk: number; carrot: number; potato: number };
}

/** One day's work for one employer. */
export interface Attendance {
  day: number;
  employerId: string;
  /** The farm pays by its own payroll. */
  payer: "employer" | "farm";
  hours: number;
  productiveHours: number;
  /** Scheduled hours spent in hospital. */
  sickHours: number;
  grossExactPennies: number;
  /** Commuters pay half the town's tax. */
  taxMultiplier: number;
  taxRate: number;
  /** Paid out; the fields below hold from then on. */
  settled: boolean;
  settledDay: number | null;
  grossPennies: number;
  taxPennies: number;
  netPennies: number;
}

export interface PayReceipt {
  day: number;
  employerId: string;
  workedHours: number;
  sickHours: number;
  grossPennies: number;
  taxPennies: number;
  netPennies: number;
}

/** A citizen's life record at a glance. */
export interface LifeView extends Pick<CitizenLife, "activity" | "hunger" | "rest" | "until"> {
  mealFraction: number;
  mealSource: MealSource | "none";
  /** Today so far. */
  workedHours: number;
  earnedGross: number;
  /** The citizen has no sound record, and these are defaults. */
  fallback: boolean;
}

/** What the households earned and spent in a day: the demand side of the economy. */
export interface DailyTally {
  wages: number;
  tax: number;
  /** Food for home, apart from the staples. */
  food: number;
  diner: number;
  /** All rent, and the apartments' part of it. */
  rent: number;
  rentApt: number;
  power: number;
  /** Hospital bills. */
  health: number;
  goods: number;
  benefits: number;
  commuterLunch: number;
  leisure: number;
  pharmacy: number;
  /** Counts. */
  computers: number;
  patients: number;
  cars: number;
}

/** One or two sentences on one citizen. */
export interface Vignette {
  id: number;
  name: string;
  /** Higher is more newsworthy. */
  score: number;
  text: string;
}

// biome-ignore format: list
export type CastRole =
  | "mayorGrowth" | "mayorGreen" | "ceoPlant" | "ceoDC" | "ceoFactory" | "grocer" | "diner" | "electronics" | "union"
  | "reporter" | "scientist" | "weather" | "banker" | "coalition";

export interface CastMember {
  name: string;
  title: string;
  /** Of the two who run for mayor. */
  platform?: "growth" | "green";
}
