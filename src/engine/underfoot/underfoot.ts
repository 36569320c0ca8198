// The game's `underfoot`: everything that happens where feet meet the ground. A footfall sounds like its surface,
// snow keeps the prints, and the grass carpet parts around whoever walks in it.
import type { StepLogEntry, UnderfootApi } from "../../api/effects";
import { seasons } from "../../core/time";
import type { Vec3 } from "../../core/vec";
import type { World } from "../../core/world/world";
import { type BootPrint, BootPrints } from "./boot-prints";
import { footstepVoice, landingVoice } from "./footstep-voices";
import { GrassCarpet, type GrassPusher } from "./grass-carpet";
import { listPushers, type TrailPoint } from "./grass-pushers";
import { SnowTracks } from "./snow-tracks";
import { type SurfaceInfo, surfaceUnder } from "./surfaces";
import { footPoint, headingOf, isRunning, type UnderfootGame } from "./underfoot-game";

const stepsLogged = 24;
const trailLength = 4;
const printDrawRange = 60;
/** From this many metres up, single blades cannot be told from the ground. */
const carpetCeiling = 14;
const landingDepth = 1.15;

export class Underfoot implements UnderfootApi {
  readonly carpet: GrassCarpet;
  tracks: SnowTracks;
  readonly log: StepLogEntry[] = [];
  /** For tuning from the console: pushers that go before all others. */
  testPush: readonly GrassPusher[] | null = null;

  private readonly prints: BootPrints;
  private readonly printsInRange: BootPrint[] = [];
  /** The newest step first. */
  private readonly trail: TrailPoint[] = [];
  /** The foot of the last step that was heard. */
  private side = 1;
  private lastWorld: World | null = null;

  constructor(private readonly game: UnderfootGame) {
    // In this order, so that the prints are drawn after the grass.
    this.carpet = new GrassCarpet(game.renderer);
    this.prints = new BootPrints(game.renderer);
    this.tracks = new SnowTracks(game);
  }

  finishPrograms(): void {
    this.carpet.program.finish();
    this.prints.program.finish();
  }

  step(): void {
    const { player, audio } = this.game;
    const surface = this.noteSurface("step");
    this.side = -this.side;
    footstepVoice(audio, surface, { run: isRunning(player), crouch: player.crouching, side: this.side });
    const [x, z] = footPoint(player.pos[0], player.pos[2], headingOf(player), this.side);
    this.trail.unshift({ x, z, age: 0 });
    if (this.trail.length > trailLength) this.trail.pop();
  }

  land(speed: number): void {
    const { player, audio } = this.game;
    const surface = this.noteSurface("land");
    landingVoice(audio, surface, speed);
    for (const side of [-1, 1]) this.tracks.footPrint(player.pos, headingOf(player), side, surface, landingDepth);
  }

  update(dt: number, eye: Vec3): void {
    const { game, carpet } = this;
    if (game.world !== this.lastWorld) this.release();
    this.lastWorld = game.world;
    this.tracks.update();
    this.showPrintsNear(eye);

    const active = this.seesGrass(eye);
    carpet.update(game.world, eye, active, game.sim.time.season === seasons.winter ? 1 : 0);
    if (!active) return;
    for (const step of this.trail) step.age += dt;
    const pushers = listPushers(game, this.trail);
    carpet.setPushers(this.testPush ? [...this.testPush, ...pushers] : pushers);
  }

  release(): void {
    this.carpet.release();
    this.tracks = new SnowTracks(this.game);
    this.trail.length = 0;
    this.lastWorld = null;
  }

  /** What the player stands on; it goes into the log. */
  private noteSurface(what: StepLogEntry["what"]): SurfaceInfo {
    const { pos, inWater } = this.game.player;
    const surface = surfaceUnder(this.game, ...pos, inWater);
    this.log.push({ what, kind: surface.kind, sound: surface.label, block: surface.blockName });
    if (this.log.length > stepsLogged) this.log.shift();
    return surface;
  }

  private showPrintsNear(eye: Vec3): void {
    const { printsInRange } = this;
    printsInRange.length = 0;
    for (const print of this.tracks.list) {
      const distance = Math.max(Math.abs(print.x - eye[0]), Math.abs(print.z - eye[2]));
      if (distance <= printDrawRange) printsInRange.push(print);
    }
    this.prints.set(printsInRange);
  }

  private seesGrass(eye: Vec3): boolean {
    const { mode, prevMode, world } = this.game;
    const asFarmer = mode === "farmer" || (mode === "paused" && prevMode !== "god");
    return asFarmer && eye[1] - world.surfaceY(eye[0], eye[2]) < carpetCeiling;
  }
}
