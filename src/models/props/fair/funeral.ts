// What stands at an open grave: the casket on its mat, and a wreath on an easel.

import { twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { bothSides, polarPoint, rotationY } from "../../kit/frames";
import { noCaps } from "../../kit/loft";
import { addAxisPrism, addConeBetween, addLoftEllipsoid, addRod, addRoundedBox, addTube } from "../../kit/lofted";
import { addPlaced } from "../../kit/mesh-edits";
import { offsetOutline, roundedRectOutline, sampleAlong } from "../../kit/outlines";
import { addUvEllipsoid } from "../../kit/primitives";
import { jitter, parkMillerRng } from "../../kit/variety";

/** Long along x, with the mound of earth behind it. */
export function buildCasket(): ModelMesh {
  const mesh = new ModelMesh();
  const brass = "#c49a45";
  mesh.box(-1.6, 0, -1, 1.6, 0.025, 1, "#3f6a35");
  for (const x of [-0.85, 0.85]) addRod(mesh, [x, 0.043, -0.6], [x, 0.043, 0.6], 0.02, 8, "#8a8a8f");
  addRoundedBox(mesh, -1, 0.06, -0.31, 1, 0.44, 0.31, "#3d2416", 0.05);
  const lid = roundedRectOutline(-0.33, 0.43, 0.33, 0.6, 0.015, 0.14);
  addAxisPrism(mesh, lid, "x", -1.02, 1.02, "#4a2c1b");
  // The seam between the lid's two halves.
  addAxisPrism(mesh, offsetOutline(lid, 0.002), "x", -0.054, -0.046, "#1e120b");
  for (const side of bothSides) {
    addRod(mesh, [-0.8, 0.3, 0.35 * side], [0.8, 0.3, 0.35 * side], 0.014, 8, brass);
    for (const x of [-0.65, 0, 0.65])
      addConeBetween(mesh, [x, 0.3, 0.3 * side], [x, 0.3, 0.35 * side], 0.03, 0.012, 8, brass);
  }
  addSpray(mesh);
  addLoftEllipsoid(mesh, [0, 0, -1.35], 1, 0.35, 0.32, 24, "#4a7a3c", 0, (angle) => 1 + 0.04 * Math.sin(5 * angle));
  return mesh;
}

/** The flowers on the lid, heaped on a bed of leaves. */
function addSpray(mesh: ModelMesh): void {
  const random = parkMillerRng(5);
  for (let leaf = 0; leaf < 14; leaf++) {
    const angle = (twoPi * leaf) / 14 + jitter(random, 0.15);
    const centre: Vec3 = [-0.2 + 0.27 * Math.cos(angle), 0.61, 0.13 * Math.sin(angle)];
    addPlaced(mesh, rotationY(-angle), centre, () =>
      addUvEllipsoid(mesh, [0, 0, 0], 0.11, 0.018, 0.045, 6, 4, "#3d6b2e"),
    );
  }
  for (let flower = 0; flower < 26; flower++) {
    const reach = Math.sqrt((flower + 0.5) / 26);
    const [x, , z] = polarPoint(2.39 * flower + jitter(random, 0.2), reach, 0);
    const colour = random() < 0.55 ? "#f4f1ea" : random() < 0.6 ? "#b51e2a" : "#e8a3b5";
    addUvEllipsoid(mesh, [-0.2 + 0.3 * x, 0.68 - 0.045 * reach ** 2, 0.13 * z], 0.045, 0.04, 0.045, 7, 4, colour);
  }
}

export function buildGraveWreath(): ModelMesh {
  const mesh = new ModelMesh();
  const random = parkMillerRng(9);
  const wood = "#6b4a2c";
  for (const side of bothSides) addRod(mesh, [0.25 * side, 0, 0.1], [0.015 * side, 1.3, 0.03], 0.015, 6, wood);
  addRod(mesh, [0, 0, -0.35], [0, 1.3, 0.01], 0.015, 6, wood);
  addRoundedBox(mesh, -0.18, 0.605, 0.06, 0.18, 0.635, 0.19, wood);
  const onRing = (angle: number, radius: number, z: number): Vec3 => [
    radius * Math.cos(angle),
    1 + radius * Math.sin(angle),
    z,
  ];
  addTube(
    mesh,
    sampleAlong(25, (t) => onRing(twoPi * t, 0.3, 0.17)),
    0.07,
    8,
    "#2f5a2a",
    0,
    noCaps,
  );
  for (let flower = 0; flower < 20; flower++) {
    const centre = onRing((twoPi * flower) / 20, 0.3 + jitter(random, 0.03), 0.23);
    addUvEllipsoid(mesh, centre, 0.042, 0.042, 0.03, 7, 4, random() < 0.7 ? "#f6f3ec" : "#e9c9d4");
  }
  return mesh;
}
