// Going on with what the loading screen left to be built: the land first, then roofs and models. What comes in sight
// before its turn is built at once, or something coarser stands in for it.
import { clamp } from "../../core/math";
import type { GameContext } from "../state";

/** Milliseconds of a frame. Behind the title nobody plays, and models have a time of their own there. */
const spareMs = 6;
/** In play: so long, but less in a frame that has had much to do by then. */
const [leastMs, mostMs, busyMs] = [1, 4, 8];
/** What a frame of play sends to the GPU ahead of its use. With much more, a later call waits until it has arrived. */
const verticesAhead = 8192;
const newTilesBudget = { timeMs: 2, maxWork: Infinity };

/** Once the camera is set, and before anything is drawn. The frame began at `begun`. */
export function buildAhead({ renderer, world, player, overlays, ents, mode }: GameContext, begun: number): void {
  const inPlay = mode !== "title";
  const now = performance.now();
  const until = now + (inPlay ? clamp(begun + busyMs - now, leastMs, mostMs) : spareMs);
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
