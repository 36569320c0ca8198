// Everything that a save holds, gathered from its owners.
import type { SaveRecord } from "../../api/save";
import { serializeWorld } from "../../core/world/world-save";
import type { GameContext } from "../state";

/** The record shares lists with the running game: turn it into text at once. */
export function gatherRecord(game: GameContext): SaveRecord {
  const { pos, yaw, pitch, health } = game.player;
  return {
    notices: game.hud.notices.serialize(),
    greeted: game.greeted,
    onboarding: game.onboarding.serialize(),
    connections: game.connections.serialize(),
    questFocus: game.questFocus,
    nutrition: game.nutrition.serialize(),
    ...serializeWorld(game.world),
    v: 1,
    seed: game.seed,
    savedAt: Date.now(),
    sim: game.sim.serialize(),
    farm: game.farm.serialize(),
    slot: game.slot,
    hotbar: game.hotbar,
    craftIntro: game.craftIntro,
    firstDay: game.firstDay.serialize(),
    gstate: game.gstate,
    wildlife: game.wildlife.serialize(),
    fishing: game.fishing.serialize(),
    forage: game.forage.serialize(),
    truck: game.truck.serialize(),
    boat: game.boat.serialize(),
    winter: game.winter.serialize(),
    drops: game.drops.serialize(),
    player: { pos, yaw, pitch, health },
  };
}
