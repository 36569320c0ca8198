// Work with the axe and the pickaxe. While the button is held on one block the work adds up, with chips, sounds and
// the HUD's bar; when it is done the tree falls or the block breaks. A refusal is said once for each target.
import type { BlockTarget, Cell } from "../../api/farm";
import type { ToolsApi } from "../../api/gear";
import { blockIds } from "../../core/blocks/registry";
import { blockCross } from "../../core/blocks/tables";
import { cardinalSteps } from "../../core/geometry";
import { type BreakInfo, breakInfoOf } from "../../core/items/breaking";
import { fellTree } from "../../worldgen/terrain/felling";
import { mineClaimAt } from "./land-claims";
import { hasCanopy, treeFoot } from "./standing-tree";
import type { ToolsGame, WorkTool } from "./tools-game";
import { burstLeaves, dropYield, throwChips } from "./work-effects";
import { type Refusal, refusalOf, workSeconds } from "./work-rules";

/** What the town hears of when it is dug up. */
const minedGoods: ReadonlySet<string> = new Set(["stone", "coal", "copper_ore", "rare_earth"]);
const secondsBetweenBlows = 0.12;
const leafBlocksPerItem = 4;
const saplingChance = 0.4;

export class Tools implements ToolsApi {
  /** The target's "x,y,z"; null while idle. */
  private key: string | null = null;
  /** Seconds of work on it. */
  private prog = 0;
  /** Its refusal has been said. */
  private warned = false;
  /** Seconds until the next blow is seen and heard. */
  private dust = 0;
  /** The player has been told that the beavers' pond drains. */
  private damNote = false;
  /** The mining company in whose rubble the player digs, and has been told so. */
  private rubbleOwner: string | null = null;

  constructor(private readonly game: ToolsGame) {}

  update(dt: number, tool: string | null, target: BlockTarget | null): void {
    if (!target || (tool !== "axe" && tool !== "pickaxe")) return this.reset();
    const key = `${target.x},${target.y},${target.z}`;
    if (key !== this.key) {
      this.reset();
      this.key = key;
      this.warned = false;
    }
    const refusal = refusalOf(this.game, tool, target);
    if (refusal) this.refuse(refusal);
    else this.work(dt, tool, target);
  }

  reset(): void {
    if (this.key !== null) this.game.hud.setProgress(0);
    this.key = null;
    this.prog = 0;
  }

  private refuse({ text, denied }: Refusal): void {
    if (this.warned || text === null) return;
    this.warned = true;
    this.game.hud.message(text);
    if (denied) this.game.audio.play("deny");
  }

  private work(dt: number, tool: WorkTool, target: BlockTarget): void {
    const { hud, audio } = this.game;
    this.prog += dt;
    this.dust -= dt;
    if (this.dust <= 0) {
      this.dust = secondsBetweenBlows;
      throwChips(this.game, target);
      audio.play(tool === "axe" ? "wood_chop" : "dig", { vol: 0.5 });
    }
    const seconds = workSeconds(this.game, tool, target.id);
    hud.setProgress(Math.min(1, this.prog / seconds));
    if (this.prog < seconds) return;

    // Logs are the only blocks that get this far without an entry in the table.
    const info = breakInfoOf(target.id);
    if (info) this.breakBlock(tool, target, info);
    else this.fell(target);
    this.reset();
  }

  /** A living tree leaves its stump; a stump or a bare trunk goes entirely. */
  private fell(target: BlockTarget): void {
    const { world, farm, sim, hud, audio, forage, logIndex } = this.game;
    const foot = treeFoot(world, target);
    const { x, y, z } = foot;
    const living = hasCanopy(world, x, y, z);
    const felled = fellTree(world, x, y, z, living);
    const logs = Math.max(1, felled.logs);
    const leaves = Math.floor(felled.leaves / leafBlocksPerItem);
    dropYield(this.game, "logs", logs, foot, 1.1);
    dropYield(this.game, "leaves", leaves, foot, 1.6);

    let text = living ? timberText(logs, leaves, farm.isMine(x, z)) : deadwoodText(logs);
    if (living && felled.leaves > 0) {
      sim.report({ type: "tree_cut", x, z, logIdx: logIndex.get(`${x},${z}`) });
      if (Math.random() < saplingChance) {
        farm.add("sapling", 1);
        text += " +1 sapling.";
      }
    }
    hud.message(text);
    forage.onBreak("axe", target, living);
    audio.play("fell");
    burstLeaves(this.game, foot);
  }

  private breakBlock(tool: WorkTool, target: BlockTarget, info: BreakInfo): void {
    const { world, farm, sim, hud, audio, forage } = this.game;
    const { x, y, z } = target;
    const item = info.soil && this.touchesWater(target) ? "clay" : info.drop;
    world.set(x, y, z, blockIds.air);
    farm.forgetBlock(x, y, z);
    if (this.isWildPlant(x, y + 1, z)) world.set(x, y + 1, z, blockIds.air);
    this.liftFeet();

    const owner = mineClaimAt(sim, x, z);
    if (owner && owner !== this.rubbleOwner) hud.message(`The rubble belongs to ${owner}.`);
    this.rubbleOwner = owner;
    if (item && !owner) {
      const [least, most] = info.n;
      const qty = least + Math.floor(Math.random() * (most - least + 1));
      dropYield(this.game, item, qty, target, 0.25);
      if (minedGoods.has(item)) sim.report({ type: "mined", x, z, item, qty });
    }
    forage.onBreak(tool, target, false);
    if (target.id === blockIds.beaver_dam) this.breachDam(target);
    audio.play("break");
  }

  /** Where a slope is dug it turns into whole blocks, which can hold the feet of whoever stands at its edge. */
  private liftFeet(): void {
    const { player } = this.game;
    const [x, y, z] = player.pos;
    for (let up = 0; up <= 1; up += 0.1) {
      if (player.collides(x, y + up, z)) continue;
      player.pos[1] = y + up;
      return;
    }
  }

  private touchesWater({ x, y, z }: Cell): boolean {
    const { world } = this.game;
    const beside = cardinalSteps.some(([dx, dz]) => world.get(x + dx, y, z + dz) === blockIds.water);
    return beside || world.get(x, y + 1, z) === blockIds.water;
  }

  /** What the farm keeps a record of must not vanish behind its back. */
  private isWildPlant(x: number, y: number, z: number): boolean {
    const id = this.game.world.get(x, y, z);
    const kept = id === blockIds.sapling || id === blockIds.sprinkler || this.game.farm.cropAtBlock(x, y, z);
    return blockCross[id] === 1 && !kept;
  }

  private breachDam({ x, z }: Cell): void {
    const { sim, dam, hud } = this.game;
    if (!dam.holds(x, z)) return;
    const integrity = sim.wildOp("dam", { n: 1 }).dam ?? 1;
    if (integrity >= 0.5 || this.damNote) return;
    this.damNote = true;
    hud.message("The pond is draining through the gap. The beavers will be back to fix it.", 5);
  }
}

function timberText(logs: number, leaves: number, onOwnLand: boolean): string {
  const fallen = leaves > 0 ? `${logs} logs and ${leaves} leaves` : `${logs} logs`;
  return `Timber! ${fallen} on the ground. ${onOwnLand ? "Chop the stump to clear it." : "The stump will grow back."}`;
}

function deadwoodText(logs: number): string {
  return logs === 1 ? "Cleared the stump." : `${logs} logs on the ground.`;
}
