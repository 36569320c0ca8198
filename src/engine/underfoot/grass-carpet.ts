// A dense sward of single blades on the grass near the camera. The page only says where the roots are, a tile at a
// time; the vertex shader shapes, bends and colours each blade. This file decides which tiles exist and are drawn.
import type { RendererApi } from "../../api/renderer";
import { planeLength } from "../../core/geometry";
import type { Vec3 } from "../../core/vec";
import { chunkSize, type World } from "../../core/world/world";
import { type PendingProgram, startProgram } from "../gl/program";
import { programSources } from "../shaders/programs";
import { type CarpetView, drawCarpet } from "./grass-drawing";
import { BladeSower, GrassTile, grassTileBlocks } from "./grass-tile";

/** Something that parts the grass. */
export type GrassPusher = readonly [x: number, z: number, radius: number, strength: number];
const grassPushers = 8;

const buildBudget = 3;
/** With more tiles than this, those that lie `pruneMargin` metres beyond the radius are freed. */
const tilesKept = 160;
const pruneMargin = 16;
const tilesPerChunk = chunkSize / grassTileBlocks;

export class GrassCarpet implements CarpetView {
  readonly program: PendingProgram;
  density = 1;
  radius = 20;
  winter = 0;
  readonly push = new Float32Array(grassPushers * 4);
  readonly want: GrassTile[] = [];

  private readonly tiles = new Map<number, GrassTile>();
  private readonly sower = new BladeSower();
  private world: World | null = null;
  private active = false;
  /** The eye and the radius of the last selection. */
  private lastX = 0;
  private lastZ = 0;
  private lastRadius = 0;
  /** The selection must be made again even if the eye has not moved. */
  private selectionDirty = true;

  constructor(private readonly renderer: RendererApi) {
    const { vertex, fragment } = programSources.grassCarpet;
    this.program = startProgram(renderer.gl, vertex, fragment, "grassCarpet");
    renderer.chunkListeners.push((cx, cz) => this.chunkChanged(cx, cz));
    renderer.extraPasses.push((_gl, env, pass, _renderer, shadowsOn) => {
      if (pass === "opaque" && this.want.length > 0) drawCarpet(renderer, this.program.finish(), this, env, shadowsOn);
    });
  }

  update(world: World, eye: Vec3, active: boolean, winter = 0): void {
    if (world !== this.world) this.release();
    this.world = world;
    this.winter = winter;
    this.active = active && this.density > 0.001 && this.radius > 1;
    if (!this.active) {
      this.want.length = 0;
      this.selectionDirty = true;
      return;
    }
    if (!this.selectionDirty && eye[0] === this.lastX && eye[2] === this.lastZ && this.radius === this.lastRadius)
      return;
    this.lastX = eye[0];
    this.lastZ = eye[2];
    this.lastRadius = this.radius;
    this.select(world, buildBudget);
  }

  /** Builds every tile that the last update had to leave for later. */
  buildAll(): void {
    if (this.world && this.active) this.select(this.world, Infinity);
  }

  /** Takes the first eight. */
  setPushers(pushers: readonly GrassPusher[]): void {
    this.push.fill(0);
    for (let index = 0; index < Math.min(grassPushers, pushers.length); index++)
      this.push.set(pushers[index], 4 * index);
  }

  /** Frees every tile and lets go of the world. */
  release(): void {
    for (const tile of this.tiles.values()) tile.free(this.renderer.gl);
    this.tiles.clear();
    this.want.length = 0;
    this.world = null;
    this.selectionDirty = true;
  }

  private chunkChanged(cx: number, cz: number): void {
    for (let tz = cz * tilesPerChunk; tz < (cz + 1) * tilesPerChunk; tz++) {
      for (let tx = cx * tilesPerChunk; tx < (cx + 1) * tilesPerChunk; tx++) {
        const tile = this.tiles.get(tileIndex(tx, tz));
        if (tile) tile.stale = this.selectionDirty = true;
      }
    }
  }

  private select(world: World, budget: number): void {
    const { lastX, lastZ, lastRadius: radius, want } = this;
    let buildsLeft = budget;
    this.selectionDirty = false;
    want.length = 0;
    for (let tz = tileOf(lastZ - radius); tz <= tileOf(lastZ + radius); tz++) {
      for (let tx = tileOf(lastX - radius); tx <= tileOf(lastX + radius); tx++) {
        const distance = this.distanceTo(tx * grassTileBlocks, tz * grassTileBlocks);
        if (distance > radius) continue;
        let tile = this.tiles.get(tileIndex(tx, tz));
        // A stale tile keeps its old blades until its turn comes.
        if (!tile || tile.stale) {
          if (buildsLeft-- > 0) tile = this.build(world, tx, tz);
          else this.selectionDirty = true;
        }
        if (!tile?.n) continue;
        tile.d = distance;
        want.push(tile);
      }
    }
    want.sort(nearestFirst);
    if (this.tiles.size > tilesKept) this.prune();
  }

  private build(world: World, tx: number, tz: number): GrassTile {
    const tile = this.tiles.get(tileIndex(tx, tz)) ?? new GrassTile(tx * grassTileBlocks, tz * grassTileBlocks);
    tile.upload(this.renderer.gl, this.sower.sow(world, tile));
    tile.stale = false;
    this.tiles.set(tileIndex(tx, tz), tile);
    return tile;
  }

  private prune(): void {
    for (const [index, tile] of this.tiles) {
      if (this.distanceTo(tile.x0, tile.z0) <= this.lastRadius + pruneMargin) continue;
      tile.free(this.renderer.gl);
      this.tiles.delete(index);
    }
  }

  /** From the eye to the nearest point of the tile with this first block. */
  private distanceTo(x0: number, z0: number): number {
    const dx = Math.max(x0 - this.lastX, this.lastX - x0 - grassTileBlocks, 0);
    const dz = Math.max(z0 - this.lastZ, this.lastZ - z0 - grassTileBlocks, 0);
    return planeLength(dx, dz);
  }
}

function tileOf(coordinate: number): number {
  return Math.floor(coordinate / grassTileBlocks);
}

function tileIndex(tx: number, tz: number): number {
  return tx + tz * 4096;
}

function nearestFirst(a: GrassTile, b: GrassTile): number {
  return a.d - b.d;
}
