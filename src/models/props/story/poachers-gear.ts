// What the egg poacher brings to the beach: a kerosene lantern and an enamel bucket.

import { mixRgb, scaleRgb } from "../../../core/colour";
import { smoothstep, twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { valueNoise3 } from "../../../core/noise";
import type { Vec3 } from "../../../core/vec";
import type { Vec2 } from "../../kit/frames";
import { bothSides, polarPoint, rotationX } from "../../kit/frames";
import { bothCaps, firstCap, noCaps } from "../../kit/loft";
import type { Profile } from "../../kit/lofted";
import { addLoftEllipsoid, addRod, addSmoothLathe, addTube } from "../../kit/lofted";
import { addPlaced, recolourMesh } from "../../kit/mesh-edits";
import { sampleAlong } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addAxisCylinder, addBall, addLathe, addUvEllipsoid } from "../../kit/primitives";
import { mixColours, normalShade, shadeColour, white } from "../../kit/shading";
import { jitter, parkMillerRng, randomBetween } from "../../kit/variety";

// biome-ignore format: table
const lanternProfiles = {
  tank: [[0.066, 0], [0.072, 0.006], [0.072, 0.024], [0.07, 0.04], [0.056, 0.052], [0.034, 0.058]],
  globe: [[0.032, 0.072], [0.046, 0.088], [0.056, 0.114], [0.055, 0.135], [0.046, 0.16], [0.033, 0.18]],
  hood: [[0.052, 0.176], [0.046, 0.186], [0.028, 0.196], [0.027, 0.21], [0.038, 0.213], [0.012, 0.226]],
} satisfies Record<string, Profile>;

/**
 * The middle of the flame, and also the height at which the glass is brightest; the two must move
 * together.
 */
const flameHeight = 0.114;

/** Its glass and flame are as bright as the instance's tint. */
export function buildPoachersLantern(): ModelMesh {
  // The build order matters, because a recolouring covers what is already in the mesh. Red paint
  // comes first and gets its wear, bare metal follows untouched, then the glass is tinted from its
  // own first vertex.
  const mesh = new ModelMesh();
  const { tank, globe, hood } = lanternProfiles;
  const [red, wire] = ["#8f2a1f", "#74787c"];
  addSmoothLathe(mesh, 0, 0, tank, 16, red, 0, bothCaps);
  // Band 2 is the narrow neck between heights 0.196 and 0.21.
  addSmoothLathe(mesh, 0, 0, hood, 16, (band) => (band === 2 ? "#3a1410" : red), 0, bothCaps);
  for (const side of bothSides) {
    // biome-ignore format: table
    addTube(mesh, [[0.06 * side, 0.04, 0], [0.07 * side, 0.07, 0], [0.07 * side, 0.185, 0], [0.06 * side, 0.202, 0], [0.026 * side, 0.204, 0]], 0.0065, 6, red);
  }
  // Only the tank, hood and side tubes exist at this point, so the worn patches stay off the metal
  // and glass added below.
  recolourMesh(mesh, ([x, y, z], _, colour) =>
    mixColours(colour, "#3a3634", 0.85 * smoothstep(0.58, 0.72, valueNoise3(42 * x + 3, 42 * y, 42 * z))),
  );
  // At 0.0735 this hoop is 0.0015 wider than the tank, enough to show as a band round it.
  addAxisCylinder(mesh, "y", [0, 0], 0.008, 0.016, 0.0735, 16, "#5d6165");
  addAxisCylinder(mesh, "y", [0.02, 0.047], 0.048, 0.063, 0.009, 8, "#5d6165");
  // It bridges the tank's top at 0.058 and the foot of the globe at 0.072.
  addAxisCylinder(mesh, "y", [0, 0], 0.056, 0.074, 0.034, 14, "#8e9397");
  addRod(mesh, [-0.01, 0.066, 0.03], [-0.016, 0.066, 0.052], 0.002, 4, "#8e9397");
  addRod(mesh, [-0.016, 0.066, 0.052], [-0.017, 0.066, 0.055], 0.008, 8, "#8e9397");

  // Remembers where the globe begins, so that the fading leaves all earlier vertices alone. The
  // flame is added after it and keeps its own colour.
  const glass = mesh.count;
  addSmoothLathe(mesh, 0, 0, globe, 16, white, modelParts.glow);
  // The globe's top, 0.18, is exactly 0.066 above the flame and gets the full dark amber. Its foot
  // is only 0.042 below, which gives a share of about 0.7.
  const fading = ([, y]: Vec3) =>
    scaleRgb(mixColours("#ffe2a0", "#9a5520", smoothstep(0, 0.066, Math.abs(y - flameHeight))), 0.85);
  recolourMesh(mesh, fading, glass);
  addLoftEllipsoid(mesh, [0, flameHeight, 0], 0.008, 0.02, 0.008, 8, "#fff2c0", modelParts.glow);

  for (let upright = 0; upright < 4; upright++) {
    // The half step puts the uprights on the diagonals, clear of the side tubes at +x and -x.
    const angle = (twoPi * (upright + 0.5)) / 4;
    addTube(
      mesh,
      globe.map(([radius, y]) => polarPoint(angle, radius + 0.003, y)),
      0.0015,
      4,
      wire,
    );
  }
  // biome-ignore format: table
  for (const [radius, y] of [[0.059, 0.12], [0.052, 0.152]]) {
    // The radii are the globe's at these heights plus about 0.003, so the hoops touch the
    // uprights. The last point falls on the first, hence no caps.
    addTube(mesh, sampleAlong(17, (t) => polarPoint(twoPi * t, radius, y)), 0.0015, 4, wire, 0, noCaps);
  }
  for (const side of bothSides) addBall(mesh, [0.074 * side, 0.198, 0], 0.008, "#5d6165", 6);
  // The handle ends near the two beads and rises to 0.277, over the ring on the hood.
  addTube(mesh, uprightArc(0.2, 0.077, Math.PI, 13), 0.002, 5, wire);
  addTube(mesh, uprightArc(0.236, 0.012, twoPi, 11), 0.0016, 4, wire, 0, noCaps);
  return mesh;
}

/** Points in the x-y plane round (0, y), from +x over the top. */
function uprightArc(y: number, radius: number, sweep: number, count: number): Vec3[] {
  return sampleAlong(count, (t): Vec3 => [radius * Math.cos(sweep * t), y + radius * Math.sin(sweep * t), 0]);
}

/** Up over two beads and the rolled rim, and a little way down inside. */
// biome-ignore format: table
const bucketProfile: Profile = [
  [0.122, 0], [0.125, 0.03], [0.128, 0.06], [0.133, 0.115], [0.138, 0.17], [0.143, 0.22], [0.147, 0.27], [0.149, 0.295],
  [0.153, 0.302], [0.15, 0.309], [0.154, 0.32], [0.151, 0.328], [0.153, 0.356], [0.16, 0.362], [0.156, 0.37],
  [0.149, 0.364], [0.146, 0.33],
];
/** The angle round the bucket, the height, and the depth as a share of the radius. */
// biome-ignore format: table
const dents = [[2.3, 0.17, 0.05], [5.2, 0.27, 0.03], [0.9, 0.06, 0.025]];
/** How many eggs, how far from the middle, and how high above the straw. */
// biome-ignore format: table
const eggRings = [[18, 0.124, 0.01], [12, 0.084, 0.01], [6, 0.044, 0.01], [1, 0, 0.01], [5, 0.06, 0.042]];

export function buildEggBucket(): ModelMesh {
  const mesh = new ModelMesh();
  const enamel = "#dcd8cc";
  // The floor is closed, but the profile's inner end at 0.33 is open. The straw, whose edge is at
  // about 0.343, hides it.
  addSmoothLathe(mesh, 0, 0, bucketProfile, 20, enamel, 0, firstCap, batteredShape);
  for (const x of [-0.152, 0.152]) addUvEllipsoid(mesh, [x, 0.345, 0], 0.012, 0.02, 0.016, 8, 4, enamel);
  // Dirt is strongest at the foot and gone by 0.12, with blotches anywhere. The shares add up to 1
  // at most. It runs before the handle and eggs exist, so they stay free of it.
  recolourMesh(mesh, ([x, y, z], normal, colour) => {
    const grime = 0.6 * smoothstep(0.12, 0, y) + 0.4 * smoothstep(0.55, 0.75, valueNoise3(14 * x, 14 * y, 14 * z));
    return mixRgb(colour, shadeColour("#a39377", normalShade(normal[1])), grime);
  });
  // The handle is built upright round its pivot, then laid over by 1.12 radians, about 64 degrees,
  // at the height of the ears.
  addPlaced(mesh, rotationX(-1.12), [0, 0.345, 0], () => {
    const bow = uprightArc(0, 0.18, Math.PI, 25);
    addTube(mesh, [[0.152, 0, 0], ...bow, [-0.152, 0, 0]], 0.0028, 5, "#8a8e92");
    // Points 9 to 15 are centred on the top of the bow, point 12. The grip swells from 0.008 at
    // its ends to 0.0105 in the middle.
    addTube(mesh, bow.slice(9, 16), (point) => 0.008 + 0.0025 * Math.sin((Math.PI * point) / 6), 8, "#2a2b2d");
  });
  addEggs(mesh);
  return mesh;
}

/**
 * Gives a factor on the radius: a slight oval, less a bell-shaped hollow for each dent.
 */
function batteredShape(angle: number, y: number): number {
  let factor = 1 + 0.014 * Math.cos(2 * angle + 0.4);
  for (const [at, height, depth] of dents) {
    // The arc cosine of the cosine is the shorter way round, from 0 to pi, so a dent carries on
    // across the seam. From 0.1 to 5.2 it gives about 1.18, not 5.1.
    factor -= depth * Math.exp(-((Math.acos(Math.cos(angle - at)) / 0.4) ** 2) - ((y - height) / 0.055) ** 2);
  }
  return factor;
}

function addEggs(mesh: ModelMesh): void {
  // The fixed seed gives the same eggs every time. Each egg draws in the order angle, size,
  // colour, so an extra draw would change all that follow.
  const random = parkMillerRng(5);
  // A low dome, 0.398 in the middle and 0.342 from radius 0.15 outward. The straw and the eggs
  // both use it, so the eggs follow its slope.
  const strawHeight = (radius: number) => 0.342 + 0.056 * Math.max(0, 1 - (radius / 0.15) ** 2);
  addLathe(
    mesh,
    0,
    0,
    sampleAlong(6, (t): Vec2 => [0.149 * (1 - t), strawHeight(0.149 * (1 - t))]),
    20,
    "#8f8674",
  );
  for (const [count, reach, lift] of eggRings) {
    for (let egg = 0; egg < count; egg++) {
      // The jitter is a share of the spacing between eggs, and 9 * reach turns each ring by a
      // different angle so that the eggs don't line up in spokes. The last ring, lifted 0.042,
      // forms the second layer.
      const centre = polarPoint(
        (twoPi * (egg + jitter(random, 0.08))) / count + 9 * reach,
        reach,
        strawHeight(reach) + lift,
      );
      const size = randomBetween(random, 0.0195, 0.021);
      addUvEllipsoid(mesh, centre, size, size, size, 6, 4, mixColours("#f4f0e4", "#e3d8bf", random()));
    }
  }
}
