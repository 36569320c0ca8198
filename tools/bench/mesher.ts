// The chunk mesher over a whole generated valley at high detail, as every start runs it.
import { World } from "../../src/core/world/world";
import { floatsPerProp } from "../../src/engine/mesher/chunk-mesh-data";
import { meshChunkInPlace } from "../../src/engine/mesher/chunk-mesher";
import { findMirroredQuads, MirroredIndices } from "../../src/engine/mesher/quad-indices";
import { generateWorld } from "../../src/worldgen/generate";
import { type Figure, median, timed } from "./figures";

export function measure(): Figure[] {
  const world = new World();
  generateWorld(world, 1);
  const times: number[] = [];
  const ownIndices = new MirroredIndices();
  let indexTime = 0;
  let vertexBytes = 0;
  let indexBytes = 0;
  let props = 0;
  for (let chunk = 0; chunk < world.CX * world.CZ; chunk++) {
    const start = performance.now();
    const mesh = meshChunkInPlace(world, chunk % world.CX, Math.floor(chunk / world.CX));
    times.push(performance.now() - start);
    indexTime += timed(() => {
      const mirrors = findMirroredQuads(mesh.opaque);
      if (mirrors) indexBytes += ownIndices.of(mirrors).byteLength;
    });
    vertexBytes += mesh.opaque.length + mesh.water.length;
    props += (mesh.props?.length ?? 0) / floatsPerProp;
  }
  const slowestFirst = [...times].sort((a, b) => b - a);
  return [
    { name: "a chunk's mesh, median", value: median(times), unit: "ms", budget: 1 },
    { name: "a chunk's mesh, 99th percentile", value: slowestFirst[Math.floor(times.length / 100)], unit: "ms" },
    { name: "all chunks' meshes", value: times.reduce((sum, time) => sum + time), unit: "ms" },
    { name: "all chunks' index lists", value: indexTime, unit: "ms" },
    { name: "vertices", value: vertexBytes / 1e6, unit: "MB" },
    { name: "index lists", value: indexBytes / 1e6, unit: "MB" },
    { name: "props", value: props, unit: "" },
  ];
}
