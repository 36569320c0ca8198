// What a yard puts on the house itself: seats on the porch, boxes under the windows, a mailbox on the wall.

import { blockSolid } from "../../core/blocks/tables";
import { type Point, planeLength } from "../../core/geometry";
import { span } from "../../core/math";
import { seatTints, toStreet } from "./draft";
import { frontBedDistance } from "./gardens";
import { type HomeDraft, patch } from "./home-draft";
import { porchRegistry, porchWallRow } from "./porch";

/** For each kind of porch: the chance that a pair of columns gets the swing, and how many may sit there. */
const porchSeating = { full: { swingChance: 0.75, seats: 4 }, part: { swingChance: 0.45, seats: 2 } };

/** The swing hangs from the porch's ceiling; its two seats lie this far to either side of its middle. */
const swingHeight = 4;
const swingSeatOffset = 0.32;

/** Notes the porch's floor in the plan, and gives it a swing, rockers or both. */
export function furnishPorch(yard: HomeDraft): void {
  const porch = porchRegistry.get(yard.plan.id);
  if (!porch || porch.kind === "none") return;
  const { kind, du, pu0, pu1 } = porch;
  const { frame, plan, rng } = yard;
  const floor = patch(pu0, 0, pu1 - pu0 + 1, porchWallRow).filter(([u, v]) => !blockSolid[yard.blockAt(u, v)]);
  plan.porch = { kind, cells: floor.map(([u, v]): Point => [frame.mx(u, v), frame.mz(u, v)]) };

  const { swingChance, seats } = porchSeating[kind];
  const columns = span(pu0, pu1)
    .filter((u) => Math.abs(u - du) > 1)
    .sort((a, b) => Math.abs(b - du) - Math.abs(a - du));
  const swingColumn = columns.find((u) => columns.includes(u + 1) && rng.chance(swingChance));
  if (swingColumn !== undefined) hangSwing(yard, swingColumn + 0.5);

  for (const u of columns) {
    if (u === swingColumn || u - 1 === swingColumn) continue;
    if (plan.spots.sit.length >= seats) break;
    yard.addRocker(u, 1, toStreet, 0.36);
    if (!rng.chance(0.6)) break;
  }
}

export function hangWindowBoxes(yard: HomeDraft): void {
  if (!yard.rng.chance(0.3 + 0.5 * yard.keenness)) return;
  const { w, d } = yard.frame;
  for (const { column, outward } of yard.sides) {
    for (const v of span(1, d - 2)) {
      const hasRoom = yard.cell(column, v)?.walk === false && yard.claimOf(column, v) !== "fence";
      if (hasRoom && yard.isWindow(column - outward, v)) yard.plan.boxes.push(yard.pose(column, v, [outward, 0]));
    }
  }
  const row = frontWallRow(yard);
  for (const u of span(1, w - 2)) {
    if (yard.isWindow(u, row) && hasRoomInFront(yard, u)) yard.plan.boxes.push(yard.pose(u, row - 1, toStreet));
  }
}

/** For a home that found no ground for a mailbox on a post. */
export function hangWallMailbox(yard: HomeDraft): void {
  const { du } = yard.frame;
  if (!yard.hasMailboxPost) yard.hangMailbox([du + 1, du - 1], frontWallRow(yard));
}

function hangSwing(yard: HomeDraft, u: number): void {
  const pose = yard.pose(u, 0.85, toStreet);
  const prop = yard.addProp("porch_swing", pose, { y: yard.y + swingHeight, tint: yard.drawBelow(seatTints), seat: 1 });
  for (const offset of [-swingSeatOffset, swingSeatOffset]) {
    yard.plan.spots.sit.push([...yard.pose(u + offset, 0.8, toStreet), "swing", prop, offset]);
  }
}

function frontWallRow(yard: HomeDraft): number {
  return yard.plan.porch ? porchWallRow : 0;
}

/** A box must stand in the way neither of a porch's seat nor of the sidewalk. */
function hasRoomInFront(yard: HomeDraft, u: number): boolean {
  if (!yard.plan.porch) return (yard.cell(u, -1)?.rd ?? 0) >= frontBedDistance;
  const [x, z] = yard.frame.point(u, 1);
  return !yard.plan.props.some((prop) => prop.seat && planeLength(prop.x - x, prop.z - z) < 1.1);
}
