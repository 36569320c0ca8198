// Distant trees. The leaves over a cell become one crown, the crowns of four cells are merged, and each merged crown
// is drawn as a lumpy eight-sided cone.
import { blockIds } from "../../core/blocks/registry";
import type { Rgb } from "../../core/colour";
import { cellHashXor } from "../../core/hash";
import { clamp, twoPi } from "../../core/math";
import { type Vec3, vecNormalize } from "../../core/vec";
import { type FarMeshWriter, farAlpha, straightUp } from "./far-mesh-writer";
import { lodTopColors } from "./lod-colours";
import type { LodColumn } from "./lod-column";

export interface LodCrown {
  /** Its centre, its height range and its radii. */
  x: number;
  z: number;
  top: number;
  bottom: number;
  rx: number;
  rz: number;
  pine: boolean;
  /** The number of columns with leaves. */
  weight: number;
  color: Rgb;
  /** From 0 to 1; turns and dents the cone. */
  seed: number;
}

/** A ring of the cone: its height as a share of the crown's, its radius likewise, and how far its normals point up. */
interface CrownRing {
  height: number;
  radius: number;
  /**
   * The y of a normal whose horizontal part has length 1, before normalizing; negative leans it
   * downwards.
   */
  tilt: number;
}

const pineLook = {
  tint: [77, 100, 88],
  alpha: farAlpha.pine,
  lower: { height: 0.16, radius: 1, tilt: -0.3 },
  upper: { height: 0.63, radius: 0.48, tilt: 0.65 },
};
/**
 * Its upper ring is higher and wider than the pine's, which gives a rounded top instead of a
 * spire.
 */
const broadleafLook = {
  tint: [87, 109, 68],
  alpha: farAlpha.broadleaf,
  lower: { height: 0.28, radius: 0.96, tilt: -0.3 },
  upper: { height: 0.82, radius: 0.72, tilt: 0.65 },
};

const crownSides = 8;
const straightDown: Vec3 = [0, -1, 0];
/** In rising order, which decides a tie. */
const leafIds = [blockIds.leaves, blockIds.birch_leaves, blockIds.pine_leaves].sort((a, b) => a - b);

/** For each of `leafIds`, the columns that have it. */
const leafCounts = new Uint8Array(leafIds.length);

/** The crown over a cell's columns; null without leaves. */
export function lodCrown(columns: readonly LodColumn[]): LodCrown | null {
  let weight = 0;
  let [tops, bottoms, xs, zs] = [0, 0, 0, 0];
  let [west, east, north, south] = [Infinity, -Infinity, Infinity, -Infinity];
  let ground = -Infinity;
  leafCounts.fill(0);
  for (const { x, y, z, leafTop, leafBottom, leafId } of columns) {
    // Bare columns count for nothing here, not even for the ground height.
    if (leafTop < 0) continue;
    weight++;
    tops += leafTop;
    bottoms += leafBottom;
    xs += x;
    zs += z;
    west = Math.min(west, x);
    east = Math.max(east, x);
    north = Math.min(north, z);
    south = Math.max(south, z);
    // The highest top face under the leaves; the crown's bottom must stay above it.
    ground = Math.max(ground, y + 1);
    // At most 16 columns make up a cell, so a byte is enough for each count.
    leafCounts[leafIds.indexOf(leafId)]++;
  }
  if (weight === 0) return null;

  const top = tops / weight + 0.1;
  // Leaves from 8 to 12 give a top of 12.1, a depth of 4.1 and a bottom of 8; ground at 10 would
  // lift that bottom to 10.05.
  const depth = clamp(top - bottoms / weight, 1.2, 5.5);
  const bottom = Math.max(ground + 0.05, top - depth);
  // On steep ground the highest column can rise above the mean leaf top: leaf tops of 12 and 22
  // give 17.1, which is below ground at 20.
  if (top <= bottom) return null;

  // Columns are known by their low corner, so half a metre leads to the middle of the block.
  const x = xs / weight + 0.5;
  const z = zs / weight + 0.5;
  const seed = crownSeed(x, z);
  const leafId = leafIds[leafCounts.indexOf(Math.max(...leafCounts))];
  const pine = leafId === blockIds.pine_leaves;
  const { tint } = pine ? pineLook : broadleafLook;
  const leaf = lodTopColors()[leafId];
  // About two thirds leaf colour and one third tint, with a brightness from 0.96 to 1.03 that
  // tells neighbouring crowns apart.
  const color = byChannel((channel) => (leaf[channel] * 0.65 + tint[channel] * 0.35) * (0.96 + 0.07 * seed));
  // Leaves across all 4 columns give a radius of 2.64, so the crown reaches a little beyond its
  // cell.
  const rx = Math.max(0.65, 0.66 * (east - west + 1));
  const rz = Math.max(0.65, 0.66 * (south - north + 1));
  return { x, z, top, bottom, rx, rz, pine, weight, color, seed };
}

/** One crown that covers them all. */
export function mergeLodCrowns(candidates: readonly (LodCrown | null | undefined)[]): LodCrown | null {
  const crowns = candidates.filter((crown) => crown != null);
  // A lone crown is handed back as the same object, with its own seed and colour.
  if (crowns.length <= 1) return crowns[0] ?? null;
  const weight = sum(crowns, (crown) => crown.weight);
  // Weighted by leafy columns: crowns at x = 10 with 12 columns and x = 14 with 4 meet at x = 11.
  const mean = (read: (crown: LodCrown) => number) => sum(crowns, (crown) => read(crown) * crown.weight) / weight;
  const x = mean((crown) => crown.x);
  const z = mean((crown) => crown.z);
  // Centre, top and colour are means, but the bottom is the lowest one and the radii reach from
  // the new centre to the farthest edge. With radii of 2.64 and 1.5 in the example above, rx is
  // the larger of 3.64 and 4.5.
  return {
    x,
    z,
    top: mean((crown) => crown.top),
    bottom: -highest(crowns, (crown) => -crown.bottom),
    rx: highest(crowns, (crown) => Math.abs(crown.x - x) + crown.rx),
    rz: highest(crowns, (crown) => Math.abs(crown.z - z) + crown.rz),
    pine: mean((crown) => (crown.pine ? 1 : 0)) > 0.5,
    weight,
    color: byChannel((channel) => mean((crown) => crown.color[channel])),
    seed: crownSeed(x, z),
  };
}

/**
 * Two rings of eight vertices are joined by a band, then closed by a fan up to the apex and
 * another down to the base. The rings must be written first, since the triangles refer to their
 * indices.
 */
export function emitLodCrown(crown: LodCrown, writer: FarMeshWriter): void {
  const { x, z, color } = crown;
  const { alpha, lower, upper } = crown.pine ? pineLook : broadleafLook;
  const lowerRing = emitRing(crown, lower, alpha, writer);
  const upperRing = emitRing(crown, upper, alpha, writer);
  const phase = crown.seed * twoPi;
  // Shifts the tip off the axis by up to 13% of the radius, in a direction that the seed picks.
  const apexX = x + 0.13 * crown.rx * Math.sin(phase);
  const apexZ = z + 0.1 * crown.rz * Math.cos(phase);
  const apex = writer.vertex(apexX, crown.top, apexZ, color, alpha, straightUp);
  const base = writer.vertex(x, crown.bottom, z, color, alpha, straightDown);
  for (let side = 0; side < crownSides; side++) {
    // Wraps round, so that side 7 joins side 0.
    const next = (side + 1) % crownSides;
    writer.triangle(lowerRing[side], upperRing[side], lowerRing[next]);
    writer.triangle(lowerRing[next], upperRing[side], upperRing[next]);
    writer.triangle(upperRing[side], apex, upperRing[next]);
    // Runs from the next side back to this one, the reverse of the apex fan, so that the underside
    // faces down.
    writer.triangle(lowerRing[next], base, lowerRing[side]);
  }
}

/** Writes a ring's vertices and answers their indices. */
function emitRing(crown: LodCrown, ring: CrownRing, alpha: number, writer: FarMeshWriter): number[] {
  const depth = crown.top - crown.bottom;
  const phase = crown.seed * twoPi;
  const vertices: number[] = [];
  for (let side = 0; side < crownSides; side++) {
    // Both rings start from the same phase, which keeps their sides lined up for the band between
    // them.
    const angle = phase + (side * twoPi) / crownSides;
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    // Dents each side by up to 12%. As 2.3 is no whole number of waves per side, the dents do not
    // repeat evenly round the ring.
    const reach = ring.radius * (1 + 0.12 * Math.sin(2.3 * side + 8 * crown.seed));
    const x = crown.x + cos * crown.rx * reach;
    // The ring waves up and down by 4.5% of the depth, too little for the two rings to cross or
    // for the upper one to pass the apex: 0.82 + 0.045 is still below 1.
    const y = crown.bottom + depth * (ring.height + 0.045 * Math.sin(2 * angle + phase));
    const z = crown.z + sin * crown.rz * reach;
    // The normal ignores the dents and the unequal radii, so the shading stays that of a plain
    // round cone.
    vertices.push(writer.vertex(x, y, z, crown.color, alpha, vecNormalize([cos, ring.tilt, sin])));
  }
  return vertices;
}

function crownSeed(x: number, z: number): number {
  // Depends on nothing but the whole metre of the centre, so a crown built again in the same place
  // looks the same.
  return cellHashXor(Math.floor(x), Math.floor(z), 0);
}

function byChannel(value: (channel: number) => number): Rgb {
  return [value(0), value(1), value(2)];
}

function sum<T>(items: readonly T[], read: (item: T) => number): number {
  return items.reduce((total, item) => total + read(item), 0);
}

function highest<T>(items: readonly T[], read: (item: T) => number): number {
  // An empty list would give -Infinity; the merge calls this with two crowns or more.
  return items.reduce((most, item) => Math.max(most, read(item)), -Infinity);
}
