// Finding the places around the centre where lake life may live: shores with a bank, open water, and street lamps.

import { blockIds } from "../../core/blocks/registry";
import { anyAngle, randomIn } from "../../core/chance";
import { isFreshWater } from "../../core/fish/waters";
import { removeWhere } from "../../core/lists";
import { pointAt } from "./lake-motion";
import type { WaterSpot } from "./lake-records";
import type { LakeState } from "./lake-state";

/**
 * Caps on the three lists. A full shore or open list takes no more until removals make room,
 * whereas the lamp list starts afresh with each scan.
 */
const most = { shore: 40, open: 30, lamps: 16 };
const lampReach = 36;

/** Adds to the spots of earlier surveys, as far as those are still near. */
export function surveyWaters(lake: LakeState): void {
  // The limit lies beyond the farthest sample, 100 from the centre, so a spot found at the rim
  // isn't dropped as soon as the centre shifts a little.
  const leftBehind = (spot: WaterSpot) => lake.fromCentre(spot) > 110;
  removeWhere(lake.shoreW, leftBehind);
  removeWhere(lake.openW, leftBehind);
  lake.iceSeen = false;
  for (let sample = 0; sample < 36; sample++) {
    const [x, z] = pointAt(lake.centre, anyAngle(), randomIn(12, 100));
    const column = lake.col(x, z);
    if (column?.id === blockIds.ice) lake.iceSeen = true;
    if (column?.water) addSpot(lake, x, z, column.y);
  }
}

export function scanLamps({ g, centre, lamps }: LakeState): void {
  const { world } = g;
  const centreX = Math.floor(centre.x);
  const centreZ = Math.floor(centre.z);
  // Emptied in place, so whoever holds this array sees the new lamps.
  lamps.length = 0;
  for (let z = Math.max(1, centreZ - lampReach); z <= Math.min(world.D - 2, centreZ + lampReach); z++) {
    for (let x = Math.max(1, centreX - lampReach); x <= Math.min(world.W - 2, centreX + lampReach); x++) {
      const top = world.height[x + world.W * z];
      if (world.get(x, top, z) !== blockIds.lamp || world.get(x, top - 1, z) !== blockIds.lamp_post) continue;
      // `push` answers the new length, so the scan stops once the sixteenth lamp is stored. The
      // halves move the point to the middle of the block.
      if (lamps.push({ x: x + 0.5, y: top + 0.5, z: z + 0.5 }) === most.lamps) return;
    }
  }
}

function addSpot(lake: LakeState, x: number, z: number, y: number): void {
  if (!lake.swimOK(x, z, y)) return;
  const wt = lake.g.fishing.classify(x, z, y).type;
  if (!isFreshWater(wt)) return;
  // Answers 8 when no land lies within 7, hence the test for more than 7 below. Water 4 to 7
  // metres out joins neither list.
  const toShore = lake.shoreDist(x, z, 7);
  if (toShore > 7 && (wt === "lake" || wt === "alpine") && lake.openW.length < most.open)
    lake.openW.push({ x, z, y, wt });
  // The bank search is the costly part, so it runs just where there is room and land is within its
  // own reach of three metres.
  const bank = toShore <= 3 && lake.shoreW.length < most.shore ? lake.bankNear(x, z, y) : null;
  if (bank) lake.shoreW.push({ x, z, y, wt, bank });
}
