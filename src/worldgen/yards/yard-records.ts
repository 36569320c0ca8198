// Keeping, finding and undoing yard plans. A plan is the only entry of its home's list in the world's parked map.

import type { Point } from "../../core/geometry";
import { fieldsOf, isFiniteNumber, isRecord } from "../../core/json";
import { roundTo } from "../../core/math";
import { type ParkedRecord, yardKeyPrefix } from "../../core/world/records";
import type { World } from "../../core/world/world";
import type { WorldWriter } from "../../core/world/writer";
import type { YardPlan } from "./yard-plan";

type YardStore = Pick<World, "parked">;

/** Columns of a yard, each as `yardColumnKey` gives it. */
export interface YardCellSets {
  porch: Set<number>;
  block: Set<number>;
}

const cellSets = new WeakMap<YardPlan, YardCellSets>();

/** Rounds a finished plan, which keeps saves small, and stores it. */
export function storeYard(world: YardStore, plan: YardPlan): YardPlan {
  roundDeep(plan);
  world.parked.set(yardKeyPrefix + plan.id, [plan]);
  return plan;
}

export function yardRecord(world: YardStore, lotId: string): YardPlan | null {
  const record = world.parked.get(yardKeyPrefix + lotId)?.[0];
  return isYardPlan(record) ? record : null;
}

/** What comes from a save may be anything, and whoever draws a yard or sits down in it counts on all this. */
export function isSoundYard(record: unknown): boolean {
  const { props, beds, boxes, leaves, snow, placed = [], spots, block = [], porch } = fieldsOf(record);
  const { cells = [] } = fieldsOf(porch);
  const { sit, garden, rake, shovel, chat, play } = fieldsOf(spots);
  return (
    Array.isArray(props) &&
    props.every((prop) => isRecord(prop) && [prop.x, prop.y, prop.z, prop.yaw].every(isFiniteNumber)) &&
    areRows(beds, 3) &&
    beds.every(([, , , plant]) => typeof plant === "string") &&
    [leaves, snow].every((list) => areRows(list, 3)) &&
    [boxes, sit, garden, rake, shovel, chat, play].every((list) => areRows(list, 4)) &&
    areRows(placed, 5) &&
    [block, cells].every((list) => areRows(list, 2))
  );
}

export function yardColumnKey(x: number, z: number): number {
  return x * 4096 + z;
}

/** The porch floor and the blocked columns of a home, for people who walk there; null without a yard. */
export function yardCellSets(world: YardStore, lotId: string): YardCellSets | null {
  const plan = yardRecord(world, lotId);
  if (!plan) return null;
  const sets = cellSets.get(plan) ?? { porch: columnSet(plan.porch?.cells), block: columnSet(plan.block) };
  cellSets.set(plan, sets);
  return sets;
}

/** Puts back what a yard wrote, except where somebody has changed it since, and forgets the yard. */
export function undoYard(world: YardStore, writer: Pick<WorldWriter, "get" | "gset">, lotId: string): void {
  const placed = yardRecord(world, lotId)?.placed ?? [];
  // Last write first: a cell can be written twice, as where a mailbox takes the place of a fence post.
  for (const [x, y, z, block, previous] of [...placed].reverse()) {
    if (writer.get(x, y, z) === block) writer.gset(x, y, z, previous);
  }
  world.parked.delete(yardKeyPrefix + lotId);
}

/** Rounds every number in nested lists and records to 3 decimals, in place. */
function roundDeep(value: unknown): void {
  const rounded = (item: unknown): unknown => {
    if (typeof item === "number") return roundTo(item, 3);
    roundDeep(item);
    return item;
  };
  if (Array.isArray(value)) for (let i = 0; i < value.length; i++) value[i] = rounded(value[i]);
  else if (isRecord(value)) for (const key of Object.keys(value)) value[key] = rounded(value[key]);
}

/** Whether it is a list of lists that each begin with so many numbers. */
function areRows(list: unknown, numbers: number): list is unknown[][] {
  const isRow = (row: unknown) =>
    Array.isArray(row) && row.length >= numbers && row.slice(0, numbers).every(isFiniteNumber);
  return Array.isArray(list) && list.every(isRow);
}

function isYardPlan(record: ParkedRecord | undefined): record is YardPlan {
  return Boolean(record?.yard);
}

function columnSet(columns: readonly Point[] = []): Set<number> {
  return new Set(columns.map(([x, z]) => yardColumnKey(x, z)));
}
