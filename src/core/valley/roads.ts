// The road graph: named nodes joined by straight edges. Part of it is always open; the rest comes in groups that open
// as the town grows. The open set is the only thing here that changes, and the town, which saves it, hands it in.

import { inRect, type Point, type Rect } from "../geometry";
import { valleyPoint, valleyRect } from "./dimensions";
import { namedAreas } from "./layout";
import { type RoadEdge, resampleRoad } from "./road-curves";
import {
  alwaysOpenEdges,
  baseLotNodes,
  baseNodes,
  eastfieldNodes,
  mountainTrack,
  northHighway,
  roadGroups,
  spurNodes,
  type WindingRoad,
  westPass,
} from "./road-plan";

/** In metres. */
export const roadWidth = 5;

/** Metres a second, on town streets and on all other roads. */
export const townRoadSpeed = 7.5;
export const openRoadSpeed = 20;

/** Where roads count as town streets: the centre, the industrial strip, the shores and the harbour. */
export const townZones: readonly Rect[] = [
  valleyRect(180, 96, 304, 268),
  valleyRect(304, 84, 384, 348),
  namedAreas.shores,
  namedAreas.harbor,
];

export function inTownZone(x: number, z: number): boolean {
  for (const zone of townZones) if (inRect(zone, x, z)) return true;
  return false;
}

const mainGraph = buildMainGraph();
const lotGraph = buildLotGraph(mainGraph.nodes);

/** The nodes of the roads that are always open. */
export const roadNodes: ReadonlyMap<string, Point> = mainGraph.nodes;
/** The edges that are always open. */
export const roadEdges: readonly RoadEdge[] = mainGraph.edges;
/** The road's y at the nodes of the mountain roads. */
export const roadNodeHeights: ReadonlyMap<string, number> = mainGraph.heights;

/** The nodes that only road groups use. */
const lotRoadNodes: ReadonlyMap<string, Point> = lotGraph.nodes;
/** The road's y at the far end of each wild road. */
export const wildRoadNodeHeights: ReadonlyMap<string, number> = lotGraph.heights;
/** The edges of each road group. */
export const areaRoads: ReadonlyMap<string, readonly RoadEdge[]> = lotGraph.groups;

/** Edges that join a group to the graph for routing alone: nobody paints them. */
// biome-ignore format: table
const areaLinks: ReadonlyMap<string, readonly RoadEdge[]> = new Map<string, RoadEdge[]>([
  ["lakeshore", [["lk_1", "lk_x"], ["lk_x", "lk_2"], ["lk_s1", "lk_x"], ["lk_x", "lk_s2"]]],
]);

/** The always-open road across which the plan puts Parkside Commons. Its first node lies on the town's side. */
export const parkRoad: RoadEdge = ["park_gate", "vr_1"];

export type WildRoadKind = "track" | "drive" | "lane";

/** How the road of a wild group is painted. */
export const wildRoadKinds: ReadonlyMap<string, WildRoadKind> = new Map([
  ["tamarack", "track"],
  ["ridgecrest", "drive"],
  ["hallc", "track"],
  ["oldmine", "track"],
  ["ski", "lane"],
]);

export const allRoadNodes: ReadonlyMap<string, Point> = new Map([...roadNodes, ...lotRoadNodes]);

/** A node's point. It is shared: copy it before changing it. */
export function roadNode(name: string): Point | undefined {
  return allRoadNodes.get(name);
}

/** The point of a node that the graph itself names, in an edge or a path. Any other name throws. */
export function roadNodePoint(name: string): Point {
  const point = allRoadNodes.get(name);
  if (!point) throw new Error(`There is no road node "${name}".`);
  return point;
}

let openSet = new Set<string>();
let isParkRoadOpen = true;
let openEdges: readonly RoadEdge[] | undefined;

/**
 * Opens exactly these road groups and tells whether that changed anything. The same names in another order do not. The
 * road past the park is open too, unless something stands on it.
 */
export function setOpenAreas(groups?: readonly string[] | null, opensParkRoad = true): boolean {
  const wanted = new Set(groups);
  const sameGroups = wanted.size === openSet.size && [...wanted].every((group) => openSet.has(group));
  if (sameGroups && opensParkRoad === isParkRoadOpen) return false;
  if (!sameGroups) openSet = wanted;
  isParkRoadOpen = opensParkRoad;
  openEdges = undefined;
  return true;
}

export function isParkRoadClosed(): boolean {
  return !isParkRoadOpen;
}

export function openAreas(): string[] {
  return [...openSet];
}

/**
 * The always-open edges, then those of each open group; an edge that two groups share is there twice. It is the same
 * list until the open set changes, which is how caches built on it know that they are stale.
 */
export function openRoadEdges(): readonly RoadEdge[] {
  openEdges ??= [
    ...(isParkRoadOpen ? roadEdges : roadEdges.filter(([a, b]) => a !== parkRoad[0] || b !== parkRoad[1])),
    ...openAreas().flatMap((group) => [...(areaRoads.get(group) ?? []), ...(areaLinks.get(group) ?? [])]),
  ];
  return openEdges;
}

/** A function that lays winding roads into a table of nodes and one of heights. */
function roadLayer(nodes: Map<string, Point>, heights: Map<string, number>, exists: (name: string) => boolean) {
  return (road: WindingRoad): RoadEdge[] =>
    resampleRoad(road.prefix, road.wayPoints, road.spacing, exists, (name, x, z, height) => {
      nodes.set(name, [x, z]);
      if (height !== undefined) heights.set(name, height);
    });
}

function buildMainGraph() {
  const nodes = new Map(baseNodes.map(([name, x, z]) => [name, valleyPoint(x, z)]));
  const heights = new Map<string, number>();
  nodes.set("tr_j", [328, 626]);
  // The exits do not count as existing, so the passes move them out to the edges of the world.
  const lay = roadLayer(nodes, heights, (name) => name === "east_jct" || name === "tr_j" || heights.has(name));
  const edges = alwaysOpenEdges(lay(mountainTrack), lay(westPass), lay(northHighway));
  return { nodes, heights, edges };
}

function buildLotGraph(mainNodes: ReadonlyMap<string, Point>) {
  const nodes = new Map(baseLotNodes.map(([name, x, z]) => [name, valleyPoint(x, z)]));
  const heights = new Map<string, number>();
  for (const [name, x, z] of spurNodes) nodes.set(name, [x, z]);
  const groups = new Map(roadGroups(roadLayer(nodes, heights, (name) => nodes.has(name) || mainNodes.has(name))));
  for (const [name, x, z] of eastfieldNodes) nodes.set(name, [x, z]);
  return { nodes, heights, groups };
}
