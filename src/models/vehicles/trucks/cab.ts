// The cab of the heavy trucks, in two forms: with a bonnet in front of the windscreen, or flat-fronted over the engine.
import type { ModelMesh } from "../../../core/model-mesh";
import { bothSides } from "../../kit/frames";
import { addRod } from "../../kit/lofted";
import type { Colour } from "../../kit/shading";
import { bodyPaint, type CapProfile, defaultCapProfile, flatCapProfile, loftBody } from "../kit/body";
import { type BodySection, bodySections, type WheelArch } from "../kit/body-section";
import { blackTrim, fixedFinish, glassGradient } from "../kit/colours";
import { addGlassPanel, addSoftBox, panelOutline } from "../kit/panels";

/** The windscreen's foot, and the bonnet's height. */
interface Nose {
  z: number;
  y: number;
}

export interface TruckCab {
  /** The front and the back. */
  zf: number;
  zc: number;
  /** Half-width, and the heights of the bottom, the shoulder, the roof edge and the crown. */
  w: number;
  yb: number;
  ys: number;
  yr: number;
  yt: number;
  /**
   * Its presence picks the form: with it the cab gets a bonnet, without it a flat front and a
   * separate windscreen panel.
   */
  nose?: Nose;
  /** Trucks are never tinted. The other colours are this one if missing. */
  paint: Colour;
  roof?: Colour;
  /**
   * The rocker falls back to this colour before it falls back to the paint.
   */
  lower?: Colour;
  rocker?: Colour;
  /** The panel round a flat front's windscreen. */
  front?: Colour;
  /**
   * The arches over the front wheels. Each truck repeats its frontZ and wheel radius here as z and
   * y, with a larger `ra` for the gap, so the two tables must change together.
   */
  wheels: readonly WheelArch[];
}

// biome-ignore format: table
const cabOverCap: CapProfile = [[0.97, 0.03], [0.88, 0.055], [0.66, 0.07], [0, 0.075]];

/**
 * Lofts the shell from a list of cross-sections, then hangs the mirrors on it. Only the
 * flat-fronted form goes on to add a front panel and a windscreen.
 */
export function addTruckCab(mesh: ModelMesh, cab: TruckCab): void {
  const { zf, w, yb, ys, yr, yt, nose, paint, roof = paint, lower = paint, rocker = lower, front = paint } = cab;
  const scheme = bodyPaint({
    paint: fixedFinish(paint),
    roof: fixedFinish(roof),
    lower: fixedFinish(lower),
    rocker: fixedFinish(rocker),
    glass: glassGradient(ys, yr),
  });
  const keys = nose ? bonnetSections(cab, nose) : cabOverSections(cab);
  loftBody(mesh, keys, cab.wheels, scheme, { capF: nose ? defaultCapProfile : cabOverCap, capR: flatCapProfile });
  // The mirrors sit just behind the windscreen: 0.1 behind its foot on a bonneted cab, 0.25 behind
  // the front on a flat one.
  for (const side of bothSides) addTruckMirror(mesh, cab, side, nose ? nose.z - 0.1 : zf - 0.25);
  if (nose) return;
  // The panel's face lies at zf + 0.085, and the flat-fronted trucks place their headlights by it:
  // with zf 3.05 the fire engine's are at 3.135.
  addSoftBox(mesh, [0.03 - w, yb + 0.03, zf, w - 0.03, yt - 0.14, zf + 0.085], 0.07, front);
  const windscreen = panelOutline([0.13 - w, ys + 0.1, w - 0.13, yr - 0.12], 0.06, 0.1);
  // The glass starts 5 mm inside the panel and ends 13 mm in front of it.
  addGlassPanel(mesh, windscreen, "z", zf + 0.08, zf + 0.098, ys, yr);
}

/**
 * The rows run from front to back and must stay in that order, so the windscreen's foot has to be
 * more than 0.42 ahead of `zc`. Along the bonnet the shoulder and roof edge share one height,
 * which leaves no room for side windows.
 */
function bonnetSections({ zf, zc, w, yb, ys, yr, yt }: TruckCab, { z, y }: Nose): BodySection[] {
  const sill = ys + 0.05;
  return bodySections(
    [
      [zf, w - 0.12, yb + 0.1, y - 0.18, y - 0.14, y - 0.14, y - 0.06, 0, "body"],
      [zf - 0.12, w - 0.04, yb, y - 0.06, y - 0.02, y - 0.02, y + 0.05, 0, "body"],
      [z + 0.1, w, yb, y, y + 0.04, y + 0.04, y + 0.12, 0, "body"],
      [z, w, yb, ys, sill, sill, ys + 0.12, 0, "ws"],
      [z - 0.4, w, yb, ys, sill, yr, yt, 0.1, "cab"],
      [zc + 0.02, w, yb, ys, sill, yr, yt, 0.1, "rw"],
      [zc, w - 0.02, yb, ys, sill, yr - 0.05, yt - 0.04, 0.09, "body"],
    ],
    { lip: 0.07, bul: 0.03 },
  );
}

/**
 * The front row is lower and narrower than the next, which rounds the brow. With yt 2.86 the crown
 * climbs from 2.68 to 2.86 over 0.22 m. The panel added later reaches past this row on every side.
 */
function cabOverSections({ zf, zc, w, yb, ys, yr, yt }: TruckCab): BodySection[] {
  const sill = ys + 0.05;
  return bodySections(
    [
      [zf, w - 0.05, yb + 0.06, ys - 0.06, ys - 0.02, yr - 0.12, yt - 0.18, 0.06, "pil"],
      [zf - 0.22, w, yb, ys, sill, yr, yt, 0.09, "cab"],
      [zc + 0.02, w, yb, ys, sill, yr, yt, 0.09, "rw"],
      [zc, w - 0.02, yb, ys, sill, yr - 0.05, yt - 0.04, 0.08, "body"],
    ],
    { lip: 0.015, bul: 0 },
  );
}

function addTruckMirror(mesh: ModelMesh, { w, ys }: TruckCab, side: number, z: number): void {
  // Measures outward from the cab's side, so the same distances serve left and right.
  const out = (distance: number) => side * (w + distance);
  for (const y of [ys + 0.12, ys + 0.62]) {
    // The arms begin 0.02 inside the cab's side, so that no gap shows at the joint.
    addRod(mesh, [out(-0.02), y, z], [out(0.2), y + 0.02, z - 0.04], 0.014, 5, blackTrim);
  }
  addSoftBox(mesh, [out(0.16), ys + 0.06, z - 0.1, out(0.25), ys + 0.7, z - 0.03], 0.03, blackTrim);
  const glass = panelOutline([z - 0.09, ys + 0.1, z - 0.04, ys + 0.66], 0);
  addGlassPanel(mesh, glass, "x", out(0.245), out(0.255), ys, ys + 0.7);
}
