// All that lake life holds, and how its creatures hear of the farmer and make themselves seen and heard.

import type { SoundName, SoundOptions } from "../../api/audio";
import type { Cell } from "../../api/farm";
import { plusMinus, randomIn } from "../../core/chance";
import { planeLength } from "../../core/geometry";
import { heardFrom } from "../../core/hearing";
import { particleKinds } from "../../engine/particles/kinds";
import type {
  DuckGroup,
  LakeBody,
  LakeClock,
  LakeCreature,
  LakeThreat,
  PendingRise,
  RiseMark,
  ShoreSpot,
  WaterSpot,
} from "./lake-records";
import { LakeWaters } from "./lake-waters";
import { WaterRings } from "./water-rings";

export const lakeLifeLimits = { maxCreatures: 26, maxRipples: 40 };

const sprayColour = [0.8, 0.87, 0.95, 0.7];

export class LakeState extends LakeWaters {
  /** Real seconds that it has lived. */
  t = 0;
  /** The most creatures and rings that the graphics allow. */
  cap = lakeLifeLimits.maxCreatures;
  ripCap = lakeLifeLimits.maxRipples;

  /** This frame's centre, clock and threat. */
  readonly centre = { x: 0, z: 0 };
  // biome-ignore format: table
  readonly clock: LakeClock = {
    h: 12, season: 0, dos: 1, rain: 0, temp: 15, storm: false, night: false, dusk: false, dawn: false,
  };
  threat: LakeThreat | null = null;

  /** Every creature, bats too. */
  readonly birds: LakeCreature[] = [];
  readonly groups: DuckGroup[] = [];
  /** Where they may live. */
  readonly shoreW: ShoreSpot[] = [];
  readonly openW: WaterSpot[] = [];
  readonly lamps: Cell[] = [];
  /** The last survey met ice. */
  iceSeen = false;

  readonly rings = new WaterRings();
  readonly rises: RiseMark[] = [];
  readonly pending: PendingRise[] = [];
  /** While the rise scan asks the fishing for its odds, earlier rises do not count. */
  scanning = false;
  /** The mean bite weight of the last rise scan, and the rises shown so far. */
  readonly stats = { score: 0, rises: 0 };

  ring(x: number, z: number, style = "splash", scale = 1): void {
    this.rings.add(x, z, this.g.realT, style, scale);
  }

  /** A ring so many metres in front of a creature. */
  ringAhead({ x, z, yaw }: LakeBody, metres: number, style: string): void {
    this.ring(x + Math.sin(yaw) * metres, z + Math.cos(yaw) * metres, style);
  }

  fromCentre({ x, z }: { x: number; z: number }): number {
    return planeLength(x - this.centre.x, z - this.centre.z);
  }

  /** Infinity without a threat. */
  fromThreat(x: number, z: number): number {
    return this.threat ? planeLength(x - this.threat.x, z - this.threat.z) : Infinity;
  }

  /** Metres within which the threat frightens. */
  scareR(factor = 1): number {
    if (!this.threat) return 0;
    const { boat, v, crouch } = this.threat;
    if (boat) return (v > 1 ? 12 : 4.5) * factor;
    return (v > 5 ? 10 : v > 2.5 ? 5.5 : crouch ? 1.8 : 2.6) * factor;
  }

  /** Heard by the farmer, outdoors and within `range` metres. */
  sound(name: SoundName, at: { x: number; z: number }, range: number, options?: SoundOptions): void {
    const { audio, mode, indoors, player } = this.g;
    if (audio.ctx?.state !== "running" || mode !== "farmer" || indoors) return;
    const heard = heardFrom(player, at.x, at.z);
    if (heard.dist <= range) audio.play(name, { ...options, ...heard });
  }

  /** Spray. */
  drops(x: number, y: number, z: number, count: number, scale = 1): void {
    for (let i = 0; i < count; i++) {
      // biome-ignore format: place, velocity, then life and looks
      this.g.particles.spawn(
        particleKinds.spark, x + plusMinus(0.15 * scale), y + 0.03, z + plusMinus(0.15 * scale),
        plusMinus(0.7 * scale), 0.9 + randomIn(0, 1.6 * scale), plusMinus(0.7 * scale),
        randomIn(0.5, 0.8), 0.07, 0.03, sprayColour,
      );
    }
  }
}
