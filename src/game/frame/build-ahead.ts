// Going on with what the loading screen left to be built: the land first, then roofs and models. What comes in sight
// before its turn is built at once, or something coarser stands in for it.
import type { GameContext } from "../state";

/** Milliseconds of a frame. Behind the title nobody plays, and models have a time of their own there. */
const spareMs = { title: 6, play: 4 };
const newTilesBudget = { timeMs: 2, maxWork: Infinity };

/** Once the camera is set, and before anything is drawn. */
export function buildAhead({ renderer, world, player, overlays, ents, mode }: GameContext): void {
  const inPlay = mode !== "title";
  const until = performance.now() + (inPlay ? spareMs.play : spareMs.title);
  const hasTime = () => !inPlay || performance.now() < until;
  renderer.meshNewChunks(world, until - performance.now(), player.pos);
  renderer.updateNearLod(world, renderer.nearLod?.missing.size && hasTime() ? newTilesBudget : undefined);
  overlays.chunksAhead = hasTime() ? 1 : 0;
  while (inPlay && hasTime() && ents.buildNextModel());
}
