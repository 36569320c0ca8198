// What tells the farmer where they are and what they look at: the outline, the tip, the building card, the compass.
import type { RayHit } from "../../api/player";
import { truckBedCapacity } from "../../play/gear/truck";
import { placeAt } from "../../worldgen/places/places";
import { isNight } from "../actions/rest";
import { nearBoat, nearTruck } from "../actions/vehicles";
import { target } from "../player/aim";
import type { GameContext } from "../state";
import { describeTarget } from "../tips/tips";
import { buildCompass } from "./compass";

const cardReachMetres = 110;
/** Nearer than this, the player is looking at a block rather than at a building. */
const armsLengthMetres = 6;
/** In m/s. A driver is told the keys below this: on the way they would cover the road. */
const standingSpeed = 0.5;
const knotsPerMetrePerSecond = 1.94;

export function updatePointers(game: GameContext, dt: number): void {
  const { hud, mode } = game;
  game.renderer.highlight.fill(0);
  if (mode === "farmer" && game.driving) {
    hud.setTip(game.ride === game.boat ? boatTip(game) : truckTip(game));
    hud.setBuildingCard("");
  } else if (game.controlsActive) {
    describeAim(game, dt);
  } else if (mode !== "farmer") {
    hud.setBuildingCard("");
  }
  if (mode === "farmer") updateCompass(game, dt);
}

function describeAim(game: GameContext, dt: number): void {
  const aimed = target(game);
  if (aimed.kind === "block" && aimed.block && !game.hunting.scoping) outline(game, aimed.block);
  const boarding = boardingTip(game);
  const tip = game.hunting.tip() || describeTarget(game, aimed);
  game.hud.setTip(tip && boarding ? `${tip}<br>${boarding}` : tip || boarding);

  game.timers.card -= dt;
  if (game.timers.card > 0) return;
  game.timers.card = 0.25;
  const hit = aimed.kind === "cow" ? null : game.player.raycast(cardReachMetres);
  const place = hit && placeAt(hit.x, hit.z, hit.dist < armsLengthMetres ? 0 : 1, game);
  game.hud.setBuildingCard(place && game.buildingLife.buildingCardHTML(place.id));
}

function outline({ renderer: { highlight } }: GameContext, hit: RayHit): void {
  highlight[0] = hit.x;
  highlight[1] = hit.y;
  highlight[2] = hit.z;
  highlight[3] = hit.naturalSurface ? 2 : 1;
}

/** What the use key boards from here, before anything else that it could do. */
function boardingTip(game: GameContext): string {
  if (game.hunting.active || game.fishing.state !== "idle" || game.fishing.card) return "";
  if (game.anchored)
    return `${game.fishing.active ? "" : "<kbd>R</kbd>: take out your rod · "}<kbd>E</kbd>: take the helm`;
  if (nearTruck(game)) return "<kbd>E</kbd>: get into your truck";
  return nearBoat(game) ? "<kbd>E</kbd>: board your skiff" : "";
}

function boatTip({ boat }: GameContext): string {
  const knots = (Math.abs(boat.speed) * knotsPerMetrePerSecond).toFixed(1);
  const sea = boat.rough > 0.66 ? "rough" : boat.rough > 0.33 ? "choppy" : "calm";
  const keys =
    "<kbd>E</kbd> step ashore · <kbd>R</kbd> anchor · <kbd>Shift</kbd> full throttle · <kbd>Space</kbd> slow · <kbd>C</kbd> camera";
  const gauges = `<b>${knots} knots</b> · fuel ${boat.fuel.toFixed(1)} L · sea ${sea}`;
  return Math.abs(boat.speed) < standingSpeed ? `${gauges}<br>${keys}` : gauges;
}

function truckTip({ truck, sim }: GameContext): string {
  const speed = Math.abs(truck.speed);
  const gauges = `<b>${Math.round(speed * 3.6)} km/h</b> · fuel ${truck.fuel.toFixed(1)} L`;
  if (speed >= standingSpeed) return gauges;
  const bed = `${Math.round(truck.cargoUsed())}/${truckBedCapacity}`;
  const keys = "<kbd>E</kbd> get out · <kbd>Space</kbd> brake · <kbd>C</kbd> camera · <kbd>LMB</kbd> horn";
  const rest = `<kbd>Z</kbd> ${isNight(sim.time.hour) ? "sleep" : "nap"} in the cab`;
  return `${gauges} · bed ${bed}<br>${keys} · ${rest}`;
}

function updateCompass(game: GameContext, dt: number): void {
  const { player } = game;
  game.timers.compass -= dt;
  if (game.timers.compass <= 0 || game.compassMarks.length === 0) {
    game.timers.compass = 1;
    game.compassMarks = buildCompass(game);
  }
  // A driver's body is turned with the camera, so its yaw is the heading in every case.
  game.hud.updateCompass(player.yaw, player.pos[0], player.pos[2], game.compassMarks);
}
