// The junctions of the road graph that can have signals: their legs, kerb corners, crosswalks and signal heads.
// Only roads that are always open count toward one, so a growing town never puts up a new signal.

import type { Point } from "../../core/geometry";
import { yawFromDir } from "../../core/geometry";
import { pickWrapped, twoPi } from "../../core/math";
import type { RoadEdge } from "../../core/valley/road-curves";
import { roadEdges, roadNodePoint } from "../../core/valley/roads";
import { distance2, dot2, moved2, perp2, unitDir2 } from "./lines";
import { signalCycle } from "./signal-clock";

/** From a road's centre line to its kerb, in metres. */
export const roadHalfWidth = 3.4;

export interface IntersectionLeg {
  /** The node at its other end. */
  to: string;
  /** The direction away from the junction, and its angle. */
  u: Point;
  ang: number;
  /** 0 or 1: legs of one axis have green together. */
  axis: number;
  /** Metres from the junction's centre to the middle of the crosswalk, and to where traffic stops. */
  paint: number;
  stop: number;
}

export interface SignalHead {
  t: "car" | "walk";
  /** The way that its face looks. */
  yaw: number;
  axis: number;
}

export interface IntersectionCorner {
  p: Point;
  pole: Point;
  heads: SignalHead[];
}

export interface CrosswalkMark {
  at: Point;
  /** The middle of the road at the stop line behind it. */
  line: Point;
  yaw: number;
}

export interface Intersection {
  /** The name of its node. */
  key: string;
  p: Point;
  /** By rising angle. Corner i lies between leg i and the next. */
  legs: IntersectionLeg[];
  corners: IntersectionCorner[];
  cross: CrosswalkMark[];
  /** Its place in the signal cycle, in street seconds. */
  off: number;
}

export function findJunctions(openEdges: readonly RoadEdge[]): Intersection[] {
  const alwaysOpen = new Map<string, number>();
  for (const node of roadEdges.flat()) alwaysOpen.set(node, (alwaysOpen.get(node) ?? 0) + 1);
  return [...neighboursByNode(openEdges)]
    .filter(([node, neighbours]) => neighbours.size >= 3 && (alwaysOpen.get(node) ?? 0) >= 3)
    .map(([node, neighbours]) => planJunction(node, neighbours));
}

function neighboursByNode(edges: readonly RoadEdge[]): Map<string, Set<string>> {
  const neighbours = new Map<string, Set<string>>();
  const link = (from: string, to: string) => neighbours.set(from, (neighbours.get(from) ?? new Set<string>()).add(to));
  for (const [a, b] of edges) {
    link(a, b);
    link(b, a);
  }
  return neighbours;
}

function planJunction(key: string, neighbours: ReadonlySet<string>): Intersection {
  const p = roadNodePoint(key);
  const ways = [...neighbours]
    .map((to) => {
      const u = unitDir2(p, roadNodePoint(to));
      return { to, u, ang: Math.atan2(u[1], u[0]) };
    })
    .sort((a, b) => a.ang - b.ang);
  const corners = ways.map((way, i) => cornerBetween(p, way.ang, pickWrapped(ways, i + 1).ang));

  const legs = ways.map((way, i): IntersectionLeg => {
    const left = pickWrapped(corners, i - 1);
    const right = corners[i];
    const axis = Math.abs(dot2(way.u, ways[0].u)) > 0.7 ? 0 : 1;
    const paint = (dot2(left.p, way.u) + dot2(right.p, way.u)) / 2 - dot2(p, way.u) + 0.2;
    left.heads.push({ t: "walk", yaw: yawFromDir(...unitDir2(left.p, right.p)), axis });
    right.heads.push({ t: "walk", yaw: yawFromDir(...unitDir2(right.p, left.p)), axis });
    farCorner(p, way.u, corners).heads.push({ t: "car", yaw: yawFromDir(...way.u), axis });
    return { ...way, axis, paint, stop: paint + 1.9 };
  });
  const cross = legs.map(({ u, paint }) => ({
    at: moved2(p, u, paint),
    line: moved2(p, u, paint + 1.45),
    yaw: yawFromDir(...u),
  }));
  return { key, p, legs, corners, cross, off: phaseOffset(key) };
}

function cornerBetween(centre: Point, angle: number, nextAngle: number): IntersectionCorner {
  const opening = nextAngle > angle ? nextAngle - angle : nextAngle - angle + twoPi;
  const outward: Point = [Math.cos(angle + opening / 2), Math.sin(angle + opening / 2)];
  const p = moved2(centre, outward, Math.min(3 * roadHalfWidth, roadHalfWidth / Math.sin(opening / 2)));
  return { p, pole: moved2(p, outward, 0.85), heads: [] };
}

/** The corner across the junction, on the right of those who arrive by a leg. */
function farCorner(centre: Point, leg: Point, corners: readonly IntersectionCorner[]): IntersectionCorner {
  const wanted = moved2(moved2(centre, leg, -roadHalfWidth), perp2(leg), -roadHalfWidth);
  return corners.reduce((best, corner) => (distance2(corner.p, wanted) < distance2(best.p, wanted) ? corner : best));
}

function phaseOffset(name: string): number {
  let hash = 0;
  for (let i = 0; i < name.length; i++) hash = (hash * 31 + name.charCodeAt(i)) >>> 0;
  return ((hash % 997) / 997) * signalCycle;
}
