// The four firms with a fixed building and an economy of their own. Name, jobs and door are their building's.

export interface LocalFirmDef {
  kind: string;
  wage: number;
  cash: number;
  debt: number;
  staff: number;
  unit: string;
  /** The chance that one of its first workers is a resident rather than a commuter. */
  localShare: number;
}

// biome-ignore format: table
export const localFirmDefs = {
  restaurant: { kind: "hospitality", wage: 94, cash: 60000, debt: 45000, staff: 7, unit: "meals", localShare: 0.9 },
  lumbermill: { kind: "forestry", wage: 150, cash: 150000, debt: 85000, staff: 9, unit: "trees", localShare: 0.7 },
  lumen: { kind: "manufacturing", wage: 215, cash: 1600000, debt: 900000, staff: 38, unit: "computers", localShare: 0.45 },
  westridge: { kind: "mining", wage: 188, cash: 750000, debt: 1200000, staff: 22, unit: "tonnes", localShare: 0.5 },
} satisfies Record<string, LocalFirmDef>;

export type LocalFirmId = keyof typeof localFirmDefs;

export const localFirmIds: readonly LocalFirmId[] = ["restaurant", "lumbermill", "lumen", "westridge"];

/** The tonnes dug in all that open each stage of the pit, and the hectares that it then covers. */
export const westridgeStageTonnes: readonly number[] = [0, 7000, 18000, 36000];
export const westridgeStageHectares: readonly number[] = [6, 11, 17, 25];

/** The wood that a building site asks for, against a house. Any other use counts as a house. */
// biome-ignore format: table
export const lumberDemandWeights: Readonly<Record<string, number>> = {
  home: 1, townhouse: 1.5, trailer: 0.5, apartment: 2.5, complex: 3, cabin: 2.5, skilodge: 3, mansion: 2.5,
  campground: 0.8, school: 1.5, datahall: 0.4, cement: 0.3, chemical: 0.3, battery: 0.3, recycling: 0.4,
  landfill: 0.1, minefill: 0.1,
};
