// What is in the strongbox: a heap of silver, loose coins, and a letter.

import { lerp } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import { valueNoise3 } from "../../../core/noise";
import type { Vec3 } from "../../../core/vec";
import { vecAdd, vecAddScaled, vecNormalize } from "../../../core/vec";
import type { Vec2 } from "../../kit/frames";
import { polarPoint, rotationZ } from "../../kit/frames";
import { addRod } from "../../kit/lofted";
import { addPlaced } from "../../kit/mesh-edits";
import { sampleAlong } from "../../kit/outlines";
import { shadeColour } from "../../kit/shading";
import { jitter, parkMillerRng, randomBetween } from "../../kit/variety";
import { addHeap, slopeNormal } from "./heap";

const coinSilver = "#b6babe";
const letterSpot = { x: -0.2, z: 0.03 };
/** The x and z of each coin that stands on edge, and the way it faces. */
// biome-ignore format: table
const standingCoins = [[0.06, 0.04, 0.4], [-0.07, -0.05, 2.1], [0.16, -0.03, 1.2], [-0.02, 0.09, 2.8]];

export function addTreasure(mesh: ModelMesh): void {
  // The heap is 0.002 wider than the inside of the box on each side, so its edge is buried in the
  // walls.
  const plan = sampleAlong(10, (u) => sampleAlong(6, (v): Vec2 => [lerp(-0.24, 0.24, u), lerp(-0.14, 0.14, v)]));
  addHeap(mesh, plan, silverHeight, (x, z) => shadeColour("#6a6e73", 0.7 + 0.6 * valueNoise3(70 * x, 3, 70 * z)));

  const random = parkMillerRng(29);
  for (let coin = 0; coin < 18; coin++) {
    // Turning by the golden angle, with the square root for the distance, spreads the coins evenly
    // over the area. The distance goes from 0.17 for the first to 0.99 for the last.
    const [across, , along] = polarPoint(2.39996 * coin + 0.3, Math.sqrt((coin + 0.5) / 18), 0);
    const [x, z] = [0.225 * across, 0.125 * along];
    const facing = vecAdd(slopeNormal(silverHeight, x, z), [jitter(random, 0.25), 0, jitter(random, 0.25)]);
    const brightness = randomBetween(random, 0.75, 1.1);
    // Leaves room for the letter. The random draws come before this test, so a skipped coin
    // doesn't change the ones after it.
    if (x < letterSpot.x + 0.055 && Math.abs(z - letterSpot.z) < 0.07) continue;
    addCoin(mesh, [x, silverHeight(x, z) + 0.002, z], facing, brightness);
  }
  // The centre is only 0.008 above the silver and the radius is 0.019, so these coins are partly
  // buried.
  for (const [x, z, angle] of standingCoins)
    addCoin(mesh, [x, silverHeight(x, z) + 0.008, z], polarPoint(angle, 1, 0.3), 1);
  const { x, z } = letterSpot;
  addPlaced(mesh, rotationZ(0.4), [x, silverHeight(x, z) + 0.006, z], () => addLetter(mesh));
}

function silverHeight(x: number, z: number): number {
  // In the corners the sum passes 1; at (0.24, 0.14) it is about 1.09. Without the clamp, a
  // negative number to the power 0.8 would be NaN.
  const dome = Math.max(0, 1 - (x / 0.31) ** 2 - (z / 0.2) ** 2) ** 0.8;
  return 0.145 + 0.092 * dome + 0.008 * (valueNoise3(22 * x, 1, 22 * z) - 0.5);
}

function addCoin(mesh: ModelMesh, centre: Vec3, facing: Vec3, brightness: number): void {
  // Normalizing keeps the coin 0.0028 thick however long the facing is, since callers pass
  // unscaled sums.
  const top = vecAddScaled(centre, vecNormalize(facing), 0.0028);
  addRod(mesh, centre, top, 0.019, 12, shadeColour(coinSilver, brightness));
}

/** Folded once along z; the half toward +x stands up a little. */
function addLetter(mesh: ModelMesh): void {
  mesh.box(-0.039, 0, -0.052, 0, 0.001, 0.052, "#dccb96");
  addPlaced(mesh, rotationZ(0.2), [0, 0, 0], () => mesh.box(0, 0, -0.052, 0.039, 0.001, 0.052, "#bba872"));
  // Three lines of writing on the flat half, each with its own length.
  [0.04, 0.034, 0.01].forEach((end, line) => {
    const x = -0.009 - 0.01 * line;
    mesh.box(x - 0.001, 0.001, -0.04, x + 0.001, 0.0018, end, "#6d5a42");
  });
}
