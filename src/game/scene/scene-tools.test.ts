// @vitest-environment happy-dom
// @runs unbundled
import { expect, it, vi } from "vitest";
import { presetGfx } from "../../engine/quality/graphics";
import { createFrameEnv, frameEnvironment } from "../../engine/sky/environment";
import { createSim } from "../../sim/assembly/create-sim";
import { find } from "../../ui/dom";
import { orbitPose } from "../../ui/god/orbit";
import type { GameContext } from "../state";
import { SceneTools } from "./scene-tools";

vi.mock("../settings/apply-settings", () => ({ applyGraphics: vi.fn() }));

function setUp() {
  const settings = { preset: "high", gfx: presetGfx("high") };
  const cam = { tx: 100, tz: 100, dist: 120, yaw: 0, pitch: -0.6 };
  const fields = {
    ...{ mode: "god", hasValley: true, timeScale: 4, prevScale: 2, realT: 30, _lastRender: null, settings },
    sim: createSim({ seed: 1 }),
    god: { cam, scenePose: null, displayedPose: null, anim: null, cameraPose: () => orbitPose(cam) },
    env: createFrameEnv(),
    ui: document.createElement("div"),
    get gfx() {
      return settings.gfx;
    },
  };
  const game = fields as unknown as GameContext;
  const tools = new SceneTools(game);
  const field = (name: string) => find<HTMLInputElement>(game.ui, `#sc-${name}`);
  const press = (button: string, values: Record<string, string> = {}) => {
    for (const [name, value] of Object.entries(values)) field(name).value = value;
    field(button).click();
    return game.ui.querySelector("#sc-status")?.textContent;
  };
  /** The light and weather of a frame, as the loop would work them out. */
  const frame = () => {
    const realTime = tools.scene?.realTime ?? game.realT;
    return structuredClone(frameEnvironment(tools.renderSim ?? game.sim, [100, 60, 100], realTime, game.env));
  };
  return { game, tools, field, press, frame };
}

const stormyNight = { hour: "23.5", season: "2", day: "3", weather: "storm", quality: "low", eye: "1, 90, 2" };

it("previews what the fields say without touching the town, and puts everything back", () => {
  const { game, tools, press, frame } = setUp();
  const live = { env: game.env, cam: { ...game.god.cam }, hours: game.sim.time.totalHours };
  tools.open();
  expect(press("preview", stormyNight)).toBe("Scene fixed. No save was written.");
  expect(tools.scene?.time.totalHours).toBe(16 * 24 + 23.5);
  expect(frame()).toMatchObject({ night: 1, flash: 0.4, air: { rain: 7 } });
  expect(game).toMatchObject({ timeScale: 0, settings: { preset: "low" }, god: { scenePose: { eye: [1, 90, 2] } } });

  press("close");
  expect(game).toMatchObject({ timeScale: 4, realT: 30, settings: { preset: "high", gfx: presetGfx("high") } });
  expect([game.god.cam, game.god.scenePose, game.sim.time.totalHours]).toEqual([live.cam, null, live.hours]);
  expect([game.env === live.env, live.env.flash, tools.active, game.ui.children.length]).toEqual([true, 0, false, 0]);
});

it("shows the same frame again from the exported text, however the game has gone on", () => {
  const { game, tools, field, press, frame } = setUp();
  const playOn = () => {
    for (let step = 0; step < 20; step++) {
      game.realT += 0.2;
      frame();
    }
  };
  playOn();
  tools.open();
  press("preview", { ...stormyNight, weather: "clear" });
  const [json, picture] = [field("json").value, frame()];
  expect(picture.swayT).toBeGreaterThan(0);
  tools.close();
  game.env.forceMeteor = true;
  playOn();
  tools.open();
  press("load", { json });
  expect(frame()).toEqual(picture);
  expect([field("hour").value, field("eye").value, tools.exportJSON()]).toEqual(["23.5", "1, 90, 2", json]);
});

it.each([
  ["preview", { day: "0" }, "Scene tools: invalid hour, season or day"],
  ["preview", { hour: "24" }, "Scene tools: invalid hour, season or day"],
  ["preview", { eye: "1, 2" }, "Scene tools: invalid camera eye, target or field of view"],
  ["load", { json: "{" }, "JSON"],
])("%s with %o says why not, and changes nothing", (button, values, message) => {
  const { tools, press } = setUp();
  const before = tools.open().exportJSON();
  expect(press(button, values)).toContain(message);
  expect(tools.exportJSON()).toBe(before);
});

it("captures the farmer's view, but shows a scene only in God Mode", () => {
  const { game, tools } = setUp();
  game.mode = "farmer";
  expect(() => tools.capture()).toThrow("Scene tools: a camera must be available");
  game._lastRender = { eye: [5, 50, 5], yaw: 0, pitch: 0, fov: 75, focus: [5, 48, 5], shadowRadius: 190 };
  expect(tools.capture().camera).toEqual({ eye: [5, 50, 5], target: [5, 50, -25], fov: 75 });
  expect(() => tools.open()).toThrow("Scene tools: open God Mode first");
  expect([tools.active, game.timeScale]).toEqual([false, 4]);
});
