// What lies between a cabin's deck and the lake: a boardwalk to a dock, or else a short gravel path, and a fire ring.

import { blockIds } from "../../core/blocks/registry";
import type { LotBuilder } from "../builder/builder";
import { clearColumn } from "../parts/earthworks";
import { vegetationBlocks } from "../parts/greenery";
import { fillColumn } from "../parts/kit";
import { groundTop, isPostInWater } from "../terrain/ground";
import { isWetColumn } from "./kit";

const { air, water, dirt, gravel, planks, chair, fence, lamp, ash, fire_ring } = blockIds;

/** Water farther than this many rows from the path's start gets no boardwalk. */
const farthestShore = 23;

// biome-ignore format: table
const fireSeats = [[-2, 0], [2, 0], [0, 2]];

/** Lays the path on the columns `u` and `u + 1`, straight back from the row `start`, which is a step down from the deck. */
export function layLakePath(site: LotBuilder, u: number, start: number, post: number): void {
  const shore = findShore(site, u, start);
  const end = shore === null ? start + 4 : shore + 5;
  for (let v = start; v <= end; v++) {
    const isStep = v === start;
    const hasPosts = isStep || (v - start + 1) % 3 === 0;
    const surface = isStep || shore !== null ? planks : gravel;
    for (const column of [u, u + 1]) {
      layPathCell(site, column, isStep ? site.level + 1 : site.level, v, surface, hasPosts ? post : null);
    }
  }
  if (shore !== null) buildDock(site, u, end, post);
}

/** Only where the ground around (u, v) is dry, flat and about as high as the lot. */
export function layFireRing(site: LotBuilder, u: number, v: number): void {
  const { world } = site;
  // Ash is no ground, so the ring of an earlier build leaves a dent here and is left as it is.
  const ground = groundTop(world, ...site.xz(u, v));
  if (Math.abs(ground - site.level) > 1) return;
  for (let dv = -2; dv <= 2; dv++) {
    for (let du = -2; du <= 2; du++) {
      const [x, z] = site.xz(u + du, v + dv);
      if (isWetColumn(world, x, z) || groundTop(world, x, z) !== ground) return;
    }
  }
  for (let dv = -1; dv <= 1; dv++) {
    for (let du = -1; du <= 1; du++) {
      const [x, z] = site.xz(u + du, v + dv);
      clearColumn(world, x, ground + 1, ground + 3, z, vegetationBlocks);
    }
  }
  site.s(u, ground, v, ash);
  site.s(u, ground + 1, v, fire_ring);
  for (const [du, dv] of fireSeats) {
    const inTheWay = site.g(u + du, ground + 1, v + dv);
    if (inTheWay === air || vegetationBlocks[inTheWay]) site.s(u + du, ground + 1, v + dv, chair);
  }
}

function findShore(site: LotBuilder, u: number, start: number): number | null {
  const { world } = site;
  for (let v = start + 1; v <= start + farthestShore; v++) {
    const [x, z] = site.xz(u, v);
    if (isWetColumn(world, x, z) || isPostInWater(world, x, groundTop(world, x, z) + 1, z)) return v;
  }
  return null;
}

/** Cuts through a rise. Over a dip or water the cell stands on `post`; without one, a dry dip is filled. */
function layPathCell(site: LotBuilder, u: number, y: number, v: number, surface: number, post: number | null): void {
  const { world } = site;
  const [x, z] = site.xz(u, v);
  const ground = groundTop(world, x, z, true);
  const bed = groundTop(world, x, z);
  const wet = isWetColumn(world, x, z);
  for (let above = y + 1; above <= Math.max(y + 4, ground); above++) {
    const block = world.get(x, above, z);
    if (block !== air && block !== water) world.gset(x, above, z, air);
  }
  world.gset(x, y, z, surface);
  if (!wet && ground >= y - 1) return;
  if (post !== null) fillColumn(world, x, bed + 1, y - 1, z, post);
  else if (!wet) fillColumn(world, x, bed + 1, y - 1, z, dirt);
}

function buildDock(site: LotBuilder, pathU: number, end: number, post: number): void {
  const [u0, u1] = [pathU - 2, pathU + 3];
  site.floor(planks, u0, end - 2, u1, end);
  for (const u of [u0, u1]) {
    for (const v of [end - 2, end]) {
      const [x, z] = site.xz(u, v);
      fillColumn(site.world, x, groundTop(site.world, x, z) + 1, site.y, z, post);
    }
  }
  for (const u of [u0 + 1, u1 - 1]) site.s(u, site.y, end, chair);
  site.s(u1, site.y, end - 1, fence);
  site.s(u1, site.y + 1, end - 1, lamp);
}
