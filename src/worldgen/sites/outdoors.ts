// A room reaches through its doorways as far as there is a roof overhead, so it takes in decks, canopies and the
// strips under wide eaves. Left so, the outer walls there would wear wallpaper and the paving floorboards.

import { cardinalSteps, type Point } from "../../core/geometry";
import type { DoorOpening } from "../../core/world/records";
import type { World } from "../../core/world/world";

/** Takes the interior style off all that lies before a lot's doors. Every one of them must lead out of doors. */
export function unmarkOutdoors(world: World, lotId: string): void {
  const doors = [...world.doorOpenings.values()].filter((door) => door.building === lotId);
  const thresholds = new Set(doors.flatMap((door) => columnsOf(door).map(([x, z]) => world.idx(x, door.y, z))));
  for (const door of doors) {
    const { y, ox, oz } = door;
    const pending = columnsOf(door).map(([x, z]) => ({ x: x + ox, z: z + oz, ceiling: y }));
    for (let column = pending.pop(); column; column = pending.pop()) {
      const { x, z, ceiling } = column;
      if (thresholds.has(world.idx(x, y, z))) continue;
      // Over a petrol pump, the style begins above the floor.
      let foot = y;
      while (foot < ceiling && !world.insideAt(x, foot, z)) foot++;
      if (!world.insideAt(x, foot, z)) continue;
      let top = foot;
      while (world.insideAt(x, top + 1, z)) top++;
      world.markInside(x, foot, top, z, 0, lotId);
      if (foot > y) continue;
      for (const [dx, dz] of cardinalSteps) pending.push({ x: x + dx, z: z + dz, ceiling: top });
    }
  }
}

function columnsOf({ x, z, width, alongX }: DoorOpening): Point[] {
  return Array.from({ length: width }, (_, along) => (alongX ? [x + along, z] : [x, z + along]));
}
