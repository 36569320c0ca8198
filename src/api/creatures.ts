// The records of the wild animals around the camera. A heading is atan2(dx, dz); timers count real seconds down.
import type { Rgb } from "../core/colour";

/** The column in which a creature last asked for its ground, and the answer. */
export interface GroundCache {
  _cx?: number;
  _cz?: number;
  _g?: number;
}

/** What every creature has. Its position is that of its feet. */
export interface CreatureBody extends GroundCache {
  x: number;
  y: number;
  z: number;
  yaw: number;
  /** Of its walk or its wing beat. */
  phase: number;
  /** It leaves the list at the end of the frame. */
  dead?: boolean;
  /** Seconds left to live after a gut shot. */
  wounded?: number;
}

/** A herd of deer or a flock of turkeys. Its centre walks, and each member keeps its own place around that. */
export interface WildHerd {
  kind: "deer" | "turkey";
  x: number;
  z: number;
  /** Where the centre is heading. */
  tx: number;
  tz: number;
  mode: "graze" | "move" | "flee" | "raid";
  t: number;
  /** Sent into the fields for the night. */
  raid: boolean;
  /** The unit direction of its flight. */
  fx: number;
  fz: number;
  gone: boolean;
}

export interface HerdMember extends CreatureBody {
  herd: WildHerd;
  /** Its place, from the herd's centre. */
  ox: number;
  oz: number;
  /** The swing of its legs, 0 to 1. */
  amt: number;
  /** A factor on the pace at which it catches up. */
  lag: number;
  /** The height of its leap, in metres. */
  bound: number;
  /** While it walks round something: the turn from the straight way in radians, and the seconds that it keeps to it. */
  detour: number;
  detourT: number;
}

export interface Deer extends HerdMember {
  type: "deer";
  buck: boolean;
  /** Antler points, 2 to 14; 0 for a doe. */
  points: number;
  /** Body scale. */
  s: number;
  kg: number;
  /** A buck's trophy score; 0 for a doe. */
  score: number;
  /** While above 0 its head may stay down. */
  look: number;
  /** How far its head is down, 0 to 1. */
  gz: number;
  /** Where it left its last print. */
  _tx: number;
  _tz: number;
}

export interface Turkey extends HerdMember {
  type: "turkey";
}

export interface Rabbit extends CreatureBody {
  type: "rabbit";
  mode: "idle" | "hop" | "freeze" | "dart";
  t: number;
  /** How far the present hop has come, 0 to 1, and the hops left in this run. */
  hop: number;
  hops: number;
  /** Its unit direction. */
  dx: number;
  dz: number;
  moving: boolean;
  tint: Rgb;
}

/** A flight in circles. */
export interface Circling {
  cx: number;
  cz: number;
  r: number;
  /** Its angle on the circle, and the sense in which that turns: 1 or -1. */
  ang: number;
  dir: number;
}

/** Where something flies to. */
export interface FlightTarget {
  tx: number;
  ty: number;
  tz: number;
}

export interface BirdFlock extends Circling, FlightTarget {
  x: number;
  y: number;
  z: number;
  yaw: number;
  mode: "circle" | "travel" | "land" | "perch" | "leave";
  t: number;
  /** Its way out has been fixed. */
  tx0: boolean;
  gone: boolean;
}

export interface Bird extends CreatureBody {
  type: "bird";
  flock: BirdFlock;
  /** Its place in the flock. */
  ox: number;
  oy: number;
  oz: number;
  tint: Rgb;
  perched: boolean;
}

export interface Gull extends CreatureBody, Circling, FlightTarget {
  type: "gull";
  mode: "glide" | "land" | "stand";
  t: number;
  /** The speed in m/s and the height at which it glides. */
  spd: number;
  alt: number;
  /** Seconds of wing beats left. */
  flap: number;
  /** It is leaving for good. */
  leave: boolean;
}

export interface Insect extends CreatureBody, FlightTarget {
  type: "butterfly" | "bee";
  /** The point that it stays near. */
  ax: number;
  az: number;
  /** A butterfly's heading. */
  head: number;
  t: number;
  /** Seconds of rest left. */
  rest: number;
  /** 0 to 100: keeps its wobbles out of step with the others'. */
  seed: number;
  tint: Rgb | null;
  /** The share of its size at which it is drawn. */
  fade: number;
  leave: boolean;
}

export interface JumpingFish extends CreatureBody {
  type: "fish";
  /** The height of the water. */
  surf: number;
  /** The velocity with which it left the water. */
  vx: number;
  vy: number;
  vz: number;
  /** Its age, counting up. */
  t: number;
  pitch: number;
  scale: number;
  tint: Rgb;
}

/** What the big animals share. */
export interface Roamer extends CreatureBody {
  /** The swing of its legs, 0 to 1. */
  amt: number;
  /** Seconds left in its present mode. */
  t: number;
  /** Its unit direction of travel. */
  dx: number;
  dz: number;
}

export interface Goat extends Roamer {
  type: "goat";
  mode: "graze" | "walk" | "flee";
  /** The centre that the goats of one band keep near. */
  band: { x: number; z: number };
  kid: boolean;
  /** While above 0 its head may stay down. */
  look: number;
  /** How far its head is down, 0 to 1. */
  gz: number;
}

export interface Predator extends Roamer {
  /** Body scale. */
  s: number;
  kg: number;
  /** It has noticed the player. */
  seen: boolean;
  /** Where it left its last print. */
  _px: number;
  _pz: number;
}

export interface Cougar extends Predator {
  type: "cougar";
  mode: "prowl" | "watch" | "flee";
  /** It has heard a shot. */
  spooked: boolean;
}

export interface Bear extends Predator {
  type: "bear";
  mode: "forage" | "walk" | "watch" | "bluff" | "leave" | "flee" | "charge" | "retreat";
  /** It has given its one warning. */
  huffed: boolean;
  /** Shot: it will die of the wound. */
  hurt: boolean;
}

export interface Gator extends Roamer {
  type: "gator";
  mode: "bask" | "slide" | "swim";
  s: number;
  /** Seconds until it may hiss again. */
  hissT: number;
}

export interface Beaver extends Roamer {
  type: "beaver";
  mode: "gnaw" | "swim" | "under";
}

export interface Turtle extends Roamer {
  type: "turtle";
  mode: "swim" | "up" | "nest" | "down";
}

/** Its `t` is what is left of its life. */
export interface Hatchling extends Roamer {
  type: "hatchling";
  /** It heads for the hotel's lights instead of the sea. */
  lost: boolean;
}

export type BigAnimal = Goat | Cougar | Bear | Gator | Beaver | Turtle | Hatchling;

/** Whatever a bullet can hit. */
export type Quarry = Deer | Turkey | Rabbit | Exclude<BigAnimal, Hatchling>;

export type WildCreature = Deer | Turkey | Rabbit | Bird | Gull | Insect | JumpingFish | BigAnimal;
