// Bookcases one to three blocks tall. Height and filling seed the books, so each model is the same on every run.
import { ModelMesh } from "../../../core/model-mesh";
import { bothSides, rotationY } from "../../kit/frames";
import { addRod } from "../../kit/lofted";
import { addPlaced } from "../../kit/mesh-edits";
import { listOf, roundedRectOutline } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { grey } from "../../kit/shading";
import { parkMillerRng, type Random } from "../../kit/variety";
import { fillShelf } from "./book-rows";
import { addCornice, addMoulding, addWoodwork } from "./joinery";

const outerHalfWidth = 0.475;
const innerHalfWidth = 0.441;
const plinthHeight = 0.09;
const firstFloor = 0.112;
const boardThickness = 0.026;
const corniceHeight = 0.095;
/** About what one block of one face needs. Regrowing the mesh would cost more than filling it. */
const verticesPerBlock = 3200;

function caseHeight(blocks: number): number {
  return blocks - 0.04;
}

/** The compartments from the bottom up, two to a block. */
export function caseShelves(blocks: number): { floor: number; height: number }[] {
  const count = 2 * blocks;
  const height = (caseHeight(blocks) - corniceHeight - firstFloor - (count - 1) * boardThickness) / count;
  return listOf(count, (k) => ({ floor: firstFloor + k * (height + boardThickness), height }));
}

/** Stands against a wall at -z. */
export function buildBookcase(blocks: number, filling: number): ModelMesh {
  const mesh = new ModelMesh();
  mesh.reserve(blocks * verticesPerBlock);
  addCaseBody(mesh, blocks, parkMillerRng(1009 + 97 * blocks + 7919 * filling), -0.47, 0.16, true);
  for (const side of bothSides) addCaseSide(mesh, blocks, side, -0.47, 0.16, [0.16]);
  return mesh;
}

/** Stands free, with books on both faces. */
export function buildBookstack(blocks: number, filling: number): ModelMesh {
  const mesh = new ModelMesh();
  mesh.reserve(2 * blocks * verticesPerBlock);
  const random = parkMillerRng(2003 + 131 * blocks + 6271 * filling);
  addWoodwork(mesh, [-innerHalfWidth, plinthHeight, -0.01], [innerHalfWidth, caseHeight(blocks) - 0.07, 0.01], 0.62);
  const addHalf = () => addCaseBody(mesh, blocks, random, 0, 0.4, false);
  addHalf();
  addPlaced(mesh, rotationY(Math.PI), [0, 0, 0], addHalf);
  for (const side of bothSides) addCaseSide(mesh, blocks, side, -0.4, 0.4, [-0.4, 0.4]);
  return mesh;
}

function addCaseBody(mesh: ModelMesh, blocks: number, random: Random, back: number, front: number, backed: boolean) {
  const top = caseHeight(blocks);
  if (backed) {
    addWoodwork(mesh, [-innerHalfWidth, plinthHeight, back], [innerHalfWidth, top - 0.07, back + 0.012], 0.62);
    for (const x of [-0.22, 0, 0.22]) {
      addWoodwork(mesh, [x - 0.003, plinthHeight, back + 0.012], [x + 0.003, top - 0.07, back + 0.0135], 0.4);
    }
  }
  const toe = front + 0.018;
  // biome-ignore format: table
  addMoulding(mesh, [[back, 0], [toe, 0], [toe, plinthHeight - 0.018], [front, plinthHeight], [back, plinthHeight]], 0.49, 0.82);
  addWoodwork(mesh, [-innerHalfWidth, plinthHeight, back], [innerHalfWidth, firstFloor, front], 1);
  addCornice(mesh, back, front, top - corniceHeight, top, 0.05);

  const inside = {
    mesh,
    random,
    x0: -innerHalfWidth,
    x1: innerHalfWidth,
    back: back + (backed ? 0.014 : 0.006),
    front,
  };
  for (const { floor, height } of caseShelves(blocks)) {
    if (floor > firstFloor) {
      const board = roundedRectOutline(back + 0.002, floor - boardThickness, front, floor, 0.01, 0.01, 2);
      addMoulding(mesh, board, innerHalfWidth, 1);
    }
    fillShelf({ ...inside, floor, height });
  }
}

function addCaseSide(mesh: ModelMesh, blocks: number, side: number, back: number, front: number, faces: number[]) {
  const top = caseHeight(blocks) - corniceHeight;
  const outside = outerHalfWidth * side;
  addWoodwork(mesh, [innerHalfWidth * side, plinthHeight, back], [outside, top, front], 0.96);
  const middle = (side * (innerHalfWidth + outerHalfWidth)) / 2;
  for (const z of faces)
    addRod(mesh, [middle, plinthHeight, z], [middle, top, z], 0.017, 8, grey(0.96), modelParts.tinted);
  addWoodwork(
    mesh,
    [outside, plinthHeight + 0.06, back + 0.06],
    [outside + 0.008 * side, top - 0.06, front - 0.06],
    0.9,
  );
}
