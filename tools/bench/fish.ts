// Building the fish, step by step as the cache does. Each model is built five times, and each step counts with its
// shortest time, which leaves out the compiler's warming up and whatever else the machine was doing.
import type { FishLooks } from "../../src/api/fish-models";
import { totalOf } from "../../src/core/math";
import { FishModels } from "../../src/models/fish/fish-models";
import { fishModelSteps } from "../../src/models/fish/looks";
import type { FishRecipe } from "../../src/models/fish/recipes/recipe";
import { speciesModels } from "../../src/models/fish/registry";
import { type Figure, timed } from "./figures";

export function measure(): Figure[] {
  const builds = (looks: FishLooks) =>
    [...speciesModels].map(([id, { build }]) => ({ id, ...timeBuild(build, looks) }));
  const near = builds({ h: 0.2, puffed: true });
  const icons = builds({ lod: "icon" });
  // Sorts a copy from high to low and takes the first, so `near` keeps the registry's order, which
  // the largemouth figure relies on when it reads `near[0]`.
  const worst = (value: (build: (typeof near)[number]) => number) => [...near].sort((a, b) => value(b) - value(a))[0];
  const slowest = worst(({ ms }) => ms);
  const jerkiest = worst(({ longestStep }) => longestStep);
  const largest = worst(({ tris }) => tris);
  const idle = new FishModels();
  return [
    { name: "near model: largemouth", value: near[0].ms, unit: "ms", budget: 150 },
    { name: `near model: the slowest (${slowest.id})`, value: slowest.ms, unit: "ms", budget: 500 },
    { name: `near model: the longest step (${jerkiest.id})`, value: jerkiest.longestStep, unit: "ms", budget: 3 },
    { name: `near model: the largest (${largest.id})`, value: largest.tris, unit: "tris" },
    { name: `${icons.length} icon meshes`, value: totalOf(icons.map(({ ms }) => ms)), unit: "ms", budget: 4000 },
    { name: "an idle cache's frame", value: timed(() => idle.update(4)), unit: "ms" },
  ];
}

function timeBuild(recipe: FishRecipe, looks: FishLooks) {
  const times: number[] = [];
  let tris = 0;
  for (let run = 0; run < 5; run++) {
    const steps = fishModelSteps(recipe, looks);
    // The call that ends the build is timed like the others, and only its value carries the
    // triangle count.
    for (let index = 0, done = false; !done; index++) {
      const start = performance.now();
      const step = steps.next();
      // Times are matched by position, which requires every run to take the same steps in the same
      // order. If a step takes 4, 2.5 and 3 ms in three runs, 2.5 is kept.
      times[index] = Math.min(times[index] ?? Infinity, performance.now() - start);
      if (step.done) [done, tris] = [true, step.value.tris];
    }
  }
  // The sum may be lower than any whole run: steps of 5 and 1 ms in one run and 2 and 4 ms in
  // another give 2 + 1 = 3, though each run took 6.
  return { ms: totalOf(times), longestStep: Math.max(...times), tris };
}
