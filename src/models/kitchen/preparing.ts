// What a meal is prepared with: the board and the knife, the mixing bowl, and the food on and in them.
// Food is white: the instance's tint gives it its colour.

import { twoPi } from "../../core/math";
import { ModelMesh } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import type { Vec2 } from "../kit/frames";
import type { Profile } from "../kit/lofted";
import { addAxisPrism, addConeBetween, addLoftEllipsoid, addRoundedBox, addSmoothLathe } from "../kit/lofted";
import { setMeshPart } from "../kit/mesh-edits";
import type { Outline } from "../kit/outlines";
import { roundedRectOutline } from "../kit/outlines";
import { modelParts } from "../kit/parts";
import { addAxisCylinder, addLathe, addUvEllipsoid } from "../kit/primitives";
import { grey, white } from "../kit/shading";
import { parkMillerRng } from "../kit/variety";

const { tinted, pitching } = modelParts;

export function buildCuttingBoard(): ModelMesh {
  const mesh = new ModelMesh();
  const wood = "#c49a62";
  addAxisPrism(mesh, roundedRectOutline(-0.2, -0.13, 0.2, 0.13, 0.03), "y", 0, 0.026, wood);
  addAxisPrism(mesh, roundedRectOutline(0.17, -0.035, 0.29, 0.035, 0.028), "y", 0.001, 0.025, wood);
  addAxisCylinder(mesh, "y", [0.258, 0], 0, 0.026, 0.012, 10, "#2a1d12");
  // biome-ignore format: table
  const grain = [[-0.17, 0.1, -0.085], [-0.09, 0.18, -0.03], [-0.18, 0.05, 0.035], [-0.12, 0.16, 0.09]];
  for (const [x0, x1, z] of grain) mesh.box(x0, 0.025, z - 0.0015, x1, 0.0268, z + 0.0015, "#a57c48");
  return mesh;
}

// biome-ignore format: table
const bladeOutline: Outline = [[0, 0], [-0.03, -0.012], [-0.08, -0.02], [-0.165, -0.022], [-0.165, 0.026], [-0.08, 0.024], [-0.03, 0.013]];

/** Its tip is the origin, so the instance's amount rocks it as a cook does. */
export function buildKnife(): ModelMesh {
  const mesh = new ModelMesh();
  addAxisPrism(mesh, bladeOutline, "x", -0.0025, 0.0025, "#cfd4da");
  addRoundedBox(mesh, -0.008, -0.004, -0.18, 0.008, 0.027, -0.163, "#9aa0a6", 0.004);
  addConeBetween(mesh, [0, 0.014, -0.178], [0, 0.014, -0.3], 0.011, 0.013, 8, "#3a281c");
  for (const z of [-0.21, -0.265]) addAxisCylinder(mesh, "x", [0.014, z], -0.0132, 0.0132, 0.003, 6, "#cfd4da");
  return setMeshPart(mesh, pitching);
}

export function buildChoppedBits(): ModelMesh {
  const mesh = new ModelMesh();
  const random = parkMillerRng(11);
  for (let piece = 0; piece < 20; piece++) {
    const angle = random() * twoPi;
    const reach = Math.sqrt(random()) * 0.075;
    const radius = 0.011 + 0.008 * random();
    const height = 0.006 + 0.005 * random();
    const lift = random() < 0.3 ? 0.007 : 0;
    const shade = 0.82 + 0.22 * random();
    const centre: Vec2 = [Math.cos(angle) * reach, Math.sin(angle) * reach * 0.7];
    addAxisCylinder(mesh, "y", centre, lift, lift + height, radius, 7, grey(shade), tinted);
  }
  return mesh;
}

/** A vegetable before it is cut. */
export function buildChopLump(): ModelMesh {
  const mesh = new ModelMesh();
  addLoftEllipsoid(
    mesh,
    [0, 0.032, 0],
    0.062,
    0.032,
    0.042,
    18,
    white,
    tinted,
    (angle) => 1 + 0.06 * Math.sin(3 * angle),
  );
  return mesh;
}

/** Up the outside, over the rim and down into the hollow. */
// biome-ignore format: table
const mixingBowlProfile: Profile = [
  [0, 0], [0.07, 0], [0.074, 0.012], [0.128, 0.066], [0.134, 0.077], [0.143, 0.097], [0.146, 0.107], [0.15, 0.122],
  [0.158, 0.128], [0.156, 0.137], [0.146, 0.136], [0.137, 0.108], [0.125, 0.08], [0.1, 0.048], [0.06, 0.02], [0, 0.014],
];

export function buildMixingBowl(): ModelMesh {
  const mesh = new ModelMesh();
  const stripes = (band: number) => (band === 4 ? "#56789f" : band === 3 || band === 5 ? "#f2e8cf" : "#d6b06a");
  addSmoothLathe(mesh, 0, 0, mixingBowlProfile, 26, stripes);
  return mesh;
}

// biome-ignore format: table
const mixSurface: Profile = [[0.126, 0.083], [0.105, 0.09], [0.06, 0.096], [0, 0.099]];
// biome-ignore format: table
const batterBlobs: readonly Vec3[] = [[0.045, 0.097, 0.02], [-0.04, 0.097, 0.04], [-0.01, 0.097, -0.055]];

/** What lies in the mixing bowl: a ball of dough if `lumpy`, else batter. */
export function buildBowlMix(lumpy: boolean): ModelMesh {
  const mesh = new ModelMesh();
  addLathe(mesh, 0, 0, mixSurface, 26, white, tinted, 1);
  if (lumpy) addUvEllipsoid(mesh, [0, 0.108, 0], 0.07, 0.03, 0.06, 14, 8, white, tinted);
  else for (const blob of batterBlobs) addUvEllipsoid(mesh, blob, 0.02, 0.008, 0.016, 8, 4, white, tinted);
  return mesh;
}
