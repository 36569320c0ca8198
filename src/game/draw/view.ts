// Handing the frame's view to the renderer.

import { pageFlags } from "../page-flags";
import type { FrameView, GameContext } from "../state";

const nearPlane = 0.08;
const farPlane = 9000;
const renderOptions = { shadowRadius: 0 };
/** For the land that a wider picture shows anew, while nothing moves. */
const wideningMs = 100;

/** Sets the view distance, the camera and the shadow map, so that what is drawn next can be culled against them. */
export function aimRenderer(game: GameContext): void {
  const { renderer, view, gfx } = game;
  const fromAbove = game.mode === "god";
  renderer.viewDist = pageFlags.view ?? (fromAbove ? Math.max(gfx.viewDist, 0.75 * game.god.cam.dist) : gfx.viewDist);
  renderer.lodCenter = fromAbove ? view.focus : null;
  renderer.shadowsEnabled = gfx.shadows > 0 && !pageFlags.noshadow;
  setCamera(game, view);
  renderer.computeShadow(view.focus, game.env.lightDir, view.shadowRadius);
}

export function renderView(game: GameContext, view: FrameView): void {
  // The surface may have changed its size since the camera was set.
  setCamera(game, view);
  renderOptions.shadowRadius = view.shadowRadius;
  game.renderer.render(game.env, view.focus, renderOptions);
}

/** A frozen game's last picture again, on a surface of another size. A wider one may show land that was never meshed. */
export function redrawView(game: GameContext, view: FrameView): void {
  setCamera(game, view);
  game.renderer.meshNewChunks(game.world, wideningMs, game.player.pos);
  renderView(game, view);
}

function setCamera({ renderer }: GameContext, { eye, yaw, pitch, fov }: FrameView): void {
  renderer.setCamera(eye, yaw, pitch, (fov * Math.PI) / 180, nearPlane, farPlane);
}
