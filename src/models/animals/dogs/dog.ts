// The town's dogs, standing and seated, and a piece of their lead. The first tint is the coat, the second its markings,
// the third the collar; the tint mix wags the tail.

import type { Dog } from "../../../api/people";
import { lerp, twoPi } from "../../../core/math";
import { ModelMesh, type ModelTable } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { vecAdd, vecAddScaled, vecCross, vecLerp, vecNormalize, vecSub } from "../../../core/vec";
import type { BodyStation } from "../../kit/body-shapes";
import { addPathTube, loftAnimalBody } from "../../kit/body-shapes";
import { bothSides, pointAround } from "../../kit/frames";
import { loftRings, noCaps } from "../../kit/loft";
import { listOf, polygonOnAxis, sampleAlong } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { grey, white } from "../../kit/shading";
import type { SurfaceStyle } from "../../kit/surfaces";
import { ell, limb, withFacets } from "../../kit/surfaces";
import type { DogShape } from "./dog-shapes";
import { collarCentre, dogBreedShape, dogShapes, dogSitHeadTilt, dogSitTilt, headBase, neckRoot } from "./dog-shapes";

/**
 * The entries are functions, so loading the table builds no mesh. A seated dog is a model of its
 * own rather than a moved standing one.
 */
export const dogModels: ModelTable = {
  dog_retriever: () => buildDogModel("retriever", false),
  dog_retriever_sit: () => buildDogModel("retriever", true),
  dog_collie: () => buildDogModel("collie", false),
  dog_collie_sit: () => buildDogModel("collie", true),
  dog_terrier: () => buildDogModel("terrier", false),
  dog_terrier_sit: () => buildDogModel("terrier", true),
  lead: buildLeadSegment,
};

/**
 * White leaves the colour to the tint that the slot names: 1 for the coat, 2 for the markings, and
 * 3 for the collar in addNeck.
 */
const coat: SurfaceStyle = { col: white, slot: 1 };
const markings: SurfaceStyle = { col: white, slot: 2 };

// biome-ignore format: table
const trunk: readonly BodyStation[] = [
  [-0.405, 0.004, 0.475, 0.49], [-0.38, 0.09, 0.4, 0.56], [-0.3, 0.125, 0.355, 0.585], [-0.17, 0.118, 0.37, 0.575],
  [-0.02, 0.128, 0.32, 0.58], [0.12, 0.138, 0.275, 0.595], [0.24, 0.13, 0.27, 0.61], [0.33, 0.092, 0.305, 0.6],
  [0.375, 0.004, 0.43, 0.545],
];

// biome-ignore format: table
const ears: Record<DogShape["ear"], readonly (readonly [centre: Vec3, radii: Vec3])[]> = {
  flop: [[[0.084, 0.708, 0.44], [0.02, 0.064, 0.044]]],
  tip: [[[0.058, 0.815, 0.425], [0.04, 0.05, 0.02]], [[0.062, 0.852, 0.45], [0.032, 0.018, 0.026]]],
  fold: [[[0.058, 0.79, 0.478], [0.03, 0.02, 0.034]]],
};

/** From the root on, as the dog stands. */
// biome-ignore format: table
const tails: Record<DogShape["tail"], { radii: readonly [number, number]; points: readonly Vec3[] }> = {
  otter: { radii: [0.042, 0.014], points: [[0, 0.5, -0.47], [0, 0.43, -0.57], [0, 0.35, -0.62]] },
  plume: { radii: [0.05, 0.03], points: [[0, 0.47, -0.48], [0, 0.36, -0.54], [0, 0.25, -0.55], [0, 0.2, -0.52]] },
  up: { radii: [0.032, 0.014], points: [[0, 0.62, -0.41], [0, 0.69, -0.41]] },
};

/**
 * The breed's proportions are applied before the sitting tilt. dogBreedShape tells legs from body
 * by their height on a standing dog, so tilting first would stretch the wrong places.
 */
function buildDogModel(breed: Dog["breed"], seated: boolean): ModelMesh {
  const shape = dogShapes[breed];
  const shaped = (point: Vec3) => dogBreedShape(shape, point);
  const body = { X: seated ? (point: Vec3) => dogSitTilt(shaped(point)) : shaped };
  // A standing dog's head is a part of its own that can bob. Seated, it gets its counter-tilt
  // built in and no part.
  const head = seated
    ? { X: (point: Vec3) => dogSitHeadTilt(shaped(point)) }
    : { X: shaped, part: modelParts.bobbingHead };
  return withFacets(() => {
    const mesh = new ModelMesh();
    loftAnimalBody(mesh, trunk, { ...coat, ...body }, 2.3, 14, 3);
    // A ruff is a larger, higher collar of markings; other breeds get a small patch on the chest
    // instead.
    if (shape.ruff) ell(mesh, [0, 0.5, 0.3], [0.12, 0.15, 0.1], { ...markings, ...body }, 10, 7);
    else ell(mesh, [0, 0.4, 0.3], [0.09, 0.1, 0.07], { ...markings, ...body }, 8, 6);
    addNeck(mesh, head);
    addHead(mesh, shape, head, seated);
    for (const side of bothSides) (seated ? addFoldedLegs : addStandingLegs)(mesh, shape, side);
    // The root goes through the body's own transform, so the tail starts on the rump in both
    // poses. It arrives in addTail already reshaped and must not be reshaped again.
    addTail(mesh, shape, body.X([0, 0.535, -0.385]), seated);
    return mesh;
  });
}

/**
 * This holds no colour, so one carriage can be spread over the coat, the markings or a fixed
 * colour.
 */
type Carriage = Pick<SurfaceStyle, "X" | "part">;

function addNeck(mesh: ModelMesh, head: Carriage): void {
  limb(mesh, neckRoot, headBase, 0.094, 0.077, { ...coat, ...head }, 9);
  // The neck runs up and forward, about (0, 0.73, 0.68). Its cross product with +x is (0, 0.68,
  // -0.73), a unit vector pointing up and back, out of the nape. Swapping the operands would put
  // the collar's tag on the back of the neck.
  const nape = vecCross(vecNormalize(vecSub(headBase, neckRoot)), [1, 0, 0]);
  // The neck is about 0.089 thick in radius at this point, so a ring of 0.091 runs just outside it
  // and the tube is half sunk into the fur.
  const ring = sampleAlong(15, (t) => pointAround(collarCentre, [[1, 0, 0], nape], 0.091, twoPi * t));
  addPathTube(mesh, ring, 0.014, { col: white, slot: 3, ...head }, 5, 1);
  // The negative distance puts the tag at the throat. At 0.109 it clears the collar's outer edge,
  // 0.091 + 0.014 = 0.105.
  ell(mesh, vecAddScaled(collarCentre, nape, -0.109), [0.016, 0.02, 0.006], { col: "#d8b24a", ...head }, 6, 4);
}

function addHead(mesh: ModelMesh, shape: DogShape, head: Carriage, seated: boolean): void {
  const [length, root, tip] = shape.snout;
  const main = { ...coat, ...head };
  const second = { ...markings, ...head };
  // The head's carriage is spread last, so that a spot moves with the head whatever style it is
  // given.
  const spot = (centre: Vec3, radii: Vec3, style: SurfaceStyle) =>
    ell(mesh, centre, radii, { ...style, ...head }, 8, 6);
  // The snout's tip depends on the breed, z = 0.62 for the retriever and 0.65 for the collie. The
  // nose, jaw, tongue, blaze and beard are placed from it or from the same length, so they follow
  // when a snout changes.
  const snoutTip: Vec3 = [0, 0.7, 0.5 + length];
  ell(mesh, [0, 0.735, 0.455], [0.082, 0.08, 0.094], main, 12, 9);
  limb(mesh, [0, 0.712, 0.5], snoutTip, root, tip, shape.beard ? second : main, 9);
  const jaw = shape.beard || shape.blaze ? second : main;
  limb(mesh, [0, 0.672, 0.49], [0, 0.668, 0.48 + 0.85 * length], 0.68 * root, 0.7 * tip, jaw, 7);
  if (shape.blaze) {
    limb(mesh, [0, 0.745, 0.51], vecAdd(snoutTip, [0, 0.03, -0.01]), 0.018, 0.013, second, 6);
    spot([0, 0.79, 0.5], [0.022, 0.03, 0.03], markings);
  }
  // The nose narrows with the square root of the snout's tip radius, more gently than the snout:
  // 0.025 for the retriever's 0.046, and about 0.020 for the collie's 0.03.
  spot(vecAdd(snoutTip, [0, 0.012, 0.55 * tip]), [0.025 * Math.sqrt(tip / 0.046), 0.02, 0.017], { col: "#141212" });
  if (!seated) spot([0, 0.652, 0.5 + 0.62 * length], [0.022, 0.009, 0.03], { col: "#d0646c" });
  for (const side of bothSides) {
    spot([0.044 * side, 0.762, 0.528], [0.014, 0.013, 0.01], { col: "#1b120c" });
    // An ear may consist of several ellipsoids, listed for the +x side and mirrored here. Grey in
    // slot 1 takes the coat's tint but comes out darker than the coat.
    for (const [[x, y, z], radii] of ears[shape.ear]) spot([x * side, y, z], radii, { col: grey(0.8), slot: 1 });
    if (shape.beard) spot([0.03 * side, 0.788, 0.525], [0.018, 0.009, 0.013], markings);
  }
  if (shape.beard) spot([0, 0.648, 0.48 + 0.82 * length], [0.042, 0.036, 0.03], markings);
}

/** Diagonal pairs step together. */
function addStandingLegs(mesh: ModelMesh, shape: DogShape, side: number): void {
  const x = 0.078 * side;
  const X = (point: Vec3) => dogBreedShape(shape, point);
  const swinging = (part: number, joint: Vec3, swing: number): SurfaceStyle[] => {
    // The pivot must lie on the reshaped leg, so the joint goes through the breed's shape too. For
    // the terrier's foreleg, y = 0.47 becomes 0.348 and z = 0.22 becomes 0.202; the raw joint
    // would lie above its short leg.
    const [, y, z] = X(joint);
    // The first style is for the upper leg, the second for the foot, which differs just for breeds
    // with socks. Both share part and pivot, so the leg swings in one piece.
    return [coat, shape.socks ? markings : coat].map((style) => ({ ...style, X, part, piv: [y, z, swing] }));
  };
  const [arm, forefoot] = swinging(side < 0 ? modelParts.firstLimb : modelParts.secondLimb, [0, 0.47, 0.22], -side);
  limb(mesh, [x, 0.47, 0.22], [x, 0.27, 0.205], 0.057, 0.041, arm);
  limb(mesh, [x, 0.27, 0.205], [x, 0.08, 0.22], 0.038, 0.031, forefoot);
  ell(mesh, [x, 0.03, 0.245], [0.038, 0.03, 0.05], forefoot, 8, 6);
  // The swing's sign is opposite to the foreleg's: at side -1 the foreleg has +1, and so has the
  // hind leg at side 1.
  const [thigh, hindFoot] = swinging(side < 0 ? modelParts.thirdLimb : modelParts.fourthLimb, [0, 0.5, -0.27], side);
  limb(mesh, [1.1 * x, 0.5, -0.27], [1.06 * x, 0.29, -0.2], 0.082, 0.05, thigh);
  limb(mesh, [1.06 * x, 0.29, -0.2], [x, 0.135, -0.31], 0.046, 0.033, thigh);
  limb(mesh, [x, 0.135, -0.31], [x, 0.04, -0.29], 0.032, 0.029, hindFoot);
  ell(mesh, [x, 0.03, -0.27], [0.037, 0.03, 0.048], hindFoot, 8, 6);
}

/**
 * These pieces are placed directly in the seated pose, without the body's tilt, which would carry
 * the paws off the ground. Breed factors are therefore worked in by hand.
 */
function addFoldedLegs(mesh: ModelMesh, shape: DogShape, side: number): void {
  const { legK, lenK, wid } = shape;
  const foot = shape.socks ? markings : coat;
  // The shoulder alone goes through the tilt, because the foreleg has to meet the raised chest.
  const shoulder = dogSitTilt(dogBreedShape(shape, [0.078 * side, 0.46, 0.22]));
  const x = shoulder[0];
  const pawZ = shoulder[2] + 0.06;
  // The elbow is the midpoint between shoulder and wrist, so the foreleg stays straight for any
  // breed.
  const elbow = vecLerp(shoulder, [x, 0.07, pawZ], 0.5);
  limb(mesh, shoulder, elbow, 0.055, 0.04, coat);
  limb(mesh, elbow, [x, 0.07, pawZ - 0.01], 0.038, 0.031, foot);
  ell(mesh, [x, 0.028, pawZ], [0.038, 0.03, 0.05], foot, 8, 6);
  // The breed's width is already in x through the shoulder, so it is not applied again here.
  const hip = 1.55 * x;
  ell(mesh, [hip, 0.15 * legK + 0.02, -0.17 * lenK], [0.062 * wid, 0.12 * legK, 0.15 * lenK], coat, 10, 7);
  limb(mesh, [0.95 * hip, 0.06, -0.3 * lenK], [0.9 * hip, 0.035, -0.08 * lenK], 0.033, 0.03, foot);
  ell(mesh, [0.9 * hip, 0.03, -0.05 * lenK], [0.037, 0.03, 0.048], foot, 8, 6);
}

function addTail(mesh: ModelMesh, shape: DogShape, root: Vec3, seated: boolean): void {
  const { radii, points: standing } = tails[shape.tail];
  const plume = shape.tail === "plume";
  const points = seated ? seatedTail(shape, root) : standing.map((point) => dogBreedShape(shape, point));
  // The tail uses the turningHead part, with its pivot at the root, so that wagging leaves the
  // root attached to the rump.
  const wagging = { part: modelParts.turningHead, piv: [root[1], root[2], 1] } as const;
  // The plume swells in the middle and keeps its end radii: at t = 0.5 it is 0.04 * 1.35 = 0.054.
  const radius = (t: number) => lerp(radii[0], radii[1], t) * (plume ? 1 + 0.35 * Math.sin(Math.PI * t) : 1);
  addPathTube(mesh, [root, ...points], radius, { ...coat, ...wagging }, 7, 3);
  // The tuft's radius equals the plume's end radius, 0.03, so it rounds off the tube.
  if (plume) ell(mesh, points[points.length - 1], [0.03, 0.03, 0.03], { ...markings, ...wagging }, 8, 6);
}

/** A long one lies curled on the ground. */
function seatedTail({ tail }: DogShape, [, y, z]: Vec3): Vec3[] {
  // The points go by the seated root that addTail passes in. A raised tail climbs from it, while a
  // long one drops to about 3 cm above the ground and bends toward +x.
  const size = tail === "plume" ? 1.1 : 1;
  // biome-ignore format: table
  return tail === "up"
    ? [[0, y + 0.07, z - 0.05], [0, y + 0.14, z - 0.05]]
    : [[0, y - 0.1, z - 0.1 * size], [0.05, 0.035, z - 0.17 * size], [0.17 * size, 0.03, z - 0.14 * size], [0.25 * size, 0.03, z - 0.05 * size]];
}

/** A metre along +z; the instance's scale makes it a piece's length, and its amount pitches it. */
function buildLeadSegment(): ModelMesh {
  const mesh = new ModelMesh();
  // Corners 0 to 5 go once round without repeating the first. The const assertion keeps each
  // corner a pair rather than a number array.
  const hexagon = listOf(
    6,
    (corner) => [0.035 * Math.cos((twoPi * corner) / 6), 0.035 * Math.sin((twoPi * corner) / 6)] as const,
  );
  // The piece is straight, so two rings are enough, and its ends stay open.
  loftRings(
    mesh,
    [0, 1].map((z) => polygonOnAxis(hexagon, "z", z)),
    white,
    modelParts.tintedPitching,
    noCaps,
  );
  return mesh;
}
