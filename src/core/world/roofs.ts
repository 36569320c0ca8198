// Adding and removing smooth roofs. A plan becomes convex pieces, each piece is cut into one part a cell, and every
// cell that holds a part is filled with the roof's block.

import { bumpChunk, joinChunk, leaveChunk } from "./cell-overlay";
import { epsilon } from "./convex";
import { cutsIntoCell, isWholeCell } from "./convex-cut";
import type { LegacyRoofMode, RoofCell, RoofPlan, RoofSpec, SmoothRoofState } from "./overlay-types";
import { smoothRoofState, writeAsRoof } from "./roof-cells";
import { writeLegacyRoof } from "./roof-legacy";
import { type RoofPiece, roofPieces } from "./roof-pieces";
import { roofClaim, type World } from "./world";
import type { WorldWriter } from "./writer";

/** What roofs need of a writer. */
export type RoofWriter = Pick<WorldWriter, "roofWorld" | "roofOwner" | "gset">;

/** The fields that tell one plan from another, in the order of its key. */
const identityFields = ["owner", "kind", "x0", "z0", "x1", "z1", "y", "cx", "cz", "radius", "axis"];

let partsMade = 0;

/** Adds a roof and writes its blocks. A plan that is known already changes nothing; the stored one comes back. */
export function addRoof(writer: RoofWriter, spec: RoofSpec, writeVoxels = true): RoofPlan {
  const world = writer.roofWorld;
  const state = smoothRoofState(world);
  const owned = { ...spec, owner: spec.owner ?? writer.roofOwner ?? "generated" };
  const fields = new Map<string, unknown>(Object.entries(owned));
  const key = JSON.stringify(identityFields.map((name) => fields.get(name) ?? null));
  const known = state.plans.get(key);
  if (known) return known;

  const plan: RoofPlan = { ...owned, key };
  state.plans.set(key, plan);
  if (world.legacyRoofs) {
    writeLegacyRoof(writer, plan);
    return plan;
  }
  for (const piece of roofPieces(plan)) {
    for (const { x, y, z, id } of cutPiece(world, state, plan, piece)) {
      if (!writeVoxels) continue;
      writeAsRoof(state, () => writer.gset(x, y, z, id));
      state.overrides.delete(world.idx(x, y, z));
    }
  }
  state.revision++;
  return plan;
}

/** A gable over inclusive cell bounds, its eaves at `y`. Without an axis the ridge runs along the longer side. */
export function addGableRoof(
  writer: RoofWriter,
  x0: number,
  z0: number,
  x1: number,
  z1: number,
  y: number,
  roof: number,
  wall: number,
  ridgeAxis?: "x" | "z" | null,
  slope = 1,
  overhang = 1,
  legacyMode: LegacyRoofMode = "simple",
): RoofPlan {
  const axis = ridgeAxis ?? (x1 - x0 >= z1 - z0 ? "x" : "z");
  return addRoof(writer, { kind: "gable", x0, z0, x1, z1, y, roof, wall, axis, slope, overhang, legacyMode });
}

/** One slope at the height ax x + az z + c between a rectangle's edges; when solid, filled down to `y`. */
export function addShedRoof(
  writer: RoofWriter,
  x0: number,
  z0: number,
  x1: number,
  z1: number,
  y: number,
  roof: number,
  ax: number,
  az: number,
  c: number,
  solid = false,
): RoofPlan {
  return addRoof(writer, { kind: "shed", x0, z0, x1, z1, y, roof, ax, az, c, solid });
}

/** A cone or a dome around (cx, cz), which is a cell's centre as a rule. */
export function addRoundRoof(
  writer: RoofWriter,
  cx: number,
  cz: number,
  y: number,
  radius: number,
  rise: number,
  roof: number,
  kind: "cone" | "dome" = "cone",
): RoofPlan {
  return addRoof(writer, { kind, cx, cz, y, radius, rise, roof });
}

/** Registers roofs whose blocks the grid holds already. */
export function addRoofPlans(writer: RoofWriter, plans: readonly RoofSpec[]): void {
  for (const plan of plans) addRoof(writer, plan, false);
}

/** Makes plain blocks of the roof cells in an inclusive box, and drops the plans that are left without a cell. */
export function clearRoofCells(
  writer: Pick<WorldWriter, "roofWorld">,
  x0: number,
  z0: number,
  x1: number,
  z1: number,
  y0 = -Infinity,
  y1 = Infinity,
): void {
  const world = writer.roofWorld;
  const state = smoothRoofState(world);
  const emptied = new Set<string>();
  for (const [index, { x, y, z, owners }] of state.cells) {
    if (x < x0 || x > x1 || z < z0 || z > z1 || y < y0 || y > y1) continue;
    for (const key of owners) emptied.add(key);
    state.cells.delete(index);
    state.overrides.add(index);
    leaveChunk(state.chunks, world.chunkOf(x, z), index);
    bumpChunk(state.chunkRevs, world.chunkOf(x, z));
  }
  for (const cell of state.cells.values()) {
    if (emptied.size === 0) break;
    for (const key of cell.owners) emptied.delete(key);
  }
  for (const key of emptied) state.plans.delete(key);
  state.revision++;
}

/** Takes down all roofs of one owner, blocks included. Cells that the player changed stay as they are. */
export function removeOwnerRoofs(writer: Pick<WorldWriter, "roofWorld">, owner: string): void {
  const world = writer.roofWorld;
  const state = world.smoothRoofs;
  if (!state) return;
  const keys = [...state.plans.values()].filter((plan) => plan.owner === owner).map((plan) => plan.key);
  if (keys.length === 0) return;
  for (const cell of state.cells.values()) {
    if (keys.some((key) => cell.owners.has(key))) removePlansFromCell(world, state, cell, keys);
  }
  for (const key of keys) state.plans.delete(key);
  state.revision++;
}

function removePlansFromCell(world: World, state: SmoothRoofState, cell: RoofCell, keys: string[]): void {
  const { x, y, z } = cell;
  const index = world.idx(x, y, z);
  const changedByPlayer = state.overrides.has(index) || world.data[index] !== cell.id;
  cell.parts = cell.parts.filter((part) => !keys.includes(part.owner));
  for (const key of keys) cell.owners.delete(key);
  bumpChunk(state.chunkRevs, world.chunkOf(x, z));
  if (cell.parts.length > 0) {
    cell.id = (cell.parts.find((part) => part.isRoof) ?? cell.parts[0]).id;
  } else {
    state.cells.delete(index);
    state.overrides.delete(index);
    leaveChunk(state.chunks, world.chunkOf(x, z), index);
  }
  if (!changedByPlayer) writeAsRoof(state, () => world.set(x, y, z, cell.parts.length > 0 ? cell.id : 0));
}

/** Cuts a piece into parts and gives the cells that got one. */
function cutPiece(world: World, state: SmoothRoofState, plan: RoofPlan, piece: RoofPiece): RoofCell[] {
  const [minX, , minZ, maxX, , maxZ] = piece.bounds;
  const cells: RoofCell[] = [];
  for (let x = Math.max(0, Math.floor(minX)); x < Math.min(world.W, Math.ceil(maxX)); x++) {
    for (let z = Math.max(0, Math.floor(minZ)); z < Math.min(world.D, Math.ceil(maxZ)); z++) {
      const [bottom, top] = heightsInColumn(piece, x, z);
      for (let y = Math.max(0, Math.floor(bottom)); y < Math.min(world.H, Math.ceil(top)); y++) {
        if (!cutsIntoCell(x, y, z, piece.planes)) continue;
        const cell = claimCell(world, state, x, y, z, piece.id);
        addPart(cell, plan, piece);
        cells.push(cell);
      }
    }
  }
  return cells;
}

/** The heights between which a piece may lie in a column. */
function heightsInColumn(piece: RoofPiece, x: number, z: number): [number, number] {
  let [, bottom, , , top] = piece.bounds;
  for (const { nx, ny, nz, d } of piece.planes) {
    if (Math.abs(ny) <= epsilon) continue;
    const limit = (d - (nx * x + nz * z + Math.min(0, nx) + Math.min(0, nz))) / ny;
    if (ny > 0) top = Math.min(top, limit);
    else bottom = Math.max(bottom, limit);
  }
  return [bottom, top];
}

function claimCell(world: World, state: SmoothRoofState, x: number, y: number, z: number, id: number): RoofCell {
  const index = world.idx(x, y, z);
  bumpChunk(state.chunkRevs, world.chunkOf(x, z));
  let cell = state.cells.get(index);
  if (!cell) {
    cell = { x, y, z, id, parts: [], owners: new Set() };
    state.cells.set(index, cell);
    joinChunk(state.chunks, world.chunkOf(x, z), index);
    world.claims[x + world.W * z] |= roofClaim;
  }
  return cell;
}

function addPart(cell: RoofCell, plan: RoofPlan, piece: RoofPiece): void {
  const isRoof = piece.id === plan.roof;
  cell.parts.push({
    id: piece.id,
    x: cell.x,
    y: cell.y,
    z: cell.z,
    cuts: piece.planes,
    planes: null,
    projections: null,
    sequence: partsMade++,
    isRoof,
    owner: plan.key,
    fullCube: isWholeCell(cell.x, cell.y, cell.z, piece.planes),
  });
  cell.owners.add(plan.key);
  // Within a plan the roof's block wins over the wall's; otherwise the latest piece does.
  if (cell.id !== plan.roof) cell.id = piece.id;
}
