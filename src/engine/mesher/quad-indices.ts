// Most chunk meshes share one index buffer of plain quads. A mesh with grass gets its own, in which the back of each
// lower blade section reuses the vertices of its front: blades are the most numerous quads, so this spares the GPU
// the most vertex work.
import { bytesPerVertex, vertexCodes } from "./packed-vertex";

const bytesPerQuad = 4 * bytesPerVertex;
const wordsPerQuad = bytesPerQuad / 4;
const codeByte = 3;
/** Restarts a primitive, so it cannot be used as an index. */
const lastShortIndex = 65535;
/** With short indices; the last of them is then a mirror. */
const mostShortQuads = (lastShortIndex + 1) / 4;

const quadPattern = [0, 1, 2, 0, 2, 3];
export const indicesPerQuad = quadPattern.length;

/** The quads of a mesh that reuse the vertices of the quad before them: all that its own indices are made from. */
export interface MirroredQuads {
  quads: number;
  /** One bit a quad. */
  bits: Uint8Array;
}

/** Null when there are none, and the shared index buffer serves the mesh as well. */
export function findMirroredQuads(bytes: Uint8Array): MirroredQuads | null {
  if (bytes.length % bytesPerQuad !== 0) throw new RangeError("Terrain vertices must contain complete quads");
  const quads = bytes.length / bytesPerQuad;
  const aligned = bytes.byteOffset % 4 === 0 ? bytes : bytes.slice();
  const words = new Int32Array(aligned.buffer, aligned.byteOffset, quads * wordsPerQuad);

  let bits: Uint8Array | null = null;
  for (let quad = 0; quad + 1 < quads; quad++) {
    if (bytes[quad * bytesPerQuad + codeByte] !== vertexCodes.lowerBlade || !nextQuadMirrors(words, quad)) continue;
    quad++;
    bits ??= new Uint8Array(Math.ceil(quads / 8));
    bits[quad >> 3] |= 1 << (quad & 7);
  }
  return bits && { quads, bits };
}

type IndexList = Uint16Array<ArrayBuffer> | Uint32Array<ArrayBuffer>;

/** The indices of plain quads, and room for a copy in which the mirrors are put in. */
interface IndexPad {
  plain: IndexList;
  own: IndexList;
}

/** Makes the indices of one mesh after another in the same memory, since fresh memory takes longer to get than to fill. */
export class MirroredIndices {
  private short: IndexPad | null = null;
  private long: IndexPad | null = null;

  /** Six indices a quad, in a list that the next call reuses. */
  of({ quads, bits }: MirroredQuads): IndexList {
    const highestIndex = 4 * (quads - bitAt(bits, quads - 1)) - 1;
    const { plain, own } = highestIndex < lastShortIndex ? this.shortPad() : this.longPad(quads);
    const indices = own.subarray(0, quads * indicesPerQuad);
    indices.set(plain.subarray(0, indices.length));
    for (let byte = 0; byte < bits.length; byte++) {
      if (bits[byte] === 0) continue;
      for (let quad = 8 * byte; quad < 8 * byte + 8; quad++) if (bitAt(bits, quad)) mirrorQuad(indices, quad);
    }
    return indices;
  }

  private shortPad(): IndexPad {
    this.short ??= indexPad(Uint16Array, mostShortQuads);
    return this.short;
  }

  private longPad(quads: number): IndexPad {
    if (!this.long || this.long.own.length < quads * indicesPerQuad) this.long = indexPad(Uint32Array, 2 * quads);
    return this.long;
  }
}

/** Fills a list with two triangles for each quad of its own four vertices. */
export function fillPlainIndices<List extends IndexList>(indices: List): List {
  for (let quad = 0, at = 0; at < indices.length; quad++) {
    for (const corner of quadPattern) indices[at++] = quad * 4 + corner;
  }
  return indices;
}

function indexPad(List: Uint16ArrayConstructor | Uint32ArrayConstructor, quads: number): IndexPad {
  const length = quads * indicesPerQuad;
  return { plain: fillPlainIndices(new List(length)), own: new List(length) };
}

/** Has a quad take the vertices 1, 0, 3, 2 of the one before it. */
function mirrorQuad(indices: IndexList, quad: number): void {
  const base = 4 * (quad - 1);
  const at = quad * indicesPerQuad;
  indices[at] = indices[at + 3] = base + 1;
  indices[at + 1] = base;
  indices[at + 2] = indices[at + 4] = base + 3;
  indices[at + 5] = base + 2;
}

function bitAt(bits: Uint8Array, place: number): number {
  return (bits[place >> 3] >> (place & 7)) & 1;
}

/** Whether the vertices of the next quad are this one's in the order 1, 0, 3, 2. */
function nextQuadMirrors(words: Int32Array, quad: number): boolean {
  const front = quad * wordsPerQuad;
  for (let word = 0; word < wordsPerQuad; word++) {
    if (words[front + wordsPerQuad + word] !== words[front + (word ^ 2)]) return false;
  }
  return true;
}
