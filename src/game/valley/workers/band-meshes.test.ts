import { expect, it } from "vitest";
import { blockIds } from "../../../core/blocks/registry";
import { lotDefs } from "../../../core/valley/lots";
import { BandWorld, bandBuffers, cutBands } from "../../../core/world/band";
import { World } from "../../../core/world/world";
import { LodTileJob } from "../../../engine/far/lod-tile";
import { meshChunk } from "../../../engine/mesher/chunk-mesher";
import { generateWorld } from "../../../worldgen/generate";
import { buildLot } from "../../../worldgen/lots/build-lot";
import { bandOrder, bandRows, meshBand } from "./band-meshes";

const bytesOf = (array: ArrayBufferView) => Buffer.from(array.buffer, array.byteOffset, array.byteLength);

function isSame(first: object, second: object): boolean {
  const others = Object.values(second);
  return Object.values(first).every((field, at) =>
    ArrayBuffer.isView(field) ? bytesOf(field).equals(bytesOf(others[at])) : field === others[at],
  );
}

/** Through the mountains, the farm and the town, and along the sea. */
const triedRows = [7, 15];

it("meshes bands of a built-up valley byte for byte as the whole world does", { timeout: 60_000 }, () => {
  const world = new World();
  generateWorld(world, 1);
  world.recordEdits = true;
  for (const { id, uses } of lotDefs.filter((_, index) => index % 6 === 0)) buildLot(world, id, "built", uses[0], 1, 1);
  // From afar a log that somebody placed is no tree.
  world.set(200, world.height[200 + world.W * 480] + 1, 480, blockIds.log);

  const differing: string[] = [];
  let left = 0;
  for (const band of cutBands(world, bandRows)) {
    const row = band.z0 / bandRows;
    if (!triedRows.includes(row)) continue;
    const { chunks, tiles } = meshBand(structuredClone(bandOrder(band), { transfer: bandBuffers(band) }));
    chunks.forEach((mesh, at) => {
      const [cx, cz] = [at % world.CX, 4 * row + Math.floor(at / world.CX)];
      if (!mesh) left++;
      else if (!isSame(mesh, meshChunk(world, cx, cz))) differing.push(`chunk ${cx},${cz}`);
    });
    tiles.forEach((tile, tx) => {
      if (!isSame(tile, new LodTileJob(world, tx, row).finish())) differing.push(`tile ${tx},${row}`);
    });
    expect([chunks.length, tiles.length]).toEqual([256, 16]);
  }
  expect(differing).toEqual([]);
  expect(left).toBeLessThan(32);
});

it.each([
  [75, false],
  [76, true],
  [-1, false],
])("notices whether a look at row %i went beyond the first band", (z, strayed) => {
  const [band] = cutBands(new World(16, 128, 4), bandRows);
  const world = new BandWorld(band);
  world.get(3, 1, z);
  expect(world.strayed).toBe(strayed);
});
