// A model's mesh as plain lists that can pass between threads, with all that the renderer wants to know of it measured.
import type { MeshData } from "../core/model-mesh";
import { modelLocalBounds } from "../engine/entities/culling";
import { hasParts, hasSlots } from "../engine/entities/vertex-lists";

export function sendableMesh(mesh: MeshData): MeshData {
  const own = (list: ArrayLike<number>) => Float32Array.from(list);
  return {
    p: own(mesh.p),
    n: own(mesh.n),
    c: own(mesh.c),
    part: own(hasParts(mesh) ? mesh.part : []),
    s: mesh.s && hasSlots(mesh) ? own(mesh.s) : null,
    noShadow: mesh.noShadow,
    localBounds: modelLocalBounds(mesh),
  };
}
