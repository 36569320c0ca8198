// When ducks, a heron, loons and bats come to the waters, and how their number is kept under the graphics' limit.

import { randomEntry } from "../../core/chance";
import { seasons } from "../../core/time";
import { spawnBat } from "./bats";
import { spawnDucks } from "./duck-groups";
import { spawnHeron } from "./herons";
import type { LakeClock, LakeCreature, WaterSpot } from "./lake-records";
import type { LakeState } from "./lake-state";
import { spawnLoon } from "./loons";

export function populate(lake: LakeState): void {
  const { birds, cap, clock } = lake;
  if (cap === 0) for (const bird of birds) bird.dead = true;
  else if (birds.length > cap) dropFarthest(lake);
  if (birds.length >= cap || Math.random() > 0.25) return;

  const free = cap - birds.length;
  const winter = clock.season === seasons.winter;
  const icy = lake.iceSeen || (winter && clock.temp < 1);
  if (!icy && lake.groups.length < Math.min(3, 1 + Math.floor(cap / 9)) && free >= 2) {
    const spot = distantSpot(lake, lake.shoreW, 26);
    if (spot) spawnDucks(lake, spot, free);
  }
  if (winter) return;
  if (clock.h > 5 && clock.h < 20.8 && countOf(lake, "heron") === 0) {
    const spot = distantSpot(lake, lake.shoreW, 30);
    if (spot) spawnHeron(lake, spot);
  }
  if (!icy && countOf(lake, "loon") < (lake.openW.length > 6 ? 2 : 1)) {
    const spot = distantSpot(lake, lake.openW, 30);
    if (spot) spawnLoon(lake, spot);
  }
  if (isBatWeather(clock) && countOf(lake, "bat") < Math.min(6, Math.ceil(cap / 4))) spawnBat(lake);
}

function isBatWeather({ h, temp, rain, storm }: LakeClock): boolean {
  return (h >= 19.6 || h < 4.8) && temp > 10 && rain < 0.15 && !storm;
}

function countOf({ birds }: LakeState, type: LakeCreature["type"]): number {
  let count = 0;
  for (const bird of birds) if (bird.type === type) count++;
  return count;
}

/** A random one of the spots, if it is out of sight and still open water. */
function distantSpot<Spot extends WaterSpot>(lake: LakeState, spots: readonly Spot[], least: number): Spot | null {
  if (spots.length === 0) return null;
  const spot = randomEntry(spots);
  const distance = lake.fromCentre(spot);
  return distance > least && distance < 100 && lake.swimOK(spot.x, spot.z, spot.y) ? spot : null;
}

function dropFarthest(lake: LakeState): void {
  let farthest: LakeCreature | null = null;
  for (const bird of lake.birds) {
    if (lake.fromCentre(bird) > (farthest ? lake.fromCentre(farthest) : 60)) farthest = bird;
  }
  if (farthest) farthest.dead = true;
}
