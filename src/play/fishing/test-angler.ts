// For tests and benchmarks: the fishing game in a real town, on a bank with three metres of water to its north.
// Its neighbours do nothing, and what it says is written down.

import type { LogEntry } from "../../api/hud";
import type { SimApi } from "../../api/sim";
import { blockIds } from "../../core/blocks/registry";
import { classifyWater } from "../../core/fish/classify-water";
import { worldDims } from "../../core/valley/dimensions";
import type { MutableVec3 } from "../../core/vec";
import { createSim } from "../../sim/assembly/create-sim";
import type { FishingGame, PendingCatch } from "./angler";
import type { FishingInstances } from "./draw-fishing";
import { Fishing } from "./fishing";
import type { BlockGrid } from "./water";

const nothing = () => {};

export type TestAngler = ReturnType<typeof testAngler>;

/** The bank lies at z 550 and beyond, so the water before it is the farm pond's. */
const pondBank: BlockGrid = {
  ...worldDims,
  get: (_x, y, z) => (y > 45 ? blockIds.air : y > 42 && z < 550 ? blockIds.water : blockIds.dirt),
};

/** A frame's model list that keeps nothing. */
export const noInstances: FishingInstances = {
  add: nothing,
  models: new Map(),
  drop: nothing,
  upload() {
    throw new Error("Nothing is uploaded in these tests.");
  },
};

export function testAngler(sim: SimApi = createSim({ seed: 1 }), world = pondBank) {
  const said: string[] = [];
  const notes: LogEntry[] = [];
  const pos: MutableVec3 = [432.5, 46, 550.5];
  // biome-ignore format: one neighbour a line
  const game: FishingGame = {
    world, sim, mode: "farmer", driving: false, realT: 0, keys: new Set(), waterClassifier: classifyWater,
    player: { pos, yaw: 0, pitch: 0, dead: false, eye: () => [pos[0], pos[1] + 1.6, pos[2]], dir: () => [0, 0, -1] },
    hud: { message: (text) => said.push(text), note: (entry) => notes.push(entry), setProgress: nothing },
    audio: { ctx: null, tone: nothing, noise: nothing, play: nothing },
    particles: { spawn: nothing },
    farm: { fits: () => 1, add: nothing },
    drops: { spawn: () => null },
    tools: { reset: nothing },
    windows: { openFishingJournal: nothing },
    fishModels: { want: () => null, update: nothing, model: (_ents, id) => id },
    fishPortrait: { ensure: () => false },
    winter: { drill: (x, z) => ({ ok: true, x, z }) },
    lakelife: { ring: nothing, riseBoost: () => null },
    quests: { trailPick: () => null, bottleNote: () => null, onStrongbox: nothing },
    firstDay: { note: nothing },
    starter: { note: nothing },
  };
  // biome-ignore format: table
  const fishing = new Fishing(game, {
    updateHud: nothing, updateTour: nothing, hide: nothing, showBite: nothing,
    showCard: nothing, drawCardFish: nothing, hideCard: nothing, dispose: nothing,
  });
  fishing.onKey("KeyR");
  return { fishing, game, said, notes, ...anglerMoves(fishing) };
}

/** What a player does with the left button, at 30 frames a second. */
export function anglerMoves(fishing: Fishing) {
  const frame = 1 / 30;
  const runWhile = (goesOn: () => boolean, eachFrame = nothing) => {
    for (let frames = 0; frames < 30_000 && goesOn(); frames++) {
      eachFrame();
      fishing.update(frame);
    }
  };
  const holdButton = (down: boolean) => down === fishing.hold || fishing.onMouse(0, down);

  /** Until the line has come down. */
  function cast(power = 1): void {
    fishing.onMouse(0, true);
    fishing.power = power;
    fishing.onMouse(0, false);
    runWhile(() => fishing.state === "flight");
  }

  /** Casts, waits for a bite and strikes. `taker` takes the place of what really bit. */
  function hook(taker?: PendingCatch, power = 1): void {
    for (let casts = 0; casts < 20 && fishing.state === "idle"; casts++) {
      cast(power);
      runWhile(() => fishing.state !== "bite" && fishing.state !== "idle");
    }
    if (taker) fishing.pending = taker;
    holdButton(true);
  }

  /** Lets go of the reel above a tension, and steers away from the weeds. */
  function fight(easeOffAbove = 0.75): void {
    const { keys } = fishing.game;
    runWhile(
      () => fishing.state === "fight",
      () => {
        const angle = fishing.fish?.ang ?? 0;
        keys.clear();
        if (Math.abs(angle) > 0.6) keys.add(angle > 0 ? "KeyA" : "KeyD");
        holdButton(fishing.tension < easeOffAbove);
      },
    );
    keys.clear();
    holdButton(false);
  }

  return { runWhile, cast, hook, fight };
}
