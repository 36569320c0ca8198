// Served food, and the wooden spoon. Food is white on the tinted part, so that one mesh serves every recipe.

import { twoPi } from "../../core/math";
import { ModelMesh } from "../../core/model-mesh";
import type { Vec2 } from "../kit/frames";
import { polarPoint } from "../kit/frames";
import { addGarnish } from "../kit/garnish";
import { addConeBetween } from "../kit/lofted";
import { listOf } from "../kit/outlines";
import { modelParts } from "../kit/parts";
import { addAxisCylinder, addBall, addLathe, addPrism, addUvEllipsoid } from "../kit/primitives";
import { grey, white } from "../kit/shading";

/**
 * A new kind here also needs an entry in `servings`, or the lookup in `buildDish` no longer
 * type-checks.
 */
export const dishKinds = ["bowl", "plate", "slice", "fish", "stack"] as const;
export type DishKind = (typeof dishKinds)[number];

const china = "#f2eee6";
const chinaBlue = "#c9d8e8";
const cutlery = "#b8bcc2";
/**
 * Pieces given this part take the recipe's tint. China, cutlery and garnishes are added without it
 * and keep their colours.
 */
const food = modelParts.tinted;

/** Only the bowl can do without its utensils. */
export function buildDish(kind: DishKind, utensils = true): ModelMesh {
  const mesh = new ModelMesh();
  if (kind === "bowl") {
    addSoupBowl(mesh, utensils);
  } else {
    addPlate(mesh);
    // The bowl has been ruled out here, so `servings` needs no entry for it. `utensils` has no
    // effect on this branch: the plate brings its own fork and knife.
    servings[kind](mesh);
  }
  return mesh;
}

/** It stands on its bowl, the handle leaning toward -z. */
export function buildSpoon(): ModelMesh {
  const mesh = new ModelMesh();
  const wood = "#c49a64";
  addUvEllipsoid(mesh, [0, 0.012, 0], 0.024, 0.009, 0.034, 10, 5, wood);
  // The handle starts at z = -0.028, within the spoon's bowl, whose half length is 0.034, so the
  // two overlap.
  addConeBetween(mesh, [0, 0.016, -0.028], [0, 0.27, -0.12], 0.006, 0.008, 6, wood);
  return mesh;
}

/**
 * The soup is a flat disc at y = 0.075 with radius 0.108, just where the blue inner wall is at
 * that height: 0.104 + 0.016 * 0.005 / 0.02 = 0.108. The wall runs on a little below it, so the
 * disc hides the bowl's empty inside. To change the soup's level, change its radius along that
 * slope.
 */
function addSoupBowl(mesh: ModelMesh, withSpoon: boolean): void {
  // biome-ignore format: table
  addLathe(mesh, 0, 0, [[0, 0], [0.06, 0], [0.1, 0.035], [0.13, 0.09], [0.12, 0.09]], 16, china);
  // biome-ignore format: table
  addLathe(mesh, 0, 0, [[0.12, 0.09], [0.104, 0.07]], 16, chinaBlue);
  // biome-ignore format: table
  addLathe(mesh, 0, 0, [[0.108, 0.075], [0, 0.075]], 16, white, food);
  for (let lump = 0; lump < 4; lump++) {
    const centre = polarPoint(1.7 * lump + 0.5, 0.035 + 0.012 * lump, 0.076);
    addUvEllipsoid(mesh, centre, 0.016, 0.009, 0.014, 6, 3, grey(0.72), food);
  }
  // The spoon must stay last, as this return skips everything after it. It lies on the table
  // beyond the bowl's rim of 0.13.
  if (!withSpoon) return;
  addUvEllipsoid(mesh, [0.16, 0.005, -0.06], 0.017, 0.005, 0.026, 8, 4, cutlery);
  mesh.box(0.155, 0.001, -0.04, 0.165, 0.006, 0.09, cutlery);
}

/**
 * Three lathes, split where the colour changes, share their end points at 0.165 and 0.15. The
 * middle of the plate is level at y = 0.014, which the servings rely on.
 */
function addPlate(mesh: ModelMesh): void {
  // biome-ignore format: table
  addLathe(mesh, 0, 0, [[0, 0], [0.11, 0], [0.175, 0.021], [0.175, 0.026], [0.165, 0.0245]], 20, china);
  // biome-ignore format: table
  addLathe(mesh, 0, 0, [[0.165, 0.0245], [0.15, 0.0215]], 20, chinaBlue);
  // biome-ignore format: table
  addLathe(mesh, 0, 0, [[0.15, 0.0215], [0.12, 0.014], [0, 0.014]], 20, china);
  mesh.box(-0.204, 0, -0.04, -0.196, 0.005, 0.1, cutlery);
  mesh.box(-0.21, 0, -0.055, -0.19, 0.005, -0.04, cutlery);
  // Three tines 0.004 wide, set 0.008 apart, fill the fork's head exactly from -0.21 to -0.19.
  for (const x of [-0.21, -0.202, -0.194]) mesh.box(x, 0, -0.095, x + 0.004, 0.004, -0.055, cutlery);
  mesh.box(0.19, 0, 0, 0.2, 0.007, 0.1, cutlery);
  mesh.box(0.19, 0, -0.1, 0.21, 0.003, 0, cutlery);
}

/**
 * Each serving is placed for the plate's level middle at y = 0.014 and takes no height of its own,
 * so a change to the plate means changing them all.
 */
const servings = { slice: addSlice, fish: addFillet, stack: addPancakes, plate: addHelping };

function addSlice(mesh: ModelMesh): void {
  // biome-ignore format: table
  addPrism(mesh, [[0, 0.09], [-0.075, -0.07], [0.075, -0.07]], 0.016, 0.078, white, food);
  // The crust overlaps the back of the slice by 0.004 and stands 0.012 above its top.
  mesh.box(-0.078, 0.016, -0.084, 0.078, 0.09, -0.066, "#c9955a");
  // biome-ignore format: table
  addPrism(mesh, [[0, 0.03], [-0.036, -0.05], [0.036, -0.05]], 0.078, 0.086, "#f1e4c8");
}

function addFillet(mesh: ModelMesh): void {
  // The shift of -0.01 is not scaled, so the smaller upper layer stays over the middle of the
  // lower one. The last factor narrows the fish from full width at the +x end to 0.44 at the tail.
  const outline = (length: number, width: number) =>
    listOf(14, (corner): Vec2 => {
      const cos = Math.cos((twoPi * corner) / 14);
      return [-0.01 + 0.1 * length * cos, 0.042 * width * Math.sin((twoPi * corner) / 14) * (0.72 + 0.28 * cos)];
    });
  addPrism(mesh, outline(1, 1), 0.016, 0.034, white, food);
  addPrism(mesh, outline(0.86, 0.8), 0.034, 0.044, grey(1.05), food);
  // biome-ignore format: table
  addPrism(mesh, [[-0.095, 0], [-0.135, 0.026], [-0.135, -0.026]], 0.018, 0.028, grey(0.85), food);
  addAxisCylinder(mesh, "y", [0.055, 0.07], 0.016, 0.023, 0.028, 10, "#e7d24a");
  // The paler disc starts at 0.023, where the wider one ends, which leaves a rim of 0.006 showing
  // around it.
  addAxisCylinder(mesh, "y", [0.055, 0.07], 0.023, 0.0245, 0.022, 10, "#f6ecb0");
  addGarnish(mesh, -0.05, 0.075, 0.018);
}

function addPancakes(mesh: ModelMesh): void {
  // Layers start 0.022 apart but are 0.02 thick: 0.016, 0.038 and 0.06. The gap of 0.002 keeps the
  // pancakes apart to the eye.
  [0.085, 0.081, 0.077].forEach((radius, layer) => {
    const bottom = 0.016 + 0.022 * layer;
    addAxisCylinder(mesh, "y", [0, 0], bottom, bottom + 0.02, radius, 14, white, food);
  });
  // The stack ends at 0.08 and a berry's lowest point is 0.078, so the berries sink in slightly
  // instead of floating.
  for (let berry = 0; berry < 4; berry++) addBall(mesh, polarPoint(1.6 * berry, 0.026, 0.089), 0.011, "#b8121c", 6);
}

function addHelping(mesh: ModelMesh): void {
  // biome-ignore format: table
  addLathe(mesh, -0.02, 0, [[0.085, 0.014], [0.075, 0.04], [0.045, 0.065], [0, 0.075]], 12, white, food);
  addGarnish(mesh, 0.1, 0.05, 0.02);
  // The mound is shifted to x = -0.02 and so ends at 0.065, which leaves room for these sticks
  // from 0.07 on. They are 0.012 wide with gaps of 0.004.
  for (const x of [0.07, 0.086, 0.102]) mesh.box(x, 0.015, -0.07, x + 0.012, 0.027, -0.005, "#d88a2a");
}
