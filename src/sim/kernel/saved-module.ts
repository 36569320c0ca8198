// How a module is loaded: its records are brought up to date, and then checked.

import type { SimContext } from "./context";
import type { Fields } from "./saved-shape";
import type { SimState } from "./state";

export interface SavedModule {
  /** Adds what an older save lacks. It may count on the modules before it in `assembly/restore.ts`. */
  migrate?(ctx: SimContext): void;
  /** The module's keys of the state, each with its check. They must hold in a town of any age. */
  shape: Fields<SimState>;
}
