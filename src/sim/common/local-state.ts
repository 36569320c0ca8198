// The records of the local economy: AI and heating in the homes, the mill's woods and the mineral pit.

import type { AiState, HeatingState, LoggingState, MineralPitState } from "../../api/local-economy";

export interface LocalEconomyRecords {
  ai: AiState;
  logging: LoggingState;
  westridge: MineralPitState;
  /** From the first midnight on. */
  heating?: HeatingState;
}

/** The size of the timber forest in a world that lists no trees. */
export const defaultTimberForest = 760;

export function newAiState(): AiState {
  // biome-ignore format: table
  return {
    adoption: 0.22, price: 1.1, subscribers: 0, biz: 0.26, bizWorkers: 0, localMW: 0, bizMW: 0,
    pcs: 0, pcsSoldToday: 0, cutStep: 0, hist: [],
  };
}

export function newHeatingState(): HeatingState {
  // biome-ignore format: table
  return {
    need: 0, woodShare: 0.45, firewoodLogs: 0, firewoodPrice: 0, woodHomes: 0, elecHomes: 0, hist: [], snap: false,
  };
}

export function newLoggingState(): LoggingState {
  // biome-ignore format: table
  return {
    status: "operating", treesCutTotal: 0, perDay: 0, stock: 120,
    forest0: defaultTimberForest, forestLeft: defaultTimberForest, cellIdx: 0,
  };
}

export function newMineralPitState(): MineralPitState {
  // biome-ignore format: table
  return {
    name: "Westridge Minerals", status: "operating", stage: 1, outputTPD: 90, cumTonnes: 0,
    tailings: 0.25, leak: false, leakDay: -99, truckAcc: 0,
  };
}
