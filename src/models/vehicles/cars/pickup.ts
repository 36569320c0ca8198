// The player's pickup, and the traffic's small one. All places are written at full size and scaled; the few centimetres
// that set one piece against another are not.
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { bothSides } from "../../kit/frames";
import { addAxisPrism, addConeBetween, addLoftEllipsoid, addRod } from "../../kit/lofted";
import { modelParts } from "../../kit/parts";
import { bodyPaint, flatCapProfile, loftBody } from "../kit/body";
import { archBottom, bodySection } from "../kit/body-section";
import { amber, blackTrim, chrome, fixedFinish, glassGradient, paintBase, tailLight } from "../kit/colours";
import { addBumper, addDoorHandle, addExhaust, addMirror, addPlate, addWipers } from "../kit/fittings";
import { addLampPair, addRoundLamp, forward } from "../kit/lamps";
import {
  addBar,
  addCrossBar,
  addGlassPanel,
  addSideSlab,
  addSoftBox,
  type Box,
  type Corners,
  panelOutline,
  spacedFrom,
} from "../kit/panels";
import { addWheel, type RimStyle } from "../kit/wheel";
import { pickupSections } from "./sections";

/**
 * Builds a large and a small pickup from one set of full-size numbers. `buildPickup` chooses a
 * size and hands it to the cab, bed, tail and front in turn, and each adds its pieces to the same
 * mesh. The helpers `point`, `face` and `box` apply the factors, while radii, gaps and overlaps
 * are often passed as they are. The cab is a loft that ends behind the seats; the bed is put
 * together from slabs and boxes, so each cuts its own wheel arch.
 */
interface PickupSize {
  /** Factors on widths, heights and lengths. */
  xs: number;
  ys: number;
  zs: number;
  wheelRadius: number;
  wheelWidth: number;
  rim: RimStyle;
}

const fullSize: PickupSize = { xs: 1, ys: 1, zs: 1, wheelRadius: 0.42, wheelWidth: 0.27, rim: "cap" };
const carSize: PickupSize = { xs: 0.88, ys: 0.84, zs: 0.82, wheelRadius: 0.33, wheelWidth: 0.21, rim: "steel" };

/**
 * These four z values are at full size. They must be multiplied by `zs` exactly once, either
 * directly or by way of `point` or `box`.
 */
const frontAxle = 1.55;
const rearAxle = -1.6;
const bedFront = -0.46;
const bedTail = -2.48;
const { tinted } = modelParts;

export function buildPickup(loaded = false, car = false): ModelMesh {
  const mesh = new ModelMesh();
  const size = car ? carSize : fullSize;
  mesh.reserve(26_500);
  addCab(mesh, size);
  addBed(mesh, size);
  addTail(mesh, size);
  addFront(mesh, size);
  for (const side of bothSides) {
    for (const z of [frontAxle, rearAxle]) {
      // The height is the wheel's own radius, not a scaled number, so the tyres stand on y = 0 at
      // either size.
      const centre: Vec3 = [0.83 * side * size.xs, size.wheelRadius, z * size.zs];
      // The test compares the unscaled z, so it picks out the front pair at either size.
      addWheel(mesh, centre, side, size.wheelRadius, size.wheelWidth, size.rim, z === frontAxle);
    }
  }
  if (loaded) addLoad(mesh);
  return mesh;
}

function addCab(mesh: ModelMesh, size: PickupSize): void {
  const { xs, ys, zs, wheelRadius } = size;
  // Each column takes the factor of its own direction. Tumblehome is scaled by `xs`, like the
  // widths, because it measures how far the roof edge is drawn in sideways.
  const keys = pickupSections.map(([z, w, bottom, shoulder, sill, eave, crown, tumblehome, band]) =>
    bodySection([z * zs, w * xs, bottom * ys, shoulder * ys, sill * ys, eave * ys, crown * ys, tumblehome * xs, band], {
      lip: 0.06 * xs,
      bul: 0.035 * xs,
    }),
  );
  // Only the front axle is listed, since the rear wheels stand under the bed. The opening is the
  // wheel radius plus a scaled margin: 0.52 at full size, 0.33 + 0.082 = 0.412 for the small one.
  const arch = { z: frontAxle * zs, y: wheelRadius, ra: wheelRadius + 0.1 * zs };
  const paint = bodyPaint({ rocker: fixedFinish(blackTrim), glass: glassGradient(1.5 * ys, 2.3 * ys) });
  loftBody(mesh, keys, [arch], paint, { capR: flatCapProfile });

  // Sections run from front to back, so the last one is the rear of the cab, and the back window
  // follows it if the table changes.
  const back = keys[keys.length - 1].z;
  const backWindow = panelOutline(face(size, [-0.72, 1.62, 0.72, 2.06]), 0.05, 0.08);
  addGlassPanel(mesh, backWindow, "z", back - 0.04, back - 0.025, 1.5 * ys, 2.3 * ys);
  for (const side of bothSides) {
    addMirror(mesh, side, point(size, 1.02, 1.62, 0.9), chrome);
    addDoorHandle(mesh, point(size, 1.03 * side, 1.4, 0.22));
    addSoftBox(mesh, box(size, [side, 0.5, -0.38, 1.1 * side, 0.58, 0.86]), 0.02, blackTrim);
  }
  addWipers(mesh, 1.54 * ys, 0.9 * zs, 0.9 * xs);
}

function addBed(mesh: ModelMesh, size: PickupSize): void {
  const { xs, ys, zs, wheelRadius } = size;
  // The same radius and margin as the cab's front arch, so the openings match. At full size the
  // edge rises from 0.62 to 0.42 + 0.52 = 0.94 above the axle.
  const lowerEdge = archBottom(0.62 * ys, wheelRadius, wheelRadius + 0.1 * zs, [rearAxle * zs]);
  // The liner starts at the top of the bed floor, 0.86, and follows the outer wall only where the
  // arch rises higher. At full size it is 0.94 over the axle, but 0.86 at z = -1, where the wall's
  // own edge is back at 0.62.
  const linerEdge = (z: number) => Math.max(0.86 * ys, lowerEdge(z));
  for (const side of bothSides) {
    // Here the four corners hold x and z, not x and y, so `face` would scale them wrongly.
    const wall = (inner: number, outer: number): Corners => [
      side * inner * xs,
      bedFront * zs,
      side * outer * xs,
      bedTail * zs,
    ];
    addSideSlab(mesh, wall(0.93, 1), lowerEdge, () => 1.5 * ys, paintBase, tinted);
    addSideSlab(mesh, wall(0.92, 0.93), linerEdge, () => 1.48 * ys, "#1f2022");
    const railEnd = (z: number) => point(size, 0.965 * side, 1.5, z);
    // The rail runs along the wall's top edge at 1.5, centred on its thickness: 0.965 is midway
    // between 0.93 and 1.
    addRod(mesh, railEnd(bedFront), railEnd(bedTail), 0.045 * xs, 8, paintBase, tinted);
  }
  addSoftBox(mesh, box(size, [-0.93, 0.62, bedTail + 0.02, 0.93, 0.86, bedFront]), 0.02, "#2a2b2d");
  for (let rib = -3; rib <= 3; rib++) {
    const ribEnd = (z: number) => point(size, 0.24 * rib, 0.86, z);
    addBar(mesh, ribEnd(bedFront - 0.07), ribEnd(bedTail + 0.07), 0.02, "#38393b");
  }
  addSoftBox(mesh, box(size, [-0.99, 0.62, bedFront - 0.05, 0.99, 1.56, bedFront + 0.02]), 0.025, paintBase, tinted);
}

function addTail(mesh: ModelMesh, size: PickupSize): void {
  const { xs, ys, zs } = size;
  // The tailgate, lamps and plate are measured from this one plane, 0.01 behind the end of the
  // bed: -2.49 at full size, -2.044 at the small one. The tailgate reaches 0.07 forward from it
  // and so overlaps the ends of the walls.
  const tail = bedTail * zs - 0.01;
  addSoftBox(mesh, [-0.99 * xs, 0.64 * ys, tail, 0.99 * xs, 1.5 * ys, tail + 0.07], 0.02, paintBase, tinted);
  addCrossBar(mesh, 0.12 * xs, 1.34 * ys, tail - 0.01, 0.016, chrome);
  addLampPair(mesh, face(size, [0.74, 1, 0.94, 1.32]), tail, tailLight, 0.03, chrome);
  const reach = { halfWidth: 1.02 * xs, zFace: -2.58 * zs, zEnd: -2.36 * zs };
  addBumper(mesh, { ...reach, cornerR: 0.12, y: 0.6 * ys, height: 0.14 * ys, depth: 0.06 }, chrome);
  addPlate(mesh, 0.82 * ys, tail - 0.015, -1);
  addExhaust(mesh, point(size, -0.6, 0.4, -2.08), point(size, -0.6, 0.38, -2.53), 0.035);
}

function addFront(mesh: ModelMesh, size: PickupSize): void {
  const { xs, ys, zs } = size;
  // The body's front cap is as deep at any size.
  const nose = pickupSections[0][0] * zs + 0.06;
  addAxisPrism(mesh, panelOutline(face(size, [-0.5, 0.9, 0.5, 1.26]), 0.06), "z", nose - 0.03, nose + 0.014, blackTrim);
  // The chrome plate is 0.03 larger all round but stops 0.009 behind the dark one, so only its
  // border shows. The cross bars at 0.016 and the uprights at 0.02 lie in front of both; keep
  // these depths in this order.
  addAxisPrism(mesh, panelOutline(face(size, [-0.53, 0.87, 0.53, 1.29]), 0.07), "z", nose - 0.04, nose + 0.005, chrome);
  for (const y of spacedFrom(0.95, 0.06, 1.24)) addCrossBar(mesh, 0.47 * xs, y * ys, nose + 0.016, 0.01, chrome);
  for (const side of bothSides) {
    const x = 0.2 * side * xs;
    addBar(mesh, [x, 0.91 * ys, nose + 0.02], [x, 1.25 * ys, nose + 0.02], 0.012, chrome);
    addRoundLamp(mesh, [0.72 * side * xs, 1.1 * ys, nose - 0.025], 0.12 * ys, forward);
  }
  addLampPair(mesh, face(size, [0.62, 0.84, 0.82, 0.92]), nose - 0.025, amber, 0.02);
  const reach = { halfWidth: 1.06 * xs, zFace: nose + 0.1 * zs, zEnd: nose - 0.28 * zs };
  addBumper(mesh, { ...reach, cornerR: 0.18, y: 0.7 * ys, height: 0.16 * ys, depth: 0.07 }, chrome);
  // The 0.07 repeats the bumper's `depth`, which puts the plate on its outer face. Change the two
  // together.
  addPlate(mesh, 0.7 * ys, reach.zFace + 0.07, 1);
}

// biome-ignore format: table
const loadStones: readonly (readonly [x: number, z: number, radius: number])[] = [
  [0.1, -1.5, 0.2], [-0.25, -1.75, 0.16], [0.35, -1.85, 0.15],
  [-0.05, -1.2, 0.17], [0.3, -1.3, 0.13], [-0.35, -1.4, 0.14],
];

/** Logs and stones stand for any cargo. */
function addLoad(mesh: ModelMesh): void {
  // Three logs lie at x -0.48, 0 and 0.48. With a radius of up to 0.16 round y 1.03 they reach
  // down to 0.87, just above the bed floor at 0.86. The two upper logs below are placed over the
  // gaps between them.
  for (let log = 0; log < 3; log++) {
    const x = 0.48 * (log - 1);
    addConeBetween(mesh, [x - 0.02, 1.03, -2.28], [x, 1.03, -0.61], 0.16, 0.15, 10, log === 1 ? "#8a6a40" : "#6b5133");
  }
  for (const x of [-0.26, 0.22]) addConeBetween(mesh, [x, 1.29, -2.18], [x, 1.29, -0.71], 0.15, 0.14, 10, "#7a5a38");
  loadStones.forEach(([x, z, radius], stone) => {
    const colour = stone % 2 === 0 ? "#6e6c68" : "#7f7d79";
    // Scales the stone's outline between 0.7 and 1, with three bumps in a full turn. The stone's
    // index shifts the bumps and also picks the colour, so reordering the table changes how the
    // stones look.
    const lumps = (angle: number) => 0.85 + 0.15 * Math.sin(3 * angle + 1.7 * stone);
    addLoftEllipsoid(mesh, [x, 1.36 + 0.5 * radius, z], radius, 0.8 * radius, 1.1 * radius, 9, colour, 0, lumps);
  });
}

/**
 * Scales a full-size place, each axis by its own factor: at the small size (1.02, 1.62, 0.9)
 * becomes about (0.898, 1.361, 0.738). A negative x for the other side keeps its sign.
 */
function point({ xs, ys, zs }: PickupSize, x: number, y: number, z: number): Vec3 {
  return [x * xs, y * ys, z * zs];
}

function face({ xs, ys }: PickupSize, [x0, y0, x1, y1]: Corners): Corners {
  return [x0 * xs, y0 * ys, x1 * xs, y1 * ys];
}

function box(size: PickupSize, [x0, y0, z0, x1, y1, z1]: Box): Box {
  return [...point(size, x0, y0, z0), ...point(size, x1, y1, z1)];
}
