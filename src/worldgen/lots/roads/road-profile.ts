// The height of a winding road along its length: it follows the land as closely as its steepest grade allows, passes
// through every node whose height is fixed, and stays above water.

import { planeLength } from "../../../core/geometry";
import { lerp } from "../../../core/math";
import type { RoadEdge } from "../../../core/valley/road-curves";
import { roadNodePoint } from "../../../core/valley/roads";
import { type GroundReader, groundProbe } from "../../terrain/ground";

/** A road sampled about every metre. */
export interface RoadProfile {
  X: number[];
  Z: number[];
  /** Metres from the start. */
  S: number[];
  /** The road's height. */
  Y: number[];
  /** The sample of each node. */
  at: number[];
}

type Samples = Omit<RoadProfile, "Y">;

interface Anchor {
  metres: number;
  height: number;
}

/** Where the land is probed, in metres to the side of the centre line. */
const probeOffsets = [-1.5, 0, 1.5];

/** Splits edges into runs of nodes from one end or junction to the next. A closed loop starts at any of its nodes. */
export function roadChains(edges: readonly RoadEdge[]): string[][] {
  const degrees = nodeDegrees(edges);
  const left = new Set(edges);
  const follow = (start: string, first: RoadEdge): string[] => {
    const chain = [start];
    for (let edge: RoadEdge | undefined = first; edge; ) {
      left.delete(edge);
      const node: string = edge[0] === chain.at(-1) ? edge[1] : edge[0];
      chain.push(node);
      edge = degrees.get(node) === 2 ? [...left].find((next) => next.includes(node)) : undefined;
    }
    return chain;
  };
  const chains: string[][] = [];
  // Both loops rely on a Set skipping what is deleted ahead of them.
  for (const edge of left) {
    const end = edge.find((node) => degrees.get(node) !== 2);
    if (end !== undefined) chains.push(follow(end, edge));
  }
  for (const edge of left) chains.push(follow(edge[0], edge));
  return chains;
}

/** How many edges meet at each node. */
export function nodeDegrees(edges: readonly RoadEdge[]): Map<string, number> {
  const degrees = new Map<string, number>();
  for (const node of edges.flat()) degrees.set(node, (degrees.get(node) ?? 0) + 1);
  return degrees;
}

/** `grade` is the largest rise a metre; it gives way where two fixed heights could not be joined otherwise. */
export function roadProfile(
  world: GroundReader,
  chain: readonly string[],
  grade: number,
  fixedHeight: (node: string) => number | undefined,
): RoadProfile {
  const samples = resample(chain);
  const probes = samples.S.map((_, index) => probeAcross(world, samples, index));
  const rawHeights = probes.map(({ height }) => height);
  const land = boxSmooth(boxSmooth(rawHeights, 3), 3);

  const anchors = chain.flatMap((node, index): Anchor[] => {
    const height = fixedHeight(node);
    return height === undefined ? [] : [{ metres: samples.S[samples.at[index]], height }];
  });
  if (anchors.length === 0) anchors.push({ metres: 0, height: land[0] });
  const step = Math.max(grade, gradeBetween(anchors));
  const withinReach = (heights: number[]) =>
    heights.map((height, index) => clampToAnchors(height, samples.S[index], anchors, step));

  const [filled, cut] = [riseLimit(land, step), fallLimit(land, step)];
  const balanced = withinReach(filled.map((height, index) => (height + cut[index]) / 2));
  const eased = withinReach(boxSmooth(boxSmooth(balanced, 4), 4));
  const lowestDecks = probes.map(({ lowestDeck }) => lowestDeck);
  const ramps = riseLimit(lowestDecks, step);
  return { ...samples, Y: withinReach(eased.map((height, index) => Math.max(height, ramps[index]))) };
}

/** The lowest list at or above `heights` whose neighbours differ by `step` at most. */
function riseLimit(heights: readonly number[], step: number): number[] {
  const raised = [...heights];
  for (let i = 1; i < raised.length; i++) raised[i] = Math.max(raised[i], raised[i - 1] - step);
  for (let i = raised.length - 2; i >= 0; i--) raised[i] = Math.max(raised[i], raised[i + 1] - step);
  return raised;
}

/** The highest list at or below `heights` whose neighbours differ by `step` at most. */
function fallLimit(heights: readonly number[], step: number): number[] {
  const mirrored = (list: readonly number[]) => list.map((height) => -height);
  return mirrored(riseLimit(mirrored(heights), step));
}

/** The mean of each value and those up to `radius` places from it. */
function boxSmooth(values: readonly number[], radius: number): number[] {
  return values.map((_, index) => {
    const near = values.slice(Math.max(0, index - radius), index + radius + 1);
    return near.reduce((sum, value) => sum + value) / near.length;
  });
}

function resample(chain: readonly string[]): Samples {
  const points = chain.map(roadNodePoint);
  const samples: Samples = { X: [points[0][0]], Z: [points[0][1]], S: [0], at: [0] };
  let metres = 0;
  for (let node = 1; node < points.length; node++) {
    const [[ax, az], [bx, bz]] = [points[node - 1], points[node]];
    const length = planeLength(bx - ax, bz - az);
    const steps = Math.max(1, Math.round(length));
    for (let step = 1; step <= steps; step++) {
      metres += length / steps;
      samples.X.push(lerp(ax, bx, step / steps));
      samples.Z.push(lerp(az, bz, step / steps));
      samples.S.push(metres);
    }
    samples.at.push(samples.S.length - 1);
  }
  return samples;
}

/** The mean height of the land across the road at a sample, and the lowest that a bridge may lie there. */
function probeAcross(world: GroundReader, { X, Z }: Samples, index: number): { height: number; lowestDeck: number } {
  const [behind, ahead] = [Math.max(0, index - 1), Math.min(X.length - 1, index + 1)];
  const [alongX, alongZ] = [X[ahead] - X[behind], Z[ahead] - Z[behind]];
  const length = planeLength(alongX, alongZ) || 1;
  let sum = 0;
  let lowestDeck = -Infinity;
  for (const offset of probeOffsets) {
    const x = Math.round(X[index] - (alongZ / length) * offset);
    const z = Math.round(Z[index] + (alongX / length) * offset);
    const { y, water } = groundProbe(world, x, z);
    sum += water >= 0 ? water + 1.5 : y;
    if (water >= 0) lowestDeck = Math.max(lowestDeck, water + 1);
  }
  return { height: sum / probeOffsets.length, lowestDeck };
}

/** A little more than the steepest grade from one anchor to the next. */
function gradeBetween(anchors: readonly Anchor[]): number {
  const grades = anchors.slice(1).map((anchor, index) => {
    const previous = anchors[index];
    return Math.abs(anchor.height - previous.height) / Math.max(1, anchor.metres - previous.metres) + 0.01;
  });
  return Math.max(0, ...grades);
}

/** The nearest height from which every anchor can be reached at the grade. */
function clampToAnchors(height: number, metres: number, anchors: readonly Anchor[], grade: number): number {
  let lower = -Infinity;
  let upper = Infinity;
  for (const anchor of anchors) {
    const leeway = grade * Math.abs(metres - anchor.metres);
    lower = Math.max(lower, anchor.height - leeway);
    upper = Math.min(upper, anchor.height + leeway);
  }
  return Math.min(upper, Math.max(lower, height));
}
