// What is drawn beyond the view distance, on the GPU: the far mesh around the valley, and the near level of detail,
// coarse tiles of the valley itself that follow the world's changes.
import type { FarLand, FarMesh, Gl, IndexRun, LodBudget, LodStats } from "../../api/renderer";
import { planeLength } from "../../core/geometry";
import { boxInFrustum, type Plane } from "../../core/mat4";
import type { World } from "../../core/world/world";
import type { ViewRange } from "../renderer/chunk-selection";
import { wholeMeshRun } from "./far-regions";
import { buildLodCover } from "./lod-cover";
import { NearLodBuilder } from "./near-lod-builder";

/**
 * One mesh on the GPU: the vertex array and the buffers that it reads, which are made and deleted
 * together.
 */
interface FarUpload {
  vao: WebGLVertexArrayObject;
  bufs: WebGLBuffer[];
}

/** Above any distance within a valley, so that what is in sight comes first. */
const unseenRank = 10_000;

type DirtyHook = World["onDirtyColumn"];

export class DistantTerrain {
  nearLod: NearLodBuilder | null = null;

  private far: (FarUpload & { regions: IndexRun[] }) | null = null;
  /** By tile number. */
  private lodTiles: ((FarUpload & { run: IndexRun }) | undefined)[] = [];
  /** Drawn in place of the tiles that are missing. */
  private cover: (FarUpload & { tiles: IndexRun[] }) | null = null;
  /**
   * The hook as it was before this class took it over, and the one put in its place; both are
   * needed to undo the change.
   */
  private nearLodBinding: { world: World; original: DirtyHook; observer: DirtyHook } | null = null;

  /** `onEdit` hears of every column that the followed world marks as changed. */
  constructor(
    private readonly gl: Gl,
    private readonly onEdit: (world: World, x: number, z: number) => void,
  ) {}

  get isEmpty(): boolean {
    return !this.far && !this.nearLod;
  }

  setFarMesh(land: FarLand | null): void {
    // The old mesh is deleted before the new one is made, so null simply leaves none.
    this.deleteFarVAO(this.far);
    this.far = land && { ...this.makeFarVAO(land), regions: land.regions };
  }

  initNearLod(world: World): void {
    // Clearing comes first because it may put the world's earlier hook back. Following the same
    // world again would otherwise take the old observer for the original and chain onto it.
    this.clearNearLod();
    const builder = new NearLodBuilder(world);
    const original = world.onDirtyColumn;
    const observer = (x: number, z: number, fromAfar: boolean) => {
      original?.(x, z, fromAfar);
      // A hook that was chained on top of this one may keep calling it after the world is let go.
      if (this.nearLod !== builder) return;
      // Only a change flagged `fromAfar` marks the column for the tile builder, while `onEdit`
      // hears of the others too.
      if (fromAfar) builder.markColumn(x, z);
      this.onEdit(world, x, z);
    };
    world.onDirtyColumn = observer;
    this.nearLod = builder;
    this.nearLodBinding = { world, original, observer };
  }

  updateNearLod(view: ViewRange, budget?: LodBudget): LodStats {
    const { nearLod } = this;
    if (!nearLod) return { work: 0, uploads: 0, uploadBytes: 0, pending: 0, lacking: 0 };
    // With every tile there, nothing needs ranking and the cover need not be built.
    if (nearLod.missing.size === 0) return nearLod.step(this.storeTile, budget);
    const { tiles } = this.coverOf(nearLod.world);
    const isSeen = (key: number) => lodTileVisible(tiles[key], view);
    // A lower rank is more urgent: a tile in sight 300 away ranks 300, one out of sight 20 away
    // ranks 10,020.
    const rankOf = (key: number) => distanceToTile(tiles[key], view) + (isSeen(key) ? 0 : unseenRank);
    const stats = nearLod.step(this.storeTile, budget, rankOf);
    stats.lacking = 0;
    // Counted after the step, from the set as the step leaves it. Tiles that are missing but out
    // of sight are not counted.
    for (const key of nearLod.missing) if (isSeen(key)) stats.lacking++;
    return stats;
  }

  /** Draws the regions in sight with the program in use, and answers how many. */
  drawFarMesh(planes: readonly Plane[]): number {
    if (!this.far) return 0;
    this.gl.bindVertexArray(this.far.vao);
    let drawn = 0;
    for (const region of this.far.regions) {
      if (!inFrustum(planes, region)) continue;
      this.drawRun(region);
      drawn++;
    }
    return drawn;
  }

  /** Draws the tiles in sight that reach beyond the view distance, and answers how many. */
  drawTiles(view: ViewRange): number {
    let drawn = 0;
    for (let key = 0; key < this.lodTiles.length; key++) {
      const tile = this.lodTiles[key];
      // Tiles are stored by number in whatever order they are finished, so the list can have
      // holes.
      if (!tile || !lodTileVisible(tile.run, view)) continue;
      this.gl.bindVertexArray(tile.vao);
      this.drawRun(tile.run);
      drawn++;
    }
    return drawn + this.drawCover(view);
  }

  private drawCover(view: ViewRange): number {
    if (!this.nearLod || this.nearLod.missing.size === 0) return 0;
    const { vao, tiles } = this.coverOf(this.nearLod.world);
    let drawn = 0;
    // The cover's tiles are runs of one index buffer, so a single binding serves them all.
    this.gl.bindVertexArray(vao);
    for (const key of this.nearLod.missing) {
      if (!lodTileVisible(tiles[key], view)) continue;
      this.drawRun(tiles[key]);
      drawn++;
    }
    return drawn;
  }

  private coverOf(world: World): FarUpload & { tiles: IndexRun[] } {
    // Built when first needed and kept until `clearNearLod`. It does not remember its world, so it
    // must be dropped before another is followed.
    if (!this.cover) {
      const mesh = buildLodCover(world);
      this.cover = { ...this.makeFarVAO(mesh), tiles: mesh.tiles };
    }
    return this.cover;
  }

  release(): void {
    this.setFarMesh(null);
    this.clearNearLod();
  }

  private clearNearLod(): void {
    const binding = this.nearLodBinding;
    // The old hook returns only if ours is still the outermost. If another was chained on top,
    // overwriting would lose it; our observer then stays in the chain and just passes calls on to
    // the original.
    if (binding && binding.world.onDirtyColumn === binding.observer) binding.world.onDirtyColumn = binding.original;
    this.nearLodBinding = null;
    this.nearLod = null;
    this.deleteFarVAO(this.cover);
    this.cover = null;
    for (const tile of this.lodTiles) this.deleteFarVAO(tile);
    this.lodTiles = [];
  }

  /** The old mesh goes only now, so a tile never vanishes while it is rebuilt. */
  private readonly storeTile = (key: number, mesh: FarMesh): void => {
    const old = this.lodTiles[key];
    this.lodTiles[key] = { ...this.makeFarVAO(mesh), run: wholeMeshRun(mesh) };
    this.deleteFarVAO(old);
  };

  private drawRun({ offset, count }: IndexRun): void {
    // Runs count in indices but WebGL wants bytes: offset 300 becomes 1200.
    this.gl.drawElements(this.gl.TRIANGLES, count, this.gl.UNSIGNED_INT, offset * Uint32Array.BYTES_PER_ELEMENT);
  }

  private makeFarVAO({ positions, colors, normals, indices }: FarMesh): FarUpload {
    const { gl } = this;
    const vao = gl.createVertexArray();
    gl.bindVertexArray(vao);
    const streams = [
      { data: positions, size: 3, type: gl.FLOAT },
      { data: colors, size: 4, type: gl.UNSIGNED_BYTE },
      { data: normals, size: 3, type: gl.BYTE },
    ];
    // A stream's place in the list is its attribute location: positions 0, colours 1, normals 2.
    const bufs = streams.map(({ data, size, type }, location) => {
      const buffer = this.staticBuffer(gl.ARRAY_BUFFER, data);
      gl.enableVertexAttribArray(location);
      // The byte streams are normalised, so a colour of 255 reads as 1 and a normal of 127 as 1;
      // float positions pass unchanged.
      gl.vertexAttribPointer(location, size, type, type !== gl.FLOAT, 0, 0);
      return buffer;
    });
    // The vertex array records the index buffer's binding, so this must happen before it is
    // unbound.
    bufs.push(this.staticBuffer(gl.ELEMENT_ARRAY_BUFFER, indices));
    gl.bindVertexArray(null);
    return { vao, bufs };
  }

  private staticBuffer(target: GLenum, data: ArrayBufferView): WebGLBuffer {
    const buffer = this.gl.createBuffer();
    this.gl.bindBuffer(target, buffer);
    // The data is copied here, so views of a `FarMeshWriter`'s lists may be overwritten
    // afterwards.
    this.gl.bufferData(target, data, this.gl.STATIC_DRAW);
    return buffer;
  }

  private deleteFarVAO(upload: FarUpload | null | undefined): void {
    if (!upload) return;
    for (const buffer of upload.bufs) this.gl.deleteBuffer(buffer);
    this.gl.deleteVertexArray(upload.vao);
  }
}

/**
 * Measures to the tile's farthest corner, so a tile goes only when it lies wholly within the view
 * distance. With the centre at 0, 0, a tile over x 100 to 132 and z 0 to 32 gives 132² + 32² =
 * 18,448: drawn at a distance of 128 (16,384), left out at 136 (18,496).
 */
function lodTileVisible(tile: IndexRun, { planes, lodCenter, eye, viewDist }: ViewRange): boolean {
  if (tile.count === 0 || !inFrustum(planes, tile)) return false;
  const centre = lodCenter ?? eye;
  const dx = Math.max(Math.abs(tile.x0 - centre[0]), Math.abs(tile.x1 - centre[0]));
  const dz = Math.max(Math.abs(tile.z0 - centre[2]), Math.abs(tile.z1 - centre[2]));
  return dx * dx + dz * dz >= viewDist * viewDist;
}

/**
 * Measures on the ground to the tile's middle, unlike the visibility test, and from the same
 * centre.
 */
function distanceToTile({ x0, x1, z0, z1 }: IndexRun, { lodCenter, eye }: ViewRange): number {
  const centre = lodCenter ?? eye;
  return planeLength((x0 + x1) / 2 - centre[0], (z0 + z1) / 2 - centre[2]);
}

function inFrustum(planes: readonly Plane[], box: IndexRun): boolean {
  return boxInFrustum(planes, box.x0, box.minY, box.z0, box.x1, box.maxY, box.z1);
}
