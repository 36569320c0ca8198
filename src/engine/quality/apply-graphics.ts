// Pushes a record of graphics values into the mesher and the renderer.

import type { GraphicsValues } from "../../api/graphics";
import type { RendererApi } from "../../api/renderer";
import { setFlowerDetail, setGrassDensity, setPlantCardDensity } from "../mesher/detail";
import { foliageDetail } from "../seasons/seasons";

type QualityRenderer = Pick<
  RendererApi,
  "shadowsEnabled" | "setShadowSize" | "cloudShadows" | "postOn" | "postLevels" | "rainRings" | "skyDetail"
>;

const defaultGlowLevels = 5;

/** Sets the detail with which plants are meshed, and tells which chunks that leaves out of date. */
export function setVegetationQuality({ vegetation, grass }: GraphicsValues): "all" | "grassy" | "none" {
  const foliageChanged = foliageDetail.level !== vegetation;
  foliageDetail.level = vegetation;
  const flowersChanged = setFlowerDetail(vegetation);
  const bladesChanged = setGrassDensity(vegetation);
  const cardsChanged = setPlantCardDensity(grass);
  if (foliageChanged || flowersChanged || bladesChanged) return "all";
  return cardsChanged ? "grassy" : "none";
}

export function setRendererQuality(renderer: QualityRenderer, values: GraphicsValues): void {
  renderer.shadowsEnabled = values.shadows > 0;
  renderer.setShadowSize(values.shadows >= 2 ? 4096 : 2048);
  renderer.cloudShadows = values.cloudShadows;
  renderer.postOn = values.glow;
  renderer.postLevels = values.glow ? values.glowLevels || defaultGlowLevels : 0;
  renderer.rainRings = values.weather >= 2;
  renderer.skyDetail = values.sky;
}
