// A brick manor behind a fountain court, with a portico under a front bay, two chimneys and a round corner tower.
// The owner's arrival spot (core/valley/arrival-spots.ts) relies on where the drive and the front door lie.

import { blockIds } from "../../core/blocks/registry";
import { planeLength } from "../../core/geometry";
import { clamp } from "../../core/math";
import { addRoundRoof } from "../../core/world/roofs";
import type { LotBuilder } from "../builder/builder";
import { pitchedLotRoof } from "./kit";

interface Manor {
  /** The u that the gate, the fountain and the front door line up on. */
  axis: number;
  /** The u of the right wall and the v of the back wall. */
  right: number;
  back: number;
  /** The levels of the two floor slabs and of the top course of the walls. */
  ground: number;
  upper: number;
  eave: number;
}

// biome-ignore format: table
const {
  air, water, grass, dirt, gravel, leaves, bush, flower_red, dark_brick, stone_brick, white_concrete, planks, dark_planks,
  window, lamp, metal_dark, roof_dark,
} = blockIds;

const left = 2;
const front = 11;
/** The v of the portico's front row, and of the fountain. */
const porticoFront = 8;
const fountainRow = 4;

// biome-ignore format: table
const towerWindows = [[0, -2], [2, 0], [-2, 0], [0, 2]];

export function buildLakeMansion(site: LotBuilder): void {
  const { w, d, y, level } = site;
  const axis = clamp(site.du, 8, w - 9);
  const manor: Manor = { axis, right: w - 3, back: d - 2, ground: y, upper: level + 6, eave: level + 10 };
  site.floor(grass);
  encloseGarden(site, axis);
  layFountainCourt(site, axis);
  layOutGarden(site, axis);

  raiseHouse(site, manor);
  cutWindows(site, manor);
  buildPortico(site, manor);
  buildFrontBay(site, manor);
  raiseChimneys(site, manor, raiseRoofs(site, manor));
  raiseTower(site, manor);
}

/** A low wall with a gate and a gap for the drive in front, and hedges all round. */
function encloseGarden(site: LotBuilder, axis: number): void {
  const { w, d, y } = site;
  for (let u = 0; u < w; u++) {
    if (Math.abs(u - axis) <= 1 || (u >= axis + 3 && u <= axis + 6)) continue;
    if (u % 4 === 0) site.fill(u, y, 0, u, y + 1, 0, stone_brick);
    else site.s(u, y, 0, dark_brick);
    site.fill(u, y, 1, u, y + 1, 1, leaves);
  }
  for (const u of [axis - 2, axis + 2, axis + 7]) {
    site.fill(u, y, 0, u, y + 2, 0, stone_brick);
    site.s(u, y + 3, 0, lamp);
  }
  for (const u of [0, w - 1]) site.fill(u, y, 1, u, y + 1, d - 1, leaves);
  site.fill(1, y, d - 1, w - 2, y + 1, d - 1, leaves);
}

function layFountainCourt(site: LotBuilder, axis: number): void {
  const { y, level } = site;
  for (let v = 0; v < front; v++) {
    for (let u = 1; u <= site.w - 2; u++) {
      const distance = planeLength(u - axis, v - fountainRow);
      const onRing = distance >= 2.4 && distance <= 3.6;
      const onApproach = Math.abs(u - axis) <= 1 && (v <= 1 || v >= 7);
      if (onRing || onApproach) {
        site.s(u, level, v, gravel);
        if (v > 1) site.s(u, y, v, air);
      } else if (distance < 1.3) {
        site.s(u, level, v, stone_brick);
        site.s(u, y, v, water);
      } else if (distance <= 2.2) site.s(u, y, v, stone_brick);
    }
  }
  site.fill(axis, y, fountainRow, axis, y + 1, fountainRow, stone_brick);
  site.s(axis, y + 2, fountainRow, water);
}

/** The drive, lamps, clipped shrubs, and a bed along the house. */
function layOutGarden(site: LotBuilder, axis: number): void {
  const { w, y } = site;
  site.floor(gravel, axis + 3, 0, axis + 6, 7);
  site.fill(axis + 3, y, 0, axis + 6, y + 1, 7, air);
  site.lampPost(axis - 6, 7, y);
  site.lampPost(axis + 8, 6, y);
  for (const u of [3, w - 4]) for (const v of [4, 8]) site.fill(u, y, v, u, y + 2, v, leaves);
  for (let u = 3; u <= w - 4; u++) {
    if (Math.abs(u - axis) <= 4) continue;
    site.s(u, site.level, front - 1, dirt);
    site.s(u, y, front - 1, u % 2 === 1 ? bush : flower_red);
  }
}

function raiseHouse(site: LotBuilder, { right, back, ground, upper, eave }: Manor): void {
  site.shell(left, ground, front, right, ground, back, stone_brick);
  site.shell(left, ground + 1, front, right, eave, back, dark_brick);
  site.fill(left + 1, ground, front + 1, right - 1, ground, back - 1, dark_planks);
  site.fill(left + 1, upper, front + 1, right - 1, upper, back - 1, planks);
  site.shell(left, upper, front, right, upper, back, stone_brick);
  for (const u of [left, right]) for (const v of [front, back]) setQuoins(site, u, ground + 1, eave, v);
}

function cutWindows(site: LotBuilder, { axis, right, back, ground, upper }: Manor): void {
  for (const y of [ground + 2, upper + 2]) {
    for (let u = left + 2; u <= right - 2; u++) {
      if (Math.abs(u - axis) >= 5 && (u - axis) % 3 === 0) setWindow(site, u, y, front);
    }
    for (let u = left + 2; u <= right - 2; u += 3) setWindow(site, u, y, back);
    for (let v = front + 2; v <= back - 2; v += 3) {
      setWindow(site, left, y, v);
      // The tower takes the place of the first window on the right.
      if (v > front + 2) setWindow(site, right, y, v);
    }
  }
}

function buildPortico(site: LotBuilder, { axis, ground, upper }: Manor): void {
  const standColumn = (u: number, v: number) => site.fill(u, ground + 1, v, u, upper - 1, v, white_concrete);
  site.fill(axis - 3, ground, porticoFront, axis + 3, ground, front - 1, stone_brick);
  for (const offset of [-3, -1, 1, 3]) standColumn(axis + offset, porticoFront);
  for (const offset of [-3, 3]) standColumn(axis + offset, front - 1);
  site.fill(axis - 3, upper, porticoFront, axis + 3, upper, front - 1, white_concrete);
  site.door(axis, front, ground + 1, 1, 3);
  site.s(axis, upper - 1, porticoFront + 1, lamp);
}

function buildFrontBay(site: LotBuilder, { axis, upper, eave }: Manor): void {
  site.shell(axis - 3, upper + 1, porticoFront, axis + 3, eave, front, dark_brick);
  site.fill(axis - 2, upper, porticoFront + 1, axis + 2, upper, front, planks);
  site.fill(axis - 2, upper + 1, front, axis + 2, eave - 1, front, air);
  for (const u of [axis - 2, axis, axis + 2]) setWindow(site, u, upper + 1, porticoFront);
  for (const u of [axis - 3, axis + 3]) setQuoins(site, u, upper + 1, eave, porticoFront);
}

/** The main roof and the bay's cross gable. Returns the level of the main ridge. */
function raiseRoofs(site: LotBuilder, { axis, right, back, eave }: Manor): number {
  const { peak } = pitchedLotRoof(site, left, front, right, back, eave + 1, 1.5, roof_dark, dark_brick, "u");
  pitchedLotRoof(site, axis - 3, porticoFront, axis + 3, front + 3, eave + 1, 1.5, roof_dark, dark_brick, "v");
  site.fill(axis, eave + 2, porticoFront, axis, eave + 3, porticoFront, window);
  return peak;
}

function raiseChimneys(site: LotBuilder, { right, back, ground, eave }: Manor, peak: number): void {
  const v = (front + back) >> 1;
  for (const wall of [left, right]) {
    const u = wall === left ? wall - 1 : wall + 1;
    site.fill(u, ground, v, u, peak + 1, v + 1, dark_brick);
    site.fill(u, peak + 2, v, u, peak + 3, v + 1, stone_brick);
    site.fill(wall, eave + 1, v, wall, peak + 1, v + 1, dark_brick);
    site.fill(u, peak + 4, v, u, peak + 4, v + 1, metal_dark);
  }
}

/** It stands on the front right corner, and is one storey higher than the house. */
function raiseTower(site: LotBuilder, { right: u, ground, upper, eave }: Manor): void {
  const v = front;
  const [attic, top] = [eave + 1, eave + 4];
  const [outer, inner] = [() => 2.4, () => 1.6];
  site.cyl(u, v, ground, ground, outer, stone_brick, false);
  site.cyl(u, v, ground + 1, top, outer, dark_brick);
  site.cyl(u, v, ground, ground, inner, dark_planks, false);
  for (const y of [upper, attic]) site.cyl(u, v, y, y, inner, planks, false);
  for (let y = ground + 1; y <= top; y++) {
    if (y !== upper && y !== attic) site.fill(u - 1, y, v - 1, u + 1, y, v + 1, air);
  }
  for (const y of [upper, attic]) site.cyl(u, v, y, y, outer, stone_brick);
  for (const y of [ground + 2, upper + 2, eave + 2]) {
    for (const [du, dv] of towerWindows) site.fill(u + du, y, v + dv, u + du, y + 1, v + dv, window);
  }

  const [x, z] = site.xz(u, v);
  addRoundRoof(site.world, x + 0.5, z + 0.5, top + 1, 3.1, 6.5, roof_dark);
  // A cone of plain blocks ends one level higher than a smooth one.
  const finial = top + (site.world.roofWorld.legacyRoofs ? 8 : 7);
  site.fill(u, finial, v, u, finial + 1, v, metal_dark);
}

/** Two panes high, under a stone lintel. */
function setWindow(site: LotBuilder, u: number, y: number, v: number): void {
  site.fill(u, y, v, u, y + 1, v, window);
  site.s(u, y + 2, v, stone_brick);
}

function setQuoins(site: LotBuilder, u: number, y0: number, y1: number, v: number): void {
  for (let y = y0; y <= y1; y += 2) site.s(u, y, v, stone_brick);
}
