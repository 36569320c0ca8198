// For tests and benchmarks: a street with the least game around it, whose clock moves frame by frame.

import type { EntitiesApi } from "../../api/entities";
import type { GameMode } from "../../api/game";
import type { PersonDrawn } from "../../api/town";
import type { Point } from "../../core/geometry";
import { secondsPerGameHour } from "../../core/time";
import type { MutableVec3, Vec3 } from "../../core/vec";
import type { World } from "../../core/world/world";
import { Street } from "./street";

export function createTestStreet(world: World, [x, z]: Point) {
  const sounds: string[] = [];
  const models: string[] = [];
  const game = {
    world,
    mode: "farmer" as GameMode,
    timeScale: 1,
    realT: 0,
    driving: false,
    peopleDrawn: [] as PersonDrawn[],
    viewer: (): Vec3 => [x, 0, z],
    sim: { time: { totalHours: 0 } },
    player: { pos: [0, 0, 0] as MutableVec3 },
    truck: { owned: false, x: 0, z: 0, yaw: 0, speed: 0 },
    audio: { play: (name: string) => void sounds.push(name) },
    townSounds: { where: () => ({ dist: 1, pan: 0 }) },
  };
  const street = new Street(game);
  const ents = { add: (model: string) => void models.push(model) } as unknown as EntitiesApi;

  /** One frame of `dt` real seconds, with whoever is on the way moved by `travel`. */
  function frame(dt: number, travel: () => void): void {
    game.sim.time.totalHours += (dt * game.timeScale) / secondsPerGameHour;
    models.length = 0;
    street.begin(dt);
    travel();
    street.end(ents);
  }
  return { game, street, ents, sounds, models, frame };
}
