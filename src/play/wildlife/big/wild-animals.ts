// The big animals of the wild lands, and the ski lift that runs among them. They live in the wildlife's list, come and
// go out of sight like all its creatures, and are never saved.

import type { Bear, BigAnimal } from "../../../api/creatures";
import type { EntitiesApi } from "../../../api/entities";
import type { WildAnimalsApi, WildClock } from "../../../api/wildlife";
import { randomIn } from "../../../core/chance";
import { planeLength } from "../../../core/geometry";
import { hourOfDay, seasons } from "../../../core/time";
import { skiLift } from "../../../core/valley/ski-lift";
import { groundLevelAt } from "../../../worldgen/terrain/ground";
import { bleed } from "../blood";
import { balanceBigAnimals } from "./arrivals";
import { startCharge, updateBear } from "./bear";
import { dive, updateBeaver } from "./beavers";
import { updateCougar } from "./cougar";
import { updateGator } from "./gators";
import { kidScale, updateGoat } from "./goats";
import type { SkiLiftLoop } from "./lift-loop";
import { buildLiftLoop, drawLiftLoop } from "./lift-loop";
import type { PawTrail } from "./paw-trails";
import { ageTrails } from "./paw-trails";
import { away, enterMode, WildRange } from "./range";
import { updateHatchling, updateTurtle } from "./turtles";

/** Metres within which a shot frightens them, and from which the lift is seen. */
const earshot = 80;
const liftReach = 260;

/**
 * Holds the state that the big animals share, the paw prints and the lift. The behaviour of each
 * species lives in its own module, which gets this object as its range.
 */
export class WildAnimals extends WildRange implements WildAnimalsApi {
  /**
   * One array is handed to ageTrails, to balanceBigAnimals and to drawPrints, so it must be
   * changed in place and not replaced.
   */
  readonly prints: PawTrail[] = [];
  /**
   * Null until the lift is first drawn. It is kept while the camera is far off, and dropped when
   * the lot is no longer built.
   */
  lift: SkiLiftLoop | null = null;

  tick(dt: number): void {
    ageTrails(this, this.prints, dt);
  }

  spawnTick(room: number): void {
    balanceBigAnimals(this, this.prints, room);
  }

  // biome-ignore format: table
  update(animal: BigAnimal, dt: number, clock: WildClock): void {
    // The wound comes first: in the frame in which the animal goes down, neither its timer nor its
    // behaviour runs.
    if (bleed(this.game, animal, dt)) return;
    // The mode timer is counted down here for all species, so an updater that also did so would
    // run it at double speed.
    animal.t -= dt;
    switch (animal.type) {
      case "goat": updateGoat(this, animal, dt); break;
      case "cougar": updateCougar(this, animal, dt, clock); break;
      case "bear": updateBear(this, animal, dt); break;
      case "gator": updateGator(this, animal, dt); break;
      case "beaver": updateBeaver(this, animal, dt); break;
      case "turtle": updateTurtle(this, animal, dt); break;
      case "hatchling": updateHatchling(this, animal, dt); break;
      // Fails to compile when a new kind of big animal has no case above.
      default: animal satisfies never;
    }
  }

  charge(bear: Bear): void {
    startCharge(this, bear);
  }

  scare(x: number, z: number): void {
    for (const animal of this.wildlife.list) {
      // An animal at exactly 80 metres still hears the shot. Gators, turtles and hatchlings have
      // no branch below and carry on.
      if (planeLength(animal.x - x, animal.z - z) > earshot) continue;
      if (animal.type === "goat") {
        enterMode(animal, "flee", 4);
        away(animal, x, z);
      } else if (animal.type === "cougar") {
        animal.spooked = true;
      } else if (animal.type === "bear" && !animal.hurt && animal.mode !== "bluff") {
        enterMode(animal, "flee", randomIn(5, 8));
        away(animal, x, z, 0.6);
      } else if (animal.type === "beaver" && animal.mode !== "under") {
        // A beaver that is already under is left as it is.
        dive(animal, 25);
      }
    }
  }

  draw(ents: EntitiesApi, animal: BigAnimal): void {
    const { type, x, y, z, yaw, phase, amt } = animal;
    if (type === "goat") {
      ents.add(type, x, y, z, yaw, phase, amt, animal.kid ? kidScale : 1, null, 1 - animal.gz);
    } else if (type === "hatchling") {
      const waddle = Math.sin(phase);
      // The body lifts twice in a cycle of the phase and swings once to either side. At a quarter
      // cycle the waddle is 1, which gives 0.012 of lift and 0.28 radians of turn.
      ents.add(type, x, y + 0.012 * Math.abs(waddle), z, yaw + 0.28 * waddle, phase, 1);
    } else if (animal.mode !== "under") {
      // Kinds without a size of their own are drawn at scale 1.
      ents.add(type, x, y, z, yaw, phase, amt, "s" in animal ? animal.s : 1);
    }
  }

  drawPrints(ents: EntitiesApi): void {
    for (const { trail } of this.prints) {
      for (const { x, y, z, yaw } of trail) ents.add("pawprints", x, y, z, yaw);
    }
  }

  drawLift(ents: EntitiesApi): void {
    const { sim, world } = this.game;
    if (sim.lots.ski?.status !== "built") {
      // Forgetting the loop makes a rebuilt lift take the ground levels afresh.
      this.lift = null;
      return;
    }
    const { bottom, top } = skiLift;
    if (this.wildlife.farFromCam(bottom[0], (bottom[1] + top[1]) / 2, liftReach)) return;
    this.lift ??= buildLiftLoop((x, z) => groundLevelAt(world, x, z));
    const hour = hourOfDay(sim.time);
    // The closing time is left out: at 8.5 the lift runs, at 16.5 it stands.
    const running = sim.time.season === seasons.winter && hour >= 8.5 && hour < 16.5;
    // Drawing is given no frame time, so the lift's step is read from the wildlife.
    drawLiftLoop(ents, this.lift, running, this.wildlife._dtLift);
  }
}
