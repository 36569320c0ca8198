// Where a person can be: what the townsfolk read out of a building's blocks, and the spot that each is given in it.
import type { Point, Rect } from "../core/geometry";
import type { LinearColour } from "../core/model-mesh";
import type { Sleeve } from "./figures";
import type { Outing } from "./people";

export interface Position {
  readonly x: number;
  /** The level of the feet. */
  readonly y: number;
  readonly z: number;
}

/** A position that faces along (sin yaw, cos yaw). */
export interface Stance extends Position {
  readonly yaw: number;
}

/** A fixed building, or a lot that is built on. */
export interface Premises extends Rect {
  id: string;
  /** A building's type, or a lot's use. */
  type: string;
  height?: number;
  door?: Readonly<Point>;
}

/** A block position at which somebody can stand. */
export interface LayoutCell extends Position {
  readonly in: boolean;
  /** The room's number; -1 outdoors and in a doorway. */
  readonly unit: number;
  /** The steps that it is worth to go round it: 0 where nothing stands, and many on top of a fence. */
  readonly detour: number;
}

/** A bed (at its head) or a seat, in the middle of its block. */
export interface Seat extends Stance {
  readonly kind: "bed" | "kidbed" | "chair" | "sofa" | "bench";
  /** The height that the piece is drawn at, which on smooth ground is not its block's level. */
  readonly floor: number;
  /** The id of the table-like block in front of it, or 0. */
  readonly table: number;
  /** The cell from which it is reached. */
  readonly go: LayoutCell | null;
  readonly unit: number;
}

/** A place to work at, facing a counter or a machine. */
export interface WorkStand extends Stance {
  readonly go: LayoutCell;
  /** The fixture's block id. */
  readonly at: number;
  /** It has a wall at its back. */
  readonly behind: boolean;
  readonly unit: number;
}

/** One building and the ground around it, as its blocks stood when they were read. Lists are in scan order. */
export interface Layout {
  readonly b: Premises;
  readonly id: string;
  readonly cells: readonly LayoutCell[];
  readonly beds: readonly Seat[];
  readonly seats: readonly Seat[];
  readonly stands: readonly WorkStand[];
  /** The number of rooms. */
  readonly nUnits: number;
  readonly door: LayoutCell | null;
  readonly indoor: readonly LayoutCell[];
  readonly yard: readonly LayoutCell[];
  cellAt(x: number, y: number, z: number): LayoutCell | undefined;
  /** The first cell of the preferred columns at this level, else one beside the column. */
  near(x: number, y: number, z: number, preferred?: readonly Point[]): LayoutCell | null;
  /** The cell nearest to a point, however far that is. */
  nearest(x: number, y: number, z: number): LayoutCell | null;
  /**
   * Those that can be reached from the door, past furniture or over fences only if need be, or all when none can. The same
   * list always gets the same answer.
   */
  floorOf<Item extends LayoutCell | Seat | WorkStand>(list: readonly Item[]): readonly Item[];
  /** Both ends included; null when no way is found after `limit` cells. */
  path(from: Position | null | undefined, to: Position | null | undefined, limit?: number): LayoutCell[] | null;
}

/** The open ground around a place without a building. */
export interface OutdoorArea {
  /** Where one can walk. */
  readonly ground: readonly Position[];
  /** Of that, where one can linger: not on a kerb. */
  readonly cells: readonly Position[];
  /** The cells close to water, each facing it. */
  readonly water: readonly Stance[];
}

/** What an activity changes in a person's clothes and motion. */
export interface PersonKit {
  readonly acc?: string;
  readonly sleeve?: Sleeve;
  readonly shirt?: LinearColour;
  readonly pants?: LinearColour;
  readonly anim?: readonly [rate: number, amount: number];
}

/** Where and how one person is shown. */
export interface PersonSpot {
  /** A new key starts a new walk. */
  key: string;
  pose: string;
  /** The exact place; absent for somebody who wanders. */
  at?: Stance;
  lay?: Layout;
  /** The cell to walk to. */
  go?: Position | null;
  /** The piece that is taken, or just its kind. */
  seat?: Seat | Pick<Seat, "kind">;
  /** The cells to roam among. */
  wander?: readonly Position[];
  /** Outdoors: dressed for the weather, and seen from afar. */
  out?: boolean;
  slow?: boolean;
  /** A child's pace, with short pauses. */
  play?: boolean;
  area?: OutdoorArea;
  /** Of two who walk together, one leads; the other follows that id, `gap` metres to the side. */
  lead?: boolean;
  follow?: number;
  gap?: number;
  /** The last stretch is slid straight, and the place is never claimed. */
  glide?: boolean;
  /** The cell by which this figure enters and leaves, where that is not the door. */
  enter?: LayoutCell | null;
  kit?: PersonKit | null;
  seatTop?: number;
  /** Each of these is drawn by somebody else. */
  outing?: Outing;
  farm?: boolean;
  skate?: boolean;
}

/** One resident's share of the home. */
export interface HouseholdSpots {
  /** A sofa when the beds run out. */
  bed: Seat | null;
  seat: Seat | null;
  sofa: Seat | null;
  /** The floor of the family's room. */
  cells: readonly LayoutCell[];
  /** The family's number in the home. */
  fam: number;
}

export interface SupperSeats {
  guest: Seat;
  /** Across the table. */
  host: Seat | null;
  L: Layout;
}
