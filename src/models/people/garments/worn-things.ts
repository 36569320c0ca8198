// What hangs on a person over their clothes: a lanyard, a shoulder bag, an apron.

import { clamp01, lerp } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { vecAdd, vecLerp } from "../../../core/vec";
import { addPathTube } from "../../kit/body-shapes";
import { bothSides } from "../../kit/frames";
import type { Station } from "../../kit/surfaces";
import { ell, loft } from "../../kit/surfaces";
import type { BodyFrame } from "../body/frame-tables";
import { collarHeight, heightFromTop, offTorso, torsoFrontDraped, torsoFrontZ, torsoHalfWidth } from "../body/torso";
import type { StyleMaker } from "../styles";
import { placedBy } from "../styles";
import { addFrontPanel } from "./tailoring";

export function addLanyard(mesh: ModelMesh, frame: BodyFrame, style: StyleMaker): void {
  const collar = collarHeight(frame);
  const tagY = frame.belt + 0.2;
  const tagZ = torsoFrontZ(frame, tagY, 0.03) + 0.01;
  for (const side of bothSides) {
    const cord: Vec3[] = [
      offTorso(frame, collar - 0.01, Math.PI - 0.4 * side, [0, 0.012, 0]),
      offTorso(frame, collar - 0.03, 0.9 * side, [0, 0.012, 0.006]),
      [0.03 + 0.02 * side, tagY + 0.06, tagZ - 0.003],
    ];
    addPathTube(mesh, cord, 0.004, style("#2a5a9a"), 3, 1);
  }
  ell(mesh, [0.03, tagY, tagZ], [0.028, 0.038, 0.004], style("#e8e2d4"));
}

// biome-ignore format: table
const bagStations: Station[] = [[-0.09, 0.018, 0.1], [-0.08, 0.03, 0.12], [0.06, 0.03, 0.12], [0.07, 0.018, 0.1]];

/** From the +x shoulder across to the -x hip. */
export function addShoulderBag(mesh: ModelMesh, frame: BodyFrame, style: StyleMaker): void {
  const { belt } = frame;
  const leather = style("#6a4a30");
  const shoulders = heightFromTop(frame, 3);
  const onShoulder = offTorso(frame, shoulders + 0.03, 1.2, [0, 0.02, 0]);
  const bag: Vec3 = [-torsoHalfWidth(frame, belt - 0.06) - 0.04, belt - 0.08, 0.02];
  const onChest = offTorso(frame, shoulders + 0.02, 0.35, [0, 0.012, 0.012]);
  const frontEnd = vecAdd(bag, [0.02, 0.06, 0.03]);
  const overChest = (share: number): Vec3 => {
    const [x, y] = vecLerp(onChest, frontEnd, share);
    return [x, y, torsoFrontDraped(frame, y, x, belt) + 0.012];
  };
  const front = [onShoulder, onChest, ...[0.15, 0.3, 0.45, 0.6, 0.8].map(overChest), frontEnd];
  const back = [
    onShoulder,
    offTorso(frame, shoulders - 0.02, 2.6, [0, 0, -0.01]),
    offTorso(frame, belt + 0.1, -2.6, [0, 0, -0.012]),
    vecAdd(bag, [0.02, 0.06, -0.03]),
  ];
  for (const strap of [front, back]) addPathTube(mesh, strap, 0.008, leather, 4, 1);
  loft(
    mesh,
    bagStations,
    placedBy(leather, (point) => vecAdd(point, bag)),
    8,
    3.5,
  );
}

/** How far an apron stands off the body: enough for a belt or a bib under it. */
const apronRoom = 0.024;

export function addApron(mesh: ModelMesh, frame: BodyFrame, style: StyleMaker): void {
  const { belt, bust } = frame;
  const linen = style("#efe9dc");
  const top = frame.shoulder[1] - (bust ? 0.05 : 0.09);
  const hips = frame.body[1][0];
  const halfWidth = (y: number) =>
    y > belt
      ? lerp(0.78 * torsoHalfWidth(frame, belt), 0.075, clamp01((y - belt) / (top - belt)) ** 0.7)
      : 0.86 * torsoHalfWidth(frame, Math.max(y, hips));
  const depthAt = (y: number, x: number) =>
    y >= hips
      ? torsoFrontDraped(frame, y, x, belt) + (bust ? 0.009 : 0)
      : torsoFrontZ(frame, hips, 0.9 * x) + (hips - y) * 0.2;
  const bottom = frame.legTop - 0.17;
  addFrontPanel(mesh, { depthAt, halfWidth, top, bottom, offset: apronRoom, grid: bust ? [10, 16] : [6, 10] }, linen);
  ell(
    mesh,
    [0, belt - 0.12, depthAt(belt - 0.12, 0) + apronRoom + 0.004],
    [0.07, 0.045, 0.006],
    style([0.86, 0.85, 0.82]),
  );

  const neck = heightFromTop(frame, 2);
  for (const side of bothSides) {
    const strap: Vec3[] = [
      [0.07 * side, top, depthAt(top, 0.07 * side) + apronRoom],
      offTorso(frame, neck, 0.5 * side, [0, 0.012, 0.006]),
      offTorso(frame, neck, Math.PI - 0.5 * side, [0, 0.012, -0.006]),
    ];
    const tie = [
      offTorso(frame, belt, 1.35 * side, [0.004 * side, 0, 0]),
      offTorso(frame, belt, 2.2 * side, [0.006 * side, 0, -0.004]),
      offTorso(frame, belt, Math.PI - 0.1 * side, [0, 0, -0.008]),
      offTorso(frame, belt, Math.PI - 0.1 * side, [0.03 * side, -0.07, -0.012]),
    ];
    for (const ribbon of [strap, tie]) addPathTube(mesh, ribbon, 0.006, linen, 4);
  }
}
