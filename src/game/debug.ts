// What the page lays open for the browser tests and for a developer at the console.
import type { EntitiesApi } from "../api/entities";
import { blockDefs, blockIds } from "../core/blocks/registry";
import { naturalSurfaceHeight, surfaceHeightUnder } from "../core/world/surface";
import { presetGfx } from "../engine/quality/graphics";
import { buildLot } from "../worldgen/lots/build-lot";
import { paintRoadGroup } from "../worldgen/lots/road-groups";
import { places } from "../worldgen/places/places";
import { loop } from "./frame/loop";
import type { GameContext } from "./state";

declare global {
  interface Window {
    __game: GameContext & ReturnType<typeof debugMethods>;
    __qm: ReturnType<typeof debugTools>;
    /** With the page flag "frames": the last frame as a picture, and that it has been drawn. */
    __shot?: string;
    __frameDone?: boolean;
    /** The latest footfalls and landings, with the surface of each. */
    __stepLog: GameContext["underfoot"]["log"];
    /** Keeps the glow off whatever the settings say. */
    __noglow?: boolean;
    /** Further model instances to draw in every frame. */
    __extraEnts?: Parameters<EntitiesApi["add"]>[];
  }
}

export function exposeDebugHooks(game: GameContext): void {
  window.__game = Object.assign(game, debugMethods(game));
  window.__qm = debugTools(game);
}

const allTiles = { timeMs: Infinity, maxWork: Infinity, maxUploads: Infinity, maxUploadBytes: Infinity };

function debugMethods(game: GameContext) {
  /** Runs frames at once, each `step` seconds long. */
  const testFrames = (count: number, step = 1 / 30) => {
    for (let frame = 0; frame < count; frame++) loop(game, game.lastTime + step * 1000, false);
  };
  /** The same without drawing, for a GPU that would take seconds over each frame. */
  const skipFrames = (count: number, step?: number) => {
    const { render } = game.renderer;
    game.renderer.render = () => {};
    testFrames(count, step);
    game.renderer.render = render;
  };
  return {
    testFrames,
    skipFrames,
    /** A finished picture of now, as the address of a PNG. */
    shot(): string {
      // A first frame, which nobody sees, brings the light of the hour up to date: the lamps are switched by it.
      game._lastRender = null;
      skipFrames(1, 0);
      game.lights.finish();
      game.renderer.meshNewChunks(game.world, Infinity, game.player.pos);
      game.renderer.updateNearLod(game.world, allTiles);
      game.figures.buildAll();
      game.underfoot.carpet.buildAll();
      game._lastRender = null;
      testFrames(1, 0);
      return game.canvas.toDataURL("image/png");
    },
    __bn: (id: number) => blockDefs[id]?.name ?? "?",
  };
}

function debugTools(game: GameContext) {
  return {
    B: blockIds,
    BLOCKS: blockDefs,
    naturalSurfaceHeight: (x: number, z: number) => naturalSurfaceHeight(game.world, x, z),
    naturalFootSupport: (x: number, z: number, radius = 0.3) => surfaceHeightUnder(game.world, x, z, radius),
    places: () => places(game),
    buildLot,
    paintRoadGroup,
    posOf: (id: number | string) => game.sim.posOf(id),
    presetGfx,
    sceneTools: {
      capture: () => game._sceneTools.capture(),
      apply: (scene: unknown) => game._sceneTools.apply(scene),
      open: () => game._sceneTools.open(),
      close: () => game._sceneTools.close(),
      export: () => game._sceneTools.exportJSON(),
    },
  };
}
