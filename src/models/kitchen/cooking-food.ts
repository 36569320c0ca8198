// Food while it cooks: in the pot, in the pan and in the oven. It is white: the instance's tint gives it its colour.

import { twoPi } from "../../core/math";
import { ModelMesh } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import type { Vec2 } from "../kit/frames";
import { bothSides, polarPoint } from "../kit/frames";
import { bothCaps, lastCap, loftRings } from "../kit/loft";
import type { Profile } from "../kit/lofted";
import { addAxisPrism, addConeBetween, addRod, addSmoothLathe } from "../kit/lofted";
import { setMeshPart } from "../kit/mesh-edits";
import type { Outline, Ring } from "../kit/outlines";
import { listOf, polygonOnAxis, roundedRectOutline, sampleAlong, scaleOutline } from "../kit/outlines";
import { modelParts } from "../kit/parts";
import { addAxisCylinder, addBall, addLathe, addPrism, addUvEllipsoid } from "../kit/primitives";
import { grey, white } from "../kit/shading";

const { tinted, tintedPitching } = modelParts;

/** Its surface is at y = 0. */
export function buildPotSoup(): ModelMesh {
  const mesh = new ModelMesh();
  addAxisCylinder(mesh, "y", [0, 0], -0.01, 0, 0.103, 20, white, tinted);
  // The angle steps by 2.4 radians while the distance grows from 0.025 to 0.075, so the lumps
  // spread in a spiral. The outermost reaches 0.092, inside the soup's 0.103. Their centres lie on
  // the surface, so the upper halves show.
  for (let lump = 0; lump < 6; lump++) {
    const centre = polarPoint(2.4 * lump, 0.025 + 0.01 * lump, 0);
    addUvEllipsoid(mesh, centre, 0.017, 0.009, 0.013, 7, 4, grey(0.72), tinted);
  }
  // These pass no part, unlike the soup and its lumps, so they keep their own green whatever the
  // recipe's tint.
  for (let fleck = 0; fleck < 3; fleck++) {
    addUvEllipsoid(mesh, polarPoint(1.2 + 2.3 * fleck, 0.04 + 0.016 * fleck, 0), 0.009, 0.003, 0.005, 5, 3, "#4a8a3c");
  }
  return mesh;
}

// biome-ignore format: table
const filletTail: Outline = [[-0.095, 0.007], [-0.13, 0.026], [-0.13, -0.026], [-0.095, -0.007]];

/** Centred on the origin, so that a flip turns it in place. */
export function buildPanFood(kind: "cake" | "fillet" | "steak"): ModelMesh {
  const mesh = new ModelMesh();
  if (kind === "cake") {
    addAxisCylinder(mesh, "y", [0, 0], -0.008, 0.008, 0.078, 20, white);
    addAxisCylinder(mesh, "y", [0, 0], 0.008, 0.01, 0.068, 20, grey(1.05), 0, lastCap);
  } else {
    // Both outlines are closed loops round the origin; they differ in the point function and in
    // the number of corners.
    const outline = kind === "fillet" ? roundOutline(16, filletPoint) : roundOutline(14, steakPoint);
    addAxisPrism(mesh, outline, "y", -0.008, 0.007, white);
    // The smaller top layer starts at 0.006, just inside the body that ends at 0.007, so no gap
    // can show between them.
    addAxisPrism(mesh, scaleOutline(outline, 0.88, 0.84), "y", 0.006, 0.011, grey(1.04));
    // The tail is thinner than the body and starts at x = -0.095, inside the body's end at -0.105,
    // so the two stay joined.
    if (kind === "fillet") addPrism(mesh, filletTail, -0.004, 0.004, grey(0.86));
  }
  // The part is set once for the whole mesh, which is why the calls above name none. Anything
  // added later would miss it.
  return setMeshPart(mesh, tintedPitching);
}

/**
 * The angles stop one step short of a full turn, so the first point is not repeated at the end.
 */
function roundOutline(count: number, pointAt: (angle: number) => Vec2): Outline {
  return listOf(count, (k) => pointAt((twoPi * k) / count));
}

/**
 * The last factor tapers the width: it is 1 toward the head (angle 0, x = 0.085), 0.72 halfway and
 * 0.44 toward the tail (x = -0.105).
 */
function filletPoint(angle: number): Vec2 {
  return [-0.01 + 0.095 * Math.cos(angle), 0.04 * Math.sin(angle) * (0.72 + 0.28 * Math.cos(angle))];
}

/**
 * The sin(2 * angle) term makes the shape lopsided: at 45 degrees x is stretched by 1.1, at -45
 * degrees shrunk by 0.9. The other factor makes the +x end narrower than the -x end.
 */
function steakPoint(angle: number): Vec2 {
  const cos = Math.cos(angle);
  return [0.078 * cos * (1 + 0.1 * Math.sin(2 * angle)), 0.055 * Math.sin(angle) * (1 - 0.12 * cos)];
}

/**
 * The keys are also the kinds that `buildOvenFood` accepts, so a new food needs only its function
 * and an entry here.
 */
const ovenFoods = { loaf: addLoaf, pie: addPie, roast: addRoast };

/** With its tin, which stands on y = 0. */
export function buildOvenFood(kind: keyof typeof ovenFoods): ModelMesh {
  const mesh = new ModelMesh();
  ovenFoods[kind](mesh);
  return mesh;
}

function tinRing(halfLength: number, halfWidth: number, y: number, corner: number): Ring {
  return polygonOnAxis(roundedRectOutline(-halfLength, -halfWidth, halfLength, halfWidth, corner), "y", y);
}

// biome-ignore format: table
const loafSections = [[-0.106, 0.62], [-0.096, 0.9], [-0.07, 1], [0.07, 1], [0.096, 0.9], [0.106, 0.62]];

/**
 * Each loaf section is an arch of 11 points from z = +0.07 to -0.07, scaled by its size. Size 1
 * peaks at 0.12, the ends' 0.62 at about 0.098. The arches spring from y = 0.062, below the tin's
 * rim at 0.066, so the loaf's lower edge is hidden in the tin.
 */
function addLoaf(mesh: ModelMesh): void {
  loftRings(mesh, [tinRing(0.1, 0.055, 0, 0.01), tinRing(0.112, 0.066, 0.066, 0.01)], "#4a4c52");
  const sections = loafSections.map(([x, size]) =>
    sampleAlong(
      11,
      (t): Vec3 => [x, 0.062 + 0.058 * size * Math.sin(Math.PI * t), 0.07 * size * Math.cos(Math.PI * t)],
    ),
  );
  loftRings(mesh, sections, white, tinted, bothCaps, true);
  // A darker ridge along the crown. It tops out at 0.123 against the loaf's 0.12, so only a thin
  // strip of it shows.
  addUvEllipsoid(mesh, [0, 0.118, 0], 0.075, 0.005, 0.008, 10, 4, grey(0.78), tinted);
}

// biome-ignore format: table
const pieTin: Profile = [[0, 0], [0.105, 0], [0.124, 0.03], [0.13, 0.03], [0.13, 0.034], [0.11, 0.034]];
// biome-ignore format: table
const pieCrust: Profile = [[0.12, 0.034], [0.105, 0.046], [0.08, 0.056], [0.05, 0.062], [0.018, 0.0647], [0, 0.065]];

function addPie(mesh: ModelMesh): void {
  addLathe(mesh, 0, 0, pieTin, 24, "#b8bcc2");
  addSmoothLathe(mesh, 0, 0, pieCrust, 24, white, tinted);
  // The beads stand 20 degrees apart at radius 0.118, over the seam where the crust's edge (0.12)
  // meets the tin's rim.
  for (let bead = 0; bead < 18; bead++) {
    addUvEllipsoid(mesh, polarPoint((twoPi * bead) / 18, 0.118, 0.039), 0.015, 0.01, 0.015, 7, 4, grey(0.93), tinted);
  }
  for (let slit = 0; slit < 4; slit++) {
    // The half step turns the slits to 45, 135, 225 and 315 degrees. Each rod follows the slope of
    // the crust with its axis about 0.001 below the surface, so its radius of 0.003 leaves a low
    // dark line. Changing `pieCrust` means moving the rods too.
    const angle = (twoPi * (slit + 0.5)) / 4;
    addRod(mesh, polarPoint(angle, 0.018, 0.0635), polarPoint(angle, 0.05, 0.061), 0.003, 4, grey(0.45), tinted);
  }
}

// biome-ignore format: table
const enamelSpecks: readonly Vec3[] = [
  [-0.09, 0.02, 0.1], [-0.01, 0.03, 0.1033], [0.08, 0.016, 0.0987], [-0.05, 0.026, -0.102], [0.06, 0.02, -0.1],
];

/**
 * The rings are joined in order: up the outer wall, in across the rim at 0.05, then down the inner
 * wall to the floor at 0.016. Reordering them would fold the pan through itself.
 */
function addRoast(mesh: ModelMesh): void {
  const pan = [
    tinRing(0.143, 0.093, 0, 0.03),
    tinRing(0.16, 0.11, 0.05, 0.04),
    tinRing(0.154, 0.104, 0.05, 0.036),
    tinRing(0.142, 0.092, 0.016, 0.028),
  ];
  loftRings(mesh, pan, "#263447");
  // The specks are placed by hand on the long walls, which lean out from 0.093 to 0.11: at height
  // 0.03 the wall is at about 0.1032, and the speck there has z = 0.1033. A change to the pan's
  // rings would bury them or leave them floating.
  for (const speck of enamelSpecks) addBall(mesh, speck, 0.0025, "#e8e6e0", 5);
  addUvEllipsoid(mesh, [0, 0.07, 0], 0.1, 0.055, 0.075, 16, 10, white, tinted);
  // The bone starts inside the leg, which reaches x = 0.118, and ends at the centre of the
  // knuckle. Bone and knuckle name no part, so the tint that browns the meat leaves them pale.
  for (const side of bothSides) {
    addUvEllipsoid(mesh, [0.07, 0.065, 0.055 * side], 0.048, 0.027, 0.026, 10, 6, grey(0.92), tinted);
    const knuckle: Vec3 = [0.142, 0.088, 0.05 * side];
    addConeBetween(mesh, [0.095, 0.069, 0.055 * side], knuckle, 0.011, 0.005, 6, "#efe6d2");
    addBall(mesh, knuckle, 0.009, "#efe6d2");
  }
}
