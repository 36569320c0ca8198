// The land around the valley, from nothing but what can be sent to a worker.
import type { FarMesh } from "../../../api/renderer";
import { buildFarMesh, type ValleyBorder } from "../../../engine/far/far-mesh";
import { makeTerrain } from "../../../worldgen/terrain/terrain";

export function buildHorizon({ seed, border }: { seed: number; border: ValleyBorder }): FarMesh {
  return buildFarMesh(makeTerrain(seed), seed, border);
}
