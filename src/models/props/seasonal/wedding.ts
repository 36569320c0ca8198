// A wedding on the lawn: the arch, dressed with flowers and ribbons, and the guests' folding chairs.

import { palette, scaleRgb } from "../../../core/colour";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { vecAdd } from "../../../core/vec";
import { bothSides } from "../../kit/frames";
import { addLoftEllipsoid, addRod, addRoundedBox, addTube } from "../../kit/lofted";
import { listOf, sampleAlong } from "../../kit/outlines";
import { addBall, addRibbon, addUvEllipsoid } from "../../kit/primitives";
import { jitter, parkMillerRng, randomPick } from "../../kit/variety";

const archWhite = "#efede6";
const blossomColours = palette("#f4f1ea #f2c9cf #f4f1ea #e8a3a8 #f7e3c8");

/** Where the posts end and the bow begins. */
const springHeight = 1.95;

export function buildWeddingArch(): ModelMesh {
  const mesh = new ModelMesh();
  for (const side of bothSides) {
    addTrellis(mesh, 0.92 * side);
    addTube(
      mesh,
      sampleAlong(21, (t) => bowPoint(Math.PI * (1 - t), 0.2 * side)),
      0.035,
      8,
      archWhite,
    );
    addArchRibbon(mesh, side);
  }
  // Rods 0 and 12 would fall on the tops of the posts, so only the eleven between them are made.
  for (let rod = 1; rod < 12; rod++) {
    const angle = (Math.PI * rod) / 12;
    addRod(mesh, bowPoint(angle, -0.2), bowPoint(angle, 0.2), 0.014, 6, archWhite);
  }
  addGarland(mesh);
  return mesh;
}

/**
 * Angle 0 is the +x end, π/2 the crown at 1.95 + 0.78 = 2.73, and π the -x end. The half-width of
 * 0.92 must match the x given to `addTrellis`, or the bow would miss its posts.
 */
function bowPoint(angle: number, z: number): Vec3 {
  return [0.92 * Math.cos(angle), springHeight + 0.78 * Math.sin(angle), z];
}

function addTrellis(mesh: ModelMesh, x: number): void {
  for (const z of [-0.2, 0.2]) {
    addRoundedBox(mesh, x - 0.04, 0, z - 0.04, x + 0.04, springHeight, z + 0.04, archWhite, 0.01);
    addRoundedBox(mesh, x - 0.08, 0, z - 0.08, x + 0.08, 0.06, z + 0.08, archWhite, 0.01);
    // The outer loop runs this for both values of z, so each step gets two rods that cross in an
    // X. The last pair ends at 0.25 + 6 × 0.28 = 1.93, just below the top of the posts.
    for (let cross = 0; cross < 6; cross++) {
      const y = 0.25 + 0.28 * cross;
      addRod(mesh, [x, y, z], [x, y + 0.28, -z], 0.012, 5, archWhite);
    }
  }
  for (const y of [0.22, 1.9])
    addRoundedBox(mesh, x - 0.025, y - 0.025, -0.2, x + 0.025, y + 0.025, 0.2, archWhite, 0.01);
}

/** Over the front of the bow and down one post. */
function addGarland(mesh: ModelMesh): void {
  // The seed is fixed, so the garland is the same at each build. Every draw depends on those
  // before it: one more or one fewer changes all the leaves and flowers that follow.
  const random = parkMillerRng(21);
  // The 41 spots over the bow end to end are followed by 8 down the post at -x, from 1.95 to 0.69.
  const spots = [
    ...sampleAlong(41, (t) => bowPoint(Math.PI * (1 - t), 0.24)),
    ...listOf(8, (step): Vec3 => [-0.92, springHeight - 0.18 * step, 0.25]),
  ];
  spots.forEach((spot, index) => {
    for (let leaf = 0; leaf < 3; leaf++) {
      const centre = vecAdd(spot, [jitter(random, 0.06), jitter(random, 0.06), jitter(random, 0.04)]);
      addLoftEllipsoid(mesh, centre, 0.05, 0.03, 0.045, 7, random() < 0.5 ? "#3f6a32" : "#5a8a43");
    }
    // Of the 49 spots the 25 with an even index get a flower. It sits 0.05 in front of the spot so
    // that the leaves don't bury it.
    if (index % 2 !== 0) return;
    const colour = randomPick(random, blossomColours);
    const centre = vecAdd(spot, [jitter(random, 0.05), jitter(random, 0.05), 0.05]);
    addUvEllipsoid(mesh, centre, 0.04, 0.035, 0.035, 7, 4, colour);
    addBall(mesh, vecAdd(centre, [0, 0, 0.025]), 0.018, scaleRgb(colour, 0.86), 6);
  });
}

/** From the crown along the bow, then hanging down beside the post. */
function addArchRibbon(mesh: ModelMesh, side: number): void {
  // The 17 samples are 1/16 apart, so point 12 is at t = 0.75 and point 13 at 0.8125. That makes
  // point 13 the first on the hanging part, and the 13s below must change with the number of
  // samples.
  const points = sampleAlong(17, (t): Vec3 => {
    if (t >= 0.8) {
      const hung = (t - 0.8) / 0.2;
      return [0.95 * side, springHeight - 1.25 * hung, 0.27 + 0.04 * hung];
    }
    // This reaches a quarter turn exactly at t = 0.8, which brings the ribbon to the post's side
    // as the hanging part takes over. The second sine lets it sag by up to 0.18 halfway.
    const turn = (Math.PI / 2) * 1.25 * t;
    const y = springHeight + 0.8 * Math.cos(turn) - 0.18 * Math.sin((Math.PI * t) / 0.8);
    return [0.94 * side * Math.sin(turn), y, 0.27];
  });
  // On the bow the ribbon's width lies front to back. Where it hangs, the width turns to face the
  // front and grows from 0.2 to 0.32 at the tail.
  const across = (point: number): Vec3 => (point < 13 ? [0, 0, 1] : [1, 0, 0]);
  addRibbon(mesh, points, across, (point) => (point < 13 ? 0.18 : 0.2 + 0.04 * (point - 13)), 0.004, "#f6f3ee");
}

export function buildWeddingChair(): ModelMesh {
  const mesh = new ModelMesh();
  const paint = "#f1efe9";
  // Four slats of 0.097 with gaps of 0.004 fill the seat from -0.2 to 0.2 exactly.
  for (let slat = 0; slat < 4; slat++) {
    const x = -0.2 + 0.101 * slat;
    addRoundedBox(mesh, x, 0.445, -0.2, x + 0.097, 0.47, 0.2, paint);
  }
  for (const side of bothSides) {
    const x = 0.2 * side;
    // The front leg slants back to end inside the seat's slats. The rear one goes on up to 0.92 to
    // carry the back rest.
    addRod(mesh, [x, 0, 0.2], [0.19 * side, 0.45, 0.05], 0.015, 6, paint);
    addRod(mesh, [x, 0, -0.22], [x, 0.92, -0.2], 0.015, 6, paint);
    addRod(mesh, [x, 0.22, -0.21], [x, 0.12, 0.15], 0.011, 6, paint);
  }
  for (const y of [0.62, 0.74, 0.86]) addRoundedBox(mesh, -0.2, y - 0.03, -0.212, 0.2, y + 0.03, -0.194, paint);
  // The stretchers are placed at the z where the slanting legs are at that height: at y = 0.08 the
  // front leg is at about 0.173.
  addRod(mesh, [-0.2, 0.08, 0.17], [0.2, 0.08, 0.17], 0.01, 6, paint);
  addRod(mesh, [-0.2, 0.1, -0.21], [0.2, 0.1, -0.21], 0.01, 6, paint);
  return mesh;
}
