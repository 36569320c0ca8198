// The forms that most spots take, and a person's number among those at a place.
import type { CitizenState } from "../../../api/people";
import type { Layout, LayoutCell, OutdoorArea, PersonSpot, Position, Seat, Stance } from "../../../api/spots";
import type { TownPerson } from "../../../api/town";
import { blockIds } from "../../../core/blocks/registry";
import { pickWrapped } from "../../../core/math";
import type { CrowdFrame, CrowdState } from "../crowd-state";
import { derived } from "../layouts/derived";

export function seatSpot(key: string, seat: Seat, pose: string, lay: Layout): PersonSpot {
  const { x, floor, z, yaw } = seat;
  return { key, pose, lay, go: seat.go, at: { x, y: floor, z, yaw }, seat };
}

/** A seat's spot, keyed by a word and the seat's place. */
export function onSeat(what: string, seat: Seat, lay: Layout, pose = "sit"): PersonSpot {
  return seatSpot(`${what}:${seat.x},${seat.z}`, seat, pose, lay);
}

export function inCell({ x, y, z }: Position, yaw: number): Stance {
  return { x: x + 0.5, y, z: z + 0.5, yaw };
}

export function standingIn(key: string, lay: Layout, go: Position, yaw: number): PersonSpot {
  return { key, pose: "stand", lay, go, at: inCell(go, yaw) };
}

/** Slowly about those of the cells that can be reached from the door, and in which nothing stands. */
export function roaming(key: string, lay: Layout, cells: readonly LayoutCell[]): PersonSpot {
  return { key, pose: "stand", lay, wander: lay.floorOf(freeOf(cells)), slow: true };
}

const freeOf = derived((cells: readonly LayoutCell[]): readonly LayoutCell[] => {
  const free = cells.filter(({ detour }) => detour === 0);
  return free.length > 0 ? free : cells;
});

/** About the building, or about the yard of one without an inside. */
export function milling(key: string, lay: Layout): PersonSpot {
  return roaming(key, lay, lay.indoor.length > 0 ? lay.indoor : lay.yard);
}

export function inYard(key: string, lay: Layout, play = false): PersonSpot {
  return { key, pose: "stand", lay, wander: lay.floorOf(lay.yard), out: true, slow: !play, play };
}

export function inArea(key: string, area: OutdoorArea, slow: boolean, play = false): PersonSpot {
  return { key, pose: "stand", wander: area.cells, out: true, slow, play, area };
}

/** In the yard of a place, else on the ground around its door. */
export function outside(
  crowd: CrowdState,
  person: TownPerson,
  place: string,
  doing?: "work" | "protest",
): PersonSpot | null {
  const lay = crowd.nav.lastLayout(place);
  if (!lay || lay.yard.length === 0) {
    const area = crowd.nav.areaOf(`out:${place}`, crowd.game.sim.placeDoor(place));
    return area.cells.length > 0 ? inArea(`about:${place}`, area, true) : null;
  }
  if (doing !== "protest") return inYard(`yard:${place}:${doing === "work" ? "w" : ""}`, lay);
  const cell = pickWrapped(lay.yard, person.id);
  const door = lay.door ?? cell;
  return { ...standingIn(`protest:${place}`, lay, cell, Math.atan2(door.x - cell.x, door.z - cell.z)), out: true };
}

/** A person's index among those at a place in a state, and with an activity if one is given; -1 when not among them. */
export function indexAmong(
  { present }: CrowdState,
  id: number,
  place: string,
  state: CitizenState,
  activity?: string,
): number {
  let index = 0;
  for (const other of present.get(place) ?? []) {
    if (other.state !== state || (activity !== undefined && other.activity !== activity)) continue;
    if (other.id === id) return index;
    index++;
  }
  return -1;
}

export function nth(crowd: CrowdState, { id }: TownPerson, place: string, state: CitizenState): number {
  const index = indexAmong(crowd, id, place, state);
  return index < 0 ? id % 7 : index;
}

/** A person's place in the line of those who have come for one thing. */
export function turnAt(crowd: CrowdState, { id }: TownPerson, place: string, activity: string): number {
  return Math.max(0, indexAmong(crowd, id, place, "leisure", activity));
}

export const chairsOf = derived((lay: Layout) => lay.seats.filter((seat) => seat.kind === "chair"));
export const diningChairsOf = derived((lay: Layout) => chairsOf(lay).filter((chair) => chair.table === blockIds.table));
export const sofasOf = derived((lay: Layout) => lay.seats.filter((seat) => seat.kind === "sofa"));

export function byColumn(a: Position, b: Position): number {
  return a.x - b.x || a.z - b.z;
}

export function isInColumn(chair: Position, [x, z]: readonly number[]): boolean {
  return Math.floor(chair.x) === x && Math.floor(chair.z) === z;
}

export function isDaytime(hour: number): boolean {
  return hour >= 7.5 && hour < 20;
}

export function isFineWeather({ condition, temp = 12 }: CrowdFrame["weather"]): boolean {
  return condition !== "rain" && condition !== "storm" && condition !== "smog" && temp > 3 && temp < 34;
}

/** What people do at home is chosen anew every forty game minutes. */
export function slotOf(totalHours: number): number {
  return Math.floor(totalHours * 1.5);
}
