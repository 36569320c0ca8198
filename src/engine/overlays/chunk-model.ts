// What the overlays' meshes share. Each is a model that holds one chunk's geometry, relative to the chunk's corner,
// and is drawn as a single instance there.

import type { EntitiesApi, GpuModel } from "../../api/entities";
import { blockDefs } from "../../core/blocks/registry";
import { type LinearColour, ModelMesh, tileSlot } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import { emptyBounds, widenBounds } from "../../core/world/convex";
import type { LogFaces } from "../../core/world/tree-pieces";
import { chunkSize, type World } from "../../core/world/world";

/** What the overlays use of the model renderer. */
export type ModelSink = Pick<EntitiesApi, "models" | "upload" | "drop" | "addPlaced">;

/** How a polygon looks. */
export interface Finish {
  colour: LinearColour;
  slot: number;
  part: number;
}

/** A model's box is this much wider than its vertices, so that rounding never culls it. */
const boundsMargin = 0.03;

/** Meshes that were uploaded are filled again: growing a new one for each model cost more than all its geometry. */
const spareMeshes: ModelMesh[] = [];

export class ChunkModel {
  vertices = 0;
  /** Borrowed from the first polygon until the upload. */
  private mesh: ModelMesh | null = null;
  private readonly bounds = emptyBounds();
  private readonly x0: number;
  private readonly z0: number;

  constructor(world: World, chunk: number) {
    this.x0 = chunkCornerX(world, chunk);
    this.z0 = chunkCornerZ(world, chunk);
  }

  /** Appends a convex polygon, given in world coordinates, with one normal or with one for each point. */
  addPolygon(points: readonly Vec3[], normal: Vec3 | ((point: Vec3) => Vec3), finish: Finish): void {
    const mesh = this.borrowedMesh();
    for (let i = 1; i + 1 < points.length; i++) {
      for (let corner = 0; corner < 3; corner++) {
        const point = points[corner === 0 ? 0 : i + corner - 1];
        const n = typeof normal === "function" ? normal(point) : normal;
        mesh.vert(point[0] - this.x0, point[1], point[2] - this.z0, n[0], n[1], n[2], finish.colour, finish.part);
      }
    }
    mesh.setSlot(finish.slot, this.vertices);
    this.vertices = mesh.count;
    for (const point of points) widenBounds(this.bounds, point[0], point[1], point[2]);
  }

  /** Appends a face of a tree's log. */
  addLogFace(
    { points, normals, corners, ends }: Readonly<LogFaces>,
    face: number,
    colour: LinearColour,
    slot: number,
  ): void {
    const mesh = this.borrowedMesh();
    const first = face > 0 ? ends[face - 1] : 0;
    for (let second = first + 1; second + 1 < ends[face]; second++) {
      for (let corner = 0; corner < 3; corner++) {
        const point = corners[corner === 0 ? first : second + corner - 1];
        mesh.listedVert(points, 3 * point, this.x0, this.z0, normals, 3 * face, colour);
      }
    }
    mesh.setSlot(slot, this.vertices);
    this.vertices = mesh.count;
    for (let corner = first; corner < ends[face]; corner++) {
      const at = 3 * corners[corner];
      widenBounds(this.bounds, points[at], points[at + 1], points[at + 2]);
    }
  }

  /** Uploads the mesh and registers it under a name. The model takes no more polygons afterwards. */
  register(ents: ModelSink, name: string): GpuModel {
    const mesh = this.borrowedMesh();
    const model = ents.upload(mesh);
    mesh.clear();
    spareMeshes.push(mesh);
    this.mesh = null;

    const [x0, y0, z0, x1, y1, z1] = this.bounds;
    const margin = boundsMargin;
    model.worldBounds = [x0 - margin, y0 - margin, z0 - margin, x1 + margin, y1 + margin, z1 + margin];
    model.place(this.x0, 0, this.z0);
    ents.models.set(name, model);
    return model;
  }

  private borrowedMesh(): ModelMesh {
    this.mesh ??= spareMeshes.pop() ?? new ModelMesh();
    return this.mesh;
  }
}

export function chunkCornerX(world: World, chunk: number): number {
  return (chunk % world.CX) * chunkSize;
}

export function chunkCornerZ(world: World, chunk: number): number {
  return Math.floor(chunk / world.CX) * chunkSize;
}

/** The slot that textures a face with the block's top, bottom or side, whichever it looks most like. */
export function blockFaceSlot(id: number, normal: Vec3): number {
  const block = blockDefs[id];
  return tileSlot(normal[1] > 0.5 ? block.tTop : normal[1] < -0.5 ? block.tBottom : block.tSide);
}
