// The open pantry shelf, and the sacks of staples that stand on it. A sack's contents take the instance's tint.
import { ModelMesh } from "../../core/model-mesh";
import { bothSides, polarPoint, type Vec2 } from "../kit/frames";
import { firstCap, lastCap, noCaps } from "../kit/loft";
import { addLoftEllipsoid, addRod, addSmoothLathe, addTube, type Profile } from "../kit/lofted";
import { modelParts } from "../kit/parts";
import { addBall, addCornerBox } from "../kit/primitives";
import { grey, shadeColour, white } from "../kit/shading";
import { pantryShelfHeights } from "./anchors";
import { addJar } from "./containers";

const wood = "#9a7446";
const darkWood = "#6e4e30";
const boardWood = "#a9835a";
/** Half the room between the sides. */
const inside = 0.435;
const capTop = 1.86;

// biome-ignore format: table
const preserves = [
  { x: 0.1, z: 0.05, colour: "#9c1f2c", lid: "#d9c9a8" },
  { x: 0.22, z: 0.05, colour: "#e2a23a", lid: "#c8ccd0" },
  { x: 0.16, z: -0.2, colour: "#6d8a3a", lid: "#d9c9a8" },
  { x: 0.28, z: -0.2, colour: "#b8502a", lid: "#c8ccd0" },
];

export function buildPantry(): ModelMesh {
  const mesh = new ModelMesh();
  for (const side of bothSides) {
    addCornerBox(mesh, [inside * side, 0, -0.42], [0.485 * side, 1.8, 0.35], wood);
    addCornerBox(mesh, [0.428 * side, 0, -0.428], [0.493 * side, 0.06, 0.358], darkWood);
  }
  for (let board = 0; board < 5; board++) {
    const x = -inside + 0.174 * board;
    mesh.box(x, 0, -0.42, x + 0.174, 1.8, -0.395, shadeColour(boardWood, board % 2 ? 0.93 : 1));
  }
  for (const y of pantryShelfHeights) {
    mesh.box(-inside, y - 0.035, -0.395, inside, y, 0.33, boardWood);
    mesh.box(-inside, y - 0.035, 0.33, inside, y + 0.03, 0.345, darkWood);
  }
  mesh.box(-inside, 0, 0.29, inside, 0.085, 0.31, darkWood);
  mesh.box(-0.5, 1.8, -0.44, 0.5, 1.835, 0.38, wood);
  mesh.box(-0.48, 1.835, -0.43, 0.48, capTop, 0.36, darkWood);

  for (const { x, z, colour, lid } of preserves) addJar(mesh, [x, pantryShelfHeights[2], z], 0.148, 0.044, colour, lid);
  addCrock(mesh, -0.2, -0.08);
  return mesh;
}

// biome-ignore format: table
const crockProfile: Profile = [[0.09, 0], [0.114, 0.04], [0.118, 0.09], [0.117, 0.115], [0.104, 0.16], [0.108, 0.172], [0.03, 0.19]];

function addCrock(mesh: ModelMesh, x: number, z: number): void {
  const stoneware = "#d9ceb4";
  const profile = crockProfile.map(([radius, y]): Vec2 => [radius, capTop + y]);
  addSmoothLathe(mesh, x, z, profile, 16, (band) => (band === 2 ? "#4f6f99" : stoneware), 0, lastCap);
  addBall(mesh, [x, capTop + 0.202, z], 0.018, stoneware);
}

/** Up the belly to the tie at the neck, and over the rolled cuff. */
// biome-ignore format: table
const sackProfile: Profile = [
  [0.13, 0], [0.172, 0.025], [0.19, 0.065], [0.196, 0.11], [0.192, 0.17], [0.18, 0.23], [0.16, 0.28], [0.138, 0.312], [0.126, 0.33],
  [0.124, 0.343], [0.156, 0.36], [0.154, 0.38], [0.14, 0.388], [0.124, 0.36],
];
// biome-ignore format: table
const contentsProfile: Profile = [[0.128, 0.362], [0.08, 0.38], [0, 0.389]];

/** Oval, and rumpled differently at each height. */
function sackShape(angle: number, y: number): number {
  const rumples =
    0.06 * Math.sin(3 * angle + 1.3 + 9 * y) +
    0.04 * Math.sin(5 * angle + 0.4 - 6 * y) +
    0.025 * Math.sin(9 * angle + 13 * y);
  return (1 + 0.13 * Math.cos(2 * angle)) * (1 + rumples);
}

export function buildSack(lumpy: boolean): ModelMesh {
  const mesh = new ModelMesh();
  addSmoothLathe(mesh, 0, 0, sackProfile, 18, (band) => (band === 8 ? "#7e6034" : "#b99b6a"), 0, firstCap, sackShape);
  addSmoothLathe(mesh, 0, 0, contentsProfile, 18, white, modelParts.tinted, noCaps, sackShape);
  for (let lump = 0; lumpy && lump < 6; lump++) {
    const centre = polarPoint(1.05 * lump + 0.5, lump % 2 ? 0.045 : 0.08, 0.388);
    addLoftEllipsoid(mesh, centre, 0.036, 0.026, 0.03, 8, grey(0.9), modelParts.tinted);
  }
  const scoop = "#a9adb3";
  // biome-ignore format: table
  addTube(mesh, [[0.02, 0.37, 0.01], [0.045, 0.408, 0.025], [0.054, 0.42, 0.03]], (k) => (k < 2 ? 0.03 : 0.012), 8, scoop);
  addRod(mesh, [0.054, 0.42, 0.03], [0.08, 0.456, 0.046], 0.008, 6, scoop);
  return mesh;
}
