// Cloth shades: the awnings over shop fronts, and parasols.
import { lerp, twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { rotationZ } from "../../kit/frames";
import { addConeBetween, addRod, addSmoothLathe, type Profile } from "../../kit/lofted";
import { moveVertices } from "../../kit/mesh-edits";
import { sampleAlong } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addAxisCylinder, addBall } from "../../kit/primitives";
import { clothWhite, darkMetal, piping, steel, wood } from "./materials";
import { addCord, addSmoothGrid, sidesOfEnds } from "./shapes";

/**
 * Shapes awnings and parasols from small formulas that turn two fractions, u and v, into a point
 * of the cloth. The same formulas then place the piping, ribs and curtains, so a change to the
 * cloth carries its trimmings along. Awning cells are made to join into a row, which is why their
 * curves come to nothing at both sides of the cell. Scalloped hems on both kinds come from one
 * helper at the end.
 */
const cloth = modelParts.tintedSheet;
/**
 * The rear edge of the cloth, 0.035 in front of the wall. The canopy and the side curtains both
 * start from these two values, which keeps their back corners together.
 */
const backY = 0.95;
const backZ = -0.465;

/** By depth in cells. `anchorY` is where the strut meets the wall, `curtainY` the side curtain's lower back corner. */
const awningShapes = {
  1: { frontZ: 0.42, frontY: 0.5, rows: 5, anchorY: 0.45, curtainY: 0.55 },
  2: { frontZ: 1.38, frontY: 0.16, rows: 10, anchorY: -0.2, curtainY: 0.4 },
};
/**
 * Taken from the entry for depth 1, so the entry for depth 2 must keep the same fields to be
 * accepted by the helpers below.
 */
type AwningShape = (typeof awningShapes)[1];

/** One cell of a row. Each has an arm at -x, which it shares with its neighbour; `sides` names the curtained ends. */
export function buildAwning(depth: 1 | 2, sides: number): ModelMesh {
  const mesh = new ModelMesh();
  const shape = awningShapes[depth];
  const { frontY, frontZ } = shape;
  const canopy = (u: number, v: number): Vec3 => {
    // The sag is zero at u = 0 and u = 1, so neighbouring cells meet without a step. It also fades
    // out at the wall and from v = 0.87 onward, where 1.15 * v is capped at 1, which leaves the
    // front edge straight for the valance and bar.
    const sag = 0.02 * Math.sin(Math.PI * u) * Math.sin(Math.PI * Math.min(1, 1.15 * v));
    return [u - 0.5, lerp(backY, frontY, v) - sag, lerp(backZ, frontZ, v)];
  };
  addSmoothGrid(mesh, canopy, 6, shape.rows, clothWhite, cloth, true);

  // Three scallops to a cell, with their high points on the cell's edges. At depth 1 the hem is at
  // 0.5 - 0.15 = 0.35 there, and at u = 1/6, the middle of the first scallop, at 0.28.
  const hemAt = (u: number) => frontY - 0.15 - 0.07 * scallop(3 * u);
  const valance = (u: number, v: number): Vec3 => [
    u - 0.5,
    lerp(frontY + 0.005, hemAt(u), v),
    frontZ + lerp(0.006, 0.018, v),
  ];
  // The 24 columns give each of the three scallops eight. The piping below samples 25 points, one
  // for each column edge, so that it follows the hem.
  addSmoothGrid(mesh, valance, 24, 2, clothWhite);
  addCord(
    mesh,
    sampleAlong(25, (u): Vec3 => [u - 0.5, hemAt(u), frontZ + 0.019]),
    0.009,
    5,
    piping,
  );
  const acrossAt = (y: number, z: number) => sampleAlong(2, (u): Vec3 => [u - 0.5, y, z]);
  addCord(mesh, acrossAt(frontY + 0.004, frontZ + 0.006), 0.011, 6, piping);
  addCord(mesh, acrossAt(frontY - 0.03, frontZ - 0.012), 0.012, 8, darkMetal);
  addCord(mesh, acrossAt(0.962, -0.461), 0.022, 10, steel);

  // Setting bit 1 gives each cell its arm at -x even without a curtain there. With sides 0 only
  // that arm is built; with sides 2 the row's last cell gets a second arm at +x to close it, and a
  // curtain at +x alone.
  for (const side of sidesOfEnds(sides | 1)) addAwningArm(mesh, shape, 0.5 * side);
  for (const side of sidesOfEnds(sides)) addSideCurtain(mesh, shape, 0.5 * side);
  return mesh;
}

/**
 * The upper rod runs under the slope of the cloth and the lower one is the strut; both end close
 * to the front bar. Their wall ends lie at the faces of two short discs that reach from the wall
 * at -0.5 out to about -0.453.
 */
function addAwningArm(mesh: ModelMesh, { frontY, frontZ, anchorY }: AwningShape, x: number): void {
  addRod(mesh, [x, 0.926, -0.455], [x, frontY - 0.034, frontZ - 0.01], 0.01, 6, darkMetal);
  addRod(mesh, [x, anchorY, -0.453], [x, frontY - 0.04, frontZ - 0.02], 0.012, 6, darkMetal);
  addAxisCylinder(mesh, "z", [x, anchorY], -0.5, -0.453, 0.035, 8, steel);
  addAxisCylinder(mesh, "z", [x, 0.93], -0.5, -0.453, 0.03, 8, steel);
}

/**
 * Here u runs from the wall to the front and v from the canopy's edge downward. The lower edge
 * ends at frontY - 0.15, the height of the valance's hem at the cell's edge, so the two pieces of
 * cloth meet at the front corner.
 */
function addSideCurtain(mesh: ModelMesh, { frontY, frontZ, rows, curtainY }: AwningShape, x: number): void {
  const curtain = (u: number, v: number): Vec3 => [
    x,
    lerp(lerp(backY, frontY, u), lerp(curtainY, frontY - 0.15, u), v),
    lerp(backZ, frontZ, u),
  ];
  // Uses as many steps along the slope as the canopy has rows, so the points on their common edge
  // coincide.
  addSmoothGrid(mesh, curtain, rows, 2, clothWhite, cloth, x < 0);
  addCord(
    mesh,
    sampleAlong(7, (u) => curtain(u, 1)),
    0.009,
    5,
    piping,
  );
}

// biome-ignore format: table
const parasolShapes = {
  table: { radius: 1.22, apex: 1.4, drop: 0.44, footY: -0.25, pole: wood, rib: "#a07a52" },
  stand: { radius: 1.22, apex: 2.28, drop: 0.44, footY: 0.04, pole: wood, rib: "#a07a52" },
  beach: { radius: 1.05, apex: 1.95, drop: 0.36, footY: -0.3, pole: "#d9d3c4", rib: "#d9d3c4" },
};
/**
 * Other numbers depend on this one: the 4 in the canopy's slack, which gives eight taut lines a
 * turn, and the 32 and 48 columns of the grids, which divide evenly among the ribs. Change them
 * together.
 */
const ribs = 8;
// biome-ignore format: table
const weightedFoot: Profile = [
  [0.26, 0], [0.26, 0.03], [0.2, 0.06], [0.06, 0.09], [0.04, 0.16], [0.03, 0.2], [0.001, 0.2],
];

export function buildParasol(kind: keyof typeof parasolShapes): ModelMesh {
  const mesh = new ModelMesh();
  const { radius, apex, drop, footY, pole, rib } = parasolShapes[kind];
  /** The canopy at a fraction of a turn and of its radius, with its radius then grown and its height lowered. */
  const canopy = (u: number, v: number, grown = 0, lowered = 0): Vec3 => {
    const angle = twoPi * u;
    // Zero along each rib and greatest midway between two, growing toward the rim. For the table
    // parasol the rim is at radius 1.22 and height 0.96 on a rib, but at about 1.135 and 0.935
    // between ribs.
    const slack = Math.abs(Math.sin(4 * angle)) ** 1.4 * v;
    const reach = v * radius * (1 - 0.07 * slack) + grown;
    return [reach * Math.sin(angle), apex - drop * v ** 1.35 - 0.025 * slack - lowered, reach * Math.cos(angle)];
  };
  addSmoothGrid(mesh, canopy, 32, 6, clothWhite, cloth, true, true);
  // Hangs from the rim by holding the canopy at v = 1 and lowering it: by 0.1 at the ribs and by
  // 0.145 between them. The extra 0.004 of radius sets it just outside the canopy's edge.
  const valance = (u: number, v: number) => canopy(u, 1, 0.004, v * (0.1 + 0.045 * scallop(ribs * u)));
  addSmoothGrid(mesh, valance, 48, 1, clothWhite, cloth, false, true);

  for (let k = 0; k < ribs; k++) {
    const u = k / ribs;
    // Ribs follow the canopy's own curve, lowered by 0.018 and slightly shortened so that they
    // stay beneath the cloth. The ball goes on the fifth and last point, so its index has to
    // change with the count of samples.
    const points = sampleAlong(5, (v) => canopy(u, v, -0.005 * v * radius, 0.018));
    addCord(mesh, points, 0.008, 5, rib);
    addBall(mesh, points[4], 0.014, rib, 6);
    // A stay from the sliding collar to the rib. It starts at radius 0.03 and 0.55 below the apex,
    // which is inside the collar built after this loop.
    addCord(mesh, [canopy(u, 0, 0.03, 0.55), canopy(u, 0.45, 0, 0.02)], 0.006, 4, rib);
  }
  addAxisCylinder(mesh, "y", [0, 0], apex - 0.6, apex - 0.52, 0.032, 10, pole);
  addAxisCylinder(mesh, "y", [0, 0], apex - 0.06, apex + 0.02, 0.04, 10, pole);
  addConeBetween(mesh, [0, footY, 0], [0, apex + 0.06, 0], 0.022, 0.02, 10, pole);
  // biome-ignore format: table
  const finial: Profile = [[0.03, apex + 0.03], [0.034, apex + 0.07], [0.022, apex + 0.11], [0.001, apex + 0.15]];
  addSmoothLathe(mesh, 0, 0, finial, 10, pole);
  if (kind === "stand") addSmoothLathe(mesh, 0, 0, weightedFoot, 18, darkMetal);
  // The beach parasol is built upright like the others and then tilted as a whole, by about 9
  // degrees around the origin. Its pole starts at -0.3, so the tilted foot stays below the floor.
  return kind === "beach" ? moveVertices(mesh, 0, rotationZ(0.16)) : mesh;
}

/** One arch from 0 up to 1 and back for each whole number. */
function scallop(place: number): number {
  // The remainder keeps each arch positive: 1.5 becomes 0.5 and gives 1, where the plain sine
  // would give -1. Whole numbers give 0, so adjoining arches meet.
  return Math.sin(Math.PI * (place % 1));
}
