// The meshes of one chunk's smooth roofs. Parts touch and overlap all over a roof, so each face is first cut down
// to what no other part covers.

import { blockIds } from "../../core/blocks/registry";
import type { Vec3 } from "../../core/vec";
import { clipPolygon, epsilon, facesBounds, makePlane, planeExcess } from "../../core/world/convex";
import { cellPlanes } from "../../core/world/convex-queries";
import type { Bounds, Face, Plane } from "../../core/world/convex-types";
import type { RoofCell, RoofPart } from "../../core/world/overlay-types";
import { roofCellAt, roofCellHasCube } from "../../core/world/roof-cells";
import type { World } from "../../core/world/world";
import { blockFaceSlot, ChunkModel, type Finish } from "./chunk-model";

/** "walls" are the cells that a near chunk's own mesh draws as cubes. */
export type RoofVariant = "opaque" | "glass" | "walls";

/** A part as it hides the faces of others. */
interface Occluder {
  part: RoofPart;
  bounds: Bounds;
  planes: Plane[];
}

/** The part id of a roof's surface: it lies under the open sky and gathers snow. */
const roofSurfacePart = -1;
const roofColour = [0.94, 0.94, 0.94];
const wallColour = [1, 1, 1];
const glassColour = [0.24, 0.4, 0.46];

/** A face is tested this far in front of itself, so that a part that it only touches hides it. */
const probeDepth = 1e-5;

// biome-ignore format: table
const selfAndNeighbours = [[0, 0, 0], [1, 0, 0], [-1, 0, 0], [0, 1, 0], [0, -1, 0], [0, 0, 1], [0, 0, -1]];

export function buildRoofMeshes(world: World, chunk: number): Record<RoofVariant, ChunkModel> {
  const models = {
    opaque: new ChunkModel(world, chunk),
    glass: new ChunkModel(world, chunk),
    walls: new ChunkModel(world, chunk),
  };
  const emitted = { opaque: new Set<string>(), glass: new Set<string>(), walls: new Set<string>() };
  const occludersByCell = new Map<RoofCell, Occluder[]>();
  for (const index of world.smoothRoofs?.chunks.get(chunk) ?? []) {
    const cell = roofCellAt(world, ...world.cellOf(index));
    if (!cell) continue;
    const hasCube = roofCellHasCube(cell);
    const occluders = occludersAround(world, cell, occludersByCell);
    for (const part of cell.parts) {
      const isGlass = part.id === blockIds.glass;
      if (isGlass && hasCube) continue;
      const variant = isGlass ? "glass" : hasCube ? "walls" : "opaque";
      for (const face of part.faces) {
        for (const polygon of visiblePieces(face, part, occluders)) {
          const key = polygonKey(polygon);
          if (emitted[variant].has(key)) continue;
          emitted[variant].add(key);
          models[variant].addPolygon(polygon, face.n, finishOf(part, face));
        }
      }
    }
  }
  return models;
}

function finishOf({ id, isRoof }: RoofPart, face: Face): Finish {
  const part = isRoof ? roofSurfacePart : 0;
  if (id === blockIds.glass) return { colour: glassColour, slot: 0, part };
  return { colour: isRoof ? roofColour : wallColour, slot: blockFaceSlot(id, face.n), part };
}

function occludersAround(world: World, { x, y, z }: RoofCell, known: Map<RoofCell, Occluder[]>): Occluder[] {
  const around: Occluder[] = [];
  for (const [dx, dy, dz] of selfAndNeighbours) {
    const cell = roofCellAt(world, x + dx, y + dy, z + dz);
    if (!cell) continue;
    let occluders = known.get(cell);
    if (!occluders) {
      const sides = cellPlanes(cell.x, cell.y, cell.z);
      occluders = cell.parts.map((part) => ({
        part,
        bounds: facesBounds(part.faces),
        planes: sides.concat(part.cuts),
      }));
      known.set(cell, occluders);
    }
    around.push(...occluders);
  }
  return around;
}

function visiblePieces(face: Face, part: RoofPart, occluders: readonly Occluder[]): Vec3[][] {
  const bounds = facesBounds([face]);
  let pieces = [face.p];
  for (const other of occluders) {
    if (other.part === part || !boxesTouch(bounds, other.bounds)) continue;
    const isEarlier = other.part.sequence < part.sequence;
    if (other.planes.some((plane) => liesOutside(face.p, probePlane(plane, face, isEarlier)))) continue;
    const planes = other.planes.map((plane) => probePlane(plane, face, isEarlier));
    pieces = pieces.flatMap((piece) => subtractSolid(piece, planes));
    if (pieces.length === 0) break;
  }
  return pieces;
}

/** Another part's plane as a face meets it. Of two faces that coincide, the earlier part's hides the later one. */
function probePlane(plane: Plane, face: Face, isEarlier: boolean): Plane {
  const { nx, ny, nz } = plane;
  const facing = nx * face.n[0] + ny * face.n[1] + nz * face.n[2];
  if (facing === 0) return plane;
  const length = Math.sqrt(nx * nx + ny * ny + nz * nz);
  const covers =
    isEarlier &&
    facing > (1 - epsilon) * length &&
    face.p.every((point) => Math.abs(planeExcess(plane, point)) <= epsilon * length);
  return makePlane(nx, ny, nz, plane.d + (covers ? facing : -facing) * probeDepth);
}

/** The pieces of a polygon that lie outside a convex solid. */
function subtractSolid(polygon: Vec3[], planes: readonly Plane[]): Vec3[][] {
  if (planes.some((plane) => liesOutside(polygon, plane))) return [polygon];
  const outside: Vec3[][] = [];
  let rest = polygon;
  for (const plane of planes) {
    const piece = clipPolygon(rest, plane, -1);
    if (piece.length >= 3) outside.push(piece);
    rest = clipPolygon(rest, plane, 1);
    // The solid hides nothing after all, so the polygon need not be in pieces.
    if (rest.length < 3) return [polygon];
  }
  return outside;
}

/** Whether a polygon has no area inside a plane; it may touch it. */
function liesOutside(polygon: readonly Vec3[], plane: Plane): boolean {
  for (const point of polygon) if (planeExcess(plane, point) < -epsilon) return false;
  return true;
}

function boxesTouch(a: Bounds, b: Bounds): boolean {
  for (let axis = 0; axis < 3; axis++) {
    if (a[axis] > b[axis + 3] + 2 * probeDepth || b[axis] > a[axis + 3] + 2 * probeDepth) return false;
  }
  return true;
}

/** The same for two polygons with the same corners, in whatever order. */
function polygonKey(polygon: readonly Vec3[]): string {
  return polygon
    .map(([x, y, z]) => `${Math.round(x * 1e6)},${Math.round(y * 1e6)},${Math.round(z * 1e6)}`)
    .sort()
    .join(";");
}
