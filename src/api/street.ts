// The town's traffic. The town says who travels where and when; the street turns that timetable into vehicles that
// keep their lane and give way, and into walkers who keep to the sidewalk. Its time is counted in street seconds: a
// thirtieth of a game hour, which is one real second at normal speed.
import type { Path, PathPose, Point } from "../core/geometry";
import type { EntitiesApi } from "./entities";

/** One vehicle on the town's timetable, handed in anew every frame. */
export interface DriveRequest {
  /** The same id in the next frame continues the same vehicle. */
  id: string;
  /** The same array in every frame: a trip is known by it. */
  route: Path;
  /** Total game hours at the route's two ends. */
  t0: number;
  t1: number;
  /** Half its length, in metres. */
  half: number;
  /** Half its width; 0.95 when absent. */
  wide?: number;
  /** How far beside the route it drives; 1.25 when absent. */
  lane?: number;
  /** A ghost waits unseen until it can set out, vanishes on arrival, and finishes alone once nobody asks for it. */
  ghost: boolean;
  /** At most once a frame. The street keeps the last request of a ghost, so one record must not serve two vehicles. */
  draw(ents: EntitiesApi, x: number, z: number, yaw: number): void;
}

/** Where a vehicle is, the metres that it has behind it, and those of its whole lane. */
export type DriveResult = readonly [x: number, z: number, yaw: number, s: number, laneLength: number];

/** A line on the ground with the running length at each of its points. */
export interface MeasuredLine {
  readonly pts: readonly Readonly<Point>[];
  readonly cum: readonly number[];
  readonly len: number;
}

/** A stretch of a foot path that lies on the carriageway. */
export interface FootCrossing {
  /** Metres along the path at which it begins and ends. */
  readonly s0: number;
  readonly s1: number;
  /** The junction whose signal guards it, by its place in the cycle; null without a signal. */
  readonly S: { readonly off: number } | null;
  /** The junction's axis of the road that it crosses. */
  readonly axis: number;
  readonly mid: Readonly<Point>;
}

export interface FootPath extends MeasuredLine {
  readonly xs: readonly FootCrossing[];
}

export interface FootStep {
  /** Metres along the path. */
  readonly s: number;
  /** Held at a crossing. */
  readonly wait: boolean;
  readonly moved: boolean;
  /** 1 forward, -1 back, 0 at the target. */
  readonly dir: number;
}

/** `drive`, `foot`, `at` and `nudge` each reuse their answer: read it before the next call. */
export interface StreetApi {
  /** The vehicles near the viewer, by their requests' ids: the lane of each, and the metres it has gone along it. */
  readonly veh: ReadonlyMap<string, { readonly s: number; readonly M: MeasuredLine }>;
  /** Before anybody is drawn, with real seconds. */
  begin(dt: number): void;
  /** Moves a vehicle, and calls its `draw` when it is to be seen. */
  drive(ents: EntitiesApi, request: DriveRequest): DriveResult;
  /** After the last vehicle: finishes the trips that nobody asks for any more, and draws the signals. */
  end(ents: EntitiesApi): void;

  /** The way along the sidewalks for a road route; the same record for the same array. */
  footPath(route: Path): FootPath;
  /** The way through exactly these points, with its crossings; the same record for the same array. */
  info(points: Path): FootPath;
  /**
   * Moves a walker toward `target` metres along the path, at `speed` metres a street second at most. Who is late also
   * crosses on red, when the road is empty for as long as they need.
   */
  foot(id: string, path: FootPath, target: number, speed: number, late?: boolean): FootStep;
  at(path: MeasuredLine, s: number, backward?: boolean): Readonly<PathPose>;
  /** Takes a walker or a vehicle off the street. */
  forget(id: string): void;
  /** A citizen's place, pushed a little apart from the others in a crowd. */
  nudge(id: number, x: number, z: number): Readonly<Point>;

  /**
   * The height at which feet and wheels stand out of doors: on the road or the ground, smooth where that is smooth;
   * on a bridge and not under it; under a tree or a porch roof and not on top. In water, that of someone wading.
   */
  yAt(x: number, z: number): number;
}
