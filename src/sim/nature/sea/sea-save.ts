// How a town gets its records of the sea and of tourism, new or from a save.

import type { SimContext } from "../../kernel/context";
import type { SavedModule } from "../../kernel/saved-module";
import { addMissing, like } from "../../kernel/saved-shape";
import type { SimState } from "../../kernel/state";
import { newSeaState, newTourismState } from "./sea-state";

export function initSeaTourism({ S: state }: SimContext): void {
  state.sea = newSeaState();
  state.tourism = newTourismState();
}

export const savedSeaTourism: SavedModule = {
  migrate: (ctx) => ensureSeaAndTourism(ctx.S),
  shape: { sea: like(newSeaState()), tourism: like({ ...newTourismState(), hist: [0] }) },
};

function ensureSeaAndTourism(state: SimState): void {
  addMissing(state, { sea: newSeaState(), tourism: newTourismState() });
}
