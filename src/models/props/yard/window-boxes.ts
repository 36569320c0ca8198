// A box under a window, on the wall at z = -0.5: with flowers, or with evergreens and berries for the cold months.

import { lerp, twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { vecAdd } from "../../../core/vec";
import { bothSides, polarPoint } from "../../kit/frames";
import { addLoftEllipsoid, addRod, addTube } from "../../kit/lofted";
import { sampleAlong } from "../../kit/outlines";
import { addBall, addUvEllipsoid } from "../../kit/primitives";
import { shadeColour } from "../../kit/shading";
import { parkMillerRng } from "../../kit/variety";
import { addFlatLeaf, addRoundedSlab, blackIron, noiseShade } from "./kit";

/**
 * Each call draws the next number from the box's one seeded stream, so adding, dropping or moving
 * a draw changes what follows it.
 */
type Between = (low: number, high: number) => number;

const bloomColours = ["#b5473b", "#c77984", "#e6dfd2", "#b5473b", "#c77984"];

/**
 * Builds the wood first, then the soil, then the planting, of which the two kinds share nothing
 * but the random stream.
 */
export function buildWindowBox(flowers: boolean): ModelMesh {
  const mesh = new ModelMesh();
  const wood = flowers ? "#7b5b40" : "#6d5139";
  addRoundedSlab(mesh, [-0.46, 0.46], [-0.49, -0.28], "y", [0.76, 0.945], wood);
  // The rim is a frame, so that the soil shows.
  const rim = shadeColour(wood, 1.08);
  for (const z of [-0.5, -0.3]) addRoundedSlab(mesh, [-0.48, 0.48], [z, z + 0.035], "y", [0.94, 0.965], rim);
  for (const x of [-0.48, 0.43]) addRoundedSlab(mesh, [x, x + 0.05], [-0.465, -0.3], "y", [0.94, 0.965], rim, 0.002);
  // At this point the mesh holds just the box and its rim; brackets, soil and plants come later.
  noiseShade(mesh, 1.1);
  for (const x of [-0.3, 0.3])
    addTube(
      mesh,
      [
        [x, 0.62, -0.495],
        [x, 0.68, -0.37],
        [x, 0.765, -0.29],
      ],
      0.007,
      4,
      blackIron,
    );
  // The soil's top at 0.95 lies above the box's at 0.945 and below the rim's at 0.965, so it shows
  // within the frame.
  addRoundedSlab(mesh, [-0.43, 0.43], [-0.47, -0.3], "y", [0.93, 0.95], "#3e2e22");

  // A fixed seed for each kind makes the box come out the same at every build.
  const random = parkMillerRng(flowers ? 11 : 23);
  const between: Between = (low, high) => lerp(low, high, random());
  if (!flowers) {
    addEvergreens(mesh, between);
    return mesh;
  }
  // Plants stand at x = -0.34 to 0.34 in steps of 0.17. Vines are spaced a little wider, from
  // -0.38 to 0.38, and shifted by up to 0.03.
  for (const [index, colour] of bloomColours.entries()) {
    addBloomingPlant(mesh, -0.34 + 0.17 * index, between(-0.415, -0.365), colour, between);
    addVine(mesh, -0.38 + 0.19 * index + between(-0.03, 0.03), between(0.1, 0.2));
  }
  return mesh;
}

function addBloomingPlant(mesh: ModelMesh, x: number, z: number, colour: string, between: Between): void {
  for (let leaf = 0; leaf < 6; leaf++) {
    // Leaves are a sixth of a turn apart and stray by less than half of that: the first lies
    // within 0 to 30 degrees, the second within 60 to 90, so their order holds.
    const angle = (twoPi * (leaf + between(0, 0.5))) / 6;
    const centre: Vec3 = [x + 0.06 * Math.cos(angle), between(0.975, 1.015), z + 0.05 * Math.sin(angle)];
    addFlatLeaf(mesh, centre, angle, 0.25, 0.09, 0.08, shadeColour("#4c7638", between(0.9, 1.1)));
  }
  for (const side of bothSides) {
    const head: Vec3 = [x + side * between(0.02, 0.045), between(1.09, 1.14), z + between(-0.02, 0.04)];
    addRod(mesh, [x, 0.97, z], head, 0.003, 4, "#557a3c");
    for (let floret = 0; floret < 11; floret++) {
      // The square root spreads the florets evenly over the head's area, from 0 at the centre to
      // 0.04 for the last.
      const out = 0.04 * Math.sqrt(floret / 10);
      // Turning by 2.4 radians, about the golden angle, keeps florets from lining up in spokes.
      // The last argument falls from 0.02 in the middle to -0.0056 at the edge, which domes the
      // head.
      const centre = vecAdd(head, polarPoint(floret * 2.4 + between(0, 0.6), out, 0.02 - 16 * out * out));
      addUvEllipsoid(mesh, centre, 0.013, 0.011, 0.013, 6, 3, shadeColour(colour, between(0.9, 1.08)));
    }
  }
}

function addVine(mesh: ModelMesh, x: number, hang: number): void {
  // Hangs at z = -0.25, clear of the rim's outer edge at -0.265. With a hang of 0.15 the heights
  // are 0.915, 0.865 and 0.815.
  const hanging = [1, 2, 3].map((step): Vec3 => [x + 0.008 * (step % 2), 0.965 - (hang * step) / 3, -0.25]);
  addTube(mesh, [[x, 0.96, -0.33], [x, 0.98, -0.27], ...hanging], 0.003, 4, "#4b6a34");
  for (const point of hanging) {
    for (const side of bothSides)
      addFlatLeaf(mesh, vecAdd(point, [0.02 * side, 0, 0.008]), 0.5 * side - Math.PI / 2, 1.2, 0.05, 0.04, "#5d8243");
  }
}

function addEvergreens(mesh: ModelMesh, between: Between): void {
  for (let stem = 0; stem < 11; stem++) {
    const forward = stem % 3 === 0;
    // Stems 0, 3, 6 and 9 lean forward over the box's front; of the others, odd ones go to +x and
    // even ones to -x.
    const angle = forward ? Math.PI / 2 + between(-0.3, 0.3) : (stem % 2 ? 0 : Math.PI) + between(-0.35, 0.35);
    const length = between(0.22, 0.32);
    const droop = forward ? 0.048 : 0.03;
    // Rises, arches over and droops towards the tip: a sideways stem starts at 0.96 and ends near
    // 0.971, a forward one near 0.953.
    const pointAt = (t: number): Vec3 => [
      -0.4 + 0.08 * stem + Math.cos(angle) * length * t,
      0.96 + 0.09 * Math.sin(Math.PI * t * 0.85) - droop * t ** 3,
      -0.42 + Math.sin(angle) * length * t,
    ];
    addTube(mesh, sampleAlong(6, pointAt), 0.0035, 4, "#4d3a2a");
    for (const t of sampleAlong(10, (share) => share)) {
      for (const turn of [-0.9, 0, 0.9]) {
        const centre = vecAdd(pointAt(t), [0.02 * Math.cos(angle + turn), 0.004, 0.02 * Math.sin(angle + turn)]);
        const colour = shadeColour("#2d4c35", between(0.85, 1.15));
        addFlatLeaf(mesh, centre, angle + turn, between(-0.1, 0.5), lerp(0.075, 0.039, t), 0.026, colour);
      }
    }
  }
  for (let berry = 0; berry < 9; berry++) {
    addBall(
      mesh,
      [-0.38 + 0.095 * berry + between(-0.03, 0.03), between(1.04, 1.065), between(-0.43, -0.34)],
      0.014,
      "#9a2b25",
      6,
    );
  }
  for (const x of [-0.25, 0, 0.25]) {
    addLoftEllipsoid(
      mesh,
      [x, 0.99, -0.33],
      0.026,
      0.04,
      0.026,
      12,
      "#7a5536",
      0,
      (angle) => 1 + 0.12 * Math.sin(8 * angle),
    );
  }
}
