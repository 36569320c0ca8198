// A convex solid while it is cut. Its corners and outlines stand in lists that the next solid fills again, and only
// what is left in the end becomes faces: a town's load cuts some 100,000 solids.

import { type MutableVec3, type Vec3, vecAddScaled, vecDot, vecSet } from "../vec";
import { axesAcross, emptyBounds, epsilon, planeExcess, planeNormal, widenBounds } from "./convex";
import type { Face, Plane, SurfaceTag } from "./convex-types";

/** The sides of a cube. Bit 0 of a corner's number is its offset along x, bit 1 along y and bit 2 along z. */
const cubeSides: readonly { normal: Vec3; corners: readonly number[] }[] = [
  { normal: [1, 0, 0], corners: [1, 3, 7, 5] },
  { normal: [-1, 0, 0], corners: [4, 6, 2, 0] },
  { normal: [0, 1, 0], corners: [2, 6, 7, 3] },
  { normal: [0, -1, 0], corners: [4, 0, 1, 5] },
  { normal: [0, 0, 1], corners: [5, 7, 6, 4] },
  { normal: [0, 0, -1], corners: [0, 2, 3, 1] },
];

/** Outlines of corner numbers, one after the other. */
class Outlines {
  count = 0;
  readonly normals: Vec3[] = [];
  readonly surfaces: (SurfaceTag | undefined)[] = [];
  readonly corners: number[] = [];
  /** Where in `corners` each outline ends. */
  readonly ends: number[] = [];
  private size = 0;

  clear(): void {
    this.count = 0;
    this.size = 0;
  }

  add(corner: number): void {
    this.corners[this.size++] = corner;
  }

  /** Ends the outline of the corners added last, or drops them when they are too few. */
  close(normal: Vec3, surface: SurfaceTag | undefined): void {
    const start = this.start(this.count);
    if (this.size - start < 3) {
      this.size = start;
      return;
    }
    this.normals[this.count] = normal;
    this.surfaces[this.count] = surface;
    this.ends[this.count++] = this.size;
  }

  start(face: number): number {
    return face > 0 ? this.ends[face - 1] : 0;
  }
}

export class ConvexSolid {
  private outlines = new Outlines();
  private spare = new Outlines();
  private readonly corners: MutableVec3[] = [];
  private cornerCount = 0;
  /** How far each corner lies outside the plane of the latest cut. */
  private readonly excesses: number[] = [];
  /** The distinct corners on that plane, and their angles around its normal. */
  private readonly rim: number[] = [];
  private rimCount = 0;
  private readonly angles: number[] = [];

  get faceCount(): number {
    return this.outlines.count;
  }

  /** Starts anew with a whole cell. */
  fillCell(x: number, y: number, z: number): void {
    this.cornerCount = 0;
    for (let corner = 0; corner < 8; corner++) {
      this.addCorner(x + (corner & 1), y + ((corner >> 1) & 1), z + (corner >> 2));
    }
    this.outlines.clear();
    for (const { normal, corners } of cubeSides) {
      for (const corner of corners) this.outlines.add(corner);
      this.outlines.close(normal, undefined);
    }
  }

  /** Takes away what lies outside a plane, and closes the solid with a cap that carries the plane's tag. */
  cut(plane: Plane): void {
    const { outlines: old, spare: kept, excesses } = this;
    for (let corner = 0; corner < this.cornerCount; corner++) {
      excesses[corner] = planeExcess(plane, this.corners[corner]);
    }
    this.rimCount = 0;
    kept.clear();
    for (let face = 0; face < old.count; face++) {
      const start = old.start(face);
      const end = old.ends[face];
      for (let i = start; i < end; i++) {
        const from = old.corners[i];
        const to = old.corners[i + 1 < end ? i + 1 : start];
        const fromExcess = excesses[from];
        const toExcess = excesses[to];
        if (fromExcess <= epsilon) kept.add(from);
        if (Math.abs(fromExcess) <= epsilon) this.addToRim(from);
        if ((fromExcess < -epsilon && toExcess > epsilon) || (fromExcess > epsilon && toExcess < -epsilon)) {
          kept.add(this.addCrossing(from, to, fromExcess / (fromExcess - toExcess)));
        }
      }
      kept.close(old.normals[face], old.surfaces[face]);
    }
    this.outlines = kept;
    this.spare = old;
    if (this.rimCount >= 3) this.addCap(plane);
  }

  /** Whether it has no height, width or depth. */
  isFlat(): boolean {
    const { corners, outlines } = this;
    const bounds = emptyBounds();
    const end = outlines.start(outlines.count);
    for (let i = 0; i < end; i++) {
      const point = corners[outlines.corners[i]];
      widenBounds(bounds, point[0], point[1], point[2]);
    }
    return Math.min(bounds[3] - bounds[0], bounds[4] - bounds[1], bounds[5] - bounds[2]) < epsilon;
  }

  surface(face: number): SurfaceTag | undefined {
    return this.outlines.surfaces[face];
  }

  /** The point that lies so far in front of a face's middle. */
  pointBefore(face: number, distance: number): Vec3 {
    const { corners, normals, ends } = this.outlines;
    const start = this.outlines.start(face);
    return vecAddScaled(this.centre(corners, start, ends[face]), normals[face], distance);
  }

  face(index: number): Face {
    const { corners, outlines } = this;
    const p: Vec3[] = [];
    for (let i = outlines.start(index); i < outlines.ends[index]; i++) {
      const point = corners[outlines.corners[i]];
      p.push([point[0], point[1], point[2]]);
    }
    return { n: outlines.normals[index], p, surface: outlines.surfaces[index] };
  }

  private addCorner(x: number, y: number, z: number): number {
    if (this.cornerCount === this.corners.length) this.corners.push([x, y, z]);
    else vecSet(this.corners[this.cornerCount], x, y, z);
    return this.cornerCount++;
  }

  /** Adds the corner where an edge meets the plane, unless the next face's cut has made it already. */
  private addCrossing(from: number, to: number, t: number): number {
    const a = this.corners[from];
    const b = this.corners[to];
    const corner = this.addCorner(a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t, a[2] + (b[2] - a[2]) * t);
    const known = this.addToRim(corner);
    if (known !== corner) this.cornerCount--;
    return known;
  }

  /** Adds a corner to the rim unless one is there already, and gives the rim's own. */
  private addToRim(corner: number): number {
    const point = this.corners[corner];
    for (let i = 0; i < this.rimCount; i++) {
      const known = this.corners[this.rim[i]];
      const distanceSquared = (known[0] - point[0]) ** 2 + (known[1] - point[1]) ** 2 + (known[2] - point[2]) ** 2;
      if (distanceSquared < epsilon * epsilon) return this.rim[i];
    }
    this.rim[this.rimCount++] = corner;
    return corner;
  }

  private addCap(plane: Plane): void {
    const normal = planeNormal(plane);
    for (let face = 0; face < this.outlines.count; face++) if (this.liesInPlane(face, plane, normal)) return;
    this.sortRim(normal);
    for (let i = 0; i < this.rimCount; i++) this.outlines.add(this.rim[i]);
    this.outlines.close(normal, plane.surface);
  }

  private liesInPlane(face: number, plane: Plane, normal: Vec3): boolean {
    const { normals, corners, ends } = this.outlines;
    if (vecDot(normals[face], normal) <= 1 - epsilon) return false;
    for (let i = this.outlines.start(face); i < ends[face]; i++) {
      if (Math.abs(planeExcess(plane, this.corners[corners[i]])) > epsilon) return false;
    }
    return true;
  }

  /** The mean of the corners that a stretch of a list names. */
  private centre(list: readonly number[], start: number, end: number): Vec3 {
    let x = 0;
    let y = 0;
    let z = 0;
    for (let i = start; i < end; i++) {
      const point = this.corners[list[i]];
      x += point[0];
      y += point[1];
      z += point[2];
    }
    const share = 1 / (end - start);
    return [x * share, y * share, z * share];
  }

  /** Brings the rim in order, counter-clockwise around the normal. */
  private sortRim(normal: Vec3): void {
    const { corners, rim, rimCount, angles } = this;
    const centre = this.centre(rim, 0, rimCount);
    const [first, second] = axesAcross(normal);
    // By insertion: an outline has a handful of points, and the built-in sort costs more than all the cutting.
    for (let i = 0; i < rimCount; i++) {
      const corner = rim[i];
      const point = corners[corner];
      const x = point[0] - centre[0];
      const y = point[1] - centre[1];
      const z = point[2] - centre[2];
      const angle = Math.atan2(
        x * second[0] + y * second[1] + z * second[2],
        x * first[0] + y * first[1] + z * first[2],
      );
      let place = i;
      for (; place > 0 && angles[place - 1] > angle; place--) {
        angles[place] = angles[place - 1];
        rim[place] = rim[place - 1];
      }
      angles[place] = angle;
      rim[place] = corner;
    }
  }
}
