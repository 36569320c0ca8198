// What lies beyond the view distance: the far mesh, and the valley's own coarse tiles.
import { World } from "../../src/core/world/world";
import { buildFarMesh, valleyBorder } from "../../src/engine/far/far-mesh";
import { lodMeshBytes } from "../../src/engine/far/far-mesh-writer";
import { splitFarRegions } from "../../src/engine/far/far-regions";
import { NearLodBuilder } from "../../src/engine/far/near-lod-builder";
import { generateWorld } from "../../src/worldgen/generate";
import { type Figure, timed } from "./figures";

const seed = 1;
/**
 * With no limit on time, work or uploads, a single `step` makes every tile.
 */
const unlimited = { timeMs: Infinity, maxWork: Infinity, maxUploads: Infinity, maxUploadBytes: Infinity };

export function measure(): Figure[] {
  const world = new World();
  const { T } = generateWorld(world, seed);
  // The valley is generated before the clock starts, but reading its border counts towards the far
  // mesh.
  const farMs = timed(() => splitFarRegions(buildFarMesh(T, seed, valleyBorder(world))));

  const tileBytes: number[] = [];
  const builder = new NearLodBuilder(world);
  const tilesMs = timed(() => builder.step((_key, mesh) => tileBytes.push(lodMeshBytes(mesh)), unlimited));
  // `lastStats` can stand for all tiles because they were made in one step, while `tileBytes`
  // keeps each mesh apart for the maximum.
  return [
    { name: "far mesh, cut into regions", value: farMs, unit: "ms" },
    { name: "all distant tiles", value: tilesMs, unit: "ms" },
    { name: "their size", value: builder.lastStats.uploadBytes / 2 ** 20, unit: "MB" },
    { name: "the largest", value: Math.max(...tileBytes) / 1024, unit: "kB" },
  ];
}
