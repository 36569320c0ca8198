// The places of the valley: every fixed building, every lot that is more than an empty plot, and a few open-air
// sites. Nothing is kept but each lot's floor height; a place is put together from the plan and the town when asked for.

import type { LotState, LotStatus } from "../../api/growth";
import type { SimApi } from "../../api/sim";
import { grownRect, inRect, insideRect, planeLength } from "../../core/geometry";
import {
  buildingById,
  type FixedBuilding,
  fixedBuilding,
  fixedBuildings,
  type TownProject,
  townProjects,
} from "../../core/valley/buildings";
import { valleyPoint, valleyRect } from "../../core/valley/dimensions";
import { coalMine, farmLayout, mineralPit } from "../../core/valley/layout";
import { type LotDef, lotById, lotDefs } from "../../core/valley/lots";
import type { World } from "../../core/world/world";
import { lotLevel } from "../parts/lot-level";
import { pitDistance, stageRadius } from "../sites/pit-kit";

/** What the places read of the game. */
export interface PlacesGame {
  readonly world: World;
  readonly sim: Pick<SimApi, "lots" | "westridge" | "firms" | "ownerOf"> & {
    readonly mine: Pick<SimApi["mine"], "status" | "stage" | "name">;
  };
  /** Lot id to its floor height. */
  readonly _lotBase: Map<string, number>;
}

export interface LotPlace extends LotDef {
  lot: true;
  /** The lot's use. */
  type: string;
  name: string;
  status: LotStatus;
  progress: number;
  /** The y of the ground floor. */
  base: number;
  owner: string | null;
}

/** A place with a rectangle and a door. */
export type Place = (FixedBuilding & { lot?: undefined }) | LotPlace;

export interface OpenAirPlace {
  id: string;
  type: "mine" | "coalpile" | "stand" | "project";
  name: string;
  /** Of a project. */
  site?: TownProject;
  lot?: undefined;
}

export interface OwnerPresence {
  firmId: string;
  name: string;
}

const plantYard = valleyRect(358, 274, 374, 294);
const plantStack = valleyPoint(356, 262);
const coalYard = valleyRect(322, 281, 352, 300);
const mineOffice = grownRect(coalMine.office, 1);
const coalPile: OpenAirPlace = { id: "coalpile", type: "coalpile", name: "Coal yard" };
const farmStand: OpenAirPlace = { id: "stand", type: "stand", name: "Farm stand" };
const projectSites = Object.entries(townProjects).map(
  ([id, site]) => ({ id, type: "project", name: site.label, site }) as const,
);
const openAirPlaces = new Map([coalPile, farmStand, ...projectSites].map((place) => [place.id, place]));
/** Metres beyond a pit's edge that still belong to the mine. */
const pitRim = 6;
const ownerlessTypes = new Set(["home", "apartment", "farmhouse", "barn", "townhall"]);

/** The fixed buildings, then the lots that are not empty, each in the plan's order. A new list on every call. */
export function places(game: PlacesGame): Place[] {
  const list: Place[] = [...fixedBuildings];
  for (const lot of lotDefs) {
    const place = lotPlace(game, lot);
    if (place) list.push(place);
  }
  return list;
}

/** The place at a point; buildings count from `margin` cells outside their walls. Without a game there are no lots. */
export function placeAt(x: number, z: number, margin = 1, game?: PlacesGame): Place | OpenAirPlace | null {
  for (const building of fixedBuildings) if (insideRect(building, x, z, margin)) return building;
  if (!game) return openAirPlaceAt(x, z);
  for (const lot of lotDefs) {
    const place = insideRect(lot, x, z, margin) && lotPlace(game, lot);
    if (place) return place;
  }
  return mineAt(game, x, z) ?? openAirPlaceAt(x, z);
}

/** The place that `placeAt` answered with this id. */
export function placeById(game: PlacesGame, id: string): Place | OpenAirPlace | null {
  const lot = lotById.get(id);
  if (lot) return lotPlace(game, lot);
  if (id === "mine") return { id, type: id, name: game.sim.mine.name };
  return buildingById.get(id) ?? openAirPlaces.get(id) ?? null;
}

/** The open businesses whose owner is in. An owner who is a townsperson is left to the citizens' own rules. */
export function firmsWithOwnerPresent(game: PlacesGame): OwnerPresence[] {
  const { sim } = game;
  return places(game).flatMap((place) => {
    if (ownerlessTypes.has(place.type) || (place.lot && place.status !== "built")) return [];
    const firm = sim.firms[place.id];
    const owner = firm && !firm.closed ? sim.ownerOf(place.id) : null;
    return owner?.present && typeof owner.cid !== "number" ? [{ firmId: place.id, name: owner.name }] : [];
  });
}

function lotPlace(game: PlacesGame, lot: LotDef): LotPlace | null {
  const state: LotState | undefined = game.sim.lots[lot.id];
  if (!state?.status || state.status === "empty") return null;
  const { status, progress, use, name, owner = null } = state;
  const base = lotBase(game, lot.id);
  return { ...lot, lot: true, type: use ?? lot.uses[0], name: name ?? "", status, progress, base, owner };
}

function lotBase({ world, _lotBase: bases }: PlacesGame, id: string): number {
  const base = bases.get(id) ?? lotLevel(world, id) + 1;
  bases.set(id, base);
  return base;
}

function mineAt({ sim }: PlacesGame, x: number, z: number): Place | OpenAirPlace | null {
  const { mine, westridge } = sim;
  if (mine.status !== "none") {
    const inPit = planeLength(x - coalMine.cx, z - coalMine.cz) < stageRadius(coalMine, mine.stage) + pitRim;
    if (inPit || inRect(mineOffice, x, z)) return { id: "mine", type: "mine", name: mine.name };
  }
  const { tailings } = mineralPit;
  const inPit = pitDistance(mineralPit, x, z) < stageRadius(mineralPit, westridge.stage) + pitRim;
  const byPond = planeLength(x - tailings.cx, z - tailings.cz) < tailings.r + 10;
  return inPit || byPond ? fixedBuilding("westridge") : null;
}

function openAirPlaceAt(x: number, z: number): Place | OpenAirPlace | null {
  const { stand } = farmLayout;
  const byStack = planeLength(x - plantStack[0], z - plantStack[1]) < 5;
  if (byStack || inRect(plantYard, x, z)) return fixedBuilding("powerplant");
  if (inRect(coalYard, x, z)) return coalPile;
  if (planeLength(x - stand[0], z - stand[1]) < 4) return farmStand;
  return projectSites.find(({ site }) => inRect(site, x, z)) ?? null;
}
