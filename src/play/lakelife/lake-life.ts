// The life of the fresh waters around the player: ducks, loons, a heron, bats and rising fish, and the rings and wakes
// that they and others leave on the water. None of it is saved.

import type { EntitiesApi } from "../../api/entities";
import type { RiseBoost } from "../../api/fishing-conditions";
import type { LakeLifeApi } from "../../api/wildlife";
import { happens, randomIn } from "../../core/chance";
import { planeLength } from "../../core/geometry";
import { removeWhere } from "../../core/lists";
import { clamp, positivePart } from "../../core/math";
import { hourOfDay } from "../../core/time";
import { updateBat } from "./bats";
import { updateGroup } from "./duck-groups";
import { drawDuck, updateDuck } from "./ducks";
import { heronFeetAt, updateHeron } from "./herons";
import { populate } from "./lake-population";
import type { DuckGroup, LakeBody, LakeCreature, LakeThreat } from "./lake-records";
import { LakeState, lakeLifeLimits } from "./lake-state";
import { scanLamps, surveyWaters } from "./lake-survey";
import { updateLoon } from "./loons";
import { boostNear, riseScan, riseScanSeconds, showDueRises } from "./rises";

/** Creatures farther than this from the centre are forgotten. */
const reach = 135;
/** The share of the rings that each level of the graphics' weather draws. */
const ringShares = [0, 0.4, 0.7, 1];

export class LakeLife extends LakeState implements LakeLifeApi {
  /** Seconds to the next survey, lamp scan, rise scan and quack. */
  surveyT = 0;
  lampT = 0;
  riseT = 1.5;
  chatT = 6;
  private readonly farmer: LakeThreat = { x: 0, z: 0, v: 0, boat: false, crouch: false };

  update(seconds: number): void {
    const { renderer, mode, realT } = this.g;
    renderer.lakeRipples = this.rings.upload;
    if (mode === "title" || mode === "loading" || mode === "paused") return;
    const dt = Math.min(seconds, 0.1);
    this.t += dt;
    this.findCentre();
    this.readClock();
    this.readLimits();
    this.runCountdowns(dt);
    showDueRises(this);
    populate(this);

    this.threat = mode === "farmer" ? this.readFarmer() : null;
    for (const group of this.groups) updateGroup(this, group, dt);
    for (const bird of this.birds) this.move(bird, dt);
    removeWhere(this.birds, isDead);
    for (const group of this.groups) removeWhere(group.members, isDead);
    removeWhere(this.groups, isEmpty);
    this.chatter(dt);
    this.rings.pack(renderer.eye, realT, this.ripCap, this.birds);
  }

  draw(ents: EntitiesApi): void {
    for (const bird of this.birds) {
      const { x, z, yaw, phase, amt } = bird;
      switch (bird.type) {
        case "duck":
          drawDuck(this, bird, ents);
          break;
        case "loon":
          if (bird.mode !== "under") ents.add("loon", x, bird.by, z, yaw, 0, bird.pitch);
          break;
        case "heron":
          if (bird.mode === "fly") ents.add("heron_fly", x, bird.fy, z, yaw, phase, amt);
          else ents.add("heron", x, heronFeetAt(bird.wy), z, yaw, phase, amt);
          break;
        case "bat":
          ents.add("bat", x, bird.y, z, yaw, phase, 0.9);
          break;
        default:
          bird satisfies never;
      }
    }
  }

  count(): number {
    return this.birds.length;
  }

  riseBoost(x: number, z: number): RiseBoost | null {
    return boostNear(this, x, z);
  }

  private findCentre(): void {
    const { mode, god, driving, ride, player } = this.g;
    this.centre.x = mode === "god" ? god.cam.tx : driving ? ride.x : player.pos[0];
    this.centre.z = mode === "god" ? god.cam.tz : driving ? ride.z : player.pos[2];
  }

  private readClock(): void {
    const { clock } = this;
    const { time, weather } = this.g.sim;
    const h = hourOfDay(time);
    clock.h = h;
    clock.season = time.season;
    clock.dos = time.dayOfSeason;
    clock.rain = weather.rainRate;
    clock.temp = weather.temp;
    clock.storm = weather.system === "storm";
    clock.night = h >= 21.5 || h < 4.6;
    clock.dusk = h >= 18 && h < 21.5;
    clock.dawn = h >= 4.6 && h < 7;
  }

  private readLimits(): void {
    const { wildlife, weather } = this.g.gfx;
    this.cap = positivePart(Math.round(lakeLifeLimits.maxCreatures * wildlife));
    this.ripCap = Math.round(lakeLifeLimits.maxRipples * ringShares[Math.trunc(clamp(weather, 0, 3))]);
  }

  /** The farmer is where the centre is. */
  private readFarmer(): LakeThreat {
    const { farmer } = this;
    const { driving, ride, boat, player } = this.g;
    farmer.x = this.centre.x;
    farmer.z = this.centre.z;
    farmer.v = driving ? Math.abs(ride.speed) : planeLength(player.vel[0], player.vel[2]);
    farmer.boat = driving && ride === boat;
    farmer.crouch = !driving && player.crouching;
    return farmer;
  }

  private runCountdowns(dt: number): void {
    this.surveyT -= dt;
    this.lampT -= dt;
    this.riseT -= dt;
    if (this.surveyT <= 0) {
      this.surveyT = 3;
      surveyWaters(this);
    }
    if (this.lampT <= 0) {
      this.lampT = 10;
      scanLamps(this);
    }
    if (this.riseT <= 0) {
      this.riseT = riseScanSeconds;
      riseScan(this);
    }
  }

  private move(bird: LakeCreature, dt: number): void {
    bird.wake = 0;
    // biome-ignore format: table
    switch (bird.type) {
      case "duck": updateDuck(this, bird, dt); break;
      case "loon": updateLoon(this, bird, dt); break;
      case "heron": updateHeron(this, bird, dt); break;
      case "bat": updateBat(this, bird, dt); break;
      default: bird satisfies never;
    }
    if (this.fromCentre(bird) > reach) bird.dead = true;
  }

  private chatter(dt: number): void {
    this.chatT -= dt;
    if (this.chatT > 0) return;
    this.chatT = randomIn(6, 22);
    for (const bird of this.birds) {
      if (bird.type !== "duck" || bird.kid || bird.mode === "fly" || !happens(0.5)) continue;
      this.sound(bird.hen ? "quack" : "quack_drake", bird, 36);
      return;
    }
  }
}

const isDead = (bird: LakeBody) => bird.dead;
const isEmpty = (group: DuckGroup) => group.members.length === 0;
