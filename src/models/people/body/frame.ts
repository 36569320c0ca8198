// A body's frame from the build field of a model key: the table of its sex, scaled by the build and then by the figure.

import { ownValue } from "../../../core/json";
import type { Vec3 } from "../../../core/vec";
import { vecLength, vecSub } from "../../../core/vec";
import type { HeadShape } from "../../kit/body-shapes";
import { readBuildField } from "../model-key";
import type { BodyFrame, Bust, Proportions } from "./frame-tables";
import { buildProportions, bustSizes, childsBody, figureProportions, mansBody, womansBody } from "./frame-tables";

/** A new record, which the caller may change. A build that is none of ours is the average one. */
export function bodyFrame(buildField: string): BodyFrame {
  const { fem, name, bustDigit, bustShape, figure } = readBuildField(buildField);
  const kid = name === "kid";
  const adultBody = fem ? womansBody : mansBody;
  // The clone matters: the steps below multiply these arrays in place, and without it each call
  // would distort the shared tables for later bodies.
  const frame: BodyFrame = {
    ...structuredClone(kid ? childsBody : adultBody),
    bust: fem && !kid ? bustOf(bustDigit, bustShape) : null,
    stoop: 0,
    fem,
    kid,
    old: name === "old" || name === "cane",
    name,
  };
  // A name that matches no branch, such as "avg", keeps the measures of the table.
  if (name === "slim" || name === "broad") applyProportions(frame, buildProportions[name]);
  else if (name === "heavy") makeHeavy(frame);
  else if (frame.old) makeOld(frame);
  // Children are left out; their table has nine stations where the figures list ten widths. The
  // figure comes after the build because K adds to a belly that the build may have set outright.
  if (!kid) applyFigure(frame, figure);
  return frame;
}

function applyFigure(frame: BodyFrame, letter: string): void {
  const figure = ownValue(figureProportions, letter);
  if (!figure) return;
  // Depths change by 80 percent of what the widths do: a width factor of 1.1 gives 1.08, and 0.9
  // gives 0.92.
  applyProportions(frame, { ...figure, depths: figure.widths.map((factor) => 1 + (factor - 1) * 0.8) });
  if (letter !== "K") return;
  frame.belly += 0.025;
  frame.neck[2] *= 1.12;
}

export interface ArmJoints {
  shoulder: Vec3;
  elbow: Vec3;
  wrist: Vec3;
}

/**
 * `side` is 1 or -1 and mirrors x only.
 */
export function restingArm({ shoulder, elbow, wrist }: BodyFrame, side: number): ArmJoints {
  return {
    shoulder: [side * shoulder[0], shoulder[1], 0],
    elbow: [side * elbow[0], elbow[1], elbow[2]],
    wrist: [side * wrist[0], wrist[1], wrist[2]],
  };
}

export function armLengths(frame: BodyFrame): [upper: number, lower: number] {
  const { shoulder, elbow, wrist } = restingArm(frame, 1);
  return [vecLength(vecSub(elbow, shoulder)), vecLength(vecSub(wrist, elbow))];
}

/**
 * Shares the frame's own arrays, so a later change to the frame's head shows here as well.
 */
export function headOf(frame: BodyFrame): HeadShape {
  return { c: frame.head, r: frame.headR };
}

/**
 * A digit of 3 gives x 0.073, size 0.084 and spread 1.05. A digit outside the table gets size 0,
 * which raises no bulge on the torso.
 */
function bustOf(digit: number, shape: string): Bust {
  return { y: 1.264, x: 0.064 + 0.003 * digit, size: bustSizes[digit] ?? 0, spread: 0.9 + 0.05 * digit, shape };
}

/**
 * The bust decides between the two tables. Belly and seat are assigned after the scaling, so they
 * replace the scaled values.
 */
function makeHeavy(frame: BodyFrame): void {
  const { bust } = frame;
  applyProportions(frame, bust ? buildProportions.heavyWoman : buildProportions.heavyMan);
  frame.belly = bust ? 0.018 : 0.07;
  if (!bust) return;
  frame.seat = 0.034;
  bust.y -= 0.006;
  bust.x += 0.006;
  bust.spread *= 1.06;
}

/**
 * Serves "cane" as well as "old". The stoop is only recorded here; the joints and stations stay
 * upright.
 */
function makeOld(frame: BodyFrame): void {
  applyProportions(frame, buildProportions.old);
  frame.stoop = 0.16;
  frame.belly = frame.fem ? 0.015 : 0.03;
  if (!frame.bust) return;
  frame.bust.y -= 0.03;
  frame.bust.x += 0.004;
}

/**
 * Changes the frame in place, and factors compound over calls: a broad man's shoulder goes from
 * 0.2 to 0.22, and figure V takes it on to 0.2354.
 */
function applyProportions(frame: BodyFrame, by: Proportions): void {
  // One number serves all indices; a missing factor or a list that is too short counts as 1.
  const factor = (factors: Proportions["legR"], index: number) =>
    (typeof factors === "object" ? factors[index] : factors) ?? 1;
  frame.body.forEach((station, index) => {
    station[1] *= factor(by.widths, index);
    station[2] *= factor(by.depths, index);
  });
  // Only x is scaled, so heights stay as they were. The leg's radii share the loop because they
  // too come in threes.
  [frame.shoulder, frame.elbow, frame.wrist].forEach((joint, index) => {
    joint[0] *= factor(by.armJoints, index);
    frame.armR[index] *= factor(by.armR, index);
    frame.legR[index] *= factor(by.legR, index);
  });
  for (const measure of ["hipX", "handK", "pecs", "seat"] as const) frame[measure] *= by[measure] ?? 1;
  if (frame.bust) frame.bust.size *= by.bust ?? 1;
}
