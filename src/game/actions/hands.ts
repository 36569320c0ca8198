// The two mouse buttons. This file decides who gets a press; the farm does the work, and its answer is turned into
// words, sounds, spray and notes to the guides.
import type { Cow, FarmActionResult } from "../../api/farm";
import type { RayHit } from "../../api/player";
import { isPlaceable } from "../../core/items/registry";
import type { Vec3 } from "../../core/vec";
import { particleKinds } from "../../engine/particles/kinds";
import { heldItem } from "../controls/input-state";
import { target } from "../player/aim";
import type { GameContext } from "../state";
import { openStore, openStove, rentBed, useHomeFixture, waterColour } from "./home";
import { place } from "./placing";
import { trySleep } from "./rest";
import { patDog } from "./talk";
import { standWhere } from "./trade";

export const doorHint = "Right-click to open or close the door.";

/** The left button: work, harvest, break. */
export function primary(game: GameContext): void {
  // Whatever is not a block only earns a hint here and returns, so the farm's hit sees nothing but
  // blocks or empty air.
  const { hud } = game;
  const aimed = target(game);
  if (aimed.kind === "door") return hud.message(doorHint);
  if (aimed.kind === "talk") return hud.message("Right-click to talk.");
  if (aimed.kind === "dog") return hud.message("Right-click to give the dog a pat.");
  if (aimed.kind === "cow") return hud.message(`${aimed.cow.name} moos.`);

  const result = game.farm.hit(aimed.block, game.sim);
  if (!result) return;
  showOutcome(game, result);
  // The farm's own sound wins, then "plant" for a success. A failure without a sound stays silent,
  // unlike the right button, which plays "deny".
  const sound = result.sound ?? (result.ok && "plant");
  if (sound) game.audio.play(sound);
}

/** The right button: use, open, talk, place, eat. It repeats while held. */
export function secondary(game: GameContext, repeated = false): void {
  // Opening a door sets this flag, and while it stands every further call is ignored. Otherwise
  // the repeats of a held button would swing the door to and fro.
  if (game.doorUseHeld) return;
  const aimed = target(game);
  if (aimed.kind === "door") {
    game.doorUseHeld = true;
    game.doors.toggle(aimed.door);
    game.audio.play("click");
  } else if (aimed.kind === "talk") {
    game.openTalk(aimed.who);
  } else if (aimed.kind === "dog") {
    patDog(game, aimed.ownerId);
  } else if (aimed.kind === "cow") {
    tendCow(game, aimed.cow);
  } else if (!aimed.block || !useFurniture(game, aimed.block)) {
    // Reached when there is no block or the block has no use of its own, so furniture goes before
    // the item in hand.
    useHeldItem(game, aimed.block, repeated);
  }
}

function tendCow(game: GameContext, cow: Cow): void {
  const { farm } = game;
  // Counted before the cow is touched, as the result does not say how much changed hands. Milk
  // going from 2 to 5 is noted as 3; feed is subtracted the other way round because it is used up.
  const milkBefore = farm.count("milk");
  const feedBefore = farm.count("feed");
  const result = farm.interactCow(cow, heldItem(game));
  if (result?.msg) game.hud.message(result.msg);
  if (result?.sound === "milk") game.firstDay.note("milk");
  if (result?.ok) {
    noteAmount(game, "milk", farm.count("milk") - milkBefore);
    noteAmount(game, "feed", feedBefore - farm.count("feed"));
  }
  if (result?.sound) game.audio.play(result.sound);
  else game.audio.play("moo", { dist: 2 });
}

/** True when the block had a use of its own. */
function useFurniture(game: GameContext, hit: RayHit): boolean {
  // Named stations come first, then the home's fixtures, then a bed for rent. A false from the
  // last two lets the held item have the press.
  const { name } = hit.block;
  if (name === "workbench") game.openCraft({ station: "bench" });
  else if (name === "furnace") game.openCraft({ station: "furnace" });
  else if (name === "chest") game.openCraft({ tab: "chest", chest: { x: hit.x, y: hit.y, z: hit.z } });
  else if (name === "stove") openStove(game, hit);
  else if (name === "fridge" || name === "pantry") openStore(game, hit, name);
  else return useHomeFixture(game, hit) || rentBed(game, hit);
  return true;
}

function useHeldItem(game: GameContext, hit: RayHit | null, repeated: boolean): void {
  const { farm } = game;
  const item = heldItem(game);
  const feedBefore = farm.count("feed");
  const result = farm.use(item, hit, game.sim);
  // The farm had no use for the item. What cannot be placed is tried as food; what can be placed
  // needs a block to go on.
  if (!result) {
    if (item && !isPlaceable(item)) game.eat(item);
    else if (item && hit) place(game, item, hit);
    return;
  }

  // The press has just done it.
  if (repeated && result.idle) return;
  if (result.ok && item === "hoe") game.forage.hoe(result, hit);
  if (result.open === "market") game.openMarket("sell", hit ? standWhere(hit) : "farm");
  if (result.sleep) trySleep(game);
  if (result.ok && result.action) noteWork(game, result.action, result.detail);
  // Only a drop in the feed gives a positive amount; noteAmount ignores the rest.
  if (result.ok) noteAmount(game, "feed", feedBefore - farm.count("feed"));
  showOutcome(game, result);
  game.audio.play(result.sound ?? (result.ok ? "click" : "deny"));
  if (result.splash) splash(game, result.splash);
}

function showOutcome(game: GameContext, { pop, msg }: FarmActionResult): void {
  // Both buttons come through here, so a harvest is noted the same way whichever one made it.
  if (pop) {
    game.crops.pop(pop);
    noteWork(game, "harvest", pop);
  }
  if (msg) game.hud.message(msg);
}

/**
 * Each call also counts as work for the nutrition, so it belongs to real work and not to mere
 * messages.
 */
function noteWork(game: GameContext, name: string, detail: unknown): void {
  game.firstDay.note(name, detail);
  game.connections.note(name, detail);
  game.nutrition.onWork();
}

function noteAmount(game: GameContext, name: "milk" | "feed", qty: number): void {
  if (qty > 0) game.connections.note(name, { qty });
}

function splash({ particles }: GameContext, [x, y, z]: Vec3): void {
  // Spreads the drops up to 1.5 metres to either side of the given point.
  const around = (metres: number) => metres + (Math.random() - 0.5) * 3;
  for (let drop = 0; drop < 14; drop++) {
    const rise = 1.5 + Math.random();
    particles.spawn(particleKinds.mote, around(x), y + 0.3, around(z), 0, rise, 0, 0.6, 0.08, 0.05, waterColour);
  }
}
