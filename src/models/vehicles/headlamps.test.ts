/*
 * Builds each road vehicle and looks at its lamps from straight ahead: more than half of a sample
 * of bright, forward-facing lamp facets must be clear of the vehicle's own mesh.
 */
import { expect, test } from "vitest";
import type { Vec3 } from "../../core/vec";
import { centroid } from "../../core/vec";
import { listOf } from "../kit/outlines";
import { modelParts } from "../kit/parts";
import { meshHides } from "../kit/test-meshes";
import { roadVehicleModels } from "./road-vehicles";

test.each(Object.entries(roadVehicleModels))("%s has a headlamp that shows from ahead", (_, build) => {
  const mesh = build();
  const { p, c, part } = mesh;
  // A facet is three vertices of three coordinates, hence the 9; the list keeps each first vertex.
  // The limit on blue leaves out red and amber lamps.
  const facets = listOf(p.length / 9, (facet) => 3 * facet).filter(
    (vertex) => part[4 * vertex] === modelParts.lamp && mesh.n[3 * vertex + 2] > 0.9 && c[3 * vertex + 2] > 0.8,
  );
  // Keeps at most eight, evenly spread: 100 facets give a step of 13.
  const sample = facets.filter((_, index) => index % Math.ceil(facets.length / 8) === 0);
  const inSight = sample.filter((vertex) => {
    const [x, y, z] = centroid(
      listOf(3, (k): Vec3 => [p[3 * (vertex + k)], p[3 * (vertex + k) + 1], p[3 * (vertex + k) + 2]]),
    );
    // The sight line stops 0.001 short, so the facet does not hide itself.
    return !meshHides(mesh, [x, y, 20], [x, y, z + 0.001]);
  });
  // A vehicle with no such facet fails too, as 0 is not greater than 0.
  expect(inSight.length).toBeGreaterThan(sample.length / 2);
});
