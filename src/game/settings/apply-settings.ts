// Pushing the settings record into the running game, and sizing the drawing surface.

import { setKeyRemap } from "../../core/keys";
import { propDrawDetail } from "../../engine/props/outdoor-names";
import { setRendererQuality, setVegetationQuality } from "../../engine/quality/apply-graphics";
import { propRange } from "../../models/props/placers";
import { townDetail } from "../../town/yards/town-detail";
import { redrawView } from "../draw/view";
import { pageStorage } from "../saves/page-storage";
import type { GameContext } from "../state";
import { resetFrameTiming } from "../time/timing";
import { storeSettings } from "./stored-settings";

export function applySettings(game: GameContext): void {
  storeSettings(pageStorage, game.settings);
  applyVolumes(game);
  setKeyRemap(game.settings.keys);
  game.hud.refreshKeyCard();
  game.dyn.scale = 1;
  resetFrameTiming(game);
  applyGraphics(game);
}

/** Applies the settings' graphics values without storing them, so that a staged scene can take its own back. */
export function applyGraphics(game: GameContext): void {
  const { gfx, renderer, particles } = game;
  setRendererQuality(renderer, gfx);
  if (window.__noglow) renderer.postOn = false;
  particles.keep = gfx.particles;
  particles.wx = gfx.weather;
  const stale = setVegetationQuality(gfx);
  if (game.hasValley && stale !== "none") remeshAll(game, stale === "all");
  applyDetail(game);
  resize(game);
}

/** Only when the size is another one: the page would wait until the GPU has made a new surface. */
export function sizeCanvas({ canvas, gfx, settings, dyn }: GameContext): void {
  const ratio = Math.min(devicePixelRatio || 1, gfx.sharp ? 2 : 1) * gfx.res * (settings.dynamicRes ? dyn.scale : 1);
  const width = Math.max(320, Math.floor(innerWidth * ratio));
  const height = Math.max(200, Math.floor(innerHeight * ratio));
  if (canvas.width !== width) canvas.width = width;
  if (canvas.height !== height) canvas.height = height;
}

export function resize(game: GameContext): void {
  sizeCanvas(game);
  game.hud.applyScale(game.settings.uiScale ?? 1);

  // Sizing wipes the surface, and a frozen game draws no next frame.
  const frozen = game.mode === "paused" || (game.mode === "farmer" && !game.controlsActive);
  if (frozen && game._lastRender) redrawView(game, game._lastRender);
}

function applyVolumes({ audio, settings }: GameContext): void {
  audio.setVolume(settings.volume ?? 0.8);
  const { musicVol: music = 0.5, sfxVol: effects = 1, ambVol: ambience = 1 } = settings;
  audio.setMix({ music, effects, ambience });
}

/** The levels of detail that need no new meshes. */
function applyDetail({ renderer, underfoot, gfx, settings }: GameContext): void {
  renderer.weatherDetail = gfx.particles;
  renderer.swayAmount = settings.reduceMotion ? 0.3 : 1;
  underfoot.carpet.density = gfx.grass;
  underfoot.carpet.radius = gfx.grass < 0.5 ? 14 : 20;
  townDetail.detail = Math.min(1, gfx.crowd);
  propRange.range = Math.min(1, gfx.viewDist / 416);
  propDrawDetail.far = gfx.viewDist > 224 ? 1 : 0;
}

/** Queues the chunks nearest to the viewer first: all of them, or only those with plant cards. */
function remeshAll({ renderer, world, view }: GameContext, all: boolean): void {
  const [x, , z] = view.focus;
  const queue = [...renderer.chunks]
    .filter(([, chunk]) => all || chunk.grassy)
    .map(([index, { cx, cz }]) => ({ index, distance: ((cx + 0.5) * 16 - x) ** 2 + ((cz + 0.5) * 16 - z) ** 2 }))
    .sort((a, b) => a.distance - b.distance);
  renderer.queueDirtyChunks(
    world,
    queue.map(({ index }) => index),
  );
}
