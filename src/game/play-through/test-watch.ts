// For tests: what must hold however the game is played. Faults are written down and play goes on, so that one long run
// tells of them all.

import { vi } from "vitest";
import { fieldsOf } from "../../core/json";
import { makeRng } from "../../core/rng";
import { differences } from "../../core/test-differences";
import { clockText } from "../../core/time";
import { firstFitting, fitsRod } from "../../play/fishing/journal";
import { slotKey, validateSaveRecord } from "../saves/slots";
import { startPlaying, stopPlaying } from "../screens/title";
import type { TestGame } from "../test-game";
import { createWorld } from "../valley/create-world";
import { syncGrowth, syncWaters } from "../valley/growth";
import { blockChanges } from "../valley/test-blocks";

/** The long forms take many minutes, and run only where this is set. */
export const playsLong = Boolean(process.env.QUENMARL_LONG_PLAY);

const brokenText = /.{0,60}(?:undefined|NaN|Infinity|\[object |\bnull\b).{0,30}/;

export class Watch {
  /** When each fault was first seen. */
  private readonly firstSeen = new Map<string, string>();
  private readonly game: TestGame["game"];

  constructor(private readonly page: TestGame) {
    this.game = page.game;
    vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"], shouldAdvanceTime: true });
    for (const level of ["error", "warn"] as const) {
      vi.spyOn(console, level).mockImplementation((...parts) => this.fault(`logged: ${parts.map(traceOf).join(" ")}`));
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
    this.read("the window", this.game.hud.modal?.textContent ?? "");
  }

  readPage(): void {
    this.read("the page", document.body.textContent);
  }

  /** Draws a frame, and goes through all that was said, all that is shown and all that would be saved. */
  checkAll(): void {
    const { game, page } = this;
    page.run(0.05);
    if (game.halted) this.fault("the game has halted");
    for (const message of page.messages()) this.read("a message", message);
    this.readPage();
    this.search({ ...game.gatherRecord(), sim: null }, ["record"]);
    // The town's own record has been through JSON, which hides a NaN.
    this.search(fieldsOf(fieldsOf(game.sim)._debug).S, ["town"]);
    this.search(
      [[...game.farm.tiles.values()], game.farm.cows, game.env, game.player.vel, game.sim.stats, game.sim.weather],
      ["live"],
    );
  }

  /** Saves, builds the valley anew from what was stored, and compares every block and every section. */
  async saveAndLoad(): Promise<void> {
    const { game } = this;
    // Loading does at once what play spreads over frames.
    syncGrowth(game, true);
    syncWaters(game);
    game.flora.update(game.flora.flowers.length / 4);
    // It also takes off a tackle that does not suit the rod.
    const { J } = game.fishing;
    if (!J.sel || !fitsRod(J.sel, J.rod)) J.sel = firstFitting(J);
    if (!(await game.saveNow())) this.fault("the save failed");
    const text = this.page.storage.getItem(slotKey(game.saveSlot)) ?? "";
    const blocks = Buffer.from(game.world.data);

    stopPlaying(game);
    await createWorld(game, game.seed, validateSaveRecord(JSON.parse(text)), async () => {});
    const [saved, loaded] = [text, game.recordText(0)].map((json) => ({ ...JSON.parse(json, comparable), savedAt: 0 }));
    for (const change of blockChanges(blocks, game.world)) this.fault(`loaded: ${change}`);
    // Section by section, or one shifted list would hide all the rest.
    for (const name of Object.keys({ ...saved, ...loaded })) {
      for (const change of differences(saved[name], loaded[name], 5)) this.fault(`loaded ${name}: ${change}`);
    }
    startPlaying(game);
  }

  private read(where: string, text: string): void {
    const broken = brokenText.exec(text);
    if (broken) this.fault(`${where} says "${broken[0]}"`);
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

/** The overrides are sets of cells, in no order; a field cursor that nobody has moved is loaded as 0. */
function comparable(key: string, value: unknown): unknown {
  if (key === "fieldCursor") return value ?? 0;
  return Array.isArray(value) && /overrides$/i.test(key) ? value.toSorted() : value;
}

function traceOf(thrown: unknown): string {
  return thrown instanceof Error ? (thrown.stack ?? thrown.message).split("\n", 5).join("\n") : String(thrown);
}
