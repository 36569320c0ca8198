// Reading lake ice in the blocks, and keeping whoever is in the water from being shut under it.

import type { GameApi } from "../../api/game";
import type { TruckApi } from "../../api/gear";
import type { PlayerApi } from "../../api/player";
import { blockIds } from "../../core/blocks/registry";
import type { Ellipse, Rect } from "../../core/geometry";
import { grownRect } from "../../core/geometry";
import { span } from "../../core/math";
import type { World } from "../../core/world/world";

export interface IceGame extends Pick<GameApi, "driving" | "anchored"> {
  world: World;
  player: Pick<PlayerApi, "pos" | "vel" | "collides">;
  truck: Pick<TruckApi, "x" | "y" | "z">;
}

/** The y of the ice on top of the column at a point; null when its top is anything else. */
export function iceAt(world: World, pointX: number, pointZ: number): number | null {
  if (!world.hasColumn(pointX, pointZ)) return null;
  const x = Math.floor(pointX);
  const z = Math.floor(pointZ);
  const y = world.height[x + world.W * z];
  return world.get(x, y, z) === blockIds.ice ? y : null;
}

export function playerOnIce({ world, player: { pos } }: IceGame): boolean {
  return world.get(Math.floor(pos[0]), Math.floor(pos[1] - 0.08), Math.floor(pos[2])) === blockIds.ice;
}

/** Thaws a cell that froze. The gap that a pickaxe left there closes too; a block that was put there stays. */
export function melt(world: World, x: number, y: number, z: number): void {
  const block = world.get(x, y, z);
  if (block === blockIds.ice || block === blockIds.air) world.setOwnBlock(x, y, z, blockIds.water);
}

/** After water has frozen: a swimmer, a diver and a wading truck end up on top. */
export function liftOntoIce(game: IceGame): void {
  const { world, player, truck } = game;
  const underTruck = iceAt(world, truck.x, truck.z);
  if (underTruck !== null) truck.y = Math.max(truck.y, underTruck + 1);
  if (game.driving || game.anchored) return;

  const [x, y, z] = player.pos;
  const ice = iceAt(world, x, z);
  const inLake = world.get(Math.floor(x), Math.floor(y + 0.2), Math.floor(z)) === blockIds.water;
  if (ice !== null && y < ice && inLake) player.pos[1] = ice;
  liftOutOfBlocks(game);
}

/** Raises a farmer round whom blocks have closed to the first level with room, up to four cells. */
export function liftOutOfBlocks({ player }: Pick<IceGame, "player">): void {
  const [x, y, z] = player.pos;
  if (!player.collides(x, y, z)) return;
  const free = span(Math.floor(y) + 1, Math.floor(y) + 4).find((level) => !player.collides(x, level + 0.01, z));
  if (free === undefined) return;
  player.pos[1] = free + 0.01;
  player.vel.fill(0);
}

/** The columns of an ellipse's bounding box, with `margin` more on every side. */
export function boxAround({ cx, cz, rx, rz }: Ellipse, margin: number): Rect {
  const box = {
    x0: Math.floor(cx - rx),
    z0: Math.floor(cz - rz),
    x1: Math.floor(cx + rx) + 1,
    z1: Math.floor(cz + rz) + 1,
  };
  return grownRect(box, margin);
}
