// Finding the ground under the mouse in God Mode.

import { worldDims } from "../../core/valley/dimensions";
import { type Vec3, vecAdd, vecNormalize, vecScale, vecSub } from "../../core/vec";
import { placeAt } from "../../worldgen/places/places";
import type { GameContext } from "../state";

const farthestMetres = 1500;

export function godClick(game: GameContext, screenX: number, screenY: number): void {
  const { renderer, world } = game;
  const x = (screenX / innerWidth) * 2 - 1;
  const y = 1 - (screenY / innerHeight) * 2;
  const dir = vecNormalize(vecSub(unproject(renderer.invViewProj, x, y, 1), unproject(renderer.invViewProj, x, y, -1)));

  for (let metres = 0; metres < farthestMetres; metres++) {
    const [px, py, pz] = vecAdd(renderer.eye, vecScale(dir, metres));
    const column = Math.floor(px) + world.W * Math.floor(pz);
    const landed = py < worldDims.GROUND - 10 || (world.hasColumn(px, pz) && py <= world.height[column] + 1);
    if (!landed) continue;
    const place = placeAt(Math.floor(px), Math.floor(pz), 1, game);
    game.god.onClick(px, pz, screenX, screenY, place ? game.buildingLife.buildingCardHTML(place.id) : "");
    return;
  }
}

function unproject(inverse: Float32Array, x: number, y: number, z: number): Vec3 {
  const row = (i: number) => inverse[i] * x + inverse[4 + i] * y + inverse[8 + i] * z + inverse[12 + i];
  return [row(0) / row(3), row(1) / row(3), row(2) / row(3)];
}
