// The farm in the real valley: its work clock, its hour, and the field hands' walking graph.
import { clockStepsPerHour, hoursPerDay } from "../../src/core/time";
import { farmLayout } from "../../src/core/valley/layout";
import { World } from "../../src/core/world/world";
import { cropOrder } from "../../src/play/farm/crops";
import { TestFarm } from "../../src/play/farm/test-farm";
import { NavCache } from "../../src/play/farm/walking/nav-cache";
import { FarmNav } from "../../src/play/farm/walking/nav-graph";
import { generateWorld } from "../../src/worldgen/generate";
import { type Figure, median, timed } from "./figures";

const seed = 42;
const idleDays = 100;

export function measure(): Figure[] {
  const world = new World();
  generateWorld(world, seed);
  const farm = new TestFarm(world);
  const { x0, z0, x1, z1 } = farmLayout.starterField;
  // The crop depends on x alone, so each column of the field grows one kind and neighbouring
  // columns take turns through `cropOrder`. The upper bounds are not part of the field.
  for (let z = z0; z < z1; z++) for (let x = x0; x < x1; x++) farm.plot(x, z, cropOrder[x % cropOrder.length]);

  // One step is too short to time by itself, so a long run is divided by its number of steps. The
  // result is in milliseconds, and the figure multiplies it by 1000.
  const idle = timed(() => farm.workUntil(idleDays * hoursPerDay)) / (idleDays * hoursPerDay * clockStepsPerHour);
  const hour = median(Array.from({ length: hoursPerDay }, () => timed(() => farm.liveHours(1))));
  const walking = walkingFigures(farm);

  // Hiring waits until the figures above are taken, as they are meant for a farm without hands.
  // All tiles are then dried out, so the measured day starts with no moisture left from earlier.
  for (let cid = 1; cid <= 5; cid++) farm.town.hire(cid, "field");
  for (const tile of farm.tiles.values()) tile.moist = 0;
  const day = timed(() => farm.workUntil(farm.town.totalHours + hoursPerDay));
  return [
    { name: "a step of the work clock without hands", value: idle * 1000, unit: "µs", budget: 0.5 },
    { name: `a farm hour with ${farm.tiles.size} crops`, value: hour, unit: "ms", budget: 2 },
    ...walking,
    { name: "a day of five field hands", value: day, unit: "ms" },
  ];
}

function walkingFigures(farm: TestFarm): Figure[] {
  const total = (slices: number[]) => slices.reduce((sum, slice) => sum + slice);
  const first = timeSlices(farm);
  // The fastest of five builds, judged by the sum of its slices. It must come after `first`, which
  // would otherwise no longer run on cold code.
  const [again] = Array.from({ length: 5 }, () => timeSlices(farm)).sort((a, b) => total(a) - total(b));
  const cache = new NavCache();
  const look = () => {
    // A new revision before each look keeps the cache from finding the number it saw last time.
    farm.world.editRev++;
    return timed(() => cache.takeChanges(farm));
  };
  return [
    { name: "the first walking graph, on cold code", value: total(first), unit: "ms" },
    { name: "its longest slice", value: Math.max(...first), unit: "ms" },
    { name: `a later walking graph, in ${again.length} slices`, value: total(again), unit: "ms" },
    { name: "its longest slice", value: Math.max(...again), unit: "ms", budget: 8 },
    { name: "looking for changes of the farm", value: median(Array.from({ length: 9 }, look)), unit: "ms", budget: 4 },
  ];
}

/** Builds the graph as the field work does, and answers the milliseconds of each slice. */
function timeSlices(farm: TestFarm): number[] {
  const start = performance.now();
  const graph = new FarmNav(farm);
  // The constructor's own work is the first slice, so it counts towards both the total and the
  // longest slice.
  const slices = [performance.now() - start];
  while (!graph.complete) slices.push(timed(() => graph.grow()));
  return slices;
}
