// The stacks that lie in the world. A new one is tossed up, or joins one of its kind close by. The player draws
// stacks in like a magnet; they go into the pack, and bulk goods that do not fit go into a truck parked near.

import type { AudioApi } from "../../api/audio";
import type { EntitiesApi } from "../../api/entities";
import type { FarmHoldings } from "../../api/farm";
import type { GameApi } from "../../api/game";
import type { Drop, DropsApi, TruckApi } from "../../api/gear";
import type { HudApi } from "../../api/hud";
import type { PlayerApi } from "../../api/player";
import type { SavedSection } from "../../api/save";
import type { Rgb } from "../../core/colour";
import { countedItem, itemNoun } from "../../core/items/counted";
import { itemDefs } from "../../core/items/registry";
import { isFiniteNumber } from "../../core/json";
import { clamp, finiteOr, roundTo, twoPi } from "../../core/math";
import { addUnits } from "../farm/stores";
import { dropColourOf } from "./drop-colours";
import { moveDrop } from "./drop-motion";
import { truckBedCapacity } from "./truck";

export interface DropsGame extends Pick<GameApi, "world" | "truck" | "mode" | "driving" | "anchored" | "realT"> {
  player: Pick<PlayerApi, "pos" | "dead">;
  farm: Pick<FarmHoldings, "fits" | "add" | "addPrize">;
  hud: Pick<HudApi, "message">;
  audio: Pick<AudioApi, "play">;
}

export type DropsSave = [item: string, n: number, x: number, y: number, z: number, prize?: number][];

/** The running count of one item's pickups. */
interface Tally {
  item: string;
  n: number;
  /** How many of them went into the truck. */
  truck: number;
  /** When the last one came. */
  t: number;
}

export const maxDrops = 400;
/** What may go into the truck's bed. */
const bulkGoods: ReadonlySet<string> = new Set(["logs", "stone", "coal", "copper_ore", "rare_earth"]);

/** Metres from the player. */
const reach = { truck: 16, thrown: 3.5, magnet: 2.3, warning: 1.6, take: 0.9, physics: 80, drawing: 64 };
const magnetSpeed = 7;
/** A stack is drawn toward this height above the player's feet. */
const handHeight = 0.7;
const lostBelow = -4;
/** A new stack is seen to fly before it can be picked up. */
const secondsBeforePickup = 0.6;
const secondsBetweenWarnings = 6;
const tallySeconds = 1.5;

export class Drops implements DropsApi {
  /** Oldest first. */
  list: Drop[] = [];
  private readonly colors = new Map<string, Rgb>();
  /** Seconds of updates so far; the clock of `warnT` and `last`. */
  private t = 0;
  private warnT = -99;
  private last: Tally | null = null;

  constructor(private readonly game: DropsGame) {}

  spawn(item: string, n: number, x: number, y: number, z: number): Drop | null {
    if (!itemDefs[item] || !(n > 0)) return null;
    const neighbour = this.list.find(
      (drop) =>
        drop.item === item && Math.abs(drop.x - x) < 1 && Math.abs(drop.z - z) < 1 && Math.abs(drop.y - y) < 1.5,
    );
    if (neighbour) {
      neighbour.n += n;
      return neighbour;
    }
    const angle = twoPi * Math.random();
    const speed = 0.6 + 0.8 * Math.random();
    const [vx, vz] = [speed * Math.cos(angle), speed * Math.sin(angle)];
    const drop: Drop = { item, n, x, y, z, vx, vy: 3.2, vz, t: 0, spin: 6 * Math.random() };
    this.list.push(drop);
    if (this.list.length > maxDrops) this.list.shift();
    return drop;
  }

  /** The player's truck, while it is parked within reach. */
  truck(): TruckApi | null {
    const { truck, player, driving } = this.game;
    const near = Math.hypot(truck.x - player.pos[0], truck.z - player.pos[2]) <= reach.truck;
    return truck.owned && !driving && near ? truck : null;
  }

  /** Units of an item that the player could pick up now. */
  room(item: string): number {
    return this.game.farm.fits(item) + this.bedRoom(item);
  }

  update(dt: number): void {
    const { world, player, mode, driving, anchored } = this.game;
    const collecting = mode === "farmer" && !driving && !anchored && !player.dead;
    this.t += dt;
    for (let index = this.list.length - 1; index >= 0; index--) {
      const drop = this.list[index];
      drop.t += dt;
      if (this.isWithin(drop, reach.physics)) moveDrop(world, drop, dt);
      if (collecting && drop.t >= secondsBeforePickup) this.attract(drop, dt);
      if (drop.y < lostBelow || drop.n <= 0) this.list.splice(index, 1);
    }
  }

  /** Moves what fits of a stack into the pack, and then into the truck. */
  pickup(drop: Drop): void {
    const { farm, audio } = this.game;
    const packed = Math.min(drop.n, farm.fits(drop.item));
    const loaded = Math.min(drop.n - packed, this.bedRoom(drop.item));
    if (packed + loaded <= 0) return;
    if (packed > 0) farm.add(drop.item, packed);
    const marks = Math.min(packed, drop.prize ?? 0);
    if (marks > 0) {
      farm.addPrize(drop.item, marks);
      drop.prize = (drop.prize ?? 0) - marks;
    }
    if (loaded > 0) addUnits(this.game.truck.cargo, drop.item, loaded);
    drop.n = drop.n - packed - loaded;
    this.announce(drop.item, packed + loaded, loaded);
    audio.play("pickup");
  }

  color(item: string): Rgb {
    const colour = this.colors.get(item) ?? dropColourOf(item);
    this.colors.set(item, colour);
    return colour;
  }

  draw(ents: EntitiesApi): void {
    const { realT } = this.game;
    for (const drop of this.list) {
      if (!this.isWithin(drop, reach.drawing)) continue;
      const y = drop.y + 0.06 + 0.05 * Math.sin(2.4 * realT + drop.spin);
      const scale = 1 + Math.min(drop.n, 32) / 48;
      ents.add("drop", drop.x, y, drop.z, 1.6 * realT + drop.spin, 0, 0, scale, this.color(drop.item));
    }
  }

  serialize(): DropsSave {
    return this.list.map(({ item, n, x, y, z, prize }) => {
      const place = [roundTo(x, 2), roundTo(y, 2), roundTo(z, 2)] as const;
      return prize ? [item, n, ...place, prize] : [item, n, ...place];
    });
  }

  restore(section: SavedSection): void {
    const entries: unknown[] = Array.isArray(section) ? section : [];
    this.list = entries.filter(isSavedStack).map(([item, n, x, y, z, marks]) => {
      const prize = clamp(finiteOr(marks), 0, n);
      return { item, n, prize, x, y, z, vx: 0, vy: 0, vz: 0, t: 1, spin: (7 * x + z) % 6 };
    });
  }

  private attract(drop: Drop, dt: number): void {
    const { pos } = this.game.player;
    const dx = pos[0] - drop.x;
    const dy = pos[1] + handHeight - drop.y;
    const dz = pos[2] - drop.z;
    const distance = Math.sqrt(dx * dx + dy * dy + dz * dz);
    if (drop.dropped) drop.dropped = distance <= reach.thrown;
    if (drop.dropped || distance > reach.magnet) return;

    if (this.room(drop.item) <= 0) {
      if (distance <= reach.warning) this.warnOfFullPack(drop);
    } else if (distance < reach.take) {
      this.pickup(drop);
    } else {
      const share = Math.min(1, (magnetSpeed * dt) / distance);
      drop.x += dx * share;
      drop.y += dy * share;
      drop.z += dz * share;
      drop.vy = 0;
    }
  }

  private bedRoom(item: string): number {
    const truck = bulkGoods.has(item) ? this.truck() : null;
    return truck ? Math.max(0, truckBedCapacity - truck.cargoUsed()) : 0;
  }

  private isWithin(drop: Drop, metres: number): boolean {
    const { pos } = this.game.player;
    return Math.abs(drop.x - pos[0]) <= metres && Math.abs(drop.z - pos[2]) <= metres;
  }

  private warnOfFullPack({ item, n }: Drop): void {
    if (this.t - this.warnT < secondsBetweenWarnings) return;
    this.warnT = this.t;
    const advice = "Store things in a chest (I), sell some, or park the truck nearby.";
    const noun = itemNoun(item, n);
    const stays = /[^s]s$/.test(noun) ? "stay" : "stays";
    this.game.hud.message(`Your pack is full, so the ${noun} ${stays} on the ground. ${advice}`);
  }

  /** Pickups of one item in quick succession count up in one message. */
  private announce(item: string, taken: number, loaded: number): void {
    const running = this.last?.item === item && this.t - this.last.t < tallySeconds ? this.last : null;
    const n = (running?.n ?? 0) + taken;
    const truck = (running?.truck ?? 0) + loaded;
    this.last = { item, n, truck, t: this.t };
    const where = truck === 0 ? "" : truck === n ? " (into the truck)" : ` (${truck} into the truck)`;
    this.game.hud.message(`+${countedItem(n, item)}${where}`);
  }
}

function isSavedStack(entry: unknown): entry is DropsSave[number] {
  if (!Array.isArray(entry)) return false;
  const [item, n, x, y, z] = entry;
  return typeof item === "string" && itemDefs[item] !== undefined && [n, x, y, z].every(isFiniteNumber) && n > 0;
}
