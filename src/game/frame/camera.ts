// Who holds the camera this frame (the title's orbit, God Mode, a vehicle or the farmer), and telling the renderer.

import type { CameraPose } from "../../api/player";
import { clamp } from "../../core/math";
import { vecSet } from "../../core/vec";
import { inputState } from "../controls/input-state";
import { lookAsFarmer, lookFromTitle, resetLens } from "../draw/eyes";
import type { FrameView, GameContext } from "../state";
import { drive } from "./driving";
import { walk } from "./walking";

const godFov = 55;

/** Moves whoever holds the camera, and leaves the result in the game's `view`. */
export function moveCamera(game: GameContext, dt: number): void {
  const { view, mode, mouse } = game;
  resetLens(game);
  if (mode === "title") {
    lookFromTitle(game, dt);
  } else if (!game.farmerContext) {
    lookFromAbove(game, dt);
  } else if (game.driving) {
    takePose(view, drive(game, dt));
    vecSet(view.focus, game.ride.x, game.ride.y, game.ride.z);
  } else {
    walk(game, dt);
    lookAsFarmer(game);
  }
  mouse.dx = 0;
  mouse.dy = 0;
}

function lookFromAbove(game: GameContext, dt: number): void {
  const { view, god } = game;
  const staged = game._sceneTools.scene?.camera;
  takePose(view, god.update(dt, inputState(game)));
  if (staged) vecSet(view.focus, staged.target[0], staged.target[1], staged.target[2]);
  else vecSet(view.focus, god.cam.tx, 50, god.cam.tz);
  if (game.mode !== "god") return;
  view.fov = staged?.fov ?? godFov;
  view.shadowRadius = clamp(0.9 * god.cam.dist, 150, 420);
}

function takePose(view: FrameView, { eye, yaw, pitch }: CameraPose): void {
  vecSet(view.eye, eye[0], eye[1], eye[2]);
  view.yaw = yaw;
  view.pitch = pitch;
}
