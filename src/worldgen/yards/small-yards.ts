// The yards of trailer parks and townhouses. They lie within their lots and write no blocks: they only add props and
// flowers where the building has left room for them.

import { blockIds } from "../../core/blocks/registry";
import { makeRng } from "../../core/rng";
import type { World } from "../../core/world/world";
import type { WorldWriter } from "../../core/world/writer";
import { toStreet, YardDraft } from "./draft";
import type { HomeSite } from "./porch-frame";
import { type TrailerSite, trailerLength, trailerSites } from "./trailer-sites";
import { flowerColours, type YardPlan } from "./yard-plan";
import { storeYard } from "./yard-records";

/** The columns of a trailer's own yard, at its end away from the lane. */
const trailerYardWidth = 6;
const townhouseWallRow = 1;

/** A mailbox at the lane for each trailer, and a rocker and flowers in its yard. */
export function buildTrailerYard(world: World, writer: WorldWriter, lot: HomeSite, y: number): YardPlan {
  const yard = new YardDraft(writer, lot, "trailer", y, makeRng((lot.x0 * 977) ^ (lot.z0 * 131)));
  for (const [number, site] of trailerSites(yard.frame).entries()) {
    furnishTrailerYard(yard, site, number);
    const [u, v] = [yard.frame.du + 2 * site.side, site.row + 3];
    if (isAir(yard, u, v)) yard.addMailbox("mailbox_post", yard.pose(u, v, [-site.side, 0]));
  }
  return storeYard(world, yard.plan);
}

/** Boxes under most of the front windows, and a mailbox beside each door. */
export function buildTownhouseYard(world: World, writer: WorldWriter, lot: HomeSite, y: number): YardPlan {
  const yard = new YardDraft(writer, lot, "townhouse", y, makeRng((lot.x0 * 733) ^ (lot.z0 * 211)));
  const v = townhouseWallRow;
  for (let u = 1; u <= yard.frame.w - 2; u++) {
    if (yard.isWindow(u, v) && yard.rng.chance(0.8)) yard.plan.boxes.push(yard.pose(u, v - 1, toStreet));
    if (isAir(yard, u, v) && isAir(yard, u, v, 1)) yard.hangMailbox([u - 1, u + 1], v);
  }
  return storeYard(world, yard.plan);
}

function furnishTrailerYard(yard: YardDraft, { side, first, row }: TrailerSite, number: number): void {
  const from = side < 0 ? first - trailerYardWidth : first + trailerLength;
  const to = from + trailerYardWidth - 1;
  if (from < 0 || to >= yard.frame.w) return;

  const rockerColumn = side < 0 ? to - 1 : from + 1;
  if (isAir(yard, rockerColumn, row + 1)) yard.addRocker(rockerColumn, row + 1, [side, 0], 0.4);

  const middle = (from + to) >> 1;
  const beds = [middle - 1, middle + 1].filter((u) => isAir(yard, u, row));
  for (const u of beds) {
    const colour = flowerColours[(number + u) % flowerColours.length];
    yard.plan.beds.push([...yard.position(u, row), `flower:${colour}`, u & 1]);
  }
  const tended = beds.find((u) => u !== rockerColumn && isAir(yard, u, row + 1));
  if (tended !== undefined) yard.plan.spots.garden.push(yard.pose(tended, row + 0.78, toStreet));
}

function isAir(yard: YardDraft, u: number, v: number, up = 0): boolean {
  return yard.blockAt(u, v, up) === blockIds.air;
}
