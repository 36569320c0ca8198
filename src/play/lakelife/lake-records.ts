// The records of lake life. A heading is atan2(dx, dz), a level is that of a top water block, and timers count real
// seconds down.

import type { FishSpecies } from "../../core/fish/species";
import type { FreshWater } from "../../core/fish/waters";
import type { Point } from "../../core/geometry";

/** The top of a column, under any leaves. */
export interface LakeColumn {
  water: boolean;
  y: number;
  id: number;
  /** Nothing but a plant stands on it. */
  clear: boolean;
}

/** The centre of a bank cell that lies level with the water. */
export interface BankSpot {
  x: number;
  z: number;
  /** Where one enters the water from it. */
  ex: number;
  ez: number;
  /** From the water toward the bank is (cos a, sin a). */
  a: number;
}

export interface WaterSpot {
  x: number;
  z: number;
  y: number;
  wt: FreshWater;
}

export interface ShoreSpot extends WaterSpot {
  bank: BankSpot;
}

export interface LakeClock {
  /** The hour, with its minutes as a fraction. */
  h: number;
  season: number;
  /** The day of the season, 1 to 7. */
  dos: number;
  rain: number;
  temp: number;
  storm: boolean;
  night: boolean;
  dusk: boolean;
  dawn: boolean;
}

/** The farmer, on foot or at the wheel. */
export interface LakeThreat {
  x: number;
  z: number;
  /** m/s. */
  v: number;
  boat: boolean;
  crouch: boolean;
}

export interface LakeBody {
  x: number;
  z: number;
  yaw: number;
  t: number;
  /** What drives its model's moving parts. */
  phase: number;
  amt: number;
  /** The strength of its wake, 0 for none, and the wake's size. */
  wake: number;
  wsz: number;
  dead: boolean;
}

export interface Flight {
  /** Speed and climb rate in m/s. */
  fsp: number;
  vy: number;
  /** Seconds and metres since it took off. */
  ft: number;
  flown: number;
}

/** The ducks keep their places around an anchor, which roams the shallows. */
export interface DuckGroup {
  x: number;
  z: number;
  y: number;
  yaw: number;
  /** The anchor's goal, and whether it is there. */
  tx: number;
  tz: number;
  idle: boolean;
  t: number;
  mode: "swim" | "shore" | "fly" | "scoot";
  /** The leader first. */
  members: Duck[];
  /** A hen with ducklings. */
  brood: boolean;
  /** Where they last went ashore. */
  bank: BankSpot | null;
  /** The headings of a scoot and of a flight. */
  syaw: number;
  fyaw: number;
  /** Metres to fly before a landing place is chosen. */
  fdist: number;
  /** The height and the point from which they took off. */
  base: number;
  ox: number;
  oz: number;
  landing: WaterSpot | null;
  leaving: boolean;
}

export interface Duck extends LakeBody, Flight {
  type: "duck";
  mode: "swim" | "dabble" | "ashore" | "sit" | "return" | "fly";
  g: DuckGroup;
  hen: boolean;
  kid: boolean;
  /** Its water level. */
  wy: number;
  /** Its place from the anchor, at the group's yaw 0. */
  ox: number;
  oz: number;
  /** Swimming speed in m/s. */
  sp: number;
  pitch: number;
  /** The height of its body, afloat or ashore, and in flight. */
  by: number;
  flyY: number;
  /** On its feet, also in the shallow edge. */
  onLand: boolean;
  /** Its resting place ashore. */
  sx: number;
  sz: number;
  /** Seconds before it takes off. */
  delay: number;
  /** Its place in the flight. */
  fox: number;
  foz: number;
}

export interface Loon extends LakeBody {
  type: "loon";
  mode: "float" | "dive" | "under" | "surface";
  wy: number;
  sp: number;
  pitch: number;
  /** Metres under the surface, and the height that this gives its body. */
  sink: number;
  by: number;
  /** Seconds to its next call. */
  callT: number;
  /** It dived because of a threat. */
  bothered: boolean;
  /** Where it comes up. */
  tx: number;
  tz: number;
}

export interface WadingPlace {
  x: number;
  z: number;
  wy: number;
  /** Out over the water. */
  yaw: number;
}

export interface Heron extends LakeBody, Flight {
  type: "heron";
  mode: "stand" | "stalk" | "aim" | "strike" | "fly";
  wy: number;
  /** The heading that it turns to after landing. */
  face: number | null;
  /** Where it stalks to. */
  goal: Point | null;
  /** This strike has struck. */
  hit: boolean;
  /** The height of its body in flight, and the heading on which it took off. */
  fy: number;
  fyaw: number;
  land: WadingPlace | null;
  leave: boolean;
}

/** A bat hunts within `r` metres of a water spot or a lamp. */
export interface BatHome {
  x: number;
  y: number;
  z: number;
  r: number;
  lamp: boolean;
}

export interface Bat extends LakeBody {
  type: "bat";
  y: number;
  vx: number;
  vy: number;
  vz: number;
  home: BatHome;
  /** Its waypoint. */
  tx: number;
  ty: number;
  tz: number;
  /** Seconds before it leaves. */
  life: number;
}

export type LakeCreature = Duck | Loon | Heron | Bat;

/** A fish that has risen; `t` is the game's real time then. */
export interface RiseMark {
  x: number;
  z: number;
  t: number;
  sp: string;
}

export interface PendingRise {
  x: number;
  z: number;
  y: number;
  sp: FishSpecies;
  /** The real time at which it shows. */
  at: number;
  /** The repeat of a dimple. */
  again: boolean;
}
