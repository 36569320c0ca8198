// The objects that live as long as one valley: making them, and letting go of them.
import { slipwayPose } from "../../core/valley/layout";
import { Farm } from "../../play/farm/farm";
import { Boat } from "../../play/gear/boat";
import { Drops } from "../../play/gear/drops";
import { Tools } from "../../play/gear/tools";
import { Truck } from "../../play/gear/truck";
import { Nutrition } from "../../play/kitchen/nutrition";
import { drivewayPose } from "../actions/vehicles";
import { PlayerBody } from "../player/body";
import { valleyStandIns } from "../standins";
import { type GameContext, ValleyState } from "../state";

/** The fields through which the old valley's hundreds of megabytes could still be reached. */
const heavyFields = [
  "world",
  "T",
  "doors",
  "sim",
  "player",
  "farm",
  "truck",
  "boat",
  "ride",
  "tools",
  "drops",
] as const;

export function createValleyObjects(game: GameContext): void {
  const { world } = game;
  game.farm = new Farm(world, game.seed);
  game.player = new PlayerBody(world);
  game.nutrition = new Nutrition(game);
  game.truck = new Truck(world);
  game.truck.place(drivewayPose.x, drivewayPose.z, drivewayPose.yaw);
  game.boat = new Boat(world);
  game.boat.home = slipwayPose;
  game.boat.place(slipwayPose.x, slipwayPose.z, slipwayPose.yaw);
  game.ride = game.truck;
  game.tools = new Tools(game);
  game.drops = new Drops(game);
  game.farm.foodReserve = (item) => game.foodReserve(item);
  Object.assign(game, valleyStandIns());
}

/** Forgets the valley and all that was remembered of it, so that two never stand in memory at once. */
export function releaseValley(game: GameContext): void {
  if (game.hasValley) {
    game._sceneTools.close();
    game.lights.release();
    game.underfoot.release();
    game.doors.dispose();
    game.god.dispose();
  }
  game.renderer.clearChunks();
  for (const field of heavyFields) Reflect.deleteProperty(game, field);
  Object.assign(game, new ValleyState());
}
