// The iron strongbox that lay in the lake: rusted, grimy and padlocked, or open on its silver.

import type { Rgb } from "../../../core/colour";
import { colourLuma, mixRgb, scaleRgb } from "../../../core/colour";
import { lerp, smoothstep } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { valueNoise3 } from "../../../core/noise";
import type { Vec3 } from "../../../core/vec";
import { vecAddScaled } from "../../../core/vec";
import type { Vec2 } from "../../kit/frames";
import { bothSides, rotationX, rotationY, rotationZ } from "../../kit/frames";
import { firstCap, loftRings } from "../../kit/loft";
import { addAxisLathe, addRoundedBox, addStrap, addTube } from "../../kit/lofted";
import { appendMesh, moveVertices, recolourMesh } from "../../kit/mesh-edits";
import type { Outline } from "../../kit/outlines";
import {
  offsetOutline,
  outlineNormals,
  polygonOnAxis,
  resampleOutline,
  roundedRectOutline,
  sampleAlong,
} from "../../kit/outlines";
import { addAxisCylinder, addCornerBox } from "../../kit/primitives";
import type { Colour } from "../../kit/shading";
import { asColour, mixColours, shadeColour } from "../../kit/shading";
import { addTreasure } from "./treasure";

/**
 * The hinge is both where the barrels are drawn and the pivot of the lid, so they can't drift
 * apart. The open angle is about 110 degrees.
 */
const strongboxLayout = {
  /** A point of the hinge's line, which runs along x. */
  hinge: [0, 0.2, -0.158],
  openAngle: -1.92,
  lock: [0, 0.152, 0.17],
} as const;

const iron = "#35322e";
const ironwork = "#292725";
const liner = "#3b2b21";
/**
 * The body, the lid and the straps all meet at this height. The hinge's y of 0.2 is written
 * separately and has to match it.
 */
const rimHeight = 0.2;
/**
 * Used for the box and the lid alike, so that the straps run on across the joint.
 */
const strapPlaces = [-0.16, 0.16];
const hingePlaces = [-0.115, 0.115];
const alongX: Vec3 = [1, 0, 0];

/**
 * Rust goes over the body before anything else is joined to it, and over the lid while that is
 * still a mesh of its own. The padlock and the treasure come afterwards and get none.
 */
export function buildStrongbox(open: boolean): ModelMesh {
  const mesh = new ModelMesh();
  const { hinge, openAngle, lock } = strongboxLayout;
  addBoxBody(mesh);
  addBoxIronwork(mesh);
  recolourMesh(mesh, strongboxRust(0));
  // The lid is built and rusted in its shut position, then swung about the hinge. Its stains
  // therefore don't change with the pose, and the offset of 3.7 keeps them from repeating those of
  // the body.
  appendMesh(
    mesh,
    recolourMesh(buildLid(open), strongboxRust(3.7)),
    open ? rotationX(openAngle) : null,
    [0, 0, 0],
    hinge,
  );
  // An opened lock hangs askew, turned 0.38 radians and set 0.002 further out.
  appendMesh(mesh, buildPadlock(open), open ? rotationZ(0.38) : null, open ? [0, 0.152, 0.172] : lock);
  if (open) addTreasure(mesh);
  return mesh;
}

function boxPlan(): Outline {
  // The added points along the straight sides, like the extra rings in the body, give the rust
  // more vertices to vary over.
  return resampleOutline(roundedRectOutline(-0.25, -0.15, 0.25, 0.15, 0.016, 0.016, 2), 0.1);
}

function addBoxBody(mesh: ModelMesh): void {
  const outer = boxPlan();
  const inner = offsetOutline(outer, -0.012);
  const rings = [
    ...[0, 0.07, 0.14, rimHeight].map((y) => polygonOnAxis(outer, "y", y)),
    ...[rimHeight, 0.06].map((y) => polygonOnAxis(inner, "y", y)),
  ];
  // The rings go up the outside, across the rim and down the inside. Bands 0 to 2 are the walls, 3
  // is the rim and 4 the lining. The lining stops at 0.06 with no floor; in an open box the silver
  // covers that.
  loftRings(mesh, rings, (band) => (band < 4 ? iron : liner), 0, firstCap);
}

function addBoxIronwork(mesh: ModelMesh): void {
  const plan = boxPlan();
  const outward = outlineNormals(plan).map(([x, z]): Vec3 => [x, 0, z]);
  addStrap(mesh, polygonOnAxis(plan, "y", 0.1075), outward, [0, 1, 0], 0.034, 0.004, ironwork, 0, true, false);
  // The side means front or back for the straps, but right or left for the corner plates, lugs and
  // handles further down.
  for (const side of bothSides) {
    const facing: Vec3 = [0, 0, side];
    for (const x of strapPlaces) {
      addStrap(
        mesh,
        [
          [x, 0, 0.15 * side],
          [x, rimHeight, 0.15 * side],
        ],
        [facing, facing],
        alongX,
        0.04,
        0.005,
        ironwork,
      );
      // The rivets sit on the strap's face, 0.005 out from the wall. The middle one is at the
      // height of the band round the box.
      for (const y of [0.03, 0.1075, 0.175]) addRivet(mesh, [x, y, 0.155 * side], facing);
    }
    for (const end of bothSides) {
      // Every corner has a fitting near the bottom and one near the top: a plate on each wall,
      // with a small post that covers the edge between them.
      for (const y of [0.026, 0.174]) {
        addRoundedBox(
          mesh,
          0.205 * side,
          y - 0.02,
          0.149 * end,
          0.24 * side,
          y + 0.02,
          0.153 * end,
          ironwork,
          0.001,
          0,
          1,
        );
        addRoundedBox(
          mesh,
          0.249 * side,
          y - 0.02,
          0.105 * end,
          0.253 * side,
          y + 0.02,
          0.14 * end,
          ironwork,
          0.001,
          0,
          1,
        );
        addAxisCylinder(mesh, "y", [0.242 * side, 0.142 * end], y - 0.02, y + 0.02, 0.0095, 8, ironwork);
      }
      addCornerBox(mesh, [0.25 * side, 0.13, 0.038 * end], [0.259 * side, 0.16, 0.066 * end], ironwork);
    }
    const bail = sampleAlong(9, (t): Vec3 => {
      // The power below 1 squares off the handle: an eighth of the way along, the drop is 0.56
      // where a plain sine gives 0.38. The ends have no drop and sit at the outer faces of the
      // lugs.
      const drop = Math.sin(Math.PI * t) ** 0.6;
      return [(0.259 + 0.008 * drop) * side, 0.145 - 0.055 * drop, 0.052 * Math.cos(Math.PI * t)];
    });
    addTube(mesh, bail, 0.005, 6, ironwork);
  }
  const [, hingeY, hingeZ] = strongboxLayout.hinge;
  for (const x of hingePlaces) {
    mesh.box(x - 0.022, 0.14, -0.155, x + 0.022, hingeY, -0.15, ironwork);
    // The barrel belongs to the body and lies on the axis of the turn, so it fits the lid in both
    // poses.
    addAxisCylinder(mesh, "x", [hingeY, hingeZ], x - 0.024, x + 0.024, 0.008, 8, ironwork);
  }
  // The staple that the lock hangs from.
  const staple = sampleAlong(
    7,
    (t): Vec3 => [0, 0.156 + 0.012 * Math.cos(Math.PI * t), 0.15 + 0.03 * Math.sin(Math.PI * t)],
  );
  addTube(mesh, staple, 0.0035, 5, ironwork);
}

/**
 * The foot of the profile is 0.001 below the surface, so no gap shows under the head.
 */
function addRivet(mesh: ModelMesh, at: Vec3, facing: Vec3): void {
  // biome-ignore format: table
  addAxisLathe(mesh, at, facing, [[0.0064, -0.001], [0.005, 0.003], [0.002, 0.0046]], 6, ironwork);
}

/**
 * The arch meets the upright sides at y = 0.235 and peaks at 0.32. The half span must not exceed
 * the radius, or the arc sine gives NaN. It is 0.005 more than the box's half depth, so the lid
 * overhangs.
 */
const arch = { radius: 0.18382, centreY: 0.13618, halfSpan: 0.155 };

/** The lid's (z, y) section from its back edge over the top: an arch on upright sides that reach down to the rim. */
function lidSection(): Vec2[] {
  const { radius, centreY, halfSpan } = arch;
  const sweep = Math.asin(halfSpan / radius);
  const top = sampleAlong(11, (t): Vec2 => {
    const angle = lerp(-sweep, sweep, t);
    return [radius * Math.sin(angle), centreY + radius * Math.cos(angle)];
  });
  // There are 13 points: 0 and 12 are on the rim, 1 and 11 are the ends of the arch and 6 is its
  // crown. The straps and rivets count on this order.
  return [[-halfSpan, rimHeight], ...top, [halfSpan, rimHeight]];
}

/** In its place on the shut box. */
function buildLid(open: boolean): ModelMesh {
  const mesh = new ModelMesh();
  const section = lidSection();
  // The end sections shrink toward the rim line, so their lower edge stays at 0.2 while the sides
  // and top draw in.
  const chamfered = section.map(([z, y]): Vec2 => [0.96 * z, lerp(rimHeight, y, 0.95)]);
  const along = sampleAlong(6, (t) => polygonOnAxis(section, "x", lerp(-0.249, 0.249, t)));
  loftRings(mesh, [polygonOnAxis(chamfered, "x", -0.255), ...along, polygonOnAxis(chamfered, "x", 0.255)], iron);
  // The section is stored as (z, y), so its normals are reordered here. The two rim points are set
  // to face straight out, which keeps the strap flat on the upright sides.
  const outward = outlineNormals(section).map(
    ([z, y], k): Vec3 => (k === 0 || k === section.length - 1 ? [0, 0, Math.sign(z)] : [0, y, z]),
  );
  for (const x of strapPlaces) {
    const path = polygonOnAxis(section, "x", x);
    addStrap(mesh, path, outward, alongX, 0.04, 0.005, ironwork);
    // Points 2, 4, 6, 8 and 10 put five rivets on the arch, none on the upright sides, each raised
    // by the strap's thickness.
    for (let k = 2; k < 11; k += 2) addRivet(mesh, vecAddScaled(path[k], outward[k], 0.005), outward[k]);
  }
  for (const x of hingePlaces) mesh.box(x - 0.022, rimHeight, -0.159, x + 0.022, 0.234, -0.154, ironwork);
  addRoundedBox(mesh, -0.027, 0.132, 0.155, 0.027, 0.23, 0.16, ironwork, 0.002);
  addAxisCylinder(mesh, "x", [0.23, 0.158], -0.029, 0.029, 0.006, 8, ironwork);
  // The dark slot in the hasp spans 0.139 to 0.173, just enough for the body's staple to come
  // through.
  mesh.box(-0.006, 0.139, 0.154, 0.006, 0.173, 0.161, "#0e0d0c");
  // The lining under the lid matches the inside of the box, 0.238 by 0.138, and is left out when
  // the box is shut.
  if (open) mesh.box(-0.238, rimHeight - 0.002, -0.138, 0.238, rimHeight, 0.138, liner);
  return mesh;
}

/** It hangs from the origin by its shackle. */
function buildPadlock(open: boolean): ModelMesh {
  const mesh = new ModelMesh();
  const face = roundedRectOutline(-0.033, -0.104, 0.033, -0.032, 0.02, 0.008);
  const bevelled = offsetOutline(face, -0.004);
  const rings = [
    polygonOnAxis(bevelled, "z", -0.014),
    polygonOnAxis(face, "z", -0.01),
    polygonOnAxis(face, "z", 0.01),
    polygonOnAxis(bevelled, "z", 0.014),
  ];
  loftRings(mesh, rings, "#7b6634");
  addAxisCylinder(mesh, "z", [0, -0.07], 0.014, 0.0165, 0.017, 12, "#9a8448");
  for (const x of [-0.019, 0.019]) addAxisCylinder(mesh, "y", [x, 0], -0.033, -0.027, 0.008, 8, "#4e4122");
  // The tarnish covers the body of the lock only; the keyhole and the shackle are added later and
  // keep their plain colours.
  recolourMesh(mesh, ([x, y, z], _, colour) =>
    mixColours(colour, "#56604c", 0.7 * smoothstep(0.5, 0.7, valueNoise3(45 * x + 2, 45 * y, 45 * z))),
  );
  addAxisCylinder(mesh, "z", [0, -0.066], 0.016, 0.0176, 0.0045, 8, "#0b0a09");
  mesh.box(-0.002, -0.08, 0.016, 0.002, -0.066, 0.0174, "#0b0a09");

  // Marks the first vertex of the shackle, so that it can be turned without the body.
  const shackle = mesh.count;
  const bow = sampleAlong(9, (t): Vec3 => [-0.019 * Math.cos(Math.PI * t), -0.013 + 0.019 * Math.sin(Math.PI * t), 0]);
  // When shut, both legs end at -0.034, just inside the body. When open, the right one stops at
  // -0.022, above its socket.
  addTube(mesh, [[-0.019, -0.034, 0], ...bow, [0.019, open ? -0.022 : -0.034, 0]], 0.0048, 6, "#55575a");
  // The turn is about the left leg, which therefore stays in its hole while the free leg swings
  // out.
  return open ? moveVertices(mesh, shackle, rotationY(-0.75), [0, 0, 0], [-0.019, 0, 0]) : mesh;
}

/** Years under water. Each stain is as bright as the iron under it, so the shading stays. */
function strongboxRust(offset: number): (point: Vec3, normal: Vec3, colour: Rgb) => Rgb {
  const ironLuma = colourLuma(asColour(iron));
  return ([x, y, z], normal, colour) => {
    // The salt gives each layer a pattern of its own; the offset does the same for each part of
    // the box.
    const noise = (frequency: number, salt: number) =>
      valueNoise3(frequency * x + offset + salt, frequency * y + salt, frequency * z - offset);
    // Adds up to 0.2 near the ground and 0.1 on faces that look up, and takes 0.1 from those that
    // look down. Only the green stain uses it, so that gathers low and on top.
    const settled = 0.2 * smoothstep(0.08, 0, y) + 0.1 * normal[1];
    const stains: [Colour, number][] = [
      ["#5c3522", 0.8 * smoothstep(0.42, 0.62, noise(9, 5))],
      ["#7a4424", 0.65 * smoothstep(0.58, 0.74, noise(17, 11))],
      ["#4d5944", 0.65 * smoothstep(0.56, 0.76, noise(7, 23) + settled)],
      ["#5e5a4c", 0.45 * smoothstep(0.64, 0.8, noise(29, 37))],
    ];
    // A vertex shaded to half the luma of plain iron gets its stains at half brightness too.
    const brightness = colourLuma(colour) / ironLuma;
    let stained: Rgb = scaleRgb(colour, 0.86 + 0.3 * noise(21, 0));
    // The order counts: each stain is mixed over the result of those before it.
    for (const [stain, share] of stains) stained = mixRgb(stained, shadeColour(stain, brightness), share);
    return stained;
  };
}
