// What flies from work with the axe and the pickaxe: chips, leaves, and the stacks that it yields.
import type { BlockTarget, Cell } from "../../api/farm";
import { blockDefs } from "../../core/blocks/registry";
import { particleKinds } from "../../engine/particles/kinds";
import { isLogBlock } from "../../worldgen/terrain/felling";
import type { ToolsGame } from "./tools-game";

const oreChips = new Map([
  ["coal_ore", [0.12, 0.12, 0.12, 1]],
  ["coal", [0.12, 0.12, 0.12, 1]],
  ["copper_ore", [0.8, 0.45, 0.2, 1]],
  ["rare_earth_ore", [0.7, 0.35, 0.85, 1]],
]);
const woodChips = [0.45, 0.33, 0.2, 1];
const grassChips = [0.35, 0.5, 0.2, 1];
const stoneChips = [0.5, 0.48, 0.45, 1];
const leafGreen = [0.3, 0.5, 0.2, 1];

export function throwChips({ particles }: ToolsGame, { x, y, z, id }: BlockTarget): void {
  const { name } = blockDefs[id];
  const colour = oreChips.get(name) ?? (isLogBlock(id) ? woodChips : name.includes("grass") ? grassChips : stoneChips);
  for (let chip = 0; chip < 3; chip++) {
    const [fromX, fromZ] = [x + 0.5 + scatter(0.9), z + 0.5 + scatter(0.9)];
    const up = 1.5 + 1.5 * Math.random();
    particles.spawn(particleKinds.mote, fromX, y + 0.8, fromZ, scatter(2), up, scatter(2), 0.6, 0.07, 0.04, colour);
  }
}

/** Where the crown of the tree with this foot was. */
export function burstLeaves({ particles }: ToolsGame, { x, y, z }: Cell): void {
  for (let leaf = 0; leaf < 24; leaf++) {
    const [fromX, fromY, fromZ] = [x + 0.5 + scatter(4), y + 3 + 4 * Math.random(), z + 0.5 + scatter(4)];
    particles.spawn(particleKinds.mote, fromX, fromY, fromZ, scatter(2), 0.5, scatter(2), 1.2, 0.09, 0.05, leafGreen);
  }
}

/** Drops a yield over a cell in up to three even parts, `lift` metres above the cell's floor. */
export function dropYield({ drops }: ToolsGame, item: string, units: number, { x, y, z }: Cell, lift: number): void {
  const parts = Math.min(3, Math.ceil(units / 4));
  for (let part = 0; part < parts; part++) {
    const share = Math.floor(units / parts) + (part < units % parts ? 1 : 0);
    drops.spawn(item, share, x + 0.5 + scatter(0.6), y + lift, z + 0.5 + scatter(0.6));
  }
}

/** A random offset within a span of this width about 0. */
function scatter(width: number): number {
  return width * (Math.random() - 0.5);
}
