// The smooth shape of a tree's logs: a tapered, slightly bent trunk with a flared root, and limbs that reach out
// from their parents. Each stretch is a prism between two rings of points.

import { clamp, twoPi } from "../math";
import { centroid, type Vec3, vecAdd, vecCross, vecDot, vecLerp, vecNormalize, vecScale, vecSub } from "../vec";
import { axesAcross } from "./convex";
import type { NaturalTree, NaturalTreeCell, NaturalTreeKind, TreeFace, TreePiece } from "./overlay-types";
import { trunkCellAt } from "./tree-structure";
import { isLiveTreeCell } from "./trees";
import type { World } from "./world";

/** The sides of a ring for collision, aiming and the nearest drawing. */
const treeRingSides = 10;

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
/** How far a limb runs on past the middle of its cell. */
const limbOvershoot = 0.34;

const alongX: Vec3 = [1, 0, 0];
const upward: Vec3 = [0, 1, 0];
const level: [Vec3, Vec3] = [alongX, [0, 0, 1]];

/** The pieces of one log; none once it is not live. */
export function treeCellPieces(
  world: World,
  tree: NaturalTree,
  cell: NaturalTreeCell,
  sides = treeRingSides,
): TreePiece[] {
  if (!isLiveTreeCell(world, cell)) return [];
  return cell.trunk ? trunkPieces(world, tree, cell, sides) : limbPieces(world, tree, cell, sides);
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
  return base * (1 - clamp(above / tree.height, 0, 1) * taper) + Math.max(0, 1 - above / flareHeight) * flare;
}

function treeCellCentre(cell: NaturalTreeCell): Vec3 {
  return cell.trunk ? trunkCentreAt(cell.tree, cell.y + 0.5) : [cell.x + 0.5, cell.y + 0.5, cell.z + 0.5];
}

function trunkPieces(world: World, tree: NaturalTree, cell: NaturalTreeCell, sides: number): TreePiece[] {
  const ringAt = (y: number) => treeRing(tree, trunkCentreAt(tree, y), trunkRadiusAt(tree, y), level, sides);
  const endsAt = (y: number) => {
    const next = trunkCellAt(tree, y);
    return !next || !isLiveTreeCell(world, next);
  };
  const bottom = ringAt(cell.y);
  const top = ringAt(cell.y + 1);
  if (cell.y !== tree.y) return [sweptPrism(cell, bottom, top, endsAt(cell.y - 1), endsAt(cell.y + 1))];
  // One more ring gives the root its flare.
  const waist = ringAt(cell.y + 0.45);
  return [sweptPrism(cell, bottom, waist, true, false), sweptPrism(cell, waist, top, false, endsAt(cell.y + 1))];
}

function limbPieces(world: World, tree: NaturalTree, cell: NaturalTreeCell, sides: number): TreePiece[] {
  const { parent } = cell;
  const fallen = tree.kind === "fallen";
  const holder = parent && isLiveTreeCell(world, parent) ? parent : null;
  const centre = treeCellCentre(cell);
  const unattached = fallen ? alongX : upward;
  const direction = parent ? vecNormalize(vecSub(centre, treeCellCentre(parent))) : unattached;
  const overshoot = vecScale(direction, limbOvershoot);
  const start = holder ? treeCellCentre(holder) : vecSub(centre, overshoot);
  const tip = vecAdd(centre, overshoot);

  const isTwig = cell.children.length === 0 && !fallen && tree.kind !== "snag" && tree.kind !== "stump";
  const middle = vecLerp(start, tip, isTwig ? 0.74 : 0.48);
  middle[1] += tree.kind === "willow" ? -0.075 : 0.04;
  const radius = fallen ? 0.32 : Math.max(0.105, 0.24 - 0.043 * cell.radial);
  const startRadius = holder?.trunk ? Math.min(0.8 * trunkRadiusAt(tree, cell.y + 0.5), 1.3 * radius) : 1.12 * radius;
  const tipRadius = isTwig ? clamp(radius * 0.18, 0.025, 0.045) : 0.8 * radius;

  const axes = axesAcross(direction);
  const middleRing = treeRing(tree, middle, radius, axes, sides);
  const inner = sweptPrism(cell, treeRing(tree, start, startRadius, axes, sides), middleRing, true, false);
  const outer = sweptPrism(cell, middleRing, treeRing(tree, tip, tipRadius, axes, sides), false, true);
  outer.faces[outer.faces.length - 1].bark = isTwig;
  return [inner, outer];
}

/** A slightly uneven ring. The wobble depends on the angle alone, so coarser rings follow the same outline. */
function treeRing(tree: NaturalTree, centre: Vec3, radius: number, [u, v]: [Vec3, Vec3], sides: number): Vec3[] {
  const points: Vec3[] = [];
  for (let i = 0; i < sides; i++) {
    const angle = tree.phase + (i * twoPi) / sides;
    const distance = radius * (1 + 0.045 * Math.sin((2.7 * treeRingSides * i) / sides + tree.phase));
    const alongU = Math.cos(angle) * distance;
    const alongV = Math.sin(angle) * distance;
    points.push([
      centre[0] + u[0] * alongU + v[0] * alongV,
      centre[1] + u[1] * alongU + v[1] * alongV,
      centre[2] + u[2] * alongU + v[2] * alongV,
    ]);
  }
  return points;
}

function sweptPrism(cell: NaturalTreeCell, from: Vec3[], to: Vec3[], showFrom: boolean, showTo: boolean): TreePiece {
  const centre = vecLerp(centroid(from), centroid(to), 0.5);
  const faces: TreeFace[] = [];
  for (let i = 0; i < from.length; i++) {
    const next = (i + 1) % from.length;
    faces.push(outwardFace([from[i], from[next], to[next], to[i]], centre, false, true));
  }
  faces.push(outwardFace(from.slice(), centre, true, showFrom), outwardFace(to.slice(), centre, true, showTo));
  return { cell, faces };
}

/** A face that is wound to look away from `centre`. It keeps the list of points. */
function outwardFace(points: Vec3[], centre: Vec3, cap: boolean, visible: boolean): TreeFace {
  const normal = vecNormalize(vecCross(vecSub(points[1], points[0]), vecSub(points[2], points[0])));
  if (vecDot(normal, points[0]) >= vecDot(normal, centre)) return { n: normal, p: points, cap, visible, bark: false };
  return { n: vecScale(normal, -1), p: points.reverse(), cap, visible, bark: false };
}
