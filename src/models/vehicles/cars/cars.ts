// The town's private cars and its patrol car. They are one family: what sets them apart is numbers and a few extras.
import type { ModelMesh } from "../../../core/model-mesh";
import { bothSides } from "../../kit/frames";
import { addRod } from "../../kit/lofted";
import { setMeshPart } from "../../kit/mesh-edits";
import { modelParts } from "../../kit/parts";
import type { CapProfile } from "../kit/body";
import { bodySections } from "../kit/body-section";
import {
  addCarFront,
  addCarRear,
  addCarSides,
  buildCarBody,
  type CarBody,
  type CarFront,
  type CarRear,
  type CarSides,
} from "../kit/car";
import { blackTrim, fixedFinish, glassGradient, warningRed } from "../kit/colours";
import { addRoofRails } from "../kit/fittings";
import { addBar, addCrossBar, addGlassPanel, addSoftBox, panelOutline } from "../kit/panels";
import { addWheel } from "../kit/wheel";
import { hatchbackSections, sedanSections, suvSections, vanSections, wagonSections } from "./sections";

/**
 * Turns tables of measurements into finished car meshes. A design has four groups of numbers, and
 * `buildCar` passes them in turn to the builders for the body, the front, the rear and the sides.
 * The exported builders go through it and append any extras to the mesh it gives back. The tables
 * are shared between calls, so a variant spreads them into new objects and leaves the originals
 * unchanged. In these numbers x runs across the car, y up and z forward, with the nose at positive
 * z.
 */
interface CarDesign {
  body: CarBody;
  front: CarFront;
  rear: CarRear;
  sides: CarSides;
}

// biome-ignore format: table
const tailgateCap: CapProfile = [[0.97, 0.02], [0.9, 0.04], [0.7, 0.05], [0, 0.054]];

// biome-ignore format: table
const sedan: CarDesign = {
  body: { keys: bodySections(sedanSections), wb: [1.3, -1.3], R: 0.33, Wt: 0.21, track: 0.76 },
  front: { zf: 2.06, w: 0.8, lampY: [0.53, 0.66], grille: [0.4, 0.42, 0.62], bumpY: 0.38 },
  rear: { zb: -2.06, w: 0.82, lampY: [0.68, 0.82], bumpY: 0.4, plateY: 0.6 },
  sides: { x: 0.905, mirror: [0.9, 0.99, 0.66], handles: [[0.86, 0.2], [0.86, -0.8]], wipe: [1, 0.72] },
};

// biome-ignore format: table
const hatchback: CarDesign = {
  body: { keys: bodySections(hatchbackSections), wb: [1.2, -1.22], R: 0.31, Wt: 0.2, track: 0.74, rim: "steel" },
  front: { zf: 1.91, w: 0.78, lampY: [0.52, 0.64], grille: [0.34, 0.44, 0.6], bumpY: 0.38, round: true },
  rear: { zb: -1.92, w: 0.82, lampY: [0.62, 0.86], lampW: 0.16, bumpY: 0.4, plateY: 0.55 },
  sides: { x: 0.88, mirror: [0.87, 0.98, 0.7], handles: [[0.85, 0.15]], wipe: [0.99, 0.74] },
};

// biome-ignore format: table
const wagon: CarDesign = {
  body: { keys: bodySections(wagonSections), wb: [1.36, -1.34], R: 0.33, Wt: 0.21, track: 0.76 },
  front: { ...sedan.front, zf: 2.13 },
  rear: { zb: -2.11, w: 0.85, lampY: [0.6, 0.86], lampW: 0.12, bumpY: 0.4, plateY: 0.58 },
  sides: { x: 0.905, mirror: [0.9, 0.99, 0.72], handles: [[0.86, 0.25], [0.86, -0.75]], wipe: [1, 0.77] },
};

// biome-ignore format: table
const van: CarDesign = {
  body: {
    keys: bodySections(vanSections), wb: [1.32, -1.3], R: 0.33, Wt: 0.22, track: 0.8, rim: "steel",
    paint: { roof: fixedFinish("#ece6d4"), glass: glassGradient(1.1, 1.8) }, loft: { capR: tailgateCap },
  },
  front: { zf: 2.09, w: 0.86, lampY: [0.66, 0.8], grille: [0.36, 0.56, 0.74], bumpY: 0.42, round: true },
  rear: { zb: -2.08, w: 0.88, lampY: [0.62, 1.02], lampW: 0.12, bumpY: 0.42, plateY: 0.8 },
  sides: { x: 0.955, mirror: [0.95, 1.1, 1.36], handles: [[0.98, 0.5], [0.98, -0.5]], wipe: [1.13, 1.38] },
};

// biome-ignore format: table
const suv: CarDesign = {
  body: {
    keys: bodySections(suvSections, { bul: 0.04 }), wb: [1.3, -1.28], R: 0.37, Wt: 0.25, track: 0.78, rim: "alloy",
    paint: { rocker: fixedFinish(blackTrim), glass: glassGradient(1.1, 1.7) }, loft: { capR: tailgateCap },
  },
  front: { zf: 2.09, w: 0.84, lampY: [0.72, 0.86], grille: [0.42, 0.6, 0.84], bumpY: 0.5, round: true, bumpCol: blackTrim },
  rear: { zb: -2.03, w: 0.88, lampY: [0.82, 1.06], lampW: 0.12, bumpY: 0.52, plateY: 0.68, bumpCol: blackTrim },
  sides: { x: 0.96, mirror: [0.94, 1.15, 0.78], handles: [[0.98, 0.3], [0.98, -0.85]], wipe: [1.16, 0.8] },
};

export function buildSedan(): ModelMesh {
  return buildCar(sedan);
}

export function buildHatchback(): ModelMesh {
  return buildCar(hatchback);
}

/** The woody has wooden sides and whitewall tyres. */
export function buildWagon(woody = false): ModelMesh {
  // The spread is shallow: a `paint` added to `wagon.body` later would be replaced whole by the
  // woody's, not merged with it.
  const body: CarBody = woody ? { ...wagon.body, rim: "white", paint: { lower: fixedFinish("#8a5a32") } } : wagon.body;
  const mesh = buildCar({ ...wagon, body });
  addRoofRails(mesh, 0.5, 1.455, 0.05, -1.8);
  if (!woody) return mesh;
  for (const x of [-0.915, 0.915]) {
    // The lower strip runs between the arches only: it would cross the rear wheel.
    addRod(mesh, [x, 0.42, 0.96], [x, 0.42, -0.94], 0.016, 6, "#d9c7a0");
    // The upper strip can run on to -1.95 because it passes above the wheels: tyres of radius 0.33
    // reach 0.66, and it lies at 0.84. The lower one, at 0.42, has to stop at -0.94, just short of
    // the rear tyre, which begins at -1.34 + 0.33 = -1.01.
    addRod(mesh, [x, 0.84, 1], [x, 0.84, -1.95], 0.016, 6, "#d9c7a0");
  }
  return mesh;
}

export function buildVan(): ModelMesh {
  const mesh = buildCar(van);
  // The back window is a pane of its own, set astride the rear's `zb` of -2.08 so that it stands
  // 0.01 proud. Its gradient limits repeat those of the van's `paint.glass`; change them together,
  // or the back window will shade differently from the others.
  addGlassPanel(mesh, panelOutline([-0.7, 1.16, 0.7, 1.7], 0.08, 0.1), "z", -2.09, -2.07, 1.1, 1.8);
  return mesh;
}

export function buildSuv(): ModelMesh {
  const mesh = buildCar(suv);
  // Set astride `zb` like the van's pane, here around -2.03, and again with the gradient limits of
  // the body's own glass.
  addGlassPanel(mesh, panelOutline([-0.68, 1.2, 0.68, 1.6], 0.06, 0.08), "z", -2.04, -2.02, 1.1, 1.7);
  addRoofRails(mesh, 0.52, 1.79, 0.15, -1.72);
  // Read before the spare wheel is added, so that it marks where the wheel's share of the mesh
  // begins.
  const spareWheel = mesh.count;
  addWheel(mesh, [0, 0.82, -2.18], -1, 0.34, 0.2, "steel");
  // Everything from `spareWheel` on becomes a still part, unlike the wheels on the road. Any new
  // piece that needs another part has to be added before that mark is taken.
  return setMeshPart(mesh, modelParts.still, spareWheel);
}

export function buildPoliceCar(): ModelMesh {
  const paint = { paint: fixedFinish("#f0efe9"), lower: fixedFinish("#22407a"), pillar: fixedFinish(blackTrim) };
  // Only rims, paint and bumper colour differ from the sedan. The groups are copied before they
  // are changed, so `buildSedan` still gets its own values.
  const mesh = buildCar({
    body: { ...sedan.body, rim: "steel", paint },
    front: { ...sedan.front, bumpCol: blackTrim },
    rear: { ...sedan.rear, bumpCol: blackTrim },
    sides: sedan.sides,
  });
  // The light bar is not a lamp: it stays dark when the headlights are on.
  addSoftBox(mesh, [-0.62, 1.42, -0.32, 0.62, 1.5, -0.08], 0.03, blackTrim);
  // The blue and red blocks start at 1.47, inside the black base that ends at 1.5, so no gap shows
  // beneath them. They stop at 0.04 on either side of the middle, which leaves 0.08 of the base in
  // view. The colour is given as numbers because its last value, 1.6, is brighter than a hex
  // string can express.
  addSoftBox(mesh, [-0.6, 1.47, -0.3, -0.04, 1.6, -0.1], 0.05, [0.25, 0.4, 1.6]);
  addSoftBox(mesh, [0.04, 1.47, -0.3, 0.6, 1.6, -0.1], 0.05, warningRed);
  // The push bar.
  for (const side of bothSides) addBar(mesh, [0.38 * side, 0.32, 2.1], [0.38 * side, 0.72, 2.12], 0.03, blackTrim);
  // The half-width equals the uprights' x of 0.38, so the bars end on them, and both heights fall
  // within the uprights' span of 0.32 to 0.72.
  for (const y of [0.66, 0.42]) addCrossBar(mesh, 0.38, y, 2.13, 0.025, blackTrim);
  return mesh;
}

/**
 * The body comes first because that call supplies the mesh the other three add to. The same mesh
 * is returned, so a caller can go on adding to it.
 */
function buildCar({ body, front, rear, sides }: CarDesign): ModelMesh {
  const mesh = buildCarBody(body);
  addCarFront(mesh, front);
  addCarRear(mesh, rear);
  addCarSides(mesh, sides);
  return mesh;
}
