// Using what stands in a house, one's own or somebody else's: sink, toilet, stove, fridge, pantry and bed.
import type { Household } from "../../api/kitchen";
import type { RayHit } from "../../api/player";
import { blockIds } from "../../core/blocks/registry";
import type { World } from "../../core/world/world";
import { particleKinds } from "../../engine/particles/kinds";
import type { GameContext } from "../state";
import { lodgingAt, rest } from "./rest";

export const waterColour = [0.5, 0.7, 0.95, 0.8] as const;

/** The held button repeats faster than anybody washes. */
const fixturePauseSeconds = 1.5;

/** True when the block is a sink or a toilet. */
export function useHomeFixture(game: GameContext, { x, y, z, block }: RayHit): boolean {
  const { hud } = game;
  if (block.name !== "sink" && block.name !== "toilet") return false;
  if (!game.farm.isMine(x, z)) {
    hud.message("This bathroom belongs to someone else.");
    return true;
  }
  if (game.realT - game._homeFixtureAt < fixturePauseSeconds) return true;
  game._homeFixtureAt = game.realT;

  if (block.name === "sink") {
    game.onboarding.note("wash");
    hud.message("You wash your hands at the sink. Clean and ready for the next job.");
    splashBasin(game, x + 0.5, y + 0.8, z + 0.5);
  } else {
    hud.message("You use the toilet and flush. Wash your hands at the sink before heading out.");
  }
  game.audio.play("click");
  return true;
}

/** True when the block is a bed that a lodging lets. */
export function rentBed(game: GameContext, { x, z, id }: RayHit): boolean {
  const lodging = id === blockIds.bed && !game.farm.isMine(x, z) ? lodgingAt(game, x, z) : null;
  if (lodging) rest(game, { kind: "room", ...lodging });
  return lodging !== null;
}

export function openStove(game: GameContext, { x, y, z }: RayHit): void {
  if (!game.farmerContext) return;
  game.tools.reset();
  // The cook steps up to the front that is drawn, also where no masonry says which side that is.
  const yaw = propYaw(game, x, y, z) ?? game.kitchen.yawOf(x, y, z);
  if (game.farm.isMine(x, z)) return game.windows.openStoveWindow({ x, y, z, yaw });
  const home = admittedBy(game, game.larders.at(x, y, z), "stove");
  if (home) game.windows.openStoveWindow({ x, y, z, yaw, home });
}

export function openStore(game: GameContext, hit: RayHit, kind: "fridge" | "pantry"): void {
  if (!game.farmerContext) return;
  const { x, z } = hit;
  const y = kind === "fridge" ? lowestFridgeY(game.world, hit) : hit.y;
  let home: Household | null = null;
  if (!game.farm.isMine(x, z)) {
    home = admittedBy(game, kind === "fridge" ? game.larders.at(x, y, z) : null, kind);
    if (!home) return;
    game.larders.fridge(home, x, y, z);
  }
  const window = game.windows.openCraftWindow({ tab: "chest", chest: { x, y, z, kind, home } });
  if (kind !== "fridge") return;
  game.kitchen.openFridge(x, y, z, window);
  // Without a last picture the loop draws one more, which shows the door open.
  game._lastRender = null;
}

/** A tall fridge is a stack of blocks, and is known by the lowest. */
export function lowestFridgeY(world: World, { x, y, z }: RayHit): number {
  let lowest = y;
  while (world.get(x, lowest - 1, z) === blockIds.fridge) lowest--;
  return lowest;
}

function splashBasin({ particles }: GameContext, x: number, y: number, z: number): void {
  const sideways = () => (Math.random() - 0.5) * 0.5;
  for (let drop = 0; drop < 8; drop++) {
    particles.spawn(particleKinds.mote, x, y, z, sideways(), 0.3, sideways(), 0.4, 0.04, 0.02, waterColour);
  }
}

/** The household, if there is one and it lets the player in. A refusal is explained. */
function admittedBy(game: GameContext, home: Household | null, what: "stove" | "fridge" | "pantry"): Household | null {
  if (home && what !== "pantry") return game.larders.enter(home, what) ? home : null;
  game.hud.message(`That's not your ${what}.`);
  game.audio.play("deny");
  return null;
}

/** The facing that the mesher gave the prop in a cell. */
function propYaw({ renderer, world }: GameContext, x: number, y: number, z: number): number | null {
  const props = renderer.chunks.get(world.chunkOf(x, z))?.props ?? [];
  for (let at = 0; at < props.length; at += 6) {
    if (props[at] === x && props[at + 1] === y && props[at + 2] === z) return props[at + 4];
  }
  return null;
}
