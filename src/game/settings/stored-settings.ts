// The settings record in page storage. It belongs to the player, not to a farm, and has no backup.
import type { GameSettings } from "../../api/settings";
import { isRecord } from "../../core/json";
import type { TextStorage } from "../saves/page-storage";

const settingsKey = "quenmarl-v001-settings";

/** The defaults under whatever is stored; damaged text counts as nothing stored. */
export function loadSettings(storage: Pick<TextStorage, "getItem">): GameSettings {
  return {
    sens: 1,
    fov: 75,
    preset: null,
    dynamicRes: true,
    headBob: true,
    reduceMotion: false,
    crouchToggle: false,
    fpsCap: 0,
    ambVol: 1,
    keys: {},
    ...readStored(storage),
  };
}

export function storeSettings(storage: Pick<TextStorage, "setItem">, settings: GameSettings): void {
  try {
    storage.setItem(settingsKey, JSON.stringify(settings));
  } catch (error) {
    console.warn("save failed", error);
  }
}

function readStored(storage: Pick<TextStorage, "getItem">): Record<string, unknown> {
  try {
    const stored: unknown = JSON.parse(storage.getItem(settingsKey) ?? "null");
    return isRecord(stored) ? stored : {};
  } catch {
    return {};
  }
}
