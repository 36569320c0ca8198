// The props behind a house: clothesline, swing set, sandbox, bird bath and the autumn's leaf piles. Each takes the
// first free ground that it fits on.

import { blockIds } from "../../core/blocks/registry";
import { trunkBlocks } from "../../core/blocks/sets";
import { cardinalSteps, planeLength, type Step } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import { span } from "../../core/math";
import type { YardCell } from "./analysis";
import { toBack, toStreet } from "./draft";
import { type HomeDraft, patch, type YardClaim } from "./home-draft";
import { yardReach } from "./surroundings";

/** The two seats of a swing set hang this far to either side of its middle. */
const swingSeatOffset = 0.45;

/** Leaves are piled near a trunk within this many cells; without one, a cell scores as if it stood this far. */
const trunkSearchReach = 4;
const noTrunkDistance = 9;

// biome-ignore format: table
const rakeDirections: readonly Step[] = [[0, -1], [1, 0], [-1, 0], [0, 1]];
const rakeDistance = 1.3;

export function placeClothesline(yard: HomeDraft): void {
  const corner = yard.rng.chance(0.5) && claimFirstPatch(yard, 4, 1, "line");
  if (!corner) return;
  const [u, v] = corner;
  yard.addProp("clothesline", yard.pose(u + 1.5, v, toBack), { day: yard.drawBelow(7) });
  yard.block(u, v);
  yard.block(u + 3, v);
}

export function placeSwingSet(yard: HomeDraft): void {
  const corner = yard.rng.chance(0.4) && claimFirstPatch(yard, 3, 2, "swing");
  if (!corner) return;
  const [u, v] = corner;
  const [x, y, z, yaw] = yard.pose(u + 1, v + 0.5, toStreet);
  const prop = yard.addProp("swing_set", [x, y, z, yaw], { kids: 1 });
  for (const row of [v, v + 1]) for (const column of [u, u + 2]) yard.block(column, row);
  for (const offset of [-swingSeatOffset, swingSeatOffset]) {
    yard.plan.spots.play.push([x + Math.cos(yaw) * offset, y, z - Math.sin(yaw) * offset, yaw, "swing", prop, offset]);
  }
}

export function placeSandbox(yard: HomeDraft): void {
  const corner = yard.rng.chance(0.35) && claimFirstPatch(yard, 2, 2, "sand");
  if (!corner) return;
  const [u, v] = corner;
  const [x, y, z, yaw] = yard.pose(u + 0.5, v + 0.5, toBack);
  const prop = yard.addProp("sandbox", [x, y, z, yaw], { kids: 1 });
  for (const cell of patch(u, v, 2, 2)) yard.block(...cell);
  // The child sits in one corner and faces the middle.
  const [sin, cos] = [Math.sin(yaw), Math.cos(yaw)];
  yard.plan.spots.play.push([x - 0.3 * cos - 0.25 * sin, y, z + 0.3 * sin - 0.25 * cos, yaw, "sand", prop, 0]);
}

export function placeBirdBath(yard: HomeDraft): void {
  if (!yard.rng.chance(0.35)) return;
  const standsFree = ({ u, v }: YardCell) =>
    yard.isFree(u, v) && cardinalSteps.every(([du, dv]) => yard.isFree(u + du, v + dv));
  const cell = yard.backYard().find((at) => standsFree(at) && cellHash(at.u, at.v, yard.seed & 1023) < 0.4);
  if (!cell) return;
  yard.claim(cell.u, cell.v, "bath");
  yard.addProp("bird_bath", [...yard.position(cell.u, cell.v), yard.rng() * 6.28]);
  yard.block(cell.u, cell.v);
}

/** One or two piles on the lawn, near a tree where there is one, with the places to rake them from. */
export function placeLeafPiles(yard: HomeDraft): void {
  const lawn = yard
    .backYard()
    .filter(({ u, v, g }) => yard.isFree(u, v) && (g === blockIds.grass || g === blockIds.dry_grass))
    .map((cell) => ({ cell, score: trunkDistance(yard, cell) + 2 * cellHash(cell.u, cell.v, 77) }))
    .sort((a, b) => a.score - b.score);
  if (lawn.length === 0) return;
  for (const { cell } of lawn.slice(0, yard.rng.chance(0.5) ? 2 : 1)) pileLeaves(yard, cell);
}

/** Claims the first free patch of a size behind the house, and returns its front left cell. */
function claimFirstPatch(yard: HomeDraft, width: number, depth: number, use: YardClaim): [number, number] | null {
  const { w, d } = yard.frame;
  for (const v of span(d + 1, d + yardReach - depth)) {
    for (const u of span(-1, w + 1 - width)) {
      // A sandbox on the beach would be lost on everybody.
      if (use === "sand" && yard.cell(u, v)?.sand) continue;
      const cells = patch(u, v, width, depth);
      if (!cells.every((cell) => yard.isFree(...cell))) continue;
      for (const cell of cells) yard.claim(...cell, use);
      return [u, v];
    }
  }
  return null;
}

function trunkDistance({ writer, y }: HomeDraft, { x, z }: YardCell): number {
  let nearest = noTrunkDistance;
  for (let dz = -trunkSearchReach; dz <= trunkSearchReach; dz++) {
    for (let dx = -trunkSearchReach; dx <= trunkSearchReach; dx++) {
      if (trunkBlocks[writer.get(x + dx, y, z + dz)]) nearest = Math.min(nearest, planeLength(dx, dz));
    }
  }
  return nearest;
}

function pileLeaves(yard: HomeDraft, { u, v }: YardCell): void {
  yard.claim(u, v, "leaves");
  yard.block(u, v);
  yard.plan.leaves.push(yard.position(u, v));
  for (const [du, dv] of rakeDirections) {
    if (!yard.isFree(u + du, v + dv) || !yard.isFree(u + 2 * du, v + 2 * dv)) continue;
    yard.plan.spots.rake.push(yard.pose(u + rakeDistance * du, v + rakeDistance * dv, [-du, -dv]));
  }
}
