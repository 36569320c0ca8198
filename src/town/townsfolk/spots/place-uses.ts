// The kind of business that a place is, for those at which people behave differently.

import type { SimApi } from "../../../api/sim";
import { ownValue } from "../../../core/json";

export function placeUse(sim: Pick<SimApi, "firms">, placeId: string): string {
  const firm = ownValue(sim.firms, placeId);
  return firm?.use ?? firm?.id ?? placeId;
}
