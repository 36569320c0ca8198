// How long the player must wait before repeating a civic action. These run on the fine clock, in hours.

import { ownValue } from "../../../core/json";
import { hoursPerDay } from "../../../core/time";
import type { SimState } from "../../kernel/state";

/** Zero or less when it is free. */
export function cooldownLeft(state: SimState, key: string): number {
  return (ownValue(state.player.cooldowns, key) ?? 0) - state.t;
}

export function startCooldown(state: SimState, key: string, hours: number): void {
  state.player.cooldowns[key] = state.t + hours;
}

export function durationText(hours: number): string {
  return hours > hoursPerDay ? `${Math.ceil(hours / hoursPerDay)} days` : `${Math.ceil(hours)} h`;
}
