// The food that an open fridge shows on its shelves. The bowl's fruit takes the instance's tint.
import { lerp, twoPi } from "../../core/math";
import { ModelMesh } from "../../core/model-mesh";
import { bothSides, polarPoint, rotationY, type Vec2 } from "../kit/frames";
import { firstCap, loftRings } from "../kit/loft";
import { addLoftEllipsoid, addSmoothLathe, addTube, type Profile } from "../kit/lofted";
import { addPlaced } from "../kit/mesh-edits";
import { polygonOnAxis, roundedRectOutline, sampleAlong } from "../kit/outlines";
import { modelParts } from "../kit/parts";
import { addAxisCylinder, addBall, addCornerBox, addLathe, addPrism } from "../kit/primitives";
import { white } from "../kit/shading";
import { addMilkBottle } from "./containers";

/**
 * The keys are also the kinds that `buildFridgeItem` accepts. Each function builds its item
 * standing on y = 0, around the origin, ready to be put on a shelf.
 */
const fridgeItems = { milk: addMilk, cheese: addCheese, pot: addPot, bowl: addFruitBowl, meat: addParcel };

export function buildFridgeItem(kind: keyof typeof fridgeItems): ModelMesh {
  const mesh = new ModelMesh();
  fridgeItems[kind](mesh);
  return mesh;
}

function addMilk(mesh: ModelMesh): void {
  // With radius 0.04 and centres 0.1 apart, the bottles leave a gap of 0.02. The block in front
  // starts at z = 0.06, clear of both.
  for (const x of [-0.05, 0.05]) addMilkBottle(mesh, [x, 0, 0], 0.04);
  mesh.box(-0.045, 0, 0.06, 0.045, 0.035, 0.11, "#f1e2a0");
}

const boardTop = 0.014;
const wedgeAngle = 0.75;

/**
 * The wheel covers the angles from 0.75 round to a full turn. The missing sector, 0 to 0.75, is
 * built by the same function and laid in front, so the cut piece matches the gap.
 */
function addCheese(mesh: ModelMesh): void {
  addAxisCylinder(mesh, "y", [0, 0], 0, boardTop, 0.13, 18, "#b08656");
  // Two halves, since a prism's outline must be convex.
  const half = (wedgeAngle + twoPi) / 2;
  addCheeseSector(mesh, wedgeAngle, half, 8);
  addCheeseSector(mesh, half, twoPi, 8);
  // A sector is built on top of the board, so the shift by -boardTop brings the loose wedge down
  // to the shelf.
  addPlaced(mesh, rotationY(0.5), [-0.02, -boardTop, 0.15], () => addCheeseSector(mesh, 0, wedgeAngle, 2));
}

function addCheeseSector(mesh: ModelMesh, from: number, to: number, steps: number): void {
  // One point more than there are steps, so that `k + 1` below still has a point at the last step.
  const arc = (radius: number) =>
    sampleAlong(steps + 1, (t): Vec2 => [radius * Math.cos(lerp(from, to, t)), radius * Math.sin(lerp(from, to, t))]);
  const [inner, outer] = [arc(0.1), arc(0.104)];
  const top = boardTop + 0.075;
  addPrism(mesh, [[0, 0], ...inner], boardTop, top, "#efd27a");
  // The rind is made of one small block per step, because a whole curved strip would not be
  // convex.
  for (let k = 0; k < steps; k++)
    addPrism(mesh, [inner[k], outer[k], outer[k + 1], inner[k + 1]], boardTop, top, "#b3302a");
}

function addPot(mesh: ModelMesh): void {
  const black = "#141416";
  // biome-ignore format: table
  addLathe(mesh, 0, 0, [[0.08, 0], [0.09, 0.015], [0.09, 0.1]], 16, "#f0eee6");
  // biome-ignore format: table
  addLathe(mesh, 0, 0, [[0.09, 0.1], [0.094, 0.1], [0.092, 0.108], [0.05, 0.124], [0, 0.128]], 16, "#2f5f93");
  // The knob's lowest point, 0.123, is under the lid's top at 0.128, and the handles start at
  // 0.086, inside the wall at 0.09, so neither floats.
  addBall(mesh, [0, 0.136, 0], 0.013, black);
  for (const side of bothSides) addCornerBox(mesh, [0.086 * side, 0.076, -0.022], [0.108 * side, 0.086, 0.022], black);
}

// biome-ignore format: table
const bowlProfile: Profile = [
  [0.05, 0], [0.052, 0.008], [0.08, 0.024], [0.1, 0.046], [0.107, 0.058], [0.112, 0.07], [0.115, 0.08], [0.108, 0.078], [0.07, 0.028], [0, 0.016],
];

function addFruitBowl(mesh: ModelMesh): void {
  // Band 4 lies between profile points 4 and 5, the stripe from 0.058 to 0.07 high; a point
  // inserted before it would shift the stripe. The profile goes up the outside and down the inside
  // to the axis, so only its first end, the foot, needs a cap.
  addSmoothLathe(mesh, 0, 0, bowlProfile, 16, (band) => (band === 4 ? "#3a6fb0" : "#f2eee6"), 0, firstCap);
  for (let k = 0; k < 8; k++) {
    // Six fruits form a ring, 60 degrees apart. The last two, k = 6 and 7, lie higher and closer
    // in; since their angles differ by half a turn, they face each other across the middle.
    const centre = k < 6 ? polarPoint((twoPi * k) / 6, 0.066, 0.078) : polarPoint(Math.PI * k + 0.5, 0.03, 0.12);
    addLoftEllipsoid(mesh, centre, 0.036, 0.034, 0.036, 10, white, modelParts.tinted);
  }
}

/** Each a height, and how far the paper is drawn in there. */
// biome-ignore format: table
const parcelSections = [[0, 0.01], [0.016, 0], [0.046, 0.002], [0.062, 0.02]];

function addParcel(mesh: ModelMesh): void {
  const string = "#efe9dc";
  const rings = parcelSections.map(([y, inset]) =>
    polygonOnAxis(roundedRectOutline(inset - 0.11, inset - 0.07, 0.11 - inset, 0.07 - inset, 0.03, 0.03, 3), "y", y),
  );
  loftRings(mesh, rings, "#d9c4a6");
  // The string follows the paper up one side, across the top and down the other. For half = 0.11
  // it runs from [-0.1, 0] by way of [-0.09, 0.062] and [0.09, 0.062] to [0.1, 0]. The reversal
  // acts on the new list from `map`, so `parcelSections` keeps its order for the second string.
  const tieOver = (half: number) => [
    ...parcelSections.map(([y, inset]) => [inset - half, y]),
    ...parcelSections.map(([y, inset]) => [half - inset, y]).reverse(),
  ];
  const lengthwise = tieOver(0.11).map(([x, y]) => [x, y, 0] as const);
  const crosswise = tieOver(0.07).map(([z, y]) => [0, y, z] as const);
  for (const path of [lengthwise, crosswise]) addTube(mesh, path, 0.0025, 4, string);
  // The knot covers the point where the two strings cross on the parcel's top.
  addBall(mesh, [0, 0.066, 0], 0.008, string, 6);
}
