// A sleeper: a head face up on the pillow, and a mound of blanket in the shirt's colour. Nothing of it moves.

import type { ModelMesh } from "../../../core/model-mesh";
import { white } from "../../kit/shading";
import type { Station } from "../../kit/surfaces";
import { limb, loft } from "../../kit/surfaces";
import type { BodyFrame } from "../body/frame-tables";
import type { StyleMaker } from "../styles";
import { slots, styleMaker } from "../styles";

const bedTop = 0.5;

export function addLyingFigure(
  mesh: ModelMesh,
  { kid, head }: BodyFrame,
  addTheHead: (style: StyleMaker) => void,
): void {
  addTheHead(styleMaker(([x, y, z]) => [x - head[0], 0.66 + (z - head[2]), -0.2 - (y - head[1])]));
  limb(mesh, [0, 0.59, -0.1], [0, 0.55, 0.04], 0.048, 0.055, styleMaker()(white, slots.skin));
  // The tallest are a twentieth taller, and still keep their feet off the footboard.
  const [length, half] = kid ? [0.95, 0.2] : [1.3, 0.25];
  // biome-ignore format: table
  const stations: Station[] = [
    [-0.06, 0.7 * half, 0.05], [0.08, half, 0.13], [0.35, 1.02 * half, 0.16], [0.6, 0.96 * half, 0.13],
    [(0.9 * length) / 1.35 + 0.1, 0.78 * half, 0.09], [length - 0.1, 0.72 * half, 0.1], [length, 0.5 * half, 0.06],
    [length + 0.02, 0, 0],
  ];
  const onBed = styleMaker(([x, along, height]) => [x, bedTop + Math.max(-0.02, height), along]);
  loft(mesh, stations, onBed(white, slots.shirt), 14, 3.2);
}
