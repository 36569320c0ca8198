// Keeping as many of each kind as are wanted: one step a kind in each tick, and always out of the player's sight.

import type { BirdFlock, WildCreature, WildHerd } from "../../api/creatures";
import { countWhere, removeWhere } from "../../core/lists";
import { dropFlock, spawnFlock } from "./bird-flocks";
import { isDying } from "./blood";
import { sendGullAway, spawnGull } from "./gulls";
import { spawnHerd, spawnTurkeys } from "./herd-spawn";
import { dropHerd } from "./herds";
import { spawnInsect } from "./insects";
import { spawnRabbit } from "./rabbits";
import type { WildlifeWant } from "./wildlife-state";
import { isHerdMember, isInsect, type WildlifeState } from "./wildlife-state";

/** New animals come only while those other than insects and fish leave room under this number. */
const creatureRoom = 60;
const insectCap = 26;

/** Metres from the centre beyond which they are forgotten. */
const reach = { insect: 55, single: 120, herd: 130, flock: 140 };

/** Answers the room that there was at the start. */
export function balancePopulation(wild: WildlifeState, want: WildlifeWant): number {
  const insects = countWhere(wild.list, isInsect);
  const room = creatureRoom - (wild.list.length - insects - wild.count("fish"));
  const insectsFit = insects < Math.round(insectCap * wild.detail);

  if (lacksHerds(wild, "turkey", want.turkeyFlocks) && room >= 6) spawnTurkeys(wild);
  if (lacksHerds(wild, "deer", want.deerHerds) && room >= 5) spawnHerd(wild);
  if (lacks(wild, "rabbit", want.rabbit, 50) && room > 0) spawnRabbit(wild);
  if (lacksFlocks(wild, want.birdFlocks) && room >= 7) spawnFlock(wild);
  if (lacks(wild, "gull", want.gull, 60) && room > 0) spawnGull(wild);
  if (lacks(wild, "butterfly", want.butterfly, 12, true) && insectsFit) spawnInsect(wild, "butterfly");
  if (lacks(wild, "bee", want.bee, 12, true) && insectsFit) spawnInsect(wild, "bee");
  return room;
}

export function dropCreature(wild: WildlifeState, type: WildCreature["type"], metres: number, any = false): void {
  const creature = wild.list.find(
    (one) => one.type === type && !isDying(one) && (any || wild.unseen(one.x, one.z, metres)),
  );
  if (!creature) return;
  if (creature.type === "gull" && creature.mode === "stand") sendGullAway(creature);
  else if (isInsect(creature)) creature.leave = true;
  else creature.dead = true;
}

/** Forgets whatever the camera has left behind, and takes the dead out of the lists. */
export function cullWildlife(wild: WildlifeState): void {
  for (const creature of wild.list) {
    if (creature.type === "bird" || isHerdMember(creature) || isDying(creature)) continue;
    if (wild.farFromCam(creature.x, creature.z, isInsect(creature) ? reach.insect : reach.single)) creature.dead = true;
  }
  for (const herd of wild.herds) if (wild.farFromCam(herd.x, herd.z, reach.herd)) dropHerd(wild, herd);
  for (const flock of wild.flocks) if (wild.farFromCam(flock.x, flock.z, reach.flock)) dropFlock(wild, flock);
  removeWhere(wild.list, hasDied);
  removeWhere(wild.herds, hasGone);
  removeWhere(wild.flocks, hasGone);
}

const hasDied = (creature: WildCreature) => creature.dead === true;
const hasGone = (group: WildHerd | BirdFlock) => group.gone;

/** One more than wanted may stay, so that no game vanishes from the sights each time that the number wavers. */
function mostGame(wanted: number): number {
  return wanted > 0 ? wanted + 1 : 0;
}

// Each of these three sends one away when there are too many, and answers whether there are too few.

function lacks(wild: WildlifeState, type: WildCreature["type"], wanted: number, metres: number, any = false): boolean {
  const count = wild.count(type);
  if (count > (type === "rabbit" ? mostGame(wanted) : wanted)) dropCreature(wild, type, metres, any);
  return count < wanted;
}

function lacksHerds(wild: WildlifeState, kind: WildHerd["kind"], wanted: number): boolean {
  const counts = (herd: WildHerd) => herd.kind === kind && !herd.raid && !herd.gone;
  const count = countWhere(wild.herds, counts);
  const surplus =
    count > mostGame(wanted) && wild.herds.find((herd) => counts(herd) && wild.unseen(herd.x, herd.z, 60));
  if (surplus) dropHerd(wild, surplus);
  return count < wanted;
}

function lacksFlocks({ flocks }: WildlifeState, wanted: number): boolean {
  const stays = (flock: BirdFlock) => flock.mode !== "leave";
  const count = countWhere(flocks, stays);
  const surplus = count > wanted && flocks.find(stays);
  if (surplus) surplus.mode = "leave";
  return count < wanted;
}
