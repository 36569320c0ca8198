// What can be said about a block, and the two starting points of every definition: a cube and a plant.
import { swayFlag } from "./flags";
import type { ModelName } from "./model-names";

export interface BlockTraits {
  /** Blocks movement and carries what stands on it. */
  solid: boolean;
  /** Hides its neighbours' faces and stops light. */
  opaque: boolean;
  /** Drawn as crossed upright planes instead of a cube. */
  cross: boolean;
  liquid: boolean;
  /** Its tiles have holes; no face is drawn between two cells of the same such block. */
  cutout: boolean;
  /** The tiles of the faces; the block's own name where none is given. */
  top?: string;
  side?: string;
  bottom?: string;
  /** Shading flags of every face. */
  flags: number;
  /** Flags added on the top face only. */
  topFlags?: number;
  /** Flags added on the four side faces only. */
  sideFlags?: number;
  /** The tile that glows while the block is lit. */
  emitTile?: string;
  /** Drawn as leaf cards with this tile instead of cube faces. */
  card?: string;
  /** The prop model that draws the block. */
  model?: ModelName;
  /** A plant wears one of these, chosen by its column, instead of its side tile. */
  variants?: readonly string[];
  /** Never drawn. */
  hidden?: boolean;
}

/** A solid, opaque cube, but for the overrides. */
export function defineBlock(overrides: Partial<BlockTraits> = {}): BlockTraits {
  return { solid: true, opaque: true, cross: false, liquid: false, cutout: false, flags: 0, ...overrides };
}

/** A swaying sprite that one walks through, but for the overrides. */
export function definePlant(overrides: Partial<BlockTraits> = {}): BlockTraits {
  return defineBlock({ solid: false, opaque: false, cross: true, flags: swayFlag, ...overrides });
}
