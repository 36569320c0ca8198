// Blocks with a model are not drawn as cubes. What each shows depends on its neighbours, and this decides it for one
// block; the chunk mesher keeps the answers as the chunk's prop list, which the game draws every frame.
import { blockModelIndex, blockModelNames } from "../../core/blocks/tables";
import { furnitureYaw } from "./facing";
import { furnitureRules } from "./furniture";
import { isOutdoorProp } from "./outdoor-names";
import { outdoorPropState } from "./outdoor-state";
import { type BlockReader, type PropState, Spot } from "./spot";
import { isStackableProp, stackPropState } from "./stacks";

export function blockPropFor(get: BlockReader, x: number, y: number, z: number, block: number): PropState {
  const name = blockModelNames[blockModelIndex[block]];
  if (isStackableProp(name)) return stackPropState(get, x, y, z, name);
  if (isOutdoorProp(name)) return outdoorPropState(get, x, y, z, block, name);
  const rule = furnitureRules[name];
  return rule ? rule(new Spot(get, x, y, z)) : furnitureYaw(get, x, y, z, name);
}
