// Chooses each room's interior style (wallpaper, floor, ceiling) and marks it in the world.
// The choice depends only on the building's id and corner, so a rebuilt lot looks as it did.

import { fnv1a } from "../../core/hash";
import { homeStyles, type StyleKey, styleIndex } from "../../core/interior-styles";
import { airColumns } from "./air-columns";
import { furnitureBlocks } from "./block-sets";
import { detectBuildingRooms } from "./detect";
import { assignRoomKinds, isUpstairs, type RoomKind, type RoomPlan, roomPlans } from "./plans";
import { cellX, cellZ, type DetectedRoom, type FurnishTarget, type RoomBuilding } from "./room";

type Styles = readonly StyleKey[];

/** The styles open to a room: those of its variant, else those of its building's use, else the usual ones. */
interface StyleRule {
  byVariant?: Record<string, Styles>;
  byUse?: Record<string, Styles>;
  usual: Styles;
}

const livingRoom: StyleRule = {
  byUse: { trailer: ["home_shiplap", "home_teal", "home_butter"], mansion: ["home_plum", "home_trellis", "home_rose"] },
  usual: homeStyles,
};
const storeRoom: StyleRule = { byUse: { lighthouse: ["home_shiplap"] }, usual: ["warehouse"] };

const styleRules: Record<RoomKind, StyleRule> = {
  home: livingRoom,
  farmhouse: livingRoom,
  bedroom: {
    byUse: {
      motel: ["motel"],
      hotel: ["hotel"],
      lodge: ["lodge"],
      campground: ["cabin"],
      firestation: ["home_pine"],
      mansion: ["home_plum", "home_rose", "home_trellis", "home_blue"],
    },
    usual: homeStyles,
  },
  lobby: { usual: ["lobby"] },
  civic: { usual: ["council"] },
  civicHall: { usual: ["council"] },
  library: { usual: ["library"] },
  chapel: { usual: ["chapel"] },
  boss: { usual: ["boss"] },
  school: { usual: ["school"] },
  clinic: { usual: ["clinic"] },
  lab: { usual: ["lab"] },
  datacenter: { usual: ["datacenter"] },
  industrial: { usual: ["industrial"] },
  garage: { usual: ["garage"] },
  nursery: { usual: ["nursery"] },
  office: {
    byUse: {
      harbormaster: ["harbor"],
      charters: ["harbor"],
      townhall: ["office_warm"],
      newspaper: ["office_warm"],
      dealership: ["office_warm"],
      police: ["office_warm"],
    },
    usual: ["office"],
  },
  warehouse: storeRoom,
  storage: storeRoom,
  shop: {
    byVariant: {
      grocery: ["grocery"],
      electronics: ["electronics"],
      hardware: ["hardware"],
      feed: ["hardware"],
      outdoors: ["outfitter"],
    },
    byUse: { pharmacy: ["pharmacy"], baittackle: ["tackle"], surfshop: ["surf"] },
    usual: ["shop"],
  },
  food: {
    byVariant: { bar: ["bar"], lodge: ["lodge"] },
    byUse: { diner: ["diner"], restaurant: ["bistro"], seafood: ["seafood"], icecream: ["icecream"] },
    usual: ["cafe"],
  },
};

/** Added to the seed upstairs, so that a two-storey home shows two styles. */
const upstairsSeedShift = 5;

/** The style id of a room. `seed` picks among the styles where several would do. */
export function chooseInteriorStyle(
  use: string,
  kind: RoomKind,
  variant: string | undefined,
  seed: number,
  buildingId?: string,
): number {
  if (buildingId === "farmhouse" || use === "farmhouse") return styleIndex.farmhouse;
  if (buildingId === "neighbour") return styleIndex.vezeze;
  const rule = styleRules[kind];
  const styles = stylesUnder(rule.byVariant, variant) ?? stylesUnder(rule.byUse, use) ?? rule.usual;
  return styleIndex[styles[seed % styles.length]];
}

/** The text from which every interior choice of a building is seeded. */
export function buildingSeedText(building: RoomBuilding): string {
  return `${building.id ?? ""}:${building.x0},${building.z0}`;
}

/** The seed of a building's style choices. */
export function styleSeed(building: RoomBuilding): number {
  return fnv1a(buildingSeedText(building)) >>> 3;
}

/** Marks the styles of a building's rooms without furnishing them; nothing for a use without a room plan. */
export function markBuildingStyles(target: FurnishTarget, building: RoomBuilding, use: string, floorY: number): void {
  const plan = roomPlans.get(use);
  if (plan) markRoomStyles(target, building, use, floorY, plan);
}

/** Marks every room of a building with the style of its role in the plan. Furniture may already stand. */
export function markRoomStyles(
  target: FurnishTarget,
  building: RoomBuilding,
  use: string,
  floorY: number,
  plan: RoomPlan,
): void {
  if (!target.markInside) return;
  const rooms = detectBuildingRooms(target, building, floorY, furnitureBlocks);
  const roles = assignRoomKinds(rooms, building, plan);
  rooms.forEach((room, index) => {
    const { kind, variant } = roles[index];
    const seed = styleSeed(building) + (isUpstairs(room, rooms) ? upstairsSeedShift : 0);
    markCells(target, room, room.cells, chooseInteriorStyle(use, kind, variant, seed, building.id), building.id);
  });
}

/** Marks cells of a room from floor to ceiling. Marks with an owner are saved, and cleared with the building. */
export function markCells(
  target: FurnishTarget,
  room: DetectedRoom,
  cells: readonly number[],
  style: number,
  owner: string | undefined,
): void {
  for (const [cell, { foot, ceiling }] of airColumns(target, room, cells)) {
    target.markInside?.(room.x0 + cellX(room, cell), foot, ceiling - 1, room.z0 + cellZ(room, cell), style, owner);
  }
}

function stylesUnder(table: Record<string, Styles> | undefined, key: string | undefined): Styles | undefined {
  return table && key !== undefined && Object.hasOwn(table, key) ? table[key] : undefined;
}
