// Saves from before natural trees hold the player's trees as plain logs. This finds them once, on load. It is
// cautious: a tree that it misses stays blocky, but a log wall taken for a tree would lose its shape.

import { blockIds } from "../blocks/registry";
import { leafBlocks, naturalLogBlocks } from "../blocks/sets";
import { blockCross, blockSet } from "../blocks/tables";
import { makeRng } from "../rng";
import { isCellIndex } from "./cell-overlay";
import type { NaturalTreeKind } from "./overlay-types";
import { naturalTreeCellAt, registerNaturalTree } from "./trees";
import type { World } from "./world";

/** An orchard tree: its lowest log, and a growth of 1 when grown. */
interface OrchardTree {
  x: number;
  y: number;
  z: number;
  growth: number;
}

/** What the migration reads of the farm. */
export interface OrchardHolder {
  orchard: { values(): Iterable<OrchardTree> };
}

type Cell = [x: number, y: number, z: number];

interface Candidate {
  root: Cell;
  kind: NaturalTreeKind;
  logs: Cell[];
}

const soilBlocks = blockSet("grass", "dirt", "coarse_dirt", "podzol", "mud", "farmland_dry", "farmland_wet");

const fewestLogs = 3;
const mostLogs = 64;
const widestLimb = 4;
const highestLog = 14;
const fewestLeaves = 8;

/** Registers the trees of a save that has no `naturalTrees` section, and gives their number. */
export function migrateNaturalTrees(
  world: World,
  farm: OrchardHolder,
  save: { naturalTrees?: unknown; edits?: unknown } | null,
): number {
  if (!save || save.naturalTrees) return 0;
  let registered = 0;
  const adopt = (candidate: Candidate | null): void => {
    if (!candidate || !looksLikeTree(world, candidate)) return;
    const [x, y, z] = candidate.root;
    const cells = candidate.logs.map((log) => [...log, world.get(...log)]);
    registerNaturalTree(world, { x, y, z, kind: candidate.kind, cells, dynamic: true });
    registered++;
  };
  for (const tree of farm.orchard.values()) adopt(orchardCandidate(world, tree));
  for (const cluster of editedLogClusters(world, save.edits)) adopt(clusterCandidate(world, cluster));
  return registered;
}

/** The logs of an apple tree, where the farm would have grown them. */
function orchardCandidate(world: World, { x, y, z, growth }: OrchardTree): Candidate | null {
  if (!(growth >= 1) || ![x, y, z].every(Number.isInteger) || naturalTreeCellAt(world, x, y, z)) return null;
  const trunkHeight = makeRng(x * 7919 + z * 131 + 17)() < 0.4 ? 4 : 3;
  const fork = y + trunkHeight - 1;
  const places = Array.from({ length: trunkHeight }, (_, level): Cell => [x, y + level, z]);
  places.push([x + 1, fork, z], [x - 1, fork, z], [x, fork, z + 1], [x, fork, z - 1]);
  return { root: [x, y, z], kind: "apple", logs: places.filter((place) => world.get(...place) === blockIds.log) };
}

/** The edited logs that still stand and belong to no tree, in groups that touch. */
function editedLogClusters(world: World, edits: unknown): Cell[][] {
  if (!Array.isArray(edits)) return [];
  const loose = new Set<number>();
  for (let i = 0; i + 1 < edits.length; i += 2) {
    const index: unknown = edits[i];
    if (!isCellIndex(world, index) || world.data[index] !== edits[i + 1]) continue;
    if (naturalLogBlocks[world.data[index]] && !naturalTreeCellAt(world, ...world.cellOf(index))) loose.add(index);
  }
  const clusters: Cell[][] = [];
  for (const first of loose) {
    loose.delete(first);
    const cluster = [world.cellOf(first)];
    for (const log of cluster) {
      for (const cell of cellsAround(log)) {
        if (world.inBounds(...cell) && loose.delete(world.idx(...cell))) cluster.push(cell);
      }
    }
    clusters.push(cluster);
  }
  return clusters;
}

function clusterCandidate(world: World, logs: Cell[]): Candidate | null {
  const roots = logs.filter((log) => standsOnSoil(world, log));
  if (roots.length !== 1) return null;
  const id = world.get(...roots[0]);
  const kind = id === blockIds.birch_log ? "birch" : id === blockIds.pine_log ? "pine" : "oak";
  return { root: roots[0], kind, logs };
}

function looksLikeTree(world: World, { root, logs }: Candidate): boolean {
  if (logs.length < fewestLogs || logs.length > mostLogs || !standsOnSoil(world, root)) return false;
  const [rootX, rootY, rootZ] = root;
  const own = new Set(logs.map((log) => world.idx(...log)));
  if (![0, 1, 2].every((level) => own.has(world.idx(rootX, rootY + level, rootZ)))) return false;
  const isNearRoot = ([x, y, z]: Cell) =>
    Math.max(Math.abs(x - rootX), Math.abs(z - rootZ)) <= widestLimb && y >= rootY && y <= rootY + highestLog;
  const standsFree = (log: Cell) => cellsAround(log).every((cell) => belongsBesideTree(world, cell, own));
  if (!logs.every(isNearRoot) || !logs.every(standsFree)) return false;
  return crownLeaves(world, root, Math.max(...logs.map((log) => log[1]))) >= fewestLeaves;
}

function belongsBesideTree(world: World, cell: Cell, own: Set<number>): boolean {
  if (world.insideAt(...cell) !== 0) return false;
  const id = world.get(...cell);
  if (naturalLogBlocks[id]) return own.has(world.idx(...cell)) || naturalTreeCellAt(world, ...cell) !== null;
  return id === 0 || id === blockIds.snow || Boolean(soilBlocks[id] || leafBlocks[id] || blockCross[id]);
}

function crownLeaves(world: World, [rootX, rootY, rootZ]: Cell, top: number): number {
  let leaves = 0;
  for (let y = Math.max(rootY + 2, top - 2); y <= top + 3; y++) {
    for (let z = rootZ - 3; z <= rootZ + 3; z++) {
      for (let x = rootX - 3; x <= rootX + 3; x++) leaves += leafBlocks[world.get(x, y, z)];
    }
  }
  return leaves;
}

function standsOnSoil(world: World, [x, y, z]: Cell): boolean {
  return soilBlocks[world.get(x, y - 1, z)] !== 0;
}

/** The 27 cells of the block around a cell. */
function cellsAround([x, y, z]: Cell): Cell[] {
  const steps = [-1, 0, 1];
  return steps.flatMap((dy) => steps.flatMap((dz) => steps.map((dx): Cell => [x + dx, y + dy, z + dz])));
}
