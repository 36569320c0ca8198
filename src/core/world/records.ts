// The records that builders leave on a World for others to find. The World only carries them.

/** How the farm's fields were laid out when the valley was made. */
export type FarmStart = "legacy" | "cultivate";

/** The roads as graded; every array has one entry a column (x + z W). */
export interface GeneratedRoads {
  /** Metres to the nearest road line. */
  distance: Float32Array;
  /** Height of the road surface. */
  grade: Float32Array;
  /** 0 no road, 1 road, 2 road of the second style. */
  cells: Uint8Array;
  /** The y of the road's base cell. */
  base: Uint8Array;
}

/** A vehicle model that stands on a lot. */
export interface ParkedVehicle {
  /** The model's name. */
  kind: string;
  x: number;
  y: number;
  z: number;
  yaw: number;
  /** Half width and half length in metres; furniture keeps clear of it. */
  foot?: [number, number];
  tint?: string;
  yard?: undefined;
}

/** With a home's id behind it, the key of its yard in the parked map. */
export const yardKeyPrefix = "yard:";

/** The head of a home's yard plan, which shares the parked map under "yard:" and the home's id. */
export interface ParkedYard {
  yard: 1;
  kind: "yard";
  id: string;
  x: number;
  y: number;
  z: number;
}

export type ParkedRecord = ParkedVehicle | ParkedYard;

/** A cell of a shut building that decay has changed. */
export interface DecayedCell {
  before: number;
  after: number;
  /** It was part of a smooth roof. */
  smooth: boolean;
}

/** An opening in a wall that gets a door. */
export interface DoorOpening {
  /** Identity across rescans: see `doorwayKey`. */
  key: string;
  /** The building, lot or project that it belongs to. */
  building: string | undefined;
  /** The first cell: lowest along the wall, at floor level. */
  x: number;
  y: number;
  z: number;
  /** Cells along the wall. */
  width: number;
  /** Cells of clear height. */
  height: number;
  /** Whether the wall runs along x, rather than z. */
  alongX: boolean;
  /** The unit step from the opening to the outside. */
  ox: number;
  oz: number;
  /** True when a builder recorded it, rather than a scan finding it. */
  generated?: boolean;
}

/** The key of an opening, in `World.doorOpenings` and across rescans. */
export function doorwayKey(opening: Pick<DoorOpening, "x" | "y" | "z" | "alongX" | "width" | "height">): string {
  const { x, y, z, alongX, width, height } = opening;
  return `${x},${y},${z},${alongX ? 1 : 0},${width},${height}`;
}

/** What holders of a World may ask of its doors without knowing the game. */
export interface WorldDoors {
  /** Whether a door leaf blocks an upright box of half width `r` standing at (x, y, z). */
  collides(x: number, y: number, z: number, r?: number, h?: number): boolean;
  /** Whether a walker heading for (tx, tz) may take its next step. Opens the doors in its way. */
  approach(x: number, y: number, z: number, tx: number, tz: number): boolean;
  /** Tells the doors that a person stands here. */
  observe(x: number, y: number, z: number): void;
}
