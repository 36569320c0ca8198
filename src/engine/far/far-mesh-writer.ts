// Collects the vertices and triangles of distant terrain.
import type { FarMesh } from "../../api/renderer";
import type { Rgb } from "../../core/colour";
import { clamp } from "../../core/math";
import type { Vec3 } from "../../core/vec";
import { waterSurfaceOffset } from "../../core/world/surface";

/** A vertex's alpha tells the shader what it is. From 253 down to 128 it takes ever more of the season's colour. */
export const farAlpha = { water: 0, broadleaf: 130, forest: 213, pine: 254, land: 255 } as const;

export const farWaterColour: Rgb = [40, 70, 110];
export const straightUp: Vec3 = [0, 1, 0];

/** Open water stands this high in its block; flat distant ground too, which keeps it under the chunks that cover it. */
export const topInBlock = waterSurfaceOffset;

export class FarMeshWriter {
  private positions = new Float32Array(1024 * 3);
  private colors = new Uint8Array(1024 * 4);
  private normals = new Int8Array(1024 * 3);
  private indices = new Uint32Array(2048 * 3);
  private vertexCount = 0;
  private indexCount = 0;

  /** Adds a vertex and answers its index. */
  vertex(x: number, y: number, z: number, colour: ArrayLike<number>, alpha: number, normal: Vec3): number {
    const index = this.vertexCount++;
    if (index * 3 === this.positions.length) {
      this.positions = copiedInto(new Float32Array(index * 6), this.positions);
      this.colors = copiedInto(new Uint8Array(index * 8), this.colors);
      this.normals = copiedInto(new Int8Array(index * 6), this.normals);
    }
    this.positions[index * 3] = x;
    this.positions[index * 3 + 1] = y;
    this.positions[index * 3 + 2] = z;
    for (let channel = 0; channel < 3; channel++) {
      this.colors[index * 4 + channel] = clamp(colour[channel], 0, 255);
      this.normals[index * 3 + channel] = normal[channel] * 127;
    }
    this.colors[index * 4 + 3] = alpha;
    return index;
  }

  /** Corners run counter-clockwise seen from outside. */
  triangle(a: number, b: number, c: number): void {
    if (this.indexCount === this.indices.length) {
      this.indices = copiedInto(new Uint32Array(this.indexCount * 2), this.indices);
    }
    this.indices[this.indexCount++] = a;
    this.indices[this.indexCount++] = b;
    this.indices[this.indexCount++] = c;
  }

  quad(a: number, b: number, c: number, d: number): void {
    this.triangle(a, b, c);
    this.triangle(a, c, d);
  }

  /** Begins another mesh in the memory of the last. */
  clear(): void {
    this.vertexCount = this.indexCount = 0;
  }

  /** The mesh so far, as views of the writer's own lists. */
  finish(): FarMesh {
    return {
      positions: this.positions.subarray(0, this.vertexCount * 3),
      colors: this.colors.subarray(0, this.vertexCount * 4),
      normals: this.normals.subarray(0, this.vertexCount * 3),
      indices: this.indices.subarray(0, this.indexCount),
    };
  }
}

export function lodMeshBytes({ positions, colors, normals, indices }: FarMesh): number {
  return positions.byteLength + colors.byteLength + normals.byteLength + indices.byteLength;
}

/** The upward normal of ground that rises so much a metre along x and along z. */
export function slopeNormal(riseX: number, riseZ: number): Vec3 {
  const length = Math.sqrt(riseX * riseX + 1 + riseZ * riseZ);
  return [-riseX / length, 1 / length, -riseZ / length];
}

function copiedInto<List extends { set(from: ArrayLike<number>): void }>(larger: List, old: ArrayLike<number>): List {
  larger.set(old);
  return larger;
}
