// Mountain goats graze in bands on the high ground, and bolt uphill from whoever comes near.

import type { Goat } from "../../../api/creatures";
import { happens, plusMinus, randomIn, randomWhole } from "../../../core/chance";
import { planeLength } from "../../../core/geometry";
import { easeToward } from "../../../core/math";
import { highCountry } from "../../../core/valley/layout";
import { setHeading } from "../steering";
import { enterMode, newRoamer, swingLegs, turnToTravel, type WildRange, wander } from "./range";

export const kidScale = 0.62;

const boltMetres = 22;
/** A crouching player seems so many times farther off. */
const crouchFactor = 1.6;
/** A goat farther than this from its band's centre walks back. */
const strayMetres = 8;

export function spawnGoats(range: WildRange): void {
  const { wildlife } = range;
  const centre = range.spot((x, z, g) => highCountry(x, z) && g >= 80 && !wildlife.isWater(x, z, g), 40, 110);
  if (!centre) return;
  const band = { x: centre.x, z: centre.z };
  const count = randomWhole(2, 4);
  for (let i = 0; i < count; i++) {
    const x = band.x + plusMinus(3);
    const z = band.z + plusMinus(3);
    const body = newRoamer({ x, z, g: wildlife.ground(x, z) }, randomIn(0, 4));
    const kid = i >= 2 && happens(0.5);
    const look = randomIn(0, 5);
    wildlife.list.push({ ...body, type: "goat", mode: "graze", phase: randomIn(0, 10), band, kid, look, gz: 0 });
  }
}

export function updateGoat(range: WildRange, goat: Goat, dt: number): void {
  decide(range, goat);
  const { mode, band } = goat;
  const moved = mode !== "graze" && range.roam(goat, mode === "flee" ? 5.5 : 1.1, dt, 2);
  if (mode !== "graze") turnToTravel(goat, 6, dt);
  if (mode === "walk") {
    band.x = easeToward(band.x, goat.x, 0.1, dt);
    band.z = easeToward(band.z, goat.z, 0.1, dt);
  }
  if (moved) goat.phase += (mode === "flee" ? 12 : 5) * dt;
  swingLegs(goat, moved, dt);
  range.stand(goat);

  goat.look -= dt;
  if (goat.look < -2) goat.look = randomIn(2.5, 8.5);
  goat.gz = mode === "graze" && goat.look > 0 ? easeToward(goat.gz, 1, 1.2, dt) : easeToward(goat.gz, 0, 3.5, dt);
}

function decide(range: WildRange, goat: Goat): void {
  const { wildlife, game } = range;
  const { x, z, band } = goat;
  const distance = wildlife.threat(x, z) * (game.player.crouching ? crouchFactor : 1);
  if (goat.mode !== "flee" && distance < boltMetres) {
    enterMode(goat, "flee", randomIn(3, 5));
    setHeading(goat, uphillEscape(range, goat));
    if (happens(0.5)) wildlife.sound("bleat", x, z, 60);
  }
  if (goat.t > 0) return;

  if (goat.mode === "flee") {
    enterMode(goat, "graze", randomIn(2, 6));
  } else if (goat.mode === "walk") {
    enterMode(goat, "graze", randomIn(3, 9));
    if (happens(0.08)) wildlife.sound("bleat", x, z, 50);
  } else {
    enterMode(goat, "walk", randomIn(1.5, 4.5));
    if (planeLength(band.x - x, band.z - z) > strayMetres) setHeading(goat, Math.atan2(band.x - x, band.z - z));
    else wander(goat);
  }
}

/** Of eight headings away from the player, the one that gains most height and distance in six metres. */
function uphillEscape(range: WildRange, goat: Goat): number {
  const { wildlife } = range;
  const straight = range.bearingOfPlayer(goat) + Math.PI;
  let best = straight;
  let bestScore = -Infinity;
  for (let i = 0; i < 8; i++) {
    const heading = straight + (i - 3.5) * 0.35;
    const x = goat.x + 6 * Math.sin(heading);
    const z = goat.z + 6 * Math.cos(heading);
    const score = 1.5 * wildlife.ground(x, z) + wildlife.threat(x, z);
    if (score <= bestScore) continue;
    bestScore = score;
    best = heading;
  }
  return best;
}
