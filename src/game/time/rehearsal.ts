// While the title stands, the town and its people rehearse: otherwise play's first hours, its first midnight and the
// first walk into town would be felt.
import type { GameContext } from "../state";

const msPerFrame = 4;

export function rehearseTown(game: GameContext): void {
  const until = performance.now() + msPerFrame;
  game.rehearsal ??= rehearse(game);
  while (!game.rehearsal.next().done && performance.now() < until);
}

function* rehearse(game: GameContext): Generator<void, void> {
  let showPeople: (() => void) | undefined;
  for (const town of game.sim.rehearse()) {
    showPeople ??= game.townsfolk.rehearse(town);
    showPeople();
    yield;
  }
}
