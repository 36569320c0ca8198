// While the title stands, the town rehearses: otherwise play's first hours, and its first midnight, would be felt.
import type { GameState } from "../state";

const msPerFrame = 4;

export function rehearseTown(game: GameState): void {
  const until = performance.now() + msPerFrame;
  game.rehearsal ??= game.sim.rehearse();
  while (!game.rehearsal.next().done && performance.now() < until);
}
