// Routes over the walking graph. Where the shortest way is not soon found, they follow the tree of the graph's own
// search, toward the gate and out again, which takes no search at all.
import type { Spot } from "../../../api/field-work";
import { type FarmNav, type NavNode, stepHeights } from "./nav-graph";
import { shortWay } from "./short-way";

const mostRouteNodes = 4096;

/** The sides of a block, in the order in which a hand prefers them. */
// biome-ignore format: table
const sides = [[0, 1], [1, 0], [0, -1], [-1, 0]] as const;

export function centreOf({ x, y, z }: NavNode): Spot {
  return { x: x + 0.5, y, z: z + 0.5 };
}

/** Where to stand beside a block. */
export function nodeBeside(graph: FarmNav, { x, y, z }: Spot): Spot | null {
  for (const [dx, dz] of sides) {
    for (const rise of stepHeights) {
      const node = graph.at(x + dx, y + rise, z + dz);
      if (node) return centreOf(node);
    }
  }
  return null;
}

/** The closest node, about a step up or down, that a walker at this point reaches straight along x or z. */
function nearestNavNode(graph: FarmNav, point: Spot): NavNode | null {
  const lowest = Math.floor(2 * point.y) / 2 - 1;
  const highest = Math.ceil(2 * point.y) / 2 + 1;
  let nearest: NavNode | null = null;
  let nearestDistance = Infinity;
  for (let dz = -1; dz <= 1; dz++) {
    for (let dx = -1; dx <= 1; dx++) {
      for (const node of graph.nodesIn(Math.floor(point.x) + dx, Math.floor(point.z) + dz)) {
        const centre = centreOf(node);
        if (node.y < lowest || node.y > highest || (centre.x !== point.x && centre.z !== point.z)) continue;
        const distance = Math.hypot(centre.x - point.x, centre.y - point.y, centre.z - point.z);
        if (distance >= nearestDistance || !graph.edge(point, centre)) continue;
        nearest = node;
        nearestDistance = distance;
      }
    }
  }
  return nearest;
}

/** The way-points from one point to another, without the first; null when there is no route. */
export function farmPath(graph: FarmNav, from: Spot, to: Spot): Spot[] | null {
  const first = nearestNavNode(graph, from);
  const last = nearestNavNode(graph, to);
  if (!first || !last || !graph.edge(centreOf(last), to)) return null;
  const nodes = shortWay(graph, first, last) ?? treePath(first, last);
  if (nodes.length > mostRouteNodes) return null;

  const wayPoints: Spot[] = [];
  let here = from;
  const goTo = (x: number, y: number, z: number) => {
    if (x === here.x && y === here.y && z === here.z) return;
    here = { x, y, z };
    wayPoints.push(here);
  };
  for (const { x, y, z } of [...nodes.map(centreOf), to]) {
    const level = Math.max(here.y, y);
    goTo(here.x, level, here.z);
    goTo(x, level, z);
    goTo(x, y, z);
  }
  return wayPoints;
}

/** Both ends climb toward the gate until they meet. */
function treePath(first: NavNode, last: NavNode): NavNode[] {
  const up: NavNode[] = [];
  const down: NavNode[] = [];
  let leaving = first;
  let arriving = last;
  while (leaving !== arriving) {
    if (leaving.parent && leaving.depth >= arriving.depth) {
      up.push(leaving);
      leaving = leaving.parent;
    } else {
      down.push(arriving);
      arriving = arriving.parent ?? leaving;
    }
  }
  return [...up, leaving, ...down.reverse()];
}
