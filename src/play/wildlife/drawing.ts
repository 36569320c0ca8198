// The wild animals and their tracks as model instances.

import type { WildCreature } from "../../api/creatures";
import type { EntitiesApi } from "../../api/entities";
import type { WildAnimalsApi } from "../../api/wildlife";
import { span } from "../../core/math";
import { seasons } from "../../core/time";
import { deerWinterTint } from "../../engine/entities/tint-palettes";
import type { WildlifeState } from "./wildlife-state";

const trackSeconds = 240;
const trackReach = 60;
/** By antler points. */
const rackModels = span(0, 14).map((points) => `rack${points}`);

export function drawWildlife(wild: WildlifeState, big: WildAnimalsApi, ents: EntitiesApi): void {
  const { tracks } = wild;
  // Stops at the first track that is young enough, so the list must run from oldest to newest.
  while (tracks.length > 0 && wild.t - tracks[0].t > trackSeconds) tracks.shift();
  for (const { x, y, z, yaw, paw } of tracks) {
    // Tracks out of reach are skipped but kept, and show again if the camera comes back in time.
    if (!wild.farFromCam(x, z, trackReach)) ents.add(paw ? "pawprints" : "tracks", x, y, z, yaw);
  }
  big.drawPrints(ents);
  big.drawLift(ents);
  // A dead creature can still be in the list, so it is passed over here.
  for (const creature of wild.list) if (!creature.dead) drawCreature(wild, big, ents, creature);
}

function drawCreature({ t, now }: WildlifeState, big: WildAnimalsApi, ents: EntitiesApi, creature: WildCreature): void {
  const { x, y, z, yaw, phase } = creature;
  switch (creature.type) {
    case "deer": {
      // The neck reads the tint mix as how far the head is raised.
      const { amt, s, gz, buck, points } = creature;
      const coat = now.season === seasons.winter ? deerWinterTint : null;
      // The mix is turned round: a grazing deer with gz at 1 gives 0, the lowered head, and an
      // alert one gives 1.
      ents.add(buck ? "stag" : "deer", x, y, z, yaw, phase, amt, s, coat, 1 - gz);
      // The antlers are a model of their own and take the same pose, size and head height as the
      // stag, or they would part from the head. The points must be an index that rackModels holds.
      if (buck) ents.add(rackModels[points], x, y, z, yaw, phase, amt, s, null, 1 - gz);
      break;
    }
    case "turkey":
      ents.add("turkey", x, y, z, yaw, phase, creature.amt);
      break;
    case "rabbit":
      ents.add("rabbit", x, y, z, yaw, phase, creature.moving ? 0.9 : 0, 1, creature.tint);
      break;
    case "bird": {
      const { perched, flock, tint } = creature;
      if (perched) ents.add("bird_perch", x, y, z, yaw, 0, 0, 1.1, tint);
      else ents.add("bird", x, y, z, yaw, 16 * t + phase, flock.mode === "land" ? 1.1 : 0.9, 1.1, tint);
      break;
    }
    case "gull":
      if (creature.mode === "stand") ents.add("gull_stand", x, y, z, yaw);
      else if (creature.flap > 0) ents.add("gull", x, y, z, yaw, phase, 0.75);
      else ents.add("gull", x, y, z, yaw, 0.3 * Math.sin(0.8 * t + creature.ang), 0.12);
      break;
    case "butterfly": {
      const { rest, seed, fade, tint } = creature;
      // At rest the wings go at an eighth of the speed and less wide. The fade scales the size, so
      // the insect shrinks to nothing instead of vanishing at once.
      ents.add("butterfly", x, y, z, yaw, (rest > 0 ? 3 : 24) * t + seed, rest > 0 ? 0.35 : 1.1, 1.4 * fade, tint);
      break;
    }
    case "bee":
      ents.add("bee", x, y, z, yaw, 70 * t + creature.seed, creature.rest > 0 ? 0.2 : 0.7, 1.6 * creature.fade);
      break;
    case "fish":
      ents.add("fish", x, y, z, yaw, 0, creature.pitch, creature.scale, creature.tint);
      break;
    default:
      // The cases above must use up the small creatures: what is left has to fit BigAnimal for
      // this call to compile.
      big.draw(ents, creature);
  }
}
