// Who holds the camera this frame (the title's orbit, God Mode, a vehicle or the farmer), and telling the renderer.

import type { CameraPose } from "../../api/player";
import { clamp } from "../../core/math";
import { titleFocus } from "../../core/valley/landmarks";
import { vecSet } from "../../core/vec";
import { inputState } from "../controls/input-state";
import type { FrameView, GameContext } from "../state";
import { drive } from "./driving";
import { walk } from "./walking";

const godFov = 55;
const [titleX, titleY, titleZ] = titleFocus;
const titleOrbit = { radius: 190, height: 118, radiansPerSecond: 0.025 };

/** Moves whoever holds the camera, and leaves the result in the game's `view`. */
export function moveCamera(game: GameContext, dt: number): void {
  const { view, mode, mouse } = game;
  view.fov = game.settings.fov;
  view.shadowRadius = game.gfx.shadows === 1 ? 130 : 190;
  if (mode === "title") {
    orbitTitle(game, dt);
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

function orbitTitle({ view, titleCam }: GameContext, dt: number): void {
  titleCam.a += titleOrbit.radiansPerSecond * dt;
  const dx = titleOrbit.radius * Math.cos(titleCam.a);
  const dz = titleOrbit.radius * Math.sin(titleCam.a);
  vecSet(view.eye, titleX + dx, titleOrbit.height, titleZ + dz);
  vecSet(view.focus, titleX, titleY, titleZ);
  view.yaw = Math.atan2(-dx, dz);
  view.pitch = -0.3;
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

function lookAsFarmer({ view, player, hunting, kitchen }: GameContext): void {
  const eye = player.eye();
  vecSet(view.eye, eye[0], eye[1], eye[2]);
  vecSet(view.focus, player.pos[0], player.pos[1], player.pos[2]);
  view.yaw = player.yaw;
  view.pitch = player.pitch;
  if (hunting.active) Object.assign(view, hunting.view_(view.yaw, view.pitch, view.fov));
  else view.fov *= 1 - 0.4 * kitchen.zoom;
}

function takePose(view: FrameView, { eye, yaw, pitch }: CameraPose): void {
  vecSet(view.eye, eye[0], eye[1], eye[2]);
  view.yaw = yaw;
  view.pitch = pitch;
}
