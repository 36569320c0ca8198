// The heron. It is built and painted standing; in flight the same pieces are folded and turned level.
import { clamp, lerp } from "../../core/math";
import { ModelMesh } from "../../core/model-mesh";
import { rotateX, type Vec3, vecAdd, vecSub } from "../../core/vec";
import { addFacetCapsule } from "../kit/facets";
import { bothSides } from "../kit/frames";
import { modelParts } from "../kit/parts";
import { hashPoint3 } from "../kit/variety";
import {
  addFacetEllipsoid,
  addFacetTube,
  addWings,
  birdLegLengths,
  eyeBlack,
  legPose,
  type Pose,
  roundedTip,
  type WingShape,
} from "./bird-kit";

/**
 * Makes a standing and a flying heron from one set of body pieces. addHeronBody lays them out and
 * colours them in standing coordinates, and takes separate poses for trunk, neck and head. The
 * standing bird uses those poses to weight its strike; the flying one uses them as point maps that
 * level the trunk, fold the neck and carry the head along. Legs and wings are added separately for
 * each version. Moving a standing piece therefore affects flight as well, most of all at the
 * neck's end, from which the head's offset is derived.
 */
const heronColours = {
  body: "#6f7f8e",
  wing: "#7f8d99",
  prim: "#2d333b",
  neck: "#9d97a1",
  front: "#d9d5cf",
  streak: "#4a4650",
  head: "#e9e7e1",
  crest: "#18181c",
  bill: "#d4a23a",
  billTop: "#8a7040",
  leg: "#5c5846",
  thigh: "#6a4030",
  eye: "#e2c23e",
  shoulder: "#1e1f24",
  plume: "#cfcac4",
};
const { body, wing, prim, shoulder, crest } = heronColours;

// biome-ignore format: table
const neckPath: readonly Vec3[] = [
  [0, 0.7, 0.13], [0, 0.8, 0.2], [0, 0.865, 0.135], [0, 0.925, 0.1], [0, 0.99, 0.15], [0, 1.03, 0.19],
];
const neckEnd = neckPath[neckPath.length - 1];
const headCentre: Vec3 = [0, 1.058, 0.215];

export function buildHeron(): ModelMesh {
  const mesh = new ModelMesh();
  // The trunk's pivot height is the hip height that the legs use too, so body and legs agree on
  // where they meet.
  const trunk: Pose = { part: modelParts.strikingNeck, piv: [birdLegLengths.heronHip, 0, 0] };
  // The weight says how much of the strike a facet makes: none at the neck's root, all of it on the head.
  const neck: Pose = { ...trunk, w: ([, y]) => clamp((y - 0.71) / (headCentre[1] - 0.71), 0, 1) };
  // The head has a constant weight so that it moves rigidly. Weighted by height like the neck, the
  // bill's low tip at y = 1.035 would get about 0.93 and lag behind the crown.
  addHeronBody(mesh, trunk, neck, { ...trunk, w: () => 1 });
  // The dark shoulder needs both a forward and a high position; the rear of the folded wing is
  // dark at any height.
  const col = ([, y, z]: Vec3) => (z > 0.15 && y > 0.76 ? shoulder : z < -0.18 ? prim : wing);
  for (const side of bothSides) {
    addFacetEllipsoid(mesh, [0.06 * side, 0.7, -0.05], [0.05, 0.09, 0.255], { ...trunk, col }, 8, 6, { pitch: -0.52 });
    addStandingLeg(mesh, side);
  }
  return mesh;
}

const heronWing: WingShape = {
  spanFrom: 0.05,
  spanTo: 0.92,
  // The leading edge runs back faster towards the tip: z is 0.13 at u = 0, 0.085 at 0.5 and 0.01
  // at 1.
  leadZ: (u) => 0.13 - 0.06 * u - 0.06 * u * u,
  chord: (u) => 0.27 * (1 - 0.3 * u) * roundedTip(u, 0.82),
  thickness: (u) => 0.02 * (1 - 0.6 * u),
  // The wing droops outwards, from 0.06 at u = 0 to 0.03 at u = 1.
  height: (u) => 0.06 - 0.03 * u * u,
};

export function buildHeronFlying(): ModelMesh {
  const mesh = new ModelMesh();
  // Moves the trunk's centre to the origin, then turns by 0.5 to cancel the -0.5 pitch with which
  // the trunk is built. The wings and trailing legs are given in this levelled frame.
  const level = ([x, y, z]: Vec3) => rotateX([x, y - 0.68, z + 0.02], [0, 0, 0], 0.5);
  // Works from the neck's root, which lands at y = 0.735 and z = 0.165. Heights above it shrink to
  // 0.4 and depths to 0.55, while the 0.22 term leans the neck forward as it rises.
  const fold = (point: Vec3): Vec3 => {
    const [x, y, z] = vecSub(point, neckPath[0]);
    return [x, 0.735 + 0.4 * y, 0.165 + 0.55 * z + 0.22 * y];
  };
  // How far the fold carries the neck's end, about 0.163 down and 0.081 forward. The head is
  // shifted by this instead of being folded, which keeps its shape and its join to the neck.
  const headOffset = vecSub(fold(neckEnd), neckEnd);
  const moveHead = (point: Vec3) => level(vecAdd(point, headOffset));
  // The lower bend of the neck also reaches ahead of its end, so the margin grows with the depth below it.
  const isPastNeck = ([, y, z]: Vec3) => y > neckEnd[1] + 0.006 || z > neckEnd[2] + 0.04 + (neckEnd[1] - y);
  // At the neck's end both branches give the same point, so switching between them there makes no
  // jump.
  const foldNeck = (point: Vec3) => (isPastNeck(point) ? moveHead(point) : level(fold(point)));
  addHeronBody(mesh, { X: level }, { X: foldNeck }, { X: moveHead });
  for (const side of bothSides) addTrailingLeg(mesh, side);
  addWings(mesh, heronWing, wingColour, 8, 8);
  return mesh;
}

function wingColour([x, , z]: Vec3, normal: Vec3): string {
  const outboard = clamp((Math.abs(x) - 0.06) / 0.86, 0, 1);
  // Comes before the underside test, so the dark tip and trailing edge show from above and below.
  // The trailing limit moves from z = -0.08 near the body to -0.105 at half span.
  if (outboard > 0.5 || z < -0.08 - 0.05 * outboard) return prim;
  if (outboard < 0.12 && z > 0.06) return shoulder;
  return normal[1] < -0.3 ? body : wing;
}

function addHeronBody(mesh: ModelMesh, trunk: Pose, neck: Pose, head: Pose): void {
  addFacetEllipsoid(mesh, [0, 0.68, -0.02], [0.088, 0.104, 0.255], { ...trunk, col: body }, 10, 7, { pitch: -0.5 });
  addFacetEllipsoid(mesh, [0, 0.585, -0.27], [0.05, 0.024, 0.075], { ...trunk, col: prim }, 6, 4, { pitch: -0.55 });
  const plumes = (point: Vec3) => (hashPoint3(point, 5) < 0.3 ? heronColours.neck : heronColours.plume);
  addFacetEllipsoid(mesh, [0, 0.69, 0.165], [0.04, 0.075, 0.035], { ...trunk, col: plumes }, 7, 5, { pitch: 0.25 });

  const neckColour = (point: Vec3, normal: Vec3) => {
    // Only facets turned well forwards get the pale front with its dark streaks; the hash picks
    // the streaks by position.
    if (normal[2] <= 0.6) return heronColours.neck;
    return hashPoint3(point, 7) < 0.14 ? heronColours.streak : heronColours.front;
  };
  addFacetTube(mesh, neckPath, (t) => lerp(0.052, 0.031, t), { ...neck, col: neckColour }, 7, 3, [1, 0, 0]);

  // The limit on x leaves a pale stripe along the middle of the crown, between the two dark sides.
  const headColour = ([x, y]: Vec3) => (y > 1.066 && Math.abs(x) > 0.013 ? crest : heronColours.head);
  addFacetEllipsoid(mesh, headCentre, [0.034, 0.039, 0.062], { ...head, col: headColour }, 8, 6);
  // biome-ignore format: table
  const plume: Vec3[] = [[0, 1.081, 0.193], [0, 1.073, 0.123], [0, 1.051, 0.063]];
  addFacetTube(mesh, plume, (t) => lerp(0.009, 0.003, t), { ...head, col: crest }, 5, 2);
  for (const side of bothSides) {
    addFacetEllipsoid(
      mesh,
      [0.03 * side, 1.066, 0.24],
      [0.008, 0.008, 0.008],
      { ...head, col: heronColours.eye },
      5,
      4,
    );
    addFacetEllipsoid(mesh, [0.035 * side, 1.066, 0.243], [0.0035, 0.004, 0.004], { ...head, col: eyeBlack }, 4, 3);
  }
  // The bill slopes down and tapers, so its upper surface sinks below y = 1.051 about halfway
  // along and the dark top ends there.
  const billColour = ([, y]: Vec3) => (y > 1.051 ? heronColours.billTop : heronColours.bill);
  addFacetCapsule(mesh, [0, 1.053, 0.265], [0, 1.035, 0.423], 0.014, 0.002, { ...head, col: billColour });
}

/** Where each toe ends, in x and z from the ankle. */
// biome-ignore format: table
const toes = [[-0.035, 0.085], [0, 0.1], [0.035, 0.085], [0, -0.05]];

function addStandingLeg(mesh: ModelMesh, side: number): void {
  const pose = legPose(side, birdLegLengths.heronHip, 0);
  const leg = { ...pose, col: heronColours.leg };
  const x = 0.05 * side;
  addFacetEllipsoid(mesh, [0.045 * side, 0.55, 0], [0.028, 0.05, 0.036], { ...pose, col: heronColours.thigh }, 6, 5);
  addFacetCapsule(mesh, [x, 0.52, -0.005], [x, 0.29, -0.03], 0.017, 0.012, leg, 6, 5);
  // Begins at the point and radius where the upper piece ended, so the joint shows no step.
  addFacetCapsule(mesh, [x, 0.29, -0.03], [x, 0.022, 0], 0.012, 0.011, leg, 6, 5);
  // The toes start with their underside at 0.007 and end at 0.002, staying just above the ground.
  for (const [dx, dz] of toes) addFacetCapsule(mesh, [x, 0.014, 0], [x + dx, 0.007, dz], 0.007, 0.005, leg, 4, 4);
}

function addTrailingLeg(mesh: ModelMesh, side: number): void {
  const leg = { col: heronColours.leg };
  // Given in the levelled flight frame, so no pose is applied. The leg is one straight capsule,
  // and its three toes point backwards.
  const ankle: Vec3 = [0.03 * side, -0.035, -0.78];
  addFacetCapsule(mesh, [0.035 * side, -0.06, -0.12], ankle, 0.015, 0.01, leg, 5, 6);
  for (const dx of [-0.03, 0, 0.03])
    addFacetCapsule(mesh, ankle, [ankle[0] + dx, -0.032, -0.87], 0.006, 0.004, leg, 4, 3);
}
