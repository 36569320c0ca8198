// What stands by shops and lookouts: the ice-cream sign, the bait cooler, the fuel pump and the coin telescope.
import { lerp, twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { valueNoise3 } from "../../../core/noise";
import type { Vec3 } from "../../../core/vec";
import { bothSides, polarPoint, rotationX } from "../../kit/frames";
import { lastCap, noCaps } from "../../kit/loft";
import { addConeBetween, addLoftEllipsoid, addRod, addSmoothLathe, type Profile } from "../../kit/lofted";
import { addPlaced, recolourMesh } from "../../kit/mesh-edits";
import { sampleAlong } from "../../kit/outlines";
import { addAxisCylinder, addBall, addCornerBox } from "../../kit/primitives";
import { type Colour, mixColours, normalShade, shadeColour } from "../../kit/shading";
import { darkMetal, lightSteel, steel } from "./materials";
import { addBevelBox, addCord, addTorusBand } from "./shapes";

/**
 * Each scoop is flattened to 0.72 of its radius in height, and the spacing allows for it. The
 * first reaches down to about 2.7, inside the cone's mouth at 3.02, and each later one sinks into
 * the scoop below.
 */
const scoops = [
  { radius: 0.86, y: 3.32, colour: "#ecdcb8" },
  { radius: 0.74, y: 3.98, colour: "#d39a8e" },
  { radius: 0.6, y: 4.55, colour: "#a9c6a2" },
];

export function buildConeSign(): ModelMesh {
  const mesh = new ModelMesh();
  const waffle = "#c89a5c";
  // This repeats the straight part of the lathe profile, from radius 0.12 at y 0.7 to 0.8 at y 3.
  // Change both together, or the strips and the collar will leave the cone's surface.
  const coneRadius = (y: number) => lerp(0.12, 0.8, (y - 0.7) / 2.3);
  // biome-ignore format: table
  addSmoothLathe(mesh, 0, 0, [[0.001, 0.45], [0.12, 0.7], [0.8, 3], [0.83, 3.02]], 24, waffle);
  for (let strip = 0; strip < 12; strip++) {
    // Twelve strips wind each way and cross into a lattice. From y 0.65 to 2.98 a strip turns 1.6
    // * 2.33, about 3.7 radians. Its open upper end is hidden in the rim ring, which is centred at
    // y 3.02 with a tube of 0.06.
    for (const way of bothSides) {
      const heights = sampleAlong(17, (t) => lerp(0.65, 2.98, t));
      addCord(
        mesh,
        heights.map((y) => polarPoint((twoPi * strip) / 12 + 1.6 * way * y, coneRadius(y), y)),
        0.016,
        4,
        "#a47642",
      );
    }
  }
  addLevelRing(mesh, 3.02, 0.82, 0.06, waffle);
  for (const { radius, y, colour } of scoops) {
    addLoftEllipsoid(
      mesh,
      [0, y, 0],
      radius,
      0.72 * radius,
      radius,
      20,
      colour,
      0,
      (angle) => 1 + 0.025 * Math.sin(5 * angle + y),
    );
    // biome-ignore format: table
    const drips: Profile = [[0.8, -0.36], [1.02, -0.32], [1.05, -0.24], [0.94, -0.16]];
    // The skirt scales with its scoop: for radius 0.86 the widest point is 1.05 * 0.86, about 0.9,
    // at y 3.11, just over the rim. Before the ripples are added, both ends of the profile lie
    // inside the scoop, so the lathe needs no caps.
    const ring = drips.map(([reach, height]) => [reach * radius, y + height * radius] as const);
    addSmoothLathe(
      mesh,
      0,
      0,
      ring,
      28,
      shadeColour(colour, 0.94),
      0,
      noCaps,
      (angle) => 1 + 0.04 * Math.sin(7 * angle),
    );
  }
  addBall(mesh, [0, 5.08, 0], 0.16, "#8e2a2a", 12);
  // biome-ignore format: table
  addCord(mesh, [[0, 5.22, 0], [0.03, 5.38, 0], [0.12, 5.5, 0]], 0.014, 4, "#5a6a32");

  addRod(mesh, [0, 0, 0], [0, 0.6, 0], 0.06, 10, steel);
  // biome-ignore format: table
  addSmoothLathe(mesh, 0, 0, [[0.32, 0], [0.32, 0.04], [0.12, 0.08], [0.06, 0.16]], 16, steel);
  // The cone's radius here is about 0.37, so the ring is centred at 0.40 and its tube of 0.025
  // just clears the wall. The struts end at the same radius and height, inside the ring.
  const collar = coneRadius(1.55) + 0.03;
  addLevelRing(mesh, 1.55, collar, 0.025, steel);
  for (let strut = 0; strut < 3; strut++) {
    const angle = (twoPi * strut) / 3;
    addRod(mesh, polarPoint(angle, 0.05, 0.2), polarPoint(angle, collar, 1.55), 0.02, 6, steel);
  }
  return mesh;
}

/**
 * The torus is built upright about the origin, laid flat by a quarter turn and then raised. The
 * height belongs in the placement, because a y given to the torus itself would be turned into z.
 */
function addLevelRing(mesh: ModelMesh, y: number, radius: number, tube: number, colour: Colour): void {
  addPlaced(mesh, rotationX(Math.PI / 2), [0, y, 0], () =>
    addTorusBand(mesh, [0, 0, 0], radius, tube, 0, twoPi, 24, 6, colour),
  );
}

export function buildBaitCooler(): ModelMesh {
  const mesh = new ModelMesh();
  const paint = "#e6e4dc";
  const trim = "#5a5e62";
  addBevelBox(mesh, [-0.48, 0.06, -0.3], [0.48, 0.84, 0.3], 0.035, paint);
  addBevelBox(mesh, [-0.5, 0.84, -0.32], [0.5, 0.92, 0.32], 0.03, shadeColour(paint, 0.97));
  mesh.box(-0.16, 0.8, 0.31, 0.16, 0.85, 0.35, trim);
  mesh.box(-0.44, 0.12, 0.295, 0.44, 0.2, 0.305, trim);
  for (const x of [-0.42, 0.42]) {
    for (const z of [-0.24, 0.24]) addAxisCylinder(mesh, "y", [x, z], 0, 0.07, 0.035, 8, darkMetal);
  }
  // The dirt is painted over the finished mesh, so this has to follow the last part added. The red
  // channel separates the pale paint from the dark trim, which keeps its colour.
  return recolourMesh(mesh, ([x, y, z], normal, colour) => {
    const isLowPaint = y < 0.3 && colour[0] > 0.45;
    if (!isLowPaint) return colour;
    // Noise under 0.45 leaves the paint bare, which makes patches, and the height factor fades
    // them to nothing at y 0.3. Noise of 0.7 at y 0.12 gives 0.25 * 0.6 * 1.6 = 0.24 of brown.
    const grime = Math.max(0, valueNoise3(9 * x, 9 * y, 9 * z) - 0.45) * (1 - y / 0.3) * 1.6;
    return mixColours(colour, shadeColour("#8a6448", normalShade(normal[1])), grime);
  });
}

/** It has a face toward +z and one toward -z, and a hose on each side. */
export function buildFuelPump(): ModelMesh {
  const mesh = new ModelMesh();
  const red = "#a8443a";
  addBevelBox(mesh, [-0.5, -0.02, -0.42], [0.5, 0.14, 0.42], 0.025, "#a9a69e");
  addBevelBox(mesh, [-0.34, 0.14, -0.24], [0.34, 1, 0.24], 0.025, red);
  addBevelBox(mesh, [-0.35, 1, -0.25], [0.35, 1.7, 0.25], 0.025, "#e8e4da");
  addBevelBox(mesh, [-0.37, 1.68, -0.27], [0.37, 1.8, 0.27], 0.035, red);
  for (const side of bothSides) {
    // With side -1 the z values come in falling order, -0.245 and then -0.256, so the corners
    // can't be assumed to run from low to high. The inner face lies within the wall at 0.25 and
    // the outer one stands 0.006 proud.
    addCornerBox(mesh, [-0.22, 1.28, 0.245 * side], [0.22, 1.52, 0.256 * side], "#25292c");
    addCornerBox(mesh, [-0.25, 0.6, 0.235 * side], [0.25, 0.9, 0.248 * side], shadeColour(red, 0.88));
    addCornerBox(mesh, [0.33 * side, 0.98, -0.08], [0.38 * side, 1.12, 0.08], "#3a3c3e");
    addRod(mesh, [0.39 * side, 1.1, 0], [0.42 * side, 0.98, 0.04], 0.025, 6, "#2a2c2e");
    // biome-ignore format: table
    const hose: Vec3[] = [[0.34, 1.6, 0.1], [0.41, 1.3, 0.15], [0.43, 0.7, 0.12], [0.42, 0.95, 0.05], [0.4, 1, 0.03]];
    // The hose starts inside the pump's head, hangs to y 0.7 and climbs back into the nozzle, so
    // both open ends of the cord are buried.
    addCord(
      mesh,
      hose.map(([x, y, z]): Vec3 => [x * side, y, z]),
      0.018,
      6,
      "#1e1f20",
    );
  }
  return mesh;
}

/** Its lenses look toward +z and a little down. */
export function buildTelescope(): ModelMesh {
  const mesh = new ModelMesh();
  const paint = "#4f6a58";
  // biome-ignore format: table
  addSmoothLathe(mesh, 0, 0, [[0.2, 0], [0.2, 0.03], [0.07, 0.06], [0.055, 0.1]], 14, paint, 0, lastCap);
  addConeBetween(mesh, [0, 0.08, 0], [0, 1.05, 0], 0.05, 0.045, 10, paint);
  addAxisCylinder(mesh, "y", [0, 0], 1.03, 1.1, 0.07, 10, paint);
  // The head is modelled level about its own pivot, then tipped by 0.12 radians, about 7 degrees,
  // and raised to 1.2. Its underside then sinks slightly into the collar, which ends at 1.1.
  addPlaced(mesh, rotationX(0.12), [0, 1.2, 0], () => {
    addBevelBox(mesh, [-0.17, -0.11, -0.16], [0.17, 0.11, 0.12], 0.06, paint);
    addBevelBox(mesh, [-0.18, 0.08, -0.25], [0.18, 0.12, -0.15], 0.012, paint);
    mesh.box(-0.04, -0.03, 0.08, 0.04, 0.03, 0.125, lightSteel);
    addAxisCylinder(mesh, "x", [0, 0], -0.2, 0.2, 0.03, 8, paint);
    for (const side of bothSides) {
      addAxisCylinder(mesh, "z", [0.08 * side, 0], 0.1, 0.22, 0.055, 12, paint);
      // The glass is narrower than the barrel, 0.045 against 0.055, which leaves a rim of paint
      // around it.
      addAxisCylinder(mesh, "z", [0.08 * side, 0], 0.22, 0.224, 0.045, 12, "#3a5a6a");
      addAxisCylinder(mesh, "z", [0.065 * side, 0], -0.22, -0.16, 0.025, 8, "#2a2c2e");
      addRod(mesh, [0.15 * side, 0, -0.14], [0.26 * side, -0.02, -0.26], 0.014, 6, paint);
    }
  });
  return mesh;
}
