// Ways along the open roads and the time they take. Every commute and delivery asks for one, so routes are cached by
// the whole metres of their ends. All that is kept here belongs to one open edge list and goes when that list does.

import { inRect, type Path, type Point, planeLength, projectOnSegment } from "../geometry";
import { secondsPerGameHour } from "../time";
import { buildEdgeTree, type EdgeTree, nearestInEdgeTree, type RoadPoint } from "./edge-tree";
import type { RoadEdge } from "./road-curves";
import {
  allRoadNodes,
  inTownZone,
  isParkRoadClosed,
  openRoadEdges,
  openRoadSpeed,
  parkRoad,
  roadNodePoint,
  townRoadSpeed,
} from "./roads";
import { parksideWay } from "./shore-ways";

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
  /** By start, and then by end. */
  routes: Map<MetreKey, Map<MetreKey, readonly Point[]>>;
  stops: Map<MetreKey, Stop>;
}

/** A point at which routes begin or end. A few hundred doors make thousands of routes, so each is looked into once. */
interface Stop {
  x: number;
  z: number;
  road: RoadPoint;
  /** From the first route that begins here. */
  search?: Search;
}

/** Every node's distance from the nearest start, and the node before it on that way (-1 for none). */
interface Search {
  distances: Float64Array;
  previous: Int16Array;
}

type MetreKey = number | string;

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
  return cheapestPath(searchFrom(starts), goals);
}

function cheapestPath({ distances, previous }: Search, goals: readonly PathEnd[]): string[] {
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
  const start = metreKey(x0, z0);
  const end = metreKey(x1, z1);
  let route = routes.get(start)?.get(end);
  if (!route) {
    route = routeBetween(stopAt(x0, z0), stopAt(x1, z1));
    routes.set(start, (routes.get(start) ?? new Map()).set(end, route));
  }
  return route;
}

/** The game hours that it takes to drive a path; `base` is the time for setting off and parking. */
export function roadTravelTime(path: Path, base = 0.2): number {
  let seconds = 0;
  for (let i = 1; i < path.length; i++) {
    const x = path[i - 1][0];
    const z = path[i - 1][1];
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

function stopAt(x: number, z: number): Stop {
  const { stops } = openNetwork();
  const key = metreKey(x, z);
  let stop = stops.get(key);
  if (stop?.x !== x || stop.z !== z) {
    stop = { x, z, road: nearestRoadPoint(x, z) };
    stops.set(key, stop);
  }
  return stop;
}

function routeBetween(from: Stop, to: Stop): Point[] {
  const { road: on } = from;
  const { road: off } = to;
  from.search ??= searchFrom(pathEnds(from));
  const nodes = onSameEdge(on, off) ? [] : cheapestPath(from.search, pathEnds(to));
  return withoutNearRepeats([
    [from.x, from.z],
    joinsRoad(from, nodes[0]),
    ...nodes.map(roadNodePoint),
    joinsRoad(to, nodes[nodes.length - 1]),
    [to.x, to.z],
  ]);
}

function pathEnds(stop: Stop): PathEnd[] {
  const [node] = parkRoad;
  const ends = edgeEnds(stop.road);
  return isAcrossParkRoad(stop) ? [...ends, { node, cost: distanceToNode(...parksideWay.gate, node) }] : ends;
}

/** Where somebody comes onto the road who goes by this node first, or leaves it after the last one. */
function joinsRoad(stop: Stop, node: string | undefined): Point {
  const [x, z] = node === parkRoad[0] && isAcrossParkRoad(stop) ? parksideWay.gate : [stop.road.x, stop.road.z];
  return [x, z];
}

/** The house that closed the road has one half of it before its door, and the other behind it. */
function isAcrossParkRoad({ x, z }: Stop): boolean {
  return isParkRoadClosed() && inRect(parksideWay.shore, x, z);
}

/** Names a point's whole metres. Within the valley that takes no text, which would cost more than the look-up. */
function metreKey(x: number, z: number): MetreKey {
  const fits = x > -1 && x < 4096 && z > -1 && z < 4096;
  return fits ? (x << 12) | z : `${Math.trunc(x)},${Math.trunc(z)}`;
}

function openNetwork(): Network {
  const edges = openRoadEdges();
  if (network?.edges !== edges)
    network = { edges, tree: buildEdgeTree(edges), links: linksOf(edges), routes: new Map(), stops: new Map() };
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

function searchFrom(starts: readonly PathEnd[]): Search {
  const { links } = openNetwork();
  const distances = new Float64Array(nodeNames.length).fill(Infinity);
  const previous = new Int16Array(nodeNames.length).fill(-1);
  const frontier: number[] = [];
  const reach = (node: number, distance: number, from: number) => {
    if (!(distance < distances[node])) return;
    if (distances[node] === Infinity) frontier.push(node);
    distances[node] = distance;
    previous[node] = from;
  };
  for (const { node, cost } of starts) {
    const number = nodeNumbers.get(node);
    if (number !== undefined) reach(number, cost, -1);
  }
  while (frontier.length > 0) {
    const at = takeNearest(frontier, distances);
    for (const { to, length } of links[at]) reach(to, distances[at] + length, at);
  }
  return { distances, previous };
}

/** The frontier is a dozen nodes or so, too few for a heap. Of equals, the lowest number wins. */
function takeNearest(frontier: number[], distances: Float64Array): number {
  let best = 0;
  for (let index = 1; index < frontier.length; index++) {
    const lead = distances[frontier[best]] - distances[frontier[index]];
    if (lead > 0 || (lead === 0 && frontier[index] < frontier[best])) best = index;
  }
  const nearest = frontier[best];
  frontier[best] = frontier[frontier.length - 1];
  frontier.pop();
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

/** The points are not copied: tens of thousands of routes share those of the road's nodes. */
function withoutNearRepeats(points: readonly Point[]): Point[] {
  const kept: Point[] = [];
  for (const point of points) {
    const last = kept.at(-1);
    if (!last || planeLength(point[0] - last[0], point[1] - last[1]) > mergeDistance) kept.push(point);
  }
  return kept;
}
