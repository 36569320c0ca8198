// The signs that follow a place's fortunes: name plaques, boards on building sites, shop fronts and "for sale".

import type { Citizen } from "../../api/people";
import type { SimApi } from "../../api/sim";
import { counted } from "../../core/text";
import type { FixedBuilding } from "../../core/valley/buildings";
import { townFloorY } from "../../worldgen/parts/outline";
import type { LotPlace, Place } from "../../worldgen/places/places";
import { porchFlag } from "../../worldgen/yards/porch";
import { estateOf, estateTitle, floorOf, homeSignName, vacantHomeName } from "../buildings/place-facts";
import { useDescription } from "../buildings/place-texts";
import { beforeDoor, doorSide, overDoor } from "./door-side";
import type { SignSpec } from "./sign-spec";

const industrialUses = new Set(["chemical", "cement", "battery", "recycling", "landfill"]);

// biome-ignore format: table
const shopColours: ReadonlyMap<string, string> = new Map(Object.entries({
  bakery: "#c98a2e", cafe: "#3f7d4a", bar: "#8a2f2f", pharmacy: "#2f8a5a", hardware: "#c0602a", feedstore: "#8a3b2a",
  dealership: "#2c4d9a", gas: "#b23a34",
}));

export function homePlaque(place: Place, residents: readonly Citizen[]): SignSpec {
  const flats = place.type === "apartment";
  const text = homeSignName(place, residents);
  const { n, x, z } = doorSide(place);
  // The first houses have a door two cells wide.
  const aside = flats || place.lot ? 0.5 : 1;
  return {
    key: `h_${place.id}`,
    text,
    sub: flats ? counted(residents.length, "resident") : "",
    style: text === vacantHomeName ? "sale" : "plaque",
    x: n[0] === 0 ? place.door[0] + aside : x,
    y: floorOf(place) + plaqueHeight(place),
    z: n[0] === 0 ? z : place.door[1] + aside,
    n,
    h: flats ? 0.9 : 0.62,
    maxW: flats ? 8 : 3.4,
  };
}

function plaqueHeight(place: Place): number {
  if (place.type === "apartment") return place.lot ? 5.6 : 4.6;
  // Over the door, and over the lamp beside it.
  return porchFlag(place) ? 3.5 : 3.35;
}

export function siteBoard(place: LotPlace): SignSpec {
  const words = { text: lotTitle(place), sub: `Coming soon · ${Math.round(place.progress * 100)}% built` };
  return {
    key: `l_${place.id}`,
    ...words,
    style: "wood",
    ...beforeDoor(place, place.base + 1.8),
    h: 1.1,
    maxW: 7,
    posts: 1.2,
  };
}

/** Of a lot whose building stands. */
export function lotFront(sim: SimApi, place: LotPlace): SignSpec {
  const { id, type, status, base } = place;
  if (type === "mansion" && status === "built") return estatePlaque(sim, place);
  const industrial = industrialUses.has(type);
  const name = lotTitle(place);
  const board = { key: `l_${id}`, ...overDoor(place, base + (industrial ? 7.5 : 3.9)), h: industrial ? 2.2 : 1.1 };
  if (status !== "built") {
    const held = sim.lots[id].playerHold;
    return {
      ...board,
      text: held ? "CLOSED" : "FOR SALE",
      sub: `${name} · ${held ? "yours" : "ask at the bank"}`,
      style: "sale",
    };
  }
  return {
    ...board,
    text: name,
    sub: useDescription(type).split(".")[0],
    style: industrial ? "corp" : "shop",
    accent: industrial ? "#9aa3ad" : shopColours.get(type),
    emissive: true,
  };
}

function estatePlaque(sim: SimApi, place: LotPlace): SignSpec {
  const estate = estateOf(sim, place);
  const forSale = estate?.status === "forsale";
  const words = { text: estateTitle(place, estate), sub: forSale ? "For sale" : "" };
  return {
    key: `l_${place.id}`,
    ...words,
    style: forSale ? "sale" : "plaque",
    ...overDoor(place, place.base + 3.2),
    h: 0.8,
  };
}

export function closedBoard({ firms }: SimApi, building: FixedBuilding): SignSpec {
  const firm = firms[building.id];
  const name = firm?.name || building.name;
  const forSale = firm?.closed && !firm.playerOwned && !firm.noReopen;
  const words = forSale ? { text: "FOR SALE", sub: `${name} · ask at the bank` } : { text: "CLOSED", sub: name };
  return {
    key: `c_${building.id}`,
    ...words,
    style: "sale",
    ...beforeDoor(building, townFloorY + 1.4),
    h: 0.8,
    maxW: 4,
    posts: 0.9,
  };
}

function lotTitle({ name, type }: LotPlace): string {
  return (name || type).toUpperCase();
}
