// The signs that the valley has from the start: on its firms and its town hall, and beside its roads.

import type { GameApi } from "../../api/game";
import type { SimApi } from "../../api/sim";
import type { Rect } from "../../core/geometry";
import { rectCentre } from "../../core/geometry";
import { keyForCode, keyLabel } from "../../core/keys";
import { firstWord } from "../../core/text";
import { fixedBuilding } from "../../core/valley/buildings";
import { layoutOffsetX, layoutOffsetZ, worldDims } from "../../core/valley/dimensions";
import { coalMine, farmLayout, mineralPit } from "../../core/valley/layout";
import type { World } from "../../core/world/world";
import { townFloorY } from "../../worldgen/parts/outline";
import { groundLevelAt } from "../../worldgen/terrain/ground";
import { overDoor } from "./door-side";
import { facing, type SignSpec } from "./sign-spec";

// biome-ignore format: table
const signSubtitles = {
  powerplant: "Power for Dazediraz since 1962",
  datacenter: "Cloud compute · Hall A",
  factory: "Computers & components",
  supermarket: "Groceries · We buy local produce",
  electronics: "Computers · Phones · Repairs",
  diner: "Breakfast all day",
  clinic: "Walk-ins welcome",
  office: "Dazediraz Savings",
  townhall: "Dazediraz · est. 1871",
  restaurant: "Lakeside dining",
  lumbermill: "Sawmill · Firewood · We buy logs",
  lumen: "Computers for everyone",
  westridge: "Copper · Rare earths · Ore pad open 8-18",
};

/** `above` the ground and clear of any awning, on the middle of the door's wall, and narrower than that by `margin`. */
// biome-ignore format: table
const fronts = [
  { id: "powerplant",  above: 16.5, h: 3.4, style: "corp", accent: "#b8322a", margin: 3 },
  { id: "datacenter",  above: 9.2,  h: 2.3, style: "corp", accent: "#3b8fd6", margin: 3 },
  { id: "factory",     above: 14,   h: 2.8, style: "corp", accent: "#e0a030", margin: 3 },
  { id: "supermarket", above: 6.05, h: 1.6, style: "shop", accent: "#2f7d4a", margin: 1.5 },
  { id: "electronics", above: 5.6,  h: 1.1, style: "shop", accent: "#2c4d9a", margin: 1.5 },
  { id: "diner",       above: 5.6,  h: 1.1, style: "shop", accent: "#b23a34", margin: 1.5 },
  { id: "clinic",      above: 5.2,  h: 1.3, style: "shop", accent: "#c0433b", margin: 1.5 },
  { id: "office",      above: 18.2, h: 1.8, style: "corp", accent: "#8a939c", margin: 1.5 },
] as const;

const floor = townFloorY;

export function firmSigns(sim: SimApi): SignSpec[] {
  const words = (prefix: string, id: keyof typeof signSubtitles) => ({
    key: `${prefix}_${id}`,
    text: (sim.firms[id]?.name || fixedBuilding(id).name).toUpperCase(),
    sub: signSubtitles[id],
  });
  const [lumen, restaurant, mill, hall, market] = ["lumen", "restaurant", "lumbermill", "townhall", "supermarket"].map(
    fixedBuilding,
  );
  const middle = (building: Rect) => rectCentre(building)[0];
  const [gateX, gateZ] = mineralPit.gate;
  const { GROUND } = worldDims;
  // biome-ignore format: one sign a paragraph
  return [
    ...fronts.map(({ id, above, h, style, accent, margin }) => (
      { ...words("f", id), style, accent, ...overDoor(fixedBuilding(id), GROUND + above, margin), h, emissive: true }
    )),
    { ...words("f", "lumen"), style: "corp", accent: "#5a7dd6", emissive: true,
      x: lumen.x0 + 19, y: floor + 13.2, z: lumen.z1, n: facing.s, h: 2.2, maxW: 26 },
    { ...words("f", "restaurant"), style: "shop", accent: "#c46a32", emissive: true,
      x: middle(restaurant), y: floor + 4.6, z: restaurant.z0 - 1.05, n: facing.n, h: 1, maxW: 12 },
    { ...words("r", "lumbermill"), style: "wood",
      x: mill.x1 + 2.5, y: floor + 2.6, z: mill.door[1] - 5, n: facing.e, h: 1.3, maxW: 8, posts: 2 },
    { ...words("r", "westridge"), style: "road",
      x: gateX - 2, y: floor + 3, z: gateZ + 3.5, n: facing.n, h: 1.4, maxW: 9, posts: 2.4 },
    { ...words("f", "townhall"), text: "TOWN HALL", style: "stone",
      x: middle(hall), y: GROUND + 12.6, z: hall.z0 - 3, n: facing.n, h: 1.5, maxW: 14 },
    { key: "counter", text: "PRODUCE BUYER", style: "shop", accent: "#2f7d4a",
      sub: `${firstWord(sim.firms.supermarket?.ceo || sim.cast.grocer.name)} buys local crops · right-click the counter`,
      x: middle(market), y: floor + 2.4, z: market.z0 + 3.95, n: facing.n, h: 0.8, maxW: 8, hangs: true },
  ];
}

export function roadSigns({ sim, world }: Pick<GameApi, "sim" | "world">): SignSpec[] {
  const at = (x: number, z: number) => ({ x: x + layoutOffsetX, z: z + layoutOffsetZ });
  const [standX, standZ] = farmLayout.stand;
  const { status, name } = sim.mine;
  // biome-ignore format: one sign a paragraph
  return [
    ...(status === "none" || status === "proposed" ? [] : [mineSign(world, name)]),
    { key: "r_farm", text: "QUENMARL FARM", sub: "Fresh produce · Est. this morning", style: "wood",
      ...at(63, 201.5), y: floor + 2.2, n: facing.s, h: 1.3, maxW: 6, posts: 2.2 },
    { key: "r_town", text: "WELCOME TO DAZEDIRAZ", sub: `Population ${sim.stats.population || 103}`, style: "road",
      ...at(186, 199.5), y: floor + 2.6, n: facing.w, h: 1.6, maxW: 8, posts: 2.6 },
    { key: "r_ind", text: "DAZEDIRAZ INDUSTRIAL PARK", sub: "Halvorsen · Cumulus · Brightline", style: "road",
      ...at(306, 199.5), y: floor + 2.6, n: facing.w, h: 1.6, maxW: 9, posts: 2.6 },
    { key: "r_stand", text: "FARM STAND", style: "wood",
      sub: `Truck pickup for Harvest Market (${keyLabel(keyForCode("KeyF"))})`,
      x: standX + 0.5, y: floor + 2.2, z: standZ + 1.43, n: facing.s, h: 0.56, maxW: 4.6 },
  ];
}

function mineSign(world: World, name: string): SignSpec {
  const [x, z] = coalMine.gate;
  // biome-ignore format: one sign a paragraph
  return {
    key: "r_mine", text: name.toUpperCase(), sub: "Authorized vehicles only · Hard hats required", style: "road",
    x: x + 6, y: groundLevelAt(world, x + 6, z + 4) + 4, z: z + 4.5, n: facing.e, h: 1.4, maxW: 8, posts: 2.6,
  };
}
