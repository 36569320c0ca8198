// Builds a crop model as plain lists that can pass between threads.

import type { MeshData } from "../../core/model-mesh";
import { modelLocalBounds } from "../../engine/entities/culling";
import { cropModels } from "../../models/crops/crop-models";

export function buildCropMesh(name: string): MeshData {
  const mesh = cropModels[name]();
  const { p, n, c, part, s, noShadow } = mesh;
  const own = (list: ArrayLike<number>) => Float32Array.from(list);
  return {
    p: own(p),
    n: own(n),
    c: own(c),
    part: own(part),
    s: s && own(s),
    noShadow,
    localBounds: modelLocalBounds(mesh),
  };
}
