// All that the wildlife holds: its creatures, herds and flocks, what it last saw of the land, and the record of raids.

import type { BirdFlock, Deer, Insect, Turkey, WildCreature, WildHerd } from "../../api/creatures";
import type { TrackPrint, WildClock } from "../../api/wildlife";
import type { Point } from "../../core/geometry";
import { countWhere } from "../../core/lists";
import { WildLand } from "./wild-land";

/** The share of the survey's samples that counted for each kind of land. */
export type HabitatMix = Record<"forest" | "meadow" | "flowers" | "fields" | "water" | "coast", number>;

/** How many belong here now. */
export interface WildlifeWant {
  deerHerds: number;
  turkeyFlocks: number;
  rabbit: number;
  birdFlocks: number;
  gull: number;
  butterfly: number;
  bee: number;
  /** Leaps a second. */
  fishRate: number;
}

export class WildlifeState extends WildLand {
  readonly list: WildCreature[] = [];
  readonly herds: WildHerd[] = [];
  readonly flocks: BirdFlock[] = [];
  /** Oldest first. */
  readonly tracks: TrackPrint[] = [];

  t = 0;
  _dtLift = 0;
  /** This frame's clock. */
  readonly now: WildClock = { h: 12, day: true, season: 0, rain: 0, temp: 15, twilight: false };
  /** Seconds to the next spawn tick, survey and leaping fish. */
  spawnT = 0;
  surveyT = 0;
  fishT = 2;
  hab: HabitatMix | null = null;
  /** Where the camera stood at the last survey. */
  surveyedAt: Readonly<Point> = [0, 0];
  want: WildlifeWant | null = null;

  /** The deer have had their one try since noon. */
  raidTonight = false;
  /** What the player is told in the morning. */
  pending: string | null = null;
  /** Raids that did damage, plants damaged, and raids that a fence kept out. */
  stats = { raids: 0, eaten: 0, kept: 0 };

  /** The graphics' factor on the numbers of birds and insects. */
  get detail(): number {
    return this.game.gfx.wildlife || 1;
  }

  count(type: WildCreature["type"]): number {
    return countWhere(this.list, (creature) => creature.type === type);
  }
}

export function isHerdMember(creature: WildCreature): creature is Deer | Turkey {
  return creature.type === "deer" || creature.type === "turkey";
}

export function isInsect(creature: WildCreature): creature is Insect {
  return creature.type === "butterfly" || creature.type === "bee";
}
