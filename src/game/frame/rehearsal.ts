// While the title stands, the town, its people and the overlay rehearse: otherwise play's first frame, its first hours,
// its first midnight and the first walk into town would be felt.

import type { World } from "../../core/world/world";
import { treeChunkDescriptor } from "../../engine/overlays/tree-mesh";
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
  yield* countTrees(game.world);
  let showPeople: (() => void) | undefined;
  for (const town of game.sim.rehearse()) {
    showPeople ??= game.townsfolk.rehearse(town);
    showPeople();
    yield;
  }
}

/** Where the farmer wakes, the title's camera never looks. */
function* countTrees(world: World): Generator<void, void> {
  const { naturalTrees } = world;
  if (!naturalTrees) return;
  for (const chunk of naturalTrees.chunks.keys()) {
    treeChunkDescriptor(world, naturalTrees, chunk);
    yield;
  }
}
