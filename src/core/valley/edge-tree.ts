// A tree of bounding boxes over road edges, for finding the nearest point of the roads without measuring every edge.

import { type Point, pathBounds, projectOnSegment, type Rect, type SegmentPoint } from "../geometry";
import type { RoadEdge } from "./road-curves";
import { roadNodePoint } from "./roads";

/** A point on the edge from node `a` to node `b`. */
export interface RoadPoint extends SegmentPoint {
  a: string;
  b: string;
}

interface EdgeItem {
  edge: RoadEdge;
  from: Point;
  to: Point;
  /** The edge's place in its list. Of two equally near edges the earlier wins. */
  order: number;
}

export type EdgeTree = { box: Rect; items: EdgeItem[] } | { box: Rect; left: EdgeTree; right: EdgeTree };

const leafSize = 6;

export function buildEdgeTree(edges: readonly RoadEdge[]): EdgeTree {
  return branch(
    edges.map((edge, order) => ({ edge, from: roadNodePoint(edge[0]), to: roadNodePoint(edge[1]), order })),
  );
}

/** The point of the tree's edges that lies nearest to a finite point. */
export function nearestInEdgeTree(tree: EdgeTree, x: number, z: number): RoadPoint {
  let best: RoadPoint = { x, z, t: 0, d2: Infinity, a: "", b: "" };
  let bestOrder = Infinity;

  const visit = (node: EdgeTree): void => {
    if (boxDistanceSquared(node.box, x, z) > best.d2) return;
    if ("items" in node) {
      for (const { edge, from, to, order } of node.items) {
        const point = projectOnSegment(x, z, from[0], from[1], to[0], to[1]);
        if (point.d2 > best.d2 || (point.d2 === best.d2 && order > bestOrder)) continue;
        best = { ...point, a: edge[0], b: edge[1] };
        bestOrder = order;
      }
      return;
    }
    const leftFirst = boxDistanceSquared(node.left.box, x, z) <= boxDistanceSquared(node.right.box, x, z);
    visit(leftFirst ? node.left : node.right);
    visit(leftFirst ? node.right : node.left);
  };
  visit(tree);
  return best;
}

function branch(items: EdgeItem[]): EdgeTree {
  const box = pathBounds(items.flatMap((item) => [item.from, item.to]));
  if (items.length <= leafSize) return { box, items };
  const axis = box.x1 - box.x0 >= box.z1 - box.z0 ? 0 : 1;
  const centre = (item: EdgeItem) => item.from[axis] + item.to[axis];
  items.sort((a, b) => centre(a) - centre(b) || a.order - b.order);
  const half = items.length >> 1;
  return { box, left: branch(items.slice(0, half)), right: branch(items.slice(half)) };
}

function boxDistanceSquared(box: Rect, x: number, z: number): number {
  return Math.max(box.x0 - x, 0, x - box.x1) ** 2 + Math.max(box.z0 - z, 0, z - box.z1) ** 2;
}
