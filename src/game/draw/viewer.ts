// The point around which models are drawn.
import type { Vec3 } from "../../core/vec";
import type { GameContext } from "../state";

/** What God Mode or the title's camera looks at; otherwise the farmer. */
export function viewerOf({ mode, view, player }: Pick<GameContext, "mode" | "view" | "player">): Vec3 {
  return mode === "god" || mode === "title" ? view.focus : player.pos;
}
