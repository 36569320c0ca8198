// Moving the town's clock on, by a frame, a nap or a night, with the farm's hours beside it.
import type { GameContext } from "../state";
import { runFarmHours } from "../valley/farm-hours";

/** At God Mode's fastest a day lasts three seconds, and a save every morning would stall it. */
const leastMsBetweenMorningSaves = 30_000;

/** The hour's step makes its frame a long one as it is. */
const secondsToMorningSave = 0.5;

/** Steps the town with the farm beside it. With `pause`, a long tick of the town may go on in the next call. */
export function passHours(game: GameContext, hours: number, pause?: () => boolean): void {
  game.sim.step(hours, pause);
  runFarmHours(game);
  if (!game.morningSaveDue) return;
  game.morningSaveDue = false;
  if (performance.now() - game.morningSavedAt < leastMsBetweenMorningSaves) return;
  game.morningSavedAt = performance.now();
  game.autosaveT = Math.min(game.autosaveT, secondsToMorningSave);
}

/** Skips at least one hour, and on until the clock is in the given hour or the limit is reached. */
export function passHoursUntil(game: GameContext, hourOfDay: number, mostHours: number): void {
  for (let passed = 0; passed < mostHours; passed++) {
    game.sim.step(1);
    runFarmHours(game);
    if (Math.floor(game.sim.time.hour) === hourOfDay) break;
  }
}
