// No two people take one place in a frame. Whoever comes second gets the nearest like it, stands beside it, or mills about.

import type { Layout, PersonSpot, Position, Seat, Stance, WorkStand } from "../../../api/spots";
import type { TownPerson } from "../../../api/town";
import { planeLength } from "../../../core/geometry";
import { lowestBy } from "../../../sim/kernel/helpers";
import type { CrowdState } from "../crowd-state";
import { isStandable } from "../layouts/standing";
import { milling, seatSpot } from "./spot-kit";
import { atStand, isTill } from "./work-spot";

/** Steps of 0.85 m to the side, and (negative) to the front. */
// biome-ignore format: table
const stepsAside = [[1, 0], [-1, 0], [0, -1], [1, -1], [-1, -1], [2, 0], [-2, 0]] as const;
/** A level counts as four metres. */
const dearestAlternative = 14;

/**
 * Both limits must be undercut: closer than 0.62 m across the floor and less than 1.2 m apart in
 * height, so places one above the other do not clash.
 */
export function isTaken(claims: readonly Position[], x: number, y: number, z: number): boolean {
  for (const other of claims) {
    if ((other.x - x) ** 2 + (other.z - z) ** 2 < 0.62 ** 2 && Math.abs(other.y - y) < 1.2) return true;
  }
  return false;
}

/**
 * The order of calls decides who keeps a place, since each claim is pushed onto the crowd's shared
 * list and tested by later calls. A spot without a position, or one that glides, passes through
 * and claims nothing.
 */
export function claim(crowd: CrowdState, person: TownPerson, spot: PersonSpot): PersonSpot {
  const { at, lay } = spot;
  if (!at || spot.glide) return spot;
  const { claims } = crowd;
  const found = isTaken(claims, at.x, at.y, at.z)
    ? ((lay && alike(claims, spot, at, lay)) ?? beside(crowd, spot, at))
    : spot;
  if (found?.at) claims.push(found.at);
  // Nothing was free nearby: with a layout they mill about, without one they keep the taken spot,
  // and neither is added to the claims.
  return found ?? (lay ? milling(`mill:${person.locationId || person.homeId}`, lay) : spot);
}

/**
 * Null sends the caller on to beside(); a milling spot returned from here skips that step.
 */
function alike(claims: readonly Position[], spot: PersonSpot, at: Stance, lay: Layout): PersonSpot | null {
  // A place 3 m off and one level up costs 3 + 4 = 7, within the limit of 14.
  const cost = ({ x, y, z }: Position) => planeLength(x - at.x, z - at.z) + 4 * Math.abs(y - at.y);
  const cheapest = <Item extends Position>(list: readonly Item[], fits: (item: Item) => boolean) =>
    lowestBy(
      list.filter((item) => fits(item) && cost(item) < dearestAlternative && !isTaken(claims, item.x, item.y, item.z)),
      cost,
    );

  const { seat } = spot;
  if (seat && "unit" in seat) {
    // Beds need only share the unit and kind, while another seat must also be at the same table.
    const isLike = ({ unit, kind, table }: Seat) =>
      unit === seat.unit && kind === seat.kind && (kind === "bed" || table === seat.table);
    const other = cheapest(seat.kind === "bed" ? lay.beds : lay.seats, isLike);
    return other ? seatSpot(`${spot.key}>${other.x},${other.z}`, other, spot.pose, lay) : null;
  }
  // Matched by identity, so the spot must carry the layout's own stand object; an equal copy would
  // not be found.
  const stand = spot.key.startsWith("stand:") && lay.stands.find((each) => each === at);
  if (!stand) return null;
  // Somebody from a till may only move to a stand that is behind as well.
  const isLike = ({ at: fixture, unit, behind }: WorkStand) =>
    fixture === stand.at && unit === stand.unit && (behind || !isTill(stand));
  const other = cheapest(lay.floorOf(lay.stands), isLike);
  if (other) return atStand(other, lay);
  // Before the counter they would hide whoever is at the till.
  return isTill(stand) ? milling(`mill:${lay.id}`, lay) : null;
}

/**
 * Tries the steps in table order and takes the first that fits. At yaw 0, [1, 0] adds 0.85 to x
 * and [0, -1] adds 0.85 to z, which is forwards.
 */
function beside(
  { claims, game }: CrowdState,
  spot: PersonSpot,
  { x: fromX, y, z: fromZ, yaw }: Stance,
): PersonSpot | null {
  const { lay, go } = spot;
  const room = lay && go && lay.cellAt(go.x, go.y, go.z)?.unit;
  const sin = 0.85 * Math.sin(yaw);
  const cos = 0.85 * Math.cos(yaw);
  for (const [side, back] of stepsAside) {
    const x = fromX + cos * side - sin * back;
    const z = fromZ - sin * side - cos * back;
    if (isTaken(claims, x, y, z) || !isStandable(game.world, x, Math.round(y), z)) continue;
    // With a layout, a step that lands on no cell is refused too, because its detour is then
    // undefined and not 0.
    const cell = lay?.cellAt(x, y, z);
    // Not behind the wall.
    if (lay && (cell?.detour !== 0 || cell.unit !== room)) continue;
    const key = `${spot.key}~${side},${back}`;
    // The seat goes and the pose becomes standing, as they are now next to the furniture; the yaw
    // stays, so they face as before.
    return { ...spot, key, pose: "stand", at: { x, y, z, yaw }, go: lay ? cell : go, seat: undefined };
  }
  return null;
}
