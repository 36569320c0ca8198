// The storm drain and the warm outfall: two square pipes in the bank. They are no edits, so every load lays them anew.

import { blockIds } from "../../core/blocks/registry";
import { type OutfallSpot, outfallSpots } from "../../core/fish/outfall-spots";
import type { Vec3 } from "../../core/vec";
import type { World } from "../../core/world/world";

/** Columns. */
const searchLength = 16;
const pipeLength = 4;

export function buildOutfalls(world: World): void {
  world.withEditRecording(false, () => {
    for (const spot of Object.values(outfallSpots)) {
      const mouth = findMouth(world, spot);
      // The spots outlive a valley, so one without water must not keep the mouth of the last.
      spot.mx = mouth ? mouth[0] + 0.5 + spot.dir[0] / 2 : undefined;
      spot.mz = mouth ? mouth[2] + 0.5 + spot.dir[1] / 2 : undefined;
      if (mouth) layPipe(world, spot, mouth);
    }
  });
}

/** The last column before the water, at the height of the top water block. */
function findMouth(world: World, { x, z, dir: [dx, dz] }: OutfallSpot): Vec3 | null {
  for (let step = 1; step <= searchLength; step++) {
    const aheadX = x + dx * step;
    const aheadZ = z + dz * step;
    const top = world.surfaceY(aheadX, aheadZ);
    if (world.get(aheadX, top, aheadZ) === blockIds.water) return [aheadX - dx, top, aheadZ - dz];
  }
  return null;
}

function layPipe(world: World, spot: OutfallSpot, [x, level, z]: Vec3): void {
  const [dx, dz] = spot.dir;
  for (let back = 0; back < pipeLength; back++) {
    for (let side = -1; side <= 1; side++) {
      for (let up = 0; up <= 2; up++) {
        const hollow = side === 0 && up === 1 && back < pipeLength - 1;
        const block = hollow ? blockIds.air : blockIds[spot.mat];
        world.set(x - dx * back - dz * side, level + up, z - dz * back + dx * side, block);
      }
    }
  }
  if (spot === outfallSpots.drain) world.set(x + dx, level - 1, z + dz, blockIds.mud);
}
