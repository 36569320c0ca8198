// Legs and shoes. They are built where they stand, and never bend with the upper body.

import { lerp } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { vecAdd, vecLerp } from "../../../core/vec";
import { personColours } from "../../kit/palettes";
import type { Colour } from "../../kit/shading";
import { white } from "../../kit/shading";
import { ell, limb } from "../../kit/surfaces";
import type { StyleMaker } from "../styles";
import { slots } from "../styles";
import type { Taper } from "./arm";
import { addLimbTube, sidesOverLimb } from "./arm";
import type { BodyFrame } from "./frame-tables";

export interface LegJoints {
  hip: Vec3;
  knee: Vec3;
  ankle: Vec3;
}

/**
 * With shorts the leg itself is drawn in skin, and a short tube of cloth is laid over the thigh at
 * the end.
 */
export function addTrouserLeg(
  mesh: ModelMesh,
  frame: BodyFrame,
  joints: LegJoints,
  style: StyleMaker,
  shorts: boolean,
  sitting: boolean,
): void {
  const { hip, knee, ankle } = joints;
  const { legR } = frame;
  const trousers = style(white, slots.trousers);
  const covering = shorts ? style(white, slots.skin) : trousers;
  // Bare legs are 6 percent thinner at thigh and knee, which leaves room for the shorts around
  // them; long trousers are 10 percent wider at the ankle.
  const [thighRadius, kneeRadius, ankleRadius] = shorts
    ? [0.94 * legR[0], 0.94 * legR[1], legR[2]]
    : [legR[0], legR[1], 1.1 * legR[2]];
  // A seated leg bends sharply at the knee, so it is made of two limbs and not of one smooth tube.
  if (sitting) {
    limb(mesh, hip, knee, thighRadius, kneeRadius, covering);
    limb(mesh, knee, ankle, kneeRadius, ankleRadius, covering);
  } else {
    const calf = shorts ? 0.16 : 0.04;
    // One taper for each stretch between the four points below. The calf swells most at t = 0.31
    // of the shin and is gone from 0.625 on, where the minimum holds the sine at its zero.
    const tapers: Taper[] = [
      () => thighRadius,
      (t) => lerp(thighRadius, kneeRadius, t),
      (t) => lerp(kneeRadius, ankleRadius, t) * (1 + calf * Math.sin(Math.min(1, 1.6 * t) * Math.PI) ** 2),
    ];
    // The tube starts 0.07 above the hip, so that its open end lies inside the torso.
    addLimbTube(mesh, [vecAdd(hip, [0, 0.07, 0]), hip, knee, ankle], tapers, covering);
  }
  if (!shorts) return;
  // The cloth ends 45 percent down the thigh, at 1.04 of the leg's radius against 0.94 for the
  // skin within.
  limb(
    mesh,
    vecAdd(hip, [0, sitting ? 0.02 : 0.07, 0]),
    vecLerp(hip, knee, 0.45),
    (sitting ? 1.06 : 0.97) * legR[0],
    1.04 * legR[0],
    trousers,
    sidesOverLimb,
  );
}

export function addShoe(mesh: ModelMesh, frame: BodyFrame, ankle: Vec3, style: StyleMaker, isWhite: boolean): void {
  const [upper, sole] = shoeColours(frame, isWhite);
  const centre = shoeCentre(frame, ankle, 0.33);
  ell(mesh, centre, shoeRadii(frame, 1.02, 1.08, 1), style(upper), 9, 6);
  // The sole is a flat ellipsoid set lower and made wider than the upper, so that its rim shows
  // around the shoe.
  ell(mesh, vecAdd(centre, [0, -0.62 * frame.shoe[1], 0]), shoeRadii(frame, 1.1, 0.4, 1.04), style(sole), 9, 3);
}

/** Behind the shin, sole up. */
export function addKneelingShoe(mesh: ModelMesh, frame: BodyFrame, ankle: Vec3, isWhite: boolean): void {
  const [upper, sole] = shoeColours(frame, isWhite);
  const [, height, length] = frame.shoe;
  const centre: Vec3 = [ankle[0], 0.8 * height, ankle[2] - 0.62 * length];
  // Takes plain colours instead of a `StyleMaker`, so no slot or transform is applied; the ankle
  // must be given where it finally lies.
  ell(mesh, centre, shoeRadii(frame, 1.02, 0.95, 1), { col: upper }, 9, 6);
  ell(mesh, vecAdd(centre, [0, 0.55 * height, -0.01]), shoeRadii(frame, 1.08, 0.38, 1.02), { col: sole }, 9, 3);
}

/** `forward` is a share of the shoe's half length. */
export function shoeCentre(frame: BodyFrame, ankle: Vec3, forward: number): Vec3 {
  const [, height, length] = frame.shoe;
  // The centre rises with a lifted ankle but never drops below the shoe's own height, which keeps
  // it out of the floor. For a woman standing, 0.9 * 0.046 = 0.041 is raised to 0.046; with the
  // ankle 0.05 higher it is 0.091.
  return [ankle[0], Math.max(height, ankle[1] - frame.ankle + 0.9 * height), ankle[2] + forward * length];
}

export function shoeRadii({ shoe }: BodyFrame, width: number, height: number, length: number): Vec3 {
  return [width * shoe[0], height * shoe[1], length * shoe[2]];
}

/**
 * White shoes take precedence over the pair chosen by sex, and they bring their own sole.
 */
function shoeColours({ fem }: BodyFrame, isWhite: boolean): [upper: Colour, sole: Colour] {
  if (isWhite) return [personColours.whiteShoe, personColours.whiteSole];
  return [fem ? personColours.womensShoe : personColours.mensShoe, personColours.sole];
}
