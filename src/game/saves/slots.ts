// The four farm slots: their keys and names, and what makes a stored farm or farm list acceptable.

import type { FarmList, FarmSummary, SaveRecord } from "../../api/save";
import { farmListKey, lastStamp, savedAtOf } from "../../core/farm-list";
import { fieldsOf, isFiniteNumber, isRecord } from "../../core/json";
import { finiteOr } from "../../core/math";
import { yardKeyPrefix } from "../../core/world/records";
import { isSoundYard } from "../../worldgen/yards/yard-records";
import type { SaveStore } from "./save-store";

export const farmSlots = [1, 2, 3, 4] as const;
/** In the short-lived storage: the slot to open after a reload. */
export const nextSlotKey = "quenmarl-go";

export const saveVersion = 1;
export const newerVersionText = "This farm was saved by a newer version of the game.";

const defaultFarmNames = ["Willow Bend", "Maple Hollow", "Cedar Run", "Stony Brook"];
const longestFarmName = 32;

export function slotKey(slot: number): string {
  return slot === 1 ? "quenmarl-v009-save" : `quenmarl-v013-slot${slot}`;
}

export function defaultFarmName(slot: number): string {
  return defaultFarmNames[slot - 1];
}

export function tidyFarmName(typed: string): string {
  return typed.trim().slice(0, longestFarmName);
}

/** `listed` is what the list of farms remembers of it. */
export function readFarm(store: SaveStore, slot: number, listed?: FarmSummary): Promise<SaveRecord | null> {
  return store.read(slotKey(slot), validateSaveRecord, { lastSavedAt: savedAtOf(listed), isBehind });
}

/** A forgotten tab saves a farm as it was long ago. */
function isBehind(one: SaveRecord, other: SaveRecord): boolean {
  const [hours, otherHours] = [one, other].map(({ sim }) => finiteOr(fieldsOf(sim).t));
  return one.seed === other.seed && hours < otherHours;
}

/** The list has no time of its own, and a rename changes none: on a tie the file wins, which is never too full. */
export function readFarmList(store: SaveStore): Promise<FarmList | null> {
  return store.read(farmListKey, validateFarmList, { isLater: (one, other) => lastStamp(one) >= lastStamp(other) });
}

/** The time for a save or a deletion: later than all before it, also when the computer's clock was set back. */
export function nextStamp(farms: FarmList): number {
  return Math.max(Date.now(), lastStamp(farms) + 1);
}

export function validateFarmList(value: object): FarmList {
  if (!isFarmList(value)) throw new Error("The farm list is damaged. The farms themselves are kept separately.");
  return value;
}

export function validateSaveRecord(value: object): SaveRecord {
  if (!isRecord(value)) throw new Error("The save is not a farm.");
  if (finiteOr(value.v) > saveVersion) throw new Error(newerVersionText);
  if (!hasRequiredData(value)) throw new Error("The farm is missing required data.");
  if (value.edits !== undefined && !isEditList(value.edits)) {
    throw new Error("The saved building changes are incomplete.");
  }
  // Owners forgive a missing section, so one of the wrong kind would be dropped in silence and then saved over.
  const damaged = Object.entries(sectionShapes).find(([name, fits]) => value[name] != null && !fits(value[name]));
  if (damaged) throw new Error(`The saved section "${damaged[0]}" is damaged.`);
  return value;
}

/** Checked above, or a mere value, which start-up replaces when it is of the wrong kind. */
type PlainValue =
  | ("seed" | "player" | "edits")
  | ("v" | "savedAt" | "interiors" | "slot" | "homeLayout" | "farmStart")
  | ("greeted" | "questFocus" | "craftIntro");

const sectionShapes: Record<Exclude<keyof SaveRecord, PlainValue>, (section: unknown) => boolean> = {
  sim: isRecord,
  farm: isRecord,
  notices: isRecord,
  nutrition: isRecord,
  roofs: Array.isArray,
  roofOverrides: Array.isArray,
  naturalTrees: Array.isArray,
  naturalTreeOverrides: Array.isArray,
  industrialShapes: (shapes) => isRecord(shapes) && [shapes.plans, shapes.overrides].every(Array.isArray),
  industrialOverrides: Array.isArray,
  generatedSurface: (surface) =>
    isRecord(surface) && [surface.columns, surface.edits, surface.roads ?? []].every(Array.isArray),
  inside: (inside) => isRecord(inside) && Object.values(inside).every(Array.isArray),
  gstate: (state) => isRecord(state) && Array.isArray(state.roads) && isRecord(state.lots),
  parked: (parked) => Array.isArray(parked) && parked.every(hasSoundYard),
  decayed: Array.isArray,
  lotDoorways: Array.isArray,
  hotbar: Array.isArray,
  onboarding: isRecord,
  connections: isRecord,
  firstDay: isRecord,
  wildlife: isRecord,
  fishing: isRecord,
  forage: isRecord,
  winter: isRecord,
  hunting: isRecord,
  truck: (truck) => isRecord(truck) && isCounts(truck.cargo ?? {}),
  boat: isRecord,
  drops: (drops) => Array.isArray(drops) && drops.every(isStack),
};

function isCounts(value: unknown): boolean {
  return isRecord(value) && Object.values(value).every(isFiniteNumber);
}

/** The entry of a home's yard. What else stands on the lots is checked one by one as it is put back there. */
function hasSoundYard(entry: unknown): boolean {
  const [key, records] = Array.isArray(entry) ? entry : [];
  if (typeof key !== "string" || !key.startsWith(yardKeyPrefix)) return true;
  return Array.isArray(records) && records.every(isSoundYard);
}

/** An item, its count and its place. */
function isStack(row: unknown): boolean {
  return Array.isArray(row) && typeof row[0] === "string" && [1, 2, 3, 4].every((at) => isFiniteNumber(row[at]));
}

function isFarmList(value: object): value is FarmList {
  return (
    isRecord(value) &&
    isRecord(value.meta) &&
    Object.values(value.meta).every(isRecord) &&
    isRecord(value.deleted ?? {})
  );
}

function hasRequiredData(value: Record<string, unknown>): value is Record<string, unknown> & SaveRecord {
  const position = isRecord(value.player) ? value.player.pos : null;
  const placed = Array.isArray(position) && position.length === 3 && position.every(isFiniteNumber);
  return isFiniteNumber(value.seed) && Boolean(value.sim) && Boolean(value.farm) && placed;
}

function isEditList(edits: unknown): boolean {
  if (!Array.isArray(edits) || edits.length % 2 !== 0) return false;
  return edits.every((value, index) => Number.isInteger(value) && value >= 0 && (index % 2 === 0 || value <= 255));
}
