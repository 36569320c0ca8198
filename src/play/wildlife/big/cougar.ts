// The cougar prowls the mountains at dusk and by night, watches the player from afar, and slips away for good.

import type { Cougar } from "../../../api/creatures";
import type { WildClock } from "../../../api/wildlife";
import { happens, randomIn } from "../../../core/chance";
import { highCountry } from "../../../core/valley/layout";
import { isDying } from "../blood";
import { easeYaw } from "../steering";
import { enterMode, newPredator, swingLegs, turnToTravel, type WildRange, wander } from "./range";

const fleeMetres = 22;
const watchMetres = 55;

export function spawnCougar(range: WildRange): void {
  const { wildlife } = range;
  const point = range.spot((x, z, g) => highCountry(x, z) && g >= 58 && !wildlife.isWater(x, z, g), 55, 100);
  if (!point) return;
  const size = happens(0.04) ? randomIn(1.14, 1.2) : randomIn(0.88, 1.12);
  wildlife.list.push({ ...newPredator(point, 4, size, 58), type: "cougar", mode: "prowl", spooked: false });
}

export function updateCougar(range: WildRange, cougar: Cougar, dt: number, clock: WildClock): void {
  decide(range, cougar);
  const fleeing = cougar.mode === "flee";
  let moved = false;
  if (cougar.mode === "watch") {
    cougar.yaw = easeYaw(cougar.yaw, range.bearingOfPlayer(cougar), 3, dt);
  } else {
    moved = range.roam(cougar, fleeing ? 9 : 1.6, dt, 2);
    turnToTravel(cougar, 5, dt);
  }
  swingLegs(cougar, moved, dt);
  range.stand(cougar);
  if (moved) {
    cougar.phase += (fleeing ? 13 : 4) * dt;
    range.leavePrint(cougar, 1.4);
  }
  if (!clock.day && happens(0.004 * dt)) range.wildlife.sound("cougar", cougar.x, cougar.z, 160);
}

function decide(range: WildRange, cougar: Cougar): void {
  const distance = range.wildlife.threat(cougar.x, cougar.z);
  if (cougar.mode === "flee") {
    if (cougar.t <= 0 && !isDying(cougar)) cougar.dead = true;
  } else if (distance < fleeMetres || cougar.spooked) {
    enterMode(cougar, "flee", 8);
    range.awayFromPlayer(cougar, 0.5);
    cougar.spooked = false;
  } else if (cougar.mode === "prowl" && distance < watchMetres) {
    enterMode(cougar, "watch", randomIn(3, 8));
    if (!cougar.seen) range.game.hud.message("Something is watching you from the rocks.", 4);
    cougar.seen = true;
  } else if (cougar.t <= 0 && cougar.mode === "prowl") {
    cougar.t = randomIn(5, 13);
    wander(cougar);
  } else if (cougar.t <= 0) {
    enterMode(cougar, "prowl", randomIn(6, 12));
    range.awayFromPlayer(cougar, 1.6);
  }
}
