// What a lamp block becomes: a street lamp, a ceiling lamp in the style of its room, a wall lamp, or just a block.
import { blockIds } from "../../core/blocks/registry";
import { glassBlocks } from "../../core/blocks/sets";
import { blockOpaque, blockSolid, blockTable } from "../../core/blocks/tables";
import { cardinalSteps, type Step } from "../../core/geometry";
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
const nothingSolid = blockTable((def) => !def.solid);
/** A lamp that is farther below whatever covers it has no cord. */
const longestCord = 12;

/** The models that stand for the lamp block in a cell; null when it stays an ordinary block. */
export function lampFixtures(
  get: BlockReader,
  inside: StyleReader,
  x: number,
  y: number,
  z: number,
): LampFixtures | null {
  const spot = new LampSpot(get, inside, x, y, z);
  const { walls, openSides } = spot;
  if (spot.isOnPost()) return { props: [spot.prop("street")], slab: false };
  if (spot.isInCeiling()) return { props: [spot.ceilingLamp(-1)], slab: true };
  if (spot.isInWall()) {
    return { props: openSides.map((side) => spot.prop("wall", yawToward(side), side)), slab: true };
  }
  if (spot.isUnderCeiling()) return { props: [spot.ceilingLamp()], slab: false };
  if (spot.isOverLamp()) return { props: [spot.prop("cord")], slab: false };
  if (spot.isOnWall()) return { props: [spot.prop("wall", yawAwayFrom(walls[0]))], slab: false };
  if (spot.isStanding()) return { props: [spot.prop("street")], slab: false };
  const cord = spot.cord();
  if (cord) return { props: [spot.ceilingLamp(), ...cord], slab: false };
  const pane = spot.paneBehind();
  return pane ? { props: [spot.prop("wall", yawAwayFrom(pane))], slab: false } : null;
}

/** A lamp's cell, with the questions that its look depends on. They are asked in the order in which they stand here. */
class LampSpot extends Spot {
  readonly walls = cardinalSteps.filter((step) => this.sees(blockOpaque, step));
  readonly openSides = cardinalSteps.filter((step) => !this.sees(blockSolid, step));
  private readonly covered = this.above(blockOpaque);
  private readonly freeAbove = this.above(roomForLight);
  private readonly freeBelow = this.below(roomForLight);

  constructor(
    get: BlockReader,
    private readonly inside: StyleReader,
    x: number,
    y: number,
    z: number,
  ) {
    super(get, x, y, z);
  }

  isOnPost(): boolean {
    return this.below(lampPost) && !this.covered;
  }

  /** A lamp in a corner has two walls as well. But these go on below it, and the air of a room has its style. */
  isInCeiling(): boolean {
    const endsHere = this.walls.some((step) => !this.sees(blockOpaque, step, 1, -1));
    return this.freeBelow && this.walls.length >= 2 && endsHere && this.inside(this.x, this.y, this.z) === 0;
  }

  isInWall(): boolean {
    return this.covered && this.below(blockOpaque) && this.walls.length >= 2 && this.openSides.length > 0;
  }

  isUnderCeiling(): boolean {
    return this.freeBelow && (this.covered || (this.above(lamp) && this.above(blockOpaque, 2)));
  }

  /** Some rooms have a lamp of their shell's, and right under it one of their furniture's, which hangs on it. */
  isOverLamp(): boolean {
    return this.covered && this.below(lamp) && this.below(roomForLight, 2);
  }

  isOnWall(): boolean {
    return this.walls.length > 0 && this.freeAbove && this.freeBelow;
  }

  isStanding(): boolean {
    return this.walls.length === 0 && this.freeAbove && !this.below(lamp) && this.below(blockSolid);
  }

  /** What a lamp far below a ceiling hangs on: a piece in every cell between them. */
  cord(): LampProp[] | null {
    if (this.walls.length > 0 || !this.freeBelow) return null;
    const length = this.stack(nothingSolid, 1, longestCord);
    if (!this.above(blockSolid, length + 1) || this.above(lamp, length + 1)) return null;
    return Array.from({ length }, (_, piece) => this.prop("cord", 0, [0, 0], piece + 1));
  }

  /** Where nothing else holds a lamp, a window's frame does. */
  paneBehind(): Step | undefined {
    return this.freeAbove && this.freeBelow ? cardinalSteps.find((step) => this.sees(glassBlocks, step)) : undefined;
  }

  prop(kind: LampKind | "street" | "wall" | "cord", yaw = 0, [dx, dz]: Step = [0, 0], rise = 0): LampProp {
    return [this.x + dx, this.y + rise, this.z + dz, propModelIndex(`lamp_${kind}`), yaw];
  }

  /** The room's own kind of lamp; in a low room, or outdoors, a flat one that nobody walks into. */
  ceilingLamp(rise = 0): LampProp {
    const { inside, x, y, z } = this;
    const kind = styleLampKinds.at(inside(x, y - 1, z)) ?? "globe";
    const lowRoom = inside(x, y - 3, z) === 0;
    return this.prop(lowRoom && kind !== "panel" ? "drum" : kind, 0, [0, 0], rise);
  }
}
