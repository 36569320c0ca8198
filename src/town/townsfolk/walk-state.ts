// Where one person is, and what they are about: one stage at a time, with what it alone needs. `begin` is the only way
// from one to the next. People leave their spot, make their trip, and have arrived, until they are given another spot.

import type { Outing, TripDestination } from "../../api/people";
import type { Layout, OutdoorArea, PersonSpot, Position } from "../../api/spots";
import type { DriveRequest, FootPath } from "../../api/street";
import type { TownPerson, WalkProgress } from "../../api/town";
import type { Path } from "../../core/geometry";

export type Stage = AtSpot | Leaving | Trip | Stroll | Arrived;

/** On the way to a spot through the place in which they are, or there. */
export interface AtSpot {
  readonly kind: "spot";
  readonly place: string;
  /** It may change in all but its key. */
  spot: PersonSpot;
  /** As of `Arrived`, until their way in is found. */
  fromCar: boolean;
  /** Seconds until a wanderer picks a new place, and the place that one outdoors is heading for. */
  wait: number;
  heading: Position | null;
}

/** On the way to the door, or waiting for the lift. */
export interface Leaving {
  readonly kind: "leaving";
  readonly place: string;
  readonly from: PersonSpot;
  lay: Layout;
  next: Trip | Stroll;
}

/** The way between two doors. The town says when it begins and should end; how far somebody has come is kept here. */
export interface Trip {
  readonly kind: "trip";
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
  /** The place in the open that they are still crossing to the pavement. */
  ground: OutdoorArea | null;
  /** Metres on foot. Null until the path is known, for somebody who was met on the way. */
  metres: number | null;
  path: FootPath | null;
  drive: DriveRequest | null;
  /** They are at its end, though the town may have them on the way still. */
  arrived: boolean;
}

/** A walk or jog, until they are home from it. */
export interface Stroll {
  readonly kind: "stroll";
  outing: Outing;
  /** They have just come out of the door. */
  begins: boolean;
}

/** At the end of a way. They stay there while the rooms behind the door are read. */
interface Arrived {
  readonly kind: "arrived";
  /** They have come in a car that is not shown, and are first seen inside the door. */
  readonly fromCar: boolean;
}

/** A way through a layout, as it was found. */
interface FoundWay {
  readonly cells: readonly Position[];
  /** The index of the next cell. */
  next: number;
  /** The speed factor of a wanderer; 0 for anybody else. */
  readonly pace: number;
  /** The cell on another floor to which they get at its end: blocks of flats have no stairs. */
  readonly lift: Position | null;
}

/** It lives while its person is handled in every frame. Nothing else moves them. */
export class WalkState implements WalkProgress {
  yaw = 0;
  /** 0 or 1. */
  moving = 0;
  /** The number of the frame in which it was last handled. */
  frame = 0;
  /** In a layout. It is blocked where the last search or step failed. */
  way: FoundWay | "asked" | "blocked" | null = null;
  /** A guest who came late, as they were to be, and the hour until which they stay although the town has them gone. */
  visit: { guest: TownPerson; until: number } | null = null;

  constructor(
    readonly id: number,
    public x: number,
    public y: number,
    public z: number,
    private current: Stage = { kind: "arrived", fromCar: false },
  ) {}

  get stage(): Stage {
    return this.current;
  }

  begin(stage: Stage): void {
    this.current = stage;
    this.way = null;
  }

  /** What they are on, or leave the house for. */
  get trip(): Trip | null {
    const stage = this.stage.kind === "leaving" ? this.stage.next : this.stage;
    return stage.kind === "trip" ? stage : null;
  }

  get spot(): PersonSpot | null {
    return this.stage.kind === "spot" ? this.stage.spot : null;
  }

  get key(): string {
    return this.spot?.key ?? "";
  }

  /** Empty on the road and at a door. */
  get place(): string {
    return "place" in this.stage ? this.stage.place : "";
  }

  get lay(): Layout | null {
    return ("lay" in this.stage ? this.stage.lay : this.spot?.lay) ?? null;
  }

  /** They have come in a car that is not shown, and are first seen inside the door. */
  get isInCar(): boolean {
    const { stage } = this;
    return "fromCar" in stage && stage.fromCar && (stage.kind === "arrived" || this.way === "asked");
  }

  get isUnderWay(): boolean {
    return this.way !== null && typeof this.way === "object" && this.way.next < this.way.cells.length;
  }
}
