// The lean-to roof over the farm's produce stand, with the odds and ends that stand under it.
import { ModelMesh } from "../../../core/model-mesh";
import { bothSides, rotationX, rotationY } from "../../kit/frames";
import { firstCap } from "../../kit/loft";
import { addRod, addRoundedBox, addSmoothLathe, type Profile } from "../../kit/lofted";
import { addPlaced, appendMesh, scaleMesh } from "../../kit/mesh-edits";
import { shadeColour } from "../../kit/shading";
import { parkMillerRng, randomPick } from "../../kit/variety";
import { buildCrate } from "../block/boxes";
import { buildHayBale } from "../block/hay";
import { produceKinds } from "./produce";

const timber = "#5c4632";
const shingleGreys = ["#8a7a66", "#7d6e5c", "#958671", "#73665a", "#a09080"];
const postX = 2.62;
const halfWidth = 2.87;
/** From the high edge at the back to the low one in front. */
const slopeLength = 2.9;

export function buildFarmStandRoof(): ModelMesh {
  const mesh = new ModelMesh();
  addPostRow(mesh, 0.3, 2.55);
  addPostRow(mesh, -1.62, 3.05);
  addPlaced(mesh, rotationX(0.2548), [0, 3.108, -1.92], () => addRoof(mesh));
  mesh.box(-halfWidth, 2.07, 0.886, halfWidth, 2.47, 0.92, "#7d6e5c");
  addOddments(mesh);
  return mesh;
}

function addPostRow(mesh: ModelMesh, z: number, height: number): void {
  for (const side of bothSides) {
    const x = postX * side;
    addRoundedBox(mesh, x - 0.065, 0, z - 0.065, x + 0.065, height, z + 0.065, timber);
    mesh.box(x - 0.08, 0, z - 0.08, x + 0.08, 0.06, z + 0.08, shadeColour(timber, 0.8));
    addRod(mesh, [x, height - 0.65, z], [x - 0.55 * side, height - 0.1, z], 0.045, 4, timber);
  }
  addRoundedBox(mesh, -postX - 0.15, height - 0.15, z - 0.055, postX + 0.15, height - 0.01, z + 0.055, timber);
}

function addRoof(mesh: ModelMesh): void {
  const random = parkMillerRng(5);
  mesh.box(-halfWidth, 0.05, 0, halfWidth, 0.07, slopeLength, shadeColour(shingleGreys[3], 0.7));
  const pitch = (2 * halfWidth) / 30;
  for (let strip = 0; strip < 30; strip++) {
    const x = -halfWidth + pitch * (strip + 0.5);
    random();
    const colour = randomPick(random, shingleGreys);
    mesh.box(x - 0.0915, 0.07, 0, x + 0.0915, 0.09, slopeLength, colour);
    if (strip % 2 === 0) mesh.box(x + 0.07, 0.09, 0, x + 0.12, 0.11, slopeLength, shadeColour(colour, 0.85));
  }
  for (let rafter = 0; rafter < 7; rafter++) {
    const x = (postX * (rafter - 3)) / 3;
    mesh.box(x - 0.035, -0.06, 0.04, x + 0.035, 0.05, slopeLength - 0.02, timber);
  }
}

function addOddments(mesh: ModelMesh): void {
  appendMesh(mesh, buildHayBale(0.7, 0.45, 0.42, 77, "#cdb06c"), null, [-1.85, 0, -0.975]);
  appendMesh(mesh, scaleMesh(buildCrate("none", 4), 0.8), null, [1.9, 0, -1]);
  appendMesh(mesh, scaleMesh(buildCrate("none", 5), 0.7), rotationY(Math.atan2(0.12, 0.7)), [1.85, 0.76, -1]);
  // biome-ignore format: table
  for (const [scale, x, z] of [[2.6, -2.4, 0.75], [2, -2.05, 0.9], [3.2, 2.3, 0.8]]) {
    const pumpkin = new ModelMesh();
    produceKinds.pumpkins(pumpkin, 0, 0, 0);
    appendMesh(mesh, scaleMesh(pumpkin, scale), null, [x, 0, z]);
  }
  // biome-ignore format: table
  const basket: Profile = [[0, 0], [0.12, 0], [0.15, 0.08], [0.17, 0.24], [0.165, 0.25]];
  addSmoothLathe(mesh, 2, 0.75, basket, 16, "#a07a46", 0, firstCap, (angle) => 0.97 + 0.03 * Math.cos(20 * angle));
  const random = parkMillerRng(3);
  for (let apple = 0; apple < 9; apple++) {
    const reach = 0.05 + 0.035 * (apple % 3);
    const y = apple < 6 ? 0.2 : 0.23;
    produceKinds.apples(mesh, 2 + reach * Math.cos(2.4 * apple), y, 0.75 + reach * Math.sin(2.4 * apple), random);
  }
}
