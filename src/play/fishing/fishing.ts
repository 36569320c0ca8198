// The fishing game as the rest of the game sees it. Its fields are the `Angler`'s; each subject is a file of its own,
// and `fishing-frame.ts` shows how they follow one another.

import type { FishingApi, JournalTab } from "../../api/fishing";
import type { BitePlace, FishingContext, HotSpots, WaterColumn } from "../../api/fishing-conditions";
import type { FishingJournal } from "../../api/fishing-journal";
import type { SavedSection } from "../../api/save";
import type { NamedWater } from "../../core/fish/classify-water";
import type { FishSpecies } from "../../core/fish/species";
import type { TackleId } from "../../core/fish/tackle";
import type { WaterKind } from "../../core/fish/waters";
import { isRecord } from "../../core/json";
import { Angler } from "./angler";
import { weightOf } from "./bite-odds";
import { nameWater } from "./cast";
import { fishingContext } from "./conditions";
import { pressKey, pressMouse } from "./controls";
import type { FishingInstances } from "./draw-fishing";
import { drawFishing } from "./draw-fishing";
import { updateFishing } from "./fishing-frame";
import { equipRod, equipTackle, giveBait, selectCastBait } from "./gear";
import { restoredJournal } from "./journal-restore";
import { stow } from "./line";
import { resolveCard } from "./settle-catch";
import { coverAround, hotSpotsAt, waterColumn } from "./water";

/**
 * Gathers fishing into one object that outside code can drive, save and question. The state sits
 * in the inherited `Angler` fields, and many methods pass the object itself, or just its game or
 * world, to plain functions that do the work. Several methods share a name with the function they
 * call: a bare name in a body means the import, so `stow(this)` does not call itself. Where the
 * function answers a boolean, the method hands it on unchanged.
 */
export class Fishing extends Angler implements FishingApi {
  /**
   * Kept beside the journal and not in it, so `restore` leaves it as it is.
   */
  lastTab: JournalTab = "quests";

  update(dt: number): void {
    updateFishing(this, dt);
  }

  draw(ents: FishingInstances): void {
    drawFishing(this, ents);
  }

  onKey(code: string): boolean {
    return pressKey(this, code);
  }

  onMouse(button: number, down: boolean): boolean {
    return pressMouse(this, button, down);
  }

  stow(): void {
    stow(this);
  }

  takeCatch(): void {
    // The call with true has to come first, since the call with false is there for a card that the
    // first one could not settle.
    resolveCard(this, true);
    // A full cooler has left the card up.
    resolveCard(this, false);
  }

  hidePanels(): void {
    this.panels.hide();
  }

  dispose(): void {
    this.panels.dispose();
  }

  // The journal and its gear

  /** The live record, not a copy. */
  serialize(): FishingJournal {
    return this.J;
  }

  restore(section: SavedSection): void {
    // Anything but a record leaves the present journal in place. Otherwise `J` becomes a new
    // object, and a reference taken earlier from `serialize` no longer follows the game.
    if (isRecord(section)) this.J = restoredJournal(section);
  }

  giveBait(id: string, n: number): void {
    giveBait(this, id, n);
  }

  equipTackle(id: string): boolean {
    return equipTackle(this, id);
  }

  equipRod(id: string): boolean {
    return equipRod(this, id);
  }

  selectCastBait(id: string): boolean {
    return selectCastBait(this, id);
  }

  // The water

  column(x: number, z: number): WaterColumn | null {
    return waterColumn(this.game.world, x, z);
  }

  classify(x: number, z: number, y?: number): NamedWater {
    return nameWater(this.game, x, z, y);
  }

  cover(x: number, z: number, y: number): number {
    return coverAround(this.game.world, x, z, y);
  }

  hotspots(x: number, z: number, y: number, type: WaterKind): HotSpots {
    return hotSpotsAt(this.game.world, x, z, y, type);
  }

  context(spot: BitePlace): FishingContext {
    return fishingContext(this, spot);
  }

  weightOf(species: FishSpecies, ctx: FishingContext, tackle: TackleId | null): number {
    // No field of the angler is passed on, so a caller can ask about tackle that is not selected.
    return weightOf(species, ctx, tackle);
  }
}
