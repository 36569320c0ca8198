// What a lamp block becomes: a street lamp, a ceiling lamp in the style of its room, a wall lamp, or just a block.
import { blockIds } from "../../core/blocks/registry";
import { blockOpaque, blockSolid, blockTable } from "../../core/blocks/tables";
import { cardinalSteps } from "../../core/geometry";
import type { LampKind } from "../../core/interior-style-table";
import { styleLampKinds } from "../../core/interior-styles";
import { type BlockReader, propModelIndex, Spot, yawAwayFrom, yawToward } from "./spot";

export type LampProp = [x: number, y: number, z: number, model: number, yaw: number];

export interface LampFixtures {
  props: LampProp[];
  /** The lamp sits in a ceiling or wall, so its cell is still drawn, in the material around it. */
  slab: boolean;
}

/** Reads a cell's interior style; 0 outside buildings. */
export type StyleReader = (x: number, y: number, z: number) => number;

const { lamp, lamp_post: lampPost } = blockIds;

const roomForLight = blockTable((def) => !def.opaque && def.id !== lamp);

function lampModelIndex(kind: LampKind | "street" | "wall"): number {
  return propModelIndex(`lamp_${kind}`);
}

/** The models that stand for the lamp block in a cell; null when it stays an ordinary block. */
export function lampFixtures(
  get: BlockReader,
  inside: StyleReader,
  x: number,
  y: number,
  z: number,
): LampFixtures | null {
  const spot = new Spot(get, x, y, z);
  const walls = cardinalSteps.filter((step) => spot.sees(blockOpaque, step));
  const openSides = cardinalSteps.filter((step) => !spot.sees(blockSolid, step));
  const freeBelow = spot.below(roomForLight);
  const freeAbove = spot.above(roomForLight);
  const covered = spot.above(blockOpaque);
  const inCell = (model: number, yaw = 0): LampFixtures => ({ props: [[x, y, z, model, yaw]], slab: false });

  if (spot.below(lampPost) && !covered) return inCell(lampModelIndex("street"));
  if (freeBelow && walls.length >= 2) return { props: [[x, y - 1, z, ceilingLamp(inside, x, y, z), 0]], slab: true };
  if (covered && spot.below(blockOpaque) && walls.length >= 2 && openSides.length > 0) {
    const props = openSides.map(
      (side): LampProp => [x + side[0], y, z + side[1], lampModelIndex("wall"), yawToward(side)],
    );
    return { props, slab: true };
  }
  if (covered && freeBelow) return inCell(ceilingLamp(inside, x, y, z));
  if (walls.length === 1 && freeAbove && freeBelow) return inCell(lampModelIndex("wall"), yawAwayFrom(walls[0]));
  const standsOnSomething = !spot.below(lamp) && spot.below(blockSolid);
  return walls.length === 0 && freeAbove && standsOnSomething ? inCell(lampModelIndex("street")) : null;
}

/** The room's own kind of lamp; in a low room, or outdoors, a flat one that nobody walks into. */
function ceilingLamp(inside: StyleReader, x: number, y: number, z: number): number {
  const kind = styleLampKinds.at(inside(x, y - 1, z)) ?? "globe";
  const lowRoom = inside(x, y - 3, z) === 0;
  return lampModelIndex(lowRoom && kind !== "panel" ? "drum" : kind);
}
