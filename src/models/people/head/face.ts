// A whole face: skin, ears, eyes, nose and mouth, with the freckles or the lines that it may have.

import { appearanceHash } from "../../../core/hash";
import { lerp } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import { vecAdd, vecScale } from "../../../core/vec";
import type { HeadShape } from "../../kit/body-shapes";
import { addPathTube } from "../../kit/body-shapes";
import type { SurfacePoint } from "../../kit/facets";
import { bothSides } from "../../kit/frames";
import { sampleAlong } from "../../kit/outlines";
import { personColours } from "../../kit/palettes";
import { grey, white } from "../../kit/shading";
import { ell, kitDetail, surf } from "../../kit/surfaces";
import type { StyleMaker } from "../styles";
import { slots, smooth } from "../styles";
import { addBrow, addEye } from "./eyes";
import type { FaceParams } from "./face-presets";
import type { FaceCanvas } from "./face-shape";
import { addFaceSkin, faceSurface, mouthHeight } from "./face-shape";

export function addFace(mesh: ModelMesh, head: HeadShape, face: FaceParams, style: StyleMaker): void {
  const size = head.r[0] / 0.136;
  const canvas: FaceCanvas = { mesh, face, at: faceSurface(head, face), style, size, fine: !kitDetail().lowDetail };
  addFaceSkin(mesh, head, face, style);
  for (const side of bothSides) {
    const ear = vecAdd(head.c, [side * 0.95 * head.r[0], -0.014, -0.01]);
    ell(mesh, ear, vecScale([0.021, 0.036, 0.027], size), style(grey(0.92), slots.skin), 6, 5);
    addEye(canvas, head.r[1], side);
    addBrow(canvas, side);
  }
  addNose(canvas);
  addLips(canvas);
  addMouthLine(canvas);
  if (canvas.fine && face.freckles) addFreckles(canvas);
  if (canvas.fine && face.age) addAgeLines(canvas);
}

function addNose({ mesh, face, at, style, size, fine }: FaceCanvas): void {
  const { noseLen, noseWing, noseOut } = face;
  const skin = style(white, slots.skin);
  const tipHalfWidth = 0.85 * noseWing;
  /** Down the bridge to the tip at 1, and back under it. */
  const sectionAt = (along: number) => {
    if (along <= 1) {
      const halfWidth = lerp(0.035, tipHalfWidth, along ** 1.5);
      return { height: 0.5 + along * noseLen, out: 0.12 + 0.88 * along ** 1.6, halfWidth };
    }
    const under = Math.min(1, (along - 1) / 0.3);
    const halfWidth = tipHalfWidth * (1 - 0.35 * under);
    return { height: 0.5 + noseLen + 0.024 * under, out: (1 - under) ** 1.3, halfWidth };
  };
  const pointAt: SurfacePoint = (u, v) => {
    const { height, out, halfWidth } = sectionAt(1.3 * v);
    const across = 2 * u - 1;
    return at(across * halfWidth, height, noseOut * size * out * (1 - Math.abs(across) ** 1.2) - 0.001);
  };
  const behind = at(0, 0.5 + 0.7 * noseLen, -0.02);
  surf(mesh, 4, fine ? 6 : 3, pointAt, () => behind, skin);
  if (!fine) return;
  for (const side of bothSides) {
    ell(mesh, at(side * 0.9 * noseWing, 0.512 + noseLen, -0.001), vecScale([0.0085, 0.0075, 0.007], size), skin, 6, 4);
  }
}

function addLips({ mesh, face, at, style, size, fine }: FaceCanvas): void {
  const { mouthW } = face;
  const mouth = mouthHeight(face);
  const lips = smooth(style(face.lipCol, slots.skin));
  ell(mesh, at(0, mouth + 0.009, -0.0035), vecScale([0.11 * mouthW, face.lipLo, 0.0085], size), lips, 10, 6);
  if (!fine) return;
  for (const side of bothSides) {
    const centre = at(side * 0.2 * mouthW, mouth - 0.007, -0.003);
    ell(mesh, centre, vecScale([0.085 * mouthW, face.lipUp, 0.007], size), lips, 10, 6);
  }
  if (face.expr !== "grin") return;
  const teeth = smooth(style(personColours.eyeWhite));
  ell(mesh, at(0, mouth + 0.002, -0.004), vecScale([0.13 * mouthW, 0.0045, 0.008], size), teeth, 10, 6);
}

/** How far the corners of the mouth rise. */
const mouthCurves = { grin: 0.018, cross: -0.012, smug: 0, calm: 0.006 };

function addMouthLine({ mesh, face, at, style, size }: FaceCanvas): void {
  const width = face.mouthW * (face.expr === "grin" ? 1.12 : 1);
  const line = sampleAlong(9, (t) =>
    at((t - 0.5) * width, mouthHeight(face) - mouthCurves[face.expr] * (2 * t - 1) ** 2, 0.006),
  );
  addPathTube(mesh, line, 0.0017 * size, style("#7a3a3e"), 3, 1);
}

function addFreckles({ mesh, at, style, size }: FaceCanvas): void {
  const freckle = smooth(style([0.66, 0.5, 0.42], slots.skin));
  for (let dot = 0; dot < 16; dot++) {
    const hash = appearanceHash(dot + 3, 91);
    const azimuth = (dot % 2 ? 1 : -1) * (0.06 + (0.3 * (hash & 255)) / 255);
    const height = 0.53 + (0.06 * ((hash >>> 8) & 255)) / 255;
    ell(mesh, at(azimuth, height, 0.0015), [0.0028 * size, 0.0028 * size, 0.0012], freckle, 4, 3);
  }
}

function addAgeLines({ mesh, face, at, style, size }: FaceCanvas): void {
  const mouth = mouthHeight(face);
  for (const side of bothSides) {
    const fold = [
      at(side * (face.noseWing + 0.03), 0.504 + face.noseLen, 0.001),
      at(side * 0.62 * face.mouthW, mouth + 0.004, 0.002),
      at(side * 0.66 * face.mouthW, mouth + 0.03, 0.001),
    ];
    addPathTube(mesh, fold, 0.0017 * size, style(grey(0.8), slots.skin), 3, 1);
  }
  for (const height of [0.345, 0.367]) {
    const line = sampleAlong(5, (t) => at(lerp(-0.3, 0.3, t), height + 0.004 * Math.sin(Math.PI * t), 0.0005));
    addPathTube(mesh, line, 0.0014 * size, style(grey(0.84), slots.skin), 3, 1);
  }
}
