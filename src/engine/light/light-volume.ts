// The lamp, sky and fire light of a box of cells, kept up to date in a 3D texture.
//
// A build goes: wanted, snapshot (on the page, in slices), solve (in the worker, or else on the page in slices),
// completed, uploaded (in slices, to a spare texture), published. Every request raises `revision`, and only a build of
// the present revision is published. Until then the texture keeps the last one.
import type { PointLight } from "../../api/effects";
import type { Clock, Gl } from "../../api/renderer";
import { freeResult } from "../../core/free-result";
import type { Vec3 } from "../../core/vec";
import type { World } from "../../core/world/world";
import {
  gridIndexAt,
  type LightBox,
  type LightResult,
  lightClasses,
  type Resumable,
  runToEnd,
  type SourceSignatures,
} from "./light-grid";
import { emitterSignatures, lightClassOf, lightSnapshot, lightSourceKind, type PageSnapshot } from "./snapshot";
import { LightVolumeSolver } from "./solver";
import { WorkerLink, type WorkerOptions } from "./worker-link";

/** Why a build is wanted. Whatever the reason, it works out everything anew. */
export const rebuildReasons = { blocks: 1, lamps: 2, fires: 4, all: 7 } as const;

export const lightBudgetMs = 2.5;
const mostSlicesPerStep = 4096;
/** The whole texture has megabytes, which would be felt in one frame. */
const layersPerUpload = 8;

/** What a build knows of itself once its snapshot is taken. */
interface Build {
  bits: number;
  revision: number;
  worldEmit: number[];
  sourceSignatures: SourceSignatures;
}

interface CompletedBuild extends Build {
  result: LightResult;
}

type LightJob =
  | { phase: "snapshot"; bits: number; work: Resumable<PageSnapshot> }
  | (Build & { phase: "compute"; work: Resumable<LightResult> })
  | (CompletedBuild & { phase: "upload"; work: Resumable<void> });

export class LightVolume implements LightBox {
  /** The published build's. The next one goes to the spare, and then they change places. */
  tex: WebGLTexture;
  private spareTex: WebGLTexture;
  /** The lowest corner of the published box, of the build that started last, and of the one that is asked for. */
  origin: Vec3 = [0, 0, 0];
  jobOrigin: Vec3 | null = null;
  nextOrigin: Vec3 | null = null;
  /** The published build's lamps and windows, a new list with every build, and its signatures. */
  emit: readonly number[] = [];
  sourceSignatures: SourceSignatures | null = null;

  /** The sources, as the next snapshot will take them. */
  mask: Uint8Array | null = null;
  glowOn = false;
  lamps: readonly PointLight[] = [];
  fires: readonly PointLight[] = [];

  private published: Pick<LightResult, "cls" | "sky"> | null = null;
  /** The reasons that no build has taken up yet. */
  private want = 0;
  private revision = 0;
  private job: LightJob | null = null;
  private inflight: Build | null = null;
  private completed: CompletedBuild | null = null;

  private world: World | null = null;
  private detachFromWorld: (() => void) | null = null;
  private readonly worker: WorkerLink;
  private readonly now: Clock;
  private disposed = false;

  constructor(
    private readonly gl: Gl,
    readonly sx: number,
    readonly sy: number,
    readonly sz: number,
    options: WorkerOptions & { now?: Clock } = {},
  ) {
    this.tex = createVolumeTexture(gl, sx, sy, sz);
    this.spareTex = createVolumeTexture(gl, sx, sy, sz);
    this.now = options.now ?? (() => performance.now());
    this.worker = new WorkerLink(options, {
      onResult: (result) => this.receive(result),
      onFailure: () => {
        this.inflight = null;
        this.request(rebuildReasons.all);
      },
    });
  }

  /** The texture holds a build of the present world. */
  get ready(): boolean {
    return this.published !== null;
  }

  busy(): boolean {
    return this.want !== 0 || this.job !== null || this.inflight !== null || this.completed !== null;
  }

  /** Asks for a build, at a new corner if one is given, and makes any build under way void. */
  request(bits: number, origin?: Vec3): void {
    if (this.disposed) return;
    this.want |= bits | (this.job?.bits ?? 0) | (this.inflight?.bits ?? 0);
    this.revision++;
    if (origin) this.nextOrigin = [...origin];
    this.job = null;
    this.completed = null;
  }

  /** Works for up to `budget` milliseconds, and publishes at most once. */
  step(world: World, budget = lightBudgetMs): void {
    if (this.disposed || budget <= 0) return;
    const start = this.now();
    this.bindWorld(world);
    let spent = 0;
    let longestSlice = 0;
    // It stops when one more slice might not fit, rather than after the one that did not.
    for (let slice = 0; slice < mostSlicesPerStep && spent + longestSlice < budget; slice++) {
      if (!this.advance(world)) return;
      const before = spent;
      spent = this.now() - start;
      longestSlice = Math.max(longestSlice, spent - before);
    }
  }

  /** Builds and publishes at once, on the page. */
  finish(world: World): void {
    if (this.disposed) return;
    this.bindWorld(world);
    this.abandonWork();
    const snapshot = runToEnd(this.startSnapshot(world));
    this.want = 0;
    const result = runToEnd(new LightVolumeSolver(snapshot).run());
    runToEnd(this.upload(result));
    this.publish(result, snapshot);
  }

  /** The sky light at a point, 0 to 1; beyond the box the sky counts as open. Null before the first build. */
  skyAt(x: number, y: number, z: number): number | null {
    if (!this.published) return null;
    const cell = gridIndexAt(this, x, y, z);
    if (cell < 0) return 1;
    return this.published.cls[cell] === lightClasses.opaque ? 0 : this.published.sky[cell] / 255;
  }

  dispose(): void {
    if (this.disposed) return;
    this.disposed = true;
    this.leaveWorld();
    this.want = 0;
    this.lamps = this.fires = [];
    for (const texture of [this.tex, this.spareTex]) this.gl.deleteTexture(texture);
  }

  /** Does one slice of work. False when there is nothing more to do in this frame. */
  private advance(world: World): boolean {
    if (this.completed) {
      const build = this.completed;
      this.completed = null;
      if (!this.hasPresentSources(build)) {
        this.request(rebuildReasons.all);
        return false;
      }
      this.job = { ...build, phase: "upload", work: this.upload(build.result) };
    }
    if (this.inflight) return false;
    if (!this.job) {
      if (this.want === 0) return false;
      this.job = { phase: "snapshot", bits: this.want, work: this.startSnapshot(world) };
      this.want = 0;
    }

    const { job } = this;
    if (job.phase === "snapshot") {
      const slice = job.work.next();
      return !slice.done || this.startSolve(slice.value, job.bits);
    }
    if (job.phase === "upload") {
      if (!job.work.next().done) return true;
      this.job = null;
      this.publish(job.result, job);
      return false;
    }
    const slice = job.work.next();
    if (slice.done) {
      this.job = null;
      this.completed = { ...job, result: slice.value };
    }
    return true;
  }

  private startSnapshot(world: World): Resumable<PageSnapshot> {
    this.jobOrigin = this.latestCorner();
    this.nextOrigin = null;
    return lightSnapshot(world, [this.sx, this.sy, this.sz], this.jobOrigin, this);
  }

  /** True when the page has to do the solving. */
  private startSolve({ worldEmit, ...snapshot }: PageSnapshot, bits: number): boolean {
    const build = { bits, revision: this.revision, worldEmit, sourceSignatures: snapshot.sourceSignatures };
    this.job = null;
    this.inflight = build;
    if (this.worker.solve(snapshot, build.revision)) return false;
    this.inflight = null;
    this.job = { ...build, phase: "compute", work: new LightVolumeSolver(snapshot).run() };
    return true;
  }

  private receive(result: LightResult): void {
    if (this.inflight?.revision === this.revision) this.completed = { ...this.inflight, result };
    else freeResult(result);
    this.inflight = null;
  }

  private hasPresentSources({ worldEmit, sourceSignatures }: Build): boolean {
    const present = emitterSignatures(worldEmit, this);
    return present.lamps === sourceSignatures.lamps && present.fires === sourceSignatures.fires;
  }

  private *upload({ out }: LightResult): Resumable<void> {
    const { gl, sx, sy, sz } = this;
    const bytesPerLayer = 4 * sx * sy;
    for (let z = 0; z < sz; z += layersPerUpload) {
      const end = Math.min(z + layersPerUpload, sz);
      const layers = out.subarray(bytesPerLayer * z, bytesPerLayer * end);
      gl.bindTexture(gl.TEXTURE_3D, this.spareTex);
      gl.pixelStorei(gl.UNPACK_ALIGNMENT, 1);
      gl.texSubImage3D(gl.TEXTURE_3D, 0, 0, 0, z, sx, sy, end - z, gl.RGBA, gl.UNSIGNED_BYTE, layers);
      yield;
    }
  }

  private publish({ out, cls, sky, origin }: LightResult, build: Pick<Build, "worldEmit" | "sourceSignatures">): void {
    [this.tex, this.spareTex] = [this.spareTex, this.tex];
    freeResult({ out });
    if (this.published) freeResult(this.published);
    this.published = { cls, sky };
    this.origin = origin;
    this.emit = build.worldEmit;
    this.sourceSignatures = build.sourceSignatures;
  }

  private latestCorner(): Vec3 {
    return this.nextOrigin ?? this.jobOrigin ?? this.origin;
  }

  private bindWorld(world: World): void {
    if (world === this.world) return;
    this.leaveWorld();
    this.world = world;
    this.want = rebuildReasons.all;

    const previous = world.onChange;
    const observer: World["onChange"] = (x, y, z, newId, oldId) => {
      previous?.(x, y, z, newId, oldId);
      if (world === this.world && altersLight(newId, oldId) && this.feelsChangeAt(x, y, z)) {
        this.request(rebuildReasons.blocks);
      }
    };
    world.onChange = observer;
    this.detachFromWorld = () => {
      if (world.onChange === observer) world.onChange = previous;
    };
  }

  /** A block above the box counts too: it changes the sky that enters. */
  private feelsChangeAt(x: number, y: number, z: number): boolean {
    const [x0, y0, z0] = this.latestCorner();
    return x >= x0 && x < x0 + this.sx && z >= z0 && z < z0 + this.sz && y >= y0;
  }

  private leaveWorld(): void {
    this.detachFromWorld?.();
    this.abandonWork();
    this.world = this.detachFromWorld = this.jobOrigin = this.published = this.sourceSignatures = null;
    this.emit = [];
  }

  private abandonWork(): void {
    this.revision++;
    this.worker.stop();
    this.job = this.inflight = this.completed = null;
  }
}

function altersLight(newId: number, oldId: number): boolean {
  return lightClassOf[newId] !== lightClassOf[oldId] || lightSourceKind[newId] !== lightSourceKind[oldId];
}

function createVolumeTexture(gl: Gl, sx: number, sy: number, sz: number): WebGLTexture {
  const texture = gl.createTexture();
  gl.bindTexture(gl.TEXTURE_3D, texture);
  gl.texStorage3D(gl.TEXTURE_3D, 1, gl.RGBA8, sx, sy, sz);
  for (const filter of [gl.TEXTURE_MIN_FILTER, gl.TEXTURE_MAG_FILTER]) {
    gl.texParameteri(gl.TEXTURE_3D, filter, gl.LINEAR);
  }
  for (const axis of [gl.TEXTURE_WRAP_S, gl.TEXTURE_WRAP_T, gl.TEXTURE_WRAP_R]) {
    gl.texParameteri(gl.TEXTURE_3D, axis, gl.CLAMP_TO_EDGE);
  }
  return texture;
}
