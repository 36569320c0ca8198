// The game's `lights`. Keeps the light volume around what the camera looks at and tells it which lamps and fires
// burn, lets the eye get used to a room, and hands the renderer the volume together with this frame's headlights.
import type { LocalLightsApi } from "../../api/effects";
import type { FrameEnv } from "../../api/frame-env";
import type { GameApi } from "../../api/game";
import type { LightBinding, RendererApi } from "../../api/renderer";
import { titleFocus } from "../../core/valley/landmarks";
import type { Vec3 } from "../../core/vec";
import type { World } from "../../core/world/world";
import { lightVolumeSize } from "../quality/graphics";
import { Headlights } from "./headlights";
import { LightVolume, rebuildReasons } from "./light-volume";
import { pointSources, type SourcesGame } from "./point-sources";
import { emitterSignatures } from "./snapshot";

export interface LightsGame extends SourcesGame, Pick<GameApi, "world" | "mode" | "prevMode" | "driving" | "env"> {
  readonly renderer: Pick<RendererApi, "gl" | "light">;
  readonly gfx: { readonly lamps: number };
  /** One byte a world column: 0 where a building is dark. */
  readonly lightMask: Uint8Array;
  readonly player: { readonly pos: Vec3 };
  readonly ride: { readonly x: number; readonly y: number; readonly z: number };
  readonly god: { readonly cam: { tx: number; tz: number } };
}

const secondsBetweenGatherings = 0.5;
/** Lamps count as on from this much evening glow. */
const leastGlow = 0.002;
const fireGain = 0.85;

export class LocalLights implements LocalLightsApi {
  inside = 0;
  private readonly headlights = new Headlights();
  readonly near = this.headlights.near;

  private vol: LightVolume | null = null;
  /** The `lamps` setting and the world that the volume was made for. */
  private preset = 0;
  private volumeWorld: World | null = null;
  /** Seconds until the sources are gathered again. */
  private t = 0;
  /** The sources that the volume has, or has been asked for. */
  private lampSig = "";
  private fireSig = "";
  /** The emitter list of the build that was seen last. */
  private emitRef: readonly number[] | null = null;
  /** The next adaptation jumps to its target. */
  private snap = false;
  private readonly gains = new Float32Array([0, fireGain, 1, 1]);
  private binding: LightBinding | null = null;

  constructor(private readonly game: LightsGame) {}

  car(kind: string, x: number, y: number, z: number, yaw: number, strength = 1): void {
    this.headlights.add(kind, x, y, z, yaw, strength);
  }

  update(dt: number): void {
    const volume = this.ensure();
    this.follow(volume);
    const glowOn = this.game.env.glow > leastGlow;
    this.t -= dt;
    // A staged scene has no time to count down, and must still get its lamps when its hour is changed.
    if (this.t <= 0 || glowOn !== volume.glowOn) {
      this.t = secondsBetweenGatherings;
      this.gatherSources(volume, glowOn);
    }
    volume.step(this.game.world);
  }

  finish(): void {
    this.snap = true;
    if (!this.vol) return;
    this.t = 0;
    this.update(0);
    this.vol.finish(this.game.world);
  }

  adapt(env: FrameEnv, eye: Vec3, dt: number): void {
    const sky = this.vol ? this.vol.skyAt(eye[0], eye[1], eye[2]) : 1;
    const target = sky === null ? this.inside : 1 - Math.min(1, sky / 0.75);
    this.inside += (target - this.inside) * (this.snap ? 1 : Math.min(1, 1.6 * dt));
    this.snap = false;
    env.exposure *= 1 + this.inside * (0.15 + 1.9 * env.day);
  }

  pickSpots(eye: Vec3): void {
    this.headlights.pick(eye, this.game.env);
  }

  bind(renderer: Pick<RendererApi, "light">, env: FrameEnv): void {
    const { vol, headlights, gains } = this;
    if (!vol?.ready) {
      renderer.light = null;
      return;
    }
    const { spotP, spotD, nSpots } = headlights;
    this.binding ??= { tex: vol.tex, o: vol.origin, s: [vol.sx, vol.sy, vol.sz], k: gains, spotP, spotD, n: 0 };
    this.binding.tex = vol.tex;
    this.binding.o = vol.origin;
    this.binding.n = nSpots;
    gains[0] = 2 * env.glow;
    renderer.light = this.binding;
  }

  release(): void {
    this.vol?.dispose();
    this.vol = this.volumeWorld = this.emitRef = this.binding = this.game.renderer.light = null;
    this.lampSig = this.fireSig = "";
    this.t = 0;
  }

  /** The volume for the present world and setting; a new one when either has changed. */
  private ensure(): LightVolume {
    const { world, gfx, renderer } = this.game;
    if (this.vol && this.preset === gfx.lamps && this.volumeWorld === world) return this.vol;
    this.release();
    this.preset = gfx.lamps;
    this.volumeWorld = world;
    this.vol = new LightVolume(renderer.gl, ...lightVolumeSize(gfx.lamps));
    return this.vol;
  }

  /** The box reaches further up than down, and moves only once the centre has strayed by about a fifth of it. */
  private follow(volume: LightVolume): void {
    const { sx, sy, sz } = volume;
    const centre = this.centre();
    const x = Math.floor(centre[0] - sx / 2);
    const y = Math.floor(centre[1] - 0.4 * sy);
    const z = Math.floor(centre[2] - sz / 2);
    const last = volume.nextOrigin ?? volume.jobOrigin;
    const strayed =
      !last ||
      Math.abs(x - last[0]) > 0.2 * sx ||
      Math.abs(y - last[1]) > 0.18 * sy ||
      Math.abs(z - last[2]) > 0.2 * sz;
    if (strayed) volume.request(rebuildReasons.blocks, [x, y, z]);
  }

  private centre(): Vec3 {
    const { game } = this;
    const { mode } = game;
    if (mode === "god" || mode === "godexit" || (mode === "paused" && game.prevMode === "god")) {
      const { tx, tz } = game.god.cam;
      return [tx, game.world.surfaceY(tx, tz) + 2, tz];
    }
    if (mode === "title") return titleFocus;
    if (game.driving) return [game.ride.x, game.ride.y + 1, game.ride.z];
    const { pos } = game.player;
    return [pos[0], pos[1] + 1, pos[2]];
  }

  /** Gives the volume the present sources, and asks for a build only when they differ from what it has. */
  private gatherSources(volume: LightVolume, glowOn: boolean): void {
    const { lamps, fires } = pointSources(this.game, glowOn);
    volume.mask = this.game.lightMask;
    volume.glowOn = glowOn;
    volume.lamps = lamps;
    volume.fires = fires;
    if (volume.emit !== this.emitRef) {
      this.emitRef = volume.emit;
      this.lampSig = volume.sourceSignatures?.lamps ?? "";
      this.fireSig = volume.sourceSignatures?.fires ?? "";
    }
    const present = emitterSignatures(volume.emit, volume);
    if (present.lamps !== this.lampSig) volume.request(rebuildReasons.lamps);
    if (present.fires !== this.fireSig) volume.request(rebuildReasons.fires);
    this.lampSig = present.lamps;
    this.fireSig = present.fires;
  }
}
