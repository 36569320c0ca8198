// The triangle list that every procedural model builder fills. Three consecutive vertices make a triangle; nothing
// is indexed. The model's frame is in metres, with +y up and +z forward.
import { hexToLinear } from "./colour";

/** Linear red, green and blue. */
export type LinearColour = ArrayLike<number>;

/** A mesh as the model renderer takes it: a `ModelMesh`, or any record of lists with the same layout. */
export interface MeshData {
  /** Positions, three numbers a vertex. */
  readonly p: ArrayLike<number>;
  /** Unit normals, three numbers a vertex. */
  readonly n: ArrayLike<number>;
  /** Linear colours, three numbers a vertex, with any baked shade already in them. */
  readonly c: ArrayLike<number>;
  /** How the shader moves each vertex: part id, pivot y, pivot z and swing. */
  readonly part: ArrayLike<number>;
  /**
   * Colour slots, one a vertex; missing ones are 0. Slot 0 keeps the colour, 1 to 4 multiply it by that tint of the
   * instance, and `tileSlot(layer)` textures the face from the block atlas.
   */
  readonly s?: ArrayLike<number> | null;
  readonly noShadow?: boolean;
  /** Its `modelLocalBounds`, where a worker has measured them already. */
  readonly localBounds?: [number, number, number, number, number, number] | null;
}

/** Model names with their builders, in the order in which they are registered and drawn. */
export type ModelTable = Readonly<Record<string, () => MeshData>>;

/** The slot that textures a face with an atlas layer, projected along the face's dominant axis. */
export function tileSlot(layer: number): number {
  return -(layer + 1);
}

/**
 * A growing mesh. `p`, `n`, `c`, `part` and `s` are views of exactly the vertices appended so far. They may be written
 * to (to recolour or move vertices), but must be asked for again after the next append.
 */
export class ModelMesh implements MeshData {
  /** True when the model casts no shadow. */
  noShadow = false;

  private vertices = 0;
  private capacity = 0;
  private storage: VertexLists = noVertices;
  private views: VertexLists = noVertices;
  private hasSlots = false;

  /** The number of vertices, which is also the index that the next one gets. */
  get count(): number {
    return this.vertices;
  }

  get p(): Float32Array {
    return this.used().p;
  }

  get n(): Float32Array {
    return this.used().n;
  }

  get c(): Float32Array {
    return this.used().c;
  }

  get part(): Float32Array {
    return this.used().part;
  }

  /** Null while no vertex has a slot. */
  get s(): Float32Array | null {
    return this.hasSlots ? this.used().s : null;
  }

  /** Appends one vertex. What the pivot and the swing mean depends on the part id; most ids ignore them. */
  vert(
    x: number,
    y: number,
    z: number,
    nx: number,
    ny: number,
    nz: number,
    colour: LinearColour,
    part = 0,
    pivotY = 0,
    pivotZ = 0,
    swing = 1,
  ): void {
    this.shadedVert(x, y, z, nx, ny, nz, colour, 1, part, pivotY, pivotZ, swing);
  }

  /** Like `vert`, with the colour multiplied by `shade`, so that a builder needs no new colour for each vertex. */
  shadedVert(
    x: number,
    y: number,
    z: number,
    nx: number,
    ny: number,
    nz: number,
    colour: LinearColour,
    shade: number,
    part = 0,
    pivotY = 0,
    pivotZ = 0,
    swing = 1,
  ): void {
    if (this.vertices === this.capacity) this.reserve(1);
    const { p, n, c, part: parts } = this.storage;
    const at = this.vertices * 3;
    p[at] = x;
    p[at + 1] = y;
    p[at + 2] = z;
    n[at] = nx;
    n[at + 1] = ny;
    n[at + 2] = nz;
    c[at] = colour[0] * shade;
    c[at + 1] = colour[1] * shade;
    c[at + 2] = colour[2] * shade;
    const partAt = this.vertices * 4;
    parts[partAt] = part;
    parts[partAt + 1] = pivotY;
    parts[partAt + 2] = pivotZ;
    parts[partAt + 3] = swing;
    this.vertices++;
  }

  /**
   * Appends a still vertex whose position and normal stand in lists, for the meshes that are made during play: of the
   * numbers that `vert` takes, the engine may box each. The position counts from (`originX`, 0, `originZ`).
   */
  listedVert(
    points: Float64Array,
    pointAt: number,
    originX: number,
    originZ: number,
    normals: Float64Array,
    normalAt: number,
    colour: LinearColour,
  ): void {
    if (this.vertices === this.capacity) this.reserve(1);
    const { p, n, c, part } = this.storage;
    const at = this.vertices * 3;
    p[at] = points[pointAt] - originX;
    p[at + 1] = points[pointAt + 1];
    p[at + 2] = points[pointAt + 2] - originZ;
    for (let index = 0; index < 3; index++) {
      n[at + index] = normals[normalAt + index];
      c[at + index] = colour[index];
    }
    part.fill(0, 4 * this.vertices, 4 * this.vertices + 3);
    part[4 * this.vertices + 3] = 1;
    this.vertices++;
  }

  /** Gives a colour slot to every vertex from index `from` on; by default to the one appended last. */
  setSlot(slot: number, from = this.vertices - 1): void {
    this.hasSlots = true;
    for (let vertex = from; vertex < this.vertices; vertex++) this.storage.s[vertex] = slot;
  }

  /** Appends a box with baked face shades, turned by `angle` about the model's z axis. A text colour is "#rrggbb". */
  box(
    x0: number,
    y0: number,
    z0: number,
    x1: number,
    y1: number,
    z1: number,
    colour: string | LinearColour,
    part = 0,
    pivotY = 0,
    pivotZ = 0,
    swing = 1,
    angle = 0,
  ): void {
    const linear = typeof colour === "string" ? hexToLinear(colour) : colour;
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    for (const { normal, shade, corners } of boxFaces) {
      const nx = normal[0] * cos - normal[1] * sin;
      const ny = normal[0] * sin + normal[1] * cos;
      for (const index of quadTriangles) {
        const corner = corners[index];
        const x = corner[0] ? x1 : x0;
        const y = corner[1] ? y1 : y0;
        const z = corner[2] ? z1 : z0;
        const turnedX = x * cos - y * sin;
        const turnedY = x * sin + y * cos;
        this.shadedVert(turnedX, turnedY, z, nx, ny, normal[2], linear, shade, part, pivotY, pivotZ, swing);
      }
    }
  }

  /** Makes room for so many more vertices at once. Never needed, but it spares a large mesh its regrowing. */
  reserve(moreVertices: number): void {
    const needed = this.vertices + moreVertices;
    if (needed <= this.capacity) return;
    this.capacity = Math.max(needed, this.capacity * 2, firstCapacity);
    const old = this.storage;
    this.storage = allocateLists(this.capacity);
    for (const list of listNames) this.storage[list].set(old[list]);
    this.views = noVertices;
  }

  /** Empties the mesh and keeps its room, for the next one. */
  clear(): void {
    this.storage.s.fill(0, 0, this.vertices);
    this.vertices = 0;
    this.hasSlots = false;
  }

  private used(): VertexLists {
    const count = this.vertices;
    if (this.views.s.length !== count) {
      const { p, n, c, part, s } = this.storage;
      this.views = {
        p: p.subarray(0, count * 3),
        n: n.subarray(0, count * 3),
        c: c.subarray(0, count * 3),
        part: part.subarray(0, count * 4),
        s: s.subarray(0, count),
      };
    }
    return this.views;
  }
}

const listNames = ["p", "n", "c", "part", "s"] as const;
type VertexLists = Record<(typeof listNames)[number], Float32Array>;

/** All five lists share one allocation: most meshes are small, and the allocations would cost more than the filling. */
function allocateLists(vertices: number): VertexLists {
  const floats = new Float32Array(vertices * 14);
  return {
    p: floats.subarray(0, vertices * 3),
    n: floats.subarray(vertices * 3, vertices * 6),
    c: floats.subarray(vertices * 6, vertices * 9),
    part: floats.subarray(vertices * 9, vertices * 13),
    s: floats.subarray(vertices * 13),
  };
}

const firstCapacity = 384;
const noVertices = allocateLists(0);
const quadTriangles = [0, 1, 2, 0, 2, 3];

/** Corners run counter-clockwise seen from outside; a 1 picks the box's larger coordinate on that axis. */
// biome-ignore format: table
const boxFaces = [
  { normal: [1, 0, 0], shade: 0.82, corners: [[1, 0, 1], [1, 0, 0], [1, 1, 0], [1, 1, 1]] },
  { normal: [-1, 0, 0], shade: 0.82, corners: [[0, 0, 0], [0, 0, 1], [0, 1, 1], [0, 1, 0]] },
  { normal: [0, 1, 0], shade: 1, corners: [[0, 1, 1], [1, 1, 1], [1, 1, 0], [0, 1, 0]] },
  { normal: [0, -1, 0], shade: 0.55, corners: [[0, 0, 0], [1, 0, 0], [1, 0, 1], [0, 0, 1]] },
  { normal: [0, 0, 1], shade: 0.82, corners: [[0, 0, 1], [1, 0, 1], [1, 1, 1], [0, 1, 1]] },
  { normal: [0, 0, -1], shade: 0.82, corners: [[1, 0, 0], [0, 0, 0], [0, 1, 0], [1, 1, 0]] },
];
