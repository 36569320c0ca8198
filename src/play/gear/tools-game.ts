// What work with the axe and the pickaxe needs of the game.
import type { AudioApi } from "../../api/audio";
import type { ParticlesApi } from "../../api/effects";
import type { FarmApi } from "../../api/farm";
import type { BeaverDamApi, ForageApi } from "../../api/fishing";
import type { DropsApi } from "../../api/gear";
import type { HudApi } from "../../api/hud";
import type { PlayerApi } from "../../api/player";
import type { SimApi } from "../../api/sim";
import type { World } from "../../core/world/world";

export type WorkTool = "axe" | "pickaxe";

export interface ToolsGame {
  world: World;
  farm: Pick<FarmApi, "count" | "add" | "isMine" | "tileAt" | "chests" | "cropAtBlock" | "forgetBlock">;
  sim: Pick<SimApi, "lots" | "mine" | "westridge" | "report" | "wildOp">;
  player: Pick<PlayerApi, "pos" | "collides">;
  drops: Pick<DropsApi, "spawn">;
  forage: Pick<ForageApi, "onBreak">;
  dam: Pick<BeaverDamApi, "holds">;
  hud: Pick<HudApi, "message" | "setProgress">;
  audio: Pick<AudioApi, "play">;
  particles: Pick<ParticlesApi, "spawn">;
  /** From "x,z" to a tree's number among those that the town may log. */
  logIndex: ReadonlyMap<string, number>;
}
