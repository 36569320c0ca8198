// Bodies and rays against the limbs of natural trees. A tree's pieces are built when something first comes near it,
// and kept for the few hundred trees that were met last.

import { clamp } from "../math";
import { type Vec3, vecDot } from "../vec";
import { epsilon, facesBounds, makePlane } from "./convex";
import { overlapsBox, raycastPlanes, rayEntersBox, separatingAxes } from "./convex-queries";
import type { SolidHit } from "./convex-types";
import type { NaturalTree, SolidTreePiece, TreePiece } from "./overlay-types";
import { treeLogPieces } from "./tree-pieces";
import { naturalTreeState, naturalTreesNear } from "./trees";
import type { World } from "./world";

/** A ray's hit on a limb, with the limb's cell and log. */
export interface TreeHit extends SolidHit {
  x: number;
  y: number;
  z: number;
  id: number;
  tree: NaturalTree;
}

const cachedTrees = 256;

/** Whether the box of half width `r` and height `h` that stands at (x, y, z) overlaps a limb. */
export function naturalTreeCollides(world: World, x: number, y: number, z: number, r: number, h: number): boolean {
  const state = world.naturalTrees;
  if (!state) return false;
  for (let cz = Math.max(0, (z - r) >> 4); cz <= Math.min(world.CZ - 1, (z + r) >> 4); cz++) {
    for (let cx = Math.max(0, (x - r) >> 4); cx <= Math.min(world.CX - 1, (x + r) >> 4); cx++) {
      const trees = state.chunks.get(cx + cz * world.CX);
      if (!trees) continue;
      for (const tree of trees) {
        if (Math.max(Math.abs(tree.x + 0.5 - x), Math.abs(tree.z + 0.5 - z)) > tree.reach + r) continue;
        for (const piece of naturalTreePieces(world, tree)) if (pieceCollides(piece, x, y, z, r, h)) return true;
      }
    }
  }
  return false;
}

/** The nearest limb along a unit direction. */
export function raycastNaturalTrees(world: World, origin: Vec3, dir: Vec3, tMin = 0, maxDist = 8): TreeHit | null {
  const length = Number.isFinite(maxDist) ? maxDist : Math.hypot(world.W, world.H, world.D);
  const [x, , z] = origin;
  const endX = x + dir[0] * length;
  const endZ = z + dir[2] * length;
  const trees = naturalTreesNear(world, Math.min(x, endX), Math.min(z, endZ), Math.max(x, endX), Math.max(z, endZ));
  let nearest: TreeHit | null = null;
  for (const tree of trees) {
    if (!passesNear(tree, origin, dir, nearest ? nearest.dist : length)) continue;
    for (const { cell, range, planes } of naturalTreePieces(world, tree)) {
      const limit: number = nearest ? nearest.dist : length;
      if (rayEntersBox(range, origin, dir, tMin, limit, epsilon) === null) continue;
      const hit = raycastPlanes(planes, origin, dir, tMin, limit);
      if (hit && (!nearest || hit.dist < limit))
        nearest = { x: cell.x, y: cell.y, z: cell.z, id: cell.id, tree, ...hit };
    }
  }
  return nearest;
}

/** All pieces of a tree, from the cache. */
export function naturalTreePieces(world: World, tree: NaturalTree): SolidTreePiece[] {
  const { partLRU } = naturalTreeState(world);
  partLRU.delete(tree);
  partLRU.add(tree);
  for (const oldest of partLRU) {
    if (partLRU.size <= cachedTrees) break;
    partLRU.delete(oldest);
    oldest.parts = null;
  }
  tree.parts ??= tree.cells.flatMap((cell) => treeLogPieces(world, cell)).map(makeSolid);
  return tree.parts;
}

function makeSolid({ cell, faces }: TreePiece): SolidTreePiece {
  const planes = faces.map(({ n, p }) => makePlane(n[0], n[1], n[2], vecDot(n, p[0])));
  return { cell, faces, range: facesBounds(faces), planes, projections: null };
}

function pieceCollides(piece: SolidTreePiece, x: number, y: number, z: number, r: number, h: number): boolean {
  const { range } = piece;
  if (range[3] <= x - r || range[0] >= x + r || range[5] <= z - r || range[2] >= z + r) return false;
  if (range[4] <= y || range[1] >= y + h) return false;
  piece.projections ??= separatingAxes(piece.faces);
  return overlapsBox(piece.projections, x, y, z, r, h);
}

/** Whether a ray comes within a tree's reach, seen from above. A long shot would else build a whole forest. */
function passesNear(tree: NaturalTree, origin: Vec3, dir: Vec3, length: number): boolean {
  const dx = tree.x + 0.5 - origin[0];
  const dz = tree.z + 0.5 - origin[2];
  const flat = dir[0] ** 2 + dir[2] ** 2;
  const closest = flat > 0 ? clamp((dx * dir[0] + dz * dir[2]) / flat, 0, length) : 0;
  return (dx - dir[0] * closest) ** 2 + (dz - dir[2] * closest) ** 2 <= tree.reach ** 2;
}
