// What the axe and the pickaxe can break: how long a block takes, which tool it wants and what it drops.
// Tree trunks are not here, because felling is the axe's own work.

import { type BlockName, blockIds } from "../blocks/registry";
import type { ItemId } from "./item-table";

export interface BreakInfo {
  /** Seconds of steady work with the right, plain tool. */
  t: number;
  tool: "pick" | "axe";
  /** Null drops nothing. */
  drop: ItemId | null;
  /** How many drop, both ends included. */
  n: readonly [min: number, max: number];
  /** May be broken anywhere; a built block only on the player's own land. */
  natural: boolean;
  /** Drops clay instead when water touches a side or the top. */
  soil?: boolean;
}

type BreakRow = [block: BlockName, info: BreakInfo];
type BreakFields = Partial<Omit<BreakInfo, "drop">>;

/** Blocks that share one drop. */
function dropping(drop: ItemId | null, blocks: BlockName[], fields: BreakFields): BreakRow[] {
  return blocks.map((block) => [block, { t: 0.45, tool: "pick", drop, n: [1, 1], natural: false, ...fields }]);
}

/** Blocks that each drop the item of their own name. */
function droppingThemselves(blocks: (BlockName & ItemId)[], fields: BreakFields): BreakRow[] {
  return blocks.flatMap((block) => dropping(block, [block], fields));
}

// biome-ignore format: table
const breakRows: BreakRow[][] = [
  dropping("dirt", ["grass", "dirt", "coarse_dirt", "podzol", "dry_grass", "sawdust", "ash"], { natural: true, soil: true }),
  dropping("clay", ["mud"], { natural: true }),
  dropping("sand", ["sand", "wet_sand", "shells"], { t: 0.4, natural: true }),
  droppingThemselves(["gravel"], { t: 0.4, natural: true, soil: true }),
  droppingThemselves(["snow"], { t: 0.35, natural: true }),
  dropping(null, ["ice"], { t: 0.7, natural: true }),
  droppingThemselves(["clay"], { t: 0.5, natural: true }),
  droppingThemselves(["stone", "mossy_stone"], { t: 1, natural: true }),
  droppingThemselves(["basalt"], { t: 1.2, natural: true }),
  droppingThemselves(["terra_red", "terra_orange", "terra_brown", "terra_tan", "terra_white"], { t: 1, natural: true }),
  dropping("coal", ["coal_ore"], { t: 1.25, n: [1, 3], natural: true }),
  droppingThemselves(["copper_ore"], { t: 1.55, n: [1, 2], natural: true }),
  dropping("rare_earth", ["rare_earth_ore"], { t: 2, natural: true }),
  droppingThemselves(["coal"], { t: 1, n: [1, 2], natural: true }),
  dropping("leaves", ["leaves", "birch_leaves", "pine_leaves"], { t: 0.2, tool: "axe", natural: true }),
  dropping("sticks", ["beaver_dam"], { t: 0.6, tool: "axe", n: [2, 4], natural: true }),

  droppingThemselves(["cobble", "stone_brick"], { t: 1.1 }),
  dropping("brick", ["brick", "dark_brick"], { t: 1.1 }),
  dropping("concrete", ["concrete", "concrete_dark"], { t: 1.3 }),
  dropping("white_concrete", ["white_concrete", "red_concrete"], { t: 1.3 }),
  dropping("metal", ["metal", "metal_dark", "metal_rust"], { t: 1.5 }),
  droppingThemselves(["glass", "window"], { t: 0.35 }),
  droppingThemselves(["lamp"], { t: 0.4 }),
  dropping("planks", ["cedar"], { t: 0.7, tool: "axe" }),
  droppingThemselves(["planks", "red_planks", "white_planks", "blue_planks", "yellow_planks"], { t: 0.7, tool: "axe" }),
  droppingThemselves(["green_planks", "dark_planks", "teal_planks", "pink_planks", "drift_planks"], { t: 0.7, tool: "axe" }),
  droppingThemselves(["crate"], { t: 0.7, tool: "axe" }),
  dropping("logs", ["log_pile"], { t: 0.9, tool: "axe", n: [2, 3] }),
  droppingThemselves(["fence"], { t: 0.5, tool: "axe" }),
  dropping("planks", ["bench"], { t: 0.6, tool: "axe", n: [2, 2] }),
  droppingThemselves(["hay"], { t: 0.35, tool: "axe" }),
  droppingThemselves(["wool_red"], { t: 0.35 }),
  droppingThemselves(["roof_red", "roof_dark", "roof_blue"], { t: 0.8 }),
  droppingThemselves(["table", "chair", "bookshelf", "sofa", "shelf", "desk"], { t: 0.6, tool: "axe" }),
  droppingThemselves(["counter"], { t: 0.8 }),
  droppingThemselves(["stove"], { t: 0.9 }),
  droppingThemselves(["potted_plant"], { t: 0.2 }),
  droppingThemselves(["sink", "toilet"], { t: 0.9 }),
  droppingThemselves(["stairs"], { t: 0.6, tool: "axe" }),
  droppingThemselves(["workbench", "chest"], { t: 0.9, tool: "axe" }),
  droppingThemselves(["pantry"], { t: 0.8, tool: "axe" }),
  droppingThemselves(["furnace"], { t: 1.2 }),
];

/** By block id. */
export const breakTable: ReadonlyMap<number, BreakInfo> = new Map(
  breakRows.flat().map(([block, info]) => [blockIds[block], info]),
);

/** Null for a block that the tools do not break. */
export function breakInfoOf(blockId: number): BreakInfo | null {
  return breakTable.get(blockId) ?? null;
}

/** What the tools say, by block id, about the blocks that can never be broken. */
export const fixedBlockMessages: ReadonlyMap<number, string> = new Map([
  [blockIds.asphalt, "That's the county road."],
  [blockIds.road_line, "That's the county road."],
  [blockIds.sidewalk, "That's the town's sidewalk."],
  [blockIds.stand, "Your farm stand stays put."],
  [blockIds.bed, "The bed stays put."],
  [blockIds.trough, "The cows need their trough."],
  [blockIds.headstone, "Leave the dead in peace."],
]);
