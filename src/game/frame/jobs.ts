// The work that recurs on real-time timers rather than every frame.
import type { DataTexture } from "../../api/renderer";
import { clamp } from "../../core/math";
import { runAutosave } from "../saves/autosave";
import type { GameContext } from "../state";
import { syncGrowth } from "../valley/growth";

/** Seconds between uploads of the soil and cloud maps, by the graphics value `weather`. */
const textureSeconds = [4, 4, 2, 1];
/** For the models that the loading screen had no time for. */
const modelMsPerFrame = 4;
const placementSeconds = 2;
const placementsBetweenSigns = 3;

let greyPixels = new Uint8Array(0);

export function runTimedJobs(game: GameContext, dt: number): void {
  if (game.mode === "title") buildSomeModels(game);

  game.texTimer -= dt;
  if (game.texTimer <= 0) {
    game.texTimer = textureSeconds[game.gfx.weather] ?? 1;
    updateEnvTextures(game);
    if (game.god.active) game.god.updateOverlay(game.renderer);
    else game.renderer.overlayOn = 0;
  }

  if ((game.mode === "farmer" || game.mode === "god") && !game._sceneTools.active) runAutosave(game, dt);

  game.growthTimer -= dt;
  if (game.growthTimer <= 0 && game.mode !== "title") followTown(game);

  game.placeTimer -= dt;
  if (game.placeTimer <= 0) followResidents(game);

  game.emitTimer -= dt;
  if (game.emitTimer <= 0) {
    game.emitTimer = 0.25;
    game.emitters = [...game.sim.emitters(), ...game.homeEmit, ...game.kitchen.emitters(), ...game.winter.emitters()];
  }
}

export function updateEnvTextures(game: GameContext): void {
  uploadGrid(game, "soil", game.renderer.soilMap);
  uploadGrid(game, "cloud", game.renderer.cloudMap);
}

export function updateWindowLights({ buildingLife, renderer, lightMask }: GameContext): void {
  if (buildingLife.windowLights(lightMask)) renderer.updateLightMask(lightMask);
}

function buildSomeModels({ ents }: GameContext): void {
  const until = performance.now() + modelMsPerFrame;
  while (ents.buildNextModel() && performance.now() < until);
}

function followTown(game: GameContext): void {
  const caughtUp = syncGrowth(game);
  game.growthTimer = caughtUp ? 1 : 0;
  syncWaters(game);
}

/** The rink fills what the lake's own ice leaves open, so it comes after. */
export function syncWaters(game: GameContext): void {
  game.lakeIce.sync();
  game.dam.sync();
  game.winter.syncRink();
}

function followResidents(game: GameContext): void {
  game.placeTimer = placementSeconds;
  updateWindowLights(game);
  game.homeEmit = game.buildingLife.chimneySmoke();
  game.buildingLife.findOwners();
  game.signTimer = (game.signTimer + 1) % placementsBetweenSigns;
  if (game.signTimer === 0) game.signs.rebuild();
}

function uploadGrid({ sim, renderer }: GameContext, name: string, texture: DataTexture): void {
  const grid = sim.grid(name);
  if (!grid) return;
  const { data } = grid;
  if (greyPixels.length !== data.length * 4) greyPixels = new Uint8Array(data.length * 4).fill(255);
  for (let cell = 0, at = 0; cell < data.length; cell++, at += 4) {
    greyPixels[at] = greyPixels[at + 1] = greyPixels[at + 2] = clamp(data[cell], 0, 1) * 255;
  }
  renderer.updateTex2D(texture, grid.W, grid.H, greyPixels);
}
