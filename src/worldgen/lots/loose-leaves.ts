// Earthworks cut through trees column by column, and would leave the rest of their crowns hanging in the air.

import { leafBlocks, trunkBlocks } from "../../core/blocks/sets";
import type { World } from "../../core/world/world";
import { playWorldAdapter } from "../../core/world/writer";
import { crownReach, heldTest } from "../parts/greenery";
import { columnScanTop, groundTop } from "../terrain/ground";

const largestScrap = 40;

/** Does the work, and then removes the leaves that only the trunks which it took away were holding. */
export function sweepingLeaves(world: World, work: () => void): void {
  sweepingScraps(world, () => {
    const felled = new Set<number>();
    observing(world, work, (x, _y, z, old) => {
      if (trunkBlocks[old]) felled.add(x + world.W * z);
    });
    sweepCrowns(world, felled);
  });
}

/** Does the work, and then removes the few leaves that it has cut off from all that they touched. */
export function sweepingScraps(world: World, work: () => void): void {
  const cleared: number[] = [];
  observing(world, work, (x, y, z, old) => {
    if (leafBlocks[old] || trunkBlocks[old]) cleared.push(world.idx(x, y, z));
  });
  sweepScraps(world, cleared);
}

function observing(world: World, work: () => void, note: (x: number, y: number, z: number, old: number) => void): void {
  const observer = world.onChange;
  world.onChange = (x, y, z, block, old) => {
    observer?.(x, y, z, block, old);
    note(x, y, z, old);
  };
  try {
    work();
  } finally {
    world.onChange = observer;
  }
}

function sweepCrowns(world: World, felled: ReadonlySet<number>): void {
  const columns = new Set<number>();
  for (const trunk of felled) {
    for (let dz = -crownReach; dz <= crownReach; dz++) {
      for (let dx = -crownReach; dx <= crownReach; dx++) columns.add(trunk + dx + world.W * dz);
    }
  }
  const isHeld = heldTest(playWorldAdapter(world));
  for (const column of columns) {
    const [x, z] = [column % world.W, Math.floor(column / world.W)];
    let y = groundTop(world, x, z, true) + 1;
    // Leaves that rest on the ground are a hedge or a shrub.
    while (leafBlocks[world.get(x, y, z)]) y++;
    for (const top = columnScanTop(world, x, z); y <= top; y++) {
      if (leafBlocks[world.get(x, y, z)] && !isHeld(x, y, z)) world.set(x, y, z, 0);
    }
  }
}

/** A trunk may be near, and still the few leaves that were cut off from its crown touch nothing. */
function sweepScraps(world: World, cleared: readonly number[]): void {
  const { data, W, D } = world;
  const steps = Array.from(
    { length: 27 },
    (_, i) => (i % 3) - 1 + W * ((Math.floor(i / 3) % 3) - 1) + W * D * (Math.floor(i / 9) - 1),
  );
  const held = new Set<number>();
  const sweepFrom = (start: number) => {
    const clump = new Set([start]);
    for (const leaf of clump) {
      for (const step of steps) {
        const next = leaf + step;
        if (data[next] === 0) continue;
        if (!leafBlocks[data[next]] || held.has(next) || clump.size > largestScrap) {
          for (const cell of clump) held.add(cell);
          return;
        }
        clump.add(next);
      }
    }
    for (const leaf of clump) world.set(...world.cellOf(leaf), 0);
  };
  for (const cell of cleared) {
    for (const step of steps) if (leafBlocks[data[cell + step]] && !held.has(cell + step)) sweepFrom(cell + step);
  }
}
