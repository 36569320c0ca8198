// The animals around the camera. The valley as a whole is never simulated: every few seconds the land nearby is
// surveyed, and animals come and go, out of sight, until there are as many as that land, the hour and the town allow.

import type { WildCreature } from "../../api/creatures";
import type { EntitiesApi } from "../../api/entities";
import type { SavedSection } from "../../api/save";
import type { WildAnimalsApi, WildlifeApi } from "../../api/wildlife";
import { randomIn } from "../../core/chance";
import { planeLength } from "../../core/geometry";
import { circleAround, updateBird, updateFlock } from "./bird-flocks";
import { drawWildlife } from "./drawing";
import { updateGull } from "./gulls";
import { updateDeer } from "./herd-members";
import { leaderOf, scareHerd, startleHerds, updateHerd } from "./herds";
import { updateInsect } from "./insects";
import { jumpFish, splashAt, updateFish } from "./jumping-fish";
import { balancePopulation, cullWildlife, dropCreature } from "./population";
import { dartFrom, updateRabbit } from "./rabbits";
import { raidHour, restoreRaids, saveRaids } from "./raids";
import { desiredWildlife, renewHabitat } from "./survey";
import type { WildlifeGame } from "./wild-land";
import { isHerdMember, WildlifeState } from "./wildlife-state";

/**
 * Ten spawn ticks pass for each survey, and they share its result.
 */
const surveySeconds = 4;
const spawnSeconds = 0.4;

/** Metres within which a shot frightens. */
const earshot = { deer: 160, turkey: 80, rabbit: 50, bird: 70 };

export class Wildlife extends WildlifeState implements WildlifeApi {
  readonly wild: WildAnimalsApi;

  constructor(game: WildlifeGame, makeBigAnimals: (wildlife: WildlifeApi) => WildAnimalsApi) {
    super(game);
    // The factory gets this object while `wild` is still unset, so it may keep the reference but
    // must not use `wild` yet.
    this.wild = makeBigAnimals(this);
  }

  update(seconds: number): void {
    const { mode } = this.game;
    // In these modes the countdowns stand still too, so no survey or spawn falls due meanwhile.
    if (mode === "paused" || mode === "loading" || mode === "title") return;
    // A frame of two seconds counts as 0.1, so after a stall the animals move on a little instead
    // of leaping.
    const dt = Math.min(seconds, 0.1);
    this.t += dt;
    const center = this.camCenter();
    // Copied number by number, since `camCenter` may hand out the player's own position. It comes
    // before the countdowns because surveys and spawn places are measured from it.
    for (let axis = 0; axis < 3; axis++) this.center[axis] = center[axis];
    this.runCountdowns(dt);

    // Renewed before anything moves, as `move` hands this clock to the big animals.
    this.clock(this.now);
    this.wild.tick(dt);
    this._dtLift = dt;
    // Herds and flocks go first, so members move by what their group decided in this same frame.
    for (const herd of this.herds) updateHerd(this, herd, dt);
    for (const flock of this.flocks) updateFlock(this, flock, dt);
    for (const creature of this.list) if (!creature.dead) this.move(creature, dt);
    // Comes last, so that the loops above run over whole lists; until then the dead are only
    // marked and skipped.
    cullWildlife(this);
  }

  draw(ents: EntitiesApi): void {
    drawWildlife(this, this.wild, ents);
  }

  hourly(hour: number): void {
    raidHour(this, hour);
  }

  serialize(): SavedSection {
    return saveRaids(this);
  }

  restore(section: SavedSection): void {
    restoreRaids(this, section);
  }

  dropOne(type: WildCreature["type"], metres: number, any = false): void {
    dropCreature(this, type, metres, any);
  }

  splash(x: number, y: number, z: number, droplets: number): void {
    splashAt(this.game, x, y, z, droplets);
  }

  gunshot(x: number, z: number): void {
    // The limit itself is out of earshot: a rabbit at 49 m darts, one at 50 m does not.
    const hears = (who: { x: number; z: number }, metres: number) => planeLength(who.x - x, who.z - z) < metres;
    for (const herd of this.herds) if (!herd.gone && hears(herd, earshot[herd.kind])) scareHerd(herd, x, z, 6);
    for (const creature of this.list) {
      if (creature.type === "rabbit" && hears(creature, earshot.rabbit)) dartFrom(creature, x, z, 2);
    }
    // Only a perched flock is put up; one already in the air keeps its course.
    for (const flock of this.flocks)
      if (flock.mode === "perch" && hears(flock, earshot.bird)) circleAround(flock, 10, 8);
    this.wild.scare(x, z);
  }

  startle(): void {
    startleHerds(this);
  }

  wound(animal: WildCreature): void {
    const [x, , z] = this.playerPos();
    // The herd flees from where the farmer stands, not from the wounded animal. Animals without a
    // herd do not react here.
    if (isHerdMember(animal)) scareHerd(animal.herd, x, z, 10);
  }

  removeOne(animal: WildCreature): void {
    // Only a mark, so this may be called in the middle of a loop over the list. It is set before
    // the search for a leader, which finds none once the last member has died, and then the herd
    // goes too.
    animal.dead = true;
    if (isHerdMember(animal) && !leaderOf(this, animal.herd)) animal.herd.gone = true;
  }

  private runCountdowns(dt: number): void {
    this.surveyT -= dt;
    // Both start out empty, so the first frame surveys at once, and the spawn tick below can count
    // on a habitat.
    if (this.surveyT <= 0 || !this.hab) {
      this.surveyT = surveySeconds;
      this.hab = renewHabitat(this);
    }
    this.spawnT -= dt;
    if (this.spawnT <= 0) {
      this.spawnT = spawnSeconds;
      // Worked out after a survey that falls in the same frame, so it uses the newest habitat.
      this.want = desiredWildlife(this, this.hab);
      this.wild.spawnTick(balancePopulation(this, this.want));
    }
    // Counts in leaps, not seconds: at a rate of 0.12 a value of 1 lasts about 8.3 seconds, and at
    // a rate of 0 it stands still.
    this.fishT -= dt * (this.want?.fishRate ?? 0);
    if (this.fishT <= 0) {
      this.fishT = randomIn(0.5, 1.5);
      jumpFish(this);
    }
  }

  // biome-ignore format: table
  private move(creature: WildCreature, dt: number): void {
    switch (creature.type) {
      case "deer": case "turkey": updateDeer(this, creature, dt); break;
      case "rabbit": updateRabbit(this, creature, dt); break;
      case "bird": updateBird(this, creature, dt); break;
      case "gull": updateGull(this, creature, dt); break;
      case "butterfly": case "bee": updateInsect(this, creature, dt); break;
      case "fish": updateFish(this, creature, dt); break;
      // Types not named above belong to the big animals, which move them themselves.
      default: this.wild.update(creature, dt, this.now);
    }
  }
}
