// The sun lounger and beach towels.
import { lerp } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { bothSides, rotationX, rotationY, type Vec2 } from "../../kit/frames";
import { noCaps } from "../../kit/loft";
import { addConeBetween, addRod, addSmoothLathe, type Profile } from "../../kit/lofted";
import { addPlaced } from "../../kit/mesh-edits";
import { sampleAlong } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addAxisCylinder } from "../../kit/primitives";
import { jitter, parkMillerRng } from "../../kit/variety";
import { clothWhite, darkWood, steel, wood } from "./materials";
import { addBevelBox, addCord, addSlat, addSmoothGrid } from "./shapes";

/**
 * Builds a sun lounger and three varieties of towel. The lounger's sloping parts are made flat
 * along +z and then laid between two points by one helper, which works out their length and angle.
 * The towel's cloth and its fringe read the same height formula, so the threads start on the
 * cloth. Its random numbers come from a seed made of the variety, which makes a variety the same
 * each time it is built.
 */
const { tinted } = modelParts;

/** Two cells long, with its raised back at +z. */
export function buildLounger(): ModelMesh {
  const mesh = new ModelMesh();
  for (const side of bothSides) {
    const x = 0.3 * side;
    addRod(mesh, [x, 0.3, -0.42], [x, 0.3, 1.42], 0.022, 6, wood);
    // The rail of the raised back and the prop beneath it each step a little inward from the side
    // rail, from 0.3 to 0.291 and 0.282. The prop's top, 0.573 at z = 1.16, comes just under this
    // rail, whose axis is at about 0.595 there.
    addRod(mesh, [0.291 * side, 0.32, 0.82], [0.291 * side, 0.74, 1.34], 0.02, 6, wood);
    addRod(mesh, [0.282 * side, 0.33, 1.24], [0.282 * side, 0.573, 1.16], 0.013, 6, darkWood);
    // biome-ignore format: table
    for (const [y, z] of [[0, -0.36], [0, 0.77], [0.07, 1.35]]) {
      // The first two pairs of legs reach the floor. The third stops at 0.07, the height of the
      // wheels' centre, because the wheels carry that end.
      addConeBetween(mesh, [x, y, z], [x, 0.3, z], 0.022, 0.02, 6, darkWood);
    }
    // With a radius of 0.068 around a centre at 0.07, the wheel clears the floor by 0.002.
    addAxisCylinder(mesh, "x", [0.07, 1.35], 0.308 * side, 0.34 * side, 0.068, 12, steel);
  }
  for (let slat = 0; slat < 11; slat++) {
    // Eleven slats from -0.38 to 0.8, each 0.06 wide with nearly as wide a gap. The back takes
    // over at 0.82.
    const z = -0.38 + 0.118 * slat;
    addSlat(mesh, -0.32, 0.32, 0.312, 0.33, z - 0.03, z + 0.03, wood);
  }
  // Both points are (z, y), not (x, y). This slope is about 0.744 long, so the six slats lie 0.124
  // apart, with half that distance left at either end.
  layAlong(mesh, [0.82, 0.32], [1.42, 0.76], (length) => {
    for (let slat = 0; slat < 6; slat++) {
      const z = (length * (slat + 0.5)) / 6;
      addSlat(mesh, -0.32, 0.32, 0, 0.018, z - 0.035, z + 0.035, wood);
    }
  });
  // Takes the size first and returns the function that `layAlong` calls with the length it has
  // measured. The seat's cushion lies level, so its length is simply 0.84 + 0.4 = 1.24.
  const cushion = (thickness: number, radius: number) => (length: number) =>
    addBevelBox(mesh, [-0.285, 0, 0], [0.285, thickness, length], radius, clothWhite, tinted);
  layAlong(mesh, [-0.4, 0.33], [0.84, 0.33], cushion(0.075, 0.034));
  layAlong(mesh, [0.88, 0.35], [1.38, 0.78], cushion(0.07, 0.032));
  return mesh;
}

/** Builds a strip along +z and lays it on the line between two (z, y) points. */
function layAlong(mesh: ModelMesh, [z0, y0]: Vec2, [z1, y1]: Vec2, build: (length: number) => void): void {
  // The angle is negated because a positive turn about x would lower the +z end. The strip's start
  // stays at (z0, y0) and its far end lands on (z1, y1).
  addPlaced(mesh, rotationX(-Math.atan2(y1 - y0, z1 - z0)), [0, y0, z0], () => build(Math.hypot(z1 - z0, y1 - y0)));
}

/** Rumpled, with one corner turned up. Variety 1 has a bag and a mat, 2 a hat and a book. */
export function buildTowel(variety: number): ModelMesh {
  const mesh = new ModelMesh();
  const random = parkMillerRng(17 + variety);
  // Two overlapping ripples that rise no higher than 0.032. The skipping of threads below counts
  // on that limit.
  const heightAt = (x: number, z: number) =>
    0.012 + 0.012 * Math.sin(9 * x + variety) * Math.sin(5 * z + 1) + 0.008 * Math.sin(17 * x + 13 * z);
  const sheet = (u: number, v: number): Vec3 => {
    const x = lerp(-0.42, 0.42, u);
    const z = lerp(-0.86, 0.86, v);
    // The lift needs both factors above zero, so only the corner beyond u = 0.78 and v = 0.82
    // rises. At its tip it adds 4 * 0.22 * 0.18, about 0.158.
    return [x, heightAt(x, z) + 4 * Math.max(0, u - 0.78) * Math.max(0, v - 0.82), z];
  };
  addSmoothGrid(mesh, sheet, 10, 18, clothWhite, modelParts.tintedSheet, true);
  for (const end of bothSides) {
    for (let thread = 0; thread < 11; thread++) {
      const x = -0.4 + 0.08 * thread;
      const y = heightAt(x, 0.85 * end);
      // x = 0.235 is where u reaches 0.78, the start of the turned-up corner. Move both together.
      const turnedUp = end > 0 && x > 0.235;
      // Leaves out threads where the cloth has lifted, since they would otherwise run from the
      // floor under a raised edge. A thread elsewhere is at most 0.032 high and passes; one in the
      // corner is dropped as soon as its ripple is above zero.
      if (y + (turnedUp ? 0.05 : 0) > 0.05) continue;
      const tip: Vec3 = [x + jitter(random, 0.006), 0.004, 0.895 * end];
      addConeBetween(mesh, [x, y, 0.85 * end], tip, 0.005, 0.004, 3, clothWhite, tinted, noCaps);
    }
  }
  if (variety === 1) addBagAndMat(mesh);
  if (variety === 2) addHatAndBook(mesh);
  return mesh;
}

function addBagAndMat(mesh: ModelMesh): void {
  addBevelBox(mesh, [-0.18, 0, -0.1], [0.18, 0.32, 0.1], 0.05, "#d8ccae");
  for (const side of bothSides) {
    // Half an ellipse from one side of the bag to the other, 0.43 high at the middle. Its ends are
    // at 0.3, just below the bag's top at 0.32, so no gap shows.
    const handle = sampleAlong(
      7,
      (t): Vec3 => [0.09 * Math.cos(Math.PI * t), 0.3 + 0.13 * Math.sin(Math.PI * t), 0.06 * side],
    );
    addCord(mesh, handle, 0.008, 4, "#7a5a3a");
  }
  addPlaced(mesh, rotationY(0.3), [0.55, 0, -0.45], () => {
    addAxisCylinder(mesh, "x", [0.07, 0], -0.3, 0.3, 0.07, 12, clothWhite, tinted);
  });
}

function addHatAndBook(mesh: ModelMesh): void {
  // biome-ignore format: table
  const hat: Profile = [[0.2, 0.012], [0.19, 0.022], [0.1, 0.03], [0.09, 0.1], [0.06, 0.12], [0.001, 0.125]];
  // The last argument scales the radius by up to 2 percent in seven waves, so the straw is not
  // perfectly round. The band that follows stands about 0.003 outside the crown, enough to clear
  // those waves.
  addSmoothLathe(mesh, 0.22, 0.45, hat, 16, "#d9bf7a", 0, noCaps, (angle) => 1 + 0.02 * Math.sin(7 * angle));
  // biome-ignore format: table
  addSmoothLathe(mesh, 0.22, 0.45, [[0.102, 0.04], [0.099, 0.06]], 16, "#6a3a2a");
  addPlaced(mesh, rotationY(0.5), [-0.18, 0, -0.35], () => {
    addBevelBox(mesh, [-0.07, 0.012, -0.1], [0.07, 0.04, 0.1], 0.006, "#3f5a78");
  });
}
