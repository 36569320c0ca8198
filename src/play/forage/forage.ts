// Free bait for whoever looks for it: with the use key, a cast net or a bottle trap, and in the course of other work.

import type { EntitiesApi } from "../../api/entities";
import type { BlockTarget, FarmActionResult } from "../../api/farm";
import type { ForageApi } from "../../api/fishing";
import type { RayHit } from "../../api/player";
import type { SavedSection } from "../../api/save";
import { blockIds } from "../../core/blocks/registry";
import { raidBins } from "./bins";
import { hoeForWorms, siftBrokenBlock, wade } from "./by-the-way";
import { throwNet } from "./cast-net";
import { findAt, softFind } from "./finds";
import type { ForageSave } from "./forage-save";
import { restoreForage, serializeForage } from "./forage-save";
import { Forager } from "./forager";
import { isRaining, nearDoor } from "./surroundings";
import { checkTrap, drawTraps, setTrap } from "./traps";

const blockReach = 5.5;
const waterReach = 8;

export class Forage extends Forager implements ForageApi {
  /** The order decides who gets a press that could mean several things. */
  interact(): boolean {
    const { player, farm, hotbar, slot } = this.game;
    this.roll();
    const block = player.raycast(blockReach);
    const first = player.raycast(waterReach, true);
    const water = first?.id === blockIds.water ? first : null;
    const useOnWater = (item: string | null): boolean => {
      if (!water || (item !== "cast_net" && item !== "bottle_trap") || farm.count(item) < 1) return false;
      if (item === "cast_net") throwNet(this, water);
      else setTrap(this, water);
      return true;
    };

    return (
      checkTrap(this, water ?? block) ||
      useOnWater(hotbar[slot]) ||
      raidBins(this) ||
      (block !== null && findAt(this, block)) ||
      useOnWater("cast_net") ||
      useOnWater("bottle_trap") ||
      (block !== null && !nearDoor(this) && softFind(this, block))
    );
  }

  hoe(result: FarmActionResult, hit: RayHit | null): void {
    if (!result.ok || !hit) return;
    this.roll();
    hoeForWorms(this, result, hit);
  }

  onBreak(tool: "axe" | "pickaxe", target: BlockTarget, felledTree: boolean): void {
    this.roll();
    siftBrokenBlock(this, target, tool === "axe" && !felledTree);
  }

  update(dt: number): void {
    this.t += dt;
    if (this.late) this.late.t -= dt;
    if (this.late && this.late.t <= 0) {
      this.say(this.late.msg, 3.5, "pickup");
      this.late = null;
    }
    wade(this, dt);
  }

  hourly(): void {
    const { time, weather } = this.game.sim;
    this.roll();
    if (isRaining(this)) this.lastRain = time.totalHours;
    if (weather.condition === "storm") this.lastStorm = time.totalHours;
  }

  draw(ents: EntitiesApi): void {
    drawTraps(this, ents);
  }

  serialize(): ForageSave {
    return serializeForage(this);
  }

  restore(section: SavedSection): void {
    restoreForage(this, section);
  }
}
