// What stands between the books. Each ornament is set down with its left edge at `x` and answers its right edge.
import type { ModelMesh } from "../../../core/model-mesh";
import { type Vec3, vecAdd } from "../../../core/vec";
import { polarPoint, rotationX, type Vec2 } from "../../kit/frames";
import { lastCap, noCaps } from "../../kit/loft";
import { addAxisPrism, addConeBetween, addSmoothLathe, addTube, type Profile } from "../../kit/lofted";
import { addPlaced } from "../../kit/mesh-edits";
import { roundedRectOutline } from "../../kit/outlines";
import { addAxisCylinder, addUvEllipsoid } from "../../kit/primitives";
import { shadeColour } from "../../kit/shading";
import { type Random, randomPick } from "../../kit/variety";

/** One compartment of a bookcase, while it is being filled. */
export interface Compartment {
  /**
   * Every ornament appends its geometry here, in the bookcase model's own coordinates.
   */
  mesh: ModelMesh;
  random: Random;
  x0: number;
  x1: number;
  /**
   * Height of the board that the ornaments stand on; their own heights are added to it.
   */
  floor: number;
  /**
   * Clear height above `floor`. The ornaments shrink to fit it, but each needs a minimum: the
   * vase, for one, turns upside down at 0.04 or less.
   */
  height: number;
  back: number;
  /**
   * The larger z of the two; most ornaments stand midway between `back` and `front`, while the
   * plant measures from here.
   */
  front: number;
}

/**
 * One signature serves them all, so a caller can pick any entry. None compares its right edge with
 * `x1`, so the caller must leave room: widths run from 0.07 for the candlestick to 0.16 for the
 * clock.
 */
export const shelfOrnaments = [addVase, addPottedPlant, addCandlestick, addPictureFrame, addMantelClock];

const brass = "#c9a24a";
const stemColour = "#3a6a2c";
const leafColours = ["#3f7a3a", "#5a9a48", "#2f6a30", "#4a8a3c", "#6aa852"];
/**
 * In radians, about 137 degrees, so that successive stems never line up above one another.
 */
const goldenAngle = 2.39;
// biome-ignore format: table
const vaseProfile: Profile = [[0.028, 0], [0.046, 0.04], [0.05, 0.08], [0.034, 0.125], [0.019, 0.155], [0.029, 0.186], [0.012, 0.16]];

function addVase({ mesh, random, floor, height, back, front }: Compartment, x: number): number {
  const glaze = randomPick(random, ["#3f6e8f", "#6d8a5a", "#e8dcc0", "#b5653a", "#8a4a6a", "#d9a520"]);
  // Full size needs a height of 0.24. At 0.2 the scale is 0.8 and the lip drops from 0.186 to
  // 0.149. Radii are not scaled, so the width stays 0.1.
  const scale = Math.min(1, (height - 0.04) / 0.2);
  const profile = vaseProfile.map(([radius, y]): Vec2 => [radius, floor + y * scale]);
  // Seven profile points make six bands, and the last, number 5, runs from the lip down into the
  // neck. Darkening it makes the mouth look hollow.
  const colourOf = (band: number) => (band === profile.length - 2 ? shadeColour(glaze, 0.45) : glaze);
  addSmoothLathe(mesh, x + 0.05, (back + front) / 2, profile, 10, colourOf, 0, lastCap);
  return x + 0.1;
}

function addPottedPlant({ mesh, floor, height, front }: Compartment, x: number): number {
  // The pot is placed from the front edge, not centred, so that the trailing stems can reach over
  // the shelf's edge.
  const soil: Vec3 = [x + 0.065, floor + 0.07, front - 0.075];
  const addLeaf = (at: Vec3, k: number) => addUvEllipsoid(mesh, at, 0.018, 0.011, 0.018, 5, 2, leafColours[k % 5]);
  // biome-ignore format: table
  addSmoothLathe(mesh, soil[0], soil[2], [[0.032, floor], [0.047, floor + 0.075], [0.041, floor + 0.075], [0.04, soil[1]]],
    10, (band) => (band === 2 ? "#33261a" : "#b5653a"), 0, lastCap);

  // Stem height is measured from the soil, hence the 0.07 taken off: a compartment 0.2 high leaves
  // 0.09.
  const tallest = Math.min(height - 0.04, 0.2) - 0.07;
  for (let stem = 0; stem < 11; stem++) {
    // Later stems stand further out and lower, which rounds the crown: stem 0 is 0.012 out at full
    // height, stem 10 is 0.047 out at 0.4 of it.
    const tip = vecAdd(soil, polarPoint(stem * goldenAngle, 0.012 + 0.0035 * stem, tallest * (1 - 0.06 * stem)));
    addConeBetween(mesh, soil, tip, 0.002, 0.0015, 3, stemColour, 0, noCaps);
    addLeaf(tip, stem);
  }
  for (let stem = 0; stem < 3; stem++) {
    const spread = stem - 1;
    // Three points lead over the pot's rim, past the shelf's edge and below the floor. The middle
    // stem hangs 0.02 lower than its neighbours.
    const trail: Vec3[] = [
      [soil[0] + 0.025 * spread, floor + 0.085, front - 0.02],
      [soil[0] + 0.04 * spread, floor + 0.025, front + 0.016],
      [soil[0] + 0.045 * spread, floor - 0.035 - 0.02 * (stem % 2), front + 0.02],
    ];
    // The tube starts in the soil and ends inside a leaf, so its open ends stay hidden.
    addTube(mesh, [soil, ...trail], 0.0018, 3, stemColour, 0, noCaps);
    for (let leaf = 0; leaf < trail.length; leaf++) addLeaf(trail[leaf], stem + leaf);
  }
  return x + 0.13;
}

function addCandlestick({ mesh, floor, height, back, front }: Compartment, x: number): number {
  const centre: Vec2 = [x + 0.035, (back + front) / 2];
  // biome-ignore format: table
  const stick: Profile = [[0.035, 0], [0.01, 0.02], [0.007, 0.05], [0.013, 0.065], [0.007, 0.08], [0.018, 0.11]];
  const profile = stick.map(([radius, y]): Vec2 => [radius, floor + y]);
  addSmoothLathe(mesh, ...centre, profile, 8, brass, 0, lastCap);
  // The candle starts where the stick ends, so the compartment must be higher than 0.16. At a
  // height of 0.25 it reaches 0.2 and is 0.09 long.
  addAxisCylinder(mesh, "y", centre, floor + 0.11, floor + Math.min(0.24, height - 0.05), 0.009, 6, "#efe6cf");
  return x + 0.07;
}

function addPictureFrame({ mesh, random, floor, height, back, front }: Compartment, x: number): number {
  const frame = randomPick(random, ["#3a281c", brass, "#e8e2d4", "#6b4a30"]);
  const tall = Math.min(0.14, height - 0.06);
  const border = 0.012;
  // Turns a share of the picture's height into a height inside the border. With `tall` at 0.14, a
  // share of 0.42 lands at about 0.061.
  const level = (share: number) => border + share * (tall - 2 * border);
  const paint = (from: number, to: number, colour: string) =>
    mesh.box(border - 0.055, level(from), 0, 0.055 - border, level(to), 0.002, colour);
  // The frame is built upright with its foot at y = 0, so the tilt turns it about its bottom edge
  // and it leans back without leaving the shelf.
  addPlaced(mesh, rotationX(-0.2), [x + 0.06, floor, (back + front) / 2], () => {
    mesh.box(-0.055, 0, -0.012, 0.055, tall, 0, frame);
    paint(0, 0.42, "#5a7f9a");
    paint(0.42, 0.6, "#6d8a5a");
    paint(0.6, 1, "#b9cfe0");
  });
  return x + 0.12;
}

function addMantelClock({ mesh, floor, height, back, front }: Compartment, x: number): number {
  const wood = "#5e3a24";
  const tall = Math.min(0.17, height - 0.04);
  // The dial's radius is fixed at 0.048 while its centre moves with `tall`; at 0.17 it spans about
  // 0.047 to 0.143, clear of the base and the top.
  const dial = 0.56 * tall;
  const face = 0.0325;
  addPlaced(mesh, null, [x + 0.08, floor, (back + front) / 2], () => {
    mesh.box(-0.08, 0, -0.04, 0.08, 0.016, 0.04, wood);
    addAxisPrism(mesh, roundedRectOutline(-0.072, 0.016, 0.072, tall, 0, 0.07), "z", -face, face, wood);
    addAxisCylinder(mesh, "z", [0, dial], face, face + 0.004, 0.048, 14, brass, 0, lastCap);
    // Slightly smaller and 0.002 further forward than the brass disc, so only a brass ring 0.007
    // wide shows around it.
    addAxisCylinder(mesh, "z", [0, dial], face, face + 0.006, 0.041, 14, "#f4f1e8", 0, lastCap);
    // Both hands start on the dial's front face. The long one points up and the short one toward
    // +x, which reads three o'clock.
    mesh.box(-0.002, dial, face + 0.006, 0.002, dial + 0.034, face + 0.008, "#141414");
    mesh.box(0, dial - 0.002, face + 0.006, 0.024, dial + 0.002, face + 0.008, "#141414");
  });
  return x + 0.16;
}
