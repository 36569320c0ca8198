// A whole car from a few numbers: the body on its wheels, then its front, its rear and its sides.
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { bothSides } from "../../kit/frames";
import { addAxisPrism } from "../../kit/lofted";
import { modelParts } from "../../kit/parts";
import type { Colour } from "../../kit/shading";
import { type BodyLoftOptions, bodyPaint, loftBody, type PaintScheme } from "./body";
import type { BodySection } from "./body-section";
import { amber, blackTrim, chrome, headlight, paintBase, tailLight } from "./colours";
import { addBumper, addDoorHandle, addExhaust, addMirror, addPlate, addWipers } from "./fittings";
import { addLampPair, addRoundLamp, forward } from "./lamps";
import { addCrossBar, panelOutline, spacedFrom } from "./panels";
import { addWheel, type RimStyle } from "./wheel";

/**
 * Builds one mesh in stages: `buildCarBody` creates it with the painted shell and four wheels, and
 * the front, rear and side functions then append their fittings to it. Those three read nothing
 * back from the mesh, so their order among themselves is free, but the positions that they get
 * must match the body's sections.
 */
export interface CarBody {
  keys: readonly BodySection[];
  /** The z of the two axles. */
  wb: readonly [front: number, rear: number];
  /** The wheels' radius and width, and their distance from the centre line. */
  R: number;
  Wt: number;
  track: number;
  paint?: PaintScheme;
  rim?: RimStyle;
  loft?: BodyLoftOptions;
}

/** Room for a dressed car, so that its mesh never has to grow. */
const carVertices = 26_000;

export function buildCarBody({ keys, wb, R, Wt, track, paint, rim, loft }: CarBody): ModelMesh {
  const mesh = new ModelMesh();
  mesh.reserve(carVertices);
  // An arch shares its centre with the wheel, at height `R`, where the tyre just touches y = 0.
  // Its `ra` is 0.07 more than the tyre's radius: 0.33 gives 0.40.
  const arches = wb.map((z) => ({ z, y: R, ra: R + 0.07 }));
  loftBody(mesh, keys, arches, bodyPaint(paint), loft);
  for (const z of wb) {
    // The sign of z picks the steered wheels, so the front axle must lie at a positive z and the
    // rear one must not.
    for (const side of bothSides) addWheel(mesh, [side * track, R, z], side, R, Wt, rim, z > 0);
  }
  return mesh;
}

interface CarEnd {
  /** The body's half-width at this end. */
  w: number;
  lampY: readonly [bottom: number, top: number];
  bumpY: number;
  bumpCol?: Colour;
}

export interface CarFront extends CarEnd {
  /**
   * Must stay positive after the small offsets below, since `addLampPair` takes its facing from
   * the sign of z.
   */
  zf: number;
  grille: readonly [halfWidth: number, bottom: number, top: number];
  /** Round headlights instead of flat ones. */
  round?: boolean;
}

export interface CarRear extends CarEnd {
  /**
   * Negative, and beyond -0.02, or the tail lamps would face forward.
   */
  zb: number;
  lampW?: number;
  plateY: number;
}

export interface CarSides {
  /** How far out the door handles are. */
  x: number;
  mirror: Vec3;
  handles: readonly (readonly [y: number, z: number])[];
  wipe?: readonly [y: number, z: number];
}

const carBumper = { cornerR: 0.22, height: 0.11, depth: 0.05 };

export function addCarFront(mesh: ModelMesh, { zf, w, lampY, grille, bumpY, bumpCol = chrome, round }: CarFront): void {
  const [halfGrille, bottom, top] = grille;
  addAxisPrism(mesh, panelOutline([-halfGrille, bottom, halfGrille, top], 0.05), "z", zf - 0.03, zf + 0.012, blackTrim);
  // The bars stop short of the top edge: from 0.5 to 0.7 they lie at 0.54, 0.585, 0.63 and 0.675.
  for (const y of spacedFrom(bottom + 0.04, 0.045, top - 0.02)) {
    addCrossBar(mesh, halfGrille - 0.03, y, zf + 0.014, 0.008, chrome);
  }
  const surround = panelOutline([-halfGrille - 0.02, bottom - 0.02, halfGrille + 0.02, top + 0.02], 0.06);
  // Larger than the grille by 0.02 all round but ending 0.017 behind its face, so it shows as a
  // rim.
  addAxisPrism(mesh, surround, "z", zf - 0.035, zf - 0.005, chrome);

  const [y0, y1] = lampY;
  if (round) {
    for (const side of bothSides) {
      addRoundLamp(mesh, [side * (halfGrille + 0.14), (y0 + y1) / 2, zf - 0.01], 0.55 * (y1 - y0), forward);
    }
  } else {
    // Fills the space between grille and flank, so `w` must exceed `halfGrille` by more than 0.12.
    // With 0.8 and 0.4 the lamp runs from 0.45 to 0.73.
    addLampPair(mesh, [halfGrille + 0.05, y0, w - 0.07, y1], zf - 0.02, headlight, 0.035, chrome);
  }
  addLampPair(mesh, [w - 0.2, y0 - 0.12, w - 0.08, y0 - 0.06], zf - 0.03, amber, 0.02);
  addBumper(mesh, { ...carBumper, halfWidth: w + 0.07, zFace: zf + 0.06, zEnd: zf - 0.32, y: bumpY }, bumpCol);
  addPlate(mesh, bumpY, zf + 0.115, 1);
}

export function addCarRear(mesh: ModelMesh, rear: CarRear): void {
  const { zb, w, lampY, lampW = 0.26, bumpY, bumpCol = chrome } = rear;
  // Measured inward from the flank: with `w` 0.8 and the default width, from 0.48 to 0.74.
  addLampPair(mesh, [w - 0.06 - lampW, lampY[0], w - 0.06, lampY[1]], zb + 0.02, tailLight, 0.03, chrome);
  addBumper(mesh, { ...carBumper, halfWidth: w + 0.07, zFace: zb - 0.06, zEnd: zb + 0.32, y: bumpY }, bumpCol);
  addPlate(mesh, rear.plateY, zb - 0.01, -1);
  addExhaust(mesh, [-0.5, 0.24, zb + 0.3], [-0.5, 0.22, zb - 0.06], 0.03);
}

export function addCarSides(mesh: ModelMesh, { x, mirror, handles, wipe }: CarSides): void {
  for (const side of bothSides) {
    // The housing follows the instance's tint even where the paint scheme gives the body a fixed
    // finish.
    addMirror(mesh, side, mirror, paintBase, modelParts.tinted);
    for (const [y, z] of handles) addDoorHandle(mesh, [side * x, y, z]);
  }
  if (wipe) addWipers(mesh, wipe[0], wipe[1], 0.85);
}
