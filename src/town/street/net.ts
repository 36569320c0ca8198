// The street's network: the signals that stand, and the lanes and foot paths worked out on it so far. A vehicle is
// tied to its lane, so the network is replaced only when the roads or the signals really change.

import type { FootPath } from "../../api/street";
import { blockIds } from "../../core/blocks/registry";
import type { Path, Point } from "../../core/geometry";
import type { RoadEdge } from "../../core/valley/road-curves";
import { openRoadEdges } from "../../core/valley/roads";
import type { World } from "../../core/world/world";
import { streetBlock } from "./ground";
import type { Intersection } from "./junctions";
import { findJunctions } from "./junctions";
import type { StreetLane } from "./lanes";
import { RoadGrid } from "./road-grid";

export class StreetNet {
  readonly sigs: readonly Intersection[];
  private readonly sigAt: ReadonlyMap<string, Intersection>;
  /** A car and a truck may drive the same route, each at its own offset. */
  readonly lanes = new WeakMap<Path, StreetLane[]>();
  readonly paths = new WeakMap<Path, FootPath>();
  readonly infos = new WeakMap<Path, FootPath>();

  constructor(
    private readonly world: World,
    private readonly edges = openRoadEdges(),
    readonly roads = new RoadGrid(edges),
    private readonly junctions = findJunctions(edges),
  ) {
    this.sigs = junctions.filter((junction) => hasSidewalks(world, junction));
    this.sigAt = new Map(this.sigs.map((junction) => [pointKey(junction.p), junction]));
  }

  /** The signalled junction that stands exactly at a point of a route. */
  signalAt(point: Point): Intersection | undefined {
    return this.sigAt.get(pointKey(point));
  }

  isOf(world: World, edges: readonly RoadEdge[]): boolean {
    return this.world === world && this.edges === edges;
  }

  /** This network, unless digging or paving has taken a signal away or brought one back. */
  afterEdit(): StreetNet {
    const { world, junctions, sigs } = this;
    const same = junctions.every((junction) => hasSidewalks(world, junction) === sigs.includes(junction));
    return same ? this : new StreetNet(world, this.edges, this.roads, junctions);
  }
}

function hasSidewalks(world: World, { corners }: Intersection): boolean {
  let paved = 0;
  for (const { p } of corners) if (streetBlock(world, p[0], p[1]) === blockIds.sidewalk) paved++;
  return paved >= 2;
}

function pointKey([x, z]: Point): string {
  return `${x},${z}`;
}
