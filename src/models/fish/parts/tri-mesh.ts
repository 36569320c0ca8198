// The growing triangle list of one fish. Whoever writes a triangle says which side is out, and need not mind its winding.
import type { Rgb } from "../../../core/colour";
import type { Vec3 } from "../../../core/vec";

/** A position, its unit normal and its linear colour. */
export interface FishVertex {
  p: Vec3;
  n: Vec3;
  c: Rgb;
}

/** A fin, an eye or the like: it writes its triangles once the body is meshed. */
export type FishPart = (mesh: TriMesh) => void;

/** Triangles in one block of storage. The mesh grows by blocks, so that no step of a build has to copy it. */
const blockTriangles = 2048;
const blockFloats = blockTriangles * 9;

export class TriMesh {
  tris = 0;
  private readonly blocks: Record<keyof FishVertex, Float32Array>[] = [];

  /** Winds counter-clockwise seen from `outward`; from where its normals point, when that is null. */
  triOut(a: FishVertex, b: FishVertex, c: FishVertex, outward: Vec3 | null = null, mirror = false): void {
    this.write(a, b, c, outward, 1);
    if (mirror) this.write(a, b, c, outward, -1);
  }

  /** As `triOut`, on the flank that `side` names: -1 writes only the mirror image. */
  write(a: FishVertex, b: FishVertex, c: FishVertex, outward: Vec3 | null, side: number): void {
    if (side * facing(a, b, c, outward) < 0) this.tri(a, c, b, side);
    else this.tri(a, b, c, side);
  }

  /** In the order given. */
  tri(a: FishVertex, b: FishVertex, c: FishVertex, side = 1): void {
    const at = (this.tris % blockTriangles) * 9;
    if (at === 0) {
      const list = () => new Float32Array(blockFloats);
      this.blocks.push({ p: list(), n: list(), c: list() });
    }
    this.put(at, a, side);
    this.put(at + 3, b, side);
    this.put(at + 6, c, side);
    this.tris++;
  }

  /** All positions, normals or colours, three floats a vertex. */
  list(name: keyof FishVertex): Float32Array {
    const floats = new Float32Array(this.tris * 9);
    this.blocks.forEach((block, index) => {
      floats.set(block[name].subarray(0, floats.length - index * blockFloats), index * blockFloats);
    });
    return floats;
  }

  private put(at: number, vertex: FishVertex, side: number): void {
    const { p, n, c } = this.blocks[this.blocks.length - 1];
    for (let axis = 0; axis < 3; axis++) {
      const sign = axis === 0 ? side : 1;
      p[at + axis] = sign * vertex.p[axis];
      n[at + axis] = sign * vertex.n[axis];
      c[at + axis] = vertex.c[axis];
    }
  }
}

/** Negative when the triangle's face looks away from the outward direction. */
function facing(a: FishVertex, b: FishVertex, c: FishVertex, outward: Vec3 | null): number {
  let sum = 0;
  for (let axis = 0; axis < 3; axis++) {
    const u = (axis + 1) % 3;
    const v = (axis + 2) % 3;
    const face = (b.p[u] - a.p[u]) * (c.p[v] - a.p[v]) - (b.p[v] - a.p[v]) * (c.p[u] - a.p[u]);
    sum += face * (outward ? outward[axis] : a.n[axis] + b.n[axis] + c.n[axis]);
  }
  return sum;
}
