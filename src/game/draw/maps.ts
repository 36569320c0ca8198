// The town's maps that the shaders read: soil, clouds and lit windows.

import type { DataTexture } from "../../api/renderer";
import { clamp } from "../../core/math";
import type { GameContext } from "../state";

let greyPixels = new Uint8Array(0);

export function updateEnvTextures(game: GameContext): void {
  uploadGrid(game, "soil", game.renderer.soilMap);
  uploadGrid(game, "cloud", game.renderer.cloudMap);
}

export function updateWindowLights({ buildingLife, renderer, lightMask }: GameContext): void {
  if (buildingLife.windowLights(lightMask)) renderer.updateLightMask(lightMask);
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
