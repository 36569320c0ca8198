// What the farm's own files see of it, beyond what the rest of the game does, and the key of its maps of columns.
import type { FarmActionResult, FarmApi } from "../../api/farm";
import type { Rng } from "../../core/rng";
import { worldDims } from "../../core/valley/dimensions";
import type { NavCache } from "./walking/nav-cache";

export interface FarmState extends FarmApi {
  /** Every draw that the farm makes. It is not saved. */
  readonly rng: Rng;
  /** Since the last game hour. */
  waterUsed: number;
  fertUsed: number;
  nextCowId: number;
  /** Saplings dug up and not planted again. The town has counted them, and hears nothing of their next planting. */
  dugUp: number;
  /** Where in the list of tiles the next search for a field job starts. */
  fieldCursor: number | null;
  /** The field hands' walking graph, once one of them has needed it. */
  _workNavigation: NavCache | null;
}

/** One tile, sapling, sprinkler or apple tree stands in each column. */
export function tileKey(x: number, z: number): number {
  return x * worldDims.D + z;
}

/** The answer to an action that changed nothing. */
export function refusal(msg: string): FarmActionResult {
  return { msg };
}
