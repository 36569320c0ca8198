// The small tools that the wild lands share. Like hunting, they decide by hashes and draw nothing.

import type { Firm } from "../../../api/firms";
import type { LotStatus } from "../../../api/growth";
import { seededTextHash } from "../../../core/hash";
import { ownValue } from "../../../core/json";
import { isOpenFirm } from "../../common/accounts";
import { lotFirmIds } from "../../common/lot-lookups";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import type { WildState } from "../wild-state";

/** The lakefront cabins. */
export const cabinLots = ["tm_c1", "tm_c2", "tm_c3", "tm_c4"];
export const oldMineLot = "oldmine";
/** The region's demand for ore before it has been worked out. */
export const usualOreDemand = 0.9;

export function wildHash(state: Pick<SimState, "seed">, a: number, b: string, c: string): number {
  return seededTextHash(state.seed, `${a}:${b}:${c}:wild`);
}

/** A population after a day of growing toward what the land can carry. */
export function growToward(population: number, rate: number, capacity: number): number {
  return population + rate * population * (1 - population / Math.max(0.05, capacity));
}

/** Tells a piece of news unless it was told fewer than so many days ago. */
export function newsEvery(ctx: SimContext, key: string, days: number, tell: () => void): void {
  const { flags } = ctx.S.wild;
  const { day } = ctx.time();
  if (key in flags && day - flags[key] < days) return;
  flags[key] = day;
  tell();
}

export function newsOnce(ctx: SimContext, key: string, tell: () => void): void {
  newsEvery(ctx, key, Number.POSITIVE_INFINITY, tell);
}

export function lotStatus(state: SimState, lotId: string): LotStatus | "none" {
  return ownValue(state.growth.lots, lotId)?.status ?? "none";
}

export function lotBuilt(state: SimState, lotId: string): boolean {
  return lotStatus(state, lotId) === "built";
}

export function builtCabins(state: SimState): string[] {
  return cabinLots.filter((id) => lotBuilt(state, id));
}

/** The day that ended did so in a storm. */
export function stormyNight({ weather }: SimState): boolean {
  return weather.history.at(-1)?.cond === "storm";
}

export function cougarCameLately({ calfDay }: WildState, day: number): boolean {
  return calfDay > 0 && day - calfDay <= 14;
}

/** The first trash company that is open. */
export function trashCompany(state: SimState): Firm | undefined {
  const [lotId] = lotFirmIds(state, "trashco");
  return lotId ? state.firms[lotId] : undefined;
}

/** The mining firm is open and its own pit is working. */
export function westridgeIsSound({ firms, westridge }: SimState): boolean {
  return isOpenFirm(firms.westridge) && westridge.status === "operating";
}
