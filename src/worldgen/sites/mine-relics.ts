// What the miners left on the floor of the old mine's hollow: track, carts, spoil heaps, a shed and a fence.

import { type BlockName, blockIds } from "../../core/blocks/registry";
import { type Ellipse, ellipseRadius } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import { oldMine } from "../../core/valley/layout";
import { addShedRoof } from "../../core/world/roofs";
import type { World } from "../../core/world/world";
import { layMineTrack } from "./mine-adit";

/** A block at x and z, `up` cells above the floor. */
type Piece = readonly [block: BlockName, x: number, up: number, z: number];

interface SpoilHeap extends Ellipse {
  height: number;
  /** Rusty water has seeped out toward the south-east and stained it. */
  seeps: boolean;
}

// biome-ignore format: table
const {
  air, grass, gravel, coarse_dirt, stone, cobble, terra_red, terra_orange, terra_brown, metal_rust, log, dark_planks,
  fence,
} = blockIds;

const { floor } = oldMine;
const axisZ = oldMine.adit[1];

/** The key of the two carts in `World.parked`. A site that is built in the hollow takes them away. */
export const oldMineCartsKey = "oldmine_carts";

const spoilHeaps: readonly SpoilHeap[] = [
  { cx: 180, cz: 696, rx: 7.5, rz: 4.5, height: 5, seeps: true },
  { cx: 160.5, cz: 695.5, rx: 2.6, rz: 2.4, height: 2, seeps: false },
];

// biome-ignore format: table
const spilledOre: readonly Piece[] = [
  ["terra_orange", 172, 1, 691], ["gravel", 173, 1, 691], ["terra_red", 174, 1, 691], ["terra_orange", 173, 1, 692],
  ["gravel", 175, 1, 690],
];

// biome-ignore format: table
const shedRemains: readonly Piece[] = [
  // What stands of the side walls.
  ["dark_planks", 161, 1, 678], ["dark_planks", 161, 1, 679], ["dark_planks", 161, 2, 678],
  ["log", 161, 1, 680], ["log", 161, 2, 680], ["dark_planks", 165, 1, 678],
  // A hole in the roof, and the post that fell.
  ["air", 163, 2, 678], ["air", 163, 3, 678], ["air", 163, 4, 678],
  ["air", 165, 1, 680], ["log", 166, 1, 681], ["log", 167, 1, 681],
  // The forge, its wood and some scrap.
  ["furnace", 160, 1, 678], ["log_pile", 166, 1, 678], ["metal_dark", 168, 1, 679], ["metal_dark", 169, 1, 679],
];

// biome-ignore format: table
const gatePosts: readonly Piece[] = [["log", 197, 1, 690], ["log", 197, 2, 690], ["log", 197, 1, 696], ["log", 197, 2, 696]];

/** It carries on from the adit's track, with more and more gaps. */
export function layOldTrack(world: World): void {
  for (let x = 158; x <= 171; x++) {
    layMineTrack(world, x, axisZ, floor, false, cellHash(x, axisZ, 46) < (x < 167 ? 0.9 : 0.5));
  }
}

/** One cart stands on the track; the other ran off its end and spilled. */
export function parkOreCarts(world: World): void {
  world.parked.set(oldMineCartsKey, [
    { kind: "ore_cart", x: 163, y: floor + 1, z: axisZ + 0.5, yaw: Math.PI / 2, tint: "rust" },
    { kind: "ore_cart_tipped", x: 173, y: floor + 1, z: axisZ + 2.5, yaw: Math.PI / 2 + 0.35, tint: "rust" },
  ]);
  place(world, spilledOre);
}

export function heapSpoil(world: World): void {
  for (const heap of spoilHeaps) {
    const { cx, cz, rx, rz } = heap;
    for (let z = Math.floor(cz - rz - 2); z <= cz + rz + 2; z++) {
      for (let x = Math.floor(cx - rx - 2); x <= cx + rx + 2; x++) heapColumn(world, heap, x, z);
    }
  }
}

export function buildRuinedShed(world: World): void {
  const backZ = 677;
  for (let x = 161; x <= 165; x++) {
    for (let z = backZ; z <= 680; z++) world.gset(x, floor, z, cellHash(x, z, 50) < 0.55 ? dark_planks : coarse_dirt);
    for (let up = 1; up <= 3; up++) world.gset(x, floor + up, backZ, x === 161 || x === 165 ? log : dark_planks);
  }
  // The roof has come down at the front: from the top of the back wall it falls a metre a metre to the ground.
  addShedRoof(world, 160, backZ, 167, 681, floor + 1, dark_planks, 0, -1, floor + 1 + 3.25 + backZ);
  place(world, shedRemains);
}

export function standBrokenFences(world: World): void {
  const eastX = 196;
  const gateZ = 693;
  for (let z = 677; z <= 701; z += 2) {
    if (Math.abs(z - gateZ) <= 2 || cellHash(eastX, z, 51) < 0.45) continue;
    world.gset(eastX, floor + 1, z, fence);
    if (cellHash(eastX, z, 52) < 0.3) world.gset(eastX, floor + 2, z, fence);
  }
  for (let x = 170; x <= 188; x += 3) if (cellHash(x, 672, 53) < 0.5) world.gset(x, floor + 1, 673, fence);
  place(world, gatePosts);
}

function heapColumn(world: World, heap: SpoilHeap, x: number, z: number): void {
  const radius = ellipseRadius(heap, x, z) + 0.18 * (cellHash(x, z, 47) - 0.5);
  const inSeep = heap.seeps && Math.abs(Math.atan2(z - heap.cz, x - heap.cx) - 0.5) < 0.45;
  if (radius >= 1) {
    if (inSeep && radius < 1.3) stainGrass(world, x, z);
    return;
  }
  const top = floor + Math.max(1, Math.round(heap.height * (1 - radius * radius) ** 0.8));
  for (let y = floor + 1; y < top; y++) world.gset(x, y, z, y === top - 1 ? gravel : coarse_dirt);
  world.gset(x, top, z, spoilBlock(cellHash(x, z, 49), heap.seeps, inSeep && radius > 0.62));
}

function spoilBlock(luck: number, rusty: boolean, stained: boolean): number {
  if (stained && luck < 0.75) return luck < 0.45 ? terra_red : terra_brown;
  if (rusty && luck < 0.12) return terra_brown;
  return luck < 0.45 ? gravel : luck < 0.68 ? stone : luck < 0.9 ? coarse_dirt : cobble;
}

function stainGrass(world: World, x: number, z: number): void {
  if (world.get(x, floor, z) !== grass || cellHash(x, z, 48) >= 0.45) return;
  world.gset(x, floor, z, cellHash(x, z, 49) < 0.4 ? terra_orange : terra_red);
  if (world.get(x, floor + 1, z) !== metal_rust) world.gset(x, floor + 1, z, air);
}

function place(world: World, pieces: readonly Piece[]): void {
  for (const [block, x, up, z] of pieces) world.gset(x, floor + up, z, blockIds[block]);
}
