// Who lobbies the council as a matter of course, and for what.

import type { StandingBillId } from "../../common/bill-table";

/** By spender and bill id, from -1 against to 1 for. A spender is a firm's id, a group, or the use of small firms. */
// biome-ignore format: table
export const firmStances: Readonly<Record<string, Partial<Record<StandingBillId, number>>>> = {
  powerplant: {
    coal_export_ban: -1, coal_mine: 1, close_mine: -1, coal_expansion: 1, carbon_tax: -1, clean_air: -1,
    water_restrictions: -0.6, price_cap: -0.8, repeal_carbon_tax: 1, repeal_clean_air: 1, solar_farm: -0.3, wind_farm: -0.3,
  },
  datacenter: {
    datacenter_expansion: 1, coal_expansion: 0.7, solar_farm: 0.4, wind_farm: 0.4, water_restrictions: -1,
    carbon_tax: -0.5, repeal_carbon_tax: 0.4, tax_relief: 0.3, cooling_water: -1,
  },
  factory: {
    factory_expansion: 1, clean_air: -0.8, carbon_tax: -0.5, repeal_clean_air: 0.8, repeal_carbon_tax: 0.4,
    water_treatment: -0.2,
  },
  union: {
    coal_export_ban: -0.5, coal_mine: 0.7, close_mine: -0.8, coal_expansion: 0.6, factory_expansion: 0.7,
    datacenter_expansion: 0.4, heat_measures: 0.6, repeal_clean_air: 0.3, clean_air: -0.2, carbon_tax: -0.3,
    cooling_water: -0.25,
  },
  mine: { close_mine: -1, coal_export_ban: -0.6 },
  coalition: {
    coal_export_ban: 1, coal_mine: -1, close_mine: 0.8, clean_air: 1, carbon_tax: 0.8, solar_farm: 0.8, wind_farm: 0.5,
    reforestation: 0.9, water_treatment: 0.6, coal_expansion: -1, logging_lease: -1, end_logging: 0.8,
    repeal_carbon_tax: -0.8, repeal_clean_air: -1, methane_levy: 0.4, water_restrictions: 0.4, cooling_water: 1,
  },
  baittackle: { cooling_water: 0.8 },
  charters: { cooling_water: 0.8 },
};

export const lobbyGroupNames = { union: "Workers Local 12", coalition: "Clean Air Coalition" };
