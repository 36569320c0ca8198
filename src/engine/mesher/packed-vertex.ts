// The chunk vertex: eight bytes, which the GPU reads as two attributes of four unsigned integers.
//
//   0 x (0-16 in the chunk)   1 y   2 z   3 code   4 tile   5 shade   6 corner   7 flags
//
// The code says what the vertex belongs to. The shade holds the ambient occlusion in its two low bits (3 is unshaded)
// and an "info" value above them, or, for ground, blades and flowers, the height's fraction in 256ths. The corner
// byte holds the quad's corner in its two low bits and a style, card or part number above them. Whatever a shader can
// rebuild from the cell and a few keys (blades, leaf cards, petals) is not stored.

export const bytesPerVertex = 8;

/** Codes 0 to 5 are the cube faces of `faceTable`; these are the others. */
export const vertexCodes = {
  crossedPlant: 6,
  lowerBlade: 7,
  /** Plus 3 times the open direction (0-26), plus the card (0-2). */
  leafCard: 8,
  surface: 89,
  flower: 90,
  upperBlade: 91,
  wholeBlade: 92,
  /** Plus 4 times the direction (0-31), plus the kind of bough. */
  pineBough: 96,
  /** Plus the fraction of the plant's base in 32nds. */
  raisedPlant: 224,
} as const;

/** The occlusion of a corner that nothing shades. */
export const unshaded = 3;

/** A face's info value is a window frame's from here on. */
export const firstFrameInfo = 32;

/** Flags that the mesher adds to a block's own. */
export const waterFaceFlag = 32;
/** The shader lowers this vertex to the water's surface. */
export const waterTopDropFlag = 64;
/** A swaying plant that stands on another one, and so sways as its upper half. */
export const stackedPlantFlag = 128;

/** Four bytes as one little-endian word. */
export function packBytes(first: number, second: number, third: number, fourth: number): number {
  return first | (second << 8) | (third << 16) | (fourth << 24);
}

/** A growable list of packed vertices. Writing never grows it: make room with `ensure` first. */
export class PackedVertexBuffer {
  /** The bytes, used or not. */
  a: Uint8Array<ArrayBuffer>;
  /** The number of vertices written. */
  n = 0;
  private words: Int32Array;

  constructor(capacity = 4096) {
    this.a = new Uint8Array(capacity * bytesPerVertex);
    this.words = new Int32Array(this.a.buffer);
  }

  /** Makes room for `count` more vertices. */
  ensure(count: number): void {
    const needed = (this.n + count) * bytesPerVertex;
    if (needed <= this.a.length) return;
    const grown = new Uint8Array(Math.max(this.a.length * 2, needed));
    grown.set(this.a);
    this.a = grown;
    this.words = new Int32Array(grown.buffer);
  }

  push(
    x: number,
    y: number,
    z: number,
    code: number,
    tile: number,
    shade: number,
    corner: number,
    flags: number,
  ): void {
    this.pushWords(packBytes(x, y, z, code), packBytes(tile, shade, corner, flags));
  }

  /** One vertex from its two packed halves. */
  pushWords(place: number, look: number): void {
    const at = this.n++ * 2;
    this.words[at] = place;
    this.words[at + 1] = look;
  }

  /** Vertices that differ only in their corner, one for each of `corners`: the shader gives them their places. */
  pushCorners(place: number, look: number, corners: Uint8Array): void {
    const { words } = this;
    let at = this.n * 2;
    for (let i = 0; i < corners.length; i++) {
      words[at++] = place;
      words[at++] = look | (corners[i] << 16);
    }
    this.n += corners.length;
  }

  /** A view of the bytes written. */
  out(): Uint8Array<ArrayBuffer> {
    return this.a.subarray(0, this.n * bytesPerVertex);
  }
}
