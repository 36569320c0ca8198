// Refilling the list of model instances, every frame, with all that is not terrain.
import type { Cow } from "../../api/farm";
import { planeLength } from "../../core/geometry";
import { worldDims } from "../../core/valley/dimensions";
import { farmLayout } from "../../core/valley/layout";
import { cowModelNames } from "../../models/animals/cow";
import { isCalf } from "../../play/farm/cow-walk";
import type { GameContext } from "../state";
import { drawProps } from "./props";
import { drawBoats, drawParkedVehicles, drawPlayerTruck, drawTownTrucks } from "./vehicles";
import { viewerOf } from "./viewer";

// biome-ignore format: table
const farmerLooks = {
  fem: false, build: "avg", fig: "", hair: "cap", hatless: "short", hairCol: "brown", beard: false, face: "calm",
  skin: 2, shirt: "#5a8a58", pants: "#3b4660", coat: "#4b4f37",
};

export function drawEntities(game: GameContext, dt: number): void {
  const { ents } = game;
  ents.begin();
  drawProps(game);
  game.overlays.draw(game.world, game.doors, viewerOf(game));
  drawFarm(game, dt);

  // Everybody on foot is drawn between the street's begin and end, so that its cars can yield to them.
  game.street.begin(dt);
  drawTheLiving(game, dt);
  drawBoats(game);
  drawPlayerTruck(game);
  drawTownTrucks(game);
  game.street.end(ents);

  drawParkedVehicles(game);
  drawFarmer(game);
  game.drops.draw(ents);
  game.forage.draw(ents);
  drawRotors(game, dt);
  game.figures.update(dt);
  ents.upload_instances();
}

function drawFarm(game: GameContext, dt: number): void {
  const { ents, kitchen } = game;
  const viewer = viewerOf(game);
  const standX = farmLayout.stand[0] + 0.5;
  const standZ = farmLayout.stand[1] + 0.5;
  if (planeLength(standX - viewer[0], standZ - viewer[2]) < 110) {
    ents.add("farm_stand_roof", standX, worldDims.GROUND + 1, standZ, 0);
  }
  kitchen.update(dt);
  kitchen.draw(ents);
  if (game.mode === "farmer") game.larders.update(dt);
  game.crops.draw(ents, dt);

  for (const cow of game.farm.cows) {
    const model = cowModelNames[cow.id % cowModelNames.length];
    const scale = isCalf(cow) ? 0.55 + 0.15 * cow.age : 1;
    ents.add(model, cow.x, cow.y, cow.z, cow.yaw, cow.phase, cow.moving, scale, cow.tint, 1 - graze(cow, dt));
  }
}

/** How far the cow's head is down, 0 to 1. A cow that stands grazes, and now and then looks up for three seconds. */
function graze(cow: Cow, dt: number): number {
  cow.look = (cow.look ?? 8 * Math.random()) - dt;
  if (cow.look < -3) cow.look = 4 + 10 * Math.random();
  const down = cow.gz ?? 0;
  const grazing = cow.moving < 0.05 && cow.look > 0;
  cow.gz = grazing ? down + (1 - down) * Math.min(1, dt) : down - down * Math.min(1, 2.5 * dt);
  return cow.gz;
}

function drawTheLiving(game: GameContext, dt: number): void {
  const { ents, sparePeopleDrawn: people } = game;
  game.sparePeopleDrawn = game.peopleDrawn;
  game.peopleDrawn = people;
  people.length = 0;

  game.townsfolk.draw(ents, dt, people);
  game.yardLife.draw(ents, dt);
  game.family.draw(ents, people);
  game.winter.draw(ents);
  game.civic.draw(ents, people);
  game.quests.update(dt);
  game.quests.draw(ents, people);
  game.wildlife.draw(ents);
  game.ambience.draw(ents);
  game.lakelife.draw(ents);
  if (window.__extraEnts) for (const instance of window.__extraEnts) ents.add(...instance);
  game.fishing.draw(ents);
  game.hunting.draw(ents, people);
}

/** The farmer is only ever seen from outside. */
function drawFarmer(game: GameContext): void {
  const { mode, player, figures } = game;
  if (mode === "farmer" || mode === "paused" || game.driving || game.indoors) return;
  game.farmerLook ??= figures.lookForName("the farmer", 34, farmerLooks);
  const options = { season: game.sim.time.seasonName.toLowerCase(), outdoors: true };
  figures.drawPerson(game.ents, game.farmerLook, "stand", ...player.pos, Math.PI - player.yaw, options);
}

function drawRotors(game: GameContext, dt: number): void {
  const { sim, ents } = game;
  if (sim.projects.wind_farm?.status !== "built") return;
  game.rotor += dt * (0.4 + 0.15 * sim.weather.windSpeed) * Math.max(1, Math.min(game.timeScale, 3));
  for (const hub of game.hubs) ents.add("rotor", hub[0], hub[1], hub[2], 0, game.rotor, 1);
}
