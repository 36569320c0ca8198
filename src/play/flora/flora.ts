// Keeps the wildflowers and the woods in step with the town's calendar and its logging.

import type { GameApi } from "../../api/game";
import type { FloraApi } from "../../api/wildlife";
import { blockIds } from "../../core/blocks/registry";
import { roundedFlowerBlocks } from "../../core/blocks/sets";
import { daysPerSeason, hoursPerDay } from "../../core/time";
import { flowerSoil, flowerStateAt, flowerStates } from "./flower-year";
import { Regrowth } from "./regrowth";

const flowersPerFrame = 160;
/** The state of a flower that has not been looked at since the load. */
const unseen = 255;

export class Flora implements FloraApi {
  /** One of `flowerStates` for each flower, or `unseen`. */
  readonly state: Uint8Array;
  /** The next flower to look at. */
  cursor = 0;
  readonly regrowth: Regrowth;

  constructor(
    private readonly game: Pick<GameApi, "world" | "sim" | "logTrees">,
    readonly flowers: ArrayLike<number>,
  ) {
    this.state = new Uint8Array(flowers.length / 4).fill(unseen);
    this.regrowth = new Regrowth(game.world);
  }

  update(count = flowersPerFrame): void {
    const { flowers, state } = this;
    if (state.length === 0) return;
    const { time, weather, stats } = this.game.sim;
    const gone = (time.dayOfSeason - 1 + time.hour / hoursPerDay) / daysPerSeason;
    const stress = Math.max(weather.drought, stats.townAQI7 > 110 ? 0.5 : 0);
    for (let left = count; left > 0; left--) {
      const index = this.cursor;
      this.cursor = (index + 1) % state.length;
      const wanted = flowerStateAt(flowers[4 * index], flowers[4 * index + 2], time.season, gone, stress);
      if (wanted !== state[index]) this.change(index, wanted);
    }
  }

  regrow(force = false): void {
    const { world, sim, logTrees } = this.game;
    world.withEditRecording(false, () => this.regrowth.apply(sim.regrowth(), logTrees, force));
  }

  /** Where something else stands in its cell, its soil is gone or it lies in a room, only its state moves on. */
  private change(index: number, wanted: number): void {
    const { world } = this.game;
    const x = this.flowers[4 * index];
    const y = this.flowers[4 * index + 1];
    const z = this.flowers[4 * index + 2];
    const justLoaded = this.state[index] === unseen;
    this.state[index] = wanted;
    const block = world.get(x, y, z);
    if (block !== blockIds.air && !roundedFlowerBlocks[block]) return;
    // What the player picked stays picked until its season moves on.
    if (justLoaded && world.edits.has(world.idx(x, y, z))) return;
    if (!flowerSoil[world.get(x, y - 1, z)] || world.insideAt(x, y, z) !== 0) {
      // Every load sows it again, also on ground that has since been paved, dug away or roofed over.
      if (justLoaded) world.setOwnBlock(x, y, z, blockIds.air);
      return;
    }
    const faded = wanted === flowerStates.wilted ? blockIds.flower_wilted : blockIds.air;
    world.setOwnBlock(x, y, z, wanted === flowerStates.bloom ? this.flowers[4 * index + 3] : faded);
  }
}
