// The smooth shape of a tree's logs: a tapered, slightly bent trunk with a flared root, and limbs that reach out
// from their parents. Each stretch is a prism between two rings of points. A forest is built while the player walks, so
// a log's faces are worked out in lists of numbers that the next log reuses.

import { cardinalSteps } from "../geometry";
import { clamp, twoPi } from "../math";
import { type Vec3, vecAdd, vecLerp, vecNormalize, vecScale, vecSub } from "../vec";
import { axesAcross } from "./convex";
import type { NaturalTree, NaturalTreeCell, NaturalTreeKind, TreePiece } from "./overlay-types";
import { naturalSurfaceHeight } from "./surface";
import { isLimbTip, isTrunkCell, limbParent, radialDistance, trunkCellAt } from "./tree-structure";
import { isLiveTreeCell } from "./trees";
import type { World } from "./world";

/** The sides of a ring for collision, aiming and the nearest drawing. */
const treeRingSides = 10;
/** A log has up to three rings, with a piece between each two. */
const mostPoints = 3 * treeRingSides;
const mostFaces = 2 * (treeRingSides + 2);
const mostCorners = 2 * 6 * treeRingSides;

/** The faces of one log: of each piece the sides, then the caps of its first and its second ring. */
export class LogFaces {
  count = 0;
  /** Three numbers a point, ring by ring. */
  readonly points = new Float64Array(3 * mostPoints);
  /** Three numbers a face. */
  readonly normals = new Float64Array(3 * mostFaces);
  /** The points around each face. Those of face `i` go from `ends[i - 1]`, or 0, up to `ends[i]`. */
  readonly corners = new Uint8Array(mostCorners);
  readonly ends = new Uint8Array(mostFaces);
  /** As in `TreeFace`. */
  readonly cap = new Uint8Array(mostFaces);
  readonly visible = new Uint8Array(mostFaces);
  readonly bark = new Uint8Array(mostFaces);
}

interface TrunkShape {
  /** The radius at the root, the share of it lost by the top, and what the root's flare adds. */
  base: number;
  taper: number;
  flare: number;
  /** How far the top leans, in metres. */
  bend: number;
}

const oak: TrunkShape = { base: 0.43, taper: 0.64, flare: 0.15, bend: 0.12 };

const trunkShapes: Record<NaturalTreeKind, TrunkShape> = {
  oak,
  willow: oak,
  fallen: oak,
  stump: oak,
  birch: { ...oak, base: 0.32, flare: 0.09, bend: 0.09 },
  pine: { ...oak, base: 0.38, bend: 0.055 },
  alder: { ...oak, base: 0.34 },
  snag: { ...oak, base: 0.34 },
  apple: { ...oak, base: 0.39, taper: 0.52 },
};

const flareHeight = 0.8;
/** How far from its middle a trunk meets the ground, how deep it goes in, and how far down a bank it follows it. */
const rootReach = 0.6;
const rootedDepth = 0.35;
const deepestRoot = 3;
/** How far a limb runs on past the middle of its cell. */
const limbOvershoot = 0.34;

const alongX: Vec3 = [1, 0, 0];
const upward: Vec3 = [0, 1, 0];
const level: [Vec3, Vec3] = [alongX, [0, 0, 1]];

const log = new LogFaces();
/** Of the piece in hand. */
const middle = new Float64Array(3);
/** Two edges of the face in hand. */
const toB = new Float64Array(3);
const toC = new Float64Array(3);

/** The faces of one log; none once it is not live. The answer is reused by the next call. */
export function treeLogFaces(world: World, cell: NaturalTreeCell, sides: number): Readonly<LogFaces> {
  log.count = 0;
  if (!isLiveTreeCell(world, cell)) return log;
  if (isTrunkCell(cell)) sweepTrunk(world, cell, sides);
  else sweepLimb(world, cell, sides);
  return log;
}

/** The same as pieces that can be kept. */
export function treeLogPieces(world: World, cell: NaturalTreeCell): TreePiece[] {
  const { count, points, normals, corners, ends, cap, visible, bark } = treeLogFaces(world, cell, treeRingSides);
  const vecAt = (list: Float64Array, index: number): Vec3 => [
    list[3 * index],
    list[3 * index + 1],
    list[3 * index + 2],
  ];
  const kept = Array.from({ length: mostPoints }, (_, point) => vecAt(points, point));
  const pieces: TreePiece[] = [];
  for (let face = 0; face < count; face++) {
    if (face % (treeRingSides + 2) === 0) pieces.push({ cell, faces: [] });
    pieces[pieces.length - 1].faces.push({
      n: vecAt(normals, face),
      p: Array.from(corners.subarray(face > 0 ? ends[face - 1] : 0, ends[face]), (corner) => kept[corner]),
      cap: cap[face] === 1,
      visible: visible[face] === 1,
      bark: bark[face] === 1,
    });
  }
  return pieces;
}

/** The trunk's centre line at a height. */
function trunkCentreAt(tree: NaturalTree, height: number): Vec3 {
  const lower = trunkCellAt(tree, Math.ceil(height) - 1);
  const upper = trunkCellAt(tree, Math.floor(height));
  const first = lower ?? upper ?? tree;
  const second = upper ?? first;
  const share = Math.max(0, (height - tree.y) / tree.height);
  const lean = trunkShapes[tree.kind].bend * share;
  return [
    (first.x + second.x) / 2 + 0.5 + Math.sin(2.4 * share + tree.phase) * lean,
    height,
    (first.z + second.z) / 2 + 0.5 + Math.cos(2 * share + tree.phase) * lean,
  ];
}

function trunkRadiusAt(tree: NaturalTree, height: number): number {
  const { base, taper, flare } = trunkShapes[tree.kind];
  const above = height - tree.y;
  return base * (1 - clamp(above / tree.height, 0, 1) * taper) + clamp(1 - above / flareHeight, 0, 1) * flare;
}

function treeCellCentre(cell: NaturalTreeCell): Vec3 {
  return isTrunkCell(cell) ? trunkCentreAt(cell.tree, cell.y + 0.5) : [cell.x + 0.5, cell.y + 0.5, cell.z + 0.5];
}

function sweepTrunk(world: World, cell: NaturalTreeCell, sides: number): void {
  const { tree, y } = cell;
  const putRing = (ring: number, height: number) =>
    writeRing(ring, tree, trunkCentreAt(tree, height), trunkRadiusAt(tree, height), level, sides);
  const endsAt = (height: number) => {
    const next = trunkCellAt(tree, height);
    return !next || !isLiveTreeCell(world, next);
  };
  putRing(0, y === tree.y ? rootHeight(world, tree) : y);
  if (y !== tree.y) {
    putRing(1, y + 1);
    addPrism(0, sides, endsAt(y - 1), endsAt(y + 1));
    return;
  }
  // One more ring gives the root its flare.
  putRing(1, y + 0.45);
  putRing(2, y + 1);
  addPrism(0, sides, true, false);
  addPrism(1, sides, false, endsAt(y + 1));
}

/** Where a trunk begins: on a slope the smooth ground falls away from the block that it stands on. */
function rootHeight(world: World, { x, y, z }: NaturalTree): number {
  let lowest = y;
  for (const [toX, toZ] of cardinalSteps) {
    const ground = naturalSurfaceHeight(world, x + 0.5 + toX * rootReach, z + 0.5 + toZ * rootReach);
    if (ground !== null && ground < lowest) lowest = ground;
  }
  return lowest < y ? Math.max(lowest - rootedDepth, y - deepestRoot) : y;
}

function sweepLimb(world: World, cell: NaturalTreeCell, sides: number): void {
  const { tree } = cell;
  const parent = limbParent(cell);
  const fallen = tree.kind === "fallen";
  const holder = parent && isLiveTreeCell(world, parent) ? parent : null;
  const centre = treeCellCentre(cell);
  const unattached = fallen ? alongX : upward;
  const direction = parent ? vecNormalize(vecSub(centre, treeCellCentre(parent))) : unattached;
  const overshoot = vecScale(direction, limbOvershoot);
  const start = holder ? treeCellCentre(holder) : vecSub(centre, overshoot);
  const tip = vecAdd(centre, overshoot);

  const isTwig = !fallen && tree.kind !== "snag" && tree.kind !== "stump" && isLimbTip(cell);
  const bend = vecLerp(start, tip, isTwig ? 0.74 : 0.48);
  bend[1] += tree.kind === "willow" ? -0.075 : 0.04;
  const radius = fallen ? 0.32 : Math.max(0.105, 0.24 - 0.043 * radialDistance(cell));
  const startRadius =
    holder && isTrunkCell(holder) ? Math.min(0.8 * trunkRadiusAt(tree, cell.y + 0.5), 1.3 * radius) : 1.12 * radius;
  const tipRadius = isTwig ? clamp(radius * 0.18, 0.025, 0.045) : 0.8 * radius;

  const axes = axesAcross(direction);
  writeRing(0, tree, start, startRadius, axes, sides);
  writeRing(1, tree, bend, radius, axes, sides);
  writeRing(2, tree, tip, tipRadius, axes, sides);
  addPrism(0, sides, true, false);
  addPrism(1, sides, false, true);
  log.bark[log.count - 1] = isTwig ? 1 : 0;
}

/** A slightly uneven ring. The wobble depends on the angle alone, so coarser rings follow the same outline. */
function writeRing(
  ring: number,
  tree: NaturalTree,
  centre: Vec3,
  radius: number,
  [u, v]: [Vec3, Vec3],
  sides: number,
): void {
  const { points } = log;
  for (let i = 0; i < sides; i++) {
    const angle = tree.phase + (i * twoPi) / sides;
    const distance = radius * (1 + 0.045 * Math.sin((2.7 * treeRingSides * i) / sides + tree.phase));
    const alongU = Math.cos(angle) * distance;
    const alongV = Math.sin(angle) * distance;
    for (let axis = 0; axis < 3; axis++) {
      points[3 * (ring * sides + i) + axis] = centre[axis] + u[axis] * alongU + v[axis] * alongV;
    }
  }
}

/** Adds the piece between a ring and the next. */
function addPrism(ring: number, sides: number, showFrom: boolean, showTo: boolean): void {
  const from = ring * sides;
  const to = from + sides;
  for (let axis = 0; axis < 3; axis++) {
    const start = ringCentre(from, sides, axis);
    middle[axis] = start + (ringCentre(to, sides, axis) - start) * 0.5;
  }
  const { corners } = log;
  let end = log.count > 0 ? log.ends[log.count - 1] : 0;
  for (let i = 0; i < sides; i++) {
    const next = (i + 1) % sides;
    corners[end++] = from + i;
    corners[end++] = from + next;
    corners[end++] = to + next;
    corners[end++] = to + i;
    closeFace(end, false, true);
  }
  for (let i = 0; i < sides; i++) corners[end++] = from + i;
  closeFace(end, true, showFrom);
  for (let i = 0; i < sides; i++) corners[end++] = to + i;
  closeFace(end, true, showTo);
}

function ringCentre(from: number, sides: number, axis: number): number {
  let sum = 0;
  for (let point = from; point < from + sides; point++) sum += log.points[3 * point + axis];
  return sum * (1 / sides);
}

/** Makes a face of the last corners up to `end`, wound to look away from the middle of its piece. */
function closeFace(end: number, cap: boolean, visible: boolean): void {
  const { points, normals, corners, ends } = log;
  const face = log.count++;
  const start = face > 0 ? ends[face - 1] : 0;
  ends[face] = end;
  log.cap[face] = cap ? 1 : 0;
  log.visible[face] = visible ? 1 : 0;
  log.bark[face] = 0;

  const a = 3 * corners[start];
  const b = 3 * corners[start + 1];
  const c = 3 * corners[start + 2];
  for (let axis = 0; axis < 3; axis++) {
    toB[axis] = points[b + axis] - points[a + axis];
    toC[axis] = points[c + axis] - points[a + axis];
  }
  const nx = toB[1] * toC[2] - toB[2] * toC[1];
  const ny = toB[2] * toC[0] - toB[0] * toC[2];
  const nz = toB[0] * toC[1] - toB[1] * toC[0];
  const length = Math.sqrt(nx * nx + ny * ny + nz * nz) || 1;
  const at = 3 * face;
  normals[at] = nx / length;
  normals[at + 1] = ny / length;
  normals[at + 2] = nz / length;
  if (alongNormal(at, points, a) >= alongNormal(at, middle, 0)) return;
  for (let axis = 0; axis < 3; axis++) normals[at + axis] *= -1;
  for (let from = start, to = end - 1; from < to; from++, to--) {
    const corner = corners[from];
    corners[from] = corners[to];
    corners[to] = corner;
  }
}

function alongNormal(normal: number, points: Float64Array, point: number): number {
  const { normals } = log;
  return (
    normals[normal] * points[point] + normals[normal + 1] * points[point + 1] + normals[normal + 2] * points[point + 2]
  );
}
