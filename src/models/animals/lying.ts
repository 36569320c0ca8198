// Carcasses: a standing animal rolled over. Nothing of one moves, whatever its instance says.

import { ModelMesh } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import { rotationZ } from "../kit/frames";
import { appendMesh, setMeshPart } from "../kit/mesh-edits";
import { modelParts } from "../kit/parts";

/** On its +x flank. `shift` brings the middle of its body over x = 0, and `lift` its flank onto the ground. */
export function lyingTurn(standing: ModelMesh, shift: number, lift: number): ModelMesh {
  return rolledCopy(standing, -Math.PI / 2, [-shift, lift, 0]);
}

export function bellyUpTurn(standing: ModelMesh, lift: number): ModelMesh {
  return rolledCopy(standing, Math.PI, [0, lift, 0]);
}

function rolledCopy(standing: ModelMesh, roll: number, offset: Vec3): ModelMesh {
  const mesh = appendMesh(new ModelMesh(), standing, rotationZ(roll), offset);
  mesh.setSlot(0, 0);
  if (standing.s) mesh.s?.set(standing.s);
  return setMeshPart(mesh, modelParts.still);
}
