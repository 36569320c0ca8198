// The woods: how dense they are at a column, which tree grows there, and what grows under the trees.

import type { SimplexNoise } from "../../../api/terrain";
import { blockIds } from "../../../core/blocks/registry";
import { ellipseRadius, grownRect, inRect, rectInset } from "../../../core/geometry";
import { cellHash } from "../../../core/hash";
import { smoothstep } from "../../../core/math";
import { alpineLake, beaverPond, farmLayout, forestAreas, highCountry } from "../../../core/valley/layout";
import { basinMargin } from "../relief/beaver-basin";
import { noiseBound } from "../simplex";
import { columnIndex, patches } from "./column-fields";
import { keptClear, landUses } from "./land-use";
import { growCountedTree, type Planting, trunkNear } from "./plants";

const { grass, podzol, dirt, fern, bush, young_tree } = blockIds;

/** A forest thickens from 8 m outside its ragged edge to 10 m inside it. */
const edgeOuter = -8;
const edgeInner = 10;
const edgeRaggedness = 7;
/** Beyond this from its rectangle a forest has no trees. */
const forestReach = 12;
const forests = forestAreas.map((area) => ({ rect: grownRect(area, 0), density: area.density }));
const treeBeltSurroundings = grownRect(farmLayout.treeBelt, 8);
/** Outside the forests no column has a higher chance of a tree. */
const treeBeltDensity = 0.05;

/** The room that each kind needs around its trunk. */
const treeSpacing = { pine: 2, birch: 3, oak: 4 };

/** The chance of a tree that the forests of the plan give a column; 0 outside them. */
export function forestDensity(noise: SimplexNoise, x: number, z: number): number {
  let most = 0;
  for (let i = 0; i < forests.length; i++) {
    const { rect, density } = forests[i];
    if (density <= most || x < rect.x0 - forestReach || x > rect.x1 + forestReach) continue;
    let inset = rectInset(rect, x, z);
    if (inset < -forestReach) continue;
    if (inset < edgeInner + edgeRaggedness * noiseBound) {
      inset += edgeRaggedness * patches(noise, x, z, 16, 0.01 * rect.x0, -0.01 * rect.z0);
    }
    most = Math.max(most, density * smoothstep(edgeOuter, edgeInner, inset));
  }
  return most;
}

/** Patches of needle litter on the forest floor, but not on the lip of a step, where their sides would show. */
export function spreadPodzol({ world, uses, terrain }: Planting, x: number, ground: number, z: number): void {
  if (uses[columnIndex(x, z)] & (landUses.levelled | landUses.byBuilding)) return;
  if (patches(terrain.N, x, z, 7, 11, -5) <= 0.1) return;
  const lowestAround = Math.min(
    world.surfaceY(x + 1, z),
    world.surfaceY(x - 1, z),
    world.surfaceY(x, z + 1),
    world.surfaceY(x, z - 1),
  );
  if (lowestAround >= ground) world.gset(x, ground, z, podzol);
}

/** Tells whether the column was chosen for a tree. Too near to another one it gets undergrowth instead. */
export function plantTree(planting: Planting, x: number, ground: number, z: number, density: number): boolean {
  const { world, seed } = planting;
  if (planting.uses[columnIndex(x, z)] & keptClear) return false;
  const luck = cellHash(x, z, seed);
  // Groves and glades scale the chance by 0.4 to 1.6. Most columns are decided before either is worked out.
  if (luck >= 1.6 * noiseBound * Math.max(density, treeBeltDensity)) return false;
  const chance = treeChance(planting, x, ground, z, density);
  if (luck >= 1.6 * noiseBound * chance) return false;
  if (luck >= chance * (0.4 + 1.2 * (0.5 + 0.5 * patches(planting.terrain.N, x, z, 40)))) return false;

  const kind = treeKind(x, ground, z);
  if (trunkNear(world, x, ground + 1, z, treeSpacing[kind])) {
    const pick = cellHash(x, z, 81);
    if (pick < 0.6 && world.get(x, ground, z) !== dirt) {
      world.gset(x, ground + 1, z, pick < 0.3 ? fern : pick < 0.48 ? bush : young_tree);
    }
  } else {
    if (density > 0) world.gset(x, ground, z, cellHash(x, z, 79) < 0.4 ? podzol : grass);
    growCountedTree(planting, x, ground + 1, z, kind);
  }
  return true;
}

/** Ferns and bushes, thickest at the forest's edge. Tells whether it planted one. */
export function plantUnderstorey(planting: Planting, x: number, ground: number, z: number, density: number): boolean {
  const { world } = planting;
  if (density <= 0.003 || planting.uses[columnIndex(x, z)] & keptClear) return false;
  const luck = cellHash(x, z, planting.seed + 7);
  const ferns = 0.07 * Math.min(1, density / 0.025) * (density < 0.02 ? 1.6 : 1);
  if (luck >= 1.35 * ferns || world.get(x, ground, z) === dirt) return false;
  world.gset(x, ground + 1, z, luck < ferns ? fern : bush);
  return true;
}

function treeChance(
  { uses, fields, terrain }: Planting,
  x: number,
  ground: number,
  z: number,
  density: number,
): number {
  const column = columnIndex(x, z);
  const levelled = uses[column] & landUses.levelled;
  let chance = levelled ? Math.min(density, 0.002) : density;

  if (inRect(treeBeltSurroundings, x, z)) {
    const inset = rectInset(farmLayout.treeBelt, x, z) + 3.5 * patches(terrain.N, x, z, 9, 3, -7);
    chance = Math.max(chance, treeBeltDensity * smoothstep(-4, 3, inset));
  }
  if (chance === 0) chance = loneTreeChance(uses[column], fields.coast[column]);
  // The high country is wooded all over, up to the tree line.
  if (!levelled && highCountry(x, z)) chance = Math.max(chance, 0.022) * smoothstep(99, 84, ground);

  const fromLake = ellipseRadius(alpineLake, x, z);
  if (fromLake < 1.7) chance *= smoothstep(1.2, 1.7, fromLake);
  const fromPond = ellipseRadius(beaverPond, x, z, basinMargin);
  if (fromPond < 2.2) chance *= 0.1 + 0.9 * smoothstep(1.3, 2.2, fromPond);
  return chance;
}

function loneTreeChance(use: number, coast: number): number {
  if (use & landUses.town) return 0.002;
  if (use & landUses.farm) return 0.0015;
  return coast > -40 ? 0.001 : 0.006;
}

/** Birches around the beavers, pines up high, and oaks with some birches in the valley. */
function treeKind(x: number, ground: number, z: number): keyof typeof treeSpacing {
  if (ellipseRadius(beaverPond, x, z, basinMargin) < 2.6 && cellHash(x, z, 80) < 0.7) return "birch";
  if (ground > 64) return "pine";
  if (cellHash(x, z, 77) < 0.28) return "birch";
  return ground > 56 && cellHash(x, z, 78) < 0.5 ? "pine" : "oak";
}
