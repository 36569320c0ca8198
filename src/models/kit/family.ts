// Names a row of models that one builder makes.
import type { MeshData, ModelTable } from "../../core/model-mesh";

/** One entry for each variant, named by the prefix and the variant. */
export function modelFamily<const Variant extends string | number>(
  prefix: string,
  variants: readonly Variant[],
  build: (variant: Variant) => MeshData,
): ModelTable {
  return Object.fromEntries(variants.map((variant) => [`${prefix}${variant}`, () => build(variant)]));
}
