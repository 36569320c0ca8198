// Racks of skis and of fishing rods, a cell at a time. `ends` names the end posts; `variety` (0 or 1) changes the
// stock.
import { lerp, smoothstep } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { bothSides, matMul3, rotationX, rotationZ } from "../../kit/frames";
import { loftRings } from "../../kit/loft";
import { addConeBetween, addRod } from "../../kit/lofted";
import { addPlaced } from "../../kit/mesh-edits";
import { sampleAlong } from "../../kit/outlines";
import { addAxisCylinder, addBall } from "../../kit/primitives";
import { shadeColour } from "../../kit/shading";
import { jitter, parkMillerRng } from "../../kit/variety";
import { cork, paleWood } from "./materials";
import { sidesOfEnds } from "./shapes";

/**
 * The x of three pairs of skis or three rods within a cell that runs from -0.5 to 0.5; both racks
 * add jitter to these places.
 */
const itemPlaces = [-0.32, 0, 0.32];
const skiColours = ["#6b4a36", "#3f4a58", "#8a4034", "#d6ccb4", "#34433a", "#7a6c4c"];

export function buildSkiRack(ends: number, variety: number): ModelMesh {
  const mesh = new ModelMesh();
  // The seed depends on the arguments alone, so the same ends and variety give the same rack. The
  // draws below are taken in a fixed order, and one more in between would change those after it.
  const random = parkMillerRng(31 + ends + 7 * variety);
  addRod(mesh, [-0.5, 1.12, -0.12], [0.5, 1.12, -0.12], 0.045, 8, paleWood);
  mesh.box(-0.5, 0, 0.36, 0.5, 0.09, 0.42, shadeColour(paleWood, 0.9));
  for (const side of sidesOfEnds(ends)) {
    const x = 0.46 * side;
    addRod(mesh, [x, 0, -0.12], [x, 1.2, -0.12], 0.06, 8, paleWood);
    addBall(mesh, [x, 1.22, -0.12], 0.062, paleWood);
    mesh.box(x - 0.04, 0, -0.42, x + 0.04, 0.08, 0.36, paleWood);
  }
  itemPlaces.forEach((place, pair) => {
    const x = place + jitter(random, 0.03);
    const lean = rotationX(-0.34 + jitter(random, 0.02));
    // The three pairs take neighbouring colours in the list: ends 1 with variety 1 gives 5, 0 and
    // 1. Changing the variety moves the start by 3, half the list, so the two varieties of a rack
    // share no colour.
    const colour = skiColours[(pair + 2 * ends + 3 * variety) % skiColours.length];
    for (const side of bothSides) {
      // The tails stand apart and the tips come together; one ski lies a little in front of the other.
      const tail: Vec3 = [x + 0.1 * side, 0, 0.3 + 0.009 * side];
      // The roll has to match the tail's offset: over 1.62 of length it carries the tip 1.62 *
      // sin(0.063), about 0.1, back toward x.
      addPlaced(mesh, matMul3(lean, rotationZ(0.063 * side)), tail, () => addSki(mesh, colour));
    }
  });
  return mesh;
}

/** Upright on its tail, with its top side toward +z. */
function addSki(mesh: ModelMesh, colour: string): void {
  const rings = sampleAlong(15, (t): Vec3[] => {
    const y = 1.62 * t;
    // The tip curls forward by up to 0.08 over the last 16%: 0.02 at t = 0.92. The clamp comes
    // before the square, or the tail would be thrown forward too.
    const z = 0.08 * Math.max(0, (t - 0.84) / 0.16) ** 2 + 0.015 * Math.max(0, 1 - t / 0.05);
    const half = lerp(0.034, 0.026, smoothstep(0.84, 1, t));
    // biome-ignore format: table
    return [[-half, y, z], [half, y, z], [half, y, z + 0.016], [-half, y, z + 0.016]];
  });
  loftRings(mesh, rings, colour);
  mesh.box(-0.026, 0.6, 0.016, 0.026, 0.84, 0.05, "#2a2a2c");
}

export function buildRodRack(ends: number, variety: number): ModelMesh {
  const mesh = new ModelMesh();
  const random = parkMillerRng(57 + ends + 11 * variety);
  const wood = "#7e6246";
  mesh.box(-0.5, 0, -0.18, 0.5, 0.3, 0.12, wood);
  addRod(mesh, [-0.5, 1, -0.1], [0.5, 1, -0.1], 0.025, 6, wood);
  for (const side of sidesOfEnds(ends))
    addRod(mesh, [0.46 * side, 0.28, -0.1], [0.46 * side, 1.06, -0.1], 0.03, 6, wood);
  itemPlaces.forEach((place, rod) => {
    const x = place + jitter(random, 0.03);
    const height = 1.9 + 0.8 * random();
    const tip: Vec3 = [x + jitter(random, 0.12), height, -0.1 + jitter(random, 0.1)];
    addRod(mesh, [x, 0.3, -0.03], [x, 0.62, -0.05], 0.016, 6, cork);
    addConeBetween(mesh, [x, 0.62, -0.05], tip, 0.011, 0.003, 5, rod === 1 ? "#3a4a3a" : "#4a3a2e");
    // The reel is centred at z 0.01 so that its back just meets the front of the cork grip.
    addAxisCylinder(mesh, "x", [0.5, 0.01], x - 0.02, x + 0.02, 0.038, 10, rod === 2 ? "#8a8c8e" : "#3a3c3e");
  });
  return mesh;
}
