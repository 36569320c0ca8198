// On the very first run the game watches its own frames for a few seconds and steps the graphics preset to fit:
// down at most twice, or up once and no higher than "high".
import type { PresetName } from "../../api/graphics";
import { graphicsPresets, isPresetName, presetGfx, presetNames } from "../../engine/quality/graphics";
import { pageFlags } from "../page-flags";
import { pageStorage } from "../saves/page-storage";
import type { GameContext, PresetTuning } from "../state";
import { qualityVerdict } from "../time/pacing";
import { storeSettings } from "./stored-settings";

export type TunedGame = Pick<
  GameContext,
  "firstRun" | "pick" | "pickedNote" | "settings" | "mode" | "applySettings"
> & {
  hud: Pick<GameContext["hud"], "message" | "isModalOpen">;
};

const sampleSeconds = 4;

/** Called every frame with its real seconds; true when it changed the preset. */
export function tuneGraphics(game: TunedGame, seconds: number): boolean {
  if (game.pickedNote && game.mode === "farmer") {
    game.hud.message(game.pickedNote, 6);
    game.pickedNote = null;
  }
  return game.firstRun && !pageFlags.nopick && autoPick(game, seconds);
}

function autoPick(game: TunedGame, seconds: number): boolean {
  game.pick ??= { t: -3, n: 0, sum: 0, ups: 0, downs: 0 };
  const { pick, settings } = game;
  if (seconds <= 0 || game.hud.isModalOpen()) return false;
  pick.t += seconds;
  if (pick.t < 0) return false;
  pick.n++;
  pick.sum += seconds;
  if (pick.t < sampleSeconds) return false;

  const preset = nextPreset(game, pick);
  if (!preset) {
    settle(game);
    return false;
  }
  settings.preset = preset;
  settings.gfx = presetGfx(preset);
  game.applySettings();
  Object.assign(pick, { t: -1.5, n: 0, sum: 0 });
  return true;
}

/** Counts the step that it proposes. */
function nextPreset({ settings }: TunedGame, pick: PresetTuning): PresetName | null {
  if (!isPresetName(settings.preset)) return null;
  const index = presetNames.indexOf(settings.preset);
  const verdict = qualityVerdict((pick.sum / pick.n) * 1000, settings.fpsCap).preset;
  if (verdict < 0 && index > 0 && pick.downs < 2) {
    pick.downs++;
    return presetNames[index - 1];
  }
  if (verdict > 0 && index < presetNames.indexOf("high") && pick.ups + pick.downs === 0) {
    pick.ups++;
    return presetNames[index + 1];
  }
  return null;
}

function settle(game: TunedGame): void {
  const { preset } = game.settings;
  game.firstRun = false;
  game.pick = null;
  storeSettings(pageStorage, game.settings);
  const label = isPresetName(preset) ? graphicsPresets[preset].label : "Custom";
  game.pickedNote = `Graphics set to ${label} for this computer. Change it any time in Settings.`;
}
