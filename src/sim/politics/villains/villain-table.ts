// The two industrialists: who they are, what they want of the council, and the habits of their days.

import type { VillainKey } from "../../../api/civic";
import type { FixedLook } from "../../../core/people/regulars";

export interface VillainDef {
  key: VillainKey;
  name: string;
  age: number;
  /** The firm's id, and the lot and name of the house. */
  firm: "powerplant" | "datacenter";
  home: "mansion" | "ridgecrest";
  house: string;
  title: string;
  heir: readonly [name: string, title: string];
  estate: readonly [description: string, price: number];
  look: FixedLook;
  /** The road group that leads to the house. */
  road: string;
  /** The hours of leaving home, and of leaving work. */
  workday: readonly [from: number, to: number];
  /** Days of the week, from Monday as 0, and the bill in dollars. */
  dinnerDays: readonly number[];
  dinnerBill: number;
  /** The bills that are filed in person. */
  filings: readonly string[];
  /** By bill id: wants it (1) or opposes it (-1). */
  stances: Readonly<Record<string, number>>;
}

// biome-ignore format: table
export const villainsByKey: Readonly<Record<VillainKey, VillainDef>> = {
  halvorsen: {
    key: "halvorsen", name: "Gunnar Halvorsen", age: 67, firm: "powerplant", home: "mansion", house: "Lakehill House",
    title: "CEO of Halvorsen Coal & Power", heir: ["Karin Solheim", "head of Halvorsen Coal & Power"],
    estate: ["the Halvorsen place on the lake hill", 190_000],
    look: {
      fem: false, skin: 0, hairCol: "white", hair: "tophat", beard: "m", build: "heavy", face: "halvorsen",
      shirt: "#1e1d22", coat: "#1e1d22", pants: "#46464e", outfit: "frock", keepHat: true, winterHat: false, acc: "c",
    },
    road: "lakeshore", workday: [7.6, 17.1], dinnerDays: [1, 4], dinnerBill: 140, filings: ["coal_expansion"],
    stances: {
      clean_air: -1, coal_export_ban: -1, carbon_tax: -1, solar_farm: -1, wind_farm: -1, price_cap: -1, close_mine: -1,
      repeal_clean_air: 1, repeal_carbon_tax: 1, coal_expansion: 1, coal_mine: 1,
    },
  },
  vance: {
    key: "vance", name: "Tessa Vance", age: 41, firm: "datacenter", home: "ridgecrest", house: "Ridgecrest",
    title: "site director at Cumulus Data", heir: ["Martin Ashcroft", "site director at Cumulus Data"],
    estate: ["Ridgecrest, the glass house above Tamarack Lake", 240_000],
    look: {
      fem: true, skin: 1, hairCol: "black", hair: "sleek", beard: false, build: "slim", face: "vance", bust: 3,
      shirt: "#2a3140", coat: "#b08a5e", pants: "#25252a", outfit: "vest", winterHat: false, acc: "gps",
    },
    road: "ridgecrest", workday: [7.3, 17.5], dinnerDays: [2, 4], dinnerBill: 95,
    filings: ["datacenter_expansion", "permit_hallc"],
    stances: {
      datacenter_expansion: 1, permit_hallc: 1, coal_expansion: 1, cooling_water: -1, water_restrictions: -1,
      carbon_tax: -1, repeal_carbon_tax: 1,
    },
  },
};

export const villainCast: readonly VillainDef[] = [villainsByKey.halvorsen, villainsByKey.vance];

/** Their ids follow from here, far above any citizen's. */
export const firstVillainId = 90001;

/** Whoever sits on the council under one of these names is in Halvorsen's pocket. */
export const plantAllies: readonly string[] = ["Victor Hale", "Harold Beck"];
