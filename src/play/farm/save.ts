// The farm's section of a save: plain JSON, with maps as lists and drifting numbers rounded.
// The blocks themselves come back with the world's edits.
import type { Cell, Chest, Cow, FarmTile, ItemCounts, OrchardTree } from "../../api/farm";
import { onlyTools } from "../../core/items/registry";
import { isFiniteNumber, isRecord, jsonCopy } from "../../core/json";
import { finiteOr, roundTo } from "../../core/math";
import { flowerColorNames, isCrop } from "./crops";
import { type FarmState, tileKey } from "./farm-state";
import { migrateWorkJobs } from "./field-work/work-state";
import { readHouseholdTags, readLarder } from "./larder-save";
import { newStandPlan } from "./stand-plan";
import { newCounts, totalUnits } from "./stores";
import { newTile } from "./tiles";

export type FarmSave = ReturnType<typeof serializeFarm>;

/**
 * Key names and the order within rows are what restoreFarm and its readers expect, so a change
 * here needs its match there.
 */
export function serializeFarm(farm: FarmState) {
  // An empty chest is left out unless it belongs to a household, whose notes must last even when
  // nothing is in it.
  const chests = [...farm.chests.values()].filter((chest) => chest.home || totalUnits(chest.items) > 0);
  return jsonCopy({
    fieldCursor: farm.fieldCursor,
    workJobs: farm.workJobs,
    tiles: [...farm.tiles.values()].map(tileRow),
    orchard: [...farm.orchard.values()],
    saplingKind: farm.saplingKind,
    saplings: [...farm.saplings.values()].map(({ x, y, z, growth }) => [x, y, z, roundTo(growth, 3)]),
    sprinklers: [...farm.sprinklers.values()].map(({ x, y, z }) => [x, y, z]),
    cows: farm.cows,
    inv: farm.inv,
    bag: farm.bag,
    can: farm.can,
    mask: farm.mask,
    trough: farm.trough,
    treesPlanted: farm.treesPlanted,
    dugUp: farm.dugUp,
    stats: farm.stats,
    nextCowId: farm.nextCowId,
    seedKind: farm.seedKind,
    fences: [...farm.fences],
    heat: farm.heat,
    prize: farm.prize,
    handCrops: farm.handCrops,
    standPlan: farm.standPlan,
    chests: chests.map(chestRow),
    larder: farm.larder,
  });
}

/** For a newly made farm: what the record lacks keeps its first value. Throws when the record is damaged. */
export function restoreFarm(farm: FarmState, section: unknown): void {
  if (!isRecord(section)) throw damaged("record");
  const saved = jsonCopy(section);
  // Land goes first, and the readers throw as they meet damage. A failure further down therefore
  // leaves a farm that is partly filled and not fit to be played.
  restoreLand(farm, saved);
  restoreHoldings(farm, saved);

  farm.workJobs = migrateWorkJobs(saved.workJobs);
  // Not part of the save, so it starts empty beside the restored jobs.
  farm._workNavigation = null;
  // Forced to a whole number from 0 up: 3.7 becomes 3, and -2 or a missing value becomes 0.
  farm.fieldCursor = Math.max(0, Math.floor(finiteOr(saved.fieldCursor)));
  farm.handCrops = Object.fromEntries(entriesOf(saved.handCrops, "crop plan", (crop) => typeof crop === "string"));
  const plan = readRecord(saved.standPlan, "stand plan");
  // The defaults go in first and the saved counts over them, so a plan that lacks an item still
  // has a figure for it.
  const { keep, buy } = newStandPlan();
  farm.standPlan = { keep: newCounts(keep, readCounts(plan.keep)), buy: newCounts(buy, readCounts(plan.buy)) };
  farm.stats = { ...farm.stats, ...readCounts(saved.stats) };
  farm.heat = finiteOr(saved.heat);
  farm.larder = readLarder(saved.larder);
}

function restoreLand(farm: FarmState, saved: Record<string, unknown>): void {
  // Tiles, saplings and sprinklers must be present, and a save without them is refused. The lists
  // read with an empty fallback, such as orchard and chests, may be missing.
  refillColumns(farm.tiles, readRows(saved.tiles, "tiles", readTile));
  refillColumns(farm.orchard, readList(saved.orchard ?? [], "orchard", isPlaced).map(readAppleTree));
  refillColumns(
    farm.saplings,
    readRows(saved.saplings, "saplings", (cell, [growth]) => ({ ...cell, growth: finiteOr(growth) })),
  );
  refillColumns(
    farm.sprinklers,
    readRows(saved.sprinklers, "sprinklers", (cell) => cell),
  );

  farm.chests.clear();
  for (const chest of readRows(saved.chests ?? [], "chests", readChest)) {
    // Keyed by the full cell, height included, so chests may stand above one another. Tiles, trees
    // and sprinklers are keyed by column and have room for one entry in each.
    farm.chests.set(farm.world.idx(chest.x, chest.y, chest.z), chest);
  }
  farm.fences.clear();
  for (const cell of readList(saved.fences ?? [], "fences", isFiniteNumber)) farm.fences.add(cell);

  farm.cows = readList(saved.cows ?? [], "cows", isCow);
  farm.nextCowId = finiteOr(saved.nextCowId, farm.nextCowId);
  farm.trough = finiteOr(saved.trough, farm.trough);
  farm.treesPlanted = finiteOr(saved.treesPlanted, farm.treesPlanted);
  farm.dugUp = Math.max(0, finiteOr(saved.dugUp));
}

function restoreHoldings(farm: FarmState, saved: Record<string, unknown>): void {
  // Laid over the starting goods: a saved 0 replaces the 24 wheat seeds, while an item the save
  // does not name keeps its first count.
  Object.assign(farm.inv, readGoods(saved.inv));
  // They could once be sold.
  for (const tool of onlyTools) farm.inv[tool] ||= 1;
  Object.assign(farm.bag, readGoods(saved.bag));
  // Replaced, not merged, so units without a saved mark are plain ones.
  farm.prize = readCounts(saved.prize);
  farm.can = finiteOr(saved.can, farm.can);
  const mask = readRecord(saved.mask, "mask");
  farm.mask = { owned: Boolean(mask.owned), filter: finiteOr(mask.filter) };
  // A crop name that is not known falls back to wheat, so that the seed slot points at a real
  // crop.
  farm.seedKind = isCrop(saved.seedKind) ? saved.seedKind : "wheat";
  farm.saplingKind = saved.saplingKind === "apple_sapling" ? "apple_sapling" : "sapling";
}

// biome-ignore format: one row
function tileRow(tile: FarmTile) {
  // Values are told apart by position alone. A new one belongs at the end, where rows from older
  // saves simply lack it and readTile can give it a default.
  return [
    tile.x, tile.y, tile.z, roundTo(tile.moist, 3), tile.crop, roundTo(tile.growth, 4), roundTo(tile.health, 3),
    tile.fert, tile.lastCrop, roundTo(tile.cs, 4), roundTo(tile.cn, 4), tile.giant, tile.color,
  ];
}

/**
 * Mends where it can: values after the position take a default when missing or of the wrong kind.
 * A row that ends after crop "wheat" and growth 0.3 gets health 1, fert 0 and lastCrop "wheat".
 */
function readTile({ x, y, z }: Cell, row: unknown[]): FarmTile {
  const [moist, crop, growth, health, fert, lastCrop, cs, cn, giant, color] = row;
  // With no earlier crop noted, the one now standing counts as the last.
  const grewLast = lastCrop ?? crop;
  return {
    ...newTile(x, y, z, finiteOr(moist)),
    crop: isCrop(crop) ? crop : null,
    growth: finiteOr(growth),
    health: finiteOr(health, 1),
    fert: fert ? 1 : 0,
    lastCrop: typeof grewLast === "string" ? grewLast : null,
    cs: finiteOr(cs),
    cn: finiteOr(cn),
    giant: finiteOr(giant),
    color: flowerColorNames.find((name) => name === color) ?? (crop === "flower" ? "red" : null),
  };
}

function chestRow({ x, y, z, items, ownItems, prize, home, day, shop, taken = 0, where, whereDay }: Chest) {
  // Where a chest has ownItems, those are what is saved, and readChest brings them back as its
  // items.
  const row = [x, y, z, ownItems ?? items, prize];
  // The household notes are a sixth value, present just for chests with a home.
  return home ? [...row, { home, day, shop, taken: roundTo(taken, 2), where, whereDay }] : row;
}

function readChest(cell: Cell, [items, prize, household]: unknown[]): Chest {
  // Position and goods come after the household tags and so cannot be overwritten by them.
  return { ...readHouseholdTags(household), ...cell, items: readGoods(items), prize: readCounts(prize) };
}

function readAppleTree(saved: Cell & Record<string, unknown>): OrchardTree {
  const { x, y, z, growth, picked, fert } = saved;
  // Missing apples mean none, but a damaged point among them fails the whole load.
  const apples = readRows(saved.apples ?? [], "apples", (point) => [point.x, point.y, point.z] as const);
  return { x, y, z, growth: finiteOr(growth), picked: finiteOr(picked), fert: finiteOr(fert), apples };
}

/**
 * Stricter than the tile reader: nothing is given a default, so one cow that lacks a number makes
 * readList refuse the herd.
 */
function isCow(value: unknown): value is Cow {
  if (!isPlaced(value) || typeof value.name !== "string") return false;
  const { id, age, hunger, health, yaw, tx, tz, wait, phase, moving, tint } = value;
  const isColour = Array.isArray(tint) && tint.length === 3 && tint.every(isFiniteNumber);
  return isColour && [id, age, hunger, health, yaw, tx, tz, wait, phase, moving].every(isFiniteNumber);
}

function isPlaced(value: unknown): value is Cell & Record<string, unknown> {
  return isRecord(value) && [value.x, value.y, value.z].every(isFiniteNumber);
}

/** Reads a list of rows that each begin with x, y and z. */
function readRows<Entry>(list: unknown, what: string, read: (cell: Cell, rest: unknown[]) => Entry): Entry[] {
  return readList(list, what, Array.isArray).map(([x, y, z, ...rest]) => {
    const cell = { x, y, z };
    // A row with fewer than three values ends here too, as its missing coordinates are undefined.
    if (!isPlaced(cell)) throw damaged(what);
    return read(cell, rest);
  });
}

function readList<Entry>(list: unknown, what: string, isEntry: (entry: unknown) => entry is Entry): Entry[] {
  // All or nothing: one wrong entry rejects the list, while an empty list passes.
  if (!Array.isArray(list) || !list.every(isEntry)) throw damaged(what);
  return list;
}

/** Empty when it is missing. */
function readRecord(saved: unknown, what: string): Record<string, unknown> {
  // Null counts as missing too, but another kind of value, such as a number, is damage.
  const record = saved ?? {};
  if (!isRecord(record)) throw damaged(what);
  return record;
}

/** Whole units: an older farm may hold a part of one, which can be neither used nor sold. */
function readGoods(saved: unknown): ItemCounts {
  const goods = readCounts(saved);
  // 2.7 units become 2. Values that are not finite numbers have already thrown in readCounts.
  for (const item in goods) goods[item] = Math.floor(finiteOr(goods[item]));
  return goods;
}

function readCounts(saved: unknown): ItemCounts {
  return newCounts(Object.fromEntries(entriesOf(saved, "goods", isFiniteNumber)));
}

function entriesOf<Value>(
  saved: unknown,
  what: string,
  isValue: (value: unknown) => value is Value,
): [string, Value][] {
  return Object.entries(readRecord(saved, what)).map(([key, value]) => {
    if (!isValue(value)) throw damaged(what);
    return [key, value];
  });
}

function refillColumns<Entry extends Cell>(columns: Map<number, Entry>, entries: Entry[]): void {
  // Emptied in place, so whoever holds the map sees the restored entries. Of two entries in one
  // column, the later wins.
  columns.clear();
  for (const entry of entries) columns.set(tileKey(entry.x, entry.z), entry);
}

function damaged(what: string): Error {
  return new Error(`The saved farm's ${what} could not be read.`);
}
