// For tests: a flat, dry town with its insides at hand.

import { vi } from "vitest";
import type { TerrainInfo } from "../../api/sim";
import type { SimState } from "../kernel/state";
import { tickHours } from "../kernel/state";
import { createSim } from "./create-sim";

export const flatTerrain: TerrainInfo = { heightAt: () => 46, isWater: () => false };

export function testTown(terrain: TerrainInfo | null = flatTerrain, seed = 1) {
  const sim = createSim({ seed, terrain });
  const { ctx, S: state, G: geography } = sim._debug;
  /** Sets the clocks without running the ticks in between. */
  const setClock = (day: number, hour = 0) => {
    state.t = (day - 1) * 24 + hour;
    state.tick = state.t / tickHours;
  };
  return { sim, ctx, state, geography, setClock, story: vi.spyOn(ctx, "story") };
}

/** Puts a law in force without a vote, and without what passing it would set off. */
export function enact(state: SimState, id: string): void {
  state.gov.laws.push({ id, name: id, desc: "", since: 1 });
}
