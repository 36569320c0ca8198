// The tunnel mouth of the old mine, with the ground and the stone that everything built around it is made of.
// The adit is dug when the valley is made, and again by the sites that the town later builds in the hollow.

import { blockIds } from "../../core/blocks/registry";
import { blockSet } from "../../core/blocks/tables";
import { cellHash } from "../../core/hash";
import { oldMine } from "../../core/valley/layout";
import type { WorldWriter } from "../../core/world/writer";

export type MineWriter = Pick<WorldWriter, "get" | "gset">;

/** Rotten and fallen in, or timbered with steel and lit. */
export type AditVariant = "old" | "new";

// biome-ignore format: table
const {
  air, grass, gravel, coarse_dirt, mud, stone, mossy_stone, cobble, coal, basalt, log, planks, dark_planks, metal,
  metal_dark, lamp,
} = blockIds;

const { floor } = oldMine;
const [portalX, axisZ] = oldMine.adit;
/** The tunnel runs west from the portal, and the cut that leads to it east. */
const tunnelEndX = portalX - 7;
const approachEndX = oldMine.hollow.x0 - 3;
/** The passage is three wide and three high between its posts and under its beams. */
const northPostZ = axisZ - 2;
const southPostZ = axisZ + 2;
const beamY = floor + 4;

// biome-ignore format: table
export const mineGroundBlocks = blockSet(
  "grass", "dirt", "coarse_dirt", "podzol", "stone", "mossy_stone", "gravel", "cobble", "sand", "mud", "clay", "snow",
  "basalt", "terra_red", "terra_orange", "terra_brown", "terra_tan", "terra_white", "dry_grass",
);

/** The y of the natural ground near the mine, under trees and buildings; the hollow's floor when there is none. */
export function mineSurfaceY(world: Pick<MineWriter, "get">, x: number, z: number, top = floor + 30): number {
  for (let y = top; y >= floor - 19; y--) if (mineGroundBlocks[world.get(x, y, z)]) return y;
  return floor;
}

/** The broken rock of a cell. */
export function mineRock(x: number, y: number, z: number): number {
  const luck = cellHash(7 * x + 3 * y, 5 * z - y, 41);
  return luck < 0.22 ? mossy_stone : luck < 0.6 ? stone : luck < 0.85 ? cobble : gravel;
}

/** One metre of a track along x, let into the floor at y: a tie on even x, two rails on odd x. */
export function layMineTrack(world: MineWriter, x: number, z: number, y: number, isNew = false, present = true): void {
  if (!present) return;
  const tie = isNew ? planks : dark_planks;
  const rail = isNew ? metal : metal_dark;
  const onTie = x % 2 === 0;
  world.gset(x, y, z - 1, onTie ? tie : rail);
  world.gset(x, y, z, onTie ? tie : gravel);
  world.gset(x, y, z + 1, onTie ? tie : rail);
}

export function digMineAdit(world: MineWriter, variant: AditVariant = "old"): void {
  const isNew = variant === "new";
  cutApproach(world);
  buildPortal(world, isNew);
  for (let x = portalX - 1; x >= tunnelEndX; x--) {
    digTunnelSlice(world, x, isNew);
    if ((portalX - x) % 3 === 0) standTimberSet(world, x, isNew);
  }
  if (isNew) world.gset(portalX - 1, beamY - 1, axisZ, lamp);
  else letDecay(world);
  for (let x = tunnelEndX + 1; x <= approachEndX; x++) {
    layMineTrack(world, x, axisZ, floor, isNew, x < portalX || cellHash(x, axisZ, 44) < 0.85);
  }
}

function cutApproach(world: MineWriter): void {
  for (let x = portalX + 1; x <= approachEndX; x++) {
    for (let z = northPostZ; z <= southPostZ; z++) {
      for (let y = floor + 1; y <= floor + 15; y++) if (world.get(x, y, z) !== air) world.gset(x, y, z, air);
      world.gset(x, floor, z, cellHash(x, z, 43) < 0.6 ? gravel : coarse_dirt);
    }
    for (const z of [northPostZ - 1, southPostZ + 1]) stackRock(world, x, z, mineSurfaceY(world, x, z));
  }
}

function buildPortal(world: MineWriter, isNew: boolean): void {
  for (let z = northPostZ - 2; z <= southPostZ + 2; z++) {
    const turfY = Math.max(mineSurfaceY(world, portalX, z), beamY + 2);
    stackRock(world, portalX, z, turfY);
    if (z < northPostZ || z > southPostZ) continue;
    world.gset(portalX, turfY, z, grass);
    world.gset(portalX, beamY + 1, z, isNew ? planks : dark_planks);
    for (let y = floor + 1; y < beamY; y++) world.gset(portalX, y, z, air);
  }
  standTimberSet(world, portalX, isNew);
}

/** Two posts and a beam across them. */
function standTimberSet(world: MineWriter, x: number, isNew: boolean): void {
  for (let y = floor + 1; y < beamY; y++) {
    world.gset(x, y, northPostZ, isNew ? metal : log);
    world.gset(x, y, southPostZ, isNew ? metal : log);
  }
  for (let z = northPostZ; z <= southPostZ; z++) world.gset(x, beamY, z, isNew ? metal_dark : log);
}

/** The walls are black, so that the short tunnel looks as if it went on. */
function digTunnelSlice(world: MineWriter, x: number, isNew: boolean): void {
  for (let z = northPostZ; z <= southPostZ; z++) {
    world.gset(x, floor, z, isNew ? gravel : mud);
    for (let y = floor + 1; y <= beamY; y++) {
      const lining = cellHash(x, y, z) < 0.85 ? coal : basalt;
      if (y === beamY) world.gset(x, y, z, isNew ? planks : lining);
      else world.gset(x, y, z, z === northPostZ || z === southPostZ ? lining : air);
    }
  }
}

function letDecay(world: MineWriter): void {
  // Moss on the lagging, and the top of the south post has rotted and fallen inward.
  world.gset(portalX, beamY + 1, southPostZ - 1, mossy_stone);
  world.gset(portalX, beamY - 1, southPostZ, air);
  world.gset(portalX, beamY - 1, southPostZ - 1, log);
  // The tunnel's end has fallen in.
  for (let y = floor + 1; y < beamY; y++) {
    for (let z = axisZ - 1; z <= axisZ + 1; z++) world.gset(tunnelEndX, y, z, coal);
  }
  world.gset(tunnelEndX + 1, floor + 1, axisZ, coal);
}

/** Rock from the floor up to just below `top`. */
function stackRock(world: MineWriter, x: number, z: number, top: number): void {
  for (let y = floor + 1; y < top; y++) world.gset(x, y, z, mineRock(x, y, z));
}
