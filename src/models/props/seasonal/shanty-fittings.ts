// What is inside the ice shanty: stove, bench, shelf, the two holes and the lantern.

import { iceShantyLayout, shantyRoofHeight } from "../../../core/fish/winter-layout";
import { twoPi } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import { vecAdd } from "../../../core/vec";
import { bothSides, polarPoint } from "../../kit/frames";
import { bothCaps, lastCap, noCaps } from "../../kit/loft";
import { addAxisPrism, addRod, addRoundedBox } from "../../kit/lofted";
import { roundedRectOutline } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addAxisCylinder, addLathe, addUvEllipsoid } from "../../kit/primitives";
import { shadeColour } from "../../kit/shading";

/**
 * The shanty's weathering compares vertex colours with `red` and `tin`, so a new colour close to
 * either will fade or rust like it.
 */
export const shantyColours = {
  red: "#9a2f27",
  batten: "#7f2620",
  trim: "#e6e1d4",
  plank: "#7a5536",
  darkWood: "#5f4129",
  tin: "#a3a9ad",
  iron: "#2c2a28",
};

const { w, d, wall, floor, holes, stove, pipeTop, lantern } = iceShantyLayout;
const { plank, darkWood, iron } = shantyColours;

/**
 * These fittings go into the mesh before it is weathered and age with the walls. Whatever glows is
 * kept apart in `addShantyGlows`.
 */
export function addShantyFittings(mesh: ModelMesh): void {
  addShantyStove(mesh);
  addRoundedBox(mesh, -w + 0.06, 0.42, -d + wall, 0.42, 0.46, -d + wall + 0.33, plank, 0.01);
  for (const x of [-0.8, 0.26]) addRoundedBox(mesh, x, floor, -d + 0.08, x + 0.05, 0.42, -d + 0.35, darkWood, 0.01);
  addRoundedBox(mesh, -w + wall, 1.42, -0.5, -w + wall + 0.18, 1.45, 0.3, plank, 0.01);
  addAxisCylinder(mesh, "y", [-w + wall + 0.09, -0.2], 1.45, 1.57, 0.05, 12, "#b5432f");
  for (const [x, z] of holes) {
    // The water is a disc of radius 0.1. The icy lip slopes in to 0.098 and ends 0.001 below the
    // water's surface, so no crack shows between them.
    addAxisCylinder(mesh, "y", [x, z], floor, floor + 0.005, 0.1, 16, "#10252d", 0, lastCap);
    // biome-ignore format: table
    addLathe(mesh, x, z, [[0.14, floor], [0.12, floor + 0.014], [0.098, floor + 0.004]], 16, "#cfd9df");
  }
  addHangingLantern(mesh);
}

/** The window's panes on both faces of the wall, the stove's fire and the lantern's globe. */
export function addShantyGlows(mesh: ModelMesh): void {
  const { glow } = modelParts;
  // The wall behind has no opening. One box thicker than the wall shows 0.006 on either face and
  // stands for both panes.
  mesh.box(w - wall - 0.006, 1.12, -0.3, w + 0.006, 1.52, 0.3, "#ffd9a0", glow);
  // The fire reaches 0.165 in front of the stove's middle and the door plate 0.16, so the glow
  // lies just over the plate.
  mesh.box(stove[0] - 0.08, 0.29, stove[1] + 0.15, stove[0] + 0.08, 0.41, stove[1] + 0.165, "#ff8a2a", glow);
  addUvEllipsoid(mesh, lantern, 0.05, 0.07, 0.05, 10, 6, "#ffe2a0", glow);
}

function addShantyStove(mesh: ModelMesh): void {
  const [x, z] = stove;
  for (const side of bothSides) {
    for (const end of bothSides) {
      // The legs splay by 0.02 each way toward the floor, and their tops run 0.01 into the stove's
      // body.
      addRod(mesh, [x + 0.14 * side, floor, z + 0.12 * end], [x + 0.12 * side, 0.21, z + 0.1 * end], 0.016, 6, iron);
    }
  }
  addAxisPrism(mesh, roundedRectOutline(x - 0.17, z - 0.15, x + 0.17, z + 0.15, 0.04), "y", 0.2, 0.52, iron);
  addRoundedBox(mesh, x - 0.19, 0.52, z - 0.17, x + 0.19, 0.54, z + 0.17, shadeColour(iron, 1.2));
  addRoundedBox(mesh, x - 0.105, 0.265, z + 0.14, x + 0.105, 0.435, z + 0.16, shadeColour(iron, 0.6));

  const top = pipeTop[1];
  const roofHeight = shantyRoofHeight(z);
  addAxisCylinder(mesh, "y", stove, 0.54, top, 0.055, 12, iron);
  // The flashing is a cone that narrows from 0.14 to 0.056, a hair wider than the pipe's 0.055. It
  // takes its height from the roof at the stove's own z, as the roof slopes.
  addAxisCylinder(mesh, "y", stove, roofHeight + 0.02, roofHeight + 0.2, 0.14, 12, "#7d8286", 0, noCaps, 0.056);
  // The struts start 0.03 below the pipe's top and end 0.1 above it. The cowl begins at 0.09, so
  // they hold it clear of the pipe and end inside it.
  for (let strut = 0; strut < 3; strut++) {
    const foot = vecAdd(pipeTop, polarPoint((twoPi * strut) / 3, 0.052, -0.03));
    addRod(mesh, foot, vecAdd(foot, [0, 0.13, 0]), 0.005, 4, iron);
  }
  addAxisCylinder(mesh, "y", stove, top + 0.09, top + 0.17, 0.12, 12, iron, 0, bothCaps, 0);
}

function addHangingLantern(mesh: ModelMesh): void {
  // The layout's point is the middle of the globe, which `addShantyGlows` draws. The globe reaches
  // 0.07 up and down, while the base and cap begin 0.055 away, so its ends are sunk in them.
  const [x, y, z] = lantern;
  addRod(mesh, [-w + wall, y + 0.2, z], [x + 0.02, y + 0.2, z], 0.008, 5, iron);
  addRod(mesh, [x, y + 0.2, z], [x, y + 0.1, z], 0.004, 4, iron);
  addAxisCylinder(mesh, "y", [x, z], y - 0.1, y - 0.055, 0.058, 10, "#8f2a1f", 0, bothCaps, 0.046);
  addAxisCylinder(mesh, "y", [x, z], y + 0.055, y + 0.11, 0.056, 10, "#8f2a1f", 0, bothCaps, 0.016);
}
