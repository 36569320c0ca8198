// Builds a crop model for another thread.

import type { MeshData } from "../../core/model-mesh";
import { cropModels } from "../../models/crops/crop-models";
import { sendableMesh } from "../../models/sendable-mesh";

export function buildCropMesh(name: string): MeshData {
  return sendableMesh(cropModels[name]());
}
