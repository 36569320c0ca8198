// The valley from above, one pixel a column: each block in the mean colour of its top, shaded by height and slope.

import type { BlockDef, BlockName } from "../../../core/blocks/registry";
import { blockDefs, blockIds } from "../../../core/blocks/registry";
import { blockCross } from "../../../core/blocks/tables";
import type { Rgb } from "../../../core/colour";
import { clamp, clamp01 } from "../../../core/math";
import { tileAtlas } from "../../../core/tiles/atlas";
import { worldDims } from "../../../core/valley/dimensions";
import type { World } from "../../../core/world/world";

const foliageTints: Partial<Record<BlockName, Rgb>> = {
  grass: [0.62, 0.9, 0.45],
  leaves: [0.45, 0.75, 0.32],
  birch_leaves: [0.55, 0.8, 0.38],
};
const foliageGain = 1.35;
const faintestAlpha = 0.2 * 255;
/** How far a column is searched downward for something with a colour. */
const deepestLook = 6;
const noColour: Rgb = [90, 90, 90];

/** Red, green, blue and alpha of every column, row by row from the north-west corner. */
export function paintMapImage({ W, D, data, height }: World): Uint8ClampedArray<ArrayBuffer> {
  const colours = blockDefs.map(topColour);
  const passedOver = Uint8Array.from(colours, (colour, id) => (!colour || blockCross[id] ? 1 : 0));
  const palette = Float64Array.from(colours.flatMap((colour) => [...(colour ?? noColour)]));
  const pixels = new Uint8ClampedArray(W * D * 4).fill(255);
  const layer = W * D;
  const { water } = blockIds;
  for (let z = 0, column = 0; z < D; z++) {
    for (let x = 0; x < W; x++, column++) {
      const top = height[column];
      let y = Math.max(0, top);
      let id = data[column + layer * y];
      while (passedOver[id] && y > 0 && top - y < deepestLook) id = data[column + layer * --y];
      const at = column * 4;
      if (id === water) {
        const depth = clamp01((worldDims.SEA + 4 - top) / 10);
        pixels[at] = 46 - 16 * depth;
        pixels[at + 1] = 92 - 26 * depth;
        pixels[at + 2] = 150 - 20 * depth;
        continue;
      }
      const slope = 2 * top - height[x > 0 ? column - 1 : column] - height[z > 0 ? column - W : column];
      const light = (0.86 + 0.25 * clamp((top - 40) / 60, -1, 1)) * (1 + clamp(0.11 * slope, -0.3, 0.3));
      pixels[at] = palette[id * 3] * light;
      pixels[at + 1] = palette[id * 3 + 1] * light;
      pixels[at + 2] = palette[id * 3 + 2] * light;
    }
  }
  return pixels;
}

/** Null for air and for a top that is wholly clear. */
function topColour({ name, top, tTop }: BlockDef): Rgb | null {
  if (!top) return null;
  const { px } = tileAtlas[tTop];
  const sum = [0, 0, 0];
  let weight = 0;
  for (let at = 0; at < px.length; at += 4) {
    const alpha = px[at + 3];
    if (alpha < faintestAlpha) continue;
    weight += alpha;
    for (let channel = 0; channel < 3; channel++) sum[channel] += px[at + channel] * alpha;
  }
  if (weight === 0) return null;
  const tint = foliageTints[name];
  const mean = (channel: number) => (sum[channel] / weight) * (tint ? tint[channel] * foliageGain : 1);
  return [mean(0), mean(1), mean(2)];
}
