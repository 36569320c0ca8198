// Shop shelving, a metre's cube at a time, with the goods built in. The carcass is grey and takes the shop's tint.
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { bothSides, rotationX } from "../../kit/frames";
import { appendMesh } from "../../kit/mesh-edits";
import { modelParts } from "../../kit/parts";
import { addCornerBox } from "../../kit/primitives";
import { grey } from "../../kit/shading";
import { parkMillerRng, type Random, randomPick } from "../../kit/variety";
import { shelfStyles } from "../shelf-styles";
import { goodsColours, kraftColours, labelWhite, shelfGoods } from "./goods";
import { addRackRifle, addTrophyHead } from "./hunting-display";
import { fillShelfBoard } from "./stocking";

const shades = { plain: 1, panel: 0.82, lip: 0.9, base: 0.62, capLip: 0.86 };
/** The tallest that goods may be. */
const headroom = { lower: 0.38, upper: 0.42, top: 0.3 };
/** Half the room between a wall unit's sides. */
const wallInside = 0.472;
const gondolaInside = 0.476;
/** About what a stocked board needs. Regrowing the mesh would cost more than filling it. */
const verticesPerBoard = 2400;

/** A unit with its back to the wall at -z: one that stands on the floor, or one that stands on another. */
export function buildWallShelf(style: number, seed: number, floorUnit: boolean): ModelMesh {
  const mesh = new ModelMesh();
  mesh.reserve(2 * verticesPerBoard);
  const random = parkMillerRng(seed);
  const stock = (y: number, maxHeight: number) => fillShelfBoard(mesh, style, y, -0.27, 1, random, maxHeight);
  for (const side of bothSides) addCarcass(mesh, [wallInside * side, 0, -0.5], [0.5 * side, 1, -0.06]);
  addCarcass(mesh, [-wallInside, 0, -0.5], [wallInside, 1, -0.482], shades.panel);

  if (floorUnit) {
    // The kick plate ends where the lowest board's lip begins.
    addCarcass(mesh, [-wallInside, 0, -0.09], [wallInside, 0.05, -0.06], shades.base);
    addWallBoard(mesh, 0.1, random);
    if (style === shelfStyles.hunting) {
      addGunRack(mesh, random);
      return mesh;
    }
  }
  stock(floorUnit ? 0.1 : 0, headroom.lower);
  addWallBoard(mesh, 0.5, random);
  stock(0.5, headroom.upper);
  if (!floorUnit) addWallBoard(mesh, 0.022, random);
  return mesh;
}

/** A free-standing unit, stocked on both sides. */
export function buildGondolaShelf(style: number, seed: number, goodsOnTop = true): ModelMesh {
  const mesh = new ModelMesh();
  mesh.reserve(4 * verticesPerBoard);
  const random = parkMillerRng(seed);
  addCarcass(mesh, [-gondolaInside, 0, -0.012], [gondolaInside, 0.97, 0.012], shades.panel);
  for (const side of bothSides) addCarcass(mesh, [gondolaInside * side, 0, -0.4], [0.5 * side, 0.97, 0.4]);
  addCarcass(mesh, [-gondolaInside, 0, -0.38], [gondolaInside, 0.08, 0.38], shades.base);
  addCarcass(mesh, [-0.5, 0.97, -0.4], [0.5, 1, 0.4]);

  for (const facing of [1, -1]) {
    for (const top of [0.1, 0.52]) addLippedBoard(mesh, gondolaInside, top, 0.012 * facing, 0.4 * facing);
    fillShelfBoard(mesh, style, 0.1, 0.2 * facing, facing, random, headroom.lower);
    fillShelfBoard(mesh, style, 0.52, 0.2 * facing, facing, random, headroom.upper);
  }
  // A grocer's tall packets would wall the aisles in.
  const topStyle = style === shelfStyles.grocery ? shelfStyles.general : style;
  if (goodsOnTop) fillShelfBoard(mesh, topStyle, 1, 0, 1, random, headroom.top);
  return mesh;
}

/** What closes the highest wall unit of a stack; it is drawn in that unit's cell. */
export function buildShelfCap(style: number): ModelMesh {
  const mesh = new ModelMesh();
  const random = parkMillerRng(91 + style);
  addCarcass(mesh, [-0.5, 0.985, -0.5], [0.5, 1.02, -0.06]);
  addCarcass(mesh, [-0.5, 0.94, -0.06], [0.5, 1.03, -0.03], shades.capLip);
  if (style === shelfStyles.hunting) addTrophyHead(mesh, 0, 1.42, -0.5);
  else if (style !== shelfStyles.industrial) {
    for (const start of [-0.3, 0.1]) {
      const spot = { mesh, x: start + 0.1 * random(), y: 1.02, z: -0.3, facing: 1, random };
      const colour = randomPick(random, style === shelfStyles.hardware ? kraftColours : goodsColours);
      shelfGoods.box(spot, 0.16, 0.12, 0.2, colour);
    }
  }
  return mesh;
}

function addWallBoard(mesh: ModelMesh, top: number, random: Random): void {
  addLippedBoard(mesh, wallInside, top, -0.482, -0.06);
  for (let tag = 0; tag < 4; tag++) {
    const x = -0.38 + 0.22 * tag + 0.05 * random();
    addCornerBox(mesh, [x, top - 0.042, -0.06], [x + 0.05, top - 0.012, -0.057], labelWhite);
  }
}

/** The board stops at its lip: two shades in one plane would flicker. */
function addLippedBoard(mesh: ModelMesh, halfWidth: number, top: number, back: number, front: number): void {
  const joint = front - 0.012 * Math.sign(front - back);
  addCarcass(mesh, [-halfWidth, top - 0.022, back], [halfWidth, top, joint]);
  addCarcass(mesh, [-halfWidth, top - 0.05, joint], [halfWidth, top, front], shades.lip);
}

/** Five rifles that lean back against a felt rest. */
function addGunRack(mesh: ModelMesh, random: Random): void {
  mesh.box(-wallInside, 0.1, -0.24, wallInside, 0.15, -0.1, "#4a3020");
  mesh.box(-wallInside, 0.64, -0.35, wallInside, 0.7, -0.3, "#2f5a3a");
  for (let k = 0; k < 5; k++) appendMesh(mesh, addRackRifle(random), rotationX(-0.17), [-0.36 + 0.18 * k, 0.13, -0.17]);
}

function addCarcass(mesh: ModelMesh, from: Vec3, to: Vec3, shade = shades.plain): void {
  addCornerBox(mesh, from, to, grey(0.92 * shade), modelParts.tinted);
}
