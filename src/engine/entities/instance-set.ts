// A list of instances on the GPU, bound together with its model's vertices. Most things stand still, so a list is
// only sent when it differs from the one that is there.
import type { Gl } from "../../api/renderer";

/** Floats an instance: position and yaw; phase, amount, scale and tint mix; four tints. */
export const instanceStride = 20;

/** Where a model's five vertex buffers go: positions, normals, colours, part records, slots. */
// biome-ignore format: table
const vertexAttributes = [
  { location: 0, size: 3 }, { location: 1, size: 3 }, { location: 2, size: 3 },
  { location: 3, size: 4 }, { location: 7, size: 1 },
];

// biome-ignore format: table
const instanceAttributes = [
  { location: 4, size: 4, offset: 0 }, { location: 5, size: 4, offset: 16 },
  { location: 6, size: 3, offset: 32 }, { location: 8, size: 3, offset: 44 },
  { location: 9, size: 3, offset: 56 }, { location: 10, size: 3, offset: 68 },
];

export class InstanceSet {
  readonly vao: WebGLVertexArrayObject;
  /** The number of instances to draw. */
  n = 0;

  private readonly ib: WebGLBuffer;
  /** A copy of the GPU's buffer, of which the first `validWords` are known. */
  private uploaded = new Int32Array(0);
  private validWords = 0;

  constructor(
    private readonly gl: Gl,
    vertexBuffers: readonly (WebGLBuffer | null)[],
  ) {
    this.vao = gl.createVertexArray();
    gl.bindVertexArray(this.vao);
    vertexAttributes.forEach(({ location, size }, index) => {
      if (!vertexBuffers[index]) return;
      gl.bindBuffer(gl.ARRAY_BUFFER, vertexBuffers[index]);
      gl.enableVertexAttribArray(location);
      gl.vertexAttribPointer(location, size, gl.FLOAT, false, 0, 0);
    });
    this.ib = gl.createBuffer();
    gl.bindBuffer(gl.ARRAY_BUFFER, this.ib);
    for (const { location, size, offset } of instanceAttributes) {
      gl.enableVertexAttribArray(location);
      gl.vertexAttribPointer(location, size, gl.FLOAT, false, instanceStride * 4, offset);
      gl.vertexAttribDivisor(location, 1);
    }
    gl.bindVertexArray(null);
  }

  /** Takes the first `n` instances. They come as the floats' bit patterns, under which even NaN equals itself. */
  update(words: Int32Array, n: number): void {
    this.n = n;
    const length = n * instanceStride;
    if (!this.differs(words, length)) return;
    const { gl } = this;
    gl.bindBuffer(gl.ARRAY_BUFFER, this.ib);
    if (length > this.uploaded.length) {
      this.uploaded = new Int32Array(Math.max(length, 2 * this.uploaded.length));
      gl.bufferData(gl.ARRAY_BUFFER, this.uploaded.byteLength, gl.DYNAMIC_DRAW);
    }
    gl.bufferSubData(gl.ARRAY_BUFFER, 0, words, 0, length);
    const { uploaded } = this;
    for (let word = 0; word < length; word++) uploaded[word] = words[word];
    this.validWords = Math.max(this.validWords, length);
  }

  free(): void {
    this.gl.deleteBuffer(this.ib);
    this.gl.deleteVertexArray(this.vao);
  }

  private differs(words: Int32Array, length: number): boolean {
    if (length > this.validWords) return true;
    const { uploaded } = this;
    for (let word = 0; word < length; word++) if (words[word] !== uploaded[word]) return true;
    return false;
  }
}
