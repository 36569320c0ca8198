// What one step of field work has at hand.
import type { CropId, FarmSim } from "../../../api/farm";
import type { FarmWorkState } from "../../../api/field-work";
import type { FarmState } from "../farm-state";
import type { FarmNav } from "../walking/nav-graph";

export interface Shift {
  readonly farm: FarmState;
  readonly state: FarmWorkState;
  readonly sim: FarmSim;
  readonly graph: FarmNav;
  /** The step's start and end, in game hours. */
  readonly from: number;
  readonly to: number;
  /** For the player. */
  readonly notes: string[];
  /** The plots with work that no hand can walk to; null when nobody looked for a job in this step. */
  unreachable: Set<string> | null;
  /** What is known in this step of the crops that could be sown: whether they would live to be harvested. */
  readonly inSeason: Map<CropId, boolean>;
}
