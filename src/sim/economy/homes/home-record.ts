// A home's record is made when it is first needed, with a value from its kind and its street.

import type { Home } from "../../../api/growth";
import type { Citizen } from "../../../api/people";
import { fnv1a } from "../../../core/hash";
import { ownValue } from "../../../core/json";
import { buildingById } from "../../../core/valley/buildings";
import { lotById } from "../../../core/valley/lots";
import { homeResidents, homeType } from "../../common/housing";
import { surnameOf } from "../../common/names";
import type { SimContext } from "../../kernel/context";

export const bankName = "Dazediraz Savings";

/** A home that the town's families buy, sell and borrow against: the player's farmhouse is none. */
export function isFamilyHome(homeId: string): boolean {
  return homeId !== "farmhouse" && (buildingById.has(homeId) || lotById.has(homeId));
}

/** A caller that has the residents at hand passes them. */
export function ensureHome(ctx: SimContext, homeId: string, residents?: readonly Citizen[]): Home {
  const known = ownValue(ctx.S.homes, homeId);
  if (known) return known;
  const home = newHome(ctx, homeId, residents ?? homeResidents(ctx.S, homeId));
  if (isFamilyHome(homeId)) ctx.S.homes[homeId] = home;
  return home;
}

export function homeBaseValue(homeId: string): number {
  const lot = lotById.get(homeId);
  const site = buildingById.get(homeId) ?? lot;
  if (!site) return 20000;
  const use = lot?.uses[0];
  if (use === "mansion") return 150000;
  if (use === "cabin") return 62000;

  const isHouse = homeType(homeId) !== "apartment";
  let value = isHouse ? 24000 : 11000 * (site.capacity ?? 12) * (use === "trailer" ? 0.35 : 1);
  if (isHouse && site.district === "shores") value *= 1.25;
  if (lot) value *= 1.12;
  // The town's western edge looks over the fields, and its southern half toward the lake.
  if (site.x0 >= 492 && site.x0 <= 503) value *= 1.06;
  if (isHouse && site.z0 > 529) value *= 1.05;
  return Math.round(value);
}

export function homeHeatType(homeId: string, isApartment: boolean): Home["heat"] {
  return !isApartment && fnv1a(`heat${homeId}`) % 100 < 46 ? "wood" : "electric";
}

function newHome({ rngE }: SimContext, homeId: string, residents: readonly Citizen[]): Home {
  const base = homeBaseValue(homeId);
  const apt = homeType(homeId) === "apartment";
  const family = apt || residents.length === 0 ? null : surnameOf(residents[0]);
  const nearlyPaidOff = residents.every((citizen) => citizen.age >= 67);
  const owed = family === null ? 0 : nearlyPaidOff ? rngE() * 0.1 : 0.35 + rngE() * 0.45;
  // biome-ignore format: table
  return {
    base, value: base, apt, owner: apt ? bankName : family, mortgage: Math.round(base * owed), loan: 0,
    forSale: !apt && family === null, sold: [], missed: 0, heat: homeHeatType(homeId, apt),
  };
}
