// The stone furnace. Cold and lit it is the same but for the vents and the glow under the door, so swapping shows no
// jump.
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec2 } from "../../kit/frames";
import { bothCaps, lastCap, loftRings } from "../../kit/loft";
import { addAxisPrism } from "../../kit/lofted";
import { addOnFourSides } from "../../kit/mesh-edits";
import { polygonOnAxis, roundedRectOutline, sampleAlong, scaleOutline } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addAxisCylinder, addBall } from "../../kit/primitives";
import { parkMillerRng } from "../../kit/variety";
import { iron, ironGrey } from "./materials";

const stones = ["#8f877c", "#7d766c", "#968e83", "#867e72"];
const mortar = "#b7ad9c";
const courses = 5;
const courseHeight = 0.108;
const courseBottom = (course: number) => 0.06 + courseHeight * course;
/** Scale and height of each step of the dome. */
// biome-ignore format: table
const domeSteps = [[1, 0.62], [0.95, 0.69], [0.84, 0.75], [0.66, 0.795], [0.42, 0.82]];

export function buildFurnace(lit: boolean): ModelMesh {
  const mesh = new ModelMesh();
  mesh.box(-0.48, 0, -0.48, 0.48, 0.06, 0.48, "#5d5852");
  addStonework(mesh);
  addUprightJoints(mesh);
  addDoor(mesh);
  addAxisCylinder(mesh, "y", [0, -0.22], 0.62, 0.98, 0.07, 12, iron);
  addAxisCylinder(mesh, "y", [0, -0.22], 0.96, 1, 0.09, 12, iron, 0, bothCaps, 0.08);
  for (const x of [-0.1, -0.05, 0, 0.05]) {
    mesh.box(x, 0.15, 0.457, x + 0.024, 0.21, 0.46, lit ? "#ff8a2a" : "#120e0c", lit ? modelParts.glow : 0);
  }
  if (lit) mesh.box(-0.16, 0.1, 0.457, 0.16, 0.112, 0.461, "#ffae4a", modelParts.glow);
  return mesh;
}

function addStonework(mesh: ModelMesh): void {
  const outline = roundedRectOutline(-0.44, -0.44, 0.44, 0.44, 0.12, 0.12, 3);
  const ring = (scale: number, y: number) => polygonOnAxis(scaleOutline(outline, scale), "y", y);
  const rings = [ring(0.985, 0.06)];
  // The colour of the band below each ring but the first.
  const colours: string[] = [];
  for (let course = 0; course < courses; course++) {
    const top = courseBottom(course + 1);
    const stone = stones[course % 4];
    rings.push(
      ring(1, courseBottom(course) + 0.008),
      ring(1, top - 0.004),
      ring(0.985, top - 0.002),
      ring(0.985, top + 0.006),
    );
    colours.push(stone, stone, stone, mortar);
  }
  domeSteps.forEach(([scale, y], step) => {
    rings.push(ring(scale, y));
    colours.push(stones[(step + 1) % 4]);
  });
  loftRings(mesh, rings, (band) => colours[band], 0, lastCap);
}

function addUprightJoints(mesh: ModelMesh): void {
  const random = parkMillerRng(7);
  addOnFourSides(mesh, (side) => {
    for (let course = 0; course < courses; course++) {
      const bottom = courseBottom(course);
      for (let x = -0.3 + 0.1 * (course % 2) + 0.04 * random(); x < 0.31; x += 0.19 + 0.06 * random()) {
        const behindDoor = side === 0 && Math.abs(x) < 0.22 && bottom < 0.5;
        if (!behindDoor)
          mesh.box(x - 0.005, bottom + 0.008, 0.438, x + 0.005, bottom + courseHeight - 0.004, 0.4415, mortar);
      }
    }
  });
}

function addDoor(mesh: ModelMesh): void {
  const arch = sampleAlong(13, (t): Vec2 => [0.17 * Math.cos(Math.PI * t), 0.33 + 0.15 * Math.sin(Math.PI * t)]);
  // biome-ignore format: table
  const opening: Vec2[] = [[-0.17, 0.1], [0.17, 0.1], ...arch];
  const frame = opening.map(([x, y]): Vec2 => [1.18 * x, 0.1 + 1.12 * (y - 0.1)]);
  addAxisPrism(mesh, frame, "z", 0.425, 0.445, iron);
  addAxisPrism(mesh, opening, "z", 0.44, 0.458, "#3a3532");
  // biome-ignore format: table
  for (const [x, y] of [[-0.14, 0.13], [0.14, 0.13], [-0.14, 0.33], [0.14, 0.33], [0, 0.46]]) {
    addBall(mesh, [x, y, 0.458], 0.009, ironGrey, 6);
  }
  mesh.box(0.08, 0.242, 0.458, 0.14, 0.258, 0.478, ironGrey);
}
