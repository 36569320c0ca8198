// How the large animals are coloured. They are built faceted and white, each piece under a name; a rule then gives
// every facet its colour by that name, its place and its normal. So patches and blazes follow the facets' edges.

import type { Rgb } from "../../core/colour";
import { hexToLinear } from "../../core/colour";
import { ModelMesh } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import { withFacets } from "../kit/surfaces";

/** Labels every vertex that `add` appends. */
export type TagPiece<Name extends string> = (name: Name, add: () => void) => void;

/** A colour, alone or with the slot of the instance tint that multiplies it. */
export type FacetColour = Rgb | readonly [colour: Rgb, slot: number];

/** With `autoSlot`, every saturated colour takes tint 1, while whites, greys and blacks stay as they are. */
export function tagColouredModel<Name extends string>(
  build: (mesh: ModelMesh, tag: TagPiece<Name>) => void,
  colourOf: (name: Name, centre: Vec3, normal: Vec3) => FacetColour,
  autoSlot = false,
): ModelMesh {
  const mesh = new ModelMesh();
  const colourFacets = (name: Name, from: number) => {
    const { p, n, c, s, count } = mesh;
    const mean = (at: number) => (p[at] + p[at + 3] + p[at + 6]) / 3;
    for (let vertex = from; vertex < count; vertex += 3) {
      const at = 3 * vertex;
      const ruled = colourOf(name, [mean(at), mean(at + 1), mean(at + 2)], [n[at], n[at + 1], n[at + 2]]);
      const [colour, slot] = ruled.length === 2 ? ruled : [ruled, 0];
      // A white facet holds nothing but its own slight shade.
      const shade = c[at];
      for (let k = 0; k < 9; k++) c[at + k] = colour[k % 3] * shade;
      s?.fill(slot === 0 && autoSlot && isSaturated(colour) ? 1 : slot, vertex, vertex + 3);
    }
  };
  withFacets(() =>
    build(mesh, (name, add) => {
      const from = mesh.count;
      add();
      mesh.setSlot(0, from);
      colourFacets(name, from);
    }),
  );
  return mesh;
}

function isSaturated(colour: Rgb): boolean {
  const brightest = Math.max(...colour);
  return brightest > 0.06 && brightest - Math.min(...colour) > 0.25 * brightest;
}

/** A table of "#rrggbb" colours in linear light. */
export function linearColours<Name extends string>(table: Record<Name, string>): Record<Name, Rgb> {
  const linear = Object.entries<string>(table).map(([name, hex]) => [name, hexToLinear(hex)]);
  return Object.fromEntries(linear) as Record<Name, Rgb>;
}
