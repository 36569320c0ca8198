// What the rooms of a building are for. Each use has a plan of up to three roles: the ground-floor room nearest
// the door, the other ground-floor rooms, and the rooms upstairs. A use without a plan gets no interior at all.

import { type DetectedRoom, distanceToCells, type RoomBuilding } from "./room";

// biome-ignore format: table
export type RoomKind =
  | "home" | "bedroom" | "farmhouse" | "lobby" | "office" | "civic" | "civicHall" | "shop" | "food" | "boss"
  | "datacenter" | "industrial" | "warehouse" | "clinic" | "school" | "library" | "chapel" | "garage" | "lab"
  | "nursery" | "storage";

/** A room's kind picks its recipe and its style; the variant flavours both. */
export interface RoomRole {
  kind: RoomKind;
  variant?: string;
}

/** One to three roles; a missing one falls back to the one before it. */
export type RoomPlan = readonly RoomRole[];

// biome-ignore format: table
const usesByPlan: [plan: (RoomKind | RoomRole)[], uses: string[]][] = [
  [["home"], ["home", "townhouse"]],
  [["home", "bedroom", "bedroom"], ["mansion"]],
  [["bedroom"], ["trailer", "motel", "campground"]],
  [["farmhouse"], ["farmhouse"]],
  [["lobby", "home", "home"], ["apartment"]],
  [["lobby", "bedroom", "bedroom"], ["hotel"]],
  [[{ kind: "food", variant: "lodge" }, "bedroom", "bedroom"], ["lodge"]],
  [["office"], ["office", "officepark", "newspaper", "harbormaster", "charters", "trashco", "dealership"]],
  [["office", "office"], ["police"]],
  [["office", "warehouse"], ["installer"]],
  [["office", "industrial"], ["lumen", "westridge"]],
  [["office", "lab", "lab"], ["research"]],
  [["civic", "office", "office"], ["townhall"]],
  [["library"], ["library"]],
  [["school"], ["school"]],
  [["clinic"], ["clinic"]],
  [["chapel"], ["funeral"]],
  [["garage", "bedroom", "bedroom"], ["firestation"]],
  [[{ kind: "shop", variant: "grocery" }], ["supermarket", "grocery", "gas", "fishmarket"]],
  [[{ kind: "shop", variant: "electronics" }], ["electronics"]],
  [[{ kind: "shop", variant: "hardware" }], ["hardware"]],
  [[{ kind: "shop", variant: "feed" }], ["feedstore"]],
  [[{ kind: "shop", variant: "outdoors" }], ["huntstore"]],
  [["shop"], ["pharmacy", "surfshop", "baittackle", "stripmall"]],
  [["nursery"], ["nursery"]],
  [["food"], ["diner", "restaurant", "cafe", "bakery", "seafood", "icecream"]],
  [[{ kind: "food", variant: "bar" }], ["bar"]],
  [[{ kind: "food", variant: "bar" }, { kind: "industrial", variant: "brewery" }], ["brewery"]],
  [["datacenter", "boss"], ["datacenter"]],
  [["industrial"], ["factory", "lumbermill", "cement", "battery"]],
  [["industrial", "boss"], ["powerplant"]],
  [[{ kind: "industrial", variant: "brewery" }], ["chemical"]],
  [[{ kind: "industrial", variant: "cannery" }], ["cannery"]],
  [["storage"], ["lighthouse"]],
  [["warehouse"], ["recycling"]],
  [[{ kind: "warehouse", variant: "ice" }], ["icehouse"]],
];

/** The room plan of each building use. */
export const roomPlans: ReadonlyMap<string, RoomPlan> = new Map(
  usesByPlan.flatMap(([roles, uses]) => {
    const plan = roles.map((role) => (typeof role === "string" ? { kind: role } : role));
    return uses.map((use) => [use, plan] as const);
  }),
);

/** In buildings of these uses a large "home" room is divided into flats. */
export const apartmentSplitUses: ReadonlySet<string> = new Set(["apartment"]);

/** Whether a room lies above the ground floor. `rooms` come lowest first; one step up is still the ground floor. */
export function isUpstairs(room: DetectedRoom, rooms: readonly DetectedRoom[]): boolean {
  return room.y > rooms[0].y + 1;
}

/** The role of each room, in the rooms' order. */
export function assignRoomKinds(rooms: readonly DetectedRoom[], building: RoomBuilding, plan: RoomPlan): RoomRole[] {
  const [front, groundFloor = front, upstairs = groundFloor] = plan;
  const [doorX, doorZ] = building.door ?? [building.x0, building.z0];
  let frontRoom: DetectedRoom | undefined;
  let least = Infinity;
  for (const room of rooms) {
    if (isUpstairs(room, rooms)) continue;
    const distance = distanceToCells(room, [...room.entries, room.cells[0]], doorX - room.x0, doorZ - room.z0);
    if (distance < least) {
      least = distance;
      frontRoom = room;
    }
  }
  return rooms.map((room) => {
    if (room === frontRoom) return front;
    return isUpstairs(room, rooms) ? upstairs : groundFloor;
  });
}
