// Most chunk meshes share one index buffer of plain quads. A mesh with grass gets its own, in which the back of each
// lower blade section reuses the vertices of its front: blades are the most numerous quads, so this spares the GPU
// the most vertex work.
import { bytesPerVertex, vertexCodes } from "./packed-vertex";

const bytesPerQuad = 4 * bytesPerVertex;
const wordsPerQuad = bytesPerQuad / 4;
const codeByte = 3;
/** Restarts a primitive, so it cannot be used as an index. */
const lastShortIndex = 65535;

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

/** Six indices a quad. */
export function buildQuadIndices({ quads, bits }: MirroredQuads): Uint16Array<ArrayBuffer> | Uint32Array<ArrayBuffer> {
  const highestIndex = 4 * (quads - bitAt(bits, quads - 1)) - 1;
  const indices = highestIndex < lastShortIndex ? new Uint16Array(quads * 6) : new Uint32Array(quads * 6);
  for (let quad = 0, at = 0; quad < quads; quad++, at += 6) {
    // A mirror takes the vertices 1, 0, 3, 2 of the quad before it.
    const swap = bitAt(bits, quad);
    const base = 4 * (quad - swap);
    indices[at] = indices[at + 3] = base + swap;
    indices[at + 1] = base + (1 ^ swap);
    indices[at + 2] = indices[at + 4] = base + (2 ^ swap);
    indices[at + 5] = base + (3 ^ swap);
  }
  return indices;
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
