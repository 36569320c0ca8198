// The street lamp, in whole cells that stack: the base, any number of plain posts, the top, and the lantern above it.
import { ModelMesh, type ModelTable } from "../../../core/model-mesh";
import { bothSides, polarPoint, rotationY } from "../../kit/frames";
import { bothCaps, firstCap, lastCap, loftRings, noCaps } from "../../kit/loft";
import { addConeBetween, addRod, addSmoothLathe, type Profile } from "../../kit/lofted";
import { addOnFourSides, addPlaced } from "../../kit/mesh-edits";
import { horizontalRing } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addBall, addUvEllipsoid } from "../../kit/primitives";

export const streetLampModels: ModelTable = {
  lamp_street: buildLantern,
  lamp_post_base: buildPostBase,
  lamp_post: buildPost,
  lamp_post_top: buildPostTop,
};

const iron = "#262b2c";
const highlight = "#353c3e";

function buildPostBase(): ModelMesh {
  const mesh = new ModelMesh();
  // biome-ignore format: table
  const profile: Profile = [
    [0.155, 0], [0.155, 0.045], [0.135, 0.075], [0.122, 0.1], [0.118, 0.3], [0.108, 0.33], [0.082, 0.4], [0.07, 0.47],
    [0.082, 0.5], [0.082, 0.53], [0.064, 0.57], [0.05, 0.64], [0.042, 0.72], [0.042, 1],
  ];
  const flutes = (angle: number, y: number) => (y >= 0.1 && y <= 0.3 ? 1 + 0.06 * Math.cos(8 * angle) : 1);
  addSmoothLathe(mesh, 0, 0, profile, 24, (band) => (band === 8 || band === 9 ? highlight : iron), 0, noCaps, flutes);
  return mesh;
}

function buildPost(): ModelMesh {
  const mesh = new ModelMesh();
  // biome-ignore format: table
  addSmoothLathe(mesh, 0, 0, [[0.042, 0], [0.042, 1]], 14, iron);
  return mesh;
}

function buildPostTop(): ModelMesh {
  const mesh = new ModelMesh();
  // biome-ignore format: table
  const profile: Profile = [
    [0.042, 0], [0.042, 0.6], [0.056, 0.63], [0.056, 0.68], [0.046, 0.71], [0.046, 0.8], [0.06, 0.88], [0.072, 0.95],
    [0.062, 1],
  ];
  addSmoothLathe(mesh, 0, 0, profile, 16, (band) => (band === 2 || band === 3 ? highlight : iron), 0, lastCap);
  addRod(mesh, [-0.24, 0.655, 0], [0.24, 0.655, 0], 0.014, 8, iron);
  for (const side of bothSides) addBall(mesh, [0.25 * side, 0.655, 0], 0.026, highlight);
  return mesh;
}

function buildLantern(): ModelMesh {
  const mesh = new ModelMesh();
  // biome-ignore format: table
  addSmoothLathe(mesh, 0, 0, [[0.062, 0], [0.075, 0.035], [0.066, 0.07], [0.09, 0.09], [0.09, 0.1]], 16, iron);
  // The square pieces are given by the radius of their corners, and turned so that their faces look along the axes.
  addPlaced(mesh, rotationY(Math.PI / 4), [0, 0, 0], () => {
    const square = (profile: Profile) => profile.map(([radius, y]) => horizontalRing(0, 0, radius, y, 4));
    // biome-ignore format: table
    loftRings(mesh, square([[0.105, 0.1], [0.17, 0.5]]), "#f2d39c", modelParts.lamp, firstCap);
    // biome-ignore format: table
    loftRings(mesh, square([[0.117, 0.088], [0.117, 0.112]]), iron, 0, bothCaps);
    // biome-ignore format: table
    loftRings(mesh, square([[0.184, 0.484], [0.184, 0.506]]), iron, 0, bothCaps);
    // biome-ignore format: table
    const roof: Profile = [[0.215, 0.506], [0.215, 0.526], [0.15, 0.575], [0.085, 0.63], [0.04, 0.66], [0, 0.665]];
    loftRings(mesh, square(roof), iron, 0, firstCap);
    addOnFourSides(mesh, () => addRod(mesh, polarPoint(0, 0.113, 0.1), polarPoint(0, 0.18, 0.5), 0.009, 5, iron));
  });
  // biome-ignore format: table
  const neck: Profile = [[0.03, 0.65], [0.045, 0.68], [0.045, 0.71], [0.026, 0.735], [0.012, 0.75]];
  addSmoothLathe(mesh, 0, 0, neck, 12, iron, 0, lastCap);
  addUvEllipsoid(mesh, [0, 0.775, 0], 0.024, 0.026, 0.024, 8, 5, highlight);
  addConeBetween(mesh, [0, 0.795, 0], [0, 0.85, 0], 0.008, 0.002, 6, iron);
  return mesh;
}
