// Traffic signals and road markings. A head hangs at its origin on the pole's axis and faces +z; whatever is lit in it
// is a small white model of its own, which the street tints and lays over the dark one.

import { hexToLinear, scaleRgb } from "../../core/colour";
import { lerp, twoPi } from "../../core/math";
import type { ModelTable } from "../../core/model-mesh";
import { ModelMesh } from "../../core/model-mesh";
import type { Vec2 } from "../kit/frames";
import { bothSides } from "../kit/frames";
import { firstCap, lastCap, loftRings, noCaps } from "../kit/loft";
import type { Profile } from "../kit/lofted";
import { addAxisLathe, addAxisPrism, addSmoothLathe } from "../kit/lofted";
import { polygonOnAxis, roundedRectOutline, sampleAlong } from "../kit/outlines";
import { modelParts } from "../kit/parts";
import { addAxisCylinder, addCornerBox } from "../kit/primitives";
import type { Colour } from "../kit/shading";

/**
 * Each entry is a builder and not a finished mesh. The colours and stroke tables below are
 * constants declared later in the module, so a builder may run only once the module has loaded.
 */
export const signalModels: ModelTable = {
  sig_pole: poleModel,
  sig_car: carSignalModel,
  sig_walk: walkSignalModel,
  // The middle of the dome rises to 0.0145 against 0.014 for a dark lamp, so it comes out in front
  // when both stand on the same base.
  sig_lamp: () => shadowless((mesh) => addDome(mesh, 0, 0, 0.0145, white, modelParts.glow)),
  // The lit icons are 0.004 deep and the dark ones 0.003 (0.326 to 0.329), which leaves the lit
  // front 0.001 ahead when the backs are level.
  sig_hand: () => shadowless((mesh) => addStopHandIcon(mesh, 0, 0, 0.004, white, modelParts.glow)),
  sig_man: () => shadowless((mesh) => addWalkingManIcon(mesh, 0, 0, 0.004, white, modelParts.glow)),
  xwalk: () => shadowless(addCrosswalk),
  // The line starts at x = 0.1 and runs to 2.4, so it lies wholly to one side of its origin.
  stopline: () => shadowless((mesh) => addMarking(mesh, 0.1, 2.4, 0.2, roadPaint)),
};

const white = "#ffffff";
const steel = "#24282a";
const housing = "#1b1d1b";
const roadPaint = "#e7e4da";

/** The height of each lamp in its head, and its colour while it is dark. */
// biome-ignore format: table
const darkLamps = [[0.3, "#3a0b09"], [0, "#3a2706"], [-0.3, "#08281a"]] as const;

/**
 * The width is the full one; capsuleOutline halves it for the radius of the round ends.
 * Coordinates are relative to the icon's own middle.
 */
type Stroke = readonly [x0: number, y0: number, x1: number, y1: number, width: number];

// biome-ignore format: table
const manStrokes: readonly Stroke[] = [
  [0.003, 0.038, -0.004, -0.008, 0.024],
  [-0.004, -0.008, -0.03, -0.035, 0.017], [-0.03, -0.035, -0.034, -0.068, 0.015],
  [-0.004, -0.008, 0.022, -0.036, 0.017], [0.022, -0.036, 0.04, -0.064, 0.015],
  [0.002, 0.03, -0.026, 0.006, 0.014], [0.002, 0.03, 0.026, 0.012, 0.014],
];

// biome-ignore format: table
const fingerStrokes: readonly Stroke[] = [
  [-0.032, 0, -0.032, 0.05, 0.019], [-0.011, 0, -0.011, 0.062, 0.019], [0.011, 0, 0.011, 0.06, 0.019],
  [0.032, 0, 0.032, 0.048, 0.019], [-0.036, -0.035, -0.07, 0, 0.02],
];

/**
 * Taking the build step as a function lets the same domes and icons go into the heads as well,
 * where the mesh keeps its default shadow setting.
 */
function shadowless(build: (mesh: ModelMesh) => void): ModelMesh {
  const mesh = new ModelMesh();
  mesh.noShadow = true;
  build(mesh);
  return mesh;
}

function poleModel(): ModelMesh {
  const mesh = new ModelMesh();
  // biome-ignore format: table
  const profile: Profile = [
    [0.19, 0], [0.19, 0.05], [0.15, 0.07], [0.115, 0.12], [0.09, 0.26], [0.078, 0.36], [0.064, 3.86], [0.078, 3.88],
    [0.078, 3.94], [0.05, 3.98], [0.001, 4],
  ];
  addSmoothLathe(mesh, 0, 0, profile, 16, steel, 0, lastCap);
  // The shaft is about 0.072 in radius at this height, so the collar stands some 0.01 proud of it.
  addAxisCylinder(mesh, "y", [0, 0], 1.74, 1.8, 0.082, 16, steel, 0, noCaps);
  return mesh;
}

function carSignalModel(): ModelMesh {
  const mesh = new ModelMesh();
  // The brackets start at z = 0.04, inside the pole's 0.064 shaft, and end inside the back plates,
  // so no gap shows at either end.
  for (const side of bothSides) addAxisCylinder(mesh, "z", [0, 0.36 * side], 0.04, 0.135, 0.024, 8, steel);
  addPlate(mesh, 0.268, 0.593, 0.055, 0.119, 0.126, "#121313");
  // Each plate begins at or just behind the front of the one before. The yellow one is 0.03 larger
  // on every side than the dark plate in front of it, and that margin is the visible border.
  addPlate(mesh, 0.275, 0.6, 0.06, 0.125, 0.138, "#d9a62a");
  addPlate(mesh, 0.245, 0.57, 0.045, 0.138, 0.15, "#121313");
  addPlate(mesh, 0.165, 0.47, 0.06, 0.15, 0.372, housing);
  for (const [y, colour] of darkLamps) {
    addAxisCylinder(mesh, "z", [0, y], 0.37, 0.384, 0.112, 18, "#0e0f0e");
    addDome(mesh, y, 0.372, 0.014, colour);
    // The outer arc runs over the top and the inner one comes back, which closes a band 0.012
    // thick. It covers pi + 0.56 radians, about 212 degrees, and stays open below.
    const visor = [...arc(0, y, 0.132, -0.28, Math.PI + 0.28, 13), ...arc(0, y, 0.12, Math.PI + 0.28, -0.28, 13)];
    loftRings(mesh, [polygonOnAxis(visor, "z", 0.37), polygonOnAxis(visor, "z", 0.54)], housing, 0, noCaps);
  }
  return mesh;
}

function walkSignalModel(): ModelMesh {
  const mesh = new ModelMesh();
  for (const side of bothSides) {
    addAxisCylinder(mesh, "z", [0, 0.11 * side], 0.04, 0.13, 0.022, 8, steel);
    addCornerBox(mesh, [0.233 * side, -0.17, 0.32], [0.245 * side, 0.18, 0.44], housing);
  }
  // The layers meet front to back: housing to 0.32, face to 0.326, icons to 0.329. Moving one
  // means moving those in front of it.
  addPlate(mesh, 0.24, 0.17, 0.035, 0.12, 0.32, housing);
  addPlate(mesh, 0.215, 0.145, 0.02, 0.32, 0.326, "#202122");
  // The hand is at x = -0.105 and the man at +0.105, while the lit models are built round x = 0,
  // so they need the same shift to cover these.
  addStopHandIcon(mesh, -0.105, 0.326, 0.329, "#3a2416");
  addWalkingManIcon(mesh, 0.105, 0.326, 0.329, "#2e2f2e");
  // The roof of the hood reaches z = 0.47, which is 0.03 beyond its side walls.
  addCornerBox(mesh, [-0.245, 0.165, 0.32], [0.245, 0.18, 0.47], housing);
  return mesh;
}

function addCrosswalk(mesh: ModelMesh): void {
  for (let stripe = 0; stripe < 6; stripe++) {
    // Centres run from -2.25 to 2.25, so the crossing is symmetric about its origin, with gaps of
    // 0.42 between stripes 0.48 wide.
    const x = -2.25 + 0.9 * stripe;
    // The remainders are 0, 2, 4, 6, 1, 3, which give brightness 0.96, 0.976, 0.992, 1.008, 0.968,
    // 0.984: uneven wear that is the same on every build.
    addMarking(mesh, x - 0.24, x + 0.24, 1, scaleRgb(hexToLinear(roadPaint), 0.96 + ((37 * stripe) % 7) * 0.008));
  }
}

function addMarking(mesh: ModelMesh, x0: number, x1: number, halfLength: number, colour: Colour): void {
  addAxisPrism(mesh, roundedRectOutline(x0, -halfLength, x1, halfLength, 0.03), "y", 0.004, 0.02, colour);
}

function addPlate(
  mesh: ModelMesh,
  halfX: number,
  halfY: number,
  radius: number,
  z0: number,
  z1: number,
  colour: Colour,
): void {
  addAxisPrism(mesh, roundedRectOutline(-halfX, -halfY, halfX, halfY, radius), "z", z0, z1, colour);
}

/**
 * Only the last profile point uses the height, so it must stay above 0.013 or the middle would
 * sink below the ring around it.
 */
function addDome(mesh: ModelMesh, y: number, z: number, height: number, colour: Colour, part = 0): void {
  // biome-ignore format: table
  const profile: Profile = [[0.1, 0], [0.088, 0.008], [0.05, 0.013], [0.001, height]];
  addAxisLathe(mesh, [0, y, z], [0, 0, 1], profile, 18, colour, part, firstCap);
}

function addWalkingManIcon(mesh: ModelMesh, x: number, z0: number, z1: number, colour: Colour, part = 0): void {
  // A full turn ends where it began; dropping the first point removes that duplicate corner.
  const head = arc(0.006, 0.06, 0.016, 0, twoPi, 15).slice(1);
  // Limbs are separate overlapping prisms. Strokes that meet share an end point, and their round
  // ends fill the joint.
  for (const outline of [head, ...manStrokes.map(capsuleOutline)]) {
    addAxisPrism(
      mesh,
      outline.map(([u, v]) => [x + u, v]),
      "z",
      z0,
      z1,
      colour,
      part,
    );
  }
}

function addStopHandIcon(mesh: ModelMesh, x: number, z0: number, z1: number, colour: Colour, part = 0): void {
  const palm = roundedRectOutline(-0.043, -0.065, 0.043, 0.012, 0.022, 0.006);
  // The fingers start at y = 0, below the palm's top at 0.012, so they grow out of it without a
  // gap.
  for (const outline of [palm, ...fingerStrokes.map(capsuleOutline)]) {
    addAxisPrism(
      mesh,
      outline.map(([u, v]) => [x + 0.95 * u, 0.95 * v]),
      "z",
      z0,
      z1,
      colour,
      part,
    );
  }
}

/** A stroke with round ends. */
function capsuleOutline([x0, y0, x1, y1, width]: Stroke): Vec2[] {
  // This is the stroke's direction turned a quarter left. For a stroke along +x it is pi / 2: the
  // first arc goes from -pi / 2 to pi / 2 round the far end, the second on to 3 pi / 2 round the
  // near end, and joining them makes the straight sides.
  const side = Math.atan2(y1 - y0, x1 - x0) + Math.PI / 2;
  return [...arc(x1, y1, width / 2, side - Math.PI, side, 7), ...arc(x0, y0, width / 2, side, side + Math.PI, 7)];
}

/**
 * Both end angles are included. A start angle larger than the end one walks the arc backwards, as
 * the inside of a visor needs.
 */
function arc(x: number, y: number, radius: number, from: number, to: number, count: number): Vec2[] {
  return sampleAlong(count, (t) => [
    x + radius * Math.cos(lerp(from, to, t)),
    y + radius * Math.sin(lerp(from, to, t)),
  ]);
}
