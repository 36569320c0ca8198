// Room for the farmer where blocks were laid in their place.

import type { PlayerBody } from "./body";

/** Once every block is back, the old mine's spill too: a farmer who stands in one steps aside, or onto the top. */
export function freePlayer(player: PlayerBody): void {
  const { pos } = player;
  if (player.collides(...pos) && !stepAside(player)) player.spawnAt(Math.floor(pos[0]), Math.floor(pos[2]));
}

/** Moves the body to a free spot with a floor, up to three blocks away on its level; false when there is none. */
function stepAside(player: PlayerBody): boolean {
  const [x, y, z] = player.pos;
  for (let reach = 1; reach <= 3; reach++) {
    for (let dx = -reach; dx <= reach; dx++) {
      for (let dz = -reach; dz <= reach; dz++) {
        if (player.collides(x + dx, y, z + dz) || !player.collides(x + dx, y - 0.2, z + dz)) continue;
        player.placeAt(x + dx, y, z + dz);
        return true;
      }
    }
  }
  return false;
}
