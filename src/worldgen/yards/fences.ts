// A yard's fences: one from each side of the house out to the yard's edge, and one along the edge that it shares with
// a neighbour, where the two lean and talk.

import { blockIds } from "../../core/blocks/registry";
import { blockSolid } from "../../core/blocks/tables";
import { distanceToRect } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import { span } from "../../core/math";
import { toStreet } from "./draft";
import type { HomeDraft, YardSide } from "./home-draft";
import type { Neighbour } from "./surroundings";

const sideFenceChance = 0.62;
/** The share of neighbours who have a fence between them. */
const chatFenceShare = 0.7;
/** Nobody leans on a fence of fewer cells. */
const shortestChatFence = 3;
/** How far from the fence's line those who chat stand. */
const chatDistance = 0.43;

/** Fences the yard's first row on one side. The side with the path gets a gate, and beside it a mailbox if none stands. */
export function buildSideFence(yard: HomeDraft, side: YardSide, hasPath: boolean): void {
  const { column, outward } = side;
  const row = span(0, yard.frame.d - 1).find((v) => yard.cell(column, v)?.yard);
  if (row === undefined) return;

  const posts: number[] = [];
  for (let u = column; yard.isFree(u, row) || (u === column && yard.claimOf(u, row) === "path"); u += outward) {
    if (!hasPath || u !== column) posts.push(u);
  }
  const isFenced = yard.rng.chance(sideFenceChance);
  if (isFenced) for (const u of posts) yard.putFence(u, row);
  yard.plan[side.fenceField] = isFenced ? row : -1;

  if (!hasPath || yard.hasMailboxPost || posts.length === 0) return;
  const [u] = posts;
  if (isFenced) yard.put(u, row, blockIds.air);
  yard.claim(u, row, "mail");
  yard.addMailbox("mailbox_post", yard.pose(u, row, toStreet));
  yard.block(u, row);
}

/** Fences the yard's outermost column on one side, when a neighbour lives beyond it, and marks where the two meet. */
export function buildChatFence(yard: HomeDraft, side: YardSide): void {
  const { column, outward } = side;
  const { frame, plan } = yard;
  const chatRow = frame.d - 2;
  let edge = column;
  while (yard.cell(edge + outward, chatRow)?.yard) edge += outward;
  if (edge === column) return;

  const beyond = edge + outward;
  const neighbour = neighbourAt(yard, beyond, chatRow);
  if (!neighbour || !buildsSharedFence(yard, neighbour)) return;

  const sideFenceRow = plan[side.fenceField] ?? -1;
  const length = runFenceBack(yard, edge, sideFenceRow >= 0 ? sideFenceRow : 1, chatRow);
  const canStandBeyond = !blockSolid[yard.blockAt(beyond, chatRow)] && blockSolid[yard.blockAt(beyond, chatRow, -1)];
  if (length < shortestChatFence || !canStandBeyond) return;
  plan.spots.chat.push([
    ...yard.pose(edge - chatDistance * outward, chatRow, [outward, 0]),
    ...yard.pose(edge + chatDistance * outward, chatRow, [-outward, 0]),
    neighbour.id,
  ]);
}

function neighbourAt(yard: HomeDraft, u: number, v: number): Neighbour | undefined {
  const [x, z] = yard.frame.point(u, v);
  return yard.ground.homes.find((home) => {
    const distance = distanceToRect(home, x, z);
    return distance > 0.4 && distance < 4.5;
  });
}

/** Both neighbours come to the same answer on whether there is a fence; the one with the lower key builds it. */
function buildsSharedFence({ home, plan }: HomeDraft, neighbour: Neighbour): boolean {
  const hash = cellHash(Math.min(home.x0, neighbour.x0), Math.min(home.z0, neighbour.z0), 4447);
  return plan.id < neighbour.id && hash <= chatFenceShare;
}

/** Fences column `u` from `firstRow` to behind the house, and returns the number of its cells. */
function runFenceBack(yard: HomeDraft, u: number, firstRow: number, chatRow: number): number {
  let length = 0;
  for (const v of span(firstRow, yard.frame.d + 2)) {
    const joinsSideFence = v === firstRow && yard.claimOf(u, v) === "fence";
    if (yard.isFree(u, v) || joinsSideFence) {
      yard.putFence(u, v);
      length++;
    } else if (v > chatRow) {
      break;
    }
  }
  return length;
}
