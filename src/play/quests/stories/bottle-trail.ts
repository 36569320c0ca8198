// Ray Quist's trail of six bottles through the valley's waters, which ends at a strongbox on the bottom of the lake.
// What has been found is kept in the fishing journal.

import type { TrailCatch } from "../../../api/fishing-conditions";
import type { GameApi } from "../../../api/game";
import type { Position } from "../../../api/spots";
import { blockIds } from "../../../core/blocks/registry";
import { happens } from "../../../core/chance";
import type { WaterKind } from "../../../core/fish/waters";
import { planeLength } from "../../../core/geometry";
import { isRecord } from "../../../core/json";
import { finiteOr } from "../../../core/math";
import { townLake } from "../../../core/valley/layout";
import type { World } from "../../../core/world/world";
import { farmNotice } from "../words";

/**
 * Runs a hunt in two stages: six bottles found in a fixed order of waters, then one strongbox at a
 * fixed spot in the lake. The stage follows entirely from the journal, by the number of notes
 * found and the day of the landing. A bite is first offered to pick, which only proposes a catch;
 * the journal changes when readBottle or landStrongbox is called. The same spot serves both the
 * float that marks the strongbox and the test of where the bobber lies.
 */
type TrailGame = Pick<GameApi, "world" | "fishing" | "farm" | "sim" | "hud" | "audio">;

interface BottleNote {
  water: WaterKind;
  where: string;
  /** The chance for each bite in that water. */
  p: number;
  /**
   * The text itself is stored in the journal when found, so rewording a note does not alter copies
   * already saved.
   */
  note: string;
}

// biome-ignore format: table
export const bottleNotes: readonly BottleNote[] = [
  { water: "lake", where: "Dazediraz Lake", p: 0.02,
    note: "They shut the Silver King on Friday. Nineteen years underground, and a handshake for it. I came up with something put by, and I don't trust the bank or myself with it. If you have the patience to fish, you have the patience for this. The next bottle went in the farm pond. R.Q., 1961" },
  { water: "pond", where: "your farm pond", p: 0.12,
    note: "The farmer lets me sit here, now that I have no shift to go to. My little girl counts the sunfish and corrects me when I get it wrong. She ought to have schooling. That is what the something is for. The next bottle went in Pine Creek." },
  { water: "creek", where: "Pine Creek", p: 0.12,
    note: "I panned my first silver here as a boy. It is forty dollars now, one saved from every good month, and every one honest. The climb took my breath today. It never used to. The next bottle went in the river below Main Street." },
  { water: "river", where: "the river", p: 0.1,
    note: "The new plant opened this week, with a band. They are hiring, but the doctor listened to my chest and then looked out of the window. The washing comes in grey already. I have not told them at home. The next bottle went up to Tamarack Lake." },
  { water: "alpine", where: "Tamarack Lake", p: 0.12,
    note: "It took me all day to get up here, for one clean breath. If I leave the silver in the house it will go on doctors, and do me no good. So I have written my girl a letter, and locked it in with the coins. The last bottle goes in the harbor at the Shores." },
  { water: "harbor", where: "the harbor at the Shores", p: 0.12,
    note: "You stuck with it, so I will trust you. The silver is in a strongbox on the bottom of Dazediraz Lake, off the north shore, in deep water. I tied Mabel's old red float to the handle. Cast right beside it. Keep the coins if she has done without, but see that she gets the letter. Ray Quist" },
];

/**
 * Used for both the coins given and the notice. The creek note also says forty in words, so the
 * two must agree.
 */
const strongboxDollars = 40;
/** How near to the strongbox the bobber must lie. */
const strongboxReach = 7;

export class BottleTrail {
  private box: Position | null = null;

  constructor(private readonly game: TrailGame) {}

  get found(): readonly string[] {
    return this.game.fishing.J.bottles;
  }

  /** Nothing once all six are found. */
  get next(): BottleNote | undefined {
    // The count of notes found is the index of the next one, so the order of the table is the
    // order of the trail. With two found, index 2 is Pine Creek; with six, at() gives undefined.
    return bottleNotes.at(this.found.length);
  }

  /** The day on which the strongbox was landed, or 0. */
  get landedDay(): number {
    const { hunt } = this.game.fishing.J;
    return isRecord(hunt) ? finiteOr(hunt.box) : 0;
  }

  /** The strongbox can be caught, and the red float marks it. */
  get isMarked(): boolean {
    return !this.next && !this.landedDay;
  }

  spot(): Position {
    // Searched for once and then kept, so the float and the catch test can't drift apart if the
    // world changes later.
    this.box ??= findDeepWater(this.game.world);
    return this.box;
  }

  /**
   * Rolls the dice but records nothing. While a bottle is due, its water must match and its chance
   * must come up: 0.02 in the lake is about one bite in fifty.
   */
  pick(water: WaterKind, bobber: { x: number; z: number } | null): TrailCatch | null {
    const { next } = this;
    if (next)
      return water === next.water && happens(next.p) ? { id: "bottle", name: "Bottle with a note", lore: true } : null;
    // Without a bobber position there is no way to tell how near the cast fell, so no strongbox is
    // offered.
    if (this.landedDay || water !== "lake" || !bobber) return null;
    const { x, z } = this.spot();
    const beside = planeLength(bobber.x - x, bobber.z - z) < strongboxReach;
    return beside ? { id: "strongbox", name: "An iron strongbox", box: true } : null;
  }

  /** The first note may come up in any water, as ordinary junk. */
  readBottle(water: WaterKind): string | null {
    const { next } = this;
    // With none found, any water will do; from then on the bottle must come from the water the
    // trail has reached, or nothing is recorded and null is returned.
    if (!next || (this.found.length > 0 && water !== next.water)) return null;
    this.game.fishing.J.bottles.push(next.note);
    return next.note;
  }

  landStrongbox(): void {
    const { fishing, farm, sim, hud, audio } = this.game;
    // This day makes landedDay nonzero, which removes the float and keeps pick from offering the
    // strongbox again.
    fishing.J.hunt = { box: sim.time.day };
    farm.add("silver_dollar", strongboxDollars);
    sim.questNote("strongbox");
    audio.play("trophy");
    const body = `Your line comes up tight on something that doesn't fight. An iron strongbox, crusted from sixty years on the bottom, with Mabel's red float still tied to the handle. Inside: ${strongboxDollars} Silver King silver dollars and a letter in oilcloth: "For my Mabel, when she's grown." The bank buys old silver.`;
    hud.toast(farmNotice("The Silver King strongbox", body));
  }
}

/** Off the north shore, where the lake is three cells deep or more. */
function findDeepWater(world: World): Position {
  // The search starts west and north of the lake's centre, as x falls to the west and z to the
  // north. With an rx of 40, x0 would lie 6 west of it.
  const x0 = Math.round(townLake.cx - 0.15 * townLake.rx);
  const z0 = Math.round(townLake.cz - 0.55 * townLake.rz);
  const above = (x: number, z: number) => ({ x: x + 0.5, y: world.surfaceY(x, z) + 1, z: z + 0.5 });
  // Each ring tries the rows ring cells north and south of the start, across a width of 2 * ring +
  // 1. The first match wins, so the spot stays close to the start.
  for (let ring = 0; ring < 30; ring++) {
    for (let x = x0 - ring; x <= x0 + ring; x++) {
      for (const z of [z0 - ring, z0 + ring]) {
        const y = world.surfaceY(x, z);
        if (world.get(x, y, z) === blockIds.water && world.get(x, y - 2, z) === blockIds.water) return above(x, z);
      }
    }
  }
  // If no ring has deep water, the starting cell is used as it is, so callers always get a
  // position.
  return above(x0, z0);
}
