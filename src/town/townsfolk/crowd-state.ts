// What the townsfolk know from frame to frame, and what holds for the frame in hand. Every subject of this folder is a
// file of functions over it.

import type { PlanSegment, VillainKey } from "../../api/civic";
import type { EntitiesApi } from "../../api/entities";
import type { GameApi } from "../../api/game";
import type { Citizen, Outing } from "../../api/people";
import type { HouseholdSpots, Layout, LayoutCell, PersonSpot, Position } from "../../api/spots";
import type { DriveRequest } from "../../api/street";
import type { OutingWalksApi, PersonDrawn, TownPerson, WalkProgress } from "../../api/town";
import type { WeatherView } from "../../api/weather";
import type { Path } from "../../core/geometry";
import { planeLength } from "../../core/geometry";
import type { SimTime } from "../../core/time";
import { timeAt } from "../../core/time";
import type { Vec3 } from "../../core/vec";
import { PlaceSurvey } from "./layouts/survey";
import { ElbowRoom, Idlers } from "./walking/neighbours";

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
  /** Time runs too fast for anybody to be walked. */
  readonly fast: boolean;
  /** Metres a real second. */
  readonly walkingSpeed: number;
  /** The seconds by which people in a room make way for each other. */
  readonly crowdStep: number;
}

/** One person's way to their spot. It lives while they are handled in every frame. */
export class WalkState implements WalkProgress {
  yaw = 0;
  key = "";
  spot: PersonSpot | null = null;
  lay: Layout | null = null;
  path: readonly Position[] | null = null;
  pi = 0;
  /** A search is queued; the last search or step failed. */
  pathPending = false;
  pathFailed = false;
  /** On the way to the door before a trip. */
  leaving = false;
  /** The way out, where that is not the door. */
  exit: LayoutCell | null = null;
  /** The cell beside the bed or sofa that was last taken: no search can start in a solid block. */
  lastGo: Position | null = null;
  /** Seconds until a wanderer picks a new place, and the place that one outdoors is heading for. */
  wait = 0;
  tgt: Position | null = null;
  /** The speed factor of a wanderer's path; 0 on any other. */
  pace = 0;
  inside = false;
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
  /** Set for a wanderer. */
  pace?: number;
}

/** The dog walks and jogs, as the crowd needs them. */
export interface Outings extends OutingWalksApi {
  route(citizen: Citizen, kind: Outing["kind"], layout: Layout): object | null;
  draw(citizen: Citizen, outing: Outing, layout: Layout): boolean;
}

export interface VillainFigure extends TownPerson {
  villain: VillainKey;
  seg: PlanSegment;
}

export abstract class CrowdState {
  abstract readonly walks: Outings;
  readonly nav: PlaceSurvey;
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
  /** In the order of asking. */
  readonly pathWait = new Map<WalkState, PathRequest>();
  /** The place of each person's last spot. */
  readonly lastPlace = new Map<number, string>();
  /** The number of the last frame in which each was out in the street. */
  readonly lastOut = new Map<number, number>();
  /** The routes whose way on foot has been worked out. */
  readonly walkedRoutes = new WeakSet<Path>();
  readonly elbowRoom = new ElbowRoom();
  readonly idlers = new Idlers();
  /** The standing order for each car that is shown, by its driver's id. */
  readonly drives = new Map<number, DriveRequest>();

  constructor(readonly game: CrowdGame) {
    this.nav = new PlaceSurvey(game);
    // The town is not awake yet.
    // biome-ignore format: table
    this.frame = {
      number: 0, ents: game.ents, drawn: [], dt: 0, time: timeAt(0), season: "spring", weather: { condition: "clear", temp: 12 },
      viewer: [0, 0, 0], ranges: crowdRanges(1), fast: false, walkingSpeed: 0, crowdStep: 0,
    };
  }
}

export function crowdFrame(
  game: CrowdGame,
  number: number,
  ents: EntitiesApi,
  dt: number,
  drawn: PersonDrawn[],
): CrowdFrame {
  const { time, weather } = game.sim;
  const { timeScale } = game;
  const fast = timeScale > 4;
  return {
    number,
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
