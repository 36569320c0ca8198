// Lightning, while the weather has any: a flicker over the whole sky, thunder after it, and a bolt when it is near.

import type { StormApi } from "../api/audio";
import type { FrameEnv } from "../api/frame-env";
import type { GameApi } from "../api/game";
import { happens, randomIn } from "../core/chance";
import type { Rgb } from "../core/colour";
import { vecAddScaled } from "../core/vec";
import type { World } from "../core/world/world";
import { spawnBolt } from "./bolt";

export interface StormGame extends Pick<GameApi, "mode" | "indoors"> {
  readonly sim: { readonly weather: { readonly lightning: number } };
  readonly settings: Pick<GameApi["settings"], "reduceMotion">;
  readonly gfx: Pick<GameApi["gfx"], "weather">;
  readonly player: Pick<GameApi["player"], "pos" | "yaw">;
  readonly world: Pick<World, "surfaceY">;
  readonly particles: Pick<GameApi["particles"], "spawn">;
  readonly audio: Pick<GameApi["audio"], "play">;
}

interface FlashPulse {
  /** Seconds since it began; negative while it waits. */
  t: number;
  len: number;
  /** Its strength at the start, from which it fades. */
  k: number;
}

interface PendingThunder {
  /** Seconds until it is played; the sound adds its own time of travel. */
  t: number;
  dist: number;
}

/** What a full flash adds to the light of the sky. */
const flashColour: Rgb = [0.3, 0.33, 0.46];
/** A strike farther than this shows no bolt, in metres. */
const farthestBolt = 1500;

export class Storm implements StormApi {
  /** Seconds of full lightning until the next strike. */
  t = 4;
  /** Of this frame, 0 to 1. */
  flash = 0;
  private fl: FlashPulse[] = [];
  private thunder: PendingThunder[] = [];

  constructor(private readonly game: StormGame) {}

  update(dt: number): void {
    const { mode, sim, audio } = this.game;
    if (mode === "title") return;
    const { lightning } = sim.weather;
    if (lightning > 0.1) this.t -= dt * lightning;
    if (this.t <= 0) {
      this.t = randomIn(5, 23);
      this.strike();
    }

    this.flash = 0;
    for (const pulse of this.fl) {
      pulse.t += dt;
      if (pulse.t > 0) this.flash = Math.max(this.flash, pulse.k * (1 - pulse.t / pulse.len));
    }
    if (this.fl.length > 0) this.fl = this.fl.filter(({ t, len }) => t < len);
    for (const pending of this.thunder) {
      pending.t -= dt;
      if (pending.t <= 0) audio.play("thunder", { dist: pending.dist });
    }
    if (this.thunder.length > 0) this.thunder = this.thunder.filter(({ t }) => t > 0);
  }

  apply(env: Pick<FrameEnv, "flash" | "ambSky" | "ambGround">): void {
    env.flash = this.flash * (this.game.settings.reduceMotion ? 0.35 : 1);
    if (env.flash <= 0) return;
    // Copies: the lists that the frame holds may be somebody's constants.
    env.ambSky = vecAddScaled(env.ambSky, flashColour, env.flash);
    env.ambGround = vecAddScaled(env.ambGround, flashColour, 0.5 * env.flash);
  }

  private strike(): void {
    const { game } = this;
    const aloft = game.mode === "god" || game.mode === "godexit";
    const dist = (aloft ? 1200 : 150) + randomIn(0, 2600);
    const strength = Math.min(1, 0.25 + 900 / (dist + 400)) * (game.indoors ? 0.45 : 1);
    this.fl.push({ t: 0, len: 0.12, k: strength }, { t: -randomIn(0.16, 0.24), len: 0.1, k: 0.6 * strength });
    if (happens(0.5)) this.fl.push({ t: -randomIn(0.32, 0.47), len: 0.16, k: 0.8 * strength });
    this.thunder.push({ t: 0.05, dist });
    if (dist < farthestBolt && !aloft && game.gfx.weather >= 2) this.bolt(dist);
  }

  /** A bolt is drawn much nearer than it is heard, and somewhere in front of the player. */
  bolt(dist: number): void {
    const { player, world, particles } = this.game;
    const direction = player.yaw + randomIn(-0.8, 0.8);
    const reach = Math.min(0.3 * dist, 420);
    const x = player.pos[0] + Math.sin(direction) * reach;
    const z = player.pos[2] - Math.cos(direction) * reach;
    spawnBolt(particles, x, world.surfaceY(x, z) + 1, z, 1 + reach / 160);
  }
}
