// What a yard must share its ground with: other homes, other buildings and roads. All of it comes from the valley's
// plan, whether built yet or not, so that a yard never lies where the town will one day want to build or pave.

import { grownRect, projectOnSegment, type Rect, rectsOverlap, type SegmentPoint } from "../../core/geometry";
import { fixedBuildings } from "../../core/valley/buildings";
import { type LotUse, lotDefs } from "../../core/valley/lots";
import { areaRoads, roadEdges, roadNode } from "../../core/valley/roads";
import { type HomeSite, lotKey } from "./porch-frame";

export type RoadSegment = readonly [x0: number, z0: number, x1: number, z1: number];

export interface Neighbour extends Rect {
  id: string;
}

export interface Surroundings {
  homes: Neighbour[];
  others: Neighbour[];
  roads: RoadSegment[];
}

/** A yard reaches at most this many metres beyond its lot. */
export const yardReach = 9;

const homeUses: readonly LotUse[] = ["home", "trailer", "townhouse", "cabin"];

const placeReach = yardReach + 10;
const roadReach = 25;

let wholeValley: Surroundings | undefined;

/** The places and roads near enough to a home to matter to its yard. */
export function surroundingsOf(home: HomeSite): Surroundings {
  wholeValley ??= { ...listPlaces(), roads: roadSegmentList() };
  const placeArea = grownRect(home, placeReach);
  const roadArea = grownRect(home, roadReach);
  const isNear = (place: Neighbour) => place.id !== lotKey(home) && rectsOverlap(place, placeArea);
  return {
    homes: wholeValley.homes.filter(isNear),
    others: wholeValley.others.filter(isNear),
    roads: wholeValley.roads.filter((road) => rectsOverlap(boundsOf(road), roadArea)),
  };
}

/** The point of any of the roads' centre lines that lies nearest to (x, z); infinitely far without a road. */
export function nearestOnRoads(roads: readonly RoadSegment[], x: number, z: number): SegmentPoint {
  let nearest: SegmentPoint = { x, z, t: 0, d2: Infinity };
  for (const road of roads) {
    const point = projectOnSegment(x, z, road[0], road[1], road[2], road[3]);
    if (point.d2 < nearest.d2) nearest = point;
  }
  return nearest;
}

/** Every edge of the road graph, open or not. */
export function roadSegmentList(): RoadSegment[] {
  return [roadEdges, ...areaRoads.values()].flat().flatMap(([fromName, toName]): RoadSegment[] => {
    const from = roadNode(fromName);
    const to = roadNode(toName);
    return from && to ? [[...from, ...to]] : [];
  });
}

function listPlaces(): Pick<Surroundings, "homes" | "others"> {
  const homes: Neighbour[] = [];
  const others: Neighbour[] = [];
  for (const building of fixedBuildings) (building.type === "home" ? homes : others).push(building);
  for (const lot of lotDefs) (lot.uses.some((use) => homeUses.includes(use)) ? homes : others).push(lot);
  return { homes, others };
}

function boundsOf([x0, z0, x1, z1]: RoadSegment): Rect {
  return { x0: Math.min(x0, x1), z0: Math.min(z0, z1), x1: Math.max(x0, x1), z1: Math.max(z0, z1) };
}
