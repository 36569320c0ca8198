// For tests: what differs between two states of the valley's blocks, as a short list that can be read.
import { blockDefs } from "../../core/blocks/registry";
import type { World } from "../../core/world/world";

/** Each kind of change, with its count and its first cell. Wildflowers are not saved: they come and go with the year. */
export function blockChanges(before: Uint8Array, world: World): string[] {
  if (Buffer.compare(before, Buffer.from(world.data.buffer)) === 0) return [];
  const changes = new Map<string, { count: number; first: number }>();
  world.data.forEach((block, index) => {
    if (block === before[index] || (isFlowerOrAir(block) && isFlowerOrAir(before[index]))) return;
    const kind = `${blockDefs[before[index]].name} to ${blockDefs[block].name}`;
    const change = changes.get(kind) ?? { count: 0, first: index };
    change.count++;
    changes.set(kind, change);
  });
  return [...changes].map(([kind, { count, first }]) => `${count} ${kind}, first at ${world.cellOf(first)}`);
}

function isFlowerOrAir(block: number): boolean {
  return block === 0 || blockDefs[block].name.startsWith("flower_");
}
