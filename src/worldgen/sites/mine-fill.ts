// The landfill in the old mine's hollow: a lined floor with a truck scale, and a mound that grows with the fill.
// It is drawn in world coordinates, since there is only one such hollow.

import { blockIds } from "../../core/blocks/registry";
import { blockSet } from "../../core/blocks/tables";
import { forEachColumn, inRect } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import { clamp01, finiteOr } from "../../core/math";
import { oldMine } from "../../core/valley/layout";
import type { WorldWriter } from "../../core/world/writer";
import type { LotBuilder } from "../builder/builder";
import { clearColumn } from "../parts/earthworks";
import { foliageBlocks } from "../parts/greenery";
import { fillBox, fillColumn, wallBox } from "../parts/kit";
import { groundTop } from "../terrain/ground";
import { standLampPost } from "./kit";
import { digMineAdit } from "./mine-adit";
import { cutRimBreach, nearestOnBreach } from "./mine-breach";
import { dumpBulkyJunk, heapMound, standGasVents } from "./mine-fill-mound";
import {
  clearLeftovers,
  fenceMineHollow,
  leftoversTop,
  linedGroundTop,
  mineFenceRect,
  parkMineDozer,
  pondOutflow,
  takeDownMineFence,
} from "./mine-grounds";
import { oldMineCartsKey } from "./mine-relics";
import { trashBlock } from "./trash";

/**
 * Neither field has to be set. A missing `fill` counts as an empty landfill, a missing `blown` as
 * one that never burst.
 */
export interface MineFillState {
  /** The share of the capacity that is used, 0 to 1. */
  fill?: number;
  /** The landfill has burst at least once. */
  blown?: boolean;
}

// biome-ignore format: table
const {
  air, coarse_dirt, gravel, concrete, concrete_dark, metal, metal_dark, green_planks, office_glass, sign_board, desk,
  chair, lamp, sludge,
} = blockIds;

// biome-ignore format: table
const linerGround = blockSet(
  "grass", "dirt", "coarse_dirt", "podzol", "gravel", "stone", "mossy_stone", "cobble", "dry_grass",
);

/** What the reopened mine stands up before the adit. */
const portalFittings = blockSet("lamp", "lamp_post", "concrete");
const outflowPipe = blockSet("metal_dark");

const { floor } = oldMine;
const [, aditZ] = oldMine.adit;

/**
 * The steps build on each other's blocks. Leftovers go first, because the liner and the mound take
 * their level from the ground they find. The track, the scale house and the pond then replace
 * cells of the floor layer, and the mound is heaped on the liner. The fence comes last, since it
 * stands on the ground as the breach leaves it.
 */
export function buildMineFill({ world, rng }: LotBuilder, state: MineFillState | null): void {
  // Held within 0 and 1, so a state with a fill of 7 builds the same mound as one with 1.
  const fill = clamp01(finiteOr(state?.fill));
  const blown = state?.blown === true;

  clearLeftovers(world, (x, z) => {
    if (isBeforeAdit(x, z, 4)) clearColumn(world, x, floor + 1, leftoversTop, z, portalFittings);
  });
  // The pipe needs its own pass: metal_dark is not in the junk that clearLeftovers takes away, and
  // the pipe's last column, x 202, lies outside its ring, which ends at 201.
  forEachColumn(pondOutflow, (x, z) => clearColumn(world, x, floor + 1, leftoversTop, z, outflowPipe));
  world.unpark?.(oldMineCartsKey);
  digMineAdit(world, "old");

  layLiner(world);
  layTrackAndScale(world);
  buildScaleHouse(world);
  if (!blown && fill > 0.04) digLeachatePond(world);
  raiseLightMast(world);

  if (fill > 0.01) {
    const { face, cover } = heapMound(world, fill, blown);
    dumpBulkyJunk(world, face, rng);
    if (fill > 0.3) standGasVents(world, cover, rng);
  }
  if (fill >= 0.75) buryAditMouth(world);
  // After the mound, whose foot can reach in here: at x 183 its slope allows 1.1 * 3.5 = 3.85, so
  // 3 cells. The dozer clears them before it parks.
  parkMineDozer(world, 183, 695, floor + 1, true);
  if (blown) burstRim(world);
  fenceMineHollow(world, sign_board);
}

function isBeforeAdit(x: number, z: number, halfWidth: number): boolean {
  return x < mineFenceRect.x0 && Math.abs(z - aditZ) <= halfWidth;
}

/** The liner covers the floor and the foot of the slopes. */
function layLiner(world: WorldWriter): void {
  forEachColumn({ x0: 155, z0: 669, x1: 200, z1: 707 }, (x, z) => {
    if (inRect(mineFenceRect, x, z)) {
      world.gset(x, floor, z, metal_dark);
      return;
    }
    // On a second build the liner is already there. linedGroundTop then gives the liner's own
    // level, and metal_dark is not in linerGround, so the column stays as it is. With plain
    // groundTop the soil beneath would be lined as well.
    const ground = linedGroundTop(world, x, z);
    if (isBeforeAdit(x, z, 3) || ground > floor + 3 || !linerGround[world.get(x, ground, z)]) return;
    clearColumn(world, x, ground + 1, ground + 2, z, foliageBlocks);
    world.gset(x, ground, z, metal_dark);
  });
}

/**
 * Later boxes overwrite earlier ones in the floor layer: soil stays visible at z 690 and 694
 * beside the gravel, and metal_dark at x 191 and 196 as the ends of the scale.
 */
function layTrackAndScale(world: WorldWriter): void {
  fillBox(world, 180, floor, 690, 199, floor, 694, coarse_dirt);
  fillBox(world, 180, floor, 691, 199, floor, 693, gravel);
  fillBox(world, 191, floor, 691, 196, floor, 693, metal_dark);
  fillBox(world, 192, floor, 691, 195, floor, 693, metal);
}

function buildScaleHouse(world: WorldWriter): void {
  const [x0, z0, x1, z1] = [189, 684, 194, 688];
  fillBox(world, x0, floor, z0, x1, floor, z1, concrete);
  fillBox(world, x0 + 1, floor + 1, z0 + 1, x1 - 1, floor + 3, z1 - 1, air);
  wallBox(world, x0, floor + 1, z0, x1, floor + 2, z1, metal);
  wallBox(world, x0, floor + 3, z0, x1, floor + 3, z1, green_planks);
  fillBox(world, x0, floor + 4, z0, x1, floor + 4, z1, metal_dark);

  fillBox(world, 191, floor + 2, z1, 193, floor + 2, z1, office_glass);
  world.gset(x1, floor + 2, 686, office_glass);
  // The doorway is cut once the wall stands, on the side that faces the track.
  fillColumn(world, 190, floor + 1, floor + 2, z1, air);
  fillBox(world, 191, floor + 3, z1, 192, floor + 3, z1, sign_board);

  world.gset(193, floor + 1, 685, desk);
  world.gset(193, floor + 1, 686, chair);
  world.gset(190, floor + 3, 686, lamp);
  standLampPost(world, 196, 689, 4, floor);
}

/** With the pipe that feeds it from the mound. */
function digLeachatePond(world: WorldWriter): void {
  fillBox(world, 189, floor, 697, 196, floor, 701, concrete_dark);
  fillBox(world, 190, floor, 698, 195, floor, 700, sludge);
  // The mound ends at x 185 at the latest, where 1.1 * 1.5 = 1.65 still gives one cell; at 186 the
  // 0.55 gives none. The pipe spans x 186 to 188, up to the pond's rim at 189.
  fillBox(world, 186, floor + 1, 699, 188, floor + 1, 699, metal_dark);
}

function raiseLightMast(world: WorldWriter): void {
  const [x, z] = [196, 676];
  fillColumn(world, x, floor + 1, floor + 8, z, metal);
  world.gset(x, floor + 9, z, metal_dark);
  world.gset(x, floor + 10, z, lamp);
}

function buryAditMouth(world: WorldWriter): void {
  forEachColumn({ x0: 148, z0: aditZ - 1, x1: 152, z1: aditZ + 2 }, (x, z) => {
    world.gset(x, floor + 1, z, trashBlock(x, floor + 1, z));
    // The second layer starts at x 151 on the axis and at 150 in the rows beside it, and the hash
    // leaves holes in it.
    const heapedFromX = z === aditZ ? 151 : 150;
    if (x >= heapedFromX && cellHash(x, z, 92) < 0.7) world.gset(x, floor + 2, z, trashBlock(x, floor + 2, z));
  });
}

/** The breach, with the debris that stayed lying in it. */
function burstRim(world: WorldWriter): void {
  // The breach would take the fence of an earlier build for ground.
  takeDownMineFence(world);
  cutRimBreach(world.get.bind(world), world.gset.bind(world));
  forEachColumn({ x0: 186, z0: 688, x1: 216, z1: 709 }, (x, z) => {
    const { t, d2 } = nearestOnBreach(x, z);
    // d2 is a squared distance. The strip of debris narrows from 4.5 cells on either side at t 0
    // to 3 at t 1.
    if (Math.sqrt(d2) > 4.5 - 1.5 * t || cellHash(x, z, 91) < 0.3) return;
    // Read after the cut, so that the debris lies on the bottom of the breach.
    const y = groundTop(world, x, z) + 1;
    if (world.get(x, y, z) === air) world.gset(x, y, z, trashBlock(x, y, z));
  });
}
