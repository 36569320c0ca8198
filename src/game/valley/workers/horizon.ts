// The land around the valley, from nothing but what can be sent to a worker.
import type { FarLand } from "../../../api/renderer";
import { buildFarMesh, type ValleyBorder } from "../../../engine/far/far-mesh";
import { splitFarRegions } from "../../../engine/far/far-regions";
import { makeTerrain } from "../../../worldgen/terrain/terrain";

export function buildHorizon({ seed, border }: { seed: number; border: ValleyBorder }): FarLand {
  return splitFarRegions(buildFarMesh(makeTerrain(seed), seed, border));
}
