// On dry spring evenings mayflies hatch on running water and on the mountain lake, and every fish rises to a fly.

import { type SimTime, seasons } from "../time";
import type { WaterKind } from "./waters";

interface HatchWatcher {
  sim: { readonly time: Readonly<Pick<SimTime, "season" | "hour">>; readonly weather?: { rainRate: number } };
}

const hatchWaters: readonly WaterKind[] = ["river", "creek", "mtcreek", "alpine"];

export function mayflyHatch({ sim }: HatchWatcher, water: WaterKind): boolean {
  const { season, hour } = sim.time;
  const springEvening = season === seasons.spring && hour >= 18 && hour < 21;
  return springEvening && hatchWaters.includes(water) && (sim.weather?.rainRate ?? 0) <= 0.5;
}
