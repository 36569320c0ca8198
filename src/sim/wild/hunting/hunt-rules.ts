// The tables and small questions that all of hunting shares. Its chances are hashes of the seed and the day,
// so hunting draws nothing from the town's generators.

import type { Firm } from "../../../api/firms";
import type { Citizen } from "../../../api/people";
import { seededTextHash } from "../../../core/hash";
import { clamp, clamp01 } from "../../../core/math";
import type { SimTime } from "../../../core/time";
import { openLotsOfUse } from "../../common/lot-lookups";
import type { SimState } from "../../kernel/state";
import type { WildlifeState } from "../../nature/wildlife/wildlife-state";
import type { HuntState } from "../wild-state";

/** Dollars. */
export const huntPrices = { rifle: 380, ammo: 18, licence: 30, tag: 25 } as const;
/** How busy hunters are in each season. */
export const seasonHuntFactor = [0.75, 0.45, 1.6, 0.8];
export const wardenName = "Warden Ines Ruiz";
/** Where a police station can stand, in order of preference. */
export const policeLots = ["es_n3", "es_h2", "es_h1"];
export const policeStation = { name: "Dazediraz Police Station", cost: 300000, days: 10, jobs: 6 };

export function huntHash(state: Pick<SimState, "seed">, a: number, b: number | string, c: string): number {
  return seededTextHash(state.seed, `${a}:${b}:${c}:hunt`);
}

/** About one citizen in fourteen hunts. It is settled the first time that anybody asks. */
export function isHunter(state: SimState, citizen: Citizen): boolean {
  citizen.hunter ??= huntHash(state, 0, citizen.id, "hunter") < 0.07;
  return citizen.hunter;
}

export function huntStore(state: SimState): Firm | null {
  const [lotId] = openLotsOfUse(state, "huntstore");
  return lotId ? state.firms[lotId] : null;
}

export function policeLot({ growth: { lots } }: SimState): string | null {
  return policeLots.find((id) => lots[id].status === "built" && lots[id].use === "police") ?? null;
}

export function licenceValid({ player }: HuntState, { year, day }: Readonly<SimTime>): boolean {
  return player.licence === year && day >= player.suspended;
}

/** Dollars for a first offence of poaching. */
export function poachingFine(police: string | null): number {
  return police ? 400 : 250;
}

export function logPoaching(hunt: HuntState, day: number): void {
  hunt.poachLog.push(day);
  hunt.poachTotal++;
}

/** The part of a full day's take that hunters and poachers still find: a thin herd is hard to come by. */
export function shareFound(herd: number): number {
  return clamp01(herd / 0.8);
}

export function thinHerd(wildlife: WildlifeState, species: "deer" | "rabbits", loss: number): void {
  wildlife[species] = clamp(wildlife[species] - loss, 0.02, 2);
}

export function changeTurkeys(hunt: HuntState, change: number): void {
  hunt.turkeys = clamp(hunt.turkeys + change, 0.02, 1.6);
}

export function changeParkHerd(hunt: HuntState, change: number): void {
  hunt.parkHerd = clamp(hunt.parkHerd + change, 0.1, 1.05);
}
