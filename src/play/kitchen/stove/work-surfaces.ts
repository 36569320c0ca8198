// Where a stove's tools stand: the board and the bowl on the counters beside it, or, smaller, on the stove itself.

import { blockIds } from "../../../core/blocks/registry";
import type { Vec3 } from "../../../core/vec";
import { vecAdd } from "../../../core/vec";
import type { World } from "../../../core/world/world";
import { stoveParts } from "../../../models/kitchen/anchors";
import type { AppliancePlace } from "./appliance-frame";
import { framePoint } from "./appliance-frame";

export type CookingTool = "board" | "bowl" | "pan" | "pot" | "oven";

export interface ToolSpots {
  /** In the stove's frame. */
  board: Vec3;
  bowl: Vec3;
  /** There is no counter on either side. */
  small: boolean;
  /** `ovenOut` is where the rack slides to. */
  world: Record<CookingTool | "needle" | "ovenOut", Vec3>;
}

const backOfStove: Vec3 = [-0.22, 1, -0.2];

export class WorkSurfaces {
  /** By the stove's cell index, with the world's edit revision and the facing for which they hold. */
  private readonly known = new Map<number, ToolSpots & { rev: number; yaw: number }>();

  constructor(private readonly world: World) {}

  spotsFor(x: number, y: number, z: number, yaw: number): ToolSpots {
    const { world } = this;
    const cell = world.idx(x, y, z);
    let spots = this.known.get(cell);
    if (spots?.rev !== world.editRev || spots.yaw !== yaw) {
      spots = { ...findSpots(world, { x, y, z, yaw }), rev: world.editRev, yaw };
      this.known.set(cell, spots);
    }
    return spots;
  }
}

function findSpots(world: World, stove: AppliancePlace): ToolSpots {
  const left = hasFreeCounter(world, stove, -1);
  const right = hasFreeCounter(world, stove, 1);
  const small = !left && !right;
  const board: Vec3 = small ? backOfStove : [left ? -1 : 1, 1, 0.02];
  const bowl: Vec3 = small ? backOfStove : [right ? 1 : -1, 1, 0];
  return {
    board,
    bowl,
    small,
    world: {
      board: framePoint(stove, board),
      bowl: framePoint(stove, bowl),
      pan: framePoint(stove, vecAdd(stoveParts.pan, [0, 0.03, 0])),
      pot: framePoint(stove, vecAdd(stoveParts.pot, [0, 0.02, 0])),
      oven: framePoint(stove, [0.2, 0.62, 0.36]),
      needle: framePoint(stove, stoveParts.needle),
      ovenOut: framePoint(stove, [0.2, 0.5, 0.62]),
    },
  };
}

function hasFreeCounter(world: World, stove: AppliancePlace, side: 1 | -1): boolean {
  const [x, y, z] = framePoint(stove, [side, 0, 0]).map(Math.floor);
  return world.get(x, y, z) === blockIds.counter && world.get(x, y + 1, z) === blockIds.air;
}
