// For tests: a small flat meadow with the farmer in it, and as much of a game as the living things ask for.

import { vi } from "vitest";
import type { GameApi } from "../../api/game";
import type { Updated } from "../../api/lifecycle";
import { blockIds } from "../../core/blocks/registry";
import { timeAt } from "../../core/time";
import { fillLayers } from "../../core/world/test-worlds";
import { World } from "../../core/world/world";
import { Farm } from "../farm/farm";
import { Wildlife } from "./wildlife";

/**
 * The level of the grass block itself, not of the air over it: the farmer's feet are one higher,
 * at 47, and the tests build walls and fences from 47 up.
 */
export const meadowLevel = 46;

/**
 * The parts come back twice, spread out and whole as `parts`. Nested objects such as `player` or
 * `weather` are shared with the game either way, but a plain value such as `sleeping` is copied by
 * the spread, so a test must set it on `parts` for the game to see it.
 */
export function testMeadow() {
  const world = new World(128, 128, 80);
  fillLayers(world, blockIds.dirt, 0, meadowLevel);
  fillLayers(world, blockIds.grass, meadowLevel, meadowLevel + 1);
  world.recomputeHeights();
  const weather = { rainRate: 0, temp: 20, drought: 0, system: "high", wind: { x: 0, z: 0 } };
  const parts = {
    world,
    farm: new Farm(world, 1),
    mode: "farmer",
    sleeping: false,
    driving: false,
    realT: 0,
    gfx: { wildlife: 1, weather: 3 },
    player: {
      pos: [64, meadowLevel + 1, 64],
      vel: [0, 0, 0],
      yaw: 0,
      crouching: false,
      eye: () => [64, 48.6, 64],
      dir: () => [0, 0, -1],
    },
    boat: { x: -99, z: -99 },
    renderer: { eye: [64, 48.6, 64] },
    env: { time: 0, day: 1, wind: [0, 0], sunDir: [0, 1, 0] },
    hud: { message: vi.fn() },
    audio: { ctx: { state: "running" }, play: vi.fn(), bird: vi.fn() },
    particles: { spawn: vi.fn() },
    hunting: { down: vi.fn() },
    lakelife: { ring: vi.fn() },
    fishing: { column: () => null, classify: () => ({ type: "lake" }) },
    sim: {
      time: timeAt(7 * 24 + 12),
      weather,
      stats: { townAQI7: 40 },
      wildlife: { deer: 1, rabbits: 0, birds: 0, butterflies: 0, bees: 0, fish: 0 },
      hunt: { turkeys: 0 },
      report: vi.fn(),
      huntOp: () => ({ ok: true, msg: "Permit." }),
    },
  };
  // The double cast turns off type checking here, so a member of the game that the wildlife starts
  // to use has to be added to `parts` by hand.
  const game = parts as unknown as GameApi;
  const none = () => {};
  const noBigAnimals = {
    tick: none,
    spawnTick: none,
    update: none,
    draw: none,
    drawPrints: none,
    drawLift: none,
    scare: none,
    charge: none,
  };
  return { ...parts, parts, game, weather, wildlife: new Wildlife(game, () => noBigAnimals) };
}

/**
 * Steps at 60 frames a second, so 4.1 seconds make 246 updates. `eachFrame` runs after the update
 * and sees its result.
 */
export function runFor(seconds: number, object: Updated, eachFrame?: () => void): void {
  for (let frame = 0; frame < 60 * seconds; frame++) {
    object.update(1 / 60);
    eachFrame?.();
  }
}
