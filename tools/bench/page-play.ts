// What the page's benchmark does in the game. Each function is sent to the page as text, so it uses nothing from here.
import type {} from "../../src/game/debug";

/** Where the farmer is taken, at a walk, and for how long. */
export interface Outing {
  /** The town's clock is first moved on to this many hours since its founding. */
  hours?: number;
  /** Walked there and back. With one point the farmer stands and looks around. */
  route: [x: number, z: number][] | "fair";
  /** Frames before the timed ones, in which whatever is built for a new place gets built. */
  settling: number;
  frames: number;
  frameSeconds: number;
}

/** Before the page's own script. What draw calls take is the GPU's time, and a software GPU needs seconds for one frame. */
export function skipDrawing(): void {
  const skip = () => {};
  const skipped = { drawElements: skip, drawArrays: skip, drawElementsInstanced: skip, drawArraysInstanced: skip };
  Object.assign(WebGL2RenderingContext.prototype, skipped, { clear: skip, blitFramebuffer: skip });
}

/** From here on the page is not painted either. */
export function showTitleUnpainted(): void {
  document.body.style.visibility = "hidden";
  window.__game.testFrames(120, 1 / 60);
}

/** The milliseconds of each frame, saves included. */
export async function timeOuting({ hours, route, settling, frames, frameSeconds }: Outing): Promise<number[]> {
  const game = window.__game;
  const { sim, player } = game;
  const points = route === "fair" ? [sim.placeDoor("fair")] : route;
  const loop = [...points, ...points.slice(1, -1).reverse()];
  if (hours !== undefined) {
    sim.step(hours - sim.time.totalHours);
    for (let frame = 0; frame < 200; frame++) game.skipFrames(1, 0.1);
    game.renderer.updateDirty(game.world, { maxChunks: Infinity, timeMs: Infinity });
  }
  let [x, z] = loop[0];
  let goal = 1 % loop.length;
  const moveOn = () => {
    const [dx, dz] = [loop[goal][0] - x, loop[goal][1] - z];
    const [left, step] = [Math.hypot(dx, dz), 4.3 * frameSeconds];
    if (left > step) [x, z] = [x + (dx * step) / left, z + (dz * step) / left];
    else goal = (goal + 1) % loop.length;
    player.spawnAt(x - 0.5, z - 0.5);
    player.yaw = left > 0 ? Math.atan2(dx, -dz) : player.yaw + frameSeconds;
  };

  const times: number[] = [];
  const { port1, port2 } = new MessageChannel();
  for (let frame = -settling; frame < frames; frame++) {
    if (game.hud.isModalOpen()) game.closeUI();
    Object.assign(player, { health: 100 });
    moveOn();
    const { frameCount } = game;
    const start = performance.now();
    game.testFrames(1, frameSeconds);
    const ms = performance.now() - start;
    if (game.frameCount === frameCount) throw new Error(`The game stands still in the mode "${game.mode}".`);
    if (frame >= 0) times.push(ms);
    // The workers' answers arrive between frames.
    await new Promise((resolve) => {
      port1.onmessage = resolve;
      port2.postMessage(null);
    });
  }
  return times;
}

/** The longest that each of some autosaves held the page up, in a frame or between two, and the record's length. */
export async function timeSaves(): Promise<{ times: number[]; characters: number }> {
  const game = window.__game;
  const times: number[] = [];
  const { port1, port2 } = new MessageChannel();
  /** Until the page is free again, so whatever else was waiting for its turn counts too. */
  const timeTurn = async (frames: number) => {
    const start = performance.now();
    game.skipFrames(frames, 1 / 60);
    await new Promise((resolve) => {
      port1.onmessage = resolve;
      port2.postMessage(null);
    });
    return performance.now() - start;
  };
  while (times.length < 5) {
    game.skipFrames(10, 0.1);
    await timeTurn(0);
    const { last } = game.saving;
    let longest = 0;
    game.autosaveT = 0;
    while (game.saving.last === last) longest = Math.max(longest, await timeTurn(1));
    let saved = false;
    void game.saving.last.inFile?.then(() => (saved = true));
    while (!saved) longest = Math.max(longest, await timeTurn(0));
    times.push(longest);
  }
  return { times, characters: game.recordText(0).length };
}
