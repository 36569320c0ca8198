// The sink, the toilet and the stairs: each fills one cell, with its back to the wall at -z.
import { ModelMesh, type ModelTable } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import { bothCaps, lastCap, loftRings, noCaps } from "../kit/loft";
import { addConeBetween, addSmoothLathe } from "../kit/lofted";
import { type Outline, polygonOnAxis, roundedRectOutline, scaleOutline } from "../kit/outlines";
import { addPolygon, type Colour } from "../kit/shading";

/**
 * Holds the builders themselves, so no mesh is made until one is called.
 */
export const fixtureModels: ModelTable = { sink: buildSink, toilet: buildToilet, stairs: buildStairs };

const fixtureWhite = "#f5f1e6";
const fixtureBase = "#d9e2dd";
const fixtureChrome = "#9faeb5";
const fixtureDrain = "#61736f";

function buildSink(): ModelMesh {
  const mesh = new ModelMesh();
  // biome-ignore format: table
  addSmoothLathe(mesh, 0, -0.05, [[0.2, 0], [0.22, 0.05], [0.12, 0.18], [0.11, 0.62], [0.19, 0.73]], 16, fixtureBase);
  // Outlines here are (x, z) pairs that `level` lifts to a height. Basin and bowl use the same
  // number of corner steps, so that their points can be paired when lofted.
  const basin = roundedRectOutline(-0.42, -0.34, 0.42, 0.34, 0.13, 0.12, 5);
  const bowl = roundedRectOutline(-0.32, -0.23, 0.32, 0.23, 0.1, 0.1, 5);
  bandBetween(mesh, basin, 0.7, 0.73, fixtureWhite);
  // The surface climbs the outside to 0.81, turns inward to the bowl's edge at 0.83 and drops to a
  // smaller floor at 0.755. Ring order matters, since each is joined to the next.
  const rings = [level(basin, 0.73), level(basin, 0.81), level(bowl, 0.83), level(scaleOutline(bowl, 0.7), 0.755)];
  // Only the last ring is closed, as the bowl's floor; the first sits on the band below, which has
  // its own cap. The drain starts 0.001 above this floor.
  loftRings(mesh, rings, fixtureWhite, 0, lastCap);
  // biome-ignore format: table
  addSmoothLathe(mesh, 0, 0.025, [[0.035, 0.756], [0.035, 0.76]], 12, fixtureDrain, 0, lastCap);

  addConeBetween(mesh, [0, 0.81, -0.26], [0, 1.02, -0.26], 0.025, 0.025, 10, fixtureChrome);
  // Starts where the upright pipe ends and carries the spout forward over the bowl.
  addConeBetween(mesh, [0, 1.02, -0.26], [0, 1.02, -0.07], 0.025, 0.025, 10, fixtureChrome);
  for (const x of [-0.19, 0.19]) {
    addConeBetween(mesh, [x - 0.035, 0.86, -0.27], [x + 0.035, 0.86, -0.27], 0.018, 0.018, 8, fixtureChrome);
  }
  // The mirror and its glass.
  mesh.box(-0.31, 1.06, -0.46, 0.31, 1.66, -0.435, "#687e77");
  // The glass begins 0.001 in front of the backing board and is 0.04 smaller all round, so the
  // board shows as a frame.
  mesh.box(-0.27, 1.1, -0.434, 0.27, 1.62, -0.428, "#aec7cb");
  return mesh;
}

function buildToilet(): ModelMesh {
  const mesh = new ModelMesh();
  // biome-ignore format: table
  addSmoothLathe(mesh, 0, 0.08, [[0.22, 0], [0.23, 0.04], [0.14, 0.14], [0.13, 0.3], [0.25, 0.4]], 16, fixtureBase);
  const rim = roundedRectOutline(-0.3, -0.2, 0.3, 0.4, 0.25, 0.23, 7);
  const opening = roundedRectOutline(-0.2, -0.1, 0.2, 0.3, 0.16, 0.15, 7);
  // Narrower than the rim and well below it, which gives the bowl its inward slope down to the
  // pedestal.
  const underside = level(scaleOutline(rim, 0.75, 0.85), 0.28);
  // Runs from the underside out to the rim, in to the opening, then down inside to 0.34. The two
  // caps close the underside and the bottom of the bowl.
  const bowl = [underside, level(rim, 0.43), level(opening, 0.44), level(scaleOutline(opening, 0.6), 0.34)];
  loftRings(mesh, bowl, fixtureWhite, 0, bothCaps);
  // Goes up the outside, across the top and down the inside. The underside is left open because it
  // lies just 0.005 above the bowl's edge, out of sight.
  const seat = [level(rim, 0.445), level(rim, 0.48), level(opening, 0.48), level(opening, 0.445)];
  loftRings(mesh, seat, fixtureBase, 0, noCaps);

  // The cistern, its lid and the flush lever.
  mesh.box(-0.28, 0.42, -0.41, 0.28, 0.91, -0.2, fixtureWhite);
  // Sits on the cistern's top at 0.91 and overhangs it by 0.02 on each side.
  bandBetween(mesh, roundedRectOutline(-0.3, -0.43, 0.3, -0.18, 0.035, 0.035, 3), 0.91, 0.95, fixtureWhite);
  // Half sunk into the cistern's front at z = -0.2, and 0.01 past its side.
  mesh.box(0.2, 0.77, -0.215, 0.29, 0.81, -0.185, fixtureChrome);
  return mesh;
}

/** Two steps that rise toward -z, as the block's collision does. */
function buildStairs(): ModelMesh {
  const mesh = new ModelMesh();
  const tread = "#e1b880";
  const wood = "#bc8953";
  // Brightness follows the normal's y: 1 for treads, 0.55 for the bottom and 0.82 for upright
  // faces, so the steps stay readable in flat colours.
  const face = (normal: Vec3, colour: Colour, ...corners: Vec3[]) =>
    addPolygon(mesh, corners, normal, colour, 0, normal[1] > 0 ? 1 : normal[1] < 0 ? 0.55 : 0.82);
  // The lower tread covers the front half at y = 0.5; the upper one covers the back half at y = 1.
  face([0, 1, 0], tread, [-0.5, 0.5, 0.5], [0.5, 0.5, 0.5], [0.5, 0.5, 0], [-0.5, 0.5, 0]);
  face([0, 1, 0], tread, [-0.5, 1, 0], [0.5, 1, 0], [0.5, 1, -0.5], [-0.5, 1, -0.5]);
  face([0, -1, 0], wood, [-0.5, 0, -0.5], [0.5, 0, -0.5], [0.5, 0, 0.5], [-0.5, 0, 0.5]);
  face([0, 0, 1], wood, [-0.5, 0, 0.5], [0.5, 0, 0.5], [0.5, 0.5, 0.5], [-0.5, 0.5, 0.5]);
  // A lighter wood sets the upper riser apart from the lower one.
  face([0, 0, 1], "#c99760", [-0.5, 0.5, 0], [0.5, 0.5, 0], [0.5, 1, 0], [-0.5, 1, 0]);
  face([0, 0, -1], wood, [0.5, 0, -0.5], [-0.5, 0, -0.5], [-0.5, 1, -0.5], [0.5, 1, -0.5]);
  for (const x of [-0.5, 0.5]) {
    const normal: Vec3 = [Math.sign(x), 0, 0];
    // The side is an L, which is not convex, so it is made from two rectangles: the full depth up
    // to 0.5, then the back half up to 1.
    face(normal, wood, [x, 0, 0.5], [x, 0, -0.5], [x, 0.5, -0.5], [x, 0.5, 0.5]);
    face(normal, wood, [x, 0.5, 0], [x, 0.5, -0.5], [x, 1, -0.5], [x, 1, 0]);
  }
  return mesh;
}

/**
 * Makes a closed slab by lofting an outline to a copy of itself at another height, with both ends
 * capped. The sink's skirt and the cistern's lid use it.
 */
function bandBetween(mesh: ModelMesh, outline: Outline, y0: number, y1: number, colour: Colour): void {
  loftRings(mesh, [level(outline, y0), level(outline, y1)], colour, 0, bothCaps, true);
}

/**
 * The outline's first coordinate becomes x and its second z; y is the same for every point.
 */
function level(outline: Outline, y: number): Vec3[] {
  return polygonOnAxis(outline, "y", y);
}
