// What lies under the crosshair: a person, a dog, a cow, a door or a block, whichever is nearest within reach.
import type { Cow } from "../../api/farm";
import type { RayHit } from "../../api/player";
import type { PersonDrawn } from "../../api/town";
import type { TalkPartner } from "../../api/windows";
import type { Vec3 } from "../../core/vec";
import type { Door } from "../../core/world/door-leaves";
import { isCalf } from "../../play/farm/cow-walk";
import { rayMeetsPlant } from "../../play/farm/plant-aim";
import { heldItem } from "../controls/input-state";
import type { GameContext } from "../state";

export type Target =
  | { kind: "talk"; who: TalkPartner }
  | { kind: "dog"; ownerId: number }
  | { kind: "cow"; cow: Cow }
  | { kind: "door"; door: Door }
  | { kind: "block"; block: RayHit | null };

export type AimingGame = Pick<GameContext, "player" | "doors" | "farm" | "peopleDrawn" | "hotbar" | "slot">;

const reach = 5.5;

export function target(game: AimingGame): Target {
  const { player } = game;
  const eye = player.eye();
  const dir = player.dir();
  const block = player.raycast(reach, heldItem(game) === "can", ({ x, z }) => {
    const tile = game.farm.tileAt(x, z);
    return tile !== undefined && rayMeetsPlant(tile, eye, dir);
  });
  const door = game.doors.raycast(eye, dir, block?.dist ?? reach);

  let nearest = door?.dist ?? block?.dist ?? reach;
  let found: Target = door ? { kind: "door", door: door.door } : { kind: "block", block };
  for (const cow of game.farm.cows) {
    const dist = distanceToCow(cow, eye, dir);
    if (dist > nearest) continue;
    nearest = dist;
    found = { kind: "cow", cow };
  }

  // Somebody just behind a counter can be spoken to; somebody behind a door cannot.
  if (!door) nearest += 0.5;
  for (const person of game.peopleDrawn) {
    const dist = distanceToPerson(person, eye, dir);
    const figure = dist <= nearest && targetOf(person);
    if (!figure) continue;
    nearest = dist;
    found = figure;
  }
  return found;
}

/** Along the ray; infinite for a miss. A cow counts as a ball. */
function distanceToCow(cow: Cow, eye: Vec3, dir: Vec3): number {
  const scale = isCalf(cow) ? 0.6 : 1;
  const dx = cow.x - eye[0];
  const dy = cow.y + 0.9 * scale - eye[1];
  const dz = cow.z - eye[2];
  const along = dx * dir[0] + dy * dir[1] + dz * dir[2];
  const missSquared = dx * dx + dy * dy + dz * dz - along * along;
  return along >= 0 && missSquared < (0.75 * scale) ** 2 ? along : Infinity;
}

/** Along the ray; infinite for a miss. A person counts as an upright cylinder. */
function distanceToPerson(person: PersonDrawn, eye: Vec3, dir: Vec3): number {
  const dx = person.x - eye[0];
  const dz = person.z - eye[2];
  if (dx * dx + dz * dz > 7 * 7) return Infinity;
  const level = dir[0] * dir[0] + dir[2] * dir[2];
  const along = level > 1e-6 ? (dx * dir[0] + dz * dir[2]) / level : 0;
  const missSquared = (dx - dir[0] * along) ** 2 + (dz - dir[2] * along) ** 2;
  const height = eye[1] + dir[1] * along - person.y;
  return along >= 0 && missSquared < 0.3 && height > -0.1 && height < (person.h ?? 1.95) ? along : Infinity;
}

function targetOf({ id, dog, civic, owner }: PersonDrawn): Target | null {
  if (dog && id !== undefined) return { kind: "dog", ownerId: id };
  if (civic !== undefined) return { kind: "talk", who: { kind: "civic", id: civic } };
  if (owner !== undefined) return { kind: "talk", who: { kind: "owner", id: owner } };
  return id === undefined ? null : { kind: "talk", who: { kind: "citizen", id } };
}
