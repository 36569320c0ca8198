// The way of a dog walk or a jog: from the door to the sidewalk, and along it as straight on as the streets allow.
import type { Outing } from "../../../api/people";
import { type Path, type Point, pathLength, planeLength } from "../../../core/geometry";
import { pairHashU32 } from "../../../core/hash";
import { lerp } from "../../../core/math";
import { secondsPerGameHour } from "../../../core/time";
import type { RoadEdge } from "../../../core/valley/road-curves";
import { openRoadEdges, roadNodePoint, roadWidth } from "../../../core/valley/roads";
import { nearestRoadPoint } from "../../../core/valley/routing";
import { lowestBy } from "../../../sim/kernel/helpers";
import { wayFrom } from "../../street/shore-ways";
import { derived } from "../layouts/derived";

export interface Route {
  pts: Path;
  len: number;
}

/** Metres along the streets before turning back. */
const outingRouteLength = { dog: 34, jog: 52 };
const farthestRoad = 30;
const sidewalkOffset = roadWidth / 2 + 0.9;

/** The neighbours of each node, in the order of the edges. */
const roadGraph = derived((edges: readonly RoadEdge[]) => {
  const neighbours = new Map<string, string[]>();
  const link = (from: string, to: string) => neighbours.set(from, [...(neighbours.get(from) ?? []), to]);
  for (const [a, b] of edges) {
    link(a, b);
    link(b, a);
  }
  return neighbours;
});

export function planRoute(citizenId: number, kind: Outing["kind"], start: Readonly<Point>): Route | null {
  const way = wayFrom(start);
  const road = nearestRoadPoint(...(way?.gate ?? start));
  if (road.d2 >= farthestRoad ** 2) return null;
  const [from, toward] = pairHashU32(citizenId, 71) % 2 === 1 ? [road.a, road.b] : [road.b, road.a];
  const centreLine = followRoad([road.x, road.z], from, toward, outingRouteLength[kind]);
  if (centreLine.length < 2) return null;
  const pts = way ? [start, way.turn, ...onSidewalk(centreLine, way.turn)] : [start, ...onSidewalk(centreLine, start)];
  return { pts, len: pathLength(pts) };
}

function followRoad(start: Point, firstFrom: string, firstToward: string, metres: number): Point[] {
  const points = [start];
  let [here, from, toward, remaining] = [start, firstFrom, firstToward, metres];
  for (let leg = 0; leg < 12 && remaining > 0.5; leg++) {
    const node = roadNodePoint(toward);
    const distance = planeLength(node[0] - here[0], node[1] - here[1]);
    if (distance >= remaining) {
      points.push([lerp(here[0], node[0], remaining / distance), lerp(here[1], node[1], remaining / distance)]);
      break;
    }
    if (distance > 0.3) {
      points.push(node);
      remaining -= distance;
    }
    const heading = headingOf(roadNodePoint(from), node);
    const onward = (roadGraph(openRoadEdges()).get(toward) ?? []).filter((name) => name !== from);
    const next = lowestBy(onward, (name) => -Math.cos(headingOf(node, roadNodePoint(name)) - heading));
    if (next === undefined) break;
    [here, from, toward] = [node, toward, next];
  }
  return points;
}

/** The line moved to the side of the road on which `home` lies, with mitred corners. */
function onSidewalk(line: readonly Point[], home: Readonly<Point>): Point[] {
  const normals = line.slice(1).map((to, leg): Point => {
    const heading = headingOf(line[leg], to);
    return [Math.cos(heading), -Math.sin(heading)];
  });
  const side = Math.sign((home[0] - line[0][0]) * normals[0][0] + (home[1] - line[0][1]) * normals[0][1]) || 1;
  return line.map(([x, z], index) => {
    const before = normals[Math.max(0, index - 1)];
    const after = normals[Math.min(normals.length - 1, index)];
    const length = planeLength(before[0] + after[0], before[1] + after[1]) || 1;
    const dx = (before[0] + after[0]) / length;
    const dz = (before[1] + after[1]) / length;
    const offset = (side * sidewalkOffset) / Math.max(0.5, dx * before[0] + dz * before[1]);
    return [x + dx * offset, z + dz * offset];
  });
}

function headingOf(from: Readonly<Point>, to: Readonly<Point>): number {
  return Math.atan2(to[0] - from[0], to[1] - from[1]);
}

/** The least pace, in metres a game hour. */
const outingPace = { dog: 51, jog: 102 };

/** In metres a street second, for whoever is late. */
const fastestRun = 5;
const catchingUp = 1.6;

/** Where the timetable has somebody: out, a pause at the far end, and back, all within the outing's time. */
export function outingProgress({ kind, t0, t1 }: Outing, length: number, hours: number) {
  const pace = Math.max(outingPace[kind], (2 * length) / (0.92 * (t1 - t0)));
  const elapsed = Math.max(0, hours - t0);
  const oneWay = length / pace;
  const turnsBack = oneWay + Math.max(0, t1 - t0 - 2 * oneWay);
  const back = elapsed >= turnsBack;
  const metres = back ? Math.max(0, length - (elapsed - turnsBack) * pace) : Math.min(length, elapsed * pace);
  const speed = Math.min(fastestRun, (catchingUp * pace) / secondsPerGameHour);
  return { metres, speed, back, standing: back ? metres <= 0.02 : elapsed >= oneWay };
}
