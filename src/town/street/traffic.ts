// What the vehicles know of themselves and of each other. Each sees the others as they were drawn in the last frame,
// and those that this frame has drawn already.

import type { DriveRequest } from "../../api/street";
import type { Point } from "../../core/geometry";
import { planeLength } from "../../core/geometry";
import type { LaneSignalStop, StreetLane } from "./lanes";

/** Metres from the viewer beyond which nothing is given a state: the timetable alone places it. */
const trafficRadius = 220;
/** Metres kept to whatever stands ahead. */
export const standstillGap = 2.2;
/** Metres a street second squared. */
export const trafficAccel = 2.4;
/** Slower than this, in metres a street second, a vehicle stands. */
export const standingSpeed = 0.05;
/** This near the end of its lane, a vehicle has arrived. */
export const arrivalMargin = 0.6;

/**
 * Minus zero: what a field begins with that will hold a fraction later. The engine keeps 0 as a whole number. At the
 * first fraction it would lay out all such records anew, and drop the code that it has compiled for them; until it has
 * compiled that again, each sum in it leaves garbage.
 */
export const fractionalZero = -0;

/** A vehicle seen from above: its centre, its unit heading, and half its length and width. */
export interface VehicleBox {
  x: number;
  z: number;
  fx: number;
  fz: number;
  half: number;
  wide: number;
}

export interface DrawnVehicle extends VehicleBox {
  /** Empty for the player's truck. */
  id: string;
  v: number;
  /** Null for one that the timetable alone has placed, and for the player's truck. */
  state: VehicleState | null;
  /** Its state's `s` and `free` when it was drawn. */
  s: number;
  free: number;
  /** The metres ahead of it with which others reckon. */
  range: number;
}

/** The player's truck while it stands. It may do so for days: nobody waits for it to pass, and people walk round it. */
export function isParked({ id, v }: DrawnVehicle): boolean {
  return id === "" && v < standingSpeed;
}

export class VehicleState {
  /** Half its length and width. */
  half = fractionalZero;
  wide = fractionalZero;
  /** The frame in which it was last asked for. */
  seen = 0;
  /** Waiting for room to set out. */
  held = false;
  /** How far along the lane its front may go. */
  free = Infinity;
  /** How far it could go if whatever moves ahead of it were gone. */
  room = Infinity;
  /** The signal that it could no longer stop for on yellow. */
  go: LaneSignalStop | null = null;
  /** The standing vehicle that it waits on, at any distance, and the street seconds since it last looked for a ring. */
  stand: VehicleState | null = null;
  stuck = fractionalZero;
  /** Metres still to reverse. */
  back = fractionalZero;
  /** Whom it lets go first after a deadlock, and for how many more street seconds. */
  after: VehicleState | null = null;
  afterT = fractionalZero;
  /** Street seconds at a standstill. */
  idle = fractionalZero;
  /** The frame in which another last waited on it. */
  holding = -Infinity;
  /** Street seconds that the player has stood in its way. */
  wait = fractionalZero;
  /** Street seconds driven since nobody asks for it. */
  ghostT = fractionalZero;

  constructor(
    /** Its number: the lower, the older. */
    readonly n: number,
    /** Worked out anew whenever the network is. */
    public M: StreetLane,
    /** The latest request. */
    public o: DriveRequest,
    /** Metres along the lane, and metres a street second. */
    public s: number,
    public v: number,
  ) {}
}

/** A person or a dog. */
export interface StreetObstacle {
  x: number;
  z: number;
  r: number;
  /** It is the player. */
  you: boolean;
  /** Drivers stop only for those on the road. */
  onRoad: boolean;
}

/** Somebody on foot, and which way they are going. */
export class StreetWalker {
  /** Settles who goes first of two who are on one spot. */
  n = 0;
  x = fractionalZero;
  z = fractionalZero;
  wayX = fractionalZero;
  wayZ = fractionalZero;
  /** Metres a street second. */
  v = fractionalZero;
  /** On the road, between its kerbs. */
  crossing = false;
}

/** A list that is refilled every frame with the records that it already has. */
export class Refilled<Entry> {
  readonly entries: Entry[] = [];
  length = 0;

  constructor(private readonly make: () => Entry) {}

  /** One more entry, with whatever it held before. */
  next(): Entry {
    this.entries[this.length] ??= this.make();
    return this.entries[this.length++];
  }
}

const noVehicle = (): DrawnVehicle => ({ ...emptyBox(), id: "", v: 0, state: null, s: 0, free: Infinity, range: 0 });

export function emptyBox(): VehicleBox {
  return { x: 0, z: 0, fx: 0, fz: 1, half: 0, wide: 0 };
}

export class Traffic {
  readonly veh = new Map<string, VehicleState>();
  cur = new Refilled(noVehicle);
  prev = new Refilled(noVehicle);
  readonly obs = new Refilled<StreetObstacle>(() => ({ x: 0, z: 0, r: 0, you: false, onRoad: false }));
  /** Those on foot, as they were in the last frame. */
  readonly walkers = new Refilled(() => new StreetWalker());
  frame = 0;
  /** Street seconds of this frame. */
  dt = 0;
  /** The town's total hours. */
  T = 0;
  /** Time runs too fast for driving: the timetable alone places everybody. */
  fast = false;
  /** The number of the youngest vehicle. */
  n = 0;
  /** Where the viewer is. */
  readonly p: Point = [0, 0];

  constructor(readonly honk: (x: number, z: number) => void) {}

  inReach(x: number, z: number, reach = trafficRadius): boolean {
    return planeLength(x - this.p[0], z - this.p[1]) <= reach;
  }
}
