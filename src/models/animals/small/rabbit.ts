// The cottontail. Its coat is the instance's tint; its pairs of legs swing against each other, which makes a hop.

import type { Rgb } from "../../../core/colour";
import { ModelMesh } from "../../../core/model-mesh";
import { bothSides } from "../../kit/frames";
import { white } from "../../kit/shading";
import { ell, limb } from "../../kit/surfaces";
import { darken, recolourTriangles, repaint } from "./kit/markings";
import type { SmallStation } from "./kit/pieces";
import { addAnimalEye, addSmallBodyLoft, coatStyle, headMotion, legMotion, poseTransform } from "./kit/pieces";

const lightCoatFactor: Rgb = [1.55, 1.45, 1.32];
const coat = coatStyle();
const lightCoat = coatStyle(lightCoatFactor);

// biome-ignore format: table
const trunk: readonly SmallStation[] = [
  [-0.2, 0.01, 0.13, 0.17], [-0.18, 0.08, 0.06, 0.245], [-0.12, 0.104, 0.036, 0.286], [-0.04, 0.104, 0.04, 0.296],
  [0.04, 0.092, 0.058, 0.285], [0.11, 0.074, 0.076, 0.27], [0.15, 0.04, 0.11, 0.258], [0.168, 0.004, 0.17, 0.228],
];

export function buildRabbit(): ModelMesh {
  const mesh = new ModelMesh();
  addSmallBodyLoft(mesh, trunk, coat, 2.2);
  // This starts at vertex 0, so it must run while the trunk is all that the mesh holds; later it
  // would mark the tail, head and legs too. Facets that look down turn pale, those that look up
  // darken, and the flanks between -0.5 and 0.7 keep the coat.
  recolourTriangles(mesh, 0, (_, [, up]) => (up < -0.5 ? repaint(white, "#ebe4d6") : up > 0.7 ? darken(0.86) : null));
  ell(mesh, [0, 0.175, -0.205], [0.036, 0.036, 0.03], { col: "#f4f1ea" }, 8, 6);
  addHead(mesh);
  for (const side of bothSides) addLegs(mesh, side);
  return mesh;
}

function addHead(mesh: ModelMesh): void {
  // Every piece of the head has to carry `headMotion`, or it would hang in the air as the head
  // bobs. The tests check this for all that lies ahead of z = 0.17.
  const fur = { ...coat, ...headMotion };
  const lightFur = { ...lightCoat, ...headMotion };
  ell(mesh, [0, 0.293, 0.17], [0.066, 0.064, 0.08], fur, 12, 9);
  ell(mesh, [0, 0.265, 0.224], [0.045, 0.036, 0.038], lightFur, 9, 6);
  ell(mesh, [0, 0.286, 0.257], [0.011, 0.008, 0.007], { col: "#a8706a", ...headMotion }, 6, 4);
  for (const side of bothSides) {
    ell(mesh, [0.046 * side, 0.311, 0.188], [0.02, 0.021, 0.022], lightFur, 8, 6);
    addAnimalEye(mesh, [0.052 * side, 0.312, 0.191], 0.0155, headMotion, [0.5 * side, 0.5, side < 0 ? 0.8 : 0.5]);
    // The ear is modelled upright with its foot near its own origin (0.078 - 0.081 = -0.003), so
    // the pose turns it about its root. The pink lining shares the pose and reaches 0.0135 forward
    // against the ear's 0.0115, which is what lets it show.
    const X = poseTransform([0.03 * side, 0.34, 0.15], 0.15 * side, 0.36, -0.2 * side);
    ell(mesh, [0, 0.078, 0], [0.022, 0.081, 0.0115], { ...fur, X }, 8, 7);
    ell(mesh, [0, 0.083, 0.0075], [0.013, 0.062, 0.006], { col: "#d9a6a0", ...headMotion, X }, 7, 6);
  }
}

function addLegs(mesh: ModelMesh, side: number): void {
  // The last argument is the same for both sides but opposite for front and hind, so each pair
  // swings together against the other. That is the hop, and the tests expect -1, -1, 1, 1.
  const front = legMotion("front", side, 0.12, 0.1, -1);
  const hind = legMotion("hind", side, 0.115, -0.1, 1);
  limb(mesh, [0.04 * side, 0.11, 0.105], [0.042 * side, 0.032, 0.12], 0.027, 0.02, { ...coat, ...front }, 7);
  // The paw's centre is as high as its half height, 0.016, so it rests on y = 0.
  ell(mesh, [0.045 * side, 0.016, 0.13], [0.019, 0.016, 0.03], { ...lightCoat, ...front }, 8, 5);
  ell(mesh, [0.064 * side, 0.118, -0.098], [0.052, 0.096, 0.104], { ...coat, ...hind }, 10, 7);
  limb(mesh, [0.066 * side, 0.08, -0.12], [0.07 * side, 0.028, -0.135], 0.03, 0.022, { ...coat, ...hind }, 6);
  limb(mesh, [0.07 * side, 0.024, -0.15], [0.068 * side, 0.02, -0.01], 0.026, 0.02, { ...coat, ...hind });
  ell(mesh, [0.068 * side, 0.012, -0.03], [0.02, 0.01, 0.034], { ...lightCoat, ...hind }, 8, 5);
}
