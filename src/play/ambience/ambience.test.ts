/*
 * Runs the ambience over stripes of water and land for each hour and weather in the table, then
 * checks which of dragonflies, fireflies and mist turned up.
 */
import { expect, test } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import { timeAt } from "../../core/time";
import { particleKinds } from "../../engine/particles/kinds";
import { meadowLevel, runFor, testMeadow } from "../wildlife/test-meadow";
import { Ambience } from "./ambience";

// biome-ignore format: table
test.each([
  ["a warm noon",      12, {},                        [true,  false, false]],
  ["a wet noon",       12, { rainRate: 0.4 },         [false, false, false]],
  ["a warm night",     23, {},                        [false, true,  false]],
  ["a cool night",     23, { temp: 12 },              [false, false, false]],
  ["a still dawn",      6, {},                        [false, false, true]],
  ["a windy dawn",      6, { wind: { x: 5, z: 0 } },  [false, false, false]],
])("dragonflies, fireflies and mist at the shore on %s", (_name, hour, change, expected) => {
  const { game, world, sim, weather, particles } = testMeadow();
  for (let z = 0; z < 128; z++) for (let x = 0; x < 128; x++) if (x % 8 < 5) world.set(x, meadowLevel, z, blockIds.water);
  sim.time = timeAt(7 * 24 + hour);
  // The wet and cool rows sit right on the limits: rain of 0.4 and a temperature of 12 already
  // fail the strict tests for mild.
  Object.assign(weather, change);
  const ambience = new Ambience(game);
  runFor(30, ambience);
  const mist = particles.spawn.mock.calls.some(([kind]) => kind === particleKinds.mote);
  expect([ambience.drag.length > 0, ambience.flies.length > 0, mist]).toEqual(expected);
  // Five columns in eight are water, so the expected score is at least 2.2 * 0.625 = 1.375 before
  // the cap at 1; 0.7 leaves room for random samples.
  expect(ambience.nearWater).toBeGreaterThan(0.7);
});
