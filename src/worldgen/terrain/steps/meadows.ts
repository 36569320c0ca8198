// What grows on open grass: a little tall grass where people mow, and in the wild lush patches, flowers and bushes.

import { blockIds } from "../../../core/blocks/registry";
import { inRect } from "../../../core/geometry";
import { cellHash } from "../../../core/hash";
import { smoothstep } from "../../../core/math";
import { farmLayout, namedAreas } from "../../../core/valley/layout";
import { columnIndex, patches } from "./column-fields";
import { landUses } from "./land-use";
import { flowerOf, type Planting, plantListedFlower } from "./plants";

const { tall_grass, bush, flower_purple, flower_white } = blockIds;

/** The share of flowers in the heart of a blooming patch. */
const parkBloom = 0.09;
const wildBloom = 0.05;
/** The share of single flowers, and of bushes, anywhere in the wild. */
const strayShare = 0.008;
const wildGrass = 0.15;
/** Not even the lushest patch in full bloom covers more of the ground than this. */
const mostCover = 0.35;
/** Above this only the two hardy flowers grow. */
const uplands = 60;

export function plantMeadow(planting: Planting, x: number, ground: number, z: number): void {
  const { world, terrain } = planting;
  const luck = cellHash(x, z, planting.seed + 5);
  if (luck >= mostCover) return;
  const use = planting.uses[columnIndex(x, z)];
  if (use & (landUses.farm | landUses.town)) {
    const grass = inRect(farmLayout.fields, x, z) ? 0.02 : use & landUses.farm ? 0.06 : 0.012;
    if (luck < grass) world.gset(x, ground + 1, z, tall_grass);
    return;
  }

  const blooming = smoothstep(0.55, 0.8, 0.5 + 0.5 * patches(terrain.N, x, z, 26, 5, -3));
  const bloom = blooming * (inRect(namedAreas.park, x, z) ? parkBloom : wildBloom);
  if (luck < bloom + strayShare) {
    const pick = cellHash(x, z, 4);
    const hardy = pick < 0.5 ? flower_purple : flower_white;
    plantListedFlower(planting, x, ground + 1, z, ground > uplands ? hardy : flowerOf(pick));
    return;
  }
  const lushness = 0.35 + 1.3 * smoothstep(0.3, 0.7, 0.5 + 0.5 * patches(terrain.N, x, z, 13, -7, 4));
  const cover = bloom + wildGrass * lushness;
  if (luck < cover + strayShare) world.gset(x, ground + 1, z, luck < cover ? tall_grass : bush);
}
