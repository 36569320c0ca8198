// The fields of foraging, and what every way of finding bait shares: the day's caps, the spots that are searched once
// a day, and the handing over. A forage day runs from 06:00 to 06:00. `Forage` is its face.

import type { AudioApi, SoundName } from "../../api/audio";
import type { ParticlesApi } from "../../api/effects";
import type { FarmApi } from "../../api/farm";
import type { FishingApi } from "../../api/fishing";
import type { GameApi } from "../../api/game";
import type { DropsApi } from "../../api/gear";
import type { HudApi } from "../../api/hud";
import type { PlayerApi } from "../../api/player";
import type { SimApi } from "../../api/sim";
import type { WildlifeApi } from "../../api/wildlife";
import { happens, randomWhole } from "../../core/chance";
import type { FreshWater } from "../../core/fish/waters";
import { counted } from "../../core/text";
import { hoursPerDay, seasons } from "../../core/time";
import type { World } from "../../core/world/world";
import type { CappedFind, FoundBait, NamedFind } from "./tables";
import { baitNames, dailyBaitCaps } from "./tables";

export interface ForageGame extends Pick<GameApi, "mode" | "driving" | "anchored" | "realT" | "hotbar" | "slot"> {
  world: Pick<World, "get">;
  sim: Pick<SimApi, "time" | "weather" | "sampleAir" | "lots">;
  player: Pick<PlayerApi, "pos" | "dead" | "inWater" | "headInWater" | "raycast">;
  fishing: Pick<FishingApi, "active" | "giveBait" | "classify">;
  farm: Pick<FarmApi, "count" | "fits" | "add" | "take" | "cropAtBlock">;
  drops: Pick<DropsApi, "spawn">;
  wildlife: Pick<WildlifeApi, "list">;
  hud: Pick<HudApi, "message">;
  audio: Pick<AudioApi, "play">;
  particles: Pick<ParticlesApi, "spawn">;
}

export interface BottleTrap {
  x: number;
  z: number;
  /** The lowest and the highest water cell of its column. */
  y: number;
  sy: number;
  type: FreshWater;
  /** The forage day on which it was set or last emptied. */
  fday: number;
}

/** One attempt at a place. */
export interface Search {
  /** Blocks with the same id share one attempt a day. */
  spot: string;
  bait: FoundBait;
  chance: number;
  units: readonly [least: number, most: number];
  /** Is given the count in words: "3 grubs". */
  found(count: string): string;
  missed: string;
  used?: string;
}

const dayTurnsAt = 6;
/** In total game hours. */
export const longAgo = -99;

export class Forager {
  fday = -1;
  /** The units found today. */
  got = new Map<string, number>();
  /** The forage day on which each spot was searched. */
  spots = new Map<string, number>();
  /** Total game hours. */
  lastRain = longAgo;
  lastStorm = longAgo;
  traps: BottleTrap[] = [];

  /** Real seconds on foot. It times the rest, none of which is saved. */
  t = 0;
  netReady = 0;
  /** Counts down to the next chance of a leech. */
  wadeT = 0;
  /** A message that waits until the tool's own has been read. */
  late: { msg: string; t: number } | null = null;
  /** The trap that a second press would pull up. */
  pull: { trap: BottleTrap; until: number } | null = null;

  constructor(readonly game: ForageGame) {}

  get season(): number {
    return this.game.sim.time.season;
  }

  get inWinter(): boolean {
    return this.season === seasons.winter;
  }

  /** Starts a new forage day when one has begun. */
  roll(): void {
    const today = Math.floor((this.game.sim.time.totalHours - dayTurnsAt) / hoursPerDay);
    if (today === this.fday) return;
    this.fday = today;
    this.got.clear();
    for (const [spot, day] of this.spots) if (day !== today) this.spots.delete(spot);
  }

  full(id: CappedFind): boolean {
    return this.allowance(id) <= 0;
  }

  /** Counts up to `n` units toward the day's cap, and answers how many it took. */
  tally(id: CappedFind, n: number): number {
    const units = Math.max(0, Math.min(n, this.allowance(id)));
    if (units > 0) this.got.set(id, (this.got.get(id) ?? 0) + units);
    return units;
  }

  /** Puts bait into the tackle box, and answers how much the cap let through. */
  give(id: FoundBait, n: number): number {
    const units = this.tally(id, n);
    if (units > 0) this.game.fishing.giveBait(id, units);
    return units;
  }

  /** What the pack cannot hold falls at the player's feet. */
  giveItem(item: string, n: number, capId?: CappedFind): number {
    const { farm, drops, player } = this.game;
    const units = capId ? this.tally(capId, n) : n;
    const packed = Math.min(units, Math.floor(farm.fits(item)));
    if (packed > 0) farm.add(item, packed);
    if (packed < units) drops.spawn(item, units - packed, player.pos[0], player.pos[1] + 0.5, player.pos[2]);
    return units;
  }

  say(text: string, seconds = 3, sound?: SoundName): void {
    this.game.hud.message(text, seconds);
    if (sound) this.game.audio.play(sound);
  }

  later(msg: string): void {
    this.late = { msg, t: 1.2 };
  }

  isSpent(spot: string): boolean {
    return this.spots.get(spot) === this.fday;
  }

  spend(spot: string): void {
    this.spots.set(spot, this.fday);
  }

  /** A miss spends the spot too; a full cap does not. Always takes the key. */
  spot({ spot, bait, chance, units, found, missed, used = "Nothing more here today." }: Search): true {
    if (this.isSpent(spot)) this.say(used);
    else if (this.full(bait)) this.say(plentyOf(bait));
    else {
      this.spend(spot);
      if (happens(chance)) this.say(found(baitCount(bait, this.give(bait, randomWhole(...units)))), 3, "pickup");
      else this.say(missed);
    }
    return true;
  }

  private allowance(id: CappedFind): number {
    return dailyBaitCaps[id] - (this.got.get(id) ?? 0);
  }
}

/** "1 leech", "3 sand fleas". */
export function baitCount(id: NamedFind, n: number): string {
  const [one, many] = baitNames[id];
  return counted(n, one, many);
}

export function plentyOf(id: NamedFind): string {
  return `That's plenty of ${baitNames[id][1]} for one day.`;
}
