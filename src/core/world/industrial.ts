// Adding industrial shapes over blocks that a builder has just drawn: cylinders cut from wedges, and elliptic mounds.

import { inRect, type Point, type Rect } from "../geometry";
import { clamp, lerp, twoPi } from "../math";
import { bumpChunk, isBlockId, isPositiveUpTo, joinChunk, leaveChunk } from "./cell-overlay";
import { emptyBounds, makePlane, widenBounds } from "./convex";
import { cutsIntoCell } from "./convex-cut";
import type { Bounds, Plane } from "./convex-types";
import { industrialShapeState } from "./industrial-cells";
import type { CylinderPlan, IndustrialCell, IndustrialPlan, MoundPlan } from "./overlay-types";
import { industrialClaim, type World } from "./world";
import type { WorldWriter } from "./writer";

/** What shapes need of a writer. */
export type ShapeWriter = Pick<WorldWriter, "roofWorld">;

/** A block, or the block by layer and offset from the centre cell. */
export type CylinderMaterial = number | ((y: number, dx: number, dz: number) => number);

/** One of the pieces that a layer of a cylinder is cut into, like a cake, and the columns that it reaches. */
interface Wedge {
  planes: Plane[];
  columns: Point[];
}

type MaterialAt = (x: number, y: number, z: number) => number;

/** The largest radius or peak that a shape may have. */
export const largestShape = 128;

/** How far the smooth surface stands outside the nominal size. */
const surfaceMargin = 0.25;
const wallThickness = 0.9;
const leastInnerRadius = 0.08;
const moundFacets = 48;

/** Makes a drawn cylinder around the cell (cx, cz) smooth. Null, and nothing added, when a radius is bad. */
export function addIndustrialCylinder(
  writer: ShapeWriter,
  cx: number,
  cz: number,
  bottom: number,
  top: number,
  radiusAt: (y: number) => number,
  material: CylinderMaterial,
  hollow = true,
): CylinderPlan | null {
  const world = writer.roofWorld;
  const y0 = Math.max(0, Math.ceil(bottom));
  const y1 = Math.min(world.H - 1, Math.floor(top));
  if (!(y1 >= y0)) return null;
  const radii = Array.from({ length: y1 - y0 + 1 }, (_, layer) => radiusAt(y0 + layer));
  if (!radii.every((radius) => isPositiveUpTo(radius, largestShape))) return null;

  const materialAt: MaterialAt = (x, y, z) => (typeof material === "number" ? material : material(y, x - cx, z - cz));
  const plan: CylinderPlan = {
    key: [cx, cz, y0, y1, hollow, ...radii].join("/"),
    kind: "cylinder",
    cx: cx + 0.5,
    cz: cz + 0.5,
    y0,
    y1,
    hollow,
    radii,
    materials: radii.map((_, layer) => materialAt(cx, y0 + layer, cz)),
    cells: new Set(),
    chunks: new Set(),
  };
  replacePlan(world, plan, () => {
    for (let y = y0; y <= y1; y++) claimRing(world, plan, y, materialAt);
    cutCylinder(world, plan, materialAt);
  });
  return plan;
}

/** Makes a drawn heap over an inclusive footprint a smooth elliptic cone. Null when an argument is bad. */
export function addIndustrialMound(
  writer: ShapeWriter,
  x0: number,
  z0: number,
  x1: number,
  z1: number,
  baseY: number,
  peak: number,
  id: number,
): MoundPlan | null {
  if (![x0, z0, x1, z1, baseY].every(Number.isFinite) || x1 <= x0 || z1 <= z0) return null;
  if (!isPositiveUpTo(peak, largestShape) || !isBlockId(id)) return null;
  const world = writer.roofWorld;
  const plan: MoundPlan = {
    key: ["mound", x0, z0, x1, z1, baseY, peak, id].join("/"),
    kind: "mound",
    x0,
    z0,
    x1,
    z1,
    baseY,
    peak,
    id,
    cx: (x0 + x1) / 2 + 0.5,
    cz: (z0 + z1) / 2 + 0.5,
    rx: (x1 - x0) / 2,
    rz: (z1 - z0) / 2,
    height: peak + surfaceMargin,
    cells: new Set(),
    chunks: new Set(),
  };
  replacePlan(world, plan, () => {
    const { cx, cz, rx, rz, height } = plan;
    claimHeap(world, plan);
    cutSolid(world, plan, moundPlanes(plan), [cx - rx, baseY, cz - rz, cx + rx, baseY + height, cz + rz], id);
  });
  return plan;
}

/** Forgets the shapes whose axis stands in a rectangle, so that new ones can be built there. Their blocks stay. */
export function removeShapesIn(world: World, rect: Rect): void {
  const state = world.industrialShapes;
  if (!state) return;
  for (const plan of state.plans.values()) {
    if (!inRect(rect, plan.cx, plan.cz)) continue;
    removePlan(world, plan);
    for (const index of plan.cells) if (!state.cells.has(index)) state.overrides.delete(index);
    for (const chunk of plan.chunks) bumpChunk(state.chunkRevs, chunk);
    state.revision++;
  }
}

/** Stores a plan in place of any with its key, and lets `claimCells` fill it. */
function replacePlan(world: World, plan: IndustrialPlan, claimCells: () => void): void {
  const state = industrialShapeState(world);
  const old = state.plans.get(plan.key);
  if (old) removePlan(world, old);
  state.plans.set(plan.key, plan);
  claimCells();
  for (const chunk of new Set([...(old?.chunks ?? []), ...plan.chunks])) bumpChunk(state.chunkRevs, chunk);
  state.revision++;
}

function removePlan(world: World, plan: IndustrialPlan): void {
  const state = industrialShapeState(world);
  for (const index of plan.cells) {
    const cell = state.cells.get(index);
    if (!cell) continue;
    cell.parts = cell.parts.filter((part) => part.plan !== plan);
    cell.owners.delete(plan.key);
    if (cell.owners.size === 0) {
      state.cells.delete(index);
      leaveChunk(state.chunks, world.chunkOf(cell.x, cell.z), index);
    } else if (cell.parts.length > 0) {
      cell.id = cell.parts[0].id;
    }
  }
  state.plans.delete(plan.key);
}

function claimCell(world: World, plan: IndustrialPlan, x: number, y: number, z: number, id: number): IndustrialCell {
  const state = industrialShapeState(world);
  const index = world.idx(x, y, z);
  let cell = state.cells.get(index);
  if (!cell) {
    cell = { x, y, z, id, originalId: world.data[index], parts: [], owners: new Set() };
    state.cells.set(index, cell);
    joinChunk(state.chunks, world.chunkOf(x, z), index);
    world.claims[x + world.W * z] |= industrialClaim;
  }
  if (!cell.owners.has(plan.key)) {
    cell.owners.add(plan.key);
    plan.cells.add(index);
    plan.chunks.add(world.chunkOf(x, z));
  }
  return cell;
}

/** Claims a cell afresh, if it holds the shape's block. */
function claimBlock(world: World, plan: IndustrialPlan, x: number, y: number, z: number, id: number): void {
  if (!world.inBounds(x, y, z) || world.get(x, y, z) !== id) return;
  const cell = claimCell(world, plan, x, y, z, id);
  cell.id = id;
  cell.originalId = id;
  industrialShapeState(world).overrides.delete(world.idx(x, y, z));
}

/** Claims one layer's blocks, by the rule that the builders draw a ring with. */
function claimRing(world: World, plan: CylinderPlan, y: number, materialAt: MaterialAt): void {
  const radius = plan.radii[y - plan.y0];
  const reach = Math.ceil(radius) + 1;
  for (let dz = -reach; dz <= reach; dz++) {
    for (let dx = -reach; dx <= reach; dx++) {
      const distance = Math.hypot(dx, dz);
      if (distance > radius + 0.5 || (plan.hollow && distance < radius - 0.7)) continue;
      const x = plan.cx - 0.5 + dx;
      const z = plan.cz - 0.5 + dz;
      claimBlock(world, plan, x, y, z, materialAt(x, y, z));
    }
  }
}

function claimHeap(world: World, plan: MoundPlan): void {
  for (let z = Math.max(0, Math.ceil(plan.z0)); z <= Math.min(world.D - 1, plan.z1); z++) {
    for (let x = Math.max(0, Math.ceil(plan.x0)); x <= Math.min(world.W - 1, plan.x1); x++) {
      const outward = Math.hypot((x + 0.5 - plan.cx) / plan.rx, (z + 0.5 - plan.cz) / plan.rz);
      if (outward > 1) continue;
      const top = Math.min(world.H, plan.baseY + Math.floor((1 - outward) * plan.peak + 1.3));
      for (let y = Math.ceil(plan.baseY); y < top; y++) claimBlock(world, plan, x, y, z, plan.id);
    }
  }
}

/** Cuts the solid inside `planes` into the cells of a box. */
function cutSolid(world: World, plan: IndustrialPlan, planes: Plane[], box: Bounds, id: number): void {
  for (let y = Math.max(0, Math.floor(box[1])); y < Math.min(world.H, box[4]); y++) {
    for (const [x, z] of columnsReached(world, planes, box, y)) addPart(world, plan, planes, x, y, z, id);
  }
}

/** The columns of a box whose cell at `y` holds some of the solid inside `planes`. */
function columnsReached({ W, D }: World, planes: Plane[], box: Bounds, y: number): Point[] {
  const columns: Point[] = [];
  for (let z = Math.max(0, Math.floor(box[2])); z < Math.min(D, box[5]); z++) {
    for (let x = Math.max(0, Math.floor(box[0])); x < Math.min(W, box[3]); x++) {
      if (cutsIntoCell(x, y, z, planes)) columns.push([x, z]);
    }
  }
  return columns;
}

/** Gives a claimed or an empty cell its part of a solid. Others' blocks stay cubes. */
function addPart(world: World, plan: IndustrialPlan, cuts: Plane[], x: number, y: number, z: number, id: number): void {
  const { cells } = industrialShapeState(world);
  if (!isBlockId(id) || (world.get(x, y, z) !== 0 && !cells.has(world.idx(x, y, z)))) return;
  const cell = claimCell(world, plan, x, y, z, id);
  cell.parts.push({ id, x, y, z, cuts, planes: null, projections: null, plan });
}

/** Cuts a cylinder layer by layer. Where it runs straight up, each layer is cut as the one below. */
function cutCylinder(world: World, plan: CylinderPlan, materialAt: MaterialAt): void {
  let wedges: Wedge[] = [];
  let straightRadius = Number.NaN;
  for (let y = plan.y0; y <= plan.y1; y++) {
    const lower = smoothRadius(plan, y);
    const upper = smoothRadius(plan, y + 1);
    if (lower !== upper || lower !== straightRadius) wedges = cutLayer(world, plan, y, lower, upper);
    straightRadius = lower === upper ? lower : Number.NaN;
    for (const { planes, columns } of wedges) {
      for (const [x, z] of columns) addPart(world, plan, planes, x, y, z, materialAt(x, y, z));
    }
  }
}

function cutLayer(world: World, plan: CylinderPlan, y: number, lower: number, upper: number): Wedge[] {
  const { cx, cz, hollow } = plan;
  const segments = clamp(Math.ceil(Math.max(...plan.radii) * 2) * 4, 32, 96);
  const outer = [lower + surfaceMargin, upper + surfaceMargin];
  const inner = outer.map((radius) => (hollow ? Math.max(leastInnerRadius, radius - wallThickness) : 0));
  const radii = [...outer, ...inner];
  return Array.from({ length: segments }, (_, segment) => {
    const from = (segment * twoPi) / segments;
    const to = ((segment + 1) * twoPi) / segments;
    const planes = [
      chordPlane(plan, from, to, y, outer, "outer"),
      makePlane(Math.sin(from), 0, -Math.cos(from), Math.sin(from) * cx - Math.cos(from) * cz),
      makePlane(-Math.sin(to), 0, Math.cos(to), Math.cos(to) * cz - Math.sin(to) * cx),
    ];
    if (hollow) planes.push(chordPlane(plan, from, to, y, inner, "inner"));
    const box = emptyBounds();
    for (const radius of radii) {
      widenBounds(box, cx + Math.cos(from) * radius, y, cz + Math.sin(from) * radius);
      widenBounds(box, cx + Math.cos(to) * radius, y + 1, cz + Math.sin(to) * radius);
    }
    return { planes, columns: columnsReached(world, planes, box, y) };
  });
}

/** The radius at a height, running straight from the middle of one layer to the next. */
function smoothRadius({ radii, y0 }: CylinderPlan, height: number): number {
  const position = clamp(height - y0 - 0.5, 0, radii.length - 1);
  const layer = Math.floor(position);
  return lerp(radii[layer], radii[Math.min(layer + 1, radii.length - 1)], position - layer);
}

/** The slanted plane through a wedge's corners, which lie at one radius at `y` and at the other a metre higher. */
function chordPlane(
  plan: CylinderPlan,
  from: number,
  to: number,
  y: number,
  [lower, upper]: number[],
  surface: "outer" | "inner",
): Plane {
  const nx = Math.cos((from + to) / 2);
  const nz = Math.sin((from + to) / 2);
  const chord = Math.cos((to - from) / 2);
  const ny = -chord * (upper - lower);
  const d = chord * lower + nx * plan.cx + ny * y + nz * plan.cz;
  return surface === "outer" ? makePlane(nx, ny, nz, d, surface) : makePlane(-nx, -ny, -nz, -d, surface);
}

function moundPlanes({ cx, cz, rx, rz, baseY, height }: MoundPlan): Plane[] {
  const chord = Math.cos(Math.PI / moundFacets);
  const planes = [makePlane(0, -1, 0, -baseY)];
  for (let facet = 0; facet < moundFacets; facet++) {
    const angle = ((facet + 0.5) * twoPi) / moundFacets;
    const nx = Math.cos(angle) / rx;
    const ny = chord / height;
    const nz = Math.sin(angle) / rz;
    planes.push(makePlane(nx, ny, nz, chord + nx * cx + ny * baseY + nz * cz, "mound"));
  }
  return planes;
}
