// The terrain on the GPU: an opaque mesh and a water mesh for every chunk, made of quads of packed vertices.
// Those without grass share one index buffer; the others get their own when they are first drawn, as most never are.
import type { ChunkView, Gl } from "../../api/renderer";
import type { ChunkMeshData } from "../mesher/chunk-mesh-data";
import {
  fillPlainIndices,
  findMirroredQuads,
  indicesPerQuad,
  MirroredIndices,
  type MirroredQuads,
} from "../mesher/quad-indices";

export interface ChunkMesh {
  vao: WebGLVertexArrayObject;
  vbo: WebGLBuffer;
  /** Its own indices; null when it uses the shared ones. */
  ibo: WebGLBuffer | null;
  /** What its own indices will be made from; null once they are, or when it needs none. */
  unindexed: MirroredQuads | null;
  /** The number of indices to draw. */
  count: number;
  indexType: GLenum;
}

export interface TerrainChunk extends ChunkView {
  /** The opaque mesh, and that of water and window panes; each null when empty. */
  o: ChunkMesh | null;
  w: ChunkMesh | null;
  hasBuildings: boolean;
  maxY: number;
  foliagePad: number;
  props: Float32Array | null;
  grassy: boolean;
}

const vertexBytes = 8;
/** Few chunks have more. */
const firstQuadCapacity = 4096;

export class ChunkMeshes {
  /** By chunk index. */
  readonly chunks = new Map<number, TerrainChunk>();
  /** The same chunks in the same order, for the passes to walk. */
  readonly list: TerrainChunk[] = [];

  private readonly indexBuffer: WebGLBuffer;
  private quadIndexCount = 0;
  private readonly mirroredIndices = new MirroredIndices();

  constructor(private readonly gl: Gl) {
    this.indexBuffer = gl.createBuffer();
    this.ensureIndices(firstQuadCapacity);
  }

  /** Replaces a chunk's meshes. */
  store(index: number, cx: number, cz: number, mesh: ChunkMeshData): void {
    let chunk = this.chunks.get(index);
    if (!chunk) {
      chunk = { cx, cz, o: null, w: null, hasBuildings: false, maxY: 0, foliagePad: 0, props: null, grassy: false };
      this.chunks.set(index, chunk);
      this.list.push(chunk);
    }
    chunk.o = this.uploadMesh(chunk.o, mesh.opaque);
    chunk.w = this.uploadMesh(chunk.w, mesh.water);
    chunk.hasBuildings = mesh.hasBuildings;
    chunk.maxY = mesh.maxY;
    chunk.foliagePad = mesh.foliagePad;
    chunk.props = mesh.props;
    chunk.grassy = mesh.grassy;
  }

  /** Draws a mesh with the program in use. */
  draw(mesh: ChunkMesh): void {
    const { gl } = this;
    gl.bindVertexArray(mesh.vao);
    if (mesh.unindexed) this.uploadOwnIndices(mesh, mesh.unindexed);
    gl.drawElements(gl.TRIANGLES, mesh.count, mesh.indexType, 0);
  }

  clear(): void {
    for (const chunk of this.list) {
      this.deleteChunkMesh(chunk.o);
      this.deleteChunkMesh(chunk.w);
    }
    this.chunks.clear();
    this.list.length = 0;
  }

  private uploadMesh(old: ChunkMesh | null, bytes: Uint8Array): ChunkMesh | null {
    if (bytes.length === 0) {
      this.deleteChunkMesh(old);
      return null;
    }
    const { gl } = this;
    const quads = bytes.length / (4 * vertexBytes);
    const mirrors = findMirroredQuads(bytes);
    if (!mirrors) this.ensureIndices(quads);

    const mesh = old ?? this.createMesh();
    gl.bindVertexArray(mesh.vao);
    gl.bindBuffer(gl.ARRAY_BUFFER, mesh.vbo);
    gl.bufferData(gl.ARRAY_BUFFER, bytes, gl.STATIC_DRAW);
    if (!mirrors) {
      gl.bindBuffer(gl.ELEMENT_ARRAY_BUFFER, this.indexBuffer);
      gl.deleteBuffer(mesh.ibo);
      mesh.ibo = null;
    }
    gl.bindVertexArray(null);
    mesh.unindexed = mirrors;
    mesh.indexType = gl.UNSIGNED_INT;
    mesh.count = quads * indicesPerQuad;
    return mesh;
  }

  /** The mesh's vertex array must be bound. */
  private uploadOwnIndices(mesh: ChunkMesh, mirrors: MirroredQuads): void {
    const { gl } = this;
    const indices = this.mirroredIndices.of(mirrors);
    mesh.ibo ??= gl.createBuffer();
    gl.bindBuffer(gl.ELEMENT_ARRAY_BUFFER, mesh.ibo);
    gl.bufferData(gl.ELEMENT_ARRAY_BUFFER, indices, gl.STATIC_DRAW);
    mesh.indexType = indices instanceof Uint16Array ? gl.UNSIGNED_SHORT : gl.UNSIGNED_INT;
    mesh.unindexed = null;
  }

  /** A vertex reaches the shader as two attributes of four whole bytes each. */
  private createMesh(): ChunkMesh {
    const { gl } = this;
    const vao = gl.createVertexArray();
    const vbo = gl.createBuffer();
    gl.bindVertexArray(vao);
    gl.bindBuffer(gl.ARRAY_BUFFER, vbo);
    for (let location = 0; location < 2; location++) {
      gl.enableVertexAttribArray(location);
      gl.vertexAttribIPointer(location, 4, gl.UNSIGNED_BYTE, vertexBytes, location * 4);
    }
    return { vao, vbo, ibo: null, unindexed: null, count: 0, indexType: gl.UNSIGNED_INT };
  }

  private deleteChunkMesh(mesh: ChunkMesh | null): void {
    if (!mesh) return;
    this.gl.deleteBuffer(mesh.vbo);
    this.gl.deleteBuffer(mesh.ibo);
    this.gl.deleteVertexArray(mesh.vao);
  }

  /** Grows the shared indices. They stay in the same buffer object, so every vertex array keeps its binding. */
  private ensureIndices(quads: number): void {
    if (quads <= this.quadIndexCount) return;
    this.quadIndexCount = Math.max(quads, 2 * this.quadIndexCount);
    const indices = fillPlainIndices(new Uint32Array(this.quadIndexCount * indicesPerQuad));
    const { gl } = this;
    gl.bindVertexArray(null);
    gl.bindBuffer(gl.ELEMENT_ARRAY_BUFFER, this.indexBuffer);
    gl.bufferData(gl.ELEMENT_ARRAY_BUFFER, indices, gl.STATIC_DRAW);
  }
}
