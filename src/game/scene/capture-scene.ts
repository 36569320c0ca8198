// Writes down what the camera sees now as a scene record, and turns a record's camera back into a pose.
import type { SceneCamera, SceneRecord } from "../../api/effects";
import type { ScenePose } from "../../api/god";
import type { CameraPose } from "../../api/player";
import { planeLength } from "../../core/geometry";
import { jsonCopy } from "../../core/json";
import { type Vec3, vecAdd, vecScale, vecSub } from "../../core/vec";
import type { GameContext } from "../state";
import { sceneError } from "./scene-error";
import { sceneTimeAt } from "./validate-scene";

/** Outside God Mode a camera has no target; it is taken this many metres ahead. */
const usualTargetDistance = 30;
const usualFov = 55;

export function isInGodMode({ mode, prevMode }: GameContext): boolean {
  return mode === "god" || (mode === "paused" && prevMode === "god");
}

export function captureScene(game: GameContext): SceneRecord {
  const camera = captureCamera(game);
  const { swayT, gustOff, wet, meteor } = game.env;
  return jsonCopy({
    version: 1,
    camera,
    time: sceneTimeAt(game.sim.time.totalHours),
    weather: { snapshot: game.sim.weather },
    gfx: { preset: game.settings.preset ?? "custom", values: game.gfx },
    realTime: game.realT,
    effects: { swayT, gustOff, wet, meteor },
    freeze: true,
  });
}

export function cameraFromScene({ eye, target, fov }: SceneCamera): ScenePose {
  const [dx, dy, dz] = vecSub(target, eye);
  return { eye, target, fov, yaw: Math.atan2(dx, -dz), pitch: Math.atan2(dy, planeLength(dx, dz)) };
}

function captureCamera(game: GameContext): SceneCamera {
  const fov = game._lastRender?.fov ?? usualFov;
  if (isInGodMode(game)) {
    const { god } = game;
    const pose = god.displayedPose ?? god.cameraPose();
    return { eye: pose.eye, target: pose.target ?? pointAhead(pose, god.cam.dist), fov: god.scenePose?.fov ?? fov };
  }
  if (!game._lastRender) throw sceneError("a camera must be available");
  return { eye: game._lastRender.eye, target: pointAhead(game._lastRender, usualTargetDistance), fov };
}

function pointAhead({ eye, yaw, pitch }: CameraPose, distance: number): Vec3 {
  const level = Math.cos(pitch);
  return vecAdd(eye, vecScale([Math.sin(yaw) * level, Math.sin(pitch), -Math.cos(yaw) * level], distance));
}
