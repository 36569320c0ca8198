// Starting the frame clocks afresh whenever play was interrupted, so that the gap is never judged as a slow frame.
import type { GameState } from "../state";
import { resetFramePacing } from "./pacing";

const warmUpSeconds = 3;

export function resetFrameTiming(game: GameState): void {
  resetFramePacing(game.framePacing);
  resetQualitySamples(game);
}

export function resetQualitySamples({ pick, dyn }: GameState): void {
  if (pick) {
    pick.t = -warmUpSeconds;
    pick.n = 0;
    pick.sum = 0;
  }
  dyn.acc = 0;
  dyn.n = 0;
  dyn.cooldown = warmUpSeconds;
}
