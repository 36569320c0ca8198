// For tests: what must hold however the game is played. Faults are written down and play goes on, so that one long run
// tells of them all.

import { vi } from "vitest";
import { naturalLogBlocks } from "../../core/blocks/sets";
import { onlyTools } from "../../core/items/registry";
import { fieldsOf } from "../../core/json";
import { makeRng } from "../../core/rng";
import { differences } from "../../core/test-differences";
import { clockText } from "../../core/time";
import type { World } from "../../core/world/world";
import { firstFitting, fitsRod } from "../../play/fishing/journal";
import { Flora } from "../../play/flora/flora";
import { slotKey, validateSaveRecord } from "../saves/slots";
import { startPlaying, stopPlaying } from "../screens/title";
import type { TestGame } from "../test-game";
import { createWorld } from "../valley/create-world";
import { syncGrowth, syncWaters } from "../valley/growth";
import { blockChanges } from "../valley/test-blocks";

/** The long forms take many minutes, and run only where this is set. */
export const playsLong = Boolean(process.env.QUENMARL_LONG_PLAY);

const brokenWord = /undefined|NaN|Infinity|\[object |\bnull\b/;

export class Watch {
  /** The kinds of window that have been read. */
  readonly windowsSeen = new Set<string | undefined>();
  /** When each fault was first seen. */
  private readonly firstSeen = new Map<string, string>();
  private readonly game: TestGame["game"];

  constructor(private readonly page: TestGame) {
    this.game = page.game;
    vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"], shouldAdvanceTime: true });
    for (const level of ["error", "warn"] as const) {
      vi.spyOn(console, level).mockImplementation((...parts) => this.fault(`logged: ${parts.map(traceOf).join(" ")}`));
    }
    // These are gone again, or pushed aside, long before the page is read.
    const { hud } = this.game;
    for (const name of ["setTip", "setBuildingCard", "setQuest", "toast"] as const) {
      const show = hud[name];
      Reflect.set(hud, name, (shown: unknown) => {
        this.search(shown, [name]);
        Reflect.apply(show, hud, [shown]);
      });
    }
    window.addEventListener("error", ({ error }) => this.fault(`thrown: ${traceOf(error)}`));
  }

  fault(text: string): void {
    if (this.firstSeen.has(text)) return;
    const { day, totalHours } = this.game.sim.time;
    this.firstSeen.set(text, `day ${day}, ${clockText(totalHours)}`);
  }

  /** The faults since the last call. */
  takeFaults(): string[] {
    const faults = [...this.firstSeen].map(([text, when]) => `${when}: ${text}`);
    this.firstSeen.clear();
    return faults;
  }

  /** Starts a new farm, unless that of this seed is running, and makes the page's own dice repeatable. */
  async begin(seed: number): Promise<void> {
    Math.random = makeRng(seed);
    if (this.game.seed === seed) return;
    stopPlaying(this.game);
    await createWorld(this.game, seed, null, async () => {});
    startPlaying(this.game);
  }

  readWindow(): void {
    const { modal } = this.game.hud;
    if (!modal) return;
    this.windowsSeen.add(modal.dataset.kind);
    this.read("the window", markupOf(modal));
  }

  readPage(): void {
    this.read("the page", markupOf(document.body));
  }

  /** Draws a frame, and goes through all that was said, all that is shown and all that would be saved. */
  checkAll(): void {
    const { game, page } = this;
    page.run(0.05);
    if (game.halted) this.fault("the game has halted");
    for (const message of page.messages()) this.read("a message", message);
    this.readPage();
    this.searchRecord();
    this.search(fieldsOf(fieldsOf(game.sim)._debug).S, ["town"]);
    this.search(
      [[...game.farm.tiles.values()], game.farm.cows, game.env, game.player.vel, game.sim.stats, game.sim.weather],
      ["live"],
    );
  }

  /** Writes ahead what an autosave writes ahead. */
  draftTown(): void {
    const writing = this.game.sim.writeAhead();
    while (!writing.next().done);
  }

  /** What a step changes must be in the next autosave, though much of it was written before. */
  checkDraft(step: string): void {
    const { sim } = this.game;
    const drafted = JSON.parse([...sim.snapshot()].join(""));
    const saved = JSON.parse(JSON.stringify(sim.serialize()));
    for (const change of differences(drafted, saved, 5)) this.fault(`an autosave after ${step} lacks ${change}`);
  }

  /** Saves, builds the valley anew from what was stored, and compares every block and every section. */
  async saveAndLoad(): Promise<void> {
    const { game } = this;
    // Loading does at once what play spreads over frames.
    syncGrowth(game, true);
    syncWaters(game);
    game.flora.update(game.flora.flowers.length / 4);
    // It also replaces a hoe or a can that was dropped somewhere, and takes off a tackle that does not suit the rod.
    for (const tool of onlyTools) game.farm.inv[tool] ||= 1;
    const { J } = game.fishing;
    if (!J.sel || !fitsRod(J.sel, J.rod)) J.sel = firstFitting(J);
    if (!(await game.saveNow())) this.fault("the save failed");
    const text = this.page.storage.getItem(slotKey(game.saveSlot)) ?? "";
    const blocks = Buffer.from(game.world.data);
    const derived = this.derivedCells();

    stopPlaying(game);
    await createWorld(game, game.seed, validateSaveRecord(JSON.parse(text)), async () => {});
    const [saved, loaded] = [text, game.recordText(0)].map((json) =>
      JSON.parse(json, (key, value) => comparable(game.world, key, value)),
    );
    for (const cell of [...derived, ...this.derivedCells()]) blocks[cell] = game.world.data[cell];
    for (const change of blockChanges(blocks, game.world)) this.fault(`loaded: ${change}`);
    // Section by section, or one shifted list would hide all the rest.
    for (const name of Object.keys({ ...saved, ...loaded })) {
      for (const change of differences(saved[name], loaded[name], 5)) this.fault(`loaded ${name}: ${change}`);
    }
    startPlaying(game);
  }

  /** Log piles and seedlings are not saved. Where the ground has been worked since, a load may place them otherwise. */
  private derivedCells(): number[] {
    const { flora, world, logTrees } = this.game;
    const piles = flora instanceof Flora ? [...flora.regrowth.piles.values()].flat() : [];
    const workedRoots = logTrees.map((root) => world.idx(...root)).filter((cell) => world.edits.has(cell));
    return [...piles.map((cell) => world.idx(...cell)), ...workedRoots];
  }

  /** Some sections are copied through JSON, which hides a NaN: those are searched on their way in. */
  private searchRecord(): void {
    const { stringify } = JSON;
    const copying = vi.spyOn(JSON, "stringify").mockImplementation((value, ...rest) => {
      this.search(value, ["section"]);
      return stringify(value, ...rest);
    });
    const record = this.game.gatherRecord();
    copying.mockRestore();
    this.search({ ...record, sim: null }, ["record"]);
  }

  private read(where: string, text: string): void {
    const at = text.search(brokenWord);
    if (at >= 0) this.fault(`${where} says "${text.slice(Math.max(0, at - 60), at + 40)}"`);
  }

  private search(value: unknown, path: string[]): void {
    if (typeof value === "number" && !Number.isFinite(value)) this.fault(`${path.join(".")} is ${value}`);
    else if (typeof value === "string" && value.length < 2000) this.read(path.slice(0, 3).join("."), value);
    if (typeof value !== "object" || value === null) return;
    if (value instanceof Float32Array || value instanceof Float64Array) {
      if (value.includes(Number.NaN)) this.fault(`${path.join(".")} holds NaN`);
    }
    if (ArrayBuffer.isView(value)) return;
    for (const key of Object.keys(value)) {
      path.push(key);
      this.search(Reflect.get(value, key), path);
      path.pop();
    }
  }
}

/** For `JSON.parse`: leaves out of a record what may differ after a load. */
function comparable(world: World, key: string, value: unknown): unknown {
  if (key === "savedAt") return 0;
  // One that nobody has moved is loaded as 0.
  if (key === "fieldCursor") return value ?? 0;
  // These are sets. A load builds the town's public works first, which moves their roofs and trees up.
  if (!Array.isArray(value) || !/overrides$|^roofs$|^naturalTrees$/i.test(key)) return value;
  // A planted tree that has been felled is forgotten, and with it the marks on the cells where it stood.
  const kept = key === "naturalTreeOverrides" ? value.filter((cell) => naturalLogBlocks[world.data[cell]]) : value;
  return kept.map((entry) => JSON.stringify(entry)).sort();
}

/** Markup is read so that a tooltip and the width of a bar count too. The key of an "All" button says Infinity. */
function markupOf(element: Element): string {
  return element.innerHTML.replaceAll(/data-key="[^"]*:Infinity"/g, "");
}

function traceOf(thrown: unknown): string {
  return thrown instanceof Error ? (thrown.stack ?? thrown.message).split("\n", 5).join("\n") : String(thrown);
}
