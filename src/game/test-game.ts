// For tests: the real game on the real valley, in a simulated page with a GPU that draws nothing.
// Making one takes seconds, so a test file makes one and puts the farmer back between its tests.
import { vi } from "vitest";
import { type BlockName, blockIds } from "../core/blocks/registry";
import { farmLayout } from "../core/valley/layout";
import type { Vec3 } from "../core/vec";
import { createTestGl } from "../engine/gl/test-gl";
import { Renderer } from "../engine/renderer/renderer";
import { find } from "../ui/dom";
import { leaveVehicle } from "./actions/vehicles";
import { installKeyFilter } from "./controls/key-filter";
import { exposeDebugHooks } from "./debug";
import { Game } from "./game";
import { SaveStore } from "./saves/save-store";
import { MemoryFiles, MemoryStorage } from "./saves/test-storage";
import { loadSettings } from "./settings/stored-settings";

/** Another valley shows what holds on the first one only: `QUENMARL_SEED=42 npx vitest run --project 'unit*' src/play`. */
const seed = Number(process.env.QUENMARL_SEED ?? 1);

export type TestGame = Awaited<ReturnType<typeof startTestGame>>;

/** The valley is meshed only where a test looks at what is drawn of it; the rest of the game never reads a mesh. */
export async function startTestGame({ meshed = false } = {}) {
  document.body.innerHTML = '<canvas id="gl"></canvas><div id="ui"></div>';
  const canvas = find<HTMLCanvasElement>(document, "#gl");
  const gpu = createTestGl();
  HTMLCanvasElement.prototype.getContext = blankPen;
  HTMLCanvasElement.prototype.toDataURL = () => "data:,";
  // This page refuses to capture the mouse, as a browser may; frames run only when a test asks for them.
  Object.assign(canvas, { getContext: () => gpu.gl, requestPointerLock: () => new Promise(() => {}) });
  vi.stubGlobal("requestAnimationFrame", () => 0);
  vi.spyOn(document, "hidden", "get").mockReturnValue(true);
  vi.spyOn(Math, "random").mockReturnValueOnce((seed + 0.5) / 1e6);
  if (!meshed) {
    vi.spyOn(Renderer.prototype, "meshNewChunks").mockReturnValue(0);
    vi.spyOn(Renderer.prototype, "initNearLod").mockImplementation(() => {});
  }

  const storage = new MemoryStorage();
  const files = new MemoryFiles();
  const saveStore = new SaveStore({ storage, fetcher: files.fetcher, launcher: true });
  const game = new Game(canvas, find(document, "#ui"), { ...loadSettings(storage), preset: "low" }, saveStore, null);
  installKeyFilter();
  exposeDebugHooks(game);
  // However fast the machine, each frame gets its whole tick.
  game.townMsPerFrame = Infinity;
  await game.boot();
  await game.newFarm(1, "");

  const messages = vi.spyOn(game.hud, "message");
  const key = (type: string, code: string, more: KeyboardEventInit = {}) =>
    window.dispatchEvent(new KeyboardEvent(type, { code, cancelable: true, ...more }));

  return {
    game,
    storage,
    files,
    key,
    lastMessage: () => messages.mock.lastCall?.[0],
    messages: () => messages.mock.calls.map(([text]) => text),

    press(code: string): void {
      key("keydown", code);
      key("keyup", code);
    },

    click(button: number): void {
      canvas.dispatchEvent(new MouseEvent("mousedown", { button }));
      window.dispatchEvent(new MouseEvent("mouseup", { button }));
    },

    run(seconds: number): void {
      window.__game.testFrames(Math.ceil(seconds * 20), 1 / 20);
      gpu.calls.length = 0;
    },

    /** Sets a block at eye height two metres ahead, and answers its cell. */
    faceBlock(name: BlockName): Vec3 {
      const [x, y, z] = game.player.eye().map(Math.floor);
      Object.assign(game.player, { yaw: 0, pitch: 0 });
      game.world.set(x, y, z - 2, blockIds[name]);
      return [x, y, z - 2];
    },

    /** The farmer stands in the yard, well and with empty pockets, and nothing has been said. */
    reset(): void {
      if (game.hud.isModalOpen()) game.closeUI();
      leaveVehicle(game);
      game.player.spawnAt(...farmLayout.spawn);
      Object.assign(game.player, { health: 100, stamina: 100, breath: 100, crouchT: 0, bob: 0 });
      Object.assign(game.player, { dead: false, hasCollapsed: false });
      Object.assign(game.winter, { warm: 100, wet: 0, mealT: 0 });
      game.nutrition.restore(null);
      Object.assign(game.farm, { bag: {}, prize: {} });
      game.sim.player.money = 100;
      messages.mockClear();
    },
  };
}

/** A 2D canvas on which nothing is seen, whatever is painted. */
function blankPen(kind: string) {
  if (kind !== "2d") return null;
  const image = (width: number, height: number) => ({ width, height, data: new Uint8ClampedArray(4 * width * height) });
  const answers: Record<string, unknown> = {
    measureText: () => ({ width: 10 }),
    createLinearGradient: () => ({ addColorStop() {} }),
    createImageData: image,
    getImageData: (_x: number, _y: number, width: number, height: number) => image(width, height),
  };
  return new Proxy(answers, { get: (pen, name: string) => pen[name] ?? (() => {}) }) as never;
}
