// Which stoves burn, and their glow, light, steam and smoke. The one last cooked on cools by the page's clock, so also
// under a window; the farmhouse's is lit for a supper guest, and on cold evenings and mornings.

import type { PointLight } from "../../../api/effects";
import type { Premises } from "../../../api/spots";
import type { Emitter } from "../../../api/weather";
import { happens } from "../../../core/chance";
import type { Rgb } from "../../../core/colour";
import { inRect, planeLength } from "../../../core/geometry";
import { hourOfDay } from "../../../core/time";
import type { MutableVec3 } from "../../../core/vec";
import type { KitchenGame } from "../kitchen-game";
import { guestNow } from "../supper";
import type { AppliancePlace } from "./appliance-frame";
import { isCell } from "./appliance-frame";
import type { StoveSite } from "./stove-site";
import { findStove, stoveSite } from "./stove-site";
import { spawnVapour, vapours } from "./vapours";

type HearthGame = Pick<KitchenGame, "world" | "sim" | "player" | "particles" | "townsfolk">;

interface HotStove extends StoveSite {
  /** The second of the page's clock at which it is cold. */
  until: number;
  /** The dish sizzles. */
  fry: boolean;
}

const stoveHotSeconds = 35;
const fadeSeconds = 6;
const secondsBetweenAirSamples = 5;
const secondsBetweenPuffs = 0.09;
const steamRange = 40;
const darkIron: Rgb = [0.05, 0.035, 0.03];

const pageSeconds = () => performance.now() / 1000;

export class Hearth {
  /** Seconds of frames, for the flicker, and until the next puff of steam. */
  private t = 0;
  private steamT = 0;
  private hot: HotStove | null = null;
  private house: Premises | null = null;
  /** The farmhouse's stove, and the world's edit revision when it was looked for. */
  private houseStove: StoveSite | null = null;
  private houseStoveRev = -1;
  /** When the air was last felt, and how it was. */
  private coldAt = -Infinity;
  private cold = false;
  private readonly glow: MutableVec3 = [0, 0, 0];

  constructor(private readonly game: HearthGame) {}

  light(station: AppliancePlace, fry: boolean): void {
    this.hot = { ...stoveSite(this.game.world, station), until: pageSeconds() + stoveHotSeconds, fry };
  }

  keepHot(seconds: number): void {
    if (this.hot) this.hot.until = Math.max(this.hot.until, pageSeconds() + seconds);
  }

  /** 0 to 1. */
  heat(x: number, y: number, z: number): number {
    const hot = this.hotNow();
    if (hot && isCell(hot, x, y, z)) return Math.min(1, (hot.until - pageSeconds()) / fadeSeconds);
    const house = this.farmhouse();
    if (!house || !inRect(house, x, z)) return 0;
    return guestNow(this.game.sim) ? 0.8 : this.warmFire() ? 0.55 : 0;
  }

  /** The tint of the embers at this heat. The answer is reused by the next call. */
  glowAt(x: number, z: number, heat: number): Rgb {
    if (heat === 0) return darkIron;
    const { glow, t } = this;
    const brightness = heat * (0.78 + 0.22 * Math.sin(7.3 * t + x) * Math.sin(2.9 * t + z));
    glow[0] = 1.35 * brightness;
    glow[1] = 1.12 * brightness;
    glow[2] = 0.9 * brightness;
    return glow;
  }

  update(dt: number): void {
    const { sim, player, particles } = this.game;
    this.t += dt;
    const hot = this.hotNow();
    const stove = hot ?? (guestNow(sim) && this.farmStove());
    if (!stove || planeLength(stove.x + 0.5 - player.pos[0], stove.z + 0.5 - player.pos[2]) > steamRange) return;
    this.steamT -= dt;
    if (this.steamT > 0) return;
    this.steamT = secondsBetweenPuffs;
    spawnVapour(particles, vapours.pot, stove.potSteam);
    if (hot?.fry && happens(0.5)) spawnVapour(particles, vapours.pan, stove.panSteam);
  }

  emitters(): Emitter[] {
    const stove = this.hotNow() ?? (guestNow(this.game.sim) || this.warmFire() ? this.farmStove() : null);
    return stove?.chimney ? [{ id: "kitchen_chimney", ...stove.chimney, kind: "home", intensity: 0.7 }] : [];
  }

  fires(): PointLight[] {
    const hot = this.hotNow();
    const own = this.farmStove();
    const stoves = [hot, own && hot && isCell(hot, own.x, own.y, own.z) ? null : own];
    return stoves.flatMap((stove): PointLight[] => {
      const heat = stove ? this.heat(stove.x, stove.y, stove.z) : 0;
      return stove && heat > 0 ? [[stove.x + 0.5, stove.y + 0.6, stove.z + 0.5, Math.round(130 + 45 * heat)]] : [];
    });
  }

  private hotNow(): HotStove | null {
    if (this.hot && pageSeconds() >= this.hot.until) this.hot = null;
    return this.hot;
  }

  private farmhouse(): Premises | null {
    this.house ??= this.game.townsfolk.building("farmhouse");
    return this.house;
  }

  private farmStove(): StoveSite | null {
    const { world, townsfolk } = this.game;
    const house = this.farmhouse();
    if (house?.door && this.houseStoveRev !== world.editRev) {
      this.houseStoveRev = world.editRev;
      this.houseStove = findStove(world, house, townsfolk.groundAt(house.door[0], house.door[1]));
    }
    return this.houseStove;
  }

  private warmFire(): boolean {
    const { sim } = this.game;
    const hour = hourOfDay(sim.time);
    if (!((hour >= 17 && hour < 23) || (hour >= 5 && hour < 8))) return false;
    if (pageSeconds() - this.coldAt >= secondsBetweenAirSamples) {
      this.coldAt = pageSeconds();
      this.cold = sim.sampleAir(250, 200).temp < (hour > 17 || hour < 9 ? 17 : 12);
    }
    return this.cold;
  }
}
