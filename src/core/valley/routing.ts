// Ways along the open roads and the time they take. Every commute and delivery asks for one, so routes are cached by
// the whole metres of their ends. All that is kept here belongs to one open edge list and goes when that list does.

import { type Path, type Point, planeLength, projectOnSegment } from "../geometry";
import { secondsPerGameHour } from "../time";
import { buildEdgeTree, type EdgeTree, nearestInEdgeTree, type RoadPoint } from "./edge-tree";
import type { RoadEdge } from "./road-curves";
import { allRoadNodes, inTownZone, openRoadEdges, openRoadSpeed, roadNodePoint, townRoadSpeed } from "./roads";

/** A node at which a search may begin or end, and the metres between it and the true end. */
export interface PathEnd {
  node: string;
  cost: number;
}

interface Network {
  edges: readonly RoadEdge[];
  tree: EdgeTree;
  /** By node number. */
  links: { to: number; length: number }[][];
  routes: Map<string, readonly Point[]>;
}

/** Beyond this, squared distances overflow and the tree cannot tell boxes apart. */
const largestCoordinate = 1e150;
/** A route keeps only the first of two points that are this close, in metres. */
const mergeDistance = 0.5;
/** The speed limit is looked up once for each piece of at most this many metres. */
const speedSampleLength = 8;

const nodeNames = [...allRoadNodes.keys()];
const nodeNumbers = new Map(nodeNames.map((name, number) => [name, number]));

let network: Network | undefined;

/** The nearest point of the open roads. */
export function nearestRoadPoint(x: number, z: number): RoadPoint {
  const { edges, tree } = openNetwork();
  if (Math.abs(x) <= largestCoordinate && Math.abs(z) <= largestCoordinate) return nearestInEdgeTree(tree, x, z);
  return edges
    .map(([a, b]) => ({ ...projectOnSegment(x, z, ...roadNodePoint(a), ...roadNodePoint(b)), a, b }))
    .reduce((best, point) => (point.d2 < best.d2 ? point : best));
}

/** The nodes of the cheapest way from any start to any goal (Dijkstra); empty when no goal can be reached. */
export function shortestNodePath(starts: readonly PathEnd[], goals: readonly PathEnd[]): string[] {
  const { distances, previous } = searchFrom(starts);
  let end = -1;
  let least = Infinity;
  for (const { node, cost } of goals) {
    const number = nodeNumbers.get(node);
    if (number === undefined || !(distances[number] + cost < least)) continue;
    least = distances[number] + cost;
    end = number;
  }
  const path: string[] = [];
  for (let number = end; number >= 0; number = previous[number]) path.push(nodeNames[number]);
  return path.reverse();
}

/**
 * The way from one point to another along the open roads. The list is shared. It has the ends of the first request
 * within the same whole metres, and may stop half a metre short, so its ends can lie about 2 m from those asked for.
 */
export function roadRoute(x0: number, z0: number, x1: number, z1: number): readonly Point[] {
  const { routes } = openNetwork();
  const key = `${Math.trunc(x0)},${Math.trunc(z0)}>${Math.trunc(x1)},${Math.trunc(z1)}`;
  let route = routes.get(key);
  if (!route) {
    const on = nearestRoadPoint(x0, z0);
    const off = nearestRoadPoint(x1, z1);
    const nodes = onSameEdge(on, off) ? [] : shortestNodePath(edgeEnds(on), edgeEnds(off));
    route = withoutNearRepeats([[x0, z0], [on.x, on.z], ...nodes.map(roadNodePoint), [off.x, off.z], [x1, z1]]);
    routes.set(key, route);
  }
  return route;
}

/** The game hours that it takes to drive a path; `base` is the time for setting off and parking. */
export function roadTravelTime(path: Path, base = 0.2): number {
  let seconds = 0;
  for (let i = 1; i < path.length; i++) {
    const [x, z] = path[i - 1];
    const dx = path[i][0] - x;
    const dz = path[i][1] - z;
    const length = planeLength(dx, dz);
    const pieces = Math.max(1, Math.ceil(length / speedSampleLength));
    for (let piece = 0; piece < pieces; piece++) {
      const middle = (piece + 0.5) / pieces;
      seconds += length / pieces / (inTownZone(x + dx * middle, z + dz * middle) ? townRoadSpeed : openRoadSpeed);
    }
  }
  return base + seconds / secondsPerGameHour;
}

function openNetwork(): Network {
  const edges = openRoadEdges();
  if (network?.edges !== edges)
    network = { edges, tree: buildEdgeTree(edges), links: linksOf(edges), routes: new Map() };
  return network;
}

function linksOf(edges: readonly RoadEdge[]): Network["links"] {
  const links: Network["links"] = nodeNames.map(() => []);
  for (const [a, b] of edges) {
    const length = distanceToNode(...roadNodePoint(a), b);
    const from = nodeNames.indexOf(a);
    const to = nodeNames.indexOf(b);
    links[from].push({ to, length });
    links[to].push({ to: from, length });
  }
  return links;
}

/** Every node's distance from the nearest start, and the node before it on that way (-1 for none). */
function searchFrom(starts: readonly PathEnd[]): { distances: Float64Array; previous: Int16Array } {
  const { links } = openNetwork();
  const distances = new Float64Array(nodeNames.length).fill(Infinity);
  const previous = new Int16Array(nodeNames.length).fill(-1);
  const settled = new Uint8Array(nodeNames.length);
  for (const { node, cost } of starts) {
    const number = nodeNumbers.get(node);
    if (number !== undefined && cost < distances[number]) distances[number] = cost;
  }
  for (let at = nearestUnsettled(distances, settled); at >= 0; at = nearestUnsettled(distances, settled)) {
    settled[at] = 1;
    for (const { to, length } of links[at]) {
      if (distances[at] + length >= distances[to]) continue;
      distances[to] = distances[at] + length;
      previous[to] = at;
    }
  }
  return { distances, previous };
}

/** With some two hundred nodes a plain scan needs no queue, and the first of equals wins. */
function nearestUnsettled(distances: Float64Array, settled: Uint8Array): number {
  let nearest = -1;
  let least = Infinity;
  for (let number = 0; number < distances.length; number++) {
    if (settled[number] || distances[number] >= least) continue;
    least = distances[number];
    nearest = number;
  }
  return nearest;
}

function distanceToNode(x: number, z: number, node: string): number {
  const point = roadNodePoint(node);
  return planeLength(point[0] - x, point[1] - z);
}

function edgeEnds(point: RoadPoint): PathEnd[] {
  return [point.a, point.b].map((node) => ({ node, cost: distanceToNode(point.x, point.z, node) }));
}

function onSameEdge(first: RoadPoint, second: RoadPoint): boolean {
  return (first.a === second.a && first.b === second.b) || (first.a === second.b && first.b === second.a);
}

function withoutNearRepeats(points: readonly Point[]): Point[] {
  const kept: Point[] = [];
  for (const [x, z] of points) {
    const last = kept.at(-1);
    if (!last || planeLength(x - last[0], z - last[1]) > mergeDistance) kept.push([x, z]);
  }
  return kept;
}
