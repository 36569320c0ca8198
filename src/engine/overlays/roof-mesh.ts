// The meshes of one chunk's smooth roofs. Parts touch and overlap all over a roof, so each face is first cut down
// to what no other part covers.

import { blockIds } from "../../core/blocks/registry";
import { treeHash } from "../../core/hash";
import type { Vec3 } from "../../core/vec";
import { clipPolygon, epsilon, facesBounds, passingPlane, planeExcess } from "../../core/world/convex";
import { partFaces } from "../../core/world/convex-cut";
import { cellPlanes } from "../../core/world/convex-queries";
import type { Bounds, Face, Plane } from "../../core/world/convex-types";
import type { RoofCell, RoofPart } from "../../core/world/overlay-types";
import { roofCellAt, roofCellHasCube } from "../../core/world/roof-cells";
import type { World } from "../../core/world/world";
import { blockFaceSlot, ChunkModel, type Finish } from "./chunk-model";

/** "walls" are the cells that a near chunk's own mesh draws as cubes. */
export type RoofVariant = "opaque" | "glass" | "walls";

/** A part with all planes that bound it. */
interface Solid {
  part: RoofPart;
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
  const emitted = { opaque: new Set<number>(), glass: new Set<number>(), walls: new Set<number>() };
  const solidsByCell = new Map<RoofCell, Solid[]>();
  for (const index of world.smoothRoofs?.chunks.get(chunk) ?? []) {
    const cell = roofCellAt(world, ...world.cellOf(index));
    if (!cell) continue;
    const hasCube = roofCellHasCube(cell);
    const around = solidsAround(world, cell, solidsByCell);
    for (const part of cell.parts) {
      const isGlass = part.id === blockIds.glass;
      if (isGlass && hasCube) continue;
      const variant = isGlass ? "glass" : hasCube ? "walls" : "opaque";
      for (const face of partFaces(part)) {
        for (const polygon of visiblePieces(face, part, around)) {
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

function solidsOf(cell: RoofCell, known: Map<RoofCell, Solid[]>): Solid[] {
  let solids = known.get(cell);
  if (!solids) {
    const sides = cellPlanes(cell.x, cell.y, cell.z);
    solids = cell.parts.map((part) => ({ part, planes: [...sides, ...part.cuts] }));
    known.set(cell, solids);
  }
  return solids;
}

function solidsAround(world: World, { x, y, z }: RoofCell, known: Map<RoofCell, Solid[]>): Solid[] {
  const around: Solid[] = [];
  for (const step of selfAndNeighbours) {
    const cell = roofCellAt(world, x + step[0], y + step[1], z + step[2]);
    if (cell) for (const solid of solidsOf(cell, known)) around.push(solid);
  }
  return around;
}

function visiblePieces(face: Face, part: RoofPart, around: readonly Solid[]): Vec3[][] {
  const bounds = facesBounds([face]);
  let pieces = [face.p];
  for (const other of around) {
    if (other.part === part || !reachesCell(bounds, face.n, other.part)) continue;
    const planes = planesThrough(face, other, other.part.sequence < part.sequence);
    if (!planes) continue;
    const visible: Vec3[][] = [];
    for (const piece of pieces) subtractSolid(piece, planes, visible);
    pieces = visible;
    if (pieces.length === 0) break;
  }
  return pieces;
}

/** Those planes of another part that cut through a face: none when it hides all of it, null when it hides nothing. */
function planesThrough(face: Face, other: Solid, isEarlier: boolean): Plane[] | null {
  const through: Plane[] = [];
  for (const plane of other.planes) {
    const shift = probeShift(plane, face, isEarlier);
    let least = Infinity;
    let most = -Infinity;
    for (const point of face.p) {
      const excess = planeExcess(plane, point) - shift;
      least = Math.min(least, excess);
      most = Math.max(most, excess);
    }
    if (least >= -epsilon) return null;
    if (most > epsilon) through.push(passingPlane(plane.nx, plane.ny, plane.nz, plane.d + shift));
  }
  return through;
}

/** How far another part's plane moves for a face. Of two faces that coincide, the earlier part's hides the later. */
function probeShift(plane: Plane, face: Face, isEarlier: boolean): number {
  const { nx, ny, nz } = plane;
  const facing = nx * face.n[0] + ny * face.n[1] + nz * face.n[2];
  if (!isEarlier || facing <= 0) return -facing * probeDepth;
  const length = Math.sqrt(nx * nx + ny * ny + nz * nz);
  const covers = facing > (1 - epsilon) * length && liesWithin(face.p, plane, epsilon * length);
  return (covers ? facing : -facing) * probeDepth;
}

function liesWithin(polygon: readonly Vec3[], plane: Plane, tolerance: number): boolean {
  return polygon.every((point) => Math.abs(planeExcess(plane, point)) <= tolerance);
}

/** Appends to `outside` the pieces of a polygon that do not lie inside all planes. */
function subtractSolid(polygon: Vec3[], planes: readonly Plane[], outside: Vec3[][]): void {
  const before = outside.length;
  let rest = polygon;
  for (const plane of planes) {
    const piece = clipPolygon(rest, plane, -1);
    if (piece.length >= 3) outside.push(piece);
    rest = clipPolygon(rest, plane, 1);
    if (rest.length >= 3) continue;
    // Nothing is hidden after all, so the polygon need not be in pieces.
    outside.length = before;
    outside.push(polygon);
    return;
  }
}

/** Whether a face with these bounds lies in a part's cell. It may just touch it, but only the way that it looks. */
function reachesCell(bounds: Bounds, normal: Vec3, { x, y, z }: RoofPart): boolean {
  return (
    reachesSpan(bounds[0], bounds[3], normal[0], x) &&
    reachesSpan(bounds[1], bounds[4], normal[1], y) &&
    reachesSpan(bounds[2], bounds[5], normal[2], z)
  );
}

function reachesSpan(min: number, max: number, facing: number, cell: number): boolean {
  const reach = 2 * probeDepth * Math.abs(facing) - epsilon;
  return min < cell + 1 + reach && max > cell - reach;
}

/** The same number for two polygons with the same corners, in whatever order. Two hashes give it 50 bits. */
function polygonKey(polygon: readonly Vec3[]): number {
  let high = 0;
  let low = 0;
  for (const point of polygon) {
    const x = Math.round(point[0] * 1e6);
    const y = Math.round(point[1] * 1e6);
    const z = Math.round(point[2] * 1e6);
    high += treeHash(x, y, z);
    low += treeHash(z, x, y);
  }
  return Math.floor(high * 2 ** 20) + (low % 1);
}
