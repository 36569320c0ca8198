// What a scene does to the game: what is set aside before the first one, how one is put on, and the way back.
import type { SceneCamera, SceneRecord, StagedSim } from "../../api/effects";
import type { FrameEnv } from "../../api/frame-env";
import type { GodModeApi } from "../../api/god";
import type { GameSettings } from "../../api/settings";
import type { SimApi } from "../../api/sim";
import { vecSub } from "../../core/vec";
import { applyGraphics } from "../settings/apply-settings";
import type { GameContext } from "../state";
import { cameraFromScene } from "./capture-scene";

export interface LiveState {
  graphics: Pick<GameSettings, "preset" | "gfx">;
  /** `env` is the live record itself, so that wind and wetness go on where they stopped. */
  clocks: Pick<GameContext, "timeScale" | "prevScale" | "realT" | "env">;
  cam: GodModeApi["cam"];
  poses: Pick<GodModeApi, "scenePose" | "displayedPose" | "anim">;
}

export function setAsideLiveState({ settings, god, timeScale, prevScale, realT, env }: GameContext): LiveState {
  return {
    graphics: { preset: settings.preset, gfx: settings.gfx },
    clocks: { timeScale, prevScale, realT, env },
    cam: { ...god.cam },
    poses: { scenePose: god.scenePose, displayedPose: god.displayedPose, anim: god.anim },
  };
}

export function stageScene(game: GameContext, scene: SceneRecord, live: LiveState): void {
  game.timeScale = 0;
  aimGodCamera(game.god, scene.camera);
  game.env = frozenEnvironment(live.clocks.env, scene);
  game.settings.preset = scene.gfx.preset;
  game.settings.gfx = { ...scene.gfx.values };
  applyGraphics(game);
}

export function restoreLiveState(game: GameContext, live: LiveState): void {
  Object.assign(game, live.clocks);
  Object.assign(game.god.cam, live.cam);
  Object.assign(game.god, live.poses);
  Object.assign(game.settings, live.graphics);
  applyGraphics(game);
}

/** The scene's time and weather over the live town's air and water. */
export function stagedSim(sim: SimApi, { time, weather: { snapshot } }: SceneRecord): StagedSim {
  return {
    time,
    weather: snapshot,
    hydro: sim.hydro,
    sampleAir(x, z) {
      const air = sim.sampleAir(x, z);
      const { cloudCover: cloud, rainRate: rain, temp } = snapshot;
      return { ...air, cloud, rain, temp, humidity: snapshot.humidity ?? air.humidity };
    },
  };
}

function aimGodCamera(god: GodModeApi, camera: SceneCamera): void {
  const pose = cameraFromScene(camera);
  const [tx, , tz] = camera.target;
  const dist = Math.hypot(...vecSub(camera.target, camera.eye));
  god.scenePose = god.displayedPose = pose;
  god.anim = null;
  Object.assign(god.cam, { tx, tz, dist, yaw: pose.yaw, pitch: pose.pitch });
}

/** Its clocks read the scene's real time already, so no frame moves them on. */
function frozenEnvironment(live: FrameEnv, { effects, realTime, weather }: SceneRecord): FrameEnv {
  return structuredClone({
    ...live,
    ...effects,
    // A record does not hold these two, and must give the same clouds and waves whenever it is loaded.
    gustWrapped: [0, 0],
    drift: [0, 0, 0, 0],
    _st: realTime,
    _wt: realTime,
    flash: weather.snapshot.lightning ?? 0,
    forceMeteor: false,
  });
}
