// What the townsfolk know from frame to frame, and what holds for the frame in hand. Every subject of this folder is a
// file of functions over it.

import type { PlanSegment, VillainKey } from "../../api/civic";
import type { EntitiesApi } from "../../api/entities";
import type { GameApi } from "../../api/game";
import type { Citizen, Outing, TripDestination } from "../../api/people";
import type { HouseholdSpots, Layout, LayoutCell, PersonSpot, Position } from "../../api/spots";
import type { DriveRequest, FootPath } from "../../api/street";
import type { OutingWalksApi, PersonDrawn, TownPerson, WalkProgress } from "../../api/town";
import type { WeatherView } from "../../api/weather";
import type { Path } from "../../core/geometry";
import { planeLength } from "../../core/geometry";
import type { SimTime } from "../../core/time";
import { timeAt } from "../../core/time";
import type { Vec3 } from "../../core/vec";
import { DrawnPeople } from "./drawn-people";
import { PlaceSurvey } from "./layouts/survey";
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

/** The way between two doors. The town says when it begins and should end; how far somebody has come is kept here. */
export interface Trip {
  /** The town's own list, by which it knows the trip; another for somebody whom it has left behind. */
  readonly route: Path;
  /** The roads that they take: the same list, unless they set out from elsewhere than the town believes. */
  readonly roads: Path;
  /** Total game hours: by the town's timetable, whose arrivals are noted every quarter of an hour. */
  readonly start: number;
  readonly end: number;
  /** Most drivers are not shown: they go no further than the inside of their door. */
  readonly by: "foot" | "car" | "unseen";
  /** The way on foot after a ride that ends at the roadside, and the hour at its end. */
  readonly onFoot: { roads: Path; end: number } | null;
  /** What they set out for. */
  readonly errand: TripDestination | null;
  /** Metres on foot. Null until the path is known, for somebody who was met on the way. */
  metres: number | null;
  path: FootPath | null;
  drive: DriveRequest | null;
  /** They are at its end, though the town may have them on the way still. */
  arrived: boolean;
}

/**
 * Where one person is, and their way from the place that they left to the one in which they are to be: out by the door,
 * along the street, in by the other door and to their spot. Nothing else moves them. It lives while they are handled in
 * every frame.
 */
export class WalkState implements WalkProgress {
  yaw = 0;
  /** The place in which they are; empty on the road and at a door. */
  place = "";
  trip: Trip | null = null;
  /** A guest who came late, as they were to be, and the hour until which they stay although the town has them gone. */
  visit: { guest: TownPerson; until: number } | null = null;
  /** The walk or jog from which they have yet to come home. */
  outing: Outing | null = null;
  key = "";
  spot: PersonSpot | null = null;
  lay: Layout | null = null;
  path: readonly Position[] | null = null;
  pi = 0;
  /** A search is queued; the last search or step failed. */
  pathPending = false;
  pathFailed = false;
  /** On the way to the door, before a trip or an outing. */
  leaving = false;
  /** They have come in a car that is not shown, and are first seen inside the door. */
  fromCar = false;
  /** The cell on another floor to which they get at the end of the path: blocks of flats have no stairs. */
  lift: Position | null = null;
  /** The way out, where that is not the door. */
  exit: LayoutCell | null = null;
  /** The cell beside the bed or sofa that was last taken: no search can start in a solid block. */
  lastGo: Position | null = null;
  /** Seconds until a wanderer picks a new place, and the place that one outdoors is heading for. */
  wait = 0;
  tgt: Position | null = null;
  /** The speed factor of a wanderer's path; 0 on any other. */
  pace = 0;
  /** 0 or 1. */
  moving = 0;
  /** The number of the frame in which it was last handled. */
  frame = 0;

  constructor(
    readonly id: number,
    public x: number,
    public y: number,
    public z: number,
  ) {}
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
}

/** The dog walks and jogs, as the crowd needs them. */
export interface Outings extends OutingWalksApi {
  route(citizen: Citizen, kind: Outing["kind"], layout: Layout): object | null;
  /** False once they are home again, and the outing's time is over. */
  draw(citizen: Citizen, outing: Outing, layout: Layout, walk: WalkState): boolean;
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
