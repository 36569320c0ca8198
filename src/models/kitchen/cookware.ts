// What stands on every stove: the skillet, and the lid of the pot.
import { twoPi } from "../../core/math";
import { ModelMesh } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import { bothSides } from "../kit/frames";
import { loftRings, noCaps } from "../kit/loft";
import { addTube } from "../kit/lofted";
import { listOf, polygonOnAxis, roundedRectOutline, sampleAlong } from "../kit/outlines";
import { addCornerBox, addLathe } from "../kit/primitives";

const castIron = "#2b2b2e";

/** Its handle points toward +z. */
export function buildSkillet(): ModelMesh {
  // The outside and the inside are separate lathes because their colours differ. They share the
  // rim point [0.12, 0.054]; move it in both or a crack opens.
  const mesh = new ModelMesh();
  // biome-ignore format: table
  addLathe(mesh, 0, 0, [[0, 0], [0.1, 0], [0.128, 0.054], [0.12, 0.054]], 20, castIron);
  // biome-ignore format: table
  addLathe(mesh, 0, 0, [[0.12, 0.054], [0.097, 0.01], [0, 0.01]], 20, "#1d1d20");
  for (const side of bothSides)
    addCornerBox(mesh, [0.12 * side, 0.046, -0.012], [0.136 * side, 0.055, 0.012], castIron);

  // The handle rises and narrows as it runs from z = 0.112 to 0.3. It starts inside the outer
  // wall, which is about 0.122 out at that height, so it joins without a gap.
  const sections = sampleAlong(5, (t) => {
    const [y, halfWidth, halfHeight] = [0.042 + 0.024 * t, 0.018 - 0.005 * t, 0.008 - 0.003 * t];
    const outline = roundedRectOutline(-halfWidth, y - halfHeight, halfWidth, y + halfHeight, 0.004, 0.004, 2);
    return polygonOnAxis(outline, "z", 0.112 + 0.188 * t);
  });
  loftRings(mesh, sections, castIron);
  // Eleven points over ten steps: the last falls on the first, which closes the loop and leaves no
  // ends to cap. With its centre at 0.322 and a radius of 0.022, the ring touches the handle's end
  // at z = 0.3.
  const ring = listOf(
    11,
    (k): Vec3 => [0.022 * Math.sin((twoPi * k) / 10), 0.067, 0.322 - 0.022 * Math.cos((twoPi * k) / 10)],
  );
  addTube(mesh, ring, 0.006, 5, castIron, 0, noCaps);
  mesh.box(-0.025, 0.044, -0.152, 0.025, 0.053, -0.12, castIron);
  return mesh;
}

/**
 * The rim and the dome meet at [0.113, 0.011], a point that both lathes must keep in common. The
 * knob starts at 0.035, just under the dome's top at 0.036, so it has no visible gap beneath it.
 */
export function buildPotLid(): ModelMesh {
  const mesh = new ModelMesh();
  // biome-ignore format: table
  addLathe(mesh, 0, 0, [[0, 0], [0.123, 0], [0.123, 0.009], [0.113, 0.011]], 20, "#233f63");
  // biome-ignore format: table
  addLathe(mesh, 0, 0, [[0.113, 0.011], [0.085, 0.025], [0.04, 0.034], [0, 0.036]], 20, "#4a7fb4");
  // biome-ignore format: table
  addLathe(mesh, 0, 0, [[0.008, 0.035], [0.008, 0.046], [0.019, 0.052], [0.014, 0.061], [0, 0.061]], 10, "#141416");
  return mesh;
}
