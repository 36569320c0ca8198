// The objects that live as long as one valley: making them, and letting go of them.

import type { ValleyObjects } from "../../api/game";
import type { GenerationResult } from "../../api/terrain";
import { classifyWater } from "../../core/fish/classify-water";
import { drivewayPose, skiffBerth } from "../../core/valley/layout";
import { overlapsBody } from "../../core/world/body-collision";
import { Ambience } from "../../play/ambience/ambience";
import { Farm } from "../../play/farm/farm";
import { Fishing } from "../../play/fishing/fishing";
import { Flora } from "../../play/flora/flora";
import { Forage } from "../../play/forage/forage";
import { Boat } from "../../play/gear/boat";
import { Drops } from "../../play/gear/drops";
import { Tools } from "../../play/gear/tools";
import { Truck } from "../../play/gear/truck";
import { Hunting } from "../../play/hunting/hunting";
import { Kitchen } from "../../play/kitchen/kitchen";
import { Larders } from "../../play/kitchen/larders/larders";
import { Nutrition } from "../../play/kitchen/nutrition";
import { LakeLife } from "../../play/lakelife/lake-life";
import { Connections } from "../../play/quests/chapters/connections";
import { CivicPresence } from "../../play/quests/council/civic-presence";
import { FirstCropGuide } from "../../play/quests/guide/first-crop-guide";
import { Onboarding } from "../../play/quests/onboarding/onboarding";
import { StarterGoals } from "../../play/quests/starter-goals";
import { Quests } from "../../play/quests/stories/quests";
import { WildAnimals } from "../../play/wildlife/big/wild-animals";
import { Wildlife } from "../../play/wildlife/wildlife";
import { BeaverDam } from "../../play/winter/beaver-dam";
import { LakeIce } from "../../play/winter/lake-ice";
import { Winter } from "../../play/winter/winter";
import { BuildingLife } from "../../town/buildings/building-life";
import { Family } from "../../town/family/family";
import { GreetingBubbles } from "../../town/greetings/greeting-bubbles";
import { Street } from "../../town/street/street";
import { Townsfolk } from "../../town/townsfolk/townsfolk";
import { FishingPanels } from "../../ui/fishing/fishing-panels";
import { ScopeOverlay } from "../../ui/hunting/scope-overlay";
import { PlayerBody } from "../player/body";
import { type GameContext, ValleyState } from "../state";

/** Any of a valley's objects could keep its hundreds of megabytes alive, so the compiler sees that none is missed. */
// biome-ignore format: table
const noValleyObjects: Record<keyof ValleyObjects | "T", undefined> = {
  world: undefined, T: undefined, doors: undefined, sim: undefined, player: undefined, god: undefined,
  farm: undefined, nutrition: undefined, kitchen: undefined, larders: undefined,
  truck: undefined, boat: undefined, ride: undefined, tools: undefined, drops: undefined,
  fishing: undefined, forage: undefined, winter: undefined, lakeIce: undefined, dam: undefined,
  wildlife: undefined, ambience: undefined, lakelife: undefined, flora: undefined, hunting: undefined,
  firstDay: undefined, onboarding: undefined, connections: undefined, starter: undefined, quests: undefined,
  civic: undefined, townsfolk: undefined, family: undefined, street: undefined, greet: undefined,
  buildingLife: undefined, waterClassifier: undefined,
};

export function createValleyObjects(game: GameContext, generated: GenerationResult): void {
  const { world } = game;
  game.farm = new Farm(world, game.seed);
  game.player = new PlayerBody(world);
  game.nutrition = new Nutrition(game);
  game.kitchen = new Kitchen(game);
  game.larders = new Larders(game);
  game.truck = new Truck(world, game);
  game.truck.place(drivewayPose.x, drivewayPose.z, drivewayPose.yaw);
  game.boat = new Boat(world);
  game.boat.home = skiffBerth;
  game.boat.place(skiffBerth.x, skiffBerth.z, skiffBerth.yaw);
  game.ride = game.truck;
  game.tools = new Tools(game);
  game.drops = new Drops(game);
  game.wildlife = new Wildlife(game, (wildlife) => new WildAnimals(wildlife, game));
  game.hunting = new Hunting(game, new ScopeOverlay(game.hud));
  game.ambience = new Ambience(game);
  game.lakelife = new LakeLife(game);
  game.flora = new Flora(game, generated.flowers);
  game.townsfolk = new Townsfolk(game);
  game.family = new Family(game);
  game.street = new Street(game);
  game.greet = new GreetingBubbles(game);
  game.fishing = new Fishing(game, new FishingPanels(game));
  game.forage = new Forage(game);
  game.winter = new Winter(game);
  game.lakeIce = new LakeIce(game);
  game.dam = new BeaverDam(game, generated.damCells);
  game.buildingLife = new BuildingLife(game);
  game.civic = new CivicPresence(game);
  game.firstDay = new FirstCropGuide(game);
  game.onboarding = new Onboarding(game);
  game.quests = new Quests(game);
  game.starter = new StarterGoals(game);
  game.connections = new Connections(game);
  game.waterClassifier = classifyWater;
  game.farm.farmerIsIn = (x, y, z) => overlapsBody(x, y, z, x + 1, y + 1, z + 1, ...game.player.pos);
  game.farm.slotOf = (item) => game.hotbar.indexOf(item);
  game.farm.foodReserve = (item) => game.foodReserve(item);
}

/** Forgets the valley and all that was remembered of it, so that two never stand in memory at once. */
export function releaseValley(game: GameContext): void {
  if (game.hasValley) {
    game._sceneTools.close();
    game.lights.release();
    game.underfoot.release();
    game.doors.dispose();
    game.god.dispose();
    game.greet.clear();
    game.fishing.dispose();
    game.hunting.dispose();
  }
  game.renderer.releaseWorld();
  game.overlays.release();
  game.figures.release();
  game.yardLife.release();
  game.townSounds.release();
  game.particles.clear();
  game.particles.landAt = null;
  game.renderer.lakeRipples = null;
  game.renderer.rink = [0, 0, 0, 0];
  game.hud.forgetValley();
  game.saving.draft = null;
  Object.assign(game, noValleyObjects, new ValleyState());
}
