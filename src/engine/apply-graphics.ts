// Pushes a record of graphics values into the mesher, the renderer and the particles.

import type { GraphicsQuality, GraphicsValues } from "../api/graphics";
import type { RendererApi } from "../api/renderer";
import type { GameSettings } from "../api/settings";
import { setFlowerDetail, setGrassDensity, setPlantCardDensity } from "./mesher/detail";
import { foliageDetail } from "./seasons";

type QualityRenderer = Pick<
  RendererApi,
  "shadowsEnabled" | "setShadowSize" | "cloudShadows" | "postOn" | "postLevels" | "rainRings" | "skyDetail"
>;

/** What `applyGraphics` needs of the game. */
export interface GraphicsTarget {
  readonly settings: Pick<GameSettings, "preset" | "gfx">;
  readonly renderer: QualityRenderer;
  readonly particles: { keep: number; wx: number };
  /** Missing until the first valley stands. */
  readonly world?: object;
  /** Queues every chunk for meshing, or only the grassy ones. */
  remeshAll(all: boolean): void;
  /** Applies the view ranges, the grass carpet and the crowds from the settings. */
  applyDetail(): void;
  resize(): void;
}

const defaultGlowLevels = 5;

/** Makes a quality the game's own. The settings are changed but not stored, so a scene's quality can be taken back. */
export function applyGraphics(game: GraphicsTarget, { preset, values }: GraphicsQuality): void {
  game.settings.gfx = { ...values };
  game.settings.preset = preset;
  const stale = setVegetationQuality(values);
  if (stale !== "none" && game.world) game.remeshAll(stale === "all");
  setRendererQuality(game.renderer, values);
  game.particles.keep = values.particles;
  game.particles.wx = values.weather;
  game.applyDetail();
  game.resize();
}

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
