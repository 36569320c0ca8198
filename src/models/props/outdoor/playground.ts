// Swings and spring riders.
import { lerp, twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import { bothSides, polarPoint, rotationX } from "../../kit/frames";
import { lastCap } from "../../kit/loft";
import { addAxisPrism, addConeBetween, addLoftEllipsoid, addRod, addSmoothLathe } from "../../kit/lofted";
import { addPlaced } from "../../kit/mesh-edits";
import { type Outline, sampleAlong } from "../../kit/outlines";
import { modelParts } from "../../kit/parts";
import { addBall, addUvEllipsoid } from "../../kit/primitives";
import { clothWhite, darkMetal, paleWood, rope, steel } from "./materials";
import { addBevelBox, addCord, addTorusBand, sidesOfEnds } from "./shapes";

/**
 * Marks the parts of a rider that take the tint; eyes, bill and bars are added without it.
 */
const { tinted } = modelParts;
const beamHeight = 2.25;
/**
 * At rest this puts the middle of the seat at 2.25 - 1.75 = 0.5.
 */
const ropeLength = 1.75;

/** One cell of a swing set. `ends` names the A-frames; the seat hangs `hang` radians toward +z. */
export function buildSwing(ends: number, hang: number): ModelMesh {
  const mesh = new ModelMesh();
  addRod(mesh, [-0.5, beamHeight, 0], [0.5, beamHeight, 0], 0.065, 8, paleWood);
  for (const side of sidesOfEnds(ends)) {
    for (const z of [-0.85, 0.85]) addRod(mesh, [0.46 * side, beamHeight, 0], [0.58 * side, 0, z], 0.06, 8, paleWood);
    // The legs splay from 0.46 at the beam to 0.58 at the ground. At a height of 0.9 they are 0.6
    // of the way down, at x = 0.532 and z = 0.51, so the bar ends inside them. Moving a leg means
    // working these out again.
    addRod(mesh, [0.532 * side, 0.9, -0.5], [0.532 * side, 0.9, 0.5], 0.04, 6, paleWood);
  }
  // Inside the callback y = 0 is the beam's axis, so ropes and seat turn about the beam. The minus
  // sign swings them toward +z: a hang of 0.3 puts the seat near z = 0.52 and y = 0.58.
  addPlaced(mesh, rotationX(-hang), [0, beamHeight, 0], () => {
    for (const x of [-0.21, 0.21]) {
      addTorusBand(mesh, [x, -0.07, 0], 0.03, 0.007, 0, twoPi, 8, 4, darkMetal);
      // biome-ignore format: table
      addCord(mesh, [[x, 0, 0], [x, -ropeLength, 0]], 0.011, 5, rope);
    }
    addBevelBox(mesh, [-0.25, -ropeLength - 0.0225, -0.09], [0.25, -ropeLength + 0.0225, 0.09], 0.012, "#6f5236");
  });
  return mesh;
}

export function buildSpringRider(animal: "fish" | "duck"): ModelMesh {
  const mesh = new ModelMesh();
  // biome-ignore format: table
  addSmoothLathe(mesh, 0, 0, [[0.2, 0], [0.2, 0.025], [0.12, 0.05]], 14, steel, 0, lastCap);
  // Six turns in 60 steps make ten segments a turn. The turns rise 0.067 each and the cord is
  // 0.044 thick, which leaves a gap between the coils.
  addCord(
    mesh,
    sampleAlong(61, (t) => polarPoint(6 * twoPi * t, 0.09, lerp(0.06, 0.46, t))),
    0.022,
    5,
    "#3a4a5a",
  );
  if (animal === "fish") addFish(mesh);
  else addDuck(mesh);
  // The height follows the animal so that the bar passes through the fish's back or the duck's
  // head instead of floating clear.
  const barY = animal === "fish" ? 0.76 : 0.92;
  addRod(mesh, [-0.2, barY, 0.12], [0.2, barY, 0.12], 0.012, 6, steel);
  for (const side of bothSides) addRod(mesh, [0.14 * side, barY, 0.12], [0.23 * side, barY, 0.12], 0.019, 6, darkMetal);
  addRod(mesh, [-0.24, 0.52, 0.08], [0.24, 0.52, 0.08], 0.015, 6, steel);
  return mesh;
}

/**
 * Fin outlines are pairs of z and y. Their inner corners lie within the body, which hides the
 * joints, and the eyes are centred almost on its surface so that about half of each shows.
 */
function addFish(mesh: ModelMesh): void {
  const wobble = (angle: number) => 1 + 0.03 * Math.sin(2 * angle);
  addLoftEllipsoid(mesh, [0, 0.62, 0], 0.15, 0.17, 0.34, 16, clothWhite, tinted, wobble);
  // biome-ignore format: table
  const tailFin: Outline = [[-0.28, 0.62], [-0.5, 0.8], [-0.44, 0.62], [-0.5, 0.46]];
  // biome-ignore format: table
  const dorsalFin: Outline = [[-0.24, 0.72], [-0.06, 0.77], [-0.22, 0.88]];
  for (const fin of [tailFin, dorsalFin]) addAxisPrism(mesh, fin, "x", -0.016, 0.016, clothWhite, tinted);
  for (const side of bothSides) addBall(mesh, [0.105 * side, 0.67, 0.22], 0.022, darkMetal);
}

/**
 * Closed shapes pushed into one another: the neck starts inside the body and ends inside the head,
 * and the tail and bill have their roots buried too. Moving one part alone can open a gap.
 */
function addDuck(mesh: ModelMesh): void {
  addUvEllipsoid(mesh, [0, 0.62, -0.04], 0.17, 0.15, 0.27, 14, 8, clothWhite, tinted);
  addConeBetween(mesh, [0, 0.66, 0.13], [0, 0.82, 0.17], 0.085, 0.065, 10, clothWhite, tinted);
  addBall(mesh, [0, 0.86, 0.17], 0.11, clothWhite, 12, tinted);
  addUvEllipsoid(mesh, [0, 0.84, 0.3], 0.05, 0.02, 0.07, 8, 4, "#c8903c");
  addConeBetween(mesh, [0, 0.66, -0.23], [0, 0.79, -0.38], 0.08, 0.012, 8, clothWhite, tinted);
  for (const side of bothSides) addBall(mesh, [0.07 * side, 0.89, 0.245], 0.017, darkMetal);
}
