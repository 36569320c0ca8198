// Alligators bask on the marsh's banks, hiss at whoever comes close, and slide into the water.

import type { Gator } from "../../../api/creatures";
import type { GroundTest } from "../../../api/wildlife";
import { randomIn } from "../../../core/chance";
import { inRect } from "../../../core/geometry";
import { twoPi } from "../../../core/math";
import { marshArea } from "../../../core/valley/layout";
import { setHeading } from "../steering";
import { enterMode, newRoamer, swingLegs, turnToTravel, type WildRange, wander } from "./range";

export function spawnGator(range: WildRange): void {
  const { wildlife } = range;
  const suits: GroundTest = (x, z, g) => inRect(marshArea, x, z) && (wildlife.isWater(x, z, g) || range.shore(x, z));
  const point = range.spot(suits, 25, 90, 20);
  if (!point) return;
  const mode = wildlife.isWater(point.x, point.z, point.g) ? "swim" : "bask";
  wildlife.list.push({ ...newRoamer(point, randomIn(10, 40)), type: "gator", mode, s: randomIn(0.85, 1.2), hissT: 0 });
}

export function updateGator(range: WildRange, gator: Gator, dt: number): void {
  const distance = range.wildlife.threat(gator.x, gator.z);
  gator.hissT -= dt;
  if (distance < 7 && gator.hissT <= 0) {
    gator.hissT = 4;
    gator.yaw = range.bearingOfPlayer(gator);
    range.wildlife.sound("hiss", gator.x, gator.z, 20);
  }

  if (gator.mode === "bask") {
    if (distance < 13) slideToWater(range, gator);
  } else if (gator.t <= 0 && gator.mode === "slide") {
    enterMode(gator, "swim", randomIn(20, 50));
    range.awayFromPlayer(gator);
  } else if (gator.t <= 0) {
    endSwim(range, gator, distance);
  }

  let moved = false;
  if (gator.mode !== "bask") {
    moved = range.roam(gator, gator.mode === "slide" ? 3.5 : 0.8, dt, 1, true);
    turnToTravel(gator, 2, dt);
  }
  if (moved) gator.phase += 6 * dt;
  const afloat = range.float(gator, 0.66);
  swingLegs(gator, moved && !afloat, dt);
}

function slideToWater({ wildlife }: WildRange, gator: Gator): void {
  for (let i = 0; i < 12; i++) {
    const heading = (twoPi * i) / 12;
    if (!wildlife.isWater(gator.x + 3 * Math.sin(heading), gator.z + 3 * Math.cos(heading))) continue;
    enterMode(gator, "slide", 2);
    setHeading(gator, heading);
    return;
  }
  gator.t = 5;
}

/** Undisturbed and at a shore, it keeps its heading until dry ground lies ahead, and climbs out. */
function endSwim(range: WildRange, gator: Gator, distance: number): void {
  if (distance <= 30 || !range.shore(gator.x, gator.z)) {
    gator.t = randomIn(8, 20);
    wander(gator);
    return;
  }
  const x = gator.x + 2 * gator.dx;
  const z = gator.z + 2 * gator.dz;
  const { wildlife } = range;
  if (wildlife.isWater(x, z) || wildlife.walled(x, z, wildlife.ground(x, z))) return;
  gator.x = x;
  gator.z = z;
  enterMode(gator, "bask", randomIn(30, 90));
}
