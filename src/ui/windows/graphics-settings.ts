// The quality list and the single graphics values of the settings window. Each follows the other: a preset sets
// every value, and a changed value makes the list name the preset that the values now equal, or "Custom".

import type { GraphicsValues, QualityName } from "../../api/graphics";
import { percent } from "../../core/text";
import { presetGfx, presetNameOf } from "../../engine/quality/graphics";
import type { HudGame } from "../hud-game";
import {
  boxRow,
  type Choices,
  listRow,
  type Setting,
  type SettingRow,
  type SliderRange,
  share,
  sliderRow,
} from "./setting-rows";

// biome-ignore format: table
const qualities: Choices<QualityName> = [["low", "Low"], ["medium", "Medium"], ["high", "High"], ["ultra", "Ultra"], ["custom", "Custom"]];
// biome-ignore format: table
const shadowChoices: Choices<number> = [[0, "Off"], [1, "Low"], [2, "High"]];
// biome-ignore format: table
const lampChoices: Choices<number> = [[64, "Near (30 m round you)"], [96, "Medium (45 m)"], [128, "Far (60 m)"], [160, "Farthest (80 m)"]];
// biome-ignore format: table
const weatherChoices: Choices<number> = [[1, "Light"], [2, "Medium"], [3, "Full"]];

const drawDistance: SliderRange = { min: 160, max: 640, step: 16, format: (blocks) => `${blocks} blocks` };
/** Applying one of these rebuilds the terrain's meshes, so it waits until the slider is let go. */
const meshDetail: SliderRange = { min: 0, max: 1, step: 0.05, format: detailLevel, onRelease: true };

const defaultGlowLevels = 5;
/** Below this pixel ratio a sharper canvas would look no different. */
const highResolutionRatio = 1.05;

export function graphicsRows(game: HudGame): SettingRow[] {
  const { settings } = game;
  const values = () => {
    settings.gfx ??= presetGfx(settings.preset);
    return settings.gfx;
  };

  const quality = listRow<QualityName>(
    {
      id: "s-preset",
      label: "Quality",
      get: () => settings.preset ?? presetNameOf(values()),
      set(name) {
        settings.preset = name;
        if (name !== "custom") settings.gfx = presetGfx(name);
        for (const row of details) row.refresh();
        game.applySettings();
      },
    },
    qualities,
  );

  const value = <Key extends keyof GraphicsValues>(
    id: string,
    label: string,
    key: Key,
  ): Setting<GraphicsValues[Key]> => ({
    id,
    label,
    get: () => values()[key],
    set(chosen) {
      const gfx = values();
      gfx[key] = chosen;
      if (key === "glow" && gfx.glow) gfx.glowLevels ||= defaultGlowLevels;
      settings.preset = presetNameOf(gfx);
      quality.refresh();
      game.applySettings();
    },
  });

  const canSharpen = window.devicePixelRatio > highResolutionRatio;
  const details: SettingRow[] = [
    sliderRow(value("pf-vd", "Draw distance", "viewDist"), drawDistance),
    sliderRow(value("pf-res", "Resolution", "res"), share(0.5, 1)),
    ...(canSharpen ? [boxRow(value("pf-sharp", "Sharp on a high-res screen", "sharp"))] : []),
    listRow(value("pf-sh", "Shadows", "shadows"), shadowChoices),
    boxRow(value("pf-cs", "Cloud shadows", "cloudShadows")),
    boxRow(value("pf-glow", "Glow round lights", "glow")),
    listRow(value("pf-lamp", "Lamp and window light", "lamps"), lampChoices),
    sliderRow(value("pf-grass", "Grass", "grass"), { ...meshDetail, format: percent }),
    sliderRow(value("pf-vegetation", "Vegetation detail", "vegetation"), meshDetail),
    sliderRow(value("pf-sky", "Sky and stars", "sky"), meshDetail),
    sliderRow(value("pf-part", "Smoke, leaves and dust", "particles"), share(0.25, 1)),
    listRow(value("pf-wx", "Rain, snow and storms", "weather"), weatherChoices),
    sliderRow(value("pf-crowd", "People nearby", "crowd"), share(0.5, 1.25)),
    sliderRow(value("pf-wild", "Birds, bugs and fish nearby", "wildlife"), share(0.5, 1.5)),
  ];
  return [quality, ...details];
}

function detailLevel(value: number): string {
  if (value <= 0.4) return "Low";
  return value < 0.8 ? "Medium" : "High";
}
