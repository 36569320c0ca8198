// Things that belong to no block: the ski lift's bar and cable, a dropped sack, a turbine's rotor, the bottle trap.
import { clamp, lerp, twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { bothSides, polarPoint, rotationZ } from "../../kit/frames";
import { bothCaps, firstCap, lastCap, loftRings, noCaps } from "../../kit/loft";
import { addAxisLathe, addConeBetween, addRod, addSmoothLathe, addTube, type Profile } from "../../kit/lofted";
import { addPlaced, setMeshPart } from "../../kit/mesh-edits";
import { horizontalRing, type Outline, sampleAlong } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addBall } from "../../kit/primitives";
import { grey } from "../../kit/shading";

/** Hangs from the origin, where it grips the cable. */
export function buildTBar(): ModelMesh {
  const mesh = new ModelMesh();
  const dark = "#2e3134";
  const steel = "#6b6f73";
  const bar = "#3b3e41";
  // biome-ignore format: table
  const grip: Profile = [[0.026, -0.11], [0.045, -0.07], [0.045, 0.07], [0.026, 0.11]];
  addAxisLathe(mesh, [0, 0, 0], [0, 0, 1], grip, 8, "#1c1e20", 0, bothCaps);
  // Each piece starts or ends inside its neighbour: this rod stops at -0.24, below the housing's
  // top at -0.22, so no gap shows at the joint.
  addRod(mesh, [0, -0.03, 0], [0, -0.24, 0], 0.02, 6, dark);
  // biome-ignore format: table
  addSmoothLathe(mesh, 0, 0, [[0.025, -0.6], [0.06, -0.55], [0.06, -0.27], [0.025, -0.22]], 10, dark, 0, bothCaps);
  // A radius of 0.064 stands just proud of the housing's 0.06, so the band shows as a ring around
  // it.
  addRod(mesh, [0, -0.44, 0], [0, -0.39, 0], 0.064, 10, steel);
  addRod(mesh, [0, -0.58, 0], [0, -1.52, 0], 0.022, 7, steel);
  addBall(mesh, [0, -1.53, 0], 0.048, bar);
  addTube(
    mesh,
    sampleAlong(5, (t): Vec3 => [0.9 * (t - 0.5), -1.56, 0.16 * (t - 0.5) ** 2]),
    0.032,
    7,
    bar,
  );
  // The bar's bow reaches z = 0.16 * 0.5 ** 2 = 0.04 at x = 0.45 either way, which is where these
  // end balls sit. Change the curve and the balls together.
  for (const side of bothSides) addBall(mesh, [0.45 * side, -1.56, 0.04], 0.04, bar);
  // Tags the whole mesh, so it comes after the last piece is added.
  return setMeshPart(mesh, modelParts.pitching);
}

export function buildCable(): ModelMesh {
  const mesh = new ModelMesh();
  // Equal radii make the cone a plain cylinder, one unit long from the origin towards +z, with
  // open ends.
  addConeBetween(mesh, [0, 0, 0], [0, 0, 1], 0.024, 0.024, 7, "#2c2e31", modelParts.tintedPitching, noCaps);
  return mesh;
}

// biome-ignore format: table
const sackProfile: Profile = [
  [0.06, 0], [0.11, 0.008], [0.136, 0.035], [0.146, 0.07], [0.143, 0.11], [0.13, 0.15], [0.108, 0.18], [0.08, 0.205],
  [0.052, 0.225], [0.034, 0.24], [0.038, 0.255], [0.055, 0.277], [0.066, 0.3], [0.02, 0.28],
];
/**
 * Has to match the height of the narrow row in sackProfile, since the cord is tied here.
 */
const sackNeck = 0.24;

export function buildDropSack(): ModelMesh {
  const mesh = new ModelMesh();
  // The lean grows with the square of the height: the base stays put, the neck moves 0.0144 and
  // the top at 0.3 moves 0.0225. The cord uses the same function to stay centred on the neck.
  const leanAt = (y: number) => 0.25 * y * y;
  const lumps = (angle: number, y: number) => {
    // Seven folds, absent up to y = 0.15 and at full depth from 0.3. At the neck they have 0.6 of
    // their depth.
    const gathers = 0.2 * clamp((y - 0.15) / 0.15, 0, 1) * Math.cos(7 * angle);
    return 1 + gathers + 0.04 * Math.sin(3 * angle + 20 * y) + 0.025 * Math.sin(2 * angle + 1);
  };
  const rings = sackProfile.map(([radius, y]) => horizontalRing(leanAt(y), 0, radius, y, 14, lumps));
  // Band 8 ends at the neck, so the gathered mouth above the cord is the darker part. The
  // profile's last row drops back from 0.3 to 0.28, which hollows the mouth.
  loftRings(mesh, rings, (band) => grey(band <= 8 ? 0.9 : 0.82), modelParts.tinted, bothCaps, true);
  const cord = "#a8875a";
  addPlaced(mesh, null, [leanAt(sackNeck), sackNeck, 0], () => {
    // Eleven samples make ten segments, the last point falling on the first.
    addTube(
      mesh,
      sampleAlong(11, (t) => polarPoint(twoPi * t, 0.04, 0)),
      0.007,
      4,
      cord,
      0,
      noCaps,
    );
    for (const side of bothSides) {
      // biome-ignore format: table
      addTube(mesh, [[0, 0, 0.042], [0.018 * side, -0.015, 0.08], [0.03 * side, -0.06, 0.118]], 0.005, 4, cord);
    }
  });
  return mesh;
}

// biome-ignore format: table
const aerofoil: Outline = [
  [-0.25, 0], [-0.2, 0.42], [-0.05, 0.56], [0.2, 0.46], [0.5, 0.22], [0.75, 0.02], [0.5, -0.1], [0.2, -0.2],
  [-0.05, -0.28], [-0.2, -0.24],
];
/**
 * Distances from the hub. The list must contain widestAt, so that the broadest chord is really
 * built, and end exactly at bladeLength, which bladeSection compares for equality to thin the tip.
 */
const bladeStations = [0.5, 1, 1.6, 2.6, 4, 6, 8.5, 11, 13.4, 15];
const bladeLength = 15;
const widestAt = 2.6;

/** Faces -z and spins about z. */
export function buildRotor(): ModelMesh {
  const mesh = new ModelMesh();
  const paint = "#eef0f0";
  const rings = bladeStations.map(bladeSection);
  for (let blade = 0; blade < 3; blade++) {
    // The blades share one set of rings, turned by 0, 120 and 240 degrees. The root is left
    // uncapped because it starts at 0.5, inside the nose's radius of 0.74.
    addPlaced(mesh, rotationZ((twoPi * blade) / 3), [0, 0, 0], () => loftRings(mesh, rings, paint, 0, lastCap, true));
  }
  // biome-ignore format: table
  const nose: Profile = [[0.74, -0.4], [0.74, 0.1], [0.64, 0.38], [0.42, 0.61], [0.16, 0.72], [0.001, 0.74]];
  // The axis points to -z, so a profile position of 0.74 lands at z = -0.74 and -0.4 at z = 0.4,
  // where the plate below closes the open back.
  addAxisLathe(mesh, [0, 0, 0], [0, 0, -1], nose, 16, paint, 0, noCaps);
  addRod(mesh, [0, 0, 0.4], [0, 0, 0.48], 0.74, 16, "#d4d8da");
  return setMeshPart(mesh, modelParts.rotor);
}

function bladeSection(span: number): Vec3[] {
  // Zero up to the widest station, then rising to 1 at the tip. A span of 6 gives 3.4 / 12.4 =
  // 0.27 and so a chord of about 1.02.
  const outboard = Math.max(0, (span - widestAt) / (bladeLength - widestAt));
  const chord = span < widestAt ? lerp(0.62, 1.3, (span - 0.5) / (widestAt - 0.5)) : lerp(1.3, 0.28, outboard);
  const thickness = lerp(0.34, 0.11, outboard) * (span === bladeLength ? 0.6 : 1);
  // Fully round up to a span of 0.9 and fully aerofoil from 2.2. The station at 1.6 is about 46%
  // round.
  const roundness = clamp((2.2 - span) / (2.2 - 0.9), 0, 1);
  const twist = lerp(0.32, 0.03, span / bladeLength);
  const sweep = 0.02 * Math.max(0, span - 3);
  return aerofoil.map(([u, v], k) => {
    // The root is a circle, walked like the aerofoil from the leading edge.
    const angle = Math.PI - (twoPi * k) / aerofoil.length;
    // Blending works point by point, so both shapes must have the same count, start and direction.
    // Point 0 is the leading edge in each.
    const x = lerp(u * chord, 0.31 * Math.cos(angle), roundness);
    const z = lerp(v * thickness, 0.31 * Math.sin(angle), roundness);
    // Twist turns the section about its local origin, a quarter of the chord behind the leading
    // edge, before sweep shifts it sideways.
    return [x * Math.cos(twist) - z * Math.sin(twist) + sweep, span, x * Math.sin(twist) + z * Math.cos(twist)];
  });
}

export function buildTrapBottle(): ModelMesh {
  const mesh = new ModelMesh();
  // biome-ignore format: table
  const bottle: Profile = [
    [0.046, -0.14], [0.058, -0.128], [0.058, 0.03], [0.048, 0.06], [0.022, 0.088], [0.02, 0.12], [0.024, 0.128],
  ];
  // The axis is raised by the bottle's largest radius, so it lies on y = 0.
  addAxisLathe(mesh, [0, 0.058, 0], [1, 0, 0], bottle, 12, grey(0.92), modelParts.tinted, bothCaps);
  // Starts at x = 0.125, just inside the mouth at 0.128, so that the stopper looks pushed in.
  addConeBetween(mesh, [0.125, 0.058, 0], [0.15, 0.058, 0], 0.016, 0.019, 8, "#8a6a44");
  return mesh;
}

export function buildTrapFloat(): ModelMesh {
  const mesh = new ModelMesh();
  // biome-ignore format: table
  addSmoothLathe(mesh, 0, 0, [[0.02, -0.022], [0.052, 0], [0.065, 0.035]], 12, "#ece8e0", 0, firstCap);
  // The upper half is a separate lathe because it carries another part tag. Both halves have
  // radius 0.065 at y = 0.035 and are capped only at their outer ends, so that shared row must
  // stay equal.
  addSmoothLathe(
    mesh,
    0,
    0,
    [
      [0.065, 0.035],
      [0.052, 0.07],
      [0.02, 0.092],
    ],
    12,
    grey(0.95),
    modelParts.tinted,
    lastCap,
  );
  addRod(mesh, [0, 0.09, 0], [0, 0.15, 0], 0.005, 5, "#2a2622");
  return mesh;
}
