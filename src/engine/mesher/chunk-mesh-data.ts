// What the mesher makes of one chunk.

/** A prop record: the cell's x, y and z, the model's index, the yaw (a fence's connection mask) and the variant. */
export const floatsPerProp = 6;

export interface ChunkMeshData {
  /** Packed vertices, four a quad: cubes, ground, plants, foliage and window frames. */
  opaque: Uint8Array<ArrayBuffer>;
  /** Packed vertices of water and window panes. */
  water: Uint8Array<ArrayBuffer>;
  /** It has faces of rooms or window frames, which the terrain draws in a pass of their own. */
  hasBuildings: boolean;
  /** No vertex stands higher than this. */
  maxY: number;
  /** The prop records of the blocks that are drawn as models; null when there is none. */
  props: Float32Array | null;
  /** The chunk holds plants that the plant-card density thins, whether or not any is drawn. */
  grassy: boolean;
  /** How far leaf cards and boughs may reach beyond the chunk. */
  foliagePad: number;
}
