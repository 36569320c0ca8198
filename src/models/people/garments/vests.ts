// The garments without sleeves: the knitted vest, the waistcoat and the overalls.

import type { ModelMesh } from "../../../core/model-mesh";
import type { Vec3 } from "../../../core/vec";
import { addPathTube } from "../../kit/body-shapes";
import { bothSides } from "../../kit/frames";
import { listOf } from "../../kit/outlines";
import { personColours } from "../../kit/palettes";
import { grey, shadeColour, white } from "../../kit/shading";
import { ell, kitDetail } from "../../kit/surfaces";
import type { BodyFrame } from "../body/frame-tables";
import { heightFromTop, offTorso, onFront, torsoFrontDraped, torsoHalfWidth } from "../body/torso";
import type { StyleMaker } from "../styles";
import { slots } from "../styles";
import {
  addClosedShell,
  addFrontPanel,
  addOpenShell,
  fittedHeight,
  frontLine,
  garmentFrame,
  ovalRing,
  shellRows,
  torsoRing,
} from "./tailoring";

export function addKnitVest(mesh: ModelMesh, frame: BodyFrame, style: StyleMaker): void {
  const wool = "#9a8a62";
  const to = fittedHeight(frame, 1.43);
  const vest = garmentFrame(frame, { from: frame.belt - 0.1, to, width: [1.06, 0.01], depth: [1.12, 0.012] });
  addOpenShell(mesh, vest, () => 0.1 * Math.PI, shellRows(8), style(wool));
  if (kitDetail().lowDetail) return;
  const addPockets = (x: number, y: number) => {
    for (const side of bothSides) {
      const centre = onFront(vest, side * x, fittedHeight(frame, y), 0.008);
      ell(mesh, centre, [0.042, 0.038, 0.01], style(shadeColour(wool, 0.86)), 5, 3);
    }
  };
  addPockets(0.09, 1.07);
  if (!frame.bust) addPockets(0.08, 1.26);
}

/** In the shirt's colour; the shirt under it is white. */
export function addWaistcoat(mesh: ModelMesh, frame: BodyFrame, style: StyleMaker): void {
  const to = fittedHeight(frame, 1.44);
  const waistcoat = garmentFrame(frame, { from: frame.belt - 0.08, to, width: [1.05, 0.006], depth: [1.12, 0.008] });
  const bottom = waistcoat.body[0][0];
  const top = heightFromTop(waistcoat, 1);
  addClosedShell(mesh, waistcoat, shellRows(8), style);
  const ribs = kitDetail().lowDetail ? [] : listOf(4, (rib) => bottom + 0.06 + 0.1 * rib);
  for (const y of ribs.filter((height) => height < top - 0.02)) {
    const ring = torsoRing(waistcoat, () => y, 0.004);
    addPathTube(mesh, ring, 0.0035, style([0.55, 0.55, 0.58], slots.shirt), 4, 1);
  }
  addPathTube(mesh, frontLine(waistcoat, 0, top, bottom + 0.005, 0.003, 7), 0.004, style("#1c1d22"), 4, 1);

  const [neckBottom, , neckRadius] = frame.neck;
  const outer = ovalRing(neckRadius + 0.022, 1.1 * (neckRadius + 0.022), neckBottom + 0.035);
  const inner = ovalRing(neckRadius + 0.008, 1.08 * (neckRadius + 0.008), neckBottom + 0.075);
  addPathTube(mesh, outer, 0.018, style([0.9, 0.9, 0.92], slots.shirt), 5, 1);
  addPathTube(mesh, inner, 0.009, style(personColours.whiteShirt), 5, 1);
}

export function addOveralls(mesh: ModelMesh, frame: BodyFrame, style: StyleMaker): void {
  const { belt, bust } = frame;
  const denim = style(white, slots.trousers);
  const top = belt + (frame.kid ? 0.2 : 0.3);
  const depthAt = (y: number, x: number) => torsoFrontDraped(frame, y, x, belt);
  const halfWidth = (y: number) => torsoHalfWidth(frame, y) * (bust ? 0.74 : 0.56);
  const offset = bust ? 0.016 : 0.008;
  addFrontPanel(mesh, { depthAt, halfWidth, top, bottom: belt - 0.02, offset, grid: bust ? [16, 20] : [6, 6] }, denim);

  const shoulders = heightFromTop(frame, 3);
  for (const side of bothSides) {
    const x = 0.8 * side * halfWidth(top);
    const strap: Vec3[] = [
      [x, top, depthAt(top, x) + 0.008],
      offTorso(frame, shoulders + 0.01, 0.4 * side, [0, 0.01, 0.01]),
      offTorso(frame, shoulders, Math.PI - 0.35 * side, [0, 0.008, -0.01]),
      offTorso(frame, belt + 0.08, Math.PI - 0.25 * side, [0, 0, -0.008]),
    ];
    addPathTube(mesh, strap, 0.009, denim, 4);
    const buckle: Vec3 = [x, top - 0.012, depthAt(top - 0.012, x) + offset + 0.004];
    ell(mesh, buckle, [0.01, 0.01, 0.005], style(personColours.gold), 6, 4);
  }
  const pocket: Vec3 = [0, top - 0.09, depthAt(top - 0.09, 0) + 0.012];
  ell(mesh, pocket, [0.04, 0.03, 0.005], style(grey(0.86), slots.trousers), 6, 3);
}
