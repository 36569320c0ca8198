// What a hand may hold: a cane, a phone, an umbrella, a fishing rod.

import { pickWrapped, twoPi } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { rotateX, vecAdd, vecLerp } from "../../../core/vec";
import { addPathTube } from "../../kit/body-shapes";
import { personColours } from "../../kit/palettes";
import type { Colour } from "../../kit/shading";
import { shadeColour } from "../../kit/shading";
import type { Station } from "../../kit/surfaces";
import { ell, limb, loft, surf } from "../../kit/surfaces";
import type { BodyFrame } from "../body/frame-tables";
import type { StyleMaker, Transform } from "../styles";
import { modelOrigin, placedBy } from "../styles";

/**
 * Builds each object straight into the given mesh, starting from a hand point that the pose has
 * already placed. The cane and the umbrella are drawn in those posed coordinates, while the phone
 * is shaped about its own origin, then tilted and moved to the hand. The rod instead puts points
 * of the upright frame through the pose's transform, and uses bare colours in place of a style
 * maker.
 */
const stickWood = "#6a4a2e";
const umbrellaColours = ["#1b1b20", "#1d2a52", "#8a1f1c", "#d9a521", "#2f5a3a"];

/** The grip is where the pose has it; the foot stays on the ground however its owner stoops. */
export function addCane(mesh: ModelMesh, frame: BodyFrame, grip: Vec3, black: boolean, style: StyleMaker): void {
  // The x comes from the frame's wrist, not from the posed grip, and y is 0, so a stoop tilts the
  // cane and does not lift or sink its foot.
  const foot: Vec3 = [frame.wrist[0] + 0.04, 0, 0.16];
  limb(mesh, vecAdd(grip, [0, 0.02, 0.02]), foot, 0.014, 0.014, style(black ? "#17151a" : stickWood), 6);
  if (!black) return;
  const brass = style(personColours.gold);
  ell(mesh, vecAdd(grip, [0, 0.06, 0.02]), [0.024, 0.026, 0.024], brass);
  ell(mesh, vecAdd(foot, [0, 0.02, 0]), [0.017, 0.022, 0.017], brass);
}

// biome-ignore format: table
const phoneStations: Record<"body" | "screen", Station[]> = {
  body: [[-0.078, 0, 0], [-0.076, 0.037, 0.0065], [0.076, 0.037, 0.0065], [0.078, 0, 0]],
  screen: [[-0.07, 0, 0, 0.0066], [-0.068, 0.032, 0.0012, 0.0066], [0.068, 0.032, 0.0012, 0.0066], [0.07, 0, 0, 0.0066]],
};

/** Its screen faces up and toward the reader. */
export function addPhone(mesh: ModelMesh, grip: Vec3, style: StyleMaker): void {
  const middle = vecAdd(grip, [0, 0.03, 0.005]);
  // Turns the phone about its own origin first and moves it second; the other way round, it would
  // swing away from the hand. Body and screen share this, which keeps the screen's 0.0066 just
  // clear of the body's 0.0065.
  const place: Transform = (point) => vecAdd(rotateX(point, modelOrigin, Math.atan2(-0.72, -0.69)), middle);
  loft(mesh, phoneStations.body, placedBy(style("#2a2c31"), place), 10);
  loft(mesh, phoneStations.screen, placedBy(style("#8fb3d6"), place), 10);
}

export function addUmbrella(
  mesh: ModelMesh,
  { kid, head }: BodyFrame,
  hand: Vec3,
  side: number,
  colourDigit: number,
  style: StyleMaker,
): void {
  const steel = style("#3a3a40");
  const centre: Vec3 = [side * 0.05, head[1] + (kid ? 0.3 : 0.38), 0.1];
  const radius = kid ? 0.42 : 0.56;
  // The shaft starts 0.1 below the hand, where the hook joins it, and ends 0.05 above the canopy's
  // centre as a spike.
  const butt = vecAdd(hand, [0, -0.1, 0]);
  limb(mesh, butt, vecAdd(centre, [0, 0.05, 0]), 0.011, 0.009, steel, 5);
  // biome-ignore format: table
  const hook: Vec3[] = [[0, 0, 0], [0, -0.05, 0.01], [0, -0.07, 0.05], [0, -0.04, 0.07]];
  addPathTube(
    mesh,
    hook.map((point) => vecAdd(butt, point)),
    0.013,
    style(stickWood),
    5,
    3,
  );

  // The cloth dips between its eight ribs.
  const cloth = (u: number, out: number, lower: number) => {
    const angle = twoPi * u;
    // The square keeps the crown flat and steepens the rim. At the rim a rib (u = 1/8, so the sine
    // is 0) drops 0.17, and the cloth halfway between two ribs drops 0.205.
    const sag = out * out * (0.17 + 0.035 * Math.sqrt(Math.abs(Math.sin(4 * angle))));
    return vecAdd(centre, [radius * out * Math.sin(angle), -sag - lower, radius * out * Math.cos(angle)]);
  };
  const addCloth = (lower: number, lookingFrom: number, colour: Colour) => {
    // The cloth faces away from this point: 0.6 below for the upper skin, 0.6 above for the
    // lining.
    const behind = vecAdd(centre, [0, lookingFrom, 0]);
    surf(
      mesh,
      16,
      3,
      (u, v) => cloth(u, v, lower),
      () => behind,
      { ...style(colour), wrap: true },
    );
  };
  const colour = pickWrapped(umbrellaColours, colourDigit);
  addCloth(0, -0.6, colour);
  addCloth(0.012, 0.6, shadeColour(colour, 0.55));
  for (let rib = 0; rib < 8; rib++) ell(mesh, cloth(rib / 8, 1, 0.006), [0.008, 0.008, 0.008], steel, 4, 3);
}

export function addFishingRod(mesh: ModelMesh, { kid, elbow, head }: BodyFrame, X: Transform): void {
  const butt = X([0.05, elbow[1] - 0.2, kid ? 0.14 : 0.2]);
  const tip = X([0.05, head[1] + 0.75, kid ? 1.6 : 2.1]);
  const handleEnd = vecLerp(butt, tip, 0.18);
  limb(mesh, butt, handleEnd, 0.017, 0.013, { col: [0.62, 0.48, 0.32] }, 6);
  ell(mesh, vecLerp(butt, tip, 0.1), [0.03, 0.03, 0.02], { col: [0.55, 0.57, 0.6] });
  limb(mesh, handleEnd, tip, 0.01, 0.004, { col: [0.2, 0.17, 0.14] }, 5);
  // The tip is already posed, so the line drops to 0.1 above the ground however far the body
  // leans.
  limb(mesh, tip, [tip[0], 0.1, tip[2] + 0.15], 0.0025, 0.0025, { col: [0.85, 0.85, 0.82] }, 3);
}
