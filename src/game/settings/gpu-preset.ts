// A first guess at the graphics preset, from the GPU's name. The first-run tuning corrects it from frame times.
import type { PresetName } from "../../api/graphics";

/** The first that matches wins. */
const presetsByName: readonly (readonly [RegExp, PresetName])[] = [
  [/rtx|radeon rx [67]|rx 7\d{3}|rx 6[789]|apple m[2-9] (pro|max)/, "ultra"],
  [/nvidia|geforce|gtx|radeon|amd|arc|apple m/, "high"],
  [/swiftshader|llvmpipe|software/, "low"],
  [/intel/, "medium"],
];

export function presetForGpuName(gpu: string): PresetName {
  return presetsByName.find(([pattern]) => pattern.test(gpu.toLowerCase()))?.[1] ?? "high";
}
