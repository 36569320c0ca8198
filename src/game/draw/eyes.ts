// Whose eyes the camera is: the farmer's, or those of the title, which circles the valley.
import { titleFocus } from "../../core/valley/landmarks";
import { vecSet } from "../../core/vec";
import type { GameContext } from "../state";

const [titleX, titleY, titleZ] = titleFocus;
const titleOrbit = { radius: 190, height: 118, radiansPerSecond: 0.025 };

/** The lens as the settings have it; whoever looks may narrow it. */
export function resetLens({ view, settings, gfx }: GameContext): void {
  view.fov = settings.fov;
  view.shadowRadius = gfx.shadows === 1 ? 130 : 190;
}

export function lookFromTitle({ view, titleCam }: GameContext, dt: number): void {
  titleCam.a += titleOrbit.radiansPerSecond * dt;
  const dx = titleOrbit.radius * Math.cos(titleCam.a);
  const dz = titleOrbit.radius * Math.sin(titleCam.a);
  vecSet(view.eye, titleX + dx, titleOrbit.height, titleZ + dz);
  vecSet(view.focus, titleX, titleY, titleZ);
  view.yaw = Math.atan2(-dx, dz);
  view.pitch = -0.3;
}

export function lookAsFarmer({ view, player, hunting, kitchen }: GameContext): void {
  const eye = player.eye();
  vecSet(view.eye, eye[0], eye[1], eye[2]);
  vecSet(view.focus, player.pos[0], player.pos[1], player.pos[2]);
  view.yaw = player.yaw;
  view.pitch = player.pitch;
  if (hunting.active) Object.assign(view, hunting.view_(view.yaw, view.pitch, view.fov));
  else view.fov *= 1 - 0.4 * kitchen.zoom;
}
