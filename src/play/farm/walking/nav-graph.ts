// Where the field hands can walk: every place to stand that is reached, breadth first, from the farm gate. It asks the
// player's own collision test, so a hand goes wherever the player could. The search runs in slices, by `grow`.
import type { FarmApi } from "../../../api/farm";
import type { Spot } from "../../../api/field-work";
import { blockIds } from "../../../core/blocks/registry";
import { cardinalSteps, grownRect, inRect, type Rect } from "../../../core/geometry";
import { worldDims } from "../../../core/valley/dimensions";
import { farmLayout } from "../../../core/valley/layout";
import { roadNodePoint } from "../../../core/valley/roads";
import { bodyBlocked, type Obstacles } from "../../../core/world/body-collision";
import { surfaceHeightUnder } from "../../../core/world/surface";
import type { World } from "../../../core/world/world";
import { type Ground, OpenGround } from "./open-ground";

/** A place to stand: a whole column, and the height of the feet. */
export interface NavNode extends Spot {
  /** It stands on the smooth ground. */
  natural: boolean;
  /** The node that it was reached from, and the steps from the gate. */
  parent: NavNode | null;
  depth: number;
}

export type WalkedFarm = Pick<FarmApi, "world" | "fieldColliders">;

/** Its lists are replaced and not pushed to: a push would reserve 17 places in each of 20,000 columns. */
interface Column {
  ground: Ground;
  nodes: readonly NavNode[];
  /** The heights at which the collision test found no place to stand, so that the next neighbour need not ask. */
  refused: readonly number[];
}

const none: readonly never[] = [];

/** The heights of a next column that are tried, relative to this one. */
export const stepHeights: readonly number[] = [0, 0.5, -0.5, 1, -1];

const mostNodes = 60_000;
/** Columns that the graph reaches beyond the farm's land. */
const margin = 8;
/** A walker follows the smooth ground as long as it lies within this many metres of them. */
const groundReach = 1.25;
const probeSpacing = 0.15;
/** A body is tested this far above its feet for room, and this far below for something to stand on. */
const clearance = 0.001;
const footing = 0.015;
/**
 * The size of a slice, about two milliseconds' worth; a collision test or a node counts 1. It is counted and not
 * timed, so that the hands' day is the same on every machine.
 */
const sliceWork = 2500;
/** The first slices are smaller, for they may run before the engine has compiled this code. */
const slicesToFullSize = 12;

export function navBounds(world: World): Rect {
  const { x0, z0, x1, z1 } = grownRect(farmLayout.bounds, margin);
  return { x0: Math.max(0, x0), z0: Math.max(0, z0), x1: Math.min(world.W, x1), z1: Math.min(world.D, z1) };
}

export class FarmNav {
  /** In the order in which they were found. */
  readonly nodes: NavNode[] = [];
  /** At the farm gate. */
  readonly start: NavNode | null = null;
  readonly bounds: Rect;
  /** The search stopped at its limit of nodes. */
  truncated = false;

  private readonly obstacles: Obstacles;
  private readonly open: OpenGround;
  private readonly columns: (Column | undefined)[];
  /** Nodes whose neighbours have been tried. */
  private expanded = 0;
  private slices = 0;
  private work = 0;

  constructor(farm: WalkedFarm) {
    const { world } = farm;
    this.obstacles = { world, colliders: farm.fieldColliders, ignoreDoors: true };
    this.bounds = navBounds(world);
    const { x0, z0, x1, z1 } = this.bounds;
    this.open = new OpenGround(this.obstacles, this.bounds);
    this.columns = new Array((x1 - x0) * (z1 - z0)).fill(undefined);

    const [x, z] = roadNodePoint("farm_gate");
    const gate = this.columnAt(x, z);
    const y = [gate.ground.height, ...heightsFromGroundLevel(world)].find(
      (height) => height !== null && this.standable(gate, x, height, z),
    );
    if (typeof y === "number") this.start = this.addNode(gate, x, y, z, null);
  }

  get complete(): boolean {
    return this.expanded === this.nodes.length;
  }

  /** Searches on for one slice. */
  grow(work = sliceWork * Math.min(1, (this.slices + 1) / slicesToFullSize)): void {
    this.slices++;
    this.work = 0;
    while (!this.complete && this.work < work) {
      const node = this.nodes[this.expanded++];
      this.work++;
      for (const step of cardinalSteps) this.tryColumn(node, node.x + step[0], node.z + step[1]);
    }
  }

  nodesIn(x: number, z: number): readonly NavNode[] {
    return (inRect(this.bounds, x, z) && this.columns[this.indexOf(x, z)]?.nodes) || none;
  }

  at(x: number, y: number, z: number): NavNode | null {
    return this.nodesIn(x, z).find((node) => node.y === y) ?? null;
  }

  /** Whether a body gets from a node to one in the next column. */
  joined(from: NavNode, to: NavNode): boolean {
    // There may be room all the way up a wall.
    const isStep = Math.abs(to.y - from.y) <= groundReach;
    return isStep && this.joins(from, this.columnAt(to.x, to.z).ground, to.x, to.y, to.z);
  }

  /** Whether whoever stands there has wet feet. */
  isWet({ x, y, z }: NavNode): boolean {
    return this.obstacles.world.get(x, Math.floor(y + footing), z) === blockIds.water;
  }

  /** Whether a body has room with its feet here. */
  clear(x: number, y: number, z: number): boolean {
    return !this.blocked(x, y + clearance, z);
  }

  /** Whether a body has room all along a straight line, lifted over the smooth ground where that rises into it. */
  segment(from: Spot, to: Spot): boolean {
    const dx = to.x - from.x;
    const dy = to.y - from.y;
    const dz = to.z - from.z;
    const samples = Math.max(1, Math.ceil(Math.sqrt(dx * dx + dy * dy + dz * dz) / probeSpacing));
    for (let sample = 0; sample <= samples; sample++) {
      const x = from.x + (dx * sample) / samples;
      const y = from.y + (dy * sample) / samples;
      const z = from.z + (dz * sample) / samples;
      const ground = surfaceHeightUnder(this.obstacles.world, x, z);
      if (!this.clear(x, ground !== null && ground > y && ground - y <= groundReach ? ground : y, z)) return false;
    }
    return true;
  }

  /** Whether a body gets from one point to another: up first, then across, then down. */
  edge(from: Spot, to: Spot): boolean {
    const y = Math.max(from.y, to.y);
    const aboveFrom = { x: from.x, y, z: from.z };
    const aboveTo = { x: to.x, y, z: to.z };
    // The level stretch has already tested both of its ends.
    return (
      this.segment(aboveFrom, aboveTo) &&
      (from.y === y || this.segment(from, aboveFrom)) &&
      (to.y === y || this.segment(aboveTo, to))
    );
  }

  private tryColumn(from: NavNode, x: number, z: number): void {
    if (!inRect(this.bounds, x, z)) return;
    const column = this.columnAt(x, z);
    const { height } = column.ground;
    if (height !== null && Math.abs(height - from.y) <= groundReach) this.tryPlace(from, column, x, height, z);
    for (const rise of stepHeights) this.tryPlace(from, column, x, Math.round(2 * (from.y + rise)) / 2, z);
  }

  private tryPlace(from: NavNode, column: Column, x: number, y: number, z: number): void {
    for (const node of column.nodes) if (node.y === y) return;
    if (!this.standable(column, x, y, z) || !this.joins(from, column.ground, x, y, z)) return;
    if (this.nodes.length < mostNodes) this.addNode(column, x, y, z, from);
    else this.truncated = true;
  }

  private standable(column: Column, x: number, y: number, z: number): boolean {
    const { height, openTo } = column.ground;
    if (y < 1 || y >= this.obstacles.world.H - 1) return false;
    if (height !== null) {
      // The same allowance for rounding as the collision test makes.
      const surface = height - 1e-5;
      if (y + clearance < surface) return false;
      if (y <= openTo) return y - footing < surface;
    }
    if (column.refused.includes(y)) return false;
    if (this.blocked(x + 0.5, y - footing, z + 0.5) && this.clear(x + 0.5, y, z + 0.5)) return true;
    column.refused = column.refused.concat(y);
    return false;
  }

  private joins(from: NavNode, ground: Ground, x: number, y: number, z: number): boolean {
    const here = this.columnAt(from.x, from.z).ground;
    const highest = Math.max(here.peak, ground.peak, from.y, y);
    const isOpenAndGentle =
      highest <= Math.min(here.openTo, ground.openTo) && highest - Math.min(from.y, y) <= groundReach;
    return isOpenAndGentle || this.edge({ x: from.x + 0.5, y: from.y, z: from.z + 0.5 }, { x: x + 0.5, y, z: z + 0.5 });
  }

  private addNode(column: Column, x: number, y: number, z: number, parent: NavNode | null): NavNode {
    const node = { x, y, z, natural: y === column.ground.height, parent, depth: parent ? parent.depth + 1 : 0 };
    column.nodes = column.nodes === none ? [node] : [...column.nodes, node];
    this.nodes.push(node);
    return node;
  }

  private blocked(x: number, y: number, z: number): boolean {
    this.work++;
    return bodyBlocked(this.obstacles, x, y, z);
  }

  private columnAt(x: number, z: number): Column {
    const index = this.indexOf(x, z);
    const column = this.columns[index] ?? { ground: this.open.groundAt(x, z), nodes: none, refused: none };
    this.columns[index] = column;
    return column;
  }

  private indexOf(x: number, z: number): number {
    const { x0, z0, x1 } = this.bounds;
    return x - x0 + (x1 - x0) * (z - z0);
  }
}

/** The valley floor first, then one lower and one higher in turn. */
function heightsFromGroundLevel(world: World): number[] {
  const level = worldDims.GROUND + 1;
  const heights = [level];
  for (let away = 1; away < world.H; away++) heights.push(level - away, level + away);
  return heights;
}
