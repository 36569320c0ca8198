// Wings, fins, fans and webs: a faceted sheet with a thickness, which shows from both sides.

import { clamp } from "../../../../core/math";
import type { ModelMesh } from "../../../../core/model-mesh";
import type { Vec3 } from "../../../../core/vec";
import { centroid, vecAddScaled, vecCross, vecDot, vecNormalize, vecScale, vecSub } from "../../../../core/vec";
import type { SurfacePoint } from "../../../kit/facets";
import { facetNormal, nextFacetShade, pushKitVertex } from "../../../kit/facets";
import { listOf } from "../../../kit/outlines";
import type { Colour } from "../../../kit/shading";
import { shadeColour } from "../../../kit/shading";
import type { SurfaceStyle } from "../../../kit/surfaces";

export interface SheetStyle extends SurfaceStyle {
  /** The way that its top faces; +y if missing. */
  up?: Vec3;
  /** The lower side's colour where that differs. */
  underside?: Colour;
  /** False leaves its edges open. */
  rim?: boolean;
}

/** The colour and slot of a grid point; null for the style's own. */
export type SheetPaint = (u: number, v: number) => readonly [colour: Colour, slot: number] | null;

interface SheetCorner {
  point: Vec3;
  colour: Colour;
  slot: number;
}

interface SheetNode {
  top: SheetCorner;
  bottom: SheetCorner;
  normal: Vec3;
}

export function addThinSheet(
  mesh: ModelMesh,
  nu: number,
  nv: number,
  pointAt: SurfacePoint,
  thickness: number | ((u: number, v: number) => number),
  style: SheetStyle,
  paint?: SheetPaint,
): void {
  // The map bends the middle surface before slopes are measured, so normals and `up` belong to the
  // placed sheet and not to the flat one. The quads are given `style` for its part and pivot
  // alone, so the map is not applied twice.
  const { X: map, up = [0, 1, 0], rim = true } = style;
  const placed: SurfacePoint = map ? (u, v) => map(pointAt(u, v)) : pointAt;
  // One sample of the sheet makes both faces: half the thickness is added along the normal and
  // half taken away. The rim later joins these same corners, so no gap can open between face and
  // edge.
  const nodeAt = (u: number, v: number): SheetNode => {
    const middle = placed(u, v);
    const normal = sheetNormal(placed, u, v, up);
    const half = (typeof thickness === "number" ? thickness : thickness(u, v)) / 2;
    const [colour, slot] = paint?.(u, v) ?? [style.col, style.slot ?? 0];
    // An underside colour overrides `paint` on the lower face and takes slot 0. Without one, the
    // lower face copies the upper one's colour and slot.
    const below = style.underside ? { colour: style.underside, slot: 0 } : { colour, slot };
    return {
      top: { point: vecAddScaled(middle, normal, half), colour, slot },
      bottom: { point: vecAddScaled(middle, normal, -half), ...below },
      normal,
    };
  };
  const grid = listOf(nu + 1, (i) => listOf(nv + 1, (j) => nodeAt(i / nu, j / nv)));
  for (let i = 0; i < nu; i++) {
    for (let j = 0; j < nv; j++) {
      const cell = [grid[i][j], grid[i + 1][j], grid[i + 1][j + 1], grid[i][j + 1]];
      // The four normals are averaged to tell the quad which way to face; the lower face takes the
      // reverse.
      const facing = centroid(cell.map((node) => node.normal));
      addSheetQuad(
        mesh,
        cell.map((node) => node.top),
        facing,
        style,
      );
      addSheetQuad(
        mesh,
        cell.map((node) => node.bottom),
        vecScale(facing, -1),
        style,
      );
    }
  }
  if (rim) addSheetRim(mesh, grid, style);
}

function addSheetRim(mesh: ModelMesh, grid: readonly SheetNode[][], style: SurfaceStyle): void {
  // The mean of all the points stands for the inside of the sheet, and each edge quad faces away
  // from it.
  const middle = centroid(grid.flat().flatMap(({ top, bottom }) => [top.point, bottom.point]));
  const borders = [grid[0], grid[grid.length - 1], grid.map((row) => row[0]), grid.map((row) => row[row.length - 1])];
  for (const border of borders) {
    for (let k = 1; k < border.length; k++) {
      const corners = [border[k - 1].top, border[k].top, border[k].bottom, border[k - 1].bottom];
      addSheetQuad(mesh, corners, vecSub(centroid(corners.map(({ point }) => point)), middle), style);
    }
  }
}

function addSheetQuad(mesh: ModelMesh, corners: readonly SheetCorner[], facing: Vec3, style: SurfaceStyle): void {
  // The quad is split into corners 0, 1, 2 and 0, 2, 3. Where a border narrows to a point, one of
  // the two may have no area and so no normal, and is left out.
  for (const second of [1, 2]) {
    const facet = [corners[0], corners[second], corners[second + 1]];
    const normal = facetNormal([facet[0].point, facet[1].point, facet[2].point], facing);
    if (!normal) continue;
    // Drawn once for the facet, so that its three vertices share one shade.
    const shade = nextFacetShade();
    for (const { point, colour, slot } of facet) {
      pushKitVertex(mesh, point, normal, shadeColour(colour, shade), style.part, style.piv, slot);
    }
  }
}

/**
 * Half the distance between the two samples of a slope, in units of u or v.
 */
const slopeStep = 0.001;

/** Taken a little inside the borders, where a sheet may narrow to a point. */
function sheetNormal(pointAt: SurfacePoint, borderU: number, borderV: number, up: Vec3): Vec3 {
  // At u = 0 this gives 0.001, so the samples fall at 0 and 0.002 and `pointAt` is not asked for a
  // point beyond the sheet.
  const u = clamp(borderU, slopeStep, 1 - slopeStep);
  const v = clamp(borderV, slopeStep, 1 - slopeStep);
  const alongU = vecNormalize(vecSub(pointAt(u + slopeStep, v), pointAt(u - slopeStep, v)));
  const alongV = vecNormalize(vecSub(pointAt(u, v + slopeStep), pointAt(u, v - slopeStep)));
  const normal = vecNormalize(vecCross(alongU, alongV));
  // Mirrored wings reverse the cross product, so the sign is settled by `up` and not by the order
  // of u and v.
  return vecDot(normal, up) < 0 ? vecScale(normal, -1) : normal;
}
