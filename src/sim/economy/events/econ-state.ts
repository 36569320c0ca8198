// The one record of the economy's slow stories.

import type {
  EwasteState,
  GreenKind,
  GreenTech,
  HouseSale,
  LabStatus,
  LandlordState,
  ParkState,
  PensionState,
  ProductLine,
  SeedProgramme,
  TechFirmId,
  TimberState,
} from "../../../api/local-economy";
import { byTechFirm, newProductLine } from "./products";

export interface EconRecords {
  econ: EconState;
}

export interface EconState {
  v: number;
  landlord: LandlordState;
  pension: PensionState;
  timber: TimberState;
  mansion: HouseSale;
  /** There once an industrialist has moved in. */
  ridgecrest?: HouseSale;
  park: ParkState;
  tech: TechState;
  lab: LabState;
  ewaste: EwasteState;
}

/** Each kind of green technology is a flag, set once the lab has achieved it. */
export interface TechState extends Record<GreenKind, boolean> {
  p: Record<TechFirmId, ProductLine>;
  /** What each firm's product does to its demand today; 1 is nothing. */
  mult: Record<TechFirmId, number>;
  green: GreenTech;
  ag: SeedProgramme;
  hardySeeds: boolean;
}

export interface LabState {
  status: LabStatus;
  /** The computing that it buys from the data centre. */
  mw: number;
  /** The firm that paid for its building. */
  backer?: string;
}

export function newEconState(day: number): EconState {
  // biome-ignore format: table
  return {
    v: 1,
    landlord: { rentF: 1, upkeepF: 1, condition: 1, vacancy: 0.1, units: 0, hist: [] },
    pension: { paidToday: 0, retirees: 0, cutFirms: [] },
    timber: { highDays: 0, line2: false, line2Build: 0, leased: false, forestry0: 0, exhaustedShrink: false },
    mansion: { status: "sold", cost: 0, price: 0, listedDay: 0, buyer: "Halvorsen", villain: "halvorsen", soldPrice: 0 },
    park: { protected: true, hikers: 0, spend: 0 },
    tech: {
      p: byTechFirm((firmId) => newProductLine(firmId, day)), mult: byTechFirm(() => 1),
      green: { program: null, done: [] }, ag: { status: "none", progress: 0 },
      hardySeeds: false, pue: false, cleanExtraction: false, homeEff: false,
    },
    lab: { status: "none", mw: 0 },
    ewaste: { stock: 0, today: 0, recycled: 0, landfilled: 0, shipped: 0, hist: [] },
  };
}
