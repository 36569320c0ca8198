// The old mine at work again. The ore runs from west to east: out of the adit on a track, into a pit, up a conveyor
// and into a bin. It is drawn in world coordinates, and is the same every time.

import { blockIds } from "../../core/blocks/registry";
import { type Ellipse, ellipseRadius, forEachColumn, inRect, type Point } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import { smoothCellNoise } from "../../core/noise";
import { oldMine } from "../../core/valley/layout";
import type { WorldWriter } from "../../core/world/writer";
import type { LotBuilder } from "../builder/builder";
import { fillBox, fillColumn, wallBox } from "../parts/kit";
import { groundTop } from "../terrain/ground";
import { standLampPost } from "./kit";
import { digMineAdit, layMineTrack } from "./mine-adit";
import { clearLeftovers, fenceMineHollow, mineFenceRect, parkMineDozer, pondOutflow } from "./mine-grounds";
import { oldMineCartsKey } from "./mine-relics";

// biome-ignore format: table
const {
  air, water, grass, gravel, coarse_dirt, stone, cobble, basalt, coal, copper_ore, terra_orange, terra_red, terra_brown,
  concrete, metal, metal_dark, metal_rust, fence, machine, tank, office_glass, window, sign_board, desk, chair, shelf, lamp,
} = blockIds;

const { floor } = oldMine;
/** The first level above the yard's floor. */
const yard = floor + 1;
/**
 * The track, the loading pit, the conveyor and the chute all follow this z. The bin and the sheds
 * have fixed coordinates and would not move with it.
 */
const [portalX, axisZ] = oldMine.adit;

const orePileBlocks = [stone, copper_ore, gravel, basalt];
// biome-ignore format: table
const siltedCorners: Point[] = [[189, 697], [190, 697], [189, 698], [195, 701], [194, 701], [195, 700]];
// biome-ignore format: table
const yardLamps: Point[] = [[159, 673], [159, 702], [178, 673], [198, 689], [198, 695], [184, 703]];

/**
 * The order matters. Leftovers go first, and the yard floor comes before whatever else is set at
 * floor level, or its gravel would cover the coal in the loading pit, the hut floors and the
 * pond's water.
 */
export function buildSilverMine({ world }: LotBuilder): void {
  clearLeftovers(world, (x, z) => turfOverLiner(world, x, z));
  layYardFloor(world);
  reopenAdit(world);
  layTrackToPit(world);
  raiseConveyor(world);
  raiseOreBin(world);
  parkMineDozer(world, 181, 691, yard);
  buildMillShed(world);
  heapSpoil(world, { cx: 168, cz: 698.5, rx: 8.5, rz: 4 }, 5);
  heapSpoil(world, { cx: 180.5, cz: 700, rx: 4, rz: 2.6 }, 3);
  digSettlingPond(world);
  buildOffice(world);
  for (const [x, z] of yardLamps) standLampPost(world, x, z, 5, floor);
  fenceMineHollow(world, sign_board);
}

function turfOverLiner(world: WorldWriter, x: number, z: number): void {
  // The pipe of an earlier build looks just like liner. Turfed over, it would climb one cell with every rebuild.
  if (inRect(pondOutflow, x, z)) return;
  const y = groundTop(world, x, z) + 1;
  // Air above is required, so that only a single layer of metal_dark is turfed and anything taller
  // stays.
  if (world.get(x, y, z) === metal_dark && world.get(x, y + 1, z) === air) world.gset(x, y, z, grass);
}

function layYardFloor(world: WorldWriter): void {
  forEachColumn(mineFenceRect, (x, z) => {
    // The smooth noise makes broad patches and the hash frays their edges. Noise of 0.55 gives
    // 0.47 and gravel with a hash of 0, but 0.62 and dirt with a hash near 1.
    const patch = 0.85 * smoothCellNoise(x, z, 5, 51) + 0.15 * cellHash(x, z, 50);
    world.gset(x, floor, z, patch < 0.5 ? gravel : coarse_dirt);
  });
  fillBox(world, 172, floor, 690, 199, floor, 694, gravel);
}

/** A concrete portal with a steel lintel, and a black face at the tunnel's end. */
function reopenAdit(world: WorldWriter): void {
  digMineAdit(world, "new");
  for (const z of [axisZ - 3, axisZ + 3]) fillColumn(world, portalX, yard, yard + 4, z, concrete);
  fillBox(world, portalX, yard + 5, axisZ - 3, portalX, yard + 5, axisZ + 3, concrete);
  // The lintel fills the top row between the posts, which leaves an opening five cells wide and
  // four high.
  fillBox(world, portalX, yard + 4, axisZ - 2, portalX, yard + 4, axisZ + 2, metal_dark);
  fillBox(world, portalX - 8, yard, axisZ - 1, portalX - 8, yard + 2, axisZ + 1, coal);
  for (const z of [axisZ - 3, axisZ + 3]) standLampPost(world, 157, z, 3);
}

function layTrackToPit(world: WorldWriter): void {
  for (let x = 158; x <= 163; x++) layMineTrack(world, x, axisZ, floor, true);
  // Both calls are optional: a writer without them skips the carts, and the blocks are laid all
  // the same.
  world.unpark?.(oldMineCartsKey);
  world.park?.({ kind: "ore_cart_loaded", x: 161, y: yard, z: axisZ + 0.5, yaw: Math.PI / 2, tint: "green" });
  // The loading pit starts as a solid steel block. Its middle is then hollowed out at yard level
  // and bedded with coal, so these three fills must keep their order.
  fillBox(world, 164, floor, axisZ - 1, 165, yard, axisZ + 1, metal_dark);
  fillBox(world, 164, yard, axisZ, 165, yard, axisZ, air);
  fillBox(world, 164, floor, axisZ, 165, floor, axisZ, coal);
}

function raiseConveyor(world: WorldWriter): void {
  // The belt climbs one cell a step, from x 166 at yard + 1, beside the loading pit, to x 173 at
  // yard + 8, level with the top of the bin's wall at x 174. The legs lengthen with it, from one
  // cell at step 0 to seven at step 6.
  for (let step = 0; step < 8; step++) {
    const [x, belt] = [166 + step, yard + 1 + step];
    world.gset(x, belt, axisZ, metal_rust);
    if (step % 2 === 0) for (const z of [axisZ - 1, axisZ + 1]) fillColumn(world, x, yard, belt - 1, z, metal);
  }
}

/** A bin on legs, with a chute and the pile that has run out of it. */
function raiseOreBin(world: WorldWriter): void {
  const [x0, z0, x1, z1] = [174, 686, 178, 690];
  const middleX = 176;
  for (const x of [x0, x1]) for (const z of [z0, z1]) fillColumn(world, x, yard, yard + 3, z, metal_rust);
  fillBox(world, x0, yard + 4, z0, x1, yard + 4, z1, metal_dark);
  wallBox(world, x0, yard + 5, z0, x1, yard + 7, z1, metal_rust);
  wallBox(world, x0, yard + 8, z0, x1, yard + 8, z1, metal_dark);
  fillColumn(world, middleX, yard + 2, yard + 3, axisZ, metal_dark);
  fillBox(world, x0 - 1, yard + 9, z0, x1 + 1, yard + 9, z0, fence);

  // The far bounds are exclusive, so this visits the three by three columns inside the bin's
  // walls.
  forEachColumn({ x0: x0 + 1, z0: z0 + 1, x1, z1 }, (x, z) => {
    fillColumn(world, x, yard + 5, yard + 8, z, air);
    // Only the top layer of the load is laid; the two levels beneath it stay hollow.
    world.gset(x, yard + 7, z, cellHash(x, z, 52) < 0.4 ? copper_ore : gravel);
    // The pile is two cells high at the centre and its four neighbours, and one cell high
    // elsewhere. The chute ends at yard + 2, right on top of it.
    const pileTop = Math.abs(x - middleX) + Math.abs(z - axisZ) < 2 ? yard + 1 : yard;
    for (let y = yard; y <= pileTop; y++) {
      // The four blocks are equally likely: a hash of 0.6 gives 2.4, so index 2, gravel.
      world.gset(x, y, z, orePileBlocks[Math.floor(4 * cellHash(x, 3 * z + y, 53))]);
    }
  });
}

function buildMillShed(world: WorldWriter): void {
  buildHut(world, 158, 676, 163, 681, metal_rust);
  // The doorway and the fittings must follow buildHut, which empties the room and closes the
  // walls.
  fillBox(world, 160, yard, 681, 161, yard + 2, 681, air);
  fillBox(world, 159, yard, 677, 159, yard, 678, machine);
  world.gset(162, yard, 677, tank);
  fillColumn(world, 162, yard + 5, yard + 7, 677, metal);
  for (const x of [159, 161]) world.gset(x, yard + 2, 676, office_glass);
}

function buildOffice(world: WorldWriter): void {
  const [x0, z0, x1, z1] = [188, 682, 195, 688];
  buildHut(world, x0, z0, x1, z1, concrete);
  for (const x of [189, 191, 193]) {
    world.gset(x, yard + 1, z0, window);
    fillColumn(world, x, yard + 1, yard + 2, z1, window);
  }
  for (const x of [x0, x1]) for (const z of [684, 686]) world.gset(x, yard + 1, z, window);
  // The window loop has already glazed this column at yard + 1 and yard + 2. The doorway removes
  // the lower pane and leaves the upper one as a light over the door.
  fillColumn(world, 193, yard, yard + 1, z1, air);
  fillBox(world, 190, yard + 3, z1, 192, yard + 3, z1, sign_board);

  world.gset(189, yard, 683, desk);
  world.gset(189, yard, 684, chair);
  world.gset(191, yard, 683, shelf);
  world.gset(194, yard + 3, 684, lamp);
}

/** Four walls on a concrete floor, under a flat steel roof. */
function buildHut(world: WorldWriter, x0: number, z0: number, x1: number, z1: number, wall: number): void {
  fillBox(world, x0, floor, z0, x1, floor, z1, concrete);
  // The room is four cells high, and whatever stood in it is cleared.
  fillBox(world, x0 + 1, yard, z0 + 1, x1 - 1, yard + 3, z1 - 1, air);
  wallBox(world, x0, yard, z0, x1, yard + 3, z1, wall);
  fillBox(world, x0, yard + 4, z0, x1, yard + 4, z1, metal_dark);
}

/** A flat-topped heap of waste rock. */
function heapSpoil(world: WorldWriter, heap: Ellipse, height: number): void {
  // The extra cell on each side is for the jitter, which can pull a column just outside the
  // ellipse into the heap.
  for (let z = Math.floor(heap.cz - heap.rz - 1); z <= heap.cz + heap.rz + 1; z++) {
    for (let x = Math.floor(heap.cx - heap.rx - 1); x <= heap.cx + heap.rx + 1; x++) {
      const outward = ellipseRadius(heap, x, z) + 0.16 * (cellHash(x, z, 54) - 0.5);
      if (outward >= 1) continue;
      // The top is flat out to about 0.55 of the radius, where 2.2 * (1 - outward) falls below 1,
      // and slopes from there. At height 5, an outward of 0.8 gives 2.2, so two cells. The edge
      // keeps at least one.
      const top = floor + Math.max(1, Math.round(height * Math.min(1, 2.2 * (1 - outward))));
      for (let y = yard; y <= top; y++) {
        const luck = cellHash(x, 3 * z + y, 55);
        // The thresholds add up: 45% gravel, 30% stone, 18% dirt and 7% cobble.
        world.gset(x, y, z, luck < 0.45 ? gravel : luck < 0.75 ? stone : luck < 0.93 ? coarse_dirt : cobble);
      }
    }
  }
}

/** Acid water, in a ring of stained ground and a berm. */
function digSettlingPond(world: WorldWriter): void {
  forEachColumn({ x0: 187, z0: 695, x1: 198, z1: 704 }, (x, z) => {
    // Counts square rings outward from a basin of seven by five cells: 0 or less is water, 1 the
    // stained ground, 2 the berm. At x 197 on the middle row, 5 - 3 = 2, so berm.
    const ring = Math.max(Math.abs(x - 192) - 3, Math.abs(z - 699) - 2);
    if (ring <= 0) {
      world.gset(x, floor - 1, z, terra_orange);
      world.gset(x, floor, z, water);
    } else if (ring === 1) {
      world.gset(x, floor, z, cellHash(x, z, 56) < 0.6 ? terra_orange : terra_red);
    } else {
      world.gset(x, floor, z, terra_brown);
      world.gset(x, yard, z, cellHash(x, z, 57) < 0.7 ? coarse_dirt : gravel);
    }
  });
  // The pipe lies on top of the ground of each column, and so follows its rise and fall.
  forEachColumn(pondOutflow, (x, z) => world.gset(x, groundTop(world, x, z) + 1, z, metal_dark));
  // Comes last, as these cells lie in two opposite corners of the basin and replace water laid
  // above. They leave 29 of its 35 cells wet.
  for (const [x, z] of siltedCorners) world.gset(x, floor, z, terra_orange);
}
