// What drifts in the air nearby: morning mist, falling leaves, dust in low sunlight and the farmer's breath.

import type { FrameEnv } from "../../api/frame-env";
import { blockLiquid, blockSolid } from "../../core/blocks/tables";
import { anyAngle, happens, plusMinus, randomEntry, randomIn } from "../../core/chance";
import { planeLength } from "../../core/geometry";
import type { World } from "../../core/world/world";
import { particleKinds } from "../../engine/particles/kinds";
import { leafKeyAt } from "../../engine/seasons/leaf-key";
import { leafColour, yearPosition } from "../../engine/seasons/seasons";
import type { AmbienceFrame, AmbienceGame, Crown } from "./surroundings";
import { crownBlocks } from "./surroundings";

/** The share of the wind that carries them. */
const driftShare = 0.35;
/**
 * Red, green, blue and alpha of the latest rgba call. breatheOut keeps the list for its four
 * puffs, which works because nothing calls rgba between them.
 */
const colour = [0, 0, 0, 0];

/**
 * Spawns the four effects. Each method is meant to be called every frame with the seconds passed,
 * and they do not depend on each other. Each first checks the hour, season or weather that it
 * needs, then moves its own counter on by dt and spawns what has come due. While the conditions
 * fail the counter keeps its value, so an effect resumes where it stopped.
 */
export class AirDetails {
  /** Particles that are due. They add up by the second, so that the frame rate does not change their number. */
  mistAcc = 0;
  leafAcc = 0;
  dustAcc = 0;
  /** Seconds to the next breath. */
  breathT = 2;

  mist(frame: AmbienceFrame, dt: number): void {
    const { h, wind, temp, around } = frame;
    if (h < 4.3 || h >= 8.8 || wind >= 5 || temp >= 22) return;
    // Half a sine wave over the 4.5 hours from 4.3 to 8.8, with its peak at 6.55. The mist
    // therefore builds up and fades without a jump.
    const strength = Math.sin((Math.PI * (h - 4.3)) / 4.5);
    if (strength <= 0.05) return;
    // At the peak with three water points this is 6 * 1 * 0.5 = 3 a second, or one in 20 frames at
    // 60 frames a second. Without water nothing is added and the rest stays below 1, so raiseMist
    // never draws from an empty list.
    this.mistAcc += 6 * strength * Math.min(1, around.water.length / 6) * dt;
    for (; this.mistAcc >= 1; this.mistAcc--) raiseMist(frame, strength);
  }

  leaves(frame: AmbienceFrame, dt: number): void {
    const { crowns } = frame.around;
    const year = yearPosition(frame.g.sim);
    // The check for crowns is needed because the rate below starts at 1.5 even with none, and a
    // leaf would then be drawn from an empty list.
    if (year < 2 || year >= 3.4 || crowns.length === 0 || frame.rain >= 4) return;
    // Ten crowns in a wind of 5 give 4 * 1.6 * 1.8 = 11.52 tries a second. The crowns stop
    // counting at 50 and the wind at 7.5, which limits the rate to about 53.
    this.leafAcc += Math.min(14, 1.5 + 0.25 * crowns.length) * (0.6 + Math.min(1.5, frame.wind / 5)) * 1.8 * dt;
    for (; this.leafAcc >= 1; this.leafAcc--) dropLeaf(frame.g, randomEntry(crowns), year);
  }

  dust(frame: AmbienceFrame, dt: number): void {
    const { sunDir, overcast } = frame.g.env;
    const sunHeight = sunDir[1];
    // Dust shows only in low sun. The strength peaks at a height of 0.17, halfway between the
    // limits, and gives up to 12 motes a second.
    const strength = sunHeight > 0.02 && sunHeight < 0.32 ? Math.sin((Math.PI * (sunHeight - 0.02)) / 0.3) : 0;
    if (strength <= 0.1 || frame.rain >= 0.2 || overcast >= 0.5) return;
    this.dustAcc += 12 * strength * dt;
    for (; this.dustAcc >= 1; this.dustAcc--) floatMote(frame);
  }

  breath({ g, temp }: AmbienceFrame, dt: number): void {
    // The air round the player, where it is known, goes before the general temperature.
    const airTemp = g.env.playerAir?.temp ?? temp;
    if (airTemp >= 4 || g.mode !== "farmer" || g.player.headInWater) return;
    // The time runs only while breath can show. At most one breath comes per call, and the next
    // wait is drawn afresh, so a long frame does not release several at once.
    this.breathT -= dt;
    if (this.breathT > 0) return;
    this.breathT = randomIn(3, 4.5);
    breatheOut(g, airTemp);
  }
}

/** A leaf falls through crowns, and comes to rest on anything else. */
export function leafLandsAt(world: World, x: number, y: number, z: number): boolean {
  const block = world.get(Math.floor(x), Math.floor(y), Math.floor(z));
  // Liquid is tested by itself, so a leaf also stops on a liquid that is not solid.
  return blockLiquid[block] === 1 || (blockSolid[block] === 1 && !crownBlocks[block]);
}

/** The list is reused. */
function rgba(red: number, green: number, blue: number, alpha: number): number[] {
  colour[0] = red;
  colour[1] = green;
  colour[2] = blue;
  colour[3] = alpha;
  return colour;
}

function lightOf({ day }: FrameEnv): number {
  // Runs from 0.12 at night to 0.98 in full day. The lower limit keeps leaves and breath from
  // turning black.
  return Math.max(0.12, 0.9 * day + 0.08);
}

function raiseMist({ g, centre, around }: AmbienceFrame, strength: number): void {
  const point = randomEntry(around.water);
  const x = point[0] + plusMinus(1.5);
  const z = point[2] + plusMinus(1.5);
  // Mist that would start within 2.5 of the centre is dropped and not placed elsewhere, so it
  // thins out there.
  if (planeLength(x - centre[0], z - centre[2]) < 2.5) return;
  const light = Math.max(0.35, g.env.day || 0.6);
  // biome-ignore format: place, velocity, then life and looks
  g.particles.spawn(
    particleKinds.mote, x, point[1] + randomIn(1, 1.6), z,
    0.2 + plusMinus(0.15), 0.01, plusMinus(0.15),
    randomIn(12, 20), 2.5, 5.5, rgba(0.86 * light + 0.12, 0.88 * light + 0.12, 0.9 * light + 0.14, 0.13 * strength),
  );
}

function dropLeaf({ world, env, particles }: AmbienceGame, crown: Crown, year: number): void {
  // The key is looked up once and kept on the crown, so later leaves from it skip the search in
  // the world.
  crown.key ??= leafKeyAt(world, Math.floor(crown.x), crown.top, Math.floor(crown.z));
  const { w: weight, col } = leafColour(crown.key, crown.birch, year, plusMinus(0.5));
  // The weight serves as a chance, so fewer leaves fall than the rate in leaves suggests.
  if (!happens(weight)) return;
  const light = lightOf(env);
  const size = randomIn(0.15, 0.22);
  // biome-ignore format: place, velocity, then life and looks
  particles.spawn(
    particleKinds.leaf, crown.x + plusMinus(1.5), crown.y + randomIn(0, 1.5), crown.z + plusMinus(1.5),
    driftShare * env.wind[0], -randomIn(0.55, 0.9), driftShare * env.wind[1],
    26, size, size, rgba(col[0] * light, col[1] * light, col[2] * light, 1),
  );
}

function floatMote({ g, centre }: AmbienceFrame): void {
  const { wind, sunColor } = g.env;
  const angle = anyAngle();
  // An even spread of distances, not of area, makes the motes denser near the centre.
  const distance = randomIn(1.5, 8.5);
  const glint = randomIn(0.35, 0.8);
  // From 0.7 outdoors down to 0.35 when g.lights.inside is 1.
  const alpha = 0.7 * (1 - 0.5 * g.lights.inside);
  // biome-ignore format: place, velocity, then life and looks
  g.particles.spawn(
    particleKinds.mote,
    centre[0] + Math.cos(angle) * distance, centre[1] + randomIn(0.6, 2.8), centre[2] + Math.sin(angle) * distance,
    0.15 * driftShare * wind[0] + plusMinus(0.04), randomIn(-0.02, 0.03), 0.15 * driftShare * wind[1] + plusMinus(0.04),
    randomIn(7, 12), 0.04, 0.04,
    rgba(sunColor[0] * glint * 1.4, sunColor[1] * glint * 1.3, sunColor[2] * glint * 1.05, alpha),
  );
}

function breatheOut({ player, env, particles }: AmbienceGame, temp: number): void {
  const [x, y, z] = player.eye();
  const [viewX, viewY, viewZ] = player.dir();
  const grey = 0.55 + 0.4 * lightOf(env);
  // breath lets only temperatures below 4 through, so the share cannot be negative. The alpha
  // grows from 0.5 at 4 degrees to 0.7 at -6 and stays there in greater cold.
  const vapour = rgba(grey, grey, 1.03 * grey, 0.5 + 0.2 * Math.min(1, (4 - temp) / 10));
  for (let puff = 0; puff < 4; puff++) {
    // The puffs start at one place with speeds of 0.4, 0.52, 0.64 and 0.76, which draws the breath
    // out into a trail.
    const speed = 0.4 + 0.12 * puff;
    // biome-ignore format: place, velocity, then life and looks
    particles.spawn(
      particleKinds.puff, x + 0.7 * viewX, y - 0.26 + 0.3 * viewY, z + 0.7 * viewZ,
      viewX * speed + 0.3 * driftShare * env.wind[0] + plusMinus(0.075),
      randomIn(0.04, 0.1),
      viewZ * speed + 0.3 * driftShare * env.wind[1] + plusMinus(0.075),
      randomIn(1.3, 1.9), 0.05, 0.36, vapour,
    );
  }
}
