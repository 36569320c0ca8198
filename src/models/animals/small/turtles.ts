// The sea turtle, whose flippers stroke in pairs, and its hatchling, which scrambles.

import type { Rgb } from "../../../core/colour";
import { palette, scaleRgb } from "../../../core/colour";
import { lerp, pickWrapped, sineArch, twoPi } from "../../../core/math";
import { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { vecAdd } from "../../../core/vec";
import type { SurfacePoint } from "../../kit/facets";
import { bothSides } from "../../kit/frames";
import { asColour, shadeColour, white } from "../../kit/shading";
import { ell, ellipsoidPoint, limb, surf } from "../../kit/surfaces";
import type { MarkingRule } from "./kit/markings";
import { addMarked, isOddStep, recolourTriangles, repaint } from "./kit/markings";
import type { Motion } from "./kit/pieces";
import { addAnimalEye, headMotion, legMotion, poseTransform } from "./kit/pieces";
import type { SheetPaint } from "./kit/thin-sheet";
import { addThinSheet } from "./kit/thin-sheet";

const scuteColours = palette("#4f5a2c #5e5a2e #46502a");
const turtleColours = { streak: "#77703a", plastron: "#e6dba2", skin: "#4f6a40", pale: "#c8cf98", beak: "#8a8458" };
const { plastron, skin, pale } = turtleColours;
/**
 * Both the dome's shape and its pattern are worked out from these numbers, so the plates stay in
 * place when the shell is resized.
 */
const shell = { halfWidth: 0.37, halfLength: 0.44, middleZ: -0.04 };

export function buildSeaTurtle(): ModelMesh {
  const mesh = new ModelMesh();
  addShell(mesh);
  addHead(mesh);
  for (const side of bothSides) {
    // One sign for both sides makes the front pair stroke together, and the hind pair below takes
    // the opposite one.
    addFlipper(
      mesh,
      side,
      [0.26 * side, 0.075, 0.2],
      [0.68, 0.26, 0.62],
      legMotion("front", side, 0.075, 0.2, 1),
      true,
    );
    addFlipper(
      mesh,
      side,
      [0.14 * side, 0.06, -0.38],
      [0.2, 0.13, 0.9],
      legMotion("hind", side, 0.05, -0.38, -1),
      false,
    );
  }
  limb(mesh, [0, 0.07, -0.44], [0, 0.05, -0.53], 0.03, 0.012, { col: skin });
  return mesh;
}

function addShell(mesh: ModelMesh): void {
  const { halfWidth, halfLength, middleZ } = shell;
  const dome: SurfacePoint = (u, v) => {
    const [x, y, z] = ellipsoidPoint([0, 0, 0], [1, 1, 1], twoPi * u, (v * Math.PI) / 2, 0);
    // Only the rear half narrows, as -z is cut off at 0 in front. At the very back the factor is
    // 0.8.
    const narrowing = 1 - 0.2 * Math.max(0, -z) ** 2;
    return [x * halfWidth * narrowing, 0.115 + 0.22 * y, halfLength * z + middleZ];
  };
  // The pattern is chosen for each triangle by its centre, so the borders of the plates run along
  // the facets' edges.
  addMarked(
    mesh,
    (centre) => [scuteColour(centre)],
    () => surf(mesh, 26, 7, dome, () => [0, 0.115, middleZ], { col: white, wrap: true }),
  );
  ell(mesh, [0, 0.118, middleZ], [0.345, 0.1, 0.41], { col: plastron }, 16, 6, { t0: 0.5 });
  ell(mesh, [0, 0.118, middleZ], [0.372, 0.02, 0.445], { col: plastron }, 18, 3);
}

/** A ring of small plates round the edge; inside it, large ones with streaks that fan out from their middles. */
function scuteColour([x, y, z]: Vec3): Rgb {
  const { halfWidth, halfLength, middleZ } = shell;
  // Dividing by the half sizes turns the oval shell into a circle of radius 1, so a single
  // distance, 0.86, marks off the ring.
  const across = x / halfWidth;
  const along = (z - middleZ) / halfLength;
  if (Math.hypot(across, along) > 0.86 || y < 0.15) {
    // The angle is cut into 22 plates. Straight ahead gives atan2(0, 1) = 0, so half of 22, and
    // plate 111. `pickWrapped` takes numbers beyond the palette's three colours.
    const plate = 100 + Math.floor(((Math.atan2(across, along) + Math.PI) / twoPi) * 22);
    return scaleRgb(pickWrapped(scuteColours, plate), 0.85);
  }
  const onSpine = Math.abs(across) < 0.24;
  // `along + 1` runs from 0 to 2, so the spine has five rows and each flank four.
  const rowsPerHalf = onSpine ? 2.5 : 2;
  const row = Math.floor((along + 1) * rowsPerHalf);
  // The spine uses 0 to 4, one flank 10 to 13 and the other 15 to 18, so no two large plates share
  // a number.
  const plate = onSpine ? row : 10 + row + (across > 0 ? 5 : 0);
  const dx = x - (onSpine ? 0 : Math.sign(across) * 0.22);
  // The row's middle is turned back into model units. Row 2 on the spine gives 2.5 / 2.5 - 1 = 0,
  // which is the shell's own middle at z = -0.04.
  const dz = z - (((row + 0.5) / rowsPerHalf - 1) * halfLength + middleZ);
  // Five streaks spread from the plate's middle. The plate's number turns them, so neighbours
  // differ, and the 0.03 keeps the middle plain.
  const isStreak = Math.sin(5 * Math.atan2(dx, dz) + plate) > 0.7 && Math.hypot(dx, dz) > 0.03;
  return isStreak ? asColour(turtleColours.streak) : pickWrapped(scuteColours, plate);
}

function addHead(mesh: ModelMesh): void {
  const style = { col: skin, ...headMotion };
  const speckled: MarkingRule = ([x, , z], [, up]) => {
    if (up < -0.3) return repaint(skin, pale);
    // Steps of x and z are added and every third sum is speckled. At x = 0.02, z = 0.5 that is 41
    // + 25 = 66, a speckle; at x = 0.01 it is 65, and the skin stays.
    return (Math.floor(60 * x + 40) + Math.floor(50 * z)) % 3 === 0 ? repaint(skin, shadeColour(pale, 0.8)) : null;
  };
  limb(mesh, [0, 0.12, 0.3], [0, 0.145, 0.42], 0.075, 0.07, style, 10);
  addMarked(mesh, speckled, () => ell(mesh, [0, 0.165, 0.46], [0.08, 0.072, 0.095], style, 16, 12));
  limb(mesh, [0, 0.148, 0.535], [0, 0.135, 0.56], 0.04, 0.018, { ...style, col: turtleColours.beak });
  for (const side of bothSides)
    addAnimalEye(mesh, [0.058 * side, 0.185, 0.5], 0.017, headMotion, [0.6 * side, 0.45, 0.5]);
}

type FlipperShape = readonly [length: number, width: number, sweep: number];

function addFlipper(
  mesh: ModelMesh,
  side: number,
  root: Vec3,
  [length, width, sweep]: FlipperShape,
  motion: Motion,
  clawed: boolean,
): void {
  const pointAt: SurfacePoint = (u, v) => {
    // v = 0 is the front edge and v = 1 the rear one. The arch starts at 0.08 and not at 0, to
    // give the flipper some width where it meets the body.
    const across = lerp(width / 2, -width / 2, v) * sineArch(0.08 + 0.92 * u, 0.7) * (1 - 0.45 * u);
    return vecAdd(root, [
      side * Math.cos(sweep * u) * length * u,
      -0.01 * u * u,
      across - Math.sin(sweep * u) * length * u,
    ]);
  };
  // Thickest three tenths of the way back from the front edge, and a quarter as thick at the tip
  // as at the root.
  const thickness = (u: number, v: number) => 0.04 * (1 - 0.75 * u) * (1 - 0.5 * Math.abs(v - 0.3));
  // With a grid of eight by four this picks the front edge's points except the one at the root,
  // since 1/8 is just over 0.12. The underside has its own colour, so the pale edge shows from
  // above.
  const clawEdge: SheetPaint = (u, v) => (clawed && v < 0.2 && u > 0.12 ? [shadeColour(pale, 0.85), 0] : null);
  const colours = { col: shadeColour(skin, 0.85), underside: shadeColour(plastron, 0.85) };
  addThinSheet(mesh, 8, 4, pointAt, thickness, { ...colours, ...motion }, clawEdge);
}

const hatchlingColours = { shell: "#23281e", check: "#2f3a28", plastron: "#eee8d0", skin: "#2c3326", chin: "#e6e0c8" };

export function buildHatchling(): ModelMesh {
  const mesh = new ModelMesh();
  const of = (colour: keyof typeof hatchlingColours, motion: Motion = {}) => ({
    col: hatchlingColours[colour],
    ...motion,
  });
  ell(mesh, [0, 0.026, -0.006], [0.058, 0.044, 0.064], of("shell"), 9, 5, { t1: 0.55 });
  const check = repaint(hatchlingColours.shell, hatchlingColours.check);
  // Exactly one of the two steps must be odd, which gives a checkerboard. It runs before the other
  // pieces are added, as it starts from vertex 0.
  recolourTriangles(mesh, 0, ([x, , z]) => (isOddStep(45 * x + 9) !== isOddStep(40 * z + 9) ? check : null));
  ell(mesh, [0, 0.022, -0.006], [0.061, 0.016, 0.067], of("plastron"), 9, 6);
  ell(mesh, [0, 0.04, 0.072], [0.03, 0.028, 0.034], of("skin", headMotion));
  ell(mesh, [0, 0.028, 0.078], [0.026, 0.014, 0.028], of("chin", headMotion), 9, 6);
  for (const side of bothSides) {
    addAnimalEye(mesh, [0.021 * side, 0.047, 0.088], 0.0085, headMotion, [0.4 * side, 0.5, 0.75], "#08080a");
    // The pose goes in with the motion, so all the pieces of the front flipper are written about
    // its own origin and turn as one. The hind one has no pose and uses the model's coordinates.
    const front = {
      ...legMotion("front", side, 0.012, 0.02),
      X: poseTransform([0.076 * side, 0.012, 0.016], 0.55 * side),
    };
    const hind = of("skin", legMotion("hind", side, 0.01, -0.06));
    limb(mesh, [-0.045 * side, 0.006, -0.008], [-0.008 * side, 0, 0], 0.008, 0.006, of("skin", front), 6);
    limb(mesh, [0.025 * side, 0.017, -0.04], [0.044 * side, 0.01, -0.064], 0.007, 0.005, hind, 6);
    ell(mesh, [0, 0, 0], [0.028, 0.006, 0.014], of("skin", front));
    // This pale strip reaches 0.015 back against the flipper's 0.014, so it shows as a thin rear
    // edge.
    ell(mesh, [0, 0, -0.009], [0.022, 0.0045, 0.006], of("plastron", front), 8, 5);
    ell(mesh, [0.044 * side, 0.01, -0.064], [0.016, 0.005, 0.013], hind, 8, 5);
  }
  return mesh;
}
