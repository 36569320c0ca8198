// The shape of a grown apple tree. It has a generator of its own, so a tree in one place always grows the same.
import type { OrchardTree } from "../../api/farm";
import { blockIds } from "../../core/blocks/registry";
import { blockTable } from "../../core/blocks/tables";
import { cardinalSteps } from "../../core/geometry";
import { roundTo } from "../../core/math";
import { makeRng, type Rng } from "../../core/rng";
import type { Vec3 } from "../../core/vec";
import type { World } from "../../core/world/world";
import { treeRecorder } from "../../worldgen/terrain/trees";

const mostApples = 18;
const yieldsToLeaves = blockTable((def) => def.id === blockIds.air || (def.cross && def.id !== blockIds.crop));

/** Turns the sapling into a tree, and finds the places for its apples. */
export function growTree(world: World, tree: OrchardTree): void {
  const { x, y, z } = tree;
  const rng = makeRng(x * 7919 + z * 131 + 17);
  const wood = treeRecorder(world, x, y, z, "apple", (...cell) => world.set(...cell));
  const crownY = y + (rng.chance(0.4) ? 4 : 3);
  for (let logY = y; logY < crownY; logY++) wood.put(x, logY, z, blockIds.log);

  const crown = drawCrown(rng);
  for (const [dx, dy, dz] of [...crown, [0, 2, 0]]) {
    if (yieldsToLeaves[world.get(x + dx, crownY + dy, z + dz)]) world.set(x + dx, crownY + dy, z + dz, blockIds.leaves);
  }
  for (const [dx, dz] of cardinalSteps) if (rng.chance(0.5)) wood.put(x + dx, crownY - 1, z + dz, blockIds.log);
  wood.finish();

  tree.apples = hangApples(rng, crown, [x + 0.5, crownY, z + 0.5]);
  tree.growth = 1;
}

/** The leaves, as offsets from the crown's base: a flattened ball with a ragged edge. */
function drawCrown(rng: Rng): Vec3[] {
  const leaves: Vec3[] = [];
  for (let dy = -1; dy <= 1; dy++) {
    for (let dz = -2; dz <= 2; dz++) {
      for (let dx = -2; dx <= 2; dx++) {
        const distance = Math.hypot(dx, 1.3 * dy, dz);
        if (distance > 2.45 || (distance > 1.9 && rng.chance(0.35))) continue;
        if (dx !== 0 || dz !== 0 || dy >= 1) leaves.push([dx, dy, dz]);
      }
    }
  }
  return leaves;
}

/** Apples hang just outside the crown's lower, outer leaves, where they can be seen. */
function hangApples(rng: Rng, crown: readonly Vec3[], [x, y, z]: Vec3): Vec3[] {
  const outer = crown.filter(([dx, dy, dz]) => Math.hypot(dx, dz) >= 1.4 && dy <= 0);
  for (let last = outer.length - 1; last > 0; last--) {
    const other = rng.int(0, last);
    [outer[last], outer[other]] = [outer[other], outer[last]];
  }
  return outer.slice(0, mostApples).map(([dx, dy, dz]) => {
    const outward = 1 + (0.62 + 0.06 * rng()) / Math.hypot(dx, dz);
    const height = y + dy + 0.3 - 0.45 * rng();
    return [roundTo(x + dx * outward, 2), roundTo(height, 2), roundTo(z + dz * outward, 2)];
  });
}
