// A stove in its place: which way it faces, where its steam rises and where its chimney ends.

import type { Cell } from "../../../api/farm";
import { blockIds } from "../../../core/blocks/registry";
import type { Rect } from "../../../core/geometry";
import { cardinalSteps } from "../../../core/geometry";
import type { Vec3 } from "../../../core/vec";
import type { World } from "../../../core/world/world";
import type { AppliancePlace } from "./appliance-frame";
import { framePoint } from "./appliance-frame";

export interface StoveSite extends AppliancePlace {
  potSteam: Vec3;
  panSteam: Vec3;
  /** The cell above the stack behind it. */
  chimney: Cell | null;
}

const tallestChimney = 24;

/** A stove stands with its back to the masonry. */
export function stoveYaw(world: World, x: number, y: number, z: number): number {
  const masonry: number[] = [blockIds.cobble, blockIds.brick, blockIds.stone_brick];
  const back = cardinalSteps.find(([dx, dz]) => masonry.includes(world.get(x + dx, y + 1, z + dz)));
  return back ? Math.atan2(-back[0], -back[1]) : 0;
}

export function stoveSite(world: World, { x, y, z, yaw }: AppliancePlace): StoveSite {
  const place = { x, y, z, yaw };
  return {
    ...place,
    potSteam: framePoint(place, [0.21, 1.2, 0.12]),
    panSteam: framePoint(place, [-0.22, 1.06, 0.12]),
    chimney: chimneyTop(world, Math.round(x - Math.sin(yaw)), y, Math.round(z - Math.cos(yaw))),
  };
}

/** The first stove on a house's ground floor. */
export function findStove(world: World, house: Rect, groundY: number): StoveSite | null {
  for (let y = groundY - 1; y <= groundY + 2; y++) {
    for (let z = house.z0; z < house.z1; z++) {
      for (let x = house.x0; x < house.x1; x++) {
        if (world.get(x, y, z) === blockIds.stove) return stoveSite(world, { x, y, z, yaw: stoveYaw(world, x, y, z) });
      }
    }
  }
  return null;
}

function chimneyTop(world: World, x: number, footY: number, z: number): Cell | null {
  let y = footY;
  while (y < footY + tallestChimney && world.get(x, y + 1, z) === blockIds.cobble) y++;
  return y > footY ? { x, y: y + 1, z } : null;
}
