// The two industrialists' own cars. They take no tint.

import type { ModelMesh } from "../../core/model-mesh";
import { modelFamily } from "../kit/family";
import { buildClassicCar } from "./cars/classic-car";
import { buildModernCar } from "./cars/modern-car";

function villainCarModel(key: string): ModelMesh {
  return key === "halvorsen" ? buildClassicCar() : buildModernCar();
}

/** Named by "vcar_" and the owner's key. */
export const villainCarModels = modelFamily("vcar_", ["halvorsen", "vance"], villainCarModel);
