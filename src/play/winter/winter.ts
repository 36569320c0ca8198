// Winter life: the gear, holes and shanty for fishing through the ice, the town's rink, and the player's warmth.
// The lakes' ice itself is laid by `LakeIce`.

import type { EntitiesApi } from "../../api/entities";
import type { FishReply } from "../../api/fishery";
import type { IceHole, RinkProps, SkatePose, Skater, WarmthInfo, WinterApi } from "../../api/fishing";
import type { SavedSection } from "../../api/save";
import type { Emitter } from "../../api/weather";
import type { WinterGearId } from "../../core/fish/winter-gear";
import { winterGear, winterGearOrder } from "../../core/fish/winter-gear";
import type { Point } from "../../core/geometry";
import { isOneOf } from "../../core/json";
import { clinicVisit, eatWarm, morningHealth, sleepWarm } from "./colds";
import { closeOldHoles, drawHoles, drill } from "./holes";
import { barrelSmoke, drawRink, followLake, furnishRink } from "./rink";
import {
  drawShanty,
  packShanty,
  setUpShanty,
  shantyColliders,
  shantySmoke,
  shantyToWorld,
  towShantyAtThaw,
} from "./shanty";
import { shelter } from "./shelter";
import { skatePose } from "./skaters";
import { feelWeather } from "./warmth";
import type { WinterSave } from "./winter-save";
import { restoreWinter, serializeWinter } from "./winter-save";
import { WinterState } from "./winter-state";

const coldsComeAt = 7;

const purchaseWords: Readonly<Record<WinterGearId, string>> = {
  auger: "An auger. Stand on the lake ice with your rod and cast to cut a hole.",
  parka: "You zip up the parka. Much better.",
  skates: "New skates. Lace them up on any frozen lake.",
  shanty: "The ice shanty is yours. Stand out on a frozen lake and set it up from here (J, Tackle shop).",
};

export class Winter extends WinterState implements WinterApi {
  private readonly props = furnishRink(this.rink);
  private readonly shown: WarmthInfo = { v: 100, wet: 0, sick: false };

  update(hours: number, dt: number): void {
    const { player, mode } = this.game;
    this.t += dt;
    player.skates = this.gear.skates === 1;
    player.colliders = shantyColliders(this);
    if ((mode === "farmer" || mode === "paused") && hours > 0) feelWeather(this, shelter(this, this.props), hours, dt);
  }

  hourly(hour: number): void {
    if (hour === coldsComeAt) morningHealth(this);
  }

  syncRink(): void {
    followLake(this);
    closeOldHoles(this);
    towShantyAtThaw(this);
  }

  draw(ents: EntitiesApi): void {
    drawHoles(this, ents);
    drawShanty(this, ents);
    drawRink(this, this.props, ents);
  }

  emitters(): Emitter[] {
    return [...shantySmoke(this), ...barrelSmoke(this, this.props)];
  }

  buy(id: string): FishReply {
    if (!isOneOf(winterGearOrder, id) || this.gear[id]) return { ok: false };
    const payment = this.game.sim.fish("buy", { item: `winter_${id}`, cost: winterGear[id].cost });
    if (!payment.ok) return payment;
    this.gear[id] = 1;
    this.game.audio.play("coin");
    return { ok: true, msg: purchaseWords[id] };
  }

  drill(x: number, z: number): IceHole {
    return drill(this, x, z);
  }

  setUpShanty(): FishReply {
    return setUpShanty(this);
  }

  packShanty(message?: string): void {
    packShanty(this, message);
  }

  toWorld(x: number, z: number): Point {
    return this.shanty.placed ? shantyToWorld(this.shanty, x, z) : [x, z];
  }

  rinkProps(): RinkProps {
    return this.props;
  }

  skatePose(skater: Skater): SkatePose {
    return skatePose(this, this.props, skater);
  }

  hudInfo(): WarmthInfo {
    this.shown.v = this.warm;
    this.shown.wet = this.wet;
    this.shown.sick = this.sick !== null;
    return this.shown;
  }

  onEat(item: string): string | null {
    return eatWarm(this, item);
  }

  onSleep(): string | null {
    return sleepWarm(this);
  }

  clinicVisit(): { ok: boolean; lines: string[] } {
    return clinicVisit(this);
  }

  serialize(): WinterSave {
    return serializeWinter(this);
  }

  restore(section: SavedSection): void {
    restoreWinter(this, section);
  }
}
