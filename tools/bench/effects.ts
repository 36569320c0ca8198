// The close-range effects in the middle of the town: a full pool of particles, the light volume, the grass carpet.
import { titleFocus } from "../../src/core/valley/landmarks";
import type { Vec3 } from "../../src/core/vec";
import { World } from "../../src/core/world/world";
import { createTestGl } from "../../src/engine/gl/test-gl";
import { runToEnd } from "../../src/engine/light/light-grid";
import { LightVolume, lightBudgetMs, rebuildReasons } from "../../src/engine/light/light-volume";
import { lightSnapshot } from "../../src/engine/light/snapshot";
import { LightVolumeSolver } from "../../src/engine/light/solver";
import { particleKinds } from "../../src/engine/particles/kinds";
import { ParticleSystem } from "../../src/engine/particles/particle-system";
import { particleCapacity } from "../../src/engine/particles/pool";
import { lightVolumeSize } from "../../src/engine/quality/graphics";
import { Renderer } from "../../src/engine/renderer/renderer";
import { createFrameEnv } from "../../src/engine/sky/environment";
import { BladeSower, GrassTile } from "../../src/engine/underfoot/grass-tile";
import { generateWorld } from "../../src/worldgen/generate";
import { type Figure, median, timed } from "./figures";

const size = lightVolumeSize(128);
/**
 * Half of 128 is taken off x and z, so that the title's focus lies in the middle of a volume 128
 * blocks wide; the height is fixed.
 */
const corner: Vec3 = [titleFocus[0] - 64, 22, titleFocus[2] - 64];

export function measure(): Figure[] {
  const world = new World();
  generateWorld(world, 1);
  const snapshot = () => runToEnd(lightSnapshot(world, size, corner, { glowOn: true }));
  // Taken once, outside the timing, so that the solver's figure leaves out the cost of the
  // snapshot. Each run makes a new solver from it.
  const taken = snapshot();
  const solve = () => runToEnd(new LightVolumeSolver(taken).run());
  const steps = pageSideSteps(world);
  return [
    { name: "9,000 particles in a snowfall, a frame", value: particleFrame(true), unit: "ms", budget: 1 },
    { name: "9,000 particles in the rain, a frame", value: particleFrame(false), unit: "ms", budget: 1 },
    { name: "light volume, snapshot", value: medianTime(9, snapshot), unit: "ms" },
    { name: "light volume, solve", value: medianTime(9, solve), unit: "ms" },
    { name: "light volume without a worker, frames a build", value: steps.length, unit: "" },
    { name: "light volume without a worker, a frame", value: median(steps), unit: "ms", budget: lightBudgetMs },
    { name: "a full tile of grass", value: grassTile(world), unit: "ms" },
  ];
}

function medianTime(times: number, work: () => unknown): number {
  return median(Array.from({ length: times }, () => timed(work)));
}

/** The heaviest weather, and smoke in all other slots: moved, and written out for the GPU. */
function particleFrame(snowFall: boolean): number {
  const { gl, canvas } = createTestGl();
  const renderer = new Renderer(canvas);
  const particles = new ParticleSystem(renderer);
  const env = { ...createFrameEnv(), snowFall };
  const frame = () => {
    particles.update(1 / 60, [], [2, 1], titleFocus, env, 10, 0, 1);
    // The pass is called directly, without drawing a whole frame. This counts on the particle
    // system's pass being the first in this new renderer.
    renderer.extraPasses[0](gl, env, "transparent", renderer, false);
  };
  // The result is dropped: these 30 frames let the weather take its slots before smoke fills the
  // rest. Filling the pool first would leave the weather no room.
  medianTime(30, frame);
  while (particles.n < particleCapacity) particles.spawn(particleKinds.puff, 0, 0, 0, 0, 1, 0, 99, 1, 2, [1, 1, 1, 1]);
  // 400 frames of 1/60 second move the particles through less than seven seconds.
  return medianTime(400, frame);
}

function pageSideSteps(world: World): number[] {
  const volume = new LightVolume(createTestGl().gl, ...size, { workerSource: "" });
  volume.glowOn = true;
  volume.request(rebuildReasons.all, corner);
  const steps: number[] = [];
  // Each entry is one call of `step`, as one frame would make it, so the list's length is the
  // number of frames a build takes and its median the cost of a frame. The request must come
  // first, since the loop runs only while the volume is busy.
  while (volume.busy()) steps.push(timed(() => volume.step(world)));
  volume.dispose();
  return steps;
}

function grassTile(world: World): number {
  const sower = new BladeSower();
  const times: number[] = [];
  for (let x = 0; x < world.W; x += 8) {
    const tile = new GrassTile(x, 448);
    const time = timed(() => sower.sow(world, tile));
    // The number of blades is known only after sowing. Tiles with 4,000 or fewer, as on roads or
    // under houses, are left out, because their short times would pull the median below that of a
    // full tile.
    if (tile.n > 4000) times.push(time);
  }
  return median(times);
}
