// What the held keys ask of the body, a vehicle or God Mode's camera.
import type { InputState } from "../../api/player";
import type { GameContext } from "../state";

export const leftButton = 1;
export const rightButton = 4;

export const noInput: Readonly<InputState> = {
  forward: false,
  back: false,
  left: false,
  right: false,
  jump: false,
  sprint: false,
  crouch: false,
  rotL: false,
  rotR: false,
};

const input: InputState = { ...noInput };

/** The answer is reused by the next call. */
export function inputState(game: GameContext): Readonly<InputState> {
  const { keys, driving, settings } = game;
  input.forward = keys.has("KeyW") || keys.has("ArrowUp");
  input.back = keys.has("KeyS") || keys.has("ArrowDown");
  input.left = keys.has("KeyA") || keys.has("ArrowLeft");
  input.right = keys.has("KeyD") || keys.has("ArrowRight");
  input.jump = keys.has("Space");
  input.sprint = keys.has("ShiftLeft") || keys.has("ShiftRight");
  input.rotL = keys.has("KeyQ");
  input.rotR = keys.has("KeyE");

  if (input.sprint || input.jump || !settings.crouchToggle) game.crouchOn = false;
  input.crouch = settings.crouchToggle
    ? game.crouchOn && !driving
    : keys.has("ControlLeft") || (keys.has("KeyC") && !driving);
  return input;
}

/** Lets go of everything, since the releases will not be heard. */
export function resetInput(game: GameContext): void {
  game.keys.clear();
  Object.assign(game.mouse, { buttons: 0, dx: 0, dy: 0 });
  game.drag = null;
  game.useRepeat = 0;
  game.doorUseHeld = false;
  if (!game.hasValley) return;

  const { tools, fishing, hunting } = game;
  tools.reset();
  if (fishing.state === "charge") {
    fishing.state = "idle";
    fishing.power = 0;
    game.hud.setProgress(0);
  }
  fishing.hold = false;
  hunting.scoping = false;
  hunting.holding = false;
  if (game.driving) game.audio.engine(false);
}

/** The item in hand; "seeds" and "sapling" stand for the kind that is chosen. */
export function heldItem(game: Pick<GameContext, "farm" | "hotbar" | "slot">): string | null {
  return game.farm.slotItem(game.hotbar[game.slot]);
}
