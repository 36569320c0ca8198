// The buildings that every town starts with, their chimneys, and the sites of the public works.
// The tables are written in the valley frame. The order of the buildings numbers their ids and fixes the order in which
// they draw from the world's generator.

import type { Point, Rect } from "../geometry";
import { valleyPath, valleyPoint, valleyRect } from "./dimensions";
import { farmLayout } from "./layout";

// biome-ignore format: table
export type BuildingType =
  | "farmhouse" | "barn" | "home" | "apartment" | "townhall" | "office" | "supermarket" | "electronics" | "diner"
  | "clinic" | "restaurant" | "lumbermill" | "lumen" | "westridge" | "factory" | "datacenter" | "powerplant"
  | "lighthouse" | "harbormaster";

export interface FixedBuilding extends Rect {
  id: string;
  type: BuildingType;
  name: string;
  /** In cells. */
  height: number;
  /** The cell outside the footprint, in front of the entrance. */
  door: Point;
  /** Residents; absent on businesses. */
  capacity?: number;
  /** Workplaces; absent on homes and apartments. */
  jobs?: number;
  district?: "shores";
}

/** A building that is numbered when the list is complete, unless it has an id of its own. */
type BuildingPlan = Omit<FixedBuilding, "id"> & { id?: string };

const at = valleyPoint;
const over = valleyRect;

function business(
  type: BuildingType,
  name: string,
  rect: Rect,
  height: number,
  door: Point,
  jobs: number,
): BuildingPlan {
  return { id: type, type, name, ...rect, height, door, jobs };
}

function house(x0: number, z0: number, door: Point, name = "House"): BuildingPlan {
  return { type: "home", name, ...over(x0, z0, x0 + 8, z0 + 8), height: 6, door, capacity: 3 };
}

/** Two houses back to back: the one at `westX` opens to the west, the one at `eastX` to the east. */
function housePair(westX: number, eastX: number, z0: number): BuildingPlan[] {
  return [house(westX, z0, at(westX - 1, z0 + 4)), house(eastX, z0, at(eastX + 8, z0 + 4))];
}

function apartments(z0: number, z1: number): BuildingPlan {
  const door = at(287, Math.floor((z0 + z1) / 2));
  return { type: "apartment", name: "Apartments", ...over(289, z0, 300, z1), height: 18, door, capacity: 14 };
}

function numbered(plans: readonly BuildingPlan[]): FixedBuilding[] {
  let next = 0;
  return plans.map((plan) => ({ ...plan, id: plan.id ?? `${plan.type}_${next++}` }));
}

// biome-ignore format: table
const townPlans: readonly BuildingPlan[] = [
  { id: "farmhouse", type: "farmhouse", name: "Your Farmhouse", ...farmLayout.house, door: farmLayout.houseDoor, capacity: 0, jobs: 0 },
  { id: "barn", type: "barn", name: "Barn", ...farmLayout.barn, door: farmLayout.barnDoor, capacity: 0, jobs: 0 },
  { ...house(158, 212, at(162, 211), "Vezeze Cottage"), id: "neighbour", capacity: 1 },
  business("townhall", "Dazediraz Town Hall", over(252, 156, 276, 178), 14, at(264, 154), 10),
  business("office", "Dazediraz Offices & Bank", over(252, 184, 278, 201), 20, at(264, 202), 22),
  business("supermarket", "Harvest Market", over(209, 210, 231, 226), 7, at(220, 208), 12),
  business("electronics", "Circuit & Co. Electronics", over(233, 210, 241, 222), 6, at(237, 208), 4),
  business("diner", "Lakeside Diner", over(249, 210, 260, 220), 5, at(255, 208), 6),
  business("clinic", "Dazediraz Clinic", over(264, 210, 279, 225), 8, at(271, 208), 8),
  ...[155, 167, 179, 191, 229, 241].flatMap((z0) => housePair(208, 233, z0)),
  ...[229, 241].flatMap((z0) => housePair(248, 273, z0)),
  ...[156, 170, 184, 214, 228, 242].map((z0) => house(190, z0, at(201, z0 + 4))),
  apartments(152, 172), apartments(178, 198), apartments(212, 232), apartments(238, 256),
  business("restaurant", "The Copper Kettle", over(248, 262, 263, 274), 6, at(255, 261), 10),
  business("lumbermill", "Timberline Lumber", over(122, 96, 152, 128), 9, at(153, 112), 16),
  business("lumen", "Lumen Computing", over(404, 150, 468, 198), 14, at(436, 201), 60),
  business("westridge", "Westridge Minerals", over(62, 424, 84, 442), 8, at(67, 423), 30),
  business("factory", "Brightline Components", over(324, 112, 370, 152), 18, at(321, 132), 42),
  business("datacenter", "Cumulus Data", over(324, 166, 364, 198), 12, at(321, 182), 16),
  business("powerplant", "Halvorsen Coal & Power", over(324, 254, 350, 280), 22, at(321, 267), 28),
];

// biome-ignore format: table
const shorePlans: readonly BuildingPlan[] = [
  ...[538, 550, 562].map((z0) => house(638, z0, at(634, z0 + 4), "Beach house")),
  ...[556, 568, 580].map((x0) => house(x0, 634, at(x0 + 4, 631), "Beach house")),
  ...[476, 488].map((z0) => house(588, z0, at(598, z0 + 4))),
  { type: "apartment", name: "Surfside Condos", ...over(548, 504, 568, 526), height: 15, door: at(558, 528), capacity: 12 },
  business("lighthouse", "Gull Point Lighthouse", over(646, 468, 656, 478), 26, at(651, 479), 0),
  business("harbormaster", "Harbormaster", over(522, 612, 534, 624), 6, at(528, 626), 2),
];

export const fixedBuildings: readonly FixedBuilding[] = numbered([
  ...townPlans,
  ...shorePlans.map((plan): BuildingPlan => ({ ...plan, district: "shores" })),
]);

/** For ids that may name no building, such as a place id or one from a save. */
export const buildingById: ReadonlyMap<string, FixedBuilding> = new Map(
  fixedBuildings.map((building) => [building.id, building]),
);

/** The building of an id that the code itself names. A wrong id is a fault in that code, and throws. */
export function fixedBuilding(id: string): FixedBuilding {
  const building = buildingById.get(id);
  if (!building) throw new Error(`There is no fixed building "${id}".`);
  return building;
}

/** A room with its door on the west wall's line; `out` is the cell outside that door. */
export interface HomeInterior extends Rect {
  door: Point;
  out: Point;
}

/** The standard 8 x 8 room in a building's north-west corner. */
export function cornerRoom({ x0, z0 }: Rect): HomeInterior {
  return { x0: x0 + 1, z0: z0 + 1, x1: x0 + 9, z1: z0 + 9, door: [x0, z0 + 5], out: [x0 - 1, z0 + 5] };
}

/** The standard interior of a fixed building, or null for any other id. */
export function homeInterior(id: string): HomeInterior | null {
  const building = buildingById.get(id);
  return building ? cornerRoom(building) : null;
}

export interface TownProject extends Rect {
  /** The fixed building that runs it, or "government". */
  owner: string;
  label: string;
  turbines?: readonly Point[];
}

// biome-ignore format: table
const turbines = valleyPath([[214, 48], [244, 40], [274, 52], [300, 44], [230, 80], [262, 86], [292, 80]]);

// biome-ignore format: table
export const townProjects = {
  coal_expansion: { ...over(324, 300, 372, 344), owner: "powerplant", label: "Coal Plant Unit 2" },
  datacenter_expansion: { ...over(324, 212, 364, 238), owner: "datacenter", label: "Data Center Hall B" },
  factory_expansion: { ...over(324, 88, 370, 108), owner: "factory", label: "Factory Line 2" },
  solar_farm: { ...over(96, 280, 176, 330), owner: "government", label: "Community Solar Farm" },
  wind_farm: { ...over(196, 30, 310, 100), owner: "government", label: "Ridge Wind Farm", turbines },
  reforestation: { ...over(8, 128, 30, 272), owner: "government", label: "West Ridge Reforestation" },
  water_treatment: { ...over(300, 300, 318, 318), owner: "government", label: "Lake Water Treatment" },
} satisfies Record<string, TownProject>;

export type TownProjectKey = keyof typeof townProjects;

/** A chimney, a vent or a cooling tower. */
export interface SmokeEmitter {
  id: string;
  /** The fixed building that it belongs to. */
  owner: string;
  x: number;
  /** Where the smoke leaves: the top of the stack. */
  y: number;
  z: number;
  kind: "smoke" | "steam" | "chem";
  /** The base radius of a cooling tower. */
  r?: number;
  /** The public work that adds it once built; null when it is always there. */
  project: TownProjectKey | null;
}

function top(valleyX: number, y: number, valleyZ: number): { x: number; y: number; z: number } {
  const [x, z] = at(valleyX, valleyZ);
  return { x, y, z };
}

export const smokeEmitters: readonly SmokeEmitter[] = [
  { id: "pp_stack_1", owner: "powerplant", ...top(356, 104, 262), kind: "smoke", project: null },
  { id: "pp_tower_1", owner: "powerplant", ...top(364, 84, 284), kind: "steam", r: 9, project: null },
  { id: "fac_chim_1", owner: "factory", ...top(330, 78, 116), kind: "chem", project: null },
  { id: "fac_chim_2", owner: "factory", ...top(338, 78, 116), kind: "chem", project: null },
  { id: "fac_chim_3", owner: "factory", ...top(346, 78, 116), kind: "chem", project: null },
  { id: "dc_cool_1", owner: "datacenter", ...top(334, 62, 180), kind: "steam", project: null },
  { id: "dc_cool_2", owner: "datacenter", ...top(354, 62, 180), kind: "steam", project: null },
  { id: "pp_stack_2", owner: "powerplant", ...top(356, 108, 312), kind: "smoke", project: "coal_expansion" },
  { id: "pp_tower_2", owner: "powerplant", ...top(364, 84, 334), kind: "steam", r: 9, project: "coal_expansion" },
  { id: "dc_cool_3", owner: "datacenter", ...top(334, 60, 224), kind: "steam", project: "datacenter_expansion" },
  { id: "dc_cool_4", owner: "datacenter", ...top(354, 60, 224), kind: "steam", project: "datacenter_expansion" },
  { id: "fac_chim_4", owner: "factory", ...top(330, 78, 96), kind: "chem", project: "factory_expansion" },
];

/** Across the street from the town hall, where the town holds its fair and its weddings. */
export function townHallLawn(): Point {
  const [x, z] = fixedBuilding("townhall").door;
  return [x + 4, z - 13];
}
