// Everything that a save holds, gathered from its owners.

import type { SaveRecord } from "../../api/save";
import type { SavedSim } from "../../api/sim";
import { recordInPieces } from "../../core/json-pieces";
import type { LargeSection } from "../../core/world/world-save";
import { serializeLargeSections, serializeSmallSections } from "../../core/world/world-save";
import { largeSectionTexts } from "../../core/world/world-text";
import type { GameContext } from "../state";
import { finishRoad } from "../valley/growth";
import type { RecordDraft } from "./saving-state";
import { nextStamp, saveVersion, validateSaveRecord } from "./slots";

/** The record shares lists with the running game: turn it into text at once. */
export function gatherRecord(game: GameContext): Required<SaveRecord> {
  finishRoad(game);
  return gatherSections(game, game.sim.serialize(), serializeLargeSections(game.world), nextStamp(game.farms));
}

/** The JSON of `gatherRecord`, without writing the World's large sections anew. */
export function recordText(game: GameContext, savedAt: number): string {
  return [...draftRecord(game)(savedAt)].join("");
}

/**
 * The farm as it is now, whose text can be finished later: its longest parts are only copied yet.
 * This or the text throws for a farm that a load would refuse, since two saves later no copy would open any more.
 */
export function draftRecord(game: GameContext): RecordDraft {
  finishRoad(game);
  // The town comes first: it may finish a tick, in which the farm's hour changes blocks.
  const written: Record<string, Iterable<string>> = { sim: game.sim.snapshot(), ...largeSectionTexts(game.world) };
  const sections = gatherSections(game, {}, { generatedSurface: undefined, edits: undefined, inside: undefined }, 0);
  validateSaveRecord(sections);
  // By far the longest of the rest, and a list of its own: the running game does not change it.
  written.naturalTreeOverrides = writtenLater(sections.naturalTreeOverrides);
  const record = new Map<string, Iterable<string>>();
  for (const [name, section] of Object.entries(sections)) {
    if (name in written) record.set(name, written[name]);
    else if (section !== undefined) record.set(name, [JSON.stringify(section)]);
  }
  return (savedAt) => recordInPieces(record.set("savedAt", [JSON.stringify(savedAt)]));
}

function* writtenLater(section: object): Generator<string, void> {
  yield JSON.stringify(section);
}

function gatherSections<Large extends Record<LargeSection, unknown>>(
  game: GameContext,
  sim: SavedSim,
  large: Large,
  savedAt: number,
) {
  const { pos, yaw, pitch, health } = game.player;
  const { homeLayout, farmStart, interiors, parked, decayed, lotDoorways, ...overlays } = serializeSmallSections(
    game.world,
  );
  const edits: Large["edits"] = large.edits;
  return {
    notices: game.hud.notices.serialize(),
    greeted: game.greeted,
    onboarding: game.onboarding.serialize(),
    connections: game.connections.serialize(),
    questFocus: game.questFocus,
    homeLayout,
    farmStart,
    nutrition: game.nutrition.serialize(),
    ...overlays,
    generatedSurface: large.generatedSurface,
    v: saveVersion,
    seed: game.seed,
    savedAt,
    sim,
    farm: game.farm.serialize(),
    edits,
    interiors,
    inside: large.inside,
    slot: game.slot,
    hotbar: game.hotbar,
    craftIntro: game.craftIntro,
    firstDay: game.firstDay.serialize(),
    gstate: game.gstate,
    parked,
    decayed,
    lotDoorways,
    wildlife: game.wildlife.serialize(),
    fishing: game.fishing.serialize(),
    forage: game.forage.serialize(),
    truck: game.truck.serialize(),
    boat: game.boat.serialize(),
    winter: game.winter.serialize(),
    hunting: game.hunting.serialize(),
    drops: game.drops.serialize(),
    player: { pos, yaw, pitch, health },
  };
}
