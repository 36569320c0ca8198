// The lawn across from the town hall is kept free of trees, for the fair's tables and a wedding's arch and benches.

import { townHallLawn } from "../../core/valley/buildings";
import type { World } from "../../core/world/world";
import { clearTreeForGrading, harvestableTrees } from "../terrain/felling";
import type { BlockWrite } from "../terrain/trees";

export function clearTownLawn(world: World): void {
  const [x, z] = townHallLawn();
  const lawn = { x0: x - 8, z0: z - 8, x1: x + 9, z1: z + 6 };
  const write: BlockWrite = (...cell) => world.gset(...cell);
  for (const base of harvestableTrees(world, lawn)) clearTreeForGrading(write, world, base[0], base[1] - 1, base[2]);
}
