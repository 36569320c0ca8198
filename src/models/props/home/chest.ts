// The storage chest, and the crate that people carry.
import { twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { bothSides, type Vec2 } from "../../kit/frames";
import { loftRings, noCaps } from "../../kit/loft";
import { addAxisPrism, addStrap, addTube } from "../../kit/lofted";
import { addOnFourSides } from "../../kit/mesh-edits";
import { listOf, outlineNormals, polygonOnAxis, roundedRectOutline, sampleAlong } from "../../kit/outlines";
import { addBall, addCornerBox } from "../../kit/primitives";
import { shadeColour } from "../../kit/shading";
import { brass, crateFrame, crateWoods, iron, ironGrey } from "./materials";

const woods = ["#8c5c34", "#7e5230", "#93623a", "#86582f"];
const inside = "#3e2a1a";
/**
 * Four heights bound three rows of boards, and the last is where the lid begins; `chestLidProfile`
 * starts from the same 0.4.
 */
const boardEdges = [0.035, 0.158, 0.279, 0.4];
/** Where one stave of the lid ends and the next begins, as points of its profile. */
const staveEdges = [0, 3, 6, 9, 12, 16];

export function buildChest(): ModelMesh {
  const mesh = new ModelMesh();
  mesh.box(-0.41, 0, -0.28, 0.41, 0.035, 0.28, shadeColour(woods[1], 0.7));
  // A dark core just behind the boards. It shows through the gaps between them, so no real hollow
  // has to be modelled.
  mesh.box(-0.392, 0.035, -0.262, 0.392, 0.4, 0.262, inside);
  for (let row = 0; row < 3; row++) {
    // Taking 0.003 off each edge leaves a gap of 0.006 between rows.
    const bottom = boardEdges[row] + 0.003;
    const top = boardEdges[row + 1] - 0.003;
    mesh.box(-0.389, bottom, 0.262, 0.389, top, 0.27, woods[row]);
    // Front, back and ends start at different woods, so one row does not have the same colour all
    // round. For the back, rows 0 to 2 take woods 2, 3 and 0.
    mesh.box(-0.389, bottom, -0.27, 0.389, top, -0.262, woods[(row + 2) % 4]);
    for (const x of [-0.4, 0.392]) mesh.box(x, bottom, -0.259, x + 0.008, top, 0.259, woods[row + 1]);
  }
  addLid(mesh);
  for (const side of bothSides) {
    addIronBand(mesh, 0.24 * side);
    addEndIronwork(mesh, side);
  }
  addLock(mesh);
  return mesh;
}

/** The lid's section as (z, y), from the front over the top, grown by `growth`. */
function chestLidProfile(growth: number): Vec2[] {
  const half = 0.275 + growth;
  const arch = sampleAlong(
    15,
    (t): Vec2 => [half * Math.cos(Math.PI * t), 0.44 + (0.12 + growth) * Math.sin(Math.PI * t)],
  );
  return [[half, 0.4], ...arch, [-half, 0.4]];
}

function addLid(mesh: ModelMesh): void {
  // A slightly shrunken dark lid fills the inside, below the staves.
  addAxisPrism(mesh, chestLidProfile(-0.004), "x", -0.396, 0.396, inside);
  const profile = chestLidProfile(0);
  for (let stave = 0; stave < 5; stave++) {
    // The end index is included, so neighbouring staves share a profile point and leave no gap.
    // Stave 0 takes points 0 to 3, and the last takes 12 to 16.
    const outer = profile.slice(staveEdges[stave], staveEdges[stave + 1] + 1);
    // The inner edge runs backwards to close the loop with the outer one. Heights shrink toward
    // 0.4, so the crown at 0.56 gets an inner point at 0.496.
    const inner = outer.toReversed().map(([z, y]): Vec2 => [0.9 * z, 0.4 + 0.6 * (y - 0.4)]);
    const rings = bothSides.map((side) => polygonOnAxis([...outer, ...inner], "x", 0.396 * side));
    loftRings(mesh, rings, woods[stave % 4], 0, noCaps);
  }
  // These end boards stand 0.003 proud of the lid and cover the open ends of the staves.
  for (const side of bothSides) addAxisPrism(mesh, chestLidProfile(0.003), "x", 0.396 * side, 0.406 * side, woods[2]);
}

function addIronBand(mesh: ModelMesh, x: number): void {
  const profile = chestLidProfile(0.002);
  // The strap needs an outward direction at each point. The upright feet get pure front and back
  // directions, since a normal blended with the arch would tilt the strap there.
  const ups = outlineNormals(profile).map(([z, y], k): Vec3 => {
    if (k < 2) return [0, 0, 1];
    return k >= profile.length - 2 ? [0, 0, -1] : [0, y, z];
  });
  addStrap(mesh, polygonOnAxis(profile, "x", x), ups, [1, 0, 0], 0.05, 0.008, iron);
  for (const face of bothSides) {
    // Below the lid the band continues as flat strips on the front and back boards, up to 0.4
    // where the strap starts.
    addCornerBox(mesh, [x - 0.025, 0.035, 0.27 * face], [x + 0.025, 0.4, 0.278 * face], iron);
    for (const y of [0.08, 0.2, 0.33]) addBall(mesh, [x, y, 0.278 * face], 0.008, ironGrey, 6);
  }
}

/** The corner plates and the handle of one end. */
function addEndIronwork(mesh: ModelMesh, side: number): void {
  for (const face of bothSides) {
    // Together with the next plate this forms an L around the corner. The signs swap which corner
    // is smaller, so `addCornerBox` must accept either order.
    addCornerBox(mesh, [0.355 * side, 0.035, 0.262 * face], [0.405 * side, 0.4, 0.275 * face], iron);
    addCornerBox(mesh, [0.392 * side, 0.035, 0.225 * face], [0.405 * side, 0.4, 0.262 * face], iron);
  }
  addCornerBox(mesh, [0.4 * side, 0.27, -0.06], [0.416 * side, 0.33, 0.06], iron);
  // Half a ring hanging from y = 0.3 to 0.25. Its centre line is 0.006 outside the plate, the same
  // as the tube's radius, so it just touches.
  const ring = sampleAlong(
    9,
    (t): Vec3 => [0.422 * side, 0.3 - 0.05 * Math.sin(Math.PI * t), 0.05 * Math.cos(Math.PI * t)],
  );
  addTube(mesh, ring, 0.006, 5, ironGrey);
}

function addLock(mesh: ModelMesh): void {
  mesh.box(-0.05, 0.27, 0.27, 0.05, 0.37, 0.278, brass);
  mesh.box(-0.006, 0.285, 0.278, 0.006, 0.315, 0.28, "#151210");
  // The hasp runs from 0.33 to 0.47 and so bridges the seam between body and lid at 0.4.
  addAxisPrism(mesh, roundedRectOutline(-0.026, 0.33, 0.026, 0.47, 0.008, 0.012, 2), "z", 0.272, 0.288, iron);
  // Point 10 falls on point 0, which closes the ring; that is why the tube needs no caps.
  const ring = listOf(
    11,
    (k): Vec3 => [0.016 * Math.cos((twoPi * k) / 10), 0.352 + 0.016 * Math.sin((twoPi * k) / 10), 0.294],
  );
  addTube(mesh, ring, 0.004, 5, ironGrey, 0, noCaps);
}

export function buildSlattedCrate(): ModelMesh {
  const mesh = new ModelMesh();
  // Dark core that shows between the slats, which stand in front of it.
  mesh.box(-0.46, 0.02, -0.46, 0.46, 0.94, 0.46, "#3a2a1c");
  const firstWoodOfSide = [0, 2, 1, 2];
  // The callback models the +z side and one corner post, and is repeated for each side; four turns
  // therefore give four posts without doubling one.
  addOnFourSides(mesh, (side) => {
    mesh.box(0.43, 0, 0.43, 0.5, 0.96, 0.5, crateFrame);
    for (const y of [0, 0.88]) mesh.box(-0.43, y, 0.46, 0.43, y + 0.07, 0.495, crateFrame);
    // Slats are 0.19 high and start 0.27 apart, leaving gaps of 0.08.
    [0.1, 0.37, 0.64].forEach((y, row) => {
      mesh.box(-0.43, y, 0.46, 0.43, y + 0.19, 0.48, crateWoods[(row + firstWoodOfSide[side]) % 3]);
    });
  });
  for (let board = 0; board < 4; board++) {
    // Boards 0.2 deep at steps of 0.218 leave slits of 0.018; the last ends at z = 0.424.
    const z = -0.43 + 0.218 * board;
    mesh.box(-0.46, 0.94, z, 0.46, 0.952, z + 0.2, crateWoods[board % 3]);
  }
  // The battens lie across all the lid boards and reach 0.965, the crate's highest point.
  for (const x of [-0.36, 0.36]) mesh.box(x - 0.035, 0.952, -0.45, x + 0.035, 0.965, 0.45, crateFrame);
  return mesh;
}
