// Going on with what the loading screen left to be built: the land first, then roofs and models. What comes in sight
// before its turn is built at once, or something coarser stands in for it.
import type { GameContext } from "../state";

/** Milliseconds of a frame. Behind the title nobody plays, and models have a time of their own there. */
const spareMs = { title: 6, play: 4 };
/** What a frame of play sends to the GPU ahead of its use. With much more, a later call waits until it has arrived. */
const verticesAhead = 8192;
const newTilesBudget = { timeMs: 2, maxWork: Infinity };

/** Once the camera is set, and before anything is drawn. Play's first frame has enough to do with what is in sight. */
export function buildAhead({ renderer, world, player, overlays, ents, mode, _lastRender }: GameContext): void {
  const inPlay = mode !== "title";
  const sparePlayMs = _lastRender ? spareMs.play : 0;
  const until = performance.now() + (inPlay ? sparePlayMs : spareMs.title);
  const hasTime = () => !inPlay || performance.now() < until;
  renderer.meshNewChunks(world, until - performance.now(), player.pos);
  renderer.updateNearLod(world, renderer.nearLod?.missing.size && hasTime() ? newTilesBudget : undefined);
  overlays.chunksAhead = hasTime() ? 1 : 0;
  if (inPlay) buildModels(ents, hasTime);
}

function buildModels(ents: GameContext["ents"], hasTime: () => boolean): void {
  for (let vertices = 0; vertices < verticesAhead && hasTime(); ) {
    const model = ents.buildNextModel();
    if (!model) return;
    vertices += model.count;
  }
}
