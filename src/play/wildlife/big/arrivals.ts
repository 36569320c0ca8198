// Which big animals belong around the camera now, by the town's counts, the place, the hour and the season.
// Each tick brings every kind one step nearer to that.

import type { BigAnimal } from "../../../api/creatures";
import type { WildClock } from "../../../api/wildlife";
import { happens, randomIn } from "../../../core/chance";
import { clamp, twoPi } from "../../../core/math";
import { seasons } from "../../../core/time";
import type { WildRegion } from "../../../core/valley/layout";
import { beachArea, beaverPond, highCountry, wildRegion } from "../../../core/valley/layout";
import { spawnBear } from "./bear";
import { spawnBeaver } from "./beavers";
import { spawnCougar } from "./cougar";
import { spawnGator } from "./gators";
import { spawnGoats } from "./goats";
import type { PawTrail } from "./paw-trails";
import { printTrail } from "./paw-trails";
import type { WildRange } from "./range";
import { spawnHatchling, spawnTurtle } from "./turtles";

const tickSeconds = 0.4;
const mostHatchlings = 70;

/** `room` is how many more creatures the wildlife has place for. */
export function balanceBigAnimals(range: WildRange, trails: PawTrail[], room: number): void {
  const { wildlife } = range;
  const [x, , z] = wildlife.center;
  const clock = wildlife.clock();
  const { goats, cougars, gators, beavers, damUp } = range.wild();
  const mountains = highCountry(x, z) || regionNear("ridge", x, z, 130) || regionNear("eastrange", x, z, 130);
  const dim = clock.twilight || !clock.day;

  const goatsWanted = mountains ? clamp(goats, 0, 1.4) * (clock.day ? 6 : 3) : 0;
  if (lacks(range, "goat", goatsWanted, 70) && room >= 4) spawnGoats(range);

  if (wildlife.count("cougar") > 0) {
    if (!dim) wildlife.dropOne("cougar", 50);
  } else if (mountains && dim && room > 0) {
    awaitCougar(range);
  }

  const winter = clock.season === seasons.winter;
  if (wildlife.count("bear") > 0) {
    if (winter) wildlife.dropOne("bear", 60);
  } else if ((mountains || wildlife.nearForest(x, z)) && !winter && room > 0) {
    awaitBear(range, clock);
  }

  if (mountains && clock.day && trails.length < 2 && happens(0.01 * cougars)) printTrail(range, trails);

  const marsh = !winter && regionNear("marsh", x, z, 110);
  const gatorsWanted = marsh ? clamp(gators, 0, 1.3) * (clock.temp > 14 ? 6 : 3) : 0;
  if (lacks(range, "gator", gatorsWanted, 60) && room > 0) spawnGator(range);

  const pond = !wildlife.farFromCam(beaverPond.cx, beaverPond.cz, 140);
  const beaversWanted = pond ? clamp(beavers, 0, 1.3) * (dim ? 3 : 1) * (damUp ? 1 : 0.5) : 0;
  if (lacks(range, "beaver", beaversWanted, 50) && room > 0) spawnBeaver(range);

  balanceBeach(range, clock, room);
}

/** Whether a wild region lies at a point, or at one of six on a ring around it. */
function regionNear(region: WildRegion, x: number, z: number, metres: number): boolean {
  for (let i = 0; i < 6; i++) {
    const angle = (twoPi * i) / 6;
    if (wildRegion(x + metres * Math.cos(angle), z + metres * Math.sin(angle)) === region) return true;
  }
  return wildRegion(x, z) === region;
}

/** Sends away one that is beyond `metres` when there are too many, and answers whether there are too few. */
function lacks({ wildlife }: WildRange, type: BigAnimal["type"], wanted: number, metres: number): boolean {
  const surplus = wildlife.count(type) - Math.round(wanted);
  if (surplus > 0) wildlife.dropOne(type, metres);
  return surplus < 0;
}

function awaitCougar(range: WildRange): void {
  range.cougarT -= tickSeconds;
  if (range.cougarT > 0) return;
  range.cougarT = randomIn(45, 105);
  if (happens(0.5 * clamp(range.wild().cougars, 0, 1.2))) spawnCougar(range);
}

function awaitBear(range: WildRange, { day, twilight }: WildClock): void {
  range.bearT -= tickSeconds;
  if (range.bearT > 0) return;
  range.bearT = randomIn(35, 85);
  if (happens(0.6 * clamp(range.wild().bears, 0, 1.3) * (day || twilight ? 1 : 0.4))) spawnBear(range);
}

function balanceBeach(range: WildRange, { h, day, season }: WildClock, room: number): void {
  const { wildlife } = range;
  const [x, , z] = wildlife.center;
  const { turtles, nesting, hatchNight, hatchDay } = range.wild();
  const beach = z > beachArea.z0 - 120 && x > beachArea.x0 - 60 && x < beachArea.x1 + 60;
  const ashore = nesting && !day;
  const wanted = beach && season === seasons.summer ? clamp(turtles, 0, 1.3) * (ashore ? 3 : 2) : 0;
  if (lacks(range, "turtle", wanted, 60) && room > 0) spawnTurtle(range, ashore);

  if (!beach || !hatchNight || (h >= 4.5 && h < 20)) return;
  const due = Math.min(4, mostHatchlings - wildlife.count("hatchling"));
  for (let i = 0; i < due; i++) spawnHatchling(range);
  if (hatchDay === range.hatchDay) return;
  range.hatchDay = hatchDay;
  range.game.hud.message("Hatch night: the baby turtles are running for the sea. Lights off, stay off the sand.", 6);
}
