// A gut-shot animal leaves a trail of blood until it goes down.

import type { CreatureBody, WildCreature } from "../../api/creatures";
import type { ParticlesApi } from "../../api/effects";
import type { GameApi } from "../../api/game";
import { happens } from "../../core/chance";
import { particleKinds } from "../../engine/particles/kinds";

export const bloodColour = [0.42, 0.04, 0.03, 1];

/** An animal that will die of a shot stays in the valley until it has, however far it runs. */
export function isDying(animal: WildCreature): boolean {
  return (animal.wounded ?? 0) > 0 || (animal.type === "bear" && animal.hurt);
}

/** One frame of a wound, if it has one. True when the animal has gone down. */
export function bleed(game: Pick<GameApi, "particles" | "hunting">, animal: WildCreature, dt: number): boolean {
  if (!animal.wounded || animal.wounded < 0) return false;
  animal.wounded -= dt;
  if (happens(6 * dt)) dripBlood(game.particles, animal, 0.2);
  if (animal.wounded > 0) return false;
  game.hunting.down(animal);
  return true;
}

export function dripBlood(particles: ParticlesApi, { x, y, z }: CreatureBody, height: number): void {
  particles.spawn(particleKinds.mote, x, y + height, z, 0, -0.5, 0, 3, 0.07, 0, bloodColour);
}
