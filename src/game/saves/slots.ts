// The four farm slots: their keys and names, and what makes a stored farm or farm list acceptable.
import type { FarmList, SaveRecord } from "../../api/save";
import { isFiniteNumber, isRecord } from "../../core/json";
import { type SaveStore, savedAtOf } from "./save-store";

export const farmSlots = [1, 2, 3, 4] as const;
export const farmListKey = "quenmarl-v013-farms";
/** In the short-lived storage: the slot to open after a reload. */
export const nextSlotKey = "quenmarl-go";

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

export function readFarm(store: SaveStore, slot: number): Promise<SaveRecord | null> {
  return store.read(slotKey(slot), validateSaveRecord);
}

/** The list has no time of its own, and a rename changes none: on a tie the file wins, which is never too full. */
export function readFarmList(store: SaveStore): Promise<FarmList | null> {
  const newest = (list: FarmList) => Math.max(0, ...Object.values(list.meta).map(savedAtOf));
  return store.read(farmListKey, validateFarmList, (file, browser) => newest(file) >= newest(browser));
}

export function validateFarmList(value: object): FarmList {
  if (!isFarmList(value)) throw new Error("The farm list is damaged. The farms themselves are kept separately.");
  return value;
}

export function validateSaveRecord(value: object): SaveRecord {
  if (!isRecord(value)) throw new Error("The save is not a farm.");
  if (!hasRequiredData(value)) throw new Error("The farm is missing required data.");
  if (value.edits !== undefined && !isEditList(value.edits)) {
    throw new Error("The saved building changes are incomplete.");
  }
  // Owners forgive a missing section, so one of the wrong kind would be dropped in silence and then saved over.
  const damaged = Object.entries(sectionShapes).find(([name, fits]) => value[name] != null && !fits(value[name]));
  if (damaged) throw new Error(`The saved section "${damaged[0]}" is damaged.`);
  return value;
}

const sectionShapes: Partial<Record<keyof SaveRecord, (section: unknown) => boolean>> = {
  sim: isRecord,
  farm: isRecord,
  notices: isRecord,
  nutrition: isRecord,
  roofs: Array.isArray,
  roofOverrides: Array.isArray,
  naturalTrees: Array.isArray,
  naturalTreeOverrides: Array.isArray,
  industrialShapes: isRecord,
  industrialOverrides: Array.isArray,
  generatedSurface: isRecord,
  inside: isRecord,
  gstate: (state) => isRecord(state) && Array.isArray(state.roads) && isRecord(state.lots),
  parked: Array.isArray,
  decayed: Array.isArray,
  truck: isRecord,
  boat: isRecord,
  drops: Array.isArray,
};

function isFarmList(value: object): value is FarmList {
  return isRecord(value) && isRecord(value.meta) && Object.values(value.meta).every(isRecord);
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
