// While the title stands, the town, its people and the overlay rehearse: otherwise play's first frame, its first hours,
// its first midnight and the first walk into town would be felt.

import type { GameContext } from "../state";
import { hudState } from "./hud-state";

const msPerFrame = 4;

/** Nothing of it is needed for the first picture, which the player waits for. */
export function rehearsePlay(game: GameContext): void {
  if (!game._lastRender) return;
  const until = performance.now() + msPerFrame;
  game.rehearsal ??= rehearse(game);
  while (!game.rehearsal.next().done && performance.now() < until);
}

function* rehearse(game: GameContext): Generator<void, void> {
  game.hud.rehearse(hudState(game));
  yield;
  let showPeople: (() => void) | undefined;
  for (const town of game.sim.rehearse()) {
    showPeople ??= game.townsfolk.rehearse(town);
    showPeople();
    yield;
  }
}
