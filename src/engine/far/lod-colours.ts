// The colour that each block shows from far away.
import { grassyFlag, leafyFlag } from "../../core/blocks/flags";
import { type BlockDef, blockDefs } from "../../core/blocks/registry";
import type { Rgb } from "../../core/colour";
import { tileAtlas } from "../../core/tiles/atlas";
import { meanOpaqueColour } from "../seasons/mean-colour";

/** Grass and leaves are painted pale and tinted by the shaders; these stand for that. */
const grassGain: Rgb = [1.05, 1.03, 1.05];
const leafGain: Rgb = [0.5, 0.86, 0.4];
const noGain: Rgb = [1, 1, 1];

let topColours: Rgb[] | null = null;

/** The mean colour of every block's top, by block id, as gamma-encoded bytes. */
export function lodTopColors(): readonly Rgb[] {
  topColours ??= blockDefs.map(topColour);
  return topColours;
}

function topColour(def: BlockDef): Rgb {
  if (def.id === 0) return [0, 0, 0];
  const mean = (def.top ? meanOpaqueColour(tileAtlas[def.tTop].px) : null) ?? [128, 128, 128];
  const flags = def.flags | (def.topFlags ?? 0);
  const gain = flags & grassyFlag ? grassGain : flags & leafyFlag ? leafGain : noGain;
  return [mean[0] * gain[0], mean[1] * gain[1], mean[2] * gain[2]];
}

/** The earthy shade of a step between two heights. */
export function skirtColour(top: Rgb): Rgb {
  return [0.8 * top[0] + 10, 0.7 * top[1] + 8, 0.62 * top[2] + 6];
}
