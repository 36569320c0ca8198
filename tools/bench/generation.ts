// How long a valley takes to make, step by step. It is made once, cold, as the page makes it.
import { World } from "../../src/core/world/world";
import { beginValley, valleySteps } from "../../src/worldgen/generate";
import { type Figure, timed } from "./figures";

const seed = 42;
const stepBudgets = new Map([["terrain", 1500]]);
const wholeBudget = 4000;

export function measure(): Figure[] {
  const times = new Map<string, number>();
  const whole = timed(() => {
    const valley = beginValley(new World(), seed);
    for (const { name, run } of valleySteps) times.set(name, (times.get(name) ?? 0) + timed(() => run(valley)));
  });
  return [
    ...[...times].map(([name, value]) => ({ name, value, unit: "ms", budget: stepBudgets.get(name) })),
    { name: "the whole valley", value: whole, unit: "ms", budget: wholeBudget },
  ];
}
