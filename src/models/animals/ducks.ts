// Mallards, swimming, walking and flying, and their ducklings.
import { clamp, lerp } from "../../core/math";
import { ModelMesh } from "../../core/model-mesh";
import { type Vec3, vecAdd, vecDot, vecSub } from "../../core/vec";
import type { BodyStation } from "../kit/body-shapes";
import { addFacetCapsule } from "../kit/facets";
import { bothSides } from "../kit/frames";
import { modelParts } from "../kit/parts";
import type { Colour } from "../kit/shading";
import {
  addBodyLoft,
  addFacetEllipsoid,
  addFacetTube,
  addWings,
  birdLegLengths,
  eyeBlack,
  legPose,
  mottledColour,
  type Pose,
  raisedBy,
  roundedTip,
  type WingShape,
} from "./bird-kit";

/**
 * Builds mallard and duckling meshes by adding lofts, ellipsoids, capsules and tubes to a fresh
 * ModelMesh that is then returned. The swimming and walking adults share one resting build and
 * differ in pose and legs, while flight slims the same profile, stretches the neck forward and
 * spreads the wings. Colour is not stored per piece but worked out from a facet's position, and
 * sometimes its normal. The limits in the colour functions are therefore model coordinates (y up,
 * z towards the bill) and have to be changed together with the shapes they paint.
 */
export type Sex = "drake" | "hen";

const drakeColours = {
  head: "#1f5236",
  sheen: "#2c6f4c",
  collar: "#e8e6de",
  breast: "#5e3322",
  flank: "#b3b0a7",
  back: "#7a7062",
  rump: "#1c1c1e",
  tail: "#d6d3ca",
  wing: "#7c7366",
  prim: "#4a443e",
};
const henColours = {
  base: "#8a6a48",
  dark: "#563f2c",
  light: "#b5946a",
  head: "#a98a63",
  crown: "#4e3a29",
  tail: "#9b7d59",
  wing: "#7d6248",
  prim: "#4f4134",
};
const ducklingColours = { back: "#5a4630", face: "#e0c55a", bill: "#3c3832" };
const primaries = { drake: drakeColours.prim, hen: henColours.prim };
const speculumBlue = "#3b4aa6";
const speculumEdge = "#f0eee8";
const feet = "#e07f2a";

// biome-ignore format: table
const mallardProfile: readonly BodyStation[] = [
  [-0.305, 0.012, 0.075, 0.102], [-0.255, 0.05, 0.022, 0.108], [-0.19, 0.097, -0.032, 0.122],
  [-0.1, 0.126, -0.07, 0.132], [0, 0.131, -0.08, 0.133], [0.09, 0.123, -0.075, 0.127], [0.16, 0.096, -0.05, 0.117],
  [0.21, 0.052, -0.006, 0.106], [0.236, 0.008, 0.04, 0.086],
];

interface HeadGeometry {
  neckBase: Vec3;
  neckTop: Vec3;
  centre: Vec3;
}

const standingHead: HeadGeometry = {
  neckBase: [0, 0.085, 0.158],
  neckTop: [0, 0.205, 0.196],
  centre: [0, 0.226, 0.212],
};
const flyingHead: HeadGeometry = { neckBase: [0, 0.06, 0.15], neckTop: [0, 0.085, 0.27], centre: [0, 0.1, 0.315] };

export function buildMallard(sex: Sex): ModelMesh {
  // Without an X map the pieces stay at their built height, where the hull reaches down to y =
  // -0.08, and the whole bird shares one part id.
  return mallardAtRest(sex, { part: modelParts.pitching });
}

export function buildMallardWalking(sex: Sex): ModelMesh {
  // The lift goes to the body, wings and head only. addDuckLegs does not receive this pose and
  // takes heights measured from the ground, so a new lift has to be matched by a new hip height.
  const mesh = mallardAtRest(sex, { X: raisedBy(birdLegLengths.duckLeg) });
  addDuckLegs(mesh, 0.046, 0.088, -0.005, 0.011, 0.03);
  return mesh;
}

const mallardWing: WingShape = {
  spanFrom: 0.06,
  spanTo: 0.45,
  // The sweep grows with the square of u: z is 0.085 at u = 0, about 0.066 at u = 0.5 and 0.01 at
  // u = 1.
  leadZ: (u) => 0.085 - 0.075 * u * u,
  chord: (u) => 0.19 * (1 - 0.5 * u) * roundedTip(u, 0.8),
  thickness: (u) => 0.018 * (1 - 0.6 * u),
  height: (u) => 0.045 + 0.02 * u,
};

export function buildMallardFlying(sex: Sex): ModelMesh {
  const mesh = new ModelMesh();
  // Body and head take this pose, but the feet and wings below are placed directly in final
  // coordinates, so changing the offset shifts one group against the other.
  const pose = { X: raisedBy(-0.03) };
  // Stations are z, half width, bottom and top. The belly is pulled up more than the back is
  // pulled down: the station at z = 0 goes from -0.08 and 0.133 to about -0.038 and 0.122. Bottom
  // stays below top at both ends too, which an edit to these factors must preserve.
  const slim = mallardProfile.map(
    ([z, half, bottom, top]): BodyStation => [z, 0.92 * half, 0.72 * bottom + 0.02, 0.92 * top],
  );
  addBodyLoft(
    mesh,
    slim,
    { ...pose, col: sex === "drake" ? drakeColourAt : (point) => mottledColour(point, henColours) },
    11,
  );
  addMallardHead(mesh, pose, sex, flyingHead);
  addFacetEllipsoid(mesh, [0, 0, -0.215], [0.025, 0.02, 0.05], { col: feet }, 6, 3);
  // The tests run in order of priority. The underside comes first, so neither the blue patch nor
  // the dark wing tips show from below.
  const wingColour = (point: Vec3, normal: Vec3): Colour => {
    const [x, , z] = point;
    // Gives 0 at 0.06 from the centre line and 1 at 0.44. It is not clamped and slightly exceeds 1
    // at the tip, which is harmless because it is only compared with limits.
    const outboard = (Math.abs(x) - 0.06) / 0.38;
    if (normal[1] < -0.3) return "#d9d6cf";
    // The patch covers the inner half of the wing, out to x = 0.25. Its pale edges are the strips
    // next to its own limits: z = -0.01 and -0.085 are edge, -0.05 is blue.
    if (outboard < 0.5 && z > -0.09 && z < -0.005) return z > -0.018 || z < -0.08 ? speculumEdge : speculumBlue;
    return outboard > 0.55 ? primaries[sex] : covertColour(sex, point);
  };
  addWings(mesh, mallardWing, wingColour, 8, 7);
  return mesh;
}

export function buildDuckling(stance: "standing" | "walking"): ModelMesh {
  const mesh = new ModelMesh();
  const { back, face, bill } = ducklingColours;
  const pose = stance === "walking" ? { X: raisedBy(birdLegLengths.ducklingLeg) } : { part: modelParts.pitching };
  // Anything behind z = -0.05 is dark whatever way it faces, so the pale colour is left to the
  // sides, breast and belly ahead of that.
  const bodyColour = (point: Vec3, normal: Vec3) => (normal[1] > 0.1 || point[2] < -0.05 ? back : face);
  addFacetEllipsoid(mesh, [0, 0.03, -0.012], [0.046, 0.044, 0.066], { ...pose, col: bodyColour }, 9, 6);
  const headColour = ([x, y, z]: Vec3) => {
    // A band from y = 0.082 to 0.094 at the height of the eyes; the limit on x keeps it off the
    // middle of the face.
    const inEyeStripe = Math.abs(y - 0.088) < 0.006 && z < 0.07 && Math.abs(x) > 0.016;
    return y > 0.1 || inEyeStripe ? back : face;
  };
  addFacetEllipsoid(mesh, [0, 0.084, 0.05], [0.031, 0.033, 0.034], { ...pose, col: headColour }, 8, 6);
  addFacetEllipsoid(mesh, [0, 0.077, 0.087], [0.013, 0.006, 0.016], { ...pose, col: bill }, 6, 3);
  addFacetEllipsoid(mesh, [0, 0.048, -0.077], [0.014, 0.012, 0.016], { ...pose, col: back }, 5, 3);
  for (const side of bothSides) {
    addFacetEllipsoid(mesh, [0.028 * side, 0.091, 0.068], [0.006, 0.006, 0.005], { ...pose, col: eyeBlack }, 4, 3);
  }
  if (stance === "walking") addDuckLegs(mesh, 0.02, 0.042, 0, 0.006, 0.013);
  return mesh;
}

/**
 * Both resting adults come from here, so a change to the shape or paint reaches the swimming and
 * the walking bird alike. The pose is spread into each piece to keep them together.
 */
function mallardAtRest(sex: Sex, pose: Pose): ModelMesh {
  const mesh = new ModelMesh();
  addBodyLoft(mesh, mallardProfile, { ...pose, col: sex === "drake" ? drakeColourAt : henColourAt }, 11);
  addDuckWings(mesh, pose, sex);
  addMallardHead(mesh, pose, sex, standingHead);
  if (sex === "drake") {
    // biome-ignore format: table
    const curl: Vec3[] = [[0, 0.098, -0.262], [0, 0.128, -0.276], [0, 0.148, -0.262], [0, 0.144, -0.244]];
    // The curled feather thins from 0.0075 to 0.0045 along its path.
    addFacetTube(mesh, curl, (t) => 0.0075 * (1 - 0.4 * t), { ...pose, col: drakeColours.rump }, 5, 2);
  }
  return mesh;
}

function drakeColourAt([, y, z]: Vec3): Colour {
  // This must precede the rump test, which accepts everything behind z = -0.22 and would swallow
  // the tail.
  if (z < -0.262 && y > 0.05) return drakeColours.tail;
  if (z < -0.17 && (y < 0.085 || z < -0.22)) return drakeColours.rump;
  // The breast's rear limit slants forward with height: z = 0.085 up to y = 0.04, then 0.121 at y
  // = 0.12.
  if (z > 0.085 + 0.45 * Math.max(0, y - 0.04)) return drakeColours.breast;
  return y > 0.112 ? drakeColours.back : drakeColours.flank;
}

function henColourAt(point: Vec3): Colour {
  return point[2] < -0.265 && point[1] > 0.05 ? henColours.tail : mottledColour(point, henColours);
}

/** The plain part of a wing. */
function covertColour(sex: Sex, point: Vec3): Colour {
  if (sex === "drake") return drakeColours.wing;
  return mottledColour(point, { base: henColours.wing, dark: henColours.dark, light: henColours.base });
}

/** Folded. */
function addDuckWings(mesh: ModelMesh, pose: Pose, sex: Sex): void {
  for (const side of bothSides) {
    const col = (point: Vec3, normal: Vec3): Colour => {
      const [, y, z] = point;
      if (z < -0.155) return primaries[sex];
      // Multiplying the normal by side makes "facing outwards" positive on both wings, so one test
      // serves left and right.
      const inSpeculum = normal[0] * side > 0.35 && y < 0.112 && z > -0.15 && z < -0.045;
      if (!inSpeculum) return covertColour(sex, point);
      // Within the patch, z = -0.05 and -0.142 fall in the pale edges and z = -0.1 in the blue.
      return z > -0.058 || z < -0.138 ? speculumEdge : speculumBlue;
    };
    addFacetEllipsoid(mesh, [0.084 * side, 0.108, -0.06], [0.05, 0.034, 0.142], { ...pose, col }, 8, 6, {
      pitch: -0.1,
    });
  }
}

function addMallardHead(mesh: ModelMesh, pose: Pose, sex: Sex, geometry: HeadGeometry): void {
  // The neck is built from the given geometry itself, unlike the head, so its colours need that
  // geometry to find how far along the neck a point lies.
  const col = (point: Vec3) => neckColour(sex, geometry, point);
  addFacetCapsule(mesh, geometry.neckBase, geometry.neckTop, 0.052, 0.043, { ...pose, col, quad: true }, 7, 6);

  // The head is built and painted where it stands at rest, and then moved.
  const offset = vecSub(geometry.centre, standingHead.centre);
  // The offset is applied before the pose's own map. It is zero at rest and (0, -0.126, 0.103) in
  // flight, so the bill, eyes and head colours can all use standing coordinates.
  const moved = { ...pose, X: (point: Vec3) => (pose.X ? pose.X(vecAdd(point, offset)) : vecAdd(point, offset)) };
  const headColour = sex === "drake" ? drakeHeadColour : henHeadColour;
  addFacetEllipsoid(mesh, standingHead.centre, [0.047, 0.052, 0.066], { ...moved, col: headColour }, 9, 7);
  const bill = { ...moved, col: sex === "drake" ? "#d2c044" : henBillColour };
  addFacetEllipsoid(mesh, [0, 0.206, 0.286], [0.025, 0.012, 0.046], bill, 8, 4, { pitch: 0.12 });
  addFacetEllipsoid(mesh, [0, 0.203, 0.327], [0.009, 0.005, 0.007], { ...moved, col: "#2a2620" }, 5, 3);
  for (const side of bothSides) {
    addFacetEllipsoid(mesh, [0.043 * side, 0.233, 0.232], [0.009, 0.009, 0.008], { ...moved, col: eyeBlack }, 5, 4);
  }
}

/** The drake's bands go by the height that the point would have on an upright neck. */
function neckColour(sex: Sex, { neckBase, neckTop }: HeadGeometry, point: Vec3): Colour {
  if (sex === "hen")
    return mottledColour(point, { base: henColours.head, dark: henColours.base, light: henColours.light });
  const neck = vecSub(neckTop, neckBase);
  // Projects the point onto the neck's axis as a fraction of its length. The clamp covers the
  // capsule's rounded ends, and the division needs neckBase and neckTop to differ.
  const along = clamp(vecDot(vecSub(point, neckBase), neck) / vecDot(neck, neck), 0, 1);
  // Standing heights run from 0.085 to 0.205, so the collar's 0.128 to 0.152 covers fractions of
  // about 0.36 to 0.56. A point halfway along the outstretched neck gets 0.145 and is collar too.
  const height = lerp(standingHead.neckBase[1], standingHead.neckTop[1], along);
  return height < 0.128 ? drakeColours.breast : height < 0.152 ? drakeColours.collar : drakeColours.head;
}

function drakeHeadColour([, y]: Vec3, normal: Vec3): Colour {
  return normal[1] > 0.45 || (normal[2] > 0.3 && y > 0.24) ? drakeColours.sheen : drakeColours.head;
}

function henHeadColour([x, y, z]: Vec3): Colour {
  // Centred on the eyes' height of 0.233. These are standing coordinates, valid in flight because
  // the head is moved only after painting.
  const inEyeStripe = Math.abs(y - 0.233) < 0.008 && z > 0.19 && Math.abs(x) > 0.025;
  return y > 0.254 || inEyeStripe ? henColours.crown : henColours.head;
}

function henBillColour([, y, z]: Vec3): Colour {
  // A dark saddle on the upper half of the bill, whose centre is at y = 0.206, stopping short of
  // both base and tip.
  return y > 0.209 && z > 0.27 && z < 0.315 ? "#3c2e22" : "#c97f34";
}

function addDuckLegs(
  mesh: ModelMesh,
  halfSpacing: number,
  hipY: number,
  hipZ: number,
  radius: number,
  halfFoot: number,
): void {
  for (const side of bothSides) {
    const leg = { ...legPose(side, hipY, hipZ), col: feet };
    // The feet stand 0.004 wider than the hips, so the legs splay slightly.
    const footX = side * (halfSpacing + 0.004);
    addFacetCapsule(
      mesh,
      [side * halfSpacing, hipY, hipZ],
      [footX, 0.018, hipZ + 0.008],
      radius,
      0.8 * radius,
      leg,
      5,
      5,
    );
    // The centre lies 0.85 of a half length ahead, leaving only 0.15 behind the leg line. The
    // underside is at 0.008 - 0.007 = 0.001, just above the ground.
    addFacetEllipsoid(mesh, [footX, 0.008, hipZ + 0.85 * halfFoot], [0.72 * halfFoot, 0.007, halfFoot], leg, 7, 3);
  }
}
