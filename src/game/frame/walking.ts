// One frame of the farmer on foot or at anchor: looking, moving, and the buttons that are held down.
import { clamp } from "../../core/math";
import { secondary } from "../actions/hands";
import { heldItem, inputState, leftButton, noInput, rightButton } from "../controls/input-state";
import { target } from "../player/aim";
import type { GameContext } from "../state";

const radiansPerPixel = 0.0022;
const steepestLook = 1.55;
/** Below this share of oxygen nobody can sprint. */
const sprintingOxygen = 19.5;
const repeatSeconds = 0.22;

export function walk(game: GameContext, dt: number): void {
  const { player } = game;
  player.staminaRecovery = clamp(game.nutrition.food / 25, 0.25, 1);
  if (game.controlsActive && !player.dead) {
    look(game);
    if (game.anchored) sitInBoat(game, dt);
    else moveBody(game, dt);
    holdButtons(game, dt);
  }
  game.drops.update(dt);
  game.forage.update(dt);
}

function look({ player, mouse, settings }: GameContext): void {
  const turn = radiansPerPixel * settings.sens;
  player.yaw += mouse.dx * turn;
  player.pitch = clamp(player.pitch - mouse.dy * turn, -steepestLook, steepestLook);
}

function sitInBoat({ boat, player, sim }: GameContext, dt: number): void {
  boat.update(dt, noInput, sim);
  player.placeAt(boat.x, boat.y + 0.35, boat.z);
}

function moveBody(game: GameContext, dt: number): void {
  const { player, settings } = game;
  player.noBob = !settings.headBob;
  player.steady = settings.reduceMotion;
  const canSprint = (game.env.playerAir?.o2 ?? sprintingOxygen) >= sprintingOxygen;
  player.update(dt, game.fishing.lockMove ? noInput : inputState(game), canSprint);
}

function holdButtons(game: GameContext, dt: number): void {
  const held = game.fishing.active || game.hunting.active ? 0 : game.mouse.buttons;
  if (held & rightButton) {
    game.useRepeat -= dt;
    if (game.useRepeat <= 0) {
      game.useRepeat = repeatSeconds;
      secondary(game, true);
    }
  }
  const tool = held & leftButton ? heldItem(game) : null;
  if (tool === "axe" || tool === "pickaxe") {
    const aimed = target(game);
    game.tools.update(dt, tool, aimed.kind === "block" ? aimed.block : null);
  } else {
    game.tools.reset();
  }
}
