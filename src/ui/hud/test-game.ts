// For tests: an overlay over a small game that pauses and resumes as the real one does and records the rest.

import type { HudState } from "../../api/hud";
import type { FarmSlot } from "../../api/save";
import { setKeyRemap } from "../../core/keys";
import { timeAt } from "../../core/time";
import { presetGfx } from "../../engine/quality/graphics";
import { find } from "../dom";
import type { HudGame, HudSim } from "../hud-game";
import { Hud } from "./hud";

type Writable<T> = { -readonly [Key in keyof T]: T[Key] };

export interface TestGame extends Writable<HudGame> {
  hud: Hud;
  sim?: Writable<HudSim>;
  slots: FarmSlot[];
  /** Sounds and commands, in order. */
  calls: string[];
}

/** Empties the page and puts a new overlay into it. */
export function testGame(): TestGame {
  document.body.innerHTML = '<div id="ui"></div>';
  setKeyRemap({});
  const calls: string[] = [];
  const record =
    (name: string) =>
    async (...args: unknown[]) =>
      void calls.push([name, ...args].join(" "));
  const game: Omit<TestGame, "hud"> = {
    calls,
    slots: [1, 2, 3, 4].map((n) => ({ n, cur: false })),
    mode: "farmer",
    prevMode: null,
    get playing() {
      return game.mode !== "title";
    },
    // biome-ignore format: table
    settings: {
      sens: 1, fov: 75, preset: "high", gfx: presetGfx("high"), dynamicRes: true, headBob: true, reduceMotion: false,
      crouchToggle: false, fpsCap: 0, ambVol: 1, keys: {},
    },
    keys: new Set(),
    crouchOn: false,
    gpuName: "",
    titleEl: null,
    desktop: null,
    canQuitToDesktop: false,
    audio: { play: (name) => calls.push(name) },
    sim: testSim(),
    farm: { stats: { earned: 8450, harvested: 912 }, treesPlanted: 14 },
    beginUI() {
      if (game.mode === "paused" || game.mode === "title") return;
      game.prevMode = game.mode;
      game.mode = "paused";
    },
    closeUI(noCapture = false) {
      hud.closeModal();
      if (game.mode === "paused") game.mode = game.prevMode ?? "farmer";
      if (!noCapture) calls.push("capture");
    },
    applySettings() {
      calls.push("apply");
      setKeyRemap(game.settings.keys);
      hud.applyScale(game.settings.uiScale);
      hud.refreshKeyCard();
    },
    updatePlayPrompt() {},
    farmList: () => game.slots,
    saveNow: async () => true,
    saveAsPaused() {},
    playFarm: async () => true,
    async deleteFarm(n) {
      game.slots[n - 1] = { n, cur: false };
      return true;
    },
    renameFarm(n, name) {
      calls.push(`rename ${n} ${name}`);
      game.slots[n - 1].name = name;
    },
    newFarm: record("newFarm"),
    newWorld: record("newWorld"),
    quitTo: record("quitTo"),
    toggleGod: record("toggleGod"),
    showDesktopError: record("desktopError"),
  };
  const hud = new Hud(document.getElementById("ui") ?? document.body, game);
  hud.setFarmerElements(true);
  return Object.assign(game, { hud });
}

function testSim(): HudSim {
  return {
    time: timeAt(54.75),
    // biome-ignore format: table
    people: { births: 9, deaths: 4, stayed: 3, left: 2, years: [], chronicle: [], start: { pop: 140, forest: 1, co2: 421, day: 1, mayor: "" }, ageRate: 1 },
    setAgeRate() {},
    stats: { population: 152, forestCover: 0.95, townAQI7: 40 },
    player: { name: "", money: 1250, reputation: 50 },
    atmosphere: { co2: 431 },
    farmhands: { hands: [] },
    owner: { owned: [], legacy: [], earned: 0 },
  };
}

/** A healthy farmer on a clear morning. */
export function testState(changes: Partial<HudState> = {}): HudState {
  // biome-ignore format: table
  return {
    health: 100, stamina: 100, breath: 100, breathUnder: false, slot: 0, hurt: 0, indoors: false, indoorsUI: false,
    time: timeAt(54.75), timeScale: 1, weather: { condition: "clear", windFrom: "E", windSpeed: 3 },
    air: { temp: 14, aqi: 32, co2: 424, ch4: 1.9 }, o2: 20.93, money: 1250, mask: { owned: false, filter: 0 },
    inv: { hoe: 1, can: 1, seed_carrot: 12, axe: 1, pickaxe: 1, fence: 6 }, bag: {}, can: 40, seedKind: "carrot",
    packUsed: 0, packMax: 64, truckCargo: null, truckMax: 480,
    ...changes,
  };
}

/** The words of an element, with white space run together. */
export function textOf(selector: string): string {
  return (find(document, selector).textContent ?? "").replace(/\s+/g, " ").trim();
}

export function click(selector: string): void {
  find(document, selector).click();
}
