// The work that recurs on real-time timers rather than every frame.

import { updateEnvTextures, updateWindowLights } from "../draw/maps";
import { runAutosave, writeBuildings } from "../saves/autosave";
import type { GameContext } from "../state";
import { syncGrowth, syncWaters } from "../valley/growth";

/** Seconds between uploads of the soil and cloud maps, by the graphics value `weather`. */
const textureSeconds = [4, 4, 2, 1];
/** For the models that the loading screen had no time for. */
const modelMsPerFrame = 4;
const placementSeconds = 2;
const placementsBetweenSigns = 3;

export function runTimedJobs(game: GameContext, dt: number): void {
  if (game.mode === "title" && !buildSomeModels(game)) writeBuildings(game);

  game.timers.textures -= dt;
  if (game.timers.textures <= 0) {
    game.timers.textures = textureSeconds[game.gfx.weather] ?? 1;
    updateEnvTextures(game);
    if (game.god.active) game.god.updateOverlay(game.renderer);
    else game.renderer.overlayOn = 0;
  }

  if ((game.mode === "farmer" || game.mode === "god") && !game._sceneTools.active) runAutosave(game, dt);

  game.timers.growth -= dt;
  if (game.timers.growth <= 0 && game.mode !== "title") followTown(game);

  game.timers.residents -= dt;
  if (game.timers.residents <= 0) followResidents(game);

  game.timers.smoke -= dt;
  if (game.timers.smoke <= 0) {
    game.timers.smoke = 0.25;
    game.emitters = [...game.sim.emitters(), ...game.homeEmit, ...game.kitchen.emitters(), ...game.winter.emitters()];
  }
}

/** False once there are no more. */
function buildSomeModels({ ents }: GameContext): boolean {
  const until = performance.now() + modelMsPerFrame;
  while (ents.buildNextModel()) if (performance.now() >= until) return true;
  return false;
}

function followTown(game: GameContext): void {
  const caughtUp = syncGrowth(game);
  game.timers.growth = caughtUp ? 1 : 0;
  syncWaters(game);
}

function followResidents(game: GameContext): void {
  game.timers.residents = placementSeconds;
  updateWindowLights(game);
  game.homeEmit = game.buildingLife.chimneySmoke();
  game.buildingLife.findOwners();
  game.timers.signs = (game.timers.signs + 1) % placementsBetweenSigns;
  if (game.timers.signs === 0) game.signs.rebuild();
}
