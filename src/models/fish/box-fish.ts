// The box fish: a few coloured boxes that stand in for a fish whose model is not ready, or that has none.

import type { Rgb } from "../../core/colour";
import type { FishColours, FishShape } from "../../core/fish/species-types";
import { ModelMesh } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import { modelParts } from "../kit/parts";
import { boxFishShapes, type FishBox } from "./box-fish-shapes";
import { gammaToLinear, hexToUnit } from "./kit/colours";

export type { FishBox };

/** Where the line is tied, for the bodies whose snout is not at 0.46. The swordfish's is at the root of its bill. */
const mouthStations = new Map([
  ["eel", 0.45],
  ["sword", 0.3],
  ["sturgeon", 0.37],
]);

/** The colours are display values, unless `linear` is false: they then go to the vertices as they are. */
function boxMesh(boxes: readonly FishBox[], colours: readonly Rgb[], part = 0, linear = true): ModelMesh {
  const mesh = new ModelMesh();
  for (const box of boxes) {
    const [x0, y0, z0, x1, y1, z1] = box;
    const colour = fishBoxColour(box, colours);
    mesh.box(x0, y0, z0, x1, y1, z1, linear ? gammaToLinear(colour) : colour, part);
  }
  return mesh;
}

export function fishBoxColour(box: FishBox, colours: readonly Rgb[]): Rgb {
  const colour = box[6];
  return typeof colour === "number" ? colours[colour] : colour;
}

/** In the order of `boxFishSlots`. */
export function boxFishPalette(colours: FishColours): Rgb[] {
  return [...colours.map(hexToUnit), [0.05, 0.05, 0.05]];
}

/** An unknown body is drawn as a bass. */
export function boxFishBoxes(shape: FishShape): readonly FishBox[] {
  return boxFishShapes[Object.hasOwn(boxFishShapes, shape) ? shape : "bass"];
}

export function boxFishModel(shape: FishShape, colours: FishColours): ModelMesh & { mouth: Vec3 } {
  const mouth: Vec3 = [0, -0.015, mouthStations.get(shape) ?? 0.46];
  return Object.assign(boxMesh(boxFishBoxes(shape), boxFishPalette(colours), modelParts.pitching), { mouth });
}
