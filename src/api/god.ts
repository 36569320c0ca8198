// God Mode: the town seen from above.
import type { Vec3 } from "../core/vec";
import type { CameraPose, InputState } from "./player";
import type { RendererApi } from "./renderer";

export interface GodPose extends CameraPose {
  /** The point that it looks at. */
  target?: Vec3;
}

export interface ScenePose extends GodPose {
  /** Degrees. */
  fov: number;
}

export interface GodModeApi {
  active: boolean;
  /** The element of its panels and labels; an open window makes it inert. */
  readonly root?: HTMLElement;
  /** On the flight back to the farmer, during which its panels stay inert. */
  readonly exiting?: boolean;
  /** The point that the camera orbits, and its distance. */
  readonly cam: { tx: number; tz: number; dist: number; yaw: number; pitch: number };
  /** While a staged scene sets this, it holds the camera. */
  scenePose: ScenePose | null;
  /** The pose of the last frame. */
  displayedPose: GodPose | null;
  /** The camera's flight, while it is on one. */
  anim: object | null;
  /** The pose that `cam` stands for. */
  cameraPose(): GodPose;
  enter(eye: Vec3, yaw: number, pitch: number): void;
  /** Flies back to the farmer's eye, then calls `onDone`. */
  exit(eye: Vec3, yaw: number, pitch: number, onDone: () => void): void;
  /** Ends at once, without a flight, and hides its panels. */
  hide(): void;
  /** Takes its elements out of the page. */
  dispose(): void;
  update(dt: number, input: InputState): CameraPose;
  updateOverlay(renderer: RendererApi): void;
  /** Places the labels. */
  frame(dt: number, viewProj: ArrayLike<number>, width: number, height: number): void;
  onClick(x: number, z: number, screenX: number, screenY: number, cardMarkup: string): void;
  onDrag(dx: number, dy: number, button: number): void;
  onWheel(deltaY: number): void;
}
