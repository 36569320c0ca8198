// Sea turtles swim off the beach in summer and come ashore by night to nest. On hatch night their young run for the
// sea, or for the lights of the hotel.

import type { Hatchling, Turtle } from "../../../api/creatures";
import type { GroundTest } from "../../../api/wildlife";
import { happens, plusMinus, randomIn } from "../../../core/chance";
import { rectCentre } from "../../../core/geometry";
import { beachArea, shoreDistance } from "../../../core/valley/layout";
import { lotById } from "../../../core/valley/lots";
import { easeYaw } from "../steering";
import { enterMode, newRoamer, seaward, swingLegs, turnToTravel, type WildRange, wander } from "./range";

const hotelLot = lotById.get("beach_hotel");
const hotelLights = hotelLot && rectCentre(hotelLot);

/** Whether a point lies along the beach, between two distances from the shore line (positive at sea). */
function offBeach(x: number, z: number, least: number, most: number): boolean {
  const distance = shoreDistance(x, z);
  return x >= beachArea.x0 && x < beachArea.x1 && distance > least && distance < most;
}

export function spawnTurtle(range: WildRange, ashore: boolean): void {
  const { wildlife } = range;
  const suits: GroundTest = (x, z, g) =>
    wildlife.isWater(x, z, g) ? !ashore && offBeach(x, z, 8, 40) : ashore && offBeach(x, z, -3, 1);
  const point = range.spot(suits, 25, 100, 24);
  if (!point) return;
  const body = newRoamer(point, randomIn(20, 40));
  wildlife.list.push({ ...body, type: "turtle", mode: ashore ? "up" : "swim", phase: randomIn(0, 10) });
}

export function updateTurtle(range: WildRange, turtle: Turtle, dt: number): void {
  decide(range, turtle);
  const { mode } = turtle;
  let moved = false;
  if (mode === "swim") {
    moved = range.roam(turtle, 0.9, dt, 1, true);
  } else if (mode !== "nest") {
    const sea = seaward(turtle.x, turtle.z);
    const down = mode === "down";
    turtle.dx = down ? sea[0] : -sea[0];
    turtle.dz = down ? sea[1] : -sea[1];
    moved = range.step(turtle, down ? 0.4 : 0.35, dt, 1, down);
  }
  if (mode !== "nest") turnToTravel(turtle, 1.5, dt);
  const afloat = range.float(turtle, 0.62);
  const busy = moved || mode === "nest";
  if (busy) turtle.phase += (moved && afloat ? 2 : 3) * dt;
  swingLegs(turtle, busy, dt, 4);
}

function decide({ wildlife }: WildRange, turtle: Turtle): void {
  const { mode, t, x, z } = turtle;
  if (mode === "up" && (t <= 0 || shoreDistance(x, z) < -9)) enterMode(turtle, "nest", randomIn(25, 40));
  else if (mode === "nest" && t <= 0) enterMode(turtle, "down", 60);
  else if (mode === "down" && wildlife.isWater(x, z)) enterMode(turtle, "swim", 5);
  else if (mode === "swim" && !wildlife.isWater(x, z)) enterMode(turtle, "down", 60);
  else if (mode === "swim" && t <= 0) {
    turtle.t = randomIn(6, 14);
    wander(turtle);
  }
}

export function spawnHatchling(range: WildRange): void {
  const { wildlife } = range;
  const point = range.spot((x, z, g) => offBeach(x, z, -16, -3) && !wildlife.isWater(x, z, g), 3, 45, 8);
  if (!point) return;
  const { hatchNight, protect } = range.wild();
  const lost = hotelLights !== undefined && hatchNight && !protect.beach && range.hotelBuilt() && happens(0.33);
  wildlife.list.push({ ...newRoamer(point, 60), type: "hatchling", phase: randomIn(0, 10), lost });
}

export function updateHatchling(range: WildRange, hatchling: Hatchling, dt: number): void {
  const heading = goalOf(hatchling);
  hatchling.dx = Math.sin(heading) + plusMinus(0.3);
  hatchling.dz = Math.cos(heading) + plusMinus(0.3);
  if (!range.step(hatchling, 0.9, dt, 1, true)) {
    hatchling.x += plusMinus(0.05);
    hatchling.z += plusMinus(0.05);
  }
  hatchling.yaw = easeYaw(hatchling.yaw, heading, 6, dt);
  hatchling.phase += 11 * dt;
  range.stand(hatchling);
  if (hatchling.t <= 0 || range.wildlife.isWater(hatchling.x, hatchling.z, hatchling._g)) hatchling.dead = true;
}

function goalOf({ x, z, lost }: Hatchling): number {
  if (lost && hotelLights) return Math.atan2(hotelLights[0] - x, hotelLights[1] - z);
  const sea = seaward(x, z);
  return Math.atan2(sea[0], sea[1]);
}
