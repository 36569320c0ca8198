// The player's settings: one record for the page, shared by all farms.
import type { GraphicsValues, PresetName } from "./graphics";

export interface GameSettings {
  /** Mouse sensitivity; turning is 0.0022 radians a pixel times this. */
  sens: number;
  /** Field of view in degrees. */
  fov: number;
  /** Null until start-up has chosen one. */
  preset: PresetName | "custom" | null;
  gfx?: GraphicsValues;
  dynamicRes: boolean;
  headBob: boolean;
  reduceMotion: boolean;
  crouchToggle: boolean;
  /** Frames a second; 0 for no cap. */
  fpsCap: number;
  ambVol: number;
  /** Key remaps: the code pressed, to the code of the job it does. */
  keys: Record<string, string>;
  volume?: number;
  musicVol?: number;
  sfxVol?: number;
  uiScale?: number;
  keyCard?: boolean;
  invertY?: boolean;
  /** An older record's draw distance; start-up folds it into `gfx`. */
  viewDist?: number;
}
