// Most chunk meshes share one index buffer of plain quads. A mesh with grass gets its own, in which the back of each
// lower blade section reuses the vertices of its front: blades are the most numerous quads, so this spares the GPU
// the most vertex work.
import { bytesPerVertex, vertexCodes } from "./packed-vertex";

const bytesPerQuad = 4 * bytesPerVertex;
const wordsPerQuad = bytesPerQuad / 4;
const codeByte = 3;
/** Restarts a primitive, so it cannot be used as an index. */
const lastShortIndex = 65535;

export interface QuadIndices {
  indices: Uint16Array<ArrayBuffer> | Uint32Array<ArrayBuffer>;
  /** The number of quads that reuse the vertices of the quad before them. */
  blades: number;
}

/** Six indices a quad, or null when the shared index buffer serves the mesh as well. */
export function buildQuadIndices(bytes: Uint8Array): QuadIndices | null {
  if (bytes.length % bytesPerQuad !== 0) throw new RangeError("Terrain vertices must contain complete quads");
  const quads = bytes.length / bytesPerQuad;
  const aligned = bytes.byteOffset % 4 === 0 ? bytes : bytes.slice();
  const words = new Int32Array(aligned.buffer, aligned.byteOffset, quads * wordsPerQuad);

  const mirrors = new Uint8Array(quads);
  let blades = 0;
  for (let quad = 0; quad + 1 < quads; quad++) {
    if (bytes[quad * bytesPerQuad + codeByte] !== vertexCodes.lowerBlade || !nextQuadMirrors(words, quad)) continue;
    mirrors[++quad] = 1;
    blades++;
  }
  if (blades === 0) return null;

  const highestIndex = 4 * (quads - mirrors[quads - 1]) - 1;
  const indices = highestIndex < lastShortIndex ? new Uint16Array(quads * 6) : new Uint32Array(quads * 6);
  for (let quad = 0, at = 0; quad < quads; quad++, at += 6) {
    // A mirror takes the vertices 1, 0, 3, 2 of the quad before it.
    const swap = mirrors[quad];
    const base = 4 * (quad - swap);
    indices[at] = indices[at + 3] = base + swap;
    indices[at + 1] = base + (1 ^ swap);
    indices[at + 2] = indices[at + 4] = base + (2 ^ swap);
    indices[at + 5] = base + (3 ^ swap);
  }
  return { indices, blades };
}

/** Whether the vertices of the next quad are this one's in the order 1, 0, 3, 2. */
function nextQuadMirrors(words: Int32Array, quad: number): boolean {
  const front = quad * wordsPerQuad;
  for (let word = 0; word < wordsPerQuad; word++) {
    if (words[front + wordsPerQuad + word] !== words[front + (word ^ 2)]) return false;
  }
  return true;
}
