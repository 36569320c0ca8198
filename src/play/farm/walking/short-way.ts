// The shortest way between two places of the walking graph, on dry ground. It is searched for along the graph's own
// edges, so it leads through no wall and over no fence.
import { cardinalSteps } from "../../../core/geometry";
import type { FarmNav, NavNode } from "./nav-graph";

/** Enough to find the way out of the field, through a gate and round the farmhouse to its door. */
const mostTried = 1000;

/** A place, and the one it was reached from. */
type Step = readonly [here: NavNode, from: NavNode | null];

/**
 * Null when none was found. Each step either nears the end or leads away from it, which makes the way two steps longer
 * than hoped. So there are only ever two lengths to keep apart, and on open ground the walker goes straight there.
 */
export function shortWay(graph: FarmNav, first: NavNode, last: NavNode): NavNode[] | null {
  const reachedFrom = new Map<NavNode, NavNode | null>();
  let promising: Step[] = [[first, null]];
  let longer: Step[] = [];
  while (reachedFrom.size < mostTried) {
    if (promising.length === 0) [promising, longer] = [longer, promising];
    const step = promising.pop();
    if (!step) return null;
    const [here, from] = step;
    if (reachedFrom.has(here)) continue;
    reachedFrom.set(here, from);
    if (here === last) return wayTo(last, reachedFrom);

    for (const [dx, dz] of cardinalSteps) {
      const nears = (last.x - here.x) * dx + (last.z - here.z) * dz > 0;
      for (const next of graph.nodesIn(here.x + dx, here.z + dz)) {
        if (reachedFrom.has(next) || graph.isWet(next) || !graph.joined(here, next)) continue;
        (nears ? promising : longer).push([next, here]);
      }
    }
  }
  return null;
}

function wayTo(last: NavNode, reachedFrom: ReadonlyMap<NavNode, NavNode | null>): NavNode[] {
  const way: NavNode[] = [];
  for (let here: NavNode | null | undefined = last; here; here = reachedFrom.get(here)) way.push(here);
  return way.reverse();
}
