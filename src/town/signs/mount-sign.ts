// Fits a lot's sign to what the town has built there. The sign hangs at the lot's edge, and many buildings lie farther
// back, or reach over it with an awning or a roof.

import { blockSet, blockSolid } from "../../core/blocks/tables";
import type { World } from "../../core/world/world";
import { awningBlocks } from "../../engine/props/outdoor-names";
import type { SignSpec } from "./sign-spec";

const roofBlocks = blockSet("roof_dark", "roof_red", "roof_blue", "roof_green", "roof_teal");

/** A sign that nothing holds stands on posts, a metre into the ground: the street may lie below the lot's floor. */
export function mountSign(world: World, sign: SignSpec, floor: number): SignSpec {
  const clear = { ...sign, y: clearHeight(world, sign), hangs: true };
  return isHeld(world, clear) ? clear : { ...clear, posts: clear.y - floor + 1 };
}

/** On top of an awning or a flat roof that would cut through the sign, but under the eaves of a roof that rises. */
function clearHeight(world: World, { x, y, z, n, h }: SignSpec): number {
  const juts = (level: number) => {
    const block = world.get(Math.floor(x + n[0] / 2), level, Math.floor(z + n[2] / 2));
    return awningBlocks[block] || roofBlocks[block];
  };
  for (let level = Math.floor(y - h / 2); level < y + h / 2; level++) {
    if (juts(level)) return juts(level + 1) ? level - h / 2 : level + 1 + h / 2;
  }
  return y;
}

/** Whether something stands right behind the sign's middle, or carries it there. */
function isHeld(world: World, { x, y, z, n, h }: SignSpec): boolean {
  for (let level = Math.floor(y - h / 2 - 0.1); level < y + h / 2; level++) {
    if (blockSolid[world.get(Math.floor(x - n[0] / 2), level, Math.floor(z - n[2] / 2))]) return true;
  }
  return false;
}
