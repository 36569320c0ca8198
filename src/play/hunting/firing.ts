// Pulling the trigger: the shots that are refused, which cost nothing, and what a shot does to what it hits.

import type { Bear, Quarry } from "../../api/creatures";
import type { ParticlesApi } from "../../api/effects";
import { happens, plusMinus, randomIn } from "../../core/chance";
import type { Vec3 } from "../../core/vec";
import { vecAddScaled, vecScale } from "../../core/vec";
import { particleKinds } from "../../engine/particles/kinds";
import { bloodColour } from "../wildlife/blood";
import type { AimRay } from "./aim";
import { aimRay } from "./aim";
import type { Hit } from "./bullet";
import { blockDist, bulletAt, firstHit, huntRange, inLineOfFire } from "./bullet";
import type { ZoneName } from "./hit-zones";
import { sizeOf } from "./hit-zones";
import type { HuntState } from "./hunt-state";
import { putDown } from "./kills";
import { inNoShootZone } from "./no-shoot";

/** Metres behind the target that must be clear of people and cattle. */
const backstopMetres = 25;

const flashColour = [3.2, 2.2, 1.1, 0.9];
const smokeColour = [0.8, 0.8, 0.78, 0.35];
const dustColour = [0.55, 0.48, 0.38, 0.6];

export function fire(hunt: HuntState): void {
  if (hunt.cool > 0) return;
  const { world, wildlife, player, farm, hud, audio, particles } = hunt.game;
  const ray = aimRay(hunt);
  const stop = blockDist(world, ray);
  const hit = firstHit(wildlife.list, ray, stop);
  const refusal = refusalOf(hunt, ray, hit?.t ?? stop);
  if (refusal) {
    hud.message(refusal, 3);
    audio.play("deny");
    return;
  }

  farm.take("ammo", 1);
  hunt.cool = 1.3;
  hunt.shotT = 0;
  hunt.boltT = 0.55;
  audio.play("shot");
  flashMuzzle(particles, ray);
  // Before the animals hear the shot, or a beaver would have dived.
  if (hit) spillBlood(particles, hit.a);
  else if (stop < huntRange) raiseDust(particles, bulletAt(ray, stop));
  wildlife.gunshot(player.pos[0], player.pos[2]);

  if (hit) onHit(hunt, hit);
  else if (++hunt.misses === 3)
    hud.message("Missed. Past 80 blocks the bullet drops: aim a little high on long shots.", 5);
}

/** Why a shot that would end after so many metres may not be fired; null when it may. */
function refusalOf(hunt: HuntState, ray: AimRay, metres: number): string | null {
  const { farm, player, peopleDrawn } = hunt.game;
  if (farm.count("ammo") < 1) return "Out of rounds. Buy more at the outdoors store or the farm stand (F).";
  if (inNoShootZone(hunt, player.pos[0], player.pos[2])) return "No shooting this close to town or anyone's house.";
  const impact = bulletAt(ray, metres);
  if (metres < huntRange && inNoShootZone(hunt, impact[0], impact[2])) return "Not toward town. Pick a safer line.";
  const length = metres + backstopMetres;
  if (peopleDrawn.some(({ x, y, z }) => inLineOfFire(ray, length, [x, y + 1, z], 2.2))) {
    return "Someone is in the line of fire!";
  }
  const cattle = farm.cows.some(({ x, y, z }) => inLineOfFire(ray, length, [x, y + 0.9, z], 1.8));
  return cattle ? "Your cattle are in the line of fire." : null;
}

function onHit(hunt: HuntState, { a: animal, t, zone }: Hit): void {
  const { wildlife, hud, audio } = hunt.game;
  audio.play("hit", { dist: t });
  if (animal.type === "bear" && bearSurvives(animal, zone)) {
    wildlife.wild.charge(animal);
    hud.message("It's coming at you! Shoot again!", 3);
  } else if (animal.type !== "bear" && zone === "gut") {
    animal.wounded = randomIn(4, 9);
    wildlife.wound(animal);
    hud.message("A poor shot: it ran. Follow the blood.", 4);
  } else {
    putDown(hunt, animal);
  }
}

/** A big bear can shrug off even a shot to the vitals. */
function bearSurvives({ hurt, s }: Bear, zone: ZoneName): boolean {
  return !hurt && (zone === "gut" || (zone === "vitals" && s > 1.1 && happens(0.35)));
}

function flashMuzzle(particles: ParticlesApi, { o, d }: AimRay): void {
  const [x, y, z] = vecAddScaled([o[0], o[1] - 0.15, o[2]], d, 1.1);
  particles.spawn(particleKinds.mote, x, y, z, ...vecScale(d, 3), 0.06, 0.22, 0.3, flashColour, true);
  for (let i = 0; i < 6; i++) {
    const drift = vecAddScaled([plusMinus(0.5), 0.3, plusMinus(0.5)], d, 2);
    particles.spawn(particleKinds.mote, x, y, z, ...drift, 1.2, 0.12, 0.45, smokeColour);
  }
}

function raiseDust(particles: ParticlesApi, point: Vec3): void {
  for (let i = 0; i < 5; i++) {
    particles.spawn(
      particleKinds.mote,
      ...point,
      plusMinus(1),
      randomIn(1, 2),
      plusMinus(1),
      0.8,
      0.1,
      0.2,
      dustColour,
    );
  }
}

function spillBlood(particles: ParticlesApi, animal: Quarry): void {
  const { type, x, y, z } = animal;
  const height = type === "deer" || type === "goat" || type === "bear" ? 0.8 * sizeOf(animal) : 0.4;
  for (let i = 0; i < 8; i++) {
    const spray: Vec3 = [plusMinus(0.75), randomIn(0.5, 1.5), plusMinus(0.75)];
    particles.spawn(particleKinds.mote, x, y + height, z, ...spray, 0.5, 0.06, 0.02, bloodColour);
  }
}
