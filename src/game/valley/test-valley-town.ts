// For tests and benchmarks: a new town on the real valley's ground, woken as the game wakes it, but without a page.

import { World } from "../../core/world/world";
import type { Sim } from "../../sim/assembly/make-api";
import { generateWorld } from "../../worldgen/generate";
import type { GameContext } from "../state";
import { wakeTown } from "./wake-town";

export function wakeValleyTown(seed: number): Sim {
  const game = { world: new World(), seed } as GameContext;
  wakeTown(game, generateWorld(game.world, seed), null);
  return game.sim as Sim;
}
