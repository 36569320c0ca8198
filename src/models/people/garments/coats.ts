// The garments that reach below the hips: the jacket with its tie, the winter coat and the frock coat.

import { clamp01, lerp, twoPi } from "../../../core/math";
import type { ModelMesh } from "../../../core/model-mesh";
import { vecAdd } from "../../../core/vec";
import { addPathTube } from "../../kit/body-shapes";
import type { SurfacePoint } from "../../kit/facets";
import { bothSides } from "../../kit/frames";
import { sampleAlong } from "../../kit/outlines";
import { personColours } from "../../kit/palettes";
import { grey, white } from "../../kit/shading";
import type { SurfaceStyle } from "../../kit/surfaces";
import { addSideStrip, ell, kitDetail, kitDetailCount, squarish, surf } from "../../kit/surfaces";
import type { BodyFrame } from "../body/frame-tables";
import {
  collarHeight,
  heightFromTop,
  offTorso,
  onFront,
  torsoFrontDraped,
  torsoFrontZ,
  torsoHalfWidth,
} from "../body/torso";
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
  rowsOver,
  shellRows,
  torsoRing,
} from "./tailoring";

export function addJacket(mesh: ModelMesh, frame: BodyFrame, style: StyleMaker): void {
  // `garmentFrame` builds a new station array, so adding a hem to it leaves the wearer's own frame
  // unchanged. A half width of 0.18 becomes 0.2008 here.
  const jacket = garmentFrame(frame, { from: frame.legTop - 0.02, width: [1.06, 0.01], depth: [1.1, 0.01] });
  const [, hipWidth, hipDepth, hipZ] = jacket.body[0];
  const hem = frame.legTop - 0.08;
  // The hem has to go in first place, before the shell is built, because `addOpenShell` starts at
  // `body[0]`.
  jacket.body.unshift([hem, 1.02 * hipWidth, 1.04 * hipDepth, hipZ]);
  const button = frame.belt + 0.1;
  const chest = fittedHeight(frame, 1.4);
  // This is the half angle of the gap. It is narrowest at the button, 0.03 of pi or 5.4 degrees,
  // and widens to 18 at the hem and 39.6 at the chest. Both branches give the same value at the
  // button, so the edge has no jump.
  const opening = (y: number) =>
    y < button
      ? Math.PI * lerp(0.1, 0.03, clamp01((y - hem) / (button - hem)))
      : Math.PI * lerp(0.03, 0.22, clamp01((y - button) / (chest - button)));
  addOpenShell(mesh, jacket, opening, shellRows(12), style(white, slots.shirt));
  ell(mesh, onFront(jacket, 0, button, 0.004), [0.01, 0.01, 0.005], style("#1c1a1a"), 6, 4);
  if (kitDetail().lowDetail) return;
  for (const side of bothSides) {
    // The lapel is laid from the opening's own angle, so it follows the edge. Halfway up it lies
    // 0.15 radians outside it and is 0.02 thick, against 0.05 and 0.008 at the ends.
    const lapel = sampleAlong(5, (t) => {
      const y = lerp(button, chest + 0.01, t);
      return offTorso(jacket, y, side * (opening(y) + 0.05 + 0.1 * Math.sin(Math.PI * t)), [0, 0, 0.006]);
    });
    addPathTube(mesh, lapel, (t) => 0.008 + 0.012 * Math.sin(Math.PI * t), style(grey(0.8), slots.shirt), 4, 1);
  }
}

export function addTie(mesh: ModelMesh, frame: BodyFrame, style: StyleMaker): void {
  const top = collarHeight(frame) + 0.005;
  const bottom = frame.belt + 0.05;
  // The power makes the tie widen quickly under the knot: halfway down the half width is already
  // about 0.025 of the final 0.03.
  const halfWidth = (y: number) => lerp(0.016, 0.03, clamp01((top - y) / (top - bottom)) ** 0.6);
  // The depth comes from the body's frame and not the jacket's, so the tie lies on the shirt
  // inside the opening.
  const depthAt = (y: number, x: number) => torsoFrontZ(frame, y, x);
  addFrontPanel(mesh, { depthAt, halfWidth, top, bottom, offset: 0.012, grid: [3, 14] }, style("#6e1f2c"));
}

export function addCoat(mesh: ModelMesh, frame: BodyFrame, style: StyleMaker, sitting: boolean): void {
  const coat = coatFrame(frame);
  const [hipY, hipWidth, hipDepth] = coat.body[0];
  const skirtLength = frame.kid ? 0.14 : 0.22;
  // Sitting, the coat ends just under the leg tops, so that no skirt hangs through the raised
  // thighs.
  const hem = frame.legTop - (sitting ? 0.02 : skirtLength);
  // Stations must rise from the hem, and the shell starts at the first. With the hem at 0.68 and
  // the hips at 0.9 the middle one is at 0.79, which makes the skirt flare evenly.
  coat.body.unshift([hem, 1.1 * hipWidth, 1.18 * hipDepth, 0], [(hem + hipY) / 2, 1.05 * hipWidth, 1.1 * hipDepth, 0]);
  addClosedShell(mesh, coat, shellRows(12), style);

  const collar = collarHeight(frame);
  const trim = style(grey(0.84), slots.shirt);
  const roll = torsoRing(frame, () => collar + 0.005, 0.12).map((point) => vecAdd(point, [0, 0.01, 0]));
  addPathTube(mesh, roll, 0.02, trim, 5, 1);
  for (const button of frontLine(coat, 0, collar - 0.12, collar - 0.6, 0.004, 5)) {
    // The five buttons are 0.12 apart whatever the coat's length, so on a short or seated coat
    // those near or below the hem are dropped.
    if (button[1] > hem + 0.05) ell(mesh, button, [0.011, 0.011, 0.006], style("#2a2420"), 6, 4);
  }
  addPathTube(mesh, frontLine(coat, 0.015, collar - 0.02, hem + 0.01, 0.002, 5), 0.004, trim, 3);
}

/**
 * The shell and the tails both use this half angle, about 30.6 degrees, so their front edges line
 * up.
 */
const frockOpening = 0.17 * Math.PI;

export function addFrock(mesh: ModelMesh, frame: BodyFrame, style: StyleMaker, sitting: boolean): void {
  const frock = coatFrame(frame);
  const cloth = style(white, slots.shirt);
  addOpenShell(mesh, frock, () => frockOpening, shellRows(12), cloth);
  if (!sitting) addFrockTails(mesh, frock, cloth);
  // The front is fitted to the body's frame, and only its lower end is taken from the frock.
  addFrockFront(mesh, frame, frock.body[0][0] + 0.02, style);
  const [neckBottom, , neckRadius] = frame.neck;
  const collar = ovalRing(neckRadius + 0.012, 1.05 * (neckRadius + 0.012), neckBottom + 0.05, 0.02);
  addPathTube(mesh, collar, 0.012, style(personColours.whiteShirt), 5, 1);
}

/**
 * Stations lower than this are dropped, so `body[0]` is the hip section that both coats build
 * downwards from.
 */
function coatFrame(frame: BodyFrame): BodyFrame {
  return garmentFrame(frame, { from: frame.legTop - 0.02, width: [1.07, 0.012], depth: [1.1, 0.012] });
}

function addFrockTails(mesh: ModelMesh, frock: BodyFrame, cloth: SurfaceStyle): void {
  const [hipY, hipWidth, hipDepth, hipZ] = frock.body[0];
  // The tails begin 0.03 above the shell's lower edge, and this overlap hides the join. They end
  // just above the knee.
  const heightAt = (v: number) => lerp(hipY + 0.03, frock.knee + 0.05, v);
  const pointAt: SurfacePoint = (u, v) => {
    const angle = lerp(frockOpening, twoPi - frockOpening, u);
    const cos = Math.cos(angle);
    // The extra depth counts only behind. At the hem the factor is 1.18 at the sides and 1.48 at
    // the middle of the back.
    const halfDepth = hipDepth * (1.06 + v * (0.12 + 0.3 * Math.max(0, -cos)));
    return [
      hipWidth * (1.02 + 0.14 * v) * squarish(Math.sin(angle), 2.8),
      heightAt(v),
      hipZ + halfDepth * squarish(cos, 2.8),
    ];
  };
  surf(mesh, kitDetailCount(18), kitDetailCount(6), pointAt, (_, v) => [0, heightAt(v), 0], cloth);
}

/** What the open frock shows: a waistcoat between the lapels, with cravat, buttons and a watch chain. */
function addFrockFront(mesh: ModelMesh, frame: BodyFrame, bottom: number, style: StyleMaker): void {
  const top = heightFromTop(frame, 3) - 0.01;
  const depthAt = (y: number, x: number) => torsoFrontDraped(frame, y, x, frame.belt) + (frame.bust?.size ? 0.01 : 0);
  // The panel narrows from 0.46 of the torso's half width to 0.26 at the top. The power keeps it
  // wide for longer, with about 0.38 halfway. Below `bottom` the clamp holds 0.46, which the
  // panel's lower 0.03 relies on.
  const halfWidth = (y: number) =>
    torsoHalfWidth(frame, y) * lerp(0.46, 0.26, clamp01((y - bottom) / (top - bottom)) ** 1.4);
  addFrontPanel(
    mesh,
    { depthAt, halfWidth, top, bottom: bottom - 0.03, offset: 0.005, grid: [8, rowsOver(frame, 10)] },
    style("#6b2430"),
  );

  const cravat = style("#9a9aa6");
  ell(mesh, onFront(frame, 0, top - 0.015, 0.014), [0.026, 0.02, 0.012], cravat);
  ell(mesh, onFront(frame, 0, top - 0.06, 0.01), [0.022, 0.04, 0.01], cravat);
  const facing = style([0.6, 0.6, 0.62], slots.shirt);
  for (const side of bothSides) {
    const inner = (y: number) => side * (halfWidth(y) - 0.006);
    // The inner edge lies 0.006 inside the panel, so no gap shows between them. The facing has no
    // width beyond the panel up to 0.08 above `bottom`, and reaches its full 0.055 at 0.22.
    const outer = (y: number) => side * (halfWidth(y) + 0.055 * clamp01((y - bottom - 0.08) / 0.14));
    addSideStrip(mesh, depthAt, top + 0.01, bottom + 0.06, inner, outer, 0.012, facing, 4, rowsOver(frame, 8));
  }

  const gold = style(personColours.gold);
  for (const button of frontLine(frame, 0, top - 0.13, top - 0.355, 0.009, 4)) {
    ell(mesh, button, [0.009, 0.009, 0.005], gold, 6, 4);
  }
  const chainY = top - 0.28;
  // biome-ignore format: table
  const links = [[0, 0], [0.03, 0.035], [0.065, 0.04], [0.095, 0.012]];
  // The table is drawn for a half width of 0.1 and scaled to the real one, so the last link lands
  // at 95 percent of it and the chain stays on the waistcoat. The second number is how far each
  // point hangs down.
  const chain = links.map(([x, sag]) => onFront(frame, (x * halfWidth(chainY)) / 0.1, chainY - sag, 0.013));
  addPathTube(mesh, chain, 0.0045, gold, 5);
}
