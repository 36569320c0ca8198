// The ski lodge: an A-frame with a glazed front, a terrace on the side toward the run, and the chairlift behind it.

import { blockIds } from "../../core/blocks/registry";
import { planeLength } from "../../core/geometry";
import type { LotBuilder } from "../builder/builder";
import { parkVehicle } from "../builder/builder-parking";
import { furnishSite, type PitchedRoof, pitchedLotRoof, stoneMix } from "./kit";
import { buildSkiLift } from "./ski-lift";

interface Lodge {
  /** The terrace lies at the high end of u. */
  mirrored: boolean;
  /** The u of the cell that lies so many cells from the terrace's edge of the lot. */
  fromTerrace(cells: number): number;
  /** The wall that is farther from the terrace, in cells from that edge. */
  farWall: number;
  /** The u of the side walls and of the door, and the v of the back wall. */
  left: number;
  right: number;
  middle: number;
  back: number;
  /** The level of the floor's planks. */
  floor: number;
}

// biome-ignore format: table
const {
  air, gravel, cobble, stone_brick, log, planks, dark_planks, glass, window, fence, sign_board, table, chair, ski_rack,
  log_pile, propane, roof_dark, roof_red,
} = blockIds;

const front = 4;
const terraceWidth = 8;
/** The loft covers the hall from this row back. */
const loftEdge = 11;

export function buildSkiLodge(site: LotBuilder): void {
  const roofing = site.rng.pick([roof_dark, roof_red, roof_dark]);
  const lodge = planLodge(site);
  const { left, right, back, floor } = lodge;
  site.floor(gravel);
  site.floor(stone_brick, 0, 0, site.w - 1, front - 1);

  site.floor(cobble, left, front, right, back);
  site.fill(left, floor, front, right, floor, back, dark_planks);
  site.shell(left, floor + 1, front, right, floor + 1, back, (u, _y, v) =>
    v === back && u !== left && u !== right ? dark_planks : log,
  );
  const roof = pitchedLotRoof(site, left, front, right, back, floor + 1, 2, roofing, dark_planks, "v");
  glazeFront(site, lodge, roof);
  cutWindows(site, lodge, roof);
  raiseChimney(site, lodge, roof);
  layLoft(site, lodge, roof);

  buildEntryDeck(site, lodge);
  buildTerrace(site, lodge);
  stockYard(site, lodge);
  furnishSite(site, "lodge", floor + 1);
  buildSkiLift(site.world, site.level, site.lot.run);
}

function planLodge(site: LotBuilder): Lodge {
  const mirrored = runLiesAtHighU(site);
  const fromTerrace = (cells: number) => (mirrored ? site.w - 1 - cells : cells);
  const farWall = Math.min(site.w - 4, 18);
  const walls = [fromTerrace(terraceWidth), fromTerrace(farWall)];
  const [left, right] = [Math.min(...walls), Math.max(...walls)];
  const back = Math.min(site.d - 5, 19);
  return { mirrored, fromTerrace, farWall, left, right, middle: (left + right) >> 1, back, floor: site.y };
}

function runLiesAtHighU(site: LotBuilder): boolean {
  const { run } = site.lot;
  if (!run) return false;
  const distanceFrom = (u: number) => {
    const [x, z] = site.xz(u, site.d >> 1);
    return planeLength(x - (run.x0 + run.x1) / 2, z - (run.z0 + run.z1) / 2);
  };
  return distanceFrom(site.w - 1) < distanceFrom(0);
}

function glazeFront(site: LotBuilder, { left, right, middle, floor }: Lodge, roof: PitchedRoof): void {
  for (let u = left + 1; u < right; u++) {
    for (let y = floor + 1; y < roof.bot(u); y++) {
      const isMullion = u === middle ? y > floor + 3 : (u - middle) % 3 === 0;
      const isTransom = y === floor + 4 || y === floor + 8;
      site.s(u, y, front, isMullion || isTransom ? dark_planks : glass);
    }
  }
  site.fill(middle - 1, floor + 1, front, middle + 1, floor + 3, front, air);
  site.recordDoor(middle, front, floor + 1, 3, 3);
  site.fill(middle - 2, floor + 5, front - 1, middle + 2, floor + 5, front - 1, sign_board);
}

function cutWindows(site: LotBuilder, { left, right, middle, back, floor }: Lodge, roof: PitchedRoof): void {
  for (let v = 7; v < back - 1; v += 4) {
    for (const u of [left + 1, right - 1]) site.s(u, roof.bot(u), v, window);
  }
  for (const u of [middle - 2, middle + 2]) site.fill(u, floor + 2, back, u, floor + 3, back, window);
}

function raiseChimney(site: LotBuilder, { middle, back, floor }: Lodge, { peak }: PitchedRoof): void {
  const v = back + 1;
  const stone = (u: number, y: number) => stoneMix(u, y, back);
  site.fill(middle - 1, floor, v, middle + 1, peak - 4, v, stone);
  site.fill(middle, peak - 3, v, middle, peak + 1, v, stone);
  site.s(middle, peak + 2, v, stone_brick);
  site.fill(middle, floor + 1, back, middle, floor + 2, back, cobble);
}

/** Only as wide as one can stand under the roof. */
function layLoft(site: LotBuilder, { left, right, back, floor }: Lodge, roof: PitchedRoof): void {
  for (let u = left + 1; u < right; u++) {
    if (roof.bot(u) <= floor + 7) continue;
    for (let v = loftEdge; v < back; v++) site.s(u, floor + 5, v, planks);
    site.s(u, floor + 6, loftEdge, fence);
  }
}

function buildEntryDeck(site: LotBuilder, { middle, floor }: Lodge): void {
  site.fill(middle - 2, floor, front - 2, middle + 2, floor, front - 1, planks);
  for (const u of [middle - 3, middle + 3]) site.lampPost(u, front - 2, floor, 2);
}

function buildTerrace(site: LotBuilder, { fromTerrace, back, floor }: Lodge): void {
  const [edge, inner, tableU] = [fromTerrace(0), fromTerrace(terraceWidth - 1), fromTerrace(2)];
  const y = floor + 1;
  const leadsToGap = (v: number) => Math.abs(v - (front + ((back - front) >> 1))) <= 1;
  site.fill(edge, floor, front, inner, floor, back, planks);
  for (let v = front; v <= back; v++) if (!leadsToGap(v)) site.s(edge, y, v, fence);
  site.fill(edge, y, back, inner, y, back, fence);
  for (let v = 6; v + 1 < back; v += 5) {
    if (leadsToGap(v)) continue;
    site.s(tableU, y, v, table);
    site.s(tableU, y, v - 1, chair);
    site.s(tableU, y, v + 1, chair);
    site.s(fromTerrace(1), y, v, chair);
    site.umbrella(tableU, v, y + 1);
  }
}

/** Ski racks in front; firewood behind, and the snowcat and the gas where the lot is deep enough. */
function stockYard(site: LotBuilder, { mirrored, fromTerrace, farWall, back }: Lodge): void {
  const { y } = site;
  site.fill(fromTerrace(0), y, 1, fromTerrace(5), y, 1, ski_rack);
  site.fill(fromTerrace(farWall - 4), y, back + 2, fromTerrace(farWall - 2), y + 1, back + 2, log_pile);
  if (site.d - 1 < back + 4) return;
  const row = back + 3;
  const pad = [fromTerrace(2), fromTerrace(2), row, row] as const;
  parkVehicle(site, "snowcat", mirrored ? site.w - 3.4 : 3.4, row + 0.5, pad, [mirrored ? 1 : -1, 0]);
  site.fill(fromTerrace(8), y, row, fromTerrace(9), y, row, propane);
}
