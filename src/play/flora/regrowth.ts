// The woods as the town's record has them: logged trees fall and leave log piles, and they and the player's stumps grow
// back. Nothing here is recorded or saved. Every load starts from the generated trees and does it all again, the same way.

import type { RegrowthView } from "../../api/nature";
import { blockIds } from "../../core/blocks/registry";
import { naturalGroundBlocks, roundedFlowerBlocks, trunkBlocks } from "../../core/blocks/sets";
import { blockSet, blockSolid, blockTable, buildingMaterial } from "../../core/blocks/tables";
import type { Step } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import { makeRng } from "../../core/rng";
import type { Vec3 } from "../../core/vec";
import type { World } from "../../core/world/world";
import { fellTree } from "../../worldgen/terrain/felling";
import { groundLevelAt, pavedBlocks } from "../../worldgen/terrain/ground";
import type { BlockWrite } from "../../worldgen/terrain/trees";
import { growVoxelTree } from "../../worldgen/terrain/trees";
import { flowerSoil } from "./flower-year";

const stages = { stump: 0, sapling: 1, young: 2, grown: 3, neverCut: 4 };
const changesPerPass = 40;

const { air, log, sapling, young_tree } = blockIds;
const seedlings = blockSet("sapling", "young_tree");
const givesWayToTree = blockSet("air", "sapling", "young_tree", "tall_grass", "fern");
const givesWayToPile = blockTable(
  (def) => roundedFlowerBlocks[def.id] || ["air", "tall_grass", "fern"].includes(def.name),
);
// biome-ignore format: table
const pileSides: readonly Step[] = [[1, 0], [0, 1], [-1, 0], [0, -1]];

export class Regrowth {
  /** The stage at which each loggable tree stands in the blocks. */
  logStage = new Uint8Array(0);
  /** The cells of each log pile, by its tree's index. */
  readonly piles = new Map<number, Vec3[]>();
  /** The highest stage grown on a stump, by its column. */
  readonly stumpStage = new Map<number, number>();
  /** Changes that this pass may still make. */
  private budget = 0;
  /** While a load fells, 1 for each column with an edit. A wood has few, and too many leaves to look each of them up. */
  private editedColumns: Uint8Array | null = null;

  constructor(private readonly world: World) {}

  /** Call it with edit recording off. */
  apply(record: RegrowthView, logTrees: readonly Vec3[], all: boolean): void {
    this.budget = all ? Infinity : changesPerPass;
    if (this.logStage.length !== logTrees.length) {
      this.logStage = new Uint8Array(logTrees.length).fill(stages.neverCut);
      this.piles.clear();
    }
    const count = Math.min(logTrees.length, record.log.length);
    // A load fells first: a tree that fell later would take the leaves of its regrown neighbours with it.
    if (all) {
      this.editedColumns = findEditedColumns(this.world);
      for (let i = 0; i < count; i++) this.cutIfDue(i, logTrees[i], record.log[i]);
      this.editedColumns = null;
    }
    for (let i = 0; i < count && this.budget > 0; i++) {
      this.cutIfDue(i, logTrees[i], record.log[i]);
      this.growIfDue(i, logTrees[i], record.log[i]);
    }
    for (const [x, z, stage] of record.stumps) if (this.budget > 0) this.growStump(x, z, stage);
  }

  private cutIfDue(index: number, base: Vec3, stage: number): void {
    if (stage >= this.logStage[index]) return;
    this.fell(base, this.logStage[index] === stages.neverCut);
    if (seedlings[this.world.get(...base)]) this.world.set(...base, air);
    if (index % 13 === 5 && !this.piles.has(index)) this.pile(index, base);
    this.logStage[index] = stages.stump;
    this.budget--;
  }

  private growIfDue(index: number, base: Vec3, stage: number): void {
    if (stage <= this.logStage[index] || this.logStage[index] >= stages.grown) return;
    if (stage >= stages.young) this.unpile(index);
    this.logStage[index] = Math.min(stage, stages.grown);
    this.grow(base, this.logStage[index], index);
  }

  private growStump(x: number, z: number, stage: number): void {
    const column = x + this.world.W * z;
    if (stage <= (this.stumpStage.get(column) ?? stages.stump)) return;
    this.stumpStage.set(column, stage);
    this.grow([x, groundLevelAt(this.world, x, z) + 1, z], stage, 7 * x + z);
  }

  /** Trees never take or take the place of what the player or the town has built. */
  private readonly write: BlockWrite = (x, y, z, block) => {
    const { world } = this;
    const built = this.mayBeEdited(x, z) ? world.edits.get(world.idx(x, y, z)) : undefined;
    const standsThere = built !== undefined && built !== air && built === world.get(x, y, z);
    if (!standsThere && world.insideAt(x, y, z) === 0) world.set(x, y, z, block);
  };

  /**
   * The player's axe may have taken a later tree from the same root, and a load cuts those holes into the first one.
   * So its trunk is taken as it was registered, or what is left of its crown would hang in the air.
   */
  private fell([x, y, z]: Vec3, first: boolean): void {
    const { world } = this;
    const tree = first ? world.naturalTrees?.trees.get(`${x},${y},${z}`) : undefined;
    const trunk = new Set(tree?.cells.filter((cell) => cell.x === x && cell.z === z).map((cell) => cell.y));
    const get = (atX: number, atY: number, atZ: number) => {
      if (atX === x && atZ === z && trunk.has(atY)) return log;
      return first && this.mayBeEdited(atX, atZ) ? blockBeforeEdits(world, atX, atY, atZ) : world.get(atX, atY, atZ);
    };
    if (!trunkBlocks[get(x, y, z)] || !trunkBlocks[get(x, y + 1, z)]) return;
    fellTree({ get, set: this.write }, x, y, z, true);
  }

  private mayBeEdited(x: number, z: number): boolean {
    return this.editedColumns?.[x + this.world.W * z] !== 0;
  }

  private grow([x, y, z]: Vec3, stage: number, seedIndex: number): void {
    const { world } = this;
    if (!canGrowAt(world, x, y, z)) return;
    this.budget--;
    world.set(x, y, z, stage === stages.sapling ? sapling : stage === stages.young ? young_tree : air);
    if (stage < stages.grown) return;
    growVoxelTree(world, x, y, z, kindAt(x, y, z), makeRng(seedIndex * 7919 + 13), this.write);
  }

  private pile(index: number, [x, , z]: Vec3): void {
    const { world } = this;
    const isFree = (cell: Vec3) => givesWayToPile[world.get(...cell)] && !world.edits.has(world.idx(...cell));
    for (const [dx, dz] of pileSides) {
      const [nearX, nearZ, farX, farZ] = [x + 2 * dx, z + 2 * dz, x + 3 * dx, z + 3 * dz];
      const ground = groundLevelAt(world, nearX, nearZ);
      if (groundLevelAt(world, farX, farZ) !== ground) continue;
      if (!flowerSoil[world.get(nearX, ground, nearZ)] || !flowerSoil[world.get(farX, ground, farZ)]) continue;
      // biome-ignore format: table
      const cells: Vec3[] = [[nearX, ground + 1, nearZ], [farX, ground + 1, farZ], [nearX, ground + 2, nearZ]];
      if (!cells.every(isFree)) continue;
      for (const cell of cells) world.set(...cell, log);
      this.piles.set(index, cells);
      return;
    }
  }

  private unpile(index: number): void {
    for (const cell of this.piles.get(index) ?? []) if (this.world.get(...cell) === log) this.write(...cell, air);
    this.piles.delete(index);
  }
}

function findEditedColumns({ edits, W, D }: World): Uint8Array {
  const columns = new Uint8Array(W * D);
  for (const cell of edits.keys()) columns[cell % columns.length] = 1;
  return columns;
}

/**
 * A block as the woods had it. The town may have buried a branch, or raised the ground under it, after its tree was
 * logged; a load brings that back first, and the felling would miss the branch and the leaves around it.
 */
function blockBeforeEdits(world: World, x: number, y: number, z: number): number {
  const generatedAt = (level: number) => {
    const cell = world.naturalTrees?.cells.get(world.idx(x, level, z));
    return cell?.tree.dynamic ? undefined : cell;
  };
  if (!world.edits.has(world.idx(x, y, z))) return world.get(x, y, z);
  if (generatedAt(y)) return log;
  const above = generatedAt(y + 1);
  return above && above.y > above.tree.y ? air : world.get(x, y, z);
}

/** On a stump or a free cell of open ground: never on paving or a floor, nor in a room. */
function canGrowAt(world: World, x: number, y: number, z: number): boolean {
  const block = world.get(x, y, z);
  const below = world.get(x, y - 1, z);
  const stump = trunkBlocks[block] && !trunkBlocks[world.get(x, y + 1, z)];
  const builtOver = pavedBlocks[below] || (buildingMaterial[below] && !naturalGroundBlocks[below]);
  return Boolean((givesWayToTree[block] || stump) && blockSolid[below] && !builtOver) && world.insideAt(x, y, z) === 0;
}

function kindAt(x: number, y: number, z: number): string {
  if (y > 64) return "pine";
  if (cellHash(x, z, 77) < 0.25) return "birch";
  return cellHash(x, z, 78) < 0.35 ? "pine" : "oak";
}
