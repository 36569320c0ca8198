// The ways through a yard: a path down one side of the house, a walk from the door to the street, where they are
// shovelled in winter and where that snow goes; and the mailbox at the kerb.

import { blockIds } from "../../core/blocks/registry";
import { blockSolid } from "../../core/blocks/tables";
import { yawFromDir } from "../../core/geometry";
import { span } from "../../core/math";
import { isOpenGrowth, sidewalkDistance } from "./analysis";
import { toBack, toStreet } from "./draft";
import type { HomeDraft, YardSide } from "./home-draft";
import { nearestOnRoads, yardReach } from "./surroundings";

const pathBlocks = [blockIds.cobble, blockIds.stone_brick, blockIds.brick, blockIds.mossy_stone];

/** A household shovels the sidewalk from this many metres off the road's centre line up to its own yard. */
const shovelledFrom = 3.95;

/** A mailbox stands this far to one side of the door, and between these distances from the road's centre line. */
const mailboxOffset = 1.3;
const mailboxNearest = 2.8;
const mailboxFarthest = 3;
const mailboxSearchStep = 0.2;

/** Paves the paths and returns the side that has, or would have had, the side path: the one with more room. */
export function layPaths(yard: HomeDraft): YardSide {
  const { d, du } = yard.frame;
  const [left, right] = yard.sides;
  const room = ({ column }: YardSide) => span(0, d - 1).filter((v) => yard.isFree(column, v)).length;
  const takesLeft = room(left) === room(right) ? yard.rng.chance(0.5) : room(left) > room(right);
  const side = takesLeft ? left : right;
  const paving = yard.rng.pick(pathBlocks);

  const pave = (u: number, v: number) => {
    yard.claim(u, v, "path");
    yard.layGround(u, v, paving);
    yard.plan.spots.shovel.push(yard.pose(u, v, v < 0 ? toStreet : toBack));
  };
  const sideRows = room(side) >= Math.min(4, d - 2) ? span(0, d + 1).filter((v) => yard.isFree(side.column, v)) : [];
  for (const v of sideRows) pave(side.column, v);
  for (let v = -1; v >= -yardReach && yard.isFree(du, v); v--) pave(du, v);

  markSidewalk(yard);
  for (const v of sideRows) if (v % 2 === 0) bankSnow(yard, side, v);
  return side;
}

/** Stands a mailbox at the edge of the road, on one side of the door's line or else on the other. */
export function standRoadsideMailbox(yard: HomeDraft): void {
  const first = yard.rng.chance(0.5) ? mailboxOffset : -mailboxOffset;
  if (!tryMailbox(yard, first)) tryMailbox(yard, -first);
}

function markSidewalk(yard: HomeDraft): void {
  const { w } = yard.frame;
  for (const u of span(0, w - 1)) {
    const cell = yard.cell(u, -1);
    if (!cell || cell.rd < shovelledFrom || cell.rd > sidewalkDistance) continue;
    if (cell.g === blockIds.asphalt || blockSolid[yard.blockAt(u, -1)]) continue;
    yard.plan.spots.shovel.push(yard.pose(u, -1, [u < w / 2 ? 1 : -1, 0]));
  }
}

/** Keeps two cells beside the path free for a bank of shovelled snow. */
function bankSnow(yard: HomeDraft, { column, outward }: YardSide, v: number): void {
  const u = column + outward;
  if (!yard.isFree(u, v) || !yard.isFree(u, v + 1)) return;
  yard.claim(u, v, "snow");
  yard.claim(u, v + 1, "snow");
  yard.plan.snow.push(yard.pose(column + 0.8 * outward, v + 0.5, [outward, 0]));
}

/** Walks from the house toward the street until the kerb, and tells whether a mailbox could stand there. */
function tryMailbox(yard: HomeDraft, offset: number): boolean {
  const { frame, writer, y } = yard;
  for (let step = 0; step * mailboxSearchStep < yardReach; step++) {
    const [x, z] = frame.point(frame.du + offset, -1 - step * mailboxSearchStep);
    const road = nearestOnRoads(yard.ground.roads, x, z);
    const distance = Math.sqrt(road.d2);
    if (distance > mailboxFarthest) continue;

    const [cellX, cellZ] = [Math.floor(x), Math.floor(z)];
    const growth = writer.get(cellX, y, cellZ);
    if (distance < mailboxNearest || !isOpenGrowth(growth) || !bearsPost(writer.get(cellX, y - 1, cellZ))) return false;
    if (growth !== blockIds.air) yard.write(cellX, y, cellZ, blockIds.air);
    yard.addMailbox("mailbox_post", [x, y, z, yawFromDir(road.x - x, road.z - z)]);
    yard.blockColumn(cellX, cellZ);
    return true;
  }
  return false;
}

function bearsPost(ground: number): boolean {
  return blockSolid[ground] !== 0 && ground !== blockIds.asphalt && ground !== blockIds.road_line;
}
