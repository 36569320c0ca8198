// Turns a filled builder into triangles: the field is sampled, its surface is found, each vertex is settled on it and
// painted, and the attached parts are added. That takes many frames, so it yields whenever it has done a chunk of work.
import type { FishMesh } from "../../../api/fish-models";
import { type Vec3, vecAddScaled, vecNormalize } from "../../../core/vec";
import type { FishBody } from "../kit/body";
import { gammaToLinear } from "../kit/colours";
import type { FishField } from "../kit/field";
import { type FishPart, type FishVertex, TriMesh } from "../parts/tri-mesh";
import { sampleField } from "./sample-field";
import { findNetPoints, writeNetFaces } from "./surface-nets";
import { WorkCounter } from "./work";

export interface FishMeshOptions {
  /** Grid cells to the unit; the builder's own unless given. */
  res?: number;
  /** The work of one step, in samples of the field. It does not change the mesh. */
  chunk?: number;
  /** The part id of every vertex. */
  part?: number;
}

const workPerVertex = 12;
const workPerTriangle = 2;
/** For a part that only prepares triangles: the sheet of a fin. */
const workPerPreparation = 600;

export function* meshFish(
  body: FishBody,
  parts: readonly FishPart[],
  { res = body.res, chunk = 1500, part = 0 }: FishMeshOptions,
): Generator<void, FishMesh> {
  const work = new WorkCounter(chunk);
  const mesh = new TriMesh();
  const grid = yield* sampleField(body.field, res, work);
  if (grid) {
    const net = yield* findNetPoints(grid, work);
    yield;
    const vertices: FishVertex[] = [];
    for (const point of net.points) {
      vertices.push(settledVertex(body, point, grid.cell));
      if (work.spend(workPerVertex)) yield;
    }
    yield* writeNetFaces(grid, net, vertices, mesh, work);
    yield;
  }
  for (const write of parts) {
    const before = mesh.tris;
    write(mesh);
    if (work.spend(workPerTriangle * (mesh.tris - before) || workPerPreparation)) yield;
  }
  if (work.spend(mesh.tris)) yield;
  return finish(body, mesh, part);
}

/** Moved onto the surface, unless that is far off: in a crease the field is a poor guide. */
function settledVertex(body: FishBody, point: Vec3, cell: number): FishVertex {
  const distance = body.sdf(point);
  const p = Math.abs(distance) < 0.6 * cell ? vecAddScaled(point, normalAt(body.field, point, cell), -distance) : point;
  const n = normalAt(body.field, p, cell);
  return { p, n, c: gammaToLinear(body.colorAt(p, n)) };
}

/** The field's slope, from the corners of a small tetrahedron. */
function normalAt(field: FishField, [x, y, z]: Vec3, cell: number): Vec3 {
  const step = 0.35 * cell;
  const a = field.at(x + step, y - step, z - step);
  const b = field.at(x - step, y + step, z - step);
  const c = field.at(x - step, y - step, z + step);
  const d = field.at(x + step, y + step, z + step);
  return vecNormalize([a - b - c + d, b - a - c + d, c - a - b + d]);
}

function finish(body: FishBody, mesh: TriMesh, partId: number): FishMesh {
  const part = new Float32Array(mesh.tris * 12);
  for (let at = 0; at < part.length; at += 4) {
    part[at] = partId;
    part[at + 3] = 1;
  }
  const mouth = body.mouth ?? [0, -0.015, body.profile?.z1 ?? 0.46];
  return { p: mesh.list("p"), n: mesh.list("n"), c: mesh.list("c"), part, tris: mesh.tris, mouth };
}
