// Which water a point of the valley belongs to. Only the plan's shapes are asked, with generous margins and never the
// blocks, so a caller first makes sure that there is water at the point. The first rule that fits wins.

import {
  type Ellipse,
  ellipseRadius,
  inRect,
  insideRect,
  nearestOnPolyline,
  planeLength,
  polylineDistance,
  type Rect,
} from "../geometry";
import {
  alpineLake,
  beaverPond,
  creeks,
  farmPond,
  inflowRiver,
  marshArea,
  outflowRiver,
  shoreDistance,
  townLake,
} from "../valley/layout";
import { type WaterKind, waterLabels } from "./waters";

export interface NamedWater {
  type: WaterKind;
  label: string;
}

export const harborWaterRect: Rect = { x0: 790, z0: 954, x1: 862, z1: 1010 };

export function classifyWater(x: number, z: number): NamedWater | null {
  return stillWater(x, z) ?? creekWater(x, z) ?? coastalWater(x, z) ?? riverWater(x, z);
}

function stillWater(x: number, z: number): NamedWater | null {
  if (planeLength(x - farmPond.cx, z - farmPond.cz) < farmPond.r + 4) return named("pond");
  if (inEllipse(townLake, 8, x, z)) return named("lake");
  if (inEllipse(alpineLake, 5, x, z)) return named("alpine");
  return inEllipse(beaverPond, 7, x, z) ? named("beaver") : null;
}

/** A creek ends where the river that it joins is nearer. */
function creekWater(x: number, z: number): NamedWater | null {
  const creek = creeks.find(({ points, width }) => {
    const distance = polylineDistance(x, z, points);
    return distance < width + 4 && polylineDistance(x, z, outflowRiver.points) > distance;
  });
  return creek ? named(creek.id === "tamarack" ? "mtcreek" : "creek") : null;
}

function coastalWater(x: number, z: number): NamedWater | null {
  const fromShore = shoreDistance(x, z);
  if (insideRect(marshArea, x, z, 6) && fromShore < -3) return named("river", marshArea.name);
  if (inRect(harborWaterRect, x, z) && fromShore > -20) return named("harbor");
  if (fromShore > -6) return named(fromShore < 14 ? "surf" : fromShore < 64 ? "inshore" : "offshore");
  return null;
}

function riverWater(x: number, z: number): NamedWater | null {
  const inflow = nearestOnPolyline(inflowRiver, x, z);
  if (inflow.d < inflowRiver.width + 6) return named(inflow.at < 2 ? "creek" : "river");
  const outflow = nearestOnPolyline(outflowRiver, x, z);
  if (outflow.d < outflowRiver.width + 10) return named("river", outflow.at > 7 ? "The river mouth" : "The Outflow");
  return null;
}

function inEllipse(ellipse: Ellipse, margin: number, x: number, z: number): boolean {
  return ellipseRadius(ellipse, x, z, margin) < 1;
}

function named(type: WaterKind, label = waterLabels[type]): NamedWater {
  return { type, label };
}
