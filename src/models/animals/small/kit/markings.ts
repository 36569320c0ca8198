// Markings are painted onto a piece after it is built, facet by facet, so each facet keeps its own slight shade.

import type { Rgb } from "../../../../core/colour";
import type { ModelMesh } from "../../../../core/model-mesh";
import type { Vec3 } from "../../../../core/vec";
import type { Colour } from "../../../kit/shading";
import { asColour, grey } from "../../../kit/shading";

/** A factor on each channel, and the slot that the facet moves to, if any. */
export type Marking = readonly [multiplier: Rgb, slot?: number];

/** Gets a facet's centroid and normal. */
export type MarkingRule = (centre: Vec3, normal: Vec3) => Marking | null;

/** Marks the facets from vertex `first` on. */
export function recolourTriangles(mesh: ModelMesh, first: number, rule: MarkingRule): void {
  const { p, n, c, s, count } = mesh;
  const mean = (at: number) => (p[at] + p[at + 3] + p[at + 6]) / 3;
  for (let vertex = first; vertex < count; vertex += 3) {
    const at = 3 * vertex;
    const marking = rule([mean(at), mean(at + 1), mean(at + 2)], [n[at], n[at + 1], n[at + 2]]);
    if (!marking) continue;
    const [multiplier, slot] = marking;
    for (let k = 0; k < 9; k++) c[at + k] *= multiplier[k % 3];
    if (slot !== undefined) s?.fill(slot, vertex, vertex + 3);
  }
}

/** Marks whatever `add` appends. */
export function addMarked(mesh: ModelMesh, rule: MarkingRule, add: () => void): void {
  const first = mesh.count;
  add();
  recolourTriangles(mesh, first, rule);
}

/** Turns a piece of the colour `from` into the fixed colour `to`. */
export function repaint(from: Colour, to: Colour): Marking {
  const [before, after] = [asColour(from), asColour(to)];
  return [[after[0] / before[0], after[1] / before[1], after[2] / before[2]], 0];
}

export function darken(factor: number): Marking {
  return [grey(factor)];
}

/** Whether the whole part of a number is odd, also below 0. */
export function isOddStep(value: number): boolean {
  return (Math.floor(value) & 1) === 1;
}
