// The mesh of one chunk's industrial shapes: their flat facets, shaded as the round surfaces that they stand for.

import { type Vec3, vecNormalize } from "../../core/vec";
import { epsilon, planeExcess } from "../../core/world/convex";
import { cutSolid } from "../../core/world/convex-cut";
import type { Face, Plane } from "../../core/world/convex-types";
import { industrialCellAt } from "../../core/world/industrial-cells";
import type { IndustrialPart, IndustrialPlan } from "../../core/world/overlay-types";
import type { World } from "../../core/world/world";
import { blockFaceSlot, ChunkModel } from "./chunk-model";

const white = [1, 1, 1];
/** How far in front of a face it is tested for a neighbouring part. */
const probeDepth = 1e-5;

/**
 * A cell without parts adds nothing, and neither does a part whose cuts leave no solid. A chunk
 * without shapes gives a model with no vertices.
 */
export function buildIndustrialMesh(world: World, chunk: number): ChunkModel {
  const model = new ChunkModel(world, chunk);
  for (const index of world.industrialShapes?.chunks.get(chunk) ?? []) {
    for (const part of industrialCellAt(world, ...world.cellOf(index))?.parts ?? []) {
      const solid = cutSolid(part.x, part.y, part.z, part.cuts);
      if (!solid) continue;
      for (let i = 0; i < solid.faceCount; i++) {
        // Faces on the shape's own surface skip the test and are always drawn. Only the flat sides
        // where a part was cut can be hidden.
        if (!solid.surface(i) && isInnerCut(world, part, solid.pointBefore(i, probeDepth))) continue;
        const face = solid.face(i);
        const normal = face.surface ? (point: Vec3) => smoothNormal(part.plan, face, point) : face.n;
        model.addPolygon(face.p, normal, { colour: white, slot: blockFaceSlot(part.id, face.n), part: 0 });
      }
    }
  }
  return model;
}

/** Whether the same shape goes on behind a face; `probe` lies just in front of it. */
function isInnerCut(world: World, part: IndustrialPart, probe: Vec3): boolean {
  // The floor finds the cell that the probe has crossed into, so isInside has to test only the
  // cuts of the parts there.
  const cell = industrialCellAt(world, Math.floor(probe[0]), Math.floor(probe[1]), Math.floor(probe[2]));
  for (const other of cell?.parts ?? []) {
    if (other !== part && other.plan === part.plan && isInside(other.cuts, probe)) return true;
  }
  return false;
}

function isInside(planes: readonly Plane[], point: Vec3): boolean {
  for (const plane of planes) if (planeExcess(plane, point) > epsilon) return false;
  return true;
}

function smoothNormal(plan: IndustrialPlan, face: Face, point: Vec3): Vec3 {
  const dx = point[0] - plan.cx;
  const dz = point[2] - plan.cz;
  if (plan.kind === "mound") {
    const { rx, rz, height } = plan;
    const outward = Math.sqrt((dx / rx) ** 2 + (dz / rz) ** 2);
    // The gradient of outward + y / height. With rx, rz and height all 4, a point at dx = 2, dz =
    // 0 has outward 0.5 and gets [0.25, 0.25, 0], a slope of 45 degrees. At the centre the
    // division would fail, so the facet's normal serves.
    return outward > epsilon ? vecNormalize([dx / (rx * rx * outward), 1 / height, dz / (rz * rz * outward)]) : face.n;
  }
  const toUnit = (face.surface === "inner" ? -1 : 1) / Math.max(epsilon, Math.sqrt(dx * dx + dz * dz));
  // Keeps the facet's steepness while the horizontal part turns with the point: a normal of [0.8,
  // 0.6, 0] gives 0.75, which normalizes to the same tilt in any direction.
  const lean = face.n[1] / Math.max(epsilon, Math.sqrt(face.n[0] ** 2 + face.n[2] ** 2));
  return vecNormalize([dx * toUnit, lean, dz * toUnit]);
}
