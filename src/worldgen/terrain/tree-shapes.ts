// The shapes of the trees, each drawn block by block from a generator. The whole forest shares one generator with the
// town, so the number and order of the draws here decide every tree that is grown later.

import { blockIds } from "../../core/blocks/registry";
import { cardinalSteps, diagonalSteps, planeLength, type Step } from "../../core/geometry";
import { type Rng, shuffled } from "../../core/rng";

/** Draws one tree. Positions count from its lowest trunk cell. */
export interface TreeBrush {
  /** Overwrites whatever is there. */
  put(x: number, y: number, z: number, block: number): void;
  /** Writes only over air, tall grass and ferns. */
  putSoftly(x: number, y: number, z: number, block: number): void;
  isAir(x: number, y: number, z: number): boolean;
}

/** A ball of leaves with a solid core and a ragged shell. */
interface Blob {
  radius: number;
  /** The share of the shell that has leaves. */
  keep: number;
  /** How much wider than high it is. */
  squash: number;
}

const { log, leaves, birch_log, birch_leaves, pine_log, pine_leaves, snag_log } = blockIds;

const blobShell = 0.85;
/** A pine's tiers repeat small, middle, large from the top down. */
const pineTiers = [0.62, 0.8, 1];
const widestPine = 3.1;
const crownOffsets: readonly Step[] = [[0, 0], ...cardinalSteps];
const allDirections = [...cardinalSteps, ...diagonalSteps];

/** Draws a tree of a kind. Any kind without a shape of its own grows like an oak. */
export function drawTree(brush: TreeBrush, kind: string, rng: Rng): void {
  if (kind === "pine") drawPine(brush, rng);
  else if (kind === "birch") drawBirch(brush, rng);
  else if (kind === "willow") drawWillow(brush, rng);
  else if (kind === "alder") drawAlder(brush, rng);
  else if (kind === "snag") drawSnag(brush, rng);
  else drawOak(brush, rng);
}

function drawOak(brush: TreeBrush, rng: Rng): void {
  const size = 0.85 + 0.35 * rng();
  const top = rng.int(5, 8);
  drawTrunk(brush, top, log);

  const directions = shuffled(allDirections, rng);
  const branches = rng() < 0.55 ? 3 : 2;
  for (const [dx, dz] of directions.slice(0, branches)) {
    drawLimb(brush, dx, top - 3, dz);
    const droop = rng() < 0.5 ? 1 : 0;
    const radius = Math.min(2.3, (1.9 + 0.4 * rng()) * size);
    drawBlob(brush, rng, 2 * dx, top - 1 - droop, 2 * dz, leaves, { radius, keep: 0.72, squash: 1.15 });
  }
  drawBlob(brush, rng, 0, top - 1, 0, leaves, { radius: Math.min(2.9, 2.55 * size), keep: 0.72, squash: 1.15 });

  if (top >= 6 && rng() < 0.35) {
    const [dx, dz] = directions[branches];
    drawLimb(brush, dx, top - 5, dz);
    drawBlob(brush, rng, 2 * dx, top - 4, 2 * dz, leaves, { radius: 1.2, keep: 0.55, squash: 1.3 });
  }
}

function drawBirch(brush: TreeBrush, rng: Rng): void {
  const size = 0.85 + 0.35 * rng();
  const top = rng.int(7, 10);
  drawTrunk(brush, top, birch_log);

  const [lowX, lowZ] = rng.pick(crownOffsets);
  const [midX, midZ] = rng.pick(crownOffsets);
  drawBlob(brush, rng, lowX, top - 4, lowZ, birch_leaves, { radius: Math.min(2, 1.6 * size), keep: 0.62, squash: 1.1 });
  drawBlob(brush, rng, midX, top - 2, midZ, birch_leaves, { radius: Math.min(2.1, 2 * size), keep: 0.62, squash: 1.1 });
  drawBlob(brush, rng, 0, top, 0, birch_leaves, { radius: 1.45 * size, keep: 0.66, squash: 1.1 });

  if (rng() < 0.5) {
    const [dx, dz] = rng.pick(diagonalSteps);
    brush.put(dx, top - 5, dz, birch_log);
    drawBlob(brush, rng, dx, top - 5, dz, birch_leaves, { radius: 1.1, keep: 0.5, squash: 1.3 });
  }
}

function drawPine(brush: TreeBrush, rng: Rng): void {
  const top = rng.int(8, 13);
  const firstWhorl = rng.int(2, 3);
  const baseRadius = Math.min(widestPine, 2 + 0.1 * top + 0.4 * rng());
  drawTrunk(brush, top, pine_log);

  for (let y = firstWhorl; y <= top; y++) {
    const taper = 1 - (y - firstWhorl) / (top + 1 - firstWhorl);
    const radius = Math.min(widestPine, Math.max(0.6, baseRadius * taper * pineTiers[(top - y) % 3] + 0.3));
    const reach = Math.ceil(radius);
    for (let dz = -reach; dz <= reach; dz++) {
      for (let dx = -reach; dx <= reach; dx++) {
        const distance = planeLength(dx, dz);
        if (distance > radius || (distance > radius - 0.8 && rng() < 0.3)) continue;
        if (distance > 0 || y === top) brush.putSoftly(dx, y, dz, pine_leaves);
      }
    }
  }
  const tip = rng() < 0.5 ? top + 2 : top + 1;
  for (let y = top; y <= tip; y++) brush.putSoftly(0, y, 0, pine_leaves);
}

/** Small, with several stems. */
function drawAlder(brush: TreeBrush, rng: Rng): void {
  const top = rng.int(2, 4);
  drawTrunk(brush, top, log);
  const [dx, dz] = rng.pick(diagonalSteps);
  brush.put(dx, 1, dz, log);
  if (rng() < 0.6) brush.put(-dx, top - 2, -dz, log);
  drawBlob(brush, rng, 0, top - 1, 0, leaves, { radius: 1.7 + 0.4 * rng(), keep: 0.6, squash: 1.25 });
  drawBlob(brush, rng, dx, 2, dz, leaves, { radius: 1.4 + 0.3 * rng(), keep: 0.55, squash: 1.2 });
  drawBlob(brush, rng, -dx, top - 2, -dz, leaves, { radius: 1.3, keep: 0.5, squash: 1.2 });
}

/** A dead trunk, perhaps with a kink and the stub of a branch. */
function drawSnag(brush: TreeBrush, rng: Rng): void {
  const top = rng.int(3, 7);
  const kink = rng() < 0.4 ? rng.pick(cardinalSteps) : null;
  const kinkHeight = rng.int(2, 3);
  let x = 0;
  let z = 0;
  for (let y = 0; y < top; y++) {
    if (kink && y === kinkHeight) [x, z] = kink;
    brush.put(x, y, z, snag_log);
  }
  if (top >= 5 && rng() < 0.6) {
    const [dx, dz] = rng.pick(cardinalSteps);
    if (brush.isAir(x + dx, top - 2, z + dz)) brush.put(x + dx, top - 2, z + dz, snag_log);
  }
}

function drawWillow(brush: TreeBrush, rng: Rng): void {
  const top = rng.int(5, 6);
  drawTrunk(brush, top, log);
  for (const [dx, dz] of cardinalSteps) drawLimb(brush, dx, top - 1, dz);
  drawWillowLayer(brush, rng, top - 1, 3.3);
  drawWillowLayer(brush, rng, top, 3.6);
  drawWillowLayer(brush, rng, top + 1, 2.2);

  // Curtains hang from the crown's rim until they meet something.
  for (let dx = -4; dx <= 4; dx++) {
    for (let dz = -4; dz <= 4; dz++) {
      const distance = planeLength(dx, dz);
      if (distance < 2.6 || distance > 3.9 || rng() < 0.35) continue;
      const lowest = top - 1 - rng.int(2, top - 1);
      for (let y = top - 2; y >= lowest && brush.isAir(dx, y, dz); y--) brush.put(dx, y, dz, leaves);
    }
  }
}

function drawWillowLayer(brush: TreeBrush, rng: Rng, y: number, radius: number): void {
  const reach = Math.ceil(radius);
  for (let dx = -reach; dx <= reach; dx++) {
    for (let dz = -reach; dz <= reach; dz++) {
      const distance = planeLength(dx, dz);
      if (distance <= radius && (distance < radius - 0.7 || rng() < 0.75)) brush.putSoftly(dx, y, dz, leaves);
    }
  }
}

function drawTrunk(brush: TreeBrush, height: number, block: number): void {
  for (let y = 0; y < height; y++) brush.put(0, y, 0, block);
}

/** Two logs that rise outward from the trunk. */
function drawLimb(brush: TreeBrush, dx: number, y: number, dz: number): void {
  brush.put(dx, y, dz, log);
  brush.put(2 * dx, y + 1, 2 * dz, log);
}

function drawBlob(brush: TreeBrush, rng: Rng, x: number, y: number, z: number, block: number, blob: Blob): void {
  const { radius, keep, squash } = blob;
  const reach = Math.floor(radius);
  for (let dy = -reach; dy <= reach; dy++) {
    const rise = squash * dy;
    for (let dz = -reach; dz <= reach; dz++) {
      for (let dx = -reach; dx <= reach; dx++) {
        const distance = Math.sqrt(dx * dx + rise * rise + dz * dz);
        if (distance > radius || (distance > radius - blobShell && rng() > keep)) continue;
        brush.putSoftly(x + dx, y + dy, z + dz, block);
      }
    }
  }
}
