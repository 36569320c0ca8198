// What the townsfolk know from frame to frame, and what holds for the frame in hand. Every subject of this folder is a
// file of functions over it.

import type { PlanSegment, VillainKey } from "../../api/civic";
import type { EntitiesApi } from "../../api/entities";
import type { GameApi } from "../../api/game";
import type { Citizen, Outing } from "../../api/people";
import type { HouseholdSpots, Layout, Position } from "../../api/spots";
import type { OutingWalksApi, PersonDrawn, TownPerson } from "../../api/town";
import type { WeatherView } from "../../api/weather";
import { planeLength } from "../../core/geometry";
import type { SimTime } from "../../core/time";
import { timeAt } from "../../core/time";
import type { Vec3 } from "../../core/vec";
import { DrawnPeople } from "./drawn-people";
import { PlaceSurvey } from "./layouts/survey";
import type { Stroll, WalkState } from "./walk-state";
import { ElbowRoom, Idlers } from "./walking/neighbours";
import { Strides } from "./walking/strides";

// biome-ignore format: list
export type CrowdGame = Pick<
  GameApi,
  | "world" | "sim" | "doors" | "ents" | "figures" | "street" | "greet" | "yardLife" | "family" | "winter" | "civic"
  | "firstDay" | "buildingLife" | "lights" | "audio" | "townSounds" | "gfx" | "timeScale" | "realT" | "viewer"
  | "handPose" | "drawHandCargo"
>;

/** Metres from the viewer, by the setting "People nearby". */
export interface CrowdRanges {
  /** Nobody is placed whose door lies more than 20 m beyond this. */
  place: number;
  indoor: number;
  /** Full detail, and greetings. */
  near: number;
  /** Walkers, skaters and parked cars. */
  draw: number;
  /** One citizen in so many is shown driving. */
  carStride: number;
}

function crowdRanges(setting: number): CrowdRanges {
  const share = setting || 1;
  const carStride = share >= 1 ? 5 : Math.round(5 / share);
  return { place: 76 * share, indoor: 44 * share, near: 30 * share, draw: 160 * share, carStride };
}

export interface CrowdFrame {
  readonly number: number;
  readonly ents: EntitiesApi;
  readonly drawn: PersonDrawn[];
  /** Real seconds. */
  readonly dt: number;
  readonly time: Readonly<SimTime>;
  /** In lower case. */
  readonly season: string;
  readonly weather: Pick<WeatherView, "condition" | "temp">;
  readonly viewer: Vec3;
  readonly ranges: CrowdRanges;
  /** Time runs too fast for anybody to be walked, or hours have passed since the last frame. */
  readonly fast: boolean;
  /** Metres a real second. */
  readonly walkingSpeed: number;
  /** The seconds by which people in a room make way for each other. */
  readonly crowdStep: number;
}

export interface PathRequest {
  layout: Layout;
  target: Position | null;
  /** Set for somebody who comes in from outside. */
  door?: Position | null;
  /** Only the part of the way that lies indoors is walked. */
  indoors?: boolean;
  /** Set for a wanderer. */
  pace?: number;
  /** The cell beside the bed or sofa that was last taken. */
  lastGo?: Position | null;
}

/** The dog walks and jogs, as the crowd needs them. */
export interface Outings extends OutingWalksApi {
  route(citizen: Citizen, kind: Outing["kind"], layout: Layout): object | null;
  /** False once they are home again, and the outing's time is over. */
  draw(citizen: Citizen, stroll: Stroll, layout: Layout, walk: WalkState): boolean;
}

export interface VillainFigure extends TownPerson {
  villain: VillainKey;
  seg: PlanSegment;
}

export abstract class CrowdState {
  abstract readonly walks: Outings;
  frame: CrowdFrame;

  /** By place id, who is there in this frame: the owner, then the citizens in the town's order. */
  readonly present = new Map<string, TownPerson[]>();
  readonly claims: Position[] = [];
  /** By a home's layout, each resident's share of it. */
  households = new WeakMap<Layout, ReadonlyMap<number, HouseholdSpots>>();
  homesT = 0;
  /** By place id, the table for two that each couple holds, by the couple's `pairKey`. */
  readonly pairAt = new Map<string, Map<number, { table: number; ids: readonly number[] }>>();
  parties = { day: 0, hosts: [] as readonly Citizen[] };
  /** The figures that are no citizens: by firm id, and by their own id. */
  readonly oprox = new Map<string, TownPerson>();
  readonly vprox = new Map<number, VillainFigure>();

  readonly walk = new Map<number, WalkState>();
  /** By place id, the total game hours at which somebody last came down in its lift. */
  readonly liftTaken = new Map<string, number>();
  /** In the order of asking. */
  readonly pathWait = new Map<WalkState, PathRequest>();
  readonly elbowRoom = new ElbowRoom();
  readonly idlers = new Idlers();
  readonly strides = new Strides();
  readonly drawnPeople = new DrawnPeople();

  constructor(
    readonly game: CrowdGame,
    readonly nav = new PlaceSurvey(game),
  ) {
    // The town is not awake yet.
    // biome-ignore format: table
    this.frame = {
      number: 0, ents: game.ents, drawn: [], dt: 0, time: timeAt(0), season: "spring", weather: { condition: "clear", temp: 12 },
      viewer: [0, 0, 0], ranges: crowdRanges(1), fast: false, walkingSpeed: 0, crowdStep: 0,
    };
  }
}

/** Whoever sleeps or lets time pass finds everybody where they belong. */
const longestFrameHours = 0.2;

export function crowdFrame(
  game: CrowdGame,
  last: CrowdFrame,
  ents: EntitiesApi,
  dt: number,
  drawn: PersonDrawn[],
): CrowdFrame {
  const { time, weather } = game.sim;
  const { timeScale } = game;
  const fast = timeScale > 4 || Math.abs(time.totalHours - last.time.totalHours) > longestFrameHours;
  return {
    number: last.number + 1,
    ents,
    drawn,
    dt,
    time,
    season: time.seasonName.toLowerCase(),
    weather,
    viewer: game.viewer(),
    ranges: crowdRanges(game.gfx.crowd),
    fast,
    walkingSpeed: 1.6 * Math.min(timeScale || 1, 3),
    crowdStep: fast ? 0 : Math.min(0.1, dt) * timeScale,
  };
}

export function fromViewer({ viewer }: CrowdFrame, x: number, z: number): number {
  return planeLength(x - viewer[0], z - viewer[2]);
}

export function isCitizen(person: TownPerson): person is Citizen {
  return "agenda" in person;
}

/** A citizen who runs the place, such as Rosa at Harvest Market. */
export function isOwner(person: TownPerson): boolean {
  return isCitizen(person) && person.role === "owner";
}
