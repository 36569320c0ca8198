// Painted boxes of the street: the newspaper box, the wheelie bin, the dumpster and the roll-off container.
import { ModelMesh } from "../../../core/model-mesh";
import { bothSides, rotationX, rotationZ } from "../../kit/frames";
import { bothCaps, loftRings } from "../../kit/loft";
import { addAxisPrism, addRod } from "../../kit/lofted";
import { addPlaced, mottle } from "../../kit/mesh-edits";
import { type Outline, polygonOnAxis, roundedRectOutline } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addAxisCylinder, addCornerBox } from "../../kit/primitives";
import { clothWhite, darkerCloth, darkMetal, lightSteel, rubber, steel } from "./materials";
import { addBevelBox } from "./shapes";

/**
 * Assembles street bins from boxes, prisms and lofted rings, mostly in white or darker shades of
 * it on the tinted part, with fixed colours for metal and rubber. Pieces overlap or sink slightly
 * into one another so that no gaps open between them. The dumpster and the roll-off are mottled as
 * their very last step, when the mesh is complete, so that the pass reaches all the pieces.
 */
const { tinted } = modelParts;

/**
 * Stacked from the floor up: foot, post, body, lid and the small box on top, with the lid starting
 * 0.01 below the body's top. The plates on the front begin at z = 0.215, inside the body's face at
 * 0.22, and stick out by different amounts so that none shares a plane with it.
 */
export function buildNewsBox(): ModelMesh {
  const mesh = new ModelMesh();
  mesh.box(-0.18, 0, -0.15, 0.18, 0.025, 0.15, darkMetal);
  mesh.box(-0.06, 0.025, -0.06, 0.06, 0.32, 0.06, darkMetal);
  addBevelBox(mesh, [-0.25, 0.32, -0.22], [0.25, 0.98, 0.22], 0.025, clothWhite, tinted);
  addBevelBox(mesh, [-0.26, 0.97, -0.23], [0.26, 1.01, 0.23], 0.012, darkerCloth(0.9), tinted);
  addBevelBox(mesh, [-0.12, 1, -0.06], [0.12, 1.14, 0.16], 0.015, darkerCloth(0.95), tinted);
  mesh.box(-0.07, 1.04, 0.16, 0.07, 1.11, 0.165, lightSteel);
  mesh.box(-0.2, 0.56, 0.215, 0.2, 0.92, 0.226, "#2e3438");
  mesh.box(-0.21, 0.52, 0.215, 0.21, 0.56, 0.24, darkerCloth(0.85), tinted);
  mesh.box(-0.08, 0.47, 0.215, 0.08, 0.5, 0.255, lightSteel);
  return mesh;
}

/** Half width, half depth and height of the bin's sections. */
// biome-ignore format: table
const binSections = [[0.24, 0.26, 0.04], [0.26, 0.29, 0.06], [0.29, 0.34, 0.9], [0.3, 0.35, 0.94]];

/** Wheels and handle are at -z. */
export function buildWheelieBin(): ModelMesh {
  const mesh = new ModelMesh();
  // Each section becomes a rounded rectangle at its height, and the loft joins them from the
  // bottom up. The back edge is at 0.02 - b, so it lies 0.02 nearer the middle than the front: the
  // top ring runs from -0.33 to 0.35.
  const rings = binSections.map(([a, b, y]) =>
    polygonOnAxis(roundedRectOutline(-a, 0.02 - b, a, b, 0.05, 0.05, 3), "y", y),
  );
  loftRings(mesh, rings, clothWhite, tinted, bothCaps, true);
  addBevelBox(mesh, [-0.31, 0.94, -0.36], [0.31, 0.99, 0.36], 0.018, darkerCloth(0.88), tinted);
  mesh.box(-0.16, 0.925, 0.35, 0.16, 0.96, 0.38, darkerCloth(0.8), tinted);
  addRod(mesh, [-0.25, 0.92, -0.39], [0.25, 0.92, -0.39], 0.016, 6, darkerCloth(0.8), tinted);
  addRod(mesh, [-0.3, 0.1, -0.33], [0.3, 0.1, -0.33], 0.012, 6, steel);
  for (const side of bothSides) {
    // At side -1 the first corner has the larger x, -0.2 against -0.23. Mirrored boxes go through
    // this helper, while `mesh.box` is given its corners in ascending order in this code.
    addCornerBox(mesh, [0.2 * side, 0.9, -0.4], [0.23 * side, 0.94, -0.3], darkerCloth(0.8), tinted);
    // Radius and height are both 0.1, so the wheels stand on the floor while the body begins 0.04
    // above it.
    addAxisCylinder(mesh, "x", [0.1, -0.33], 0.24 * side, 0.3 * side, 0.1, 14, rubber);
    addAxisCylinder(mesh, "x", [0.1, -0.33], 0.3 * side, 0.308 * side, 0.04, 8, steel);
  }
  return mesh;
}

/** Two cells long toward +z; its front is +x. */
export function buildDumpster(): ModelMesh {
  const mesh = new ModelMesh();
  // biome-ignore format: table
  const end: Outline = [[-0.55, 0.08], [0.4, 0.08], [0.55, 0.35], [0.55, 1.04], [-0.55, 1.12]];
  // The outline is (x, y): higher at the back, 1.12, than at the front, 1.04, with the lower front
  // corner cut away. It is drawn out along z with 0.12 to spare at each end of the two cells.
  addAxisPrism(mesh, end, "z", -0.38, 1.38, clothWhite, tinted);
  for (const y of [0.42, 0.72]) {
    for (const z of [-0.41, 1.38]) mesh.box(-0.53, y - 0.03, z, 0.53, y + 0.03, z + 0.03, darkerCloth(0.85), tinted);
  }
  addRod(mesh, [-0.58, 1.13, -0.38], [-0.58, 1.13, 1.38], 0.02, 6, steel);
  // The lids follow the slope of the rim. Over their 1.16 of width they drop by about 0.08, from
  // 1.125 to 1.044, and so stay a few thousandths above the body. The two leaves leave a gap of
  // 0.02 between them.
  addPlaced(mesh, rotationZ(-0.0701), [-0.58, 1.125, 0], () => {
    for (const z of [-0.39, 0.51]) addBevelBox(mesh, [0, 0, z], [1.16, 0.04, z + 0.88], 0.014, "#2f3a32");
  });
  // The front wheels are at 0.35, not 0.43, because the body's flat bottom ends at x = 0.4.
  for (const x of [-0.43, 0.35]) {
    for (const z of [-0.26, 1.26]) addAxisCylinder(mesh, "z", [x, 0.05], z - 0.025, z + 0.025, 0.05, 10, rubber);
  }
  return mottle(mesh, 5, 0.86, 0.2);
}

/** Centred on its cells, with the sloped end at -z and the door at +z. */
export function buildRollOff(): ModelMesh {
  const mesh = new ModelMesh();
  // biome-ignore format: table
  const wall: Outline = [[-2.5, 0.18], [2.85, 0.18], [2.85, 1.65], [-2.85, 1.65]];
  for (const side of bothSides) {
    addAxisPrism(mesh, wall, "x", 1.2 * side, 1.25 * side, clothWhite, tinted);
    // Nine uprights, the last at z = 2.61; the next step would be 3.23, past the end of the wall.
    for (let z = -2.35; z < 2.8; z += 0.62) {
      addCornerBox(mesh, [1.25 * side, 0.18, z - 0.04], [1.31 * side, 1.56, z + 0.04], darkerCloth(0.9), tinted);
    }
    addCornerBox(mesh, [1.19 * side, 1.56, -2.87], [1.32 * side, 1.66, 2.87], darkerCloth(0.92), tinted);
    addCornerBox(mesh, [0.79 * side, 0.02, -2.5], [0.91 * side, 0.18, 2.8], darkMetal);
    // The centre for an x axis is given as (y, z), whereas the wall's outline above is (z, y).
    // Radius and height are both 0.09, so the roller touches the floor.
    addAxisCylinder(mesh, "x", [0.09, 2.65], 0.94 * side, 1.16 * side, 0.09, 10, steel);
  }
  // Closes the sloped end. The plate's length and angle come from the wall's outline: going back
  // 0.35 while rising 1.47 gives 1.511 and 0.2337 radians, so the plate's top reaches z = -2.85 at
  // the height of 1.65. Recalculate both if the outline changes.
  addPlaced(mesh, rotationX(-0.2337), [0, 0.18, -2.5], () =>
    mesh.box(-1.25, 0, -0.05, 1.25, 1.511, 0, clothWhite, tinted),
  );
  mesh.box(-1.24, 0.18, 2.84, 1.24, 1.64, 2.89, darkerCloth(0.95), tinted);
  for (const y of [0.45, 1.25]) mesh.box(-1.29, y - 0.06, 2.8, -0.95, y + 0.06, 2.91, darkMetal);
  // Only a floor is laid between the walls, in a much darker shade, and the top stays open.
  mesh.box(-1.2, 0.18, -2.5, 1.2, 0.23, 2.84, darkerCloth(0.6));
  return mottle(mesh, 3, 0.84, 0.22);
}
